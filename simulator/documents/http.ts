// The document database's paths over HTTP: the SDK's channels, and the single calls of transactions and counts.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { createChannels } from './channel';
import { asDocumentError, DocumentError } from './errors';
import type { StructuredQuery } from './query';
import { serverTime } from './store';
import type { Store, Write } from './store';
import { listen, write } from './streams';
import { pathOf } from './values';

type CallBody = {
  writes?: Write[];
  documents?: string[];
  structuredQuery?: StructuredQuery;
  structuredAggregationQuery?: { structuredQuery: StructuredQuery; aggregations: { alias: string; count?: object }[] };
};

export function createHttp(store: Store) {
  let isLosing = false;
  const isLost = () => {
    const isThisOne = isLosing;
    isLosing = false;
    return isThisOne;
  };
  const channels = createChannels((service, channel) =>
    service === 'Listen' ? listen(store, channel) : write(store, channel, isLost),
  );

  /** `database` is "projects/…/databases/…", `parent` the document whose collections are asked for. */
  function call(method: string, database: string, parent: string, body: CallBody): object {
    const readTime = serverTime();
    const query = (structuredQuery: StructuredQuery = {}) => {
      store.checkQuery(parent, structuredQuery);
      return store.query(parent, structuredQuery);
    };
    switch (method) {
      case 'commit':
        return store.commit(body.writes ?? [], true);
      case 'batchGet':
        return (body.documents ?? []).map(name => {
          store.checkRead(pathOf(name));
          const document = store.get(pathOf(name));
          return document ? { found: { name, ...document }, readTime } : { missing: name, readTime };
        });
      case 'runQuery': {
        const found = query(body.structuredQuery);
        if (found.length === 0) return [{ readTime }];
        return found.map(([path, document]) => {
          return { document: { name: `${database}/documents/${path}`, ...document }, readTime };
        });
      }
      case 'runAggregationQuery': {
        const { structuredQuery, aggregations = [] } = body.structuredAggregationQuery ?? {};
        if (!aggregations.every(({ count }) => count)) {
          throw new DocumentError('INVALID_ARGUMENT', 'Of the aggregations only count is known.');
        }
        const count = { integerValue: String(query(structuredQuery).length) };
        const aggregateFields = Object.fromEntries(aggregations.map(({ alias }) => [alias, count]));
        return [{ result: { aggregateFields }, readTime }];
      }
      default:
        throw new DocumentError('NOT_FOUND', `Unknown call ${method}.`);
    }
  }

  async function answer(request: IncomingMessage, response: ServerResponse, url: URL) {
    // Every request carries credentials, for which browsers accept no "*"; a channel's own host is another origin.
    response.setHeader('Access-Control-Allow-Origin', request.headers.origin ?? '*');
    response.setHeader('Access-Control-Allow-Credentials', 'true');
    response.setHeader('Access-Control-Expose-Headers', 'X-Client-Wire-Protocol, X-HTTP-Session-Id');
    response.setHeader('Cache-Control', 'no-store');
    response.setHeader('X-Content-Type-Options', 'nosniff');
    if (request.method === 'OPTIONS') {
      response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '');
      response.statusCode = 204;
      response.end();
      return;
    }
    try {
      const body = await text(request);
      const service = CHANNEL.exec(url.pathname)?.[1];
      if (service) {
        response.setHeader('Content-Type', 'text/plain; charset=utf-8');
        channels.answer(service, request, response, url, body);
        return;
      }
      const [, database = '', parent = '', method = ''] = CALL.exec(decodeURIComponent(url.pathname)) ?? [];
      response.setHeader('Content-Type', 'application/json');
      response.end(JSON.stringify(call(method, database, parent, JSON.parse(body))));
    } catch (error) {
      const hasClientGone = !request.complete;
      if (hasClientGone) return;
      const { httpStatus, code, message, status } = asDocumentError(error);
      response.statusCode = httpStatus;
      response.end(JSON.stringify({ error: { code, message, status } }));
    }
  }

  return {
    /** True when the request was for the document database; it is answered then. */
    handle(request: IncomingMessage, response: ServerResponse) {
      const url = new URL(request.url ?? '/', 'http://localhost');
      if (!CHANNEL.test(url.pathname) && !url.pathname.startsWith('/v1/projects/')) return false;
      void answer(request, response, url);
      return true;
    },
    /** The next write of a client is stored, and the line breaks before the reply. */
    loseReply: () => void (isLosing = true),
    hangUp: channels.hangUp,
    close: channels.close,
  };
}

const CHANNEL = /^\/google\.firestore\.v1\.Firestore\/(Listen|Write)\/channel$/;
const CALL = /^\/v1\/(projects\/[^/]+\/databases\/[^/]+)\/documents(?:\/(.+))?:(\w+)$/;
