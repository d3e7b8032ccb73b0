import type { Texts } from '../texts';

export const tourGuide = {
  schedule: {
    weekTitle: 'Cambiar de semana',
    weekContent: 'Toca la semana para ir a otra, o desliza el horario a izquierda o derecha.',
    timeColumnTitle: 'Horas de clase',
    timeColumnContent:
      'Cada fila muestra cuándo empieza y acaba un período. Toca una hora para ajustarla a tu universidad.',
    courseCellTitle: 'Acciones en el horario',
    courseCellContent:
      'Toca una asignatura para ver sus detalles, o mantenla pulsada y arrástrala a otra hora. Toca una casilla vacía para añadir una asignatura ahí.',
    settingsTitle: 'Apariencia y ajustes',
    settingsContent: 'Cambia el semestre, el fondo, los colores y el diseño, o mueve las clases de un día entero.',
    importTitle: 'Importar horario',
    importContent:
      'Trae tus asignaturas desde el portal académico, un archivo Excel, una imagen o el mensaje de un amigo.',
    shareTitle: 'Compartir y exportar',
    shareContent: 'Comparte este horario con tus amigos, añádelo a tu calendario o vincula el de tu pareja.',
    addTitle: 'Añadir asignatura',
    addContent: 'Añade una asignatura a mano, con sus semanas, períodos, aula y profesor.',
    moreTitle: 'Gestionar horarios',
    moreContent: 'Crea, ordena y elimina aquí tus horarios, o cambia de uno a otro.',
  },
  scheduleImport: {
    overviewTitle: 'Cómo se importa',
    overviewContent: 'Inicia sesión en tu portal académico, abre la página de tu horario y toca el botón de importar.',
    helpTitle: 'Ayuda y avisos',
    helpContent: '¿No sabes cómo seguir? Toca aquí para ver los pasos y qué hace cada botón.',
    noticeTitle: 'Aviso de tu universidad',
    noticeContent: 'Algunas universidades requieren pasos adicionales. Aparecen aquí: léelos antes de importar.',
    noticeDemo: 'Abre «Mi horario», elige el semestre actual e importa.',
    navigationTitle: 'Navegación',
    navigationContent: 'Retrocede, avanza o recarga la página, como en cualquier navegador.',
    zoomTitle: 'Ajustar el zoom',
    zoomContent: 'Toca − o + para reducir o ampliar la página. Toca el porcentaje del centro para volver al 100 %.',
    urlTitle: 'Abrir otra dirección',
    urlContent: '¿No es la página correcta? Escribe tú la dirección de tu portal académico.',
    displayTitle: 'Cambiar la vista',
    displayContent: 'Si la página se ve incompleta, cambia entre la versión móvil y la de escritorio.',
    extractTitle: 'Importar el horario',
    extractContent: 'Cuando veas tu horario en pantalla, toca aquí para importarlo.',
  },
} satisfies Texts['tourGuide'];
