/*
 * Runs the part of a god battle that its screens share, from the first message to the closing of
 * the panels. A derived screen calls BeginFight with the team, which starts a waiting routine for
 * each comrade, and EndFight when the outcome is known. In between, the screen listens for the
 * hero's rebirth and holds back the joystick for a time that the derived class chooses.
 */
#include "features/challenges/gods/GodBattleScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "cs/cs_cog.pb.h"
#include "data/Language.h"
#include "features/challenges/gods/ChallengeGodFightingScreenControl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/LedHero.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarScreen.h"

using Bus = MessageDispatcher<MsgConst>;

class FightUICommonPanel;
class QTEScreenPanel;

void GodBattleScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  control->lbJewelCost->SetText(std::to_string(AppGlobal::JewelCost4Revive));
  // The template stays hidden, since BindPlayerItem makes the visible items from it.
  Show(control->templateCtrl, false);
  Show(control->goReborn, false);
  Listen(MsgConst::Msg_PlayerReborn, On<&GodBattleScreen::OnMsgReborn>(this));
}

void GodBattleScreen::InitLanguage() {
  control->lbWaitingPlayer->SetText(GetUIText("uiCOGErrorTip_5"));
  control->lbWaitingReborn->SetText(GetUIText("uiCOGWaitRevive"));
  control->lbReborn->SetText(GetUIText("uiCOGDoRevive"));
}

void GodBattleScreen::BeginFight(const Members& members) {
  Show(control->goWaitFightingStart, false);
  TransformExtension::DestroyAllChild(control->playerGrid->object);
  // The player's own hero gets no item. Each comrade has his own routine, so one who arrives late
  // doesn't hold up the others.
  for (auto& member : members)
    if (member.role_id() != Store()->RoleBaseInfo->id()) StartRoutine(BindPlayerItem(member));
  // The two messages wait until the panel has been opened, while the one for the scene editor
  // below doesn't depend on it.
  GameUIRoots::Open<FightUICommonPanel>({.post = [] {
    Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
    Bus::SendMessage(MsgConst::Msg_ShowSceneIntro, 0);
  }});
  Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, std::string("Msg_COG_FightStart"));
}

// Waits for the hero of a member, who may come into the world much later, and shows him in the list.
Routine GodBattleScreen::BindPlayerItem(Proto::CS::COGRoomMember member) {
  // The routine can outlast the list given to BeginFight, so it works on its own copy of the
  // member.
  constexpr float kScale = 0.85f;
  AWAIT(EndOfFrame());
  Handle<EntityPlayerMain> player;
  // Looks ten times a second until the entity, its ActorCtrl and its propChangedCtrl are all
  // there, for the item is bound to a complete player. There is no time limit.
  do {
    player = AppGlobal::ActiveGameWrold->GetEntityBaseByID(member.role_id());
    AWAIT(Seconds(0.1f));
  } while (!player || !player->m_ActorCtrl || !player->m_ActorCtrl->propChangedCtrl);
  auto item = AddChild(control->playerGrid->object, control->templateCtrl);
  item->object->localScale = Vector3::one * kScale;
  item->BindRoleItem(player, member);
  roleCtrlMap[member.role_id()] = item;
  // Items join in the order in which the heroes arrive, so the grid is laid out anew after each
  // one.
  control->playerGrid->Reposition();
}

void GodBattleScreen::EndFight() {
  // The list holds other entities than players too, so the cast picks out the players, and those
  // without a scene object or a MoveControl are passed over.
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList)
    if (auto player = entity.As<EntityPlayerMain>(); player && player->m_EntityGo)
      if (auto move = player->m_EntityGo->Get<MoveControl>()) move->SetMoveStop();
  if (auto bars = GameUIRoots::Get<MonsterHpBarScreen>()) Show(bars->control->TimeLeft->object->Parent(), false);
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<QTEScreenPanel>();
  OnClose();
}

void GodBattleScreen::CelebrateThen(Action<> then) {
  AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::SUCCESS);
  GameAppStateManager::Instance()->Invoke(std::move(then), 3);
}

void GodBattleScreen::OnMsgReborn(const Message<MsgConst>& message) {
  auto player = message.data.As<Handle<Object>>();
  auto hero = AppGlobal::m_MainPlayer;
  // The message can be about any player; only the rebirth of this client's hero goes on from here.
  if (!player || !hero || *player != hero) return;
  Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
  StartRoutine(LeadFor(JoystickDelay()));
  hero->SetIsFighting(true);
}

Routine GodBattleScreen::LeadFor(float seconds) {
  // The hold lasts as long as this local object, so it ends with the routine, after the given
  // seconds.
  const Held<LeadHero> joystick(true);
  AWAIT(Seconds(seconds));
}
