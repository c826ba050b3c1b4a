import { PersonRegistrationPurchase } from '../purchase/PersonRegistrationPurchase.tsx';
import type {
  RegistrationStep,
  RegistrationStepDefinition,
  RegistrationStepType,
  ResolvedRegistrationStep,
} from '../registrationTypes.ts';
import { FreeContentStep } from '../steps/FreeContentStep.tsx';
import { PersonCreateFinal } from '../steps/PersonCreateFinal.tsx';

type StepTable = Partial<Record<RegistrationStepType, RegistrationStepDefinition>>;

/** The component of each step type, by the entity that is registered. */
export const registrationStepsCatalog: Record<string, StepTable | undefined> = {
  Person: {
    freecontent: { component: FreeContentStep },
    personpurchase: { component: PersonRegistrationPurchase },
    personcreatefinal: { component: PersonCreateFinal },
    registrationfinal: { component: PersonCreateFinal },
  },
};

/** Pairs each step with its definition, dropping those of an unknown type. */
export function getSteps(entity: string, steps: readonly RegistrationStep[]): ResolvedRegistrationStep[] {
  return steps.flatMap((step) => {
    const definition = registrationStepsCatalog[entity]?.[step.type];
    return definition ? [{ definition, step }] : [];
  });
}
