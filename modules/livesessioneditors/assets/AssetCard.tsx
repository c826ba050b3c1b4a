import './AssetCard.css';
import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
import type { AssetType } from '../shared/editorProps.ts';
import { baseNameOf, extensionOf } from './assetRules.ts';

interface AssetCardProps {
  uri: string;
  /** A file name or a URL, of which the base name is shown. */
  name: string;
  type: AssetType;
  selected?: boolean;
  /** Without it the thumbnail cannot be clicked. */
  onClick?(): void;
  onPreview(): void;
  /** The button or mark at the end of the detail line. */
  children?: ReactNode;
}

export function AssetCard({ uri, name, type, selected, onClick, onPreview, children }: AssetCardProps) {
  const baseName = baseNameOf(name);
  return (
    <div className={classNames('assetcard', selected && 'selected')}>
      <button
        type="button"
        className="assetcard-thumbnail plainbtn"
        style={type === 'image' ? { backgroundImage: cssUrl(uri) } : undefined}
        aria-label={baseName || uri}
        aria-pressed={selected}
        disabled={!onClick}
        onClick={onClick}
      >
        {type !== 'image' && <span title={baseName}>{baseName}</span>}
      </button>
      <div className="assetcard-detail">
        <button type="button" className="assetcard-open plainbtn" onClick={onPreview}>
          <AppTextLabel i18n="eventassets.preview" />
        </button>
        <span className="assetcard-format">{extensionOf(uri)}</span>
        {children}
      </div>
    </div>
  );
}
