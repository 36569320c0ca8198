// The program of the light volume's worker: it solves each snapshot whole and hands the arrays back.
import { type BuildMessage, runToEnd, type WorkerReply } from "./light-grid";
import { LightVolumeSolver } from "./solver";

self.onmessage = ({ data }: MessageEvent<BuildMessage | null>) => {
  if (data?.type !== "build") return;
  const { revision, snapshot } = data;
  try {
    const result = runToEnd(new LightVolumeSolver(snapshot).run());
    reply({ type: "result", revision, result }, [result.out.buffer, result.cls.buffer, result.sky.buffer]);
  } catch (error) {
    reply({ type: "error", revision, message: error instanceof Error ? error.message : String(error) }, []);
  }
};

function reply(message: WorkerReply, transfer: Transferable[]): void {
  self.postMessage(message, { transfer });
}
