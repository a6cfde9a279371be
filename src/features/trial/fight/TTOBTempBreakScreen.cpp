/*
 * Shows how a run stands when the player breaks it off: health, energy, layer, the drops so far
 * and, if there is one, the partner's image. Refresh reads all this from the main player and the
 * store and can be called again at any time the screen is loaded. The button leads back to the
 * world through FightUICommonPanel.
 */
#include "features/trial/fight/TTOBTempBreakScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/trial/TrialDrops.h"
#include "features/trial/fight/TTOBTempBreakControl.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

void TTOBTempBreakScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->backCityBtn, On<&TTOBTempBreakScreen::OnClickBackToCity>(this));
  Refresh();
  // Loaded through a callback, so the texts are there first. Without a usable effect the screen
  // simply goes without it.
  ResourceManager::Instance()->LoadResource("arts/effect/$2d_prefeb/$Common/UI_pvpjiesuan_effect.prefab",
                                            {this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                               auto effect = loaded.As<SceneObject>();
                                               if (!effect) return;
                                               auto copy = effect->Copy(control->object);
                                               copy->localPosition = {-330, 110, 0};
                                               copy->SetActive(true);
                                             }});
}

void TTOBTempBreakScreen::Refresh() {
  auto store = Store();
  // Needs a living main player with its roleInfo, as neither is tested here.
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  control->hpLb->SetText(GetUIText("uiTempBreak_lbRoleHp", {std::to_string(hero.Hp())}));
  control->enLb->SetText(GetUIText("uiTempBreak_lbRoleEn", {std::to_string(ToInt(hero.EnergyLogic()->CurEnergy()))}));
  // An id of 0 is shown as layer 1, while 7 stays 7.
  const int32 layer = std::max(store->TheTrialOfBraveOrderID(), 1);  // 0 before the first door
  control->cureLayerLb->SetText(GetUIText("uiTempBreak_lbLayer", {std::to_string(layer)}));
  RefreshReward();
  // The image is optional: without curImageInfo the card is hidden and InitImage is not called, so
  // that method can rely on a filled message.
  Show(control->imageObj, static_cast<bool>(store->curImageInfo));
  if (store->curImageInfo) InitImage(*store->curImageInfo);
}

void TTOBTempBreakScreen::InitImage(const Proto::CS::OtherRoleInfoRes& info) {
  const auto& role = info.roleinfo();
  control->name_->SetText(CommonUtil::Typed(role.name()));
  control->level_->SetText(NetDataMgr::GetLevelShow(role));
  control->battleNum->SetText(GetUIText("uiTTOBS_lbCombat") + std::to_string(role.combat_power()));
  PlayerInfoItem::LoadCampIcon(role.camp(), control->camp, 1);
  MainCityScreen::SetHeadIconNameByJob(control->icon, role.role_job(), role.skill_type());
}

void TTOBTempBreakScreen::RefreshReward() {
  // The list is only read here and not emptied, so the result screen can still count these items
  // when it joins them with the award.
  const TrialDrops drops(SceneDropingManager::Instance()->allDropItemList);
  Show(control->dropObj, !drops.IsEmpty());
  // This is the template for the copies, so it is hidden even if there is nothing to show.
  Show(control->dropItemInfo, false);
  if (drops.IsEmpty()) return;
  SoundManager::PlayUISound(UISoundID::GetRewards);
  drops.Show(control->dropItemInfo, control->dropItemGrid, control->dropScrollView);
}

void TTOBTempBreakScreen::OnClickBackToCity(Handle<SceneObject> button) {
  // A call with an empty handle leaves in the same way but without Click, for callers other than
  // the button.
  if (button) Click();
  FightUICommonPanel::BackWorld();
  OnClose();
}

SCREEN(TTOBTempBreakScreen);
