import { Component, type ErrorInfo, type ReactNode } from "react";
import { pick } from "#/lib/text";

const TEXTS = {
  de: { title: "Etwas ist schiefgelaufen", retry: "Noch einmal versuchen" },
  en: { title: "Something went wrong", retry: "Try again" },
  es: { title: "Algo ha salido mal", retry: "Intentar de nuevo" },
  fr: { title: "Quelque chose s'est mal passé", retry: "Réessayer" },
  it: { title: "Qualcosa è andato storto", retry: "Riprova" },
};

interface ErrorBoundaryProps {
  children: ReactNode;
  /** What stands there instead; a function gets the way to draw the view again. */
  fallback?: ReactNode | ((retry: () => void) => ReactNode);
}

interface ErrorBoundaryState {
  hasError: boolean;
  error?: Error;
}

/** Shows a fallback instead of an empty page when something below can't be drawn. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { hasError: false };

  static getDerivedStateFromError(error: Error): ErrorBoundaryState {
    return { hasError: true, error };
  }

  override componentDidCatch(error: Error, info: ErrorInfo): void {
    console.error("ErrorBoundary caught an error:", error, info.componentStack);
  }

  override render(): ReactNode {
    if (!this.state.hasError) return this.props.children;
    const { fallback } = this.props;
    return typeof fallback === "function" ? fallback(this.retry) : (fallback ?? this.renderFallback());
  }

  private readonly retry = () => this.setState({ hasError: false });

  private renderFallback() {
    const texts = pick(document.documentElement.lang, TEXTS);
    return (
      <div role="alert" className="m-5 rounded-control bg-slate-900 p-5 text-red-400">
        <h2>{texts.title}</h2>
        <p className="my-3">{this.state.error?.message}</p>
        <button
          type="button"
          className="min-h-11 rounded-control bg-blue-600 px-4 font-semibold text-white"
          onClick={this.retry}
        >
          {texts.retry}
        </button>
      </div>
    );
  }
}
