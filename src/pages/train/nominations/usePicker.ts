/*
 * Lets a member walk through the organisation, search people on the level on show, and add the
 * chosen ones to a nomination. The last entry of `organizationSelect` is the level that both the
 * people list and the child levels are asked for. Moving or searching restarts the list but leaves
 * `selectedItems` alone, and `result` sends that selection and checks it against the nomination
 * read anew.
 */
import { computed, ref, shallowRef } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { knownRootOrganization } from '@/commons/session/memberKnown'
import { usePagedList } from '@/components/list/usePagedList'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { ifAny } from '@/store/existing'
import { type Id, listOf, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import type { OrganizationLevel, PickedPerson } from '@/store/train/signActions'

/** Colleagues to nominate, level by level of the organisation. What is chosen stays chosen on the way. */
export function usePicker(id: Id) {
  /** From the member's whole organisation down to the level on show. */
  const organizationSelect = shallowRef<OrganizationLevel[]>([{ id: '', name: '' }])
  // The path must never be empty: every change to it keeps at least the root.
  const current = computed(() => organizationSelect.value.at(-1)!)
  const children = shallowRef<OrganizationLevel[]>([])
  const selectedItems = ref<string[]>([])
  const fullName = ref('')
  const known = shallowRef<Id[]>([])
  const { isSending, send } = useSending()

  async function findRoot(): Promise<void> {
    const { id = '', name = '' } = (await knownRootOrganization()) ?? {}
    organizationSelect.value = [{ id, name }]
  }

  async function loadLevel(): Promise<void> {
    const isLatest = latest(children)
    const rootOrganization = organizationSelect.value[0]!.id
    const organizationId = current.value.id
    const level = await store.dispatch('getOrganizationList', { rootOrganization, organizationId })
    // An answer for a level that has been left meanwhile must not replace the children of the
    // newer one.
    if (!isLatest()) return
    children.value = listOf(level.children)
    // Fills in a name that the path lacks, by replacing its last entry.
    if (level.name && !current.value.name)
      organizationSelect.value = [...organizationSelect.value.slice(0, -1), level]
  }

  const list = usePagedList<PickedPerson>({
    pageSize: 20,
    async ask(wanted) {
      // Has to come before the query, which reads the id that this puts in place.
      if (!current.value.id) await findRoot()
      const query = { organizationId: current.value.id, fullName: fullName.value, ...wanted }
      const [people] = await Promise.all([
        store.dispatch('getReportAddPerson', query),
        wanted.page === 1 ? ifAny(loadLevel()) : undefined,
      ])
      return people
    },
  })

  async function readKnown(): Promise<void> {
    const report = await store.dispatch('getReportDetails', id)
    // Students without a member id are dropped, as they could match nobody.
    known.value = listOf(report.students).flatMap(({ member }) => member.id ?? [])
  }

  const isKnown = (id: Id) => known.value.some((one) => sameId(one, id))
  const isInitial = (person: PickedPerson) => Boolean(person.initial) || isKnown(person.id)

  function addSome(person: PickedPerson): void {
    // Ids are compared as strings here, so that 7 and "7" are the same choice.
    const own = String(person.id)
    if (isInitial(person)) return void toast(texts.trainStrings.common.formalMember)
    selectedItems.value = selectedItems.value.includes(own)
      ? selectedItems.value.filter((one) => one !== own)
      : [...selectedItems.value, own]
  }

  function enter(path: OrganizationLevel[]): void {
    organizationSelect.value = path
    children.value = []
    fullName.value = ''
    list.restart()
  }

  /** Resolves with whether they stand in the nomination now. */
  async function result(): Promise<boolean> {
    // A copy, so that taps during the sending change neither what is sent nor what is checked.
    const chosen = [...selectedItems.value]
    const addition = () =>
      settled(
        () => store.dispatch('putReportAddperson', { id, memberIds: chosen.join(',') }),
        async () => {
          await readKnown()
          return chosen.every(isKnown)
        },
      )
    const isAdded = await send(addition, texts.trainStrings.more.unsent)
    if (isAdded) void toast(texts.trainStrings.common.msgs.addSuc)
    return isAdded
  }

  void list.loadTop()
  void readKnown().catch(() => {})
  return {
    organizationSelect,
    children,
    selectedItems,
    fullName,
    list,
    isSending,
    isInitial,
    addSome,
    result,
    search(name: string): void {
      // Clearing a search that is already empty would only load the same list again.
      if (!name && !fullName.value) return
      fullName.value = name
      list.restart()
    },
    // Keeps the path up to and including the tapped level: index 1 of four levels leaves the first
    // two.
    goSomeOrganization: (index: number) => enter(organizationSelect.value.slice(0, index + 1)),
    getOrganizationPersonDatas: (level: OrganizationLevel) =>
      enter([...organizationSelect.value, level]),
  }
}
