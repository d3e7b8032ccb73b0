/** A picked file has an address of the page's own, from which its bytes are read first. */
export async function putFile(uri: string, url: string, headers: Record<string, string>) {
  const picked = await fetch(uri);
  const response = await fetch(url, { method: 'PUT', headers, body: await picked.blob() });
  return { status: response.status, body: await response.text() };
}
