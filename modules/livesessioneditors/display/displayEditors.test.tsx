// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { describe, expect, it, vi } from 'vitest';
import { click, fill, press, textsOf } from '#app/testing/interactions.ts';
import type {
  StepContentItem,
  StepDisplay,
  StepDisplayArea,
} from '#modules/livesession/shared/stepDocuments.ts';
import { findItemDef } from '../content/contentItems.ts';
import { UserAnswerEditor } from '../content/resultItemEditors.tsx';
import { clickAll, renderEditor } from '../fakeHost.tsx';
import { type ContentEditingProps, useContentEditing } from '../shared/preview/useContentEditing.ts';
import { stepKindCatalog } from '../shared/stepKindCatalog.ts';
import { BehaviorStepDisplayPreviewToolbar } from './BehaviorStepDisplayPreviewToolbar.tsx';
import { BehaviorStepDisplaySectionEditor } from './BehaviorStepDisplaySectionEditor.tsx';
import { openBlocEditor } from './BlocEditor.tsx';
import { defaultPreset } from './displayPresets.ts';
import { openSectionEditor } from './SectionEditor.tsx';

const context = { livesessionstep: { stepKind: 'Keywords' }, languages: ['en'] } as const;
/**
 * The types offered on the second screen of a Keywords step, split as the catalog has them. The
 * empty defaults satisfy the types if a list is absent.
 */
const { contents = [], background = [] } = stepKindCatalog.Keywords.secondScreenBehavior.display ?? {};

describe('the toolbar', () => {
  // The host holds the display, passes it to the toolbar and counts the reports it receives, so
  // the tests check what would be stored and how often.
  const renderToolbar = (initial: StepDisplay | null) =>
    renderEditor(initial, (stepdisplay, onDisplayUpdate, popovermgr) => (
      <BehaviorStepDisplayPreviewToolbar
        {...{ stepdisplay, onDisplayUpdate, popovermgr }}
        visualconfig={{ blocThemes: [{ id: 'dark', name: 'Night' }] }}
        editMode={false}
        onToggleEdit={() => {}}
        currentDisplay={defaultPreset}
        onUpdateDisplay={() => {}}
      />
    ));

  // The theme button carries the name of the current theme, so clicking Night opens the list. The
  // first visit ends with Escape and the second with a choice, which is why exactly one report is
  // expected.
  it('stores null for the default theme, and nothing when the list is dismissed', async () => {
    const host = await renderToolbar({ themeid: 'dark' });
    await clickAll('Night');
    await press('Escape');
    await clickAll('Night', 'Default theme');
    await expect.poll(() => host).toEqual({ value: { themeid: null }, reports: 1 });
  });

  // The gap stands for any field the layout editor does not know. It must survive a change of
  // type, but goes with the rest when the layout is cleared.
  it("keeps a layout's other fields, and stores null for one column", async () => {
    const layout = { type: 'split50', gap: 2 } as const;
    const host = await renderToolbar({ layout });
    await clickAll('Layout', '30% / 70%');
    expect(host.value).toEqual({ layout: { type: 'split30', gap: 2 } });
    await clickAll('Layout', 'One column');
    expect(host.value).toEqual({ layout: null });
  });

  // Both changes are made in one open dialog, starting from no display. If the second were merged
  // over the display from the time of opening, centerContent would be lost.
  it('keeps the advanced options on the current display', async () => {
    const host = await renderToolbar(null);
    await clickAll('Advanced');
    await click(screen.getByLabelText('Center the content'));
    await fill(screen.getByLabelText('Custom CSS class'), 'wide');
    expect(host.value).toEqual({ centerContent: true, customCSSClass: 'wide' });
  });
});

describe("an area's list", () => {
  // Contents and background types are allowed together here, so the picker offers both groups.
  const renderList = (initial: StepDisplayArea | null) =>
    renderEditor(initial, (section, onSectionUpdate, popovermgr) => (
      <BehaviorStepDisplaySectionEditor
        {...context}
        {...{ section, onSectionUpdate, popovermgr }}
        sectiondef={[...contents, ...background]}
        sectionkind="section"
      />
    ));

  // Starts without an area, so the first addition has to create the content list. The two settings
  // are made in the same modal and must both end up in config.
  it('adds, edits in a modal, moves and removes items', async () => {
    const host = await renderList(null);
    await clickAll('Add content', 'Free content');
    await clickAll('Add content', 'Word cloud');
    // The picker has closed by now, so this click hits the title of the new row and opens its
    // editor.
    await clickAll('Word cloud');
    await fill(screen.getByLabelText(/Min. text size/), '40');
    await fill(screen.getByLabelText(/Font/), 'Lato');
    await clickAll('Close', 'Move up');
    const cloud = { showAs: 'tagcloud', config: { minFontSize: '40', fontFamily: 'Lato' } };
    expect(host.value).toEqual({ content: [cloud, { html: {} }] });
    // After the move the free content is last, so removing the last row leaves the cloud.
    await click('.sectionitem:last-child .remove');
    expect(host.value).toEqual({ content: [cloud] });
  });

  // Choosing the empty mode must clear config as a whole, including src, and not merely its mode.
  it('drops all options of the bubbles with their mode', async () => {
    const host = await renderList({
      content: [{ showAs: 'bubbles', config: { mode: 'falling', src: 'x' } }],
    });
    await userEvent.selectOptions(screen.getByLabelText('Display mode'), '');
    expect(host.value).toEqual({ content: [{ showAs: 'bubbles', config: null }] });
  });

  // This item has no showAs, so the html field is all that tells its type. Emptying the text
  // removes the language but has to leave the empty record.
  it('keeps an emptied HTML item editable', async () => {
    const host = await renderList({ content: [{ html: { en: 'Hi' } }] });
    await clickAll('Free content');
    await fill(screen.getByRole('textbox'), '');
    await clickAll('Close');
    expect(host.value).toEqual({ content: [{ html: {} }] });
  });
});

describe('the bloc editor', () => {
  // Opens the editor on an item, by default with the component that the catalog gives for its
  // type.
  async function openOn(
    item: StepContentItem,
    isSecondScreen = false,
    component = findItemDef(contents, item)?.editor,
  ) {
    // The host's value begins as the word open, so that a dialog completed with null or undefined
    // can be told from one still waiting.
    const host = await renderEditor<unknown>('open', (_result, onChange, popovermgr) => (
      <button
        type="button"
        onClick={() =>
          openBlocEditor(popovermgr, { ...context, item, component, isSecondScreen }).then(onChange)
        }
      >
        Open
      </button>
    ));
    await clickAll('Open');
    return host;
  }

  // The changes are made on two different tabs, so Save also proves that the tabs share one
  // working copy. The second-screen flag is needed because the stretch option is shown only there.
  it.each([
    ['Save', { showAs: 'answers', stretch: true, itemStyle: { fontWeight: 'bold' } }],
    ['Cancel', { showAs: 'answers' }],
  ])('completes with the right item on %s', async (name, expected) => {
    const host = await openOn({ showAs: 'answers' }, true);
    await click(screen.getByLabelText('Fill the available space'));
    await click(screen.getByRole('tab', { name: 'Item style' }));
    await userEvent.selectOptions(screen.getByLabelText('font weight'), 'bold');
    await clickAll(name);
    await expect.poll(() => host.value).toEqual(expected);
  });

  // Each way of leaving is tried twice: No keeps the dialog with its text and leaves the host
  // without a result, Yes completes it. The close button gives null, while Escape ends the dialog
  // from outside the editor and gives undefined.
  it.each([
    ['its close button', () => clickAll('Close'), null],
    ['Escape', () => press('Escape'), undefined],
  ])('asks before %s loses what was typed just before', async (_way, leave, expected) => {
    const host = await openOn({ html: { en: 'Hi' } });
    await fill('.bloceditor textarea', 'Welcome');
    await leave();
    await clickAll('No');
    expect(screen.getByDisplayValue('Welcome')).toBeTruthy();
    expect(host.value).toBe('open');
    await leave();
    await clickAll('Yes');
    await expect.poll(() => host.value).toBe(expected);
  });

  // Without a component there is no item style tab and the style groups fall back to the margin.
  // The stretch option is absent too, as this is not the second screen.
  it('offers only the margin for a type without an editor', async () => {
    await openOn({ showAs: 'useranswer' });
    expect(textsOf('[role=tab], .propertyeditor-label, .editor-check')).toEqual([
      'Content',
      'Advanced',
      'margin',
    ]);
  });

  // The component passed in replaces the lookup by type and brings its own style groups, which
  // leave out text align.
  it("offers the groups of a host's own editor", async () => {
    const host = await openOn({ showAs: 'useranswer' }, false, UserAnswerEditor);
    await click(screen.getByRole('tab', { name: 'Item style' }));
    expect(screen.queryByRole('group', { name: 'text align' })).toBeNull();
    await clickAll('text color', 'Transparent', 'Save');
    // The first Save confirmed the colour; this one completes the bloc editor.
    await clickAll('Save');
    await expect
      .poll(() => host.value)
      .toEqual({ showAs: 'useranswer', itemStyle: { color: 'transparent' } });
  });
});

// Merging can overwrite a field but not remove one. If Cancel returned the original area without a
// style, the padding reported meanwhile would stay; the explicit null replaces it.
it("undoes an area's first style on Cancel, for a host that merges what comes back", async () => {
  let area: StepDisplayArea = { content: [] };
  // Used for both the intermediate reports and the final result. Spreading null adds nothing, so a
  // closed popover leaves the area as it is.
  function merge(changed?: StepDisplayArea | null) {
    area = { ...area, ...changed };
  }
  await renderEditor(null, (_value, _onChange, popovermgr) => (
    <button
      type="button"
      onClick={() => openSectionEditor(popovermgr, null, { item: area, onChange: merge }).then(merge)}
    >
      Open
    </button>
  ));
  await clickAll('Open');
  await fill(screen.getByLabelText('Top'), '1em');
  expect(area.style).toEqual({ paddingTop: '1em' });
  await clickAll('Cancel');
  await expect.poll(() => area.style).toBeNull();
});

/**
 * The editing function comes from a hook, which can only be called inside a component, hence this
 * small button that opens the header's style editor.
 */
function HeaderStyleButton(props: ContentEditingProps) {
  const edit = useContentEditing(props);
  return (
    <button
      type="button"
      onClick={(event) => edit(event, event.currentTarget, 'editsection', null, null, 'display', 'header')}
    >
      Open
    </button>
  );
}

// Closing completes with null, which must not be taken for a cancel: the reported style stays
// under header, and the undo function that checkpoint returned is not called.
it("keeps an area's first style when its popover is closed", async () => {
  const undo = vi.fn();
  const host = await renderEditor<StepDisplay>({}, (stepdisplay, onDisplayUpdate, popovermgr) => (
    <HeaderStyleButton
      {...context}
      {...{ stepdisplay, onDisplayUpdate, popovermgr }}
      stepdisplaydef={{ contents }}
      checkpoint={() => undo}
    />
  ));
  await clickAll('Open');
  await fill(screen.getByLabelText('Top'), '1em');
  await clickAll('Close');
  expect(host.value).toEqual({ header: { style: { paddingTop: '1em' } } });
  expect(undo).not.toHaveBeenCalled();
});
