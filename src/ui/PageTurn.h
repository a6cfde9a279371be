#pragma once

// A page has just been asked for, come or closed, and it, its rows or the server's answer are still on their way:
// whoever paints leaves the last picture as it is, or what lies below, or an empty page, would flash up.
bool IsTurningPage();
void KeepPicture();  // in this frame, too: a page is there, but not yet seen
