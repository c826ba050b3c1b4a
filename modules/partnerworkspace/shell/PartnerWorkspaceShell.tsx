/*
 * Decides what the workspace's address shows: a loader, a refusal, a failed load or the workspace.
 * The shell looks among the user's accounts for the exhibitor in the address and mounts
 * `Workspace` for the one it finds. `Workspace` loads the partner context, checks the event's
 * switch and the account's roles, and then renders the menu and the routed pages within the
 * workspace's texts, context and popovers.
 */
import './PartnerWorkspaceShell.css';
import type { CSSProperties } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { sameId } from '#app/helpers/records/ids.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { styleObject } from '#app/helpers/utils.ts';
import { LoginButton } from '#app/pages/items/parts/SignInButtons.tsx';
import { HomeLink } from '#app/pages/links/HomeLink.tsx';
import type { PageRouteProps } from '#app/pages/page/getPageClass.tsx';
import { useSlices } from '#app/pages/useSlices.ts';
import type { ExhibitorAccount } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { TextResources } from '#app/types/texts.ts';
import { PartnerShellRoutes } from './PartnerShellRoutes.tsx';
import { PartnerWorkspaceMenu } from './PartnerWorkspaceMenu.tsx';
import { WorkspaceContext } from './partnerContext.ts';
import { usePartnerContext } from './usePartnerContext.ts';

const Loading = () => (
  <div className="partnerworkspace loading">
    <Loader />
  </div>
);

function NotAllowed() {
  // Logging in helps only those who have not done so; a signed-in user gets a link to the home
  // page instead.
  const isSignedIn = useAppSelector(({ user }) => Boolean(user.currentUser));
  return (
    <div className="partnerworkspace notallowed">
      <EmptyState
        icon="velmar-lock"
        i18n="partnerwrk.notallowed"
        action={isSignedIn ? <HomeLink /> : <LoginButton template={null} />}
      />
    </div>
  );
}

/** The route of an exhibitor's workspace. It is open to the accounts with the role ADMIN or READER. */
export function PartnerWorkspaceShell(props: PageRouteProps) {
  const { event, user } = useSlices();
  const account = user.currentUser?.detail?.exhibitorAccounts?.find(({ exhibitorId }) =>
    sameId(exhibitorId, props.match.params.exhibitorworkspaceid),
  );
  if (account && event.requestManagers) {
    // The key remounts the workspace when the address changes to another of the user's exhibitors,
    // so no state passes from one team to the next.
    return <Workspace key={account.id} {...props} account={account} rm={event.requestManagers} />;
  }
  // Until the user has been checked or the details are there, an account may still turn up, so the
  // loader is shown and not a refusal.
  return user.checked || user.currentUser?.detail ? <NotAllowed /> : <Loading />;
}

interface WorkspaceProps extends PageRouteProps {
  account: ExhibitorAccount;
  rm: RequestManagers;
}

function Workspace({ account, rm, ...route }: WorkspaceProps) {
  const slices = useSlices();
  const { context, templates } = usePartnerContext(rm, account);
  // The roles come with the context, so nothing can be allowed or refused before it is there.
  if (!context) return <Loading />;

  const { configuration, roles } = context;
  // The event's switch counts for administrators too, and missing event details or configuration
  // count as switched off. One of the two roles is enough.
  const isAllowed =
    slices.event.detail?.configuration?.exhibitors?.useExhibitorCockpit &&
    (roles.includes('ADMIN') || roles.includes('READER'));
  // Only those who are allowed in see the state of the templates. The others go on to the refusal,
  // which does not need them.
  if (isAllowed && !templates.value) {
    return (
      <div className="partnerworkspace failed">
        <LoadingState {...templates} />
      </div>
    );
  }
  // These labels surround the refusal as well as the pages, so an event can reword
  // 'partnerwrk.notallowed'. Without a 'trads' template they are undefined.
  const texts = context.getTemplate<{ labels?: TextResources }>('config', 'trads')?.config?.labels;
  return (
    <I18NResourcesContext resources={texts}>
      {isAllowed ? (
        <WorkspaceContext value={context}>
          <PopoverManager>
            <div className="partnerworkspace" style={styleObject(configuration?.style) as CSSProperties}>
              {configuration?.customCSS && <style>{configuration.customCSS}</style>}
              <PartnerWorkspaceMenu {...route} {...slices} partnercontext={context} />
              <section>
                <PartnerShellRoutes {...route} partnercontext={context} />
              </section>
            </div>
          </PopoverManager>
        </WorkspaceContext>
      ) : (
        <NotAllowed />
      )}
    </I18NResourcesContext>
  );
}
