import { useState } from 'react';
import { View } from 'react-native';
import { timeNodesApi, type TimeNodeTemplate } from '@/api/time-nodes';
import { resolveRemoteText } from '@/i18n/remote-text';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { HintCard } from '@/ui/controls/hint-card';
import { Loading } from '@/ui/controls/loading';
import { Sheet } from '@/ui/controls/sheet';
import { SheetButtons } from '@/ui/controls/sheet-buttons';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { getRequestErrorMessage } from '@/utils/http/request';
import { runAfterAndroidViewRemoval } from '@/utils/shell/idle';
import { useLoad } from '@/utils/shell/use-load';

interface SchoolTimeNodePickerModalProps {
  visible: boolean;
  /** The template that is applied already. */
  selectedId?: string;
  title?: string;
  onClose: () => void;
  /** Called once the picker is gone, so that it can ask a question. */
  onConfirm: (template: TimeNodeTemplate) => void;
}

/** The periods that students of the same school use, to choose from. */
export function SchoolTimeNodePickerModal({ visible, ...content }: SchoolTimeNodePickerModalProps) {
  // Its content begins anew with every opening.
  const [opening, setOpening] = useState({ visible, count: 0 });
  if (visible !== opening.visible) setOpening({ visible, count: opening.count + (visible ? 1 : 0) });
  return opening.count > 0 && <Picker key={opening.count} visible={visible} {...content} />;
}

function Picker({ visible, selectedId, title, onClose, onConfirm }: SchoolTimeNodePickerModalProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const templates = useLoad(timeNodesApi.getMySchoolTimeNodes);
  const [chosenId, setChosenId] = useState(selectedId);
  const list = Array.isArray(templates.data) ? templates.data : [];
  const chosen = list.find(({ _id }) => _id === (chosenId ?? list[0]._id));
  const nameOf = ({ name, name_i18n }: TimeNodeTemplate) => resolveRemoteText(name_i18n, currentLanguage, name);

  const detailOf = ({ nodes = [], is_default, usageCount }: TimeNodeTemplate) =>
    [
      t('schedule.settings.schoolTimeNodeSectionCount', { count: nodes.length }),
      is_default && t('schedule.settings.schoolTimeNodeDefaultTag'),
      usageCount && t('schedule.settings.schoolTimeNodeUsedCount', { count: usageCount }),
    ]
      .filter(Boolean)
      .join(' · ');

  const description = chosen && resolveRemoteText(chosen.description_i18n, currentLanguage, chosen.description);

  return (
    <Sheet
      visible={visible}
      title={title || t('schedule.settings.schoolTimeNodePickerTitle')}
      onClose={onClose}
      footer={
        <SheetButtons
          onCancel={onClose}
          disabled={!chosen}
          onConfirm={() => {
            onClose();
            if (chosen) runAfterAndroidViewRemoval(() => onConfirm(chosen));
          }}
        />
      }
    >
      {templates.loading ? (
        <Loading />
      ) : templates.error ? (
        <HintCard
          picture="offline"
          text={getRequestErrorMessage(templates.error, t('schedule.settings.schoolTimeNodeLoadFailed'))}
          action={{ title: t('common.retry'), onPress: templates.reload }}
        />
      ) : list.length === 0 ? (
        <HintCard picture="nothing" text={t('schedule.settings.schoolTimeNodeEmpty')} />
      ) : (
        <View role="radiogroup">
          {list.map((template) => (
            <ChoiceRow
              key={template._id}
              title={nameOf(template)}
              detail={detailOf(template)}
              selected={template === chosen}
              onPress={() => setChosenId(template._id)}
            />
          ))}
        </View>
      )}
      {chosen && (
        <View style={styles.times}>
          <Text variant="label" role="heading">
            {t('schedule.settings.schoolTimeNodePreviewLabel', { name: nameOf(chosen) })}
          </Text>
          {description !== '' && <Text variant="secondary">{description}</Text>}
          {chosen.nodes?.map(({ node, startTime, endTime }) => (
            <View key={node} style={styles.time}>
              <View style={styles.node}>
                <Text style={styles.number}>{node}</Text>
              </View>
              <Text>{`${startTime} — ${endTime}`}</Text>
            </View>
          ))}
        </View>
      )}
    </Sheet>
  );
}

const useStyles = makeStyles((theme) => ({
  times: { gap: 8, marginTop: 16, paddingTop: 16, borderTopWidth: 1, borderTopColor: theme.separator },
  time: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  node: {
    minWidth: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
  number: { fontSize: 13, fontWeight: '600', color: theme.textSecondary },
}));
