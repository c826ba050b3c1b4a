/*
 * Describes the speakers list in two variants built on one base, and builds the page class for all
 * speakers. The lists name their entity 'Person', whereas the page class takes 'Speaker'.
 */
import type { ListFeature } from '#app/lists/blocs/listFeature.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { filterSpeakers } from '../shared/speakersData.ts';
import { selectWith } from './selectWith.ts';

const speakers: ListFeature = {
  entityname: 'Person',
  source: { select: selectWith(filterSpeakers) },
  defaultPageSize: 80,
  defaultAlign: 'center',
  itemClassName: 'speaker-item',
  unstyledClassName: 'defaultspeakeritem',
  listPath: 'speakers',
  itemPath: ({ id }) => `attendee/${id}`,
};

export const speakersList: ListFeature = {
  ...speakers,
  remembersGroup: true,
  useListProps: () => ({ editable: false }),
};

/**
 * Spreads the base and not `speakersList`, so it neither remembers the group nor sets `editable`.
 */
export const olderSpeakersList: ListFeature = { ...speakers, urlMode: 'keepOthers' };

export const AllSpeakersPage = getPageClass('allspeakers', 'allspeakerspage', { entitykind: 'Speaker' });
