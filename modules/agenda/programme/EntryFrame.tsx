import type { HTMLAttributes } from 'react';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { RecordText } from '#app/components/labels/RecordText.tsx';
import { translateBag } from '#app/components/labels/texts.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { Label } from '#app/types/texts.ts';
import type { EntryProps } from './programmeTypes.ts';

/** The label's markup in exactly that language. Not sanitised yet. */
export const showLabel = (language: string | null, label: Label | undefined): string =>
  textIn(label, language);

/** The time column and the detail that sessions, pickers and breaks share. */
export function EntryFrame({
  timeLabel,
  className,
  children,
  ...attributes
}: Pick<EntryProps, 'timeLabel'> & HTMLAttributes<HTMLDivElement>) {
  return (
    <div {...attributes} className={classNames('agendaitem', className)}>
      <div className="agendaitemcontent">
        {timeLabel !== undefined && <div className="itemhours bloc-extralightbg">{timeLabel}</div>}
        <div className="agendaitemdetail bloc-lightborder">{children}</div>
      </div>
    </div>
  );
}

export function EntryTexts({
  context,
  item,
  descriptionClass = 'description',
}: Pick<EntryProps, 'context' | 'item'> & { descriptionClass?: string }) {
  const { i18n } = context;
  // A session's texts come from its record, which is trusted less than the organiser's template.
  const Text = item.kind === 'Session' ? RecordText : MarkupText;
  return (
    <>
      <Text className="bloc-accent title" text={translateBag(i18n, item.title)} />
      <Text
        component="div"
        className={descriptionClass}
        text={showLabel(i18n.currentLanguageCode, item.description)}
      />
    </>
  );
}
