import { newAccount } from './login';
import { emptyData, type Data } from './store';

/** The students that wait in a fresh server. */
export function seedStudents(): Data {
  const data = emptyData();
  const lin = { ...newAccount('lin@example.edu'), nickname: '林晓', school_name: '江南理工大学', profile_completed: true };
  const emil = { ...newAccount('emil@example.edu'), nickname: 'Emil', school_name: 'Nordhaven University', profile_completed: true };
  data.accounts.push(lin, newAccount('noor@example.edu'), emil);
  return data;
}
