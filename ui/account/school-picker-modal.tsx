import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { FlatList, useWindowDimensions, View } from 'react-native';
import { NON_SCHOOL_ID, schoolsApi, type School } from '@/api/schools';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { Empty } from '@/ui/controls/empty';
import { Loading } from '@/ui/controls/loading';
import { Pressable } from '@/ui/controls/pressable';
import { Sheet } from '@/ui/controls/sheet';
import { SheetButtons } from '@/ui/controls/sheet-buttons';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { toastInfo } from '@/utils/dialogs';
import { useLoad } from '@/utils/shell/use-load';
import { useSettled } from '@/utils/shell/use-settled';

const LONGEST_NAME = 50;

/** The id is empty when the list lacked the school and its name was typed. */
export interface ChosenSchool {
  school_id: string;
  school_name: string;
}

interface SchoolPickerModalProps {
  visible: boolean;
  current: ChosenSchool;
  onClose: () => void;
  onChoose: (school: ChosenSchool) => void;
}

/** Finds the student's school in the server's list, or lets its name be typed. Saves nothing. */
export function SchoolPickerModal({ visible, current, onClose, onChoose }: SchoolPickerModalProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const window = useWindowDimensions();
  const [search, setSearch] = useState('');
  const [selected, setSelected] = useState<ChosenSchool>();
  const [institution, setInstitution] = useState('');
  /** The name being typed for a school that the list lacks. */
  const [ownName, setOwnName] = useState<string>();

  const [wasVisible, setWasVisible] = useState(false);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) {
      setSearch('');
      setOwnName(undefined);
      setSelected(current.school_id ? current : undefined);
    }
  }

  const name = search.trim();
  const asked = useSettled(name);
  const schools = useLoad(() => schoolsApi.search(asked), [asked]);
  const listed = schools.data?.filter((school) => school._id !== NON_SCHOOL_ID) ?? [];

  function choose(school: ChosenSchool) {
    onChoose(school);
    onClose();
  }

  function confirmSchool() {
    if (!selected) return onClose();
    if (selected.school_id !== NON_SCHOOL_ID) return choose(selected);
    if (!institution.trim()) return toastInfo(t('schoolInfo.nonSchoolNameRequired'));
    choose({ school_id: NON_SCHOOL_ID, school_name: institution.trim() });
    setInstitution('');
  }

  function confirmCustomSchool() {
    const typed = ownName?.trim() ?? '';
    if (typed.length < 2) return toastInfo(t('schoolInfo.customSchoolInvalid'));
    choose({ school_id: '', school_name: typed });
  }

  const noSchool = (
    <View style={styles.noSchool}>
      <ChoiceRow
        title={t('schoolInfo.nonSchoolOption')}
        detail={t('schoolInfo.nonSchoolOptionDesc')}
        selected={selected?.school_id === NON_SCHOOL_ID}
        onPress={() => setSelected({ school_id: NON_SCHOOL_ID, school_name: '' })}
      />
      {selected?.school_id === NON_SCHOOL_ID && (
        <View style={styles.field}>
          <TextInput
            label={t('schoolInfo.nonSchoolNameLabel')}
            placeholder={t('schoolInfo.nonSchoolNamePlaceholder')}
            value={institution}
            onChangeText={setInstitution}
            maxLength={LONGEST_NAME}
            style={styles.input}
          />
        </View>
      )}
    </View>
  );

  function found() {
    if (schools.loading) return <Loading />;
    if (schools.error) {
      return (
        <Empty
          icon="cloud-offline-outline"
          text={t('schoolInfo.loadSchoolListFailed')}
          action={{ title: t('common.retry'), onPress: schools.reload }}
        />
      );
    }
    if (name && !listed.length) {
      return (
        <Empty
          icon="school-outline"
          text={t('schoolInfo.noSchoolFound')}
          action={{ title: t('schoolInfo.customSchoolLink'), onPress: () => setOwnName(name) }}
        />
      );
    }
    return (
      <FlatList
        data={listed}
        keyExtractor={(school) => school._id}
        keyboardShouldPersistTaps="handled"
        initialNumToRender={15}
        ListHeaderComponent={name ? null : noSchool}
        renderItem={({ item }) => (
          <ChoiceRow
            title={item.name}
            detail={placeOf(item)}
            selected={item._id === selected?.school_id}
            onPress={() => setSelected({ school_id: item._id, school_name: item.name })}
          />
        )}
      />
    );
  }

  return (
    <>
      <Sheet
        visible={visible && ownName === undefined}
        title={t('schoolInfo.selectSchool')}
        onClose={onClose}
        scroll={false}
        footer={<SheetButtons onCancel={onClose} onConfirm={confirmSchool} />}
      >
        <View style={[styles.content, { height: window.height * 0.7 - 130 }]}>
          <SearchField text={search} onChange={setSearch} />
          {found()}
        </View>
      </Sheet>
      <Sheet
        visible={visible && ownName !== undefined}
        title={t('schoolInfo.customSchoolTitle')}
        onClose={() => setOwnName(undefined)}
        footer={<SheetButtons onCancel={() => setOwnName(undefined)} onConfirm={confirmCustomSchool} />}
      >
        <View style={styles.field}>
          <TextInput
            label={t('schoolInfo.customSchoolPlaceholder')}
            placeholder={t('schoolInfo.customSchoolPlaceholder')}
            value={ownName}
            onChangeText={setOwnName}
            maxLength={LONGEST_NAME}
            autoFocus
            style={styles.input}
          />
        </View>
      </Sheet>
    </>
  );
}

const placeOf = ({ province_name, city_name = '' }: School) => province_name && `${province_name} ${city_name}`;

function SearchField({ text, onChange }: { text: string; onChange: (text: string) => void }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.field}>
      <Ionicons name="search" size={18} color={theme.textHint} />
      <TextInput
        label={t('schoolInfo.searchSchoolPlaceholder')}
        placeholder={t('schoolInfo.searchSchoolPlaceholder')}
        value={text}
        onChangeText={onChange}
        autoCorrect={false}
        returnKeyType="search"
        style={styles.input}
      />
      {text !== '' && (
        <Pressable label={t('common.delete')} onPress={() => onChange('')} style={styles.clear}>
          <Ionicons name="close-circle" size={20} color={theme.textHint} />
        </Pressable>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  content: { flexShrink: 1, paddingHorizontal: 16, gap: 8 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingLeft: 14,
    borderRadius: 12,
    backgroundColor: theme.fill,
  },
  input: { flex: 1, height: 48, fontSize: 16, paddingRight: 14 },
  clear: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  noSchool: {
    gap: 8,
    paddingBottom: 8,
    marginBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: theme.separator,
  },
}));
