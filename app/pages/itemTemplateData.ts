import type { BlocDataInit } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import { getBlocTemplate } from './pageService.ts';

export interface ItemTemplateState {
  itemtemplate: ItemTemplateConfig | undefined;
}

/** The `datainit` of blocs that only need their item template: they select the items while rendering. */
export const itemTemplateData: BlocDataInit<OpenRecord, ItemTemplateState> = (
  _page,
  blocState,
  content,
  state,
) => {
  blocState.itemtemplate = getBlocTemplate(state.event.data, content);
};
