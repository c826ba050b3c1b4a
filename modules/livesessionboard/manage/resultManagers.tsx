import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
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

function ResultCard({ title, percent, count }: ResultRow) {
  const { currentLanguageCode } = useI18nResource().i18n;
  const [, decimals = ''] = percent.split('.');
  return (
    <li className="resultcard card">
      {typeof title === 'string' ? <span>{title}</span> : <DynLabel i18n={title} />}
      <strong className="percent">
        {numberText(Number(percent), currentLanguageCode, decimals.length)} %
      </strong>
      <span className="count bloc-lighttext">{count}</span>
      <span className="bar bloc-accentbg" style={{ width: `${percent}%` }} />
    </li>
  );
}

function Results({ rows, ...props }: TotalProps & { rows: ResultRow[] }) {
  const { id, template } = props.livesessionstep;
  const { shown, endMarker } = useGrowingList(rows, id);
  return (
    <div className="stepresults">
      {template?.question && <DynLabel component="h3" i18n={template.question} />}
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

const choicesOf = ({ livesessionstep, currentState }: ManageProps) =>
  choiceRows(livesessionstep.template?.items ?? [], currentState?.detail?.data);

export const ClosedQuestionManager = (props: ManageProps) => (
  <Results {...props} textKey="livesessionboard.closedquestion.nbanswers" rows={choicesOf(props)} />
);

export const KeywordsManager = (props: ManageProps) => (
  <Results {...props} textKey="livesessionboard.keywords.nbanswers" rows={choicesOf(props)} />
);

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
