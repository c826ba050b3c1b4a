import { isFree } from '../order/money.ts';
import { isOn } from '../purchaseSettings.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { useGate } from '../usePurchaseNavigation.ts';
import { MissingTemplates, PurchaseForm, useFormStates } from './PurchaseForm.tsx';

/** The second sub-step: who buys, and the billing details. */
export function FillOrderDetail(props: PurchaseStepProps) {
  const { data, updateData, userUTM } = props;
  const templates = props.templates.value;
  const hasOrderForm = !(isFree(data.checked) && isOn(props.properties.options?.skipOrderTemplate));
  const forms = useFormStates(hasOrderForm ? ['buyer', 'order'] : ['buyer']);
  useGate(props.stepmgr, forms.areComplete ? 'open' : 'closed');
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
          onChange={(values, computed) =>
            updateData({ buyer: { ...userUTM, ...values }, buyerComputed: computed })
          }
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
            onChange={(values, computed, { isValid }) =>
              updateData({
                order: { ...userUTM, ...values, ...computed },
                orderComputed: computed,
                isOrderInvalid: !isValid,
              })
            }
          />
        </div>
      )}
    </div>
  );
}
