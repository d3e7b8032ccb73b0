import { useLanguage } from '@/ui/providers/language';
import { Button } from './button';

interface SheetButtonsProps {
  onCancel: () => void;
  onConfirm: () => void;
  disabled?: boolean;
}

/** The footer of a sheet in which something is chosen or typed. */
export function SheetButtons({ onCancel, onConfirm, disabled }: SheetButtonsProps) {
  const { t } = useLanguage();
  return (
    <>
      <Button title={t('common.cancel')} variant="secondary" onPress={onCancel} style={{ flex: 1 }} />
      <Button title={t('common.confirm')} disabled={disabled} onPress={onConfirm} style={{ flex: 1 }} />
    </>
  );
}
