import './relatedItems.css';
import type { ReactNode } from 'react';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { OpenRecord, RecordStub } from '#app/types/records.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';

/** What the parts that render an item's speakers, themes or exhibitors have in common. */

export type RelationPartProps = ItemTemplateProps<{ config: { template?: ItemTemplateNode } }>;

/** The sub-template of the enclosing list, the flag of its `templateProperties` that enables links, and their page. */
const relations = {
  speakers: ['speakertemplate', 'canClickSpeakers', 'attendee'],
  eventThemes: ['eventthemetemplate', 'canClickEventThemes', 'eventtheme'],
  exhibitors: ['exhibitortemplate', 'canClickExhibitors', 'partners'],
} as const;

type RenderRelated = (record: OpenRecord & RecordStub, className: string) => ReactNode;

/** Returns a function that renders a related record with the template, or undefined without a template. */
export function relatedRenderer(
  { datacontext, page, user, urlservice, theme, i18n }: RelationPartProps,
  template: ItemTemplateNode | undefined,
  detailPage?: string,
): RenderRelated | undefined {
  const { node } = getItemNode(template);
  if (!node) return undefined;
  return (record, className) => (
    <ItemTemplate
      key={record.id}
      {...{ datacontext, page, user, urlservice, theme, i18n }}
      template={node}
      data={record}
      className={className}
      linkto={detailPage && urlservice?.pageUrl(`${detailPage}/${record.id}`)}
    />
  );
}

/** Like `relatedRenderer`, with the sub-template and the link flag of the enclosing list. */
export function useRelatedRenderer(
  props: RelationPartProps,
  relation: keyof typeof relations,
  fallback?: ItemTemplateNode,
): RenderRelated | undefined {
  const [templateName, linkFlag, detailPage] = relations[relation];
  const provider = useInjected('itemTemplateProvider', null);
  const isLinked = provider?.getTemplateProperties()?.[linkFlag];
  return relatedRenderer(
    props,
    provider?.getTemplate(templateName) ?? fallback,
    isLinked ? detailPage : undefined,
  );
}

/** Classes that let a style sheet adapt to the number of records, such as "speakers-2 multi". */
export function countClasses(name: string, count: number): string {
  return [`${name}-${count}`, count === 1 && 'single', count > 1 && 'multi'].filter(Boolean).join(' ');
}
