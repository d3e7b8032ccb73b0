import Ionicons from '@expo/vector-icons/Ionicons';
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { ScheduleWheelPickerModal } from '@/ui/controls/schedule-wheel-picker-modal';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import type { PickerItem } from '@/ui/controls/wheel';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import type { Preview } from '@/utils/import/preview';

/** What each card of the preview shows and changes. */
export interface CardProps {
  preview: Preview;
  change: (step: (before: Preview) => Preview) => void;
}

export function Section({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <Text variant="label" role="heading" style={styles.heading}>
        {title}
      </Text>
      <View style={styles.card}>{children}</View>
    </View>
  );
}

interface FormItemProps {
  label: string;
  /** The row above the bottom edge of its card has no line below it. */
  last?: boolean;
  children: ReactNode;
}

/** What is asked at the left, its answer at the right. */
export function FormItem({ label, last, children }: FormItemProps) {
  const styles = useStyles();
  return (
    <View style={[styles.row, !last && styles.divided]}>
      <Text style={styles.label}>{label}</Text>
      {children}
    </View>
  );
}

interface TextRowProps {
  label: string;
  placeholder: string;
  value: string;
  onChange: (text: string) => void;
}

export function TextRow({ label, onChange, ...field }: TextRowProps) {
  const styles = useStyles();
  return (
    <FormItem label={label}>
      <TextInput label={label} onChangeText={onChange} maxLength={100} style={styles.input} {...field} />
    </FormItem>
  );
}

interface ValueRowProps {
  label: string;
  /** Says that a press changes the value, where the value may have come from the school. */
  hint?: string;
  value: string;
  /** Stands there, fainter, while the value is empty. */
  placeholder?: string;
  disabled?: boolean;
  last?: boolean;
  onPress: () => void;
}

export function ValueRow({ label, hint, value, placeholder, disabled, last, onPress }: ValueRowProps) {
  const { currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      label={[label, value || placeholder].filter(Boolean).join(', ')}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, styles.valueRow, !last && styles.divided]}
    >
      <Text style={[styles.label, styles.valueLabel]}>
        {label}
        {hint && <Text style={styles.hint}>{/^(zh|ja)/.test(currentLanguage) ? `（${hint}）` : ` (${hint.replaceAll(' ', '\u00a0')})`}</Text>}
      </Text>
      <Text style={[styles.value, !value && styles.placeholder]}>{value || placeholder}</Text>
      <Ionicons name="chevron-forward" size={16} color={theme.textHint} />
    </Pressable>
  );
}

interface WheelRowProps extends Omit<ValueRowProps, 'onPress'> {
  items: readonly PickerItem<number>[];
  selected: number;
  onChoose: (value: number) => void;
}

/** A row whose value is chosen on a wheel; closing the wheel without confirming changes nothing. */
export function WheelRow({ items, selected, onChoose, ...row }: WheelRowProps) {
  const { t } = useLanguage();
  const [turned, turn] = useState(selected);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <ValueRow
        {...row}
        onPress={() => {
          turn(selected);
          setIsOpen(true);
        }}
      />
      <ScheduleWheelPickerModal
        visible={isOpen}
        title={row.label}
        data={items}
        value={turned}
        onValueChange={turn}
        onClose={close}
        confirmText={t('common.confirm')}
        onConfirm={() => {
          close();
          onChoose(turned);
        }}
      />
    </>
  );
}

const useStyles = makeStyles((theme) => ({
  section: { gap: 8 },
  heading: { paddingHorizontal: 4, color: theme.textSecondary },
  card: { backgroundColor: theme.card, borderRadius: 16, overflow: 'hidden' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingVertical: 4,
    marginHorizontal: 16,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: theme.separator },
  label: { fontSize: 16, lineHeight: 22, flexShrink: 1 },
  hint: { fontSize: 13, color: theme.textHint },
  input: { flex: 1, minWidth: 120, height: 44, fontSize: 16, textAlign: 'right' },
  /** Its texts may need two lines. */
  valueRow: { paddingVertical: 10 },
  valueLabel: { flex: 1 },
  value: { maxWidth: '58%', fontSize: 16, lineHeight: 22, color: theme.textSecondary, textAlign: 'right' },
  placeholder: { color: theme.textHint },
}));
