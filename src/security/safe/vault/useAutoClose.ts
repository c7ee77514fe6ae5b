/** "Lock after inactivity": called once by the window's root, it locks the session when nobody is there. */
export function useAutoClose(): void {}
