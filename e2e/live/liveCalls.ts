import { ines } from '#sandbox/demo/people.ts';
import type { Sandbox } from '#sandbox/server.ts';

/** Makes a request to a demo live, such as "POST start". Without a token, its speaker makes it. */
export async function callLive<T>(
  sandbox: Sandbox,
  liveId: string,
  request: string,
  body?: object,
  token?: string,
): Promise<T> {
  const [method, path] = request.split(' ');
  const response = await fetch(`${sandbox.url}/api/event/rive-neuve/livesessions/front/${liveId}/${path}`, {
    method,
    headers: { authorization: `Bearer ${token ?? (await sandbox.issueToken(ines))}` },
    body: body && JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`${request}: ${response.status} ${await response.text()}`);
  return response.json();
}
