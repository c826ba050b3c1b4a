/*
 * Gathers the server calls and sign-in prompts of the registration behind one object, so that the
 * steps need neither the request managers nor the store. Calls that save a person also bring the
 * signed-in user up to date when the server has accepted the data. Failures still reach the
 * caller, and some are logged on the way.
 */
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { entityFormTemplateApi } from '#app/data/endpoints/entityFormTemplateApi.ts';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import type { FrontQuery } from '#app/data/requests/frontDataSource.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { Query } from '#app/helpers/urls/queryString.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch } from '#app/types/state.ts';
import { orderApi } from './purchase/order/orderApi.ts';
import type { OrderCheckResult, OrderRequest } from './purchase/order/orderTypes.ts';
import { productApi } from './purchase/order/productApi.ts';
import { refreshUser } from './shared/refreshUser.ts';
import { isRefusedPerson, registeredApi } from './shared/registeredApi.ts';

const logger = getLogger('Data');

/**
 * Rethrows so that the caller still sees the failure: a handler that only logged would turn it
 * into an `undefined` response.
 */
const logAndRethrow = (message: string) => (error: unknown) => {
  logger.error(message, error);
  throw error;
};

/** Everything that the steps ask of the server and of the app. `onSend` runs before a person or an order is sent. */
export function createRegistrationDatasource(rm: RequestManagers, dispatch: AppDispatch, onSend: () => void) {
  async function checkOrder(request: OrderRequest): Promise<OrderCheckResult> {
    const response = await orderApi.checkOrder(rm, request);
    // Tests the type and not the value, because a price of 0 is a valid answer for a free order.
    // An empty response, or one with neither a price nor at least one error, is turned into a
    // failure that the caller can retry.
    if (response && (typeof response.discountPriceTtc === 'number' || response.errors?.length))
      return response;
    throw new Error('the order check has neither a price nor errors');
  }

  return {
    // A template already held with the event in the store saves the request. Dispatching a
    // function is what gives access to the current state.
    getEntityTemplate: (entityName: string) =>
      dispatch(
        async (_dispatch, getState) =>
          findFieldTemplate(getState().event.data, entityName)?.template ??
          eventFrontApi.fieldtemplate(rm, entityName),
      ),

    getFormTemplate: (formTemplateId: string) => entityFormTemplateApi.get(rm, formTemplateId, 'published'),

    async createPerson(person: OpenRecord, entityFormId?: string) {
      onSend();
      const response = await registeredApi
        .createRegistered(rm, { ...person }, entityFormId)
        .catch(logAndRethrow('error creating registration'));
      // For a person who already exists nothing from the form is passed on to the user. Otherwise
      // the new id is added, but only if the server gave one and did not refuse the person. The
      // refresh is not awaited, so the response returns without it.
      if (response?.error === 'alreadyexists') void dispatch(refreshUser({}));
      else if (response?.id && !isRefusedPerson(response))
        void dispatch(refreshUser({ ...person, id: response.id }));
      return response;
    },

    async updateMe(person: OpenRecord, entityFormId?: string) {
      onSend();
      const response = await registeredApi
        .updateme(rm, { ...person }, entityFormId)
        .catch(logAndRethrow('error updating registration'));
      // A refused update must not show up in the user's details, so the refresh is skipped and the
      // response is left to the caller.
      if (!isRefusedPerson(response)) void dispatch(refreshUser(person));
      return response;
    },

    /** For a visitor, who has no record of their own, but knows the one that they have just created. */
    async updatePerson(person: OpenRecord & { id: string }) {
      // Unlike `updateMe`, this does not refresh the user.
      onSend();
      return registeredApi.updateRegistered(rm, person).catch(logAndRethrow('error correcting registration'));
    },

    getMe: () => registeredApi.getme(rm),

    getTickets: (query: FrontQuery, expands: readonly string[]) =>
      productApi.productDataSource(rm).query(query, expands),

    checkOrder,

    /** The last check before the order is created. */
    checkOrderToSend(request: OrderRequest) {
      // `onSend` belongs here and not in `checkOrder`, which also runs while the user is still
      // editing.
      onSend();
      return checkOrder(request);
    },

    // Does not call `onSend` itself, since the check before it has done so.
    createOrder: (request: OrderRequest) =>
      orderApi.createOrder(rm, request).catch(logAndRethrow('error creating order')),

    validateOrder: (action: string, orderId: string, orderArguments: Query) =>
      orderApi.validateOrder(rm, action, orderId, orderArguments),

    checkDiscount: (code: string) => orderApi.checkDiscount(rm, code),

    checkEmailUnicity: (email: string) => orderApi.checkEmailUnicity(rm, email),

    requireLogin: (messageKey: string, parentElement: Element) =>
      dispatch(loginActions.notifyRequireLogin(messageKey, parentElement)),

    /** `callback` runs once the sign-in has ended, whatever its outcome. */
    showLogin: (callback?: () => void, person?: OpenRecord) =>
      dispatch(loginActions.showLogin(callback, person)),
  };
}

/**
 * Derived from the function, so a method added above is part of the type at once.
 */
export type RegistrationDatasource = ReturnType<typeof createRegistrationDatasource>;
