/*
 * Exports the user's contacts to a spreadsheet. The contact requests are queried with the people
 * on both sides, contactsOf reduces them to distinct contacts, and cellText turns field values
 * into text for the rows. When no contact remains, a toast replaces the file.
 */
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { getEntityFieldValues } from '#app/helpers/records/entityFieldValues.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { toUrlSlug } from '#app/helpers/texts/text.ts';
import { getNewWorkbook } from '#app/shell/excelTools.ts';
import type { ContactRequest, EntityFieldTemplate, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';

/**
 * Both people are requested in full, because the contact may be on either side of a request.
 */
const selects = { $all: true, person: { $all: true }, targetPerson: { $all: true } };

/** The server also returns pending, declined and ignored requests, whose people are not the user's contacts. */
function contactsOf(requests: readonly ContactRequest[], userId: string): Person[] {
  // A request without a target is dropped, and one without a status counts as accepted. The
  // contact is the other side: the sender if the user is the target, otherwise the target. A
  // missing person adds nothing to the list.
  const persons = requests
    .filter(({ status, targetPersonId }) => targetPersonId && (!status || status === 'Accepted'))
    .flatMap(
      ({ targetPersonId, person, targetPerson }) =>
        (sameId(targetPersonId, userId) ? person : targetPerson) ?? [],
    );
  // Keyed by id, a person met twice keeps the first position but the last record.
  return [...new Map(persons.map((person) => [person.id, person])).values()];
}

/**
 * Falsy values give an empty cell, true gives a translated yes, and other objects are read as
 * label bags.
 */
function cellText(value: unknown, texts: I18nResource): string {
  if (!value) return '';
  if (value === true) return texts.translate('actions.yes');
  // Lists are converted entry by entry. Empty texts are left out, so "x", "" and "y" become "x, y"
  // without a stray comma.
  if (Array.isArray(value)) return value.flatMap((entry) => cellText(entry, texts) || []).join(', ');
  return typeof value === 'object' ? (texts.translateBag(value as Label) ?? '') : String(value);
}

/** Saves the user's contacts as a spreadsheet, with a column for each of `fields` that one of them has. */
export async function exportNetwork(
  managers: RequestManagers,
  userId: string,
  fields: readonly EntityFieldTemplate[],
  texts: I18nResource,
): Promise<void> {
  const { data } = await contactRequestApi.contactDataSource(managers).query({ selects });
  const contacts = contactsOf(data, userId);
  if (contacts.length === 0) return renderToast(texts.translate('networking.mycontacts.teaser'));

  // Having the key is enough for a column, even if the value is empty.
  const columns = fields.filter(({ key }) => contacts.some((person) => key in person));
  const row = (person: Person) =>
    Object.fromEntries(
      columns.map((field) => [field.key, cellText(getEntityFieldValues(field, person, texts), texts)]),
    );
  const workbook = await getNewWorkbook();
  workbook.addWorksheet(
    'mynetwork',
    columns.map(({ key, labels }) => ({ key, header: texts.translateBag(labels) || key, width: 50 })),
    contacts.map(row),
  );
  await workbook.save(`${toUrlSlug(texts.translate('networking.contacts.mynetwork'))}.xlsx`);
}
