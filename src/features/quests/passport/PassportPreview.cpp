/*
 * Shows a chosen reward of the season as a soul core's figure or as the hero wearing fashions.
 * OnItemSelect clears the preview and branches by item type to ShowSoulCore or ShowFashions, which
 * fill in the texts and make their own parts visible. LoadFinalSoulCore picks a reward by itself
 * and sends it as an Item_Select message, with the same PassportReward data that OnItemSelect
 * takes. The 3D model is created at the first fashion and kept for later ones.
 */
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/scene/Ambience.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"

using Proto::Com::IT_Fashion, Proto::Com::IT_FashionFragment, Proto::Com::IT_SoulCore;

// What a reward looks like: the hero in the fashions of its level, or the figure of a soul core.

static std::string LevelLine(const PassportReward& chosen) {
  return GetUIText(chosen.isHigh ? "UIPassportScreen_HighRewardResTip" : "UIPassportScreen_LowRewardResTip",
                   {std::to_string(chosen.level)});
}

void PassportScreen::OnItemSelect(Msg message) {
  auto chosen = message.data.As<PassportReward>();
  if (!chosen) return;
  auto& c = *control;
  // Hiding comes before the lookup, so an unknown item or one of another type leaves the preview
  // empty instead of showing the previous reward.
  for (auto& part : {c.goSoureInfoPanel, c.goFashionDes, c.goFashionModelParent, c.goFashion}) Show(part, false);
  Show(c.spinePanel, false);
  auto item = DataManager::Instance()->GetItemInfo(chosen->item);
  if (!item) return;
  // The figure is found by the item's effect value, whereas the texts in ShowSoulCore are looked
  // up by the item's own id.
  if (item->type() == IT_SoulCore) ShowSoulCore(*chosen, item->effect_value());
  if (item->type() == IT_Fashion || item->type() == IT_FashionFragment) ShowFashions(*chosen);
}

void PassportScreen::ShowSoulCore(const PassportReward& chosen, int32 core) {
  auto& c = *control;
  Show(c.goSoureInfoPanel, true);
  Show(c.spinePanel, true);
  // The reward is captured by value, since the caller's object may be gone by the time the figure
  // has loaded.
  auto describe = [this, chosen](Handle<SceneObject>) {
    auto& c = *control;
    auto row = DataManager::Instance()->GetSoulcoreInfo(chosen.item);
    if (!row) return;
    SetTxt(c.lbMoneterEnName, GetUIText(row->eng_name()));
    SetTxt(c.lbMonsterName, GetUIText(row->first_name()));
    // The last name is optional: without one its label is emptied and hidden, and no text is
    // looked up.
    SetTxt(c.lbMonsterName1, row->last_name().empty() ? "" : GetUIText(row->last_name()));
    Show(c.lbMonsterName1, !row->last_name().empty());
    SetTxt(c.lbSoulCoreType, GetUIText(DrawRewardsPanel::SetSoulCoreType(row->type())));
    c.spSoulCoreType->spriteName = DrawRewardsPanel::GetSprName(row->type());
    CommonUtil::PictureSwitch(c.spSoulCoreQuality, DrawRewardsPanel::GetQualityPic(row->quality()));
    SetTxt(c.lbSoulCoreLevel, LevelLine(chosen));
  };
  c.spinePanel->LoadSpine(core, 1, {this, describe});
}

void PassportScreen::ShowFashions(const PassportReward& chosen) {
  auto& c = *control;
  auto store = Store();
  if (!show3dRoleModel) {
    show3dRoleModel.emplace(c.goFashionModelParent, c.camera3D, c.texture3D, c.dragObject, 2400, 1500);
    auto clip = c.texture3D->object->GetOrAdd<ClipRenderTextureFromBottom>();
    clip->clipThreshold = 0.41f;
    clip->SetEnabled(false);
    clip->SetEnabled(true);
  }
  auto level = store->PassportInfo()->LevelRewardDic().Or(chosen.level);
  if (!level) return;
  auto worn = MakeShared<LoadFashionInfo>();
  Ptr<Data::FashionInfo> first;
  // The hero wears all fashions of that level on the chosen side, normal or high, not only the
  // selected item. Rewards that are no fashion are passed over.
  for (auto& reward : chosen.isHigh ? level->high_reward() : level->normal_reward()) {
    auto fashion = FashionOf(reward.item_id());
    if (!fashion) continue;
    if (!first) first = fashion;
    // Clothes and weapon have places of their own; the others are kept by type, so of two with the
    // same type the later one is worn.
    if (fashion->fashion_type() == Proto::Com::FT_Clothes)
      worn->clothFashion = fashion;
    else if (fashion->fashion_type() == Proto::Com::FT_Weapon)
      worn->weaponFashionDic[1] = fashion;
    else
      worn->commonFashionDic[fashion->fashion_type()] = fashion;
  }
  show3dRoleModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(), worn, nullptr, 180, 1);
  // Without a fashion there is nothing to name, and the parts that OnItemSelect has hidden stay
  // hidden.
  if (!first) return;
  // The job number forms the text key: job 3 gives "Char3NameCn" and "Char3NameEng".
  const std::string name = "Char" + std::to_string(store->RoleJobId()) + "Name";
  SetTxt(c.lbFashionName, GetUIText(first->fashion_name()));
  SetTxt(c.lbFashionModelName, GetUIText(name + "Cn"));
  SetTxt(c.lbFashionModelEnName, GetUIText(name + "Eng"));
  CommonUtil::PictureSwitch(c.spFashionQuality, DrawRewardsPanel::GetFashionQualityPic(first->fashion_quality()));
  SetTxt(c.lbFashionLevel, LevelLine(chosen));
  for (auto& part : {c.goFashionModelParent, c.goFashionDes, c.goFashion}) Show(part, true);
}

// At first it shows the clothes that the season promises, and again with the next season.
void PassportScreen::LoadFinalSoulCore() {
  PassportReward promised{0, 0, true};
  for (auto& [level, rewards] : Store()->PassportInfo()->LevelRewardDic()) {
    // Only levels that are multiples of five are searched, which also leaves out the entry at -1.
    // The first clothes found among high rewards end the search, as the item is then no longer 0.
    if (level % 5 != 0 || promised.item != 0) continue;
    for (auto& reward : rewards->high_reward())
      if (auto fashion = FashionOf(reward.item_id());
          promised.item == 0 && fashion && fashion->fashion_type() == Proto::Com::FT_Clothes)
        promised = {reward.item_id(), level, true};
  }
  // The message goes out only when the promised item differs from the last one, so calling this
  // again in the same season keeps the player's own selection. If clothes were promised before and
  // none are found now, it is sent with item 0.
  if (std::exchange(promisedItem_, promised.item) != promised.item)
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Item_Select, 0, promised);
}
