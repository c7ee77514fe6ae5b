import { createPortal } from "react-dom";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { useOverlayRoot } from "#/ui/overlayRoot";
import { useTourTexts } from "./tourTexts";
import "../chat/chat.css";

const MASKED = "+49 ••• •••• 12";
const TILES = [
  "bg-sky-400",
  "bg-amber-400",
  "bg-rose-400",
  "bg-emerald-400",
  "bg-violet-400",
  "bg-slate-400",
];

/** What an imported chat will look like. Nothing in it can be pressed. */
export function TourDemoChat() {
  const { t } = useLanguage();
  const texts = useTourTexts();
  const messages = [
    { sender: MASKED, text: "Hey", time: "19.02.24, 22:55:54", isLeft: true },
    { sender: MASKED, text: t("safe.whatsappE2EMessage"), time: "19.02.24, 22:56:10", isLeft: false },
    { sender: texts.you, text: "Hey 😊😊😊", time: "19.02.24, 22:56:34", isLeft: true },
  ];
  return createPortal(
    <div
      inert
      className="fixed inset-0 z-60 grid place-items-center bg-overlay p-5 max-md:items-start max-md:pt-4"
    >
      <div
        data-safe-tour="whatsapp-import"
        className="card w-full max-w-md overflow-hidden bg-bg-50 shadow-float md:mr-[40vw]"
      >
        <header className="border-b border-line px-4 py-2">
          <p className="font-semibold">WhatsApp Chat</p>
          <p className="text-small text-text-secondary">{texts.demoMedia}</p>
        </header>
        <div className="chat-paper grid gap-2 p-3 text-label text-(--bubble-text)">
          {messages.map(({ sender, text, time, isLeft }) => (
            <div
              key={time}
              className={classNames(
                "max-w-[75%] rounded-control px-3 py-1.5",
                isLeft ? "justify-self-start bg-(--bubble-left)" : "justify-self-end bg-(--bubble-right)",
              )}
            >
              <p className="text-tiny font-semibold text-(--bubble-quiet)">{sender}</p>
              <p>{text}</p>
              <p className="text-right text-tiny text-(--bubble-quiet)">{time}</p>
            </div>
          ))}
        </div>
        <div className="p-4">
          <p className="text-label font-semibold">{texts.demoAttachments}</p>
          <div className="mt-2 grid grid-cols-6 gap-2">
            {[...TILES, ...TILES].map((colour, i) => (
              <span key={i} className={classNames("h-8 rounded-small opacity-70", colour)} />
            ))}
          </div>
          <span className="mt-3 grid min-h-11 place-items-center rounded-control bg-accent font-semibold text-on-accent">
            {t("safe.createButton")}
          </span>
        </div>
      </div>
    </div>,
    useOverlayRoot(),
  );
}
