/*
 * Builds a wait from a condition, with an optional limit counted down in game time.
 */
#include "core/time/Yielders.h"

#include "engine/scene/Time.h"
#include "lang/Console.h"

Wait Yielders::WaitUntil(std::function<bool()> condition, float timeout, const char* name) {
  if (timeout <= 0) return Until(std::move(condition));
  // The limit is tested before the frame is taken off: with timeout 1 and frames of 0.5 the fourth
  // check gives up.
  return Until([condition = std::move(condition), left = timeout, name]() mutable {
    if (left < 0) {
      Console::Error(std::string("Waited too long: ") + name);
      return true;
    }
    left -= Time::deltaTime;
    return condition();
  });
}

Routine IEnumeratorHelper() {
  AWAIT(Seconds(1));
  AWAIT(RealSeconds(1));
  AWAIT(FixedStep());
  AWAIT(EndOfFrame());
  AWAIT(Until([] { return true; }));
  AWAIT(NextFrame());
}
