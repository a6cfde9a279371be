#pragma once

// Whatever changes the hero's bag, his purse or his soul cores calls it. With the next frame, once for all of it, the
// red points of what can grow are looked at again, and open pages hear Refresh_Currency.
void TellOwned();

// Whatever comes to the hero in the city may be new in the handbook, which is asked for a second later, once for all.
void TellHandbook();
