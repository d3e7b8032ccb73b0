import { ScrollView, View } from 'react-native';
import type { DocumentCategory } from '@/api/documents';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface DocumentFiltersProps {
  categories: DocumentCategory[];
  /** Empty for all. */
  category: string;
  onCategory: (id: string) => void;
  mySchool: boolean;
  onMySchool: () => void;
}

/** One chip says where a document comes from, the others what it is. */
export function DocumentFilters({ categories, category, onCategory, mySchool, onMySchool }: DocumentFiltersProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const chips = [
    { id: '', name: t('documents.allCategories') },
    ...categories.map(({ category_id: id, title_i18n }) => ({ id, name: resolveRemoteText(title_i18n, currentLanguage, id) })),
  ];
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.scroll}
      contentContainerStyle={styles.chips}
    >
      <Pressable label={t('documents.mySchool')} role="checkbox" checked={mySchool} onPress={onMySchool} style={styles.chip}>
        <View style={[styles.face, mySchool && styles.chosen]}>
          <Icon name="school-outline" size={18} color={mySchool ? 'onBrand' : 'textSecondary'} />
          <Text style={[styles.text, mySchool && styles.chosenText]}>{t('documents.mySchool')}</Text>
        </View>
      </Pressable>
      <View role="radiogroup" aria-label={t('documents.category')} style={styles.group}>
        {chips.map(({ id, name }) => {
          const isChosen = id === category;
          return (
            <Pressable key={id} label={name} role="radio" checked={isChosen} onPress={() => onCategory(id)} style={styles.chip}>
              <View style={[styles.face, isChosen && styles.chosen]}>
                <Text style={[styles.text, isChosen && styles.chosenText]}>{name}</Text>
              </View>
            </Pressable>
          );
        })}
      </View>
    </ScrollView>
  );
}

const useStyles = makeStyles((theme) => ({
  scroll: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingHorizontal: 16 },
  group: { flexDirection: 'row', gap: 8 },
  /** Seen 36 high, pressed 44. */
  chip: { minHeight: 44, justifyContent: 'center' },
  face: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: 12,
    backgroundColor: theme.card,
  },
  chosen: { backgroundColor: theme.brandFill },
  text: { fontSize: 14, lineHeight: 20, color: theme.textSecondary },
  chosenText: { color: theme.onBrand, fontWeight: '600' },
}));
