/*
 * Lists the exhibitor's tasks in two groups, open and completed. The answers are fetched with the
 * organiser's filter, sorted by groupTasks and drawn as rows. Each row gets the `retry` of the
 * same request, so a save in its modal reloads the list.
 */
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { convertFromOldFormat } from '#app/data/filters/legacyFilterConverter.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { RowGroup } from '../rows/RowGroup.tsx';
import { type FilteredListProperties, WhenEmpty } from '../rows/WhenEmpty.tsx';
import { type TaskAnswer, withTask } from '../shared/taskRules.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { exhibitorTaskAnswerApi } from './exhibitorTaskAnswerApi.ts';
import { groupTasks } from './groupTasks.ts';
import { PartnerTaskItem } from './PartnerTaskItem.tsx';

export function BlocPartnerTasks(props: BlocContentProps<FilteredListProperties>) {
  const { rm, exhibitorId } = useWorkspace();
  const { filterexpr, whenEmpty } = props.template.properties ?? {};
  const tasks = useAsync(
    async () => {
      // A missing or empty filter is sent as null rather than as an empty `$and`.
      const filters = filterexpr?.length ? { $and: convertFromOldFormat(filterexpr) } : null;
      const found = await exhibitorTaskAnswerApi.getAllExhibitorTaskAnswers(rm, exhibitorId, { filters });
      return withTask(found?.data);
    },
    [rm, exhibitorId, filterexpr],
    { keepPrevious: true },
  );
  // Undefined until the first load succeeds, which is when LoadingState shows. Because of
  // `keepPrevious`, the rows stay in place during a reload. An empty array is a different case and
  // shows the organiser's text.
  const answers = tasks.value;
  const { open, completed } = groupTasks(answers ?? [], props.event.detail?.timeZone);
  // Takes the icon first and returns the callback for `map`, so both groups share one row
  // definition.
  const row = (icon: string) => (answer: TaskAnswer) => (
    <PartnerTaskItem key={answer.id} answer={answer} icon={icon} onUpdateTask={tasks.retry} />
  );

  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnertasks">
      <BlocTitle {...props} />
      {!answers && <LoadingState {...tasks} />}
      {answers?.length === 0 && <WhenEmpty icon="velmar-checked" text={whenEmpty} />}
      <RowGroup i18n="partnerwrk.tasks.due">{open.map(row('velmar-warning'))}</RowGroup>
      <RowGroup i18n="partnerwrk.tasks.completed">{completed.map(row('velmar-checked'))}</RowGroup>
    </DynamicBloc>
  );
}
