/*
 * Runs the fight button from a queue of bonds whose front is the one shown and used. Start fills
 * the queue and SetIcon draws the front. A press either uses the skill at once or, if the bond has
 * a movement, waits in MoveWhenFree and uses it when the finish message comes. After each use
 * sortQueue picks the next front and SetIcon draws again. The functions that read queue_[0]
 * unasked rely on their callers having found the queue filled.
 */
#include "features/skills/YokeSkillMgr.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/data_yoke.pb.h"
#include "engine/scene/Time.h"
#include "features/session/NetworkRoleServer.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

static constexpr const char* kTimer = "YokeSkillMgr";

void YokeSkillMgr::Start() {
  BindPress(object, On<&YokeSkillMgr::OnPress>(this));
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVP))
    for (auto& row : Store()->YokeList)
      if (!row->active_effect().empty()) queue_.emplace_back(row);
  int32 mostUses = 1;
  for (auto& yoke : queue_) mostUses = std::max(mostUses, yoke.data->use_time());
  // The template is itself the first mark, so bonds with 1 and 3 uses need two copies. The marks
  // are made once for the largest count, and SetUseCount hides the surplus.
  uselist_ = {temp};
  while (static_cast<int32>(uselist_.size()) < mostUses) uselist_.push_back(AddChild(usedGrid->object, temp));
  SetIcon();
}

void YokeSkillMgr::OnDestroy() {
  YokeAniExit();
  if (TimerBehaviour::Exists()) TimerBehaviour::Instance()->RemoveTimer(kTimer);
}

// ---- What it shows

void YokeSkillMgr::SetIcon() {
  Show(object, !queue_.empty());
  if (queue_.empty()) return;
  const auto icon = Split(queue_[0].data->icon(), ',');
  if (icon.size() == 2) CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon[0] + ".prefab", icon[1], sprIcon);
  SetUseCount();
  SetCD();
}

// Marks go out from the first on: with 3 uses of which 1 is spent, three marks are shown and the
// second and third are lit.
void YokeSkillMgr::SetUseCount() {
  for (int32 use = 1; auto& mark : uselist_) {
    Show(mark, use <= queue_[0].data->use_time());
    Show(mark->Child(0), queue_[0].useCount < use);
    use++;
  }
  usedGrid->Reposition();
}

void YokeSkillMgr::SetCD() {
  constexpr float kStep = 0.1f;  // s
  TimerBehaviour::Instance()->RemoveTimer(kTimer);
  ShowCD();
  const float left = queue_.empty() ? 0 : queue_[0].GetCD();  // the last one may be used up meanwhile
  if (left <= 0) return;
  // The count follows from the time left: 2500 gives 2500 / 100 + 1 = 26 steps, one more than the
  // full hundreds, so that the rest is covered. SetCD is handed over as well, to look at the time
  // again.
  TimerBehaviour::Instance()->StartTimer(0, kStep, static_cast<int32>(left) / 100 + 1, On<&YokeSkillMgr::ShowCD>(this),
                                         On<&YokeSkillMgr::SetCD>(this), true, kTimer);
}

void YokeSkillMgr::ShowCD() {
  const float left = queue_.empty() ? 0 : queue_[0].GetCD();
  Show(Cd, left > 0);
  Show(usedGrid, left <= 0);
  // The part of the cooldown still to go: 2000 of 8000 fills a quarter.
  if (left > 0) Cd->fillAmount = left / static_cast<float>(queue_[0].data->cd());
}

// ---- Pressed

void YokeSkillMgr::OnPress(Handle<SceneObject>, bool pressed) {
  if (!pressed || !IsReady() || AppGlobal::m_MainPlayer->roleInfo->IsDie) return;
  if (queue_[0].data->active_action().empty()) return UseYokeSkill();
  if (AppGlobal::m_MainPlayer->CurrentMotionState == MotionState::YOKE_SKILL) return;  // being used
  if (waiting_) StopRoutine(waiting_);                                                 // one press is enough
  waiting_ = TimerBehaviour::Instance()->StartRoutine(MoveWhenFree());  // this button may be hidden meanwhile
}

// A press amid a blow, a roll or a hit is kept for a while.
Routine YokeSkillMgr::MoveWhenFree() {
  constexpr float kPatience = 2;  // s
  const auto row = queue_[0].data;
  const auto hero = AppGlobal::m_MainPlayer;
  const Handle<YokeSkillMgr> self = this;
  const float end = Time::time + kPatience;
  // A row with turn_type need not wait for any state. The others wait for idle or walking, and the
  // press lapses after kPatience.
  auto isFree = [&] {
    const std::string& state = hero->CurrentMotionState;
    return row->turn_type() || state == MotionState::IDLE || state == MotionState::WALKING;
  };
  while (!isFree()) {
    if (Time::time >= end) co_return;
    AWAIT(NextFrame());
    if (!self || !hero) co_return;  // the fight is over
  }
  // Both listeners are added before the state changes, so that no message from it is missed. If
  // the change is refused, YokeAniExit takes them off again.
  Bus::AddListener(MsgConst::Msg_YokeAniFinish, On<&YokeSkillMgr::YokeAniFinish>(this));
  Bus::AddListener(MsgConst::Msg_YokeSkillStateExit, On<&YokeSkillMgr::YokeAniExit>(this));
  if (!hero->ChangeMotionState(MotionState::YOKE_SKILL, {row})) YokeAniExit();
}

// Only a movement that has been played to its end has an effect.
void YokeSkillMgr::YokeAniFinish() {
  // Taken off first, so that one movement leads to one use. The exit listener stays until the
  // state is left.
  Bus::RemoveListener(MsgConst::Msg_YokeAniFinish, On<&YokeSkillMgr::YokeAniFinish>(this));
  UseYokeSkill();
}
void YokeSkillMgr::YokeAniExit() {
  Bus::RemoveListener(MsgConst::Msg_YokeAniFinish, On<&YokeSkillMgr::YokeAniFinish>(this));
  Bus::RemoveListener(MsgConst::Msg_YokeSkillStateExit, On<&YokeSkillMgr::YokeAniExit>(this));
}

void YokeSkillMgr::UseYokeSkill() {
  const auto hero = AppGlobal::m_MainPlayer;
  const int32 yoke = queue_[0].data->id();
  if (AppGlobal::isInPvp)  // the host decides about everybody's health
    hero->m_NetworkRoleServer->JXSendOnUseSoulcoreInlaySkillServerRpc(EntryControl::YokePos, yoke);
  else
    hero->roleInfo->EntryControl()->OnUseYokeSkill(yoke);
  // Has to come before sortQueue, which asks this bond for its use limit and cooldown.
  queue_[0].UpdateUseTime();
  sortQueue();
  SetIcon();
}

// Only the front can have reached its limit, as it is the one just used. Each cooldown is read
// once, so the sort compares fixed values, and equal ones keep their order: A with 5000, B with 0
// and C with 0 become B, C, A. The queue may end up empty, and SetIcon then hides the button.
void YokeSkillMgr::sortQueue() {
  if (!queue_[0].CheckUseLimit()) queue_.erase(queue_.begin());
  std::vector<std::pair<float, ActivityYoke>> byCd;
  for (auto& yoke : queue_) byCd.emplace_back(yoke.GetCD(), yoke);
  std::ranges::stable_sort(byCd, {}, &std::pair<float, ActivityYoke>::first);
  queue_.clear();
  for (auto& [cd, yoke] : byCd) queue_.push_back(yoke);
}
