/*
 * Fetches the available slots for a thread and a number of people, and gives each one a key for
 * lists and selections.
 */
import { type AvailableTimeslot, GatheringTypes, timeslotApi } from '#app/data/endpoints/timeslotApi.ts';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { withSlotKeys } from '../../shared/timeslots.ts';

export type RoomSlot = AvailableTimeslot & { key: string };

/** Loads the slots of the meeting rooms that hold `capacity` people. */
export function useRoomSlots(
  threadId: string | undefined,
  capacity: number,
  enabled: boolean,
): AsyncState<RoomSlot[]> {
  const managers = useAppSelector(({ event }) => event.requestManagers);
  return useAsync(
    async () => {
      // Without request managers no request goes out, and the result is an empty list, not an
      // error.
      const slots =
        managers && (await timeslotApi.availableDates(managers, threadId, capacity, GatheringTypes.Meeting));
      return withSlotKeys(slots ?? []);
    },
    [managers, threadId, capacity],
    { enabled },
  );
}
