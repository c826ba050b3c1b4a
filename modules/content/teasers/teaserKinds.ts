import type { ItemsSetting } from '#app/pages/itemsProperties.ts';
import { threeColumns, twoColumns } from '../shared/itemLayouts.ts';

/** The style of the teasers of one kind of record, and where their items lead. */
export interface TeaserKind {
  /** Name of the field template. */
  entityName: string;
  className?: string;
  /** Added when the item template has no style sheet of its own. */
  unstyledClassName?: string;
  itemClassName: string;
  align?: ItemsSetting;
  layout?: ItemsSetting;
  /** An item links to "<detailPage>/<id>". Without it, items are not links. */
  detailPage?: string;
}

export const teaserKinds = {
  session: {
    entityName: 'session',
    className: 'teasersessionitems',
    unstyledClassName: 'defaultsessionitem',
    itemClassName: 'session-item',
    align: 'left',
    layout: twoColumns,
    detailPage: 'session',
  },
  speaker: {
    entityName: 'person',
    unstyledClassName: 'defaultspeakeritem',
    itemClassName: 'speaker-item',
    align: 'center',
    detailPage: 'attendee',
  },
  exhibitor: {
    entityName: 'exhibitor',
    unstyledClassName: 'defaultexhibitoritem',
    itemClassName: 'exhibitor-item',
    align: 'left',
    layout: threeColumns,
    detailPage: 'exhibitor',
  },
  theme: {
    entityName: 'eventtheme',
    className: 'teasereventthemeitems',
    itemClassName: 'eventtheme-item',
    align: 'left',
    layout: 'floating',
    detailPage: 'eventtheme',
  },
  sessionMessage: { entityName: 'sessionmessage', itemClassName: 'sessionmessage-item' },
} satisfies Record<string, TeaserKind>;
