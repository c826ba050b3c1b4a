/*
 * Draws the start page of an exhibitor's workspace: a countdown to the event and a row of cards
 * that link to the workspace's pages. The card definitions are filtered by the workspace settings,
 * and each one left gets a link built from the exhibitor's id and its own path. Each card then
 * loads its count by itself, so a slow or failing count holds up no other card.
 */
import './BlocPartnerDashboard.css';
import dayjs from 'dayjs';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { type DashboardCard, dashboardCards } from './dashboardCards.ts';

/**
 * Links to its page in all three states, so the page can be reached while the count is loading or
 * after it has failed.
 */
function Card({ card, url }: { card: DashboardCard; url: string }) {
  const { rm, exhibitorId } = useWorkspace();
  // The count runs again when the card, the request managers or the exhibitor changes, or when the
  // user presses the retry button.
  const { status, value, retry } = useAsync(() => card.count(rm, exhibitorId), [card, rm, exhibitorId]);
  const title = (
    <>
      <i className={`icon bloc-accent ${card.icon}`} />
      <AppTextLabel className="blocname bloc-accent" i18n={card.textKey} />
    </>
  );
  // Here the link wraps only the title. The retry button stays beside it, since a button inside a
  // link would be invalid HTML and a click on it could also navigate.
  if (status === 'error') {
    return (
      <div className="card-nav bloc-lightbg failed">
        <RouterLink to={url}>{title}</RouterLink>
        <button type="button" className="lightbtn velmar-sync" onClick={retry}>
          <AppTextLabel i18n="actions.retry" />
        </button>
      </div>
    );
  }
  // The card's own class replaces the loading class once the count is there. A count that resolves
  // to undefined is shown as 0.
  const isLoaded = status === 'success';
  return (
    <RouterLink
      to={url}
      className={classNames('card-nav bloc-lightbg clickable', isLoaded ? card.className : 'loading')}
    >
      {title}
      {isLoaded ? <span className="dashboard-number">{value || 0}</span> : <Loader component="span" />}
    </RouterLink>
  );
}

/** The days left until the event, and a card with a count for each of the exhibitor's subjects. */
export function BlocPartnerDashboard(props: BlocContentProps) {
  const { exhibitorId, settings } = useWorkspace();
  const { startDate, timeZone } = props.event.detail ?? {};
  // The difference is cut to whole days, so 36 hours give 1 and 20 hours give 0. Without a start
  // date it is 0, and after the start it is 0 or negative; the countdown is hidden in these cases.
  // The start is read in the time zone of the event.
  const daysLeft = startDate ? dayjs(eventInstant(startDate, timeZone)).diff(dayjs(), 'day') : 0;
  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerdashboard">
      <BlocTitle {...props} />
      <div className="partnerdashboard">
        {daysLeft > 0 && (
          <div className="card-nav bloc-darkaccentbg daysuntil">
            <AppTextLabel className="label" i18n="partnerwrk.dashboard.daysuntil" />
            <span className="nbdays bloc-accent">{daysLeft}</span>
          </div>
        )}
        {dashboardCards
          .filter(({ isShown }) => isShown(settings ?? {}))
          .map((card) => (
            <Card
              key={card.path}
              card={card}
              url={props.urlservice.pageUrl(`partner-workspace/${exhibitorId}/${card.path}`)}
            />
          ))}
      </div>
    </DynamicBloc>
  );
}
