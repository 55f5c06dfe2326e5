/** What goes along with every screen, and comes once the first one stands. */
import './aim'
import './composing'
import './copying'
import './partedLetters'
import './steady'
import './wideDigits'
