type Param = string | string[] | undefined;

/** A route's parameter; whatever isn't a single text counts as empty. */
export const textParam = (value: Param): string => (typeof value === 'string' ? value : '');

export const isOn = (value: Param): boolean => value === '1' || value === 'true';
