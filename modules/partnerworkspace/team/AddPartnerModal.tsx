import './accountModals.css';
import { type ReactNode, useContext, useLayoutEffect, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { FadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { PopoverIsClosing } from '#app/components/overlays/PopoverContext.ts';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { latestOnly } from '#app/helpers/async/latestOnly.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { ExhibitorAccount } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { OnlineForm } from '../shared/OnlineForm.tsx';
import { partnerApi } from '../shared/partnerApi.ts';
import { formTemplateOfPage, useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal, WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import { AccountRolesPicker } from './AccountRolesPicker.tsx';
import { type BadgeQuotas, initialAccess } from './badgeQuotas.ts';
import { MailStep } from './MailStep.tsx';
import { useQuotaToast } from './useQuotaToast.ts';

type Step = 'mail' | 'checkmail' | 'createaccount' | 'createperson' | 'exists' | 'refused' | 'failed';

function AddPartnerModal({
  onCompleted,
  badgeQuotaInfos,
  personKinds,
}: BadgeQuotas & DismissProps<ExhibitorAccount>) {
  const { context, rm, exhibitorId, settings } = useWorkspace();
  const reportQuota = useQuotaToast();
  const [step, setStep] = useState<Step>('mail');
  const [mail, setMail] = useState('');
  const [access, setAccess] = useState(() =>
    initialAccess(badgeQuotaInfos, settings?.exhibitors?.allowExhibitorScan),
  );

  // Closing the wizard during the search must not add the person that it finds.
  const [search] = useState(latestOnly);
  const isClosing = useContext(PopoverIsClosing);
  useLayoutEffect(() => (isClosing ? undefined : search.cancel), [isClosing, search]);

  const endWith = (outcome: Step, error: unknown) => {
    getLogger('Data').error('the team member was not added', error);
    setStep(outcome);
  };

  function createAccount(personId: string) {
    setStep('createaccount');
    partnerApi
      .addPartnerAccount(rm, exhibitorId, personId, access.roles, access.badgeKind)
      .then(onCompleted, reportQuota)
      .catch((error) => endWith(error instanceof Response ? 'refused' : 'failed', error));
  }

  function checkMail() {
    setStep('checkmail');
    search.run(
      () => partnerApi.searchForAccount(rm, exhibitorId, mail),
      (found) => {
        if (found?.exhibitorAccountId) setStep('exists');
        else if (found?.person) createAccount(found.person.id);
        else setStep('createperson');
      },
      (error) => endWith('failed', error),
    );
  }

  const back = () => setStep('mail');
  const views: Record<Step, ReactNode> = {
    mail: (
      <MailStep mail={mail} onChange={setMail} onNext={checkMail}>
        <AccountRolesPicker
          badgeQuotaInfos={badgeQuotaInfos}
          personKinds={personKinds}
          value={access}
          onChange={setAccess}
        />
      </MailStep>
    ),
    checkmail: <Loader className="progressstep" i18n="partnerwrk.addaccount.checkmail" />,
    createaccount: <Loader className="progressstep" i18n="partnerwrk.addaccount.createaccount" />,
    createperson: (
      <OnlineForm
        {...modalFormClasses}
        requestManagers={rm}
        entityName="Person"
        formTemplateId={formTemplateOfPage(context, 'partnercontacts')}
        defaultValues={{ mail, company: context.exhibitor?.name }}
        onValidate={(person) =>
          partnerApi
            .addPartnerAccountPerson(rm, exhibitorId, JSON.stringify({ ...person, ...access }))
            .then(onCompleted, reportQuota)
        }
      />
    ),
    exists: <DeadEnd i18n="partnerwrk.addaccount.accountexists" onBack={back} />,
    refused: <DeadEnd i18n="partnerwrk.addaccount.quotaexceeded" onBack={back} />,
    failed: <DeadEnd i18n="error.unexpected" onBack={back} />,
  };
  return (
    <WorkspaceModal className="addpartneraccount" title="partnerwrk.addaccount.title">
      <TransitionGroup>
        <FadeTransition key={step} exit={false}>
          <div>{views[step]}</div>
        </FadeTransition>
      </TransitionGroup>
    </WorkspaceModal>
  );
}

function DeadEnd({ i18n, onBack }: { i18n: string; onBack(): void }) {
  return (
    <EmptyState
      role="alert"
      icon="velmar-warning"
      i18n={i18n}
      action={
        <button type="button" className="lightbtn" onClick={onBack}>
          <AppTextLabel i18n="actions.previous" />
        </button>
      }
    />
  );
}

const noQuotas: BadgeQuotas = { badgeQuotaInfos: [], personKinds: [] };

/** Returns a function that opens the wizard for a new team member, and resolves with the created account. */
export function useAddAccount() {
  const openModal = useOpenModal();
  return (quotas = noQuotas) => openModal('addpartneraccountmodal', AddPartnerModal, quotas);
}
