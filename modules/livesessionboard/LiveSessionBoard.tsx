/*
 * Runs the board from which a live is controlled, with the list of steps beside the detail of the
 * selected one. A store made once per board holds the data: hub states flow into it, and the
 * panels call it to update, reload or reset. The panels keep what belongs to the screen alone,
 * such as the selection, the unsaved drafts and which panel is in front. Another step can be
 * selected only after the open detail has agreed to be left, and the list gets the same check for
 * starting a step.
 */
import './LiveSessionBoard.css';
import {
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { flushSync } from 'react-dom';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { Loader } from '#app/components/controls/Loader.tsx';
import type { CanCloseGuards } from '#app/components/overlays/CanCloseContext.ts';
import { WithPopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { useLiveStates } from '#modules/livesession/shared/useLiveStates.ts';
import { useWakeUp } from '#modules/livesession/shared/useWakeUp.ts';
import type { AssetsDatasource } from '#modules/livesessioneditors/shared/editorProps.ts';
import type { Drafts } from '#modules/livesessioneditors/shared/panel/useWorkingCopy.ts';
import { useAttempt } from '#modules/livesessioneditors/shared/useAttempt.ts';
import type { LiveSessionBoardDatasource } from './boardDatasource.ts';
import { type BoardData, BoardStore } from './boardStore.ts';
import type { OpenScreen, PanelProps } from './boardTypes.ts';
import { getColorPalette } from './getColorPalette.ts';
import { LiveSessionBoardStepDetail } from './LiveSessionBoardStepDetail.tsx';
import { currentStepOf, stepsOf } from './liveChanges.ts';
import { LiveSessionBoardItems } from './steplist/LiveSessionBoardItems.tsx';
import { useSelectedStep } from './useSelectedStep.ts';

export interface LiveSessionBoardProps {
  datasource: LiveSessionBoardDatasource;
  eventid: string;
  languages: readonly string[];
  realtimehost: string | undefined;
  visualconfig: VisualConfiguration | undefined;
  openPreview: OpenScreen;
  /** The remaining props are for a host that embeds the board, such as a back office. */
  openProd?: OpenScreen;
  assetsdatasource?: AssetsDatasource;
  /**
   * Called after the first render with a live, then whenever the live or the selected step becomes
   * another object.
   */
  onStateChanged?(live: LiveSession, selectedStep: LiveSessionStep | undefined): void;
}

interface PanelsProps
  extends LiveSessionBoardProps,
    Omit<PanelProps, 'datasource' | 'languages' | 'attempt'> {
  data: BoardData;
  reload(): Promise<void>;
  onReset(): Promise<void>;
}

function Panels({ data, reload, ...props }: PanelsProps) {
  const { popovermgr, datasource, languages, livesession, settle, onUpdateLiveSession, visualconfig } = props;
  const attempt = useAttempt(reload);
  // States may have been missed while the device slept, so the board loads its data again.
  useWakeUp(reload);
  const [stepid, select] = useSelectedStep(livesession);
  const [showItems, setShowItems] = useState(false);
  const root = useRef<HTMLDivElement>(null);
  // Null while no detail panel has registered its guard; leaving is then allowed.
  const detail = useRef<Pick<CanCloseGuards, 'canClose'>>(null);
  const colorpalette = useMemo(() => getColorPalette(visualconfig), [visualconfig]);

  // Undefined when no step is selected, and also when the selected id is no longer in the live.
  const step = stepsOf(livesession).find(({ id }) => id === stepid);
  // An effect event sees the latest props without being a dependency, so a host that passes a new
  // callback on each render doesn't get a call each time.
  const notify = useEffectEvent((...state: [LiveSession, typeof step]) => props.onStateChanged?.(...state));
  useEffect(() => notify(livesession, step), [livesession, step]);

  // Start, Stop and Reopen take one another's place, under a thumb that may have tapped twice, as do the two panels.
  const current = currentStepOf(livesession);
  // A change in one of these can put another button in the same place. The layout effect then runs
  // before the browser paints, so the guard is set before the new button can be seen. The list
  // must keep its length, as React compares dependencies by position.
  const shownParts = [livesession.isActive, current?.id, current?.isEnded, stepid, showItems];
  // biome-ignore lint/correctness/useExhaustiveDependencies: these are what the buttons depend on
  useLayoutEffect(ignoreSecondClick, shownParts);

  // A map that is altered in place and never set again, so storing a draft causes no render here.
  // It belongs to the panels rather than to a detail, and so outlives the detail's remounting.
  const [draftsByDetail] = useState(() => new Map<string, Drafts>());
  // The live's own configuration takes the place of a step when none is selected. As the detail's
  // React key, this also gives each step a fresh panel, so that no local state passes from one
  // step to the next.
  const detailKey = stepid ?? 'liveconfig';
  const drafts = draftsByDetail.get(detailKey) ?? new Map();
  // Stores the map on the first visit; later renders put the same one back, so the detail keeps
  // writing to one object.
  draftsByDetail.set(detailKey, drafts);

  // Holds the steps removed on this board whose editor may close. The detail learns of it through
  // `isRemovedHere`.
  const [removedHere, setRemovedHere] = useState<string[]>([]);
  /** Closes the step's editor, unless it has unsaved changes. */
  function onRemoved({ id }: LiveSessionStep) {
    // A step that was never opened has no drafts and counts as unchanged. The updater form keeps
    // both ids when two removals finish close together.
    if (!draftsByDetail.get(id)?.size) setRemovedHere((ids) => [...ids, id]);
  }

  // Asks the open detail whether it may be left, and drops its drafts on a yes. `drafts` is the
  // map from the render that made this call, so the right one is cleared even if the selection
  // moves during the wait.
  async function canLeaveDetail(): Promise<boolean> {
    const canLeave = (await detail.current?.canClose()) ?? true;
    // While the live runs, its editor is closed, and nobody was asked.
    if (canLeave && !livesession.isActive) drafts.clear();
    return canLeave;
  }

  /** On narrow screens the list covers the detail panel, so the focus moves with it. */
  function onShowItems(show: boolean) {
    // Rendered synchronously, because the focus call that follows needs the panel to be in its new
    // state; a hidden element cannot take the focus.
    flushSync(() => setShowItems(show));
    root.current
      ?.querySelector<HTMLElement>(show ? '.livesessionboard-items button' : '.stepdetail-header')
      ?.focus({ preventScroll: true });
  }

  // Without a step, this leads to the live's configuration.
  async function onSelectStep(chosen: LiveSessionStep | undefined) {
    // Choosing the step that is already open asks nothing and keeps its drafts. A refusal ends
    // here, so the selection and the list stay as they are.
    if (chosen?.id !== stepid && !(await canLeaveDetail())) return;
    select(chosen?.id);
    // Also reached when the open step is chosen again, which is how a tap in the list leads back
    // to its detail.
    if (showItems) onShowItems(false);
  }

  // Both panels get the same live and the same ways to change it.
  const shared = { popovermgr, datasource, languages, livesession, attempt, settle, onUpdateLiveSession };
  return (
    <div ref={root} className="livesessionboard">
      <LiveSessionBoardItems
        {...shared}
        selectedstep={stepid}
        onSelectStep={onSelectStep}
        onRemoved={onRemoved}
        onReset={props.onReset}
        canStart={canLeaveDetail}
        nbClients={data.nbClients}
        showItems={showItems}
        openPreview={props.openPreview}
        openProd={props.openProd}
      />
      <LiveSessionBoardStepDetail
        {...shared}
        key={detailKey}
        ref={detail}
        eventid={props.eventid}
        stepid={stepid}
        isRemovedHere={stepid !== undefined && removedHere.includes(stepid)}
        currentState={data.currentState}
        livesessionPassword={data.password}
        showItems={showItems}
        onShowItems={onShowItems}
        onSelectStep={onSelectStep}
        onRestored={select}
        visualconfig={visualconfig}
        colorpalette={colorpalette}
        drafts={drafts}
        assetsdatasource={props.assetsdatasource}
      />
    </div>
  );
}

export function LiveSessionBoard(props: LiveSessionBoardProps) {
  // The initializer runs for the first render only, so the store stays with the datasource and
  // host it was given then. Another datasource needs a new mount of the board.
  const [store] = useState(() => new BoardStore(props.datasource, props.realtimehost));
  // `open` is the subscription, and what it returns ends it. `getData` must return the same object
  // until something changes, or React would render without end. The store's methods are passed
  // without their object, here and below, so they must not depend on being called on it.
  const data = useSyncExternalStore(store.open, store.getData);
  useLiveStates(props.eventid, props.datasource.liveSessionId, store.receive);
  const { live } = data;
  // Checked before the live, so a failure shows even when a live is known. Both this return and
  // the loader unmount the panels, and the drafts and selection state they hold go with them.
  if (data.hasFailed) return <ErrorState message="Oups..." onRetry={store.retry} />;
  if (!live) return <Loader className="livesessionboard isloading" />;
  return (
    <WithPopoverManager>
      {(popovermgr) => (
        <Panels
          {...props}
          data={data}
          popovermgr={popovermgr}
          livesession={live}
          settle={store.settle}
          onUpdateLiveSession={store.update}
          reload={store.reload}
          onReset={store.reset}
        />
      )}
    </WithPopoverManager>
  );
}
