export interface Colours {
  /** Buttons and links. */
  theme: string
  /** The ground of headers, which are light without it. */
  header?: string
  /** The open tab of the home page, where the theme can't be read. */
  tab?: string
}

interface Company {
  colours?: Colours
  /** Rules of the organisation in place of the demo's own ones. */
  rules?: Record<string, unknown>
}

/** What the demo can be started as: `COMPANY=<name> npm start`. One more company is one more entry. */
export const companies = {
  /** A theme that is too light for words on white, and headers of nearly the same colour. */
  coloured: { colours: { theme: '#ee5a24', header: '#b3261e', tab: '#b3261e' } },
  /** A theme on which white words can't be read. */
  yellow: { colours: { theme: '#ffd100', tab: '#1d2129' } },
  /** Nothing leaves the company, and whatever is photographed names its reader. */
  strict: {
    colours: { theme: '#0f6b5c', header: '#12323b' },
    rules: {
      SHARE_CONFIG: { switchOpen: 0 },
      REWARD_RULE_CONFIG: 'null',
      LIVE_BROADCASE: { open: false, allLecturer: false },
      PREVENT_SCREENSHOT_CONFIG: {
        enablePrevent: '1',
        appscreen: '1',
        watermarkState: 1,
        watermarkContent: '1',
        watermarkText: '',
        opacity: 80,
        vedioMethod: '1',
      },
    },
  },
  /** Its members read English alone. */
  english: { rules: { SETTING_LANGUAGE: { languageGroup: '2' } } },
} satisfies Record<string, Company>

export type CompanyName = keyof typeof companies

export const companyNamed = (name: CompanyName | undefined): Company =>
  name ? companies[name] : {}
