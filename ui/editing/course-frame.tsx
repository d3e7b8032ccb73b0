import type { ReactNode } from 'react';
import { FormPage } from '@/ui/controls/form-page';
import type { SaveActionProps } from '@/ui/controls/save-action';
import { Screen, type ScreenLoad } from '@/ui/controls/screen';

export interface CourseFrameProps {
  /** A page of its own, or one that slides over the timetable. */
  variant: 'page' | 'sheet';
  title: string;
  onClose: () => void;
  /** Absent while there is nothing to save. */
  save?: SaveActionProps;
  state?: ScreenLoad;
  children?: ReactNode;
}

/** What stands around the course editor: head, save button and scrolling body. */
export const CourseFrame = ({ variant, onClose, children, ...page }: CourseFrameProps) =>
  variant === 'sheet' ? (
    <FormPage {...page} onClose={onClose}>
      {children}
    </FormPage>
  ) : (
    <Screen {...page} contentStyle={{ gap: 24 }}>
      {children}
    </Screen>
  );
