#pragma once

// A page has just closed, and the next one is still on its way: whoever paints leaves the last picture as it is, or
// what lies below both would flash up.
bool IsTurningPage();
