/*
 * Shows the buyer's form and, where it applies, the billing form, and writes what is typed into
 * the shared purchase data. `useFormStates` gathers the validity of the forms on screen, and its
 * verdict feeds `useAllowNext`.
 */
import { useEffect } from 'react';
import { isFree } from '../order/money.ts';
import { isOn } from '../purchaseSettings.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { useAllowNext } from '../usePurchaseNavigation.ts';
import { type FormChanged, MissingTemplates, PurchaseForm, useFormStates } from './PurchaseForm.tsx';

/** The second sub-step: who buys, and the billing details. */
export function FillOrderDetail(props: PurchaseStepProps) {
  const { data, updateData, userUTM } = props;
  const templates = props.templates.value;
  // Both conditions are needed to skip the form. Before a check has given a total, `isFree` is
  // false and the form is shown.
  const hasOrderForm = !(isFree(data.checked) && isOn(props.properties.options?.skipOrderTemplate));
  const forms = useFormStates(props, hasOrderForm ? ['buyer', 'order'] : ['buyer']);
  useAllowNext(props.stepmgr, forms.areComplete);

  const buyerChanged: FormChanged = (values, computed) =>
    updateData({ buyer: { ...userUTM, ...values }, buyerComputed: computed });
  // Computed values are spread last, so they win over typed ones of the same key. The buyer's stay
  // apart in `buyerComputed`.
  const orderChanged: FormChanged = (values, computed) =>
    updateData({ order: { ...userUTM, ...values, ...computed }, orderComputed: computed });

  const isOrderComplete = forms.isComplete('order');
  // Without the billing form nothing reports on it, so the stored flag is left alone.
  useEffect(() => {
    if (hasOrderForm) updateData({ isOrderComplete });
  }, [hasOrderForm, isOrderComplete, updateData]);

  // Comes after the hooks, which must run on every render.
  if (!templates) return <MissingTemplates {...props} />;
  return (
    <div className="purchasestep fillorderdetail">
      <div className="buyerform purchasepanel">
        <PurchaseForm
          {...forms.propsOf('buyer')}
          step={props}
          entityName="Person"
          entityTemplate={templates.persontemplate}
          formTemplate={templates.buyerformtemplate}
          value={data.buyer}
          onChange={buyerChanged}
        />
      </div>
      {hasOrderForm && (
        <div className="orderform purchasepanel">
          <PurchaseForm
            {...forms.propsOf('order')}
            step={props}
            entityName="Order"
            entityTemplate={templates.ordertemplate}
            formTemplate={templates.orderformtemplate}
            value={data.order}
            onChange={orderChanged}
          />
        </div>
      )}
    </div>
  );
}
