import { ScrollView } from 'react-native';
import type { ExploreCategory } from '@/api/explore';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface CategoryChipsProps {
  categories: ExploreCategory[];
  selected: string;
  onSelect: (id: string) => void;
}

/** One row that runs out of the screen at both sides. */
export function CategoryChips({ categories, selected, onSelect }: CategoryChipsProps) {
  const { currentLanguage } = useLanguage();
  const styles = useStyles();
  return (
    <ScrollView
      // A phone doesn't move back by itself what was scrolled further than a shorter row reaches.
      key={`${currentLanguage} ${categories.length}`}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.content}
    >
      {categories.map(({ id, title }) => {
        const name = resolveRemoteText(title, currentLanguage);
        const isSelected = id === selected;
        return (
          <Pressable
            key={id}
            label={name}
            role="tab"
            selected={isSelected}
            hitSlop={4}
            style={[styles.chip, isSelected && styles.selected]}
            onPress={() => onSelect(id)}
          >
            <Text numberOfLines={1} style={[styles.name, isSelected && styles.selectedName]}>
              {name}
            </Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { flexGrow: 0, marginHorizontal: -16 },
  content: { paddingHorizontal: 16, gap: 8 },
  chip: {
    minHeight: 36,
    paddingHorizontal: 16,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.card,
  },
  selected: { backgroundColor: theme.brandFill },
  name: { fontSize: 14, lineHeight: 20, fontWeight: '500', color: theme.textSecondary },
  selectedName: { color: theme.onBrand },
}));
