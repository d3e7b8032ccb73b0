/** How a phone is held, in radians. */
export interface TiltReading {
  beta: number;
  gamma: number;
  /** How the screen is turned: 0, 90, -90 or 180 degrees. */
  orientation: number;
}

const DEAD_ZONE = 0.012;
/** The tilt beyond the dead zone that moves the picture as far as it goes. */
const FULL_TILT = 0.4;
const LARGEST_SHIFT = 0.01;
const SMOOTHING = 0.1;

/** Lets a background picture drift a little against the phone's tilt; answers each reading with its place. */
export function createTiltFollower(width: number, height: number) {
  let reference: TiltReading | undefined;
  let x = 0;
  let y = 0;

  return (reading: TiltReading): { x: number; y: number } => {
    if (!Number.isFinite(reading.beta) || !Number.isFinite(reading.gamma)) return { x, y };
    // However the phone is held at first, and after each turn of the screen, counts as level.
    if (reference?.orientation !== reading.orientation) {
      reference = reading;
      return { x: (x = 0), y: (y = 0) };
    }
    const [across, down] = toScreen(
      turn(reading.gamma - reference.gamma),
      turn(reading.beta - reference.beta),
      reading.orientation,
    );
    x += (-share(across) * width * LARGEST_SHIFT - x) * SMOOTHING;
    y += (-share(down) * height * LARGEST_SHIFT - y) * SMOOTHING;
    return { x, y };
  };
}

/** The same angle between -π and π. */
const turn = (angle: number) => Math.atan2(Math.sin(angle), Math.cos(angle));

function toScreen(gamma: number, beta: number, orientation: number): [across: number, down: number] {
  if (orientation === 90) return [-beta, gamma];
  if (orientation === -90) return [beta, -gamma];
  return orientation === 180 ? [-gamma, -beta] : [gamma, beta];
}

const share = (tilt: number) =>
  Math.sign(tilt) * Math.min(1, Math.max(0, Math.abs(tilt) - DEAD_ZONE) / FULL_TILT);
