/*
 * Keeps each database as a text file in the app's directory, under a name made of a prefix and the
 * database's name. Saving goes through a second file, and a failed read is tried once more. A
 * failure that ends an operation is logged and rethrown as a `FileAdapterError` with the device's
 * error as its cause.
 */
import { getLogger } from '#app/helpers/logging.ts';
import { errorToText } from '#app/helpers/texts/errorToText.ts';
import { getFileDirectory } from '#app/platform/devicePlatform.ts';
import { resolveDirectory } from '#app/platform/files.ts';
import type { DatabaseAdapter } from '#app/types/database.ts';

/** The message names the failed operation, followed by the device's error. */
export class FileAdapterError extends Error {
  override readonly name = 'FileAdapterError';
}

interface Options {
  /** Prefix of every file name. */
  prefix: string;
  /** Shown in log lines. */
  deviceId?: string;
}

/** Stores each database as a file in the app's directory on the phone. */
export class DeviceFileDatabaseAdapter implements DatabaseAdapter {
  readonly #prefix: string;
  readonly #tag: string;

  constructor({ prefix, deviceId }: Options) {
    this.#prefix = prefix;
    this.#tag = `[DeviceFileDatabaseAdapter${deviceId ? ` - ${deviceId}` : ''}]`;
  }

  /**
   * Writes to a temporary file and then renames it, so that an interrupted save leaves the old database
   * intact.
   */
  async saveDatabase(dbName: string, text: string): Promise<void> {
    this.#log('debug', `saving database ${dbName}`);
    // With the prefix `app`, the database `db` is first written to `app__db.new` and then renamed
    // to `app__db`.
    const file = await this.#attempt(
      () => this.#getFile(`${dbName}.new`),
      `error getting file for ${dbName}`,
      'Unable to get file',
    );
    await this.#attempt(
      async () => {
        await file.write(new Blob([text], { type: 'text/plain' }));
        // Must wait for the complete write; an earlier rename could put a partial file under the
        // real name.
        await file.rename(this.#fileName(dbName));
      },
      `error writing file for ${dbName}`,
      'Unable to write file',
    );
  }

  async loadDatabase(dbName: string): Promise<string> {
    this.#log('info', `loading database ${dbName}`);
    // Only the reading below is retried. Failing to get the file rejects at once.
    const file = await this.#attempt(
      () => this.#getFile(dbName),
      `error getting file ${dbName}`,
      'Unable to read file',
    );
    let text: string;
    let logSuffix = '';
    try {
      text = await file.readText();
    } catch (error) {
      // Only a warning, as the second read may still succeed; if it fails too, `#attempt` logs an
      // error and rejects.
      this.#log('warn', `retry loading ${dbName}`, error);
      text = await this.#attempt(
        () => file.readText(),
        `error reading file ${dbName}`,
        'Unable to read file',
      );
      // Says that the second read was needed, whatever error the first one gave.
      logSuffix = ' with timeout';
    }
    this.#log('info', `loaded database ${dbName}${logSuffix}`);
    return text;
  }

  async deleteDatabase(dbName: string): Promise<void> {
    this.#log('debug', `delete database ${dbName}`);
    await this.#attempt(
      async () => (await this.#getFile(dbName)).remove(),
      `error delete database ${dbName}`,
      'Unable delete database',
    );
  }

  #fileName(dbName: string): string {
    return `${this.#prefix}__${dbName}`;
  }

  async #getFile(dbName: string) {
    const directory = await resolveDirectory(getFileDirectory());
    return directory.getFile(this.#fileName(dbName));
  }

  /**
   * `logMessage` goes to the log only, while `text`, followed by the device's error, becomes the
   * message that callers receive.
   */
  async #attempt<T>(operation: () => Promise<T>, logMessage: string, text: string): Promise<T> {
    try {
      return await operation();
    } catch (error) {
      this.#log('error', logMessage, error);
      throw new FileAdapterError(text + errorToText(error), { cause: error });
    }
  }

  #log(level: 'debug' | 'info' | 'warn' | 'error', message: string, ...args: unknown[]): void {
    getLogger('Data')[level](`${this.#tag} ${message}`, ...args);
  }
}
