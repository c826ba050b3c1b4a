/*
 * Collects application state into the single object that conditions and placeholders read. The
 * shell part needs just the event and the user, and the full context spreads it first and then
 * adds page, route and configuration.
 */
import { isInShell } from '#app/platform/shell.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { PageDataContext, PageRecord, RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { AppState, EventState, UserState } from '#app/types/state.ts';

/**
 * The three picked states are required. The rest may be missing, as when no page is open, and then
 * yields null or undefined values.
 */
export interface DataContextInputs extends Pick<AppState, 'i18n' | 'event' | 'user'> {
  rootwebsite?: AppState['rootwebsite'] | undefined;
  page?: Pick<PageRecord, 'context'> | undefined;
  location?: RouteLocation | undefined;
  match?: RouteMatch | undefined;
  visualConfiguration?: VisualConfiguration | null | undefined;
  customcontext?: unknown;
}

/** The page-independent part of the data context, for the header, menu and footer. */
export const getShellContext = (event: EventState, user: UserState): PageDataContext => ({
  eventstate: event,
  userstate: user,
  event: event.detail ?? null,
  user: user.currentUser?.detail ?? null,
  isApp: isInShell(),
});

/** Builds the data context that a page's conditions, bindings and placeholders are evaluated against. */
export function getDataContext(inputs: DataContextInputs): PageDataContext {
  const { i18n, event, user, rootwebsite, page, match } = inputs;
  // Without this route parameter, the spread below adds neither exhibitorId nor exhibitor. With
  // it, the id is present even while the event's data is not loaded, and exhibitor is then
  // undefined.
  const exhibitorId = match?.params.exhibitorworkspaceid;
  return {
    ...getShellContext(event, user),
    i18nstate: i18n,
    rootwebsite: rootwebsite?.detail,
    rootwebsitestate: rootwebsite,
    visualConfiguration: inputs.visualConfiguration,
    entity: page?.context.entity ?? null,
    entityKind: page?.context.entityKind ?? null,
    fieldtemplate: page?.context.fieldtemplate ?? null,
    customcontext: inputs.customcontext,
    location: inputs.location,
    match,
    ...(exhibitorId && {
      exhibitorId,
      exhibitor: event.data?.exhibitors.findOne({ id: exhibitorId }),
    }),
  };
}
