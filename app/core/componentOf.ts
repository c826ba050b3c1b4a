/** What React keeps on an element it has drawn: the place of the element in the tree of components. */
interface Fiber {
  type: unknown;
  stateNode: unknown;
  memoizedProps: unknown;
  return: Fiber | null;
}

/**
 * The component that drew an element: its instance, or for a function, which has none, what it was drawn with.
 * React has no public way to ask this.
 */
export function componentOf(element: Element | null): unknown {
  const key = element && Object.keys(element).find((name) => name.startsWith('__reactFiber$'));
  let fiber = key ? (element as unknown as Record<string, Fiber | null>)[key] : null;
  while (fiber && typeof fiber.type !== 'function') fiber = fiber.return;
  if (!fiber) return undefined;
  return fiber.stateNode ?? { type: fiber.type, props: fiber.memoizedProps };
}
