/*
 * Checks the form for a delivery address, fills that form from a stored record, and saves it as a
 * new or a changed address. Adding goes through sentOnce, changing through settled, and both are
 * handed a way to look for the result in the list as read again. That look compares the trimmed
 * fields with the stored ones, so the data sent and the data compared are one object.
 */
import { firstMistake } from '@/components/form/firstMistake'
import { locale, texts } from '@/i18n'
import type { AddressFields } from '@/store/integralMall/order'
import type { ReceivingAddress } from '@/store/integralMall/state'
import { type Id, sameId } from '@/store/records'
import { newIn, sentOnce } from '@/store/sentOnce'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

export interface AddressForm {
  name: string
  postcode: string
  phone: string
  address: string
}

/** Landlines have a "-", and some numbers a "+". */
const PHONE = /^\+?\d[\d -]{3,9}\d$/
/**
 * Four to six digits and nothing else: "1234" passes, "12 34" doesn't.
 */
const POSTCODE = /^\d{4,6}$/

export function mistakeOf({ name, postcode, phone, address }: AddressForm): string {
  const say = texts.integralMallStrings
  // English puts a space between the label and the rest; elsewhere they join directly.
  const empty = (label: string) =>
    [label.trim(), say.noEmpty].join(locale.value === 'en' ? ' ' : '')
  // A blank phone fits both of its rows, so the one for an empty field stands first. The postcode
  // may be left out, but one of spaces alone is not empty and fails the pattern once trimmed.
  return firstMistake([
    [!name.trim(), empty(say.orderAddressee)],
    [postcode && !POSTCODE.test(postcode.trim()), say.orderPostcode + say.formattingError],
    [!phone.trim(), empty(say.orderPhone)],
    [!PHONE.test(phone.trim()), say.orderPhone + say.formattingError],
    [!address.trim(), empty(say.orderAddressDetail)],
  ])
}

/**
 * The form holds strings throughout, so a missing postcode becomes an empty one.
 */
export const formOf = (record: ReceivingAddress): AddressForm => ({
  name: record.recipient,
  postcode: record.postcode ?? '',
  phone: record.recipientNumber,
  address: record.recipientAddress,
})

/**
 * The list is taken from the state after the action has ended, not from what the action resolves
 * with.
 */
async function addresses(): Promise<ReceivingAddress[]> {
  await store.dispatch('getAddressList')
  return store.state.integralMall.addressList
}

/** Every field counts: one that wasn't saved is lost. */
const isLike = (saved: ReceivingAddress, fields: AddressFields) =>
  (Object.keys(fields) as (keyof AddressFields)[]).every(
    (name) => (saved[name] ?? '') === fields[name],
  )

/** Resolves with the record as the server has it now, if it can be read. */
export async function saveAddress(
  form: AddressForm,
  addressId: Id | undefined,
  isWanted: () => boolean,
): Promise<ReceivingAddress | undefined> {
  // Trimmed before sending, since isLike compares exactly: a trailing space in the form would
  // otherwise have to come back from the server too.
  const data: AddressFields = {
    recipient: form.name.trim(),
    recipientNumber: form.phone.trim(),
    recipientAddress: form.address.trim(),
    postcode: form.postcode.trim(),
  }
  if (addressId === undefined) {
    return sentOnce({
      about: ['address'],
      content: data,
      ...newIn(addresses, isLike),
      async post(requestId): Promise<ReceivingAddress | undefined> {
        await store.dispatch('addAddress', { ...data, requestId })
        return undefined
      },
      isWanted,
    })
  }
  // The id alone would also fit the record as it was before the change, so the fields must agree
  // as well.
  const isOwn = (one: ReceivingAddress) => sameId(one.id, addressId) && isLike(one, data)
  await settled(
    () => store.dispatch('editAddress', { addressId, ...data }),
    async () => (await addresses()).some(isOwn),
  )
  // The change has gone through by now, so a list that can't be read gives undefined instead of a
  // rejection.
  return (await addresses().catch(() => [])).find(isOwn)
}
