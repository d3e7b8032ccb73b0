import { RefreshControl, type ViewProps } from 'react-native';
import { useTheme } from '@/ui/providers/theme';
import { useRefreshing, type Refreshing } from './use-refreshing';

/**
 * Pulled down at its top, a scrolling view loads anew:
 * `<ScrollView refreshControl={<PullToRefresh onRefresh={reload} />}>`.
 */
export function PullToRefresh({ onRefresh, loading, top, ...rest }: Refreshing & ViewProps) {
  const { theme } = useTheme();
  const load = useRefreshing({ onRefresh, loading });
  return (
    <RefreshControl
      {...rest}
      {...load}
      progressViewOffset={top}
      colors={[theme.brand]}
      progressBackgroundColor={theme.card}
      tintColor={theme.brand}
    />
  );
}
