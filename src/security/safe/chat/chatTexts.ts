import { useLanguage } from "#/i18n/context";
import { fill, pick } from "#/lib/text";
import { countOf, type ShownAttachment } from "../attachments/shown";

const TEXTS = {
  de: {
    loading: "Chat wird geladen...",
    parsing: "Nachrichten werden geparst",
    empty: "Keine Nachrichten gefunden oder Parsing fehlgeschlagen",
    messages: "Nachrichten",
    voiceMessage: "Sprachnachricht",
    video: "Video",
    play: "Abspielen",
    enlarge: "Vergrößern: {name}",
    media: "{images} Bilder,{audios} Audios,{videos} Videos",
    attachments: "Anhänge ({n})",
    images: "Bilder ({n})",
    audios: "Audio ({n})",
    videos: "Videos ({n})",
    documents: "Dokumente ({n})",
  },
  en: {
    loading: "Loading chat...",
    parsing: "Reading messages",
    empty: "No messages found, or the chat couldn't be read",
    messages: "Messages",
    voiceMessage: "Voice Message",
    video: "Video",
    play: "Play",
    enlarge: "Enlarge: {name}",
    media: "{images} Images,{audios} Audios,{videos} Videos",
    attachments: "Attachments ({n})",
    images: "Images ({n})",
    audios: "Audio ({n})",
    videos: "Videos ({n})",
    documents: "Documents ({n})",
  },
  es: {
    loading: "Cargando el chat...",
    parsing: "Leyendo los mensajes",
    empty: "No hay mensajes o no se pudo leer el chat",
    messages: "Mensajes",
    voiceMessage: "Mensaje de voz",
    video: "Vídeo",
    play: "Reproducir",
    enlarge: "Ampliar: {name}",
    media: "{images} imágenes,{audios} audios,{videos} vídeos",
    attachments: "Adjuntos ({n})",
    images: "Imágenes ({n})",
    audios: "Audio ({n})",
    videos: "Vídeos ({n})",
    documents: "Documentos ({n})",
  },
  fr: {
    loading: "Chargement du chat...",
    parsing: "Lecture des messages",
    empty: "Aucun message trouvé, ou chat illisible",
    messages: "Messages",
    voiceMessage: "Message vocal",
    video: "Vidéo",
    play: "Lire",
    enlarge: "Agrandir : {name}",
    media: "{images} images,{audios} audios,{videos} vidéos",
    attachments: "Pièces jointes ({n})",
    images: "Images ({n})",
    audios: "Audio ({n})",
    videos: "Vidéos ({n})",
    documents: "Documents ({n})",
  },
  it: {
    loading: "Caricamento della chat...",
    parsing: "Lettura dei messaggi",
    empty: "Nessun messaggio trovato o chat illeggibile",
    messages: "Messaggi",
    voiceMessage: "Messaggio vocale",
    video: "Video",
    play: "Riproduci",
    enlarge: "Ingrandisci: {name}",
    media: "{images} immagini,{audios} audio,{videos} video",
    attachments: "Allegati ({n})",
    images: "Immagini ({n})",
    audios: "Audio ({n})",
    videos: "Video ({n})",
    documents: "Documenti ({n})",
  },
};

export const useChatTexts = () => pick(useLanguage().lang, TEXTS);

/** How much a chat holds: "3 Images,2 Audios,1 Videos". */
export function useMediaCounts(list: readonly ShownAttachment[]): string {
  const { media } = useChatTexts();
  return fill(media, {
    images: countOf(list, "image"),
    audios: countOf(list, "audio"),
    videos: countOf(list, "video"),
  });
}
