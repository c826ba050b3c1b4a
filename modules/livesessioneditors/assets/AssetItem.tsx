/*
 * Shows one entry of an asset folder, either as a folder that can be opened or deleted, or as a
 * file that can be selected, previewed or removed. The cards change nothing themselves: they
 * report the entry through callbacks. For a file, the picture is also loaded apart from the card,
 * to learn its natural size for the tooltip.
 */
import { useEffect, useState } from 'react';
import { safeSourceUrl } from '#app/helpers/urls/urls.ts';
import { IconButton } from '../controls/IconButton.tsx';
import type { AssetEntry, AssetType } from '../shared/editorProps.ts';
import { AssetCard } from './AssetCard.tsx';
import { folderLabel } from './assetRules.ts';
import { Tooltip } from './Tooltip.tsx';

interface AssetItemProps {
  item: AssetEntry;
  type: AssetType;
  /** The selected URL. */
  selected: string;
  onSelect(item: AssetEntry): void;
  onPreview(item: AssetEntry): void;
  onRemove(item: AssetEntry): unknown;
  onOpenFolder(item: AssetEntry): void;
  onDeleteFolder(item: AssetEntry): unknown;
}

export function AssetItem(props: AssetItemProps) {
  // The split into two components keeps the picture hook out of folders, so a folder entry starts
  // no image load.
  return props.item.isDirectory ? <FolderItem {...props} /> : <FileItem {...props} />;
}

function FolderItem({ item, onOpenFolder, onDeleteFolder }: AssetItemProps) {
  const name = folderLabel(item.fileName);
  return (
    <li className="assetitem">
      <div className="assetcard folder">
        <button
          type="button"
          className="assetcard-thumbnail plainbtn"
          aria-label={name}
          onClick={() => onOpenFolder(item)}
        >
          <i className="velmar-folder" aria-hidden="true" />
        </button>
        <div className="assetcard-detail">
          <span>{name}</span>
          <IconButton
            icon="velmar-trash"
            i18n="livesessioneditors.remove"
            onClick={() => onDeleteFolder(item)}
          />
        </div>
      </div>
    </li>
  );
}

/** The natural size of a picture, as "<width> x <height>", once it has loaded. */
function usePictureSize(url: string | undefined): string | undefined {
  const [size, setSize] = useState<string>();
  useEffect(() => {
    if (!url) return undefined;
    const picture = new Image();
    // The handler is attached before src is set, so it is in place when loading begins. For a file
    // that is not a picture, load does not fire and the size stays unset, which leaves just the
    // file name in the tooltip.
    picture.onload = () => setSize(`${picture.naturalWidth} x ${picture.naturalHeight}`);
    picture.src = url;
    return () => {
      // Detaching the handler stops a picture that loads late, after the URL has changed or the
      // item has gone, from setting the size.
      picture.onload = null;
    };
  }, [url]);
  return size;
}

function FileItem({ item, type, selected, onSelect, onPreview, onRemove }: AssetItemProps) {
  const url = safeSourceUrl(item.uri);
  const size = usePictureSize(url);
  // The comparison uses the item's own uri, because that is what the catalog stores as its
  // selection. The selected file shows a check mark in place of the trash button, so it cannot be
  // removed from its card until another one is selected.
  const isSelected = item.uri === selected;
  const details = (
    <div className="assetitem-tooltip">
      {size && <img src={url} alt="" />}
      <b>{item.fileName}</b>
      {size}
    </div>
  );

  return (
    <Tooltip component="li" className="assetitem" content={details}>
      <AssetCard
        uri={item.uri}
        name={item.fileName}
        type={type}
        selected={isSelected}
        onClick={() => onSelect(item)}
        onPreview={() => onPreview(item)}
      >
        {isSelected ? (
          <i className="velmar-checked" aria-hidden="true" />
        ) : (
          <IconButton icon="velmar-trash" i18n="livesessioneditors.remove" onClick={() => onRemove(item)} />
        )}
      </AssetCard>
    </Tooltip>
  );
}
