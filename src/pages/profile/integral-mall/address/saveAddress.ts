import { firstMistake } from '@/components/form/firstMistake'
import type { HttpFailure } from '@/commons/network/http'
import { locale, texts } from '@/i18n'
import { isUnanswered } from '@/store/answered'
import type { AddressData } from '@/store/integralMall/order'
import type { ReceivingAddress } from '@/store/integralMall/state'
import { sameId } from '@/store/records'
import { store } from '@/store/store'

export interface AddressForm {
  name: string
  postcode: string
  phone: string
  address: string
}

/** Landlines have a "-", and some numbers a "+". */
const PHONE = /^\+?\d[\d -]{3,9}\d$/
const POSTCODE = /^\d{4,6}$/

export function mistakeOf({ name, postcode, phone, address }: AddressForm): string {
  const say = texts.integralMallStrings
  const empty = (label: string) =>
    [label.trim(), say.noEmpty].join(locale.value === 'en' ? ' ' : '')
  return firstMistake([
    [!name.trim(), empty(say.orderAddressee)],
    [postcode && !POSTCODE.test(postcode.trim()), say.orderPostcode + say.formattingError],
    [!phone.trim(), empty(say.orderPhone)],
    [!PHONE.test(phone.trim()), say.orderPhone + say.formattingError],
    [!address.trim(), empty(say.orderAddressDetail)],
  ])
}

export const formOf = (record: ReceivingAddress): AddressForm => ({
  name: record.recipient,
  postcode: record.postcode ?? '',
  phone: record.recipientNumber,
  address: record.recipientAddress,
})

const addresses = () => store.state.integralMall.addressList

/** Resolves with the record as the server has it now. A lost answer isn't taken for a failure. */
export async function saveAddress(
  form: AddressForm,
  addressId?: ReceivingAddress['id'],
): Promise<ReceivingAddress | undefined> {
  const data: AddressData = {
    recipient: form.name.trim(),
    recipientNumber: form.phone.trim(),
    recipientAddress: form.address.trim(),
    postcode: form.postcode.trim(),
  }
  if (addressId === undefined) await store.dispatch('getAddressList')
  const known = addresses().map(({ id }) => String(id))
  const isSaved = (one: ReceivingAddress) =>
    one.recipient === data.recipient &&
    one.recipientNumber === data.recipientNumber &&
    one.recipientAddress === data.recipientAddress &&
    (addressId === undefined ? !known.includes(String(one.id)) : sameId(one.id, addressId))

  try {
    await (addressId === undefined
      ? store.dispatch('addAddress', data)
      : store.dispatch('editAddress', { addressId, ...data }))
  } catch (failure) {
    if (!isUnanswered(failure as HttpFailure)) throw failure
    await store.dispatch('getAddressList')
    const saved = addresses().find(isSaved)
    if (!saved) throw failure
    return saved
  }
  // The server has it, whether or not the list arrives.
  await store.dispatch('getAddressList').catch(() => {})
  return addresses().find(isSaved)
}
