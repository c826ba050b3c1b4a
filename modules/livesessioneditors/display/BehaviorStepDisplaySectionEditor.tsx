/*
 * Lists the content items of one display area and lets the user add, change, move and remove them.
 * The component holds no copy of the list: each action builds a new content list from the area and
 * hands the whole area to onSectionUpdate, and the rows follow once the host passes it back.
 * Adding waits for a popover, so it goes through the latest edit function instead of the one from
 * the click.
 */
import '../texts/register.ts';
import './BehaviorStepDisplaySectionEditor.css';
import { type MouseEvent, useId } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import type {
  AreaName,
  StepContentItem,
  StepDisplayArea,
} from '#modules/livesession/shared/stepDocuments.ts';
import { editContent, findItemDef, newContentItem } from '../content/contentItems.ts';
import { useLatest } from '../controls/useLatest.ts';
import type { ContentEditorContext, ContentItemDef } from '../shared/editorProps.ts';
import { moveItem, removeItem, replaceItem } from '../shared/listEdits.ts';
import { SectionItem } from './SectionItem.tsx';
import { SectionItemPicker } from './SectionItemPicker.tsx';

export interface SectionListProps extends ContentEditorContext {
  popovermgr: PopoverManagerHandle;
  section?: StepDisplayArea | null;
  /** The types allowed in the area. */
  sectiondef: readonly ContentItemDef[];
  sectionkind: AreaName;
  canStretchContent?: boolean;
  onSectionUpdate(section: StepDisplayArea): void;
}

/** The items of one area, as a list. */
export function BehaviorStepDisplaySectionEditor({
  section,
  sectiondef,
  sectionkind,
  onSectionUpdate,
  ...row
}: SectionListProps) {
  const headingId = useId();
  // A missing area, or one without content, shows as an empty list that can still be added to.
  const items = section?.content ?? [];
  // The change is a function from the old content list to the new one. Working on the list passed
  // in, and not on one remembered earlier, keeps adding, replacing, moving and removing alike.
  const edit = (change: Parameters<typeof editContent>[1]) => onSectionUpdate(editContent(section, change));
  const latestEdit = useLatest(edit);

  async function add({ currentTarget }: MouseEvent) {
    const picker = { sectiondef, livesessionstep: row.livesessionstep };
    const def = await row.popovermgr.popoverPortal(
      currentTarget,
      SectionItemPicker,
      picker,
      'behaviorstepdisplaysectionitempicker',
    );
    // The area may have changed while the picker was open, and the edit function from before the
    // wait would write its old content back. Dismissing the picker without a choice adds nothing.
    if (def) latestEdit.current((content) => [...content, newContentItem(def)]);
  }

  function update(item: StepContentItem, changed: StepContentItem) {
    // Items have no id and are matched by identity. Once an edit has replaced a record, a report
    // that still names the old one finds no match in the new list and is dropped.
    if (items.includes(item)) edit((content) => replaceItem(content, item, changed));
  }

  return (
    <section className="behaviorstepdisplaysection">
      <div className="behaviorstepdisplaysection-header">
        <AppTextLabel
          id={headingId}
          component="h3"
          i18n={`livesessionboard.behavioreditor.section.${sectionkind}`}
        />
        <button type="button" className="plainbtn" aria-haspopup="dialog" onClick={add}>
          <i className="velmar-add" aria-hidden="true" />
          <AppTextLabel i18n="actions.addcontent" />
        </button>
      </div>
      <ol className="behaviorstepdisplaysection-items" tabIndex={-1} aria-labelledby={headingId}>
        {items.map((item, index) => (
          <SectionItem
            // biome-ignore lint/suspicious/noArrayIndexKey: items have no id, and each edit replaces the record
            key={index}
            {...row}
            item={item}
            itemdef={findItemDef(sectiondef, item)}
            onItemUpdate={update}
            actions={{
              index,
              count: items.length,
              onMove: (position) => edit((content) => moveItem(content, item, position)),
              onRemove: () => edit((content) => removeItem(content, item)),
            }}
          />
        ))}
      </ol>
    </section>
  );
}
