import { type Context, createContext, createElement, type ReactNode, useContext, useMemo } from 'react';
import type { RouterValue, UrlService } from '#app/types/pages.ts';
import type { AppStore } from '#app/types/state.ts';
import type { BlocContent, ItemTemplateNode } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** The named context entries that higher layers provide to components. */
export interface InjectedEntries {
  store: AppStore;
  i18nresource: I18nResource;
  urlservice: UrlService;
  router: RouterValue;
  /** The list around an item: its named sub-templates and their options. */
  itemTemplateProvider: {
    getTemplate(name: string): ItemTemplateNode | undefined;
    getTemplateProperties(): Record<string, unknown> | undefined;
  };
  currentBlocContent: BlocContent;
}

type EntryName = keyof InjectedEntries;

// One context per entry, so that a component re-renders only for the entries it reads.
const contexts = new Map<EntryName, Context<unknown>>();

function contextOf(name: EntryName): Context<unknown> {
  const context = contexts.get(name) ?? createContext<unknown>(undefined);
  contexts.set(name, context);
  return context;
}

/** All entries together: a class component can read only one context. */
export const AllInjected = createContext<Partial<InjectedEntries>>({});

interface ProvideInjectedProps<K extends EntryName> {
  name: K;
  value: InjectedEntries[K];
  children?: ReactNode;
}

/** Provides an entry to all descendants. */
export function ProvideInjected<K extends EntryName>({ name, value, children }: ProvideInjectedProps<K>) {
  const outer = useContext(AllInjected);
  const all = useMemo(() => ({ ...outer, [name]: value }), [outer, name, value]);
  return createElement(
    AllInjected.Provider,
    { value: all },
    createElement(contextOf(name).Provider, { value }, children),
  );
}

/**
 * Reads an entry. Without a provider it returns the fallback, or throws if none is given: pass null when the entry
 * is optional.
 */
export function useInjected<K extends EntryName>(name: K): InjectedEntries[K];
export function useInjected<K extends EntryName, F>(name: K, fallback: F): InjectedEntries[K] | F;
export function useInjected(name: EntryName, fallback?: unknown): unknown {
  const value = useContext(contextOf(name)) ?? fallback;
  if (value === undefined) throw new Error(`Nothing around this component provides "${name}"`);
  return value;
}
