import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

/** False while the app lies behind another one. */
export function useIsForeground(): boolean {
  const [state, setState] = useState(AppState.currentState);
  useEffect(() => {
    const watch = AppState.addEventListener('change', setState);
    return () => watch.remove();
  }, []);
  return state === 'active';
}

/** False for a page while another one, or another app, is in front of it. */
export function useIsSeen(): boolean {
  const isForeground = useIsForeground();
  return useIsFocused() && isForeground;
}
