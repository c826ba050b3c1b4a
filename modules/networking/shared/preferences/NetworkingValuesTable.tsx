/*
 * Shows the values of a section as a table with a pressable cell for looking for a value and one
 * for offering it. It keeps no state: a press reports a new list of values, and the cell changes
 * only when the parent renders the section again with that list. The two kinds also give other
 * views their order and labels.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type {
  NetworkingPreferenceSection,
  NetworkingPreferenceValue,
} from './networkingPreferenceHelpers.ts';

/** The two ways in which a user can be interested in a value. */
export const interestKinds = [
  { flag: 'search', textKey: 'userprofile.networking.themes.search' },
  { flag: 'propose', textKey: 'userprofile.networking.themes.propose' },
] as const;

interface NetworkingValuesTableProps {
  section: NetworkingPreferenceSection;
  onChange(values: NetworkingPreferenceValue[]): void;
}

/**
 * A section without values gets a table with just its header row.
 */
export function NetworkingValuesTable({ section, onChange }: NetworkingValuesTableProps) {
  const { translate, translateBag } = useI18nResource();
  const values = section.values ?? [];
  // The two flags are independent: pressing "search" on a value with only "propose" set leaves
  // both set. The value is matched by identity and copied, so the old list and the other values
  // stay untouched.
  const flip = (value: NetworkingPreferenceValue, flag: 'search' | 'propose') =>
    onChange(values.map((other) => (other === value ? { ...value, [flag]: !value[flag] } : other)));
  return (
    <div className="domainitemstable">
      <table aria-label={translateBag(section.label)}>
        <thead>
          <tr>
            {interestKinds.map(({ flag, textKey }) => (
              <th key={flag} scope="col">
                {translate(textKey)}
              </th>
            ))}
            <td />
          </tr>
        </thead>
        <tbody>
          {values.map((value) => (
            <tr key={value.key}>
              {interestKinds.map(({ flag, textKey }) => (
                <td key={flag}>
                  <button
                    type="button"
                    className={classNames('lightbtn pseudocheckbox clickable', value[flag] && 'checked')}
                    aria-pressed={value[flag]}
                    aria-label={`${translate(textKey)}: ${translateBag(value.label)}`}
                    onClick={() => flip(value, flag)}
                  >
                    {value[flag] && <i className="velmar-checked" />}
                  </button>
                </td>
              ))}
              <th scope="row">{translateBag(value.label)}</th>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
