/*
 * Renders the links of a header or footer template. The lookup is separate from the component, so
 * the header can also read the same content's properties for its layout.
 */
import { BlocMenuItems } from '#app/pages/blocs/BlocMenuItems.tsx';
import type { BlocTheme } from '#app/types/config.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { BlocContent, ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';

export type MenuTemplate = ContentTemplate<PageTemplateConfig>;

/** The header and the footer show one list of links: the first content of their template. */
export const getBarContent = (template: MenuTemplate | null | undefined): BlocContent | undefined =>
  template?.config.blocs?.[0]?.content?.[0];

interface BarLinksProps extends Pick<PageInputs, 'event'> {
  template: MenuTemplate | null | undefined;
  theme: BlocTheme | undefined;
}

export function BarLinks({ template, event, theme }: BarLinksProps) {
  const content = getBarContent(template);
  // A template without blocs or content gives undefined here, for which React renders nothing.
  return content && <BlocMenuItems template={content} event={event} theme={theme} />;
}
