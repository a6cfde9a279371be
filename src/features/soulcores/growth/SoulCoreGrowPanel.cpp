/*
 * Holds what the growing pages share: reading the chosen cores, working out what they would bring,
 * and previewing it in the details view. The core that grows is the store's selected one, and
 * lstChooseItems names those to be used up. Chosen feeds GainOfChosen, that feeds HeightAt, and
 * ShowProspect turns both into bars, attributes and force. These previews read the selected core
 * directly, so one must be selected before they are called.
 */
#include "features/soulcores/growth/SoulCoreGrowPanel.h"

#include "battle/unit/FightForce.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_soulcore_starup.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagCultivateControl.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"

static Ptr<Data::SoulcoreExp> LevelRow(const SoulCoreItemVo& core, int32 star, int32 level) {
  return DataManager::Instance()->GetSoulcoreExpInfo(star, level, core.sData->quality());
}

Shared<SoulCoreItemVo> SoulCoreGrowPanel::Grown() const { return Store()->soulCoreSelect; }
Handle<SoulCoreBagInfo> SoulCoreGrowPanel::Details() const { return soulCoreCultivate->mSoulCoreBagInfo; }
bool SoulCoreGrowPanel::IsChosen(int32 id) const { return id > 0 && Has(lstChooseItems, id); }

// Empty places and ids that the store no longer finds drop out, so the result can be shorter than
// lstChooseItems.
std::vector<Shared<SoulCoreItemVo>> SoulCoreGrowPanel::Chosen() const {
  std::vector<Shared<SoulCoreItemVo>> cores;
  for (int32 id : lstChooseItems)
    if (auto core = Store()->GetSoulCoreBagItemVoById(id)) cores.push_back(core);
  return cores;
}

void SoulCoreGrowPanel::ShowPanel() {
  object->SetActive(true);
  UpdatePanel();
}
void SoulCoreGrowPanel::FollowBag() {
  Offer();
  ShowCount();
  ShowChoice();
}
void SoulCoreGrowPanel::UpdateSelected() {
  Offer();
  soulCoreCultivate->UpdateBagRows(false);
}

int32 SoulCoreGrowPanel::OfferedCount() const {
  return Store()->GetSoulCoreCountByBagType(SoulCoreBagShowType::Cultivate_All, SoulCoreSortType::BagSortType_Quality);
}
void SoulCoreGrowPanel::ShowCount() const {
  SetTxt(soulCoreCultivate->mControl->lbBagStatistic,
         std::to_string(OfferedCount()) + "[b7b2ad]/" + std::to_string(Store()->MaxSoulCoreBagNum));
}

// ---- What is to come

SoulCoreUtils::Gain SoulCoreGrowPanel::GainOfChosen() const {
  // The materials hold raw pointers into these cores, so this list has to stay alive until GainOf
  // has returned.
  const auto chosen = Chosen();
  std::vector<SoulCoreUtils::Material> materials;
  for (auto& core : chosen)
    materials.push_back(
        {core->sData.Get(), core->sInfo.Get(), LevelRow(*core, core->sInfo->StarLv, core->sInfo->Lv).Get()});
  return SoulCoreUtils::GainOf(*Grown()->sData, *Grown()->sInfo, materials);
}

// A level without a row counts as needing 0 experience. The gain is worked out anew at each call,
// so the result follows the current choice.
SoulCoreUtils::Height SoulCoreGrowPanel::HeightAt(int32 star) const {
  const auto core = Grown();
  return SoulCoreUtils::HeightAfter(*core->sInfo, GainOfChosen(), star, [&](int32 level) {
    auto row = LevelRow(*core, star, level);
    return row ? row->upgrade_exp() : 0;
  });
}

void SoulCoreGrowPanel::ShowProspect(int32 star) const {
  const auto core = Grown();
  const SoulCoreInfo& info = *core->sInfo;
  auto gain = GainOfChosen();
  // What its skills have no room for is lost.
  auto next = star > info.StarLv ? DataManager::Instance()->GetSoulcoreStarupInfo(star) : nullptr;
  // Counts how many skill levels still fit. A slot open at the target star with level 3 of 5, and
  // a star row that adds 1 to the limit, gives 5 + 1 - 3 = 3; with no further limits gained, 4
  // offered levels are cut to 3. Without a star rise nothing is added to the limit.
  int32 room = gain.limits;
  for (auto& slot : SoulCoreUtils::SkillSlots(*core->sData, info))
    if (slot.skillId > 0 && slot.star <= star)
      room += slot.skill->lvMax + (next ? next->skill_addlimit() : 0) - slot.skill->lv;
  gain.skillLevels = std::min(gain.skillLevels, room);
  const auto height = HeightAt(star);
  const SoulCoreBagInfo::State after = {height.level, gain.progress, star};
  auto details = Details();
  // A missing row or one that needs no experience gives a full bar, which also avoids dividing by
  // zero.
  auto share = [&](int32 experience, int32 itsStar, int32 level) {
    auto row = LevelRow(*core, itsStar, level);
    return row && row->upgrade_exp() > 0 ? static_cast<float>(experience) / static_cast<float>(row->upgrade_exp())
                                         : 1.0f;
  };
  const bool isHigher = height.level > info.Lv;
  // The level cap is ten per star, so at star 3 the bar is full from level 30 on.
  const bool isAtLimit = height.level >= star * 10;
  // The old share belongs to the old level; once the level rises, that part of the bar starts at
  // 0.
  details->ShowExperience(isHigher ? 0 : share(info.exp, info.StarLv, info.Lv),
                          isAtLimit ? 1 : share(height.experience, star, height.level));
  details->ShowProgressAfter(gain.progress);
  // gain.progress is the progress reached afterwards, not the amount added, so it is compared with
  // the present ProgLv.
  if (isHigher || gain.progress > info.ProgLv || star > info.StarLv)
    details->ShowAttributesAfter(after);
  else
    details->HideAttributesAfter();
  details->ShowForceAfter(after, Ex::GetTotalSkillLv(core.Get(), star == info.StarLv ? -1 : star) + gain.skillLevels);
  details->SetSoulcoreLV(height.level, isHigher, false);
}

void SoulCoreGrowPanel::ShowNoProspect() const { Details()->HideAfter(); }

// Sends at once when nothing is chosen or no chosen core is a fighter of quality 3 or more;
// otherwise sending waits on the dialog.
void SoulCoreGrowPanel::AskThen(Action<> send) {
  constexpr int32 kOfValue = 3;
  const auto chosen = Chosen();
  auto isOfValue = [](auto& core) {  // a material is there to be used up
    return SoulCoreUtils::IsFighter(*core->sData) && core->sData->quality() >= kOfValue;
  };
  if (std::ranges::none_of(chosen, isOfValue)) return send();
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIPopTips_SureUseSoulcore", PopDlgStyle::PS_YESNO, send);
}
