/*
 * Shows an instance with its boss and, while it is closed, a lock and a clock that counts down
 * each second. Init fills the entry and starts the clock; OnEnable starts it again when the entry
 * reappears. A click on an open instance is passed to the selection screen, which the entry keeps
 * for that purpose.
 */
#include "features/versus/team/TeamBattleActiveInstItem.h"

#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/data_multiplayer_boss.pb.h"
#include "engine/ui/Widgets.h"
#include "features/versus/team/TeamBattleSelectInstanceScreen.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"

void TeamBattleActiveInstItem::Fields(FieldList& f) {
  f("lbInstanceName", lbInstanceName)("lbBossName", lbBossName)("lbOpenTime", lbOpenTime);
  f("spBossHeadIcon", spBossHeadIcon)("spBossLockMask", spBossLockMask)("Lock", Lock)("Select", Select);
  f("effectRoot", effectRoot)("tweener", tweener, Optional);
}

void TeamBattleActiveInstItem::Init(Shared<Proto::CS::TeamBattleInstanceInfo> instInfo,
                                    Handle<TeamBattleSelectInstanceScreen> screen) {
  instData = instInfo;
  instScreen = screen;
  const bool isOpen = instInfo->is_open();
  lbInstanceName->SetText(TeamBattleTexts::InstanceName(instInfo->instance_type()));
  lbBossName->SetText(TeamBattleTexts::BossName(instInfo->boss_level_id()));
  if (auto boss = DataManager::Instance()->GetMultiplayerBossByLevelId(instInfo->boss_level_id())) {
    const auto picture = Split(boss->boss_profile(), ',');  // atlas and sprite
    // A profile without a comma names no sprite, and the icon is then left unchanged.
    if (picture.size() > 1)
      CommonUtil::LoadSprite("Prefab/UI/$TeamBattle/" + picture[0] + ".prefab", picture[1], spBossHeadIcon);
  }
  Show(spBossLockMask, !isOpen);
  Show(Lock, !isOpen);
  Show(Select, false);
  Show(lbBossName, isOpen);
  Show(lbOpenTime, !isOpen);
  lbOpenTime->SetText(OpenTime());
  // The entry can be filled again with another instance, so the clock of the former one is stopped
  // first.
  if (timeCountCoro) StopRoutine(timeCountCoro);
  if (!isOpen) timeCountCoro = StartRoutine(TimeCount());
  BindClick(object, On<&TeamBattleActiveInstItem::OnClickSelect>(this));
}

// Empty if the time can't be parsed or if TeamBattleTexts gives no time left; both end the
// countdown.
static std::optional<std::string> TimeLeft(const Proto::CS::TeamBattleInstanceInfo& instance) {
  auto until = DateTime::Parse(instance.instance_time());
  return until ? TeamBattleTexts::TimeLeft(*until) : std::nullopt;
}
// Zeros stand in when there is no time left to show.
std::string TeamBattleActiveInstItem::OpenTime() const { return TimeLeft(*instData).value_or("00:00:00"); }

Routine TeamBattleActiveInstItem::TimeCount() {
  // Reads the time left anew each second instead of counting down itself, so a late tick or a
  // pause adds no error.
  while (auto left = TimeLeft(*instData)) {
    lbOpenTime->SetText(*left);
    AWAIT(Seconds(1));
  }
}

// Starts the clock again, which stands still while the list is hidden.
void TeamBattleActiveInstItem::OnEnable() {
  // This can run before Init, when there is no instance yet.
  if (instData && !instData->is_open()) timeCountCoro = StartRoutine(TimeCount());
}

void TeamBattleActiveInstItem::SetSelect(bool isShow) { Show(Select, isShow); }
void TeamBattleActiveInstItem::SetUIEffectPosition(Handle<SceneObject> uiEffect) {
  uiEffect->SetParent(effectRoot, false);
  // Position and scale are reset after the change of parent, so that the effect sits right on this
  // entry's root wherever it was before.
  uiEffect->localPosition = {};
  uiEffect->localScale = Vector3::one;
}

void TeamBattleActiveInstItem::OnClickSelect() {
  // Closed entries can be clicked as well, but get a message instead of being selected.
  if (!instData->is_open()) return Refuse("uiTeamBattleNotStart");
  instScreen->SetSelectActiveInstanceItem(this);
}
