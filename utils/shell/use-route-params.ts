import { useRoute } from 'expo-router';

/**
 * What a page was opened with, letter by letter. `useLocalSearchParams` decodes every value once more: ids outlive that, but
 * an address with "%26" in it would lead elsewhere.
 */
export const useRouteParams = () => (useRoute().params ?? {}) as Record<string, string | string[] | undefined>;
