/*
 * Edits a live section by section and saves it together with the second screen's access code. The
 * live and the code have a working copy each, and the open section reads from these and reports
 * its changes back to them. A save nests one copy's save in the other's, reads the stored values
 * again and puts the edits on top of them. The parent gets the outcome only after the server has
 * accepted the update.
 */
import './LiveEditor.css';
import { useState } from 'react';
import { delay } from '#app/helpers/async/delay.ts';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { EditJsonButton } from '#modules/livesessioneditors/shared/panel/EditJsonButton.tsx';
import { EditorPanel } from '#modules/livesessioneditors/shared/panel/EditorPanel.tsx';
import { NavPrompt } from '#modules/livesessioneditors/shared/panel/NavPrompt.tsx';
import { type Drafts, useWorkingCopy } from '#modules/livesessioneditors/shared/panel/useWorkingCopy.ts';
import type { PreviewContext } from '#modules/livesessioneditors/shared/preview/BehaviorStepDisplayPreview.tsx';
import type { PanelProps } from '../boardTypes.ts';
import { liveSections } from './liveSections.tsx';

export interface LiveEditorProps extends PanelProps, Omit<PreviewContext, 'languages'> {
  /** Undefined while it has not been read. */
  livesessionPassword: string | undefined;
  drafts: Drafts;
}

/** How long a save waits for the stored access code, in milliseconds. */
const passwordWait = 3000;

/**
 * Derived from the table, so a section added there can be selected without a change here.
 */
type SectionKey = keyof typeof liveSections;

/** Edits a working copy of the live's own settings and of the second screen's access code. */
export function LiveEditor({
  livesession,
  livesessionPassword,
  onUpdateLiveSession,
  attempt,
  drafts,
  ...context
}: LiveEditorProps) {
  const { datasource } = context;
  const live = useWorkingCopy(livesession, drafts, 'live');
  const password = useWorkingCopy(livesessionPassword, drafts, 'password');
  const [selected, setSelected] = useState<SectionKey>('livesessionsettings');
  const Section = liveSections[selected];

  /** Some speakers may not read it. The server stores what is sent, and "" removes the code. */
  const readPassword = () => {
    // No stored code gives "", while a failed read gives undefined, so that the save can tell the
    // two apart.
    const reading = datasource.getSecondScreenPwd().then((access) => access?.password ?? '');
    // The race lets a save go on when the answer is slow, and the catch keeps a refused read from
    // failing the whole save.
    return Promise.race([reading, delay(passwordWait)]).catch(() => undefined);
  };

  const save = () =>
    live.save((withEdits) =>
      password.save(async (withEditedPassword) => {
        // Both reads start together. If the live can't be read, the save fails here, before
        // anything is sent.
        const [latest, storedPassword] = await Promise.all([datasource.getLiveSession(), readPassword()]);
        const copy = withEdits(latest);
        // Without a stored code to start from, the one from the props is used, because sending ""
        // would remove the code.
        const code = withEditedPassword(storedPassword ?? livesessionPassword);
        // The second screen sends the visible text only.
        const secondScreenPwd = code && visibleText(code);
        // Gives undefined for a field that equals the value just read. With "Published" on both
        // sides, `status` goes out as undefined, which is why these fields must come after
        // `...copy`.
        const ifEdited = <Name extends keyof LiveSession>(name: Name) =>
          copy[name] === latest[name] ? undefined : copy[name];
        await datasource.updateLive({
          ...copy,
          title: ifEdited('title'),
          status: ifEdited('status'),
          secondScreenPwd,
        });
        // Passes on `copy`, which still has its title and status, and not the reduced object that
        // was sent.
        onUpdateLiveSession(copy, secondScreenPwd);
      }),
    );

  return (
    <EditorPanel<SectionKey>
      className="liveeditor"
      sections={Object.keys(liveSections) as SectionKey[]}
      selected={selected}
      onSelect={setSelected}
      canSave={live.isChanged || password.isChanged}
      onSave={() => attempt(save(), 'error updating live')}
      actions={
        <EditJsonButton label="Edit JSON" datasource={datasource} value={live.value} onChange={live.change} />
      }
    >
      <NavPrompt when={live.isChanged} />
      <Section
        {...context}
        livesession={live.value}
        onUpdateLive={(changes) => live.change({ ...live.value, ...changes })}
        checkpoint={live.checkpoint}
        password={password.value}
        onPasswordChange={password.change}
      />
    </EditorPanel>
  );
}
