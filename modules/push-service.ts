import { requireOptionalNativeModule } from 'expo';

type Answers<Module> = {
  [Name in keyof Module]: Module[Name] extends (...given: never[]) => Promise<infer Answer> ? Answer : never;
};

/**
 * The operations of one of the phone's modules, and what they answer where the phone lacks it. Nothing else is caught:
 * a call that the module refuses, or doesn't know, fails.
 */
export const optionalModule = <Module extends object>(name: string, otherwise: Answers<Module>) =>
  Object.fromEntries(
    Object.entries(otherwise).map(([operation, answer]) => [
      operation,
      async (...given: unknown[]) => {
        const phone = requireOptionalNativeModule<Record<string, (...given: unknown[]) => unknown>>(name);
        return phone ? phone[operation](...given) : answer;
      },
    ]),
  ) as Module;

type PushService<Token extends string> = {
  /** Whether the service can run on this phone with this build. */
  isSupportedAsync(): Promise<boolean>;
} & {
  /** The cached one is what an earlier registration left; the other registers when needed, which may take seconds. */
  [Name in `getCached${Token}Async` | `get${Token}Async`]: () => Promise<string | null>;
};

/** The push service of a phone's maker. `token` is the maker's own word for it. */
export const pushService = <Token extends string>(name: string, token: Token) =>
  optionalModule<PushService<Token>>(name, {
    isSupportedAsync: false,
    [`getCached${token}Async`]: null,
    [`get${token}Async`]: null,
  } as Answers<PushService<Token>>);
