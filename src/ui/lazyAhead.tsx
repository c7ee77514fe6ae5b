import { type ComponentType, lazy, useState } from "react";

/**
 * A view whose script comes later, like `lazy`. Once `load` has fetched it, it shows at once: `lazy` would
 * still show the fallback first, and React then holds the view back for 300 ms.
 */
export function lazyAhead<Props extends object>(importView: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined;
  const load = async () => {
    loaded = await importView();
    return { default: loaded };
  };
  const Later = lazy(load) as unknown as ComponentType<Props>;
  function View(props: Props) {
    const [Shown] = useState(() => loaded ?? Later);
    return <Shown {...props} />;
  }
  return Object.assign(View, { load });
}
