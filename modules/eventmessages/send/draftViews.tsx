/*
 * Renders one message draft as three parts that can be placed apart from each other: the input
 * fields, the notice about what was sent, and the send button. None of them holds the draft. They
 * read the MessageDraft they are given and change it through its functions, so a parent must hand
 * the same draft to all three. Typing and choosing a picture go through the fields, the button
 * calls send, and the notice shows the resulting status and lets a refused text be taken back.
 */
import './draftViews.css';
import '../texts/register.ts';
import { useId } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { RefusedTexts } from '#app/data/queue/RefusedTexts.tsx';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { FileFieldEditor } from '#app/forms/files/FileFieldEditor.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { CharacterCounterInput } from './CharacterCounterInput.tsx';
import type { MessageDraft } from './useMessageDraft.ts';

/** The pieces of the message form, which the modal and the send bloc arrange differently. */

interface DraftFieldsProps {
  draft: MessageDraft;
  maxLength: number | undefined;
  allowSendPicture: boolean | undefined;
}

/**
 * The leave guard is on while there is something to lose: text that is more than blanks, a
 * picture, or a running upload. Three spaces alone do not switch it on.
 */
export function DraftFields({ draft, maxLength, allowSendPicture }: DraftFieldsProps) {
  const { translate } = useI18nResource();
  return (
    <div className="eventmessagefields">
      <LeaveGuard when={draft.text.trim() !== '' || Boolean(draft.picture) || draft.isUploading} />
      <CharacterCounterInput
        component="textarea"
        aria-label={translate('eventmessage.text')}
        value={draft.text}
        maxLength={maxLength}
        onChange={({ target }) => draft.type(target.value)}
      />
      {allowSendPicture && <PictureField draft={draft} />}
    </div>
  );
}

const pictureField = { type: 'Picture', key: 'picture', mimeTypes: ['image/*'] };

function PictureField({ draft }: { draft: MessageDraft }) {
  const { requestManagers, detail } = useAppSelector(({ event }) => event);
  const { i18n } = useI18nResource();
  const formId = useId();
  // The file input manager is built from the request managers, so without them there is no picture
  // field. The check stands after the hooks, which must run in the same order at each render.
  if (!requestManagers) return null;
  return (
    <div className="entityfield type-image">
      <FileFieldEditor
        entityFormId={formId}
        entityName="EventMessage"
        entityFieldFormTemplate={{ ...pictureField, labels: 'eventmessage.picture' }}
        entityFieldValue={draft.picture}
        displayLanguage={i18n.currentLanguageCode ?? undefined}
        languages={detail?.configuration?.global?.supportedLanguages}
        fileinputmanager={eventFileInputManager(requestManagers)}
        isValid
        onChange={(_key, picture) => draft.setPicture(picture)}
        onComputing={(_key, upload) => draft.trackUpload(upload)}
      />
    </div>
  );
}

interface DraftNoticeProps {
  draft: MessageDraft;
  sentText: LanguageBag | undefined;
  errorText: LanguageBag | undefined;
}

/** What became of the messages that were sent. */
export function DraftNotice({ draft, sentText, errorText }: DraftNoticeProps) {
  const { status, refused, takeBack } = draft;
  // Each status but 'sent' picks the error text. That is harmless while writing or sending,
  // because the paragraph is rendered for 'sent' and 'failed' alone.
  const [text, textKey] =
    status === 'sent'
      ? [sentText, 'sendeventmessage.messagesent']
      : [errorText, 'sendeventmessage.erroroccured'];
  // The status element stays mounted while empty, because screen readers announce changes inside a
  // live region that is already there.
  return (
    <>
      <div className="eventmessagenotice" role="status">
        {(status === 'sent' || status === 'failed') && (
          <DynLabel component="p" className={`info ${status}`} i18n={text} textKey={textKey} />
        )}
      </div>
      <RefusedTexts messages={refused} textOf={({ payload }) => payload.message} onTakeBack={takeBack} />
    </>
  );
}

export function SendButton({ draft, label }: { draft: MessageDraft; label: LanguageBag | undefined }) {
  // send itself checks only for a send that is still running. Blank text and unfinished uploads
  // are held back here, through canSend.
  return (
    <button type="button" disabled={!draft.canSend} onClick={draft.send}>
      <DynLabel i18n={label} textKey="sendeventmessage.button.title" />
    </button>
  );
}
