import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useKindShade } from '@/ui/community/kind-chip';
import { makeStyles } from '@/ui/providers/styles';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';

interface AccentButtonProps {
  kind: SocialKind;
  title: string;
  icon?: IconName;
  /** Only an edge in the kind's colour, for what is less important. */
  outlined?: boolean;
  onPress: () => void;
}

/** A button in the colour of a kind. Dark words read best on all four. */
export function AccentButton({ kind, title, icon, outlined = false, onPress }: AccentButtonProps) {
  const styles = useStyles();
  const shade = useKindShade(kind);
  const { accent } = socialKindMeta[kind];
  const color = outlined ? shade : styles.title.color;
  return (
    <Pressable
      label={title}
      onPress={onPress}
      style={[styles.button, { borderColor: accent }, !outlined && { backgroundColor: accent }]}
    >
      {icon && <Icon name={icon} size={20} color={color} />}
      <Text maxFontSizeMultiplier={1.4} style={[styles.title, { color }]}>
        {title}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  button: {
    minHeight: 44,
    maxWidth: 180,
    paddingHorizontal: 14,
    borderRadius: 12,
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  title: { color: theme.background, flexShrink: 1, fontSize: 14, lineHeight: 18, fontWeight: '700', textAlign: 'center' },
}));
