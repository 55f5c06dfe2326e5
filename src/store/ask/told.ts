import { toastFailure } from '@/commons/screen/feedback'

/** Says why a record didn't come. */
export async function told<T>(reply: Promise<T>): Promise<T> {
  try {
    return await reply
  } catch (failure) {
    void toastFailure(failure)
    throw failure
  }
}
