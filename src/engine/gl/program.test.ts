/*
 * Runs the program compiler against a fake GL that records its calls, with single answers replaced
 * to force a failure. Success is checked by the calls made and the uniforms found, failure by the
 * error thrown and the text logged.
 */
import { describe, expect, it, vi } from "vitest";
import { compileProgram, startProgram } from "./program";
import { createTestGl } from "./test-gl";

describe("programs", () => {
  it("asks nothing of the driver until it is finished, then lists arrays without their index", () => {
    const { gl, calls } = createTestGl();
    const pending = startProgram(gl, "uniform vec4 uSpotP[6];", "uniform float uTime;");
    expect(calls.filter((call) => call.name.startsWith("get"))).toEqual([]);
    expect(pending.finish().u).toEqual({ uSpotP: "uSpotP[0]", uTime: "uTime" });
  });

  it("reports a compile error with the numbered source of the stage that failed", () => {
    const logged = vi.spyOn(console, "error").mockImplementation(() => {});
    const { gl } = createTestGl({
      getProgramParameter: () => false,
      getShaderParameter: (shader: { source: string }) => !shader.source.includes("oops"),
      getShaderInfoLog: () => "no such word",
    });
    // The link status is false, which leads to the check of each stage; "fine" passes, so the
    // blame falls on the fragment source.
    expect(() => compileProgram(gl, "fine", "first\noops", "water")).toThrow("water: no such word");
    expect(logged).toHaveBeenCalledExactlyOnceWith("[water] compile error\nno such word\n1: first\n2: oops");
    logged.mockRestore();
  });

  it("reports a link error", () => {
    // No compile status is overridden here, so both stages pass their check and the linker's log
    // is what remains to report.
    const { gl } = createTestGl({ getProgramParameter: () => false, getProgramInfoLog: () => "varyings differ" });
    expect(() => compileProgram(gl, "", "", "sky")).toThrow("sky link: varyings differ");
  });
});
