import { useState } from 'react';
import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { addTypedTopic, canAddTopic, toggleTopic } from '@/utils/community/compose';
import { Chip } from './chip';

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
  const quick = Object.keys(QUICK_TOPICS) as (keyof typeof QUICK_TOPICS)[];
  const own = topics.filter((topic) => !Object.hasOwn(QUICK_TOPICS, topic));

  function add() {
    onChange(addTypedTopic(topics, typed));
    setTyped('');
  }

  return (
    <>
      <View style={styles.chips}>
        {quick.map((topic) => (
          <Chip
            key={topic}
            title={`#${t(`community.compose.quickTags.${QUICK_TOPICS[topic]}`)}`}
            role="checkbox"
            checked={topics.includes(topic)}
            onPress={() => onChange(toggleTopic(topics, topic))}
          />
        ))}
        {own.map((topic) => (
          <Chip key={topic} title={`#${topic}`} role="checkbox" checked onPress={() => onChange(toggleTopic(topics, topic))} />
        ))}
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
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, marginVertical: -5 },
  own: { flexDirection: 'row', gap: 8 },
  field: { flex: 1, minHeight: 44, paddingHorizontal: 14, borderRadius: 12, backgroundColor: theme.card },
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
