import { Component, type ErrorInfo, type ReactNode } from "react";

interface ErrorBoundaryProps {
  children: ReactNode;
  fallback?: ReactNode;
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
    return this.props.fallback ?? this.renderFallback();
  }

  private renderFallback() {
    return (
      <div role="alert" className="m-5 rounded-control bg-slate-900 p-5 text-red-400">
        <h2>Something went wrong</h2>
        <p className="my-3">{this.state.error?.message}</p>
        <button
          type="button"
          className="min-h-11 rounded-control bg-blue-600 px-4 font-semibold text-white"
          onClick={() => this.setState({ hasError: false })}
        >
          Try again
        </button>
      </div>
    );
  }
}
