/*
 * Runs the page of one ghost god: its card, values, skill and the cost of its next level. A ghost
 * comes in through one of the Refreash methods, from outside or from a choice on the disk, and
 * ShowAll redraws the page from InstanceInfo and TemplateInfo. InstanceInfo is null for a ghost
 * that the role lacks, which is then shown as at level 1 with no way to raise it. A level gained
 * comes through DynamicRefreash, a change in the bag through FollowBag.
 */
#include "features/skills/ghostgods/GhostGodInformation.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_attr.pb.h"
#include "data/data_ghost_god_grade_exp.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "data/data_skill_rage_hurt_des.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/guide/RecommendScreen.h"
#include "features/skills/DescribedHurt.h"
#include "features/skills/ghostgods/GhostGodCard.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodItem.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/GhostGods.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

void GhostGodInformation::Start() {
  auto& c = *mControl;
  BindClick(c.BtnClose, On<&GhostGodInformation::OnClickClose>(this));
  BindClick(c.BtnLevelUp, On<&GhostGodInformation::OnLevelUpClicked>(this));
  BindClick(c.GoLevelNotEnough, {this, [] {
                                   Refuse("ECGhostLevelMaterialIsNotEnough");
                                   RecommendScreen::OpenRecommendScreenByItemId(kSpiritSugar);
                                 }});
  // One degree less than a place, so a turn stays within the circle: 288 + 71 is 359 and 72 - 71
  // is 1. The choice that follows sets the exact angle.
  BindClick(c.BtnLeftArrow, {this, [this] { OnClickArrow(71); }});
  BindClick(c.BtnRightArrow, {this, [this] { OnClickArrow(-71); }});
  // The places must be filled before initDisk can look for the ghost among them.
  UpdateGhostItemInfo();
  initDisk();
}

void GhostGodInformation::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  ParentScreen->ShowInfoPage(false);
  // The ghost may have changed on the disk, so the book opens on the one shown last.
  ParentScreen->ShowInBook(TemplateInfo->id());
}

// ---- One ghost god

void GhostGodInformation::Refreash(Shared<Proto::Com::GhoestGodBaseInfo> instanceInfo) {
  // The same object is not drawn again, even if its content has changed; DynamicRefreash has no
  // such test and serves for that.
  if (instanceInfo == InstanceInfo) return;
  InstanceInfo = instanceInfo;
  TemplateInfo = DataManager::Instance()->GetGhostGodInfo(instanceInfo->id());
  ShowAll();
  initDisk();
}

void GhostGodInformation::Refreash(Ptr<Data::GhostGodBase> templateInfo) {
  // The second test matters when the page goes from an owned ghost to the same one without an
  // instance: that must be redrawn.
  if (templateInfo == TemplateInfo && !InstanceInfo) return;
  InstanceInfo = nullptr;
  TemplateInfo = templateInfo;
  ShowAll();
  initDisk();
}

void GhostGodInformation::DynamicRefreash(Shared<Proto::Com::GhoestGodBaseInfo> instanceInfo) {
  auto row = DataManager::Instance()->GetGhostGodInfo(instanceInfo->id());
  // The disk is brought up to date even if the page has moved on to another ghost, so that turning
  // back finds the new state.
  for (auto& item : gagItemList)
    if (item->TemplateInfo == row) item->Refresh(instanceInfo);
  if (TemplateInfo && TemplateInfo != row) return;  // the disk has been turned since
  InstanceInfo = instanceInfo;
  TemplateInfo = row;
  ShowAll();
  // Comes after ShowAll, which hides the level effects.
  PlayLevelUp();
}

void GhostGodInformation::ShowAll() {
  // Made on first need, as a ghost may be shown before Start has run.
  if (!curSelectCard) {
    curSelectCard = mControl->SelectCardControl->object->GetOrAdd<GhostGodCard>();
    curSelectCard->mControl = mControl->SelectCardControl;
  }
  if (InstanceInfo)
    curSelectCard->Refresh(InstanceInfo, false);
  else
    curSelectCard->Refresh(TemplateInfo);
  // Refresh has just ended the effect of the ghost before; this starts the one of the present
  // ghost.
  curSelectCard->ShowSclectEff(true);
  for (auto& effect : mControl->goLecelUpEffs) Show(effect, false);  // of the one before
  initMaterial();
  // Sets isFullyGrown_, which the next call reads to decide whether a gain is shown, so the order
  // must stay.
  refreashLevelUpButton();
  initAttribute(TemplateInfo->id(), InstanceInfo ? static_cast<int32>(InstanceInfo->level()) : 1,
                InstanceInfo && !isFullyGrown_);
}

void GhostGodInformation::initAttribute(int32 id, int32 level, bool showNextLevel) {
  using namespace Proto::CS;
  auto tables = DataManager::Instance();
  ShowSkill(id);
  auto now = tables->GetGhostGodAttr(id, level);
  if (!now) return;
  auto next = showNextLevel ? tables->GetGhostGodAttr(id, level + 1) : nullptr;
  // Without a next level both sides are equal, and the rows then write no gain.
  if (!next) next = now;
  const auto& last = GhostGodScreen::FullyGrown(*TemplateInfo);
  auto show = [](Handle<OneAttribute> row, int32 value, int32 then, int32 most, EquipWashType type) {
    row->SetAttrValue(value, then, GetUIText(Ex::GetAttributeName(type)), false, static_cast<float>(most));
    // Replaces the plain number that SetAttrValue was given with the form that suits the
    // attribute's type.
    row->LbAttrValue->SetText(Ex::SetValToStringType(value, type));
    if (value < then) row->LbAttrChange->SetText("+" + Ex::SetValToStringType(then - value, type));
  };
  auto& c = *mControl;
  const int32 property = TemplateInfo->property_type();
  // Only properties within the known range have an element to show; for others these two rows are
  // left alone.
  if (property >= 0 && property <= static_cast<int32>(GhostGodProperty::Thunder)) {
    const auto element = GhostGodScreen::ElementOf(property, *now), then = GhostGodScreen::ElementOf(property, *next),
               most = GhostGodScreen::ElementOf(property, last);
    show(c.AttrHurtControl, element.attack, then.attack, most.attack, element.attackType);
    show(c.AttrResisControl, element.resistance, then.resistance, most.resistance, element.resistanceType);
  }
  show(c.MainAttrAttackControl, now->enhance_damage(), next->enhance_damage(), last.enhance_damage(), EWT_Damage);
  show(c.MainAttrDefenseControl, now->enhance_defense(), next->enhance_defense(), last.enhance_defense(), EWT_Defence);
  show(c.MainAttrHpControl, now->enhance_hp(), next->enhance_hp(), last.enhance_hp(), EWT_Hp);
}

void GhostGodInformation::ShowSkill(int32 id) {
  auto tables = DataManager::Instance();
  auto quality = tables->GetGhostQualityInfo(id, TemplateInfo->init_quailty());
  auto skill = quality ? tables->GetSkillUpgrade(quality->role_skill_id(), -1) : nullptr;
  // Without a row for the quality or the skill, the slot keeps what it showed.
  if (!skill) return;
  auto& slot = *mControl->SkillControl;
  GhostGodScreen::SetGhostSpriteWithColor(slot.spIcon, skill->skill_icon(), "Prefab/UI/$FightUICommon/", Color::white);
  slot.lbName->SetText(GetUIText(skill->name()));
  slot.lbDescription->SetText(GetUIText(skill->desc()));
  SetTxt(slot.lbLevel, skill->level());
  if (Store()->RoleJob() != static_cast<int32>(RoleTypeIdEnum::Id_1001)) return;
  Show(mControl->SkillcdControl, true);
  Show(mControl->SkillHurtControl, true);
  mControl->SkillHurtControl->SetAttrValue(ToInt(getHurt(id, 1)), 0, "", true, 0);
  // The table counts in thousandths of a second: 12000 is shown as 12.
  SetTxt(mControl->CdTime, static_cast<float>(skill->cd()) / 1000);
}

float GhostGodInformation::getHurt(int32 id, int32 level) {
  auto row = DataManager::Instance()->GetGhostSkillHurtDes(id, level);
  // A missing row is logged and counts as 0, so the page still opens.
  if (!row) {
    Console::Error("No damage for ghost " + std::to_string(id) + ", level " + std::to_string(level));
    return 0;
  }
  return DescribedHurt(*row);
}

// ---- Its next level

void GhostGodInformation::initMaterial() {
  const int32 count = Store()->GetRoleBagItemVoQtyByDataId(kSpiritSugar);
  SetTxt(mControl->lbStoneNum, Ex::ChangeCurrencyByW(count));
}

void GhostGodInformation::FollowBag() {
  if (!TemplateInfo) return;  // none has been looked at yet
  // The card exists here, since whatever sets TemplateInfo goes straight on to ShowAll.
  curSelectCard->ShowMark();
  initMaterial();
  refreashLevelUpButton();
}

void GhostGodInformation::refreashLevelUpButton() {
  auto& c = *mControl;
  canLevelUp = false;
  // Stays empty for a ghost that the role lacks, so all three states are hidden and isFullyGrown_
  // is false.
  Handle<SceneObject> shown;
  if (InstanceInfo) {
    constexpr int32 kGateLevel = 5, kGate = 1065;  // further only past that level of the story
    auto tables = DataManager::Instance();
    auto store = Store();
    const auto level = static_cast<int32>(InstanceInfo->level());
    auto quality = tables->GetGhostQualityInfo(InstanceInfo->id(), InstanceInfo->quailty());
    auto next = tables->GetGhostGodExp(level);
    // What is still missing to the next level: 300 in the row with 120 gathered leaves 180.
    needCount = next ? next->exp() - static_cast<int32>(InstanceInfo->cur_exp()) : 0;
    // No further row, the highest level of its quality, or the gate at level 5: all look fully
    // grown, so the gains of the next level are hidden as well.
    if (!quality || !next || level == quality->max_level() ||
        (level == kGateLevel && !store->IsInstancePass(kGate, 1))) {
      shown = c.GoLevelUpMax;
    } else if (store->GetRoleBagItemNumByDataId(kSpiritSugar) < needCount) {
      shown = c.GoLevelNotEnough;
      SetTxt(c.LbLevelUpNotEnough, needCount);
    } else {
      shown = c.BtnLevelUp;
      SetTxt(c.LbLevelUp, needCount);
      canLevelUp = true;
    }
  }
  isFullyGrown_ = shown == c.GoLevelUpMax;
  for (auto& state : {c.GoLevelUpMax, c.BtnLevelUp, c.GoLevelNotEnough}) Show(state, state == shown);
}

void GhostGodInformation::OnLevelUpClicked() {
  auto tell = [](const char* text) { GameUIRoots::ShowDialogEx("", GetUIText(text), PopDlgStyle::PS_YES, nullptr); };
  if (!InstanceInfo) return tell("ECGhostNotExistThisGhost");
  // Set by refreashLevelUpButton together with needCount, so the press acts on the state last
  // drawn.
  if (!canLevelUp) return;
  Click();
  // Both notes are set before the request goes out, so they are in place when its answer comes.
  ParentScreen->LastOpt = GhostGodScreen::GhostGodOptType::GhostGodOpt_LevelUp;
  GhostGodScreen::sCurOptGhost = InstanceInfo;
  // Counted again at the press, since the bag may have changed after the button was drawn.
  if (Store()->GetRoleBagItemNumByDataId(kSpiritSugar) < needCount) return tell("ECGhostLevelMaterialIsNotEnough");
  // One press pays all that is missing to the next level.
  CClientSendMessage::SendGhostGodLevelUpReq(InstanceInfo->id(), kSpiritSugar, needCount);
}

void GhostGodInformation::PlayLevelUp() {
  constexpr const char* kTimer = "ghostLevelUp";
  constexpr float kSeconds = 2;
  const auto property = static_cast<size_t>(TemplateInfo->property_type());
  // A second rise within two seconds would otherwise have its effect hidden early by the timer of
  // the first.
  TimerBehaviour::Instance()->EndTimer(kTimer);
  // A negative property has become a huge number through the cast, so this one test covers both
  // ends.
  if (property >= mControl->goLecelUpEffs.size()) return;
  auto effect = mControl->goLecelUpEffs[property];
  Show(effect, true);
  TimerBehaviour::After(
      kSeconds, [effect] { Show(effect, false); }, true, kTimer);
}
