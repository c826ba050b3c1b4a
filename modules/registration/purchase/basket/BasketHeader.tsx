import './basketTable.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { PurchaseColumn } from '../purchaseSettings.ts';
import { headerTexts } from './columns.ts';

/** Hidden from screen readers, to which each cell gives its own label. */
export function BasketHeader({ columns }: { columns: readonly PurchaseColumn[] }) {
  return (
    <div className="basketheader bloc-lighttext" aria-hidden="true">
      {columns.map((column) => (
        <AppTextLabel key={column} className={`cell column-${column}`} i18n={headerTexts[column]} />
      ))}
    </div>
  );
}
