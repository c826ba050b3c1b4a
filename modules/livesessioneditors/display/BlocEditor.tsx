/*
 * Edits a single content item in a dialog with tabs for content, item style and advanced options.
 * All tabs read and replace one working copy, so changes made on different tabs add up. Each
 * change also goes to onChange if the host passed it; the final result comes from how the dialog
 * is left. The same component is opened either as a modal or as a popover by the two functions at
 * the end.
 */
import '../texts/register.ts';
import './BlocEditor.css';
import { useState } from 'react';
import { Tabs } from '#app/components/controls/Tabs.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { contentTypeOf, type StepContentItem } from '#modules/livesession/shared/stepDocuments.ts';
import { DialogButton, EditorDialog } from '../controls/EditorDialog.tsx';
import type {
  ContentEditorContext,
  ContentItemEditor,
  ContentItemEditorProps,
} from '../shared/editorProps.ts';
import { StyleEditorPanel } from '../styles/StyleEditorPanel.tsx';
import { ContentItemAdvancedOptions, StretchOption } from './advancedOptions.tsx';
import { ContentLabel } from './ContentLabel.tsx';

/**
 * With onChange the host sees every step and has to handle a cancelled edit itself, by using the
 * copy that Cancel returns. Without it, the host learns of changes only through the result.
 */
export interface BlocEditorProps extends ContentEditorContext {
  item: StepContentItem;
  /** The type's inline editor if it has one, else its editor. */
  component?: ContentItemEditor | null;
  colorpalette?: readonly string[] | null;
  /** Receives every intermediate item. */
  onChange?(item: StepContentItem): void;
}

/**
 * The item style tab is left out for a component that declares no itemStyles, which includes the
 * case of no component at all.
 */
const tabs = [
  { id: 'content', label: <AppTextLabel i18n="livesessionboard.behavioreditor.editbloc" /> },
  { id: 'itemstyle', label: <AppTextLabel i18n="livesessionboard.behavioreditor.itemstyle" /> },
  { id: 'advanced', label: <AppTextLabel i18n="livesessionboard.behavioreditor.advanced" /> },
] as const;

/**
 * The component prop is renamed because JSX takes only a capitalised name for a component.
 */
function BlocEditor({
  item,
  component: Content,
  colorpalette,
  onChange,
  onCompleted,
  ...context
}: BlocEditorProps & DismissProps<StepContentItem | null>) {
  // The item is read only on the first render. It stays unchanged beside the working copy, as the
  // value for Cancel and for the comparison that decides whether leaving needs a question.
  const [working, setWorking] = useState(item);
  const [tab, setTab] = useState<(typeof tabs)[number]['id']>('content');

  function update(changed: StepContentItem) {
    setWorking(changed);
    // The changed item is passed on directly, since the working state keeps its old value until
    // the next render.
    onChange?.(changed);
  }

  const editor: ContentItemEditorProps = {
    ...context,
    item: working,
    // There is just one item here, so the argument that tells a list which record to replace is
    // not needed.
    onItemUpdate: (_item, changed) => update(changed),
  };

  // The leave guard is off when onChange is given, as the host already has every change then.
  // Otherwise closing asks only if the working copy differs from the item. For example, ticking
  // stretch on { showAs: 'answers' } makes the working copy { showAs: 'answers', stretch: true }:
  // Save returns that, Cancel returns { showAs: 'answers' }. Without a component there are no
  // type-specific fields and the style panel falls back to the margin.
  return (
    <EditorDialog
      className="bloceditor"
      title={<ContentLabel stepKind={context.livesessionstep.stepKind} type={contentTypeOf(item)} />}
      onClose={() => onCompleted(null)}
      footer={
        <>
          <DialogButton i18n="actions.cancel" onClick={() => onCompleted({ ...item })} />
          <DialogButton i18n="actions.save" important onClick={() => onCompleted(working)} />
        </>
      }
    >
      <LeaveGuard when={onChange ? false : () => !isSameValue(working, item)} />
      <Tabs
        tabs={tabs.filter(({ id }) => id !== 'itemstyle' || Content?.itemStyles)}
        selected={tab}
        onSelect={setTab}
        panelClassName="editor-fields"
      >
        {tab === 'content' && (
          <>
            {context.isSecondScreen && <StretchOption {...editor} />}
            {Content && <Content {...editor} />}
            <StyleEditorPanel
              style={working.style}
              edited={Content?.styles ?? { margin: true }}
              palette={colorpalette}
              onChange={(style) => update({ ...working, style })}
            />
          </>
        )}
        {tab === 'itemstyle' && (
          <StyleEditorPanel
            style={working.itemStyle}
            edited={Content?.itemStyles}
            palette={colorpalette}
            onChange={(itemStyle) => update({ ...working, itemStyle })}
          />
        )}
        {tab === 'advanced' && <ContentItemAdvancedOptions {...editor} />}
      </Tabs>
    </EditorDialog>
  );
}

/** Edits an item in a modal. Resolves with the edited item (Save), a copy of the original (Cancel), or null (close). */
export const openBlocEditor = (popovermgr: PopoverManagerHandle, props: BlocEditorProps) =>
  popovermgr.modalPortal(BlocEditor, props, 'stepdisplaycontenteditor');

/** The same editor in a popover, which leaves the preview visible. */
export const openBlocStyleEditor = (
  popovermgr: PopoverManagerHandle,
  anchor: Element | null | undefined,
  props: BlocEditorProps,
) => popovermgr.popoverPortal(anchor, BlocEditor, props, 'stepdisplaycontenteditor sectioneditormodal');
