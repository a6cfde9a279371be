/*
 * Carries a level from its end to the rewards or the defeat. Loading the screen hides its views
 * and asks the server to leave the level; the answer comes back through OnInstanceLeaveRes or
 * OnInstanceLeaveFaild. After a win the drops are picked first, then ShowBanner shows the success
 * for some seconds and hands over to the reward panel. After a defeat the advice and the panel's
 * buttons come up at once. The reply is kept in mLeaveRes, which guide events, tasks and the
 * banner read.
 */
#include "features/chapters/results/InstanceResultScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_chapter_activity_cfg.pb.h"
#include "data/data_effectCfg.pb.h"
#include "data/data_instance.pb.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/results/InstanceResultScreenControl.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/rooms/GameNetPortal.h"
#include "fx/EffectManager.h"
#include "fx/EffectPathConst.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "player/MotionState.h"
#include "story/PlotManager.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

class FightUICommonPanel;
class SacrificeSaviorScreen;

namespace {

// Level ids, compared with leave_instance_id of the reply.
constexpr int32 kEndsWithMovie = 1050, kFirstAddupBoss = 1030;
constexpr int32 kLevelUpEffect = 14021;
constexpr GuideStartType kPassLevel3Star{18}, kNotPassLevel3Star{19}, kInstanceFinishSuccessed{24},
    kInstanceFinishFailed{26};
const Color kEnergyEnough{0.792f, 0.792f, 0.792f, 1}, kEnergyLack{0.835f, 0.235f, 0.235f, 1};

// By the id of the level that was left. Level 1030 counts here as WIN_BOSS6 and once more in
// RecordTasks for AddupTaskManager.
const Map<int32, DailyTaskType> kDailyTasks = {
    {1015, DailyTaskType::WIN_BOSS1}, {1021, DailyTaskType::WIN_BOSS2}, {1020, DailyTaskType::WIN_BOSS3},
    {1032, DailyTaskType::WIN_BOSS4}, {1035, DailyTaskType::WIN_BOSS5}, {1030, DailyTaskType::WIN_BOSS6},
    {1043, DailyTaskType::WIN_BOSS7}, {1040, DailyTaskType::WIN_BOSS8}, {1050, DailyTaskType::WIN_BOSS9},
};

}  // namespace

void InstanceSuccessResult::Show(Shared<InstanceLeaveRes> reply) {
  mLeaveRes = reply;
  object->SetActive(true);
}

// ---- Opening and closing

void InstanceResultScreen::Show() {
  if (AppGlobal::IsWaitHelp) GameNetPortal::Instance()->StopConnection(false);
  GameUIRoots::Open<InstanceResultScreen>();
}

void InstanceResultScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  waits_ = true;
  EnableJoystick(true);
  BattleSceneManager::Instance()->OnResultShown();
  for (Handle<Component> view : std::initializer_list<Handle<Component>>{
           control->successResultControl, control->failedResultControl, control->rewardPanel})
    view->object->SetActive(false);  // until the server has answered
  // Sits on the same object as successResultControl and has to exist before
  // Msg_ChapterActivityOpen is heard, because OnActivity writes into it.
  mSuccessResult = control->successResultControl->object->Add<InstanceSuccessResult>();
  Listen(MsgConst::Msg_ServerRoleLevelUp, On<&InstanceResultScreen::OnRoleLevelUp>(this));
  Listen(MsgConst::Msg_ChapterActivityOpen, On<&InstanceResultScreen::OnActivity>(this));
  // A plot that is still running is ended before the server is asked, so that it doesn't go on
  // beside the result.
  if (PlotManager::IsPlotting) PlotManager::EndPlot(PlotType::PlotBase);
  Report();
  Listen(MsgConst::Msg_GoMainCity, On<&InstanceResultScreen::Report>(this));  // logged in again after a lost link
  BlankWhitePanel::FadeOut(nullptr);
  GameUIRoots::Close<SacrificeSaviorScreen>();
}

// Runs once on loading and again with each Msg_GoMainCity. The flag keeps a new login from asking
// again after the answer.
void InstanceResultScreen::Report() {
  if (!isAnswered) CClientSendMessage::SendInstanceLeave(Store()->InstEnterId());
}

// The id is kept even when there is no row for it; only the tip is left out then.
void InstanceResultScreen::OnActivity(const Message<MsgConst>& message) {
  mSuccessResult->ActivityOpenId = *message.data.As<int32>();
  if (auto row = DataManager::Instance()->GetChapterAcitivityCfg(mSuccessResult->ActivityOpenId)) Tip(row->opendesc());
}

// These screens are opened apart from this one and wouldn't go with it, and the sound could
// outlast it.
void InstanceResultScreen::OnClose() {
  ScreenBase::OnClose();
  GameUIRoots::Close<SacrificeSaviorScreen>();
  GameUIRoots::Close<PickDropItemPanel>();
  GameUIRoots::Close<FightUICommonPanel>();
  SoundManager::StopUISound(UISoundID::LevelRewardNumberChange, false);
}

void InstanceResultScreen::ShowNetWaitingMask(bool show) { control->goNetWaitingMask->SetActive(show); }

// ---- The level was passed

void InstanceResultScreen::OnInstanceLeaveRes(Shared<InstanceLeaveRes> reply) {
  // Kept before anything else, since TellGuide, RecordTasks and later Banner read the member and
  // not the parameter.
  mLeaveRes = reply;
  ShowNetWaitingMask(false);
  auto store = Store();
  // The prologue in the first world has no result at all: no guide event, no drops and no task,
  // just the way to the city.
  if (store->InstEnterId() == kPrologue && store->LevelDif() == 1) return BackToCity();
  // Without a star the level doesn't count as passed, and nothing below may run.
  if (reply->pass_star() < 1) return;
  TellGuide();
  // The first win of this level leaves the stage to the movie. Drops and banner are skipped, and
  // the end of the movie leads to the city; a later win takes the usual way.
  if (reply->leave_instance_id() == kEndsWithMovie && reply->is_first()) {
    Listen(MsgConst::Msg_PlayMovieFinish, On<&InstanceResultScreen::BackToCity>(this));
  } else {
    RoleLevelUpScreen::ShowAfterFight(mPanelRoot, reply->exp());
    mSuccessResult->Show(reply);
    control->StartRoutine(PickDrops(reply));
  }
  // Stands after both branches, so the win that ends with the movie counts for the tasks too.
  RecordTasks();
}

// The event about the stars goes out after each win, the others after the first one only.
void InstanceResultScreen::TellGuide() {
  auto store = Store();
  const int32 level = store->InstEnterId(), difficulty = store->LevelDif();
  const bool hasAllStars = mLeaveRes->pass_star() >= 3;
  store->TriggerGuideEvent(hasAllStars ? kPassLevel3Star : kNotPassLevel3Star, std::to_string(level));
  if (!mLeaveRes->is_first()) return;
  // Ranked runs don't raise the event for a finished level; OnInstanceLeaveFaild makes the same
  // exception.
  if (!BattleSceneManager::Instance()->instanceRank)
    store->TriggerGuideEvent(kInstanceFinishSuccessed, std::to_string(level) + "," + std::to_string(difficulty));
  // The last digit 5 marks the levels reported here, and the tens give the chapter: 1035 % 10 is 5
  // and 1035 % 100 / 10 is 3, which sends "chapter3_completed". Worlds above the first send
  // nothing.
  const int32 left = mLeaveRes->leave_instance_id();
  if (left % 10 == 5 && difficulty == 1)
    store->PlatformSendGameEvent("chapter" + std::to_string(left % 100 / 10) + "_completed", "");
}

void InstanceResultScreen::RecordTasks() {
  auto daily = DailyTaskManager::Instance();
  const int32 left = mLeaveRes->leave_instance_id();
  if (auto* task = kDailyTasks.Find(left)) daily->Record(*task, 1, false);
  if (left == kFirstAddupBoss) AddupTaskManager::Instance()->Record(AddupTaskType::VS_BOSS1, 1, false);
  const auto kind = DataManager::Instance()->GetCurrentInstType();
  if (kind == IT_General) daily->Record(DailyTaskType::LEVEL, 1, false);
  if (kind == IT_EndlessCloister) {
    daily->Record(DailyTaskType::ENDLESS, 1, false);
    EndlessCloisterScreen::ReportTime();
  }
}

// Gives the drops two seconds before the panel for picking them opens. The reply is held by the
// routine itself, so it stays alive through the waits.
Routine InstanceResultScreen::PickDrops(Shared<InstanceLeaveRes> reply) {
  if (auto cloister = GameUIRoots::Get<EndlessCloisterFightScreen>()) cloister->HideFloor();
  auto view = control->successResultControl->object;
  // InstanceSuccessResult::Show has just turned this object on. It must stay dark until
  // ShowBanner, hence the second call after the first wait, in case something has shown it
  // meanwhile.
  view->SetActive(false);
  AWAIT(Seconds(1));
  view->SetActive(false);
  AWAIT(Seconds(1));
  waits_ = false;
  // A panel that is open already takes the reply at once. Otherwise the same function runs as the
  // post action of Open, since Get has nothing to give before that.
  auto show = [reply] { GameUIRoots::Get<PickDropItemPanel>()->Show(reply); };
  if (GameUIRoots::Get<PickDropItemPanel>())
    show();
  else
    GameUIRoots::Open<PickDropItemPanel>({.post = show});
}

void InstanceResultScreen::ShowBanner() { control->StartRoutine(Banner()); }

// The order matters: the message goes out while the success is still on view, then the hero is put
// to rest, and only then the rewards open.
Routine InstanceResultScreen::Banner() {
  ShowSuccessResult(true);
  // Counted from the request for the effect, so a slow load shortens the time it is seen.
  AWAIT(Seconds(4));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Instance_Success_Finish, 0);
  ShowSuccessResult(false);
  AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE);
  // Without a reply the win is treated as a repeated one.
  control->rewardPanel->Show(true, mLeaveRes && mLeaveRes->is_first());
}

// Hiding works at once, showing only when the effect is loaded.
void InstanceResultScreen::ShowSuccessResult(bool show) {
  auto view = control->successResultControl->object;
  if (!show) return view->SetActive(false);
  ResourceManager::Instance()->LoadResource(EffectPathConst::EffSuccessWidget,
                                            {this, [view](Shared<ResLoadParams>, Handle<Object> loaded) {
                                               // If what was loaded is no SceneObject, just the
                                               // effect is missing; view, music and sound follow
                                               // all the same.
                                               if (auto effect = loaded.As<SceneObject>())
                                                 effect->Copy()->SetParent(view, false);
                                               view->SetActive(true);
                                               SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::Reset);
                                               SoundManager::PlayUISound(UISoundID::InstanceSuccessed);
                                             }});
}

void InstanceResultScreen::BackToCity() {
  OnClose();
  GameAppStateManager::GoToCity();
}

// A missing row costs the effect and leaves an entry in the log; the level-up itself doesn't
// depend on it.
void InstanceResultScreen::OnRoleLevelUp() {
  if (auto effect = DataManager::Instance()->GetEffect(kLevelUpEffect))
    EffectManager::Instance()->AttachEffect(AppGlobal::m_MainPlayer->m_EntityGo, effect->path(), 5);
  else
    Logger::Error(LoggerChannel::LOADING_CHANNEL, "There is no effect " + std::to_string(kLevelUpEffect));
}

// ---- It was lost, or is entered again

void InstanceResultScreen::OnInstanceLeaveFaild() {
  // From here on Report sends nothing more, even after a new login.
  isAnswered = true;  // or nobody has answered in time
  ShowNetWaitingMask(false);
  GameUIRoots::Close<PickDropItemPanel>();
  control->failedResultControl->object->SetActive(true);
  SoundManager::PlayUISound(UISoundID::InstanceFailed);

  auto store = Store();
  auto row = DataManager::Instance()->GetInstById(store->InstEnterId(), -1);
  // A level without a row counts as free. With 30 energy and a cost of 12 the text is "30(-12)" in
  // the usual colour; with 10 it is "10(-12)" in the colour for a lack.
  const int32 energy = store->GetRoleEnergyCurrent(), cost = row ? row->power() : 0;
  control->curPower->SetText(std::to_string(energy) + "(-" + std::to_string(cost) + ")");
  control->curPower->color = control->curPowerText->color = energy < cost ? kEnergyLack : kEnergyEnough;

  ShowEndButton();
  if (DataManager::Instance()->GetCurrentInstType() == IT_General && !BattleSceneManager::Instance()->instanceRank)
    store->TriggerGuideEvent(kInstanceFinishFailed, std::to_string(store->InstEnterId()));
}

// Ends the level and shows the panel as for a defeat: no steps, just the buttons.
void InstanceResultScreen::ShowEndButton() {
  BattleSceneManager::Instance()->OnLevelEnd();
  control->rewardPanel->Show(false, false);
}

void InstanceResultScreen::ShowFaildReward() {
  auto defeat = control->failedResultControl;
  // The title must move before its old parent is turned off, or it would vanish with it.
  defeat->titleTrans->SetParent(control->rewardPanel->object);  // the rewards take the place of the advice alone
  defeat->object->SetActive(false);
  control->rewardPanel->ShowDropItem(false);
}

void InstanceResultScreen::OnInstanceEnterRes() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
  GameUIRoots::CloseUIPostAction(On<&InstanceResultScreen::OnClose>(this));
}

SCREEN(InstanceResultScreen);
