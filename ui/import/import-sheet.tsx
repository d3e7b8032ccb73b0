import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { Button, type ButtonProps } from '@/ui/controls/button';
import { FormPage } from '@/ui/controls/form-page';
import { Text } from '@/ui/controls/text';

interface ImportSheetProps {
  title: string;
  /** What is needed here. */
  hint: string;
  /** Begins the import. */
  action: ButtonProps;
  /** Stands below the button. */
  note?: string;
  children: ReactNode;
}

/** One page for every timetable that doesn't come from a school's system: what it is read from, and one button. */
export function ImportSheet({ title, hint, action, note, children }: ImportSheetProps) {
  return (
    <FormPage
      soft
      title={title}
      onClose={close}
      footer={
        <>
          <Button {...action} />
          {note && (
            <Text variant="caption" style={{ textAlign: 'center' }}>
              {note}
            </Text>
          )}
        </>
      }
    >
      <Text variant="secondary">{hint}</Text>
      {children}
    </FormPage>
  );
}

function close() {
  if (router.canDismiss()) router.dismiss();
  else if (router.canGoBack()) router.back();
  else router.replace('/(tabs)/schedule');
}
