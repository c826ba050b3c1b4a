/*
 * Maps the configured step types to the components that carry them out, and resolves a template's
 * steps against that table. Several types share a component: the variants that pass
 * `noDataCreation` are small wrappers, created once with the module. Created during a render, they
 * would be new component types each time, and React would drop the state of the form inside.
 */
import { PersonNetworkingStep } from '../choices/PersonNetworkingStep.tsx';
import { PersonRegisterSessionStep } from '../choices/PersonRegisterSessionStep.tsx';
import { PersonRegistrationCreate } from '../person/PersonRegistrationCreate.tsx';
import { PersonRegistrationCreateAccount } from '../person/PersonRegistrationCreateAccount.tsx';
import { PersonRegistrationSendCreateData } from '../person/PersonRegistrationSendCreateData.tsx';
import { PersonRegistrationUpdate } from '../person/PersonRegistrationUpdate.tsx';
import { PersonRegistrationPurchase } from '../purchase/PersonRegistrationPurchase.tsx';
import type {
  RegistrationStep,
  RegistrationStepDefinition,
  RegistrationStepType,
  ResolvedRegistrationStep,
} from '../registrationTypes.ts';
import { FreeContentStep } from '../steps/FreeContentStep.tsx';
import { PersonCreateFinal } from '../steps/PersonCreateFinal.tsx';

/**
 * Partial, so a type without an entry compiles; such a step is dropped when the list is resolved.
 */
type StepTable = Partial<Record<RegistrationStepType, RegistrationStepDefinition>>;

/** The component of each step type, by the entity that is registered. */
export const registrationStepsCatalog: Record<string, StepTable | undefined> = {
  Person: {
    freecontent: { component: FreeContentStep },
    personpurchase: { component: PersonRegistrationPurchase },
    personcreate: { component: PersonRegistrationCreate },
    personcreatedata: { component: (props) => <PersonRegistrationCreate {...props} noDataCreation /> },
    personsenddata: { component: PersonRegistrationSendCreateData },
    personupdate: { component: PersonRegistrationUpdate },
    personupdatedata: { component: (props) => <PersonRegistrationUpdate {...props} noDataCreation /> },
    personcreateaccount: { component: PersonRegistrationCreateAccount },
    personnetworking: { component: PersonNetworkingStep },
    personregistersession: { component: PersonRegisterSessionStep },
    personcreatefinal: { component: PersonCreateFinal },
    registrationfinal: { component: PersonCreateFinal },
  },
};

/** Pairs each step with its definition, dropping those of an unknown type. */
export function getSteps(entity: string, steps: readonly RegistrationStep[]): ResolvedRegistrationStep[] {
  // Positions in the result can differ from those in the template. If the second of three steps is
  // unknown, the third gets index 1, so step indexes must refer to the resolved list.
  return steps.flatMap((step) => {
    // An unknown entity has no table, which drops every step and yields an empty list.
    const definition = registrationStepsCatalog[entity]?.[step.type];
    return definition ? [{ definition, step }] : [];
  });
}
