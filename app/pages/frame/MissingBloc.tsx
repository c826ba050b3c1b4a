import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { BlocContent } from '#app/types/templates.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { loadMissingContent } from '../initCurrentPageBlocs.ts';
import { asyncBlocs } from '../loading/asyncBlocs.ts';
import { BlocNotFound } from './BlocNotFound.tsx';

interface MissingBlocProps {
  page: PageRecord;
  template: BlocContent;
  /** Called once the type is registered. */
  onLoaded(): void;
}

/** Takes the place of a bloc whose module is late or cannot be fetched, or that has appeared on an open page. */
export function MissingBloc({ page, template, onLoaded }: MissingBlocProps) {
  const dispatch = useAppDispatch();
  const isLoadable = Boolean(blocsCatalog[template.type] ?? asyncBlocs[template.type]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page's record changes with the data of every bloc
  const { status, retry } = useAsync(
    async () => {
      await dispatch(loadMissingContent(page, template));
      onLoaded();
    },
    [template.type],
    { enabled: isLoadable },
  );
  if (!isLoadable) return <BlocNotFound template={template} />;
  return status === 'error' ? <ErrorState onRetry={retry} /> : <Loader />;
}
