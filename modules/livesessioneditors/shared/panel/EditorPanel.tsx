/*
 * Frames an editor with a header for switching sections, a body for the current one and a footer
 * with Save. The parent owns the selected section and the content; a choice in the header only
 * calls `onSelect`, and the panel changes when `selected` does. The header renders tabs and a
 * picker over the same sections, both wired to the same handler. The only state kept here is the
 * picker's anchor and whether its popover is open.
 */
import './EditorPanel.css';
import '../../texts/register.ts';
import { type ReactNode, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Tabs } from '#app/components/controls/Tabs.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { Choice, ChoiceList } from '../ChoiceList.tsx';

/**
 * These keys define `SectionKey`, so a new section starts with an icon here. It also needs a label
 * text, see `SectionName`.
 */
const sectionIcons = {
  livesessionsettings: 'velmar-settings',
  template: 'velmar-settings',
  attendeeBehavior: 'velmar-user',
  secondScreenBehavior: 'velmar-monitor',
};

export type SectionKey = keyof typeof sectionIcons;

interface SectionMenuProps<Key> {
  sections: readonly Key[];
  selected: Key | undefined;
  onSelect(section: Key): void;
}

export interface EditorPanelProps<Key> extends SectionMenuProps<Key> {
  className: string;
  /**
   * False disables only the Save button; `actions` and the section stay usable.
   */
  canSave: boolean;
  onSave(): Promise<unknown>;
  /** Shown in the footer, before Save. */
  actions?: ReactNode;
  children: ReactNode;
}

/**
 * Text keys are in lower case: `attendeeBehavior` is looked up as
 * "livesessionboard.behavioreditor.attendeebehavior".
 */
const SectionName = ({ section }: { section: SectionKey }) => (
  <AppTextLabel i18n={`livesessionboard.behavioreditor.${section.toLowerCase()}`} />
);

function SectionLabel({ section }: { section: SectionKey }) {
  return (
    <>
      <i className={sectionIcons[section]} aria-hidden="true" />
      <SectionName section={section} />
    </>
  );
}

/** Replaces the tabs on narrow screens. */
function SectionPicker<Key extends SectionKey>({ sections, selected, onSelect }: SectionMenuProps<Key>) {
  // Kept in state rather than in a ref, so that mounting the button renders again and hands the
  // popover its element; on the first render it is still null.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const [isOpen, setOpen] = useState(false);
  // This return must stay below the hooks, which have to run in the same order on every render.
  if (!selected) return null;
  return (
    <>
      <button
        ref={setAnchor}
        type="button"
        className="sectionpicker plainbtn"
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
      >
        <SectionLabel section={selected} />
        <i className="velmar-chevron-down" aria-hidden="true" />
      </button>
      <Popover
        show={isOpen}
        parent={anchor}
        className="sectionmenuitemspopover"
        onhide={() => setOpen(false)}
      >
        <ChoiceList>
          {sections.map((section) => (
            <Choice
              key={section}
              icon={sectionIcons[section]}
              selected={section === selected}
              onChoose={() => {
                onSelect(section);
                // Choosing the section that is already shown closes the popover too, after
                // reporting it again.
                setOpen(false);
              }}
            >
              <SectionName section={section} />
            </Choice>
          ))}
        </ChoiceList>
      </Popover>
    </>
  );
}

/** The frame of the step editor and of the live's settings: a section menu, the section, and Save. */
export function EditorPanel<Key extends SectionKey>(props: EditorPanelProps<Key>) {
  const { className, sections, selected, onSelect, canSave, onSave, actions, children } = props;
  // The body is keyed by `selected`, so a change of section mounts the content anew, and local
  // state of one section does not leak into the next.
  return (
    <div className={classNames('editorpanel', className)}>
      <div className="editorpanel-header">
        <Tabs
          className="sectionmenu"
          tabs={sections.map((id) => ({ id, label: <SectionLabel section={id} /> }))}
          selected={selected}
          onSelect={onSelect}
        />
        <SectionPicker sections={sections} selected={selected} onSelect={onSelect} />
      </div>
      <div key={selected} className="editorpanel-body">
        {children}
      </div>
      <div className="editorpanel-footer">
        {actions}
        <AsyncButton disabled={!canSave} onClick={onSave}>
          <AppTextLabel i18n="actions.save" />
        </AsyncButton>
      </div>
    </div>
  );
}
