import { useEffect, useEffectEvent } from 'react';
import { realtimeHost } from '#app/core/realtimeService.ts';
import { LiveSessionRealtime } from '../shared/LiveSessionRealtime.ts';
import type { LiveSource } from './liveDatasource.ts';

type Callbacks = Pick<LiveSessionRealtime, 'onRefreshLive' | 'onReceiveState' | 'onReceiveWallState'>;

/** Watches the live while the component is mounted. States are only asked for when there is a callback for them. */
export function useLiveRealtime({ eventid, livesessionid }: LiveSource, callbacks: Callbacks): void {
  const latest = useEffectEvent(() => callbacks);
  const withStates = Boolean(callbacks.onReceiveState);
  useEffect(() => {
    const realtime = new LiveSessionRealtime(realtimeHost, eventid, livesessionid, false, withStates);
    realtime.onRefreshLive = () => latest().onRefreshLive?.();
    realtime.onReceiveState = (state) => latest().onReceiveState?.(state);
    realtime.onReceiveWallState = (data) => latest().onReceiveWallState?.(data);
    return () => realtime.shutdown();
  }, [eventid, livesessionid, withStates]);
}
