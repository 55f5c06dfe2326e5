import epub from '@/assets/img/home/epub_pic.svg'
import excel from '@/assets/img/home/excel_pic.svg'
import h5 from '@/assets/img/home/h5_pic.svg'
import mp3 from '@/assets/img/home/mp3_pic.svg'
import mp4 from '@/assets/img/home/mp4_pic.svg'
import pdf from '@/assets/img/home/pdf_pic.svg'
import ppt from '@/assets/img/home/ppt_pic.svg'
import txt from '@/assets/img/home/txt_pic.svg'
import word from '@/assets/img/home/word_pic.svg'
import zip from '@/assets/img/home/zip_pic.svg'

export const knowledgeType = { mp4, mp3, word, pdf, excel, ppt, epub, txt, zip, h5 }

const byCode = [mp4, mp3, word, pdf, excel, ppt, epub, txt]

/** The icon of a knowledge item's file type; archives and unknown types share one. */
export const getKnowledgeType = (code: number | string): string => byCode[code as number] ?? zip

const WEB_PAGE = 8

/** The same, but web pages have an icon of their own. */
export const typePicture = (code: number | string = ''): string =>
  Number(code) === WEB_PAGE ? h5 : getKnowledgeType(code)
