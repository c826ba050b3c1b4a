import type { AppConfig, VisualConfiguration } from '#app/types/config.ts';
import type { Velmar } from '#app/types/velmar.ts';
import { builtInConfig, builtInVisualConf, defaultSplashLook } from './builtInConfig.ts';

/** Completes what the configuration script set; a record that it set gets no key from the built-in one. */
export function readConfiguration(): { velmar: Velmar; config: AppConfig; visualconf: VisualConfiguration } {
  window.velmar ??= {};
  const velmar = window.velmar;
  velmar.config ??= builtInConfig;
  velmar.visualconf ??= builtInVisualConf;
  velmar.visualconf.splashscreen ??= defaultSplashLook;
  return { velmar, config: velmar.config, visualconf: velmar.visualconf };
}
