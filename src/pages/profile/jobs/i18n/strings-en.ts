import type zh from './strings-zh'

const en: typeof zh = { myJobs: { job: 'My post', jobProgress: 'Promotion post' } }

export default en
