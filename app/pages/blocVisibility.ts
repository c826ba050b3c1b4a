import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import type { Predicate } from '#app/types/filters.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { DateText, EventDetail } from '#app/types/records.ts';
import type { CurrentUser, EventState } from '#app/types/state.ts';
import type { Bloc, BlocContent, VisibilityRules } from '#app/types/templates.ts';

/** Which blocs and contents of a template exist for whoever looks at the page. */

/** Only exactly true and false set a rule: for people who are signed in, or registered, or for the others. */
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

/** The same for what no page has filtered. A host without sign-ins shows nothing that depends on them. */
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

/** Conditions are compiled once for each object of a template: these rules run at every draw. */
function holdsShowIf(rules: VisibilityRules, context: PageDataContext): boolean {
  if (!rules.showIf) return true;
  let predicate = compiled.get(rules);
  if (!predicate) {
    predicate = getPredicate<PageDataContext>(rules.showIf);
    compiled.set(rules, predicate);
  }
  return predicate(context);
}

const hiddenHere = ({ disabledOnApp, showOnlyOnApp }: VisibilityRules, { isApp }: PageDataContext) =>
  Boolean(isApp ? disabledOnApp : showOnlyOnApp);

export function filterBlocs(event: EventState, context: PageDataContext, bloc: Bloc): boolean {
  if (bloc.disabled) return Boolean(event.detail?.showhiddenbloc);
  const user = context.userstate?.currentUser;
  if (!displayContent(user, bloc.requireConnexion, bloc.requireRegistration)) return false;
  // A date rule is the last word: the rules after it don't count.
  if (bloc.showblocbydate && event.detail) return isInPeriod(bloc, event.detail);
  return !hiddenHere(bloc, context) && holdsShowIf(bloc, context);
}

function isInPeriod(bloc: Bloc, event: EventDetail): boolean {
  // A missing bound is no number and leaves its side open.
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
    !hiddenHere(content, context) &&
    displayContent(user, content.requireConnexion, content.requireRegistration) &&
    isScheduled(content, context) &&
    holdsShowIf(content, context)
  );
}

/** Links and buttons have rules of their own: a condition counts in the place of what the device allows. */
export function filterAction(
  user: CurrentUser | null | undefined,
  context: PageDataContext | undefined,
  action: VisibilityRules,
): boolean {
  return (
    !action.disabled &&
    displayContent(user, action.requireConnexion, action.requireRegistration) &&
    (action.showIf ? holdsShowIf(action, context ?? {}) : !action.disabledOnApp)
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
