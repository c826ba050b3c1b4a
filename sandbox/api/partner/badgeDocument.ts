/*
 * Draws a person's badge as an SVG with name, company and a QR code, and files it in the blob
 * storage. badgeUrl makes the drawing, stores it under a random name and hands back a signed
 * address, so each call leaves a new file.
 */
import { randomUUID } from 'node:crypto';
import { renderSVG } from 'uqr';
import { blobStorageOf, container } from '../../blobStorage.ts';
import { lettering, picture, rect } from '../../demo/pictures/svg.ts';
import { escapeXml } from '../../demo/text.ts';
import type { Entity } from '../../model.ts';
import type { ApiCall } from '../../routes.ts';

/**
 * The text is centred on x=200, the middle of the 400 wide badge. A null or undefined value gives
 * an empty line.
 */
const line = (y: number, size: number, text: unknown) =>
  `<text x="200" y="${y}" font-size="${size}" text-anchor="middle" ${lettering}>${escapeXml(String(text ?? ''))}</text>`;

function badge(person: Entity): string {
  // The QR code holds the badge id or, without one, the person's id. The attributes place it as a
  // nested SVG: 80 + 240 leaves 80 on the right, so it is centred.
  const code = renderSVG(String(person.badgeId ?? person.id)).replace(
    '<svg ',
    '<svg x="80" y="260" width="240" height="240" ',
  );
  const name =
    line(130, 36, person.firstname) + line(172, 36, person.lastname) + line(220, 20, person.company);
  return picture(400, 560, rect(0, 0, 400, 560, '#f7f5f0') + rect(0, 0, 400, 60, '#1d2433') + name + code);
}

/** Stores a person's printable badge as a private file, and returns its signed URL. */
export function badgeUrl({ platform, origin, caller }: ApiCall, person: Entity): string {
  const storage = blobStorageOf(platform);
  const blobName = randomUUID();
  const url = `${origin}/blob/${container}/${blobName}`;
  storage.slots.set(blobName, {
    url,
    accountId: caller.accountId,
    isPublic: false,
    blocks: new Map(),
    blob: {
      body: Buffer.from(badge(person)),
      type: 'image/svg+xml',
      disposition: 'inline',
      name: 'badge.svg',
    },
  });
  // The slot keeps the bare URL; the signature, made for "r", is added just to the returned one.
  return url + storage.sign(blobName, 'r');
}
