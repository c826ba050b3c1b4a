/*
 * Renders up to two cards of links to exhibitors, one for their workspace and one for scanning.
 * Each exported component first checks the event's settings, then hands its roles and path to a
 * shared component that filters the user's accounts. Neither appears on the root website.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { isInShell } from '#app/platform/shell.ts';
import type { AppMenuProps } from './menuTypes.ts';

interface PartnerLinksProps extends AppMenuProps {
  className: string;
  title: string;
  /**
   * The exhibitor's id is appended directly, so the path must end with a slash.
   */
  path: string;
  /** The user needs at least one of these roles. */
  roles: string[];
}

/** Links to the exhibitors for which the user has one of the roles. */
function PartnerLinks({ user, onHide, className, title, path, roles }: PartnerLinksProps) {
  // An account without roles is dropped. For a signed-out user the whole chain is undefined.
  const accounts = user.currentUser?.detail.exhibitorAccounts?.filter((account) =>
    account.roles?.some((role) => roles.includes(role)),
  );
  // Without this, a user with no matching account would see a card with a title and no links.
  if (!accounts?.length) return null;
  return (
    <div className={`${className} card`}>
      <AppTextLabel i18n={title} component="h4" className="bloc-lighttext" />
      {accounts.map(({ id, exhibitorId, exhibitor }) => (
        <AppLink
          key={id}
          role="button"
          className="lightbtn"
          link={{ target: path + (exhibitor?.id ?? exhibitorId) }}
          onClick={onHide}
        >
          {exhibitor?.name}
        </AppLink>
      ))}
    </div>
  );
}

export function AppMenuPartnerWorkspaceLinks(props: AppMenuProps) {
  const { useExhibitorCockpit } = props.event.detail?.configuration?.exhibitors ?? {};
  if (props.isRootWebsite || !useExhibitorCockpit) return null;
  return (
    <PartnerLinks
      {...props}
      className="menu-exhibitors"
      title="menu.partnerworkspace"
      path="partner-workspace/"
      roles={['ADMIN', 'READER']}
    />
  );
}

/** Only in the phone shell, because scanning badges needs its camera. */
export function AppMenuPartnerScanLinks(props: AppMenuProps) {
  const { useExhibitorCockpit, allowExhibitorScan } = props.event.detail?.configuration?.exhibitors ?? {};
  // Every condition must hold. An ADMIN then gets both cards, while a READER gets only the
  // workspace.
  if (props.isRootWebsite || !isInShell() || !useExhibitorCockpit || !allowExhibitorScan) return null;
  return (
    <PartnerLinks
      {...props}
      className="menu-exhibitorscans"
      title="menu.partnerscans"
      path="partnerscans/"
      roles={['ALLOWSCAN', 'ADMIN']}
    />
  );
}
