import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { Person } from '#app/types/records.ts';
import type { JobTitles } from '../networkingHelpers.ts';

interface JobTitleProps {
  person: Person;
  jobTitles?: JobTitles | undefined;
}

/** The label of a job title that the event defines, or else the title as the person typed it. */
export function JobTitle({ person: { jobTitle }, jobTitles }: JobTitleProps) {
  const { translateBag } = useI18nResource();
  const label = jobTitles?.get(jobTitle ?? '');
  return <div className="jobtitle">{label ? translateBag(label) : jobTitle}</div>;
}
