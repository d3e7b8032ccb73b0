import { router, useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';
import { useStoreValue } from '@/utils/shell/store';
import { takeStepBack, type Visit } from '@/utils/browser/visit';

/** The system's back button and its like; anything else that takes the screen away does so with a reason. */
const STEPS_BACK = ['GO_BACK', 'POP'];

/** The phone's back button first goes back through the pages that were seen here. */
export function useVisitBack(visit: Visit) {
  const { state } = visit;
  const navigation = useNavigation();
  const canGoBack = useStoreValue(state, (now) => now.canGoBack);
  const backPending = useStoreValue(state, (now) => now.backPending);
  const [isLeaving, setLeaving] = useState(false);

  usePreventRemove((canGoBack || backPending) && !isLeaving, ({ data: { action } }) => {
    if (!STEPS_BACK.includes(action.type)) return navigation.dispatch(action);
    if (!backPending) takeStepBack(visit);
  });

  useEffect(() => {
    if (isLeaving) goBack();
  }, [isLeaving]);

  return {
    /** Leaves, whatever pages were seen. */
    leave: () => setLeaving(true),
    /** One page back, or out when this is the first. A swipe comes as a message, which has just told of steps in frames, too. */
    stepBack: () => (state.get().canGoBack ? takeStepBack(visit) : goBack()),
  };
}

const goBack = () => (router.canGoBack() ? router.back() : router.replace('/(tabs)/explore'));
