import { path, post } from '#app/data/endpoints/endpoints.ts';
import type { RequestManagers } from '#app/types/requests.ts';

export const registeredApi = {
  unregister: (rm: RequestManagers, personId: string) =>
    post<{ unregistered?: boolean } | null>(rm, path`registered/front/unregister/${personId}`),
};
