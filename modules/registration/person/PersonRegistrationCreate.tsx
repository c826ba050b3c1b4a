/*
 * Shows the creation form in the shared step layout and hands the validated person to the
 * submission, which sends it or, with noDataCreation, keeps it for a later step. The starting
 * values come from the step's properties, the query string and the templates. What has been typed
 * lies over them, and a signed-in user's mail over both.
 */
import { useMemo, useState } from 'react';
import { parseFormQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { PersonForm } from './PersonForm.tsx';
import { PersonFormStep, type PersonStepProps, type SharedFormProps } from './PersonFormStep.tsx';
import { personToCreate, withReadOnlyMail } from './startingValues.ts';
import { type Submission, useSubmission } from './useSubmission.ts';

/**
 * Query parameter in which the form keeps its page, read back when the visitor returns to this
 * step.
 */
const pageKey = 'registrationstep';

/** Registers a new person. A signed-in user registers under their own e-mail address. */
export function PersonRegistrationCreate(props: PersonStepProps) {
  const submission = useSubmission(props);
  return (
    <PersonFormStep
      {...props}
      className="createregistrationstep"
      submission={submission}
      usescripts
      renderForm={(form) => <CreationForm {...props} form={form} submission={submission} />}
    />
  );
}

/**
 * Mounted only once the layout has the templates, so that getPerson finds them at its first call,
 * when PersonForm sets up its state.
 */
function CreationForm(props: PersonStepProps & { form: SharedFormProps; submission: Submission }) {
  const { form, submission, user } = props;
  const { entityTemplate, entityFormTemplate: groups } = form;
  const query = parseFormQuery(props.location.search);
  const mail = user?.mail;
  const shownGroups = useMemo(() => (mail ? withReadOnlyMail(groups) : groups), [mail, groups]);

  // Later entries win: a typed mail replaces a starting one, and a signed-in user's mail replaces
  // both. Without such a mail the typed one stands.
  const getPerson = (changes: OpenRecord) => ({
    ...personToCreate({ ...props, properties: props.step.step.properties, query, entityTemplate, groups }),
    ...changes,
    ...(mail && { mail }),
  });

  // Back and Previous lead from the next step to the page that it followed, whose URL is still there.
  const [startPage] = useState(() =>
    props.data.completedStep === props.status.currentStep ? queryValue(query, pageKey) : undefined,
  );

  // The whole person is sent rather than the patch, as there is no record yet that a patch could
  // apply to. Computed values win over entered ones of the same name.
  function formChanged(entity: OpenRecord, _patch: OpenRecord, computed: OpenRecord) {
    const partnerInvitationId = queryValue(query, 'partnerinvitation');
    const person = {
      ...entity,
      ...computed,
      preferredLanguage: props.displayLanguage,
      ...(partnerInvitationId && { partnerInvitationId }),
    };
    if (props.noDataCreation) submission.keep(person, 'create');
    else void submission.create(person);
  }

  return (
    <PersonForm
      {...form}
      entityFormTemplate={shownGroups}
      allowScripts
      addStepsToRoute={pageKey}
      showGroup={form.showGroup ?? (Number(startPage) || 0)}
      user={user}
      getPerson={getPerson}
      onFormValidated={formChanged}
    />
  );
}
