import { createContext, useContext } from "react";

export interface ServerNotification {
  id: string | number;
  icon_type?: string;
  title: string;
  message: string;
  created_at: string;
  action_route?: string;
  action_event?: string;
}

export interface AccountInitData {
  notifications: ServerNotification[];
  featureFlags?: { shopEnabled?: boolean; questsEnabled?: boolean };
  wishlistRewards?: number;
  quilletsBalance?: number;
}

/** What the signed-in account brings along at each opening, fetched in one request. */
export interface AccountInitValue {
  data: AccountInitData | null;
  isLoading: boolean;
  isInitialized: boolean;
  error: string | null;
  refresh: () => Promise<void>;
}

export const AccountInitContext = createContext<AccountInitValue>({
  data: null,
  isLoading: false,
  isInitialized: false,
  error: null,
  refresh: async () => undefined,
});

export const useAccountInit = (): AccountInitValue => useContext(AccountInitContext);
