import { createContext, useContext } from 'react';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { StyleRecord } from '#app/types/config.ts';
import type { Exhibitor, ExhibitorAccount, ExhibitorAccountRole } from '#app/types/records.ts';
import type { ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';

export interface PartnerWorkspaceConfiguration {
  customCSS?: string;
  style?: StyleRecord;
  menu?: { themeid?: string; style?: StyleRecord };
  /** The bloc theme of the workspace's modals. */
  popins?: { themeid?: string };
}

/** Templates read it as `customcontext`; components call `useWorkspace`. */
export interface PartnerContext {
  type: 'partnerwrk';
  exhibitor: Exhibitor | undefined;
  /** The signed-in user's account with this exhibitor. */
  exhibitorAccount: ExhibitorAccount;
  roles: ExhibitorAccountRole[];
  templates: ContentTemplate[] | undefined;
  configuration: PartnerWorkspaceConfiguration | undefined;
  getTemplate<Config = PageTemplateConfig>(
    contentType: string,
    tinyUrl: string,
  ): ContentTemplate<Config> | undefined;
  refreshExhibitorData(): void;
}

export const WorkspaceContext = createContext<PartnerContext | null>(null);

/** The open workspace, for its blocs and their modals. */
export function useWorkspace() {
  const context = useContext(WorkspaceContext);
  const rm = useAppSelector((state) => state.event.requestManagers);
  const settings = useAppSelector((state) => state.event.detail?.configuration);
  if (!context || !rm) throw new Error('This bloc only works inside the partner workspace.');
  return {
    context,
    rm,
    /** The event's configuration. */
    settings,
    exhibitorId: context.exhibitorAccount.exhibitorId,
    isAdmin: context.roles.includes('ADMIN'),
  };
}

const isFormId = (id: unknown): id is string => typeof id === 'string' && id !== '';

/** The form of a workspace page: the first `formTemplateId` in the last bloc that has one. */
export function formTemplateOfPage(context: Pick<PartnerContext, 'getTemplate'>, tinyUrl: string) {
  return context
    .getTemplate('page', tinyUrl)
    ?.config?.blocs?.map(({ content }) =>
      content?.map(({ properties }) => properties?.formTemplateId).find(isFormId),
    )
    .findLast(isFormId);
}
