#pragma once

// Class-wide state that the next test must find at its start value. Whoever creates such state registers how to drop
// it, at that moment.
void AtReset(void (*reset)());
void ResetStatics();
