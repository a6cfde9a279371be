/*
 * Owns two pages, the book and the information, and switches between them. The screen's handlers
 * fill the information page for a chosen ghost god and note it in sCurOptGhost. UpdateCurOptRes
 * then uses LastOpt and sCurOptGhost to decide which page follows an answer, so both must be set
 * by the time it runs. FollowStore brings both pages in line with the store on a new day. The
 * static helpers for sprites and element values are independent of an open screen.
 */
#include "features/skills/ghostgods/GhostGodScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_ghost_god.pb.h"
#include "content/ResourceManager.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_equip.pb.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_attr.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "features/skills/ghostgods/GhostGodBook.h"
#include "features/skills/ghostgods/GhostGodCard.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodInformation.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using enum GhostGodScreen::GhostGodOptType;

// The panels must exist before the listeners and ShowBookPage use them. Bloom and the red point
// are switches outside this screen, and OnClose sets both back.
void GhostGodScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  mBookPanel = control->BookPage->Add<GhostGodBook>();
  mBookPanel->mControl = control->BookPage;
  mInfoPanel = control->InfoPage->Add<GhostGodInformation>();
  mInfoPanel->mControl = control->InfoPage;
  mInfoPanel->ParentScreen = this;
  BindClick(control->btnClose, On<&GhostGodScreen::GoBack>(this));
  Listen(DayMsg::NewDay, On<&GhostGodScreen::FollowStore>(this));
  Listen(UIMsg::Refresh_Currency, {this, [this] {  // a letter or a shop has brought what they like to eat
                                     mBookPanel->FollowBag();
                                     mInfoPanel->FollowBag();
                                   }});
  GameUIRoots::UsePostProcessingBloom(true);
  ShowBookPage();
  RedPointManager::Instance()->SetEnableGhostRedPoint(false);
}

// Some words are others for the second job.
void GhostGodScreen::InitLanguage() {
  auto& c = *control;
  const bool isSecond = Store()->RoleJob() == static_cast<int32>(RoleTypeIdEnum::Id_1002);
  // Where another wording is marked, the second job gets the key with a suffix: "uiGhostSkill"
  // becomes "uiGhostSkillFemale", while "uiGhostCD" is the same for both.
  auto write = [&](Handle<Label> label, std::string key, bool hasOther = false) {
    label->SetText(GetUIText(hasOther && isSecond ? key + "Female" : key));
  };
  write(c.lbBtnUse, "uiGhostAttached", true);
  write(c.lbBookAddition, "uiGhostActBonus");
  write(c.lbBookAttack, "EwtDamage");
  write(c.lbBookDefense, "EwtDefence");
  write(c.lbBookHp, "EwtHp");
  write(c.lbInfoGhostTitle, "uiGhostDetail", true);
  write(c.lbInfoAddition, "uiGhostGhostBonus", true);
  write(c.lbInfoUsedAddition, "uiGhostAttachedBonus", true);
  write(c.lbInfoSkill, "uiGhostSkill", true);
  write(c.lbInfoSkillHurt, "uiGhostDamage");
  write(c.lbInfoSkillCD, "uiGhostCD");
  write(c.lbInfoBtnStrengthen, "uiGhostStrengthen");
  write(c.lbInfoContStrengthen, "uiGhostStrengthen");
  write(c.lbInfoLevelMax, "ECGhostIsMaxLevel");
}

void GhostGodScreen::OnClose() {
  // Asked before the base class closes the screen, so that closing again doesn't touch the shared
  // switches a second time.
  if (!IsClosed()) {
    GameUIRoots::UsePostProcessingBloom(false);
    RedPointManager::Instance()->SetEnableGhostRedPoint(true);
  }
  ScreenBase::OnClose();
}

// ---- Pages

void GhostGodScreen::ShowBookPage() {
  Show(control->InfoPage, false);
  Show(control->BookPage, true);
  mBookPanel->ResetPanelState();
}
// The card is brought to the front last, because ShowBookPage resets the state of the panel.
void GhostGodScreen::ShowInBook(int32 id) {
  ShowBookPage();
  mBookPanel->BringToFront(id);
}
void GhostGodScreen::ShowInfoPage(bool show) { Show(control->InfoPage, show); }
void GhostGodScreen::HideParentWndBgWidgets() {
  Show(control->BookPage, false);
  Show(control->InfoPage, false);
}

// Both pages are hidden while the information is filled in, and it is shown when that is done.
void GhostGodScreen::HandleGhostGodHaveClickAction(Shared<Proto::Com::GhoestGodBaseInfo> info) {
  Click();
  sCurOptGhost = info;
  HideParentWndBgWidgets();
  mInfoPanel->Refreash(info);
  ShowInfoPage(true);
}
void GhostGodScreen::HandleGhostGodNoHaveClickAction(Ptr<Data::GhostGodBase> info) {
  Click();
  // Nothing owned is being worked on, so UpdateCurOptRes leaves the information page alone.
  sCurOptGhost = nullptr;
  HideParentWndBgWidgets();
  mInfoPanel->Refreash(info);
  ShowInfoPage(true);
}

void GhostGodScreen::SlectCardInBook(Handle<GhostGodCard> card) {
  // A card that is already in front isn't selected again. The test for the panel covers calls that
  // come before loading has finished.
  if (mBookPanel && mBookPanel->GAGSeLectItem() != card) mBookPanel->OnSelectCardChange(card);
}

// A change of position leads back to the book. Anything else counts as a level gained: the
// information page follows if an owned ghost god is noted, and the totals in the book follow in
// either case.
void GhostGodScreen::UpdateCurOptRes() {
  if (LastOpt == GhostGodOpt_Pos) {
    SoundManager::PlayUISound(UISoundID::GhostUseSuccessed);
    return ShowBookPage();
  }
  SoundManager::PlayUISound(UISoundID::GhostLevelUp);
  if (sCurOptGhost) mInfoPanel->DynamicRefreash(sCurOptGhost);
  mBookPanel->UpdateAttribute();
}

// One may have risen, or come, by an answer that was lost.
void GhostGodScreen::FollowStore() {
  mBookPanel->UpdateGhostItems();
  if (auto front = mBookPanel->GAGSeLectItem()) front->ShowSclectEff(true);
  mBookPanel->UpdateAttribute();
  // Compared by template id, which doesn't need an instance, so a ghost god that the page showed
  // as lacking is found as well once the store lists it.
  for (auto& ghost : Store()->GhostGodList())
    if (mInfoPanel->TemplateInfo && mInfoPanel->TemplateInfo->id() == ghost->id()) mInfoPanel->Refreash(ghost);
}

// ---- What both pages need

void GhostGodScreen::SetGhostSpriteWithColor(Handle<Sprite> sprite, const std::string& resPath,
                                             const std::string& atlasPath, Color color, Action<> callback) {
  // "a,b" loads the atlas "a" from the folder and picks the sprite "b" in it. A path with fewer
  // than two parts leaves the sprite as it was, and the callback isn't called.
  const auto parts = Split(resPath, ',');
  if (!sprite || parts.size() < 2) return;
  auto loaded = [sprite, name = parts[1], color, callback](Handle<Atlas> atlas) {
    // Tested again, since the sprite may have gone by the time the atlas is there.
    if (!sprite) return;
    sprite->atlas = atlas;
    sprite->color = color;
    sprite->spriteName = name;
    callback();
  };
  ResourceManager::Instance()->LoadIcon(atlasPath + parts[0], Action<Handle<Atlas>>(loaded));
}

// Pairs the attack and the resistance of one element with the types they are listed under. A
// property outside the enumeration gives zeros under the physical types.
GhostGodScreen::Element GhostGodScreen::ElementOf(int32 property, const Data::GhostGodGradeAttr& row) {
  using namespace Proto::CS;
  switch (static_cast<GhostGodProperty>(property)) {
    case GhostGodProperty::Physical: return {row.damage(), row.defense(), EWT_Damage, EWT_Defence};
    case GhostGodProperty::Ice: return {row.ice_attack(), row.ice_resis(), EWT_IceAttack, EWT_IceResis};
    case GhostGodProperty::Fire: return {row.fire_attack(), row.fire_resis(), EWT_FireAttack, EWT_FireResis};
    case GhostGodProperty::Posion: return {row.poison_attack(), row.poison_resis(), EWT_PoisonAttack, EWT_PoisonResis};
    case GhostGodProperty::Thunder:
      return {row.electric_attack(), row.electric_resis(), EWT_ElectricAttack, EWT_ElectricResis};
  }
  return {0, 0, EWT_Damage, EWT_Defence};
}
// Goes by the quality that a ghost god starts with: if that allows level 40, the attributes of
// level 40 are the full bars. The tables must hold a quality row and an attribute row for it, as a
// reference is returned.
const Data::GhostGodGradeAttr& GhostGodScreen::FullyGrown(const Data::GhostGodBase& ghost) {
  auto tables = DataManager::Instance();
  return *tables->GetGhostGodAttr(ghost.id(),
                                  tables->GetGhostQualityInfo(ghost.id(), ghost.init_quailty())->max_level());
}

SCREEN(GhostGodScreen);
