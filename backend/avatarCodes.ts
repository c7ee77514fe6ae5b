import { RefusedRequest, type Route, textField } from "./route";

export interface AvatarCode {
  item_type: string;
  item_id: string;
  /** The device that redeemed it; it may do so again. */
  redeemedBy?: string;
}

declare module "./data" {
  interface BackendTables {
    /** By the code in capitals. Each is for one device. */
    avatarCodes?: Record<string, AvatarCode>;
  }
}

/** One for each thing that nothing but a code brings, for every device. The README names them. */
const OPEN_CODES: Record<string, AvatarCode> = {
  "AVATAR-NUTS-TREE": { item_type: "accessory", item_id: "squirrel" },
  "AVATAR-MOON-RISE": { item_type: "accessory", item_id: "moonPhase" },
  "AVATAR-COON-EARS": { item_type: "accessory", item_id: "raccoonEars" },
  "AVATAR-COON-TAIL": { item_type: "accessory", item_id: "raccoonPants" },
  "AVATAR-COON-PALS": { item_type: "accessory", item_id: "raccoonPet" },
  "AVATAR-COON-HOOD": { item_type: "outfit", item_id: "raccoon-hoodie" },
  "AVATAR-CATS-HATS": { item_type: "accessory", item_id: "catHat" },
  "AVATAR-CATS-EYES": { item_type: "accessory", item_id: "catEyes" },
  "AVATAR-SNAP-BACK": { item_type: "accessory", item_id: "snapbackCap" },
  "AVATAR-GOLD-LINK": { item_type: "accessory", item_id: "goldChain" },
};

const codeIn = <T>(codes: Record<string, T>, code: string): T | undefined =>
  Object.hasOwn(codes, code) ? codes[code] : undefined;

export const AVATAR_CODE_ROUTES: Record<string, Route> = {
  "POST /redeem-avatar-code": async ({ body, headers, data }) => {
    const code = textField(body, "code").trim().toUpperCase();
    const device = headers["x-hardware-hash"];
    const ownCode = codeIn(data.tables.avatarCodes ?? {}, code);
    const found = ownCode ?? codeIn(OPEN_CODES, code);
    if (!found || !device) throw new RefusedRequest(404, "Invalid code");
    if (ownCode) {
      if (ownCode.redeemedBy && ownCode.redeemedBy !== device) {
        throw new RefusedRequest(409, "Code already used");
      }
      ownCode.redeemedBy = device;
      await data.save();
    }
    return { body: { success: true, item_type: found.item_type, item_id: found.item_id } };
  },
};
