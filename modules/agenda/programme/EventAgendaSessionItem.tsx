/*
 * Draws a session of the programme, either through the bloc's session template or from the entry's
 * own texts followed by the speakers. The entry brings an id, with which the record is found in
 * the event's data; the record then feeds the template or the speakers. Clicking the entry opens
 * the session, except on a detailed speaker, who has a link of their own. The session picker
 * reuses the component for the sessions already chosen.
 */
import { classNames } from '#app/helpers/classNames.ts';
import { EntityTemplateContextProvider } from '#app/pages/items/EntityTemplateContext.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { sortItems } from '#app/pages/items/SortAndFilterItems.ts';
import { linkRole } from '#app/pages/links/linkRole.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Session } from '#app/types/records.ts';
import { SessionItemSpeakers } from '#modules/content/shared/SessionItemSpeakers.tsx';
import { getSessionSpeakers } from '#modules/content/shared/sessionHelpers.ts';
import { EntryFrame, EntryTexts } from './EntryFrame.tsx';
import type { EntryContext, EntryProps } from './programmeTypes.ts';

/**
 * Item templates expect the current user, whereas the context holds the user state around it, so
 * the context can't simply be spread into them.
 */
const itemInputs = ({ datacontext, page, theme, user, i18n, urlservice }: EntryContext) => ({
  ...{ datacontext, page, theme, i18n, urlservice },
  user: user.currentUser,
});

/** A session, rendered with the bloc's session template, or else from the entry's own texts. */
export function EventAgendaSessionItem({ context, item, timeLabel }: EntryProps) {
  const { event, properties, sessionTemplate, sessionFields, onItemClicked } = context;
  // Entries written in a template may have no id, or one that matches no session; both leave
  // `session` undefined.
  const session = item.id ? event.data?.sessions.findOne({ id: item.id }) : undefined;
  // Once a session template is configured, the entry's texts no longer serve as a fallback: if the
  // template or the record isn't found, only an empty div remains. Without a configured template,
  // an entry lacking a record still shows its texts.
  if (properties.sessiontemplate && !(session && sessionTemplate)) return <div className="empty" />;

  // The link can be switched off for the whole bloc or for one entry, and an entry without an id
  // has no page to open.
  const isClickable = Boolean(item.id) && !properties.disableSessionLink && !item.disableSessionLink;
  return (
    <EntryFrame
      id={item.id && `session-${item.id}`}
      className={classNames('session bloc-accentborder bloc-mediumbg', isClickable && 'clickable')}
      timeLabel={timeLabel}
      {...(isClickable && linkRole(() => onItemClicked(item)))}
    >
      {sessionTemplate ? (
        <EntityTemplateContextProvider fieldTemplate={sessionFields}>
          <ItemTemplate
            {...itemInputs(context)}
            template={getItemNode(sessionTemplate).node}
            data={session}
          />
        </EntityTemplateContextProvider>
      ) : (
        <>
          <EntryTexts context={context} item={item} />
          {session && <Speakers context={context} session={session} />}
        </>
      )}
    </EntryFrame>
  );
}

function Speakers({ context, session }: { context: EntryContext; session: Session }) {
  const { event, i18n, properties, speakerTemplate, personFields, urlservice } = context;
  const { speakerorder, showSpeakersDetail } = properties;
  if (!event.data || !session.speakers?.length) return null;
  // Sorted once for both variants below. The detailed one renders this array as it is, so its
  // order is final.
  const speakers = sortItems(getSessionSpeakers(session, event.data), i18n.currentLanguageCode, speakerorder);
  // Without a speaker template there may be no node, and the detailed variant then renders an
  // empty container.
  const template = getItemNode(speakerTemplate).node;

  if (!showSpeakersDetail) {
    return (
      <div className="speakers">
        <SessionItemSpeakers
          {...itemInputs(context)}
          template={{ type: 'sessionitemspeakers', config: { template } }}
          data={{ speakersData: speakers }}
          // Without it, the speakers would be ordered by last name again.
          sort={speakerorder}
        />
      </div>
    );
  }
  // Each link stops its click from bubbling. Otherwise the handler of the surrounding session
  // would run too and navigate to the session instead of the speaker.
  return (
    <EntityTemplateContextProvider fieldTemplate={personFields}>
      <div className="speakers detailed">
        {template &&
          speakers.map((speaker) => (
            <RouterLink
              key={speaker.id}
              className="speakerlink"
              to={urlservice.pageUrl(`attendee/${speaker.id}`)}
              onClick={(click) => click.stopPropagation()}
            >
              <ItemTemplate {...itemInputs(context)} template={template} data={speaker} />
            </RouterLink>
          ))}
      </div>
    </EntityTemplateContextProvider>
  );
}
