/*
 * Renders one bloc: a themed wrapper around those of its contents that the current user and data
 * context may see. Visibility is settled first, and a bloc with nothing left becomes an empty
 * element. Theme and link are then resolved, and each content goes to DynamicPageBlocContent with
 * its own part of the page's data. A bloc with a link acts as a link itself, while controls inside
 * it keep their own behaviour.
 */
import {
  type ComponentType,
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  memo,
  useMemo,
} from 'react';
import { useRouter } from '#app/components/router.tsx';
import { BlocThemeContext } from '#app/components/theme/BlocThemeContext.ts';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { uniqueKeys } from '#app/helpers/records/uniqueKeys.ts';
import { cssUrl } from '#app/helpers/utils.ts';
import type { BlocTheme } from '#app/types/config.ts';
import type { PageActions, PageDataContext, PageInputs, PageRecord } from '#app/types/pages.ts';
import type { Bloc } from '#app/types/templates.ts';
import { filterBlocContent, passesSignInRules } from '../blocVisibility.ts';
import { resolveBlocTheme } from '../frame/blocTheme.ts';
import { getBlocLinkAction } from '../links/blocLink.ts';
import { replaceable } from '../replaceable.tsx';
import { DynamicPageBlocContent } from './DynamicPageBlocContent.tsx';

export interface DynamicPageBlocProps extends PageInputs {
  page: PageRecord;
  pageActions: PageActions;
  bloctemplate: Bloc;
  datacontext: PageDataContext;
  /** Overrides the bloc's and the event's themes. */
  theme?: BlocTheme | null | undefined;
  blocthemeClass?: string | undefined;
  rootStyles?: CSSProperties | undefined;
  /** Rendered after the contents. */
  customBlocContent?: ComponentType<DynamicPageBlocProps> | undefined;
}

function BuiltInBloc(props: DynamicPageBlocProps) {
  const {
    bloctemplate: bloc,
    theme: givenTheme,
    page,
    datacontext,
    customBlocContent: CustomContent,
  } = props;
  // The null default lets the bloc render where no store is provided.
  const store = useInjected('store', null);
  const urlservice = useInjected('urlservice');
  const router = useRouter();
  // Memoised because a new object in each render would make every consumer of the context render
  // again.
  const themeContext = useMemo(() => ({ bloctheme: givenTheme ?? bloc.theme }), [givenTheme, bloc]);

  // Checked here too because menus render blocs that no page has filtered.
  const contents = passesSignInRules(props.user.currentUser, bloc)
    ? (bloc.content ?? []).filter((content) => filterBlocContent(datacontext, content))
    : [];
  // A failed sign-in rule and a bloc whose contents are all filtered out both end here, without
  // theme or link.
  if (contents.length === 0) return <div className="empty" />;
  // Two contents may carry the same id, so the ids alone would not do as React keys.
  const keys = uniqueKeys(contents.map(({ id }) => id));

  const { theme, themeClass } = resolveBlocTheme(
    bloc,
    givenTheme,
    props.blocthemeClass,
    props.visualConfiguration,
  );
  // The link needs the page's context as well as the router. When there is nothing to follow, the
  // result is falsy and the wrapper gets no role, tab stop or handlers.
  const follow = getBlocLinkAction(bloc.link, { context: page.context, store, router, urlservice });
  // A value that is not a string is ignored. A picture's styles are spread after rootStyles and
  // win over them.
  const picture = typeof bloc.bgPicture === 'string' ? bloc.bgPicture : undefined;
  return (
    <BlocThemeContext value={themeContext}>
      <div
        id={`bl-${bloc.id}`}
        className={classNames(
          'dynamicbloc-wrapper bloctheme',
          themeClass,
          bloc.contentLayout && `bloclayout-${bloc.contentLayout}`,
          bloc.fullsize && 'fullsize',
          bloc.smallMargin && 'smallmargin',
          bloc.customCSSClass,
          // A preview shows disabled blocs, highlighted.
          bloc.disabled && props.event.detail?.showhiddenbloc && 'red-disabled',
          follow && 'clickable',
        )}
        style={{
          ...props.rootStyles,
          ...(picture && {
            backgroundSize: 'cover',
            backgroundPosition: 'center',
            backgroundImage: cssUrl(picture),
          }),
        }}
        {...(follow && linkAttributes(follow))}
      >
        {bloc.customCSS && <ContentStyle blocid={bloc.id} css={bloc.customCSS} theme={givenTheme} />}
        <div className="dynamicbloc-wrapper-contentblocs">
          {contents.map((content, position) => (
            <DynamicPageBlocContent
              {...props}
              key={keys[position]}
              kind="component"
              theme={theme}
              contenttemplate={content}
              blocState={page.data[content.id]}
            />
          ))}
        </div>
        {CustomContent && <CustomContent {...props} />}
      </div>
    </BlocThemeContext>
  );
}

/**
 * The wrapper itself has the role "link" and must match this selector, or the click handler could
 * never recognise it as the closest control.
 */
const controls = 'a, button, input, select, textarea, label, [role="button"], [role="link"]';

/** Makes a whole bloc a keyboard-accessible link. Clicks on nested links and controls are ignored. */
function linkAttributes(follow: () => void) {
  return {
    role: 'link',
    tabIndex: 0,
    onClick: ({ target, currentTarget }: MouseEvent) => {
      // The search starts at the clicked element and climbs. From plain text in the bloc, the
      // first match is the wrapper, so the link is followed. From an icon in a nested button, it
      // is that button, so the click is left to it.
      if (target instanceof Element && target.closest(controls) === currentTarget) follow();
    },
    onKeyDown: ({ key, target, currentTarget }: KeyboardEvent) => {
      // Key events bubble up from nested controls. Comparing with the target limits this to the
      // moment when the wrapper itself has the focus.
      if (key === 'Enter' && target === currentTarget) follow();
    },
  };
}

/** @public Another build replaces the component through it. */
export const [DynamicPageBloc, hookDynamicPageBloc] = replaceable<DynamicPageBlocProps>(memo(BuiltInBloc));
