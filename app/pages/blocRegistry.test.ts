import { expectTypeOf, test } from 'vitest';
import type { BlocContentProps, BlocDataInit } from '#app/types/pages.ts';
import { registerBloc } from './blocRegistry.ts';

interface Properties {
  max: number;
}

interface State {
  items: string[];
}

/**
 * Never rendered; its body only has to compile. Properties and state can both be missing, hence
 * the undefined in the expected types.
 */
function Names({ template, blocState, update }: BlocContentProps<Properties, State>) {
  expectTypeOf(template.properties?.max).toEqualTypeOf<number | undefined>();
  expectTypeOf(blocState?.items).toEqualTypeOf<string[] | undefined>();
  // @ts-expect-error: not a field of the state
  update({ item: [] });
  return null;
}

test('a bloc and its datainit agree on properties and state', () => {
  registerBloc('names', {
    component: Names,
    datainit: (_page, blocState) => expectTypeOf(blocState).toEqualTypeOf<Partial<State>>(),
  });
  // Here `items` holds numbers while `Names` expects strings, so registering the two together must
  // not compile.
  const loadNumbers: BlocDataInit<Properties, { items: number[] }> = () => {};
  // @ts-expect-error: the state differs
  registerBloc('names', { component: Names, datainit: loadNumbers });
});

test('typed props can be passed to the shared bloc components', () => {
  expectTypeOf<BlocContentProps<Properties, State>>().toExtend<BlocContentProps>();
});
