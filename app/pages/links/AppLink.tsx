import type { CSSProperties, MouseEvent, ReactNode } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { templatedString } from '#app/helpers/utils.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { PageEntityContext } from '#app/types/pages.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { ActionAnchor } from './ActionAnchor.tsx';
import { getExternalUrl, getSocialShareUrl } from './externalUrl.ts';
import { getTargetPage } from './getTargetPage.ts';
import { getOwnerPath } from './pageLinks.ts';
import { RouterLink } from './RouterLink.tsx';
import { getUrlToShare } from './urlToShare.ts';

export interface AppLinkProps {
  /** A route path. Takes precedence over `link`. */
  to?: string | undefined;
  link?: TemplateLink | null | undefined;
  /** Query string to append to the URL. */
  args?: string | undefined;
  /** The entity of the current page. */
  context?: PageEntityContext | null | undefined;
  /** The item that the link belongs to. */
  data?: unknown;
  /** Fills the placeholders in the URL and its query string. */
  datacontext?: unknown;
  theme?: VisualConfiguration | null | undefined;
  /** Highlights the link while its page, or one that belongs to it, is the current one. */
  enableActiveLink?: boolean | undefined;
  /** Laid over `style` while the link is highlighted. */
  activeStyle?: CSSProperties | undefined;
  className?: string | undefined;
  role?: string | undefined;
  style?: CSSProperties | undefined;
  ariaLabel?: string | undefined;
  onClick?: ((event: MouseEvent<HTMLAnchorElement>) => void) | undefined;
  children?: ReactNode;
}

/** Renders a template link: to a page of the event, to an external URL, or to an action. */
export function AppLink({
  to,
  link,
  args,
  context,
  data,
  datacontext,
  theme,
  enableActiveLink,
  activeStyle,
  className,
  ariaLabel,
  ...rest
}: AppLinkProps) {
  const store = useInjected('store', null);
  const urlservice = useInjected('urlservice', null);
  const router = useRouter();
  const resource = useI18nResource();
  // The styles of links and buttons select those without a class.
  const attributes = { ...rest, className: className || undefined, 'aria-label': ariaLabel };
  const fill = (text: string | undefined) => templatedString(text, datacontext) ?? '';
  // A link without a target still calls its `onClick`.
  const withoutTarget = rest.onClick ? <ActionAnchor {...attributes} /> : <a {...attributes} />;

  if (to) return <RouterLink {...attributes} to={fill(to)} />;
  if (!link) return withoutTarget;

  const external = getExternalUrl(link, fill(args), resource.translateBag);
  if (external) return <ExternalLink {...attributes} href={external + fill(link.args)} />;

  const target = getTargetPage(link, { context, store, data, router, args, urlservice });
  const pagePath = typeof target === 'string' ? (urlservice?.pageUrl(target) ?? target) : undefined;
  if (link.share) {
    const href = getSocialShareUrl(link.share, getUrlToShare(link, pagePath, store, resource));
    return href ? <ExternalLink {...attributes} href={href + fill(link.args)} /> : withoutTarget;
  }
  if (pagePath !== undefined) {
    const href = pagePath + fill(link.args);
    const current = enableActiveLink
      ? currentState(href, router.route.location.pathname, resource.i18n.currentLanguageCode)
      : undefined;
    return (
      <RouterLink
        {...attributes}
        to={href}
        className={
          current
            ? classNames(className, theme?.appHeader?.activeColor && 'selected', 'bloc-accent')
            : attributes.className
        }
        style={current ? { ...rest.style, ...activeStyle } : rest.style}
        aria-current={current}
      />
    );
  }
  const sayWhy = () => renderToast(resource.translate('registration.unavailable'));
  const run = typeof target === 'function' ? target : link.action === 'register' && sayWhy;
  if (!run) return withoutTarget;
  return (
    <ActionAnchor
      {...attributes}
      onClick={(event) => {
        run();
        rest.onClick?.(event);
      }}
    />
  );
}

/**
 * "page" for a link to the current page, "true" for one to the list or tab that the page belongs to. Ignores the
 * language segment, the query string and a trailing slash.
 */
function currentState(href: string, pathname: string, language: string | null): 'page' | 'true' | undefined {
  const normalize = (path = '') => path.replace(new RegExp(`/${language}(?=/|$)`), '').replace(/\/$/, '');
  const [target, page] = [normalize(href.split('?')[0]), normalize(pathname)];
  if (target === page) return 'page';
  return target === getOwnerPath(page) ? 'true' : undefined;
}

interface ExternalLinkProps
  extends Pick<AppLinkProps, 'className' | 'role' | 'style' | 'onClick' | 'children'> {
  href: string;
}

function ExternalLink(attributes: ExternalLinkProps) {
  const opensInSameTab = /^(#|(?!https?:)[\w+.-]+:)/i.test(attributes.href);
  return <a {...attributes} {...(!opensInSameTab && { target: 'blank', rel: 'noopener' })} />;
}
