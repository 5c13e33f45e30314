/** Fetches a file. The share that has arrived, from 0 to 1, is told where the length is known. */
export function download(address: string, onProgress: (share: number) => void): Promise<Blob> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('GET', address);
    request.responseType = 'blob';
    request.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable) {
        onProgress(loaded / total);
      }
    };
    request.onloadend = () =>
      request.status === 200
        ? resolve(request.response)
        : reject(new Error(`status ${request.status}`));
    request.send();
  });
}
