import { useEffect, useLayoutEffect } from "react";
import { HashRouter, Route, Routes, useNavigate } from "react-router";
import { lateView } from "#/frame/lateView";
import { HomePage } from "#/home/HomePage";
import { MainLayout } from "#/layout/MainLayout";
import { registerNavigate } from "#/frame/leaveFor";
import { NoSuchPage } from "#/frame/NoSuchPage";
import { TourSpotlight } from "#/frame/tour/TourSpotlight";
import { TourWelcomeCard } from "#/frame/tour/TourWelcomeCard";
import { whenIdle } from "#/lib/whenIdle";

const JournalPage = lateView(async () => (await import("#/journal/page/JournalPage")).JournalPage);
const ReflectionPage = lateView(
  async () => (await import("#/journal/reflections/ReflectionPage")).ReflectionPage,
);
const FeedPage = lateView(async () => (await import("#/journal/feed/FeedPage")).FeedPage);
const ReadAhead = lateView(async () => (await import("#/journal/feed/ReadAhead")).ReadAhead, {
  waiting: null,
});
const AchievementsPage = lateView(
  async () => (await import("#/achievements/page/AchievementsPage")).AchievementsPage,
);
const SettingsPage = lateView(async () => (await import("#/settings/page/SettingsPage")).SettingsPage);
const AboutPage = lateView(async () => (await import("#/settings/page/about/AboutPage")).AboutPage);
const ProfilePage = lateView(async () => (await import("#/avatar/page/ProfilePage")).ProfilePage);
const StatsPage = lateView(async () => (await import("#/avatar/page/StatsPage")).StatsPage);

export function AppRoutes() {
  // People go there next, and it opens at once.
  useEffect(
    () =>
      whenIdle(() => {
        for (const page of [
          JournalPage,
          FeedPage,
          AchievementsPage,
          SettingsPage,
          ProfilePage,
          StatsPage,
          AboutPage,
        ])
          void page.load().catch(() => undefined);
      }),
    [],
  );
  return (
    <HashRouter>
      <NavigateOutsideViews />
      <MainLayout>
        <Routes>
          <Route path="/" element={<HomePage />} />
          <Route path="/journal/:id?" element={<JournalPage />} />
          <Route path="/reflection/monthly" element={<ReflectionPage />} />
          <Route path="/reflection/weekly" element={<ReflectionPage />} />
          <Route path="/reflection/:id?" element={<ReflectionPage />} />
          <Route path="/feed" element={<FeedPage />} />
          <Route path="/achievements" element={<AchievementsPage />} />
          <Route path="/profile" element={<ProfilePage />} />
          <Route path="/stats" element={<StatsPage />} />
          <Route path="/settings" element={<SettingsPage />} />
          <Route path="/about" element={<AboutPage />} />
          <Route path="/safe" element={<GoToSafe />} />
          <Route path="*" element={<NoSuchPage />} />
        </Routes>
      </MainLayout>
      <ReadAhead />
      <TourWelcomeCard />
      <TourSpotlight />
    </HashRouter>
  );
}

/** Lets code that is no view (`leaveFor`) navigate through the router. */
function NavigateOutsideViews() {
  const navigate = useNavigate();
  useEffect(() => registerNavigate(navigate), [navigate]);
  return null;
}

/** The Safe takes the journal's place, and whoever decides about that hears of the new address only so. */
function GoToSafe() {
  useLayoutEffect(() => void window.dispatchEvent(new HashChangeEvent("hashchange")), []);
  return null;
}
