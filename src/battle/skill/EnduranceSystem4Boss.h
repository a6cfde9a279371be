#pragma once
#include <string>

#include "battle/skill/EnduranceSystem.h"

// The endurance gauge of a boss. Hits take from its value and from its ceiling: without value the boss is worn out,
// without ceiling even more so. Its bar hears of every change on the bus MSG_SP.
class EnduranceSystem4Boss final : public IEnduranceSystem {
 public:
  EnduranceSystem4Boss();
  void Init(float maxEndurance);
  void SetInitMaxEndurance(float endurance) { initMaxEndurance_ = endurance; }
  float InitMaxEndurance() const { return initMaxEndurance_; }  // the full length of its bar

  float MaxEndurance() const override { return maxEndurance_; }
  float CurEndurance() const override { return curEndurance_; }
  void SetMaxEndurance(float endurance) override;
  void SetCurEndurance(float endurance) override;
  void DeductEndurance(float delta, float deltaLimit);  // what a hit takes from its value, from its ceiling

  int32 StatusId() const { return statusId_; }  // 0 normal, 1 and 2 worn out
  int32 LastStatusId() const { return lastStatusId_; }
  bool BInStagger() const override { return statusId_ != 0; }
  // For so many seconds; then it has that share of its full length again, and costs nothing for a while.
  void EnterStaggerStatus(float seconds, float recoverRate, std::string animName, Action<std::string> exited);

 private:
  void SetStatusId(int32 status);
  void Stagger(float deltaTime);
  void Recover();
  void Rest(float deltaTime);

  float initMaxEndurance_ = 0, maxEndurance_ = 0, curEndurance_ = 0;
  int32 statusId_ = 0, lastStatusId_ = 0;
  std::string staggerTimer_, restTimer_;

  int32 staggerStatus_ = 0;  // in which the running stagger began; 0: none runs
  float staggerTime_ = 0;    // s left
  float recoverRate_ = 0;
  std::string exitAnim_;
  Action<std::string> exited_;
  bool isResting_ = false;  // costs nothing
  float restTime_ = 0;      // s left
};
