/**
 * Gives the lottery's texts as one default export, which strings-en passes on unchanged.
 */
export default {}
