/*
 * Carries a team's battle on the battle server from loading to the way back to the city. Loading
 * ends with a ready message; the Notify methods then start the fight, update the comrades' items
 * and show the result, reading what they need from the shared net store. While the hero lies dead,
 * the joystick is off and the reborn offer stands open, until RebornResult reports success and
 * undoes both.
 */
#include "features/challenges/gods/ChallengeGodFightingScreen.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/common/Typed.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_space.pb.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "features/challenges/gods/ChallengeGodFightingScreenControl.h"
#include "features/session/NetPlayerManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/GodChallenge.h"
#include "net/send/Items.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

static constexpr const char* kRebornWait = "COG.reborn";

void ChallengeGodFightingScreen::OnLoadSuccess() {
  GodBattleScreen::OnLoadSuccess();
  BindClick(control->btnRebornConfirm, {this, [this] { Reborn(true); }});
  Show(control->goWaitFightingStart, true);
  // Sent last, when the button is bound and the waiting sign is already up.
  CClientSendMessage::SendCOGFightingReady();
}

// Once everybody is there, the cameras turn to the god.
void ChallengeGodFightingScreen::NotifyFightStart() {
  BeginFight(Store()->COGBattleTrap->members());
  StartRoutine(LeadFor(3));
  EnableJoystick(true);
  AppGlobal::m_MainPlayer->SetIsFighting(true);
  // The name is read when the timer fires, not when the fight starts, so a god named within these
  // two seconds still counts.
  auto turn = [] {
    const std::string& god = Store()->COGServerMonsterName;
    if (god.empty()) Logger::Error(LoggerChannel::PVP_CHANNEL, "The server hasn't named the god to fight");
    XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_ChangeTarget, {"", god});
  };
  TimerBehaviour::After(2, Action<>(this, turn));
}

// Looks for those missing from the room: an item whose role is no longer among the members hides
// itself. Without room info nothing changes.
void ChallengeGodFightingScreen::NotifyRoomUpdate() {
  auto room = Store()->COGRoomInfo;
  if (!room) return;
  for (auto& [role, item] : roleCtrlMap)
    if (std::ranges::none_of(room->members(), [id = role](auto& member) { return member.role_id() == id; }))
      item->NotifyRoomUpdate();
}

// The map also decides who is shown: a revive info for a role without an item is skipped.
void ChallengeGodFightingScreen::NotifyRoleReviveInfo() {
  for (auto& info : Store()->COGSpaceTickTrap->role_revive_infos())
    if (auto* item = roleCtrlMap.Find(info.role_id()))
      (*item)->UpdateRoleReviveInfo(static_cast<int32>(info.revive_time_count()));
}

// ---- The hero has fallen

void ChallengeGodFightingScreen::OnHeroDie() {
  Show(control->goReborn, true);
  EnableJoystick(false);
  control->lbJewelCount->SetText(std::to_string(Store()->RoleBaseInfo->diamond()));
}

// Zero is still drawn as a number; the first count below it, such as -1, goes to Reborn instead of
// the label.
void ChallengeGodFightingScreen::UpdateAutoRebornLeftTime(int32 seconds) {
  if (seconds < 0) return Reborn(false);
  control->lbRebornTimeCountdown->SetText(kWarningTag + std::to_string(seconds) + "[-]");
}

void ChallengeGodFightingScreen::Reborn(bool forJewels) {
  if (Store()->RoleBaseInfo->diamond() < AppGlobal::JewelCost4Revive) return Tip("ECRoleDiamondNoEnough");
  if (forJewels) CClientSendMessage::SendItemGetItem(kDiamonds, -AppGlobal::JewelCost4Revive);
  // The waiting sign goes up under a tag before the request leaves, so that RebornResult can take
  // down this very one.
  UINetWaitting::WaitForSeconds(kRebornWait, CClientSendMessage::commonTimeOut, nullptr, true);
  CClientSendMessage::SendCOGRebornReq();
}

// The waiting sign goes either way. After a failure the offer stays open and the joystick off, so
// the player can try again.
void ChallengeGodFightingScreen::RebornResult(bool isSuccess) {
  UINetWaitting::RemoveByTag(kRebornWait);
  if (!isSuccess) return;
  Show(control->goReborn, false);
  EnableJoystick(true);
}

// ---- The end

// Tells who has done how much damage, and leads back to the city.
static void ShowResult() {
  std::string deeds;
  for (auto& role : Store()->COGResultReward->cog_results())
    deeds += CommonUtil::Typed(role.role_name()) + "  " + std::to_string(role.attack_damage()) + "\n";
  // The one button leaves the battle, so the way out waits until the player has seen the damage.
  GameUIRoots::ShowDialogEx(GetUIText("uiCOG_damage"), deeds, PopDlgStyle::PS_YES,
                            [] { BattleSceneManager::Instance()->OnExitBattle(); }, nullptr,
                            {GetUIText("uiResultBackMC")});
}

// Synchronising stops and the fight is closed before any result shows. A win in NET mode
// celebrates first and runs end afterwards; a loss or another mode runs it at once.
void ChallengeGodFightingScreen::NotifyBattleResult() {
  auto store = Store();
  NetPlayerManager::Instance()->IsSync = false;
  EndFight();
  auto end = [] {
    BattleSceneManager::Instance()->OnLevelEnd();
    ShowResult();
  };
  if (store->COGMode == COG_MODE::NET && store->COGResultReward->is_win())
    CelebrateThen(end);
  else
    end();
}

SCREEN(ChallengeGodFightingScreen);
