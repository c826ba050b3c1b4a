import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Locator } from 'playwright-core';

const [width, height] = [1280, 720];

/** The luminance of a camera frame in which the canvas is held, slightly tilted, before a grey wall. */
function frameOf(source: HTMLCanvasElement, size: { width: number; height: number }): string {
  const context = new OffscreenCanvas(size.width, size.height).getContext('2d')!;
  context.fillStyle = '#888';
  context.fillRect(0, 0, size.width, size.height);
  context.translate(size.width / 2, size.height / 2);
  context.rotate(0.2);
  context.drawImage(source, -source.width / 2, -source.height / 2);
  const { data } = context.getImageData(0, 0, size.width, size.height);
  return Array.from({ length: data.length / 4 }, (_none, index) =>
    String.fromCharCode(data[index * 4]!),
  ).join('');
}

/** A camera that plays a video file. It shows an empty wall until `film` is called. Pass `args` to `startJourney`. */
export function fakeCamera(framesPerSecond = 10) {
  const folder = mkdtempSync(join(tmpdir(), 'camera-'));
  const file = join(folder, 'video.y4m');
  const header = Buffer.from(
    `YUV4MPEG2 W${width} H${height} F${framesPerSecond}:1 Ip A1:1 C420jpeg\nFRAME\n`,
  );
  const noColour = Buffer.alloc((width * height) / 2, 128);
  const write = (luminance: Buffer) => writeFileSync(file, Buffer.concat([header, luminance, noColour]));
  write(Buffer.alloc(width * height, 128));
  return {
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      `--use-file-for-fake-video-capture=${file}`,
    ],
    /** Streams opened from now on show this canvas. */
    film: async (canvas: Locator) =>
      write(Buffer.from(await canvas.evaluate(frameOf, { width, height }), 'latin1')),
    remove: () => rmSync(folder, { recursive: true }),
  };
}

export type FakeCamera = ReturnType<typeof fakeCamera>;
