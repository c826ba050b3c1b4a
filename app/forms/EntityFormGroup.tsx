/*
 * Lays out one group of a form: its title, its description, its entries in order and then its
 * nested groups, for which it calls itself. Nested groups are tested against the data context
 * here, but the group passed in is not, because the form has already chosen it, by its condition
 * or by the page to show.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { DynamicFieldDisplay } from './DynamicFieldDisplay.tsx';
import { EntityFormField, type FormView } from './EntityFormField.tsx';
import type { MergedGroup } from './templates/descriptorTypes.ts';
import { lowerCaseType } from './templates/fieldTypes.ts';

export interface EntityFormGroupProps {
  form: FormView;
  group: MergedGroup;
  /** The index of the top-level group. */
  groupIndex: number;
  /**
   * Zero for a top-level group and one more at each level; titles at depths 0 and 1 get the accent
   * class.
   */
  depth: number;
}

/** Renders the applicable entries and nested groups of a group. */
export function EntityFormGroup({ form, group, groupIndex, depth }: EntityFormGroupProps) {
  const { applyFor, disableAppyFor, allowScripts } = form.shared;
  const { datacontext } = form.snapshot;

  const entries = group.fields.map((entry, index) => {
    // Null keeps the entry's place in the array, so the index that serves as key for a display
    // entry stays the same when others come and go.
    if (!entry.isApplicable(datacontext, applyFor, disableAppyFor)) return null;
    if (lowerCaseType(entry) === 'display')
      // biome-ignore lint/suspicious/noArrayIndexKey: a display entry needs no key and has no state
      return <DynamicFieldDisplay key={index} entityFieldFormTemplate={entry} allowScripts={allowScripts} />;
    // Keyed by field, so an editor keeps its state when entries around it appear; two applicable
    // entries of one group must not share a key.
    return <EntityFormField key={entry.key} form={form} descriptor={entry} />;
  });

  return (
    <div
      className={classNames(
        `entityform-group group-${group.key || groupIndex} depth-${depth}`,
        group.spaceAfter && 'spaceAfter',
        group.display && `display-${group.display}`,
      )}
    >
      {group.titles && (
        <DynLabel
          component="h4"
          className={classNames('grouptitle', depth <= 1 && 'bloc-accent')}
          i18n={group.titles}
        />
      )}
      {group.descriptions && <DynLabel component="p" className="groupdesc" i18n={group.descriptions} />}
      <div className="fields">{entries}</div>
      {group.groups?.length ? (
        <div className="childgroups">
          {group.groups.map(
            (nested, index) =>
              nested.isApplicable(datacontext) && (
                <EntityFormGroup
                  // biome-ignore lint/suspicious/noArrayIndexKey: groups need no key of their own and never move
                  key={index}
                  form={form}
                  group={nested}
                  groupIndex={groupIndex}
                  depth={depth + 1}
                />
              ),
          )}
        </div>
      ) : null}
    </div>
  );
}
