/*
 * Draws one information card with an icon, a title and a description, and makes it a link if it
 * has a target. The texts can be edited in place. An edit rebuilds the whole list of links in the
 * bloc's properties with one record replaced, so the card needs the surrounding template as well
 * as its own record.
 */
import './ContentPageLink.css';
import type { HTMLAttributes } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { AppLink } from '../links/AppLink.tsx';
import { patchProperties } from './patchProperties.ts';

/** A link to a practical information page, as stored in the bloc's properties. */
export interface ContentPageLinkRecord {
  label?: LanguageBag;
  description?: LanguageBag;
  icon?: { className?: string };
  displayOptions?: { isSecondary?: boolean };
  role?: string;
  /**
   * Wins over `page` when both are set.
   */
  link?: TemplateLink;
  /** Name of a content page, used when `link` is absent. */
  page?: string;
  /**
   * The card itself doesn't check this flag, so a list that honours it has to filter before
   * rendering, as `BlocTeaserEventInfos` does.
   */
  disabled?: boolean;
}

export interface EventInfosProperties {
  links?: ContentPageLinkRecord[];
}

interface ContentPageLinkProps
  extends Pick<
      BlocContentProps<EventInfosProperties>,
      'template' | 'patchContent' | 'editable' | 'datacontext'
    >,
    Partial<Pick<BlocContentProps, 'page'>> {
  /**
   * Must be the very object held in `template.properties.links`, because an edit looks it up by
   * identity. With a copy, no record would match and the edit would be lost.
   */
  link: ContentPageLinkRecord;
  className?: string | undefined;
}

/** Organisers' style sheets select on `h4`; `aria-level` places it one level below the bloc title. */
const LinkTitle = (attributes: HTMLAttributes<HTMLElement>) => <h4 aria-level={3} {...attributes} />;

export function ContentPageLink(props: ContentPageLinkProps) {
  const { link, template, editable } = props;
  const { i18n } = useI18nResource();
  const { icon, role } = link;
  const className = classNames(
    'contentpagelink',
    props.className,
    link.displayOptions?.isSecondary && 'lightbtn',
  );

  // Called with a property name, it returns the `onEdit` handler for that text, so the title and
  // the description share the same code.
  const edit = (property: 'label' | 'description') => (text: string) => {
    const bag = withText(link[property], i18n.currentLanguageCode, text);
    const links = template.properties?.links ?? [];
    // Builds a new array and a new record instead of changing the stored ones. With links a and b,
    // a new label on b gives a and a copy of b that differs in `label` alone.
    patchProperties(props, {
      links: links.map((other) => (other === link ? { ...link, [property]: bag } : other)),
    });
  };
  const content = (
    <>
      <div className="iconplaceholder">
        {icon?.className && <div className={`cssicon ${icon.className}`} />}
      </div>
      <div className="detail">
        {link.label && (
          <DynLabel
            component={LinkTitle}
            className="title"
            i18n={link.label}
            editable={editable}
            onEdit={edit('label')}
          />
        )}
        {link.description && (
          <DynLabel
            component="div"
            className="desc bloc-lighttext"
            i18n={link.description}
            editable={editable}
            onEdit={edit('description')}
          />
        )}
      </div>
    </>
  );

  // A page name is turned into a link to that content: `venue` becomes `{ content: 'venue' }`.
  const target = link.link ?? (link.page ? { content: link.page } : undefined);
  // A card without a target is a plain element, but its texts can still be edited.
  if (!target) return <div className={className}>{content}</div>;
  return (
    <AppLink
      className={className}
      role={role}
      // In edit mode a click edits the text instead of navigating.
      link={editable ? undefined : target}
      context={props.page?.context}
      datacontext={props.datacontext}
    >
      {content}
    </AppLink>
  );
}
