/*
 * Shows one picture of the full-screen view: its title and description, and below them either its
 * video or its photo. Until the photo has loaded, its thumbnail fills in as the background of the
 * same element.
 */
import { useState } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
import { CMSVideo } from '../video/CMSVideo.tsx';
import { hasVideo } from '../video/videoSource.ts';
import { asRecord, type GalleryPicture } from './gallerySettings.ts';

export function PictureGalleryFullItem({ item }: { item: GalleryPicture }) {
  const { i18n, translateBag } = useI18nResource();
  const language = i18n.currentLanguageCode;
  // A plain URL becomes a record with just a picture, so it has no thumbnail to show while
  // loading.
  const { picture, thumbnail, title, description, video: ownVideo } = asRecord(item);
  // Never reset, so another picture needs a new instance, which the full-screen view gets by its
  // key.
  const [isLoaded, setLoaded] = useState(false);
  // If hasVideo turns the video down for the current language, the item shows its photo instead.
  const video = hasVideo(ownVideo, language) ? ownVideo : undefined;
  return (
    <div
      className={classNames('pictureitem', !translateBag(description) && 'noDescription', video && 'video')}
    >
      {(title || description) && (
        <div className="description-panel">
          {title && <DynLabel component="h2" className="title bloc-accent" i18n={title} />}
          {description && <DynLabel component="div" className="description" i18n={description} />}
        </div>
      )}
      <div className="pictureitemcontent">
        {video ? (
          <CMSVideo
            className="videowrapper"
            video={video}
            aspectRatio={video.aspectRatio || 16 / 9}
            displayLanguage={language}
          />
        ) : (
          <img
            className="picture"
            src={picture || thumbnail}
            alt=""
            draggable={false}
            style={{ backgroundImage: thumbnail && !isLoaded ? cssUrl(thumbnail) : undefined }}
            onLoad={() => setLoaded(true)}
          />
        )}
      </div>
    </div>
  );
}
