import type { EventStore } from '../store.ts';
import { overlap, type Span, spansOf } from './timeSpans.ts';

/** Every event has these meeting rooms, smallest first. */
const rooms = [
  { name: 'Salon Erdre', capacity: 2 },
  { name: 'Salon Sèvre', capacity: 4 },
  { name: 'Salon Loire', capacity: 6 },
];

/** The smallest room for that many people which no other meeting has booked. */
export function freeRoom(event: EventStore, span: Span, capacity: number, meetingId?: string) {
  const booked = event
    .all('meeting')
    .filter(({ id, status }) => status === 'Accepted' && id !== meetingId)
    .flatMap((meeting): (Span & { roomName?: string })[] => spansOf(meeting))
    .filter((slot) => overlap(slot, span))
    .map(({ roomName }) => roomName);
  return rooms.find((room) => room.capacity >= (capacity || 0) && !booked.includes(room.name));
}
