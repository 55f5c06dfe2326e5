export default { myJobs: { job: '本职岗位', jobProgress: '发展岗位' } }
