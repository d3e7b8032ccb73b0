import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Overlay } from '@/ui/controls/overlay';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

export const HEADER_HEIGHT = 44;
const MARGIN = 12;

interface HeaderCardProps {
  visible: boolean;
  onClose: () => void;
  /** Where the button stands that opened it; else the card hangs at the right. */
  left?: number;
  wide?: boolean;
  children: ReactNode;
}

/** A card that hangs below the header of the tab. */
export function HeaderCard({ visible, onClose, left, wide, children }: HeaderCardProps) {
  const styles = useStyles();
  const top = useStableTopInset() + HEADER_HEIGHT;
  return (
    <Overlay visible={visible} onClose={onClose} place="top" margin={MARGIN}>
      <View style={[styles.row, { marginTop: top }]}>
        {/* Gives way where the card wouldn't fit beside it. */}
        <View style={[styles.beside, { flexBasis: left === undefined ? '100%' : left - MARGIN }]} />
        <View style={[styles.card, wide ? styles.wide : styles.narrow]}>{children}</View>
      </View>
    </Overlay>
  );
}

export interface MenuEntry {
  icon: IconName;
  text: TextKey;
  onPress: () => void;
}

/** What a button of the header offers. The menu is gone before the chosen entry acts. */
export function HeaderMenu({ entries, ...card }: Omit<HeaderCardProps, 'wide' | 'children'> & { entries: readonly MenuEntry[] }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <HeaderCard {...card}>
      {entries.map(({ icon, text, onPress }, place) => (
        <Pressable
          key={text}
          label={t(text)}
          style={[styles.entry, place > 0 && styles.separated]}
          onPress={() => {
            card.onClose();
            onPress();
          }}
        >
          <Icon name={icon} size={22} color="text" />
          <Text variant="label" style={styles.text}>
            {t(text)}
          </Text>
        </Pressable>
      ))}
    </HeaderCard>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { alignSelf: 'stretch', flexDirection: 'row', pointerEvents: 'box-none' },
  beside: { flexShrink: 1, pointerEvents: 'none' },
  card: {
    borderRadius: 14,
    overflow: 'hidden',
    backgroundColor: theme.card,
    boxShadow: '0 8px 24px rgba(15, 23, 42, 0.16)',
  },
  narrow: { minWidth: 200, maxWidth: 320 },
  wide: { width: '100%', maxWidth: 400 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 50, paddingHorizontal: 16, paddingVertical: 8 },
  separated: { borderTopWidth: 1, borderTopColor: theme.separator },
  text: { flexShrink: 1 },
}));
