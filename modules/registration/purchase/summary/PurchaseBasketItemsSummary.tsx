/*
 * Lists the basket unit by unit for the summary, so that a line with a quantity of 3 becomes three
 * numbered rows. Each basket line is first expanded into its tickets, which are then dealt out
 * evenly to the units of that line. A row shows the product and its unit prices, and under the
 * product's name the holder of each ticket in that unit.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { trimText } from '#app/forms/trimTexts.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { UnitPriceCell } from '../basket/PriceCell.tsx';
import { orderedLines } from '../order/basketLines.ts';
import type { BasketItem } from '../order/orderTypes.ts';
import { holderOf } from '../order/ticketHolders.ts';
import { isBundle, type Ticket, ticketsOf } from '../order/tickets.ts';
import type { PurchaseColumn, PurchaseData } from '../purchaseSettings.ts';

interface Props {
  data: PurchaseData;
  columns: readonly Exclude<PurchaseColumn, 'quantity'>[];
}

/** One row per unit that is billed: a ticket, or a bundle with its tickets. */
export function PurchaseBasketItemsSummary({ data, columns }: Props) {
  // The tickets of a line are cut into equal runs, which relies on `ticketsOf` returning them unit
  // after unit. For 2 bundles with 6 tickets, `perUnit` is 3: unit 0 takes tickets 0 to 2 and unit
  // 1 takes 3 to 5. A quantity of 0 yields no row.
  const rows = orderedLines(data.basket).flatMap((line) => {
    const tickets = ticketsOf(line);
    const perUnit = tickets.length / line.qty;
    return Array.from({ length: line.qty }, (_, unit) => ({
      key: `${line.product.id}/${unit}`,
      line,
      tickets: tickets.slice(unit * perUnit, (unit + 1) * perUnit),
    }));
  });
  // The number runs on through the whole basket and does not restart with each line.
  return (
    <ul className="basketitems">
      {rows.map(({ key, line, tickets }, index) => (
        <PurchaseBasketItemTicketsSummary
          key={key}
          data={data}
          line={line}
          tickets={tickets}
          number={index + 1}
          columns={columns}
        />
      ))}
    </ul>
  );
}

interface Row {
  data: PurchaseData;
  line: BasketItem;
  tickets: Ticket[];
  number: number;
}

function PurchaseBasketItemTicketsSummary({ columns, ...row }: Row & Pick<Props, 'columns'>) {
  const { product } = row.line;
  return (
    <li className="basketitem">
      {columns.map((column) =>
        column === 'description' ? (
          <Description key={column} {...row} />
        ) : (
          <UnitPriceCell key={column} column={column} product={product} />
        ),
      )}
    </li>
  );
}

/**
 * A holder is looked up by the index that the ticket carries, not by its position in this row, so
 * the second unit of a line does not repeat the holders of the first.
 */
function Description({ data, line, tickets, number }: Row) {
  const bundled = isBundle(line.product);
  return (
    <div className="cell column-description">
      <div className="rownumber bloc-lighttext">
        <AppTextLabel
          i18n={bundled ? 'registration.personpurchase.bundle' : 'registration.personpurchase.ticket'}
        />{' '}
        {number}
      </div>
      <DynLabel component="h3" className="name" i18n={line.product.name} />
      {tickets.map(({ index, product }) => (
        <div key={index} className="holder">
          {bundled && <DynLabel component="em" className="bloc-lighttext" i18n={product?.name} />}{' '}
          <Holder values={holderOf(data, line, index)} />
        </div>
      ))}
    </div>
  );
}

/**
 * A ticket without a holder arrives as `null` and leaves the names blank. A missing first or last
 * name leaves no stray space between the two.
 */
function Holder({ values }: { values: OpenRecord | null }) {
  const { firstname, lastname, mail } = values ?? {};
  return (
    <span>
      {[firstname, lastname].filter(Boolean).join(' ')}{' '}
      {mail ? <span className="bloc-lighttext">({String(trimText(mail))})</span> : null}
    </span>
  );
}
