import '../shared/actionButtons.css';
import './SessionItemAction.css';
import { useEffect, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { CalendarSessionsGenerator } from '#app/pages/links/calendarExport.tsx';
import type { ExhibitorAccount, Session } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import { type FavoriteOptions, ItemAgendaButton } from './ItemAgendaButton.tsx';
import {
  ExportLeadsButton,
  SessionPageLink,
  type SharingLink,
  SharingLinks,
} from './PartnerSessionTools.tsx';
import { errorTextKey } from './useAgendaButton.ts';

interface SessionItemActionProps extends ItemTemplateProps {
  favorite?: FavoriteOptions;
  disableICS?: boolean;
  disablePartnerSharing?: boolean;
  disablePartnerGoToSession?: boolean;
  disablePartnerExport?: boolean;
  itemActionLinks?: SharingLink[];
}

const errorDuration = 3000;

/** The text key of the last refusal, for a few seconds. */
function useErrorLine() {
  // An object, so that the same failure twice restarts the timer.
  const [error, setError] = useState<{ textKey: string }>();
  useEffect(() => {
    if (!error) return undefined;
    const timer = setTimeout(() => setError(undefined), errorDuration);
    return () => clearTimeout(timer);
  }, [error]);
  const show = (code: number) => setError({ textKey: errorTextKey(code) });
  return [error?.textKey, show] as const;
}

/** The user's account with the exhibitor, on the sessions page of that exhibitor's workspace only. */
function workspaceAccount({ page, datacontext }: ItemTemplateProps): ExhibitorAccount | undefined {
  const context = datacontext?.customcontext as { exhibitorAccount?: ExhibitorAccount } | undefined;
  return page?.tinyurl === 'partnersessions' ? context?.exhibitorAccount : undefined;
}

/** The switch is on the item template of the page's content "sessionssearch". */
function allowsCalendarExport({ page }: ItemTemplateProps): boolean {
  const itemtemplate = page?.data.sessionssearch?.itemtemplate as ItemTemplateConfig | undefined;
  return Boolean(itemtemplate?.template?.allowexporttocalendar);
}

/** The action bar of a session item: the agenda button, or in a workspace the exhibitor's tools. */
export function SessionItemAction(props: SessionItemActionProps) {
  const [errorTextKey, showError] = useErrorLine();
  const session = props.data as Session | null | undefined;
  if (!session) return null;
  const account = workspaceAccount(props);
  return (
    <div className={classNames('sessionitemactions', props.className)}>
      {errorTextKey && (
        <span className="session-error" role="alert">
          <AppTextLabel i18n={errorTextKey} />
        </span>
      )}
      {!account && !props.disableFavLink && (
        <ItemAgendaButton session={session} options={props.favorite} onFailure={showError} />
      )}
      {account && !props.disablePartnerExport && (
        <ExportLeadsButton session={session} exhibitorId={account.exhibitorId} />
      )}
      {allowsCalendarExport(props) && !props.disableICS && (
        <span className="calendarslot">
          <CalendarSessionsGenerator items={session} itemAction />
        </span>
      )}
      {account && !props.disablePartnerSharing && (
        <SharingLinks session={session} links={props.itemActionLinks} />
      )}
      {account && !props.disablePartnerGoToSession && <SessionPageLink session={session} />}
    </div>
  );
}
