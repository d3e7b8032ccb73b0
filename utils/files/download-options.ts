export interface DownloadProgress {
  bytesWritten: number;
  /** 0 or less when the server doesn't say. */
  totalBytes: number;
}

export interface DownloadOptions {
  onProgress?: (progress: DownloadProgress) => void;
  /** A smaller file is some server's notice, not what was asked for. */
  smallest?: number;
}
