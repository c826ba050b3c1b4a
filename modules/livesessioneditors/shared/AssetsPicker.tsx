/*
 * Shows one file URL as a card and opens the catalog modal to choose another. The card and the
 * button below it share `choose`, which waits for the modal and reports the chosen URL. Nothing is
 * stored here: the card changes once the parent passes the reported value back as `value`.
 */
import '../texts/register.ts';
import './AssetsPicker.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { withPopoverManagerHOC } from '#app/components/overlays/PopoverManager.tsx';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import { AssetCard } from '../assets/AssetCard.tsx';
import { type AssetsCatalogProps, assetsPickerModal } from '../assets/AssetsCatalog.tsx';
import { IconButton } from '../controls/IconButton.tsx';
import { useLatest } from '../controls/useLatest.ts';

interface AssetsFieldProps extends AssetsCatalogProps {
  /**
   * Takes away the choose and remove buttons and the card's click, but leaves its preview.
   */
  readOnly?: boolean;
  /** Receives the empty text when the file is removed from the field. */
  onChange(value: string): void;
}

function AssetsField({ readOnly, onChange, displaymode = 'preview', ...catalog }: AssetsFieldProps) {
  const { title, value, datasource } = catalog;
  // The modal may stay open across renders, so the handler is read from `current` after the wait,
  // not captured at the click.
  const report = useLatest(onChange);

  async function choose() {
    const chosen = await assetsPickerModal({ ...catalog, displaymode });
    // Closing the modal without a choice reports nothing, so the present file stays.
    if (chosen) report.current(chosen);
  }

  return (
    <fieldset className="assetspicker">
      <AppTextLabel component="legend" i18n={title} />
      {value && (
        <AssetCard
          uri={value}
          name={value}
          type={datasource.type}
          onClick={readOnly ? undefined : choose}
          onPreview={() => openInSystemBrowser(value)}
        >
          {!readOnly && (
            <IconButton icon="velmar-trash" i18n="livesessioneditors.remove" onClick={() => onChange('')} />
          )}
        </AssetCard>
      )}
      {!readOnly && (
        <button type="button" className="lightbtn" aria-haspopup="dialog" onClick={choose}>
          <AppTextLabel i18n={`eventassets.picker.${datasource.type}`} />
        </button>
      )}
    </fieldset>
  );
}

/** A field that holds the URL of one of the event's files. */
export const AssetsPicker = withPopoverManagerHOC(AssetsField);
