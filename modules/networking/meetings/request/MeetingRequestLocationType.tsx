/*
 * Renders the choice between a room slot and a free meeting for a draft that the parent holds. The
 * buttons and the list both end in `choose`, which hands a partial draft to `onChange` and then
 * moves the focus, so the view switches only once the parent has applied the change.
 */
import { useRef } from 'react';
import { flushSync } from 'react-dom';
import { Field } from '#app/components/controls/Field.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { MeetingKind } from '../../shared/extendedFields.ts';
import type { RequestPartProps } from './requestTypes.ts';

const kinds: { kind: MeetingKind; textKey: string }[] = [
  { kind: 'Timeslot', textKey: 'meetingrequest.kind.meetingroom' },
  { kind: 'Free', textKey: 'meetingrequest.kind.custom' },
];

/** A meeting room or a free meeting: two buttons, which become a list once one is chosen. */
export function MeetingRequestLocationType({ draft, onChange }: RequestPartProps) {
  const { translate } = useI18nResource();
  const area = useRef<HTMLDivElement>(null);

  function choose(value: string) {
    // The list's empty option gives '', which matches no kind, so the draft goes back to null and
    // the two buttons return.
    const meetingKind = kinds.find(({ kind }) => kind === value)?.kind ?? null;
    // Slots and location belong to the former kind, so each choice clears them. Without flushSync
    // the query below could still find the control that is about to be replaced, and the focus
    // would be lost with it.
    flushSync(() => onChange({ meetingKind, timeslots: [], location: '' }));
    // The focused control may just have been replaced.
    area.current?.querySelector<HTMLElement>('select, button')?.focus();
  }

  return (
    <div ref={area} className="meetingkind">
      {draft.meetingKind ? (
        <Field label={translate('meetingrequest.kind')}>
          {(control) => (
            <select
              {...control}
              value={draft.meetingKind ?? ''}
              onChange={({ target }) => choose(target.value)}
            >
              <option value="" />
              {kinds.map(({ kind, textKey }) => (
                <option key={kind} value={kind}>
                  {translate(textKey)}
                </option>
              ))}
            </select>
          )}
        </Field>
      ) : (
        kinds.map(({ kind, textKey }) => (
          <button key={kind} type="button" className="lightbtn" onClick={() => choose(kind)}>
            {translate(textKey)}
          </button>
        ))
      )}
    </div>
  );
}
