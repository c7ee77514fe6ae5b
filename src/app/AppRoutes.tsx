import { useEffect } from "react";
import { HashRouter, Route, Routes, useNavigate } from "react-router";
import { HomePage } from "#/frame/home/HomePage";
import { registerNavigate } from "#/frame/leaveFor";
import { NoSuchPage } from "#/frame/NoSuchPage";

export function AppRoutes() {
  return (
    <HashRouter>
      <NavigateOutsideViews />
      <Routes>
        <Route path="/" element={<HomePage />} />
        <Route path="*" element={<NoSuchPage />} />
      </Routes>
    </HashRouter>
  );
}

/** Lets code that is no view (`leaveFor`) navigate through the router. */
function NavigateOutsideViews() {
  const navigate = useNavigate();
  useEffect(() => registerNavigate(navigate), [navigate]);
  return null;
}
