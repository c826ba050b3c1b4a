import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** Starts a spreadsheet export, is busy until it ends, and tells the user if it fails. */
export function ExportButton({ onExport }: { onExport(): Promise<void> }) {
  const { translate } = useI18nResource();
  function reportFailure(error: unknown) {
    getLogger('UI').error('cannot export the spreadsheet', error);
    renderToast(translate('myagenda.exportfailed'), 'error');
  }
  return (
    <AsyncButton className="export lightbtn" onClick={() => onExport().catch(reportFailure)}>
      {translate('myagenda.exporttoexcel.button.title')}
    </AsyncButton>
  );
}
