import type { MySpaceModuleComponent, MySpaceModuleConfig, MySpaceTabModule } from '../mySpaceTypes.ts';

/** The configured modules of a tab, without those whose type has no component. */
export function getTabModules(
  configs: readonly MySpaceModuleConfig[] | undefined,
  getComponent: (type: string) => MySpaceModuleComponent | undefined,
): MySpaceTabModule[] {
  return (configs ?? []).flatMap((config) => {
    const component = getComponent(config.type);
    return component ? [{ id: config.id ?? config.type, type: config.type, component, arg: config }] : [];
  });
}
