/** The entry of the search worker. The build names the worker's script after this file. */
import { globalSearchWorker } from './search/globalSearchWorker.ts';

const receive = globalSearchWorker((response) => self.postMessage(response));
self.onmessage = ({ data }) => receive(data);
