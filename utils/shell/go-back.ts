import { router } from 'expo-router';

/** Who came by a link has no page to go back to. */
export const goBack = () => (router.canGoBack() ? router.back() : router.replace('/(tabs)'));
