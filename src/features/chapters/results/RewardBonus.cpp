/*
 * Plays the last steps of the reward page. ShowSaHelpNumChange starts one CountUp per coin cell,
 * and each of them replays how the camp and then the guild changed the amount. ShowRewardItemTrea
 * waits for its step, then sends treasures one after another through ResultEffect, which adds a
 * cell to the list when its flight ends. The routines report to the page's flow with
 * ShowWinFlowNext, and the flow's skip flags cut their waits short.
 */
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_camp_addtion.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tween.h"
#include "features/chapters/results/RewardList.h"
#include "features/guild/GuildData.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "ui/DropItemInfo.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

constexpr float kFlight = 0.4f, kBetweenFlights = 0.2f;  // s
constexpr float kReading = 1.6f;                         // how long a number stands
const Color kMore{0x21 / 255.0f, 0x8d / 255.0f, 0xe8 / 255.0f, 1},
    kLess{0xe8 / 255.0f, 0x2f / 255.0f, 0x21 / 255.0f, 1};

}  // namespace

// ---- Coins of sacrifices and rescues: what the camp makes of them, and then the guild

Routine InstanceRewardPanel::ShowSaHelpNumChange(float delay) {
  auto data = DataManager::Instance();
  auto store = Store();
  auto bonus = data->GetCampAddtionBycampid(store->RoleBaseInfo->camp());
  if (!bonus) {
    SetFlowStepSkip(FlowSetpType::SaHelp, true);
    ShowWinFlowNext(1);
    co_return;
  }
  // A percentage. Without the setting it is 0, which CountUp takes as a factor of 1 rather than
  // dividing by it.
  const float guild = Ex::ParseFloat(data->GetGlobalValue(GlobalType::GuildSaHelpAddtion, "0"));
  const bool noGuild = !store->GuildNetInfo()->BeInGuild();
  // A cell that isn't there still reports its step, since the flow counts on one report from each
  // of the two.
  for (auto& [cell, addition] :
       {std::pair(dropItemInfoSa_, bonus->sacrifice_addtion()), std::pair(dropItemInfoHelp_, bonus->redeem_addtion())})
    if (cell)
      StartRoutine(CountUp(cell, addition, noGuild, guild, delay));
    else
      ShowWinFlowNext(1);
}

// Works backwards from the final amount, as itemCount already holds both bonuses. With 180
// received, a camp at 120 and a guild at 150, it starts at 180 * 100 / 120 / 1.5 = 100, goes to
// 120 and ends at 180. Without a guild the second number is already the received one.
Routine InstanceRewardPanel::CountUp(Handle<DropItemInfo> cell, int32 addition, bool noGuild, float guildAddition,
                                     float delay) {
  const int32 received = cell->itemCount;
  const float factor = noGuild || guildAddition <= 0 ? 1 : guildAddition / 100;
  float shown = addition > 0 ? std::round(static_cast<float>(received) * 100 / static_cast<float>(addition) / factor)
                             : static_cast<float>(received);
  auto write = [&] { SetTxt(cell->itemNum, "x" + std::to_string(ToInt(shown))); };
  write();

  // Stands there, or goes on to another number within its first second. A click ends it.
  float from = shown, to = shown;
  // A skip empties the waits but still runs through the stages, so a click also ends on the
  // received amount.
  for (int32 stage = 0; stage < 3; stage++) {
    const float seconds = stage == 0 ? delay : kReading;
    for (float time = 0; time < seconds && !IsFlowStepSkip(FlowSetpType::SaHelp); time += Time::deltaTime) {
      shown = Maths::Lerp(from, to, std::min(time, 1.0f));
      write();
      AWAIT(NextFrame());
      // The cell can vanish during the frame, and the flow must go on without it.
      if (!cell) co_return ShowWinFlowNext(1);
    }
    shown = from = to;
    write();
    if (stage == 2 || (stage == 1 && noGuild)) break;
    const bool isCamp = stage == 0;
    const float share = (isCamp ? static_cast<float>(addition) : guildAddition) / 100;
    SetTxt(cell->tip, GetUIText(isCamp ? "UIItemBG_CampReward" : "UIItemBG_TeamReward") + ToText(share));
    if (cell->tip)
      cell->tip->color = !isCamp          ? DataManager::Instance()->GetColorByItemQuality(ItemOREquipQuality(5))
                         : addition < 100 ? kLess
                                          : kMore;
    ::Show(cell->tip, share != 1);
    if (isCamp && share != 1) SoundManager::PlayUISound(UISoundID::LevelRewardNumberChange);
    // The last target is the received amount itself, so rounding on the way can't falsify the end.
    to = isCamp && !noGuild ? std::trunc(from / 100 * static_cast<float>(addition)) : static_cast<float>(received);
  }
  SoundManager::StopUISound(UISoundID::LevelRewardNumberChange);
  ShowWinFlowNext(1);
}

// ---- Treasures fly out of their counter into the list

Routine InstanceRewardPanel::ShowRewardItemTrea(Rewards treasures, Shared<News> news, Handle<Grid> grid,
                                                Handle<FightUICommonPanel> panel) {
  // Earlier steps of the flow must be through before the first treasure flies.
  do AWAIT(NextFrame());
  while (flowStep_ < 10);
  std::vector<std::function<void(Handle<Grid>)>> cells;
  for (auto& treasure : treasures) EachCell(treasure, *news, [&](auto add) { cells.push_back(add); });
  for (auto& add : cells) {
    ResultEffect(panel, grid, {this, [=, this] {
                                 add(grid);
                                 ArrangeDrops(grid, dropScrollView);
                               }});
    AWAIT(Seconds(kBetweenFlights));
  }
  // Counts treasures, not cells: three give 0.2 * 3 + 1.2 = 1.8 s. A skip shortens this rest, not
  // the launches before it.
  const float rest = kBetweenFlights * static_cast<float>(treasures.size()) + 1.2f;
  for (float time = 0; time < rest && !IsFlowStepSkip(FlowSetpType::ExReward); time += Time::deltaTime)
    AWAIT(NextFrame());
  ShowWinFlowNext(1);
}

void InstanceRewardPanel::ResultEffect(Handle<FightUICommonPanel> panel, Handle<Grid> grid, Action<> done) {
  if (!panel || !panel->BoxNumEffectFly || !treasureObj) return;
  auto effect = panel->BoxNumEffectFly->Copy(dropPanel->object);
  effect->SetPosition(treasureObj->object->Position());
  effect->SetActive(true);
  SoundManager::PlayUISound(UISoundID::LevelRewardFlyEff);
  SetTxt(treasureObjNum, 0);
  if (slider) slider->fillAmount = 0;
  // Adds up local positions to aim at the first cell, or at the grid's origin while the list is
  // empty.
  Vector3 target = grid->object->localPosition + dropScrollView->object->localPosition;
  if (grid->object->ChildCount() > 0) target += grid->object->Child(0)->localPosition;
  PositionTween::Begin(effect, kFlight, target)->onFinished.Add({this, [effect, done] {
                                                                   Destroy(effect);
                                                                   done();
                                                                 }});
}
