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

/** A link to one of the event's practical pages, as an organiser lists it. */
export interface ContentPageLinkRecord {
  label?: LanguageBag;
  description?: LanguageBag;
  icon?: { className?: string };
  displayOptions?: { isSecondary?: boolean };
  role?: string;
  link?: TemplateLink;
  /** A content page's name, for a record without a link. */
  page?: string;
  disabled?: boolean;
}

interface ContentPageLinkProps
  extends Pick<BlocContentProps, 'template' | 'patchContent' | 'editable' | 'datacontext'>,
    Partial<Pick<BlocContentProps, 'page'>> {
  link: ContentPageLinkRecord;
  className?: string | undefined;
}

/** Style sheets know it by its element; on the page it stands right below the title of its bloc. */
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

  const edit = (member: 'label' | 'description') => (text: string) => {
    const bag = withText(link[member], i18n.currentLanguageCode, text);
    const links = (template.properties?.links ?? []) as ContentPageLinkRecord[];
    patchProperties(props, {
      links: links.map((other) => (other === link ? { ...link, [member]: bag } : other)),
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

  const target = link.link ?? (link.page ? { content: link.page } : undefined);
  if (!target) return <div className={className}>{content}</div>;
  return (
    <AppLink
      className={className}
      role={role}
      // An editor's click changes the text and leads nowhere.
      link={editable ? undefined : target}
      context={props.page?.context}
      datacontext={props.datacontext}
    >
      {content}
    </AppLink>
  );
}
