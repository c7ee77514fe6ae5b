import { LockKeyhole } from "lucide-react";
import { useEffect, useMemo, useState } from "react";
import { DEVICE_FULL } from "#/bridge/backup/refusals";
import { giveAttachment, takeBackAttachments } from "#/bridge/safe/safeFiles";
import { useConfirm } from "#/frame/confirm/context";
import { FileQuestion } from "#/frame/FileQuestion";
import { useLanguage } from "#/i18n/context";
import { errorName, isDeviceFull, messageOr } from "#/lib/errorMessage";
import { fill } from "#/lib/text";
import { useStore } from "#/lib/store";
import { useLatest } from "#/lib/useLatest";
import { refusalText } from "#/settings/backup/refusalText";
import { classNames } from "#/ui/classNames";
import { createChatImport, type ImportNotice } from "../attachments/chatImport";
import { ChatImportDialogs } from "../attachments/ChatImportDialogs";
import { chooseAttachments } from "../attachments/chooseAttachments";
import { findChat, type ShownAttachment } from "../attachments/shown";
import { ChatViewer } from "../chat/ChatViewer";
import { useSafeTour } from "../tour/context";
import { TourDemoChat } from "../tour/TourDemoChat";
import { useSafeSession } from "../vault/context";
import { CipherPrompt } from "./CipherPrompt";
import { SafeWindowContext } from "./context";
import { NewNoteForm } from "./NewNoteForm";
import { NoteList } from "./NoteList";
import { NoteView } from "./NoteView";
import { createNotesWindow } from "./notesWindow";
import { useSafeTexts } from "./safeTexts";
import { useFocusOnNotes } from "./useFocusOnNotes";
import { useKeptTyping } from "./useKeptTyping";
import { useNotice } from "./useNotice";
import { useTourOnNotes } from "./useTourOnNotes";
import { WorkOverlay } from "./WorkOverlay";

/** What the Safe asks and tells, in the reader's language. */
function useQuestions() {
  const { lang, t } = useLanguage();
  const texts = useSafeTexts();
  const confirm = useConfirm();
  const { notice, tell } = useNotice();

  const importNotice = (told: ImportNotice): string => {
    switch (told.kind) {
      case "chooseAgain":
        return texts.chooseAgain;
      case "tooLarge":
        return fill(texts.tooLarge, { names: told.names.join(", ") });
      case "prepare":
        return t("safe.errorPrepareImport");
      case "select":
        return `${t("safe.errorSelectFile")} ${told.detail}`;
      case "scan":
        return `${t("safe.errorScanZip")} ${told.detail}`;
      case "import":
        return `${t("safe.errorImportZip")} ${told.detail}`;
    }
  };
  const questions = useLatest({
    mayDiscard: () =>
      confirm({
        title: t("journal.unsavedChanges.title"),
        message: t("journal.unsavedChanges.message"),
        confirmText: t("journal.unsavedChanges.leave"),
        cancelText: t("journal.unsavedChanges.stay"),
      }),
    mayDelete: () =>
      confirm({
        title: t("safe.deleteNoteTitle"),
        message: t("safe.deleteNoteMessage"),
        confirmText: t("safe.deleteButton"),
        cancelText: t("safe.cancelButton"),
      }),
    tell: (failure: "errorCreateNote" | "errorUpdateNote" | "errorPin") =>
      void tell(failure === "errorPin" ? texts.pinFailed : t(`safe.${failure}`)),
    tellOfImport: (told: ImportNotice) => tell(importNotice(told)),
    tellOfFile: (error: unknown) =>
      void tell(
        refusalText(lang, isDeviceFull(error) ? DEVICE_FULL : messageOr(error, "")) ?? texts.fileFailed,
      ),
    openChatError: () => void tell(t("safe.chatContentError")),
  });
  return { notice, questions };
}

interface NotesPaneProps {
  onClose: () => void;
  openSettings: () => void;
}

/** The open Safe: the list of notes, and beside it the one that is read or written. */
export function NotesPane({ onClose, openSettings }: NotesPaneProps) {
  const session = useSafeSession();
  const { notice, questions } = useQuestions();
  const [notes] = useState(() =>
    createNotesWindow(session, {
      mayDiscard: () => questions.current.mayDiscard(),
      mayDelete: () => questions.current.mayDelete(),
      tell: (failure) => questions.current.tell(failure),
    }),
  );
  const [imports] = useState(() =>
    createChatImport({
      tell: (told) => questions.current.tellOfImport(told),
      whileBusy: session.whileBusy,
    }),
  );
  const [chat, setChat] = useState<readonly ShownAttachment[] | null>(null);
  const [isUnfolded, setIsUnfolded] = useState(true);
  const { draft, opened } = useStore(notes.state);
  const isDetail = Boolean(draft ?? opened);
  const tour = useSafeTour();
  useTourOnNotes(notes);
  useKeptTyping(notes);
  const detail = useFocusOnNotes(notes);
  useEffect(() => () => void takeBackAttachments(), []);

  const value = useMemo(
    () => ({
      notes,
      openSettings,
      handleAttachmentPick: (add: (attachments: ShownAttachment[]) => void) =>
        void chooseAttachments().then(async ({ attachments, archives, tooLarge }) => {
          if (attachments.length > 0) add(attachments);
          if (tooLarge.length > 0)
            await questions.current.tellOfImport({ kind: "tooLarge", names: tooLarge });
          await imports.scanEach(archives, add);
        }),
      whileOpening: async (name: string, open: (uncover: () => void) => Promise<void>) => {
        const uncover = notes.coverFor(name);
        try {
          await open(uncover);
        } catch (error) {
          // On a phone this is how somebody changes their mind.
          if (/cancel/i.test(messageOr(error, ""))) return;
          console.error("The file can't be opened:", errorName(error));
          questions.current.tellOfFile(error);
        } finally {
          uncover();
        }
      },
      openChatViewer: (list: readonly ShownAttachment[]) =>
        findChat(list) ? setChat(list) : questions.current.openChatError(),
    }),
    [notes, imports, openSettings, questions],
  );

  return (
    <SafeWindowContext value={value}>
      <main
        data-safe-tour="welcome"
        className="flex h-dvh bg-bg-900 pr-[env(safe-area-inset-right)] pl-[env(safe-area-inset-left)] text-text-primary"
      >
        <NoteList
          onClose={() =>
            void notes.mayLeave().then((mayLeave) => mayLeave && (notes.forgetTyped(), onClose()))
          }
          className={classNames("w-full md:w-80 md:shrink-0", isDetail && "max-md:hidden")}
        />
        <div
          ref={detail}
          className={classNames("min-w-0 grow overflow-y-auto", !isDetail && "max-md:hidden")}
        >
          {opened ? (
            <NoteView key={opened.note.id} opened={opened} draft={draft} />
          ) : draft ? (
            <NewNoteForm draft={draft} />
          ) : (
            <NothingOpen />
          )}
        </div>
      </main>
      {chat && (
        <ChatViewer
          chatText={findChat(chat)?.decryptedTextContent ?? ""}
          attachments={chat}
          isUnfolded={isUnfolded}
          onUnfold={setIsUnfolded}
          onSave={(name, url) =>
            void value.whileOpening(name, async (uncover) => {
              const file = await (await fetch(url)).arrayBuffer();
              await giveAttachment(name, new Uint8Array(file), uncover);
            })
          }
          onClose={() => setChat(null)}
        />
      )}
      <ChatImportDialogs imports={imports} />
      <WorkOverlay />
      {tour.currentStep?.id === "safe-whatsapp" && <TourDemoChat />}
      <CipherPrompt />
      <FileQuestion />
      {notice}
    </SafeWindowContext>
  );
}

function NothingOpen() {
  return (
    <div className="grid h-full place-content-center justify-items-center gap-4 p-6 text-center text-text-secondary">
      <span className="grid size-16 place-items-center rounded-full bg-accent-muted text-accent-text">
        <LockKeyhole aria-hidden="true" className="size-7" />
      </span>
      <p>{useSafeTexts().choose}</p>
    </div>
  );
}
