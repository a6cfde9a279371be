// When the hero has died.
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/WaysOn.h"
#include "battle/skill/EnduranceTimer.h"
#include "data/data_death_tips.pb.h"
#include "features/quests/AddupTaskManager.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "features/trial/TTOBManager.h"
#include "player/LedHero.h"
#include "ui/Pictures.h"
#include "ui/fight/Parts.h"
#include "ui/widgets/LanguageSwitches.h"

using namespace fight;

// Leads the hero from death either back into the fight or out of it. OnHeroDie keeps the callback
// and shows the tip, then OnClickReborn or OnClickRebornQuit clears dies_ and hides it. Reviving
// doesn't touch quitCallback, so it stays until the next death overwrites it. The other two
// methods only show what goes with a death: a picture, or words for a player whose side fights on.
void FightUICommonPanel::OnHeroDie(Action<> callback) {
  quitCallback = callback;
  dies_ = true;
  TimerBehaviour::isPause = EnduranceTimer::isPause = false;  // timers run on
  control->goRebornTip->SetActive(true);
}

// The hold on the hero lasts as long as this coroutine's frame, here three seconds; it has no
// other work.
static Routine StandUp() {
  const Held<LeadHero> joystick(true);
  AWAIT(Seconds(3));
}

void FightUICommonPanel::OnClickReborn() {
  dies_ = false;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBSImmediately, 0, Hero());
  Hero()->ResetEntity();
  control->goRebornTip->SetActive(false);
  OnMsg_ShowNormalBattleUI();
  StartRoutine(StandUp());
  Hero()->SetIsFighting(true);
}

void FightUICommonPanel::OnClickRebornQuit() {
  dies_ = false;
  control->goRebornTip->SetActive(false);
  // The callback is taken out of the member before it runs, so a second click can't run it again.
  // Only without one does the panel close itself and go to the city.
  if (auto quit = std::exchange(quitCallback, nullptr)) return quit();
  OnClose();
  GameAppStateManager::GoToCity();
}

void FightUICommonPanel::ShowDeathTips(Ptr<Data::DeathTips> deathTips) {
  if (!deathTips) return control->goDeathTips->SetActive(true);
  AddupTaskManager::Instance()->Record(AddupTaskType::EVALUATE, deathTips->id(), false);
  // The tip turns visible in the callback, not before.
  CommonUtil::PictureSwitch(control->sp2dDeathTip, deathTips->tips_text(), Action<>(control, [c = control] {
                              c->sp2dBgBlood->color = c->sp2dDeathTip->color = Color::white;
                              c->goDeathTips->SetActive(true);
                            }));
}

// On floors and in trials his friend fights on; nests say so beside the view.
void FightUICommonPanel::ShowInstanceRankMainPlayerDeadTips() {
  auto room = MultiplayManager::Instance()->RoomProperty;
  const auto mode = static_cast<MultiplayerType>(room ? room->BattleMode : 0);
  const bool goesOn = mode == MultiplayerType::InstanceRank || mode == MultiplayerType::BossRush;
  const bool watches = AppGlobal::isInPvp && goesOn && Hero()->roleInfo->IsDie;
  auto words = control->lbInstanceRankPlayerDeadTips;
  words->SetActive(watches && !IsStoryWon());  // then there is time for its treasure
  if (!watches) return;
  Show(control->tHpFlashing, false);
  // The first match wins: an intruder gets his own words even when the trial's doors are open.
  words->Get<SetLabelLanguage>()->SetKey(Heroes::DisturbsOthers()                ? "uiFightIntruderFallen"
                                         : TTOBManager::Instance()->areDoorsOpen ? "uiTrialFallen"
                                                                                 : "uiFightFallen");
}
