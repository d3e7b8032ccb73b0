import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Section, SwitchRow, ValueRow } from '@/ui/controls/form';
import { Sheet } from '@/ui/controls/sheet';
import { SheetButtons } from '@/ui/controls/sheet-buttons';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Alert } from '@/utils/dialogs';
import { normalizeEducationalSystemUrl } from '@/utils/import/context';
import { settleImport, type RemovedNodesPreference } from '@/utils/import/preview';
import type { ImportPreviewPayload } from '@/utils/import/preview-payload';
import {
  normalizeRemovedScheduleNodes,
  parseRemovedScheduleNodesInput,
  removeScheduleNodes,
  ScheduleNodeRemovalConflictError,
} from '@/utils/import/removed-nodes';
import { createRuns } from '@/utils/shell/runs';
import { stored } from '@/utils/storage/stored';
import type { CardProps } from './card';

/** Where the choice is remembered; imports without a school system remember none. */
function slotOf({ userId, schoolId, educationalSystemId, educationalSystemUrl }: ImportPreviewPayload) {
  const system = educationalSystemId || normalizeEducationalSystemUrl(educationalSystemUrl);
  return userId && schoolId && system ? stored.removedNodes(userId, schoolId, system) : undefined;
}

/** Takes out periods in which the school never teaches, so that the timetable has no empty rows. */
export function EmptyPeriods({ preview, change, payload }: CardProps & { payload: ImportPreviewPayload }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [typed, setTyped] = useState('');
  const [problem, setProblem] = useState('');
  const [isOpen, setIsOpen] = useState(false);
  /** The student has decided; what the phone remembers comes too late. */
  const isDecided = useRef(false);
  const [runs] = useState(createRuns);
  const slot = slotOf(payload);
  const { received, removal } = preview;
  const suggested = normalizeRemovedScheduleNodes(payload.suggestedRemovedNodes).join(', ');

  /** Why these periods can't be taken out. */
  function findProblem({ enabled, nodes }: RemovedNodesPreference): string | undefined {
    try {
      if (enabled) removeScheduleNodes(received, nodes);
    } catch (error) {
      if (!(error instanceof ScheduleNodeRemovalConflictError)) throw error;
      return t('schedule.import.removeEmptyNodesConflictMessage', {
        course: error.courseName || t('schedule.import.unknownCourse'),
        nodes: error.nodes.join(', '),
      });
    }
  }

  function apply(next: RemovedNodesPreference) {
    change((before) => ({ ...before, removal: next }));
    slot?.set(next).catch((error) => console.warn('The removed periods couldn’t be remembered:', error));
  }

  const tellConflict = (message: string) => Alert.alert(t('schedule.import.removeEmptyNodesConflictTitle'), message);

  const recall = useEffectEvent(async () => {
    const run = runs.start();
    try {
      const remembered = await run.still(slot?.get() ?? Promise.resolve(null));
      if (!remembered || isDecided.current) return;
      const nodes = normalizeRemovedScheduleNodes(remembered.nodes);
      const enabled = remembered.enabled === true && nodes.length > 0;
      const conflict = findProblem({ enabled, nodes });
      if (!conflict) return change((before) => ({ ...before, removal: { enabled, nodes } }));
      apply({ enabled: false, nodes });
      tellConflict(conflict);
    } catch (error) {
      console.warn('The removed periods couldn’t be read:', error);
    }
  });
  useEffect(() => {
    void recall();
    return runs.stop;
  }, [runs]);

  function open() {
    setTyped(removal.nodes.join(', '));
    setProblem('');
    setIsOpen(true);
  }

  function toggle(enabled: boolean) {
    if (enabled && removal.nodes.length === 0) return open();
    isDecided.current = true;
    const next = { ...removal, enabled };
    const conflict = findProblem(next);
    if (conflict) tellConflict(conflict);
    else apply(next);
  }

  function confirmTyped() {
    let nodes: number[];
    try {
      nodes = parseRemovedScheduleNodesInput(typed);
    } catch (error) {
      const isRepeated = (error as Error).message === 'DUPLICATE_NODE';
      return setProblem(
        t(isRepeated ? 'schedule.import.removeEmptyNodesDuplicateMessage' : 'schedule.import.removeEmptyNodesInvalidMessage'),
      );
    }
    isDecided.current = true;
    const next = { enabled: nodes.length > 0, nodes };
    const conflict = findProblem(next);
    if (conflict) return setProblem(conflict);
    setIsOpen(false);
    apply(next);
  }

  const summary = removal.enabled
    ? t('schedule.import.removeEmptyNodesSummary', {
        nodes: removal.nodes.join(', '),
        count: settleImport(preview).affectedSchedules,
      })
    : t('schedule.import.removeEmptyNodesDisabled');

  return (
    <Section title={t('schedule.import.removeEmptyNodesTitle')}>
      <SwitchRow
        label={t('schedule.import.removeEmptyNodesSwitch')}
        value={removal.enabled}
        onChange={toggle}
      />
      <ValueRow
        label={t('schedule.import.removeEmptyNodesConfigure')}
        value={removal.nodes.join(', ')}
        onPress={open}
      />
      <View style={styles.notes}>
        <Text variant="secondary">{summary}</Text>
        {suggested !== '' && (
          <Text variant="secondary">{t('schedule.import.removeEmptyNodesSuggestion', { nodes: suggested })}</Text>
        )}
      </View>
      <Sheet
        visible={isOpen}
        title={t('schedule.import.removeEmptyNodesConfigure')}
        onClose={() => setIsOpen(false)}
        footer={<SheetButtons onCancel={() => setIsOpen(false)} onConfirm={confirmTyped} />}
      >
        <View style={styles.sheet}>
          <Text variant="secondary">{t('schedule.import.removeEmptyNodesInputHint')}</Text>
          <TextInput
            label={t('schedule.import.removeEmptyNodesConfigure')}
            placeholder={t('schedule.import.removeEmptyNodesPlaceholder')}
            value={typed}
            onChangeText={(text) => {
              setTyped(text);
              setProblem('');
            }}
            onSubmitEditing={confirmTyped}
            keyboardType="numbers-and-punctuation"
            autoFocus
            style={[styles.input, problem !== '' && styles.wrong]}
          />
          {problem !== '' && (
            <Text role="alert" aria-live="assertive" style={styles.problem}>
              {problem}
            </Text>
          )}
          {suggested !== '' && (
            <Button
              title={t('schedule.import.removeEmptyNodesUseSuggestion', { nodes: suggested })}
              variant="ghost"
              size="small"
              onPress={() => {
                setTyped(suggested);
                setProblem('');
              }}
            />
          )}
        </View>
      </Sheet>
    </Section>
  );
}

const useStyles = makeStyles((theme) => ({
  notes: { paddingHorizontal: 16, paddingBottom: 14, gap: 4 },
  sheet: { gap: 12 },
  input: {
    height: 48,
    paddingHorizontal: 14,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: theme.fill,
    fontSize: 16,
    backgroundColor: theme.fill,
  },
  wrong: { borderColor: theme.danger },
  problem: { color: theme.danger, fontSize: 14, lineHeight: 20 },
}));
