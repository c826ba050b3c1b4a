import type { CSSProperties, MouseEvent, ReactNode } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { templatedString } from '#app/helpers/utils.ts';
import { isInShell } from '#app/platform/shell.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { PageEntityContext } from '#app/types/pages.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { ActionAnchor } from './ActionAnchor.tsx';
import { getExternalAddress, getShareAddress } from './externalAddress.ts';
import { getTargetPage } from './getTargetPage.ts';
import { RouterLink } from './RouterLink.tsx';
import { getSharedAddress } from './sharedAddress.ts';

export interface AppLinkProps {
  /** A route path; it wins over the link. */
  to?: string | undefined;
  link?: TemplateLink | null | undefined;
  /** The query of the address. */
  args?: string | undefined;
  /** The entity of the current page. */
  context?: PageEntityContext | null | undefined;
  /** The item that the link belongs to. */
  data?: unknown;
  /** Fills the placeholders of the address and its queries. */
  datacontext?: unknown;
  theme?: VisualConfiguration | null | undefined;
  /** Marks the link while its page is shown. */
  enableActiveLink?: boolean | undefined;
  className?: string | undefined;
  role?: string | undefined;
  style?: CSSProperties | undefined;
  ariaLabel?: string | undefined;
  onClick?: ((event: MouseEvent<HTMLAnchorElement>) => void) | undefined;
  children?: ReactNode;
}

/** The link of every template: to a page of the event, an address outside, or something to do. */
export function AppLink({
  to,
  link,
  args,
  context,
  data,
  datacontext,
  theme,
  enableActiveLink,
  className = '',
  ariaLabel,
  ...rest
}: AppLinkProps) {
  const store = useInjected('store', null);
  const urlservice = useInjected('urlservice', null);
  const router = useRouter();
  const resource = useI18nResource();
  const attributes = { ...rest, className, 'aria-label': ariaLabel };
  const fill = (text: string | undefined) => templatedString(text, datacontext) ?? '';
  // A link to nowhere may still do what its owner wants of a click.
  const inert = rest.onClick ? <ActionAnchor {...attributes} /> : <a {...attributes} />;

  if (to) return <RouterLink {...attributes} to={fill(to)} />;
  if (!link) return inert;

  const external = getExternalAddress(link, fill(args), resource.translateBag);
  if (external) return <ExternalLink {...attributes} href={external + fill(link.args)} />;

  const target = getTargetPage(link, { context, store, data, router, args, urlservice });
  const pageAddress = typeof target === 'string' ? (urlservice?.pageUrl(target) ?? target) : undefined;
  if (link.share) {
    const address = getShareAddress(link.share, getSharedAddress(link, pageAddress, store, resource));
    return address ? <ExternalLink {...attributes} href={address + fill(link.args)} /> : inert;
  }
  if (pageAddress !== undefined) {
    const address = pageAddress + fill(link.args);
    const isActive =
      enableActiveLink &&
      isSamePage(address, router.route.location.pathname, resource.i18n.currentLanguageCode);
    return (
      <RouterLink
        {...attributes}
        to={address}
        className={classNames(
          className,
          isActive && theme?.appHeader?.activeColor && 'selected',
          isActive && 'bloc-accent',
        )}
        aria-current={isActive ? 'page' : undefined}
      />
    );
  }
  if (typeof target !== 'function') return inert;
  return (
    <ActionAnchor
      {...attributes}
      onClick={(event) => {
        target();
        rest.onClick?.(event);
      }}
    />
  );
}

/** A page also stands under the address without its language. */
function isSamePage(address: string, pathname: string, language: string | null): boolean {
  const bare = (path = '') => path.replace(new RegExp(`/${language}(?=/|$)`), '').replace(/\/$/, '');
  return bare(address.split('?')[0]) === bare(pathname);
}

interface ExternalLinkProps
  extends Pick<AppLinkProps, 'className' | 'role' | 'style' | 'onClick' | 'children'> {
  href: string;
}

function ExternalLink({ href, onClick, ...attributes }: ExternalLinkProps) {
  const isPlaceOrPerson = /^(#|mailto:|tel:)/i.test(href);
  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    onClick?.(event);
    // The web view would show the address in the place of the app.
    if (!/^https?:/i.test(href) || !isInShell() || event.defaultPrevented) return;
    event.preventDefault();
    openInSystemBrowser(href);
  };
  return (
    <a
      {...attributes}
      href={href}
      onClick={follow}
      {...(!isPlaceOrPerson && { target: 'blank', rel: 'noopener' })}
    />
  );
}
