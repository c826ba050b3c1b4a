import type { ReactNode } from 'react';
import { type InjectedEntries, ProvideInjected } from '#app/helpers/injectedContext.ts';

interface ItemTemplateProviderProps {
  provider: InjectedEntries['itemTemplateProvider'];
  children?: ReactNode;
}

/** Lets the parts of items ask their list for its named sub-templates and its options. */
export function ItemTemplateProvider({ provider, children }: ItemTemplateProviderProps) {
  return (
    <ProvideInjected name="itemTemplateProvider" value={provider}>
      {children}
    </ProvideInjected>
  );
}
