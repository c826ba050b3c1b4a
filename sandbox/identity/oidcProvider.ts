/** The identity server's library, without its warning about Node.js 20, on which all that is used of it works. */
const { warn } = console;
console.warn = () => {};
export const { default: Provider, interactionPolicy } = await import('oidc-provider').finally(() => {
  console.warn = warn;
});
