/*
 * Keeps an editable copy of one folder's listing, so that an uploaded or deleted file shows
 * without listing again, while a created or deleted folder triggers a fresh listing. Operations on
 * the store run through one wrapper, which logs a failure, can raise a notice and resolves with
 * undefined, so a caller sees no rejection. The copy changes only after the store has succeeded.
 */
import { useState } from 'react';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AssetEntry, AssetsDatasource } from '../shared/editorProps.ts';
import { removeItem } from '../shared/listEdits.ts';
import { pathIn, refusalOf } from './assetRules.ts';

export interface AssetNotices {
  notifySuccess?(textKey: string): void;
  notifyError?(textKey: string): void;
}

/**
 * One shared array: a new `[]` on each render would pass for a new listing in the comparison below
 * and set the state endlessly.
 */
const noAssets: AssetEntry[] = [];

/** The entries of one folder of the store, and the operations on them. A failed operation changes nothing. */
export function useAssetFolder(
  datasource: AssetsDatasource,
  folder: string,
  { notifySuccess, notifyError }: AssetNotices,
) {
  const listing = useAsync(() => datasource.list(folder), [datasource, folder], { keepPrevious: true });
  const listed = listing.value ?? noAssets;
  // Uploads and deletions edit the listing that they started from; the next listing replaces the result.
  const [edited, setEdited] = useState({ listed, assets: listed });
  // Setting the state while rendering makes React start over at once, before entries of the former
  // listing reach the screen.
  if (edited.listed !== listed) setEdited({ listed, assets: listed });
  // Drops the change if another listing has arrived since: a file sent to "a" must not appear in
  // "b" when the upload ends after the user has moved on.
  const edit = (change: (assets: AssetEntry[]) => AssetEntry[]) =>
    setEdited((current) =>
      current.listed === listed ? { listed, assets: change(current.assets) } : current,
    );

  async function attempt<T>(
    action: string,
    run: () => Promise<T>,
    errorKey?: string,
  ): Promise<T | undefined> {
    try {
      return await run();
    } catch (error) {
      getLogger('UI').error(`cannot ${action}`, error);
      if (errorKey) notifyError?.(errorKey);
      return undefined;
    }
  }

  async function send(file: File) {
    const blobFilePath = pathIn(folder, file.name);
    const uri = (await datasource.send(blobFilePath, await file.arrayBuffer())).replace(':443', '');
    // A file sent again replaces its former entry and moves to the end, instead of being listed
    // twice.
    edit((assets) => [
      ...assets.filter((asset) => asset.uri !== uri),
      { uri, fileName: file.name, blobFilePath },
    ]);
    notifySuccess?.('eventassets.toast.success');
    return uri;
  }

  return {
    assets: edited.assets,
    isLoading: listing.status === 'loading',
    /** Set when the folder could not be listed. */
    retry: listing.status === 'error' ? listing.retry : undefined,
    /** Resolves with the file's URL once it is stored. */
    async upload(file: File): Promise<string | undefined> {
      const refusal = refusalOf(file, datasource.type);
      if (!refusal) return attempt('upload an asset', () => send(file), 'eventassets.toast.error');
      notifyError?.(refusal);
      return undefined;
    },
    removeFile: (file: AssetEntry) =>
      attempt('delete an asset', async () => {
        await datasource.delete(file.blobFilePath);
        edit((assets) => removeItem(assets, file));
      }),
    addFolder: (name: string) =>
      attempt('create an asset folder', async () => {
        // With an empty folder `pathIn` would return "/name", so at the root the bare name is
        // sent.
        await datasource.createdirectory(folder ? pathIn(folder, name) : name);
        listing.retry();
      }),
    removeFolder: ({ blobFilePath }: AssetEntry) =>
      attempt(
        'delete an asset folder',
        async () => {
          await datasource.deletedirectory(blobFilePath);
          listing.retry();
          notifySuccess?.('data.delete.success');
        },
        'data.delete.error',
      ),
  };
}
