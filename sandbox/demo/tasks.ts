/** Forms that the organisers ask speakers and exhibitors to fill in. */

import type { Calendar } from './calendar.ts';
import { formEntry } from './fields.ts';
import type { Config } from './templates/parts.ts';
import type { Bag } from './text.ts';

export interface TaskRow {
  key: string;
  title: Bag;
  /** Each field of the task, with the settings of its form entry. */
  fields: [{ key: string }, Config?][];
  dueDay?: number;
  closing?: Config;
  answer?: Config;
}

export const mandatory = { isMandatory: true };

export const taskOf = ({ title, fields, dueDay, closing }: TaskRow, calendar: Calendar): Config => ({
  title,
  dueDate: dueDay === undefined ? null : `${calendar.at(dueDay, '18:00')}+00:00`,
  ...closing,
  template: { fields: fields.map(([field]) => field) },
  formTemplate: {
    groups: [{ fields: fields.map(([field, entry]) => formEntry(field.key, entry)) }],
  },
});

export const answerOf = ({ answer }: TaskRow, answerDate: string): Config => ({
  isCompleted: !!answer,
  answerDate: answer ? answerDate : null,
  ...answer,
});
