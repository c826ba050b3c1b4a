/*
 * Renders an icon button that exports the user's leads. A click gathers a dated file name, the
 * sort order and the translated column labels, then passes them to one of two export calls,
 * depending on whether an exhibitor is given.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { reportLoadFailure } from '#app/components/overlays/failures.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { leadColumnLabels } from '../leads/exportColumns.ts';
import { datedFileName } from '../shared/datedFileName.ts';
import { newestScansFirst, partnerApi } from '../shared/partnerApi.ts';

/** Downloads the leads that the user scanned for the exhibitor, or in their own name. */
export function ExportLeadsButton({ exhibitorId }: { exhibitorId: string | undefined }) {
  const texts = useI18nResource();
  const { translate } = texts;
  const rm = useAppSelector(({ event }) => event.requestManagers);

  async function download() {
    // The request managers can be absent from the event state; a click then does nothing.
    if (!rm) return;
    const fileName = datedFileName('partnerscan.downloadfilename', texts);
    const request = { order: newestScansFirst };
    const labels = leadColumnLabels(translate);
    // An empty id counts as no exhibitor, just like undefined.
    const saving = exhibitorId
      ? partnerApi.exportMyPartnerLeads(rm, exhibitorId, fileName, request, labels)
      : partnerApi.exportMyLeads(rm, fileName, request, labels);
    // Awaited, so that the promise given to `AsyncButton` lasts until the export has settled or
    // its failure has been handled.
    await saving.catch(reportLoadFailure(texts));
  }

  return (
    <AsyncButton className="btnexport iconbtn" aria-label={translate('actions.download')} onClick={download}>
      <i className="velmar-export" />
    </AsyncButton>
  );
}
