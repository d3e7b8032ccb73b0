import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { NON_SCHOOL_ID, schoolsApi, type School } from '@/api/schools';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { HintCard } from '@/ui/controls/hint-card';
import { PagedList } from '@/ui/controls/paged-list';
import { SearchField } from '@/ui/controls/search-field';
import { Sheet } from '@/ui/controls/sheet';
import { SheetButtons } from '@/ui/controls/sheet-buttons';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { toastInfo } from '@/utils/dialogs';
import { usePagedList } from '@/utils/shell/use-paged-list';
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
  const { school_id, school_name } = current;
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
      setSelected(school_id ? { school_id, school_name } : undefined);
    }
  }

  const name = search.trim();
  const asked = useSettled(name);
  const schools = usePagedList((page, pageSize) => schoolsApi.search(asked, page, pageSize), {
    deps: [asked],
    idOf,
    pageSize: 50,
  });
  const listed = schools.data?.filter((school) => school._id !== NON_SCHOOL_ID);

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
          <SearchField inset label={t('schoolInfo.searchSchoolPlaceholder')} text={search} onChange={setSearch} />
          <PagedList
            list={{ ...schools, data: listed }}
            keyExtractor={idOf}
            refreshes={false}
            ListHeaderComponent={name ? null : noSchool}
            empty={
              name ? (
                <HintCard
                  text={t('schoolInfo.noSchoolFound')}
                  // The sheet has its own main button.
                  action={{ title: t('schoolInfo.customSchoolLink'), variant: 'soft', onPress: () => setOwnName(name) }}
                />
              ) : null
            }
            renderItem={({ item }) => (
              <ChoiceRow
                title={item.name}
                detail={placeOf(item)}
                selected={item._id === selected?.school_id}
                onPress={() => setSelected({ school_id: item._id, school_name: item.name })}
              />
            )}
          />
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

const idOf = ({ _id }: School) => _id;

const placeOf = ({ province_name, city_name = '' }: School) => province_name && `${province_name} ${city_name}`;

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
  noSchool: {
    gap: 8,
    paddingBottom: 8,
    marginBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: theme.separator,
  },
}));
