/*
 * Fetches the templates for the purchase forms in one go and copies them into the shared
 * registration data, where they have to be put back whenever that data has been emptied.
 */
import { useEffect, useEffectEvent } from 'react';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { loadFormTemplate } from '../steps/useFormTemplates.ts';
import type { PurchaseTemplates } from './purchaseSettings.ts';

/** Loads the forms' templates while the user fills the basket, and again after a failure once they are needed. */
export function usePurchaseTemplates(
  { datasource, step, updateData }: RegistrationStepProps,
  areNeeded: boolean,
): AsyncState<PurchaseTemplates> {
  const { orderTemplate, buyerTemplate, attendeeTemplate } = step.step.properties ?? {};
  const templates = useAsync(
    async function loadTemplates() {
      // The names must follow the order of the calls below. One failed request fails them all, so
      // a partial set is never stored.
      const [ordertemplate, persontemplate, orderformtemplate, buyerformtemplate, attendeeformtemplate] =
        await Promise.all([
          datasource.getEntityTemplate('Order'),
          datasource.getEntityTemplate('Person'),
          loadFormTemplate(datasource, orderTemplate),
          loadFormTemplate(datasource, buyerTemplate),
          loadFormTemplate(datasource, attendeeTemplate),
        ]);
      return { ordertemplate, persontemplate, orderformtemplate, buyerformtemplate, attendeeformtemplate };
    },
    [datasource, orderTemplate, buyerTemplate, attendeeTemplate],
    { onError: (error) => getLogger('UI').error('error getting templates', error) },
  );

  const loaded = templates.value;
  useEffect(() => {
    if (loaded) updateData(loaded);
  }, [loaded, updateData]);

  // An effect event sees the latest status without being a dependency, so this runs only when
  // `areNeeded` turns true. While the templates are still loading it does nothing, and the effect
  // above stores them on arrival.
  const prepare = useEffectEvent(() => {
    if (templates.status === 'error') templates.retry();
    // The order before this one has emptied the data.
    else if (loaded) updateData(loaded);
  });
  useEffect(() => {
    if (areNeeded) prepare();
  }, [areNeeded]);

  return templates;
}
