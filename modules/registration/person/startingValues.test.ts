/*
 * Checks which source wins when a creation form is first filled: the form's defaults, a link, the
 * campaign, the user's record or what earlier steps collected. Each case lays its changes over the
 * same `sources`, so the link is present in all of them and could win wherever it should lose.
 */
import { expect, it } from 'vitest';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { type CreationSources, personToCreate } from './startingValues.ts';

const types = { mail: 'mail', company: 'text', jobTitle: 'text', topics: 'multiselectlist', news: 'bool' };
/**
 * `allowNetworking` exists on the entity but not in the form, so the link's `allownetworking=true`
 * must have no effect.
 */
const shown = Object.keys(types).map((key) => ({ key, type: 'field' }));
const sources: CreationSources = {
  entityTemplate: {
    fields: Object.entries({ ...types, allowNetworking: 'bool' }).map(([key, type]) => ({ key, type })),
  },
  groups: [{ fields: [...shown, { key: 'seats', defaultValues: 2 }] }],
  properties: { defaultValues: { company: 'Default', country: 'fr' }, applyTo: ['visitor'] },
  query: parseQuery('mail=link@x.test&company=Link&jobTitle=Unread&topics=a|b&news=yes&allownetworking=true'),
  userUTM: { utm_source: 'poster' },
  user: undefined,
  data: {},
};
/**
 * `jobTitle` is absent because a link's keys are looked up in lower case; `news` is false because
 * only the text 'true' counts, not 'yes'; 'a|b' becomes two topics.
 */
const fromLink = { mail: 'link@x.test', company: 'Link', topics: ['a', 'b'], news: false };
const fresh = { ...fromLink, country: 'fr', seats: 2, utm_source: 'poster', status: 0, kinds: ['visitor'] };
const user = { id: 'p1', mail: 'own@x.test', company: 'Own' };

it.each<[string, Partial<CreationSources>, object]>([
  ['a visitor starts from the defaults, the link and the campaign', {}, fresh],
  [
    'choices made before the form keep the defaults',
    { data: { registered: { allowNetworking: true } } },
    { ...fresh, allowNetworking: true },
  ],
  [
    'coming back shows only what was entered',
    { data: { registered: { company: 'Typed' }, operation: 'create' } },
    { company: 'Typed' },
  ],
  ['a link never replaces the user’s e-mail address', { user }, { ...fromLink, id: 'p1', mail: user.mail }],
  [
    'a link never undoes a correction',
    { user, data: { registered: { company: 'Typed', mail: 'typed@x.test' } } },
    { ...fromLink, ...user, company: 'Typed' },
  ],
])('%s', (_name, changes, person) => {
  expect(personToCreate({ ...sources, ...changes })).toEqual(person);
});
