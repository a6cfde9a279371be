#pragma once

// A page has just been asked for, come or closed, and it, its rows or the server's answer are still on their way:
// whoever paints leaves the last picture as it is, or what lies below, or an empty page, would flash up.
bool IsTurningPage();
void KeepPicture(float seconds = 0);  // in this frame, too: what comes next is there, but not yet seen
