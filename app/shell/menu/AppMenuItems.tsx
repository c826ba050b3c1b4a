/*
 * Lays out what the drawer contains: the user's status or just the languages, the partner links,
 * the template's blocs, the credit and any custom content. Only the template's blocs sit inside an
 * error boundary, so the rest stays usable if they fail. One key handler on the surrounding
 * element closes the menu for the keyboard, and without a template that element is empty.
 */
import type { KeyboardEvent } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { PoweredByLink } from '#app/pages/links/PoweredByLink.tsx';
import { replaceable } from '#app/pages/replaceable.tsx';
import type { LanguageBag } from '#app/types/texts.ts';
import { ShellBoundary } from '../ShellBoundary.tsx';
import { AppMenuPartnerScanLinks, AppMenuPartnerWorkspaceLinks } from './AppMenuPartnerLinks.tsx';
import { AppMenuTemplateBlocs } from './AppMenuTemplateBlocs.tsx';
import { AppMenuLanguages, AppMenuUserStatus } from './AppMenuUserStatus.tsx';
import type { MenuPartProps } from './menuTypes.ts';

const focusableSelector = 'a[href], button, [tabindex="0"]';

function isTabbingOut({ key, shiftKey, target, currentTarget }: KeyboardEvent): boolean {
  if (key !== 'Tab') return false;
  // Queried on every Tab, since the links change with the user and the template.
  const all = [...currentTarget.querySelectorAll(focusableSelector)];
  // With links a, b and c, Tab leaves from c and Shift+Tab from a, while Tab on b stays inside.
  return target === (shiftKey ? all[0] : all.at(-1));
}

function BuiltInItems(props: MenuPartProps) {
  // Custom content is rendered once, here. The user status and the blocs get an undefined one, or
  // they would receive it with the other props.
  const { menuTemplate, onHide, customContent: CustomContent } = props;
  const { disableConnexionBloc, labels } = (menuTemplate?.config ?? {}) as {
    disableConnexionBloc?: boolean;
    labels?: { velmar?: LanguageBag };
  };
  const closeByKey = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' && !isTabbingOut(event)) return;
    // Stops the browser's own focus move, as closing the menu sends focus to the burger button.
    event.preventDefault();
    onHide();
  };
  return (
    <nav className="appmenu-items blocmenu dynamicbloc-wrapper" tabIndex={-1} onKeyDown={closeByKey}>
      {menuTemplate && (
        <div className="appmenu-items-content">
          {disableConnexionBloc ? (
            <AppMenuLanguages {...props} />
          ) : (
            <AppMenuUserStatus {...props} customContent={undefined} className="" />
          )}
          <div id="appmenu-links" className="menulinks">
            <AppMenuPartnerWorkspaceLinks {...props} />
            <AppMenuPartnerScanLinks {...props} />
            <ShellBoundary template={menuTemplate}>
              <AppMenuTemplateBlocs {...props} customContent={undefined} className="" />
            </ShellBoundary>
            {labels && <MenuFooter text={labels.velmar} />}
          </div>
          {CustomContent && <CustomContent {...props} />}
        </div>
      )}
    </nav>
  );
}

/** @public Another build replaces the component through it. */
export const [AppMenuItems, hookAppMenu] = replaceable<MenuPartProps>(BuiltInItems);

/** The "powered by" credit. */
function MenuFooter({ text }: { text: LanguageBag | undefined }) {
  const { translateBag } = useI18nResource();
  return (
    <div className="menufooter">
      <PoweredByLink className="poweredby">
        <div className="hflex">
          powered by <i className="icon velmar-velmar-logo" />
        </div>
        {translateBag(text)}
      </PoweredByLink>
    </div>
  );
}
