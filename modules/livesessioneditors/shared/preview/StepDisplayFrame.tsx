/*
 * Hosts the live components in a box of the scaled size, around an inner box that keeps the
 * device's real size and carries the scale as a CSS variable. The second screen's key holds the
 * step id and the device size, so a change of either mounts it afresh, while the attendee page is
 * only updated.
 */
import type { CSSProperties } from 'react';
import type { LiveProps } from '#modules/livesession/shared/display/displayTypes.ts';
import { LiveSessionContent } from '#modules/livesession/shared/player/LiveSessionContent.tsx';
import { SecondScreen } from '#modules/livesession/shared/secondScreen/SecondScreen.tsx';
import type { Size } from './fitFrame.ts';

interface StepDisplayFrameProps extends LiveProps, Size {
  realwidth: number;
  realheight: number;
  isSecondScreen: boolean;
}

/**
 * Answers given while trying out the preview go nowhere, yet the caller still gets a promise.
 */
const ignoreAnswer = async () => {};

/** The real player or second screen, laid out at the device's size and scaled down as a whole. */
export function StepDisplayFrame({
  width,
  height,
  realwidth,
  realheight,
  isSecondScreen,
  ...live
}: StepDisplayFrameProps) {
  // A 1920 wide device shown 800 wide gets a scale of about 0.417.
  const device = { width: realwidth, height: realheight, '--frame-scale': width / realwidth };
  return (
    <div className="stepdisplayframe" style={{ width, height }}>
      <div className="liveframecontent" style={device as CSSProperties}>
        {isSecondScreen ? (
          <div className="livesessionwall">
            <SecondScreen
              key={`${live.currentStep?.id}/${realwidth}x${realheight}`}
              {...live}
              isActive
              isPreview
            />
          </div>
        ) : (
          <div className="livesessionpage">
            <LiveSessionContent {...live} isActive isPreview onAddAnswer={ignoreAnswer} />
          </div>
        )}
      </div>
    </div>
  );
}
