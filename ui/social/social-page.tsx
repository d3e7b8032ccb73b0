import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KindChip } from '@/ui/community/kind-chip';
import { BackButton } from '@/ui/controls/back-button';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { useSaidTitle } from '@/ui/controls/said-title';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';
import { goBack } from '@/utils/shell/go-back';
import { Halo } from './halo';

const PART_GAP = 17;
const LINE = 32;

interface SocialPageProps {
  /** Gives the page its light, and stands in the header. */
  kind?: SocialKind;
  /** Says beside the brand where this is. */
  label?: string;
  /** At the right of the header. */
  action?: ReactNode;
  /** Pulling the page down loads it anew. Without it the content scrolls by itself. */
  onRefresh?: () => unknown;
  loading?: boolean;
  /** Stays below the scrolling content. */
  footer?: ReactNode;
  children: ReactNode;
}

/** Every social page: the night with a light in the kind's colour, and the way back. */
export function SocialPage({ kind, label, action, onRefresh, loading, footer, children }: SocialPageProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const top = useStableTopInset();
  const { bottom } = useSafeAreaInsets();
  const isSomebodys = !kind && !label;
  useSaidTitle(kind ? t(`community.social.kinds.${kind}.title`) : (label ?? ''));

  return (
    <View style={styles.page}>
      <View style={styles.light}>
        <Halo color={socialKindMeta[kind ?? 'buddy'].accent} size={560} style={[styles.halo, isSomebodys && styles.centred]} />
      </View>
      <View style={[styles.header, { paddingTop: top + 8 }]}>
        <BackButton onPress={goBack} />
        <View style={styles.place}>
          {!isSomebodys && (
            <View style={styles.parts}>
              <Part>
                <Text disableGlobalFont maxFontSizeMultiplier={1.3} style={styles.name}>
                  Zendra
                </Text>
              </Part>
              {label && (
                <Part divided>
                  <Text variant="secondary" maxFontSizeMultiplier={1.3}>
                    {label}
                  </Text>
                </Part>
              )}
              {kind && (
                <Part divided={!label}>
                  <KindChip kind={kind} title={t(`community.social.kinds.${kind}.title`)} />
                </Part>
              )}
            </View>
          )}
        </View>
        {action}
      </View>
      {onRefresh ? (
        <ScrollView
          style={styles.scroll}
          contentContainerStyle={[styles.content, { paddingBottom: footer ? 24 : bottom + 24 }]}
          keyboardShouldPersistTaps="handled"
          refreshControl={<PullToRefresh loading={loading} onRefresh={onRefresh} />}
        >
          {children}
        </ScrollView>
      ) : (
        children
      )}
      {footer}
    </View>
  );
}

function Part({ divided = false, children }: { divided?: boolean; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.part}>
      {divided && <View style={styles.divider} />}
      {children}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  page: { flex: 1, backgroundColor: theme.background },
  light: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  halo: { top: 90, right: 80 },
  centred: { right: '50%' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingBottom: 12,
    width: '100%',
    maxWidth: 720,
    alignSelf: 'center',
  },
  /** Cuts off the room before the first part. */
  place: { flex: 1, overflow: 'hidden' },
  /** One line: what finds no room on a narrow screen is said by the page below once more. */
  parts: { flexDirection: 'row', flexWrap: 'wrap', height: LINE, overflow: 'hidden', marginLeft: -PART_GAP },
  part: { height: LINE, paddingLeft: PART_GAP, justifyContent: 'center' },
  name: { fontSize: 18, lineHeight: 24, fontWeight: '800' },
  divider: { position: 'absolute', left: 8, width: 1, height: 16, backgroundColor: theme.border },
  scroll: { flex: 1 },
  content: { flexGrow: 1, paddingHorizontal: 16, gap: 12, width: '100%', maxWidth: 720, alignSelf: 'center' },
}));
