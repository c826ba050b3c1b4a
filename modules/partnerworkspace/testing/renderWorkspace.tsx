/*
 * Mounts the partner workspace shell in a test app, at the route of a sample exhibitor, with a
 * signed-in user who has an account there. Options of the caller are merged over these defaults,
 * and a fake API answers the requests. The promise resolves with the app once the shell has
 * finished loading.
 */
import { waitFor } from '@testing-library/react';
import { expect } from 'vitest';
import { Route } from '#app/components/router.tsx';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import { type AppOptions, renderInApp } from '#app/testing/renderInApp.tsx';
import type { ExhibitorAccountRole } from '#app/types/records.ts';
import type { BlocContent, ContentTemplate } from '#app/types/templates.ts';
import { indexRoute as Shell } from '../module.partnerworkspace.ts';

export const exhibitor = { id: 'x1', name: 'Acme' };

export interface WorkspaceOptions extends AppOptions {
  /** The roles of the user's account "a1" with the exhibitor "x1". An administrator by default. */
  roles?: ExhibitorAccountRole[];
  templates?: ContentTemplate[];
}

/** Opens the real workspace. `api` is asked first; the shell's own two requests have default responses. */
export async function renderWorkspace({
  roles = ['ADMIN'],
  templates = [],
  ...options
}: WorkspaceOptions = {}) {
  // Merged separately, since the nested event below would otherwise drop the caller's other
  // settings. The cockpit is on by default, and a caller's own exhibitor settings override it.
  const configuration = options.event?.configuration;
  const app = await renderInApp(
    (inputs) => (
      <Route
        path="/demo/partner-workspace/:exhibitorworkspaceid"
        render={(route) => <Shell {...inputs} {...route} />}
      />
    ),
    {
      path: '/demo/partner-workspace/x1',
      ...options,
      event: {
        ...options.event,
        configuration: {
          ...configuration,
          exhibitors: { useExhibitorCockpit: true, ...configuration?.exhibitors },
        },
      },
      user:
        options.user === null
          ? null
          : {
              exhibitorAccounts: [{ id: 'a1', exhibitorId: exhibitor.id, exhibitor, roles }],
              ...options.user,
            },
      // Template lists are answered here without asking the caller's api. For the exhibitor query
      // the default applies only to undefined, so a test can still answer with null or an empty
      // list.
      async api(request) {
        if (request.path.includes('/list/partnerwrk/')) return templates;
        const response = await options.api?.(request);
        return response === undefined && request.path.includes('/partner/x1/front/query')
          ? [exhibitor]
          : response;
      },
    },
  );
  // Waits for the loading state and any page message to be gone, so a workspace that stays on a
  // message fails here and not in the test's later steps.
  await waitFor(() =>
    expect(document.querySelector('.partnerworkspace.loading, .app-page > .message')).toBeNull(),
  );
  return app;
}

/** The workspace with one bloc of this type on its home page. */
export function renderWorkspaceBloc(
  type: string,
  options: WorkspaceOptions & { properties?: BlocContent['properties']; content?: Partial<BlocContent> } = {},
) {
  // The content is spread last, so properties given inside it replace those passed separately.
  const blocContent = content('c1', type, { properties: options.properties ?? {}, ...options.content });
  const home = template('partnerhome', { blocs: [bloc('b1', [blocContent])] });
  return renderWorkspace({ ...options, templates: [home, ...(options.templates ?? [])] });
}
