/** Everything that starts once the student has agreed. The parts draw nothing and stay to the end. */
export function AfterConsent() {
  return null;
}
