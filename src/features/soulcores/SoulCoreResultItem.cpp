/*
 * Shows a soul core with the level and experience it had, then plays the gain of the instance on
 * its bar. UpdateSoulCoreItem draws the starting state and starts ShowExperience, which works from
 * that state and raises the labels level by level. A click asks the store for the current record
 * instead.
 */
#include "features/soulcores/SoulCoreResultItem.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/SmallWords.h"

void SoulCoreResultItem::Fields(FieldList& f) {
  SoulCoreItemControl::Fields(f);
  f("lbSoulCoreName", lbSoulCoreName)("lbCurLevel", lbCurLevel)("spExpProgress", spExpProgress);
  f("twExpChange", twExpChange);
}

void SoulCoreResultItem::Start() { BindClick(btnSoulCoreItem, On<&SoulCoreResultItem::OnClickItem>(this)); }

static Ptr<Data::SoulcoreExp> LevelRow(const SoulCoreItemVo& core, int32 level) {
  return DataManager::Instance()->GetSoulcoreExpInfo(core.sInfo->StarLv, level, core.sData->quality());
}

void SoulCoreResultItem::UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) {
  if (!core) return;
  mBagItemVo = core;
  const SoulCoreInfo& info = *core->sInfo;
  // Quality 5 borrows the frame and name colour of 4; the experience rows are still looked up with
  // the real quality.
  const int32 quality = core->sData->quality() == 5 ? 4 : core->sData->quality();
  auto cell = object->GetOrAdd<SoulCoreBagItem>();
  cell->mControl = this;
  cell->UpdateSoulCoreItem(core);
  ItemShowCompent::SetItemQuality(spQualityBg, quality, 1);
  SetTxt(lbSoulCoreName, GetUIText(core->sData->name()));
  lbSoulCoreName->color = DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(quality));
  SetTxt(lbCurLevel, info.Lv);
  SetTxt(lbOrderNum, info.ProgLv > 0 ? std::to_string(info.ProgLv) : "");
  auto row = LevelRow(*core, info.Lv);
  const int32 needed = row ? row->upgrade_exp() : 0;
  // No row gives an empty bar; a row that asks for no experience gives a full one, and then
  // nothing is played.
  spExpProgress->fillAmount = !row ? 0 : needed < 1 ? 1 : static_cast<float>(info.exp) / static_cast<float>(needed);
  if (needed >= 1) StartRoutine(ShowExperience());
}

Routine SoulCoreResultItem::ShowExperience() {
  constexpr Color kRisen{0.9529412f, 0.8392157f, 0.6745098f, 1};
  // The routine's own reference: mBagItemVo may be replaced during the waits.
  const auto core = mBagItemVo;
  auto level = DataManager::Instance()->GetInstById(Store()->InstEnterId(), -1);
  int32 experience = core->sInfo->exp + (level ? level->soulcore_exp() : 0), height = core->sInfo->Lv;
  // One pass fills the bar once. With 80 experience, 150 gained and 100 needed, the bar runs from
  // 0.8 to 1 and 130 are left; if the next level needs 200, it runs from 0 to 0.65 and the routine
  // ends. A level without a row or a cost also ends it, with the bar left full.
  for (auto row = LevelRow(*core, height); row && row->upgrade_exp() > 0; row = LevelRow(*core, height)) {
    const int32 needed = row->upgrade_exp();
    // A bar left full by the pass before starts again from empty.
    const float from = spExpProgress->fillAmount < 1 ? spExpProgress->fillAmount : 0;
    const float to = experience < needed ? static_cast<float>(experience) / static_cast<float>(needed) : 1;
    twExpChange->SetEnabled(true);
    twExpChange->PlayFrom(from, to, twExpChange->duration);
    const float seconds = twExpChange->duration;
    AWAIT(Seconds(seconds));
    if (experience < needed) co_return;
    experience -= needed;
    height++;
    for (auto& label : {lbLevelNum, lbCurLevel}) {
      SetTxt(label, height);
      label->color = kRisen;
    }
  }
}

// Shows the core as the bag holds it now, not as it was before the level.
void SoulCoreResultItem::OnClickItem() {
  auto core = mBagItemVo ? Store()->GetSoulCoreBagItemVoById(mBagItemVo->sInfo->Id) : nullptr;
  if (!core) return;
  Click();
  details_.OpenSoulcore(this, core);
}
