/*
 * Importing this module registers the blocs and template parts of the themes under the names that
 * templates use as type, such as 'eventthemes'.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { itemTemplateData } from '#app/pages/itemTemplateData.ts';
import { BlocMenuEventThemes } from './BlocMenuEventThemes.tsx';
import { BlocTeaserEventThemes } from './BlocTeaserEventThemes.tsx';
import { EventThemesList, EventThemesPreferencesKeyList } from './EventThemesList.tsx';

// Only the teaser needs itemTemplateData, because it draws its items from an item template; the
// menu builds its links itself.
registerBloc('teasereventthemes', { component: BlocTeaserEventThemes, datainit: itemTemplateData });
registerBloc('menueventthemes', { component: BlocMenuEventThemes });

registerItemTemplatePart('eventthemes', EventThemesList);
registerItemTemplatePart('eventthemespreferenceskeys', EventThemesPreferencesKeyList);
