import type { FeatureRoutes } from '../routes.ts';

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
    widgets[id].callback?.('token-1');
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
