import {
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { loadAssets } from '#app/components/content/loadAssets.ts';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { appConfig } from '#app/data/requests/apiClient.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';

declare global {
  /** Defined by the reCAPTCHA service's script, which adds `render` once it has loaded the rest of itself. */
  var grecaptcha:
    | {
        render?(elementId: string, parameters: Record<string, unknown>): number;
        reset(widget: number): void;
        execute(widget: number): void;
      }
    | undefined;
}

/** Milliseconds between two checks for the service's script. */
const checkInterval = 1000;

const defaults = {
  theme: 'light',
  type: 'image',
  size: 'normal',
  tabindex: '0',
  hl: 'en',
  badge: 'bottomright',
};

export interface ReCaptchaOperations {
  reset(): void;
  execute(): void;
}

export interface ReCaptchaProps extends Partial<typeof defaults> {
  ref?: Ref<ReCaptchaOperations>;
  sitekey?: string | undefined;
  elementID?: string;
  /** With "onload" the service's script finds the element and renders the widget itself. */
  render?: 'onload' | 'explicit';
  /** Called after the widget was rendered. */
  onloadCallback?(): void;
  verifyCallback?(token: string): void;
  expiredCallback?(): void;
  onloadCallbackName?: string;
  verifyCallbackName?: string;
}

const isServiceReady = () => globalThis.grecaptcha?.render !== undefined;

async function loadService(): Promise<void> {
  const { recaptchaUrl } = appConfig();
  if (!recaptchaUrl) throw new Error('the configuration has no "recaptchaUrl"');
  await loadAssets([{ url: `${recaptchaUrl}/recaptcha/api.js`, readyCheck: isServiceReady }]);
}

/** `retry` is there once the service's script could not be loaded. */
function useService(): { ready: boolean; retry: (() => void) | undefined } {
  const [ready, setReady] = useState(isServiceReady);
  const { status, retry } = useAsync(loadService, [], {
    onError: (error) => getLogger('UI').error('cannot load the reCAPTCHA', error),
  });
  const isLoaded = status === 'success';
  useEffect(() => {
    if (ready) return undefined;
    const check = () => setReady(isServiceReady());
    if (isLoaded) check();
    const timer = setInterval(check, checkInterval);
    return () => clearInterval(timer);
  }, [ready, isLoaded]);
  return { ready, retry: !ready && status === 'error' ? retry : undefined };
}

/** The reCAPTCHA widget. A page holds one at a time. */
export function ReCaptcha({
  ref,
  elementID = 'g-recaptcha',
  render = 'onload',
  onloadCallback,
  verifyCallback,
  expiredCallback,
  onloadCallbackName,
  verifyCallbackName,
  ...options
}: ReCaptchaProps) {
  const { ready, retry } = useService();
  const isExplicit = render === 'explicit' && onloadCallback !== undefined;
  const [wasReadyAtFirst] = useState(ready);
  const widget = useRef<number>(undefined);
  const [operations] = useState<ReCaptchaOperations>(() => ({
    reset: () => widget.current !== undefined && globalThis.grecaptcha?.reset(widget.current),
    execute: () => widget.current !== undefined && globalThis.grecaptcha?.execute(widget.current),
  }));
  useImperativeHandle(ref, () => operations);

  const onVerified = useEffectEvent((token: string) => verifyCallback?.(token));
  const onExpired = useEffectEvent(() => expiredCallback?.());
  const renderWidget = useEffectEvent(() => {
    if (widget.current !== undefined || !(isExplicit || wasReadyAtFirst)) return;
    const callbacks = { callback: onVerified, 'expired-callback': expiredCallback && onExpired };
    try {
      widget.current = globalThis.grecaptcha?.render?.(elementID, { ...defaults, ...options, ...callbacks });
      onloadCallback?.();
    } catch (error) {
      // The service throws without a site key, which must not take the whole form down.
      getLogger('UI').error('cannot render the reCAPTCHA', error);
    }
  });
  useEffect(() => {
    if (ready) renderWidget();
  }, [ready]);
  // The service needs the widget's element, which a passive effect's clean-up would find removed.
  useLayoutEffect(() => () => void operations.reset(), [operations]);

  if (retry) return <ErrorState onRetry={retry} />;
  return isExplicit ? (
    <div
      id={elementID}
      className="captcha"
      data-onloadcallbackname={onloadCallbackName}
      data-verifycallbackname={verifyCallbackName}
    />
  ) : (
    <div
      id={elementID}
      className="captcha g-recaptcha"
      data-sitekey={options.sitekey}
      data-theme={options.theme}
      data-type={options.type}
      data-size={options.size}
      data-badge={options.badge}
      data-tabindex={options.tabindex}
    />
  );
}
