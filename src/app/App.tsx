import { AppRoutes } from "./AppRoutes";
import { ProviderStack } from "./ProviderStack";

export function App() {
  return (
    <ProviderStack splashReady>
      <AppRoutes />
    </ProviderStack>
  );
}
