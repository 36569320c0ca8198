// The content policy under which the page runs: its one inline script, known by its hash, and no network.
import { createHash } from "node:crypto";

const scriptElement = /<script\b[^>]*>([\s\S]*?)<\/script>/gi;

/** Under the local launcher the page asks its own server for its saves, so there `connect` is "'self'". */
export function gamePolicy(html: string, connect: "'none'" | "'self'" = "'none'"): string {
  const scripts = [...html.matchAll(scriptElement)];
  if (scripts.length !== 1) throw new Error("The packaged game is incomplete.");
  const digest = createHash("sha256").update(scripts[0][1], "utf8").digest("base64");
  return [
    "default-src 'none'",
    `script-src 'sha256-${digest}'`,
    "style-src 'unsafe-inline'",
    "img-src data: blob:",
    "media-src data: blob:",
    `connect-src ${connect}`,
    "worker-src blob:",
    "object-src 'none'",
    "base-uri 'none'",
    "frame-src 'none'",
    "form-action 'none'",
  ].join("; ");
}

export function pageHeaders(policy: string): Record<string, string> {
  return {
    "Content-Type": "text/html; charset=utf-8",
    "Cache-Control": "no-store",
    "Content-Security-Policy": policy,
    "X-Content-Type-Options": "nosniff",
  };
}
