/*
 * Shows the badge QR code with a short remark in a profile section, and nothing at all without a
 * current user or a badgeId. BadgeQRCode gets no props, so the check only decides whether the
 * section appears.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { BadgeQRCode } from '#modules/content/shared/BadgeQRCode.tsx';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ProfileModule } from './ProfileModule.tsx';

export function QrCode({ user }: MySpaceModuleProps) {
  if (!user.currentUser?.detail.badgeId) return null;
  return (
    <ProfileModule className="profile-qrcode-module" i18n="networking.me.profile.qrcode">
      <BadgeQRCode />
      <AppTextLabel
        component="p"
        className="remark bloc-lighttext"
        i18n="networking.me.profile.qrcode.description"
      />
    </ProfileModule>
  );
}
