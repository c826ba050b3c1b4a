/*
 * Shows where the open folder lies as a trail of buttons, and lets the user add a folder through a
 * small prompt. The trail is rebuilt from the folder path on each render, so the bar keeps no
 * state of its own; the prompt holds just the name being typed. Opening and adding are left to the
 * caller through onOpen and onAdd.
 */
import { type FormEvent, type MouseEvent, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { toUrlSlug } from '#app/helpers/texts/text.ts';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { TextField } from '../shared/editorFields.tsx';
import type { AssetType } from '../shared/editorProps.ts';
import { folderLabel, folderTrail } from './assetRules.ts';

function AddFolderPrompt({ onCompleted }: DismissProps<string>) {
  // Each change passes through toUrlSlug before it is stored, so the field shows the slug itself
  // and submit can hand it over as it is.
  const [name, setName] = useState('');

  function submit(event: FormEvent) {
    // Keeps the browser from submitting the form itself, which would reload the page.
    event.preventDefault();
    onCompleted(name);
  }

  return (
    <form className="addfolderprompt" onSubmit={submit}>
      <TextField i18n="eventassets.addfolder" value={name} onChange={(text) => setName(toUrlSlug(text))} />
      <AppTextLabel component="button" i18n="actions.add" />
    </form>
  );
}

interface FolderBarProps {
  popovermgr: PopoverManagerHandle;
  type: AssetType;
  folder: string;
  onOpen(path: string): void;
  onAdd(name: string): void;
}

export function FolderBar({ popovermgr, type, folder, onOpen, onAdd }: FolderBarProps) {
  const { translate } = useI18nResource();
  // The first entry stands for the root. The last one is the current place and is shown in bold
  // without a button: of three entries, the first two can be clicked.
  const trail = [
    { label: translate(`eventassets.title.files.${type}`), path: '' },
    ...folderTrail(folder).map(({ name, path }) => ({ label: folderLabel(name), path })),
  ];

  async function add({ currentTarget }: MouseEvent) {
    const name = await popovermgr.popoverPortal(currentTarget, AddFolderPrompt, {}, 'promptfoldepopover');
    // A missing or empty name adds nothing.
    if (name) onAdd(name);
  }

  return (
    <div className="folderbar">
      {trail.slice(0, -1).map(({ label, path }) => (
        <span key={path}>
          <button type="button" className="plainbtn" onClick={() => onOpen(path)}>
            {label}
          </button>
          {' > '}
        </span>
      ))}
      <b>{trail.at(-1)?.label}</b>
      <button type="button" className="folderbar-add plainbtn" aria-haspopup="dialog" onClick={add}>
        + {translate('eventassets.addfolder')}
      </button>
    </div>
  );
}
