export const CleanupInvalidAvatarData = () => null;
export const CleanupLegacyWebViewPasswords = () => null;
