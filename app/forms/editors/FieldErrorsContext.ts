import { createContext } from 'react';

/** The id of the enclosing field's error list while it is shown. */
export const FieldErrorsContext = createContext<string | undefined>(undefined);
