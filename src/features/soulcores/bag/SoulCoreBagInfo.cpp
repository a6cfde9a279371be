/*
 * Fills the panel with the details of one soul core and lays a preview of its growth over them.
 * UpdateSoulCoreInfo is the way in: it keeps the core and the type of the panel, then has a Set
 * method fill each section from them, or hides the panel if there is no core. ShowAttributesAfter,
 * ShowForceAfter, ShowProgressAfter and ShowExperience add what growth would bring, and HideAfter
 * restores the present state. They all read mItemInfo, so a core has to be shown first. With
 * stranger set, the player's own bonuses are left out and the stranger's role decides the fusion
 * skills.
 */
#include "features/soulcores/bag/SoulCoreBagInfo.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/FightForce.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_entry.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "engine/render/Renderer.h"
#include "engine/video/VideoPlayer.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/soulcores/SoulCoreAttributes.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using enum SoulCorepBagPanelType;

namespace {

// For a level as it is, one in a preview, and one that has reached the limit of its star.
const Color kLevel = ToColor(0xf3d6ac), kLevelAdd = ToColor(0x7cfaff), kLevelMax = ToColor(0xffeb04);
// Opening colour tags that are put before a value, for the present one and for the one in a
// preview.
constexpr const char *kPresent = "[f7e5be]", *kAdded = "[7CFAFF]";

}  // namespace

// ---- A line

void SoulCoreAttr::ShowValue(const std::string& text) {
  SetTxt(lbSoulCoreAttributVal, text);
  // A fresh value also ends a preview on this line, so SetAttributes needs no clearing of its own.
  HideAdded();
}
// The two labels take turns in one place. The fade starts over with each call, so lines that are
// filled in one pass pulse together.
void SoulCoreAttr::ShowAdded(const std::string& text) {
  Show(lbSoulCoreAttributVal, false);
  Show(lbSoulCoreAttributValAdd, true);
  SetTxt(lbSoulCoreAttributValAdd, text);
  if (auto fade = lbSoulCoreAttributValAdd->Get<AlphaTween>()) fade->ResetToBeginning();
}
void SoulCoreAttr::HideAdded() {
  Show(lbSoulCoreAttributVal, true);
  Show(lbSoulCoreAttributValAdd, false);
}

void SoulCoreInfoControl::Fields(FieldList& f) {
  DetailControl::Fields(f);
  f("lbSoulCoreName", lbSoulCoreName)("lbSoulCoreType", lbSoulCoreType)("lbSoulCoreLevel", lbSoulCoreLevel);
  // Parts marked Optional may be missing from a layout, so code that reaches into one of them
  // tests it first, as SetLook does with spSoulCoreIconQualityBg.
  f("lbSoulCoreLevelMax", lbSoulCoreLevelMax)("spSoulCoreProgress", spSoulCoreProgress, Optional);
  f("spSoulCoreProgressAdd", spSoulCoreProgressAdd, Optional)("spSoulCoreIcon", spSoulCoreIcon);
  f("spSoulCoreIconQualityBg", spSoulCoreIconQualityBg, Optional)("goInfoQualityBg", goInfoQualityBg, Optional);
  f("spExpProgress", spExpProgress)("spExpProgressAdd", spExpProgressAdd)("lbLevelMax", lbLevelMax, Optional);
  f("starGrid", starGrid)("spStar", spStar)("btnSoulCoreFetter", btnSoulCoreFetter);
  f("lbSoulCoreFetterCount", lbSoulCoreFetterCount, Optional)("lbSoulCoreFetterMax", lbSoulCoreFetterMax, Optional);
  f("spFetterProgress", spFetterProgress, Optional)("lbSoulCoreCostDes", lbSoulCoreCostDes);
  f("lbSoulCoreCost", lbSoulCoreCost)("soulCoreAttributeGrid", soulCoreAttributeGrid);
  // Three lines, where index i stands for attribute i + 1 of the data row.
  f("lbSoulCoreAttributes", lbSoulCoreAttributes, 3)("soulCoreForce", soulCoreForce, Optional);
  f("lbSPSoulCoreSkill", lbSPSoulCoreSkill)("soulCoreSkillGrid", soulCoreSkillGrid);
  f("soulCoreSkillItems", soulCoreSkillItems, 6)("soulCoreSkillFusion", soulCoreSkillFusion);
  f("lbNoSkill", lbNoSkill)("lbSkillTitle", lbSkillTitle, Optional)("soulcoreSkillTips", soulcoreSkillTips);
  f("btnSoulCoreStory", btnSoulCoreStory)("spSoulCoreStoryRedpoint", spSoulCoreStoryRedpoint, Optional);
  f("goSoulCoreStoryPanel", goSoulCoreStoryPanel, Optional)("goSoulCoreStoryTips", goSoulCoreStoryTips);
  f("btnSoulCoreStoryTipsMask", btnSoulCoreStoryTipsMask)("soulCoreStoryTable", soulCoreStoryTable, Optional);
  f("soulCoreStoryTipsTable", soulCoreStoryTipsTable)("lbSoulCoreStory", lbSoulCoreStory, Optional);
  f("lbSoulCoreStoryTips", lbSoulCoreStoryTips)("lbStoryTitle", lbStoryTitle, Optional);
  f("soulCoreHandleBtnGrid", soulCoreHandleBtnGrid)("btnSoulCoreEquip", btnSoulCoreEquip);
  f("btnSoulCoreUnequip", btnSoulCoreUnequip)("btnSoulCoreChange", btnSoulCoreChange);
  f("btnSoulCoreCultivate", btnSoulCoreCultivate)("cultivateRedPoint", cultivateRedPoint, Optional);
  f("btnEnterTrialRoom", btnEnterTrialRoom, Optional)("lbSoulCoreEquip", lbSoulCoreEquip, Optional);
  f("lbSoulCoreUnequip", lbSoulCoreUnequip, Optional)("lbSoulCoreChange", lbSoulCoreChange, Optional);
  f("lbSoulCoreCultivate", lbSoulCoreCultivate, Optional)("lbSoulCoreFetter", lbSoulCoreFetter, Optional);
  f("btnSoulCoreAudio", btnSoulCoreAudio, Optional)("SoulCoreAudio", SoulCoreAudio, Optional);
  f("btnSoulCoreAudioMask", btnSoulCoreAudioMask, Optional)("SoulCoreDetaiAudioObj", SoulCoreDetaiAudioObj, Optional);
  f("moviePlayerA", moviePlayerA, Optional)("SoulCoreDetaiAudioCtrl", SoulCoreDetaiAudioCtrl, Optional);
}

// ---- The panel

void SoulCoreBagInfo::Start() {
  auto& c = *mControl;
  // Passes over buttons that the layout doesn't have, such as the optional btnEnterTrialRoom.
  auto bind = [](Handle<SceneObject> button, Action<Handle<SceneObject>> click) {
    if (button) BindClick(button, click);
  };
  bind(c.btnSoulCoreStory, On<&SoulCoreBagInfo::OnClickSoulCoreStory>(this));
  bind(c.btnSoulCoreFetter, On<&SoulCoreBagInfo::OnClickSoulCoreFetter>(this));
  bind(c.btnSoulCoreUnequip, On<&SoulCoreBagInfo::OnClickSoulCoreUnequip>(this));
  bind(c.btnSoulCoreChange, On<&SoulCoreBagInfo::OnClickSoulCoreChange>(this));
  bind(c.btnSoulCoreCultivate, On<&SoulCoreBagInfo::OnClickSoulCoreCultivate>(this));
  bind(c.btnEnterTrialRoom, On<&SoulCoreBagInfo::OnClickEnterTrialRoom>(this));
  bind(c.btnInfoCloseMask, On<&SoulCoreBagInfo::OnClickClose>(this));
  bind(c.btnSoulCoreAudio, On<&SoulCoreBagInfo::OnClickSoulCoreAudio>(this));
  // Makes a click handler for a mask that hides the panel given to it. The handle is copied into
  // the handler, so it is the one found at Start.
  auto closes = [this](Handle<SceneObject> panel) {
    return Action<Handle<SceneObject>>(this, [panel] {
      SoundManager::PlayUISound(UISoundID::BtnBack);
      Show(panel, false);
    });
  };
  bind(c.btnSoulCoreStoryTipsMask, closes(c.goSoulCoreStoryTips));
  bind(c.btnSoulCoreAudioMask, closes(c.SoulCoreAudio));
  // The index bound here is the place of a slot, by which OnClickSkill finds the skill again.
  for (size_t i = 0; i < c.soulCoreSkillItems.size(); i++)
    bind(c.soulCoreSkillItems[i]->btnSkillItem, {this, [this, i](auto) { OnClickSkill(i); }});
  SetTxt(c.lbSkillTitle, GetUIText("soulcoreskillDes"));
  SetTxt(c.lbStoryTitle, GetUIText("soulcorestoryDes"));
  SetTxt(c.lbSoulCoreFetter, GetUIText("SoulCoreFetter"));
  SetTxt(c.lbSoulCoreEquip, GetUIText("SoulCoreEquip"));
  SetTxt(c.lbSoulCoreUnequip, GetUIText("SoulCoreUnequip"));
  SetTxt(c.lbSoulCoreChange, GetUIText("SoulCoreChange"));
  SetTxt(c.lbSoulCoreCultivate, GetUIText("SoulCoreCultivate"));
}

void SoulCoreBagInfo::UpdateSoulCoreInfo(Shared<SoulCoreItemVo> itemVo, SoulCorepBagPanelType panelType) {
  if (!mControl) mControl = Get<SoulCoreInfoControl>();
  // Set before anything else, because the methods below take no core and read it from here. A null
  // core stops after hiding the panel, and infoPanelType then keeps its last value.
  mItemInfo = itemVo;
  Show(mControl, static_cast<bool>(itemVo));
  if (!itemVo) return;
  infoPanelType = panelType;
  auto& c = *mControl;
  const bool isFighter = SoulCoreUtils::IsFighter(*itemVo->sData);
  SetEnterTrialRoomShow(panelType == SoulCorePreview);
  SetFetter();
  Show(c.goSoulCoreStoryTips, false);
  Show(c.SoulCoreAudio, false);
  Show(c.btnSoulCoreAudio, !itemVo->sData->movie().empty());
  SetLook();
  SetCost();
  SetAttributes();
  SetSkills();
  SoulCoreStars::Show(c.starGrid, c.spStar, itemVo->sInfo->StarLv, c.infoPanels[0], true);
  SetStory();
  SetLevel();
  // Hidden first, so that the buttons of the previous panel type don't remain. Only the bag and,
  // for fighters, the two panels for linking go on to set theirs.
  Show(c.soulCoreHandleBtnGrid, false);
  if (panelType == SoulCoreBag) SetBagButtons();
  if (isFighter && (panelType == SkillLinkSoulcore || panelType == SoulCoreEquip)) SetLinkButtons();
  SetMovie();
}

void SoulCoreBagInfo::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // Besides emptying the panel, this makes an effect that is still loading destroy itself on
  // arrival in ShowIsCherish.
  mItemInfo = nullptr;
  Show(mControl, false);
  close();
}

void SoulCoreBagInfo::SetLook() {
  auto& c = *mControl;
  const Data::Soulcore& row = *mItemInfo->sData;
  static constexpr const char* kTypes[] = {"attack_soulcorebag", "defend_soulcorebag", "resume_soulcorebag",
                                           "skill_soulcorebag"};
  const int32 type = row.type();
  SetTxt(c.lbSoulCoreName, GetUIText(row.name()));
  // Types 1 to 4 have their own word, so type 2 takes kTypes[1], the one for defence. Any other
  // number counts as material.
  SetTxt(c.lbSoulCoreType,
         GetUIText("soulcoretypeDes") + GetUIText(type >= 1 && type <= 4 ? kTypes[type - 1] : "material_soulcorebag"));
  Color color;
  std::string background, icon;
  DataManager::GetQualityInfoColor(static_cast<SoulCore_QUALITY>(row.quality()), color, background, icon);
  c.lbSoulCoreName->color = c.lbSoulCoreType->color = color;
  c.lbSoulCoreName->effect = row.quality() > 3 ? LabelEffect::Outline : LabelEffect::None;
  for (auto& part : c.goInfoQualityBg) part->spriteName = background;
  if (c.spSoulCoreIconQualityBg) c.spSoulCoreIconQualityBg->spriteName = icon;
  SoulCoreBagItem::SetSoulCoreIcon(c.spSoulCoreIcon, row.icon_res());
  ShowIsCherish(row.is_cherish());
  Show(c.spSoulCoreProgress, true);
  if (c.spSoulCoreProgress) c.spSoulCoreProgress->spriteName = SoulCoreUtils::ProgressSprite(mItemInfo->sInfo->ProgLv);
  // Clears the preview that may be left from the core shown before.
  Show(c.spSoulCoreProgressAdd, false);
}

// The effect loads with a delay, so there are three states: none, loading and present. A second
// call while it loads must not start another, and one that arrives late must still fit the core
// shown by then.
void SoulCoreBagInfo::ShowIsCherish(bool isCherish) {
  if (!isCherish) return Destroy(std::exchange(spIsCherish_, nullptr));
  // The flag is raised within the test itself, and only when no effect is there yet; the callback
  // lowers it.
  if (spIsCherish_ || std::exchange(isLoadingCherish_, true)) return;
  auto lay = [this](Handle<SceneObject> effect) {
    isLoadingCherish_ = false;
    // The player may have closed the panel or gone on to a core without this mark in the meantime.
    if (!mItemInfo || !mItemInfo->sData->is_cherish()) return Destroy(effect);
    spIsCherish_ = effect;
    // Its renderers exist only from now on, so their order has to be set again.
    ResetStarOrder();
  };
  AttachAsset("arts/effect/$2d_prefeb/$UI_Soulcore/UI_Soulcore_CherishICOBag_eff.prefab",
              mControl->spSoulCoreIcon->object, {this, lay});
}

// Stars and effect are drawn one step above the first panel: if that has the order 20, they get
// 21. Call it again whenever the order of the panel changes.
void SoulCoreBagInfo::ResetStarOrder() {
  const int32 order = mControl->infoPanels[0]->sortingOrder + 1;
  SoulCoreStars::SetOrder(mControl->starGrid, order);
  if (!spIsCherish_) return;
  for (auto& renderer : spIsCherish_->GetAllBelow<Renderer>(true)) renderer->sortingOrder = order;
}

// ---- Level and cost

static void SetLevelLabel(Handle<Label> label, const std::string& text, bool isAdd, bool isLvMax) {
  label->SetText(text);
  // A preview wins over the limit: a level to come is shown in kLevelAdd even if isLvMax holds
  // too.
  label->color = isAdd ? kLevelAdd : isLvMax ? kLevelMax : kLevel;
  auto tween = label->Get<ScaleTween>();
  if (!tween) return;
  tween->SetEnabled(isAdd);
  tween->ResetToBeginning();  // of its own size again, if nothing is to come
}
void SoulCoreBagInfo::SetSoulcoreLV(int32 lv, bool isAdd, bool isLvMax) {
  SetLevelLabel(mControl->lbSoulCoreLevel, std::to_string(lv), isAdd, isLvMax);
}
void SoulCoreBagInfo::SetSoulcoreLvMax(int32 lvMax, bool isAdd, bool isLvMax) {
  SetLevelLabel(mControl->lbSoulCoreLevelMax, "[f3d6ac]/[-]" + std::to_string(lvMax), isAdd, isLvMax);
  Show(mControl->lbSoulCoreLevelMax, lvMax > 0);  // materials have no levels
}

void SoulCoreBagInfo::SetLevel() {
  auto& c = *mControl;
  auto tables = DataManager::Instance();
  const SoulCoreInfo& info = *mItemInfo->sInfo;
  const int32 quality = mItemInfo->sData->quality();
  const bool isFighter = SoulCoreUtils::IsFighter(*mItemInfo->sData);
  const int32 lvMax = tables->GetSoulcoreMaxLvInStar(info.StarLv, quality);
  SetSoulcoreLvMax(lvMax, false, false);
  // Measured against the limit of the present star, so a core that can still gain a star is marked
  // here too.
  SetSoulcoreLV(info.Lv, false, isFighter && info.Lv >= lvMax);
  auto here = tables->GetSoulcoreExpInfo(info.StarLv, info.Lv, quality);
  // The part of the bar that is filled. Materials have it full, a level without a row has it
  // empty, and a row that asks for no experience has it full, which also avoids a division by
  // zero. Otherwise 150 of 600 gives 0.25; the casts keep the fraction.
  const float share = !isFighter ? 1
                      : !here    ? 0
                      : here->upgrade_exp() < 1
                          ? 1
                          : static_cast<float>(info.exp) / static_cast<float>(here->upgrade_exp());
  ShowExperience(share);
  // At the end of its last star.
  const bool isAtEnd = isFighter && info.Lv == info.StarLv * 10 &&
                       !tables->GetSoulcoreExpInfo(info.StarLv + 1, info.StarLv * 10 + 10, quality);
  // Levels go by tens to a star: at star 3 and level 30 the row for star 4 and level 40 is looked
  // up, and if there is none, the bar turns grey and the label for the highest level appears.
  c.spExpProgress->color = isAtEnd ? ToColor(0x808080) : ToColor(0xf6a55c);
  Show(c.lbLevelMax, isAtEnd);
}

void SoulCoreBagInfo::SetCost() {
  auto& c = *mControl;
  // The reduction belongs to the player, so it doesn't count for a stranger's core. A cost of 10
  // with a reduction of 3 shows 7, with 12 it shows 0, and a negative reduction is ignored.
  const int32 cost = mItemInfo->sData->cost(), less = stranger ? 0 : Store()->SoulNeedLess();
  SetTxt(c.lbSoulCoreCostDes, GetUIText("soulcorecostDes"));
  SetTxt(c.lbSoulCoreCost, std::max(cost - std::max(less, 0), 0));
  if (less > 0) c.lbSoulCoreCost->color = Color::green;
}

// ---- Attributes

void SoulCoreBagInfo::SetAttributes() {
  auto& c = *mControl;
  const Data::Soulcore& row = *mItemInfo->sData;
  const SoulCoreInfo& info = *mItemInfo->sInfo;
  const bool isFighter = SoulCoreUtils::IsFighter(row);
  Show(c.soulCoreAttributeGrid, isFighter);
  Show(c.lbSPSoulCoreSkill, !isFighter);
  Show(c.soulCoreForce, isFighter);
  // Materials have no values to list; the text of the entry in their first attribute says what
  // they are for.
  if (!isFighter) {
    auto use = DataManager::Instance()->GetEntryById(row.attribute1_type());
    return SetTxt(c.lbSPSoulCoreSkill, use ? GetUIText(use->desc()) : "");
  }
  // The levels that the player's entries add count for the values below, while SetLevel shows the
  // core's own level without them.
  const int32 raised = stranger ? 0 : Store()->EntryMgr()->soulLevelUp;
  const State now = {info.Lv + raised, info.ProgLv, info.StarLv};
  for (size_t i = 0; i < c.lbSoulCoreAttributes.size(); i++) {
    auto& line = *c.lbSoulCoreAttributes[i];
    const int32 attribute = static_cast<int32>(i) + 1;
    line.entryData = DataManager::Instance()->GetEntryById(SoulCoreAttributes::TypeOf(row, attribute));
    // Whether a line is active also tells ShowAttributesAfter which attributes exist, so don't
    // hide one for another reason.
    line.object->SetActive(static_cast<bool>(line.entryData));
    if (!line.entryData) continue;
    const float value = SoulCoreAttributes::ValueOf(row, attribute, now.level, now.progress, now.star);
    const auto text = SoulCoreAttributes::TextOf(row, attribute, value, kPresent);
    SetTxt(line.lbSoulCoreAttributTitle, text.title);
    line.ShowValue(text.value);
  }
  c.soulCoreAttributeGrid->Reposition();
  if (!c.soulCoreForce) return;
  SetTxt(c.soulCoreForce->lbSoulCoreAttributTitle, GetUIText("SoulcoreBattleLvTitle"));
  c.soulCoreForce->ShowValue(std::to_string(Ex::GetSoulCoreFightLevel(mItemInfo->sInfo.Get(), mItemInfo->sData)));
}

void SoulCoreBagInfo::ShowAttributesAfter(const State& after) {
  auto& c = *mControl;
  const Data::Soulcore& row = *mItemInfo->sData;
  for (size_t i = 0; i < c.lbSoulCoreAttributes.size(); i++) {
    auto& line = *c.lbSoulCoreAttributes[i];
    if (!line.object->ActiveSelf()) continue;
    const int32 attribute = static_cast<int32>(i) + 1;
    // The state is used as it is given: soulLevelUp, which SetAttributes adds to the level, is not
    // added here.
    const float value = SoulCoreAttributes::ValueOf(row, attribute, after.level, after.progress, after.star);
    const auto text = SoulCoreAttributes::TextOf(row, attribute, value, kAdded);
    // Some attributes may come back as a title without a value; then the title is shown in its
    // place.
    const std::string shown = text.value.empty() ? text.title : text.value;
    // Index 2 is the third attribute, which has a colour of its own around the text.
    line.ShowAdded(i == 2 ? "[de8434]" + shown + "[-]" : shown);
  }
}

void SoulCoreBagInfo::ShowForceAfter(const State& after, int32 skillLevels) {
  if (!mControl->soulCoreForce) return;
  const int32 force = Ex::GetSoulCoreFightLevel(mItemInfo->sData, after.level, after.star, after.progress, skillLevels);
  // Compared with the present force, so that growth that changes nothing shows no second number:
  // 520 against 520 hides it, 560 is shown as added.
  if (force == Ex::GetSoulCoreFightLevel(mItemInfo->sInfo.Get(), mItemInfo->sData))
    mControl->soulCoreForce->HideAdded();
  else
    mControl->soulCoreForce->ShowAdded(kAdded + std::to_string(force));
}

void SoulCoreBagInfo::ShowProgressAfter(int32 progress) {
  auto& c = *mControl;
  // Only real progress counts as a preview. With ProgLv at 2, a value of 3 swaps the sprites,
  // while 2 or less brings the present one back; HideAfter uses 0 for that.
  const bool isMore = progress > mItemInfo->sInfo->ProgLv;
  Show(c.spSoulCoreProgress, !isMore);
  Show(c.spSoulCoreProgressAdd, isMore);
  if (!isMore || !c.spSoulCoreProgressAdd) return;
  c.spSoulCoreProgressAdd->spriteName = SoulCoreUtils::ProgressSprite(progress);
  if (auto fade = c.spSoulCoreProgressAdd->Get<AlphaTween>()) fade->ResetToBeginning();
}

// Both are shares of the whole bar and are cut to the range from 0 to 1, so a gain beyond the
// level just fills it. With 0.25 and 0.6 the second bar reaches 0.6 behind or over the first; an
// after of 0 hides it.
void SoulCoreBagInfo::ShowExperience(float present, float after) {
  auto& c = *mControl;
  c.spExpProgress->fillAmount = Maths::Clamp01(present);
  Show(c.spExpProgressAdd, after > 0);
  c.spExpProgressAdd->fillAmount = Maths::Clamp01(after);
  if (auto fade = c.spExpProgressAdd->Get<AlphaTween>()) fade->ResetToBeginning();
}

void SoulCoreBagInfo::HideAttributesAfter() {
  for (auto& line : mControl->lbSoulCoreAttributes) line->HideAdded();
}
void SoulCoreBagInfo::HideAfter() {
  HideAttributesAfter();
  if (mControl->soulCoreForce) mControl->soulCoreForce->HideAdded();
  ShowProgressAfter(0);
  // The level labels and the experience bar are overwritten by a preview and have no second copy,
  // so they are worked out again from the core.
  SetLevel();
}

// ---- Skills

void SoulCoreBagInfo::SetSkills() {
  auto& c = *mControl;
  const Data::Soulcore& row = *mItemInfo->sData;
  const SoulCoreInfo& info = *mItemInfo->sInfo;
  auto tables = DataManager::Instance();
  // The tips report back here when they are done, so that the mark on the chosen line goes with
  // them.
  c.soulcoreSkillTips->Init({this, [this](auto) { SelectSkill(nullptr); }});
  Show(c.soulcoreSkillTips, false);
  Show(c.soulCoreSkillFusion, false);
  for (auto& line : c.soulCoreSkillItems) Show(line, false);
  for (auto& line : fusionList_) Show(line, false);
  // The first skill decides for all: without it, or without a row for its level 1, the core counts
  // as having none and the later ones aren't looked at.
  const bool hasSkills = row.skill1_id() > 0 && tables->GetSoulcoreSkillInfo(row.skill1_id(), 1);
  Show(c.lbNoSkill, !hasSkills);
  SetTxt(c.lbNoSkill, GetUIText("SoulcoreNoSkills"));
  if (!hasSkills) return;
  for (auto& slot : SoulCoreUtils::SkillSlots(row, info)) {
    // Slots without a skill, without a row in the tables or with a place beyond the lines of the
    // layout are left out; their lines stay hidden from above.
    if (slot.skillId < 1 || slot.place >= c.soulCoreSkillItems.size() || !tables->GetSoulcoreSkillInfo(slot.skillId, 1))
      continue;
    auto& line = c.soulCoreSkillItems[slot.place];
    Show(line, true);
    line->UpdateSkillItem(slot.skillId, info.StarLv >= slot.star, slot.skill->lv, slot.skill->lvMax, slot.star);
  }
  const auto& role = stranger ? stranger->roleinfo() : *Store()->RoleBaseInfo;
  // Fusion skills depend on the job and the style of the role. The result is used without a test,
  // so the table needs a row for each pair of job and skill type that can occur.
  const int32 style = tables->GetJobChangeByIDJOB(role.role_job(), role.skill_type())->other_job_id();
  const auto fusions = tables->GetSkillHunsByRole(row.id(), role.role_job(), style);
  // The template itself serves as the first line. More are copied as needed and kept for later
  // cores: after one with three fusions, a core with one hides the other two.
  if (fusionList_.empty()) fusionList_.push_back(c.soulCoreSkillFusion);
  while (fusionList_.size() < fusions.size()) {
    auto line = AddChild(c.soulCoreSkillGrid->object, c.soulCoreSkillFusion);
    line->object->SetAsFirstSibling();
    fusionList_.push_back(line);
  }
  for (size_t i = 0; i < fusionList_.size(); i++) {
    auto line = fusionList_[i];
    Show(line, i < fusions.size());
    if (i >= fusions.size()) continue;
    line->UpdateSoulSkillFusion(fusions[i], info.StarLv, GameUIRoots::Get<SkillLinkScreen>());
    BindClick(line->btnSkillItem, {this, [this, line] { OnClickFusion(line); }});
  }
  c.soulCoreSkillGrid->Reposition();
  SelectSkill(nullptr);
}

// A line is compared with both lists, so at most one mark remains, and null clears them all.
void SoulCoreBagInfo::SelectSkill(Handle<Component> line) {
  for (auto& other : mControl->soulCoreSkillItems) Show(other->spSelect, other == line);
  for (auto& other : fusionList_) Show(other->spSelect, other == line);
}

void SoulCoreBagInfo::OnClickSkill(size_t place) {
  Click();
  const SoulCoreInfo& info = *mItemInfo->sInfo;
  for (auto& slot : SoulCoreUtils::SkillSlots(*mItemInfo->sData, info)) {
    if (slot.place != place) continue;
    SelectSkill(mControl->soulCoreSkillItems[place]);
    // A skill that isn't learned has level 0, for which the row of level 1 is read; the tips still
    // get the true level beside it.
    mControl->soulcoreSkillTips->UpdateInfo(
        DataManager::Instance()->GetSoulcoreSkillInfo(slot.skillId, std::max(slot.skill->lv, 1)), slot.skill->lv,
        slot.skill->lvMax, info.StarLv, slot.star);
  }
}
void SoulCoreBagInfo::OnClickFusion(Handle<SoulcoreSkillFusion> line) {
  Click();
  mControl->soulcoreSkillTips->UpdateInfo(line->FusionData, mItemInfo->sInfo->StarLv);
  SelectSkill(line);
}

// ---- Its story: "3,text;5,text" are the stars that bring a part of it

void SoulCoreBagInfo::SetStory() {
  auto& c = *mControl;
  const bool hasStory = !mItemInfo->sData->record_desc().empty();
  Show(c.goSoulCoreStoryTips, false);
  Show(c.goSoulCoreStoryPanel, hasStory);
  Show(c.btnSoulCoreStory, hasStory);
  // The red point is shown in the bag only; on other panels the story is there without it.
  Show(c.spSoulCoreStoryRedpoint, hasStory && infoPanelType == SoulCoreBag &&
                                      RedPointManager::Instance()->SoulCoreRedPointState().CheckPoint(
                                          mItemInfo->sInfo->Id, SoulCoreRedPointPos::Story));
  if (hasStory && c.soulCoreStoryTable && c.lbSoulCoreStory) FillStory(c.soulCoreStoryTable, c.lbSoulCoreStory);
}

void SoulCoreBagInfo::FillStory(Handle<TableLayout> table, Handle<SoulCoreSkillItemControl> copyFrom) {
  // Empties the table before the copies are made, so copyFrom must not be one of its children.
  TransformExtension::DestroyAllChild(table->object);
  int32 number = 0;
  for (auto& part : Split(mItemInfo->sData->record_desc(), ';')) {
    number++;
    const auto fields = Split(part, ',');
    if (fields.size() < 2) continue;
    auto line = AddChild(table->object, copyFrom);
    const int32 star = Ex::ParseInt(fields[0]);
    // A part opens at its star: with StarLv 4, "3,text" is readable, while "5,text" shows only its
    // number and the star it waits for.
    const bool isOpen = mItemInfo->sInfo->StarLv >= star;
    SetTxt(line->lbSkillName, DataManager::NumMultiLanguage(number) + ". " + (isOpen ? GetUIText(fields[1]) : ""));
    line->lbSkillName->color = isOpen ? ToColor(0xd0ccc4) : ToColor(0x6c6963);
    if (!isOpen) line->UpdateStarLimit(star);
    if (!line->lbUnLock) continue;
    SetTxt(line->lbUnLock, GetUIText("SoulcoreUnLock"));
    Show(line->lbUnLock->object->Parent(), !isOpen);
  }
  Show(copyFrom, false);
  // The lines are placed first, so that the scroll view goes back to the start of the finished
  // content.
  table->Reposition();
  if (auto view = table->object->GetAbove<ScrollView>()) view->ResetPosition();
}

void SoulCoreBagInfo::OnClickSoulCoreStory() {
  auto& c = *mControl;
  Click();
  Show(c.goSoulCoreStoryTips, true);
  // Only a point that is visible counts as read, so opening the story on another panel leaves it
  // standing for the bag.
  if (c.spSoulCoreStoryRedpoint && c.spSoulCoreStoryRedpoint->ActiveSelf())
    RedPointManager::Instance()->SoulCoreRedPointState().RemovePoint(mItemInfo->sInfo->Id, SoulCoreRedPointPos::Story);
  Show(c.spSoulCoreStoryRedpoint, false);
  FillStory(c.soulCoreStoryTipsTable, c.lbSoulCoreStoryTips);
}

// ---- Its film

static void PlayFilm(Handle<VideoPlayer> player, const std::string& movie) {
  if (!player) return;
  const std::string file = "Movie/" + movie + ".mp4";
  // Loads only for another film or when the player isn't ready or has failed; otherwise the film
  // that is loaded just plays.
  if (player->fileName != file || player->State() == VideoState::NotReady || player->State() == VideoState::Error)
    player->Load(file);
  player->Play();
}

void SoulCoreBagInfo::SetMovie() {
  auto& c = *mControl;
  const std::string& movie = mItemInfo->sData->movie();
  // The film starts by itself on these two panels only. Elsewhere it waits for btnSoulCoreAudio,
  // which is hidden for a core without a film.
  const bool isShown = !movie.empty() && (infoPanelType == SoulCoreBagPress || infoPanelType == SkillLinkSoulcore);
  Show(c.SoulCoreDetaiAudioObj, isShown);
  if (isShown) PlayFilm(c.SoulCoreDetaiAudioCtrl, movie);
}
void SoulCoreBagInfo::OnClickSoulCoreAudio() {
  // Uses a player of its own, moviePlayerA, apart from the one that SetMovie starts within the
  // details.
  Show(mControl->SoulCoreAudio, true);
  PlayFilm(mControl->moviePlayerA, mItemInfo->sData->movie());
}
