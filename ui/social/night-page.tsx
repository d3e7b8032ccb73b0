import { useIsFocused } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { NightTheme } from '@/ui/providers/theme';

export const isNightPage = (route: { name: string }) => route.name.startsWith('social-');

/** Around a social page: dark whatever the student chose, with the phone's own signs light above it. */
export function NightPage({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused();
  return (
    <NightTheme>
      {isFocused && <StatusBar style="light" />}
      {children}
    </NightTheme>
  );
}
