/** Every browser reads the national character set of China by itself. */
export const decodeGb18030 = async (bytes: Uint8Array): Promise<string> => new TextDecoder('gb18030').decode(bytes);
