/*
 * Registers a person's actions as buttons in the footer of the surrounding entity detail. The
 * names decide when the footer is filled, and a ref supplies the functions to run, so the
 * operations may be new on each render without filling it again. Failures of an action end in the
 * log.
 */
import { useContext, useEffect, useLayoutEffect, useRef } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { type EntityDetailAction, EntityDetailContext } from '#app/pages/blocs/EntityDetailContext.ts';
import type { FooterAction } from './personActionRules.ts';

export type FooterEntry = FooterAction | 'businessMeeting';

// biome-ignore format: one entry a line
const entries: Record<FooterEntry, Omit<EntityDetailAction, 'callback'>> = {
  message: { key: 'sendmessage', icon: 'velmar-chat', label: 'networking.contactitem.sendmessage' },
  meeting: { key: 'meetingrequest', icon: 'velmar-calendar', label: 'networking.contactitem.meetingrequest' },
  accept: { key: 'sendmessage', icon: 'velmar-chat', label: 'actions.accept' },
  decline: { key: 'declineinvitation', icon: 'velmar-dialog-cancel', label: 'actions.deny' },
  request: { key: 'contactrequest', icon: 'velmar-chat', label: 'networking.contactitem.contactrequest' },
  ignore: { key: 'removefromrecos', icon: 'velmar-dialog-cancel', label: 'networking.contactitem.removefromreco' },
  businessMeeting: { key: 'contactrequest', icon: 'velmar-chat', label: 'partnerwrk.businessmeetings.grid.action.appointment' },
};

/** Fills the footer of the surrounding entity detail. Without `names` the footer is left as it is. */
export function useFooterActions(
  names: readonly FooterEntry[] | undefined,
  operations: Record<FooterEntry, () => unknown>,
): void {
  // Outside an entity detail there is nothing to fill, and the effect below does nothing.
  const detail = useContext(EntityDetailContext);
  const latest = useRef(operations);
  // Without a dependency list this runs after every render, so a button registered earlier still
  // calls the current operation.
  useLayoutEffect(() => {
    latest.current = operations;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: filling the footer renders the page again, so compare by value
  useEffect(() => {
    async function run(name: FooterEntry) {
      try {
        // Awaiting inside the `try` catches a rejected promise as well as a direct throw.
        await latest.current[name]();
      } catch (error) {
        getLogger('UI').error(`the person action "${name}" failed`, error);
      }
    }
    // The joined names act as the key: a new array holding request and ignore again gives
    // "request,ignore" and does not refill the footer.
    if (names) detail?.addActions(names.map((name) => ({ ...entries[name], callback: () => run(name) })));
  }, [names?.join(), detail]);
}
