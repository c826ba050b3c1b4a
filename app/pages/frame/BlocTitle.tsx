/*
 * Renders the heading of a content with its picture, texts, actions and social links. Each of
 * header, actions and social links comes from the props if given there and otherwise from the
 * content. In an editor, changes go through patch, which passes a copy of the whole content to
 * patchContent. The component is exported through replaceable, so users of BlocTitle get whatever
 * has been hooked in.
 */
import './BlocTitle.css';
import { memo, type ReactNode } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { BlocContent, BlocHeader, BlocSocialLinks } from '#app/types/templates.ts';
import { SocialLinks } from '../links/SocialLinks.tsx';
import { replaceable } from '../replaceable.tsx';
import { BlocActions, type BlocActionsOptions } from './BlocActions.tsx';

export interface BlocTitleProps extends BlocContentProps, BlocActionsOptions {
  /** Overrides the content's header. */
  header?: BlocHeader | undefined;
  /**
   * Overrides the content's social links, and their legend then cannot be edited in place.
   */
  socialLinks?: BlocSocialLinks | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/**
 * The picture is left out because renderText and its edits deal with texts.
 */
type HeaderText = Exclude<keyof BlocHeader, 'picture'>;

/** The header of a content: its texts and picture, and its actions for wide screens. */
function BuiltInTitle(props: BlocTitleProps) {
  const { template, theme, className = 'bloc-header', editable, patchContent, children } = props;
  const language = useI18nResource().i18n.currentLanguageCode;
  const header = props.header ?? template.header;
  // The resolved list is passed on to BlocActions as a prop, so the content's own actions also
  // count for the multiple-actions class there.
  const actions = props.actions ?? template.actions;
  const socialLinks = props.socialLinks ?? template.socialLinks;
  // Tests for presence, not content: an empty header object or an empty list of actions still
  // renders the wrapper and the separator.
  if (!header && !actions && !socialLinks) return null;

  // The merge is shallow and replaces a top-level key as a whole, so callers must pass a complete
  // header, socialLinks or actions.
  const patch = (change: Partial<BlocContent>) => patchContent?.({ ...template, ...change });
  const renderText = (
    name: HeaderText,
    attributes: { className: string; component?: 'div'; style?: object },
  ) => {
    const text = header?.[name];
    // A missing or empty text gives no element at all, which avoids empty headings and paragraphs.
    if (!text) return null;
    // A header passed as a prop does not belong to the content, and editing it would write the
    // bloc's texts into the content. A text that is a plain string is not editable either.
    const isOwn = typeof text === 'object' && !props.header;
    // The other header fields are spread in first, so editing the title keeps the description.
    const edit = (html: string) => patch({ header: { ...header, [name]: withText(text, language, html) } });
    return <DynLabel i18n={text} editable={editable && isOwn} onEdit={edit} {...attributes} />;
  };
  // Any picture value that is not a string is ignored here.
  const picture = typeof header?.picture === 'string' ? header.picture : undefined;
  return (
    <div className={className}>
      {picture && <img className="headerpicture" src={picture} alt="" />}
      {(header?.preTitle || header?.title) && (
        <h2 className="bloc-title">
          {renderText('preTitle', { className: 'text pretitle bloc-accent', style: theme?.pretitle })}{' '}
          {renderText('title', { className: 'text bloctitle', style: theme?.title })}
        </h2>
      )}
      <div className="bloc-separator" />
      {header?.smallTitle && (
        <h4 className="bloc-accent" aria-level={3}>
          {renderText('smallTitle', { className: 'smallTitle text' })}
        </h4>
      )}
      {renderText('description', { className: 'description bloc-lighttext', component: 'div' })}
      {renderText('legend', { className: 'description legend', component: 'div' })}
      {!template.properties?.hideActions && (
        <BlocActions
          {...props}
          actions={actions}
          className="header-actions"
          onEdit={(changed) => patch({ actions: changed })}
        />
      )}
      {socialLinks && (
        <div className="bloc-social">
          {socialLinks.legend && (
            <DynLabel
              i18n={socialLinks.legend}
              className="sociallinkslegend"
              editable={editable && typeof socialLinks.legend === 'object' && !props.socialLinks}
              onEdit={(html) =>
                patch({
                  socialLinks: { ...socialLinks, legend: withText(socialLinks.legend, language, html) },
                })
              }
            />
          )}
          <SocialLinks entity={socialLinks.entity} className={socialLinks.className} />
        </div>
      )}
      {children}
    </div>
  );
}

/** @public Another build replaces the component through it. */
export const [BlocTitle, hookBlocTitle] = replaceable<BlocTitleProps>(memo(BuiltInTitle));
