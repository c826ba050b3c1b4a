/*
 * Runs the wizard that adds a member to the exhibitor's team. The user enters an address and picks
 * roles, then a search decides what follows: an existing account is a dead end, a known person
 * gets an account directly, and an unknown one is created through a form. The address and the
 * access live in the modal, not in the steps, so they survive going back. A successful creation
 * hands the account to `onCompleted`, which resolves the promise of the opener.
 */
import { type ReactNode, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { FadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { saveFailureTextKey } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useIsOpen } from '#app/components/overlays/useIsOpen.ts';
import { usePageTurn } from '#app/forms/usePageTurn.ts';
import { createOnce } from '#app/helpers/async/createOnce.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import type { ExhibitorAccount, OpenRecord } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { OnlineForm } from '../shared/OnlineForm.tsx';
import { partnerApi } from '../shared/partnerApi.ts';
import { formTemplateOfPage, useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal, WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import { DeadEnd } from '../wizard/DeadEnd.tsx';
import { MailStep } from '../wizard/MailStep.tsx';
import { useLookUp } from '../wizard/useLookUp.ts';
import { AccountRolesPicker } from './AccountRolesPicker.tsx';
import { type BadgeQuotas, grantedAccess, initialAccess } from './badgeQuotas.ts';
import { useQuotaToast } from './useQuotaToast.ts';

/**
 * `checkmail` and `createaccount` only show progress. The last three are dead ends that lead back
 * to `mail`.
 */
type Step = 'mail' | 'checkmail' | 'createaccount' | 'createperson' | 'exists' | 'refused' | 'failed';

function AddPartnerModal({
  onCompleted,
  badgeQuotaInfos,
  personKinds,
}: BadgeQuotas & DismissProps<ExhibitorAccount>) {
  const { context, rm, exhibitorId, settings } = useWorkspace();
  const { translate } = useI18nResource();
  const isOpen = useIsOpen();
  const reportQuota = useQuotaToast();
  const [step, setStep] = useState<Step>('mail');
  const [mail, setMail] = useState('');
  // The initialiser runs once, so later renders keep what the user has picked.
  const [access, setAccess] = useState(() =>
    initialAccess(badgeQuotaInfos, settings?.exhibitors?.allowExhibitorScan),
  );

  // Derived again on each render, so both ways of creating an account send the current choice. The
  // picker works on the raw `access` instead.
  const granted = grantedAccess(access);
  // One element serves the mail step and the person form, and both edit the same `access`.
  const rolesPicker = (
    <AccountRolesPicker
      badgeQuotaInfos={badgeQuotaInfos}
      personKinds={personKinds}
      value={access}
      onChange={setAccess}
    />
  );

  const [isPersonRefused, setPersonRefused] = useState(false);
  const content = usePageTurn<HTMLDivElement>(step);
  const lookUp = useLookUp();
  // Passed as an initialiser, so React calls createOnce on the first render and `create` stays the
  // same function. Both ways of creating an account share it, also when the user goes back and
  // tries again.
  const [create] = useState(createOnce);

  // Builds a minimal account from the search result, with just the two ids. It returns undefined
  // when the address has no account with this exhibitor.
  async function findAccount(address: string): Promise<ExhibitorAccount | undefined> {
    const found = await partnerApi.searchForAccount(rm, exhibitorId, address);
    return found?.exhibitorAccountId ? { id: found.exhibitorAccountId, exhibitorId } : undefined;
  }

  // The request can outlast the modal. Once that is closed a step would not be seen, so the
  // failure appears as a toast.
  const endWith = (outcome: Step, error: unknown) => {
    getLogger('Data').error('the team member was not added', error);
    if (isOpen()) setStep(outcome);
    else renderToast(translate(saveFailureTextKey(error)), 'error');
  };

  function createAccount(personId: string) {
    setStep('createaccount');
    // `reportQuota` sees a failure first, and `endWith` handles what it throws on. A refusal leads
    // to the quota message, and other errors to the general one.
    create(
      () => partnerApi.addPartnerAccount(rm, exhibitorId, personId, granted.roles, granted.badgeKind),
      () => findAccount(mail),
    )
      .then(onCompleted, reportQuota)
      .catch((error) => endWith(isRefusal(error) ? 'refused' : 'failed', error));
  }

  async function createPerson(person: OpenRecord) {
    // `granted` is spread last, so the picked roles and badge kind win over form fields of the
    // same name.
    const json = JSON.stringify({ ...person, ...granted });
    // The look-up uses the address from the form, because the user may have changed the prefilled
    // one.
    const account = await create(
      () => partnerApi.addPartnerAccountPerson(rm, exhibitorId, json),
      () => findAccount(String(person.mail)),
    ).catch((error) => {
      // A refusal brings the roles picker up above the form, so the user can change the badge and
      // submit again without losing the step. Any other failure hides it again.
      setPersonRefused(isRefusal(error));
      return reportQuota(error);
    });
    onCompleted(account);
  }

  // The order of the tests matters: a result with an account id ends in `exists` before its person
  // is considered. Only a person without an account goes to createAccount, and no result at all
  // opens the form.
  function checkMail() {
    setStep('checkmail');
    lookUp(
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
  // Typed by `Step`, so a new step does not compile until it has a view. Only the view of the
  // current step is mounted.
  const views: Record<Step, ReactNode> = {
    mail: (
      <MailStep
        inputId="accountmail"
        labelTextKey="partnerwrk.addaccount.mail"
        mail={mail}
        onChange={setMail}
        onNext={checkMail}
      >
        {rolesPicker}
      </MailStep>
    ),
    checkmail: <Loader className="progressstep" i18n="partnerwrk.addaccount.checkmail" />,
    createaccount: <Loader className="progressstep" i18n="partnerwrk.addaccount.createaccount" />,
    createperson: (
      <>
        {/* The badge may be what was refused. */}
        {isPersonRefused && rolesPicker}
        <OnlineForm
          {...modalFormClasses}
          requestManagers={rm}
          entityName="Person"
          formTemplateId={formTemplateOfPage(context, 'partnercontacts')}
          defaultValues={{ mail, company: context.exhibitor?.name }}
          onValidate={createPerson}
        />
      </>
    ),
    exists: <DeadEnd i18n="partnerwrk.addaccount.accountexists" onBack={back} />,
    refused: <DeadEnd i18n="partnerwrk.addaccount.quotaexceeded" onBack={back} />,
    failed: <DeadEnd i18n="partnerwrk.addaccount.failed" onBack={back} />,
  };
  // The key changes with the step, so React mounts a new transition for each view and any state
  // inside the previous one is lost.
  return (
    <WorkspaceModal className="addpartneraccount" title="partnerwrk.addaccount.title">
      <TransitionGroup ref={content} tabIndex={-1}>
        <FadeTransition key={step} exit={false}>
          <div>{views[step]}</div>
        </FadeTransition>
      </TransitionGroup>
    </WorkspaceModal>
  );
}

/**
 * Used when the caller passes no quotas. As a constant it keeps the same identity on every call.
 */
const noQuotas: BadgeQuotas = { badgeQuotaInfos: [], personKinds: [] };

/** Returns a function that opens the wizard for a new team member, and resolves with the created account. */
export function useAddAccount() {
  const openModal = useOpenModal();
  return (quotas = noQuotas) => openModal('addpartneraccountmodal', AddPartnerModal, quotas);
}
