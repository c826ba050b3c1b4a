/*
 * Registers the teaser blocs, and the parts that item templates can place for sessions and
 * exhibitors. It exports nothing: importing the module runs the registrations, so they must have
 * run before a page looks up one of these names.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { itemTemplateData } from '#app/pages/itemTemplateData.ts';
import { ExhibitorActions, ExhibitorItemActions } from '../exhibitors/ExhibitorActions.tsx';
import { SessionMessageItemAction } from '../questions/SessionMessageItemAction.tsx';
import { ExhibitorItemEventThemes, SessionItemEventThemes } from '../relations/ItemEventThemes.tsx';
import { SessionItemExhibitors } from '../relations/SessionItemExhibitors.tsx';
import { SessionActions } from '../sessions/SessionActions.tsx';
import { SessionItemAction } from '../sessions/SessionItemAction.tsx';
import { SessionItemSpeakers } from '../shared/SessionItemSpeakers.tsx';
import { BlocTeaserSessionsByDays } from './BlocTeaserSessionsByDays.tsx';
import { BlocComingSessions, BlocExhibitors, BlocSpeakers } from './teaserBlocs.tsx';

// All four teasers share `itemTemplateData` as `datainit`, because each draws its entries with an
// item template.
registerBloc('teasersessions', { component: BlocComingSessions, datainit: itemTemplateData });
registerBloc('teasersessionsbydays', { component: BlocTeaserSessionsByDays, datainit: itemTemplateData });
registerBloc('teaserspeakers', { component: BlocSpeakers, datainit: itemTemplateData });
registerBloc('teaserexhibitors', { component: BlocExhibitors, datainit: itemTemplateData });

// Parts are found by these strings, so the compiler does not notice when a name here and its use
// in a template drift apart.
registerItemTemplatePart('entityactions.session', SessionActions);
registerItemTemplatePart('sessionitemaction', SessionItemAction);
registerItemTemplatePart('sessionitemspeakers', SessionItemSpeakers);
registerItemTemplatePart('sessionitemeventthemes', SessionItemEventThemes);
registerItemTemplatePart('sessionitemexhibitors', SessionItemExhibitors);
registerItemTemplatePart('sessionmessageitemaction', SessionMessageItemAction);

// `entityactions.` names end with the kind of entity, so sessions and exhibitors each have their
// own entry.
registerItemTemplatePart('entityactions.exhibitor', ExhibitorActions);
registerItemTemplatePart('exhibitoritemaction', ExhibitorItemActions);
registerItemTemplatePart('exhibitoritemeventthemes', ExhibitorItemEventThemes);
