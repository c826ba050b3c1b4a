/*
 * Loads one exhibitor's leaderboard and draws it as a table inside a page bloc. The workspace
 * supplies the two ids for the request, `useAsync` tracks its progress, and `LoadingState` takes
 * the status together with the retry. The table appears once entries have arrived, and it keeps
 * the order in which the server sent them.
 */
import './leads.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import trophy from '../scan/pictures/trophy.svg';
import { type LeaderboardEntry, partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';

/**
 * The rank comes from the entry, not from its position, so two entries can share rank 1 and the
 * next one show 3. Missing ranks and names leave blanks: an entry with just the last name Hopper
 * reads " Hopper".
 */
function Leaderboard({ entries }: { entries: LeaderboardEntry[] }) {
  const { translate } = useI18nResource();
  return (
    <div className="wrk-rows bloc-lightbg">
      <table className="leaderboard wrk-table">
        <thead>
          <tr>
            <th className="rank">
              <img src={trophy} alt={translate('partnerwrk.scanleaderboard.rank')} width={28} height={28} />
            </th>
            <AppTextLabel component="th" i18n="partnerwrk.scanleaderboard.team" />
            <AppTextLabel component="th" className="number" i18n="partnerwrk.scanleaderboard.nbleads" />
          </tr>
        </thead>
        <tbody>
          {entries.map(({ rank, firstname, lastname, scanCount }, position) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: entries have no ids and are never reordered
            <tr key={position}>
              <td className="rank">
                <strong>{rank?.rank}</strong>{' '}
                {rank?.exAequo && <small className="bloc-lighttext">ex-aequo</small>}
              </td>
              <td>{`${firstname ?? ''} ${lastname ?? ''}`}</td>
              <td className="number">{scanCount}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

/** The team's members, ranked by their number of leads. */
export function BlocPartnerScanLeaderboard(props: BlocContentProps) {
  const { rm, exhibitorId } = useWorkspace();
  const { status, value, retry } = useAsync(() => partnerApi.leaderboard(rm, exhibitorId), [rm, exhibitorId]);
  // An undefined value and an empty list both render null here. With `value?.length && ...` an
  // empty list would print a 0.
  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerscanleaderboard">
      <BlocTitle {...props} />
      <div className={classNames('bloc-content', status === 'loading' && 'loading')}>
        <LoadingState status={status} retry={retry} />
        {value?.length ? <Leaderboard entries={value} /> : null}
      </div>
    </DynamicBloc>
  );
}
