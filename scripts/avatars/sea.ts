import { area, backdrop, both, box, dice, dot, face, inside, INK, line, oval, place, scatter, type Shape } from './pen';
import { star } from './people';

/* Everything that swims against the current. */

const WHALE = 'M24 108 C24 70 60 54 98 54 C146 54 172 84 172 124 C172 152 140 166 104 166 C56 166 24 146 24 108Z';
const whale: Shape = [line('M98 50 C98 36 86 28 76 32 M98 50 C98 36 110 28 120 32', '#fff', 7), area(WHALE, '#3D6FD6'), inside(WHALE, oval(100, 168, 86, 42, '#DCE9FF'), [60, 80, 100, 120, 140].map((x) => line(`M${x} 140 V180`, '#B5CCF5', 4))), face({ y: 106, gap: 44, drop: 10, cheeks: '#FF8FA366' })];

const octopus: Shape = [both(line('M84 132 C80 166 62 176 50 166 M74 126 C64 150 40 156 30 138 M94 136 C94 166 88 180 78 188', '#E8567B', 17)), oval(100, 96, 52, 52, '#F26B8E'), both(dot(66, 72, 6, '#FF9DB5'), dot(78, 60, 4, '#FF9DB5')), face({ y: 106, gap: 21, eyes: 'happy', cheeks: '#FFC0CF' })];

const SHELL = 'M36 122 C36 76 66 50 100 50 C134 50 164 76 164 122Z';
const turtle: Shape = [both(oval(38, 142, 26, 13, '#7CC46B', -32)), area(SHELL, '#3F8F5B'), inside(SHELL, [[62, 78], [100, 64], [138, 78], [46, 112], [154, 112]].map(([x, y]) => dot(x, y, 14, '#57AC73'))), box(100, 122, 140, 14, 7, '#2F7448'), oval(100, 128, 38, 36, '#8FD67C'), face({ y: 124, gap: 17, cheeks: '#FF9E8F77' })];

const SPIKES = Array.from({ length: 20 }, (_, i) => i * 18);
const puffer: Shape = [SPIKES.map((turn) => place({ turn, y: 4 }, area('M94 38 L100 24 L106 38Z', '#E0A12E'))), both(oval(34, 108, 18, 12, '#F6C453', 24)), dot(100, 104, 66, '#FFD166'), inside('M34 104 a66 66 0 0 0 132 0z', oval(100, 164, 70, 36, '#FFF6DD')), face({ y: 94, gap: 32, eyes: 'wide', mouth: 'none', cheeks: '#FF9E6B88' }), oval(100, 118, 13, 10, '#F08A5D'), oval(100, 118, 6, 4.5, '#A84E2B')];

const otter: Shape = [oval(100, 186, 62, 50, '#8A5F45'), both(dot(56, 70, 13, '#8A5F45'), dot(56, 70, 6, '#5F3F2E')), oval(100, 96, 56, 48, '#9C7052'), oval(100, 116, 38, 25, '#EBD3B4'), oval(100, 104, 11, 8, INK), face({ y: 90, gap: 26, eyes: 'happy', drop: 32, cheeks: '#FF8F7E66' }), both(line('M66 112 L44 108 M66 120 L46 124', '#ffffff99', 2.5)), area('M100 186 C82 172 80 160 88 156 C94 153 99 157 100 161 C101 157 106 153 112 156 C120 160 118 172 100 186Z', '#FF6B81'), both(oval(74, 168, 12, 14, '#7A5139', 30))];

const jellyfish: Shape = [[60, 80, 100, 120, 140].map((x, i) => line(`M${x} 118 q${i % 2 ? 10 : -10} 14 0 28 q${i % 2 ? -10 : 10} 14 0 28`, i % 2 ? '#FFD6F2' : '#C99BFF', 8)), area('M40 116 C40 66 68 42 100 42 C132 42 160 66 160 116 C152 128 144 128 136 118 C128 128 120 128 112 118 C104 128 96 128 88 118 C80 128 72 128 64 118 C56 128 48 128 40 116Z', '#E3B5FF'), oval(74, 66, 14, 8, '#ffffff88', -36), face({ y: 94, gap: 22, cheeks: '#FF8FC088' })];

const narwhal: Shape = [area('M92 60 L104 4 L112 60Z', '#FFE9B8'), line('M95 46 L110 42 M98 30 L109 27', '#E5BE76', 3.5), both(oval(36, 142, 24, 12, '#7C93C9', 34)), oval(100, 116, 68, 58, '#95ABDD'), inside('M32 116 a68 58 0 0 0 136 0z', oval(100, 176, 70, 44, '#F1F5FF')), [[60, 80], [74, 70], [136, 76], [148, 90]].map(([x, y]) => dot(x, y, 4, '#7C93C9')), face({ y: 112, gap: 38, drop: 12, cheeks: '#FF8FA377' })];

const CLOWN = 'M28 104 C40 66 76 52 108 56 C138 60 152 82 158 104 C152 126 138 148 108 152 C76 156 40 142 28 104Z';
const clownfish: Shape = [area('M148 104 C164 76 180 76 184 82 C178 96 178 112 184 126 C180 132 164 132 148 104Z', '#F47B2A'), area('M78 60 C92 36 122 38 130 64Z', '#F47B2A'), area(CLOWN, '#FF9142'), inside(CLOWN, line('M88 44 C98 80 98 128 88 166', '#2B2A3A', 25), line('M88 44 C98 80 98 128 88 166', '#fff', 18), line('M140 56 V156', '#2B2A3A', 17), line('M140 56 V156', '#fff', 10)), oval(116, 116, 12, 8, '#F47B2A', 20), dot(58, 94, 11, '#fff'), dot(56, 94, 6.5, INK), dot(58, 91, 2.2, '#fff'), line('M38 116 q10 9 20 3', INK, 4)];

const penguin: Shape = [both(oval(40, 160, 13, 36, '#2E3A59', 24)), oval(100, 168, 56, 68, '#35436A'), oval(100, 176, 40, 56, '#fff'), oval(100, 90, 54, 50, '#35436A'), both(oval(80, 98, 25, 30, '#fff')), face({ y: 92, gap: 20, mouth: 'none', cheeks: '#FF8FA377' }), area('M88 104 Q100 98 112 104 L100 118Z', '#FFA62B'), line('M62 138 C84 150 116 150 138 138', '#E8503A', 14), box(128, 158, 15, 36, 5, '#E8503A', -10)];

const axolotl: Shape = [both([[-34, 78], [-8, 104], [16, 130]].map(([turn, y]) => [oval(30, y, 26, 7, '#E0527D', -turn * 0.9), oval(36, y, 16, 4, '#FF8FAE', -turn * 0.9)])), oval(100, 190, 44, 40, '#F7A8BC'), oval(100, 108, 64, 46, '#FFC2D1'), face({ y: 102, gap: 38, drop: 16, mouth: 'none', cheeks: '#FF7D9477' }), line('M78 120 q22 15 44 0', INK, 4), both(dot(78, 74, 3, '#F291AB'), dot(90, 70, 2.5, '#F291AB'))];

const SHARK = 'M34 132 C34 86 62 52 100 44 C138 52 166 86 166 132 C166 160 136 172 100 172 C64 172 34 160 34 132Z';
const shark: Shape = [area('M82 54 C86 30 98 14 114 10 C112 28 116 44 122 56Z', '#5D7387'), both(area('M42 140 C24 140 12 152 8 168 C26 170 44 166 54 156Z', '#5D7387')), area(SHARK, '#7790A6'), inside(SHARK, oval(100, 164, 62, 46, '#F3F7FA')), face({ y: 104, gap: 36, eyes: 'dots', mouth: 'none' }), both(dot(90, 84, 2.5, '#4C6073')), area('M66 130 Q100 122 134 130 C132 154 116 160 100 160 C84 160 68 154 66 130Z', '#B23A55'), [72, 86, 100, 114, 128].map((x) => area(`M${x - 7} 128 h14 l-7 12z`, '#fff'))];

const seal: Shape = [oval(100, 190, 66, 52, '#E8EDF3'), both(oval(40, 178, 22, 11, '#D3DCE6', -40)), oval(100, 106, 62, 54, '#FBFDFF'), both(oval(88, 126, 17, 13, '#E4EAF1')), oval(100, 116, 9, 7, INK), both(oval(66, 102, 8, 9.5, INK), dot(69, 98, 3, '#fff'), dot(84, 128, 1.8, '#8595A6'), dot(92, 130, 1.8, '#8595A6'), dot(64, 80, 3.5, '#C8D3DF')), line('M92 138 q8 6 16 0', INK, 3.5), both(oval(50, 120, 8, 5, '#FFB3C188'))];

const starfish: Shape = ['<g stroke="#FF9F5A" stroke-width="34" stroke-linejoin="round">', star(100, 108, 62, '#FF9F5A'), '</g>', [0, 72, 144, 216, 288].map((turn) => place({ turn, y: 8 }, [36, 52, 66].map((y, i) => dot(100, y, 4.5 - i * 0.6 + 0.6, '#FFD2A8')))), face({ y: 104, gap: 17, eyes: 'wink', mouth: 'laugh', cheeks: '#FF6B5E77' })];

const ray: Shape = [line('M100 160 C100 180 112 186 106 204', '#4A5FA8', 7), area('M100 46 C124 46 142 74 192 96 C172 130 136 136 118 158 C108 168 92 168 82 158 C64 136 28 130 8 96 C58 74 76 46 100 46Z', '#6278C6'), both(area('M84 54 C80 36 86 28 92 30 C96 36 96 44 96 52Z', '#6278C6')), area('M100 84 C116 84 138 92 160 100 C138 118 124 124 112 142 C106 150 94 150 88 142 C76 124 62 118 40 100 C62 92 84 84 100 84Z', '#E9EEFF'), face({ y: 104, gap: 17, eyes: 'happy', mouth: 'smile', cheeks: '#FF8FA377' })];

const angler: Shape = [line('M106 50 C108 20 140 12 152 32', '#6B4E8E', 6), dot(154, 42, 24, '#FFF3A033'), dot(154, 42, 13, '#FFE66D'), both(area('M40 120 C22 104 14 106 10 112 C18 122 18 130 12 142 C22 146 34 140 44 132Z', '#6B4E8E')), oval(100, 114, 64, 58, '#83619F'), face({ y: 92, gap: 26, eyes: 'wide', mouth: 'none' }), area('M50 122 C80 132 120 132 150 122 C146 152 122 160 100 160 C78 160 54 152 50 122Z', '#3B2550'), [62, 82, 102, 122].map((x) => area(`M${x} ${x === 62 || x === 122 ? 125 : 128} h14 l-7 13z`, '#fff')), [76, 98, 118].map((x) => area(`M${x - 6} 157 h12 l-6 -12z`, '#fff'))];

const beaver: Shape = [oval(150, 168, 22, 38, '#5E4030', 34), oval(100, 194, 58, 48, '#8F5F3F'), both(dot(56, 66, 13, '#8F5F3F'), dot(56, 67, 6, '#5E3C28')), oval(100, 98, 56, 50, '#A87149'), both(oval(84, 118, 20, 16, '#D9AE82')), box(94, 138, 11, 18, 3, '#fff'), box(106, 138, 11, 18, 3, '#fff'), oval(100, 106, 11, 8, INK), face({ y: 90, gap: 26, mouth: 'none', cheeks: '#FF8F7E55' }), line('M44 164 L156 156', '#C99255', 13), line('M120 156 l14 -18', '#C99255', 7), oval(140, 133, 9, 5, '#6BBF59', -40), both(dot(70, 162, 10, '#7C4F33'))];

const hermit: Shape = [dot(118, 92, 54, '#F2A65A'), line('M118 92 q22 -4 16 -24 q-24 -22 -42 8 q-8 42 32 44', '#C97734', 9), both(line('M56 140 L36 162 M68 148 L56 172', '#E8503A', 9)), oval(82, 134, 40, 28, '#F0644E'), line('M70 116 L64 92 M92 116 L94 90', '#F0644E', 7), [[63, 86], [95, 84]].map(([x, y]) => [dot(x, y, 11, '#fff'), dot(x, y, 6, INK), dot(x + 2, y - 2, 2, '#fff')]), line('M72 138 q10 9 20 0', INK, 4), dot(34, 122, 17, '#F0644E'), area('M34 122 L18 102 L40 100Z', '#BFE6F7'), oval(130, 156, 16, 12, '#F0644E')];

const SALMON = 'M22 112 C44 70 92 58 130 84 C142 92 152 100 160 104 C152 112 142 122 130 130 C92 154 46 150 22 112Z';
const salmon: Shape = place({ turn: 24, y: 2 }, area('M150 104 L188 72 C184 94 184 116 188 138Z', '#E4604E'), area('M76 74 C86 50 108 52 116 76Z', '#E4604E'), area(SALMON, '#FF8A73'), inside(SALMON, oval(80, 150, 76, 24, '#FFE3DA'), line('M70 50 V160', '#fff', 12)), area('M74 66 L96 46 L98 62Z', '#fff'), [[104, 98], [118, 106], [104, 116], [126, 94]].map(([x, y]) => line(`M${x} ${y - 5} q6 5 0 10`, '#E4604E', 3)), dot(52, 104, 9, '#fff'), dot(50, 104, 5.5, INK), line('M40 92 L60 95', INK, 4.5), line('M30 122 q8 4 16 -1', INK, 4));

const SWIMMERS: Shape[] = [whale, octopus, turtle, puffer, otter, jellyfish, narwhal, clownfish, penguin, axolotl, shark, seal, starfish, ray, angler, beaver, hermit, salmon];
const SEAS = [['#7FD8E8', '#5BC4DA'], ['#1F5F8B', '#184E75'], ['#A7E3D4', '#86D3C0'], ['#3AA6B9', '#2C91A4'], ['#BFE6F7', '#9ED6EE'], ['#2B3A7E', '#22306B']];

export const swimmer = (index: number): Shape => {
  const roll = dice(`swimmer ${index}`);
  const [water, deep] = SEAS[index % SEAS.length];
  return [
    backdrop(water),
    area('M0 128 q25 -18 50 0 t50 0 t50 0 t50 0 V200 H0Z', deep),
    scatter(roll, 9, 40, (x, y) => `<circle cx="${x}" cy="${y}" r="${3 + Math.round(roll() * 4)}" fill="#ffffff22" stroke="#ffffff88" stroke-width="2"/>`),
    place({ y: 2, size: 0.92 }, SWIMMERS[index]),
  ];
};
