/*
 * Runs the screen of the world-boss fight: weapons, ship health, battery levels, countdown and
 * result. Loading takes the ship from WorldBossManager and adds the panels, and then either starts
 * the fight at once or shows the preparation until OnWorldBossBegin. The handlers for the server's
 * news mostly read what the store already holds and refresh the widgets from it. Losing the ship
 * leads from OnAttackedByBoss through ShipDies to the repair panel, and OnRepairBatteryRes brings
 * the ship back.
 */
#include "features/challenges/worldboss/WorldBossFighttingScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityShipWeapon.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/unit/UnitShipInfo.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/time/InvokeRepeat.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_worldboss_activity.pb.h"
#include "features/challenges/worldboss/PlayerShipCtrl.h"
#include "features/challenges/worldboss/WorldBossFighttingScreenControl.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "features/challenges/worldboss/WorldBossPanels.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/send/WorldBoss.h"
#include "ui/GameUIRoots.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/bars/HudTextManager.h"
#include "ui/bars/MonsterHpBarManager.h"

namespace {

using Bus = MessageDispatcher<MsgConst>;

// The values count up from the first, so kRapidFire is 101002 and kDragon 101003. The last is the
// same number as kDragonWeapon in PlayerShipCtrl.cpp, and the two have to change together.
enum Weapon : int32 { kCannon = 101001, kRapidFire, kDragon };
constexpr int64 kPreparation = 120;  // s from the opening to the fight

void Say(const std::string& text) { UISuspendTextMgr::PushCommonTipText(text); }

}  // namespace

void WorldBossFighttingScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto store = Store();
  auto manager = WorldBossManager::Instance();
  playerShip = manager->PlayerShip;
  BindButtons();
  // Has to come before the repair check below, which already uses repairTips.
  AddPanels();
  auto row =
      store->WorldBossInfo ? DataManager::Instance()->GetWorldBossActivityByID(store->WorldBossInfo->id()) : nullptr;
  control->lbBossName->SetText(row ? row->boss_name() : "");
  UpdateWeaponInfo();
  UpdateShipInfo();
  UpdateBatteryLevelInfo();
  // The player may enter while his ship is still down. The ship is then marked dead again and the
  // panel gets the time that is left, not the full 30 seconds of a new loss.
  if (store->WorldBossNeedRepair) {
    manager->SetPlayerDead();
    UpdateShipInfo();
    repairTips->Show(store->WorldBossRepairLeftTime);
  }
  control->Invoke(Action<>(this, [this] { EnableJoystick(true); }), 3);
  // If the opening still lies ahead, the boss, its panel and the fire button are left to
  // OnWorldBossBegin, which makes up for these steps.
  const bool hasBegun = store->WorldBossLeftBeginTime < 1;
  if (hasBegun) Bus::SendMessage(MsgConst::Msg_CreateWorldBoss, 0);
  Show(control->goBossInfo, hasBegun);
  Show(control->btnFire, hasBegun);
  StartCountdown(!hasBegun);
  Listen(MsgConst::Msg_UpdateShipHp, On<&WorldBossFighttingScreen::UpdateShipInfo>(this));
  HudTextManager::Instance()->Init();
  MonsterHpBarManager::Instance();
}

void WorldBossFighttingScreen::BindButtons() {
  BindClick(control->btnBack, On<&WorldBossFighttingScreen::OnClickedBack>(this));
  BindClick(control->btnFire, On<&WorldBossFighttingScreen::OnClickedFire>(this));
  // Both upgrade buttons share one panel; the type passed to Show tells it which battery is meant.
  BindClick(control->btnGoldLvUp, {this, [this] { goldLvUpTips->Show(Proto::CS::UT_GOLD); }});
  BindClick(control->btnJewelLvUp, {this, [this] { goldLvUpTips->Show(Proto::CS::UT_DIAMOND); }});
  BindClick(control->btnCannon, {this, [this] { UseWeapon(kCannon); }});
  BindClick(control->btnDartle, {this, [this] { UseWeapon(kRapidFire); }});
  BindClick(control->btnDargon, {this, [this] { UseWeapon(kDragon); }});
}

void WorldBossFighttingScreen::AddPanels() {
  auto& c = *control;
  c.goFrontSight->Add<WorldBossFightingFrontSight>();
  rankInfo = c.goRank->Add<WorldBossFighttingTopDPS>();
  repairTips = c.goRepairTips->Add<WorldBossRepairTips>();
  instanceResult = c.goInstanceResult->Add<WorldBossInstanceResult>();
  goldLvUpTips = c.goGoldLvUpTips->Add<WorldBossGoldLvUpTips>();
  c.spFireMask->object->Add<WorldBossWeaponCDMask>();  // of no weapon
  // Each weapon has two masks, and each mask learns its weapon through Init.
  const std::pair<Handle<Sprite>, int32> masks[] = {{c.spCannonMask1, kCannon},    {c.spCannonMask2, kCannon},
                                                    {c.spDartleMask1, kRapidFire}, {c.spDartleMask2, kRapidFire},
                                                    {c.spDargonMask1, kDragon},    {c.spDargonMask2, kDragon}};
  for (auto& [mask, weapon] : masks) mask->object->Add<WorldBossWeaponCDMask>()->Init(weapon);
}

void WorldBossFighttingScreen::OnClose() {
  // A repeated call ends here, so the two managers are closed once for each time the screen is
  // shown.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  HudTextManager::CloseManager();
  MonsterHpBarManager::CloseManager();
}

// ---- What it shows

void WorldBossFighttingScreen::UpdateWeaponInfo() {
  const std::string bullets = std::to_string(Store()->WorldBossSenoirWeaponLeftBullets);
  control->lbDartleAmmoNumber->SetText(bullets);
  control->lbDartleAmmoNumber2->SetText(bullets);
}

void WorldBossFighttingScreen::UpdateShipInfo() {
  auto& ship = *playerShip->ShipInfo;
  control->lbPlayerHP->SetText(std::to_string(ship.Hp()) + "/ " + std::to_string(ship.HpMax()));
  // A maximum of 0 gives an empty bar instead of a division by zero; 300 of 1200 gives 0.25.
  control->playerHPSlider->SetValue(ship.HpMax() ? static_cast<float>(ship.Hp()) / static_cast<float>(ship.HpMax())
                                                 : 0);
}

void WorldBossFighttingScreen::UpdateBatteryLevelInfo() {
  const auto& batteries = Store()->WorldBossBatteryInfo;
  // Without batteries, the labels and the damage bonus keep their former values.
  if (batteries.empty()) return;
  int32 more = 0;
  for (auto& battery : batteries) {
    auto label = battery->type() == Proto::CS::UT_GOLD ? control->lbGoldLv : control->lbJewelLv;
    label->SetText("Lv." + std::to_string(battery->level()));
    // The bonuses of all batteries add up: 10 and 15 are passed on as 25.
    more += battery->add_damage();
  }
  WorldBossManager::Instance()->SetHurtPercent(static_cast<float>(more));
}

void WorldBossFighttingScreen::StartCountdown(bool isPreparing) {
  isPreparing_ = isPreparing;
  // The old repeater is ended before a new one is added, otherwise both would go on writing to the
  // same label. The exchange empties the member first, so it never points to the destroyed one.
  if (auto old = std::exchange(repeater, nullptr)) {
    old->End();
    Destroy(old);
  }
  repeater = control->object->Add<InvokeRepeat>();
  repeater->Begin(On<&WorldBossFighttingScreen::ShowCountdown>(this), 0, 1);
}

void WorldBossFighttingScreen::ShowCountdown() {
  auto info = Store()->WorldBossInfo;
  auto row = info ? DataManager::Instance()->GetWorldBossActivityByID(info->id()) : nullptr;
  std::string left;
  if (row) {
    // The fight's length is given in minutes and follows the preparation. With an opening at 1000
    // and a duration of 10, the preparation ends at 1120 and the fight at 1720; at 1100 the
    // preparation has 20 seconds left. The time is worked out from the clock at each call, so late
    // calls don't add up to an error.
    const int64 fight = isPreparing_ ? 0 : row->duration() * 60;
    left = Ex::FormatTimeStr(static_cast<int64>(info->last_open_time()) + fight + kPreparation -
                             TimeUtil::GetDateTime() / 1000);
  }
  control->lbCDTime->SetText((isPreparing_ ? GetUIText("准备中：") : "") + left);
}

// ---- What the server says

void WorldBossFighttingScreen::OnWorldBossBegin() {
  Bus::SendMessage(MsgConst::Msg_CreateWorldBoss, 0);
  Show(control->goBossInfo, true);
  Show(control->btnFire, true);
  Say(GetUIText("世界boss开始啦！"));
  // Switches the label from the end of the preparation to the end of the fight.
  StartCountdown(false);
}

void WorldBossFighttingScreen::OnBossStateChange() {
  Bus::SendMessage(MsgConst::Msg_UpdateBossHp, 0, Store()->WorldBossBossHP);
  control->lbBossHpPer->SetText(std::to_string(WorldBossManager::Instance()->GetBossHpPer()) + "%");
  rankInfo->UpdateInfo();
}

void WorldBossFighttingScreen::OnInstanceResult() { instanceResult->Show(); }

void WorldBossFighttingScreen::OnBatteryUpgradeSucc() {
  Say(GetUIText("升级成功！"));
  // The new levels and the bonus are shown first, then the upgrade panel is refreshed.
  UpdateBatteryLevelInfo();
  goldLvUpTips->UpdateInfo();
}
void WorldBossFighttingScreen::OnBatteryUpgradeFailed(int32 code) {
  Say(GetUIText(TextKey(static_cast<Proto::CS::ErrorCode>(code))));
}

void WorldBossFighttingScreen::OnAttackedByBoss() {
  Bus::SendMessage(MsgConst::Msg_BatteryDestroyed, 0);
  // Covers the screen for the same 2 seconds that ShipDies waits before it marks the ship dead and
  // offers the repair.
  UINetWaitting::WaitForSeconds("worldboss.kill_me.lock_screen", 2, nullptr, false);
  control->StartRoutine(ShipDies());
}
Routine WorldBossFighttingScreen::ShipDies() {
  constexpr uint64 kRepair = 30;  // s
  AWAIT(Seconds(2));
  WorldBossManager::Instance()->SetPlayerDead();
  // Follows SetPlayerDead, so that the health bar shows the state after the loss.
  UpdateShipInfo();
  repairTips->Show(kRepair);
}
void WorldBossFighttingScreen::OnRepairBatteryRes(bool isSuccess) {
  // After a refusal the repair panel stays open and the ship stays dead.
  if (!isSuccess) return;
  repairTips->Hide();
  WorldBossManager::Instance()->Reborn();
  UpdateShipInfo();
  UpdateBatteryLevelInfo();
}

// ---- What the player does

void WorldBossFighttingScreen::UseWeapon(int32 weapon) {
  playerShip->UseWeapon(weapon);
  // The dragon weapon strikes the middle of the screen whatever the aim, so the marked area takes
  // the place of the movable sight.
  Show(control->goFrontSight, weapon != kDragon);
  Show(control->spAttackArea, weapon == kDragon);
}

void WorldBossFighttingScreen::OnClickedFire() {
  if (!playerShip) return;
  auto weapon = playerShip->InUsedWeapon();
  // Other weapons shoot without a check here. Only rapid fire needs 10 diamonds and a bullet.
  if (!weapon || weapon->ShipWeaponInfo->property_id != kRapidFire) return playerShip->Shoot();
  constexpr int32 kDiamonds = 10;
  auto store = Store();
  // A reference into the store, so the decrement below changes the count that UpdateWeaponInfo
  // then shows.
  int64& bullets = store->WorldBossSenoirWeaponLeftBullets;
  // Checked before the bullets: with 9 diamonds the shot is refused however many bullets are left.
  // The diamonds are only compared here, not deducted.
  if (store->RoleBaseInfo->diamond() < kDiamonds) return Say(GetUIText("灵魂碎片不足!"));
  if (bullets < 1) return Say(GetUIText("没有子弹咯~!"));
  playerShip->Shoot();
  bullets--;
  UpdateWeaponInfo();
}

void WorldBossFighttingScreen::OnClickedBack() {
  GameUIRoots::ShowDialogEx("", GetUIText("要退出吗？"), PopDlgStyle::PS_YESNO,
                            On<&WorldBossFighttingScreen::LeaveFight>());
}

// Uses no member of the screen, which it closes itself on the way. The server is told first, then
// the screen goes and the city is entered.
void WorldBossFighttingScreen::LeaveFight() {
  CClientSendMessage::SendWorldBossLeaveReq();
  GameUIRoots::Close<WorldBossFighttingScreen>();
  GameAppStateManager::GoToCity();
}

SCREEN(WorldBossFighttingScreen);
