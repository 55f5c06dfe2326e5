/**
 * An empty object: no Chinese strings for lecturers are given here.
 */
export default {}
