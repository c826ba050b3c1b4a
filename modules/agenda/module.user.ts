import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { AgendaItemActions } from './parts/AgendaItemActions.tsx';
import { AgendaItemPersons } from './parts/AgendaItemPersons.tsx';

registerItemTemplatePart('agendaitempersons', AgendaItemPersons);
registerItemTemplatePart('agendaitemactions', AgendaItemActions);

// Not registered: it would replace the built-in "teaserlogin" bloc from the moment this module loads.
export { BlocTeaserLogin } from './parts/BlocTeaserLogin.tsx';
