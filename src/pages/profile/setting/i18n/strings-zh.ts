/**
 * The Chinese wording of the settings, whose shape the English has to match.
 */
export default { setting: { submitBtn: '确定' } }
