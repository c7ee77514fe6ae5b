import { useLocation, useNavigate } from "react-router";

/** Goes to a page as a link does: the one that is open already begins anew, without a step more for the way back. */
export function useGoTo(): (path: string) => void {
  const navigate = useNavigate();
  const { pathname, search } = useLocation();
  return (path) => void navigate(path, { replace: path === pathname + search });
}
