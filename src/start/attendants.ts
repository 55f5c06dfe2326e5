/** What goes along with every screen, and comes once the first one stands. */
import './aim'
import './heldEnter'
import './steady'
