import { useState } from 'react';
import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { addTypedTopic, canAddTopic, toggleTopic } from '@/utils/community/compose';

/** By the names under which they are sent, in any language. */
const QUICK_TOPICS = {
  Campus: 'campus',
  Market: 'market',
  Need: 'need',
  Crypto: 'crypto',
  Study: 'study',
  Meetup: 'meetup',
} as const;

interface TopicPickerProps {
  topics: string[];
  onChange: (topics: string[]) => void;
}

export function TopicPicker({ topics, onChange }: TopicPickerProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [typed, setTyped] = useState('');
  const canAdd = canAddTopic(topics, typed);

  function add() {
    onChange(addTypedTopic(topics, typed));
    setTyped('');
  }

  return (
    <>
      <View style={styles.chips}>
        {(Object.keys(QUICK_TOPICS) as (keyof typeof QUICK_TOPICS)[]).map((topic) => {
          const title = `#${t(`community.compose.quickTags.${QUICK_TOPICS[topic]}`)}`;
          const isChosen = topics.includes(topic);
          return (
            <Pressable
              key={topic}
              label={title}
              role="checkbox"
              checked={isChosen}
              hitSlop={4}
              onPress={() => onChange(toggleTopic(topics, topic))}
              style={[styles.chip, isChosen && styles.chosen]}
            >
              <Text variant="secondary" style={isChosen && styles.chosenText}>
                {title}
              </Text>
            </Pressable>
          );
        })}
      </View>
      <View style={styles.own}>
        <TextInput
          label={t('community.compose.addTopic')}
          placeholder={t('community.compose.addTopic')}
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={add}
          submitBehavior="submit"
          returnKeyType="done"
          style={styles.field}
        />
        <Pressable
          label={t('community.compose.addTopic')}
          disabled={!canAdd}
          onPress={add}
          style={[styles.add, !canAdd && styles.idle]}
        >
          <Icon name="add" size={22} color="textSecondary" />
        </Pressable>
      </View>
    </>
  );
}

const useStyles = makeStyles((theme) => ({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: { minHeight: 36, paddingHorizontal: 14, borderRadius: 18, justifyContent: 'center', backgroundColor: theme.card },
  chosen: { backgroundColor: theme.brandSoft },
  chosenText: { color: theme.brandText, fontWeight: '600' },
  own: { flexDirection: 'row', gap: 8 },
  field: { flex: 1, minHeight: 44, paddingHorizontal: 14, borderRadius: 12, fontSize: 15, backgroundColor: theme.card },
  add: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
  idle: { opacity: 0.52 },
}));
