/*
 * Runs the legacy mapping on four shapes of message and compares the whole result. The last two
 * rows show the platform's influence: Android keeps `aps` as one entry of the data, iOS spreads
 * its content into them.
 */
import type { CoreLogService } from '../log/core-log.service';
import { ClientInfo } from './client-info';
import { LegacyPushMessaging } from './push-messaging';

const notification = { title: 'Heute', body: 'Spargel' };
const texts = JSON.stringify(notification);

it.each([
  [
    'tapped',
    'Android',
    { foreground: 'true', title: 'Heute', text: 'Spargel', data: '{"ContentID":"7"}' },
    { wasTapped: true, data: { ContentID: '7' }, notification },
  ],
  [
    'tapped, without data',
    'Android',
    { foreground: 'true', title: 'Heute', text: 'Spargel', data: '' },
    { wasTapped: true, data: {}, notification },
  ],
  [
    'plain',
    'Android',
    { notification: texts, wasTapped: false, ContentID: '7', aps: { a: 1 } },
    { wasTapped: false, data: { ContentID: '7', aps: { a: 1 } }, notification },
  ],
  [
    'on iOS',
    'iOS',
    { notification: texts, aps: { wasTapped: true, ContentID: '7' } },
    { wasTapped: true, data: { ContentID: '7' }, notification },
  ],
])('reads an earlier push message, %s', (_, platform, message, expected) => {
  // An empty object does for the log, because the mapping itself never writes to it.
  const messaging = new LegacyPushMessaging({} as CoreLogService, new ClientInfo(platform));
  // `toEqual` overlooks undefined properties, so the missing sound and icon of a tapped message do
  // not matter.
  expect(messaging.mapToIFCMNotificationData(message)).toEqual(expected);
});
