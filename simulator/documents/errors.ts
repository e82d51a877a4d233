// The refusals of the document database, with the numbers its clients know them by.

const CODES = {
  INVALID_ARGUMENT: { code: 3, http: 400 },
  NOT_FOUND: { code: 5, http: 404 },
  ALREADY_EXISTS: { code: 6, http: 409 },
  PERMISSION_DENIED: { code: 7, http: 403 },
  FAILED_PRECONDITION: { code: 9, http: 400 },
  INTERNAL: { code: 13, http: 500 },
};

export class DocumentError extends Error {
  readonly status: keyof typeof CODES;

  constructor(status: keyof typeof CODES, message: string) {
    super(message);
    this.status = status;
  }

  get code() {
    return CODES[this.status].code;
  }

  get httpStatus() {
    return CODES[this.status].http;
  }
}

/** A fault of the simulator itself is told on its console, and to the client as an internal error. */
export function asDocumentError(error: unknown) {
  if (error instanceof DocumentError) return error;
  console.error('The document database failed:', error);
  return new DocumentError('INTERNAL', 'The document database failed.');
}
