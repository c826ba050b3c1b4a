import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const compress = promisify(brotliCompress);

/**
 * Writes a Brotli copy beside each text file of the build, about a seventh smaller than gzip. Only beside files with a
 * hash in their name: the others may be edited on the server, and their copy would not follow.
 *
 * @param {string} folder
 */
export async function compressFiles(folder) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  const texts = files.filter((path) => /-[\w-]{8}\.(js|css|json|svg|wasm)$/.test(path));
  await Promise.all(
    texts.map(async (path) => {
      const file = join(folder, path);
      await writeFile(`${file}.br`, await compress(await readFile(file)));
    }),
  );
}
