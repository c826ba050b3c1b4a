/*
 * Renders the speakers of one session as an arranged list with classes for their number.
 * `speakersOf` finds the records, `SortAndFilterItems` orders, filters and caps them, and a
 * renderer draws each one. That renderer uses the enclosing list's sub-template, else the node's
 * own template, else `renderName`.
 */
import { classNames } from '#app/helpers/classNames.ts';
import { SortAndFilterItems, type SortAndFilterProperties } from '#app/pages/items/SortAndFilterItems.ts';
import type { Session, Speaker } from '#app/types/records.ts';
import { countClasses, type RelationPartProps, useRelatedRenderer } from './relatedItems.tsx';
import { getSessionSpeakers } from './speakersData.ts';

interface SessionItemSpeakersProps
  extends RelationPartProps,
    Pick<SortAndFilterProperties, 'sort' | 'filter' | 'maxItems'> {}

function speakersOf({ data, datacontext }: RelationPartProps): Speaker[] | undefined {
  const session = data as (Session & { speakersData?: (Speaker | null)[] }) | null | undefined;
  // Attached records win over the look-up in the event data. `flatMap` drops null entries, so [a,
  // null, b] gives [a, b], while an empty array falls through to the look-up.
  if (session?.speakersData?.length) return session.speakersData.flatMap((speaker) => speaker ?? []);
  const eventData = datacontext?.eventstate?.data;
  return session?.speakers?.length && eventData ? getSessionSpeakers(session, eventData) : undefined;
}

/**
 * Ignores the class name that the component passes as second argument.
 */
const renderName = ({ id, firstname, lastname, company }: Speaker) => (
  <div key={id} className="speaker">
    <span className="firstname">{firstname}</span> <span className="lastname">{lastname}</span>
    {company && <span className="company"> ({company})</span>}
  </div>
);

/** The speakers of a session, by last name unless the node sets another order. */
export function SessionItemSpeakers(props: SessionItemSpeakersProps) {
  const { template, user, i18n = { currentLanguageCode: null }, sort, filter, maxItems } = props;
  const render = useRelatedRenderer(props, 'speakers', template?.config?.template) ?? renderName;
  const options = { sort: sort ?? { propName: 'lastname' }, filter, maxItems };
  const speakers = SortAndFilterItems(user?.detail, i18n, speakersOf(props), options);
  return (
    <div className={classNames('sessionitemspeakers', speakers && countClasses('speakers', speakers.length))}>
      {speakers?.map((speaker) => render(speaker, 'sessionspeakeritem'))}
    </div>
  );
}
