import type { BlocContent } from '#app/types/templates.ts';

/** Stands in the page for a type of bloc that nothing draws: for whoever inspects it, not for readers. */
export function BlocNotFound({ template }: { template: BlocContent }) {
  return (
    <section hidden>
      <h2>component {template.type || 'ukn'} not found</h2>
    </section>
  );
}
