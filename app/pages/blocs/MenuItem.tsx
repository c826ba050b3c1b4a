/*
 * Renders one menu entry in one of three forms, depending on its link. A calendar link becomes a
 * calendar export, an entry without a link becomes an anchor that just runs the click handler, and
 * any other link becomes an `AppLink` that can highlight the current page. Classes, style and role
 * are worked out once and shared by all three.
 */
import './MenuItem.css';
import type { CSSProperties, MouseEvent } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useVisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { styleObject } from '#app/helpers/utils.ts';
import type { BlocTheme, StyleRecord } from '#app/types/config.ts';
import type { TemplateLink, VisibilityRules } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';
import { ActionAnchor } from '../links/ActionAnchor.tsx';
import { AppLink } from '../links/AppLink.tsx';
import { CalendarEventGenerator } from '../links/calendarExport.tsx';
import { isCalendarLink } from '../links/calendarLink.ts';

/** A menu link, as stored in a template. */
export interface MenuItemEntry extends VisibilityRules {
  /** A text key, or a text per language. */
  label?: Label;
  /**
   * Label for assistive technology, resolved in the same way as `label`.
   */
  ariaLabel?: Label;
  icon?: { className?: string };
  role?: string;
  link?: TemplateLink;
  className?: string;
  style?: StyleRecord;
  displayOptions?: { isSecondary?: boolean };
}

export interface MenuItemProps {
  item: MenuItemEntry;
  className?: string | undefined;
  style?: StyleRecord | undefined;
  onClick?: ((event: MouseEvent) => void) | undefined;
  /** The theme of the bloc around it. */
  theme?: BlocTheme | null | undefined;
}

/** The highlight of the current page's entry, in place of the entry's own colour. */
const inAccent = { color: undefined };

export function MenuItem({ item, className, style, onClick, theme }: MenuItemProps) {
  const visualConfiguration = useVisualConfiguration();
  // Whether a colour is set, on the bloc's theme or else on the app header, is what counts here;
  // its value is not used. If neither has one, no `activeStyle` is passed.
  const hasActiveColor = theme?.activeColor || visualConfiguration?.appHeader?.activeColor;
  const { translate, translateBag } = useI18nResource();
  // A string is a text key to look up, while anything else, including undefined, is treated as a
  // bag of texts per language.
  const text = (label: Label | undefined) =>
    typeof label === 'string' ? translate(label) : translateBag(label);
  const { link, role, icon } = item;
  // The entry's own style is spread last and wins key by key. A list style with a red colour and a
  // margin, combined with an entry style with a blue colour, gives blue and keeps the margin.
  const attributes = {
    className: classNames('iconlink headline', className, item.className),
    style: styleObject({ ...style, ...item.style }) as CSSProperties,
    role,
  };
  const symbol = icon?.className && <i className={`icon ${icon.className}`} />;
  // No `onClick`: the menu stays open, since the page does not change.
  if (isCalendarLink(link)) {
    // Receives the raw label, not the translated text that the other two forms show.
    return <CalendarEventGenerator {...attributes} type={link?.action} title={item.label} icon={symbol} />;
  }
  // An empty translation becomes undefined, so that no empty label hides the visible text from
  // assistive technology.
  const ariaLabel = text(item.ariaLabel) || undefined;
  const content = (
    <>
      {symbol}
      <span className="label">{text(item.label)}</span>
    </>
  );
  // `onClick` still runs here, so in `BlocMenuItemsControl` such an entry closes the menu without
  // navigating.
  if (!link) {
    return (
      <ActionAnchor {...attributes} onClick={onClick} aria-label={ariaLabel}>
        {content}
      </ActionAnchor>
    );
  }
  return (
    <AppLink
      {...attributes}
      onClick={onClick}
      link={link}
      ariaLabel={ariaLabel}
      theme={visualConfiguration}
      enableActiveLink
      activeStyle={hasActiveColor ? inAccent : undefined}
    >
      {content}
    </AppLink>
  );
}
