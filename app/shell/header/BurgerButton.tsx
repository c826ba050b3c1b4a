/*
 * Renders the button that toggles the navigation menu through the store. It reads the same flag as
 * the drawer, so both agree on whether the menu is open.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import { getBarStyle } from './barStyle.ts';

/**
 * The menu looks the button up by this id to return focus on closing, so it must be unique in the
 * document.
 */
export const burgerId = 'burger-menu';

/** Render it first in the layout: keyboards and screen readers follow the document's order. */
export function BurgerButton({
  visualConfiguration,
}: {
  visualConfiguration: VisualConfiguration | null | undefined;
}) {
  const { translate } = useI18nResource();
  const { toggleMenu } = useBoundActions(metadataActions);
  // The flag may be unset, and React would then leave out the attribute instead of writing
  // "false".
  const isOpen = useAppSelector(({ appMetaData }) => Boolean(appMetaData.showMenu));
  const { color } = getBarStyle(visualConfiguration, 'appHeader');
  return (
    <button
      type="button"
      id={burgerId}
      className="burger-menu iconbtn"
      style={{ color }}
      aria-label={translate('accessibility.burgermenu.open')}
      aria-expanded={isOpen}
      onClick={toggleMenu}
    >
      <i className="velmar-menu" />
    </button>
  );
}
