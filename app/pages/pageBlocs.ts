import type { EventRepository } from '#app/types/database.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { EventState } from '#app/types/state.ts';
import type { Bloc, ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import { filterBlocs } from './blocVisibility.ts';

export interface ShownBloc {
  /** The bloc as the page lists it: its rules decide whether it shows, and its id is its place's. */
  placeholder: Bloc;
  /** What is drawn there: the same bloc, or the one that the page imports. */
  bloc: Bloc;
  /** Of the footer of every page. */
  isFooter: boolean;
}

/** A bloc may stand for one of another template; nothing when that template has no such bloc. */
function resolveImport(bloc: Bloc, data: EventRepository | null | undefined): Bloc | undefined {
  if (!bloc.import) return bloc;
  const { contentType, tinyUrl, blocId } = bloc.import;
  const source = data?.templates.findOne({ contentType, tinyUrl }) as
    | ContentTemplate<PageTemplateConfig>
    | undefined;
  return source ? source.config.blocs?.find(({ id }) => id === blocId) : bloc;
}

/** The blocs that show on a page, in order: the template's own, then those of the footer of every page. */
export function getShownBlocs(
  template: ContentTemplate<PageTemplateConfig> | null | undefined,
  pagefooter: ContentTemplate<PageTemplateConfig> | null | undefined,
  event: EventState,
  context: PageDataContext,
): ShownBloc[] {
  const footer = pagefooter?.config.blocs ?? [];
  return [...(template?.config.blocs ?? []), ...footer]
    .filter((placeholder) => filterBlocs(event, context, placeholder))
    .flatMap((placeholder) => {
      const bloc = resolveImport(placeholder, event.data);
      return bloc ? [{ placeholder, bloc, isFooter: footer.includes(placeholder) }] : [];
    });
}
