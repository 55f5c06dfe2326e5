export const knowledgeMap = { state: {} }
