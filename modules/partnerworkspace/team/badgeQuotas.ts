import { sameId } from '#app/helpers/records/ids.ts';
import type { BadgeQuotaInfo, ExhibitorAccount, ExhibitorAccountRole } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { PersonKind } from '../shared/partnerApi.ts';

/** The exhibitor's badge products, and the person kinds that name them. */
export interface BadgeQuotas {
  badgeQuotaInfos: readonly BadgeQuotaInfo[];
  personKinds: readonly PersonKind[];
}

/** What an administrator grants a team member. */
export interface Access {
  roles: readonly ExhibitorAccountRole[];
  badgeKind?: string | undefined;
}

type Quota = Omit<BadgeQuotaInfo, 'id'>;

export const hasRoom = ({ used, quota }: Quota): boolean => used < quota;

/** One entry per kind with the sums of its products, in the order of first appearance. */
export function quotasByKind(products: readonly BadgeQuotaInfo[]): Quota[] {
  const sums = new Map<string, Quota>();
  for (const { kind, quota, used } of products) {
    const sum = sums.get(kind);
    sums.set(kind, { kind, quota: quota + (sum?.quota ?? 0), used: used + (sum?.used ?? 0) });
  }
  return [...sums.values()];
}

export const kindOfProduct = (products: readonly BadgeQuotaInfo[], productId: string | null | undefined) =>
  products.find(({ id }) => sameId(id, productId))?.kind;

export const titleOfKind = (personKinds: readonly PersonKind[], kind: string): LanguageBag | string =>
  personKinds.find(({ code }) => code === kind)?.title ?? kind;

export const hasRole = (roles: Readonly<ExhibitorAccount['roles']>, role: ExhibitorAccountRole): boolean =>
  !!roles?.some((held) => held.toUpperCase() === role);

/** A new member gets a badge while any is left, and may scan if the event allows it. */
export function initialAccess(products: readonly BadgeQuotaInfo[], allowsScan: boolean | undefined): Access {
  const available = products.find(hasRoom);
  const roles: ExhibitorAccountRole[] = available || products.length === 0 ? ['WITHBADGE'] : [];
  return { roles: allowsScan ? [...roles, 'ALLOWSCAN'] : roles, badgeKind: available?.kind };
}

/** What to send: the picker remembers a kind of badge for a member who has none. */
export const grantedAccess = ({ roles, badgeKind }: Access): Access =>
  hasRole(roles, 'WITHBADGE') ? { roles, badgeKind } : { roles };

/** Whether a failed request was refused for the quota. The server puts a prefix before that text. */
export async function quotaRefusal(error: unknown): Promise<boolean> {
  return error instanceof Response && (await error.clone().text()).indexOf('badge quota exceeded') > 0;
}
