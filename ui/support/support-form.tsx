import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput, type TextInputProps } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { TOPICS, type SupportField, type SupportTopic } from '@/utils/support/forms';
import { PicturesField } from './pictures-field';
import type { SupportFormState } from './use-support-form';

interface SupportFormProps {
  topic: SupportTopic;
  form: SupportFormState;
}

/** Few fields, one button. */
export function SupportForm({ topic, form }: SupportFormProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { fields, needs, takesPictures, submit } = TOPICS[topic];
  return (
    <View style={styles.card}>
      {fields.map((field) => (
        <FormField
          key={`${topic} ${field.name}`}
          field={field}
          required={needs.some((names) => names.includes(field.name))}
          text={form.texts[field.name]}
          onChange={(text) => form.change(field.name, text)}
        />
      ))}
      {takesPictures && <PicturesField hint={takesPictures.hint && t(takesPictures.hint)} field={form.pictures} />}
      <Button
        title={t(submit)}
        busy={form.sending}
        disabled={!form.canSubmit}
        onPress={form.submit}
        style={styles.submit}
      />
    </View>
  );
}

/** The account at the school isn't ours: no keyboard, spelling service or password store may learn it. */
const SECRET: Partial<TextInputProps> = {
  autoCapitalize: 'none',
  autoComplete: 'off',
  autoCorrect: false,
  importantForAutofill: 'no',
  keyboardType: 'visible-password',
  spellCheck: false,
};

const INPUTS: Record<NonNullable<SupportField['input']>, Partial<TextInputProps>> = {
  lines: { multiline: true },
  address: { autoCapitalize: 'none', autoCorrect: false, keyboardType: 'url' },
  account: SECRET,
  password: SECRET,
  contact: { autoCapitalize: 'none', keyboardType: 'email-address' },
};

interface FormFieldProps {
  field: SupportField;
  required: boolean;
  text: string;
  onChange: (text: string) => void;
}

function FormField({ field, required, text, onChange }: FormFieldProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [isShown, setShown] = useState(false);
  const { label, hint, placeholder, maxLength, input } = field;
  const isHidden = input === 'password' && !isShown;
  return (
    <View style={[styles.field, !label && styles.second]}>
      {label && (
        <Text style={styles.label}>
          {t(label)}
          {required && <Text style={styles.required}> *</Text>}
        </Text>
      )}
      {hint && <Text style={styles.hint}>{t(hint)}</Text>}
      <View>
        <TextInput
          framed
          label={label && !hint ? t(label) : t(placeholder)}
          placeholder={t(placeholder)}
          maxLength={maxLength}
          {...(input && INPUTS[input])}
          // A phone takes only one of the two.
          {...(isHidden && { secureTextEntry: true, keyboardType: 'default' })}
          value={text}
          onChangeText={onChange}
          style={[input === 'lines' && (maxLength > 1000 ? styles.tall : styles.lines), input === 'password' && styles.besideEye]}
        />
        {input === 'password' && (
          <Pressable
            label={t(isShown ? 'feedback.hidePassword' : 'feedback.showPassword')}
            onPress={() => setShown(!isShown)}
            style={styles.eye}
          >
            <Icon name={isShown ? 'eye-off-outline' : 'eye-outline'} size={20} color="textSecondary" />
          </Pressable>
        )}
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 18, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  field: { gap: 8 },
  /** Close to the field above, whose label it shares. */
  second: { marginTop: -10 },
  label: { fontSize: 15, lineHeight: 20 },
  required: { color: theme.danger },
  hint: { fontSize: 13, lineHeight: 18, marginTop: -4, color: theme.textHint },
  lines: { minHeight: 72, maxHeight: 200 },
  tall: { minHeight: 96, maxHeight: 200 },
  besideEye: { paddingRight: 52 },
  eye: { position: 'absolute', right: 2, top: 2, width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  submit: { alignSelf: 'stretch' },
}));
