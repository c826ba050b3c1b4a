import type { AppConfig, VisualConfiguration } from '#app/types/config.ts';
import type { Velmar } from '#app/types/velmar.ts';
import { builtInConfig, builtInVisualConf, defaultSplashTheme } from './builtInConfig.ts';

export interface Configuration {
  velmar: Velmar;
  config: AppConfig;
  visualconf: VisualConfiguration;
}

/** Adds the defaults that the configuration script left out. Objects that it set are not merged with them. */
export function readConfiguration(): Configuration {
  window.velmar ??= {};
  const velmar = window.velmar;
  velmar.config ??= builtInConfig;
  velmar.visualconf ??= builtInVisualConf;
  velmar.visualconf.splashscreen ??= defaultSplashTheme;
  return { velmar, config: velmar.config, visualconf: velmar.visualconf };
}
