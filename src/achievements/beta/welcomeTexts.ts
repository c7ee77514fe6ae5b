/** Paragraphs stand apart by a blank line; two asterisks begin and end what is bold. */
export const BETA_WELCOME_TEXTS = {
  de: {
    title: "🎉 Willkommen im Beta-Programm!",
    message: `Danke, dass du Teil des Beta-Teams werden möchtest!

Dass du die neuesten Funktionen ausprobierst und mir sagst, wie sie sich anfühlen, bedeutet mir sehr viel. So wird die App jeden Tag ein Stück besser. ❤️

**Bitte melde jeden Fehler und jedes Problem über das Feedback-System.** Du findest es auf der **About-Seite**: unten links in der Sidebar, beim Symbol ⓘ.

Danke für deine Zeit, und ganz viel Spaß beim Testen! 🚀`,
    buttonClose: "Los geht's! 🎮",
    icon: "Dieses Symbol findest du auf der About-Seite!",
    way: "Links unten in der Sidebar → About (ⓘ Symbol) → Feedback-Button",
  },
  en: {
    title: "🎉 Welcome to the Beta Program!",
    message: `Thank you for wanting to join the beta team!

It means a great deal to me that you try the newest features and tell me how they feel. That is how the app gets better, day by day. ❤️

**Please report every bug and every problem through the feedback system.** You'll find it on the **About page**: bottom left in the sidebar, at the ⓘ symbol.

Thank you for your time, and have lots of fun testing! 🚀`,
    buttonClose: "Let's go! 🎮",
    icon: "This is the icon on the About page!",
    way: "Bottom left in the sidebar → About (ⓘ icon) → Feedback button",
  },
  es: {
    title: "🎉 ¡Bienvenido al Programa Beta!",
    message: `¡Gracias por querer formar parte del equipo beta!

Para mí significa mucho que pruebes las funciones más nuevas y me cuentes qué te parecen. Así la app mejora día a día. ❤️

**Por favor, informa de cada error y cada problema a través del sistema de feedback.** Lo encontrarás en la **página About**: abajo a la izquierda en la barra lateral, en el símbolo ⓘ.

¡Gracias por tu tiempo y que te diviertas mucho probando! 🚀`,
    buttonClose: "¡Vamos! 🎮",
    icon: "¡Este es el ícono en la página About!",
    way: "Abajo a la izquierda en la barra lateral → About (ⓘ símbolo) → Botón de feedback",
  },
  fr: {
    title: "🎉 Bienvenue dans le programme bêta !",
    message: `Merci de vouloir rejoindre l'équipe bêta !

Que tu essaies les dernières nouveautés et que tu me dises ce que tu en penses compte beaucoup pour moi. C'est ainsi que l'app s'améliore, jour après jour. ❤️

**Signale-moi chaque bug et chaque problème par le bouton « Envoyer un avis ».** Tu le trouveras sur la **page « À propos »** : en bas à gauche de la barre latérale, au symbole ⓘ.

Merci pour ton temps, et amuse-toi bien ! 🚀`,
    buttonClose: "C'est parti ! 🎮",
    icon: "C'est le symbole de la page « À propos » !",
    way: "En bas à gauche de la barre latérale → À propos (symbole ⓘ) → bouton « Envoyer un avis »",
  },
  it: {
    title: "🎉 Ti diamo il benvenuto nel programma beta!",
    message: `Grazie per voler entrare nel team beta!

Per me significa molto che tu provi le funzioni più nuove e mi dica come ti trovi. È così che l'app migliora, giorno dopo giorno. ❤️

**Per favore, segnala ogni bug e ogni problema con il modulo di feedback.** Lo trovi nella **pagina Info**: in basso a sinistra nella barra laterale, al simbolo ⓘ.

Grazie per il tuo tempo, e buon divertimento con i test! 🚀`,
    buttonClose: "Andiamo! 🎮",
    icon: "È il simbolo della pagina Info!",
    way: "In basso a sinistra nella barra laterale → Info (simbolo ⓘ) → pulsante del feedback",
  },
};
