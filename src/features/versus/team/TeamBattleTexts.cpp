/*
 * Looks up what the screens of team battles say about an instance, from the data tables, the
 * language texts and the store. The functions keep nothing between calls. Where a table has no row
 * they return something empty instead of failing, which callers can test for.
 */
#include "features/versus/team/TeamBattleTexts.h"

#include "core/TimeUtil.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_multiplayer_boss.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"

static Ptr<DataManager> Tables() { return DataManager::Instance(); }

// The number alone decides: 499 still belongs to the season's activity, 500 is the first of the
// story.
TeamBattleInstType TeamBattleTexts::KindOf(int32 instanceType) {
  constexpr int32 kFirstPlot = 500;
  return instanceType < kFirstPlot ? TeamBattleInstType::Activity : TeamBattleInstType::Plot;
}
std::string TeamBattleTexts::InstanceName(int32 instanceType) {
  // The text's key is built from the number, so type 501 needs an entry
  // "uiTeamBattleInstanceName501" in the language data.
  return GetUIText("uiTeamBattleInstanceName" + std::to_string(instanceType));
}
std::string TeamBattleTexts::BossPicture(int32 bossLevelId) {
  auto row = Tables()->GetInstById(bossLevelId, -1);
  return row ? "Prefab/UI/$LevelAndMap/$LevelPic/" + row->lv_bosspic() : "";
}
std::string TeamBattleTexts::BossName(int32 bossLevelId) {
  auto row = Tables()->GetMultiplayerBossByLevelId(bossLevelId);
  return row ? GetUIText(row->bossname()) : "";
}
std::vector<ItemShowVo> TeamBattleTexts::DropPreview(int32 instanceType, size_t most) {
  auto row = Tables()->GetMultiplayNestByMaxDiff(instanceType, Store()->DifficultyMode());
  if (!row) return {};
  auto drops = CommonUtil::GetItemShowVoListByRewardData(row->drop_preview());
  // Only ever shortens: five drops with a limit of 3 become the first three, while two stay two.
  if (drops.size() > most) drops.resize(most);
  return drops;
}

std::optional<std::string> TeamBattleTexts::TimeLeft(DateTime until) {
  // Ticks become whole seconds, so less than one second left already counts as over. An int32
  // holds about 68 years of seconds; dates further off than that don't fit.
  const auto seconds = static_cast<int32>((until - TimeUtil::GetDate()) / DateTime::kTicksPerSecond);
  if (seconds <= 0) return std::nullopt;
  // Days appear only from a full day on; one second less still gets the format without them.
  return seconds < TimeUtil::SecondPerDay ? Ex::FormatTimeStr(seconds) : Ex::FormatTimeStr2WithDays(seconds);
}
