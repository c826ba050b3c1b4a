/**
 * Resolves with the response, unless it is a web page. The platform's servers never send one, whatever the status: a
 * gateway does while they are down, and a wifi network that wants a sign-in. Neither says anything about the request.
 * Some servers label an empty response as a page.
 */
export async function fromPlatform(response: Response): Promise<Response> {
  const isPage = response.headers.get('content-type')?.includes('text/html');
  if (isPage && (await response.clone().text()))
    throw new Error(`${response.url} was answered with a web page, not by the platform`);
  return response;
}
