/*
 * Runs an invitation from the typed address to the accepted result. `check` looks the address up,
 * and `proceed` turns the answer into a dead end, an immediate invitation or the form for a new
 * person, whose values come back through `invite`. The step and its obstacle share one state
 * object, so every change of step also clears or replaces the obstacle.
 */
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { createOnce } from '#app/helpers/async/createOnce.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useLookUp } from '../wizard/useLookUp.ts';
import {
  partnerInvitationApi as api,
  type InvitationResult,
  type InvitationStatusCheck,
} from './partnerInvitationApi.ts';

interface WizardState {
  step: 'mail' | 'checkmail' | 'createperson';
  /** The text key of the reason why "checkmail" cannot go on. */
  obstacle?: string;
}

const quotaExceededCode = 103;

/**
 * The error may be a refused result or whatever a failed request throws, hence the optional
 * chaining. Just the first entry counts: `[{ code: 103 }]` gives the quota text, `[]` or no list
 * the general one.
 */
const failureTextKey = (error: unknown) =>
  (error as InvitationResult | null)?.errors?.[0]?.code === quotaExceededCode
    ? 'partnerwrk.addinvitation.error.quotaexceeded'
    : 'partnerwrk.addinvitation.error';

/** The steps of an invitation: a known person is invited as soon as their mail address is checked. */
export function useGuestWizard(onInvited: (result: InvitationResult) => void) {
  const { rm, exhibitorId } = useWorkspace();
  const { translate } = useI18nResource();
  const [state, setState] = useState<WizardState>({ step: 'mail' });
  // `createOnce` is passed as the initializer, so it runs at mount and the same `create` serves
  // every later attempt of this wizard.
  const [create] = useState(createOnce);
  const lookUp = useLookUp();
  const stop = (obstacle: string) => setState({ step: 'checkmail', obstacle });

  // An empty object stands for an accepted invitation, as it has no `hasErrors`; undefined means
  // that none was found.
  async function findInvitation(mail: string): Promise<InvitationResult | undefined> {
    const status = await api.checkInvitationStatus(rm, exhibitorId, mail);
    return status?.personInvited ? {} : undefined;
  }

  async function invite(guest: OpenRecord) {
    try {
      const result = await create(
        async () => (await api.addInvitation(rm, exhibitorId, guest)) ?? {},
        () => findInvitation(String(guest.mail)),
      );
      // Thrown inside the `try`, so that a refusal gets the same toast as a failed request.
      if (result.hasErrors) throw result;
      onInvited(result);
    } catch (error) {
      renderToast(translate(failureTextKey(error)), 'error');
      // Passed on because the callers need it too: `proceed` shows the dead end, and the form
      // receives the rejection.
      throw error;
    }
  }

  // The order matters: somebody already invited may also be a known person, and would otherwise be
  // invited again.
  function proceed(mail: string, status: InvitationStatusCheck | null) {
    if (status?.personInvited) stop('partnerwrk.addinvitation.personexists');
    else if (status?.personExists) invite({ mail }).catch((error) => stop(failureTextKey(error)));
    else setState({ step: 'createperson' });
  }

  function check(mail: string) {
    setState({ step: 'checkmail' });
    lookUp(
      () => api.checkInvitationStatus(rm, exhibitorId, mail),
      (status) => proceed(mail, status),
      (error) => {
        getLogger('Data').error('cannot check mail', error);
        stop('partnerwrk.addinvitation.failed');
      },
    );
  }

  return { ...state, check, invite, restart: () => setState({ step: 'mail' }) };
}
