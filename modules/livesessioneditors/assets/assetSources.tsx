/*
 * Offers two inputs, a file chooser and a link form, which pass what they receive to their
 * callbacks and send nothing to the store themselves. The chosen file goes on unchecked, since
 * `accept` only filters what the browser's dialog suggests; the link goes on trimmed.
 */
import { type ChangeEvent, type FormEvent, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { TextField } from '../shared/editorFields.tsx';
import type { AssetType } from '../shared/editorProps.ts';
import { types } from './assetRules.ts';

/** The two ways to a file that is not in the store yet. */

interface UploadAreaProps {
  type: AssetType;
  isUploading: boolean;
  onFile(file: File | undefined): void;
}

export function UploadArea({ type, isUploading, onFile }: UploadAreaProps) {
  function choose({ target }: ChangeEvent<HTMLInputElement>) {
    // The list can be empty, so the callback has to accept undefined. The file is read before the
    // reset below, which empties the list.
    onFile(target.files?.[0]);
    // Otherwise choosing the same file again fires no event.
    target.value = '';
  }

  return (
    <div className="assetscatalog-upload">
      <label className="lightbtn">
        <input
          type="file"
          accept={types[type].map((extension) => `.${extension}`).join()}
          onChange={choose}
        />
        <i className="velmar-upload" aria-hidden="true" />
        <AppTextLabel i18n="eventassets.upload.choose" />
      </label>
      <AppTextLabel i18n="eventassets.or" />
      <AppTextLabel i18n="eventassets.upload.dragdrop" />
      {isUploading && <Loader component="span" />}
    </div>
  );
}

export function DirectUrlForm({ defaultUrl, onSubmit }: { defaultUrl: string; onSubmit(url: string): void }) {
  // Undefined until the user types, so the field follows a changing `defaultUrl`. Once typed, even
  // an empty text wins over it, because `??` replaces only null and undefined.
  const [typed, setTyped] = useState<string>();
  const url = typed ?? defaultUrl;

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load a new page.
    event.preventDefault();
    onSubmit(url.trim());
  }

  return (
    <>
      <AppTextLabel component="div" className="assetscatalog-or" i18n="eventassets.or" />
      <form className="assetscatalog-url" onSubmit={submit}>
        <TextField i18n="eventassets.copylink" placeholder="URL" value={url} onChange={setTyped} />
        <AppTextLabel component="button" className="lightbtn" i18n="actions.add" />
      </form>
    </>
  );
}
