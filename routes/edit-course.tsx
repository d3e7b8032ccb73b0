import { useLocalSearchParams, useNavigation, useRouter } from 'expo-router';
import { EditCourseContent } from '@/ui/editing/edit-course-content';

type Params = Partial<
  Record<'tableId' | 'scheduleId' | 'tableName' | 'maxWeeks' | 'initialDay' | 'initialStartNode' | 'initialStep', string>
>;

/** Nothing for a text that isn't a number, and for 0. */
const numberOf = (text?: string) => Number(text) || undefined;

export default function EditCourseScreen() {
  const { tableId = '', scheduleId, tableName, ...numbers } = useLocalSearchParams<Params>();
  const router = useRouter();
  const navigation = useNavigation();
  return (
    <EditCourseContent
      variant="page"
      tableId={tableId}
      scheduleId={scheduleId}
      tableName={tableName}
      maxWeeks={numberOf(numbers.maxWeeks)}
      initialDay={numberOf(numbers.initialDay)}
      initialStartNode={numberOf(numbers.initialStartNode)}
      initialStep={numberOf(numbers.initialStep)}
      // Who has left in the meantime stays where they are.
      onClose={() => navigation.isFocused() && router.back()}
    />
  );
}
