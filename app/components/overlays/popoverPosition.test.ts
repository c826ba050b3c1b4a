// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { position } from './popoverPosition.ts';

/**
 * The box's top centre hangs from the target's bottom centre, 10 pixels below it.
 */
const defaults = {
  placement: ['top', 'center'],
  targetPlacement: ['bottom', 'center'],
  offset: 10,
  borderOffset: 10,
  minWidth: 0,
};

const rectangle = (left: number, top: number, width: number, height: number) => ({
  left,
  top,
  width,
  height,
});

// Each row holds the window size, the target, the box's own size, the options, and the expected
// left, top, width and height. In the first, centring under 340 gives left 240; 240 + 200 + 20
// exceeds 400, so left becomes 400 - 200 - 10 = 190.
it.each([
  ['kept from the right edge', [400, 800], rectangle(300, 100, 80, 20), [200, 100], {}, [190, 130, 200, 100]],
  ['above a low target', [400, 600], rectangle(100, 550, 80, 20), [80, 100], {}, [100, 430, 80, 100]],
  ['beside a covered target', [400, 300], rectangle(50, 100, 50, 20), [150, 250], {}, [110, 40, 150, 250]],
  ['as wide as the window', [400, 800], rectangle(0, 100, 400, 20), [900, 100], {}, [10, 130, 380, 100]],
  [
    'at an offset of its own',
    [900, 800],
    rectangle(400, 100, 100, 20),
    [80, 50],
    { offset: [0, 4] },
    [410, 124, 80, 50],
  ],
  [
    'left of its anchor',
    [900, 800],
    rectangle(400, 100, 100, 20),
    [80, 50],
    { placement: ['center', 'left'], targetPlacement: ['center', 'left'] },
    [310, 85, 80, 50],
  ],
])('%s', (_name, [width, height], target, [boxWidth, boxHeight], options, expected) => {
  vi.stubGlobal('innerWidth', width);
  vi.stubGlobal('innerHeight', height);
  const box = document.createElement('div');
  // jsdom does no layout and would measure every box as zero, so the intrinsic size is supplied
  // here.
  box.getBoundingClientRect = () => rectangle(0, 0, boxWidth ?? 0, boxHeight ?? 0) as DOMRect;
  const style = position(box, target, { ...defaults, ...options } as typeof defaults);
  expect([style.left, style.top, style.width, style.height]).toEqual(expected);
});
