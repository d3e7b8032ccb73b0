module.exports = function (api) {
  const inTests = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    // Metro splits the bundle at `import()`; Jest runs CommonJS and needs it as a plain require.
    plugins: inTests ? ['@babel/plugin-transform-dynamic-import'] : [],
  };
};
