/*
 * Supplies the controls that replace the agenda button when a session is listed in an exhibitor's
 * workspace: a lead export, configured sharing links and a link to the session's page. The export
 * checks the event's configuration, loads its code on the first click and passes the request
 * managers and texts on to it. The links stop their clicks from bubbling, so that handlers on the
 * surrounding item don't react as well.
 */
import './texts/register.ts';
import type { MouseEvent } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import type { Session, TemplateLink } from '#app/types/records.ts';

/** The tools of a session item on the sessions page of an exhibitor's workspace. */

const maxTitleLength = 56;
/** The value of `exhibitorsSessionsExportMode` that forbids the export. */
const noExport = 2;

/**
 * The limit doesn't include the dots: a title of 60 characters becomes 56 plus three dots, 59 in
 * all, while one of exactly 56 stays whole.
 */
const shorten = (title: string) =>
  title.length > maxTitleLength ? `${title.slice(0, maxTitleLength)}...` : title;

export function ExportLeadsButton({ session, exhibitorId }: { session: Session; exhibitorId: string }) {
  const texts = useI18nResource();
  const { translate, translateBag } = texts;
  const { detail, requestManagers } = useAppSelector(({ event }) => event);
  const { exhibitors, global } = detail?.configuration ?? {};
  // A configuration without an export mode still allows the export; only the value 2 forbids it.
  if (!requestManagers || !exhibitors || exhibitors.exhibitorsSessionsExportMode === noExport) return null;

  const exportLeads = async (event: MouseEvent) => {
    // Has to come before the first await, because the browser finishes dispatching the click while
    // the handler waits.
    claimClick(event);
    // The event's default language comes first, so the title in the file name doesn't depend on
    // the reader's language unless that text is missing.
    const title = textIn(session.title, global?.defaultLanguage) || translateBag(session.title);
    // On demand, because session items are on most pages and this brings the workspace's texts.
    const { exportSessionLeads } = await import(
      '#modules/partnerworkspace/shared/exportSessionLeads.ts'
    ).catch((error) => {
      renderToast(translate('error.dataload'), 'error');
      // Rethrown so that the lines below never run without the loaded function. The toast covers a
      // failed load only, not a failure of the export itself.
      throw error;
    });
    const fileName = `${translate('partnerwrk.scans.downloadfilename')} - ${shorten(title)}`;
    await exportSessionLeads(requestManagers, exhibitorId, fileName, texts);
  };
  return (
    <AsyncButton
      className="action lightbtn favaction clickable bloc-lightborder velmar-file"
      aria-label={translate('session.exportleads')}
      onClick={exportLeads}
    />
  );
}

export interface SharingLink extends TemplateLink {
  name?: string;
  className?: string;
}

/**
 * Stops the bubbling but doesn't prevent the default, so the link still opens.
 */
const keepFromItem = (event: MouseEvent) => event.stopPropagation();

export function SharingLinks({ session, links }: { session: Session; links: SharingLink[] | undefined }) {
  return links?.map((link, position) => (
    <AppLink
      // biome-ignore lint/suspicious/noArrayIndexKey: links have no ids and are never reordered
      key={position}
      className={link.className}
      link={{ ...link, args: link.args || `session/${session.id}` }}
      onClick={keepFromItem}
    >
      {link.name}
    </AppLink>
  ));
}

export function SessionPageLink({ session }: { session: Session }) {
  const { translate } = useI18nResource();
  const to = `${useInjected('urlservice').pageUrl('session')}/${session.id}`;
  return (
    <AppLink
      className="velmar-visibility"
      to={to}
      ariaLabel={translate('session.openpage')}
      onClick={keepFromItem}
    />
  );
}
