import { createContext } from 'react';

/** What the blocs in a person's modal can do with it; nothing around them elsewhere. */
export interface PersonDetailActions {
  navigateToNextOnContact: boolean;
  /** Shows another person in the same modal. */
  openPerson(personId: string, navigateToNextOnContact?: boolean): void;
  close(): void;
}

export const PersonDetailContext = createContext<PersonDetailActions | null>(null);
