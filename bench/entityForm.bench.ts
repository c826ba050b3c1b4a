// @vitest-environment jsdom
import { createElement as h, useState } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { bench, describe } from 'vitest';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import type { EntityTemplate, OpenRecord } from '#app/types/records.ts';

Object.assign(globalThis, {
  ResizeObserver: class {
    observe() {}
    disconnect() {}
  },
});

const valuesList = ['a', 'b', 'c'].map((key) => ({ key, labels: { en: key } }));
/**
 * The tick box comes first because mountForm clicks the first input that it finds.
 */
const kinds = [
  { type: 'bool', value: false },
  { type: 'text', value: 'Ada', max: 40 },
  { type: 'mail', value: 'ada@example.org' },
  { type: 'number', value: '12', min: 1 },
  { type: 'selectlist', value: 'b', valuesList },
  { type: 'multilinetext', value: '' },
];

/**
 * Keeps the record as a page would: a change comes up through onValueChanged and goes back down as
 * a new entityValue, so a click measures the whole round trip.
 */
function Owner({ entityTemplate, initial }: { entityTemplate: EntityTemplate; initial: OpenRecord }) {
  const [entityValue, setEntity] = useState(initial);
  return h(EntityForm, { entityTemplate, entityValue, onValueChanged: (entity) => setEntity(entity) });
}

/** Mounts a form of mandatory fields, and returns the action that ticks or unticks its first box. */
function mountForm(size: number): () => void {
  // One round adds the six kinds, with keys such as "bool0" and "text0". A size of 60 gives 10
  // rounds; it should be a multiple of six, as a fraction of a round is dropped.
  const described = Array.from({ length: size / kinds.length }, (_, round) =>
    kinds.map((kind) => ({ ...kind, key: kind.type + round })),
  ).flat();
  const entityTemplate = {
    fields: described.map(({ value, ...field }) => ({
      ...field,
      labels: { en: field.key },
      isMandatory: true,
    })),
  };
  const initial = Object.fromEntries(described.map(({ key, value }) => [key, value]));

  const container = document.body.appendChild(document.createElement('div'));
  // Without flushSync the render could come later, and the search for the box would find nothing.
  flushSync(() => createRoot(container).render(h(Owner, { entityTemplate, initial })));
  const box = container.querySelector('input');
  // Returns once React has updated the DOM, so the sample includes the rendering. Each click flips
  // the box, so every sample is a real change.
  return () => flushSync(() => box?.click());
}

describe('one change in a form, from the click to the updated DOM', () => {
  // The form is mounted while the suite is collected, outside the measured time.
  bench('of 60 fields', mountForm(60), { warmupTime: 1000, time: 2000 });
  bench('yardstick: of 6 fields', mountForm(6), { warmupTime: 1000, time: 2000 });
});
