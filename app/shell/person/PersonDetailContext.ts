import { createContext } from 'react';

/** Lets the blocs in a person's modal control it. The context is null outside the modal. */
export interface PersonDetailActions {
  navigateToNextOnContact: boolean;
  /** Shows another person in the same modal. */
  openPerson(personId: string, navigateToNextOnContact?: boolean): void;
  close(): void;
}

export const PersonDetailContext = createContext<PersonDetailActions | null>(null);
