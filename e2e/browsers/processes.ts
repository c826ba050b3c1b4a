import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';

/**
 * Repeats an attempt until it returns something; throws its last error, or that `what` didn't come, after half a
 * minute.
 */
export async function until<T>(
  what: string,
  attempt: () => T | undefined | Promise<T | undefined>,
): Promise<T> {
  const end = Date.now() + 30_000;
  for (;;) {
    let failure: unknown;
    try {
      const result = await attempt();
      if (result !== undefined) return result;
    } catch (error) {
      failure = error;
    }
    if (Date.now() > end) throw failure ?? new Error(`Waited in vain for ${what}`);
    await wait(50);
  }
}

export async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

export interface Program {
  process: ChildProcess;
  /** Ends the program and what it has started. */
  stop(): Promise<void>;
}

export function startProgram(command: string, args: string[], env: NodeJS.ProcessEnv = {}): Program {
  const program = spawn(command, args, {
    // A process group of its own.
    detached: true,
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
    env: { ...process.env, ...env },
  });
  const ended = once(program, 'exit');
  return {
    process: program,
    async stop() {
      if (program.pid && program.exitCode === null) {
        process.kill(-program.pid);
        await ended;
      }
    },
  };
}
