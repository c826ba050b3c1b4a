/*
 * Draws one group of sessions as a list of selectable cards, styled by a bloc template. The parent
 * owns the choice: a click only reports the session's id through `onToggle`, and the new
 * `chosenIds` come back as props. The list of sessions grows through `useGrowingList`, while the
 * limit is checked against the whole group, shown or not.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { includesId } from '#app/helpers/records/ids.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemsProperties } from '#app/pages/itemsProperties.ts';
import { getBlocTemplateFor } from '#app/pages/pageService.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { canSelect, type OfferedGroup } from './sessionGroups.ts';

interface SessionGroupViewProps extends Pick<RegistrationStepProps, 'step' | 'datacontext' | 'i18n'> {
  /**
   * Its sessions are already filtered: full ones are left out, except those in which the person
   * has a seat.
   */
  group: OfferedGroup;
  /**
   * Makes the element ids of this group differ from those of the other groups on the page.
   */
  index: number;
  /**
   * The choices of all groups together. A session offered in two groups shows as chosen in both
   * and counts towards the limit of each.
   */
  chosenIds: readonly string[];
  onToggle(sessionId: string): void;
}

export function SessionGroupView(props: SessionGroupViewProps) {
  const { group, index, chosenIds } = props;
  const { properties } = props.step.step;
  const event = useAppSelector((state) => state.event);
  const user = useAppSelector((state) => state.user.currentUser);
  const { translateBag } = useI18nResource();
  const id = `grp${index}`;
  // For index 0 the ids are `grp0` and `grpcontent0`. The template's style sheet reaches them
  // through its placeholders, so `##blocid` becomes `#grp0` and the rules apply to this group
  // alone.
  const contentId = `grpcontent${index}`;
  const { shown, endMarker } = useGrowingList(group.sessions, id);
  // Stands below the hooks, since their number must not change when a group turns out to be empty.
  if (group.sessions.length === 0) return null;

  // The group's own template goes first, then the one of the step, then the general session item.
  const template = getBlocTemplateFor(event.data, group.template || properties?.template || 'sessionitem');
  const { itemsLayout, itemsAlign } = getItemsProperties([], properties, template);
  // With a maximum of 2 and two sessions chosen this is false. Without a maximum it is always
  // true.
  const hasRoom = canSelect(group, chosenIds);
  // `ContentStyle` would prefix the ids, as those of a page's blocs are.
  const css = template?.customCSS
    ?.replaceAll('##blocid', `#${id}`)
    .replaceAll('##contentid', `#${contentId}`);
  return (
    <div id={id} className="session-group">
      <ContentStyle css={css} />
      <header>
        {group.title && <DynLabel component="h4" className="session-group-title" i18n={group.title} />}
        {group.description && (
          <DynLabel component="p" className="session-group-description" i18n={group.description} />
        )}
      </header>
      <section id={contentId}>
        <div className={`velmar-items bloc-content layout-${itemsLayout} align-${itemsAlign}`}>
          {shown.map((session) => {
            const isChosen = includesId(chosenIds, session.id);
            // A chosen session stays clickable in a full group; otherwise the user could not give
            // one up to take another.
            const isClickable = isChosen || hasRoom;
            return (
              // biome-ignore lint/a11y: the checkbox handles the keyboard, and its clicks bubble here
              <div
                key={session.id}
                className={classNames('session-wrapper', isChosen && 'selected', isClickable && 'clickable')}
                onClick={isClickable ? () => props.onToggle(session.id) : undefined}
              >
                <input
                  type="checkbox"
                  aria-label={translateBag(session.title)}
                  checked={isChosen}
                  disabled={!isClickable}
                  readOnly
                />
                <div id={`item-${session.id}`} className="velmar-item">
                  <ItemTemplate
                    template={template?.template}
                    className="session-item"
                    data={session}
                    datacontext={{ ...props.datacontext, entity: session }}
                    event={event}
                    user={user}
                    i18n={props.i18n}
                    disableFavLink
                  />
                </div>
              </div>
            );
          })}
        </div>
        {endMarker}
      </section>
    </div>
  );
}
