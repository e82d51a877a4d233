// What the driver and the support have written to each other about a ticket, by day.
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { Stamp } from '../../../lib/stamp';
import { isObject } from '../../../records/codec';
import type { FeedBack } from '../../../records/ticket';
import { RecordsByDay } from '../../../ui/cards/RecordsByDay';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import type { Answers } from './Answers';
import { Conversation } from './Conversation';
import { ResponseTicket } from './ResponseTicket';

const textIn = (value: unknown) => (typeof value === 'string' ? value : '');

export const ResponseTicketWidget = observer(({ ticket, answers }: { ticket: FeedBack; answers: Answers }) => {
  const conversation = useOwnState(Conversation, usePage(), ticket, answers);
  useEffect(() => conversation.follow(), [conversation]);
  const responses = conversation.responseSub.responses?.filter(isObject) ?? [];
  const told = responses.map(({ owner, response, responseAt, piece }) => ({
    isSupport: owner === 'AGENT',
    text: textIn(response),
    date: Stamp.parse(textIn(responseAt)),
    piece: textIn(piece),
  }));
  const sent = answers.sent.map(({ text, date }) => ({ text, date, isPending: true }));
  const written = [...told, ...sent].map((response, index) => ({ index, ...response }));
  return (
    <RecordsByDay records={written} dateOf={({ date }) => date?.toLocal()}>
      {({ index, ...response }) => <ResponseTicket key={index} {...response} />}
    </RecordsByDay>
  );
});
