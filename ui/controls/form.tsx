import { useState, type ReactElement, type ReactNode } from 'react';
import { ActivityIndicator, Pressable as PlatformPressable, View, type ViewStyle } from 'react-native';
import { inBrackets } from '@/i18n/writing';
import { useLanguage } from '@/ui/providers/language';
import type { Theme } from '@/ui/providers/palette';
import { makeStyles } from '@/ui/providers/styles';
import { getFontFamilyStyle } from '@/utils/shell/fonts';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { ScheduleWheelPickerModal } from './schedule-wheel-picker-modal';
import { Slider } from './slider';
import { AppSwitch } from './switch';
import { BALANCED, Text } from './text';
import { TextInput, type TextInputProps } from './text-input';
import { useLargeTexts } from './use-large-texts';
import type { PickerItem } from './wheel';

export interface SectionProps {
  title?: string;
  /** Stands before the title. */
  icon?: IconName;
  /** Stands below the title. */
  hint?: string;
  /** Stands at the right of the title. */
  action?: {
    title: string;
    onPress: () => void;
    icon?: IconName;
    /** For the screen reader, when the title alone doesn't say it. */
    label?: string;
    destructive?: boolean;
    disabled?: boolean;
  };
  /** Stands below the card. */
  note?: string;
  /** The rows. Each draws its own line to the one above. */
  children: ReactNode;
}

/** Rows that belong together, on one card. */
export function Section({ title, icon, hint, action, note, children }: SectionProps) {
  const styles = useStyles();
  const wraps = useLargeTexts() && !!action;
  return (
    <View style={styles.section}>
      {(title || action) && (
        <View style={[styles.head, wraps && styles.wrappingHead]}>
          {icon && <Icon name={icon} size={18} color="textSecondary" />}
          <Text variant="label" role="heading" style={[styles.heading, wraps && styles.natural]}>
            {title}
          </Text>
          {action && (
            <Pressable
              label={action.label ?? action.title}
              onPress={action.onPress}
              disabled={action.disabled}
              style={[styles.action, action.disabled && styles.faded]}
            >
              {action.icon && <Icon name={action.icon} size={18} color={action.destructive ? 'danger' : 'brandText'} />}
              <Text variant="label" style={action.destructive ? styles.destructive : styles.link}>
                {action.title}
              </Text>
            </Pressable>
          )}
        </View>
      )}
      {hint && <Text style={[styles.description, styles.beside]}>{hint}</Text>}
      <View style={styles.card}>
        <View style={styles.rows}>{children}</View>
      </View>
      {note && <Text style={[styles.description, styles.beside]}>{note}</Text>}
    </View>
  );
}

interface RowTexts {
  label: string;
  /** Stands in brackets behind the label. */
  hint?: string;
  /** A quieter line below the label. */
  description?: string;
}

export interface FormRowProps extends RowTexts {
  /** Stands before the label: an icon, or a sign of its own. */
  icon?: IconName | ReactElement;
  /** Marks a row that destroys something. */
  destructive?: boolean;
  value?: string;
  /** The value only says what could stand there. */
  isPlaceholder?: boolean;
  /** What else stands at the right, before the value. */
  children?: ReactNode;
  /** The sign at the right edge. */
  sign?: ReactNode;
}

const sentence = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(', ');

/** Not the name of a file or the like, which needs more than one line. */
const ONE_WORD = /^[!-\u024f]{1,14}$/;

/** What is asked at the left, its answer at the right: with large letters below, where both don't fit in a line. */
export function FormRow({ icon, value, isPlaceholder, children, sign, ...texts }: FormRowProps) {
  const styles = useStyles();
  const hasLargeTexts = useLargeTexts();
  const isWord = ONE_WORD.test(sentence(texts.label, texts.hint, texts.description));
  const asked = (
    <View style={[styles.texts, isWord && styles.whole, hasLargeTexts && styles.natural]}>
      <RowText {...texts} />
    </View>
  );
  const answer = (children || value) && (
    <>
      {children}
      {value && (
        <Text numberOfLines={6} style={[styles.value, isPlaceholder && styles.placeholder, hasLargeTexts && styles.wide]}>
          {value}
        </Text>
      )}
    </>
  );
  return (
    <View style={styles.row}>
      {typeof icon === 'string' ? (
        <Icon name={icon} size={22} color={texts.destructive ? 'danger' : 'textSecondary'} />
      ) : (
        icon
      )}
      {hasLargeTexts ? (
        <View style={styles.pair}>
          {asked}
          {answer && <View style={styles.answer}>{answer}</View>}
        </View>
      ) : (
        <>
          {asked}
          {answer}
        </>
      )}
      {sign}
    </View>
  );
}

function RowText({ label, hint, description, destructive }: RowTexts & { destructive?: boolean }) {
  const { currentLanguage } = useLanguage();
  const styles = useStyles();
  return (
    <>
      <Text style={[styles.label, destructive && styles.destructive]}>
        {label}
        {hint && <Text style={styles.hint}>{inBrackets(hint, currentLanguage)}</Text>}
      </Text>
      {description && <Text style={styles.description}>{description}</Text>}
    </>
  );
}

export interface TextRowProps extends Omit<TextInputProps, 'framed' | 'multiline' | 'onChange' | 'onChangeText' | 'style'> {
  value: string;
  onChange: (text: string) => void;
  /** For the one value that is read first. */
  strong?: boolean;
}

/** A text typed into the row itself; a long one takes more lines. */
export function TextRow({ label, onChange, strong, ...field }: TextRowProps) {
  const styles = useStyles();
  const hasLargeTexts = useLargeTexts();
  return (
    <View style={[styles.row, styles.textRow, hasLargeTexts && styles.wrappingTextRow]}>
      <Text style={[styles.label, styles.textLabel, hasLargeTexts && styles.wrappingLabel]}>{label}</Text>
      <TextInput
        label={label}
        wraps
        maxLength={100}
        {...field}
        onChangeText={onChange}
        style={[styles.input, strong && !!field.value && styles.strong]}
      />
    </View>
  );
}

export interface ValueRowProps extends Omit<FormRowProps, 'isPlaceholder' | 'sign'> {
  /** Stands there, fainter, while the value is empty. */
  placeholder?: string;
  disabled?: boolean;
  /** Work is under way: it turns and can't be pressed. */
  busy?: boolean;
  onPress: () => void;
}

/** A row that opens something: a picker for its value, or a page. */
export function ValueRow({ value, placeholder, disabled, busy, children, onPress, ...texts }: ValueRowProps) {
  const answer = value || placeholder;
  return (
    <Pressable label={sentence(texts.label, texts.description, answer)} disabled={disabled || busy} onPress={onPress}>
      <FormRow
        {...texts}
        value={answer}
        isPlaceholder={!value}
        sign={busy ? <ActivityIndicator size="small" /> : <Icon name="chevron-forward" size={16} color="textHint" />}
      >
        {children}
      </FormRow>
    </Pressable>
  );
}

export interface WheelRowProps<Value extends string | number>
  extends Omit<ValueRowProps, 'value' | 'children' | 'onPress'> {
  items: readonly PickerItem<Value>[];
  /** Without one, the row shows its placeholder and the wheel begins with the first item. */
  value?: Value | null;
  /** What the row says, when it isn't the label of the chosen item. */
  text?: string;
  /** Heads the wheel, when the row's own label doesn't do. */
  title?: string;
  onChange: (value: Value) => void;
}

/** A row whose value is chosen on a wheel; closing the wheel without confirming changes nothing. */
export function WheelRow<Value extends string | number>({
  items,
  value,
  text,
  title,
  onChange,
  ...row
}: WheelRowProps<Value>) {
  const { t } = useLanguage();
  /** Absent while the wheel is closed. */
  const [turned, turn] = useState<Value>();
  const chosen = items.find((item) => item.value === value);
  // The wheel opens on the first item where an older version has left a value that isn't offered any more.
  const start = (chosen ?? items[0]).value;
  const answer = text ?? chosen?.label;
  return (
    <>
      <ValueRow {...row} value={answer} onPress={() => turn(start)} />
      <ScheduleWheelPickerModal
        visible={turned !== undefined}
        title={title ?? row.label}
        data={items}
        value={turned ?? start}
        onValueChange={turn}
        onClose={() => turn(undefined)}
        confirmText={t('common.confirm')}
        onConfirm={() => {
          turn(undefined);
          if (turned !== undefined) onChange(turned);
        }}
      />
    </>
  );
}

export interface SwitchRowProps extends RowTexts {
  value: boolean;
  disabled?: boolean;
  onChange: (value: boolean) => void;
}

/** Something that is on or off. The whole row switches it. */
export function SwitchRow({ value, disabled, onChange, ...texts }: SwitchRowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {/* The switch says all this by itself. */}
      <PlatformPressable
        accessible={false}
        focusable={false}
        tabIndex={-1}
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        disabled={disabled}
        onPress={() => onChange(!value)}
        style={styles.texts}
      >
        <RowText {...texts} />
      </PlatformPressable>
      <AppSwitch
        label={sentence(texts.label, texts.description)}
        value={value}
        disabled={disabled}
        onValueChange={onChange}
      />
    </View>
  );
}

export interface CheckRowProps extends RowTexts {
  /** Says in words what the tick says. */
  value: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
}

/** Something that is ticked. The whole row ticks it. */
export function CheckRow({ value, checked, onChange, ...texts }: CheckRowProps) {
  const styles = useStyles();
  return (
    <Pressable
      label={sentence(texts.label, texts.description)}
      role="checkbox"
      checked={checked}
      onPress={() => onChange(!checked)}
    >
      <FormRow
        {...texts}
        value={value}
        sign={
          <View style={[styles.box, checked && styles.ticked]}>
            {checked && <Icon name="checkmark" size={18} color="onBrand" />}
          </View>
        }
      />
    </Pressable>
  );
}

export interface ActionRowProps {
  title: string;
  /** For the screen reader, where the title alone doesn't tell what it is about. */
  label?: string;
  destructive?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** Does something, without a value: alone on its card, or below the rows that it belongs to. */
export function ActionRow({ title, label = title, destructive, disabled, onPress }: ActionRowProps) {
  const styles = useStyles();
  return (
    <Pressable label={label} disabled={disabled} onPress={onPress} style={[styles.row, styles.actionRow]}>
      <Text
        {...BALANCED}
        style={[styles.actionText, destructive && styles.destructive, disabled && styles.faded]}
      >
        {title}
      </Text>
    </Pressable>
  );
}

export interface RadioRowProps extends RowTexts {
  selected: boolean;
  onPress: () => void;
}

/** One of several answers, each with a row of its own. */
export function RadioRow({ selected, onPress, ...texts }: RadioRowProps) {
  const styles = useStyles();
  return (
    <Pressable label={sentence(texts.label, texts.description)} role="radio" checked={selected} onPress={onPress}>
      <FormRow
        {...texts}
        sign={<View style={[styles.radio, selected && styles.selected]}>{selected && <View style={styles.dot} />}</View>}
      />
    </Pressable>
  );
}

export interface SliderProps {
  /** What is set here, for the screen reader. */
  label: string;
  value: number;
  min: number;
  max: number;
  step: number;
  /** The value as a student reads it. */
  text: string;
  /** Called with every value while the thumb moves. */
  onSlide?: (value: number) => void;
  /** Called when the thumb is let go. */
  onChange: (value: number) => void;
}

export interface SliderRowProps {
  label: string;
  /** A quieter line below the label. */
  description?: string;
  value: number;
  min: number;
  max: number;
  step: number;
  /** How the value is read: "60px". */
  format: (value: number) => string;
  /** Reports every value while the thumb moves, not only the one where it is let go. */
  live?: boolean;
  /** Called with every value while the thumb moves, where only the one that it is let go at is kept. */
  onSlide?: (value: number) => void;
  onChange: (value: number) => void;
  /** Shows above the slider what the value does. */
  children?: ReactNode;
}

/** A number within limits, set by its feel. */
export function SliderRow({
  label,
  description,
  value,
  format,
  live,
  onSlide,
  onChange,
  children,
  ...range
}: SliderRowProps) {
  const styles = useStyles();
  const text = format(value);
  /** Phones report 0.30000001 for 0.3. */
  const exact = (reported: number) => Number(reported.toFixed(4));
  const report = (reported: number) => {
    const next = exact(reported);
    // Whoever follows the thumb already shows the value that it is let go at.
    if (next !== value || onSlide) onChange(next);
  };
  const follow = onSlide && ((reported: number) => onSlide(exact(reported)));
  return (
    <View style={styles.sliderRow}>
      <View style={styles.sliderTexts}>
        <View style={styles.sliderLabel}>
          <RowText label={label} description={description} />
        </View>
        {/* The slider says it. */}
        <Text aria-hidden style={[styles.value, styles.sliderValue]}>
          {text}
        </Text>
      </View>
      {children}
      <Slider {...range} label={label} value={value} text={text} onSlide={live ? report : follow} onChange={report} />
    </View>
  );
}

export interface ChipsRowProps<Value extends string> {
  /** What is chosen here. */
  label: string;
  /** True where the title of the section says it already. */
  hidesLabel?: boolean;
  /** A quieter line above the answers. */
  description?: string;
  options: readonly {
    value: Value;
    label: string;
    /** Choosing it takes longer. */
    faded?: boolean;
    /** The label's own font, `null` for the phone's; otherwise it has the app's. */
    fontFamily?: string | null;
  }[];
  value: Value;
  /** An answer is being put into effect; the next one waits. */
  busy?: boolean;
  onChange: (value: Value) => void;
}

/** One of a few short answers, two by two. */
export function ChipsRow<Value extends string>({
  label,
  hidesLabel,
  description,
  options,
  value,
  busy,
  onChange,
}: ChipsRowProps<Value>) {
  const styles = useStyles();
  return (
    <View style={styles.chipsRow}>
      {!hidesLabel && <Text style={styles.label}>{label}</Text>}
      {description && (
        <View style={styles.chipsHint}>
          {busy && <ActivityIndicator size="small" />}
          <Text style={[styles.description, styles.shrinking]}>{description}</Text>
        </View>
      )}
      <View style={styles.chips} role="radiogroup" aria-label={label}>
        {options.map((option) => (
          <Pressable
            key={option.value}
            label={option.label}
            role="radio"
            checked={option.value === value}
            disabled={busy}
            onPress={() => onChange(option.value)}
            style={[styles.chip, option.value === value && styles.chosen]}
          >
            <Text
              variant="label"
              disableGlobalFont={option.fontFamily !== undefined}
              style={[
                styles.chipText,
                option.value === value && styles.chosenText,
                option.faded && styles.fadedText,
                getFontFamilyStyle(option.fontFamily ?? undefined),
              ]}
            >
              {option.label}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

/** Also for rows of a section that lay out their texts in another way. */
export const getRowStyle = (theme: Theme): ViewStyle => ({
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: 53,
  marginHorizontal: 16,
  borderTopWidth: 1,
  borderTopColor: theme.separator,
});

const useStyles = makeStyles((theme) => ({
  section: { gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  wrappingHead: { flexWrap: 'wrap', rowGap: 16 },
  heading: { flex: 1, color: theme.textSecondary },
  /** Reaches 44 without moving the title away from its card. */
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 6,
    minWidth: 44,
    minHeight: 44,
    marginVertical: -12,
    marginLeft: 'auto',
  },
  faded: { opacity: 0.45 },
  link: { color: theme.brandText },
  beside: { paddingHorizontal: 4 },
  card: { backgroundColor: theme.card, borderRadius: 16, overflow: 'hidden' },
  /** The first row's line lies outside the card. */
  rows: { marginTop: -1 },
  row: getRowStyle(theme),
  texts: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: 2, paddingVertical: 10 },
  /** A word isn't torn apart, however long the value beside it: that takes another line. */
  whole: { flex: 0, flexGrow: 1, flexShrink: 0, flexBasis: 'auto' },
  pair: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  /** No wider than its text. */
  natural: { flex: 0, flexGrow: 0, flexShrink: 1, flexBasis: 'auto', maxWidth: '100%' },
  answer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    flexShrink: 1,
    minHeight: 42,
    maxWidth: '100%',
    marginLeft: 'auto',
  },
  label: { fontSize: 16, lineHeight: 22 },
  hint: { fontSize: 13, color: theme.textHint },
  description: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  textRow: { alignItems: 'flex-start' },
  wrappingTextRow: { flexWrap: 'wrap', rowGap: 0 },
  textLabel: { flexShrink: 1, paddingVertical: 15 },
  wrappingLabel: { paddingBottom: 0 },
  input: { flex: 1, minWidth: 120, paddingVertical: 15, fontSize: 16, lineHeight: 22, textAlign: 'right' },
  strong: { fontWeight: '600' },
  value: { flexShrink: 1, maxWidth: '60%', paddingVertical: 10, fontSize: 16, lineHeight: 22, color: theme.textSecondary, textAlign: 'right' },
  wide: { maxWidth: '100%' },
  placeholder: { color: theme.textHint },
  box: {
    width: 22,
    height: 22,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: theme.textSecondary,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ticked: { borderColor: theme.brandFill, backgroundColor: theme.brandFill },
  actionRow: { justifyContent: 'center', paddingVertical: 14 },
  actionText: { fontSize: 16, lineHeight: 22, fontWeight: '600', textAlign: 'center', color: theme.brandText },
  radio: {
    width: 22,
    height: 22,
    marginHorizontal: 3,
    borderRadius: 11,
    borderWidth: 2,
    borderColor: theme.textHint,
    alignItems: 'center',
    justifyContent: 'center',
  },
  selected: { borderColor: theme.brand },
  sliderRow: { marginHorizontal: 16, paddingTop: 14, paddingBottom: 4, borderTopWidth: 1, borderTopColor: theme.separator },
  sliderTexts: { flexDirection: 'row', gap: 12 },
  sliderLabel: { flex: 1, gap: 2 },
  sliderValue: { paddingVertical: 0 },
  chipsRow: {
    gap: 12,
    marginHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 16,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  chipsHint: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: 44,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
  chosen: { backgroundColor: theme.brandSoft },
  chipText: { textAlign: 'center' },
  chosenText: { color: theme.brandText, fontWeight: '600' },
  fadedText: { opacity: 0.72 },
  /** After every other colour of a text. */
  destructive: { color: theme.danger },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: theme.brand },
}));
