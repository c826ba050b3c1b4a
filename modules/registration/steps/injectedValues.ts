import type { InjectMap } from '#app/types/texts.ts';
import type { RegistrationData } from '../registrationTypes.ts';

/** The placeholder values of a registration's texts: the data's fields, and the person's beside them. */
export const injectedValues = (data: RegistrationData): InjectMap => ({ ...data, ...data.registered });
