import { SocialLinks } from '#app/pages/links/SocialLinks.tsx';
import type { ItemTemplateProps } from '../itemTypes.ts';

interface SocialLinksTemplateProps extends ItemTemplateProps {
  showMail?: boolean | undefined;
}

/** The social links of the item, or of what the page is about. */
export function SocialLinksTemplate({ template, data, page, showMail }: SocialLinksTemplateProps) {
  const entity = data ?? page?.context.entity;
  const { showWebsite } = (template?.properties ?? {}) as { showWebsite?: boolean };
  return (
    <SocialLinks entity={entity} showMail={showMail ?? Boolean(entity?.mail)} showWebsite={showWebsite} />
  );
}
