/*
 * Shows the dialog for inviting a guest, one step at a time: the mail address, its check and, for
 * an unknown person, a form. `useGuestWizard` decides on the step and sends the requests, while
 * the modal holds the typed address, which therefore survives the way back from a dead end. Once
 * an invitation is accepted, the opener's `onInvited` runs first and then the modal completes with
 * the result.
 */
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { FadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { usePageTurn } from '#app/forms/usePageTurn.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { OnlineForm } from '../shared/OnlineForm.tsx';
import { formTemplateOfPage, useWorkspace } from '../shell/partnerContext.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import { DeadEnd } from '../wizard/DeadEnd.tsx';
import { MailStep } from '../wizard/MailStep.tsx';
import type { InvitationResult } from './partnerInvitationApi.ts';
import { useGuestWizard } from './useGuestWizard.ts';

/**
 * The form starts with the address that was checked, and its values go out together with the
 * account of the inviting member. The promise of `invite` is returned to the form, so a refusal
 * reaches it as a rejection.
 */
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
  // The obstacle comes first because it appears within the step "checkmail": the step alone would
  // stay the same when the loader gives way to the dead end.
  const content = usePageTurn<HTMLDivElement>(obstacle ?? step);
  // The transition is keyed by the step, so each new step mounts afresh, and the old one leaves
  // without an exit animation.
  return (
    <WorkspaceModal className="addpartnerinvitation" title="partnerwrk.addinvitation.title">
      <TransitionGroup ref={content} tabIndex={-1}>
        <FadeTransition key={step} exit={false}>
          <div>
            {step === 'mail' && (
              <MailStep
                inputId="invitationmail"
                labelTextKey="partnerwrk.addinvitation.mail"
                mail={mail}
                onChange={setMail}
                onNext={() => check(mail)}
              />
            )}
            {step === 'checkmail' &&
              (obstacle ? (
                <DeadEnd i18n={obstacle} onBack={restart} />
              ) : (
                <Loader className="progressstep" i18n="partnerwrk.addinvitation.checkmail" />
              ))}
            {step === 'createperson' && <CreatePersonStep mail={mail} invite={invite} />}
          </div>
        </FadeTransition>
      </TransitionGroup>
    </WorkspaceModal>
  );
}
