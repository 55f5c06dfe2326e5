import { getModuleCoverUrl } from '@/commons/format/covers'
import { rootVm } from '@/commons/session/setVm'
import { kept } from '@/platform/storage'

/** What the organisation lays over its learning content, as the back end words it. */
export interface WatermarkRule {
  enablePrevent?: string
  watermarkState?: number | string
  /** "1": `watermarkText`; "2": the picture `file`. */
  watermarkContent?: string
  watermarkText?: string
  file?: string
  /** Transparency in percent: 100 can't be seen. */
  opacity?: number | string
  /** How text runs over videos: "1" in a capsule, "2" across the picture. */
  vedioMethod?: string
}

/** Its codes come as numbers, too. */
const asText = (code?: string | number) => String(code ?? '')

/** Without a text of its own a watermark tells who looks at it. */
function viewer(): string {
  const { currentUser: member } = rootVm.global
  return [member?.fullName, member?.organization?.name].filter(Boolean).join('-')
}

/** The organisation's rule while its content guard is on. A broken one counts as none. */
export function guardRule(): WatermarkRule | undefined {
  const rule = kept<WatermarkRule>('COURSE_WATERMAKING')
  if (asText(rule?.enablePrevent) !== '1') return undefined
  const { watermarkContent, watermarkText, vedioMethod } = rule!
  return {
    ...rule,
    watermarkText: watermarkText || viewer(),
    watermarkContent: asText(watermarkContent),
    vedioMethod: asText(vedioMethod),
  }
}

/** The rule, if it asks for a watermark. */
export function watermarkRule(): WatermarkRule | undefined {
  const rule = guardRule()
  return Number(rule?.watermarkState) ? rule : undefined
}

export const visibility = (transparency: number | string = 0): number =>
  Math.min(Math.max((100 - Number(transparency)) / 100, 0), 1) || 0

/** A rule as the layer takes it. */
export const layerProps = (rule: WatermarkRule) => ({
  font: rule.watermarkText,
  watermarkContent: rule.watermarkContent,
  path: getModuleCoverUrl(rule.file, 'default_watermark'),
  opacity: rule.opacity,
})
