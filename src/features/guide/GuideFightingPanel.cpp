/*
 * Runs short lessons over the combat panel: rows of the fight guide table are picked when
 * monsters, the hero or the battle send messages. A picked row travels as Msg_GuideEvent, which
 * lets each kind through once, then as a delayed Msg_FromSceneEditor that the panel sends to
 * itself; the final skill skips the first of these. GuideFight then lays a copy of the button on
 * top, and time slows or stops if the row asks for it. Pressing the copy, or in some lessons doing
 * the deed, leads through OnGuideFinish to EndLesson, which gives time back and removes the copy.
 */
#include "features/guide/GuideFightingPanel.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceTimer.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_fight_guide.pb.h"
#include "features/guide/GuideFightingControl.h"
#include "features/guide/GuideFightingManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqLevelLogicInterface.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/dialogs/CommonDialog.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using enum MsgConst;
using enum MsgGuide;
using Bus = MessageDispatcher<MsgConst>;
using Lesson = Ptr<Data::FightGuide>;

Handle<EntityPlayerMain> GuideFightingPanel::Hero() { return AppGlobal::m_MainPlayer; }
SkillUseCtrl& GuideFightingPanel::Skills() { return *Hero()->m_ActorCtrl->skillUseCtrl; }
// Dereferenced without a test, so the combat panel must be open when a lesson starts.
FightUICommonControl& GuideFightingPanel::Hud() { return *GameUIRoots::Get<FightUICommonPanel>()->control; }

void GuideFightingPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(Msg_MonsterAction, On<&GuideFightingPanel::HandleMsgFromMonsterAction>(this));
  Listen(Msg_RoleActionState, On<&GuideFightingPanel::HandleMsgFromMainRoleAction>(this));
  Listen(Msg_GuideEvent, On<&GuideFightingPanel::HandleMsgGuideEvent>(this));
  Listen(Msg_FromSceneEditor, On<&GuideFightingPanel::HandleMsgFromeScene>(this));
  for (auto end : {Msg_Player_Dead, Msg_EndLevel}) Listen(end, On<&GuideFightingPanel::OnClose>(this));
}

void GuideFightingPanel::AddListenerFight() {
  // This listener is added to the bus directly, and the flag records that it is still there, so
  // that OnClose and HandleMsgDoFinial know when to remove it.
  doFinialListener = true;
  Bus::AddListener(Msg_StartBattle, On<&GuideFightingPanel::HandleMsgDoFinial>(this));
}

void GuideFightingPanel::OnClose() {
  if (std::exchange(doFinialListener, false))
    Bus::RemoveListener(Msg_StartBattle, On<&GuideFightingPanel::HandleMsgDoFinial>(this));
  if (curBtn) EndLesson();  // or the game would stand still for ever
  ScreenBase::OnClose();
}

// ---- What starts a lesson

static bool IsStillFirm(const Boxed& sender) {
  // A sender that is no monster counts as not firm, so it doesn't hold the lesson back.
  auto monster = sender.As<EnitiyMonsterBase>();
  return monster && monster->GetUnitInfo()->EnduranceLogic()->CurEndurance() > 0;
}
static bool IsOfKind(Lesson row, MsgGuide kind) { return row->guide_msg() == NameOf(kind); }

void GuideFightingPanel::HandleMsgFromMonsterAction(Msg message) {
  auto store = Store();
  auto row = DataManager::Instance()->GetFightGuideByGuideParam(message.data.Or(std::string()), store->InstEnterId(),
                                                                store->LevelDif(), store->RoleJobId());
  if (!row || row->guide_type() != 2) return;
  // The change of state is taught once the monster's endurance is down to 0; until then the row is
  // dropped here and not marked as taught.
  if (IsOfKind(row, Msg_StateChange) && IsStillFirm(message.sender)) return;
  Bus::SendMessage(Msg_GuideEvent, 0, row);
}

void GuideFightingPanel::HandleMsgFromMainRoleAction(Msg message) {
  auto store = Store();
  auto row = DataManager::Instance()->GetFightGuideByRoleGuideParam(
      message.data.Or(std::string()), store->InstEnterId(), store->LevelDif(), store->RoleJobId());
  // Sent as an event instead of being scheduled here, so that it passes the once-only test in
  // HandleMsgGuideEvent.
  if (row && row->guide_type() == 2) Bus::SendMessage(Msg_GuideEvent, 0, row);
}

void GuideFightingPanel::HandleMsgFromRoleState(Msg message) {
  auto kind = message.data.As<MsgGuide>();
  // The set is only read here. The kind is entered when the event arrives, so a row refused below
  // can still be taught later.
  if (!kind || guideDic.contains(*kind)) return;
  auto row = DataManager::Instance()->GetFightGuideByGuideType(*kind, Store()->RoleJobId());
  if (!row || row->guide_type() != 4) return;
  if (*kind == Msg_StateChange && IsStillFirm(message.sender)) return;
  Bus::SendMessage(Msg_GuideEvent, 0, row);
}

void GuideFightingPanel::HandleMsgDoFinial() {
  doFinialListener = false;
  Bus::RemoveListener(Msg_StartBattle, On<&GuideFightingPanel::HandleMsgDoFinial>(this));
  // Goes straight to Schedule, so guideDic neither blocks this lesson nor learns of it.
  if (auto row = DataManager::Instance()->GetFightGuideByGuideType(Msg_SkillFinal, Store()->RoleJobId())) Schedule(row);
}

// Teaches each kind of lesson once.
void GuideFightingPanel::HandleMsgGuideEvent(Msg message) {
  auto row = *message.data.As<Lesson>();
  auto kind = ParseEnum<MsgGuide>(row->guide_msg());
  if (!kind) Give("no such lesson: " + row->guide_msg());
  // The kind counts as taught from the moment it is scheduled, even if HandleMsgFromeScene drops
  // the lesson after the delay.
  if (guideDic.insert(*kind).second) Schedule(row);
}

void GuideFightingPanel::Schedule(Lesson row) {
  // The panel names itself as sender, which is how HandleMsgFromeScene tells its own rows from
  // what levels say.
  Bus::SendMessage({Msg_FromSceneEditor, row->guide_delay(), row, {}, this});
}

// ---- The lesson

void GuideFightingPanel::HandleMsgFromeScene(Msg message) {
  // Levels say other things here; and a lesson may have been for an earlier fight.
  if (message.sender.As<GuideFightingPanel>() != Handle(this)) return;
  if (auto fight = GameUIRoots::Get<FightUICommonPanel>(); fight && !fight->mPanelRoot->ActiveSelf()) return;  // over
  auto row = *message.data.As<Lesson>();
  if (rollsAway && IsOfKind(row, Msg_Dodge)) return;
  // curGuideData outlives its lesson, so this also runs when the last one has already ended.
  if (curGuideData) OnGuideFinish(false);
  GuideFight(row);
  if (row->is_pause() != 1 || !curBtn) return;  // time may only stand while there is something to press
  // With a duration of 2, time runs at a tenth for two real seconds and then stands still; with 0
  // it stands still at once.
  if (row->slow_duration() == 0) return Freeze();
  TimerBehaviour::Instance()->StartRoutine(ReduceTimeScaleByDuration(this, row->slow_duration()));
}

// Static and given a handle, because the panel may be gone when the wait is over. EndLesson clears
// waitEnd, so a button pressed during the slow phase keeps time from being frozen afterwards.
Routine GuideFightingPanel::ReduceTimeScaleByDuration(Handle<GuideFightingPanel> panel, float seconds) {
  constexpr float kSlow = 0.1f;
  panel->waitEnd = true;
  AppGlobal::SetTimerScale(kSlow);
  AWAIT(RealSeconds(seconds));
  if (panel && panel->waitEnd) panel->Freeze();
}

void GuideFightingPanel::GuideFight(Ptr<Data::FightGuide> row) {
  GameUIRoots::Instance->CommonDialog->ShowDialogHintPublic(row, nullptr, nullptr);
  // Set before the kind is looked at, since OnGuideFinish, HasDone and the click handlers all work
  // on this row.
  curGuideData = row;
  const bool isEnforce = row->is_pause() == 1;
  auto kind = ParseEnum<MsgGuide>(row->guide_msg());
  if (!kind) return;
  auto& hud = Hud();
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  auto unlock = [&](size_t skill) { Show(hud.lockSkillBtn.at(skill), false); };
  // Its own button comes back, and does what it always does.
  auto teach = [&](auto button, Action<> act) {
    Handle<SceneObject> object;
    if constexpr (std::is_same_v<decltype(button), Handle<SceneObject>>)
      object = button;
    else
      object = button->object;
    // The lesson is ended before the act, so time runs again and the copy is gone when the skill
    // starts.
    AddButtonToPanel(isEnforce, object, [this, object, act] {
      OnGuideFinish(true);
      Show(object, true);
      act();
    });
  };
  auto read = [&](int32 dialog) {
    XoqComplexLevelConfig::Instance()->levelLogicInterface->StartFightGuideDialog(dialog);
    // Lessons that are read have the close button as their copy and no ring of light; closing does
    // nothing but end them.
    AddButtonToPanel(
        isEnforce, control->btnClose, [this] { OnGuideFinish(true); }, false);
  };
  auto heavy = [&] { teach(hud.FemaleAttackBtn.at(1), On<&FightUICommonPanel::TriggerLinkSkill>(panel.Get())); };
  switch (*kind) {
    case Msg_MoveAndRotate: return read(3900005);
    case Msg_AttackAndSkill: return read(3900006);
    case Msg_Dodge:
    case Msg_Endurance:
      unlock(1);
      Show(hud.ChangeCamera, true);
      return teach(hud.FemaleskillBtn.at(3), [] { Skills().PlayDodge(); });
    case Msg_Break:
      unlock(2);
      EnduranceTimer::Instance()->SetTimeDataIgnoreTimerScale("BeBrokenTimer", false);
      hud.FemaleskillBtnMask.at(0)->object->localScale = {};
      return teach(hud.FemaleskillBtn.at(0), [] { Skills().PlayLongttack(); });
    case Msg_StateChange:
      // The hero has already changed, so there is nothing to press. curBtn stays null, and
      // HandleMsgFromeScene therefore leaves time alone.
      if (Hero()->roleInfo->BInBSStatus()) return Show(control->lbGuideTip, false);
      unlock(4);
      Show(hud.SwitchCD, false);
      return teach(hud.SwitchBtn, On<&FightUICommonPanel::StateChange>(panel.Get()));
    case Msg_Skill1:
      panel->ResetSkillLinkCD();
      unlock(3);
      return heavy();
    // The same button as for Msg_Skill1, but without taking off its lock.
    case Msg_Skill2: panel->ResetSkillLinkCD(); return heavy();
    case Msg_SkillFinal:
      // The energy is filled up first, so that the skill about to be taught can be paid for.
      Hero()->roleInfo->EnergyLogic()->SetCurEnergyMax();
      unlock(5);
      panel->SetCameraSetTodo(FightUICommonPanel::CameraSetTodo::FreeToLock);
      panel->OnClickCameraSet();
      return teach(hud.DoFinalBtn, On<&FightUICommonPanel::TriggerFinalSkill>(panel.Get()));
    case Msg_Attack:
      Show(hud.ChangeCamera, true);
      return teach(hud.FemaleAttackBtn.at(0), [] { Skills().PlayLightAttack(); });
    case MsgGuide::None: return;
  }
}

void GuideFightingPanel::AddButtonToPanel(bool isEnforce, Handle<SceneObject> button, Action<> pressed,
                                          bool showLight) {
  curBtn = AddChild(control->GuideObject, button);
  // The parent's scale is divided out so that the copy looks as large as its button: a button of
  // scale 1 under a parent of 0.5 gets 2. Only x is used, so the parent has to be scaled evenly.
  curBtn->localScale = button->Scale() / control->GuideObject->Scale().x;
  control->StartRoutine(Follow(curBtn, button));
  pointer_ = isEnforce;
  if (isEnforce) Show(control->GuideMask, true);
  if (showLight) {
    Show(control->GuideLight, true);
    constexpr float kUsualWidth = 100;
    auto sprite = curBtn->Get<Sprite>();
    // A sprite 150 wide on a copy of scale 1 gives the ring a scale of 1.5; without a sprite it
    // takes the scale of the copy.
    control->GuideLight->localScale =
        curBtn->localScale * (sprite ? static_cast<float>(sprite->Width()) / kUsualWidth : 1);
  }
  BindClick(curBtn, [pressed](auto) { pressed(); });
}

// The copy stays on its button, also when the window gets another size, and names the same key, also when the player
// takes up a gamepad.
Routine GuideFightingPanel::Follow(Handle<SceneObject> copy, Handle<SceneObject> button) {
  // Both lists are taken once and paired by index, which works because the copy has the same tree
  // as its button.
  const auto own = button->GetAllBelow<Sprite>(true), copied = copy->GetAllBelow<Sprite>(true);
  // EndLesson destroys the copy, and that ends this loop.
  while (copy && button) {
    copy->SetPosition(button->Position());
    control->GuideLight->SetPosition(button->Position());
    for (size_t i = 0; i < std::min(own.size(), copied.size()); i++) copied[i]->spriteName = own[i]->spriteName;
    AWAIT(NextFrame());
  }
}

void GuideFightingPanel::OnGuideFinish(bool showNextGuide) {
  if (curGuideData) {
    if (IsOfKind(curGuideData, Msg_Break)) QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_SkillBreak_Teach);
    if (IsOfKind(curGuideData, Msg_SkillFinal))
      QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_FinalSkill_Teach);
  }
  // curGuideData is left in place by this call, which is why guide_next can still be read below.
  EndLesson();
  if (!showNextGuide || !curGuideData || curGuideData->guide_next() == 0) return;
  auto next = DataManager::Instance()->GetFightGuideById(curGuideData->guide_next());
  // The follower goes through the event as well, so a chain stops at a kind that was already
  // taught.
  if (next && next->guide_type() == 3) Bus::SendMessage(Msg_GuideEvent, 0, next);
}

// Called by GuideFightingManager for each deed it hears of, with a lesson running or not.
void GuideFightingPanel::HasDone(GuideFightEnum done) {
  using enum GuideFightEnum;
  // Counts once the dodge lesson is scheduled: a hero who rolls during its delay isn't taught it
  // any more.
  rollsAway |= done == Stage_Dodge && guideDic.contains(Msg_Dodge);
  // GuideFight sets curGuideData before curBtn, so a button implies a row.
  if (!curBtn || curGuideData->is_pause() == 1) return;  // that one waits for its button
  const bool isLearnt = done == Stage_Dodge ? IsOfKind(curGuideData, Msg_Dodge)
                                            : done == Stage_Combo1Step1 && IsOfKind(curGuideData, Msg_Attack);
  if (isLearnt) OnGuideFinish(true);
}

void GuideFightingPanel::EndLesson() {
  // Cleared first of all, or a running ReduceTimeScaleByDuration could freeze the fight after the
  // lesson is over.
  waitEnd = false;
  time_ = false;
  pointer_ = false;
  AppGlobal::ResetTimerScale();
  // OnClose and OnGuideFinish both come through here, and the widgets may not exist, while time
  // must be given back in any case.
  if (control) {
    Show(control->GuideMask, false);
    Show(control->GuideLight, false);
    Show(control->lbGuideTip, false);
    SetTxt(control->lbGuideTip, "");
  }
  if (auto copy = std::exchange(curBtn, nullptr)) Destroy(copy);
  if (auto dialog = GameUIRoots::Instance->CommonDialog) dialog->CloseDialogHintPublic();
}
SCREEN(GuideFightingPanel);
