import { comment } from './comment/store'
import { joinStore } from './store'
import { course } from './study/course'
import { study } from './study/store'
import { subject } from './study/subject'

/** What a course needs. It opens by a link before the modules of all other screens are there. */
const studyModules = { comment, study: { ...study, modules: { course, subject } } }

declare module './types' {
  interface Registry {
    studyModules: typeof studyModules
  }
}

joinStore(studyModules)
