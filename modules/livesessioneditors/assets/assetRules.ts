import { textSearch } from '#app/helpers/texts/searchText.ts';
import { decodeOnce } from '#app/helpers/urls/queryString.ts';
import type { AssetEntry, AssetType } from '../shared/editorProps.ts';

/** The allowed extensions, in lower case. */
export const types: Record<AssetType, readonly string[]> = {
  image: ['png', 'jpg', 'jpeg', 'gif', 'ico'],
  font: ['ttf', 'eot', 'woff', 'otf', 'svg'],
  touch: ['png'],
};

/** In bytes. */
const maxSize = 5_000_000;

const pageSize = 8;

const lastSegment = (url: string) => url.split('?')[0]?.split('/').at(-1) ?? '';

export const extensionOf = (url: string) => /\.([^.]*)$/.exec(lastSegment(url))?.[1] ?? '';

export const baseNameOf = (url: string) => lastSegment(url).split('.')[0] ?? '';

/** Folder names are URL slugs. */
export const folderLabel = (name: string) => name.replaceAll('/', '').replaceAll('-', ' ');

/** The text key of the reason why a file cannot be uploaded, if there is one. */
export function refusalOf({ name, size }: Pick<File, 'name' | 'size'>, type: AssetType): string | undefined {
  if (!types[type].some((extension) => name.toLowerCase().endsWith(`.${extension}`)))
    return 'eventassets.toast.format';
  return size > maxSize ? 'eventassets.toast.size' : undefined;
}

export const pathIn = (folder: string, fileName: string) => `${folder.replace(/\/$/, '')}/${fileName}`;

/** The folders that lead to this one, itself included. */
export function folderTrail(folder: string): { name: string; path: string }[] {
  const names = folder.split('/').filter(Boolean);
  return names.map((name, index) => ({ name, path: names.slice(0, index + 1).join('/') }));
}

/** One page of the entries that match the filter. A store may list its names URL-encoded or not. */
export function pageOfAssets(assets: readonly AssetEntry[], filter: string, wantedPage: number) {
  const isWanted = textSearch(filter);
  const matching = assets.filter(({ fileName }) => isWanted(decodeOnce(fileName)));
  const pageCount = Math.max(Math.ceil(matching.length / pageSize), 1);
  const page = Math.min(wantedPage, pageCount);
  return { page, pageCount, entries: matching.slice((page - 1) * pageSize, page * pageSize) };
}
