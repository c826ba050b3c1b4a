import { useLayoutEffect, useMemo, useRef } from 'react';
import { encode } from 'uqr';
import { getLogger } from '#app/helpers/logging.ts';

export interface QRCodeProps {
  /** Without a text, or with one that is too long for a code, the canvas stays empty. */
  text: string | null | undefined;
  /** The accessible name of the picture. */
  label: string;
  /** Width and height in CSS pixels. */
  size?: number | undefined;
  /** Error-correction level. */
  level?: 'L' | 'M' | 'Q' | 'H' | undefined;
  className?: string | undefined;
}

/** Scanners need a light margin around the code, on dark themes too. In modules. */
const quietZone = 4;

function draw(context: CanvasRenderingContext2D, modules: boolean[][]): void {
  const { width } = context.canvas;
  // Edges on whole pixels: anti-aliasing would leave grey seams between the modules.
  const edge = (index: number) => Math.round((index * width) / modules.length);
  context.fillStyle = '#fff';
  context.fillRect(0, 0, width, width);
  context.fillStyle = '#000';
  modules.forEach((row, y) => {
    row.forEach((isDark, x) => {
      if (isDark) context.fillRect(edge(x), edge(y), edge(x + 1) - edge(x), edge(y + 1) - edge(y));
    });
  });
}

function modulesOf(text: string, ecc: QRCodeProps['level']): boolean[][] | undefined {
  try {
    return encode(text, { ecc, border: quietZone }).data;
  } catch (error) {
    getLogger('UI').warn('cannot make a QR code', error);
    return undefined;
  }
}

export function QRCode({ text, label, size = 260, level = 'L', className }: QRCodeProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const modules = useMemo(() => (text ? modulesOf(text, level) : undefined), [text, level]);
  useLayoutEffect(() => {
    const context = modules && canvas.current?.getContext('2d');
    if (!context) return undefined;
    draw(context, modules);
    return () => context.clearRect(0, 0, size, size);
  }, [modules, size]);
  return (
    <canvas
      ref={canvas}
      className={className}
      style={{ imageRendering: 'pixelated' }}
      width={size}
      height={size}
      {...(modules && { role: 'img', 'aria-label': label })}
    />
  );
}
