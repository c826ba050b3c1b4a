import type { BlocContent } from '#app/types/templates.ts';

/** Hidden placeholder for an unknown bloc type, for developers who inspect the DOM. */
export function BlocNotFound({ template }: { template: BlocContent }) {
  return (
    <section hidden>
      <h2>component {template.type || 'ukn'} not found</h2>
    </section>
  );
}
