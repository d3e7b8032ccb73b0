import type { Texts } from '../texts';

export const aboutPage = {
  appName: 'Morvik',
  description:
    'Morvik reúne tus asignaturas, notas y documentos de estudio en un solo lugar, para que siempre sepas qué viene después.',
  feedbackHint: 'Dinos qué podemos mejorar',
  versionAndUpdates: 'Versión y actualizaciones',
  followUs: 'Síguenos',
  helpAndSupport: 'Ayuda y soporte',
  policies: 'Condiciones y políticas',
  whatsNew: 'Novedades',
  viewOnAppStore: 'Ver en la App Store',
  latestVersion: 'Última versión v{version}',
  loadingReleaseNotes: 'Cargando las novedades desde la App Store…',
  loadingReleaseNotesGeneric: 'Cargando las novedades…',
  noReleaseNotes: 'La App Store no tiene novedades de esta versión',
  noReleaseNotesGeneric: 'No hay novedades de esta versión',
  releaseNotesUnavailable: 'Ahora no se pueden cargar las novedades desde la App Store.',
  releaseNotesUnavailableGeneric: 'Ahora no se pueden cargar las novedades.',
  hideVersionHistory: 'Ocultar versiones anteriores',
  showVersionHistory: 'Mostrar versiones anteriores',
  noVersionNotes: 'Sin novedades',
  socialDouyin: 'Douyin',
  socialXiaohongshu: 'Xiaohongshu',
  socialWeibo: 'Weibo',
  socialWebsite: 'Sitio web',
  socialSearchApp: 'Busca «Morvik»',
} satisfies Texts['aboutPage'];
