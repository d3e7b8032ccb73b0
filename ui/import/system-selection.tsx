import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { chooseSystem, handleUrlInput } from '@/utils/import/school';
import type { WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** For schools with several systems: the student knows which one shows the timetable. */
export function SystemSelection({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const systems = useStoreValue(screen.state, ({ educationalSystems }) => educationalSystems);
  return (
    <ScrollView contentContainerStyle={styles.place}>
      <View style={styles.card}>
        <View style={styles.head}>
          <Text variant="heading" role="heading">
            {t('schedule.import.selectEducationalSystem')}
          </Text>
          <Text variant="secondary">{t('schedule.import.selectEducationalSystemDesc')}</Text>
        </View>
        {systems.map((system) => (
          <SystemRow
            key={system._id}
            icon="globe-outline"
            name={system.name}
            description={system.description}
            onPress={() => chooseSystem(screen, system)}
          />
        ))}
        <SystemRow
          icon="link-outline"
          name={t('schedule.import.manualInputUrl')}
          onPress={() => handleUrlInput(screen)}
        />
      </View>
    </ScrollView>
  );
}

interface SystemRowProps {
  icon: IconName;
  name: string;
  description?: string;
  onPress: () => void;
}

function SystemRow({ icon, name, description, onPress }: SystemRowProps) {
  const styles = useStyles();
  return (
    <Pressable label={description ? `${name}, ${description}` : name} style={styles.row} onPress={onPress}>
      <Icon name={icon} size={22} color="brand" />
      <View style={styles.texts}>
        <Text variant="label">{name}</Text>
        {description && <Text variant="secondary">{description}</Text>}
      </View>
      <Icon name="chevron-forward" size={18} color="textHint" />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  place: { padding: 16, alignItems: 'center' },
  card: { width: '100%', maxWidth: 520, borderRadius: 16, overflow: 'hidden', backgroundColor: theme.card },
  head: { padding: 16, gap: 4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: theme.separator,
  },
  texts: { flex: 1, gap: 2 },
}));
