#pragma once

// For rows that go once they are answered: the next one comes up under the pointer, and a second click isn't meant for
// it. False: this is a click of its own.
bool IsDoubleClick();

// Whether a second click may still be meant for what stood there until then, s of unscaled time.
bool IsSoonAfter(double moment);
