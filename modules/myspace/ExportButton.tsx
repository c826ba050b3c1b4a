import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';

/** Starts a spreadsheet export, and is busy until it ends. */
export function ExportButton({ onExport }: { onExport(): Promise<void> }) {
  return (
    <AsyncButton className="export lightbtn" onClick={onExport}>
      <AppTextLabel i18n="myagenda.exporttoexcel.button.title" />
    </AsyncButton>
  );
}
