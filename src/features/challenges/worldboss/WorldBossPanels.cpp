/*
 * Fills the panels of the boss battle from the store: the damage ranking, the repair countdown,
 * the battery upgrade, the result and the weapon masks. Ranking, upgrade and result just set
 * isRefreshUI when something changes, and their next Update draws once, so several changes within
 * a frame cost one refresh. The repair panel runs a routine instead, which revives the ship
 * through WorldBossManager when its time is up.
 */
#include "features/challenges/worldboss/WorldBossPanels.h"

#include "battle/entity/EntityShipWeapon.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_world_boss.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_diamond.pb.h"
#include "data/data_ship_damage_streng.pb.h"
#include "features/challenges/worldboss/WorldBossFighttingScreen.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "net/NetDataMgr.h"
#include "net/send/WorldBoss.h"

using CommonUtil::Typed;

static std::string Nobody() { return GetUIText("暂无"); }

// ---- Who has done most damage

void WorldBossFighttingTopDPS::Update() {
  // The flag is cleared before drawing, so a request made during the refresh still counts for the
  // next frame.
  if (std::exchange(isRefreshUI, false)) RefreshUI();
}

void WorldBossFighttingTopDPS::RefreshUI() {
  auto control = Get<WorldBossFighttingTopDPSControl>();
  auto store = Store();
  auto write = [](Handle<WorldBossDPSItemControl> row, const std::string& name, const std::string& damage) {
    row->lbName->SetText(name);
    row->lbPoint->SetText(damage);
  };
  // Placeholders go in first, so that no row keeps an old name. With five rows and three ranked
  // players, the last two stay at the placeholder; with no ranking, all five do.
  for (auto& row : control->top5Info) write(row, Nobody(), Nobody());
  write(control->myInfo, store->RoleBaseInfo->name(), Nobody());
  control->myInfo->lbRank->SetText(Nobody());
  auto ranking = store->WorldBossRankInfo;
  if (!ranking) return;
  const size_t count = std::min(control->top5Info.size(), static_cast<size_t>(ranking->n_th_size()));
  for (size_t i = 0; i < count; i++) {
    const auto& player = ranking->n_th(static_cast<int32>(i));
    write(control->top5Info[i], Typed(player.name()), std::to_string(player.damage()));
  }
  const auto& own = ranking->self_rank();
  write(control->myInfo, own.name(), std::to_string(own.damage()));
  control->myInfo->lbRank->SetText(std::to_string(own.rank()));
}

// ---- The ship is being repaired

void WorldBossRepairTips::Start() {
  auto control = Get<WorldBossFighttingRepairTipsControl>();
  // A click only sends the request; the countdown goes on until it runs out or Hide is called.
  BindClick(control->btnOK, [](auto) { CClientSendMessage::SendWorldBossBatteryRepairReq(); });
  constexpr int32 kRepair = 13;
  const auto prices = DataManager::Instance()->GetDiamondById(kRepair);
  // The price shown falls back to 0 when the table has no entry.
  const int32 price = prices.empty() ? 0 : prices[0]->cosume();
  control->lbTips->SetText(GetUIText("加速单价[E5AC57]{0}[-]灵魂碎片/秒", {std::to_string(price)}));
}

void WorldBossRepairTips::Show(uint64 remainSeconds) {
  object->SetActive(true);
  // A second call replaces the running countdown; two at once would both write to the label and
  // each revive the ship.
  StopRoutine(std::exchange(countdown_, nullptr));
  countdown_ = StartRoutine(CountDown(remainSeconds));
}
void WorldBossRepairTips::Hide() {
  StopRoutine(std::exchange(countdown_, nullptr));
  object->SetActive(false);
}

Routine WorldBossRepairTips::CountDown(uint64 cdTime) {
  // The wait comes before the text: a start at 3 shows 3, 2 and 1 after one, two and three seconds
  // and ends after the fourth. cdTime is unsigned, so the test for 0 has to stay ahead of the
  // decrement, which would wrap around.
  for (;; cdTime--) {
    AWAIT(Seconds(1));
    if (cdTime == 0) break;
    Get<WorldBossFighttingRepairTipsControl>()->lbCountdown->SetText(std::to_string(cdTime));
  }
  // The revival comes before Hide, because Hide stops the very routine that is running here.
  WorldBossManager::Instance()->AutoRepaired();
  Hide();
}

// ---- A battery gets stronger

void WorldBossGoldLvUpTips::Start() {
  auto control = Get<WorldBossFighttingGoldLevelUpTipsControl>();
  // The type is read at the click, not at Start, so one panel serves both gold and diamonds.
  BindClick(control->btnOK, {this, [this] { CClientSendMessage::SendWorldBossBatteryUpgradeReq(lvUpType); }});
  BindClick(control->btnCancel, {this, [this] { object->SetActive(false); }});
}
void WorldBossGoldLvUpTips::Show(int32 type) {
  lvUpType = type;
  isRefreshUI = true;
  object->SetActive(true);
}
void WorldBossGoldLvUpTips::Update() {
  if (std::exchange(isRefreshUI, false)) UpdateItemInfo();
}

void WorldBossGoldLvUpTips::UpdateItemInfo() {
  auto control = Get<WorldBossFighttingGoldLevelUpTipsControl>();
  const bool isGold = lvUpType == Proto::CS::UT_GOLD;
  ::Show(control->goGoldLvUp, isGold);
  ::Show(control->goJewelLvUp, lvUpType == Proto::CS::UT_DIAMOND);
  auto data = DataManager::Instance();
  for (auto& battery : Store()->WorldBossBatteryInfo) {
    // Just a battery of the chosen type gets a row, found by its current level. If none matches,
    // the labels keep their former texts.
    auto row = battery->type() == lvUpType ? data->GetWorldBossShipDamageStrengByLevel(battery->level()) : nullptr;
    if (!row) continue;
    const std::string more = std::to_string(isGold ? row->gold_damage() : row->diamond_damage());
    control->lbConsumables->SetText(GetUIText("每升级[E5AC57]1[-]次增加[E5AC57]{0}%[-]攻击力", {more}));
    SetTxt(isGold ? control->lbGoldLvUpNumber : control->lbJewelLvUpNumber,
           isGold ? row->gold_consum() : row->diamond_consum());
    control->lbLevel->SetText("Lv." + std::to_string(battery->level()));
    control->lbSuccessRate->SetText(std::to_string(isGold ? row->gold_rate() : row->diamond_rate()) + "%");
    // Upgrades still open: with a highest level of 50 and a battery at 12, this shows 38.
    SetTxt(control->lbRemainCount, data->GetWorldBossShipDamageStrengMaxLV() - battery->level());
  }
}

// ---- It is over

void WorldBossInstanceResult::Start() {
  BindClick(Get<WorldBossFighttingInstanceResultControl>()->btnBackToMaincity,
            On<&WorldBossInstanceResult::OnClickedBack>(this));
}
void WorldBossInstanceResult::Show() {
  isRefreshUI = true;
  object->SetActive(true);
}
void WorldBossInstanceResult::Update() {
  if (std::exchange(isRefreshUI, false)) UpdatItemInfo();
}

void WorldBossInstanceResult::UpdatItemInfo() {
  auto control = Get<WorldBossFighttingInstanceResultControl>();
  auto store = Store();
  auto ranking = store->WorldBossRankInfo;
  // Rank 0 means unranked, which is also what protobuf returns for a number that wasn't set.
  const bool isRanked = ranking && ranking->self_rank().rank() != 0;
  ::Show(control->lbMyName, isRanked);
  if (isRanked) {
    control->lbMyName->SetText(ranking->self_rank().name());
    SetTxt(control->lbMyRank, ranking->self_rank().rank());
  }
  const std::string& killer = store->WorldBossBossKIllerName;
  control->lbKillerName->SetText(killer.empty() ? Nobody() : Typed(killer));
  int32 place = 0;
  for (auto& label : {control->lbFirstName, control->lbSecondName, control->lbThirdName}) {
    // Places beyond the ranking get the placeholder: with two ranked players the third label does.
    label->SetText(ranking && place < ranking->n_th_size() ? Typed(ranking->n_th(place).name()) : Nobody());
    place++;
  }
}

void WorldBossInstanceResult::OnClickedBack() {
  Store()->WorldBossResetData();
  WorldBossFighttingScreen::LeaveFight();
}

// ---- A weapon loads

void WorldBossWeaponCDMask::Init(int32 weaponId) { weapon = WorldBossManager::Instance()->GetWeapon(weaponId); }
// The weapon is looked up once, in Init, so Init has to run after the ship has its weapons; if it
// found none, the mask stays unchanged.
void WorldBossWeaponCDMask::Update() {
  auto mask = Get<Sprite>();
  if (weapon && mask) mask->fillAmount = weapon->CurrentCDPercent();
}
