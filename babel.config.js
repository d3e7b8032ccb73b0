const { transformSync } = require('esbuild');

/**
 * Makes `inPage("function …")` of `inPage(function …)`. The text is JavaScript that old web views understand,
 * since students import on old phones too.
 */
const pageFunctions = ({ types }) => ({
  visitor: {
    CallExpression(call, { file }) {
      const [page] = call.get('arguments');
      if (!call.get('callee').isIdentifier({ name: 'inPage' }) || !page?.isFunction()) return;
      const source = file.code.slice(page.node.start, page.node.end);
      const { code } = transformSync(`(${source})`, {
        loader: 'ts',
        target: 'chrome61',
        minifyWhitespace: true,
        minifyIdentifiers: true,
      });
      page.replaceWith(types.stringLiteral(code.trim().replace(/;$/, '')));
    },
  },
});

module.exports = function (api) {
  const inTests = api.env('test');
  const inBrowser = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', { web: { worklets: false, reanimated: false } }]],
    plugins: [
      pageFunctions,
      // Metro splits the bundle at `import()`; Jest runs CommonJS and needs it as a plain require.
      ...(inTests ? ['@babel/plugin-transform-dynamic-import'] : []),
      // The browser runs animations where everything else runs, and needs no second copy of them as texts.
      ...(inBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : []),
    ],
  };
};
