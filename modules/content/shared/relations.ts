import { sameId } from '#app/helpers/records/ids.ts';
import type { Collection } from '#app/types/database.ts';
import type { RecordStub } from '#app/types/records.ts';

export type Stubs = readonly RecordStub[] | null | undefined;

/** The records that the stubs point to, in the stubs' order. Unknown ids are skipped. */
export function resolveStubs<T extends RecordStub>(stubs: Stubs, collection: Collection<T>): T[] {
  return (stubs ?? []).flatMap(
    (stub) => (stub?.id && collection.findOne({ id: stub.id } as Partial<T>)) || [],
  );
}

export const toStubs = (ids: readonly string[]): RecordStub[] => ids.map((id) => ({ id }));

export const refersTo = (stubs: Stubs, id: string | undefined): boolean =>
  Boolean(stubs?.some((stub) => sameId(stub?.id, id)));
