/*
 * Shows the user's next agenda entries as a clickable list. The entries are computed from the
 * event's data together with the user's data, cut to the configured maximum and drawn with the
 * item template held in the block state. A click leads to the page of a session, or opens the
 * detail of a meeting through the store.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getItemsProperties } from '#app/pages/itemsProperties.ts';
import { linkRole } from '#app/pages/links/linkRole.ts';
import type { AgendaItem } from '#modules/agenda/shared/agendaItems.ts';
import { networkingActions } from '../shared/networkingActions.ts';
import { getComingAgendaItems } from './getComingAgendaItems.ts';
import type { MyEventProps } from './myEventTypes.ts';

/** The next sessions and meetings on the user's dashboard. */
export function UpcomingItems(props: MyEventProps) {
  const { event, user, i18n, urlservice, datacontext, page, theme, template, bloctemplate, blocState } =
    props;
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const { history } = useRouter();
  // Gives undefined while the event has no data. The selector reads the event from the enclosing
  // scope, so the event has to be listed as a dependency.
  const coming = useUserData((userData) => event.data && getComingAgendaItems(event.data, userData), [event]);
  // A maximum of 0 or none becomes undefined, and slice then keeps the whole list; a plain 0 would
  // empty it. With a maximum of 3, five coming entries are cut to the first three, which are the
  // earliest because the list arrives sorted.
  const items = coming?.slice(0, template.properties?.maxItems || undefined) ?? [];
  const { node, customCSS, listClass } = getItemNode(blocState?.itemtemplate);
  const { itemsLayout, itemsAlign } = getItemsProperties(
    props.visualstate,
    template.properties,
    blocState?.itemtemplate,
  );
  // The type tells the two kinds of entry apart. Sessions have a page of their own, so the router
  // takes over; a meeting is carried inside the item and goes to the store with the texts and the
  // data context.
  function open(item: AgendaItem) {
    if (item.type === 'session') history.push(urlservice.pageUrl(`session/${item.id}`));
    else dispatch(networkingActions.showMeetingDetail(texts, item.meeting, datacontext));
  }
  // The key of each entry joins type and id, because sessions and meetings come from separate
  // collections and could share an id.
  return (
    <section className={classNames('upcoming', listClass)}>
      <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
      <AppTextLabel i18n="myevent.upcoming" component="h3" />
      <div className={`agenda-items velmar-items layout-${itemsLayout} align-${itemsAlign}`}>
        {items.map((item) => (
          <div
            key={`${item.type} ${item.id}`}
            className="velmar-item myagenda-item clickable"
            {...linkRole(() => open(item))}
          >
            <ItemTemplate
              {...{ datacontext, page, theme, i18n, urlservice }}
              template={node}
              data={item}
              user={user.currentUser}
            />
          </div>
        ))}
        {items.length === 0 && (
          <AfterFirstSync>
            <AppTextLabel
              i18n="myevent.incomingsessions.none"
              component="p"
              className="none bloc-lighttext"
            />
          </AfterFirstSync>
        )}
      </div>
    </section>
  );
}
