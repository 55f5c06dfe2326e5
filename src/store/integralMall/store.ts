export const integralMall = { state: {} }
