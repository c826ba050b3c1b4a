import {
  contentTypeOf,
  type StepContentItem,
  type StepDisplayArea,
  type StepKind,
} from '#modules/livesession/shared/stepDocuments.ts';
import type { ContentItemDef } from '../shared/editorProps.ts';

export const newContentItem = ({ type }: ContentItemDef): StepContentItem =>
  type === 'html' ? { html: {} } : { showAs: type };

export const findItemDef = (defs: readonly ContentItemDef[] | null | undefined, item: StepContentItem) =>
  defs?.find(({ type }) => type === contentTypeOf(item));

/** A copy of the area with edited content. An absent area counts as empty. */
export const editContent = (
  area: StepDisplayArea | null | undefined,
  edit: (content: readonly StepContentItem[]) => StepContentItem[],
): StepDisplayArea => ({ ...area, content: edit(area?.content ?? []) });

/** The text key of something that each kind of step names in its own way. */
export const stepKindKey = (kind: StepKind, name: string) =>
  `livesessionboard.behavioreditor.section.${kind.toLowerCase()}.${name}`;

export const contentLabelKey = (kind: StepKind, type: ContentItemDef['type']) =>
  type === 'html' ? 'livesessionboard.behavioreditor.sectionitem.html' : stepKindKey(kind, type);
