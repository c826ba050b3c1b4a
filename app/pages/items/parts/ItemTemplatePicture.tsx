import './ItemTemplatePicture.css';
import { useSelector } from 'react-redux';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { cssUrl, getPropertyValue } from '#app/helpers/utils.ts';
import type { FileReference } from '#app/types/records.ts';
import type { AppState } from '#app/types/state.ts';
import type { Label } from '#app/types/texts.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

interface PictureProps extends ItemTemplateProps {
  showTextAsInitials?: boolean | undefined;
  hideTextIfLogo?: boolean | undefined;
}

type PictureValue = string | FileReference | null | undefined;

/** The address of a picture that a record holds; the server writes "NULL" where there is none. */
export function getPictureUrl(picture: PictureValue): string | undefined {
  const url = typeof picture === 'string' ? picture : picture?.thumbUrl || picture?.url;
  return url && url !== 'NULL' ? url : undefined;
}

/** The first letter of each word. */
export const getInitials = (text: string): string =>
  text
    .split(/\s+/)
    .map((word) => [...word][0]?.toUpperCase() ?? '')
    .join('');

/** A picture of an item with a text beside it, or its initials. */
export function ItemTemplatePicture(props: PictureProps) {
  const { template, data, className = 'picture', showTextAsInitials, hideTextIfLogo } = props;
  const { translateBag } = useI18nResource();
  const picture = getPictureUrl(getPropertyValue(data, template?.fields?.[0]?.name) as PictureValue);
  const texts = ((template?.customfields ?? []) as { name?: string; text?: Label }[])
    .map(({ name, text }) => translateBag(name ? (getPropertyValue(data, name) as Label) : text))
    .join(' ');
  return (
    <div className={className}>
      {!(hideTextIfLogo && picture) && (
        <div className={`${className}-text`}>
          <span className="text">{showTextAsInitials ? getInitials(texts) : texts}</span>
        </div>
      )}
      <div
        className={`${className}-photo`}
        style={picture ? { backgroundImage: cssUrl(picture) } : undefined}
      />
    </div>
  );
}

export const ItemTemplateLogoPicture = ({ className = 'picture', ...props }: PictureProps) => (
  <ItemTemplatePicture {...props} className={`${className} logo`} hideTextIfLogo />
);

/** People see what they changed of their own picture and name at once. */
export function ItemTemplateUserPicture({ className = 'picture', data, ...props }: PictureProps) {
  const currentUser = useSelector((state: AppState) => state.user.currentUser);
  const own = currentUser?.data.userDetail.data[0];
  return (
    <ItemTemplatePicture
      {...props}
      data={own && own.id === data?.id ? own : data}
      className={`${className} userpicture`}
      showTextAsInitials
    />
  );
}
