import { type ApiCall, ApiError, type FeatureRoutes } from '../routes.ts';
import type { PlatformStore } from '../store.ts';

/** A stand-in for the reCAPTCHA service's script: the challenge is one button. */
const script = `window.grecaptcha ??= (() => {
  const widgets = [];
  const show = (widget, isPassed) => {
    const label = document.documentElement.lang === 'fr' ? 'Je ne suis pas un robot' : 'I am not a robot';
    widget.button.textContent = (isPassed ? '✓ ' : '') + label;
    widget.button.setAttribute('aria-pressed', isPassed);
  };
  const execute = (id) => {
    show(widgets[id], true);
    widgets[id].callback?.('token-' + crypto.randomUUID());
  };
  const render = (elementId, { sitekey, callback }) => {
    if (!sitekey) throw new Error('Missing required parameters: sitekey');
    const button = Object.assign(document.createElement('button'), { type: 'button', className: 'lightbtn' });
    const id = widgets.push({ button, callback }) - 1;
    button.onclick = () => execute(id);
    show(widgets[id], false);
    document.getElementById(elementId).append(button);
    return id;
  };
  return { render, execute, reset: (id) => show(widgets[id], false) };
})();`;

const spentTokens = new WeakMap<PlatformStore, Set<unknown>>();

/** The service confirms each token once, whatever then becomes of the request. */
export function spendToken({ platform, fields }: Pick<ApiCall, 'platform' | 'fields'>): void {
  const { captcha } = fields;
  if (!captcha) return;
  const spent = spentTokens.get(platform) ?? new Set();
  if (spent.has(captcha)) throw new ApiError(400, 'This captcha was used before.');
  spentTokens.set(platform, spent.add(captcha));
}

export const routes: FeatureRoutes = {
  servers: {
    recaptcha: () => (ctx, next) => {
      if (ctx.path !== '/recaptcha/api') return next();
      ctx.type = 'js';
      ctx.body = script;
      return undefined;
    },
  },
};
