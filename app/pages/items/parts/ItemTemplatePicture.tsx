/*
 * Renders an item's picture as a background image, together with a text built from the template's
 * custom fields. The two variants wrap the same component: one drops the text when there is a
 * picture, the other shows initials and may swap in the user's own record.
 */
import './ItemTemplatePicture.css';
import type { CSSProperties } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { cssUrl, getPropertyValue } from '#app/helpers/utils.ts';
import type { FileReference } from '#app/types/records.ts';
import type { Label } from '#app/types/texts.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

/**
 * A custom field with a `name` reads its text from the item; without one, its own `text` is used.
 */
interface PictureProps extends ItemTemplateProps<{ customfields: { name?: string; text?: Label }[] }> {
  showTextAsInitials?: boolean | undefined;
  hideTextIfLogo?: boolean | undefined;
}

export type PictureValue = string | FileReference | null | undefined;

/** Returns a picture's URL. The server sends "NULL" for a missing picture. */
export function getPictureUrl(picture: PictureValue): string | undefined {
  // The thumbnail is preferred, and an empty thumbnail URL falls through to the full one.
  const url = typeof picture === 'string' ? picture : picture?.thumbUrl || picture?.url;
  return url && url !== 'NULL' ? url : undefined;
}

/**
 * "new york city" gives "NYC". Spreading the word takes a whole code point, so a character outside
 * the basic plane is not cut in half; the empty word from a leading space adds nothing.
 */
export const getInitials = (text: string): string =>
  text
    .split(/\s+/)
    .map((word) => [...word][0]?.toUpperCase() ?? '')
    .join('');

/** A picture of an item with a text beside it, or its initials. */
export function ItemTemplatePicture(props: PictureProps) {
  const { template, data, className = 'picture', showTextAsInitials, hideTextIfLogo } = props;
  const { translateBag } = useI18nResource();
  // Only the first field of the node names the picture.
  const picture = getPictureUrl(getPropertyValue(data, template?.fields?.[0]?.name) as PictureValue);
  const texts = (template?.customfields ?? [])
    .map(({ name, text }) => translateBag(name ? (getPropertyValue(data, name) as Label) : text))
    .join(' ');
  // The length of this final text, initials or full, reaches the style sheet as `--letters`.
  const text = showTextAsInitials ? getInitials(texts) : texts;
  return (
    <div className={className}>
      {!(hideTextIfLogo && picture) && (
        <div className={`${className}-text`}>
          <span className="text" style={{ '--letters': text.length } as CSSProperties}>
            {text}
          </span>
        </div>
      )}
      <div
        className={`${className}-photo`}
        style={picture ? { backgroundImage: cssUrl(picture) } : undefined}
      />
    </div>
  );
}

/**
 * `hideTextIfLogo` stands after the spread, so a node's properties cannot turn it off. Without a
 * picture the text still shows.
 */
export const ItemTemplateLogoPicture = ({ className = 'picture', ...props }: PictureProps) => (
  <ItemTemplatePicture {...props} className={`${className} logo`} hideTextIfLogo />
);

/** Uses the current user's local record, so that their profile edits show immediately. */
export function ItemTemplateUserPicture({ className = 'picture', data, ...props }: PictureProps) {
  const currentUser = useAppSelector((state) => state.user.currentUser);
  // Undefined when nobody is signed in or the user's detail list is empty; the given record is
  // then used.
  const own = currentUser?.data.userDetail.data[0];
  // The ids must match before the local record replaces the given one, so other people's pictures
  // keep their own data.
  return (
    <ItemTemplatePicture
      {...props}
      data={own && own.id === data?.id ? own : data}
      className={`${className} userpicture`}
      showTextAsInitials
    />
  );
}
