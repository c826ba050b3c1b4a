import { useEffect } from 'react';
import type { RegistrationInputs } from '../registrationTypes.ts';

/** Once the registration `isOver`, one press of Back leaves it. */
export function useBackLeaves({ skipEntries }: RegistrationInputs, isOver: boolean): void {
  useEffect(() => {
    if (isOver) skipEntries();
  }, [isOver, skipEntries]);
}
