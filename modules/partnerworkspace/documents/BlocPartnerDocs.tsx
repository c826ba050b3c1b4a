/*
 * Lists the documents shared with an exhibitor, the unread ones apart from the read ones, and
 * opens a document's file at a click. The loaded entries are joined with the dates of the files
 * opened since, then split by `groupDocuments`. A row fetches its file first and reports back only
 * after that, whereupon the bloc moves the row to the read group and tells the server. A failed
 * download changes neither and shows a toast.
 */
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { fileDownload } from '#app/forms/files/fileDownload.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { Row, RowGroup } from '../rows/RowGroup.tsx';
import { type FilteredListProperties, WhenEmpty } from '../rows/WhenEmpty.tsx';
import { documentIconClassName } from '../shared/documentIconClassName.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { groupDocuments } from './groupDocuments.ts';
import { partnerDocumentsApi as api, type ExhibitorDocument } from './partnerDocumentsApi.ts';

interface PartnerDocumentItemProps {
  doc: ExhibitorDocument;
  onDocumentOpened(documentId: string): void;
}

function PartnerDocumentItem({ doc, onDocumentOpened }: PartnerDocumentItemProps) {
  const { rm } = useWorkspace();
  const { translate } = useI18nResource();
  const { id, title, publicationDate, document: file } = doc.document;
  // Both handlers go into one `then`, so that the error toast stands for a failed download alone
  // and not for an error thrown by `onDocumentOpened`. The file may be null, hence the empty
  // object.
  const open = () =>
    fileDownload(eventFileInputManager(rm), 'Document', 'document', id, file ?? {}).then(
      () => onDocumentOpened(id),
      () => renderToast(translate('error.dataload'), 'error'),
    );
  return (
    <Row
      className="partnerdocument"
      picture={<i className={`bloc-accent ${documentIconClassName(file?.type)}`} />}
      title={title}
      onClick={open}
    >
      <span className="bloc-lighttext">
        <AppTextLabel i18n="partnerwrk.docs.addeddate" /> <DisplayDate date={publicationDate} format="L" />
        {doc.readDate && (
          <>
            {' · '}
            <AppTextLabel i18n="partnerwrk.docs.readdate" /> <DisplayDate date={doc.readDate} format="L" />
          </>
        )}
      </span>
    </Row>
  );
}

export function BlocPartnerDocs(props: BlocContentProps<FilteredListProperties>) {
  const { rm, exhibitorId } = useWorkspace();
  const { filterexpr, whenEmpty } = props.template.properties ?? {};
  // A missing or empty filter list sends an empty query instead of an `and` without operands.
  const entries = useAsync(
    () =>
      api
        .exhibitorDocumentsDataSource(rm, exhibitorId)
        .query(filterexpr?.length ? { expression: { and: filterexpr } } : {}),
    [rm, exhibitorId, filterexpr],
  );
  // Opening times in milliseconds by document id. They are kept apart from the loaded entries, so
  // a row can change its group without a new request.
  const [openedAt, setOpenedAt] = useState<Record<string, number>>({});
  // An entry may come without its document.
  const documents = entries.value?.flatMap((entry) =>
    entry.document ? { ...entry, readDate: entry.readDate ?? openedAt[entry.document.id] } : [],
  );
  // Before the first answer `documents` is undefined: the groups then get an empty list, while the
  // empty message below waits for a real list of length 0.
  const { unread, read } = groupDocuments(documents ?? []);

  // The local date is set before the request and stays if the request fails, because the user has
  // seen the file by then; the failure is just logged. For a document that was read before, the
  // server's date wins in the `??` above, so it keeps its date on screen although the mark is sent
  // again.
  function markRead(documentId: string) {
    setOpenedAt((dates) => ({ ...dates, [documentId]: Date.now() }));
    api
      .setReadDateExhibitorDocument(rm, exhibitorId, documentId)
      .catch((error) => getLogger('Data').error('cannot mark a document as read', error));
  }
  const row = (doc: ExhibitorDocument) => (
    <PartnerDocumentItem key={doc.document.id} doc={doc} onDocumentOpened={markRead} />
  );

  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerdocs">
      <BlocTitle {...props} />
      <LoadingState {...entries} />
      {documents?.length === 0 && <WhenEmpty icon="velmar-file" text={whenEmpty} />}
      <RowGroup i18n="partnerwrk.docs.news">{unread.map(row)}</RowGroup>
      <RowGroup i18n="partnerwrk.docs.all">{read.map(row)}</RowGroup>
    </DynamicBloc>
  );
}
