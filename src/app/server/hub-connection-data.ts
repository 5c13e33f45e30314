import { PlainReply } from './service-response';

/** One connection to the push hub: where it leads and what opens it. */
export class HubConnectionData {
  endpoint = '';
  token = '';
  /** Chosen for each token anew. */
  key = '';
  location = NaN;
}

export class SocketURLsResponse extends PlainReply {
  urls?: string[];
}

export class SocketTokenResponse extends PlainReply {
  token?: string;
}

export class SocketSyncConnectionResponse extends PlainReply {
  success?: boolean;
}

export class HasPaymentResponse extends PlainReply {
  has_payment?: boolean;
}
