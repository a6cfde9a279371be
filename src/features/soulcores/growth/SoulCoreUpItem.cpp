/*
 * Fills the parts of the soul core growth pages: a core with its level, name and experience bar, a
 * line for something newly opened, and a panel with one figure at a time. The figure panel works
 * in two steps. LoadSpine notes the wanted core and either shows a stored copy or requests the
 * prefab; OnSpineLoad then copies what arrives, stores it by core id and shows it only if that
 * core is still the wanted one.
 */
#include "features/soulcores/growth/SoulCoreUpItem.h"

#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_SoulCoreSpine.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/SoulCores.h"
#include "engine/render/Renderer.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/records/SoulCores.h"
#include "ui/SmallWords.h"

void SoulCoreUpItem::Init(Shared<SoulCoreItemVo> core, Handle<Panel> panel) {
  const SoulCoreInfo& info = *core->sInfo;
  const Data::Soulcore& row = *core->sData;
  soulCoreItem->bagPanel = panel;
  auto cell = soulCoreItem->object->GetOrAdd<SoulCoreBagItem>();
  cell->mControl = soulCoreItem;
  cell->UpdateSoulCoreItem(core);
  SetTxt(lbSoulCoreLv, info.Lv);
  SetTxt(lbSoulCoreName, GetUIText(row.name()));
  // Quality 5 borrows the colour of quality 4; other qualities are looked up as they are.
  lbSoulCoreName->color = DataManager::Instance()->GetColorByItemQuality(
      static_cast<ItemOREquipQuality>(row.quality() == 5 ? 4 : row.quality()));
  auto level = DataManager::Instance()->GetSoulcoreExpInfo(info.StarLv, info.Lv, row.quality());
  // The bar is the gathered share of what the level needs: 30 of 120 fills 0.25. Without a row, or
  // with a need below 1, it stays empty, which also rules out a division by zero.
  spSoulCoreExp->fillAmount =
      level && level->upgrade_exp() >= 1 ? static_cast<float>(info.exp) / static_cast<float>(level->upgrade_exp()) : 0;
}

// ---- What has been opened

void SoulCoreUnlockItem::ShowKind(Handle<SceneObject> kind, const std::string& name) {
  // A null kind equals none of the wired objects, so they are all hidden and only the name, then
  // empty, is set.
  for (auto& other : {unlockSkill, unlockYoke, unlockStory}) Show(other, other == kind);
  SetTxt(unlockName, name);
}
void SoulCoreUnlockItem::InitSkillUnlock(Ptr<Data::SoulcoreSkill> skill) {
  ShowKind(skill ? unlockSkill : nullptr, skill ? GetUIText("uiUnlock", {GetUIText(skill->name())}) : "");
  if (skill) ItemShowCompent::SetItemIcon(unlockSkilIcon, IconRes(*skill));
}
void SoulCoreUnlockItem::InitFusionUnlock(Ptr<Data::SkillHun> fused) {
  ShowKind(fused ? unlockSkill : nullptr, fused ? GetUIText("uiUnlock", {GetUIText(fused->fusion_name())}) : "");
  if (fused) ItemShowCompent::SetItemIcon(unlockSkilIcon, IconRes(*fused));
}
void SoulCoreUnlockItem::InitYokeUnlock() { ShowKind(unlockYoke, GetUIText("uiNewYokeUnlock")); }
void SoulCoreUnlockItem::InitStoryUnlock() { ShowKind(unlockStory, GetUIText("uiNewStoryUnlock")); }

// ---- Flat figures

void SoulCoreSpinePanel::LoadSpine(int32 soulCoreId, int32 sortOrder, Action<Handle<SceneObject>> shown) {
  onLoadCallback = std::move(shown);
  sortOrder_ = sortOrder;
  auto row = DataManager::Instance()->GetSoulcoreInfo(soulCoreId);
  if (!row) return;
  // Noted before the lookup, so that a figure still loading for an earlier core doesn't replace
  // this one when it arrives.
  wanted_ = soulCoreId;
  if (spineDic.Or(soulCoreId)) return UpdateCurrentShowSpine(soulCoreId);
  auto loaded = [this, soulCoreId](Shared<ResLoadParams>, Handle<Object> figure) {
    OnSpineLoad(figure.As<SceneObject>(), soulCoreId);
  };
  ResourceManager::Instance()->LoadResource(GetSpinePrefabRes(*row), ResLoadDelegate(this, loaded));
}

void SoulCoreSpinePanel::OnSpineLoad(Handle<SceneObject> copyFrom, int32 soulCoreId) {
  if (!copyFrom) return;
  if (destotyOnChange) {
    // The map is cleared together with the children, or it would go on handing out destroyed
    // figures.
    spineDic.clear();
    TransformExtension::DestroyAllChild(traSpineParent);
  }
  auto figure = copyFrom->Copy(traSpineParent);
  if (auto renderer = figure->Get<MeshRenderer>()) renderer->sortingOrder = sortOrder_;
  auto place = DataManager::Instance()->GetSoulCoreSpineInfo(soulCoreId);
  figure->localPosition = place ? GetPos(*place) : Vector3();
  figure->localScale = place ? GetScale(*place) : Vector3::one;
  figure->localRotation = {};
  // New copies start hidden. One that arrives after another core was requested is only stored.
  figure->SetActive(false);
  spineDic[soulCoreId] = figure;
  if (soulCoreId == wanted_) UpdateCurrentShowSpine(soulCoreId);
}

void SoulCoreSpinePanel::UpdateCurrentShowSpine(int32 soulCoreId) {
  // Hiding comes first, so that asking for the same figure again still leaves it visible.
  Show(goCurrentShowSpine, false);
  goCurrentShowSpine = spineDic.Or(soulCoreId);
  Show(goCurrentShowSpine, true);
  onLoadCallback(goCurrentShowSpine);
}
