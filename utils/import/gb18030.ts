/** The national character set of China, which few phones read by themselves. Its tables are loaded when first needed. */
export const decodeGb18030 = async (bytes: Uint8Array): Promise<string> =>
  (await import('iconv-lite')).decode(bytes as Buffer, 'gb18030');
