import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { leadColumnLabels } from '../leads/exportColumns.ts';
import { partnerApi } from '../shared/partnerApi.ts';

/** Downloads the leads that the user scanned for the exhibitor, or in their own name. */
export function ExportLeadsButton({ exhibitorId }: { exhibitorId: string | undefined }) {
  const { i18n, translate } = useI18nResource();
  const rm = useAppSelector(({ event }) => event.requestManagers);

  async function download() {
    if (!rm) return;
    const fileName = `${translate('partnerscan.downloadfilename')} - ${getMoment(i18n).format('L')}`;
    const request = { order: [{ by: 'ScanDate', desc: true }] };
    const labels = leadColumnLabels(translate);
    try {
      if (exhibitorId) await partnerApi.exportMyPartnerLeads(rm, exhibitorId, fileName, request, labels);
      else await partnerApi.exportMyLeads(rm, fileName, request, labels);
    } catch (error) {
      getLogger('Badge').error('cannot export the leads', error);
      renderToast(translate('error.dataload'), 'error');
    }
  }

  return (
    <AsyncButton className="btnexport iconbtn" aria-label={translate('actions.download')} onClick={download}>
      <i className="velmar-export" />
    </AsyncButton>
  );
}
