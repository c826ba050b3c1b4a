/**
 * What organisers build in the platform's editors: pages, menus, item templates, forms, lists of fields and the event's
 * settings. Years of editing leave null in place of nothing, holes in lists where something was removed, and numbers as
 * text. A response is brought into the form of `app/types` where it is read, so that no view has to expect these.
 */

/** In conditions, and in what a form sets, null is a value of its own. */
const literals = new Set(['val', 'value', 'or', 'where', 'conditionalClasses']);

/** Sizes, counts, delays, and codes such as the 1 of a switch that is on. */
const numbers = new Set(
  [
    'min max size ratio weight maxLength maxChar maxChars maxItems minSelected maxSelected minCarouselItems pageSize',
    'itemColumns itemMargin itemWidth itemspace columnspace nbcolumns nbmessage nbselectedmessages',
    'cycledelay refreshdelay refreshInterval sendRequestAgainMinutesDelay',
    'defaultStatus timeslotAssignMode exhibitorsSessionsExportMode showQuota showEndDate skipOrderTemplate',
    'notifyOnInvitedRegistration notifyOnInvitedComing',
  ].flatMap((names) => names.split(' ')),
);

/** Records name ids and the keys of values as text. */
const ids = new Set(['id', 'key', 'blocId', 'themePreset', 'popoverTheme']);

/** Changes the template in place. */
export function tidyTemplate<T>(template: T): T {
  if (Array.isArray(template)) {
    if (template.includes(null))
      template.splice(0, template.length, ...template.filter((entry) => entry !== null));
    for (const entry of template) if (typeof entry === 'object') tidyTemplate(entry);
  } else if (typeof template === 'object' && template !== null) {
    const fields = template as Record<string, unknown>;
    for (const name of Object.keys(fields)) {
      const value = fields[name];
      if (literals.has(name)) continue;
      if (value === null) delete fields[name];
      else if (typeof value === 'object') tidyTemplate(value);
      else if (typeof value === 'number' && ids.has(name)) fields[name] = String(value);
      else if (typeof value === 'string' && numbers.has(name) && value.trim() && !Number.isNaN(Number(value)))
        fields[name] = Number(value);
    }
  }
  return template;
}
