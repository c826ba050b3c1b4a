import { getLogger } from '#app/helpers/logging.ts';

type Report = Parameters<typeof import('./errorReports.ts').trackError>;

/** Reports an error to the platform with code that only loads once there is one. Never rejects. */
export async function sendErrorReport(...report: Report): Promise<void> {
  try {
    await (await import('./errorReports.ts')).trackError(...report);
  } catch (error) {
    getLogger('API').warn('cannot load the error reports', error);
  }
}
