import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';

/** The texts that an organiser may give to a step of their own. */
const ownTexts = ['step.pretitle', 'step.title', 'step.description'];

/** The header of a step. `textKeys` are those of its pretitle, its title and its description, as far as they exist. */
export function StepTitle({ textKeys = ownTexts }: { textKeys?: readonly string[] | undefined }) {
  const { translate } = useI18nResource();
  const [pretitle, title, description] = textKeys.map((key) => translate(key, undefined, ''));
  if (!pretitle && !title && !description) return null;
  const heading = (text: string, className: string) => (
    <h2 className={`${className} bloc-accent`}>
      <MarkupText className="text" text={text} />
    </h2>
  );
  return (
    <header>
      <div className="steptitle bloc-header">
        {pretitle && heading(pretitle, 'pretitle')}
        {title && heading(title, 'bloctitle')}
        {description && <HtmlContent className="description bloc-lighttext" content={description} />}
      </div>
    </header>
  );
}
