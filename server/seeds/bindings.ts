import { PEOPLE_THERE } from '../outside/other-apps';
import type { Seeding } from './index';

export function seedBindings({ people: { lin, hana } }: Seeding) {
  lin.bound = { qq: PEOPLE_THERE.qq[0].id };
  // Signed up with Douyin, and never gave an address.
  hana.bound = { douyin: PEOPLE_THERE.douyin[0].id };
  hana.email = '';
}
