import { View } from 'react-native';
import { Badge } from '@/ui/controls/badge';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { stateOf, type SupportRecord } from '@/utils/support/records';

/** How far it has come, at the head of its details. */
export function RecordState({ record }: { record: SupportRecord }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <Text variant="secondary">{t('ticket' in record ? 'feedback.statusLabel' : 'featureSubmit.statusLabel')}</Text>
      <Badge {...stateOf(record, t)} />
    </View>
  );
}

const useStyles = makeStyles(() => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
}));
