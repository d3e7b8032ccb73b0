/** A browser keeps what it fetched by itself, so there are no files here. */
const PATIENCE = 30_000;

const faces = new Map<string, FontFace>();

export async function registerFont(family: string, _fileName: string, sources: string[]) {
  const face = new FontFace(family, sources.map((source) => `url(${JSON.stringify(source)})`).join(', '));
  let patience: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    patience = setTimeout(reject, PATIENCE, new Error('The font took too long'));
  });
  try {
    document.fonts.add(await Promise.race([face.load(), late]));
    faces.set(family, face);
  } finally {
    clearTimeout(patience);
  }
}

export async function deleteFontFiles() {
  faces.forEach((face) => document.fonts.delete(face));
  faces.clear();
}
