import { createContext, type ReactNode, useContext, useMemo } from 'react';
import type { FieldTemplateRecord } from '#app/types/records.ts';

interface EntityTemplateValue {
  fieldTemplate: FieldTemplateRecord;
  /** The value of the enclosing entity. */
  parent?: EntityTemplateValue | undefined;
}

/** Provides the field definitions of the rendered entity to its item-template parts. */
export const EntityTemplateContext = createContext<EntityTemplateValue | undefined>(undefined);

interface EntityTemplateContextProviderProps {
  fieldTemplate?: FieldTemplateRecord | null | undefined;
  children?: ReactNode;
}

export function EntityTemplateContextProvider({
  fieldTemplate,
  children,
}: EntityTemplateContextProviderProps) {
  const parent = useContext(EntityTemplateContext);
  const value = useMemo(() => (fieldTemplate ? { fieldTemplate, parent } : parent), [fieldTemplate, parent]);
  return <EntityTemplateContext value={value}>{children}</EntityTemplateContext>;
}

/** @public Class components of other builds use it. */
export const EntityTemplateContextConsumer = EntityTemplateContext.Consumer;
