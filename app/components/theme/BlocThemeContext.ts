import { createContext } from 'react';
import type { BlocTheme } from '#app/types/config.ts';

/** The theme of the bloc around a component. */
export const BlocThemeContext = createContext<{ bloctheme?: BlocTheme | null | undefined }>({});
