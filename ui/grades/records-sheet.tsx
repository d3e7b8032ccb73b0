import { FlatList, View } from 'react-native';
import type { GradeRecord } from '@/api/grades';
import { Badge } from '@/ui/controls/badge';
import { Button } from '@/ui/controls/button';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { ActionRow } from '@/ui/controls/form';
import { Sheet } from '@/ui/controls/sheet';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { formatGradeTime, isNumber, joined, nameOfTerm } from '@/utils/grades/grades';

interface RecordsSheetProps {
  visible: boolean;
  records: GradeRecord[];
  shown: string;
  hasMore: boolean;
  loadingMore: boolean;
  /** One at a time: another one is still being deleted. */
  deleting: boolean;
  onLoadMore: () => void;
  onChoose: (id: string) => void;
  onDelete: () => void;
  onClose: () => void;
}

/** Every saved term: to look at another one, or to delete the one that is shown. */
export function RecordsSheet({
  visible,
  records,
  shown,
  hasMore,
  loadingMore,
  deleting,
  onLoadMore,
  onChoose,
  onDelete,
  onClose,
}: RecordsSheetProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  return (
    <Sheet visible={visible} title={t('grade.dataRecords')} onClose={onClose} scroll={false}>
      <FlatList
        data={records}
        keyExtractor={({ _id }) => _id}
        role="radiogroup"
        aria-label={t('grade.dataRecords')}
        style={styles.list}
        contentContainerStyle={styles.rows}
        renderItem={({ item: { _id, term, parsedAt, createTime, courseCount } }) => (
          <ChoiceRow
            title={nameOfTerm(term) ?? t('grade.noTerm')}
            detail={joined(
              formatGradeTime(parsedAt || createTime, currentLanguage),
              isNumber(courseCount) && t('grade.courseCountValue', { count: courseCount }),
            )}
            selected={_id === shown}
            onPress={() => onChoose(_id)}
          >
            {_id === shown && <Badge tone="quiet" text={t('grade.currentRecord')} />}
          </ChoiceRow>
        )}
        ListFooterComponent={
          hasMore ? (
            <Button variant="ghost" title={t('grade.loadMore')} busy={loadingMore} onPress={onLoadMore} />
          ) : null
        }
      />
      <View style={styles.delete}>
        <ActionRow destructive title={t('grade.deleteCurrent')} disabled={deleting} onPress={onDelete} />
      </View>
    </Sheet>
  );
}

const useStyles = makeStyles(() => ({
  list: { maxHeight: 430, flexGrow: 0, flexShrink: 1 },
  rows: { paddingHorizontal: 12, gap: 4, paddingBottom: 8 },
  delete: { paddingHorizontal: 16 },
}));
