import { registerBuiltInBlocs } from './blocs/builtInBlocs.ts';
import { registerBuiltInParts } from './items/parts/builtInParts.ts';

/** Registers the built-in blocs and item-template parts. Feature modules add theirs when they load. */
export function connectPages(): void {
  registerBuiltInBlocs();
  registerBuiltInParts();
}
