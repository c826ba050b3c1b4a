/*
 * Collects the built-in parts in one table and registers each under its name. Importing the module
 * registers nothing; that happens when registerBuiltInParts is called. TagsList is wrapped in
 * onDemand, so its code is imported separately from the other parts.
 */
import { onDemand } from '#app/components/onDemand.tsx';
import { registerItemTemplatePart } from '../itemTemplateParts.ts';
import { BlocContentActions } from './BlocContentActions.tsx';
import { EntityActions } from './EntityActions.tsx';
import { EntityShare } from './EntityShare.tsx';
import { EventCountDown } from './EventCountDown.tsx';
import {
  ItemTemplateLogoPicture,
  ItemTemplatePicture,
  ItemTemplateUserPicture,
} from './ItemTemplatePicture.tsx';
import { LoginButton, LogoutButton } from './SignInButtons.tsx';
import { SocialLinksTemplate } from './SocialLinksTemplate.tsx';
import { VelmarLink } from './VelmarLink.tsx';

// Only detail pages have tags.
const TagsList = onDemand(async () => (await import('./TagsList.tsx')).TagsList);

/**
 * The keys are also the registered names, so renaming one changes what a template has to give as
 * its `type`.
 */
const builtInParts = {
  ItemTemplatePicture,
  ItemTemplateLogoPicture,
  ItemTemplateUserPicture,
  EntityActions,
  TagsList,
  BlocContentActions,
  SocialLinksTemplate,
  EntityShare,
  LoginButton,
  LogoutButton,
  EventCountDown,
  VelmarLink,
};

/** Registers the item-template parts that need no feature module. */
export function registerBuiltInParts(): void {
  for (const [name, part] of Object.entries(builtInParts)) registerItemTemplatePart(name, part);
}
