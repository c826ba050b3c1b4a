import type { ExhibitorDocument } from './partnerDocumentsApi.ts';

const startTime = ({ startDate }: ExhibitorDocument) => Date.parse(startDate ?? '') || 0;

/** Each group starts with the earliest document; those of one date are in the reverse of the server's order. */
export function groupDocuments(entries: readonly ExhibitorDocument[]) {
  const ordered = [...entries].reverse().sort((a, b) => startTime(a) - startTime(b));
  return {
    unread: ordered.filter(({ readDate }) => !readDate),
    read: ordered.filter(({ readDate }) => readDate),
  };
}
