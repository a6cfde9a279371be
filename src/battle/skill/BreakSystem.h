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
  int32 brokenIn = -1;                // frame, the last time
  int32 BuffBeBrokenNum = 0;          // breaks that a buff has granted

  void EnterBreakStatus(float seconds, Action<> ended);
  void EnterBebrokenStatus(float seconds, std::string animName);
  void SetBeBrokenAnimName(std::string animName) { beBrokenAnimName_ = std::move(animName); }
  void SwitchBebrokenStatus(Action<std::string> playAnim);  // it is broken now
  void CloseBebrokenStatus();
  bool CanBeBroken(float ago) const;  // now, or up to so many seconds ago
  void ResetBrokenAnimStatus() { BInBrokenAnimStatus = false; }

 private:
  void EndBreak();
  void Lapse();

  std::string breakTimer_, beBrokenTimer_;
  std::string beBrokenAnimName_;
  Action<> breakEnded_;
  double lapsedAt_ = -1000;  // s, when nobody had broken it in time
};
