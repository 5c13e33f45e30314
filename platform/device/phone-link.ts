import type { PhoneCall, PhoneOrders } from './phone.ts';

/**
 * Lets the platform steer the phone and see what the app asks of it. It is sent to the page as text:
 * whatever it needs stands inside.
 */
export function followPlatform(
  play: (report: (call: PhoneCall) => void) => (orders: PhoneOrders) => void,
  first: PhoneOrders[],
): void {
  const unsent: PhoneCall[] = [];
  const socket = new WebSocket(`${location.origin.replace('http', 'ws')}/control/device`);
  const send = (call: PhoneCall) => socket.send(JSON.stringify(call));
  const obey = play((call) =>
    socket.readyState === WebSocket.OPEN ? send(call) : unsent.push(call),
  );
  socket.onopen = () => unsent.forEach(send);
  socket.onmessage = ({ data }) => obey(JSON.parse(data));
  first.forEach(obey);
}
