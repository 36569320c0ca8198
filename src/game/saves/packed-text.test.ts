import { expect, test } from "vitest";
import { packText, unpackText } from "./packed-text";

test.each(['{"odd":1}', '{"even":1}', '{"é’":"🐄\x7f0041\ud800 ~"}'])(
  "%j comes back as it was, packed or not",
  (json) => {
    expect(unpackText(packText(json))).toBe(json);
    expect(unpackText(json)).toBe(json);
  },
);

test("slices can be packed one by one", () => {
  const slices = ['{"odd":1', ',"é":2', "}"];
  expect(unpackText(slices.map(packText).join(""))).toBe(slices.join(""));
});

test("plain text takes half the room", () => {
  expect(packText(JSON.stringify({ land: "x".repeat(100) }))).toHaveLength(56);
});
