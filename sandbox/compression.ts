import { Readable } from 'node:stream';
import { promisify } from 'node:util';
import { constants, createGzip, gzip } from 'node:zlib';
import type { Middleware } from 'koa';

const smallest = 1024;
const options = { level: constants.Z_BEST_SPEED };
const zip = promisify(gzip);

/** Compresses text responses like a real server, so that a throttled network shows realistic load times. */
export const compress: Middleware = async (ctx, next) => {
  // The later handlers run first, because the checks below need the body, type and headers that
  // they set.
  await next();
  const { body } = ctx;
  const isText = /json|text|javascript|svg/.test(ctx.type);
  const isCompressed = ctx.res.hasHeader('Content-Encoding');
  // In Koa, `respond === false` means that a handler writes to the raw response itself, so the
  // body here must be left alone.
  if (ctx.respond === false || !body || !isText || isCompressed || !ctx.acceptsEncodings('gzip')) return;
  if (body instanceof Readable) {
    ctx.body = body.pipe(createGzip(options));
  } else {
    const text = typeof body === 'string' ? body : JSON.stringify(body);
    // Returning here also skips the headers below, which would otherwise announce gzip for a plain
    // body.
    if (text.length < smallest) return;
    const { type } = ctx;
    ctx.body = await zip(text, options);
    ctx.type = type;
  }
  ctx.set('Content-Encoding', 'gzip');
  ctx.vary('Accept-Encoding');
};
