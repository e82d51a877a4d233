// The card vendor's script, as far as the app calls it. It runs in the app's page; the card is typed in a frame of its own.
(() => {
  const home = document.currentScript.src.replace(/[^/]*$/, '');
  const ask = async (path, body) => {
    const sent = body && { method: 'POST', body: JSON.stringify(body) };
    const reply = await fetch(home + path, sent);
    if (!reply.ok) throw new Error('The card vendor does not answer');
    return reply.json();
  };
  const lost = () => ({ error: { type: 'api_connection_error', message: 'Le service ne répond pas.' } });

  function frameOf(address, title) {
    const frame = document.createElement('iframe');
    frame.src = home + address;
    frame.title = title;
    Object.assign(frame.style, { display: 'block', width: '100%', height: '190px', border: '0' });
    return frame;
  }
  /** Asks a frame, which answers when the person in front of it has. */
  const hear = (frame, question) =>
    new Promise(answered => {
      const { port1, port2 } = new MessageChannel();
      port1.addEventListener('message', ({ data }) => answered(data), { once: true });
      port1.start();
      frame.contentWindow.postMessage(question, '*', [port2]);
    });

  /** Some banks want to hear from the card's owner first. */
  async function confirm(secret) {
    const frame = frameOf('bank', 'Banque');
    Object.assign(frame.style, { position: 'fixed', inset: '0', height: '100%', zIndex: '9999' });
    document.body.append(frame);
    await new Promise(loaded => frame.addEventListener('load', loaded, { once: true }));
    const isTheirs = await hear(frame, 'confirm');
    frame.remove();
    return ask(`intents/${secret}/confirm`, { isTheirs });
  }

  function Stripe() {
    return {
      elements: ({ clientSecret }) => {
        const frame = frameOf('card', 'Carte bancaire');
        return {
          clientSecret,
          frame,
          create: () => ({
            mount: box => box.append(frame),
            on: (event, listener) => frame.addEventListener(event === 'ready' ? 'load' : event, listener),
            destroy: () => frame.remove(),
          }),
        };
      },
      async confirmPayment({ elements: { clientSecret, frame } }) {
        try {
          const paid = await ask(`intents/${clientSecret}/pay`, { card: await hear(frame, 'card') });
          return paid.paymentIntent?.status === 'requires_action' ? await confirm(clientSecret) : paid;
        } catch {
          return lost();
        }
      },
      retrievePaymentIntent: secret => ask(`intents/${secret}`).then(paymentIntent => ({ paymentIntent }), lost),
    };
  }
  Stripe.version = 'endive';
  window.Stripe = Stripe;
})();
