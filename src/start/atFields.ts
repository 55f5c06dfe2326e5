/** What goes along with every field, and with what is copied. */
import './composing'
import './copying'
import './cutTexts'
import './partedLetters'
import './wideDigits'
