/** The modules that only render configured content. Any section may have them. */
import { HtmlContent, type HtmlContentProps } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { Label } from '#app/types/texts.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';

interface ContentSettings {
  /** Only people of one of these kinds see the module. */
  allowedKinds: string[];
  customCSS: string;
}

/**
 * Picked from the props of `HtmlContent`, so these settings can be handed on under the same names.
 */
interface HtmlSettings
  extends ContentSettings,
    Pick<HtmlContentProps, 'useiframe' | 'iframestyle' | 'usescripts'> {
  html: Label;
}

interface TemplateSettings extends ContentSettings {
  template: ItemTemplateNode;
}

/**
 * Without a list, or without a current user, the module is shown. An empty list hides it from
 * every user, since `some` finds nothing in it. A person without kinds fails any list. For
 * example, the list speaker and press admits a person whose only kind is press.
 */
function isForUser({ module: { allowedKinds }, user }: MySpaceModuleProps<ContentSettings>): boolean {
  const person = user.currentUser?.detail;
  return !allowedKinds || !person || allowedKinds.some((kind) => person.kinds?.includes(kind));
}

export function Html(props: MySpaceModuleProps<HtmlSettings>) {
  // Stays above the early return: hooks must run in the same order at every render, and the user's
  // kinds may change between two of them.
  const { translateBag } = useI18nResource();
  if (!isForUser(props)) return null;
  const { html, customCSS, useiframe, iframestyle, usescripts } = props.module;
  return (
    <div className="myspace-profilemodule htmlmodule" style={props.style}>
      <HtmlContent
        content={translateBag(html)}
        editable={props.editable}
        {...{ customCSS, useiframe, iframestyle, usescripts }}
      />
    </div>
  );
}

/**
 * Renders nothing without a template. Its `customCSS` goes into a `ContentStyle` beside the
 * content, whereas `Html` leaves that setting to `HtmlContent`.
 */
export function Template(props: MySpaceModuleProps<TemplateSettings>) {
  const { module, user, page, theme, datacontext, event, i18n, urlservice } = props;
  if (!module.template || !isForUser(props)) return null;
  return (
    <div className="myspace-profilemodule templatemodule" style={props.style}>
      {module.customCSS && <ContentStyle css={module.customCSS} theme={theme} />}
      <ItemTemplate
        {...{ page, theme, datacontext, event, i18n, urlservice }}
        className="bloc-content"
        template={module.template}
        user={user.currentUser}
        fieldtemplate={page.context.fieldtemplate}
        // The page's entity is the user as they were when it opened.
        data={user.currentUser?.detail}
      />
    </div>
  );
}
