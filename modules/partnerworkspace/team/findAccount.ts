import type { ExhibitorAccount } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { partnerApi } from '../shared/partnerApi.ts';

/** Reads a member of the exhibitor's team; undefined if a colleague has removed them. */
export async function findAccount(
  rm: RequestManagers,
  exhibitorId: string,
  accountId: string,
): Promise<ExhibitorAccount | undefined> {
  const query = { expression: { name: 'id', op: 'eq', val: accountId } };
  return (await partnerApi.partnerAccountsDataSource(rm, exhibitorId).query(query, ['person']))[0];
}
