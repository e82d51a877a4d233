// Finds the handler of a request, and turns what it gives or refuses into a reply.
import type { Account } from './accounts/world';
import { Refusal, refuse } from './core';
import type { JsonObject } from './core';
import type { World } from './world';

export interface Call {
  world: World;
  /** The signed-in user; a call without a valid token ends here with 401. */
  readonly user: Account;
  /** A value of the path or of the query. */
  value(name: string): string;
  body(): Promise<JsonObject>;
  form(): Promise<FormData>;
}
/** Gives the JSON of the reply, nothing for an empty one, or a whole reply. */
export type Handler = (call: Call) => unknown;
export type Routes = Record<`${'GET' | 'POST' | 'PUT'} /${string}`, Handler>;

/** A file of a form. */
export async function sentFile(form: FormData, part: string) {
  const file = form.get(part);
  return file instanceof File ? new Uint8Array(await file.arrayBuffer()) : refuse(400, 'Aucun fichier n’a été reçu.');
}

/** Browsers cut the blank off "Bearer ": nobody is signed in then. */
const tokenOf = (request: Request) => /^Bearer\s+(\S+)/.exec(request.headers.get('Authorization') ?? '')?.[1] ?? '';

const cors = (request: Request) => ({
  'Access-Control-Allow-Origin': request.headers.get('Origin') ?? '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, OPTIONS',
  'Access-Control-Allow-Headers':
    request.headers.get('Access-Control-Request-Headers') ?? 'Authorization, Content-Type',
  'Access-Control-Max-Age': '600',
});

/** `open` rows serve everybody, `signed` ones only who is signed in. */
export function createRouter(open: Routes, signed: Routes) {
  const rows = Object.entries({ ...open, ...signed }).map(([row, handler]) => {
    const [method, path] = row.split(' ') as [string, string];
    const names = [...path.matchAll(/\{(\w+)\}/g)].map(found => found[1]!);
    return {
      method,
      path,
      names,
      pattern: new RegExp(`^${path.replace(/\{\w+\}/g, '([^/]+)')}$`),
      handler,
      signed: row in signed,
    };
  });

  async function answer(request: Request, world: World): Promise<Response> {
    const { pathname, searchParams } = new URL(request.url);
    const path = pathname.replace(/^\/api/, '');
    const row = rows.find(({ method, pattern }) => method === request.method && pattern.test(path));
    if (!row) refuse(404, `Adresse inconnue : ${request.method} ${path}`);
    const values = row.pattern.exec(path)!.slice(1).map(decodeURIComponent);
    const call: Call = {
      world,
      get user() {
        return world.sessions.owner(tokenOf(request));
      },
      value: name => (row.names.includes(name) ? values[row.names.indexOf(name)] : searchParams.get(name)) ?? '',
      body: async () => {
        const body: unknown = await request.json().catch(() => refuse(400, 'La requête est illisible.'));
        return typeof body === 'object' && body !== null && !Array.isArray(body)
          ? (body as JsonObject)
          : refuse(400, 'La requête est illisible.');
      },
      form: () => request.formData().catch(() => refuse(400, 'Le formulaire est illisible.')),
    };
    if (row.signed) world.sessions.owner(tokenOf(request));
    const given = await row.handler(call);
    if (given instanceof Response) return given;
    return given === undefined ? new Response(null) : Response.json(given);
  }

  return {
    routes: rows.map(({ method, path }) => ({ method, path })),
    async handle(request: Request, world: World): Promise<Response> {
      if (request.method === 'OPTIONS') return new Response(null, { status: 204, headers: cors(request) });
      const reply = await answer(request, world).catch((error: unknown) => {
        if (error instanceof Refusal) return Response.json({ message: error.message }, { status: error.status });
        // A fault of the simulator itself: its developer needs to see it.
        console.error(`${request.method} ${new URL(request.url).pathname}`, error);
        return Response.json({ message: 'Le simulateur a rencontré une erreur.' }, { status: 500 });
      });
      if (!reply.headers.has('Cache-Control')) reply.headers.set('Cache-Control', 'no-store');
      for (const [name, value] of Object.entries(cors(request))) reply.headers.set(name, value);
      return reply;
    },
  };
}
