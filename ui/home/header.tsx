import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { home, useHome } from '@/utils/home/home';
import { isSettled, useCurrentTable } from '@/utils/timetable/current-table';

export function HomeHeader() {
  const { t } = useLanguage();
  const styles = useStyles();
  const isEditing = useHome((state) => state.isEditing);
  const isLoading = !useCurrentTable(isSettled);
  const edit = t(isEditing ? 'home.done' : 'home.edit');
  return (
    <View style={styles.header}>
      <Text variant="display" role="heading" maxFontSizeMultiplier={1.5}>
        {t('home.title')}
      </Text>
      <View style={styles.loading} aria-live="polite">
        {isLoading && <LoadingLine />}
      </View>
      <Pressable label={edit} onPress={() => home.set({ isEditing: !isEditing })} style={styles.edit}>
        <Text style={[styles.editText, isEditing && styles.done]}>{edit}</Text>
      </Pressable>
    </View>
  );
}

/** The phone's own copy is there before anybody needs to be told. */
const PATIENCE = 400;

function LoadingLine() {
  const { t } = useLanguage();
  const styles = useStyles();
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setLate, PATIENCE, true);
    return () => clearTimeout(timer);
  }, []);
  if (!isLate) return null;
  return (
    <>
      <Icon name="sync-outline" size={14} color="textSecondary" />
      <Text style={styles.loadingText}>{t('home.loading')}</Text>
    </>
  );
}

const useStyles = makeStyles((theme) => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  loading: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  loadingText: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: theme.textSecondary },
  edit: { minWidth: 44, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  editText: { fontSize: 16, lineHeight: 22 },
  done: { fontWeight: '600' },
}));
