/*
 * Builds the user's agenda from the days that have something to list, either one day at a time
 * with a pager or all of them below each other. The days and the item template are worked out once
 * at the top; the chosen layout decides which days to show and calls back for the content of each.
 * The calendar export in the aside gets the same days as the layout, so it does not depend on the
 * page that is open.
 */
import './agenda.css';
import type { Dayjs } from 'dayjs';
import { type ReactNode, useMemo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useEntryState } from '#app/components/useEntryState.ts';
import { BlocActions } from '#app/pages/frame/BlocActions.tsx';
import { MyCalendarGenerator } from '#app/pages/links/calendarExport.tsx';
import { AgendaPager } from '#modules/agenda/shared/AgendaPager.tsx';
import { eventDays } from '#modules/agenda/shared/schedule.ts';
import { useItemList } from '../itemList.tsx';
import type { MySpaceAgendaSettings, MySpaceModuleProps } from '../mySpaceTypes.ts';
import { listedDays } from './listedItems.ts';
import { MySpaceAgendaDayItems } from './MySpaceAgendaDayItems.tsx';

/** The user's sessions and meetings, day by day, with their exports. */
export function MySpaceSessionsAgenda(props: MySpaceModuleProps<MySpaceAgendaSettings>) {
  const { module: settings, event, user, template, i18n, style } = props;
  const { usePaging, sessions, dateFormat } = settings;
  // The event's own days are kept apart from the listed ones, because the first of them is where
  // the pager opens.
  const ownDays = useMemo(() => eventDays(event.detail, event.data?.sessions.data), [event]);
  const days = useMemo(() => listedDays(ownDays, event, user, settings), [ownDays, event, user, settings]);
  // The template of the sessions goes before the general one. What remains in `list` is handed to
  // each day, which draws its items with it.
  const { sheet, templateOptions, ...list } = useItemList(
    props,
    sessions?.template ?? settings.template,
    settings,
  );
  // Built only here because `templateOptions` comes from `useItemList`. The memo keeps the object
  // the same between renders, as it goes to each day and to the actions.
  const datacontext = useMemo(
    () => ({ ...props.datacontext, templateProperties: template.properties, templateOptions }),
    [props.datacontext, template.properties, templateOptions],
  );
  // The format is one text for all languages or a record by language code. With { fr: 'D MMMM' }
  // and English as the language, the lookup gives undefined and the localized long date 'LL' is
  // used.
  const dayFormat =
    (typeof dateFormat === 'string' ? dateFormat : dateFormat?.[i18n.currentLanguageCode ?? '']) || 'LL';
  const actions = sessions?.actions?.length ? sessions.actions : undefined;
  // Both layouts are defined at module level; a component created during the render would be
  // remounted each time.
  const Layout = usePaging ? MySpaceAgendaWithPaging : MySpaceAgendaAllDays;
  return (
    <div
      className={usePaging ? 'myspace-agenda with-paging' : 'myspace-sessionsagenda no-paging'}
      style={style}
    >
      <div className="agenda-content">
        {sheet}
        <Layout days={days} firstDay={ownDays[0]} dayFormat={dayFormat}>
          {(day) => (
            <MySpaceAgendaDayItems
              key={day.valueOf()}
              {...props}
              {...list}
              datacontext={datacontext}
              selectedDay={day}
            />
          )}
        </Layout>
      </div>
      <aside className="agenda-aside">
        <AppTextLabel component="h2" i18n="myagenda.action.title" />
        <MyCalendarGenerator days={days} />
        {actions && <AppTextLabel component="h2" i18n="myagenda.action.others.title" />}
        <BlocActions {...props} datacontext={datacontext} actions={actions} />
      </aside>
    </div>
  );
}

interface LayoutProps {
  days: readonly Dayjs[];
  /** The agenda opens on it, though earlier days may be listed. */
  firstDay: Dayjs | undefined;
  dayFormat: string;
  children(day: Dayjs): ReactNode;
}

function MySpaceAgendaWithPaging({ days, firstDay, dayFormat, children }: LayoutProps) {
  // The day's timestamp is kept rather than its index, so the selection stays on its day when an
  // earlier day appears or goes.
  const [selected, select] = useEntryState('agendaday', firstDay?.valueOf() ?? 0);
  // The last day may go with the last thing on it.
  const index = Math.max(
    days.findLastIndex((day) => day.valueOf() <= selected),
    0,
  );
  // Undefined when no days are listed; the content is then left out. The caller keys the content
  // by day, so another page starts with a fresh list.
  const day = days[index];
  return (
    <>
      <div className="agenda-pager-controls">
        <AgendaPager
          days={days}
          currentPage={index}
          dayFormat={dayFormat}
          onChange={(page) => select(days[page]?.valueOf() ?? 0)}
        />
      </div>
      {day && children(day)}
    </>
  );
}

/**
 * Renders each listed day under its own heading, in the order given; without days it renders
 * nothing.
 */
function MySpaceAgendaAllDays({ days, dayFormat, children }: LayoutProps) {
  return days.map((day) => (
    <div key={day.valueOf()} className="myspace-agenda-day">
      <DisplayDate component="h2" className="daylabel" date={day} format={dayFormat} />
      {children(day)}
    </div>
  ));
}
