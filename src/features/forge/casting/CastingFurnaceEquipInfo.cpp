/*
 * Shows a piece of equipment in a compact panel: name, quality, stats, score, and sections for
 * extra values, strength and suit. UpdateEquipInfo hides the sections and passes the piece to
 * UpdatePanel, which fills the labels, opens the sections that apply and lays out the table at the
 * end. UpdateEquipScore is part of that, but can also be called alone to compare with what is
 * worn. Places 9 and 10 are special throughout: they have no score background and no strength or
 * suit.
 */
#include "features/forge/casting/CastingFurnaceEquipInfo.h"

#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Grid.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void CastingFurnaceEquipInfo::Fields(FieldList& f) {
  f("spTipBg", spTipBg)("spIcon", spIcon)("lbName", lbName)("lbLevel", lbLevel)("lbType", lbType);
  f("lbQuality", lbQuality)("lbDesc", lbDesc)("attributes", attributes, 2)("goScoreBg", goScoreBg);
  f("lbScore", lbScore)("lbNewScore", lbNewScore)("spUp", spUp)("spDown", spDown)("lbStrength", lbStrength);
  f("qualityAnimations", qualityAnimations, 5)("scrollView", scrollView)("attributeTable", attributeTable);
  f("extendInfo", extendInfo)("strengthInfo", strengthInfo)("suitInfo", suitInfo);
}

// The sections are hidden first, so a null piece leaves them closed, and UpdatePanel only has to
// open those that apply.
void CastingFurnaceEquipInfo::UpdateEquipInfo(Shared<RoleBagItemVo> rbItem, bool isEvoCastingNewItem) {
  extendInfo->Hide();
  Show(strengthInfo, false);
  Show(suitInfo, false);
  if (!rbItem) return;
  // Also points the global at this piece, so showing one here has an effect outside the panel.
  AppGlobal::roleBagItemVo = rbItem;
  UpdatePanel(*rbItem, isEvoCastingNewItem);
}

void CastingFurnaceEquipInfo::UpdatePanel(RoleBagItemVo& itemVo, bool isEvoCastingNewItem) {
  // Matched by index with qualityAnimations: quality 4 shows only the one at index 3, and a
  // quality not listed shows none.
  constexpr int32 kAnimated[] = {5, 2, 3, 4, 6};  // qualities
  auto data = DataManager::Instance();
  auto store = Store();
  const auto& row = *itemVo.eData;
  const auto& piece = *itemVo.eInfo;
  const Color color = data->GetColorByItemQuality(ItemOREquipQuality(row.quality()));
  ItemShowCompent::SetItemIcon(spIcon, IconRes(row));
  lbName->SetText(GetUIText(row.name()));
  lbQuality->SetText(data->getEquipQualityNickName(row.quality()));
  lbName->color = lbQuality->color = spTipBg->color = color;
  for (size_t i = 0; i < qualityAnimations.size(); i++) Show(qualityAnimations[i], kAnimated[i] == row.quality());

  auto& stats = piece.equip_spec_info().base_stats();
  for (size_t i = 0; i < attributes.size(); i++) {
    const bool isThere = static_cast<int32>(i) < stats.size();
    Show(attributes[i], isThere);
    if (!isThere) continue;
    auto& stat = stats[static_cast<int32>(i)];
    // A piece yet to be made has no rolled values of its own. Only the type comes from the stat;
    // the figures come from the row, the top level and the difficulty.
    if (isEvoCastingNewItem)
      attributes[i]->UpdateAttribute(stat.type(), row.attribute1_score(), row.attribute1_extra_random(),
                                     piece.top_level(), piece.difficulty());
    else
      attributes[i]->UpdateAttribute(stat);
  }
  SetTxt(lbLevel, row.require_level());
  // The table writes "0" where there is no description.
  Show(lbDesc, row.desc() != "0");
  lbDesc->SetText(GetUIText(row.desc()));
  UpdateEquipScore(itemVo, false);
  extendInfo->Show(itemVo, false);

  const bool isFashion = itemVo.IsFashionEquip();
  if (!isFashion)
    lbType->SetText(GetUIText("uiBagInfoTitleEquip") +
                    GetUIText(Ex::GetWearPosName(static_cast<Proto::Com::EquipWearPos>(row.wear_pos()))));
  // Fashion and places 9 and 10 have no strength, and by this test no suit section either.
  const bool canGrow = !isFashion && row.wear_pos() != 9 && row.wear_pos() != 10;
  Show(lbStrength, canGrow);
  if (canGrow) {
    const int32 level = piece.equip_grow_info().streng_level();
    lbStrength->SetText(GetUIText("uiBagInfoTitleStreng", {std::to_string(level)}));
    strengthInfo->Show(itemVo, level);
    // Gathers what is worn in places 1 to 8, leaving out empty ones, so that the suit section can
    // set the piece against it.
    std::vector<Shared<RoleBagItemVo>> worn;
    for (int32 place = 1; place <= 8; place++)
      if (auto other = store->GetRoleEquipByWearPos(place, false)) worn.push_back(other);
    if (row.suit_id()) suitInfo->Show(itemVo, worn);
  }
  // Follows all showing and hiding above, since the table's layout depends on which sections are
  // open; then the view goes back to its start.
  attributeTable->Reposition();
  scrollView->ResetPosition();
}

void CastingFurnaceEquipInfo::UpdateEquipScore(RoleBagItemVo& itemVo, bool needConstrast) {
  const int32 place = itemVo.eData->wear_pos(), score = itemVo.GetBattleScore();
  Show(goScoreBg, place != 9 && place != 10);
  lbScore->SetText(GetUIText("uiBagInfoTitleScore", {std::to_string(score)}));
  auto worn = needConstrast ? Store()->GetRoleEquipByWearPos(place, itemVo.IsFashionEquip()) : nullptr;
  // An empty place counts as 0, so the whole score is the gain. With 500 against a worn 620 the
  // gain is -120: the down arrow shows beside "120". Equal scores show the up arrow and 0.
  const int32 gain = score - (worn ? worn->GetBattleScore() : 0);
  Show(lbNewScore, needConstrast);
  Show(spUp, needConstrast && gain >= 0);
  Show(spDown, needConstrast && gain < 0);
  SetTxt(lbNewScore, std::abs(gain));
}
