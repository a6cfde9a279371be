// Levels that are known well are swept: the hero stays at home.
#include "com/com_instance.pb.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_role_vip.pb.h"
#include "features/chapters/story/StoryLevelLevelInfo.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

static void RefuseSweep(const char* text, int32 vipLevel) { Tip(text, {std::to_string(vipLevel)}); }

// Sends the request when the level, the player's rights and the tickets allow it; a refusal
// returns before anything goes to the server. Tickets are checked last, so a player who lacks both
// the right and the tickets is told of the right.
void StoryLevelLevelInfoPanel::Sweep(int32 count) {
  auto tables = DataManager::Instance();
  auto row = tables->GetInstById(mInstId, 1);
  if (!row) return;
  const auto vip = tables->GetCurrentVipInfo();
  const bool isMany = count > 1;
  if (row->chapter_type() == Proto::CS::IT_General) {
    const int32 manyFrom = tables->GetInstanceMultiSweepOpenLv();  // 0: open to everyone
    if (isMany && manyFrom > 0 && !(vip && vip->instance_multi_sweep()))
      return RefuseSweep("Vip等级{0}开放十连扫荡", manyFrom);
    // A missing record counts as not mastered. Short of three stars, the one-star right is needed,
    // for a single sweep as for many.
    auto record = Store()->GetInstInfo(mInstId, 1);
    const bool isMastered = record && record->pass_star() == Proto::Com::StarThree;
    if (!isMastered && !(vip && vip->instance_sweep_cond_one_star()))
      return RefuseSweep("没有三星通关无法扫荡，Vip等级{0}开放一星扫荡", tables->GetOneStarSweepOpenLv());
  } else if (row->chapter_type() != Proto::CS::IT_Hero) {
    // Other chapter types can't be swept, and nothing is said. Hero levels, below, ask for a right
    // just for several at once.
    return;
  } else if (isMany && !(vip && vip->hero_instance_can_sweep())) {
    return RefuseSweep("Vip等级{0}开放", tables->GetHeroInstanceSweepOpenLv());
  }
  // One ticket per sweep: with count 10 and 9 in the bag it is refused. An id of 0 means that the
  // level costs none.
  const int32 map = row->sweep_cost_itemid();
  if (map && Store()->GetRoleBagItemNumByDataId(map) < count)
    return Refuse("uiCompoundLackMaterial", {tables->GetItemName(map)});
  CClientSendMessage::SendInstanceSweepReq(mInstId, count);
}

void StoryLevelLevelInfoPanel::OnClickReset() {
  const auto vip = DataManager::Instance()->GetCurrentVipInfo();
  if (vip && vip->hero_instance_can_reset())
    CClientSendMessage::SendInstanceResetReq(mInstId);
  else
    RefuseSweep("Vip等级{0}开放", DataManager::Instance()->GetHeroInstanceResetOpenLv());
  Logger::Log(LoggerChannel::NET_CHANNEL, "The entries of a level are to be counted anew:", mInstId);
}

// ---- What it has brought

void StoryLevelLevelInfoPanel::UpdateInfoByInstanceSweepRes(Shared<Proto::CS::InstanceSweepRes> reply) {
  ShowView(Control().goSweep);
  ShowTickets();
  // Must be down before the second routine starts: still up from an earlier sweep, it would end
  // the dots at once. Older routines are stopped so that they can't raise it early or fill the
  // same grid.
  bSweepEnd = false;
  StopAllRoutines();
  StartRoutine(UpdateSweepResult(reply));
  StartRoutine(UpdateSweepResultTip());
}

// Plays the reply back one sweep at a time and adds up the drops, so that an item found twice is
// one icon with the sum. The reply is held by value, so it outlasts the waits. With no sweeps in
// it the loop is skipped, and the division with it.
Routine StoryLevelLevelInfoPanel::UpdateSweepResult(Shared<Proto::CS::InstanceSweepRes> reply) {
  constexpr size_t kInView = 4;
  constexpr float kEach = 0.7f;  // s for one of the sweeps
  Map<int32, int32> found;
  const int32 sweeps = reply->drop_list_size();
  for (int32 i = 0; i < sweeps; i++) {
    for (auto& drop : reply->drop_list(i).drop_list()) found[drop.item_id()] += drop.item_count();
    auto& control = Control();
    TransformExtension::DestroyAllChild(control.gdSweepPrize->object);
    for (auto& [item, count] : found)
      ItemShowCompent::CopyItemShowCompent()->SetItemIcon(item, count, control.gdSweepPrize->object);
    Show(control.spSweepArrow, found.size() > kInView);
    control.gdSweepPrize->Reposition();
    // Multiplied before it is divided, so that the last step lands on the full sum: 100 over 3
    // sweeps shows 33, 66, 100.
    SetTxt(control.lbExp, reply->exp() * (i + 1) / sweeps);
    SetTxt(control.lbGold, reply->gold() * (i + 1) / sweeps);
    AWAIT(Seconds(kEach));
  }
  bSweepEnd = true;
}

Routine StoryLevelLevelInfoPanel::UpdateSweepResultTip() {
  auto showEnd = [this](bool isOver) {
    Show(Control().btnSweepAgain, isOver);
    Show(Control().btnSweepTenAgain, isOver);
    Show(Control().lbSweeping, !isOver);
  };
  showEnd(false);
  // The dots run 1, 2, 3, 1. The flag is looked at every half second, so the buttons may come back
  // a little after the last prize.
  for (size_t dots = 1; !bSweepEnd; dots = dots % 3 + 1) {
    Control().lbSweeping->SetText(GetUIText("UIInstanceSweeping") + std::string(dots, '.'));
    AWAIT(Seconds(0.5f));
  }
  showEnd(true);
}
