import { readTabText, writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import { guid } from '#app/helpers/utils.ts';

const storageKey = 'queue#visit';

let visit: string | undefined;

/**
 * Tells somebody who is not signed in from the device's other visitors. A visit survives a reload, and ends with its
 * tab.
 */
export function currentVisit(): string {
  if (!visit) {
    visit = readTabText(storageKey) ?? guid();
    writeTabText(storageKey, visit);
  }
  return visit;
}
