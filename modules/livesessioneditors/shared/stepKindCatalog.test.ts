// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { defaultTemplates } from '#modules/livesession/shared/defaultTemplates.ts';
import type { StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { contentLabelKey, findItemDef } from '../content/contentItems.ts';
import en from '../texts/en.json';
import { editorFor, stepKindCatalog } from './stepKindCatalog.ts';

// `toBe` also checks that the catalogue's own entry is returned, not a copy; an unknown kind gives
// undefined.
it('finds a kind in any letter case', () => {
  expect(editorFor('CLOSEDQUESTION')).toBe(stepKindCatalog.ClosedQuestion);
  expect(editorFor('Survey')).toBeUndefined();
});

it.each(Object.keys(stepKindCatalog) as StepKind[])(
  'names every type of a %s step, and can edit all that a new one holds',
  (kind) => {
    const { attendeeBehavior, secondScreenBehavior } = stepKindCatalog[kind];
    // Pairs what each side can edit with the documents that a new step of this kind starts with.
    const sides = [
      [attendeeBehavior, defaultTemplates[kind].attendee([])],
      [secondScreenBehavior, defaultTemplates[kind].secondscreen([])],
    ] as const;

    for (const [behaviorDef, behavior] of sides) {
      for (const name of ['display', 'afterAnswer', 'afterEnd'] as const) {
        // A display that the kind doesn't define leaves `defs` empty, as 'afterAnswer' does for
        // Poke. Any item that the default template put there would then be reported.
        const { contents = [], background = [] } = behaviorDef[name] ?? {};
        const defs = [...contents, ...background];
        const display = behavior[name];
        const items = [display?.header, display?.section, display?.background].flatMap(
          (area) => area?.content ?? [],
        );
        // Comparing the leftovers with an empty list makes a failure show the very items that have
        // no definition.
        expect(items.filter((item) => !findItemDef(defs, item))).toEqual([]);
        // Lists the label keys that are absent from the English texts, so a new item type needs
        // its text there too.
        expect(defs.map(({ type }) => contentLabelKey(kind, type)).filter((key) => !(key in en))).toEqual([]);
      }
    }
  },
);
