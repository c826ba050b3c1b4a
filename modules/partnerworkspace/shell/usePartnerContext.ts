/*
 * Builds the context that the pages and blocs of the workspace share. Two independent requests
 * fetch the published templates and the exhibitor, and createPartnerContext merges their results
 * with the account. A failure is only logged, so the workspace still opens with whatever is there.
 * The templates are also dispatched to the store.
 */
import { useEffect, useMemo, useState } from 'react';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { contentTemplateApi } from '#app/data/endpoints/contentTemplateApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ExhibitorAccount } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { ContentTemplate } from '#app/types/templates.ts';
import { partnerApi } from '../shared/partnerApi.ts';
import type { PartnerContext, PartnerWorkspaceConfiguration } from './partnerContext.ts';

const logger = getLogger('Data');

function createPartnerContext(
  account: ExhibitorAccount,
  loaded: Pick<PartnerContext, 'exhibitor' | 'templates' | 'refreshExhibitorData'>,
): PartnerContext {
  // Returns the first match, or undefined when the templates did not load. `Config` is a cast:
  // nothing checks the shape of the configuration.
  const getTemplate = <Config>(contentType: string, tinyUrl: string) =>
    loaded.templates?.find(
      (template) => template.contentType === contentType && template.tinyUrl === tinyUrl,
    ) as ContentTemplate<Config> | undefined;
  // The spread comes first, so that the `exhibitor` below can replace an undefined one from
  // `loaded`.
  return {
    ...loaded,
    type: 'partnerwrk',
    exhibitor: loaded.exhibitor ?? account.exhibitor,
    exhibitorAccount: account,
    roles: account.roles ?? [],
    configuration: getTemplate<PartnerWorkspaceConfiguration>('config', 'config')?.config,
    getTemplate,
  };
}

/**
 * Loads the workspace's templates and its exhibitor. `context` is undefined until both have settled, whatever the
 * outcome.
 */
export function usePartnerContext(rm: RequestManagers, account: ExhibitorAccount) {
  const dispatch = useAppDispatch();
  const { exhibitorId } = account;
  const templates = useAsync(
    async () => {
      const list = (await contentTemplateApi.listTemplates(rm, 'partnerwrk', 'published')) ?? [];
      dispatch(eventActions.setApplicationTemplates('partnerwrk', list));
      return list;
    },
    [rm, dispatch],
    { keepPrevious: true, onError: (error) => logger.error('error getting partner templates', error) },
  );
  const exhibitor = useAsync(
    async () => (await partnerApi.partnerDataSource(rm, exhibitorId).query({}))?.[0],
    [rm, exhibitorId],
    // The exhibitor embedded in the account takes its place.
    { keepPrevious: true, onError: (error) => logger.debug('the exhibitor was not loaded', error) },
  );

  // Raised by a preview that hosts the app while an organiser edits the templates.
  useEffect(() => {
    document.body.addEventListener('velmar.livereload', templates.retry);
    return () => document.body.removeEventListener('velmar.livereload', templates.retry);
  }, [templates.retry]);

  const [isOpen, setOpen] = useState(false);
  // Setting state while rendering makes React render again at once, and `!isOpen` keeps that from
  // looping. The flag never goes back to false, so a later reload of the templates or the
  // exhibitor does not withdraw the context from an open workspace.
  if (!isOpen && templates.status !== 'loading' && exhibitor.status !== 'loading') setOpen(true);

  // The memo keeps the same object between renders, so consumers of the context update only when
  // the account or loaded data changes.
  const context = useMemo(
    () =>
      createPartnerContext(account, {
        exhibitor: exhibitor.value,
        templates: templates.value,
        refreshExhibitorData: exhibitor.retry,
      }),
    [account, exhibitor.value, exhibitor.retry, templates.value],
  );
  return { context: isOpen ? context : undefined, templates };
}
