/** Whether it is labelled as a web page, which a proxy may have sent in the platform's place. */
export const isWebPage = ({ headers }: Response): boolean =>
  Boolean(headers.get('content-type')?.includes('text/html'));

/**
 * Resolves with the response, unless it is a web page of somebody else's: a wifi network that wants a sign-in sends one
 * with status 200, a gateway with 404 or 5xx while the platform is down. Neither says anything about the request. With
 * any other status the page is the web server's way to refuse, if the server is one that `refusesWithPages`. Some
 * servers label an empty response as a page.
 */
export async function fromPlatform(response: Response, refusesWithPages = true): Promise<Response> {
  const { status, url } = response;
  const isRefusal = refusesWithPages && status >= 400 && status < 500 && status !== 404;
  if (!isRefusal && isWebPage(response) && (await response.clone().text()))
    throw new Error(`${url} was answered with a web page, not by the platform`, { cause: response });
  return response;
}
