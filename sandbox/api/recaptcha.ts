import { type ApiCall, ApiError, type FeatureRoutes } from '../routes.ts';
import type { PlatformStore } from '../store.ts';

/** The reCAPTCHA service's script loads the rest from another host, which has its own name in an installation. */
const loader = `document.head.append(Object.assign(document.createElement('script'), {
  src: document.currentScript.src.replace('//recaptcha.', '//recaptcha-files.').replace('api.js', 'widget.js'),
}));`;

/** A stand-in for the rest: the challenge is one button. */
const widget = `window.grecaptcha ??= (() => {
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
      const script = { '/recaptcha/api.js': loader, '/recaptcha/widget.js': widget }[ctx.path];
      if (!script) return next();
      ctx.type = 'js';
      ctx.body = script;
      return undefined;
    },
  },
};
