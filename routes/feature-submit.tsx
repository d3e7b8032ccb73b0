import { Redirect } from 'expo-router';

/** An address of its own for what the server's items and links may open. */
export default function FeatureSubmitRedirect() {
  return <Redirect href="/help-feedback?type=feature" />;
}
