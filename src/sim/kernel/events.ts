// The town's listeners. A listener that throws must not stop the town or the listeners after it,
// so it is passed over; its first error goes to the console.

import type { SimEvents, SimListener } from "../../api/sim";

type EventName = keyof SimEvents;
type ListenerLists<Names extends EventName = EventName> = { [Name in Names]?: readonly SimListener<Name>[] };

export class SimEventBus {
  /** A list is replaced and never changed, so a change during an emit takes effect from the next one. */
  private readonly lists: ListenerLists = Object.create(null);
  private readonly logged = new WeakSet<object>();

  on<Name extends EventName>(event: Name, listener: SimListener<Name>): SimListener<Name> {
    const lists: ListenerLists<Name> = this.lists;
    lists[event] = [...(lists[event] ?? []), listener];
    return listener;
  }

  /** Removes the first occurrence of a listener. */
  off<Name extends EventName>(event: Name, listener: SimListener<Name>): void {
    const lists: ListenerLists<Name> = this.lists;
    const index = lists[event]?.indexOf(listener) ?? -1;
    if (index >= 0) lists[event] = lists[event]?.toSpliced(index, 1);
  }

  hasListeners(event: EventName): boolean {
    return Boolean(this.lists[event]?.length);
  }

  emit<Name extends EventName>(event: Name, payload: SimEvents[Name]): void {
    const lists: ListenerLists<Name> = this.lists;
    const listeners = lists[event];
    if (!listeners) return;
    for (const listener of listeners) {
      try {
        listener(payload);
      } catch (error) {
        this.logOnce(listener, `A listener of the town's "${event}" event failed.`, error);
      }
    }
  }

  /** Only the first failure of each culprit is logged: the farm clock alone calls 600 times an hour. */
  logOnce(culprit: object, message: string, error: unknown): void {
    if (this.logged.has(culprit)) return;
    this.logged.add(culprit);
    console.error(message, error);
  }
}
