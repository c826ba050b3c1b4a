import './MenuItem.css';
import type { CSSProperties, MouseEvent } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { styleObject } from '#app/helpers/utils.ts';
import type { StyleRecord, VisualConfiguration } from '#app/types/config.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { TemplateLink, VisibilityRules } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';
import { ActionAnchor } from '../links/ActionAnchor.tsx';
import { AppLink } from '../links/AppLink.tsx';
import { isCalendarLink } from '../links/calendarLink.ts';

/** A menu link, as stored in a template. */
export interface MenuItemEntry extends VisibilityRules {
  /** A text key, or a text per language. */
  label?: Label;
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
  visualConfiguration?: VisualConfiguration | null | undefined;
  page?: PageRecord | null | undefined;
}

export function MenuItem({ item, className, style, onClick, visualConfiguration, page }: MenuItemProps) {
  const { translate, translateBag } = useI18nResource();
  const text = (label: Label | undefined) =>
    typeof label === 'string' ? translate(label) : translateBag(label);
  const { link, role, icon } = item;
  // Calendar links need a component of their own; a plain link would do nothing.
  if (isCalendarLink(link)) return null;
  const attributes = {
    className: classNames('iconlink headline', className, item.className),
    style: styleObject({ ...style, ...item.style }) as CSSProperties,
    role,
    onClick,
  };
  const ariaLabel = text(item.ariaLabel) || undefined;
  const content = (
    <>
      {icon?.className && <i className={`icon ${icon.className}`} />}
      <span className="label">{text(item.label)}</span>
    </>
  );
  if (!link) {
    return (
      <ActionAnchor {...attributes} aria-label={ariaLabel}>
        {content}
      </ActionAnchor>
    );
  }
  return (
    <AppLink
      {...attributes}
      link={link}
      ariaLabel={ariaLabel}
      theme={visualConfiguration}
      context={page?.context}
      enableActiveLink
    >
      {content}
    </AppLink>
  );
}
