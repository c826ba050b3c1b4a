// @vitest-environment jsdom
import { cleanup, screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { useState } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { FieldEditorProps } from '../formTypes.ts';
import { FileFieldEditor } from './FileFieldEditor.tsx';
import { fakeFileManager } from './fakeFileManager.ts';
import { putBlob } from './putBlob.ts';

// Vitest moves this above the imports, so the editor gets the mocked `putBlob` too and no test
// sends a request.
vi.mock('./putBlob.ts');
// jsdom computes no layout, so the size is left undefined.
vi.mock('#app/components/layout/useElementSize.ts', () => ({ useElementSize: () => [] }));
// Resetting also removes the endless promise that a test below sets. `void` matters because a mock
// is a function, and Vitest would call a function returned from `beforeEach` as the cleanup.
beforeEach(() => void vi.mocked(putBlob).mockReset().mockResolvedValue());

/**
 * Stands in for the form by giving each change back as the value. Without it, the uploaded file
 * would never become the field's value and couldn't be removed.
 */
function Host(props: FieldEditorProps) {
  const [value, setValue] = useState(props.entityFieldValue);
  function change(key: string, changed: unknown) {
    props.onChange(key, changed);
    setValue(changed);
  }
  return <FileFieldEditor {...props} entityFieldValue={value} onChange={change} />;
}

async function renderEditor(props: Partial<FieldEditorProps> = {}) {
  const handlers = { onChange: vi.fn(), onComputing: vi.fn<(key: string, work: Promise<unknown>) => void>() };
  const field = { key: 'cv', labels: { en: 'CV' } };
  await renderInApp(
    <Host entityFieldFormTemplate={field} fileinputmanager={fakeFileManager()} {...handlers} {...props} />,
  );
  return handlers;
}

const input = () => document.querySelector<HTMLInputElement>('input')!;
/**
 * The tags in the name show whether it is rendered as text: the button must be found under the
 * name with its tags.
 */
const cv = new File(['text'], '<b>cv</b>.pdf', { type: 'application/pdf' });

it('uploads and removes a file outside a form', async () => {
  const { onChange, onComputing } = await renderEditor();
  await userEvent.upload(input(), cv);
  await screen.findByRole('button', { name: '<b>cv</b>.pdf' });
  // Waits for the work handed to `onComputing`, so that the upload is over before the file is
  // removed.
  await onComputing.mock.lastCall?.[1];
  await userEvent.click(screen.getByRole('button', { name: 'Remove the file' }));
  expect(onChange.mock.calls).toEqual([
    ['cv', 'blob1'],
    ['cv', null],
  ]);
  expect(screen.getByRole('status').textContent).toBe('click to pick a file');
});

it('stops its upload when it is unmounted, so that the form stops computing', async () => {
  // This promise never settles, which keeps the upload running until the editor is unmounted.
  vi.mocked(putBlob).mockReturnValue(new Promise(() => {}));
  const { onChange, onComputing } = await renderEditor();
  await userEvent.upload(input(), cv);
  cleanup();
  // A stopped upload rejects without a reason, which tells it from a failed one.
  await expect(onComputing.mock.lastCall?.[1]).rejects.toBeUndefined();
  expect(onChange).not.toHaveBeenCalled();
});

it('reports the changed languages only, and shows all of them even after a remount', async () => {
  const localizable = {
    fieldTemplate: { key: 'cv', type: 'file', isLocalizable: true },
    languages: ['fr', 'en', 'de'],
  };
  const { onChange } = await renderEditor({
    ...localizable,
    entityFieldValue: { fr: { name: 'fr.pdf' }, en: { name: 'en.pdf' }, de: 'unsaved-blob' },
  });
  // Only the first input, the French one, gets a file. The report has its new blob and the German
  // blob name, which is a change not yet saved. The English record came from the server and is
  // left out, though its button stays.
  await userEvent.upload(input(), cv);
  await screen.findByText('Upload completed!');
  expect(onChange.mock.calls).toEqual([['cv', { fr: 'blob1', de: 'unsaved-blob' }]]);
  expect(screen.getByRole('button', { name: 'en.pdf' })).toBeDefined();

  cleanup();
  // The reported object itself must be passed back, because the editor finds the files of all
  // languages by its identity. A copy would lose 'en.pdf'.
  await renderEditor({ ...localizable, entityFieldValue: onChange.mock.lastCall?.[1] });
  expect(screen.getByRole('button', { name: 'en.pdf' })).toBeDefined();
});

it('only opens the file of a read-only field', async () => {
  await renderEditor({ forceReadOnly: true, entityFieldValue: { name: 'cv.pdf' } });
  // The name is the only button, so there is none to remove the file.
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual(['cv.pdf']);
  expect(input().disabled).toBe(true);
});
