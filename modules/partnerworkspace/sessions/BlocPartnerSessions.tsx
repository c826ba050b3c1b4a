/*
 * Lists an exhibitor's own sessions, with evaluations, an optional lead download and an optional
 * edit form. The sessions load for the current workspace and exhibitor, and `reload` is shared by
 * the error state's retry and the edit modal's save. What a user may do depends on configuration:
 * `sessionOptions` decides on the download and on the options passed to each row, and the
 * template's `formTemplateId` on editing.
 */
import './BlocPartnerSessions.css';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import { useSessionEvaluation } from '#modules/surveys/shared/summary/useSessionEvaluation.ts';
import { datedFileName } from '../shared/datedFileName.ts';
import { exportSessionLeads } from '../shared/exportSessionLeads.ts';
import { InlineSessionItem, type OwnSession } from '../shared/InlineSessionItem.tsx';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal } from '../shell/WorkspaceModal.tsx';
import { EditPartnerSession } from './EditPartnerSession.tsx';
import { partnerSessionsApi as api } from './partnerSessionsApi.ts';
import { type CountOptions, sessionOptions } from './sessionRules.ts';

type Props = BlocContentProps<CountOptions & { formTemplateId?: string }>;

/**
 * Related records to fetch along with each session. A dotted path reaches one level deeper:
 * 'timeslots.room' asks for the room of each time slot.
 */
const expansions = ['speakers', 'eventThemes', 'timeslots', 'timeslots.room'];

export function BlocPartnerSessions(props: Props) {
  const { event, template, bloctemplate, theme } = props;
  const { rm, exhibitorId, settings } = useWorkspace();
  const texts = useI18nResource();
  const openModal = useOpenModal();
  const showEvaluation = useSessionEvaluation();
  // A query without a result becomes an empty list, so the empty state appears rather than a blank
  // block. Since earlier sessions are kept during a reload, the loader is limited to the first
  // load, when there is nothing to show yet.
  const {
    status,
    value: sessions,
    retry: reload,
  } = useAsync(
    async () => (await api.exhibitorSessionsDataSource(rm, exhibitorId).query({}, expansions)) ?? [],
    [rm, exhibitorId],
    {
      keepPrevious: true,
      onError: (error) => getLogger('Data').error('error getting partner sessions', error),
    },
  );
  // `canDownload` is split off because it concerns the whole block; the rest is spread into every
  // row.
  const { canDownload, ...counts } = sessionOptions(settings?.exhibitors, template.properties);
  const formTemplateId = template.properties?.formTemplateId;
  const { node, customCSS } = getItemNode(getBlocTemplate(event.data, template));

  function download() {
    const fileName = datedFileName('partnerwrk.scans.sessions.downloadfilename', texts);
    return exportSessionLeads(rm, exhibitorId, fileName, texts);
  }

  async function editSession(session: OwnSession) {
    // Passing `reload` as `onSaved` refreshes the list from the server after a save, so no edited
    // copy has to be merged here.
    await openModal('editpartnertaskmodal', EditPartnerSession, { session, formTemplateId, onSaved: reload });
  }

  // Both the block and its title receive this same object. Without the right to download, the list
  // of actions is empty, while the handler stays in place.
  const actions = {
    actions: canDownload
      ? [{ label: texts.translate('actions.download'), displayOptions: { isSecondary: true } }]
      : [],
    onActionClick: download,
  };

  // While `sessions` is undefined, neither the empty state nor the rows appear: `undefined === 0`
  // is false, and so is `!!undefined`. Only a loaded list of length 0 counts as empty. Without a
  // `formTemplateId`, a row gets no edit callback at all, so `editSession` cannot open the modal
  // without a form.
  return (
    <DynamicBloc {...props} {...actions} className="dynamic-bloc-partnersessions">
      <BlocTitle {...props} {...actions} />
      {node && (
        <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
      )}
      {status === 'loading' && !sessions && <Loader />}
      {status === 'error' && <ErrorState onRetry={reload} />}
      {sessions?.length === 0 && (
        <EmptyState icon="velmar-presentation" i18n="partnerwrk.sessions.nosession" />
      )}
      {!!sessions?.length && (
        <div className="sessionitems wrk-rows bloc-lightbg">
          {sessions.map((session) => (
            <InlineSessionItem
              key={session.id}
              session={session}
              {...counts}
              showEvaluations
              allowSharingLinks
              openEvaluations={() =>
                showEvaluation(
                  texts.translateBag(session.title),
                  api.sessionEvaluation(rm, exhibitorId, session.id),
                )
              }
              editSession={formTemplateId ? () => editSession(session) : undefined}
            />
          ))}
        </div>
      )}
    </DynamicBloc>
  );
}
