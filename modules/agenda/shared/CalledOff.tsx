import './CalledOff.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { Meeting } from '#app/types/records.ts';
import { calledOffTextKey } from './agendaItems.ts';

/** Says that the user is not expected at a meeting. Otherwise it renders nothing. */
export function CalledOff({ meeting, userId }: { meeting: Meeting; userId: string | undefined }) {
  const textKey = calledOffTextKey(meeting, userId);
  return textKey ? <AppTextLabel className="meeting-status" i18n={textKey} /> : null;
}
