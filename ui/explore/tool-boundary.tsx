import { Component, type ReactNode } from 'react';

interface ToolBoundaryProps {
  /** Stands in place of a tool that broke. */
  fallback: ReactNode;
  children: ReactNode;
}

/** A broken tool leaves the way back standing. */
export class ToolBoundary extends Component<ToolBoundaryProps, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch(error: unknown) {
    console.error('[explore-runner]', error);
  }

  override render() {
    return this.state.isBroken ? this.props.fallback : this.props.children;
  }
}
