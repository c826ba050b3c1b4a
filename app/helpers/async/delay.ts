/** Without a time it only lets the page render and handle input. */
export const delay = (milliseconds = 0) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));
