export interface Size {
  width: number;
  height: number;
}

/** Scales a device down, never up, to fit the space. Inline, the height is free: the panel scrolls. */
export function fitFrame(device: Size, space: Size, fullscreen = false): Size {
  const scale = Math.min(1, space.width / device.width, fullscreen ? space.height / device.height : 1);
  return { width: device.width * scale, height: device.height * scale };
}
