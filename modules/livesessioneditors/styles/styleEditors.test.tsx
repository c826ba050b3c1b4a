// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { describe, expect, it } from 'vitest';
import { fill, press } from '#app/testing/interactions.ts';
import { clickAll, openPopover, renderEditor } from '../fakeHost.tsx';
import type { StyleGroup } from '../shared/editorProps.ts';
import { EditorWrapper, StyleEditorPanel } from '../shared/styleEditors.ts';

/**
 * This helper and the two below return a function because the table of cases is built before any
 * panel is on screen. The lookup must wait until the test calls it.
 */
const choose = (label: string, value: string) => () =>
  userEvent.selectOptions(screen.getByLabelText(label), value);
const type = (role: string, name: string, text: string) => () => fill(screen.getByRole(role, { name }), text);
const clicks =
  (...names: (string | RegExp)[]) =>
  () =>
    clickAll(...names);

/**
 * Switches on a single group, so that a label such as "text size", which two groups share, finds
 * the controls of one editor.
 */
const renderPanel = (group: StyleGroup, initial: object, readOnly = false) =>
  renderEditor(initial, (style, onChange) => (
    <StyleEditorPanel
      style={style}
      edited={{ [group]: true }}
      palette={['#3366CC']}
      readOnly={readOnly}
      onChange={onChange}
    />
  ));

/**
 * Can be shared between the cases, since the panel copies the style and merges into new objects.
 */
const red = { border: '1px solid #ff0000' };

// A row holds the group, the initial style, the action and the complete style expected after it.
// Nulls and empty texts are listed because toEqual tells them from absent keys. The percentages
// show the limits at work: 150 becomes "1.5em", while 0 is raised to 10 and becomes "0.1em".
it.each<[StyleGroup, object, () => Promise<unknown>, object]>([
  ['fontWeight', { fontWeight: 'bold' }, choose('font weight', 'undefined'), { fontWeight: 'undefined' }],
  ['fontStyle', { fontStyle: 'italic' }, choose('font style', ''), { fontStyle: null }],
  ['textSize', { fontSize: '12pt' }, type('spinbutton', 'text size', ''), { fontSize: 'pt' }],
  ['textSizePercent', {}, type('spinbutton', 'text size', '150'), { fontSize: '1.5em' }],
  ['textSizePercent', {}, type('spinbutton', 'text size', '0'), { fontSize: '0.1em' }],
  ['textAlign', { color: 'red' }, clicks('Center'), { color: 'red', textAlign: 'center' }],
  ['border', {}, choose('border', 'true'), { border: '1px solid #000000' }],
  ['border', red, choose('border', 'none'), { border: 'none', borderRadius: '0' }],
  ['border', red, choose('border', ''), { border: null, borderRadius: null }],
  ['border', red, type('spinbutton', 'size', '3'), { border: '3px solid #ff0000' }],
  [
    'border',
    { ...red, borderRadius: '3px' },
    type('textbox', 'radius', '0.5em'),
    { ...red, borderRadius: '0.5em' },
  ],
  ['margin', {}, type('textbox', 'Left', '2em'), { marginLeft: '2em' }],
  ['dimension', {}, type('textbox', 'max. width', '50%'), { maxWidth: '50%' }],
  ['color', {}, clicks('text color', '#3366CC', 'Save'), { color: '#3366cc' }],
  ['color', { color: '#123456' }, clicks(/text color/, 'Clear', 'Save'), { color: '' }],
  ['loader', {}, clicks('loader color', 'Transparent', 'Save'), { color: 'transparent' }],
  [
    'backgroundColor',
    {},
    clicks('background color', '#3366CC', 'Save'),
    { backgroundColor: 'rgba(51,102,204, 1)' },
  ],
])('edits %s in %j (case %#)', async (group, initial, act, expected) => {
  const host = await renderPanel(group, initial);
  await act();
  expect(host.value).toEqual(expected);
});

// In floating point 1.1 * 100 is slightly more than 110, so the field would show a long fraction
// if the editor did not round.
it('shows a size in em as a whole percentage', async () => {
  await renderPanel('textSizePercent', { fontSize: '1.1em' });
  expect(screen.getByRole<HTMLInputElement>('spinbutton').value).toBe('110');
});

describe('the colour picker', () => {
  // A hex code carries no opacity, so the 0.5 has to come from the colour before it. The hex pairs
  // 33, 66 and cc are 51, 102 and 204.
  it('keeps the opacity of a colour whose hex code is typed', async () => {
    const host = await renderPanel('backgroundColor', { backgroundColor: 'rgba(0,0,0, 0.5)' });
    await clickAll(/background color/);
    await fill(screen.getByRole('textbox', { name: 'Color' }), '#3366cc');
    await clickAll('Save');
    expect(host.value).toEqual({ backgroundColor: 'rgba(51,102,204, 0.5)' });
  });

  // After Escape the picker must start again from #123456. Had it kept "transparent", the second
  // Save would report a change and the count would no longer be 0.
  it('forgets a colour that was not saved', async () => {
    const host = await renderPanel('color', { color: '#123456' });
    await clickAll(/text color/, 'Transparent');
    await press('Escape');
    expect(host.reports).toBe(0);
    await clickAll(/text color/, 'Save');
    expect(host.reports).toBe(0);
  });

  it('does not open when read-only', async () => {
    await renderPanel('color', {}, true);
    await clickAll('text color');
    expect(openPopover()).toBeUndefined();
  });
});

// Covers the whole path from the frame through the popover to the panel of one state, starting
// from a null style.
it("edits one state of a button's style from a hover frame", async () => {
  const host = await renderEditor<object | null>(null, (style, onChange, popovermgr) => (
    <EditorWrapper editor="button" editable={{ fontWeight: true }} {...{ style, onChange, popovermgr }} />
  ));
  await clickAll('Edit', 'Hover');
  await choose('font weight', 'bold')();
  // The choice has changed only the popover's working style so far; the host hears of it on Apply.
  expect(host.reports).toBe(0);
  await clickAll('Apply');
  // Polls because the wrapper calls onChange only after the popover's promise has resolved.
  await expect.poll(() => host.value).toEqual({ hover: { fontWeight: 'bold' } });
  await clickAll('Edit', 'Cancel');
  // Cancel gives back the same style object, which the wrapper does not report, so the count stays
  // at 1.
  expect(host.reports).toBe(1);
});
