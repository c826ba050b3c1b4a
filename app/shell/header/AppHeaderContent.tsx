/*
 * Renders the inside of the header: up to two logos, the page title, and the menu with the
 * template's links and the language buttons. The title comes from the store through a hook that
 * remembers the last one. Logos, alignment and theme come from the visual configuration and from
 * the first content of the header template, and any of these may be missing. Class names on the
 * wrapper tell the styles which parts are present.
 */
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { safeSourceUrl } from '#app/helpers/utils.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Label } from '#app/types/texts.ts';
import { AppHeaderLanguage } from './AppHeaderLanguage.tsx';
import { BarLinks, getBarContent } from './BarLinks.tsx';
import type { AppHeaderProps } from './headerTypes.ts';

interface AppHeaderContentProps extends AppHeaderProps {
  /** Whether buttons are shown at the end of the header. */
  withActions: boolean;
}

/** Returns the current page's title, or the previous one until the new page has set its own. */
function usePageTitle(): string {
  // Undefined means the page has no title entry yet, while an entry without a value becomes an
  // empty string and does clear the title.
  const storedTitle = useAppSelector(({ pages: { currentPage } }) =>
    currentPage && 'title' in currentPage ? (currentPage.title ?? '') : undefined,
  );
  const [title, setTitle] = useState('');
  // Setting state during rendering makes React render again at once, and the comparison stops that
  // from looping. After "Agenda", a page without a title entry still shows "Agenda".
  if (storedTitle !== undefined && storedTitle !== title) setTitle(storedTitle);
  return storedTitle ?? title;
}

/** The logos, the title of the page and the links of the organiser's template. */
export function AppHeaderContent({ withActions, headerTemplate, ...props }: AppHeaderContentProps) {
  const { event, user, rootwebsite, visualConfiguration } = props;
  const urlservice = useInjected('urlservice');
  const { translateBag } = useI18nResource();
  const title = usePageTitle();
  const { logo, companylogo } = visualConfiguration?.appHeader ?? {};
  // Without a template content both values are undefined, so the language buttons stay visible.
  const { align, hideLanguageSelector } = getBarContent(headerTemplate)?.properties ?? {};
  // The event's own detail wins over the root website's. The result labels the logo link, whose
  // image has an empty alt text.
  const name = translateBag((event.detail ?? rootwebsite?.detail)?.title as Label);
  return (
    <div
      className={classNames(
        'pagetitle',
        user.currentUser && withActions && 'withuser',
        (logo || companylogo?.url) && 'withlogo',
        getBarContent(headerTemplate) && 'withheaderitems',
        align ? `align-${align}` : undefined,
      )}
    >
      {logo && (
        <RouterLink
          className="header-logo mainlogo"
          to={urlservice.pageUrl('')}
          aria-label={name || 'velmar'}
        >
          <img src={safeSourceUrl(logo)} alt="" />
        </RouterLink>
      )}
      {companylogo?.url && (
        <div className="company-logo">
          <AppLink className="header-logo seclogo" link={{ url: companylogo.url }}>
            <img src={safeSourceUrl(companylogo.logo)} alt={companylogo.url} />
          </AppLink>
        </div>
      )}
      <div className="title">
        <span className="pagetitle-content">{title}</span>
      </div>
      <div className="menu">
        <BarLinks template={headerTemplate} event={event} theme={visualConfiguration?.appHeader} />
        {!hideLanguageSelector && <AppHeaderLanguage i18n={props.i18n} />}
      </div>
    </div>
  );
}
