/*
 * Lists the documents of a speaker and downloads one on a click. The access URL is requested at
 * the click, and the document is marked as read only after the download call has succeeded. A list
 * that loads empty hides the whole module, while a failed load keeps it visible with a way to
 * retry.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { LateContent } from '#app/components/states/LateContent.tsx';
import { asyncFileDownload } from '#app/forms/files/fileDownload.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { documentIconClassName } from '#modules/partnerworkspace/shared/documentIconClassName.ts';
import { speakerDocumentsApi as api, type SpeakerDocumentEntry } from './speakerApi.ts';
import { FadingModule, type Speaker, type SpeakerModuleProps, speakerModule } from './speakerModule.tsx';

function SpeakerDocumentItem({ rm, personId, entry }: Speaker & { entry: SpeakerDocumentEntry }) {
  const { translate } = useI18nResource();
  if (!entry.document) return null;
  // The records are nested: the entry holds a document, and that document holds the file. The
  // requests below need the id of the document, not entry.id, which serves only as the list's key.
  const { id, title, publicationDate, document: file } = entry.document;

  // Runs in the background and returns nothing, so the button does not wait for it. A failure is
  // only logged, since the user already has the file. The list is not reloaded here, so a new read
  // date shows up with the next load.
  function markRead() {
    api
      .setReadDateSpeakerDocument(rm, personId, id)
      .catch((error) => getLogger('Data').error('cannot mark a document as read', error));
  }
  // Fetches the URL anew on each click, because it is temporary. The two handlers are passed to
  // one call of then, so the toast covers a refused URL or a failed download but not an error in
  // markRead, and a failed download does not count as read.
  const open = () =>
    asyncFileDownload(file?.type, api.getAccess(rm, personId, id)).then(markRead, () =>
      renderToast(translate('error.dataload'), 'error'),
    );

  return (
    <AsyncButton className="speaker-document-item plainbtn bloc-lightborder clickable" onClick={open}>
      <i className={`docicon bloc-lightbg ${documentIconClassName(file?.type)}`} />
      <span>
        <span className="speaker-document-title">{title}</span>
        <span className="speaker-document-status bloc-lighttext">
          <AppTextLabel i18n="networking.me.profile.speakerdocuments.addeddate" />{' '}
          <DisplayDate date={publicationDate} format="L" />
          {entry.readDate && (
            <>
              {' · '}
              <AppTextLabel i18n="networking.me.profile.speakerdocuments.readdate" />{' '}
              <DisplayDate date={entry.readDate} format="L" />
            </>
          )}
        </span>
      </span>
    </AsyncButton>
  );
}

function DocumentList({ rm, personId, style }: SpeakerModuleProps) {
  const entries = useAsync(() => api.speakerDocumentsDataSource(rm, personId).query(), [rm, personId]);
  if (entries.status === 'loading') return <LateContent />;
  // An error also leaves no entries, so it is exempted here; otherwise the module would disappear
  // along with its retry button.
  if (!entries.value?.length && entries.status !== 'error') return null;
  return (
    <FadingModule className="speakerdocuments" i18n="networking.me.profile.speakerdocuments" style={style}>
      {entries.status === 'error' && <ErrorState onRetry={entries.retry} />}
      <div className="documentsitems">
        {entries.value?.map((entry) => (
          <SpeakerDocumentItem key={entry.id} rm={rm} personId={personId} entry={entry} />
        ))}
      </div>
    </FadingModule>
  );
}

export const SpeakerDocuments = speakerModule(DocumentList);
