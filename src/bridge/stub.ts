const SUBSCRIPTION = /^on[A-Z]/;
const YES_OR_NO = /^(is|has|can|should)[A-Z]/;
const LIST = /^(getAll|list|search)/;
const RECORD = /^(get|load|fetch|check)/;

function stubAnswer(name: string): unknown {
  if (YES_OR_NO.test(name)) return false;
  if (LIST.test(name)) return [];
  if (RECORD.test(name)) return {};
  return undefined;
}

/**
 * Stands in for a namespace that this device lacks: its calls answer something harmless that fits their
 * name, its subscriptions never fire. "then" reads as absent, so awaiting a stub gives the stub.
 */
export function createApiStub(): object {
  return new Proxy(
    {},
    {
      get(_, name) {
        if (typeof name !== "string" || name === "then") return undefined;
        if (SUBSCRIPTION.test(name)) return () => () => undefined;
        return () => Promise.resolve(stubAnswer(name));
      },
    },
  );
}
