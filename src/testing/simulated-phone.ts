import { phoneFiles } from '../../platform/device/phone-files';
import { playPhone, type PhoneCall, type PhoneOrders } from '../../platform/device/phone';

export interface SimulatedPhone {
  /** What the app asked of the phone, oldest first. */
  calls: PhoneCall[];
  obey(orders: PhoneOrders): void;
}

/** Makes the test's page a phone. Call it before the first use of the environment. */
export function playSimulatedPhone(platform: 'Android' | 'iOS' = 'Android'): SimulatedPhone {
  const device = {
    platform,
    manufacturer: 'Simulator',
    model: 'Phone',
    version: '15',
    serial: 'S1',
    uuid: 'U1',
  };
  const calls: PhoneCall[] = [];
  const obey = playPhone(device, phoneFiles([]), (call) => calls.push(call));
  return { calls, obey };
}
