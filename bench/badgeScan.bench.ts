/*
 * Measures a badge scan in a real browser with a fake camera, first in the built app and then on a
 * bare page. A visitor signs in so that the badge can be filmed, then an exhibitor signs in on the
 * scan page, which goes offline before the timed rounds. The functions given to page.evaluate run
 * inside the page: they are sent as source text, so they can use their arguments and the page's
 * globals but no constant or import of this module. Both parts give one first time and nine later
 * ones, which are summed up alike.
 */
import { createRequire } from 'node:module';
import type jsQR from 'jsqr';
import { chromium, type Page } from 'playwright-core';
import { describe } from 'vitest';
import { startSandbox } from '#sandbox/server.ts';
import { phone, signIn, signInFromPrompt, waitForApp } from '../e2e/browser.ts';
import { fakeCamera } from '../e2e/partnerworkspace/fakeCamera.ts';
import { findChromium } from '../tools/setup.mjs';
import { benchOnce, buildApp, startCpuClock } from './browserBench.ts';

/**
 * The time from a badge being before the camera to the first frame with its lead form, without a network. The
 * yardstick is a bare page that runs jsqr on every frame of the same camera, and shows nothing.
 */

const rounds = 9;
/**
 * Built at load, before the benchmark starts, so that compare finds the folder ready.
 */
const buildFolder = buildApp('scan');

/** Starts the camera with the badge already before it, and counts from its first frame. */
async function timeFirstScan(): Promise<number> {
  const video = document.querySelector('.webscan video');
  // Stays NaN if the first frame is missed, so the result is NaN and not a believable wrong time.
  let start = Number.NaN;
  // The timeStamp of an event counts from the same origin as performance.now(), so the two can be
  // subtracted below.
  video?.addEventListener('loadeddata', ({ timeStamp }) => (start = timeStamp), { once: true });
  document.querySelector<HTMLElement>('.btnscan')?.click();
  while (!document.querySelector('.partnerscanmodal textarea')) await new Promise(requestAnimationFrame);
  // A frame callback runs before its frame is painted. The timer moves the end of the measure to a
  // later task.
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - start;
}

/** Takes the badge away (a disabled track is black), and validates the open form. */
async function endScan(): Promise<void> {
  const stream = document.querySelector<HTMLVideoElement>('.webscan video')?.srcObject as MediaStream;
  for (const track of stream.getTracks()) track.enabled = false;
  // Clicks again every half second until the form is gone. The selector skips a form that already
  // carries the dismiss class, so its button isn't pressed twice.
  while (document.querySelector('.partnerscanmodal')) {
    await new Promise((resolve) => setTimeout(resolve, 500));
    document.querySelector<HTMLElement>('.partnerscanmodal:not(.dismiss) footer button')?.click();
  }
}

/** Brings the badge back before the running camera. */
async function timeNextScan(pause: number): Promise<number> {
  const stream = document.querySelector<HTMLVideoElement>('.webscan video')?.srcObject as MediaStream;
  await new Promise((resolve) => setTimeout(resolve, pause));
  // The clock starts after the pause, which therefore doesn't count in the returned time.
  const start = performance.now();
  for (const track of stream.getTracks()) track.enabled = true;
  while (!document.querySelector('.partnerscanmodal textarea')) await new Promise(requestAnimationFrame);
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - start;
}

/** The first read counts from the camera's first frame, the others from the badge's return. */
async function timeBareReads(count: number): Promise<number[]> {
  const decode = (window as unknown as { jsQR: typeof jsQR }).jsQR;
  const video = Object.assign(document.createElement('video'), { autoplay: true, muted: true });
  const stream = await navigator.mediaDevices.getUserMedia({ video: true });
  const [track] = stream.getTracks() as [MediaStreamTrack];
  document.body.replaceChildren(Object.assign(video, { srcObject: stream }));
  await new Promise((resolve) => video.addEventListener('loadeddata', resolve));
  const { videoWidth: width, videoHeight: height } = video;
  // The pixels are read back for every frame, and willReadFrequently keeps the canvas in ordinary
  // memory, where that is cheap.
  const context = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!;
  const times: number[] = [];
  // With a count of 9 this gives 10 times: the first read and nine others, as in timeScans.
  while (times.length <= count) {
    const start = performance.now();
    track.enabled = true;
    // A frame without a readable code makes the decoder return null, so the loop takes the next
    // frame until one is read.
    do {
      await new Promise(requestAnimationFrame);
      context.drawImage(video, 0, 0);
    } while (!decode(context.getImageData(0, 0, width, height).data, width, height));
    times.push(performance.now() - start);
    track.enabled = false;
    // Leaves the picture black for a while, so that the next read can't succeed on an old frame.
    await new Promise((resolve) => setTimeout(resolve, 500));
  }
  track.stop();
  return times;
}

async function timeScans(page: Page) {
  const times: number[] = [];
  const cpuTimes: number[] = [];
  for (let round = 0; round <= rounds; round += 1) {
    // The clock is read before endScan, so closing the form isn't counted. The pause of a later
    // round does fall within the CPU figure, though not within the time.
    const cpuTime = await startCpuClock(page);
    // The pauses spread the badge's arrival over the interval between two decoded frames.
    times.push(await (round === 0 ? page.evaluate(timeFirstScan) : page.evaluate(timeNextScan, round * 15)));
    cpuTimes.push(await cpuTime());
    await page.evaluate(endScan);
  }
  return { times, cpuTimes };
}

/**
 * Keeps the first time apart, since it includes the camera's start. For 812, 90, 70 and 80 the
 * others sort to 70, 80, 90: the median is at index 3 >> 1 = 1, so 80, and the worst is 90.
 */
function summary(times: number[]): string {
  const [first, ...others] = times.map(Math.round);
  others.sort((one, other) => one - other);
  return `first ${first} ms; then median ${others[others.length >> 1]} ms, worst ${others.at(-1)} ms`;
}

async function compare(): Promise<void> {
  // The camera comes before the browser, which takes the camera's arguments at launch.
  const camera = fakeCamera(30);
  const sandbox = await startSandbox({ pages: 'built', buildFolder });
  const browser = await chromium.launch({ executablePath: findChromium(), args: camera.args });
  const open = async (path: string) => {
    // Each browser.newPage has a context of its own, so the visitor and the exhibitor don't share
    // a session.
    const page = await browser.newPage({ viewport: phone, locale: 'en-GB' });
    // The prefetched files alone overflow the default buffer.
    await page.addInitScript(() => performance.setResourceTimingBufferSize(2000));
    await page.goto(sandbox.url + path);
    return page;
  };
  try {
    const visitor = await open('/content/badge');
    await waitForApp(visitor);
    await signIn(visitor, 'Camille');
    await camera.film(visitor.getByRole('img', { name: 'Badge' }));
    await visitor.close();

    const exhibitor = await open('/scans');
    await waitForApp(exhibitor);
    await signInFromPrompt(exhibitor, 'Noé');
    await exhibitor.locator('.leaditem').first().waitFor();
    // The WebAssembly file must have arrived before the network is cut, or it could no longer be
    // fetched for the scans.
    await exhibitor.waitForFunction(() =>
      performance.getEntriesByType('resource').some(({ name }) => name.endsWith('.wasm')),
    );
    await exhibitor.context().setOffline(true);
    const { times, cpuTimes } = await timeScans(exhibitor);
    console.log(`badge to lead form: ${summary(times)}`);
    console.log(`CPU of the page's thread meanwhile: ${summary(cpuTimes)}`);
    await exhibitor.close();

    // Opened as a page, a script shows as text and doesn't run, so none of the app's code competes
    // with the yardstick.
    const bare = await open('/config.js');
    await bare.addScriptTag({ path: createRequire(import.meta.url).resolve('jsqr') });
    console.log(`yardstick, badge to text: ${summary(await bare.evaluate(timeBareReads, rounds))}`);
  } finally {
    await browser.close();
    await sandbox.close();
    camera.remove();
  }
}

describe('a badge before the camera', () => benchOnce('the scan page, then a bare page', compare));
