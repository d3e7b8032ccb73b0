/** The phone itself remembers what had the focus below a closed window. */
export function useFocusReturn(_isOpen: boolean) {}
