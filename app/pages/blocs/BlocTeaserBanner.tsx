/*
 * Renders a banner whose button follows a configurable link. The link is first resolved to a click
 * handler, which opens a URL in the system browser, pushes a page onto the router's history or
 * runs a function supplied by `getTargetPage`. The sign-in rules are checked afterwards and can
 * replace the whole banner with an empty element.
 */
import './BlocTeaserBanner.css';
import type { HTMLAttributes } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import type { StyleRecord } from '#app/types/config.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';
import { passesSignInRules } from '../blocVisibility.ts';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { getTargetPage } from '../links/getTargetPage.ts';

interface TeaserBannerProperties {
  /**
   * `true` and `false` are opposite requirements; null or a missing value sets no rule.
   */
  requireConnexion?: boolean | null;
  requireRegistration?: boolean | null;
  /**
   * With a `url` an image is drawn, otherwise an `i` element that relies on `className`.
   */
  icon?: { url?: string; className?: string; style?: StyleRecord };
  text?: Label;
  style?: StyleRecord;
  action?: { title?: Label; link?: string | TemplateLink };
}

/** Returns the click handler of the banner's link, or undefined if the link has no target. */
function useLinkAction(
  link: string | TemplateLink | undefined,
  { page, urlservice }: BlocContentProps,
): (() => void) | undefined {
  const store = useInjected('store', null);
  const router = useRouter();
  const { translateBag } = useI18nResource();
  // Comes after the hooks above, so their order stays the same whether or not a link is set.
  if (!link) return undefined;
  // A plain string is shorthand: `home` is treated as `{ target: 'home' }`.
  const target = typeof link === 'string' ? { target: link } : link;
  const { url } = target;
  // A URL takes precedence over any page target in the same link. It is translated at the moment
  // of the click.
  if (url) return () => openInSystemBrowser(translateBag(url));
  // A string result is a page to navigate to, while a function is used as the handler itself. Null
  // becomes undefined, which leaves the button without a handler and without the `clickable`
  // class.
  const found = getTargetPage(target, { context: page.context, store, router, urlservice });
  return typeof found === 'string'
    ? () => router.history.push(urlservice.pageUrl(found))
    : (found ?? undefined);
}

/** Organisers' style sheets select on `h5`; `aria-level` gives it the heading level of a bloc title. */
const BannerTitle = (attributes: HTMLAttributes<HTMLElement>) => <h5 aria-level={2} {...attributes} />;

/** A full-width banner with a text and a call to action. */
export function BlocTeaserBanner(props: BlocContentProps<TeaserBannerProperties>) {
  const { template, user } = props;
  const { icon, text, style, action, ...rules } = template.properties ?? {};
  // Has to run before the visibility check below, because it calls hooks and that check may return
  // early.
  const follow = useLinkAction(action?.link, props);

  // With authenticated features disabled, any boolean rule hides the banner: even
  // `requireConnexion: false` does so for a signed-out user, who would otherwise see it.
  if (!passesSignInRules(user.currentUser, rules)) return <div className="empty" />;
  return (
    <DynamicBloc {...props} className={`bloc-teaserbanner ${template.className ?? ''}`.trim()}>
      <div className="bloc-content" style={style}>
        {icon?.url ? (
          <img src={icon.url} alt="" className={icon.className} style={icon.style} />
        ) : (
          icon && <i className={icon.className} style={icon.style} />
        )}
        <DynLabel i18n={text} component={BannerTitle} className="content" />
      </div>
      {action && (
        <div className="bloc-action">
          <button type="button" className={follow && 'clickable'} onClick={follow}>
            <DynLabel i18n={action.title} />
          </button>
        </div>
      )}
    </DynamicBloc>
  );
}
