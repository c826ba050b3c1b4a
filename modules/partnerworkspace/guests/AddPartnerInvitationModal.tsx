import './AddPartnerInvitationModal.css';
import { type FormEvent, useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { FadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ClassNames, ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { OnlineForm } from '../shared/OnlineForm.tsx';
import { isMailAddress } from '../shell/mailAddress.ts';
import { formTemplateOfPage, useWorkspace } from '../shell/partnerContext.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import type { InvitationResult } from './partnerInvitationApi.ts';
import { useGuestWizard } from './useGuestWizard.ts';

interface MailStepProps {
  mail: string;
  onChange(mail: string): void;
  onNext(): void;
}

function MailStep({ mail, onChange, onNext }: MailStepProps) {
  const [wasRefused, setRefused] = useState(false);
  const isValid = isMailAddress(mail);
  const hasError = wasRefused && !isValid;
  function submit(event: FormEvent) {
    event.preventDefault();
    if (isValid) onNext();
    else setRefused(true);
  }
  return (
    <form className={ClassNames.modalWithFooter} noValidate onSubmit={submit}>
      <ModalContent>
        <Field
          id="invitationmail"
          required
          label={<AppTextLabel i18n="partnerwrk.addinvitation.mail" />}
          error={
            hasError && <AppTextLabel i18n={mail ? 'fieldvalidation.invalid' : 'fieldvalidation.required'} />
          }
        >
          {(control) => (
            <VelMarInput
              {...control}
              type="email"
              autoComplete="off"
              autoFocus
              className={hasError ? 'error' : undefined}
              value={mail}
              onChange={({ target }) => onChange(target.value)}
            />
          )}
        </Field>
      </ModalContent>
      <ModalFooter>
        <button type="submit">
          <AppTextLabel i18n="actions.next" />
        </button>
      </ModalFooter>
    </form>
  );
}

/** `obstacle` is the text key of the reason why the wizard cannot go on. */
function CheckMailStep({ obstacle, onPrevious }: { obstacle: string | undefined; onPrevious(): void }) {
  return (
    <ModalWithFooter>
      <ModalContent className="checkmail">
        {obstacle ? (
          <EmptyState icon="velmar-info" role="alert" i18n={obstacle} />
        ) : (
          <>
            <Loader />
            <AppTextLabel component="p" i18n="partnerwrk.addinvitation.checkmail" />
          </>
        )}
      </ModalContent>
      {obstacle && (
        <ModalFooter>
          {/* biome-ignore lint/a11y/noAutofocus: the focused control of the last step is gone */}
          <button type="button" className="lightbtn" autoFocus onClick={onPrevious}>
            <AppTextLabel i18n="actions.previous" />
          </button>
        </ModalFooter>
      )}
    </ModalWithFooter>
  );
}

function CreatePersonStep({ mail, invite }: { mail: string; invite(guest: OpenRecord): Promise<void> }) {
  const { rm, context } = useWorkspace();
  return (
    <OnlineForm
      {...modalFormClasses}
      requestManagers={rm}
      entityName="Person"
      formTemplateId={formTemplateOfPage(context, 'partnerinvitations')}
      defaultValues={{ mail }}
      onValidate={(person) => invite({ ...person, exhibitorAccountId: context.exhibitorAccount.id })}
    />
  );
}

interface AddPartnerInvitationModalProps extends DismissProps<InvitationResult> {
  /** Called even if the user has closed the modal during the request. */
  onInvited(): void;
}

export function AddPartnerInvitationModal({ onInvited, onCompleted }: AddPartnerInvitationModalProps) {
  const [mail, setMail] = useState('');
  const { step, obstacle, check, restart, invite } = useGuestWizard((result) => {
    onInvited();
    onCompleted(result);
  });
  return (
    <WorkspaceModal className="addpartnerinvitation" title="partnerwrk.addinvitation.title">
      <FadeTransition key={step} in appear>
        <div>
          {step === 'mail' && <MailStep mail={mail} onChange={setMail} onNext={() => check(mail)} />}
          {step === 'checkmail' && <CheckMailStep obstacle={obstacle} onPrevious={restart} />}
          {step === 'createperson' && <CreatePersonStep mail={mail} invite={invite} />}
        </div>
      </FadeTransition>
    </WorkspaceModal>
  );
}
