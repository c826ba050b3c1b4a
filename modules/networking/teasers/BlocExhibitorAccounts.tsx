/*
 * Lists the people linked to an exhibitor on that exhibitor's page. The data function finds them
 * in the event's data, sorts and filters them, and leaves them in `blocState` with the item
 * template. The component reads both from there and renders them with the template or, if there is
 * none, with contact cards. A click opens a person's details once `requireAttendee` agrees.
 */
import type { MouseEvent } from 'react';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { SortAndFilterItems, type SortAndFilterProperties } from '#app/pages/items/SortAndFilterItems.ts';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocContentProps, BlocDataInit } from '#app/types/pages.ts';
import type { OpenRecord, Person } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import { twoColumns } from '#modules/content/shared/itemLayouts.ts';
import { requireAttendee } from '#modules/content/shared/requireAttendee.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { ContactItem } from '../shared/contacts/ContactItem.tsx';
import { jobTitles } from '../shared/networkingHelpers.ts';

interface AccountsProperties extends SortAndFilterProperties {
  templateProperties?: OpenRecord;
  minCarouselItems?: number;
}

/**
 * Filled by `blocExhibitorAccountsData` and read by the component, which may find no state yet and
 * so reads it with `?.`.
 */
interface AccountsState {
  itemtemplate: ItemTemplateConfig | undefined;
  exhibitoraccounts: Person[] | undefined;
}

/**
 * Returns nothing: the result is written into the `blocState` it receives.
 */
export const blocExhibitorAccountsData: BlocDataInit<AccountsProperties, AccountsState> = (
  { context: { entityKind, entity } },
  blocState,
  content,
  { event, user, i18n },
) => {
  // Undefined, not an empty list, when the page is not about an exhibitor. On an exhibitor's page,
  // accounts of other exhibitors and accounts without a person each give an empty array, which
  // `flatMap` removes.
  const people =
    entityKind === 'Exhibitor' && entity
      ? event.data?.exhibitoraccounts.data.flatMap(({ exhibitorId, person }) =>
          sameId(exhibitorId, String(entity.id)) && person ? [person] : [],
        )
      : undefined;
  blocState.itemtemplate = getBlocTemplate(event.data, content);
  blocState.exhibitoraccounts = SortAndFilterItems(user, i18n, people, content.properties ?? {});
};

/** The team of the exhibitor whose page this is. */
export function BlocExhibitorAccounts(props: BlocContentProps<AccountsProperties, AccountsState>) {
  const { event, user, i18n, template, blocState } = props;
  const dispatch = useAppDispatch();
  // Job titles are worked out once here and shared by the cards, rather than by each card.
  const titles = useEventData((data) => jobTitles(data), []);
  // This return must stay below the hooks, which React needs to be called in the same order on
  // every render.
  if (window.disableAuthenticatedFeatures) return <div className="empty" />;

  const isRegistered = user.currentUser?.detail.isRegistered;
  // `requireAttendee` runs first and gets the clicked element. The details are shown only if its
  // dispatch gives a truthy result.
  function open({ id }: OpenRecord, { currentTarget }: MouseEvent) {
    if (dispatch(requireAttendee('contactdetail', currentTarget)))
      dispatch(contactRequestActions.showUser(String(id), false));
  }
  // The card can be used only if the user is registered and the person allows networking. If
  // either is missing, `readOnly` is true: a registered user still gets a read-only card for
  // someone with `allowNetworking` off.
  const renderCard = ({ datacontext }: BlocContentProps, person: OpenRecord) => (
    <ContactItem
      {...{ event, user, i18n, datacontext }}
      person={person as Person}
      jobTitles={titles}
      readOnly={!(isRegistered && person.allowNetworking)}
    />
  );
  // The bloc's props are spread first, so the values below take precedence. `onGetItem` is passed
  // only without an item template, otherwise the template draws the items.
  return (
    <TeaserItems
      {...props}
      className={getItemNode(blocState?.itemtemplate).listClass}
      items={blocState?.exhibitoraccounts}
      itemtemplate={blocState?.itemtemplate}
      entitySchema={findFieldTemplate(event.data, 'Person')}
      defaultItemsAlign="left"
      defaultItemsLayout={twoColumns}
      templateProperties={template.properties?.templateProperties}
      minCarouselItems={template.properties?.minCarouselItems}
      itemClassName="contact-item"
      onItemClick={open}
      onGetItem={blocState?.itemtemplate ? undefined : renderCard}
    />
  );
}
