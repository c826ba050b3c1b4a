import { useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { StepProps } from '../display/displayTypes.ts';
import type { StepResult } from '../liveRecords.ts';
import { stepView } from '../liveView.ts';
import { defaultItemColor, type StepTemplate } from '../stepDocuments.ts';

export interface ItemResult {
  id: string;
  title: string;
  color: string;
  votes: number;
  /** The part of all answers that picked the item, from 0 to 1. With multiple choice the parts exceed 1 in all. */
  share: number;
  /** Relative to the leading item, from 0 to 1. */
  length: number;
}

export const resultOf = ({ currentStep, livesessionstate }: StepProps): StepResult | undefined =>
  stepView(currentStep, livesessionstate).result;

export const itemColor = (template: StepTemplate | null | undefined, position: number): string =>
  template?.itemsColors?.[position] || template?.items?.[position]?.color || defaultItemColor(position);

/** The step's choices in their own order, each with its votes. */
export function useItemResults(props: StepProps): ItemResult[] {
  const { translateBag } = useI18nResource();
  const { template } = props.currentStep;
  const result = resultOf(props);
  const items = template?.items ?? [];
  const votesOf = (id: string) => result?.answers?.[id]?.total ?? 0;
  const most = Math.max(1, ...items.map(({ id }) => votesOf(id)));
  return items.map(({ id, title }, position) => ({
    id,
    title: translateBag(title),
    color: itemColor(template, position),
    votes: votesOf(id),
    share: votesOf(id) / Math.max(most, result?.total ?? 0),
    length: votesOf(id) / most,
  }));
}

export function usePercentFormat(): (share: number) => string {
  const language = useI18nResource().i18n.currentLanguageCode ?? undefined;
  return useMemo(() => new Intl.NumberFormat(language, { style: 'percent' }).format, [language]);
}
