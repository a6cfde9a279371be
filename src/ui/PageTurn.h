#pragma once

// A page has just been asked for, come or closed, or a question answered, and what follows is still on its way:
// whoever paints leaves the last picture as it is, or what lies below, or an empty page, would flash up.
bool IsTurningPage();
void KeepPicture(float seconds = 0);  // in this frame, too: what comes next is there, but not yet seen
