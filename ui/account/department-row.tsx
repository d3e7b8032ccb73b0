import { useState } from 'react';
import { Sheet } from '@/ui/controls/sheet';
import { SheetButtons } from '@/ui/controls/sheet-buttons';
import { TextInput } from '@/ui/controls/text-input';
import { ValueRow } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface DepartmentRowProps {
  department: string;
  onChange: (department: string) => void;
}

export function DepartmentRow({ department, onChange }: DepartmentRowProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  /** Absent while the sheet is closed. */
  const [typed, type] = useState<string>();
  const close = () => type(undefined);

  function confirm() {
    onChange(typed?.trim() ?? '');
    close();
  }

  return (
    <>
      <ValueRow
        label={t('schoolInfo.department')}
        value={department}
        placeholder={t('schoolInfo.departmentPlaceholder')}
        onPress={() => type(department)}
      />
      <Sheet
        visible={typed !== undefined}
        title={t('schoolInfo.inputDepartment')}
        onClose={close}
        footer={<SheetButtons onCancel={close} onConfirm={confirm} />}
      >
        <TextInput
          label={t('schoolInfo.department')}
          placeholder={t('schoolInfo.inputDepartmentPlaceholder')}
          value={typed}
          onChangeText={type}
          onSubmitEditing={confirm}
          returnKeyType="done"
          autoFocus
          style={styles.input}
        />
      </Sheet>
    </>
  );
}

const useStyles = makeStyles((theme) => ({
  input: { height: 48, paddingHorizontal: 14, fontSize: 16, borderRadius: 12, backgroundColor: theme.fill },
}));
