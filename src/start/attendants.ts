/** What goes along with every screen, and comes once the first one stands. */
import './composing'
import './copying'
import './partedLetters'
import './steady'
import './wideDigits'
