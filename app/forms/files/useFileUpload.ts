import { useEffect, useRef, useState } from 'react';
import { FileUpload, type UploadedFile, type UploadState } from './FileUpload.ts';
import type { IFileInputManager, TmpFileRequest } from './fileInputTypes.ts';

/** Milliseconds between two renders of the progress. */
const progressInterval = 100;

/** Runs one upload at a time, and stops it when the component is unmounted. */
export function useFileUpload(onUploaded: (file: UploadedFile) => void) {
  const [upload, setUpload] = useState<FileUpload>();
  const [state, setState] = useState<UploadState>();
  const [progress, setProgress] = useState(0);

  // An upload outlives the render that started it: an older callback would report into an outdated entity.
  const latestOnUploaded = useRef(onUploaded);
  useEffect(() => {
    latestOnUploaded.current = onUploaded;
  });

  useEffect(() => () => upload?.stop(), [upload]);

  useEffect(() => {
    if (!upload || state !== 'pending') return undefined;
    const timer = setInterval(() => setProgress(upload.percentage), progressInterval);
    return () => clearInterval(timer);
  }, [upload, state]);

  /** The promise settles after `onUploaded` was called, or when the upload fails or is stopped. */
  function start(file: File, target: Pick<TmpFileRequest, 'field' | 'entity'>, manager: IFileInputManager) {
    const started = new FileUpload(file, target, manager, setState);
    setUpload(started);
    setState('pending');
    setProgress(0);
    const reported = started.finished.then((uploaded) => latestOnUploaded.current(uploaded));
    // The upload logs its own failure, and its state shows it.
    reported.catch(() => {});
    return reported;
  }

  function reset() {
    upload?.stop();
    setState(undefined);
  }

  const hasProgress = state && state !== 'error' && state !== 'stopped';
  return { upload, state, progress: state === 'done' ? 100 : hasProgress ? progress : 0, start, reset };
}
