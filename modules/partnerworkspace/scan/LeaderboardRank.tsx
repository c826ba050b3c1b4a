/*
 * Shows the user's rank on a button, which opens a message with the same figure and an
 * explanation. `useRank` reads the rank after mounting and again when `useLeadsUpdate` returns a
 * new value, each time through a timer. Until a read succeeds, the trophy stands without a number.
 */
import './LeaderboardRank.css';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { scanApi } from '#app/data/endpoints/scanApi.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import trophy from './pictures/trophy.svg';
import { useLeadsUpdate } from './useLeads.ts';

type Rank = Awaited<ReturnType<typeof scanApi.getRank>>;

/** A rank younger than this is refreshed only after `refreshDelay`, so that a run of scans costs one request. */
const freshFor = 60_000;
const refreshDelay = 30_000;

function useRank(exhibitorId: string): Rank | undefined {
  const requestManagers = useAppSelector(({ event }) => event.requestManagers);
  const updated = useLeadsUpdate();
  const [rank, setRank] = useState<Rank>();
  // Minus infinity makes the first age infinite, so the first read is not delayed. A ref suffices,
  // since the time is not displayed.
  const readAt = useRef(Number.NEGATIVE_INFINITY);
  // An effect event sees the latest request managers and exhibitor without being restarted by
  // them. A new exhibitor alone therefore triggers no read, which is why the component needs its
  // `key`.
  const read = useEffectEvent(async () => {
    if (!requestManagers) return;
    try {
      setRank(await scanApi.getRank(requestManagers, exhibitorId));
      // Reached only after a successful read: a failure keeps the earlier rank and its age.
      readAt.current = Date.now();
    } catch (error) {
      getLogger('Badge').warn('cannot get rank', error);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: new leads may have changed the rank
  useEffect(() => {
    // A rank read 20 seconds ago is read again in 30 seconds; one read 70 seconds ago, at once.
    const timer = setTimeout(() => read(), Date.now() - readAt.current > freshFor ? 0 : refreshDelay);
    // An update during the wait replaces the timer, so both updates share one request. Unmounting
    // cancels it too.
    return () => clearTimeout(timer);
  }, [updated]);
  return rank;
}

const RankFigure = ({ rank }: { rank: Rank | undefined }) => (
  <span className="rankfigure">
    <img src={trophy} alt="" width={28} height={28} />
    <span className="rank">{rank?.rank}</span> {rank?.exAequo && <span className="exaequo">ex-aequo</span>}
  </span>
);

const RankMessage = ({ rank }: { rank: Rank | undefined }) => (
  <div className="leaderboardrank-message">
    <RankFigure rank={rank} />
    <AppLabel component="div" i18n="partnerscan.leaderboard" />
  </div>
);

/** The user's rank in the exhibitor's team. Give it the exhibitor as its `key`. */
export function LeaderboardRank({ currentExhibitorId }: { currentExhibitorId: string }) {
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  const rank = useRank(currentExhibitorId);
  return (
    <button
      type="button"
      className="leaderboardrank plainbtn"
      onClick={({ currentTarget }) =>
        dispatch(messageActions.showMessage(RankMessage, { rank }, currentTarget))
      }
    >
      <span className="visually-hidden">{translate('partnerscan.rank')} </span>
      <RankFigure rank={rank} />
    </button>
  );
}
