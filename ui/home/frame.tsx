import { createContext, use, type ReactNode } from 'react';

const Contents = createContext<ReactNode>(null);

interface FramedProps {
  /** Has `<Inside />` where the contents go. */
  frame: ReactNode;
  children: ReactNode;
}

/**
 * Contents that change inside a frame that doesn't: what moves and what follows a finger takes long to draw, and isn't
 * drawn again with every day that is chosen.
 */
export const Framed = ({ frame, children }: FramedProps) => <Contents value={children}>{frame}</Contents>;

export const Inside = () => use(Contents);
