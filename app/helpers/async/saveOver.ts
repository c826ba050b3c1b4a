import { isSameValue } from '../records/mergeChanges.ts';
import { unlessDone } from './unlessDone.ts';

/**
 * Lays a change over the record as the platform has it now, and sends the result. `bodyOf` says what of a record is
 * sent, to tell whether the change has arrived although its response was lost.
 */
export async function saveOver<Entity, Result>(
  load: () => Promise<Entity>,
  change: (latest: Entity) => Entity,
  send: (changed: Entity, latest: Entity) => Promise<Result>,
  bodyOf: (record: Entity) => unknown = (record) => record,
): Promise<Result | undefined> {
  const latest = await load();
  return unlessDone(
    () => send(change(latest), latest),
    async () => {
      const current = await load();
      return isSameValue(bodyOf(change(current)), bodyOf(current));
    },
  );
}
