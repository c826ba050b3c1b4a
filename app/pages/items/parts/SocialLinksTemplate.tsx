import { SocialLinks } from '#app/pages/links/SocialLinks.tsx';
import type { ItemTemplateProps } from '../itemTypes.ts';

interface SocialLinksTemplateProps extends ItemTemplateProps<{ properties: { showWebsite?: boolean } }> {
  showMail?: boolean | undefined;
}

/** The social links of the item, or else of the page's entity. */
export function SocialLinksTemplate({ template, data, page, showMail }: SocialLinksTemplateProps) {
  const entity = data ?? page?.context.entity;
  const showWebsite = template?.properties?.showWebsite;
  return (
    <SocialLinks entity={entity} showMail={showMail ?? Boolean(entity?.mail)} showWebsite={showWebsite} />
  );
}
