import { registerBuiltInBlocs } from './blocs/builtInBlocs.ts';
import { registerBuiltInParts } from './items/parts/builtInParts.ts';

/** Puts what every page may use into the catalogs that feature modules add theirs to. */
export function connectPages(): void {
  registerBuiltInBlocs();
  registerBuiltInParts();
}
