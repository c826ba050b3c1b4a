/*
 * Renders a router link if the template's conditions on the user are met, and nothing otherwise.
 * The path goes through the URL service and the label through the translator after both have been
 * looked up in the item.
 */
import type { CSSProperties } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Label } from '#app/types/texts.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

/** A link to a page. The node names the item's properties that hold the label and the path. */
export function VelmarLink({ template, data, user }: ItemTemplateProps) {
  // Both hooks run before the early returns, so that their order does not depend on the template
  // or the user.
  const { translateBag } = useI18nResource();
  const urlservice = useInjected('urlservice');
  if (!template) return null;
  const { fields, link, className, role, rel, target, style, requireConnexion, requireRegistration } =
    template;
  if (requireConnexion && !user) return null;
  if (requireRegistration && user && !user.isRegistered) return null;
  // `link.url` is a property name here: with 'website', the path is the item's `website` value.
  const path = getPropertyValue(data, link?.url as string | undefined) ?? '';
  return (
    <RouterLink
      to={urlservice.pageUrl(String(path))}
      className={className}
      role={role}
      rel={rel}
      target={target}
      style={style as CSSProperties}
    >
      {translateBag(getPropertyValue(data, fields?.[0]?.name) as Label)}
    </RouterLink>
  );
}
