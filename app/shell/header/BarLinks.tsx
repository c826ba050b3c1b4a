import { BlocMenuItems } from '#app/pages/blocs/BlocMenuItems.tsx';
import type { PageInputs } from '#app/types/pages.ts';
import type { BlocContent, ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';

export type MenuTemplate = ContentTemplate<PageTemplateConfig>;

/** The header and the footer show one list of links: the first content of their template. */
export const getBarContent = (template: MenuTemplate | null | undefined): BlocContent | undefined =>
  template?.config.blocs?.[0]?.content?.[0];

export function BarLinks({
  template,
  event,
  visualConfiguration,
}: Pick<PageInputs, 'event' | 'visualConfiguration'> & { template: MenuTemplate | null | undefined }) {
  const content = getBarContent(template);
  return (
    content && <BlocMenuItems template={content} event={event} visualConfiguration={visualConfiguration} />
  );
}
