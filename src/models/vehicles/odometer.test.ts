/*
 * Checks how wheelOdometer counts a move and when it forgets a vehicle. Its readings outlive a
 * test, so each case uses a key of its own.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import { wheelOdometer } from "./odometer";

afterEach(() => {
  vi.restoreAllMocks();
});

describe("wheelOdometer", () => {
  it.each([
    ["driving forward", [5, 0], 5],
    ["backing", [-3, 0], -3],
    ["sliding sideways", [0, 4], 0],
    ["a jump ahead", [8, 0], 0],
    ["a jump that is mostly sideways", [2, 30], 0],
  ])("counts %s along the heading", (key, [dx, dz], metres) => {
    // The first call only sets the starting place. At a yaw of π/2 the heading is +x, so dx counts
    // in full and dz not at all.
    wheelOdometer(key, 100, 50, Math.PI / 2);
    expect(wheelOdometer(key, 100 + dx, 50 + dz, Math.PI / 2)).toBeCloseTo(metres);
  });

  it("forgets a vehicle that has not been drawn for 20 seconds, and no other", () => {
    const clock = vi.spyOn(performance, "now").mockReturnValue(0);
    for (const z of [0, 2]) wheelOdometer("gone", 0, z, 0);
    clock.mockReturnValue(5000);
    for (const z of [0, 3]) wheelOdometer("recent", 0, z, 0);
    clock.mockReturnValue(20_001);
    // A run of 4096 calls must hit one sweep, whatever the count before. By then "gone" is 20,001
    // ms old and "recent" 15,001.
    for (let call = 0; call < 4096; call++) wheelOdometer("busy", 0, 0, 0);
    expect([wheelOdometer("gone", 0, 2, 0), wheelOdometer("recent", 0, 3, 0)]).toEqual([0, 3]);
  });
});
