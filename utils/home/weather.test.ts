import { getWeatherKind } from './weather';

test.each([
  [[0], 'sunny', 'home.weatherClear'],
  [[1, 3, 4, 50, 100], 'partly-sunny', 'home.weatherCloudy'],
  [[45, 48], 'cloudy', 'home.weatherFog'],
  [[51, 67], 'rainy', 'home.weatherRain'],
  [[80, 82], 'rainy', 'home.weatherShowers'],
  [[71, 77, 85, 86], 'snow', 'home.weatherSnow'],
  [[95, 99], 'thunderstorm', 'home.weatherThunderstorm'],
])('weather codes %j', (codes, icon, text) =>
  expect(codes.map(getWeatherKind)).toEqual(codes.map(() => expect.objectContaining({ icon, text }))),
);
