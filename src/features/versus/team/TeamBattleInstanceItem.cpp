/*
 * Fills one card of the instance list from the server's record and keeps a countdown running on
 * it. Init stores the record, draws the card and starts the clock; OnEnable starts the clock again
 * from the stored record. A click hands that record to TeamBattleSelectInstanceScreen.
 */
#include "features/versus/team/TeamBattleInstanceItem.h"

#include "core/ExUIEvent.h"
#include "cs/cs_team_battle.pb.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/versus/team/TeamBattleSelectInstanceScreen.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void TeamBattleInstanceItem::Fields(FieldList& f) {
  // data and timeCoro are left out of this list, as Init and OnEnable set them.
  f("goInstanceInfo", goInstanceInfo)("goLockInstance", goLockInstance)("lbInstanceTypeName", lbInstanceTypeName);
  f("lbInstanceTime", lbInstanceTime)("lbInstanceTimeDesc", lbInstanceTimeDesc)("bossDraw", bossDraw);
  f("bossName", bossName)("rewardGrid", rewardGrid)("btnSelectInstance", btnSelectInstance);
}

void TeamBattleInstanceItem::Init(Shared<Proto::CS::TeamBattleInstanceInfo> info) {
  constexpr size_t kMostRewards = 3;
  data = info;
  // If the time can't be parsed, both time labels are hidden and no clock is started.
  const auto until = DateTime::Parse(info->instance_time());
  Show(goLockInstance, !info->is_open());
  Show(lbInstanceTimeDesc, until.has_value());
  Show(lbInstanceTime, until.has_value());
  // The same moment means the end for an open instance and the start for a locked one, so only the
  // caption differs.
  lbInstanceTimeDesc->SetText(GetUIText(info->is_open() ? "uiRemainngTime" : "uiStartTime"));
  lbInstanceTypeName->SetText(TeamBattleTexts::InstanceName(info->instance_type()));
  bossName->SetText(TeamBattleTexts::BossName(info->boss_level_id()));
  if (auto picture = TeamBattleTexts::BossPicture(info->boss_level_id()); !picture.empty())
    CommonUtil::LoadSprite(picture, bossDraw);
  ItemShowCompent::ShowItemsGain(rewardGrid, TeamBattleTexts::DropPreview(info->instance_type(), kMostRewards), 0.78f);
  // A card can be filled again. Without this the old clock would go on writing its own time into
  // the label.
  if (timeCoro) StopRoutine(timeCoro);
  if (until) timeCoro = StartRoutine(InstanceTimeShow(*until));
  BindClick(btnSelectInstance, On<&TeamBattleInstanceItem::OnClickInstanceSelect>(this));
}

Routine TeamBattleInstanceItem::InstanceTimeShow(DateTime until) {
  // Ends by itself once TimeLeft has nothing more to give; the label then keeps its last text.
  while (auto left = TeamBattleTexts::TimeLeft(until)) {
    lbInstanceTime->SetText(*left);
    AWAIT(Seconds(1));
  }
}

// Starts the clock again, which stands still while the list is hidden.
void TeamBattleInstanceItem::OnEnable() {
  // A card can be enabled before Init has given it a record.
  if (!data) return;
  if (auto until = DateTime::Parse(data->instance_time())) timeCoro = StartRoutine(InstanceTimeShow(*until));
}

void TeamBattleInstanceItem::OnClickInstanceSelect() {
  Click();
  TeamBattleSelectInstanceScreen::EnterInstance(*data);
}
