import type { Texts } from '../texts';

export const server = {
  request: {
    sessionExpired: 'La sesión ha caducado. Inicia sesión de nuevo.',
    actionForbidden: 'No tienes permiso para realizar esta acción.',
    tooManyRequests: 'Demasiadas solicitudes. Inténtalo más tarde.',
    serverErrorRetry: 'Error del servidor. Inténtalo más tarde.',
    networkAbnormalRetry: 'Error de red. Inténtalo más tarde.',
  },
  login: {
    otherAccountTaken: 'Esta cuenta ya está vinculada a otro usuario',
    codeWrong: 'Código de verificación incorrecto',
    codeExpired: 'El código de verificación ha caducado. Pide uno nuevo.',
    emailTaken: 'Otra cuenta ya usa este correo',
    currentEmailUnverified: 'Vuelve a verificar tu correo actual',
    accountDeleted: 'Esta cuenta se ha eliminado',
  },
  common: {
    invalidId: 'ID no válido',
    schoolNotFound: 'Universidad no encontrada',
    createSuccess: 'Creado',
    updateSuccess: 'Actualizado',
    deleteSuccess: 'Eliminado',
  },
  timeNode: {
    usageRecorded: 'Uso registrado',
    notFound: 'Horas de clase no encontradas',
    notFoundOrUnavailable: 'Horas de clase no encontradas o no disponibles',
    invalidReviewAction: 'Acción de revisión no válida',
    selectItemsToDelete: 'Elige las horas de clase que quieres eliminar',
    nameAndSchoolRequired: 'El nombre y el ID de la universidad son obligatorios',
    duplicatePendingRecommendation: 'Ya has enviado una recomendación con el mismo nombre, pendiente de revisión.',
  },
  partner: {
    alreadyBoundBeforeGenerate:
      'Ya tienes una pareja vinculada. Desvincúlala antes de crear otro código de invitación.',
    alreadyBound: 'Ya tienes una pareja vinculada. Desvincúlala primero.',
    inviteCodeInvalidOrExpired: 'El código de invitación no es válido o ha caducado',
    cannotBindSelf: 'No puedes usar tu propio código de invitación',
    otherPartyBound: 'La otra persona ya está vinculada con alguien',
    notBound: 'No hay ninguna pareja vinculada',
  },
  community: {
    pictureNotUploaded: 'Estas imágenes aún no se han subido. Vuelve a elegirlas.',
    justPublished: 'Acabas de publicar este contenido.',
  },
  parse: {
    answerIncomplete: 'La respuesta del servidor está incompleta. Inténtalo de nuevo.',
    failedWithReason: 'No se ha podido extraer: {reason}',
    saveFailedWithReason: 'No se ha podido guardar: {reason}',
    requestDecryptFailedWithReason: 'No se han podido descifrar los datos de la solicitud: {reason}',
    excelParseCheckFormat: 'No se ha podido leer el Excel. Comprueba el formato del archivo.',
    excelAiResultMissingCheckFormat:
      'La IA no ha devuelto ningún resultado tras convertir el Excel a HTML. Comprueba el formato del archivo.',
    severalTimetables: 'Este archivo contiene varios horarios distintos. Deja solo la hoja con el tuyo e inténtalo de nuevo.',
    htmlRuleNotFound: 'No hay ninguna regla para extraer datos de este HTML',
    htmlCodeRequired: 'Falta el código HTML',
    htmlCodeOrInjectionRequired: 'Falta el código HTML o el resultado de la inyección',
    courseDataRequired: 'Faltan los datos de las asignaturas',
    imageDataRequired: 'Faltan los datos de la imagen',
    excelDataRequired: 'Faltan los datos del archivo Excel',
    imageFileRequired: 'Sube un archivo de imagen',
    injectionResultInvalid:
      'El resultado de la inyección no es válido. Debe incluir scheduleConfig y un array courses.',
    aiInvalidDataRetry: 'La IA ha devuelto datos de horario no válidos. Inténtalo de nuevo.',
    aiTimetableTooLongRetry: 'La IA ha devuelto un horario demasiado largo, que ha quedado cortado. Inténtalo de nuevo.',
    aiSafetyRejectedRetryOrRule:
      'La IA no ha podido extraer el horario porque el contenido no ha superado el control de seguridad. Inténtalo más tarde o usa la extracción por reglas.',
  },
} satisfies Texts['server'];
