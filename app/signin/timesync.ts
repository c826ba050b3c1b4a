/** The offset of the server's clock from the device's, in milliseconds. */
export interface ClockOffset {
  /** Above 0 when the device is behind. */
  value: number;
  /** Half the round-trip time. */
  accuracy: number;
}

const resampleThreshold = 10_000;
const maxAttempts = 4;

/** Samples a large offset several times, and keeps the sample with the shortest round trip. */
export async function timesync(server: string, timeout: number): Promise<ClockOffset> {
  let best = await measure(server, timeout);
  for (let attempt = 1; attempt < maxAttempts && best.value >= resampleThreshold; attempt++) {
    const next = await measure(server, timeout);
    if (next.accuracy < best.accuracy) best = next;
  }
  return best;
}

async function measure(server: string, timeout: number): Promise<ClockOffset> {
  const sent = Date.now();
  const url = `${server.replace(/\/?$/, '/')}servertime?nc=${sent}`;
  const response = await fetch(url, { method: 'HEAD', signal: AbortSignal.timeout(timeout) }).catch(
    (error: unknown) => {
      throw error instanceof DOMException && error.name === 'TimeoutError' ? new Error('timeout') : error;
    },
  );
  const received = Date.now();
  const serverTime = Date.parse(response.headers.get('date') ?? '');
  if (response.status !== 200 || Number.isNaN(serverTime)) throw response;
  const accuracy = (received - sent) / 2;
  return { value: serverTime + accuracy - received, accuracy };
}
