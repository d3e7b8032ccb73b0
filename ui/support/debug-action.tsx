import { FormRow } from '@/ui/controls/form';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';

interface DebugActionProps {
  title: string;
  description: string;
  /** A short verb. */
  action: string;
  destructive?: boolean;
  onPress: () => void;
}

/** Something to try out, with what pressing it does. */
export function DebugAction({ title, description, action, destructive, onPress }: DebugActionProps) {
  const styles = useStyles();
  return (
    <Pressable label={`${title}, ${action}`} onPress={onPress}>
      <FormRow label={title} description={description}>
        <Text variant="label" style={destructive ? styles.destructive : styles.action}>
          {action}
        </Text>
      </FormRow>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  action: { color: theme.brandText },
  destructive: { color: theme.danger },
}));
