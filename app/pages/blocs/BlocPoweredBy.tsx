/*
 * Draws a credit link that wraps an optional customer logo, a label and a fixed icon.
 */
import './BlocPoweredBy.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { PoweredByLink } from '../links/PoweredByLink.tsx';

interface PoweredByProperties {
  /**
   * Image address; without it no image is drawn. The empty `alt` marks the logo as decoration for
   * screen readers.
   */
  logo?: string;
  label?: LanguageBag;
}

/** The "Powered by" credit. */
export function BlocPoweredBy({ template }: BlocContentProps<PoweredByProperties>) {
  const { logo, label } = template.properties ?? {};
  return (
    <div className="bloc-poweredby">
      <PoweredByLink>
        {logo && <img className="customerlogo" src={logo} alt="" />}
        <DynLabel i18n={label} textKey="Powered by velmar" component="div" className="label" />
        <div className="icon velmar-velmar-logo" />
      </PoweredByLink>
    </div>
  );
}
