import { startTransition, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { SearchField } from '@/ui/controls/search-field';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { cycleSort, FILTERS, type GradeFilter, type GradeSort } from '@/utils/grades/grades';

interface CourseToolsProps {
  search: string;
  onSearch: (text: string) => void;
  /** The keyboard is about to cover the lower half of the page. */
  onTyping: () => void;
  filter: GradeFilter;
  onFilter: (filter: GradeFilter) => void;
  sort: GradeSort;
  onSort: (sort: GradeSort) => void;
}

/** Find a course by its name or code, by how it went, or by its place in an order. */
export function CourseTools({ search, onSearch, onTyping, filter, onFilter, sort, onSort }: CourseToolsProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [typed, setTyped] = useState(search);

  /** A letter stands in the field before a long list has followed it. */
  function type(text: string) {
    setTyped(text);
    startTransition(() => onSearch(text));
  }

  return (
    <View>
      <SearchField
        label={t('grade.searchCourse')}
        text={typed}
        onChange={type}
        onFocusChange={(focused) => focused && onTyping()}
      />
      <View style={styles.line}>
        <ScrollView
          horizontal
          role="radiogroup"
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          style={styles.scroll}
          contentContainerStyle={styles.chips}
        >
          {FILTERS.map((one) => {
            const isChosen = one === filter;
            return (
              <Pressable
                key={one}
                label={t(`grade.filter.${one}`)}
                role="radio"
                checked={isChosen}
                onPress={() => onFilter(one)}
                style={styles.chip}
              >
                <View style={[styles.chipFace, isChosen && styles.chosen]}>
                  <Text style={[styles.chipText, isChosen && styles.chosenText]}>{t(`grade.filter.${one}`)}</Text>
                </View>
              </Pressable>
            );
          })}
        </ScrollView>
        <Pressable label={t(`grade.sort.${sort}`)} onPress={() => onSort(cycleSort(sort))} style={styles.sort}>
          <Icon name="swap-vertical" size={16} color="brandText" />
          <Text style={styles.sortText}>{t(`grade.sort.${sort}`)}</Text>
        </Pressable>
      </View>
      <View style={styles.hint}>
        <Icon name="eye-outline" size={16} color="textSecondary" />
        <Text style={styles.hintText}>{t('grade.viewDetailsHint')}</Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 8 },
  scroll: { flex: 1 },
  chips: { gap: 8 },
  /** Seen 36 high, pressed 44. */
  chip: { height: 44, justifyContent: 'center' },
  chipFace: { height: 36, paddingHorizontal: 14, borderRadius: 12, justifyContent: 'center', backgroundColor: theme.card },
  chosen: { backgroundColor: theme.brandFill },
  chipText: { fontSize: 14, lineHeight: 20, color: theme.textSecondary },
  chosenText: { color: theme.onBrand, fontWeight: '600' },
  sort: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 44 },
  sortText: { fontSize: 14, lineHeight: 20, color: theme.brandText },
  hint: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 4, marginBottom: 8 },
  hintText: { fontSize: 13, lineHeight: 18, color: theme.textSecondary, flexShrink: 1 },
}));
