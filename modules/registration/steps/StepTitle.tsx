import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';

/** The header of a step, from the texts "<prefix>.pretitle", ".title" and ".description" that exist. */
export function StepTitle({ prefix = 'step' }: { prefix?: string }) {
  const { translate } = useI18nResource();
  const [pretitle, title, description] = ['pretitle', 'title', 'description'].map((part) => {
    const key = `${prefix}.${part}`;
    return translate(key, undefined, '');
  });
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
