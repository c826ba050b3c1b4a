import './PersonRegisterSessionStep.css';
import { useState } from 'react';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { RegistrationStepNavbar } from '../steps/RegistrationStepNavbar.tsx';
import { SessionGroupView } from './SessionGroupView.tsx';
import { mustSelect, offeredGroups } from './sessionGroups.ts';

/** Lets the person choose sessions, group by group. A later step sends them. */
export function PersonRegisterSessionStep(props: RegistrationStepProps) {
  const { data, updateData } = props;
  const eventData = useAppSelector((state) => state.event.data);
  // Read once, so that a sync never moves the list under the user's finger.
  const [groups] = useState(() =>
    offeredGroups(props.step.step.properties?.sessionGroups, data, eventData?.sessions.data ?? []),
  );
  const chosenIds = data.registered?.sessionsToRegister ?? [];

  const toggle = (id: string) =>
    updateData(({ registered }) => {
      const ids = registered?.sessionsToRegister ?? [];
      const sessionsToRegister = ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
      return { registered: { ...registered, sessionsToRegister } };
    });

  return (
    <div className="registration-registersessionstep">
      <section>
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
      />
    </div>
  );
}
