/*
 * Decides whether the user may scan and for which exhibitor, then shows that exhibitor's leads
 * with the controls for scanning. Access is worked out on each render from the event's
 * configuration, the user's accounts, the route and the last choice, and the outcome is a login
 * request, a refusal or the scan screen. On the screen, a badge that is read goes through
 * showScanForm into the store, and the list comes back through useLeads. The exhibitor's id ties
 * these together, so a change of exhibitor switches the list, the export, the rank and the target
 * of new scans.
 */
import './BlocPartnerScan.css';
import { useEffect, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { WithPopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { ActionQueueStatus } from '#app/data/queue/ActionQueueStatus.tsx';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import { ExportLeadsButton } from './ExportLeadsButton.tsx';
import { LeaderboardRank } from './LeaderboardRank.tsx';
import { PersonLeads } from './PersonLeads.tsx';
import { StoreBanner } from './StoreBanner.tsx';
import { getExhibitorAccount, type ScanAccess } from './scanAccess.ts';
import { editLead, queueInterruptedScans, showScanForm } from './scanActions.ts';
import { useBadgeScanner } from './useBadgeScanner.tsx';
import { useLeads } from './useLeads.ts';

type BlocProps = BlocContentProps<{ leaderboard?: boolean }>;

interface ScreenProps {
  bloc: BlocProps;
  access: ScanAccess;
  popovermgr: PopoverManagerHandle;
  setExhibitor(exhibitorId: string): void;
}

/**
 * Offers the exhibitors among which the user can choose. The value follows the access result
 * rather than a state of its own, so the selection shows the exhibitor that is really in use.
 */
function ExhibitorPicker({ access, setExhibitor }: Pick<ScreenProps, 'access' | 'setExhibitor'>) {
  const { translate } = useI18nResource();
  return (
    <div className="exhibitorpicker">
      <select
        aria-label={translate('partnerscan.exhibitor')}
        value={access.account?.exhibitorId}
        onChange={({ target }) => setExhibitor(target.value)}
      >
        {access.choices.map(({ id, exhibitorId, exhibitor }) => (
          <option key={id} value={exhibitorId}>
            {exhibitor?.name}
          </option>
        ))}
      </select>
    </div>
  );
}

/**
 * The list and the rank are keyed by exhibitor, so choosing another one mounts both afresh and no
 * state of the former exhibitor carries over.
 */
function ScanScreen({ bloc, access, popovermgr, setExhibitor }: ScreenProps) {
  const dispatch = useAppDispatch();
  // Access may be granted without an account, to a user who scans in their own name. The id is
  // then undefined, the title has no name and the rank is left out.
  const { exhibitorId, exhibitor } = access.account ?? {};
  const leads = useLeads(exhibitorId);
  // scanBadge starts a scan, from the button or the bloc's action, while scanner is what the hook
  // needs rendered, placed at the end of the bloc. The callback passes on the exhibitor selected
  // in this render.
  const { scanBadge, scanner } = useBadgeScanner(bloc.event, popovermgr, (badge) =>
    dispatch(showScanForm(badge, exhibitorId)),
  );
  // Runs when the screen mounts, which includes the return of a user whose session had ended:
  // scans whose form was cut off are queued then.
  useEffect(() => dispatch(queueInterruptedScans()), [dispatch]);

  return (
    <DynamicBloc {...bloc} onActionClick={scanBadge}>
      {access.choices.length > 0 && <ExhibitorPicker access={access} setExhibitor={setExhibitor} />}
      <header className="partnerscan-header">
        <h1>
          <AppTextLabel i18n="partnerscan.title" />
          {exhibitor && ` - ${exhibitor.name}`}
        </h1>
        {leads.length > 0 && (
          <span className="leadscount bloc-lightbg">
            {leads.length} <i className="velmar-user" />
          </span>
        )}
        <ExportLeadsButton exhibitorId={exhibitorId} />
      </header>
      <PersonLeads key={exhibitorId} leads={leads} onOpen={(lead) => dispatch(editLead(lead))} />
      <StoreBanner event={bloc.event} />
      <footer className="partnerscan-footer bloc-lightborder">
        <ActionQueueStatus />
        {exhibitorId && bloc.template.properties?.leaderboard && (
          <LeaderboardRank key={exhibitorId} currentExhibitorId={exhibitorId} />
        )}
        <button type="button" className="btnscan" onClick={scanBadge}>
          <i className="velmar-scan-qr-code" />
          <AppTextLabel i18n="partnerscan.scan" />
        </button>
      </footer>
      {scanner}
    </DynamicBloc>
  );
}

function LoginRequired() {
  const dispatch = useAppDispatch();
  const login = (
    <AsyncButton onClick={() => dispatch(loginActions.showLogin())}>
      <AppTextLabel i18n="login" />
    </AsyncButton>
  );
  return <EmptyState className="messagebloc" icon="velmar-lock" i18n="login.required" action={login} />;
}

/** Scans visitors' badges into leads, and lists them. Works offline. */
export function BlocPartnerScan(props: BlocProps) {
  const { event, match } = props;
  // Includes the event's id, so a choice made at one event doesn't carry over to another.
  const chosenKey = `${event.eventid}scans-currentexhibitorid`;
  const [chosen, setChosen] = useState(() => readText(chosenKey));
  const user = useAppSelector((state) => state.user.currentUser?.detail);
  // Must stay below the hooks above, which React needs to run in the same order on every render,
  // with or without a user.
  if (!user) return <LoginRequired />;

  const fromRoute = match?.params.exhibitorworkspaceid;
  const access = getExhibitorAccount(event.detail?.configuration, user.exhibitorAccounts, {
    fromRoute,
    chosen,
  });
  if (access.noaccess) return <EmptyState icon="velmar-lock" i18n="partner-workspace.noaccess" />;

  // The state updates the screen at once, and the stored copy brings the choice back when the bloc
  // is next opened.
  function setExhibitor(exhibitorId: string) {
    setChosen(exhibitorId);
    writeText(chosenKey, exhibitorId);
  }
  // Keyed by user, so a change of user discards the open screen with its popovers and starts a new
  // one.
  return (
    <WithPopoverManager key={user.id}>
      {(popovermgr) => (
        <ScanScreen bloc={props} access={access} popovermgr={popovermgr} setExhibitor={setExhibitor} />
      )}
    </WithPopoverManager>
  );
}
