import { totalQuantity } from '../purchase/order/basketLines.ts';
import type { RegistrationData, RegistrationStepType } from '../registrationTypes.ts';

const finalSteps: readonly RegistrationStepType[] = ['personcreatefinal', 'registrationfinal'];

/** Whether leaving the registration at this step would lose a person, choices or a basket that nobody has sent. */
export function hasUnsentWork(
  { registered, saved, basket }: RegistrationData,
  type: RegistrationStepType | undefined,
): boolean {
  if (type && finalSteps.includes(type)) return false;
  return registered !== saved || totalQuantity(basket) > 0;
}
