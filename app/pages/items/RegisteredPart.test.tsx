// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import { useLayoutEffect } from 'react';
import { expect, it, vi } from 'vitest';
import { registerItemTemplatePart } from './itemTemplateParts.ts';
import type { ItemTemplateProps } from './itemTypes.ts';
import { RegisteredPart } from './RegisteredPart.tsx';

vi.mock('../loading/moduleLoader.ts', async (original) => ({
  ...(await original()),
  loadModule: async () => ({}),
}));

function Page() {
  // A layout effect runs after the first render of RegisteredPart, which therefore finds no part
  // yet, and before any passive effect. Registering during the render instead would let the first
  // lookup succeed and skip the late path.
  useLayoutEffect(() => registerItemTemplatePart('showonmap', () => <p>On the map</p>), []);
  return <RegisteredPart name="showonmap" inputs={{} as ItemTemplateProps} />;
}

it('renders a part whose module arrives between the render and its effects', async () => {
  render(<Page />);
  expect(await screen.findByText('On the map')).toBeDefined();
});
