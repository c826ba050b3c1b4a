/*
 * Decides what a user sees on the way to an exhibitor's workspace, by the number of exhibitor
 * accounts. Several give a list of teasers to choose from, and a single one redirects to its
 * workspace without showing anything. With none, a signed-in user is told that there is no access,
 * while a visitor gets a login button.
 */
import { useEffect } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { LoginButton } from '#app/pages/items/parts/SignInButtons.tsx';
import { getTemplateByName } from '#app/pages/pageService.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { Exhibitor } from '#app/types/records.ts';
import { EntityTeaser } from '../teasers/EntityTeaser.tsx';
import { teaserKinds } from '../teasers/teaserKinds.ts';

/**
 * The overrides must follow the spread to win over the shared exhibitor settings. The explicit
 * undefined clears a value that the spread would otherwise bring in.
 */
const kind = {
  ...teaserKinds.exhibitor,
  className: 'defaultexhibitoritem',
  unstyledClassName: undefined,
  detailPage: 'partner-workspace',
};

/** Replaces the history entry: after a push, every press of "back" would be sent forward again. */
function OpenWorkspace({ path }: { path: string }) {
  const { history } = useRouter();
  // Navigation is a side effect, so it waits for the effect instead of happening during the
  // render.
  useEffect(() => history.replace(path), [history, path]);
  return null;
}

/**
 * A component of its own, so that its hook runs only when there is a choice to show.
 */
function WorkspaceChoice({ exhibitors, ...props }: BlocContentProps & { exhibitors: Exhibitor[] }) {
  const itemtemplate = useEventData((data) => getTemplateByName(data, 'exhibitoritem'), []);
  const options = { templateProperties: props.template.properties };
  return (
    <EntityTeaser {...props} kind={kind} items={exhibitors} blocState={{ itemtemplate }} options={options} />
  );
}

/** The entrance to the exhibitors' workspace. It opens the user's only one at once, or lets them choose. */
export function BlocTeaserPartnerWorkspace(props: BlocContentProps) {
  const { currentUser } = props.user;
  const accounts = currentUser?.detail.exhibitorAccounts ?? [];
  // An account without its exhibitor record still counts: the id alone is enough for the redirect.
  const exhibitors = accounts.map(({ exhibitor, exhibitorId }) => exhibitor ?? { id: exhibitorId });
  // Missing entries come out as undefined. The second is tested before the first, because the
  // first is also set when there are several.
  const [first, second] = exhibitors;
  if (second) return <WorkspaceChoice {...props} exhibitors={exhibitors} />;
  if (first) return <OpenWorkspace path={props.urlservice.pageUrl(`partner-workspace/${first.id}`)} />;
  return (
    <div className={`messagebloc-wrapper bloctheme event-${props.event.detail?.id}`}>
      {currentUser ? (
        <div className="partnerworkspace no-access">
          <i className="medallion velmar-lock" aria-hidden="true" />
          <AppLabel i18n="partner-workspace.noaccess" component="p" />
        </div>
      ) : (
        <div className="messagebloc bloc-lightborder partnerworkspace not-connected">
          <i className="medallion velmar-lock" aria-hidden="true" />
          <AppLabel i18n="login.required" component="div" className="message" />
          <div className="actions">
            <LoginButton template={null} />
          </div>
        </div>
      )}
    </div>
  );
}
