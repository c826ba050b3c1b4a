import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import type { Predicate } from '#app/types/filters.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { DateText, EventDetail } from '#app/types/records.ts';
import type { CurrentUser, EventState } from '#app/types/state.ts';
import type { Bloc, BlocContent, VisibilityRules } from '#app/types/templates.ts';

/** Visibility rules: which blocs, contents and actions of a template the current user sees. */

/**
 * A rule of `true` requires the user to be signed in (or registered), `false` requires the opposite, and any
 * other value is ignored.
 */
export function displayContent(
  user: CurrentUser | null | undefined,
  requireConnexion: unknown,
  requireRegistration: unknown,
): boolean {
  if (requireConnexion === true && !user) return false;
  if (requireConnexion === false && user) return false;
  if (requireRegistration === true && !user?.isRegistered) return false;
  return !(requireRegistration === false && user?.isRegistered === true);
}

/**
 * `displayContent` for blocs that no page has filtered. When authenticated features are disabled, anything
 * with a sign-in rule is hidden.
 */
export function passesSignInRules(
  user: CurrentUser | null | undefined,
  {
    requireConnexion,
    requireRegistration,
  }: Pick<VisibilityRules, 'requireConnexion' | 'requireRegistration'>,
): boolean {
  const hasRule = typeof requireConnexion === 'boolean' || typeof requireRegistration === 'boolean';
  if (hasRule && window.disableAuthenticatedFeatures) return false;
  return displayContent(user, requireConnexion, requireRegistration);
}

const compiled = new WeakMap<VisibilityRules, Predicate<PageDataContext>>();

/** The compiled condition is cached per template object, because these rules run on every render. */
function matchesShowIf(rules: VisibilityRules, context: PageDataContext): boolean {
  if (!rules.showIf) return true;
  let predicate = compiled.get(rules);
  if (!predicate) {
    predicate = getPredicate<PageDataContext>(rules.showIf);
    compiled.set(rules, predicate);
  }
  return predicate(context);
}

const isHiddenOnPlatform = ({ disabledOnApp, showOnlyOnApp }: VisibilityRules, { isApp }: PageDataContext) =>
  Boolean(isApp ? disabledOnApp : showOnlyOnApp);

export function filterBlocs(event: EventState, context: PageDataContext, bloc: Bloc): boolean {
  if (bloc.disabled) return Boolean(event.detail?.showhiddenbloc);
  const user = context.userstate?.currentUser;
  if (!displayContent(user, bloc.requireConnexion, bloc.requireRegistration)) return false;
  // A date rule overrides the rules below.
  if (bloc.showblocbydate && event.detail) return isInPeriod(bloc, event.detail);
  return !isHiddenOnPlatform(bloc, context) && matchesShowIf(bloc, context);
}

function isInPeriod(bloc: Bloc, event: EventDetail): boolean {
  // A missing bound becomes NaN, which leaves that side of the period open.
  const instant = (date: DateText | null | undefined) => (date ? eventInstant(date, event.timeZone) : NaN);
  const preview = event.fakeDate ? event.customDate || event.fakeDate : undefined;
  const now = preview ? instant(preview as DateText) : Date.now();
  const isWithin = (start: number, end: number) => !(now < start) && !(now > end);
  switch (String(bloc.showblocbydate)) {
    case '0':
      return now < instant(event.startDate);
    case '1':
      return isWithin(instant(event.startDate), instant(event.endDate));
    case '2':
      return now > instant(event.endDate);
    case '4':
      return isWithin(instant(bloc.customStartDate), instant(bloc.customEndDate));
    default:
      return true;
  }
}

export function filterBlocContent(context: PageDataContext, content: BlocContent): boolean {
  const user = context.userstate?.currentUser;
  return (
    !content.disabled &&
    !isHiddenOnPlatform(content, context) &&
    displayContent(user, content.requireConnexion, content.requireRegistration) &&
    isScheduled(content, context) &&
    matchesShowIf(content, context)
  );
}

/** Visibility of a link or button, if there is one. Its `showIf` condition, if any, overrides `disabledOnApp`. */
export function filterAction(
  user: CurrentUser | null | undefined,
  context: PageDataContext | undefined,
  action: VisibilityRules | null,
): boolean {
  return (
    action != null &&
    !action.disabled &&
    displayContent(user, action.requireConnexion, action.requireRegistration) &&
    (action.showIf ? matchesShowIf(action, context ?? {}) : !action.disabledOnApp)
  );
}

function isScheduled({ scheduled }: BlocContent, { event }: PageDataContext): boolean {
  if (!scheduled) return true;
  const { start, end } = scheduled;
  const now = Date.now();
  return (
    (!start || now > eventInstant(start, event?.timeZone)) &&
    (!end || now < eventInstant(end, event?.timeZone))
  );
}
