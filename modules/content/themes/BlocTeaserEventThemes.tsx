/*
 * Shows themes as a teaser: selectThemes picks the records, useTeaserItems orders them and
 * EntityTeaser draws them.
 */
import { toStubs } from '../shared/relations.ts';
import { EntityTeaser } from '../teasers/EntityTeaser.tsx';
import { teaserKinds } from '../teasers/teaserKinds.ts';
import type { TeaserProps } from '../teasers/teaserTypes.ts';
import { type SelectionInputs, useTeaserItems } from '../teasers/useTeaserItems.ts';
import { getAllThemes, getThemesByIds } from './themesData.ts';

/**
 * An empty whitelist means all themes, not none. Defined outside the component, the function keeps
 * the identity that useTeaserItems requires.
 */
const selectThemes = ({ data, i18n, properties: { whitelist } }: SelectionInputs) =>
  whitelist?.length ? getThemesByIds(toStubs(whitelist), data) : getAllThemes(i18n, data);

export function BlocTeaserEventThemes(props: TeaserProps) {
  const themes = useTeaserItems(props, selectThemes, { randomize: true });
  return <EntityTeaser {...props} kind={teaserKinds.theme} items={themes} />;
}
