/*
 * Keeps one fighter's endurance: what actions and hits cost, what can be won back afterwards,
 * natural recovery, stagger and stance. A red cost adds to MaxPreview, TriggerPreviewWhite opens
 * the window in which CurPreview grows towards it, and TriggerVariant takes what is there. The
 * callers deduct costs and add winnings themselves; the methods here only permit or compute them.
 * Window, recovery and stagger each run on a timer of the shared EnduranceTimer. An open window
 * keeps natural recovery from starting.
 */
#include "battle/skill/EnduranceSystem.h"

#include <algorithm>
#include <limits>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/EnduranceTimer.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "lang/Console.h"

namespace {

void AskForGuide() {
  if (BattleSceneManager::Instance()->IsBattleFinish)
    return Console::Info("Endurance is full, but the fight is over: nothing to explain");
  Console::Info("Endurance is full: the guide may explain it");
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_RoleActionState, 0, "role_endurance");
}

}  // namespace

// The timers of all gauges share one list and are removed by key, so each gauge needs keys of its
// own or it would stop those of others.
EnduranceSystem::EnduranceSystem() {
  static int32 count = 0;
  const std::string number = std::to_string(count++);
  previewTimer_ = "EnduranceTimer" + number;
  recoverTimer_ = "RecoverTimer" + number;
  staggerTimer_ = "StaggerTimer" + number;
}

void EnduranceSystem::Init(int32 uid, bool isMonster, float maxEndurance, float recovery, int32 jobSign) {
  uid_ = uid;
  isMonster_ = isMonster;
  jobSign_ = jobSign;
  statusId_ = 0;
  maxEndurance_ = curEndurance_ = maxEndurance;
  recovery_ = recovery;
  ClosePreview();
  BreakNatureRecover();
  MaxPreview = CurPreview = previewTime_ = 0;
}

void EnduranceSystem::Tick(const std::string& key, Action<float> onTimer, bool ignoreTimeScale) {
  auto timers = EnduranceTimer::Instance();
  // Removal comes first, as it stops whatever has this key, the new timer included. With no delay
  // and no interval onTimer then runs once a frame while time advances.
  timers->RemoveTimer(key);
  timers->StartTimer(0, 0, std::numeric_limits<int32>::max(), std::move(onTimer), nullptr, ignoreTimeScale, key);
}

// ---- Costs

bool EnduranceSystem::UseEnduranceProactive(float cost, PREVIEW_BREAK breakType, bool triggerPreviewRed) {
  // Asked before the preview is touched, so a refused action leaves it as it was. Any endurance
  // above 0 is enough, even if the cost is higher. A red cost of 50 adds 40 to MaxPreview: after
  // WHITE on top of what was there, after RED from 0, and with NONE not at all.
  if (!CanUseEndurance()) return false;
  if (BreakPreview(breakType) && triggerPreviewRed) MaxPreview += CostPreviewRate * cost;
  return true;
}

bool EnduranceSystem::UseEnduranceReactive(float cost, PREVIEW_BREAK breakType, bool triggerPreviewRed) {
  // With NONE the cost is allowed even without endurance. Otherwise the preview is broken first,
  // and stays broken if the cost is then refused.
  if (!BreakPreview(breakType)) return true;
  if (!CanUseEndurance()) return false;
  if (triggerPreviewRed) MaxPreview += CostPreviewRate * cost;
  return true;
}

void EnduranceSystem::DeductEndurance(float delta, bool canLessZero) {
  // With 30 left a cost of 50 takes 30, or leads to -20 if canLessZero is set. A value already
  // below 0 is not lowered further without it.
  if (!canLessZero) delta = std::min(delta, std::max(CurEndurance(), 0.0f));
  SetCurEndurance(CurEndurance() - delta);
}

// ---- What can be won back

void EnduranceSystem::ClosePreview() {
  // MaxPreview and CurPreview stay: TriggerVariant still reads them after closing.
  isInPreview_ = hasHit_ = false;
  EnduranceTimer::Instance()->RemoveTimer(previewTimer_);
}

bool EnduranceSystem::BreakPreview(PREVIEW_BREAK breakType) {
  if (breakType == PREVIEW_BREAK::NONE) return false;
  ClosePreview();
  CurPreview = 0;
  if (breakType == PREVIEW_BREAK::RED) MaxPreview = 0;
  return true;
}

void EnduranceSystem::TriggerHit() {
  if (isInPreview_) return;
  hasHit_ = true;
  // With a MaxPreview of 40 the window will begin at 4 instead of 0.
  CurPreview = MaxPreview * ExtraReward4Preview;
}

float EnduranceSystem::TriggerPreviewWhite(int32 resetFrame, Action<float> previewing) {
  isInPreview_ = true;
  previewTime_ = GetFrameSeconds(static_cast<float>(resetFrame));
  extraTime_ = ExtraPreviewTime;
  if (!hasHit_) CurPreview = 0;
  // The head start shortens the filling by the same share: 30 frames are 1 s, after a hit 0.9 s.
  // The time returned leaves out the extra time at the end.
  resetTime_ = hasHit_ ? previewTime_ * (1 - ExtraReward4Preview) : previewTime_;
  Tick(previewTimer_,
       Action<float>(this,
                     [this, previewing](float deltaTime) {
                       FillPreview(deltaTime);
                       previewing(deltaTime);
                     }),
       false);
  return resetTime_;
}

void EnduranceSystem::FillPreview(float deltaTime) {
  if (!isInPreview_) return;
  if (resetTime_ > 0) {
    CurPreview += deltaTime / previewTime_ * MaxPreview;
    if (CurPreview > MaxPreview) {
      CurPreview = MaxPreview;
      AskForGuide();
    }
    resetTime_ -= deltaTime;
    // Frame times rarely add up exactly, so the end of the filling sets the full value. The extra
    // time starts to run with the next frame, and when it is over the whole preview is lost.
    if (resetTime_ <= 0) CurPreview = MaxPreview;
    return;
  }
  extraTime_ -= deltaTime;
  if (extraTime_ > 0) return;
  ClosePreview();
  CurPreview = MaxPreview = 0;
}

float EnduranceSystem::TriggerVariant() {
  // Also keeps the division below from 0 / 0.
  if (CurPreview == 0) return 0;
  ClosePreview();
  const bool isPerfect = CurPreview / MaxPreview >= PerfectVariant;
  // Of a MaxPreview of 40, 30 filled gives 30, but 39 is a share of 0.975 and gives 1.15 * 40 =
  // 46.
  const float won = isPerfect ? (1 + PerfectVariantExtra) * MaxPreview : CurPreview;
  CurPreview = MaxPreview = 0;
  return won;
}

// ---- Recovery

bool EnduranceSystem::AddEndurance(float points) {
  const float endurance = CurEndurance() + points;
  SetCurEndurance(std::min(endurance, maxEndurance_));
  return endurance >= maxEndurance_;
}
// 0.3 of a maximum of 100 adds 30 points, but 1 adds a single point.
bool EnduranceSystem::RecoverEndurance(float delta) { return AddEndurance(delta < 1 ? delta * maxEndurance_ : delta); }

float EnduranceSystem::EnduranceRecovery() const {
  if (isMonster_) return recovery_;
  auto row = DataManager::Instance()->GetRoleSPStateInfo(uid_, curStatus_, jobSign_);
  // A recovery of 20 with a coefficient of 1.5 and a spRecoverSpd of 0.2 gives 34 a second. A
  // stance without a row counts as 1.
  return recovery_ * ((row ? row->sp_coefficient() : 1) + spRecoverSpd);
}

bool EnduranceSystem::EnterNatureRecover(Action<float> recovering) {
  if (isInPreview_) return false;
  BInNatureRecoverStatus = true;
  // A follower only takes the flag, as its endurance comes through Follow. Without a new callback
  // a running timer stays, so that its old callback isn't lost.
  if (isFollower || (!recovering && EnduranceTimer::Instance()->IsRunning(recoverTimer_))) return true;
  Tick(recoverTimer_,
       Action<float>(this,
                     [this, recovering](float deltaTime) {
                       Recover(deltaTime);
                       recovering(deltaTime);
                     }),
       true);
  return true;
}

// What a frame brings is a number of points, however small.
void EnduranceSystem::Recover(float deltaTime) {
  // Not through RecoverEndurance: 20 a second in a frame of 0.016 s is 0.32 points, which it would
  // take for 32% of the maximum.
  if (BInNatureRecoverStatus && AddEndurance(EnduranceRecovery() * deltaTime)) BreakNatureRecover();
}

void EnduranceSystem::BreakNatureRecover() {
  BInNatureRecoverStatus = false;
  EnduranceTimer::Instance()->RemoveTimer(recoverTimer_);
}

// ---- Stagger

void EnduranceSystem::PreEnterStaggerStatus() {
  // Exactly 0 is not enough, so only a cost deducted with canLessZero leads here.
  if (CurEndurance() >= 0 || statusId_ != 0) return;
  statusId_ = 1;
  staggerCounter_ = 0;
}

void EnduranceSystem::SwitchStaggerStatus(float seconds, std::string animName, Action<std::string> playAnim) {
  if (statusId_ != 1 || isStaggering_) return;
  staggerTime_ = seconds;
  staggerAnim_ = std::move(animName);
  playAnim_ = std::move(playAnim);
  isStaggering_ = true;
  Tick(staggerTimer_, On<&EnduranceSystem::Stagger>(this), true);
}

void EnduranceSystem::Stagger(float deltaTime) {
  staggerCounter_ += deltaTime;
  if (staggerCounter_ < staggerTime_) return;
  // All is cleared before the callback, which thus finds the fighter out of the stagger.
  isStaggering_ = false;
  statusId_ = 0;
  EnduranceTimer::Instance()->RemoveTimer(staggerTimer_);
  playAnim_(staggerAnim_);
}

// ---- Stance

void EnduranceSystem::SetCurStatus(int32 status) {
  const int32 old = curStatus_;
  if (status != old) LastStatus = old;
  // Going from 2 to 0 remembers 2 as the stance to go back to.
  recoverStatus_ = status != 0 ? status : old;
  OnStatusChange(old, status);
  curStatus_ = status;
  speedScale_ = -1;  // not before: listeners may have asked for that of the old one
}

EnduranceSystem::Switch EnduranceSystem::SwitchStatus(int32 next) {
  auto row = DataManager::Instance()->GetRoleSPstate(uid_, curStatus_, next, jobSign_);
  // The row decides which stance is entered, not `next` itself.
  SetCurStatus(row->nextstatusid());
  return {LastStatus, curStatus_, row->animname()};
}

int32 EnduranceSystem::AtkSwitchStatus() {
  if (curStatus_ == 0) SetCurStatus(1);
  return curStatus_;
}

int32 EnduranceSystem::AutoSwitchStatus() {
  SetCurStatus(0);
  return curStatus_;
}

float EnduranceSystem::SPstateSpeedScale() {
  if (speedScale_ == -1) {
    auto row = DataManager::Instance()->GetRoleSPStateInfo(uid_, curStatus_, jobSign_);
    speedScale_ = row ? static_cast<float>(row->speedscale()) / 100 : 1;
  }
  return speedScale_;
}
