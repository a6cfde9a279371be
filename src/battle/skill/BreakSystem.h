#pragma once
#include <string>

#include "lang/Lang.h"

// Whether a fighter's attacks can break others now, and whether it can be broken itself.
class BreakSystem final : public Object {
 public:
  bool BInCanBreakStatus = false;     // its hits can break
  bool BInCanBeBrokenStatus = false;  // it can be broken
  bool BInBrokenAnimStatus = false;   // it has been, and still plays that
  int32 BuffBeBrokenNum = 0;          // breaks that a buff has granted

  void EnterBreakStatus(float seconds, Action<> ended) { NOT_BUILT; }
  void EnterBebrokenStatus(float seconds, std::string animName) { NOT_BUILT; }
  void SwitchBebrokenStatus(Action<std::string> playAnim) { NOT_BUILT; }  // it is broken now
  void CloseBebrokenStatus() { NOT_BUILT; }
  void ResetBrokenAnimStatus() { BInBrokenAnimStatus = false; }
};
