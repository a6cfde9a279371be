/*
 * Shows one buff as an icon with its time left and its count. InitBuff binds the buff and picks
 * the pictures; from then on Update reads the buff again in each frame and hides the object once
 * the buff is over, which through OnDisable makes the grid close the gap.
 */
#include "ui/bars/BuffUiItem.h"

#include "battle/entries/BuffItem.h"
#include "data/data_buff_entry.pb.h"
#include "engine/ui/Widgets.h"
#include "lang/Numbers.h"

void BuffUiItem::InitBuff(Handle<BuffItem> item) {
  const Data::BuffEntry& row = *item->buffData;
  // Compared before the handle is replaced. A hidden item doesn't count as the same, so it is set
  // up and shown again.
  const bool isSame = object->ActiveSelf() && buffItem_ && buffItem_->buffData->id() == row.id();
  buffItem_ = item;  // it may have been given anew
  if (isSame) return;
  icon->spriteName = row.buff_picture();
  object->SetActive(true);
  if (!iconBg) return;
  iconBg->object->SetActive(!row.buff_picture().empty());
  iconBg->spriteName = row.type() == 1 ? "pic_TuanBen_BuffBG2" : "pic_TuanBen_BuffBG";
}

void BuffUiItem::Update() {
  if (!buffItem_ || buffItem_->waitForDelete) {
    buffItem_ = nullptr;
    return object->SetActive(false);
  }
  const bool isFalling = buffItem_->IsInAttenuationState();
  const auto left = static_cast<float>(isFalling ? buffItem_->AttenuationTime() : buffItem_->TotalTime());
  const int32 whole = isFalling ? buffItem_->AttenuationPeriod() : buffItem_->buffData->duration_pram();
  cdMask->fillAmount = left / static_cast<float>(whole);
  // 2340 ms gives 23 tenths; the text is built anew only when that number changes.
  if (const int32 tenths = ToInt(std::round(left / 100)); std::exchange(shownTenths_, tenths) != tenths)
    cdLabel->SetText(Decimals(left / 1000, 1, 1) + "S");
  const int32 count = buffItem_->buffTotalCount;
  countLab->object->SetActive(count > 1);
  if (std::exchange(shownCount_, count) != count) countLab->SetText(std::to_string(count));
}

void BuffUiItem::UpdateGrid() {
  if (grid_) return grid_->RepositionLater();
  grid_ = object->GetAbove<Grid>();
  if (grid_) grid_->Reposition();
}

void BuffUiItem::Fields(FieldList& f) {
  f("icon", icon)("iconBg", iconBg, Optional)("cdLabel", cdLabel)("cdMask", cdMask)("countLab", countLab);
}
