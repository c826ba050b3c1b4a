/*
 * Defines the two agenda lists, which share their data source and most of their rendering.
 * `computeAgendaPage` supplies the rows and days of a page; `useAgendaOptions` then draws the
 * pager, the empty day and each row from them. Choosing a day in the pager requests a new
 * `currentPage`, which leads to another computation. The lists differ in layout, in what a click
 * opens, and in the older one's ability to show all days at once.
 */
import './agendaLists.css';
import { useLayoutEffect } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ListControls, ListFeature, ListFeatureProps } from '#app/lists/blocs/listFeature.ts';
import type { EntityListProperties, ListOptions } from '#app/lists/listTypes.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { Meeting } from '#app/types/records.ts';
import { twoColumns } from '#modules/content/shared/itemLayouts.ts';
import { AgendaPager } from '../shared/AgendaPager.tsx';
import { openMeetingModal } from '../shared/meetingModals.ts';
import { type AgendaDays, computeAgendaPage, type UserAgendaEntry } from './agendaEntries.ts';
import { EmptyDay } from './EmptyDay.tsx';
import { MeetingCard } from './MeetingCard.tsx';

/** The user's agenda, one day per page, on both generations of list. */

type AgendaFeature = ListFeature<EntityListProperties, AgendaDays>;

interface AgendaClicks {
  opensSessions: boolean;
  /**
   * Left out by `agendaList`, whose meeting cards therefore have no button to open them.
   */
  openMeeting?: (meeting: Meeting) => void;
}

function useAgendaOptions(
  props: ListFeatureProps<EntityListProperties, AgendaDays>,
  { requestChange, reload }: ListControls,
  { opensSessions, openMeeting }: AgendaClicks,
): ListOptions {
  const { event, datacontext, i18n, page, theme, urlservice } = props;
  // Until the bloc has state, the pager gets no days and `EmptyDay` gets no day. The same `days`
  // serve both, so an index from the pager always fits the day looked up here.
  const { days = [], currentPage = 0 } = props.blocState ?? {};
  // The effect below reloads whenever this reference changes. Keep it as it comes from the props:
  // a copy made here would be new on each render and reload the list each time.
  const user = props.user.currentUser;
  // biome-ignore lint/correctness/useExhaustiveDependencies: `user` is new after a sign-in and after each change of their data
  useLayoutEffect(reload, [user]);

  return {
    onGetPager: () => (
      <AgendaPager
        days={days}
        currentPage={currentPage}
        onChange={(index) => requestChange({ currentPage: index })}
      />
    ),
    onGetNoItem: () => (
      <AfterFirstSync>
        <EmptyDay day={days[currentPage]} event={event.detail} urlservice={urlservice} />
      </AfterFirstSync>
    ),
    onGetItem(entry, template) {
      // The cast relies on the rows coming from `computeAgendaPage`, where each entry has either a
      // meeting or a session. Whatever has no meeting is drawn as a session.
      const { id, session, meeting } = entry as UserAgendaEntry;
      if (meeting) return <MeetingCard meeting={meeting} userId={user?.detail.id} onOpen={openMeeting} />;
      return (
        <ItemTemplate
          {...{ template, datacontext, event, i18n, page, theme, user, urlservice }}
          className="itemcontent clickable"
          data={session}
          linkto={opensSessions ? urlservice.pageUrl(`session/${id}`) : undefined}
        />
      );
    },
  };
}

const common = {
  entityname: 'Session',
  defaultPageSize: 36,
  defaultAlign: 'left',
  itemClassName: 'session-item',
  listPath: 'myagenda',
  urlMode: 'keepOthers',
} as const;

/**
 * Its source passes the inputs alone, so `showsAllDays` stays false and the list is always split
 * into days.
 */
export const myAgendaList: AgendaFeature = {
  ...common,
  defaultLayout: 'col2',
  source: { computePage: (inputs) => computeAgendaPage(inputs) },
  useListProps(props, controls) {
    const dispatch = useAppDispatch();
    const texts = useI18nResource();
    return useAgendaOptions(props, controls, {
      opensSessions: true,
      openMeeting: (meeting) =>
        dispatch(openMeetingModal('showMeetingDetail', texts, meeting, props.datacontext)),
    });
  },
};

/**
 * Cutting to the start of the day puts entries at 08:00 and 10:00 on 12 June under one heading,
 * "June 12, 2026". It works for sessions and meetings alike because both carry `startDate` on the
 * row itself.
 */
const byDay = [{ name: 'startDate', date: { format: 'LL', startOfDay: true } }];

/** The older bloc. With `noPager` it shows all days at once, each under a heading. */
export const agendaList: AgendaFeature = {
  ...common,
  defaultLayout: twoColumns,
  source: { computePage: (inputs) => computeAgendaPage(inputs, inputs.properties.noPager) },
  useListProps(props, controls) {
    const { template } = props;
    const { properties } = template;
    // `noPager` acts in two places that must agree: the source returns the entries of all days,
    // and the grouping here separates them again. The template is copied, because it belongs to
    // the props and must not be changed.
    return {
      ...useAgendaOptions(props, controls, { opensSessions: !properties?.disableClick }),
      template: properties?.noPager
        ? { ...template, properties: { ...properties, groupBy: byDay } }
        : template,
    };
  },
};
