import { FormRow } from '@/ui/controls/form';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';

interface GuideRowProps {
  label: string;
  description: string;
  onPress: () => void;
}

/** Leads to a help page outside the app. */
export const GuideRow = ({ label, description, onPress }: GuideRowProps) => (
  <Pressable role="link" label={`${label}, ${description}`} onPress={onPress}>
    <FormRow icon="help-circle-outline" label={label} description={description}>
      <Icon name="open-outline" size={18} color="textHint" />
    </FormRow>
  </Pressable>
);
