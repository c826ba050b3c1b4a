/** The documents that the organisers share with Noé's stand. */
import type { DemoEvent, DemoFeature } from '../../feature.ts';
import { guid } from '../../random.ts';
import { content, titled } from '../../templates/parts.ts';
import { showcaseExhibitorId, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Produces the shared documents in two linked sets, the documents themselves and the entries that
 * assign them to the showcase stand. Both sets come from the same rows, and the file name is the
 * seed of their ids, so it must be unique. Two files are generated as text through the event's
 * media, and the third reuses the hero picture. The feature adds these records to the main event
 * together with a workspace page that lists them.
 */
function documentRecords({ calendar, media, hero }: DemoEvent) {
  // Registers a text file and returns its description with the resulting url. The content is
  // passed as a function that joins the paragraphs with a blank line between them, French before
  // English.
  const text = (name: string, ...paragraphs: string[]) => ({
    name,
    type: 'text/plain',
    url: media.addFile(`documents/${name}`, 'text/plain; charset=utf-8', () => paragraphs.join('\n\n')),
  });
  // Days are offsets for calendar.at, so -4 comes before the fair. A row without readDay counts as
  // unread; only the key visual, published on day -20, has been read, on day -18.
  const rows = [
    {
      title: 'Horaires de démontage · Dismantling times',
      day: -1,
      file: text(
        'dismantling.txt',
        'Le démontage commence le troisième jour à 19 h. Le quai ferme à 23 h.',
        'Dismantling begins on the third day at 7 pm. The loading dock closes at 11 pm.',
      ),
    },
    {
      title: 'Accès et livraisons · Access and deliveries',
      day: -4,
      file: text(
        'deliveries.txt',
        'Les livraisons se font par le quai, de 7 h à 9 h. Les barges sont les bienvenues.',
        'Deliveries come through the dock, from 7 to 9 am. Barges are welcome.',
      ),
    },
    {
      title: 'Visuel officiel · Key visual',
      day: -20,
      readDay: -18,
      file: { name: 'rive-neuve.svg', type: 'image/svg+xml', url: hero.url },
    },
  ];
  // The documentId repeats the seed of the document's own id, which is what ties the two lists
  // together. A readDay of 0 would also give a null readDate, since the test is for a truthy
  // value.
  return {
    document: rows.map(({ title, day, file }) => ({
      id: guid(`document:${file.name}`),
      title,
      publicationDate: calendar.at(day, '10:00'),
      document: file,
    })),
    partnerdocument: rows.map(({ day, readDay, file }) => ({
      id: guid(`partnerdocument:${file.name}`),
      documentId: guid(`document:${file.name}`),
      exhibitorId: showcaseExhibitorId,
      startDate: calendar.at(day, '10:00'),
      readDate: readDay ? calendar.at(readDay, '08:45') : null,
    })),
  };
}

const pageTitle = bag('Documents', 'Documents');
const description = bag(
  'What the organisers have shared with you.',
  'Ce que l’organisation a partagé avec vous.',
);
/**
 * Passed to the content as the message for a stand with no documents; with the three rows above
 * there is something to list.
 */
const whenEmpty = bag(
  'No document has been shared with you yet.',
  'Aucun document ne vous a encore été transmis.',
);
const documentsPage = workspacePage('partnerdocs', pageTitle, [
  content('documents', 'partnerdocs', { whenEmpty }, titled(pageTitle, { description })),
]);

/**
 * Everything goes to the main event, and the records are computed when main is called, which is
 * also when the text files are registered.
 */
export const feature: DemoFeature = {
  main: (event) => ({ workspace: [documentsPage], entities: documentRecords(event) }),
};
