/*
 * Renders a form field that holds one file. A picked file goes through `useFileUpload`; once it is
 * stored, its details go into a module-level map and its blob name is reported as the field's new
 * value. On a later render the map tells which kind of value the field has: a blob name found
 * there is opened through the upload's token, anything else as a stored file record. The form owns
 * the value, so removing a file only reports null, and the effect on the emptied field then clears
 * the upload's state.
 */
import { type ChangeEvent, useEffect, useEffectEvent, useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { classNames } from '#app/helpers/classNames.ts';
import type { ControlAria } from '../editors/DynamicFieldWrapper.tsx';
import { isLocked } from '../editors/editorProps.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { isPaused, isRunning, type UploadedFile } from './FileUpload.ts';
import { asyncFileDownload, fileDownload, uploadedFileUrl } from './fileDownload.ts';
import type { FileFieldValue, IFileInputManager } from './fileInputTypes.ts';
import { useFileUpload } from './useFileUpload.ts';

/** By blob name, which is all that a field holds of a new file. They outlive the editor, as in a paged form. */
const uploadedFiles = new Map<unknown, UploadedFile>();

export interface SingleFileEditorProps extends FieldEditorProps {
  /**
   * Required here, though optional for editors in general, because both uploading and opening go
   * through it.
   */
  fileinputmanager: IFileInputManager;
  /** The id of the input. */
  labelKey: string;
  aria: ControlAria;
}

/** Picks, uploads, opens and removes one file. */
export function SingleFileEditor(props: SingleFileEditorProps) {
  const { entityFieldFormTemplate, entityFieldValue: value, entityName, fileinputmanager, labelKey } = props;
  const { key, mimeTypes } = entityFieldFormTemplate;
  const { translate } = useI18nResource();
  // The map is filled before the change is reported, so the render that the new value causes
  // already finds the file's name and type.
  const { upload, state, progress, start, reset } = useFileUpload((file) => {
    uploadedFiles.set(file.access.blobName, file);
    props.onChange(key, file.access.blobName);
  });
  const uploaded = uploadedFiles.get(value);
  // A blob name that the map does not know, as after a page reload, leaves `{}` here, and the
  // button falls back to the `noname` text.
  const stored: FileFieldValue = typeof value === 'object' && value ? value : {};
  const hasFile = Boolean(value);
  const pending = isRunning(state);
  const locked = isLocked(props);

  // `reset` is a new function on each render. As a dependency it would run the effect below during
  // a first upload, while the field is still empty, and stop that upload.
  const onEmptied = useEffectEvent(reset);
  useEffect(() => {
    if (!hasFile) onEmptied();
  }, [hasFile]);

  // The input is disabled during an upload and the buttons come and go, so the focus is handed on.
  const root = useRef<HTMLDivElement>(null);
  // Stays true when the focused control vanishes or is disabled, which is how the effect knows
  // that the focus was lost rather than moved.
  const hadFocus = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: these decide which controls exist
  useEffect(() => {
    const { activeElement, body } = document;
    // Focus that the user has meanwhile put on another working control is left alone.
    if (!hadFocus.current || (activeElement !== body && !activeElement?.matches(':disabled'))) return;
    // The first match in document order wins, not the first selector. During an upload the input
    // is disabled, so pause or resume is found; afterwards it is the input. In a locked field
    // nothing may match.
    root.current
      ?.querySelector<HTMLElement>('.pause, .resume, input:enabled')
      ?.focus({ preventScroll: true });
  }, [pending, hasFile]);

  function pick({ target }: ChangeEvent<HTMLInputElement>) {
    const file = target.files?.[0];
    if (!file) return;
    // The promise settles only after the blob name was reported or the upload ended without one,
    // so the form counts as computing until its value is up to date.
    const work = start(file, { field: key, entity: entityName }, fileinputmanager);
    props.onComputing?.(key, work);
    // Otherwise picking the same file again, as after a failure, would raise no change event.
    target.value = '';
  }

  function open() {
    const entityId = String(props.entityValue?.id ?? '');
    // The URL's promise is passed on without awaiting it, because a window for viewing must be
    // opened while the click is still being handled.
    const opening = uploaded
      ? asyncFileDownload(uploaded.request.type, uploadedFileUrl(fileinputmanager, uploaded))
      : fileDownload(
          fileinputmanager,
          entityName ?? '',
          key,
          entityId,
          stored,
          props.fieldTemplate?.isPublicFile,
        );
    // The download functions have already logged the error and rethrown it, so only the user
    // remains to be told.
    opening.catch(() => renderToast(translate('filefieldeditor.open.error'), 'error'));
  }

  // `name` is both the end of the text key and a CSS class. The focus effect looks for the classes
  // `pause` and `resume`, so renaming those actions affects it too.
  const action = (name: string, icon: string, onClick: () => void) => {
    const label = translate(`filefieldeditor.${name}`);
    return (
      <button type="button" className={`iconbtn ${name}`} title={label} aria-label={label} onClick={onClick}>
        <i className={icon} aria-hidden="true" />
      </button>
    );
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only observes the focus of its controls
    <div
      ref={root}
      className={classNames('filefieldeditor-content singlefile', state?.endsWith('error') && 'failed')}
      onFocus={() => {
        hadFocus.current = true;
      }}
      onBlur={({ relatedTarget }) => {
        // `relatedTarget` is the element that receives the focus. It is null when the focus goes
        // nowhere, as when a button is removed, and the flag is then kept.
        if (relatedTarget) hadFocus.current = false;
      }}
    >
      <label className="filefieldeditor-label bloc-lightborder" htmlFor={labelKey}>
        <i className="velmar-mailattachment" aria-hidden="true" />
        <span role="status">
          {state && <AppTextLabel className="message" i18n={`filefieldeditor.upload.${state}`} />}
          {!state && !hasFile && <AppTextLabel className="remark" i18n="filefieldeditor.empty" />}
        </span>
        {progress > 0 && (
          <span
            className="progress"
            role="progressbar"
            aria-label={translate('filefieldeditor.progress')}
            aria-valuenow={Math.floor(progress)}
          >
            <span className="thumb" style={{ translate: `${progress - 100}%` }} />
          </span>
        )}
      </label>
      <input
        {...props.aria}
        type="file"
        id={labelKey}
        name={key}
        accept={Array.isArray(mimeTypes) ? mimeTypes.join(', ') : mimeTypes}
        disabled={locked || pending}
        onChange={pick}
      />
      {hasFile && (
        <button type="button" className="file plainbtn" onClick={open}>
          {uploaded?.request.name || stored.name || translate('filefieldeditor.noname')}
        </button>
      )}
      <div className="actions">
        {hasFile &&
          !locked &&
          !pending &&
          action('remove', 'velmar-delete-thin', () => props.onChange(key, null))}
        {pending && action('stop', 'velmar-player-stop', () => upload?.stop())}
        {pending &&
          (isPaused(state)
            ? action('resume', 'velmar-player-play', () => upload?.resume())
            : action('pause', 'velmar-pause-button', () => upload?.pause()))}
      </div>
    </div>
  );
}
