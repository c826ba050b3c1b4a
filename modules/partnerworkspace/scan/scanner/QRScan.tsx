/*
 * Renders the scanner into the document body and registers it with the manager, through which
 * screens start scans. The requested setting and the point-of-sale probe determine the mode, and
 * the mode selects a starter. A start completes the caller's handlers with logging ones, turns
 * them into handlers of plain text and passes them on. Before registration, the manager's `start`
 * returns null.
 */
import { getLogger } from '#app/helpers/logging.ts';
import './QRScan.css';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { classNames } from '#app/helpers/classNames.ts';
import type { BarcodeScannerSettings } from '#app/platform/plugins.ts';
import { afterCameraPermission } from './afterCameraPermission.ts';
import { chooseMode, type ModeSetting } from './chooseMode.ts';
import { startNativeScan } from './nativeScan.ts';
import { posScannerProbe } from './PosScannerProbe.ts';
import { startPosScan } from './posScan.ts';
import type { QRScanManager } from './QRScanManager.ts';
import { onDispose, runScan } from './scanLifetime.ts';
import {
  type QRScanMode,
  QRScanSteps,
  type ScanHandle,
  type ScanHandlers,
  type Scanner,
} from './scanTypes.ts';
import { WebScan, type WebScanner } from './WebScan.tsx';

export interface QRScanProps<Value> {
  mode?: ModeSetting;
  nativeSettings?: Partial<BarcodeScannerSettings>;
  manager?: QRScanManager<Value>;
  /** Turns the caller's handlers into handlers of the text that is read. */
  transformHandlers(handlers: ScanHandlers<Value>): ScanHandlers;
  isActive?: boolean;
  /** The user closed the camera view. */
  close?(): void;
  children?: ReactNode;
}

const logger = getLogger('UI');

const loggingHandlers: ScanHandlers<unknown> = {
  onData: (value) => logger.info('scan :', value),
  onCanceled: () => logger.info('scan canceled'),
  onError: (error) => logger.error('the scan failed', error),
};

function useHasPosScanner(): boolean | undefined {
  // Takes the result of an earlier probe at once, so a later mount knows its answer from the first
  // render.
  const [exists, setExists] = useState(posScannerProbe.exists);
  useEffect(() => {
    // `init` returns one shared promise, so several mounts cause a single probe. A failed probe
    // also resolves, with `exists` set to false.
    posScannerProbe.init().then(() => setExists(posScannerProbe.exists));
  }, []);
  return exists;
}

/** Reads QR codes in the way that suits the device. Scans are started through its `manager`. */
export function QRScan<Value>(props: QRScanProps<Value>) {
  const { manager, nativeSettings, transformHandlers } = props;
  const mode = chooseMode(props.mode, useHasPosScanner());
  const webScanner = useRef<WebScanner>(null);

  useEffect(() => {
    const starters: Record<QRScanMode, (handlers: ScanHandlers) => ScanHandle | null> = {
      // Null tells the caller that no scan was started.
      unknown: () => null,
      native: (handlers) => startNativeScan(handlers, nativeSettings),
      pos: startPosScan,
      // The camera is started only after the permission step, within the lifetime of this run. A
      // refusal is reported as an error of the `init` step.
      web: (handlers) =>
        runScan((signal) =>
          afterCameraPermission(
            signal,
            () => {
              // The web view can be gone by the time permission arrives, in which case nothing
              // starts.
              const scan = webScanner.current?.start(handlers);
              // Ties the camera scan to the signal of the run, since the handle returned to the
              // caller belongs to the run and not to this inner scan.
              if (scan) onDispose(signal, scan.dispose);
            },
            (data) => handlers.onError({ data, step: QRScanSteps.init, mode: 'web' }),
          ),
        ),
    };
    const scanner: Scanner<Value> = {
      // The caller's handlers are spread last and replace the logging defaults, which remain for
      // those left out. The merge comes before the transformation, as both sets take the caller's
      // type of value.
      start: (handlers) => starters[mode](transformHandlers({ ...loggingHandlers, ...handlers })),
    };
    manager?.register(scanner);
    // A new mode, setting or transformation registers a new object after this cleanup. The manager
    // ignores the removal of an object that is not its current one, so a scanner registered by
    // another mount stays.
    return () => manager?.unregister(scanner);
  }, [manager, mode, nativeSettings, transformHandlers]);

  // A portal, because an animated page or bloc would confine the fixed layer.
  return createPortal(
    <div className={classNames('qrscan', `mode-${mode}`, props.isActive ? 'active' : 'inactive')}>
      {mode === 'web' && <WebScan ref={webScanner} isActive={props.isActive} onClose={props.close} />}
      {props.children}
    </div>,
    document.body,
  );
}
