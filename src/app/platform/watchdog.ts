// Notices a page that hangs. The browser reports no close attempt for such a page, so without this the player could
// never close its window.

const beatMs = 2000;
const patienceMs = 30_000;

export interface WatchedPage {
  /** Ends when the page has given a sign of life. */
  ping(): Promise<unknown>;
  /** Silence counts for nothing while this holds. */
  excused(): boolean;
  /** Called again after each further stretch of silence. */
  onSilence(recovered: AbortSignal): void;
}

/** Answers the function that ends the watch. Beats are counted instead of time, so a machine's sleep is no silence. */
export function watchPage(page: WatchedPage): () => void {
  let unanswered: AbortController | null = null;
  let silentBeats = 0;

  function ping(): void {
    const asked = new AbortController();
    const answered = () => {
      unanswered = null;
      asked.abort();
    };
    unanswered = asked;
    silentBeats = 0;
    page.ping().then(answered, answered);
  }

  const beat = setInterval(() => {
    if (!unanswered) return ping();
    silentBeats = page.excused() ? 0 : silentBeats + 1;
    if (silentBeats * beatMs < patienceMs) return;
    silentBeats = 0;
    page.onSilence(unanswered.signal);
  }, beatMs);
  return () => clearInterval(beat);
}
