import { RefusedRequest, type Route, textField } from "./route";

export interface AvatarCode {
  item_type: string;
  item_id: string;
  /** The device that redeemed it; it may do so again. */
  redeemedBy?: string;
}

declare module "./data" {
  interface BackendTables {
    /** By the code in capitals. */
    avatarCodes?: Record<string, AvatarCode>;
  }
}

export const AVATAR_CODE_ROUTES: Record<string, Route> = {
  "POST /redeem-avatar-code": async ({ body, headers, data }) => {
    const codes = data.tables.avatarCodes ?? {};
    const code = textField(body, "code").trim().toUpperCase();
    const device = headers["x-hardware-hash"];
    const found = Object.hasOwn(codes, code) ? codes[code] : undefined;
    if (!found || !device) throw new RefusedRequest(404, "Invalid code");
    if (found.redeemedBy && found.redeemedBy !== device) throw new RefusedRequest(409, "Code already used");
    found.redeemedBy = device;
    await data.save();
    return { body: { success: true, item_type: found.item_type, item_id: found.item_id } };
  },
};
