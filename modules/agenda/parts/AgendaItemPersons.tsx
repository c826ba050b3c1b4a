import { fullName } from '#app/helpers/records/personName.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { nameWithCompany } from '../personNames.ts';
import type { AgendaItem } from '../shared/agendaItems.ts';

/** The speakers or participants of an agenda item, as one line of text. */
export function AgendaItemPersons({
  data,
  template,
}: ItemTemplateProps<{ properties: { showCompany?: boolean } }>) {
  const persons = (data as AgendaItem | null | undefined)?.persons ?? [];
  return persons
    .map((person) => (template?.properties?.showCompany ? nameWithCompany(person, ' - ') : fullName(person)))
    .join(', ');
}
