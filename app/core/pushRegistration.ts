/*
 * Connects the device's push service to the store: a registration is queued as an action that
 * registers the device, and an incoming notification starts a user sync. The time of the last
 * registration is held per dispatch of `receivePushNotifications`, and limits how often one is
 * queued.
 */
import { getLogger } from '#app/helpers/logging.ts';
import { getDevice } from '#app/platform/device.ts';
import { initPush } from '#app/platform/push.ts';
import type { AppConfig } from '#app/types/config.ts';
import type { AppThunk } from '#app/types/state.ts';
import { syncCurrentUser } from './user/currentUserSync.ts';

interface Registration {
  registrationId: string;
}

/** Registrations that follow each other more closely than this are not sent. */
const minRegistrationInterval = 600_000;

const logger = getLogger('Data');

/** Does nothing where the device has no push notifications. */
export function registerForPushNotifications(
  onRegistration: (registration: Registration) => void,
  onNotification: (notification: unknown, extra?: unknown) => void,
  senderId: string | undefined,
  config: AppConfig,
): void {
  const { icon, iconColor } = config.android?.notification ?? {};
  const push = initPush({
    android: { senderID: senderId, icon, iconColor },
    ios: { alert: 'true', badge: 'true', sound: 'true' },
    windows: {},
  });
  push?.on('registration', onRegistration);
  push?.on('notification', onNotification);
  push?.on('error', (error) => logger.error('push notification error', error));
}

/** Registers the device for the push notifications of the user who just signed in. */
export const receivePushNotifications =
  (config: AppConfig): AppThunk =>
  (dispatch) => {
    // Zero makes the first registration due, whenever it comes.
    let lastRegistration = 0;
    registerForPushNotifications(
      async (registration) => {
        const now = Date.now();
        const device = getDevice();
        const isDue = now - lastRegistration > minRegistrationInterval;
        // Moves on even when nothing is sent, so the interval counts from the last registration
        // received. With registrations at 0, 6 and 12 minutes only the first is sent, as each
        // later one follows after 6. Setting it before the import also covers a registration that
        // arrives while the module loads.
        lastRegistration = now;
        logger.info('push notification', registration);
        if (!device || !isDue) return;
        // Loaded only once there is a registration to send.
        const { actions } = await import('#app/data/queue/actionQueueService.ts');
        dispatch(
          actions.registerDevice(device.uuid, device.platform, registration.registrationId, new Date(now)),
        );
      },
      () => dispatch(syncCurrentUser(false)),
      config.senderId,
      config,
    );
  };
