import './BlocActions.css';
import type { ChangeEvent, MouseEvent, ReactNode } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { BlocAction } from '#app/types/templates.ts';
import { filterAction } from '../blocVisibility.ts';
import { ActionAnchor } from '../links/ActionAnchor.tsx';
import { AppLink } from '../links/AppLink.tsx';
import { isCalendarLink } from '../links/calendarLink.ts';
import { addQuery } from '../links/externalAddress.ts';
import { getTargetPage } from '../links/getTargetPage.ts';
import { RouterLink } from '../links/RouterLink.tsx';

/** What the owner of a bloc can do with its actions. */
export interface BlocActionsOptions {
  /** In the place of the content's own. */
  actions?: BlocAction[] | undefined;
  disableActions?: boolean | undefined;
  /** One handler for each action that shows, by position. */
  onActionsClick?: ((event: MouseEvent) => unknown)[] | undefined;
  onActionClick?: ((event: MouseEvent) => unknown) | undefined;
  onChecked?: ((id: string | undefined, event: ChangeEvent<HTMLInputElement>) => void) | undefined;
  callbackActionClicked?: ((action: BlocAction) => void) | undefined;
}

export interface BlocActionsProps
  extends BlocActionsOptions,
    Pick<BlocContentProps, 'user' | 'datacontext' | 'urlservice' | 'template' | 'editable'>,
    Partial<Pick<BlocContentProps, 'page'>> {
  className?: string | undefined;
  onEdit?: ((actions: BlocAction[]) => void) | undefined;
}

/** The buttons and links of a content. */
export function BlocActions(props: BlocActionsProps) {
  const { template, className, disableActions } = props;
  const actions = props.actions ?? template.actions ?? [];
  if (disableActions || actions.length === 0) return null;
  const hasSeveral = (props.actions?.length ?? 0) > 1;
  return (
    <div className={classNames('bloc-actions', className, hasSeveral && 'multiple-actions')}>
      {actions
        .filter((action) => filterAction(props.user.currentUser, props.datacontext, action))
        .map((action, position) => (
          <Action
            {...props}
            // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids, and their order is theirs
            key={position}
            actions={actions}
            action={action}
            position={position}
          />
        ))}
    </div>
  );
}

interface ActionProps extends BlocActionsProps {
  actions: BlocAction[];
  action: BlocAction;
  position: number;
}

function Action(props: ActionProps) {
  const { action, position, onActionsClick, onActionClick, callbackActionClicked } = props;
  const { link, type, id, value } = action;
  if (type === 'checkbox') {
    return (
      <label className="bloc-actions-checkbox">
        <input
          type="checkbox"
          id={id}
          autoComplete="off"
          defaultChecked={String(value) === 'true'}
          onChange={(event) => props.onChecked?.(id, event)}
        />
        <DynLabel i18n={action.label ?? action.title} />
      </label>
    );
  }
  const caption = <Caption {...props} />;
  const onClick = onActionsClick ? onActionsClick[position] : onActionClick;
  if (onActionsClick || onActionClick) return <AsyncButton onClick={onClick}>{caption}</AsyncButton>;
  if (typeof link === 'string') return <TargetLink {...props} target={link} caption={caption} />;
  if (isCalendarLink(link)) return null;
  return (
    <AppLink
      role="button"
      className={action.displayOptions?.isSecondary ? 'lightbtn' : ''}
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
  const found = getTargetPage({ target }, { context: page?.context, store, router, urlservice });
  if (typeof found === 'function') return <ActionAnchor onClick={found}>{caption}</ActionAnchor>;
  if (found == null) return null;
  return (
    <RouterLink role="button" to={addQuery(urlservice.pageUrl(found), action.params?.join('&'))}>
      {caption}
    </RouterLink>
  );
}

/** The text of an action; an embedding editor changes it in its place. */
function Caption({ action, actions, editable, onEdit }: ActionProps) {
  const { i18n } = useI18nResource();
  const member = action.label ? 'label' : 'title';
  const text = action[member];
  if (!editable) return <DynLabel i18n={text} />;
  const edit = (html: string) => {
    const changed = { ...action, [member]: withText(text, i18n.currentLanguageCode, html) };
    onEdit?.(actions.map((other) => (other === action ? changed : other)));
  };
  return (
    // biome-ignore lint/a11y: the click places the caret and must not follow the link around
    <span
      data-texteditable
      className="bloc-actions-editable"
      onClick={(event) => {
        event.preventDefault();
        event.stopPropagation();
      }}
    >
      <DynLabel i18n={text} editable onEdit={edit} />
    </span>
  );
}
