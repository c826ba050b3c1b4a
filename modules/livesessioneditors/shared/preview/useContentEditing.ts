import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import type { EditAction, OnEditContent } from '#modules/livesession/shared/display/displayTypes.ts';
import type {
  AreaName,
  StepContentItem,
  StepDisplay,
  StepDisplayArea,
} from '#modules/livesession/shared/stepDocuments.ts';
import { editContent, findItemDef, newContentItem } from '../../content/contentItems.ts';
import { useLatest } from '../../controls/useLatest.ts';
import { type BlocEditorProps, openBlocEditor, openBlocStyleEditor } from '../../display/BlocEditor.tsx';
import { openSectionEditor } from '../../display/SectionEditor.tsx';
import { addBlocPicker } from '../../display/SectionItemPicker.tsx';
import type { ContentEditorContext, StepDisplayDef } from '../editorProps.ts';
import { moveItem, removeItem } from '../listEdits.ts';
import type { Checkpoint } from '../panel/useWorkingCopy.ts';

export interface ContentEditingProps extends ContentEditorContext {
  popovermgr: PopoverManagerHandle;
  colorpalette?: readonly string[] | null;
  stepdisplay: StepDisplay | null | undefined;
  stepdisplaydef: StepDisplayDef;
  onDisplayUpdate(display: StepDisplay): void;
  /** Lets Cancel leave nothing to save, although the popover has shown its changes in the preview. */
  checkpoint?: Checkpoint;
}

/** The actions on one area. Editors stay open for a while, so every change starts from the latest display. */
function areaActions(latest: () => ContentEditingProps, name: AreaName, control: HTMLElement) {
  const { popovermgr, livesessionstep, languages, isSecondScreen, assetsdatasource, colorpalette } = latest();
  const { contents } = latest().stepdisplaydef;
  const area = () => latest().stepdisplay?.[name];
  const positionOf = (item: StepContentItem) => area()?.content?.indexOf(item) ?? -1;
  // Anchored to what it restyles, a popover opens beside it instead of hiding it.
  const styled = control.closest('.step-item, .step-area');

  /** The focus would otherwise leave with the item, or stay on another one of its type. */
  function focusOnceRendered(selector: string) {
    const areaElement = control.closest('.step-area');
    requestAnimationFrame(() => areaElement?.querySelector<HTMLElement>(selector)?.focus());
  }

  function patchArea(patch: StepDisplayArea | null | undefined) {
    const { stepdisplay, onDisplayUpdate } = latest();
    if (patch) onDisplayUpdate({ ...stepdisplay, [name]: { ...area(), ...patch } });
  }
  const changeContent = (edit: Parameters<typeof editContent>[1]) => patchArea(editContent(area(), edit));

  // The item is found again by position: a reload of the live may replace its record while the editor is open.
  async function editItem(
    item: StepContentItem,
    position: number,
    open: (
      props: BlocEditorProps,
      apply: (item: StepContentItem) => void,
    ) => Promise<StepContentItem | null | undefined>,
  ) {
    const def = findItemDef(contents, item);
    if (!def) return;
    const apply = (changed: StepContentItem) =>
      changeContent((content) => content.map((other, index) => (index === position ? changed : other)));
    const context = { livesessionstep, languages, isSecondScreen, assetsdatasource, colorpalette };
    const undo = latest().checkpoint?.();
    const result = await open({ ...context, item, component: def.inline ?? def.editor }, apply);
    if (!result) return;
    if (undo && isSameValue(result, item)) undo();
    else apply(result);
  }

  async function editArea() {
    const item = area();
    const undo = latest().checkpoint?.();
    const result = await openSectionEditor(popovermgr, styled, { item, colorpalette, onChange: patchArea });
    if (result && undo && isSameValue(result, item ?? {})) undo();
    else patchArea(result);
  }
  const inModal = (props: BlocEditorProps) => openBlocEditor(popovermgr, props);

  const move = (action: EditAction, offset: number) => (item: StepContentItem) => {
    const position = positionOf(item) + offset;
    if (!area()?.content?.[position]) return;
    changeContent((content) => moveItem(content, item, position));
    focusOnceRendered(`.step-item:nth-child(${position + 1}) .action-${action}`);
  };

  return {
    edit: (item) => editItem(item, positionOf(item), inModal),
    editstyle: (item) =>
      editItem(item, positionOf(item), (props, onChange) =>
        openBlocStyleEditor(popovermgr, styled, { ...props, onChange }),
      ),
    delete(item) {
      changeContent((content) => removeItem(content, item));
      focusOnceRendered('.action-add');
    },
    moveup: move('moveup', -1),
    movedown: move('movedown', 1),
    editsection: editArea,
    async add() {
      const def = await addBlocPicker(popovermgr, control, { sectiondef: contents, livesessionstep });
      if (!def) return;
      const item = newContentItem(def);
      const position = area()?.content?.length ?? 0;
      changeContent((content) => [...content, item]);
      // After the picker has handed the focus back.
      setTimeout(() => editItem(item, position, inModal));
    },
  } satisfies Record<EditAction, (item: StepContentItem) => unknown>;
}

/** Handles the edit controls that the display components render in edit mode. */
export function useContentEditing(props: ContentEditingProps): OnEditContent {
  const latest = useLatest(props);
  return (_event, anchor, action, _behavior, _display, _displayname, area, item) => {
    const actions = areaActions(() => latest.current, area, anchor);
    if (action === 'add' || action === 'editsection') actions[action]();
    else if (item) actions[action](item);
  };
}
