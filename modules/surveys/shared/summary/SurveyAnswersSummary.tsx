/*
 * Displays the statistics of a survey's answers: totals in the header, then one section for each
 * question. Each section shows its counts and picks a view by the question's type, which draws a
 * chart or a word cloud from figures already in the field. The views share `Figure` for a labelled
 * number and `Repartition` for a titled distribution. Nothing is fetched or stored here; the data
 * arrives complete as props.
 */
import './SurveyAnswersSummary.css';
import type { ComponentType, ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { numberText } from '#app/helpers/texts/numberText.ts';
import { BarChart, PieChart, WordCloudDisplay } from './charts.tsx';
import {
  normalizeScores,
  questionsOf,
  type SessionEvaluationData,
  type SurveyQuestion,
  shareOfYes,
} from './surveyStats.ts';

function Figure({ i18n, children }: { i18n: string; children: ReactNode }) {
  return (
    <p className="figure">
      <AppTextLabel className="bloc-lighttext" i18n={i18n} /> <strong>{children}</strong>
    </p>
  );
}

function Repartition({ children }: { children: ReactNode }) {
  return (
    <div className="repartition">
      <AppTextLabel component="h5" className="bloc-lighttext" i18n="surveysummary.repartition" />
      {children}
    </div>
  );
}

/**
 * An average that is missing or not finite leaves the figure blank. Labels and bars are read from
 * the same object, so they line up. JavaScript lists whole-number keys in ascending order, so
 * scores 10, 2 and 5 appear as 2, 5, 10.
 */
function SurveyAnswersSummaryNumber({ field: { average, repartition } }: SurveyQuestion) {
  const { currentLanguageCode } = useI18nResource().i18n;
  return (
    <>
      <Figure i18n="surveysummary.average">
        {typeof average === 'number' &&
          Number.isFinite(average) &&
          numberText(average, currentLanguageCode, 2)}
      </Figure>
      <Repartition>
        <BarChart labels={Object.keys(repartition ?? {})} data={Object.values(repartition ?? {})} />
      </Repartition>
    </>
  );
}

/**
 * The chart pairs labels and data by position: yes goes with `trueCount`, no with `falseCount`.
 * Both lists must change together.
 */
function SurveyAnswersSummaryBool({ field }: SurveyQuestion) {
  const { translate, i18n } = useI18nResource();
  return (
    <>
      <Figure i18n="surveysummary.average">{shareOfYes(field, i18n.currentLanguageCode)}</Figure>
      <Repartition>
        <BarChart
          labels={[translate('actions.yes'), translate('actions.no')]}
          data={[field.trueCount, field.falseCount]}
        />
      </Repartition>
    </>
  );
}

/**
 * Labels and counts both follow the order of `valuesList`, which keeps each slice with its label.
 * A key that occurs only in `repartition` is not drawn, and a listed value without a count is
 * passed as undefined.
 */
function SurveyAnswersSummaryMultiselect({ field: { repartition }, survey }: SurveyQuestion) {
  const { translate, translateBag } = useI18nResource();
  const values = survey?.valuesList ?? [];
  return (
    <Repartition>
      {repartition ? (
        <PieChart
          labels={values.map(({ labels }) => translateBag(labels))}
          data={values.map(({ key }) => repartition[key])}
        />
      ) : (
        translate(noDataKey, undefined, translate('surveysummary.empty'))
      )}
    </Repartition>
  );
}

function SurveyAnswersSummaryText({ field: { words } }: SurveyQuestion) {
  if (!words?.length) return null;
  // Needs the scores of all words at once, since a word's size depends on the others; the function
  // it returns then sizes them one by one.
  const sizeOf = normalizeScores(words.map(({ score }) => score));
  return (
    <WordCloudDisplay
      minHeight="300px"
      words={words.map(({ term, score }, index) => ({
        id: `${term}#${index}`,
        text: term,
        sizepercent: sizeOf(score),
      }))}
    />
  );
}

/** Only an event's own texts define it. */
const noDataKey = 'surveysummary.nodata';

/**
 * Keys are in lower case because the lookup lowercases the field's type: `Number` and `number`
 * find the same view. A new type needs an entry here.
 */
const views = new Map<string | undefined, ComponentType<SurveyQuestion>>([
  ['number', SurveyAnswersSummaryNumber],
  ['bool', SurveyAnswersSummaryBool],
  ['select', SurveyAnswersSummaryMultiselect],
  ['text', SurveyAnswersSummaryText],
]);

function SurveyAnswersSummaryField(question: SurveyQuestion) {
  const { translateBag } = useI18nResource();
  const { type, labels, count, nullCount } = question.field;
  // A missing or unlisted type yields no view, and the section then shows only its two counts. The
  // capital letter matters, as JSX would take a lower-case name for an HTML element.
  const View = views.get(type?.toLowerCase());
  return (
    <section className="surveyanswerssummary-field bloc-lightborder">
      <h4>{translateBag(labels)}</h4>
      <Figure i18n="surveysummary.nbanswers">{count ?? 0}</Figure>
      <Figure i18n="surveysummary.nullanswers">{nullCount ?? 0}</Figure>
      {View && <View {...question} />}
    </section>
  );
}

/** The statistics that the server computed from a survey's answers. */
export function SurveyAnswersSummary(data: SessionEvaluationData) {
  const { currentLanguageCode } = useI18nResource().i18n;
  // `score` is the overall result inside the evaluation record. A score of 0 is treated like a
  // missing one and its figure is left out; the explicit null below keeps React from printing a
  // bare 0.
  const { count, evaluation: score, creationDate } = data.evaluation ?? {};
  return (
    <div className="surveyanswerssummary">
      <header>
        <Figure i18n="surveysummary.nbanswers">{count ?? 0}</Figure>
        {score ? (
          <Figure i18n="surveysummary.globalevaluation">{numberText(score, currentLanguageCode, 2)}</Figure>
        ) : null}
        <DisplayDate className="date bloc-lighttext" date={creationDate} />
      </header>
      {questionsOf(data).map((question) => (
        <SurveyAnswersSummaryField key={question.name} {...question} />
      ))}
    </div>
  );
}
