#pragma once
#include <string>

#include "lang/Lang.h"

// What the endurance gauges of all fighters have in common.
class IEnduranceSystem : public Object {
 public:
  virtual float MaxEndurance() const = 0;
  virtual float CurEndurance() const = 0;
  virtual void SetMaxEndurance(float endurance) = 0;
  virtual void SetCurEndurance(float endurance) = 0;
  virtual bool BInStagger() const = 0;
  virtual float EnduranceRecovery() const { return 0; }  // a second
};

// What a cost does to the part of the last costs that can be won back.
enum class PREVIEW_BREAK { NONE, WHITE, RED };  // leaves it, closes its window and keeps it, loses it

// The endurance gauge of heroes and of monsters that are no bosses. A part of what actions cost can be won back while
// a window is open after them.
class EnduranceSystem final : public IEnduranceSystem {
 public:
  static constexpr float CostPreviewRate = 0.8f;       // of a cost that can be won back
  static constexpr float PerfectVariant = 0.95f;       // filled so far it gives more
  static constexpr float PerfectVariantExtra = 0.15f;  // that much
  static constexpr float ExtraReward4Preview = 0.1f;   // head start after a hit
  static constexpr float ExtraPreviewTime = 0.3f;      // s that it stays when it is full
  static constexpr float GetFrameSeconds(float frames) { return frames / 30; }

  EnduranceSystem();
  void Init(int32 uid, bool isMonster, float maxEndurance, float recovery, int32 jobSign);

  float MaxEndurance() const override { return maxEndurance_; }
  float CurEndurance() const override { return EnableEnduranceLock ? maxEndurance_ : curEndurance_; }
  void SetMaxEndurance(float endurance) override { maxEndurance_ = endurance; }
  void SetCurEndurance(float endurance) override {
    if (!isFollower) curEndurance_ = endurance;
  }
  bool EnableEnduranceLock = false;  // always full: auto fight
  bool CanUseEndurance() const { return CurEndurance() > 0; }

  // In a room one game keeps the gauge of each hero. What happens to its copies changes nothing: they follow.
  bool isFollower = false;
  void Follow(float endurance) { curEndurance_ = endurance; }

  // Costs of actions, and of being hit. Whether they may be deducted; red ones can be won back.
  bool UseEnduranceProactive(float cost, PREVIEW_BREAK breakType, bool triggerPreviewRed);
  bool UseEnduranceReactive(float cost, PREVIEW_BREAK breakType, bool triggerPreviewRed);
  void DeductEndurance(float delta, bool canLessZero);

  // The window in which a part can be won back.
  float MaxPreview = 0, CurPreview = 0;  // that part, and how much of it is there by now
  bool BInPreviewStatus() const { return isInPreview_; }
  bool BreakPreview(PREVIEW_BREAK breakType);
  void TriggerHit();
  float TriggerPreviewWhite(int32 resetFrame, Action<float> previewing);  // s until it is full
  float TriggerVariant();                                                 // takes it

  bool AddEndurance(float points);     // is it full now?
  bool RecoverEndurance(float delta);  // below 1: a share of the maximum
  float EnduranceRecovery() const override;
  void SetEnduranceRecovery(float recovery) { recovery_ = recovery; }
  float spRecoverSpd = 0;  // more of it, from buffs
  bool BInNatureRecoverStatus = false;
  bool EnterNatureRecover(Action<float> recovering);
  void BreakNatureRecover();

  int32 StatusId() const { return statusId_; }  // 1: staggered
  void SetStatusId(int32 status) { statusId_ = status; }
  bool BInStagger() const override { return statusId_ == 1; }
  void PreEnterStaggerStatus();
  void SwitchStaggerStatus(float seconds, std::string animName, Action<std::string> playAnim);

  // The stance.
  struct Switch {
    int32 from, to;
    std::string animName;
  };
  int32 CurStatus() const { return curStatus_; }
  void SetCurStatus(int32 status);
  int32 LastStatus = 0;
  int32 EnduranceRecoverStatus() const { return recoverStatus_ == 0 ? 1 : recoverStatus_; }  // the one to go back to
  Action<int32, int32> OnStatusChange;                                                       // from, to
  Switch SwitchStatus(int32 next);
  int32 AtkSwitchStatus();
  int32 AutoSwitchStatus();
  float SPstateSpeedScale();

 private:
  void Tick(const std::string& key, Action<float> onTimer, bool ignoreTimeScale);
  void ClosePreview();
  void FillPreview(float deltaTime);
  void Recover(float deltaTime);
  void Stagger(float deltaTime);

  float maxEndurance_ = 0, curEndurance_ = 0;
  float recovery_ = 0;
  int32 uid_ = 0, jobSign_ = 0;
  bool isMonster_ = false;
  std::string previewTimer_, recoverTimer_, staggerTimer_;

  bool isInPreview_ = false, hasHit_ = false;
  float previewTime_ = 0;  // s in which it fills from nothing
  float resetTime_ = 0;    // s until it is full
  float extraTime_ = 0;    // s that it then stays
  int32 statusId_ = 0;
  bool isStaggering_ = false;
  float staggerTime_ = 0, staggerCounter_ = 0;  // s
  std::string staggerAnim_;
  Action<std::string> playAnim_;
  int32 curStatus_ = 0, recoverStatus_ = 0;
  float speedScale_ = -1;  // of the stance; -1: not looked up
};
