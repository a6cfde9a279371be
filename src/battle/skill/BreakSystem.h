#pragma once
#include <string>

#include "lang/Lang.h"

// Whether a fighter's attacks can break others now, and whether it can be broken itself. Both end by themselves.
class BreakSystem final : public Object {
 public:
  BreakSystem();
  ~BreakSystem() override;

  bool BInCanBreakStatus = false;     // its hits can break
  bool BInCanBeBrokenStatus = false;  // it can be broken
  bool BInBrokenAnimStatus = false;   // it has been, and still plays that
  int32 BuffBeBrokenNum = 0;          // breaks that a buff has granted

  void EnterBreakStatus(float seconds, Action<> ended);
  void EnterBebrokenStatus(float seconds, std::string animName);
  void SetBeBrokenAnimName(std::string animName) { beBrokenAnimName_ = std::move(animName); }
  void SwitchBebrokenStatus(Action<std::string> playAnim);  // it is broken now
  void CloseBebrokenStatus();
  void ResetBrokenAnimStatus() { BInBrokenAnimStatus = false; }

 private:
  void EndBreak();

  std::string breakTimer_, beBrokenTimer_;
  std::string beBrokenAnimName_;
  Action<> breakEnded_;
};
