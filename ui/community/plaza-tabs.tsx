import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import type { PlazaOrder } from '@/utils/community/plaza';
import { SOCIAL_KINDS, type SocialKind } from '@/utils/community/social-posts';
import { Chip } from './chip';
import { useKindShade } from './kind-chip';

const LINE = 20;

/** Everything, or one kind of posts. The line slides to what is chosen. */
export function KindTabs({ kind, onChange }: { kind?: SocialKind; onChange: (kind?: SocialKind) => void }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const shade = useKindShade(kind ?? 'buddy');
  const color = kind ? shade : theme.brandText;
  const [middles, setMiddles] = useState<Record<string, number>>({});
  const middle = middles[kind ?? 'all'];

  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.wide} contentContainerStyle={styles.tabs}>
      <View role="tablist" style={[styles.row, styles.kinds]}>
        {[undefined, ...SOCIAL_KINDS].map((one) => {
          const title = t(`community.plazaTabs.${one ?? 'latest'}`);
          const isChosen = one === kind;
          return (
            <Pressable
              key={one ?? 'all'}
              label={title}
              role="tab"
              selected={isChosen}
              onPress={() => onChange(one)}
              onLayout={({ nativeEvent: { layout } }) =>
                setMiddles((known) => ({ ...known, [one ?? 'all']: layout.x + layout.width / 2 }))
              }
              style={styles.tab}
            >
              <Text style={[styles.tabText, isChosen && styles.chosenText, isChosen && { color }]}>{title}</Text>
            </Pressable>
          );
        })}
        {middle !== undefined && (
          <Animated.View
            style={[styles.line, sliding, { backgroundColor: color, transform: [{ translateX: middle - LINE / 2 }] }]}
          />
        )}
      </View>
    </ScrollView>
  );
}

const sliding = { transitionProperty: 'transform', transitionDuration: '180ms' } as const;

interface OrderChipsProps {
  order: PlazaOrder;
  /** All kinds are shown. */
  ofAll: boolean;
  onChange: (order: PlazaOrder) => void;
}

export function OrderChips({ order, ofAll, onChange }: OrderChipsProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const titles = {
    recommend: ofAll ? t('community.home.plazaRecommendTab') : t('community.home.recommend'),
    latest: t('community.home.latestPublish'),
    nearby: t('community.home.sameSchoolFirst'),
  };
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.wide} contentContainerStyle={styles.tabs}>
      <View role="radiogroup" style={[styles.row, styles.chips]}>
        {(Object.keys(titles) as PlazaOrder[]).map((one) => (
          <Chip key={one} title={titles[one]} role="radio" checked={one === order} onPress={() => onChange(one)} />
        ))}
      </View>
    </ScrollView>
  );
}

const useStyles = makeStyles((theme) => ({
  /** Runs out of the page at both sides. */
  wide: { marginHorizontal: -16, flexGrow: 0 },
  /** Leaves room for the ring of the focus. */
  tabs: { paddingHorizontal: 16, paddingVertical: 3 },
  row: { flexDirection: 'row' },
  /** The first word stands at the margin, with room for the finger around it. */
  kinds: { marginHorizontal: -10 },
  tab: { minHeight: 44, paddingHorizontal: 12, justifyContent: 'center' },
  tabText: { fontSize: 16, lineHeight: 22, color: theme.textSecondary },
  chosenText: { fontWeight: '700' },
  line: { position: 'absolute', left: 0, bottom: 2, width: LINE, height: 3, borderRadius: 2 },
  chips: { gap: 8 },
}));
