import { useEffect, useEffectEvent } from 'react';
import { realtimeHost } from '#app/core/realtimeService.ts';
import { LiveSessionRealtime } from '../shared/LiveSessionRealtime.ts';
import type { LiveSource } from './liveDatasource.ts';

type Callbacks = Pick<LiveSessionRealtime, 'onRefreshLive' | 'onReceiveWallState'>;

/** Watches the live while the component is mounted, on the second screen if it has a callback for that. */
export function useLiveRealtime({ eventid, livesessionid }: LiveSource, callbacks: Callbacks): void {
  const latest = useEffectEvent(() => callbacks);
  const isScreen = Boolean(callbacks.onReceiveWallState);
  useEffect(() => {
    const realtime = new LiveSessionRealtime(realtimeHost, eventid, livesessionid, false, isScreen);
    realtime.onRefreshLive = () => latest().onRefreshLive?.();
    realtime.onReceiveWallState = (data) => latest().onReceiveWallState?.(data);
    return () => realtime.shutdown();
  }, [eventid, livesessionid, isScreen]);
}
