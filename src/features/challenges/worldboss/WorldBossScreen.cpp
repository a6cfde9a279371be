/*
 * Presents the boss before the fight, with its resistance, rewards and opening hours, and lets the
 * player ask to join. The start button only sends a request; OnEnter then closes the screen and
 * hands over to WorldBossManager::EnterWorld.
 */
#include "features/challenges/worldboss/WorldBossScreen.h"

#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "cs/cs_world_boss.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_worldboss_activity.pb.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "features/challenges/worldboss/WorldBossScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/WorldBoss.h"

void WorldBossScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBack, On<&WorldBossScreen::OnClose>(this));
  BindClick(control->btnStart, On<&WorldBossScreen::OnClickStart>(this));
  UpdateItemInfo();
}

void WorldBossScreen::UpdateItemInfo() {
  static const Map<int32, std::string> kResistances = {
      {1, "冰属性抗性"}, {2, "火属性抗性"}, {3, "毒属性抗性"}, {4, "电属性抗性"}};
  auto info = Store()->WorldBossInfo;
  auto row = info ? DataManager::Instance()->GetWorldBossActivityByID(info->id()) : nullptr;
  if (!row) return;
  // The type comes first, then the percentage: "2;30" gives the text for type 2 and "30%". Without
  // a second part the number stays blank.
  const auto resistance = Split(row->def_attr_change(), ';');
  control->lbProperty->SetText(GetUIText(kResistances.Or(Ex::ParseInt(resistance[0]))));
  control->lbPropertyNumber->SetText(resistance.size() > 1 ? resistance[1] + "%" : "");
  control->lbName->SetText(row->boss_name());
  control->lbBossName->SetText(row->boss_name());
  // While the event is open the server's level counts, otherwise the one in the table.
  control->lbLevel->SetText("LV" + std::to_string(info->is_open() ? info->boss_level() : row->boss_level()));
  control->lbBossSayText->SetText(row->boss_desc());
  // Old icons go first, or a second call would list the rewards twice.
  TransformExtension::DestroyAllChild(control->rewardGrid->object);
  // Empty parts, such as the one after a closing semicolon, and items with id 0 are skipped.
  for (auto& reward : Split(row->drop_icon(), ';'))
    if (const int32 item = reward.empty() ? 0 : Ex::ParseInt(reward))
      ItemShowCompent::CopyItemShowCompent(item, 1, control->rewardGrid->object);
  control->rewardGrid->RepositionLater();
  control->lbActivityTime->SetText(GetOpenTime(row->open_time(), row->duration()));
}

std::string WorldBossScreen::GetOpenTime(const std::string& openTime, int32 minutes) {
  const auto parts = Split(openTime, ':');
  if (parts.size() < 2) return "";
  // Counted from today's midnight, so an end on the next day shows as a plain time: "23:30" with
  // 60 minutes gives "23:30:00 - 00:30:00".
  const DateTime start =
      TimeUtil::GetDate().Date().AddSeconds(Ex::ParseInt(parts[0]) * 3600 + Ex::ParseInt(parts[1]) * 60);
  return start.Format("HH:mm") + ":00 - " + start.AddSeconds(minutes * 60).Format("HH:mm") + ":00";
}

void WorldBossScreen::OnClickStart() { CClientSendMessage::SendWorldBossEnterReq(); }

void WorldBossScreen::OnEnter() {
  OnClose();
  WorldBossManager::EnterWorld();
}

SCREEN(WorldBossScreen);
