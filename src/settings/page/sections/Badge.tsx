export const Badge = ({ children }: { children: string }) => (
  <span className="ml-1 inline-block rounded-full bg-accent-muted px-2 py-0.5 text-small font-semibold text-text-secondary">
    {children}
  </span>
);
