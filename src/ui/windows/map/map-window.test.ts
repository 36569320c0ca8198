// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { makeElement } from "../../dom";
import { MapView } from "./map-view";
import { followPointer } from "./map-window";

test("the map does not stick to a mouse that the browser still holds as it is clicked", () => {
  const area = makeElement("div");
  area.innerHTML = '<div id="mp-tip"></div>';
  area.getBoundingClientRect = () => new DOMRect(0, 0, 800, 600);
  const view = Object.assign(new MapView(), { width: 800, height: 600 });
  const drag = (refused: boolean) => {
    area.setPointerCapture = () => {
      if (refused) throw new DOMException("The mouse is locked.", "InvalidStateError");
    };
    const { x } = view;
    area.dispatchEvent(new MouseEvent("pointerdown", { clientX: 9 }));
    area.dispatchEvent(new MouseEvent("pointermove", { clientX: 5 }));
    return view.x !== x;
  };
  followPointer(area, view, [{ kind: "you", x: 0, z: 0, name: "You" }], () => {});
  expect([drag(true), drag(false)]).toEqual([false, true]);
});
