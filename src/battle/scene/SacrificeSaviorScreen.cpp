/*
 * Lets the player choose between sacrifice and saving by click or key, asks the server for the
 * reward and drops it. Clicks and keys meet in Choose, which sends the request through Ask; the
 * answer closes the screen and goes on to Reward. Between the two, the choice is kept in the
 * battle manager's offerOrHelp. The answer and the closing routine also hang on that manager,
 * because the screen may be gone by then. For a robot the screen closes at once and a random
 * choice follows.
 */
#include "battle/scene/SacrificeSaviorScreen.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SacrificeSaviorContral.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_camp_addtion.pb.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tween.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "story/CameraDragCtrl.h"
#include "story/PlotManager.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/KeyPanels.h"
#include "ui/UINetWaitting.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/tips/SystemHelperDialog.h"

namespace {

// These go to the server and into offerOrHelp. The level event in Reward counts differently, with
// "0" for sacrifice and "1" for saving.
constexpr int32 kSacrifice = 1, kSavior = 2;
constexpr const char* kKeys = "firstPanel_SacrificeSaviorScreen";
constexpr const char* kHelpShown = "SacrificeSavior";                       // sign of the role
constexpr float kBackToPlay = 3, kResetCamera = 0.5f, kRobotThinks = 3.1f;  // s

void GrowWhilePressed(Handle<SceneObject> button) {
  BindPress(button, [button](Handle<SceneObject>, bool isPressed) {
    if (auto tween = button->Get<ScaleTween>()) isPressed ? tween->PlayForward() : tween->PlayReverse();
  });
}

// The tables count from 100: 120 gives "+20%", 100 gives "0%", and 80 gives "-20%", whose sign
// comes from the number itself.
std::string Bonus(int32 percent) {
  const int32 more = percent - 100;
  return (more > 0 ? "+" : "") + std::to_string(more) + "%";
}

// The player sees his reward fall first.
Routine GoOn() {
  {
    // The hold belongs to this block and ends with it, before the camera's shorter wait below.
    const Held<HoldJoystick> joystick(true);
    AWAIT(Seconds(kBackToPlay));
  }
  // Looked up only after the wait, and tested, as the core may have gone in those seconds.
  if (auto core = SceneDropingManager::Instance()->DOAEffCtrl) core->buttons = false;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->SwitchState(eFightUIState::eNormalStateRoot);
  AWAIT(Seconds(kResetCamera));
  CameraDragCtrl::Instance()->OnClickReset();
}

Handle<SystemHelperDialog> Help() { return GameUIRoots::Instance->itemTipsRoot->GetBelow<SystemHelperDialog>(true); }

}  // namespace

void SacrificeSaviorScreen::OnClose() {
  if (auto help = Help()) {
    help->isOpen = false;
    Show(help->rootGo, false);  // it would lie over the result
  }
  // The exchange makes a second close harmless: the keys are popped once, and not at all for a
  // robot, which never pushed them.
  if (std::exchange(hasKeys_, false)) PopKeys(kKeys);
  ScreenBase::OnClose();
}

void SacrificeSaviorScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnSacr, {this, [this] { Choose(kSacrifice); }});
  BindClick(control->btnSavi, {this, [this] { Choose(kSavior); }});
  GrowWhilePressed(control->btnSacr);
  GrowWhilePressed(control->btnSavi);
  // A robot leaves before keys, help and labels are set up.
  if (AppGlobal::m_MainPlayer->IsRobot) return AutiFight();
  SceneDropingManager::Instance()->dropFromBoss = true;
  auto chooses = [this](int32 choice) {  // who stands there as the boss falls may still be parrying
    // The time is taken when the screen loads, not at the key press, so keys are ignored for a
    // moment after opening. Unscaled time keeps slow motion from stretching that moment. Clicks
    // have no such wait.
    return Action<>(this, [this, choice, openedAt = Time::unscaledTime] {
      if (!IsSoonAfter(openedAt)) Choose(choice);
    });
  };
  hasKeys_ = true;
  const Action<> opensMenu(this, [] {
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->OpenExitUI();
  });
  PushKeys(kKeys, {{InputEventId::UISacr, chooses(kSacrifice)},
                   {InputEventId::UISavi, chooses(kSavior)},
                   {InputEventId::BattleMenu, opensMenu}});
  ShowHelpOnce();
  ShowCampBonus();
}

void SacrificeSaviorScreen::ShowHelpOnce() {
  // The sign is kept with the role, so the help opens by itself once per role, not once per level.
  if (Store()->GetSignStrValue(kHelpShown) == "1") return;
  QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_FirstSoul);
  GameUIRoots::ShowHelperDialog("7", nullptr, [] {
    if (auto help = Help()) help->isOpen = true;  // it comes back after a dialogue that has hidden it
  });
  CClientSendMessage::SaveRoleSignStrValue(kHelpShown, "1");
}

void SacrificeSaviorScreen::ShowCampBonus() {
  control->lbSacrifice->SetText(GetUIText("uiSacrificeCoin"));
  control->lbSavior->SetText(GetUIText("uiSaviorCoin"));
  auto camp = DataManager::Instance()->GetCampAddtionBycampid(Store()->RoleBaseInfo->camp());
  // Without a camp row all four labels are hidden, and the return below keeps the missing row from
  // being read.
  for (auto& label : {control->lbSacrifice, control->lbSacrificeAdd, control->lbSavior, control->lbSaviorAdd})
    label->object->SetActive(static_cast<bool>(camp));
  if (!camp) return;
  control->lbSacrificeAdd->SetText(Bonus(camp->sacrifice_addtion()));
  control->lbSaviorAdd->SetText(Bonus(camp->redeem_addtion()));
}

static void Ask(int32 choice, Answered answered) {
  SoundManager::PlayUISound(choice == kSacrifice ? UISoundID::SacrificeBtn : UISoundID::SaviorBtn);
  // Stored before sending, since Reward reads the choice from here and not from the reply.
  BattleSceneManager::Instance()->offerOrHelp = choice;
  auto store = Store();
  CClientSendMessage::SendSacrificialReq(store->InstanceSpaceId, choice, store->InstEnterId(), store->LevelDif(),
                                         store->LevelRank, std::move(answered));
}

static void Reward(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgData<Proto::CS::SacrificialRes>();
  // Without a readable reply nothing drops, and GoOn doesn't start either.
  if (!reply) return;
  auto battle = BattleSceneManager::Instance();
  auto drops = SceneDropingManager::Instance();
  const bool isSacrifice = battle->offerOrHelp == kSacrifice;
  SceneDropingManager::Items rewards;
  for (auto& item : reply->reward()) rewards.push_back(MakeShared<SceneDropingManager::Item>(item));
  drops->DropDOAReward(battle->CurBattleIndex, isSacrifice, reply->dicemulti(), std::move(rewards));
  PlotManager::ClearCommonPlot();  // the line that has sent him here
  XoqEventManager::SendToLevel("SceneInteraction", XoqTriggerActionType::SI_Choice_DeadAlive,
                               {isSacrifice ? "0" : "1"});
  // Needs the combat panel to exist, so it runs at once if the panel is there and otherwise after
  // it has opened. A hero who is staggering isn't switched to normal.
  auto toNormal = [] {
    auto endurance = AppGlobal::m_MainPlayer->roleInfo->ThisEnduranceSys();
    if (endurance && !endurance->BInStagger()) GameUIRoots::Get<FightUICommonPanel>()->SwitchNormal(true);
  };
  if (GameUIRoots::Get<FightUICommonPanel>())
    Guard("the combat panel", toNormal);
  else
    GameUIRoots::Open<FightUICommonPanel>({.post = toNormal});
  // The collider goes off now, while the core's buttons flag follows in GoOn after three seconds.
  if (drops->DOAEffCtrl) drops->DOAEffCtrl->boxCol->SetEnabled(false);
  BattleSceneManager::Instance()->StartRoutine(GoOn());
  auto store = Store();
  // Level, difficulty and choice in this order: level 12 at difficulty 1 with saving becomes
  // "12,1,2".
  CClientSendMessage::SaveRoleSignStrValue("LevelCheckState", std::to_string(store->InstEnterId()) + "," +
                                                                  std::to_string(store->LevelDif()) + "," +
                                                                  std::to_string(battle->offerOrHelp));
}

// Keys get past what keeps clicks away meanwhile. The hero may have run on before the answer comes, which closes the
// screen: he gets his reward all the same.
void SacrificeSaviorScreen::Choose(int32 choice) {
  if (!mPanelRoot->ActiveInHierarchy()) return;  // the menu lies over it
  // While an answer is still awaited, another press is dropped, so one choice doesn't send two
  // requests.
  if (UINetWaitting::HasResponse(Proto::CS::CT_Instance, Proto::CS::CC_SacrificialRes)) return;
  Ask(choice, {BattleSceneManager::Instance(), [](const CNetRecvMsg& msg) {
                 // Closes first, because Reward then brings the combat panel back.
                 GameUIRoots::Close<SacrificeSaviorScreen>();
                 Reward(msg);
               }});
}

// It has closed before its answer comes.
void SacrificeSaviorScreen::AutiFight() {
  SceneDropingManager::Instance()->dropFromBoss = true;
  OnClose();
  auto battle = BattleSceneManager::Instance();
  // The range gives 0 or 1, so both choices are equally likely. The lambda captures the manager
  // and not the screen, which has closed before the delay is over.
  battle->Invoke([battle] { Ask(Random::Range(0, 2) == 1 ? kSavior : kSacrifice, {battle, Reward}); }, kRobotThinks);
}

SCREEN(SacrificeSaviorScreen);
