/*
 * Registers the networking teasers and two item template parts as a side effect of being imported.
 * The registrations are keyed by plain strings, so renaming one here is not caught by the type
 * checker.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { ContactItemActions } from './contacts/ContactItemActions.tsx';
import { PersonPreferences } from './shared/preferences/PersonPreferences.tsx';
import { BlocExhibitorAccounts, blocExhibitorAccountsData } from './teasers/BlocExhibitorAccounts.tsx';
import { BlocMyevent, blocMyEventData } from './teasers/BlocMyevent.tsx';
import { BlocTeaserContacts } from './teasers/BlocTeaserContacts.tsx';

export { networkingActions } from './shared/networkingActions.ts';

// Unlike the two teasers below, this one registers no datainit.
registerBloc('teasercontacts', { component: BlocTeaserContacts });
registerBloc('myevent', { component: BlocMyevent, datainit: blocMyEventData });
registerBloc('teaserexhibitoraccounts', {
  component: BlocExhibitorAccounts,
  datainit: blocExhibitorAccountsData,
});
registerItemTemplatePart('PersonPreferences', PersonPreferences);
registerItemTemplatePart('ContactItemActions', ContactItemActions);
