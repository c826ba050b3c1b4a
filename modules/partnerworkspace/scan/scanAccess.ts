import { sameId } from '#app/helpers/records/ids.ts';
import type { EventConfiguration, ExhibitorAccount } from '#app/types/records.ts';

export interface ScanAccess {
  noaccess: boolean;
  /** Absent when the user scans in their own name. */
  account: ExhibitorAccount | undefined;
  /** The accounts that the user may switch between; empty unless there are several. */
  choices: ExhibitorAccount[];
}

const mayScan = ({ roles }: ExhibitorAccount) => roles?.includes('ALLOWSCAN') || roles?.includes('ADMIN');

/** Decides for whom the user scans. An exhibitor in the URL overrides the one that the user chose. */
export function getExhibitorAccount(
  configuration: EventConfiguration | undefined,
  accounts: readonly ExhibitorAccount[] | undefined,
  exhibitorIds: { fromRoute?: string | undefined; chosen?: string | undefined },
): ScanAccess {
  const { fromRoute, chosen } = exhibitorIds;
  const allowed = (configuration?.exhibitors?.allowExhibitorScan && accounts?.filter(mayScan)) || [];
  const accountOf = (id: string | undefined) => allowed.find(({ exhibitorId }) => sameId(exhibitorId, id));
  const account = fromRoute ? accountOf(fromRoute) : (accountOf(chosen) ?? allowed[0]);
  return {
    noaccess: !account && !configuration?.registered?.allowRegisteredScan,
    account,
    choices: !fromRoute && allowed.length > 1 ? allowed : [],
  };
}
