/*
 * Renders the results of a step, with one manager for each way of showing them. Choices and
 * keywords become rows for a shared layout of question, total and cards, while poke shows the
 * total alone and display has no results at all. The figures come from `currentState` and not from
 * the step, so without a state the total is 0, choices keep their cards at 0 and the keyword list
 * is empty.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { withSoftHyphens } from '#app/components/labels/softHyphens.ts';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { numberText } from '#app/helpers/texts/numberText.ts';
import type { ManageProps } from './manageTypes.ts';
import { choiceRows, keywordRows, type ResultRow } from './resultRows.ts';

type TotalProps = ManageProps & { textKey: string };

function Total({ textKey, currentState }: TotalProps) {
  return (
    <p className="stepresults-total">
      <AppTextLabel i18n={textKey} /> : <strong>{currentState?.detail?.data?.total ?? 0}</strong>
    </p>
  );
}

/**
 * A string title is shown as typed, and any other is translated first. The bar's width takes the
 * raw `percent`, because CSS needs a decimal point whatever the language.
 */
function ResultCard({ title, percent, count }: ResultRow) {
  const { i18n, translateBag } = useI18nResource();
  // The row's text sets the number of decimals: "33.3" splits into "33" and "3", so one digit is
  // kept, while "0" has no second part and gets none.
  const [, decimals = ''] = percent.split('.');
  return (
    <li className="resultcard card">
      <span>{typeof title === 'string' ? title : withSoftHyphens(translateBag(title))}</span>
      <strong className="percent">
        {numberText(Number(percent), i18n.currentLanguageCode, decimals.length)} %
      </strong>
      <span className="count bloc-lighttext">{count}</span>
      <span className="bar bloc-accentbg" style={{ width: `${percent}%` }} />
    </li>
  );
}

function Results({ rows, ...props }: TotalProps & { rows: ResultRow[] }) {
  const { translateBag } = useI18nResource();
  const { id, template } = props.livesessionstep;
  const { shown, endMarker } = useGrowingList(rows, id);
  return (
    <div className="stepresults">
      {template?.question && <h3>{withSoftHyphens(translateBag(template.question))}</h3>}
      <Total {...props} />
      <ul className="resultcards">
        {shown.map((row) => (
          <ResultCard key={row.id} {...row} />
        ))}
      </ul>
      {endMarker}
    </div>
  );
}

/**
 * The rows follow the template's items, so a step without a template has none.
 */
const choicesOf = ({ livesessionstep, currentState }: ManageProps) =>
  choiceRows(livesessionstep.template?.items ?? [], currentState?.detail?.data);

export const ClosedQuestionManager = (props: ManageProps) => (
  <Results {...props} textKey="livesessionboard.closedquestion.nbanswers" rows={choicesOf(props)} />
);

export const KeywordsManager = (props: ManageProps) => (
  <Results {...props} textKey="livesessionboard.keywords.nbanswers" rows={choicesOf(props)} />
);

/**
 * The rows come from the keywords in the result, not from the template.
 */
export const OpenTextKeywordManager = (props: ManageProps) => (
  <Results
    {...props}
    textKey="livesessionboard.keywords.nbanswers"
    rows={keywordRows(props.currentState?.detail?.data)}
  />
);

export const PokeManager = (props: ManageProps) => (
  <Total {...props} textKey="livesessionboard.poke.nbanswers" />
);

export const DisplayManager = () => (
  <EmptyState icon="velmar-presentation" i18n="livesessionboard.noresults" />
);
