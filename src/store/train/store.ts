const state = {
  /** Ids of the lecturers and head teachers of the class that was opened last. */
  teacherList: [] as (string | number)[],
  banzhurenList: [] as (string | number)[],
}

export const train = { state }
