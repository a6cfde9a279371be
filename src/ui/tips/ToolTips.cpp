/*
 * Fills tooltips for items and equipment and places them beside the icon they belong to. Both
 * kinds take the same path: set the icon, look up the table row and write the labels, then let the
 * shared Place show the object, point an arrow and copy the icon. An item's tooltip also starts
 * its list of paths, and a piece of equipment adds up to two of its own attributes. Closing hides
 * the object and the arrows, but leaves the texts for the next call to overwrite.
 */
#include "ui/tips/ToolTips.h"

#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Widgets.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_item.pb.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemPathComponent.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/WidgetTemplates.h"

// Declared just to name the screen in ScreenRow::Of; the full type isn't needed.
class TheTrialOfBraveScreen;

WIDGET(UIItemToolTips);
WIDGET(UIEquipTooltips);

namespace {
// The name serves as a key for texts, so renaming a value of the enum changes which text is found.
std::string QualityName(int32 quality) { return NameOf(static_cast<ItemOREquipQuality>(quality)); }
Color QualityColor(int32 quality) {
  return DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(quality));
}
}  // namespace

// --- both ---

void ToolTips::Start() { BindClick(goEventMask, On<&ToolTips::OnClose>(this)); }

void ToolTips::SetToolIcon(Handle<Atlas> atlas, const std::string& spName) {
  spIcon->atlas = atlas;
  spIcon->spriteName = spName;
}

// Starts from the icon's position on each call, so the offsets added below don't pile up when the
// tooltip is shown again without being closed.
void ToolTips::Place(Handle<SceneObject> icon) {
  object->SetActive(true);
  object->SetPosition(icon->Position());
  const bool isTrial = static_cast<bool>(GameUIRoots::GetUI(ScreenRow::Of<TheTrialOfBraveScreen>().name));
  auto arrow = isTrial ? ttobLinkTween : LinkTween;
  if (isTrial) {
    // An icon at x 0 or less gets the tooltip at +ttobDist with the arrow unturned; one at x above
    // 0 gets -ttobDist and an arrow turned by 180 degrees.
    const bool isLeft = icon->Position().x <= 0;
    arrow->object->SetLocalEulerAngles({0, 0, isLeft ? 0 : 180.0f});
    object->localPosition += isLeft ? ttobDist : -ttobDist;
  } else {
    object->localPosition += dist;
  }
  Show(arrow, true);
  arrow->Play();
  // Copies from earlier calls have to go first, or they would gather under Target.
  TransformExtension::DestroyAllChild(Target);
  icon->Copy(Target)->SetPosition(icon->Position());
}

void ToolTips::OnClose() {
  object->SetActive(false);
  // Place shows one arrow and leaves the other alone, so both are hidden here, whichever was in
  // use.
  Show(LinkTween, false);
  Show(ttobLinkTween, false);
}

void ToolTips::Fields(FieldList& f) {
  f("goEventMask", goEventMask)("Target", Target)("spIcon", spIcon)("saQuality", saQuality)("LinkTween", LinkTween);
  f("ttobLinkTween", ttobLinkTween)("dist", dist, Optional)("ttobDist", ttobDist, Optional);
}

// --- items ---

void UIItemToolTips::ShowToolTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId,
                                  Handle<SceneObject> trans, bool showOutput, Action<> enterLevelCallback) {
  SetToolIcon(atlas, spName);
  SetDataId(dataId);
  Place(trans);
  // Comes last, when Place has already made the object active.
  itemPath->Init(dataId, showOutput, std::move(enterLevelCallback));
}

void UIItemToolTips::SetDataId(int32 id) {
  constexpr int32 kGem = 15, kWithValue = 17;  // kind of description, effect
  auto row = DataManager::Instance()->GetItemInfo(id);
  if (!row) return;
  // The kind of description is tested before the effect, so a gem takes its number from the gem
  // table even if its effect carries a value. Without a gem row the description isn't written.
  if (row->typedesc() == kGem) {
    if (auto gem = DataManager::Instance()->GetGemStoneInfo(id))
      lbItemBaseDesc->SetText(GetUIText(row->basedesc(), {std::to_string(gem->stst_value1())}));
  } else if (row->effect_type() == kWithValue) {
    lbItemBaseDesc->SetText(GetUIText(row->basedesc(), {std::to_string(row->effect_value())}));
  } else {
    lbItemBaseDesc->SetText(GetUIText(row->basedesc()));
  }
  lbItemName->SetText(GetUIText(row->name()));
  lbItemDetailDesc->SetText(GetUIText(row->desc()));
  lbItemUseLevel->SetText(std::to_string(row->require_level()));
  // Two texts in a row, the quality and the kind: a typedesc of 15 adds the text under
  // ItemUseType_15. Below 1 there is no kind, and the label is emptied.
  lbItemQuality->SetText(row->typedesc() < 1 ? ""
                                             : GetUIText(QualityName(row->quality())) +
                                                   GetUIText("ItemUseType_" + std::to_string(row->typedesc())));
  lbItemQuality->color = QualityColor(row->quality());
  GameUIRoots::SetItemQuality(saQuality, row->quality(), true);
}

void UIItemToolTips::SetItemPathEnable(bool enabled) { itemPath->Show(enabled); }

void UIItemToolTips::OnClose() {
  // The paths are closed while the object is still active; the shared part then hides it.
  itemPath->OnClose();
  ToolTips::OnClose();
}

void UIItemToolTips::Fields(FieldList& f) {
  ToolTips::Fields(f);
  f("lbItemName", lbItemName)("lbItemBaseDesc", lbItemBaseDesc)("lbItemDetailDesc", lbItemDetailDesc);
  f("lbItemUseLevel", lbItemUseLevel)("lbItemQuality", lbItemQuality)("itemPath", itemPath);
}

// --- equipment ---

void UIEquipTooltips::ShowToolTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId,
                                   Handle<SceneObject> trans, Shared<RoleBagItemVo> equipVo) {
  SetToolIcon(atlas, spName);
  SetDataId(dataId, equipVo);
  Place(trans);
}

// Writes what the table says about the equipment, then hands the piece itself to ShowAttributes.
// equipVo may be null, for equipment known by its id alone, but one that is given must have its
// eInfo.
void UIEquipTooltips::SetDataId(int32 id, Shared<RoleBagItemVo> equipVo) {
  auto data = DataManager::Instance();
  auto store = Store();
  // The same id can lead to different rows by job and difficulty. A given piece brings its own
  // difficulty; otherwise the player's current mode is used.
  auto row =
      data->GetEquipInfo(id, store->RoleJobId(), equipVo ? equipVo->eInfo->difficulty() : store->DifficultyMode());
  if (!row) return;
  lbItemName->SetText(GetUIText(row->name()));
  lbLevel->SetText(std::to_string(row->require_level()));
  lbScrollNow->SetText(std::to_string(row->attribute1_score()));
  constexpr int32 kFashion = 4;
  const std::string position = Ex::GetWearPosName(static_cast<Proto::Com::EquipWearPos>(row->wear_pos()));
  if (row->type() == kFashion) {
    const int32 where = row->wear_pos();
    // Positions 1 and 4 share one text and 6 has its own; the others use the name of their
    // position.
    const std::string kind = where == 1 || where == 4 ? "EWOrmament" : where == 6 ? "EWPWing" : position;
    lbWearPosType->SetText(GetUIText("EWPHeadFashion") + GetUIText(kind));
  } else {
    lbWearPosType->SetText(GetUIText(QualityName(row->quality())) + GetUIText(position));
    lbWearPosType->color = QualityColor(row->quality());
  }
  // Turns the name of the quality into another key: the prefix is replaced and the ending stays,
  // so ItemOREquipQuality_X becomes uiBagInfoQualityX.
  lbQuality->SetText(GetUIText(Replace(QualityName(row->quality()), "ItemOREquipQuality_", "uiBagInfoQuality")));
  lbQuality->color = QualityColor(row->quality());
  // A "0" in the table means no description and isn't looked up as a key.
  lbDesc->SetText(row->desc() == "0" ? "" : GetUIText(row->desc()));
  lbSellPrice->SetText(std::to_string(row->sell_price()));
  GameUIRoots::SetItemQuality(saQuality, row->quality(), true);
  ShowAttributes(equipVo);
}

void UIEquipTooltips::ShowAttributes(Shared<RoleBagItemVo> equipVo) {
  // No piece means no stats, which hides both rows.
  const int32 count = equipVo ? equipVo->eInfo->equip_spec_info().base_stats_size() : 0;
  for (int32 i = 0; i < 2; i++) {
    const Attribute& shown = attributes[i];
    // The parts of a row are switched together. With one stat the first row shows and the second
    // is hidden; a third stat has no row and is left out.
    for (Handle<Component> part : {Handle<Component>(shown.lbType), Handle<Component>(shown.lbValue),
                                   Handle<Component>(shown.sp), Handle<Component>(shown.slider)})
      Show(part, i < count);
    if (i >= count) continue;
    auto& stat = equipVo->eInfo->equip_spec_info().base_stats(i);
    auto rating = DataManager::Instance()->GetAttributeScoreInfo(stat.type());
    shown.lbType->SetText(GetUIText(Ex::GetAttributeName(static_cast<Proto::CS::EquipWashType>(stat.type()))));
    shown.lbValue->SetText(std::to_string(stat.val()));
    // Name and value are already written by now, so a stat without a rating still shows them; its
    // icon and slider are left unchanged.
    if (!rating) continue;
    shown.sp->spriteName = rating->icon_name();
    // The slider shows the value in relation to the highest one the rating allows for this type.
    shown.slider->SetValue(CommonUtil::GetAttrSliderValue(stat.val(), rating->max_value()));
  }
}

void UIEquipTooltips::Fields(FieldList& f) {
  // The shared fields must be passed on as well, since this override replaces the one that lists
  // them.
  ToolTips::Fields(f);
  f("lbItemName", lbItemName)("lbLevel", lbLevel)("lbWearPosType", lbWearPosType)("lbQuality", lbQuality);
  f("lbScrollNow", lbScrollNow)("lbDesc", lbDesc)("lbSellPrice", lbSellPrice);
  // The field names count from 1 and the array from 0, so Attribute1 is attributes[0].
  f("lbAttribute1Type", attributes[0].lbType)("lbAttribute1Value", attributes[0].lbValue);
  f("spAttribute1", attributes[0].sp)("attribute1Slider", attributes[0].slider);
  f("lbAttribute2Type", attributes[1].lbType)("lbAttribute2Value", attributes[1].lbValue);
  f("spAttribute2", attributes[1].sp)("attribute2Slider", attributes[1].slider);
}
