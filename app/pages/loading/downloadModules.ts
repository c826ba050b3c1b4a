import { appFile } from '#app/helpers/urls/appFile.ts';
import type { AppState } from '#app/types/state.ts';
import { modulesOfTemplates } from './modulesOfTemplates.ts';
import { neededFirst, neededLast, partnerScan, qrDecoder, textsAndDates } from './prefetchedFiles.ts';

/**
 * Uses `fetch` rather than "modulepreload" links, because a browser remembers a failed module and would then refuse to
 * import it. The build lists the files (`tools/moduleFiles.ts`).
 */

let filesByModule: Record<string, string[] | undefined> | undefined;
const cached = new Set<string>();

async function download(path: string): Promise<Response> {
  const response = await fetch(appFile(path), { priority: 'low' });
  if (!response.ok) throw new Error(`${path} responds with status ${response.status}`);
  return response;
}

async function cache(path: string): Promise<void> {
  // A response is only cached once its body has been read.
  await (await download(path)).blob();
  cached.add(path);
}

/** Downloads what the languages and the templates of the state's event or website may need. */
export async function downloadModules(
  listPath: string,
  { event, rootwebsite, user, i18n }: AppState,
): Promise<void> {
  const templates = [event, rootwebsite].flatMap(({ data }) => data?.templates.data ?? []);
  const languages = (i18n.supported ?? []).flatMap((code) => textsAndDates(code, navigator.languages));
  const names = [...neededFirst, ...languages, ...modulesOfTemplates(templates), ...neededLast];
  const isExhibitorStaff = Boolean(user.currentUser?.detail.exhibitorAccounts?.length);
  if (isExhibitorStaff && names.includes(partnerScan)) names.push(qrDecoder);
  filesByModule ??= await (await download(listPath)).json();
  // One module at a time, which leaves connections free for what the user asks for.
  for (const name of names) {
    await Promise.all(filesByModule?.[name]?.filter((path) => !cached.has(path)).map(cache) ?? []);
  }
}
