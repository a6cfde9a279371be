#pragma once

// Before a frame is painted: what has come in it stands where its tweens begin, not as its template has it.
void ShowNewTweens();
