import './PersonRegisterSessionStep.css';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { includesId, sameId } from '#app/helpers/records/ids.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { choose } from '../person/collectedPerson.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { RegistrationStepNavbar } from '../steps/RegistrationStepNavbar.tsx';
import { SessionGroupView } from './SessionGroupView.tsx';
import { mustSelect, offeredGroups, withdrawnChoices } from './sessionGroups.ts';

/** Lets the person choose sessions, group by group. A later step sends them. */
export function PersonRegisterSessionStep(props: RegistrationStepProps) {
  const { data } = props;
  const { translateBag } = useI18nResource();
  const eventData = useAppSelector((state) => state.event.data);
  const chosenIds = data.registered?.sessionsToRegister ?? [];
  // Read once, so that a sync never moves the list under the user's finger.
  const [{ groups, withdrawnIds, full }] = useState(() => {
    const { sessionGroups } = props.step.step.properties ?? {};
    const sessions = eventData?.sessions.data ?? [];
    const offered = offeredGroups(sessionGroups, data, sessions);
    return { groups: offered, ...withdrawnChoices(sessionGroups, offered, chosenIds, sessions) };
  });

  const toggle = (id: string) =>
    choose(props, ({ sessionsToRegister: ids = [] }) => ({
      sessionsToRegister: includesId(ids, id) ? ids.filter((other) => !sameId(other, id)) : [...ids, id],
    }));

  /** Only when going on: a choice comes back with its group if the user changes their mind in an earlier step. */
  function dropWithdrawn() {
    if (withdrawnIds.length === 0) return;
    choose(props, ({ sessionsToRegister = [] }) => ({
      sessionsToRegister: sessionsToRegister.filter((id) => !includesId(withdrawnIds, id)),
    }));
  }

  return (
    <div className="registration-registersessionstep">
      <section>
        {full.length > 0 && (
          <AppTextLabel
            component="p"
            className="session-full"
            i18n="registration.sessions.full"
            inject={{ sessions: full.map(({ title }) => translateBag(title)).join(', ') }}
          />
        )}
        {groups.map((group, index) => (
          <SessionGroupView
            // biome-ignore lint/suspicious/noArrayIndexKey: groups have no ids and are never reordered
            key={index}
            {...props}
            group={group}
            index={index}
            chosenIds={chosenIds}
            onToggle={toggle}
          />
        ))}
      </section>
      <RegistrationStepNavbar
        {...props}
        allowPrevious
        allowNext
        disableNext={groups.some((group) => mustSelect(group, chosenIds))}
        onBeforeNext={dropWithdrawn}
      />
    </div>
  );
}
