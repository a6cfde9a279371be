/*
 * Shows what a soul core gained by growing, as old and new values side by side. The old state
 * comes from the store's cache and the new one is looked up in the bag by the same id, so the
 * cache must be filled before the screen opens. SetGrowUpType has to be called beforehand too,
 * since the title depends on it. Loading then fills three grids in turn: attributes, skills and
 * things unlocked by a new star. Closing clears the cache.
 */
#include "features/soulcores/growth/SoulCoreLevelUpScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EntryMgr.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_yoke.pb.h"
#include "features/soulcores/SoulCoreAttributes.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/records/SoulCores.h"
#include "ui/SmallWords.h"

void SoulCoreLevelUpScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("panel", panel)("mask", mask)("lbTitle", lbTitle)("oldSoulCoreUpItem", oldSoulCoreUpItem);
  f("newSoulCoreUpItem", newSoulCoreUpItem)("soulCoreAttrGrid", soulCoreAttrGrid);
  f("soulCoreSkillGrid", soulCoreSkillGrid)("soulCoreUnlockGrid", soulCoreUnlockGrid)("attrGrowItem", attrGrowItem);
  f("skillGrowItem", skillGrowItem)("unlockItem", unlockItem)("lbBtnContinue", lbBtnContinue);
}

void SoulCoreGrowUpItem::Set(const std::string& name, const std::string& oldValue, const std::string& newValue) {
  SetTxt(lbName, name);
  SetTxt(lbOldValue, oldValue);
  SetTxt(lbNewValue, newValue);
}

// Kept in a static, since it is set before the screen exists; the value stays until the next call.
void SoulCoreLevelUpScreen::SetGrowUpType(GrowUpType type, Handle<SceneObject>) { growUpType = type; }

void SoulCoreLevelUpScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  title_.emplace();
  auto& c = *control;
  // Bound before the early return below, so the screen can still be closed when there is no old or
  // new core to show.
  BindClick(c.mask, On<&SoulCoreLevelUpScreen::OnClose>(this));
  SoundManager::PlayUISound(UISoundID::SoulLevelUp);
  auto store = Store();
  old_ = store->OldCacheRoleInfo()->BeforeSoulCoreItemVo;
  new_ = old_ ? store->GetSoulCoreBagItemVoById(old_->sInfo->Id) : nullptr;
  if (!new_) return;
  const int32 from = old_->sInfo->StarLv, to = new_->sInfo->StarLv;
  // Three star steps count as an awakening: 7 to 8, 11 to 12 and 15 to 16. A breach from 3 to 4,
  // or one that skips from 7 to 9, keeps the plain breach title.
  const bool isAwake = to == from + 1 && (from == 7 || from == 11 || from == 15);
  // Indexed by the value of GrowUpType, so the order here must follow that enum.
  static constexpr const char* kTitles[] = {"uiSoulCoreLevelUp", "uiSoulCoreBreach", "uiSoulCoreAdvanced"};
  SetTxt(c.lbTitle,
         GetUIText(growUpType == GrowUpType::SoulCore_Breach && isAwake ? "uiSoulCoreAwake"
                                                                        : kTitles[static_cast<size_t>(growUpType)]));
  c.oldSoulCoreUpItem->Init(old_, c.panel);
  c.newSoulCoreUpItem->Init(new_, c.panel);
  for (Handle<Component> copyFrom :
       {Handle<Component>(c.attrGrowItem), Handle<Component>(c.skillGrowItem), Handle<Component>(c.unlockItem)})
    Show(copyFrom, false);
  ShowAttributes();
  ShowSkills();
  ShowUnlocked();
}
void SoulCoreLevelUpScreen::InitLanguage() { SetTxt(control->lbBtnContinue, GetUIText("uiTouchToContinue")); }
// The cached old core is dropped here, after the Show methods have used it, so that it does not
// linger into the next growth.
void SoulCoreLevelUpScreen::OnClose() {
  ScreenBase::OnClose();
  title_.reset();
  Store()->OldCacheRoleInfo()->ClearAttrData();
}

// ---- What has grown

static std::string AttributeText(const SoulCoreItemVo& core, int32 attribute) {
  const SoulCoreInfo& info = *core.sInfo;
  auto tables = DataManager::Instance();
  auto entry = tables->GetEntryById(SoulCoreAttributes::TypeOf(*core.sData, attribute));
  // An entry of another type, or one without an attribute row, is shown as "0".
  auto its = entry && entry->entry_type() == 1 ? tables->GetAttributeEntryById(entry->entry_pram(), 1) : nullptr;
  if (!its) return "0";
  const bool isPercent = its->pram_type() == 2;
  // The level bonus from the entries is added for the old and the new core alike, so it does not
  // appear as a gain.
  const float value = SoulCoreAttributes::ValueOf(*core.sData, attribute, info.Lv + Store()->EntryMgr()->soulLevelUp,
                                                  info.ProgLv, info.StarLv);
  // Percent values are stored in tenths and rounded up: 123 becomes 12.3 and is shown as "13%".
  return std::to_string(ToInt(std::ceil(isPercent ? value * 0.1f : value))) + (isPercent ? "%" : "");
}

void SoulCoreLevelUpScreen::ShowAttributes() {
  auto& c = *control;
  for (int32 attribute = 1; attribute <= 3; attribute++) {
    // The old core's row decides which attributes are listed and how they are named; an attribute
    // without an entry gets no line.
    auto entry = DataManager::Instance()->GetEntryById(SoulCoreAttributes::TypeOf(*old_->sData, attribute));
    if (!entry) continue;
    AddChild(c.soulCoreAttrGrid->object, c.attrGrowItem)
        ->Set(GetUIText(entry->desc(), {""}), AttributeText(*old_, attribute), AttributeText(*new_, attribute));
  }
  c.soulCoreAttrGrid->Reposition();
}

// Pairs the slots of both states by place and lists those whose level rose. A slot that was still
// locked at the old star is left out here, as ShowUnlocked deals with new skills. Both values are
// shown against the new maximum, such as "3/6" and "5/6".
void SoulCoreLevelUpScreen::ShowSkills() {
  constexpr float kBesideSkills = -347, kAlone = -104;
  auto& c = *control;
  const auto before = SoulCoreUtils::SkillSlots(*old_->sData, *old_->sInfo);
  bool isAny = false;
  for (auto& now : SoulCoreUtils::SkillSlots(*new_->sData, *new_->sInfo))
    for (auto& then : before) {
      if (then.place != now.place || old_->sInfo->StarLv < then.star || then.skill->lv >= now.skill->lv) continue;
      auto skill = DataManager::Instance()->GetSoulcoreSkillInfo(then.skillId, now.skill->lv);
      if (!skill) continue;
      const std::string most = "/" + std::to_string(now.skill->lvMax);
      AddChild(c.soulCoreSkillGrid->object, c.skillGrowItem)
          ->Set(GetUIText(skill->name()), std::to_string(then.skill->lv) + most, std::to_string(now.skill->lv) + most);
      isAny = true;
    }
  // Without a skill line the attribute grid moves from -347 to -104, as it then stands alone.
  c.soulCoreAttrGrid->object->localPosition.x = isAny ? kBesideSkills : kAlone;
  c.soulCoreSkillGrid->Reposition();
}

void SoulCoreLevelUpScreen::ShowUnlocked() {
  auto& c = *control;
  auto tables = DataManager::Instance();
  auto store = Store();
  // The old star is excluded and the new one included: from 3 to 5, stars 4 and 5 count. If the
  // star did not change, nothing is reached and the grid stays empty.
  auto isReached = [from = old_->sInfo->StarLv, to = new_->sInfo->StarLv](int32 star) {
    return from < star && star <= to;
  };
  auto add = [&] { return AddChild(c.soulCoreUnlockGrid->object, c.unlockItem); };
  const Data::Soulcore& row = *old_->sData;
  for (auto& fused : tables->GetSkillHunsByRole(row.id(), store->RoleJobId(), store->OnlyJobId()))
    if (isReached(fused->unlock())) add()->InitFusionUnlock(fused);
  // The stars that its old row asked for bring the skills of the new one.
  const auto before = SoulCoreUtils::SkillSlots(row, *new_->sInfo);
  const auto now = SoulCoreUtils::SkillSlots(*new_->sData, *new_->sInfo);
  // Both lists are read by the same index, so the two rows must have their slots in the same order
  // and number. New skills are shown at level 1.
  for (size_t i = 0; i < now.size(); i++)
    if (now[i].skillId > 0 && isReached(before[i].star))
      add()->InitSkillUnlock(tables->GetSoulcoreSkillInfo(now[i].skillId, 1));
  const auto levels = tables->GetSoulcoreYokeInfo(row.yoke_id());
  if (std::ranges::any_of(levels, [&](auto& level) { return isReached(level->effect_star()); }))
    add()->InitYokeUnlock();
  const auto story = Split(row.record_desc(), ';');
  // Parts are split by semicolons and their fields by commas, the first field being the star. With
  // "4,a;8,b" a step from 3 to 4 reaches the first part. Parts with fewer than two fields are
  // ignored, and several reached parts still give one line.
  if (std::ranges::any_of(story, [&](auto& part) {
        const auto fields = Split(part, ',');
        return fields.size() >= 2 && isReached(Ex::ParseInt(fields[0]));
      }))
    add()->InitStoryUnlock();
  c.soulCoreUnlockGrid->Reposition();
}

SCREEN(SoulCoreLevelUpScreen);
