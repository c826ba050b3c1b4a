/*
 * Lists the discount codes of an exhibitor with their usage, and lets the user open each one to
 * see its orders. Loading happens in two steps: the block fetches the codes, then each code
 * fetches its own orders. The codes are therefore readable before their orders arrive, and a
 * failure in one code leaves the others as they are. The exhibitor and the request managers come
 * from the workspace context at both levels.
 */
import './BlocPartnerDiscountCodes.css';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { path } from '#app/data/endpoints/endpoints.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { type DiscountCode, type DiscountCodeOrder, personText, usageText } from './discountCodes.ts';

/**
 * An unknown attendance is drawn like an absence. The icon for attendance contains no text, so it
 * gets an image role and a label for screen readers, and a title for the mouse.
 */
function PersonStatus({ hasAttended }: { hasAttended: boolean | undefined }) {
  const { translate } = useI18nResource();
  if (!hasAttended) return <i className="personstatus notattended" />;
  const label = translate('partnerwrk.invitations.hasattended');
  return <i className="personstatus attended velmar-check" role="img" aria-label={label} title={label} />;
}

/**
 * The buyer is shown whatever the status. Guests are listed only for a validated payment; any
 * other status, or none, shows the pending tag instead. An invitation without a person keeps its
 * list item but has neither icon nor name.
 */
function Order({ order }: { order: DiscountCodeOrder }) {
  return (
    <div className="order">
      <AppTextLabel component="h4" className="bloc-lighttext" i18n="partnerwrk.discountcodes.buyer" />
      <p>{personText(order.buyer)}</p>
      {order.orderStatus === 'PaymentValidated' ? (
        <>
          <AppTextLabel
            component="h4"
            className="bloc-lighttext"
            i18n="partnerwrk.discountcodes.invitations"
          />
          <ul className="invitations">
            {order.invitations?.map(({ orderItemId, person }) => (
              <li key={orderItemId}>
                {person && <PersonStatus hasAttended={person.hasAttended} />}
                {personText(person)}
              </li>
            ))}
          </ul>
        </>
      ) : (
        <AppTextLabel
          className="pendingpayment wrk-tag warning"
          i18n="partnerwrk.discountcodes.pendingpayment"
        />
      )}
    </div>
  );
}

/** Fetches its orders on mount, so that they are there when the user expands it. */
function Code({ code }: { code: DiscountCode }) {
  const { rm, exhibitorId } = useWorkspace();
  // Each code keeps its own state, so several can be open at once.
  const [isExpanded, setExpanded] = useState(false);
  // A null response becomes an empty list, which keeps "no orders" distinct from "not loaded",
  // where the value is undefined. The dependency is the id and not the code object, so a new
  // object for the same code doesn't fetch again.
  const orders = useAsync(
    async () =>
      (await partnerApi.discountCodePartners<DiscountCodeOrder[] | null>(
        rm,
        exhibitorId,
        path`${code.id}/invitations`,
      )) ?? [],
    [rm, exhibitorId, code.id],
  );
  // Closing a code removes its orders from the page but not from memory, because the request
  // belongs to this component and not to the part that is hidden. The "not used" message needs a
  // length of exactly 0, so it stays away as long as there is no value.
  return (
    <div className={classNames('discountcode wrk-rows bloc-lightbg', isExpanded && 'visible')}>
      <h3>
        <button
          type="button"
          className="plainbtn clickable"
          aria-expanded={isExpanded}
          onClick={() => setExpanded(!isExpanded)}
        >
          <i className="velmar-chevron-right bloc-lighttext" aria-hidden="true" />
          <span className="code">
            <AppTextLabel i18n="partnerwrk.discountcodes.code" /> : <strong>{code.code}</strong>
          </span>
          <span className="usage">
            <i className="velmar-user bloc-accent" aria-hidden="true" /> {usageText(code)}
          </span>
        </button>
      </h3>
      {isExpanded && (
        <div className="orders">
          <LoadingState {...orders} />
          {orders.value?.length === 0 && (
            <AppTextLabel
              component="p"
              className="order bloc-lighttext"
              i18n="partnerwrk.discountcodes.notused"
            />
          )}
          {orders.value?.map((order) => (
            <Order key={order.orderId} order={order} />
          ))}
        </div>
      )}
    </div>
  );
}

/**
 * Loads the codes once per exhibitor and gives each its own row, keyed by id so that open rows
 * stay open when the list is drawn again.
 */
export function BlocPartnerDiscountCodes(props: BlocContentProps) {
  const { rm, exhibitorId } = useWorkspace();
  // Null is turned into an empty list here too, so that an exhibitor without codes gets the empty
  // state.
  const codes = useAsync(
    async () =>
      (await partnerApi.discountCodePartners<DiscountCode[] | null>(rm, exhibitorId, 'discountcodes')) ?? [],
    [rm, exhibitorId],
  );
  // The loading state receives the whole result of the request. The empty state appears only for a
  // loaded list of length 0, not while the codes are on their way.
  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerdiscountcodes">
      <BlocTitle {...props} />
      <LoadingState {...codes} />
      {codes.value?.length === 0 && <EmptyState icon="velmar-ticket" i18n="partnerwrk.discountcodes.empty" />}
      {codes.value?.map((code) => (
        <Code key={code.id} code={code} />
      ))}
    </DynamicBloc>
  );
}
