/*
 * Shows what the chosen part brings: a soul core's figure, or fashion for a hero. Figures are
 * loaded when first needed, copied once and kept in previewSoulCoreGoDic, so a later choice only
 * switches them. As loading ends later, wanted_ tells which id was asked for last.
 */
#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/SoulCores.h"
#include "features/activities/version/VersionActivityScreen.h"
#include "features/activities/version/VersionActivityScreenControl.h"
#include "features/draws/DrawRewardsPanel.h"
#include "ui/Pictures.h"

void VersionActivityScreen::UpdatePreviewReward(int32 id, Vector3 position, Vector3 scale) {
  auto& c = *control;
  wanted_ = id;
  Show(goSelectSoulcore, false);
  Show(c.goFashion, false);
  auto item = DataManager::Instance()->GetItemInfo(id);
  if (!item) return;
  if (item->type() != Proto::Com::IT_SoulCore) {
    Show(c.goFashion, true);
    // Ids from kSable on leave both roles' objects as they are; below it kGorran divides the two.
    if (id >= kSable) return;
    Show(c.goFashionRole1, id < kGorran);
    Show(c.goFashionRole2, id >= kGorran);
    return;
  }
  if (previewSoulCoreGoDic.Or(id)) return SetSoulcoreMask(id);
  auto core = DataManager::Instance()->GetSoulcoreInfo(item->effect_value());
  if (!core) return;
  auto loaded = [this, id, position, scale](Shared<ResLoadParams>, Handle<Object> asset) {
    // The same id may have been asked for twice before the first load ended; the check keeps a
    // single copy. A figure no longer wanted stays hidden for later.
    auto copyFrom = asset.As<SceneObject>();
    if (!copyFrom || previewSoulCoreGoDic.Or(id)) return;
    auto figure = previewSoulCoreGoDic[id] = copyFrom->Copy(control->soulCoreParent);
    figure->localPosition = position;
    figure->localScale = scale;
    figure->localRotation = {};
    figure->SetActive(false);
    if (id == wanted_) SetSoulcoreMask(id);
  };
  ResourceManager::Instance()->LoadResource(GetSpinePrefabRes(*core), ResLoadDelegate(this, loaded));
}

void VersionActivityScreen::SetSoulcoreMask(int32 soulCore) {
  auto& c = *control;
  // The former figure must be hidden before its handle is replaced.
  Show(goSelectSoulcore, false);
  goSelectSoulcore = previewSoulCoreGoDic.Or(soulCore);
  Show(goSelectSoulcore, true);
  auto core = DataManager::Instance()->GetSoulcoreInfo(soulCore);
  if (!core) return;
  SetTxt(c.lbSoulCoreType, DrawRewardsPanel::SetSoulCoreType(core->type()));
  c.spSoulCoreType->spriteName = DrawRewardsPanel::GetSprName(core->type());
  CommonUtil::PictureSwitch(c.spSoulCoreQuality, DrawRewardsPanel::GetQualityPic(core->quality()));
}
