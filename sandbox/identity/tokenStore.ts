import type { Adapter, AdapterPayload } from 'oidc-provider';

/**
 * Keeps an identity server's sessions, grants and tokens in memory, all of them: the library's own store forgets
 * the oldest past a thousand, and a forgotten refresh token would sign people out in the middle of a test run.
 */
export function createTokenStore(): (model: string) => Adapter {
  const entries = new Map<string, AdapterPayload>();
  const byGrant = new Map<string, Set<string>>();
  const sessionByUid = new Map<string, string>();

  return (model) => {
    const keyOf = (id: string) => `${model}:${id}`;
    return {
      async upsert(id, payload) {
        const key = keyOf(id);
        entries.set(key, payload);
        if (model === 'Session' && payload.uid) sessionByUid.set(payload.uid, id);
        if (payload.grantId) {
          const keys = byGrant.get(payload.grantId) ?? new Set();
          byGrant.set(payload.grantId, keys.add(key));
        }
      },
      find: async (id) => entries.get(keyOf(id)),
      findByUid: async (uid) => entries.get(keyOf(sessionByUid.get(uid) ?? '')),
      findByUserCode: async () => undefined,
      async consume(id) {
        const entry = entries.get(keyOf(id));
        if (entry) entry.consumed = Math.floor(Date.now() / 1000);
      },
      async destroy(id) {
        entries.delete(keyOf(id));
      },
      async revokeByGrantId(grantId) {
        for (const key of byGrant.get(grantId) ?? []) entries.delete(key);
        byGrant.delete(grantId);
      },
    };
  };
}
