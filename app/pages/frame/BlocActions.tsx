/*
 * Renders a content's actions as checkboxes, buttons or links. BlocActions picks the list, drops
 * the actions the user may not see and hands each of the others to Action, which chooses the
 * element: a checkbox comes first, then a handler from the bloc, then the action's own link.
 * Caption supplies the text for all but checkboxes and calendar links, and in an editor it reports
 * changes as a complete new list of actions.
 */
import './BlocActions.css';
import { type ChangeEvent, type MouseEvent, type ReactNode, useEffect, useRef } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { BlocAction } from '#app/types/templates.ts';
import { filterAction } from '../blocVisibility.ts';
import { ActionAnchor } from '../links/ActionAnchor.tsx';
import { AppLink } from '../links/AppLink.tsx';
import { CalendarEventGenerator } from '../links/calendarExport.tsx';
import { isCalendarLink, sessionsOfItems } from '../links/calendarLink.ts';
import { addQuery } from '../links/externalUrl.ts';
import { getTargetPage } from '../links/getTargetPage.ts';
import { RouterLink } from '../links/RouterLink.tsx';

/** Props with which a bloc customises its actions. */
export interface BlocActionsOptions {
  /** Overrides the content's actions. */
  actions?: BlocAction[] | undefined;
  disableActions?: boolean | undefined;
  /** One handler per visible action, by index. */
  onActionsClick?: ((event: MouseEvent) => unknown)[] | undefined;
  /**
   * A shared handler for all actions, used when onActionsClick is not given.
   */
  onActionClick?: ((event: MouseEvent) => unknown) | undefined;
  onChecked?: ((id: string | undefined, event: ChangeEvent<HTMLInputElement>) => void) | undefined;
  /**
   * Called for actions that are rendered as an AppLink. Checkboxes, handler buttons, string
   * targets and calendar links do not call it.
   */
  callbackActionClicked?: ((action: BlocAction) => void) | undefined;
}

export interface BlocActionsProps
  extends BlocActionsOptions,
    Pick<BlocContentProps, 'user' | 'datacontext' | 'urlservice' | 'template' | 'editable'>,
    Partial<Pick<BlocContentProps, 'page' | 'blocState'>> {
  className?: string | undefined;
  /**
   * Receives the whole list, hidden actions included, so that it can replace the content's actions
   * as it is.
   */
  onEdit?: ((actions: BlocAction[]) => void) | undefined;
}

/** The buttons and links of a content. */
export function BlocActions(props: BlocActionsProps) {
  const { template, className, disableActions } = props;
  const actions = props.actions ?? template.actions ?? [];
  // The list is checked before filtering, so a content whose actions are all hidden from the user
  // still renders an empty wrapper.
  if (disableActions || actions.length === 0) return null;
  // Counts the actions passed as a prop, before filtering. Two passed actions give the class even
  // if one of them is hidden, while actions taken from the template do not count.
  const hasSeveral = (props.actions?.length ?? 0) > 1;
  return (
    <div className={classNames('bloc-actions', className, hasSeveral && 'multiple-actions')}>
      {actions
        .filter((action) => filterAction(props.user.currentUser, props.datacontext, action))
        .map((action, position) => (
          <Action
            {...props}
            // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids and are never reordered
            key={position}
            actions={actions}
            action={action}
            position={position}
          />
        ))}
    </div>
  );
}

interface ActionProps extends Omit<BlocActionsProps, 'user' | 'template' | 'urlservice'> {
  action: BlocAction;
  /**
   * Optional here: without it, a string target is linked to by the page as getTargetPage returned
   * it.
   */
  urlservice?: BlocActionsProps['urlservice'] | undefined;
  position?: number | undefined;
}

interface CheckboxProps {
  id: string | undefined;
  label: BlocAction['label'];
  isChecked: boolean;
  onChange(event: ChangeEvent<HTMLInputElement>): void;
}

/** Keeps the user's choice, unless the bloc's value changes: as when the choice could not be saved. */
function Checkbox({ id, label, isChecked, onChange }: CheckboxProps) {
  const input = useRef<HTMLInputElement>(null);
  // The input is uncontrolled and defaultChecked counts only at mount, so a later change of
  // isChecked must be written to the element. As the effect depends on isChecked alone, a rerender
  // with the same value leaves the user's tick in place.
  useEffect(() => {
    if (input.current) input.current.checked = isChecked;
  }, [isChecked]);
  return (
    <label className="bloc-actions-checkbox">
      <input
        ref={input}
        type="checkbox"
        id={id}
        autoComplete="off"
        defaultChecked={isChecked}
        onChange={onChange}
      />
      <DynLabel i18n={label} />
    </label>
  );
}

export function Action(props: ActionProps) {
  const { action, position = 0, onActionsClick, onActionClick, callbackActionClicked } = props;
  const { link, type, id, value } = action;
  // Decided before the handlers are looked at, so a checkbox reports through onChecked even in a
  // bloc that sets onActionsClick. The value may be the boolean true or the string 'true', and a
  // missing value means unticked.
  if (type === 'checkbox') {
    return (
      <Checkbox
        id={id}
        label={nonEmptyLabel(action.label) ?? action.title}
        isChecked={String(value) === 'true'}
        onChange={(event) => props.onChecked?.(id, event)}
      />
    );
  }
  const caption = <Caption {...props} />;
  // The position counts visible actions. If the first of two actions is filtered out, the second
  // gets onActionsClick[0]. A list of handlers takes precedence over the shared one, even where it
  // has no entry for this position.
  const onClick = onActionsClick ? onActionsClick[position] : onActionClick;
  const className = action.displayOptions?.isSecondary ? 'lightbtn' : '';
  // A handler replaces the action's link altogether, so the link is not followed as well.
  if (onActionsClick || onActionClick) {
    return (
      <AsyncButton className={className} onClick={onClick}>
        {caption}
      </AsyncButton>
    );
  }
  // A string names a target page that still has to be resolved, whereas an object already
  // describes the link and is handled below.
  if (typeof link === 'string') return <TargetLink {...props} target={link} caption={caption} />;
  // The calendar entries come from the items in the bloc's state, not from the action itself.
  if (isCalendarLink(link)) {
    return (
      <CalendarEventGenerator
        role="button"
        className={className}
        type={link?.action}
        title={nonEmptyLabel(action.label) ?? action.title}
        items={sessionsOfItems(props.blocState?.items)}
      />
    );
  }
  // Handles the remaining link objects and also actions that have no link at all.
  return (
    <AppLink
      role="button"
      className={className}
      link={link}
      context={props.page?.context}
      datacontext={props.datacontext}
      onClick={callbackActionClicked && (() => callbackActionClicked(action))}
    >
      {caption}
    </AppLink>
  );
}

interface TargetLinkProps extends ActionProps {
  target: string;
  caption: ReactNode;
}

function TargetLink({ target, caption, action, page, urlservice }: TargetLinkProps) {
  const store = useInjected('store', null);
  const router = useRouter();
  // The result has three forms: a function to run on click, a page to link to, or nothing, in
  // which case the action disappears although it passed the filter.
  const found = getTargetPage({ target }, { context: page?.context, store, router, urlservice });
  if (typeof found === 'function') return <ActionAnchor onClick={found}>{caption}</ActionAnchor>;
  if (found == null) return null;
  // The params are joined into one query, so ['a=1', 'b=2'] is passed on as a=1&b=2.
  return (
    <RouterLink role="button" to={addQuery(urlservice?.pageUrl(found) ?? found, action.params?.join('&'))}>
      {caption}
    </RouterLink>
  );
}

/** The label of an action, editable in place in an embedding editor. */
function Caption({ action, actions, editable, onEdit }: ActionProps) {
  const { i18n } = useI18nResource();
  // A non-empty label wins over the title. The edit below writes to the same property, so the text
  // that was shown is the one that changes.
  const property = nonEmptyLabel(action.label) ? 'label' : 'title';
  const text = action[property];
  if (!editable) return <DynLabel i18n={text} />;
  const edit = (html: string) => {
    const changed = { ...action, [property]: withText(text, i18n.currentLanguageCode, html) };
    // The edited action is found by identity, so actions must hold the very objects that are
    // rendered. BlocActions passes its unfiltered list, which keeps hidden actions in the result.
    onEdit?.((actions ?? []).map((other) => (other === action ? changed : other)));
  };
  return (
    // biome-ignore lint/a11y: the click places the caret and must not follow the enclosing link
    <span data-texteditable className="bloc-actions-editable" onClick={claimClick}>
      <DynLabel i18n={text} editable onEdit={edit} />
    </span>
  );
}
