/** Enough of the address for its owner to know it, and too little for whoever looks over their shoulder. */
export function maskEmailForDisplay(email = ''): string {
  if (email.length < 5) return email;
  const at = email.indexOf('@');
  return `${email.slice(0, at > 2 ? 2 : 1)}***${email.slice(at)}`;
}

export const isEmailAddress = (text: string) => /^[a-z\d._%+-]+@[a-z\d.-]+\.[a-z]{2,}$/i.test(text);
