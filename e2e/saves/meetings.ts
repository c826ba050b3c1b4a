import { camille } from '#sandbox/demo/people.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const title = 'Le coude de la rivière';

function myPart(event: EventStore) {
  const meeting = event.all('meeting').find((record) => record.title === title);
  const persons = meeting?.meetingPersons as { id: string; personId: string }[];
  return persons.find(({ personId }) => personId === camille)!.id;
}

export const meetingSaves: SaveCase[] = [
  {
    what: 'the feedback on a meeting',
    user: 'Camille',
    path: 'myagenda',
    async edit(page) {
      await button(page, title).tap();
      await button(page, 'Evaluate').tap();
      await page.getByLabel('Was it useful?').selectOption('Yes');
    },
    elsewhere: (event) =>
      event.put('meetingfeedback', {
        meetingPersonId: myPart(event),
        personId: camille,
        useful: 'no',
        comment: 'All that was said',
      }),
    save: (page) => button(page, 'Confirm').tap(),
    stored: (event) => event.all('meetingfeedback').filter(({ personId }) => personId === camille),
    expected: [{ useful: 'yes', comment: 'All that was said' }],
  },
];
