import type { ReactNode } from 'react';
import { FormPage } from '@/ui/controls/form-page';
import { Overlay } from '@/ui/controls/overlay';
import type { SaveActionProps } from '@/ui/controls/save-action';
import { Screen, type ScreenLoad } from '@/ui/controls/screen';

export interface CourseFrameProps {
  /** A page of its own, or one that slides over the timetable. */
  variant: 'page' | 'sheet';
  /** Whether the sheet is open. */
  visible?: boolean;
  title: string;
  onClose: () => void;
  /** Absent while there is nothing to save. */
  save?: SaveActionProps;
  state?: ScreenLoad;
  children?: ReactNode;
}

/** What stands around the course editor: head, save button and scrolling body. */
export const CourseFrame = ({ variant, visible = true, onClose, children, ...page }: CourseFrameProps) =>
  variant === 'sheet' ? (
    <Overlay visible={visible} place="full" onClose={onClose}>
      <FormPage {...page} onClose={onClose}>
        {children}
      </FormPage>
    </Overlay>
  ) : (
    <Screen soft {...page} contentStyle={{ gap: 24 }}>
      {children}
    </Screen>
  );
