// @vitest-environment jsdom
import { cleanup, fireEvent } from '@testing-library/react';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { FormFieldTemplate, FormTemplate } from '#app/types/formTemplates.ts';
import type { EntityFieldTemplate, OpenRecord } from '#app/types/records.ts';
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import { type Random, randomFor } from '#sandbox/demo/random.ts';
import { entry, field, renderForm, values } from './fakeForm.tsx';
import { allFields } from './templates/defaultValues.ts';

/**
 * Randomized test: a user ticks, chooses, types and takes back. After each step, the form must report what it shows.
 */
const seeds = Array.from({ length: 25 }, (_none, index) => index + 1);

// The stub is set once for all tests. `cleanup` removes the form that a walk leaves mounted, which
// matters because the helpers below search the whole document.
beforeAll(() => void vi.stubGlobal('velmar', { config: {} }));
afterEach(cleanup);

interface Form {
  fields: EntityFieldTemplate[];
  template: FormTemplate;
  record: OpenRecord;
}

/**
 * Null while the question is not on the screen.
 */
const elementOf = ({ key }: FormFieldTemplate) => document.querySelector(`.entityfield-${key}`);

/** What a field says on the screen; undefined for an editor that the walks leave alone. */
function shownValue(element: Element): unknown {
  // A text editor with several inputs has no single value to read, so it counts as one that is
  // left alone.
  const [input, ...others] = element.querySelectorAll('input');
  if (element.matches('.type-text')) return others.length > 0 ? undefined : input?.value;
  if (element.matches('.type-checkbox')) return input?.checked;
  if (element.matches('.type-dropdown')) return element.querySelector('select')?.value;
  if (!element.matches('.type-yesno')) return undefined;
  // With neither radio checked this gives null, which is compared as "no answer"; undefined would
  // skip the comparison.
  const answer = element.querySelector<HTMLInputElement>('input:checked');
  return answer && answer.value === 'true';
}

/**
 * Multiselects are operated too, although `shownValue` cannot read them: for those, only the
 * report and the patch are compared with each other.
 */
const controls = ['text', 'checkbox', 'dropdown', 'yesno', 'multiselect']
  .map((type) => `.type-${type} :is(input, select)`)
  .join();

function operateSomeControl(random: Random): void {
  const control = random.pick([...document.querySelectorAll<HTMLElement>(controls)]);
  if (control instanceof HTMLSelectElement) {
    fireEvent.change(control, { target: { value: random.pick([...control.options]).value } });
  } else if (control.matches('.type-text input')) {
    // So few texts make conditions on 'a' and 'b' change often, and make emptied inputs common.
    fireEvent.change(control, { target: { value: random.pick(['', 'a', 'b']) } });
    fireEvent.blur(control);
  } else fireEvent.click(control);
}

/**
 * Takes 25 random steps through one form. After each, every question's reported answer is compared
 * with the screen, and the patch with the full report; `check` adds what only the caller knows.
 */
function walk({ fields, template, record }: Form, random: Random, check?: (sent: OpenRecord) => void): void {
  const { groups, ...rules } = template;
  // Hidden and display entries offer nothing to answer; the hidden ones are left to `check`.
  const questions = allFields(groups).filter(({ isHidden, type }) => !isHidden && type !== 'display');

  // Keeps the opening record and the questions on the screen at that moment, since both decide
  // what is expected of a question that is absent later.
  function open(entityValue: OpenRecord) {
    const form = renderForm(fields, undefined, { entityFormTemplate: groups, ...rules, entityValue });
    return { ...form, entityValue, asked: questions.filter(elementOf) };
  }

  let form = open(record);
  for (let step = 0; step < 25; step++) {
    operateSomeControl(random);
    const { entity: sent, patch } = form.reported();
    // Without a report there is nothing to compare and no record to reopen with, so the remount is
    // skipped as well.
    if (!sent) continue;
    for (const question of questions) {
      // Step and key are part of the compared value so that a failure names its place. At step 4,
      // an unticked checkbox q3 gives [4, 'q3', null], but a yesno answered with no gives [4,
      // 'q3', false].
      const { key, type } = question;
      // An unticked box or an emptied text says no more than nothing.
      const answer = (value: unknown) => [
        step,
        key,
        value === '' || (value === false && type !== 'yesno') ? null : (value ?? null),
      ];
      const element = elementOf(question);
      // A question that was on the screen at opening and has gone must lose its answer. One that
      // was absent at opening must keep the record's value, even if it came and went since: with
      // q4 'a' in the record, 'a' is expected in the second case and null in the first.
      const withoutQuestion = form.asked.includes(question) ? null : form.entityValue[key];
      const shown = element ? shownValue(element) : withoutQuestion;
      // Only a question that is on the screen but unreadable is skipped; an absent one is still
      // compared.
      if (!element || shown !== undefined) expect(answer(sent[key])).toEqual(answer(shown));
      // The patch is relative to the opening record, so laying it over that record must give the
      // reported answers.
      expect(answer({ ...form.entityValue, ...patch }[key])).toEqual(answer(sent[key]));
    }
    check?.(sent);
    if (random.chance(0.1)) {
      // To another step of a wizard, and back.
      form.unmount();
      // The old form is unmounted first, because two forms would both match the selectors. The
      // report becomes the new opening record, so later patches and absent questions are measured
      // against it.
      form = open(sent);
    }
  }
}

const [demo] = createDemoPlatform({ baseUrl: 'http://localhost' }).events;
/**
 * Searching the serialized template also finds a `showIf` in nested groups.
 */
const demoForms = (demo?.entities.entityformtemplate ?? [])
  .map((form) => form.template as FormTemplate)
  .filter((template) => JSON.stringify(template).includes('showIf'));

// Four seeds for each form. The seed is part of the generator's name, so a failing walk can be
// repeated.
test.each(demoForms.flatMap((template) => seeds.slice(0, 4).map((seed) => ({ template, seed }))))(
  'the demo’s form $template.groups.0.key reports what it shows ($seed)',
  ({ template, seed }) => {
    const fields = demo?.fieldTemplates.Person?.fields as unknown as EntityFieldTemplate[];
    walk({ fields, template, record: {} }, randomFor(`demo form ${seed}`));
  },
);

/**
 * Keys are editor types, as in the `.type-` classes. `options` supplies the values for conditions
 * and for starting records.
 */
const types = {
  checkbox: { fieldType: 'bool', options: [true, false] },
  yesno: { fieldType: 'nullablebool', options: [true, false] },
  text: { fieldType: 'text', options: ['a', 'b'] },
  dropdown: { fieldType: 'selectlist', options: ['a', 'b'] },
};

/**
 * The order matches the expected values in the last test.
 */
const hidden = ['room', 'badge', 'kinds'];

/** Questions that depend on one another, and rules that write into one of them and into hidden inputs. */
function randomForm(random: Random): Form {
  const questions = Array.from({ length: 9 }, (_none, index) => {
    const type = random.pick(Object.keys(types) as (keyof typeof types)[]);
    return { key: `q${index}`, type, ...types[type] };
  });
  // A `showIf` names a field by `entity.q2`, a rule's `when` by plain `q2`; hence `path`.
  const conditionOn = ({ key, options }: (typeof questions)[number], path = ''): FilterExpression => ({
    name: path + key,
    op: random.pick(['eq', 'eq', 'neq', 'isnotnull']),
    val: random.pick<unknown>(options),
  });
  const entries = questions.map(({ key, type }, index) => {
    // Only earlier questions are candidates, so conditions cannot form a circle, and q0 is always
    // unconditional.
    const condition =
      index > 0 && random.chance(0.6) && conditionOn(random.pick(questions.slice(0, index)), 'entity.');
    return entry(key, { type, ...(condition && { showIf: [condition] }) });
  });
  const when = [conditionOn(random.pick(questions))];
  // The rule for `badge` stands before the one that fills `room`, on which it depends, so a single
  // pass in list order would miss it. q6 to q8 sit in a nested group with a condition of its own,
  // on top of those of its entries.
  return {
    fields: [
      ...questions.map(({ key, fieldType }) => field(key, fieldType, { valuesList: values('a', 'b') })),
      ...['note', ...hidden].map((key) => field(key)),
    ],
    template: {
      groups: [
        { fields: entries.slice(0, 6) },
        {
          fields: [entry('note'), ...hidden.map((key) => entry(key, { isHidden: true }))],
          groups: [
            {
              showIf: [conditionOn(random.pick(questions.slice(0, 6)), 'entity.')],
              fields: entries.slice(6),
            },
          ],
        },
      ],
      applyComputedProperties: true,
      computedProperties: [
        { when: [{ name: 'room', op: 'isnotnull' }], set: [{ name: 'badge', val: 'at the desk' }] },
        {
          when,
          set: [
            { name: 'note', val: 'by rule' },
            { name: 'room', val: 'boathouse' },
            { name: 'kinds', op: 'push', val: 'vip' },
          ],
        },
      ],
    },
    record: {
      kinds: ['guest'],
      ...Object.fromEntries(
        questions
          .filter(() => random.chance(0.4))
          .map(({ key, options }) => [key, random.pick<unknown>(options)]),
      ),
    },
  };
}

test.each(seeds)(
  'a form of any template reports what it shows, and its rules apply while they hold (%i)',
  (seed) => {
    const random = randomFor(`form ${seed}`);
    const form = randomForm(random);
    // The last rule's condition is evaluated on the report itself, to predict what the rules must
    // have written.
    const holds = getPredicate<OpenRecord>(form.template.computedProperties?.at(-1)?.when);
    walk(form, random, (sent) => {
      // Once the condition fails, the written values must be gone and `kinds` back to its starting
      // list. While it holds, 'vip' must appear once, even after reopening with a record that
      // already contains it.
      const written = holds(sent) ? ['boathouse', 'at the desk', ['guest', 'vip']] : [null, null, ['guest']];
      expect(hidden.map((key) => sent[key] ?? null)).toEqual(written);
    });
  },
);
