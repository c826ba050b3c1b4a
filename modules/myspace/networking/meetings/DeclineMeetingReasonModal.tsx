/*
 * Asks in a modal why a meeting is declined and hands the text to the caller when the user
 * confirms.
 */
import { useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { DismissProps } from '#app/types/state.ts';

/**
 * Completes with the text exactly as typed, including outer spaces. An empty reason is accepted
 * too, so the caller must expect an empty string.
 */
export function DeclineMeetingReasonModal({ onCompleted }: DismissProps<string>) {
  const { translate } = useI18nResource();
  // The leave guard tests the trimmed text, so it becomes active only once there is more than
  // whitespace to lose.
  const [reason, setReason] = useState('');
  return (
    <ModalWithFooter className="declinemeetingreason">
      <LeaveGuard when={reason.trim() !== ''} />
      <ModalContent>
        <Field label={translate('networking.meetings.declinemeetingreason.text')}>
          {(control) => (
            <textarea
              {...control}
              rows={4}
              value={reason}
              onChange={({ target }) => setReason(target.value)}
            />
          )}
        </Field>
      </ModalContent>
      <ModalFooter>
        <button type="submit" className="validate" onClick={() => onCompleted(reason)}>
          {translate('actions.deny')}
        </button>
      </ModalFooter>
    </ModalWithFooter>
  );
}
