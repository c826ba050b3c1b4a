/*
 * Shows one day of the user's agenda, with sessions and meetings in one list. The items of the day
 * are computed by `listedItems`, given keys, and passed through a list that grows, so that only
 * its `shown` part is rendered. Each item is drawn with the item template in `node`, and the
 * handlers here decide by the item's type what a click does. A day without items shows a message
 * with links instead.
 */
import type { Dayjs } from 'dayjs';
import { type MouseEvent, useMemo } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { AgendaItem } from '#modules/agenda/shared/agendaItems.ts';
import { CalledOff } from '#modules/agenda/shared/CalledOff.tsx';
import { sessionActions } from '#modules/content/shared/sessionActions.ts';
import { networkingActions } from '#modules/networking/shared/networkingActions.ts';
import type { MySpaceAgendaSettings, MySpaceModuleProps } from '../mySpaceTypes.ts';
import { listedItems } from './listedItems.ts';
import { WhenEmpty } from './WhenEmpty.tsx';

interface DayItemsProps extends MySpaceModuleProps<MySpaceAgendaSettings> {
  selectedDay: Dayjs;
  /**
   * While it is undefined, neither the items nor the message for an empty day are rendered.
   */
  node: ItemTemplateNode | undefined;
  listClasses: string;
}

/**
 * Used where the settings bring no links of their own; kept outside the component, so it is the
 * same array on each render.
 */
const toSessions = [{ i18n: 'agenda.gotosessions', link: { target: 'sessions' } }];

/** Gives each item a stable key. A session that the user speaks at and has also added is listed twice. */
function withKeys(items: readonly AgendaItem[]): { key: string; item: AgendaItem }[] {
  const seen = new Set<string>();
  return items.map((item) => {
    // React needs keys that differ among siblings. A session 's1' that is listed twice gets 's1'
    // and 's1 again'; the first keeps the plain id, so its key does not change when the second
    // goes.
    const key = seen.has(item.id) ? `${item.id} again` : item.id;
    seen.add(item.id);
    return { key, item };
  });
}

export function MySpaceAgendaDayItems(props: DayItemsProps) {
  const { selectedDay, event, user, module: settings, node, listClasses } = props;
  const items = useMemo(
    () => withKeys(listedItems(selectedDay, event, user, settings)),
    [selectedDay, event, user, settings],
  );
  const day = selectedDay.format('YYYY-MM-DD');
  // The check for an empty day below uses `items`, not `shown`, as it concerns the whole day and
  // not the part rendered so far.
  const { shown, endMarker } = useGrowingList(items, day);
  return (
    <>
      <div className={`myagenda-day-items ${listClasses}`}>
        {node && shown.map(({ key, item }) => <Item key={key} {...props} item={item} />)}
        {node && items.length === 0 && (
          <div className="empty-agenda-day">
            <WhenEmpty
              behavior={settings.sessions}
              icon="velmar-calendar"
              defaultMessage="agenda.empty"
              defaultLinks={toSessions}
              args={`timeslotday=${day}`}
            />
          </div>
        )}
      </div>
      {endMarker}
    </>
  );
}

/**
 * Draws a session or a meeting with the same template. The two differ in what a click opens, and a
 * meeting also gets `CalledOff` after the template's content.
 */
function Item({
  item,
  node,
  theme,
  page,
  user,
  i18n,
  datacontext,
  urlservice,
}: DayItemsProps & { item: AgendaItem }) {
  const dispatch = useAppDispatch();
  const { history } = useRouter();
  const texts = useI18nResource();

  // A session has a page of its own and becomes a new history entry; a meeting is opened by an
  // action, without a change of address here.
  function open() {
    if (item.type === 'session') history.push(urlservice.pageUrl(`session/${item.id}`));
    else dispatch(networkingActions.showMeetingDetail(texts, item.meeting, datacontext));
  }
  function unregister(click: MouseEvent) {
    // The template receives this handler for meetings too, where it does nothing. The test also
    // narrows the type, as `session` is read below.
    if (item.type !== 'session') return;
    // The user has been told of a failure.
    dispatch(sessionActions.unregister(claimClick(click), item.session)).catch(() => {});
  }
  return (
    <div
      id={`item-${item.id}`}
      className={classNames('velmar-item myagenda-item', item.type === 'meeting' && 'meeting')}
    >
      <ItemTemplate
        {...{ theme, page, i18n, datacontext, urlservice, unregister }}
        template={node}
        user={user.currentUser}
        data={item}
        className="itemcontent"
        onClick={open}
      />
      {item.type === 'meeting' && <CalledOff meeting={item.meeting} userId={user.currentUser?.detail.id} />}
    </div>
  );
}
