/*
 * Lists the event themes of a session or an exhibitor. The stubs in `eventThemes` are looked up in
 * the event's data; an item without stubs shows the whole records in `eventThemesData` instead.
 * The two exported components differ only in class names.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import type { EventTheme } from '#app/types/records.ts';
import {
  countClasses,
  type RelationPartProps,
  relatedRenderer,
  useRelatedRenderer,
} from '../shared/relatedItems.tsx';
import { resolveStubs, type Stubs } from '../shared/relations.ts';

interface WithThemes {
  eventThemes?: Stubs;
  /** Whole records, in items that are not read from the event's database. */
  eventThemesData?: EventTheme[];
}

const renderTitle = ({ id, title }: EventTheme, className: string) => (
  <div key={id} className={className}>
    <DynLabel i18n={title} />
  </div>
);

const renderBubble = (theme: EventTheme, className: string) =>
  renderTitle(theme, `${className} keywordbubble bloc-accentbg`);

interface ItemEventThemesProps extends RelationPartProps {
  containerClass: string;
  itemClass: string;
}

function ItemEventThemes({ containerClass, itemClass, ...props }: ItemEventThemesProps) {
  const { eventThemes, eventThemesData }: WithThemes = props.data ?? {};
  // Called ahead of the returns below, since hooks must run in the same order on every render.
  const renderWithList = useRelatedRenderer(props, 'eventThemes');
  const renderAll = (themes: EventTheme[] | undefined, render: NonNullable<typeof renderWithList>) =>
    themes?.map((theme) => render(theme, `${itemClass} item-${theme.id}`));

  // An empty list counts as no stubs. With no whole records either, the container is still
  // rendered, but empty.
  if (!eventThemes?.length) {
    const render = relatedRenderer(props, props.template?.config?.template) ?? renderTitle;
    return <div className={containerClass}>{renderAll(eventThemesData, render)}</div>;
  }
  const eventData = props.datacontext?.eventstate?.data;
  if (!eventData) return null;
  // The class gets the number of themes found, not the number of stubs. Without a template from
  // the list, themes show as bubbles here, but as plain titles above.
  const themes = resolveStubs(eventThemes, eventData.eventthemes);
  return (
    <div className={`${containerClass} ${countClasses('eventthemes', themes.length)}`}>
      {renderAll(themes, renderWithList ?? renderBubble)}
    </div>
  );
}

export const SessionItemEventThemes = (props: RelationPartProps) => (
  <ItemEventThemes {...props} containerClass="sessionitemeventthemes" itemClass="sessioneventthemeitem" />
);

export const ExhibitorItemEventThemes = (props: RelationPartProps) => (
  <ItemEventThemes {...props} containerClass="exhibitoritemeventthemes" itemClass="exhibitoreventthemeitem" />
);
