/*
 * Shows up to four recommended people as a block of a page, or a prompt to update one's profile
 * when there is nobody to show. The outer component decides whether the block appears at all and
 * looks up the item template for it. The inner one splits that template into node, styles and
 * options, reads the recommendations from the user and hands each person to a contact item. Both
 * read the same block props, so the template is the one thing added on the way.
 */
import './BlocTeaserContacts.css';
import { useMemo } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { EntityTemplateContextProvider } from '#app/pages/items/EntityTemplateContext.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getItemsProperties } from '#app/pages/itemsProperties.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import { ContactItem } from '../shared/contacts/ContactItem.tsx';
import { getRecommandations, jobTitles } from '../shared/networkingHelpers.ts';
import { networkingUrls } from '../shared/networkingUrls.ts';
import { checkIfNetworkingAllowed } from '../shared/preferences/networkingPreferenceHelpers.ts';

const maxContacts = 4;

/**
 * Needs the networking settings of the event and the detail of the user. Either may be undefined,
 * when the event has no detail yet or nobody is logged in, and is passed on as such.
 */
export const takesPartInNetworking = ({ event, user }: Pick<BlocContentProps, 'event' | 'user'>) =>
  checkIfNetworkingAllowed(event.detail?.configuration?.networking, user.currentUser?.detail);

/** A few recommended people, for a user who takes part in networking. */
export function BlocTeaserContacts(props: BlocContentProps) {
  const { template } = props;
  // The hook runs before the early return because React needs the same hooks on each render, and
  // the answer about networking can change while the block is mounted.
  const itemtemplate = useEventData((data) => getBlocTemplate(data, template), [template]);
  if (!takesPartInNetworking(props)) return null;
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} className="bloc-header" />
      <BlocTeaserContactsContactComponent {...props} itemtemplate={itemtemplate} />
    </DynamicBloc>
  );
}

interface RecommandationsProps extends BlocContentProps {
  itemtemplate: ItemTemplateConfig | undefined;
}

/** The best recommendations. The caller checks that the user takes part in networking. */
export function BlocTeaserContactsContactComponent({ itemtemplate, ...props }: RecommandationsProps) {
  const { event, user, i18n, urlservice, template, bloctemplate, theme } = props;
  const { node, customCSS, templateOptions, listClass } = getItemNode(itemtemplate);
  const titles = useEventData((data) => jobTitles(data), []);
  // The context is rebuilt only when one of its two inputs changes, so the contact items don't
  // receive a new object on each render.
  const datacontext = useMemo(
    () => ({ ...props.datacontext, templateProperties: template.properties }),
    [props.datacontext, template.properties],
  );
  // This return has to stay below the hooks above. A missing user and an unregistered one both get
  // an empty element.
  if (!user.currentUser?.detail.isRegistered) return <div className="empty" />;

  // A recommendation without a person yields an empty array, which flatMap drops. This happens
  // before the cut to four, so such gaps don't use up a place.
  const people = getRecommandations(user)?.flatMap(({ person }) => person ?? []);
  // No list and an empty list are treated alike. The prompt waits for the first sync, since an
  // empty list before it doesn't mean that nobody is recommended.
  if (!people?.length) {
    return (
      <AfterFirstSync>
        <div className="norecommandations bloc-content">
          <AppLabel i18n="networking.recommandations.teaser" component="p" />
          <RouterLink className="btn" to={networkingUrls.myprofile(event, urlservice)}>
            <AppTextLabel i18n="networking.recommandations.updateprofil" />
          </RouterLink>
        </div>
      </AfterFirstSync>
    );
  }
  // Null stands in for the block's own properties, so the layout is worked out from the visual
  // state and the item template.
  const { itemsLayout, itemsAlign } = getItemsProperties(props.visualstate, null, itemtemplate);
  return (
    <EntityTemplateContextProvider fieldTemplate={findFieldTemplate(event.data, 'Person')}>
      <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
      <div className={classNames('contact-items itemslist bloc-content', listClass)}>
        <div className={`velmar-items layout-${itemsLayout} align-${itemsAlign}`}>
          {people.slice(0, maxContacts).map((person) => (
            <ContactItem
              key={person.id}
              {...{ person, event, user, i18n, urlservice, datacontext }}
              className="velmar-item"
              jobTitles={titles}
              itemtemplate={node}
              itemtemplateOptions={templateOptions}
              navigateToNextOnContact
            />
          ))}
        </div>
      </div>
    </EntityTemplateContextProvider>
  );
}
