import { Image } from 'expo-image';
import { useState, type ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { formatDate } from '@/i18n/writing';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import type { AvatarOption } from '@/utils/account/preset-avatars';
import type { ProfileCompleteForm, ProfileStep } from '@/utils/account/profile-form';
import { Userpics } from '@/utils/account/userpics';
import { BirthdayPicker } from './birthday-picker';
import { SchoolTip } from './school-notices';
import { SchoolPickerModal } from './school-picker-modal';

export interface StepProps {
  form: ProfileCompleteForm;
  change: (part: Partial<ProfileCompleteForm>) => void;
  avatars: AvatarOption[];
  /** A photo is on its way to the server. */
  uploading: boolean;
  choosePhoto: () => void;
}

/** What each step asks, and how it is answered. */
export const PROFILE_STEPS: Record<
  ProfileStep,
  { title: TextKey; hints: TextKey[]; Content: (props: StepProps) => ReactNode }
> = {
  gender: { title: 'profile.iAm', hints: [], Content: GenderStep },
  avatar: {
    title: 'profile.setAvatar',
    hints: ['profileComplete.avatarStyleHint', 'profileComplete.avatarUploadHint'],
    Content: AvatarStep,
  },
  birthday: { title: 'profileComplete.birthdayTitle', hints: ['profileComplete.birthdayHint'], Content: BirthdayStep },
  school: {
    title: 'profile.selectSchool',
    hints: ['profileComplete.schoolHint', 'profileComplete.requiredHint'],
    Content: SchoolStep,
  },
  nickname: {
    title: 'profile.setNickname',
    hints: ['profileComplete.nicknameHint', 'profileComplete.nicknameWechatHint'],
    Content: NicknameStep,
  },
  bio: { title: 'profile.bio', hints: ['profileComplete.bioHint', 'profileComplete.bioSubHint'], Content: BioStep },
};

const GENDERS: { gender: 1 | 2; label: TextKey; icon: IconName; color: string }[] = [
  { gender: 1, label: 'profileComplete.genderMale', icon: 'male', color: '#3b82f6' },
  { gender: 2, label: 'profileComplete.genderFemale', icon: 'female', color: '#ec4899' },
];

function GenderStep({ form, change }: StepProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.genders} role="radiogroup">
      {GENDERS.map(({ gender, label, icon, color }) => (
        <Pressable
          key={gender}
          label={t(label)}
          role="radio"
          checked={form.gender === gender}
          onPress={() => change({ gender })}
          style={[styles.gender, form.gender === gender && styles.chosen]}
        >
          <View style={[styles.genderIcon, { backgroundColor: `${color}22` }]}>
            <Icon name={icon} size={44} color={color} />
          </View>
          <Text variant="heading">{t(label)}</Text>
        </Pressable>
      ))}
    </View>
  );
}

function AvatarStep({ form, change, avatars, uploading, choosePhoto }: StepProps) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const isChosen = ({ uri, assetId }: AvatarOption) =>
    assetId === undefined ? form.avatarAssetId === undefined && uri === form.avatar : assetId === form.avatarAssetId;
  /** A photo uploaded just now isn't among the pictures; it shows in the tile that it came through. */
  const photo = form.avatarAssetId === undefined && !avatars.some(isChosen) ? form.avatar : '';

  return (
    <View style={styles.avatars} role="radiogroup">
      {avatars.map((option, index) => (
        <Pressable
          key={option.assetId ?? option.uri}
          label={`${t('profileComplete.avatar')} ${index + 1}`}
          role="radio"
          checked={isChosen(option)}
          onPress={() => change({ avatar: option.uri ?? '', avatarAssetId: option.assetId })}
          style={[styles.avatar, isChosen(option) && styles.chosen]}
        >
          <Image
            accessibilityLabel=""
            source={option.assetId === undefined ? option.uri : Userpics[option.assetId]}
            transition={200}
            style={styles.picture}
          />
        </Pressable>
      ))}
      <Pressable
        label={t('profile.selectPhoto')}
        onPress={choosePhoto}
        disabled={uploading}
        style={[styles.avatar, photo ? styles.chosen : styles.upload]}
      >
        {photo && !uploading ? (
          <Image accessibilityLabel="" source={photo} style={styles.picture} />
        ) : uploading ? (
          <ActivityIndicator color={theme.brand} />
        ) : (
          <>
            <Icon name="camera-outline" size={26} color="textHint" />
            <Text variant="caption" style={styles.centred}>
              {t('profile.selectPhoto')}
            </Text>
          </>
        )}
      </Pressable>
    </View>
  );
}

function BirthdayStep({ form, change }: StepProps) {
  const { t, currentLanguage } = useLanguage();
  const [picking, setPicking] = useState(false);
  const { birthday } = form;
  return (
    <>
      <ChoiceField
        icon="calendar-outline"
        placeholder={t('profileComplete.birthdayPlaceholder')}
        value={birthday && formatDate(birthday, currentLanguage, 'longDay')}
        onPress={() => setPicking(true)}
      />
      <BirthdayPicker
        visible={picking}
        birthday={birthday}
        onClose={() => setPicking(false)}
        onChoose={(chosen) => change({ birthday: chosen })}
      />
    </>
  );
}

function SchoolStep({ form, change }: StepProps) {
  const { t } = useLanguage();
  const [picking, setPicking] = useState(false);
  return (
    <>
      <SchoolTip />
      <ChoiceField
        icon="school-outline"
        placeholder={t('schoolInfo.selectSchoolPlaceholder')}
        value={form.school_name}
        onPress={() => setPicking(true)}
      />
      <SchoolPickerModal visible={picking} current={form} onClose={() => setPicking(false)} onChoose={change} />
    </>
  );
}

function NicknameStep({ form, change }: StepProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.preview}>
      <AvatarPreview form={form} />
      <Text variant="secondary">{t('profileComplete.nicknamePreviewHint')}</Text>
      <TextInput
        label={t('profileComplete.nickname')}
        placeholder={t('profileComplete.newUserPlaceholder')}
        value={form.nickname}
        onChangeText={(nickname) => change({ nickname })}
        maxLength={20}
        style={[styles.field, styles.nickname]}
      />
    </View>
  );
}

function BioStep({ form, change }: StepProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.preview}>
      <AvatarPreview form={form} />
      <TextInput
        label={t('profileComplete.bio')}
        placeholder={t('profileComplete.bioPlaceholder')}
        value={form.signature}
        onChangeText={(signature) => change({ signature })}
        maxLength={50}
        multiline
        submitBehavior="blurAndSubmit"
        returnKeyType="done"
        style={[styles.field, styles.bio]}
      />
    </View>
  );
}

function AvatarPreview({ form: { avatar, avatarAssetId } }: { form: ProfileCompleteForm }) {
  const styles = useStyles();
  const picture = avatarAssetId === undefined ? avatar : Userpics[avatarAssetId];
  return (
    <View style={styles.portrait}>
      {picture ? (
        <Image accessibilityLabel="" source={picture} style={styles.picture} />
      ) : (
        <Icon name="person" size={56} color="textHint" />
      )}
    </View>
  );
}

interface ChoiceFieldProps {
  icon: IconName;
  placeholder: string;
  value?: string;
  onPress: () => void;
}

/** Looks like a field and opens a picker. */
function ChoiceField({ icon, placeholder, value, onPress }: ChoiceFieldProps) {
  const styles = useStyles();
  return (
    <Pressable
      label={value ? `${placeholder}: ${value}` : placeholder}
      onPress={onPress}
      style={[styles.field, styles.choice]}
    >
      <Icon name={icon} size={20} color="textHint" />
      <Text style={[styles.choiceText, !value && styles.placeholder]}>{value || placeholder}</Text>
      <Icon name="chevron-down" size={18} color="textHint" />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  genders: { flexDirection: 'row', gap: 16 },
  gender: {
    flex: 1,
    alignItems: 'center',
    gap: 16,
    paddingVertical: 32,
    borderRadius: 16,
    borderWidth: 3,
    borderColor: theme.card,
    backgroundColor: theme.card,
  },
  genderIcon: { width: 88, height: 88, borderRadius: 44, alignItems: 'center', justifyContent: 'center' },
  chosen: { borderColor: theme.brand },
  avatars: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 16 },
  avatar: {
    width: '30%',
    aspectRatio: 1,
    borderRadius: 999,
    borderWidth: 3,
    borderColor: 'transparent',
    padding: 3,
    alignItems: 'center',
    justifyContent: 'center',
  },
  picture: { width: '100%', height: '100%', borderRadius: 999 },
  upload: { borderWidth: 1.5, borderStyle: 'dashed', borderColor: theme.border, backgroundColor: theme.card },
  centred: { textAlign: 'center' },
  preview: { alignItems: 'center', gap: 16 },
  portrait: {
    width: 120,
    height: 120,
    borderRadius: 60,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
  field: { width: '100%', minHeight: 52, paddingHorizontal: 14, borderRadius: 12, backgroundColor: theme.card },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 12 },
  choiceText: { flex: 1, fontSize: 16, lineHeight: 22 },
  placeholder: { color: theme.textHint },
  nickname: { fontSize: 18, textAlign: 'center' },
  bio: { minHeight: 104, paddingVertical: 14, fontSize: 16, lineHeight: 24, textAlignVertical: 'top' },
}));
