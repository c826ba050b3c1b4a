/*
 * Runs the dialog in which the user browses folders, uploads a file or types a URL, and which ends
 * with one URL or null. The folder path goes into useAssetFolder, and the assets it returns pass
 * through pageOfAssets with the search text and the wanted page to give the entries on display.
 * Clicking a file or uploading one only changes the local selection. The save button hands that
 * selection to onCompleted, the URL form calls onCompleted directly, and cancelling or closing
 * passes null.
 */
import './AssetsCatalog.css';
import { type DragEvent, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { confirmModal } from '#app/components/overlays/confirmModal.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { DialogButton, EditorDialog } from '../controls/EditorDialog.tsx';
import { IconButton } from '../controls/IconButton.tsx';
import type { AssetsDatasource } from '../shared/editorProps.ts';
import { AssetItem } from './AssetItem.tsx';
import { pageOfAssets } from './assetRules.ts';
import { DirectUrlForm, UploadArea } from './assetSources.tsx';
import { FolderBar } from './FolderBar.tsx';
import { type AssetNotices, useAssetFolder } from './useAssetFolder.ts';

const deletion = {
  file: { title: 'eventassets.confirmdelete.title', message: 'eventassets.confirmdelete.message' },
  folder: {
    title: 'eventassets.confirmdeletefolder.title',
    message: 'eventassets.confirmdeletefolder.message',
  },
};

export interface AssetsCatalogProps extends AssetNotices {
  popovermgr: PopoverManagerHandle;
  datasource: AssetsDatasource;
  value?: string | null;
  /** A text key. */
  title?: string;
  /** Hides the field for typing a URL. */
  disabledDirectUrl?: boolean;
  /** For a host's style sheet: the built-in style is the same in every mode. */
  displaymode?: string;
}

function AssetsCatalog(props: AssetsCatalogProps & DismissProps<string | null>) {
  const { popovermgr, datasource, value, title, onCompleted } = props;
  const { type } = datasource;
  const [folder, setFolder] = useState('');
  // When there is a current value, the selection starts from it, so saving without another choice
  // returns the same value. The selection also survives a change of folder or page.
  const [selected, setSelected] = useState(value ?? '');
  /** Null while the search field is hidden. */
  const [filter, setFilter] = useState<string | null>(null);
  // This is the page asked for, which may lie beyond the last one, as after an upload. The page
  // that pageOfAssets returns is the one the previous and next buttons count from.
  const [wantedPage, setPage] = useState(1);
  // A count, not a flag, because uploads can overlap: with two under way it is 2, and when the
  // first ends it is 1, so the upload area still shows as busy.
  const [uploads, setUploads] = useState(0);
  const store = useAssetFolder(datasource, folder, props);
  const { entries, page, pageCount } = pageOfAssets(store.assets, filter ?? '', wantedPage);

  // The page goes back to 1, since page 4 of one folder means nothing in the next. The search text
  // is kept and applies to the new folder as well.
  function open(path: string) {
    setFolder(path);
    setPage(1);
  }

  // Null closes the search field and drops the filter. Each change of the text returns to page 1,
  // because the matches are paged afresh.
  function search(text: string | null) {
    setFilter(text);
    setPage(1);
  }

  async function upload(file: File | undefined) {
    if (!file) return;
    // The updater form matters here: a second upload may start or end while this one waits, and a
    // count captured before the await would overwrite its change.
    setUploads((count) => count + 1);
    const uri = await store.upload(file);
    setUploads((count) => count - 1);
    // Without a URL there is nothing to select, so the selection and the page stay as they were.
    if (!uri) return;
    setSelected(uri);
    // The new file is the last one.
    setPage(Number.POSITIVE_INFINITY);
  }

  function drop(event: DragEvent) {
    // Without this, the browser would handle the dropped file itself, typically by opening it. The
    // drag-over handler below cancels its default too, because otherwise the element does not
    // accept drops.
    event.preventDefault();
    // Only the first of several dropped files is uploaded. Dropping something that is not a file,
    // such as selected text, gives undefined, which upload ignores.
    void upload(event.dataTransfer.files[0]);
  }

  // While the folder loads or offers a retry, the list is hidden but stays mounted, and the empty
  // state waits until neither applies. Removing a file or folder reaches the store only after the
  // user has confirmed it. The URL form is offered the current value only once the folder has
  // loaded and none of its assets has that URL.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the file input does the same without a pointer
    <div data-displaymode={props.displaymode} onDragOver={(event) => event.preventDefault()} onDrop={drop}>
      <EditorDialog
        className="assetscatalog"
        title={<AppTextLabel i18n={title ?? `eventassets.${datasource.name}`} />}
        onClose={() => onCompleted(null)}
        footer={
          <>
            <DialogButton i18n="actions.cancel" onClick={() => onCompleted(null)} />
            <DialogButton i18n="actions.save" important onClick={() => onCompleted(selected)} />
          </>
        }
      >
        <div className="assetscatalog-bar">
          <FolderBar
            popovermgr={popovermgr}
            type={type}
            folder={folder}
            onOpen={open}
            onAdd={store.addFolder}
          />
          <IconButton
            icon="velmar-search"
            i18n="actions.search"
            aria-expanded={filter !== null}
            onClick={() => search(filter === null ? '' : null)}
          />
        </div>
        {filter !== null && <SearchField autoFocus value={filter} onChange={search} />}
        <div className="assetscatalog-content">
          {store.isLoading && <Loader />}
          {store.retry && <ErrorState onRetry={store.retry} />}
          {!store.isLoading && !store.retry && entries.length === 0 && (
            <EmptyState icon="velmar-folder-open" i18n="eventassets.none" />
          )}
          <ul className="assetscatalog-items" hidden={store.isLoading || Boolean(store.retry)}>
            {entries.map((item) => (
              <AssetItem
                key={item.blobFilePath}
                item={item}
                type={type}
                selected={selected}
                onSelect={({ uri }) => setSelected(uri)}
                onPreview={({ uri }) => openInSystemBrowser(uri)}
                onRemove={async (file) =>
                  (await confirmModal(popovermgr, deletion.file)) && store.removeFile(file)
                }
                onOpenFolder={({ blobFilePath }) => open(blobFilePath)}
                onDeleteFolder={async (entry) =>
                  (await confirmModal(popovermgr, deletion.folder)) && store.removeFolder(entry)
                }
              />
            ))}
          </ul>
        </div>
        {pageCount > 1 && (
          <div className="assetscatalog-pages">
            {page > 1 && <DialogButton i18n="eventassets.page.previous" onClick={() => setPage(page - 1)} />}
            {page < pageCount && (
              <DialogButton i18n="eventassets.page.next" onClick={() => setPage(page + 1)} />
            )}
          </div>
        )}
        <UploadArea type={type} isUploading={uploads > 0} onFile={upload} />
        {!props.disabledDirectUrl && (
          <DirectUrlForm
            defaultUrl={store.isLoading || store.assets.some(({ uri }) => uri === value) ? '' : (value ?? '')}
            onSubmit={onCompleted}
          />
        )}
      </EditorDialog>
    </div>
  );
}

/** Resolves with the chosen or typed URL, or with null when cancelled. */
export const assetsPickerModal = (options: AssetsCatalogProps) =>
  options.popovermgr.modalPortal(AssetsCatalog, options, 'assetspicker-modal-catalog');
