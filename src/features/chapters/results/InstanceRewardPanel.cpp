/*
 * Shows what a level brought and the ways on from it. Show is the entry: a defeat goes straight to
 * the buttons, a win starts ShowWinFlow, which fills the panel and then waits until flowStep_ has
 * reached 20. That number is the state the steps share: ShowWinFlowNext moves it on, and the skip
 * flags make it leap. LayOut picks the middle part by the kind of level, either times and soul
 * cores or the runs and energy left, and runs again when a new day begins.
 */
#include "features/chapters/results/InstanceRewardPanel.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/rows/Levels.h"
#include "engine/ui/EventCamera.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/cloister/EndlessMgr.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/guide/RecommendManager.h"
#include "features/session/MultiplayManager.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/soulcores/SoulCoreResultItem.h"
#include "net/NetDataMgr.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

namespace {

// Local y of dropPanel; it goes up to kHigh when the soul cores are shown.
constexpr float kHigh = 188, kLow = 80;  // of the list of rewards

std::string TimeText(float seconds) { return Ex::FormatMs(ToInt(seconds * 1000), 3); }

// Title and numbers differ in their usual colour, so each passes its own for the case that nothing
// lacks.
void ShowLackOf(bool lacks, Handle<Label> title, Handle<Label> before, Handle<Label> now) {
  ShowLack(title, lacks, ToColor(0x9fb2c0));
  for (auto& number : {before, now}) ShowLack(number, lacks, ToColor(0xf2e8d1));
}

}  // namespace

void InstanceRewardPanel::Awake() {
  BindButtons();
  // The area is Optional in Fields, so a layout may come without it.
  if (btnSkipStepArea) BindClick(btnSkipStepArea, On<&InstanceRewardPanel::OnClickSkipFlow>(this));
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ServerRoleInfoChange,
                                           On<&InstanceRewardPanel::OnPowerChange>(this));
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&InstanceRewardPanel::SetInstanceRankCost>(this));
  MessageDispatcher<DayMsg>::AddListener(DayMsg::NewDay, On<&InstanceRewardPanel::BeginDay>(this));
}

void InstanceRewardPanel::Show(bool win, bool isFirst) {
  flowStep_ = 0;
  // Looked up once and kept. The panel also works without that screen; then there is just no
  // joystick to turn off.
  if (!resultScreen_) resultScreen_ = GameUIRoots::Get<InstanceResultScreen>();
  if (resultScreen_) resultScreen_->EnableJoystick(false);
  object->SetActive(true);
  ::Show(object->Find("title"), win);  // a defeat says so itself
  // LayOut, ShowRuns and ShowWinFlow all read instance_, so it has to be set before any of them
  // runs.
  instance_ = DataManager::Instance()->GetInstById(Store()->InstEnterId(), -1);
  if (win) {
    StartRoutine(ShowWinFlow(isFirst));
    return;
  }
  // A defeat has no steps to wait for, so what belongs to a win is hidden and the buttons come at
  // once.
  for (auto& part : {treasureObj, dropPanel, soulcorePanel, dailyLevelPanel}) ::Show(part, false);
  const int32 type = instance_->chapter_type();
  if (type == IT_COG_Offline || type == IT_COG_Quick) ::Show(COGOffline, false);
  ShowBtn(false, false);
  if (dropItemInfoSa_ || dropItemInfoHelp_) StartRoutine(ShowSaHelpNumChange(0));
}

// ---- The steps after a win: below 10 the coins, below 20 the treasures

InstanceRewardPanel::FlowSetpType InstanceRewardPanel::GetCurrentSetp() const {
  return flowStep_ < 10 ? FlowSetpType::SaHelp : flowStep_ < 20 ? FlowSetpType::ExReward : FlowSetpType::None;
}

// The flags are indexed by the step's value less one. None has no flag and must be sorted out
// before the index is formed.
bool InstanceRewardPanel::IsFlowStepSkip(FlowSetpType step) const {
  return step != FlowSetpType::None && flowStepSkip_[static_cast<size_t>(step) - 1];
}
void InstanceRewardPanel::SetFlowStepSkip(FlowSetpType step, bool skip) {
  if (step != FlowSetpType::None) flowStepSkip_[static_cast<size_t>(step) - 1] = skip;
}

// Leaps over the unused numbers of a step: from 0 the first call with 1 gives 1, the second gives
// 2 and so 10; from there 11 becomes 20. The coins thus take two calls and the treasures one.
void InstanceRewardPanel::ShowWinFlowNext(int32 step) {
  flowStep_ += step;
  if (flowStep_ >= 2 && flowStep_ <= 9)
    flowStep_ = 10;
  else if (flowStep_ >= 11 && flowStep_ <= 18)
    flowStep_ = 20;
  // The order of the two tests lets one call pass both steps: with both flags set, 1 becomes 10
  // and then 20.
  if (flowStep_ < 10 && IsFlowStepSkip(FlowSetpType::SaHelp)) flowStep_ = 10;
  if (flowStep_ < 20 && IsFlowStepSkip(FlowSetpType::ExReward)) flowStep_ = 20;
}

// Raises just the flags; flowStep_ leaps to 20 with the next call of ShowWinFlowNext.
void InstanceRewardPanel::OnClickSkipFlow() {
  flowStepSkip_.fill(true);
  EventCamera::ShowsOther();  // the ways on come up at once
}

Routine InstanceRewardPanel::ShowWinFlow(bool isFirst) {
  flowStep_ = 0;
  ::Show(btnSkipStepArea, true);
  // Flags left from an earlier win would skip the steps of this one. They are cleared before the
  // skip below is set.
  flowStepSkip_.fill(false);
  ShowDropItem(true);
  LayOut();
  // With no coins to count up, the first step is marked as skipped and the flow moved on by hand:
  // 0 becomes 1 and then 10.
  if (instance_->chapter_type() == IT_GuildPlunder || (!dropItemInfoSa_ && !dropItemInfoHelp_)) {
    SetFlowStepSkip(FlowSetpType::SaHelp, true);
    ShowWinFlowNext(1);
  } else {
    StartRoutine(ShowSaHelpNumChange(1.6f));
  }
  while (flowStep_ < 20) AWAIT(NextFrame());
  // Reached only after both steps are over or skipped, so the ways on can't cut them short.
  ShowBtn(true, isFirst);
  ::Show(btnSkipStepArea, false);
}

// ---- The middle of the panel

void InstanceRewardPanel::LayOut() {
  auto store = Store();
  const int32 type = instance_->chapter_type();
  // Asked first: a level of a chapter activity keeps the usual layout, whatever its chapter_type
  // says.
  if (IsChapterActivity(*instance_)) {
    ShowUsualLayout();
  } else if (IsDailyLevel(type)) {
    ShowRuns(store->GetDailyLevelCanEnter(InstanceType(type)),
             Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::PowerLimit, "0")));
  } else if (type == IT_EndlessCloister) {
    ShowRuns(EndlessCloisterScreen::RunsLeft(), store->EndLessMaxTimes());
    // The cloister keeps its own time in seconds, while FormatMs wants milliseconds: 83.5 becomes
    // 83500. The line for the boss is emptied, as it may still hold an older text.
    lbuserTime->SetText(GetUIText("uiFightTime", {Ex::FormatMs(ToInt(EndlessMgr::passTime * 1000), 3)}));
    SetTxt(lbBossTime, "");
  } else {
    ShowUsualLayout();
  }
  // Comes last because it overrides what the usual layout has just written: the time is that of
  // the stored result, already in milliseconds, or 0 if there is none.
  if (type != IT_COG_Quick) return;
  ::Show(COGOffline, true);
  ::Show(dailyLevelPanel, false);
  lbuserTime->SetText(Ex::FormatMs(store->COGOfflineResultReward ? store->COGOfflineResultReward->pass_time() : 0, 3));
}

// Modes with so many runs a day: how many there were and are, and the same of the energy.
void InstanceRewardPanel::ShowRuns(int32 remaining, int32 most) {
  ::Show(soulcorePanel, false);
  ::Show(dailyLevelPanel, true);
  dropPanel->object->localPosition = {0, kLow, 0};  // messages, like that of a new rank, lie above
  // This run is added back, but never above the most there can be: 2 left of 3 gives 3 before, and
  // 3 left of 3 gives 3 as well. A negative number is shown as it is.
  SetTxt(lbDailyLevelNumBefore, remaining < 0 ? remaining : std::min(remaining + 1, most));
  SetTxt(lbDailyLevelNum, remaining);
  hasRunsLeft_ = remaining > 0;
  ShowLackOf(!hasRunsLeft_, lbDailyLevelNumTitle, lbDailyLevelNumBefore, lbDailyLevelNum);

  const int32 cost = instance_->power(), energy = Store()->GetRoleEnergyCurrent();
  for (auto& part : {lbPowerTitle, lbPowerBefore, lbPower}) ::Show(part, cost >= 1);
  // A level that costs nothing has its three energy labels hidden, so their texts needn't be set.
  if (cost < 1) return;
  const int32 limit = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::PowerLimit, "0"));
  // The cost is added back up to the limit: with a limit of 100 and a cost of 10, 40 left gives 50
  // before, but 95 left gives 100. The inner max keeps the number before from falling below the
  // present one.
  SetTxt(lbPowerBefore, std::min(energy + cost, std::max(limit, energy)));
  SetTxt(lbPower, energy);
  ShowLackOf(energy < cost, lbPowerTitle, lbPowerBefore, lbPower);
}

// What the old day had used up can be had again, and this fight has taken nothing from the new one.
void InstanceRewardPanel::BeginDay() {
  // Only the layout with runs depends on the day; with any other there is nothing to renew.
  if (!dailyLevelPanel->object->ActiveInHierarchy()) return;
  // Has to come first, since it writes both numbers of each pair; the next lines then set the one
  // before equal to the present one.
  LayOut();
  lbDailyLevelNumBefore->SetText(lbDailyLevelNum->Text());
  lbPowerBefore->SetText(lbPower->Text());
  // If the steps of a win are still running, the buttons aren't up yet and ShowWinFlow will bring
  // them itself.
  if (btnsGrid->object->ActiveSelf()) ShowBtn(isWin_, false);
}

void InstanceRewardPanel::ShowUsualLayout() {
  const bool isGuest = NetworkInstanceRankClient::isFloorGuest;
  const float time = GameUIRoots::Instance->playtime;
  SetTxt(lbuserTime, isGuest ? "" : GetUIText("uiFightTime", {TimeText(time)}));
  const float bossTime = std::min(BattleLogicManager::Instance()->BossFightTime(), time);  // he may wait for the start
  // With 95 seconds in all and 40 for the boss the line is shown; with 94.5 it is hidden, as less
  // than a second lies between the two.
  SetTxt(lbBossTime, isGuest ? "" : GetUIText("uiBossFightTime", {TimeText(bossTime)}));
  ::Show(lbBossTime, bossTime > 0 && time - bossTime >= 1);  // a god's fight is all his
  ::Show(dailyLevelPanel, false);
  // Soul cores are shown for general levels only, and only if the hero wears some; the list of
  // rewards then moves from 80 up to 188 to make room.
  const bool hasCores = instance_->chapter_type() == IT_General && !Store()->SoulCoresOnSkills().empty();
  ::Show(soulcorePanel, hasCores);
  dropPanel->object->localPosition = {0, hasCores ? kHigh : kLow, 0};
  if (hasCores) ShowSoulCores();
  const bool isGearLent = instance_->chapter_type() == IT_COG_Quick;  // his own wouldn't have helped
  ::Show(object->Find("better"), !isGearLent && RecommendManager::Instance()->HasBetter());
}

// A part marked Optional may be absent from a layout, so code that uses one directly has to test
// it first, as Awake does with btnSkipStepArea.
void InstanceRewardPanel::Fields(FieldList& f) {
  f("btnsGrid", btnsGrid)("btnMainCity", btnMainCity)("btnBackWorld", btnBackWorld)("btnReStart", btnReStart);
  f("btnNextLevel", btnNextLevel)("btnBossReStart", btnBossReStart)("btnDailyLevel", btnDailyLevel);
  f("btnBackGuildCamp", btnBackGuildCamp, Optional)("btnRePlunder", btnRePlunder, Optional);
  f("btnNextRank", btnNextRank, Optional)("lbReStart", lbReStart)("lbNextLevel", lbNextLevel);
  f("lbNextRank", lbNextRank, Optional)("nextRankCostLabel", nextRankCostLabel, Optional);
  f("nextRankCostItem", nextRankCostItem, Optional)("curPower", curPower)("curPowerText", curPowerText);
  f("curPowerBoss", curPowerBoss, Optional)("curPowerTextBoss", curPowerTextBoss, Optional)("dropPanel", dropPanel);
  f("btnSkipStepArea", btnSkipStepArea, Optional)("soulcorePanel", soulcorePanel)("dailyLevelPanel", dailyLevelPanel);
  f("COGOffline", COGOffline, Optional)("treasureObj", treasureObj, Optional)("dropScrollView", dropScrollView);
  f("dropItemGrids", dropItemGrids, 2)("soulcoreGrids", soulcoreGrids, 2)("dropItemPrefab", dropItemPrefab);
  f("soulcorePrefab", soulcorePrefab)("lbDailyLevelNumBefore", lbDailyLevelNumBefore);
  f("lbDailyLevelNum", lbDailyLevelNum)("lbDailyLevelNumTitle", lbDailyLevelNumTitle)("lbPowerBefore", lbPowerBefore);
  f("lbPower", lbPower)("lbPowerTitle", lbPowerTitle)("lbuserTime", lbuserTime)("lbBossTime", lbBossTime, Optional);
  f("treasureObjNum", treasureObjNum, Optional)("slider", slider, Optional);
}
