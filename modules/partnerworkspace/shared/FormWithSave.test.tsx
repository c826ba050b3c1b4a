// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { entry, field } from '#app/forms/fakeForm.tsx';
import type { FieldEditorProps } from '#app/forms/formTypes.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { FormWithSave } from './FormWithSave.tsx';

// Replaces the toast with a mock, so its calls can be counted and no real one is rendered.
vi.mock('#app/components/overlays/renderToast.ts');

/**
 * Assigned within the test, because `Upload` reads it at the moment of the click.
 */
let upload: ReturnType<typeof withResolvers<void>>;

/**
 * A minimal file editor that reports a pending promise for `cv`; the form counts as computing
 * until that promise settles.
 */
const Upload = ({ onComputing }: FieldEditorProps) => (
  <button type="button" onClick={() => onComputing?.('cv', upload.promise)}>
    Upload
  </button>
);

const press = (name: string) => click(screen.getByRole('button', { name }));

it('saves only a valid form without a running upload, and leaving does not ask afterwards', async () => {
  upload = withResolvers<void>();
  const onValidate = vi.fn(async () => {});
  const { history } = await renderInApp(
    <FormWithSave
      entityName="Person"
      entityTemplate={{ fields: [field('name', 'text', { isMandatory: true }), field('cv', 'file')] }}
      formTemplate={{ groups: [{ fields: [entry('name'), entry('cv')] }] }}
      initialValue={{}}
      defaultValues={{}}
      customFormComponent={{ cv: Upload }}
      onValidate={onValidate}
    />,
  );
  // Refused because the mandatory name is empty. The second press of Save has a valid name but is
  // refused because of the running upload.
  await press('Save');
  await fill(screen.getByLabelText(/^name/), 'Ada{Tab}');
  await press('Upload');
  await press('Save');
  expect(onValidate).not.toHaveBeenCalled();
  // Save was refused twice but only one toast appears: the missing name does not cause one.
  expect(renderToast).toHaveBeenCalledExactlyOnceWith('Upload in progress...');

  await act(async () => upload.resolve());
  await press('Save');
  // The form started empty, so the whole value and the patch hold the same single field.
  expect(onValidate).toHaveBeenCalledExactlyOnceWith({ name: 'Ada' }, { name: 'Ada' }, expect.any(Function));
  // After the save the reported value equals the saved one, so the form has no unsaved changes and
  // the navigation goes through.
  act(() => history.push('/demo/elsewhere'));
  expect(history.location.pathname).toBe('/demo/elsewhere');
});

// The `Popover` provides the context by which the form knows that it is in a modal; without it the
// section would never become inert.
it('takes no more input in a modal while the save is pending that closes it', async () => {
  const response = withResolvers<void>();
  await renderInApp(
    <Popover show>
      <FormWithSave
        entityName="Person"
        entityTemplate={{ fields: [field('name')] }}
        formTemplate={{ groups: [{ fields: [entry('name')] }] }}
        initialValue={{}}
        defaultValues={{}}
        onValidate={() => response.promise}
      />
    </Popover>,
  );
  const input = await screen.findByLabelText('name');
  await press('Save');
  expect(input.closest('[inert]')).not.toBeNull();
  // A failed save leaves the modal open, so the user must be able to type again.
  await act(async () => response.reject(new Error('no network')));
  expect(input.closest('[inert]')).toBeNull();
});
