/*
 * Turns the stored preferences into a list of sections, lets the user switch sections and their
 * values, and reports complete new preferences after each change. The sections are the editor's
 * own state: rows, tags and the picker send a section with its changed fields up to changeSection,
 * which updates the list and converts it back. Up to six sections are listed with a toggle each;
 * beyond that the user picks them from a search, and the picked ones appear as tags.
 */
import './texts/register.ts';
import './NetworkingPreferencesEditor.css';
import { type ReactNode, useState } from 'react';
import { Toggle } from '#app/components/controls/Toggle.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { EntityTemplate, NetworkingPreferences } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import { NetworkingSectionPicker } from './NetworkingSectionPicker.tsx';
import { NetworkingValuesTable } from './NetworkingValuesTable.tsx';
import {
  getPreferencesSections,
  type NetworkingPreferenceSection as Section,
  sectionToPrefs,
} from './networkingPreferenceHelpers.ts';

/** With more sections than this, the user picks from a search instead of seeing them all. */
const maxListedSections = 6;

export interface NetworkingPreferencesEditorProps {
  event: EventState;
  i18n: I18nState;
  /** Read on mount for the sections, and at each change for its other fields. */
  preferences: NetworkingPreferences | null | undefined;
  eventThemeTemplate?: EntityTemplate | null | undefined;
  onChange(preferences: NetworkingPreferences): void;
}

/** Edits what the user looks for and offers, by domain category and by theme. The caller saves the result. */
export function NetworkingPreferencesEditor(props: NetworkingPreferencesEditorProps) {
  const { event, i18n, preferences, eventThemeTemplate, onChange } = props;
  // Built only once, because a section that is switched off keeps its chosen values here while the
  // reported preferences leave it out. Rebuilding from those preferences would lose the values.
  // Themes without showInNetworking get no section.
  const [sections, setSections] = useState(() =>
    getPreferencesSections(
      i18n.currentLanguageCode,
      event.detail?.configuration,
      preferences,
      eventThemeTemplate,
      event.data?.eventthemes.data.filter(({ showInNetworking }) => showInNetworking),
    ),
  );

  // The section is found by identity, so it has to be an object from the current list; an older
  // copy would match nothing and the change would be lost. The changes are laid over the section:
  // { selected: false } leaves its values as they are.
  function changeSection(section: Section, changes: Partial<Section>) {
    const changed = sections.map((other) => (other === section ? { ...section, ...changes } : other));
    setSections(changed);
    // Converts the new list, since "sections" still holds the old one until the next render.
    onChange(sectionToPrefs(changed, preferences));
  }

  // Counts all sections, selected or not. A change replaces a section but never adds or removes
  // one, so the variant stays the same while the user edits.
  const Editor =
    sections.length > maxListedSections ? TagsNetworkingPreferencesEditor : ListNetworkingPreferencesEditor;
  return <Editor eventId={event.eventid} sections={sections} onChange={changeSection} />;
}

interface VariantProps {
  eventId: EventState['eventid'];
  sections: readonly Section[];
  onChange(section: Section, changes: Partial<Section>): void;
}

interface SectionProps extends Pick<VariantProps, 'onChange'> {
  section: Section;
}

/**
 * A category and a theme may have the same key. The type in front keeps their React keys apart in
 * the mixed list.
 */
const keyOf = ({ type, key }: Section) => `${type}-${key}`;

function ListNetworkingPreferencesEditor({ sections, onChange }: VariantProps) {
  return (
    <div className="networkingdomains-list">
      <div className="items bloc-content">
        {sections.map((section) => (
          <NetworkingSectionRow key={keyOf(section)} section={section} onChange={onChange} />
        ))}
      </div>
    </div>
  );
}

/**
 * Picking a section that is already selected takes it out again, as the picker lists both kinds.
 * Only the selected ones get a card below.
 */
function TagsNetworkingPreferencesEditor({ eventId, sections, onChange }: VariantProps) {
  return (
    <div className="networkingdomains-tags">
      <NetworkingSectionPicker
        eventId={eventId}
        sections={sections}
        onPick={(section) => onChange(section, { selected: !section.selected })}
      />
      <div className="items bloc-content">
        {sections
          .filter(({ selected }) => selected)
          .map((section) => (
            <NetworkingSectionTag key={keyOf(section)} section={section} onChange={onChange} />
          ))}
      </div>
    </div>
  );
}

function NetworkingSectionRow({ section, onChange }: SectionProps) {
  const title = useI18nResource().translateBag(section.label);
  // The values of a section that is off are hidden, not cleared, so they come back when it is
  // switched on again.
  const hasValues = section.selected && Boolean(section.values?.length);
  return (
    <SectionCard section={section} onChange={onChange} hasValues={hasValues}>
      <Toggle
        checked={section.selected}
        ariaLabel={title}
        onChange={(selected) => onChange(section, { selected })}
      />
      <span className="theme-title">{title}</span>
    </SectionCard>
  );
}

/**
 * Rendered for selected sections only, so the table needs no check of "selected" as in the row.
 */
function NetworkingSectionTag({ section, onChange }: SectionProps) {
  const { translate, translateBag } = useI18nResource();
  const title = translateBag(section.label);
  return (
    <SectionCard section={section} onChange={onChange} hasValues>
      <span className="theme-title">{title}</span>
      <button
        type="button"
        className="btnremovesection clickable iconbtn"
        aria-label={`${translate('userprofile.networking.domainremove')} ${title}`}
        onClick={() => onChange(section, { selected: false })}
      >
        <i className="velmar-trash" />
      </button>
    </SectionCard>
  );
}

/**
 * The frame that rows and tags share, with their own header as the children. The table hands back
 * the full list of values, which replaces the old one in the section.
 */
function SectionCard(props: SectionProps & { hasValues: boolean; children: ReactNode }) {
  const { section, onChange, hasValues, children: header } = props;
  return (
    <div className="listitem networkingdomain">
      <div className="theme-header bloc-lightbg">{header}</div>
      {hasValues && (
        <NetworkingValuesTable section={section} onChange={(values) => onChange(section, { values })} />
      )}
    </div>
  );
}
