/** A storefront in the colour of the text around it. */
export const ShopIcon = ({ className }: { className?: string }) => (
  <svg
    aria-hidden="true"
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth="2"
    strokeLinecap="round"
    strokeLinejoin="round"
    className={className}
  >
    <path d="M4.5 3h15L22 8a2.5 2.5 0 0 1-5 0 2.5 2.5 0 0 1-5 0 2.5 2.5 0 0 1-5 0 2.5 2.5 0 0 1-5 0Z" />
    <path d="M4 11v10h16V11" />
    <path d="M13.5 21v-6h4v6" />
    <path d="M6.5 14.5h4v3h-4Z" />
  </svg>
);
