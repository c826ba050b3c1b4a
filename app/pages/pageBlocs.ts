import type { EventRepository } from '#app/types/database.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { EventState } from '#app/types/state.ts';
import type { Bloc, ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import { filterBlocs } from './blocVisibility.ts';

export interface ShownBloc {
  /** The bloc as listed in the page template. It provides the visibility rules and the React key. */
  placeholder: Bloc;
  /** The bloc to render: the placeholder itself, or the bloc that it imports. */
  bloc: Bloc;
  /** Whether the bloc belongs to the shared page footer. */
  isFooter: boolean;
}

/** Resolves a bloc imported from another template. Returns undefined if that template lacks the bloc. */
function resolveImport(bloc: Bloc, data: EventRepository | null | undefined): Bloc | undefined {
  if (!bloc.import) return bloc;
  const { contentType, tinyUrl, blocId } = bloc.import;
  const source = data?.templates.findOne({ contentType, tinyUrl }) as
    | ContentTemplate<PageTemplateConfig>
    | undefined;
  return source ? source.config.blocs?.find(({ id }) => id === blocId) : bloc;
}

/** Returns a page's visible blocs in order: the template's, then those of the shared page footer. */
export function getShownBlocs(
  template: ContentTemplate<PageTemplateConfig> | null | undefined,
  pagefooter: ContentTemplate<PageTemplateConfig> | null | undefined,
  event: EventState,
  context: PageDataContext,
): ShownBloc[] {
  const footer = pagefooter?.config?.blocs ?? [];
  return [...(template?.config.blocs ?? []), ...footer]
    .filter((placeholder) => filterBlocs(event, context, placeholder))
    .flatMap((placeholder) => {
      const bloc = resolveImport(placeholder, event.data);
      return bloc ? [{ placeholder, bloc, isFooter: footer.includes(placeholder) }] : [];
    });
}
