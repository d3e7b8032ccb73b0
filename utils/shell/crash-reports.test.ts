import { withoutAddresses, withoutSessions } from './crash-reports';

test('a crash report knows which pages were called, not the sessions in their addresses', () => {
  const ticket = 'ST-4711';
  const step = withoutSessions({
    category: 'xhr',
    message: `Failed: "https://jw.example.edu/kb;jsessionid=${ticket}?week=3" and http://jw.example.edu/#/kb?t=${ticket}`,
    data: {
      method: 'GET',
      status_code: 502,
      url: `https://api.example/rules?page=https%3A%2F%2Fjw.example.edu%2F%3Fticket%3D${ticket}`,
      arguments: [`https://jw.example.edu/?ticket=${ticket}`],
    },
  });
  expect(JSON.stringify(step)).not.toContain(ticket);
  expect(step).toMatchObject({
    category: 'xhr',
    message: 'Failed: "https://jw.example.edu/kb" and http://jw.example.edu/',
    data: { method: 'GET', status_code: 502, url: 'https://api.example/rules' },
  });
});

test('nor does the crash itself name the whole address of an open page', () => {
  const address = 'https://app.example/document-detail?token=secret#secret';
  const event = withoutAddresses({
    type: undefined,
    exception: { values: [{ type: 'Error', value: `No page at ${address}` }] },
    request: { url: address, query_string: 'token=secret', headers: { Referer: address, 'User-Agent': 'Phone' } },
    spans: [{ description: `GET ${address}`, data: { url: address, 'http.query': '?token=secret' } } as never],
  });
  expect(JSON.stringify(event)).not.toContain('secret');
  expect(event.request).toEqual({
    url: 'https://app.example/document-detail',
    headers: { Referer: 'https://app.example/document-detail', 'User-Agent': 'Phone' },
  });
});
