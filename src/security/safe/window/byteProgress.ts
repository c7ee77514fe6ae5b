/** How far a long piece of work is, in bytes. */
export interface ByteProgress {
  total: number;
  processed: number;
  startedAt: number;
  /** Unknown until something is done. */
  remainingSeconds?: number;
}

export const startProgress = (total: number): ByteProgress => ({
  total,
  processed: 0,
  startedAt: Date.now(),
});

export function addBytes(before: ByteProgress, bytes: number): ByteProgress {
  const { total, startedAt } = before;
  const processed = before.processed + bytes;
  if (processed <= 0 || processed > total) return { ...before, processed };
  const elapsed = Date.now() - startedAt;
  const projected = Math.round((elapsed / processed) * total);
  return { ...before, processed, remainingSeconds: Math.round(Math.max(0, projected - elapsed) / 1000) };
}

export const percentOf = ({ processed, total }: ByteProgress): number =>
  total === 0 ? 0 : Math.min(100, Math.round((processed / total) * 100));

export const megabytes = (bytes: number): string => `${(bytes / 1024 / 1024).toFixed(2)} MB`;

export function formatRemainingTime(seconds: number | undefined): string | undefined {
  if (seconds === undefined) return undefined;
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60)];
  if (hours > 0) return `${hours}h ${minutes}m`;
  if (minutes > 0) return `${minutes}m ${seconds % 60}s`;
  return `${Math.max(0, seconds)}s`;
}
