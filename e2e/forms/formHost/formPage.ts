import { workshopForm } from '#sandbox/demo/features/forms.ts';
import { bloc, type Config, content, page, templatesOf } from '#sandbox/demo/templates/parts.ts';
import { bag } from '#sandbox/demo/text.ts';
import type { Sandbox } from '#sandbox/server.ts';

/** The path of the page with the call for workshops, opened at one of the form's three pages. */
export const formPath = (step = 0) => `/content/workshops?step=${step}`;

export function addFormPage({ platform }: Sandbox, blocSettings: Config = {}): void {
  const config = page(bag('Propose a workshop', 'Proposer un atelier'), [
    bloc('form', [content('host', 'formhost', workshopForm)], blocSettings),
  ]);
  platform.events[0]?.templates.push(
    templatesOf('formhost', '2020-01-01T00:00:00')('companion', 'contentpage', 'workshops', config),
  );
}
