import type { ReactNode } from 'react';
import { type InjectedEntries, ProvideInjected } from '#app/helpers/injectedContext.ts';

interface ItemTemplateProviderProps {
  provider: InjectedEntries['itemTemplateProvider'];
  children?: ReactNode;
}

/** Provides a list's named sub-templates and options to its item-template parts. */
export function ItemTemplateProvider({ provider, children }: ItemTemplateProviderProps) {
  return (
    <ProvideInjected name="itemTemplateProvider" value={provider}>
      {children}
    </ProvideInjected>
  );
}
