/** The fields we read of React's internal fiber node. */
interface Fiber {
  type: unknown;
  stateNode: unknown;
  memoizedProps: unknown;
  return: Fiber | null;
}

/**
 * Returns the component that rendered an element: its instance, or the type and props of a function component.
 * React has no public API for this.
 */
export function componentOf(element: Element | null): unknown {
  const key = element && Object.keys(element).find((name) => name.startsWith('__reactFiber$'));
  let fiber = key ? (element as unknown as Record<string, Fiber | null>)[key] : null;
  while (fiber && typeof fiber.type !== 'function') fiber = fiber.return;
  if (!fiber) return undefined;
  return fiber.stateNode ?? { type: fiber.type, props: fiber.memoizedProps };
}
