/** What goes along with every field. */
import './composing'
import './copying'
import './partedLetters'
import './wideDigits'
