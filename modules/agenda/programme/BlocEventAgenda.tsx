/*
 * Shows the event's programme by merging the days written in the bloc's template with the sessions
 * of the event. One memo builds the days, another the context that the day and entry components
 * share. The page is held in the bloc state, which decides what is drawn, and in the URL, whose
 * changes are copied into the state; the pager writes both. Inline mode draws all days and needs
 * no pager.
 */
import './BlocEventAgenda.css';
import { useEffect, useMemo } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { pageInQuery } from '#app/lists/listQuery.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { linkRole } from '#app/pages/links/linkRole.ts';
import { getBlocTemplateFor } from '#app/pages/pageService.ts';
import { AgendaPager } from '../shared/AgendaPager.tsx';
import { agendaDays } from './blocEventAgendaData.ts';
import { InlineDay, ProgrammeDay } from './ProgrammeDay.tsx';
import { addedSessions, buildProgramme, findDay } from './programmeModel.ts';
import type { EntryContext, EventAgendaProps } from './programmeTypes.ts';

/**
 * The context keeps its identity while its inputs do. EventAgendaItem is memoised and would render
 * again for each new object.
 */
function useEntryContext(props: EventAgendaProps): EntryContext {
  const { event, user, i18n, page, theme, datacontext, urlservice, template } = props;
  const { history } = useRouter();
  return useMemo(() => {
    const properties = template.properties ?? {};
    return {
      ...{ id: template.id, event, user, i18n, page, theme, datacontext, urlservice, properties },
      sessionTemplate: getBlocTemplateFor(event.data, properties.sessiontemplate),
      speakerTemplate: getBlocTemplateFor(event.data, properties.speakertemplate),
      sessionFields: findFieldTemplate(event.data, 'Session'),
      personFields: findFieldTemplate(event.data, 'Person'),
      // Session entries become clickable only if they have an id, so the path isn't built from
      // `undefined`.
      onItemClicked: ({ id }) => history.push(urlservice.pageUrl(`session/${id}`)),
    };
  }, [event, user, i18n, page, theme, datacontext, urlservice, template, history]);
}

/** The event's programme: one day at a time, or all days below one another. */
export function BlocEventAgenda(props: EventAgendaProps) {
  const { blocState, template, event, location, urlservice, update } = props;
  // Without any stored state, the first day is shown.
  const { currentPage = 0 } = blocState ?? {};
  const { history } = useRouter();
  const context = useEntryContext(props);
  const { properties } = context;

  // biome-ignore lint/correctness/useExhaustiveDependencies: of the props, filters read the event and the user
  const { pages, days } = useMemo(() => {
    const { agendaTemplate, days: pages } = agendaDays(event, properties);
    const sessions = addedSessions(event.data?.sessions.data ?? [], properties, props);
    return { pages, days: buildProgramme(agendaTemplate, pages, sessions, properties.display) };
  }, [event, props.user, template]);

  // Zero-based like `currentPage`: `?page=2` asks for index 1, and a URL without a page for the
  // first day.
  const wantedPage = pageInQuery(parseQuery(location?.search)) ?? 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: follows the URL only
  useEffect(() => {
    // If the effect also followed `currentPage`, a page set in the state before the URL has caught
    // up would be reset at once.
    if (wantedPage !== currentPage) update({ currentPage: wantedPage });
  }, [wantedPage]);

  // This return must stay below the hooks, because React needs the same hooks to run on each
  // render.
  if (days.length === 0) return null;

  const showPage = (index: number) => {
    // Replacing the history entry means that the back button leaves the programme instead of
    // stepping through the days already seen.
    history.replace(`${urlservice.pageUrl('eventagenda')}?page=${index + 1}`);
    update({ currentPage: index });
  };
  // `display` can remove days from `days`, so its indexes needn't match those of `pages`. The day
  // is therefore looked up by its page and may be missing, in which case only the pager remains.
  const currentDay = findDay(days, pages[currentPage]);
  // In the paged view the key remounts the day on a page change, so that no list state carries
  // over from the day before.
  const programme = properties.isInlineCalendar
    ? // biome-ignore lint/suspicious/noArrayIndexKey: a template may list a date twice
      days.map((day, index) => <InlineDay key={index} context={context} day={day} number={index + 1} />)
    : currentDay && <ProgrammeDay key={currentPage} context={context} day={currentDay} />;

  return (
    <DynamicBloc {...props}>
      <ContentStyle
        css={context.sessionTemplate?.customCSS}
        blocid={props.bloctemplate.id}
        contentid={template.id}
        theme={props.theme}
      />
      <BlocTitle {...props} />
      <div className="bloc-content">
        {!properties.disableDayHeader && !properties.isInlineCalendar && (
          <AgendaPager
            days={pages}
            currentPage={currentPage}
            dayFormat={properties.dayFormat}
            onChange={showPage}
          />
        )}
        {properties.linkToEventAgenda ? (
          <div className="clickable" {...linkRole(() => history.push(urlservice.pageUrl('eventagenda')))}>
            {programme}
          </div>
        ) : (
          programme
        )}
      </div>
    </DynamicBloc>
  );
}
