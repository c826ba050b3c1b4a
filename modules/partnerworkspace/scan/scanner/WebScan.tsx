/*
 * Shows the camera picture and lends its video and canvas elements to the frame-reading scan. A
 * parent calls `start` through the ref; the scan then reports readiness back through
 * `onReadyChange`, which sets the `ready` class and keeps the close button on screen. Closing only
 * calls `onClose`: the parent holds the scan's handle and has to dispose it, and that disposal
 * resets the ready state.
 */
import './WebScan.css';
import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useCloseOnNavigation } from '#app/shell/useCloseOnNavigation.ts';
import { type CameraScanOptions, startCameraScan } from './cameraScan.ts';
import { loadDecoder } from './qrDecoder.ts';
import type { ScanHandle, ScanHandlers } from './scanTypes.ts';

export interface WebScanner {
  start(handlers: ScanHandlers): ScanHandle | null;
}

export interface WebScanSettings extends Pick<CameraScanOptions, 'sourceId' | 'scanInterval'> {
  containerClass?: string;
  videoClass?: string;
  videoStyle?: CSSProperties;
}

interface WebScanProps {
  ref: Ref<WebScanner>;
  settings?: WebScanSettings;
  /** Offers to close the view, even while the browser still waits for the camera. */
  isActive?: boolean | undefined;
  onClose?: (() => void) | undefined;
  children?: ReactNode;
}

/** Keeps the keyboard off the page under the camera view. A dialog that is already open keeps the focus. */
function takeFocus(button: HTMLButtonElement) {
  // The function lives outside the component so that the ref keeps one identity. An inline
  // callback would run again at each render and pull the focus back to the button.
  const opener = document.activeElement;
  if (!opener?.closest('[role="dialog"]')) button.focus();
  return () => {
    // Focus goes back only if the button still has it, so a user who has moved on is not
    // interrupted.
    if (document.activeElement === button && opener instanceof HTMLElement) opener.focus();
  };
}

/** The camera view. */
export function WebScan({ ref, settings = {}, isActive, onClose, children }: WebScanProps) {
  const { translate } = useI18nResource();
  const [isReady, onReadyChange] = useState(false);
  const videoRef = useRef<HTMLVideoElement>(null);
  const canvasRef = useRef<HTMLCanvasElement>(null);
  // `isActive` covers the wait for the camera, `isReady` the time a stream is shown.
  const isOpen = isActive || isReady;
  useCloseOnNavigation(isOpen, () => onClose?.());

  // Loaded now, because the network may be gone by the first scan.
  useEffect(() => {
    loadDecoder().catch((error) => getLogger('Badge').warn('the QR decoder was not preloaded', error));
  }, []);

  useImperativeHandle(ref, () => ({
    start(handlers) {
      const [video, canvas] = [videoRef.current, canvasRef.current];
      // Gives null while the elements are not mounted. The component's own elements come after the
      // spread, so settings cannot replace them.
      return video && canvas && startCameraScan(handlers, { ...settings, video, canvas, onReadyChange });
    },
  }));

  return (
    <div className={classNames('webscan', settings.containerClass, isReady && 'ready')}>
      <canvas ref={canvasRef} hidden />
      <video
        ref={videoRef}
        className={settings.videoClass}
        style={settings.videoStyle}
        autoPlay
        playsInline
        muted
      />
      {isOpen && (
        <button
          ref={takeFocus}
          type="button"
          className="webscan-close iconbtn"
          aria-label={translate('actions.close')}
          onClick={onClose}
          onKeyDown={({ key }) => key === 'Escape' && onClose?.()}
        >
          <i className="velmar-cancel" />
        </button>
      )}
      {children}
    </div>
  );
}
