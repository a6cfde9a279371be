/*
 * Runs the strengthen screen around one shared choice, AppGlobal::roleBagItemVo. Loading settles
 * that choice, a click on a worn place replaces it, and UpdateCurrentPanelInfo redraws the panel,
 * the frames and the list entries from it. A reply comes in through OnStResult, which plays a copy
 * of an effect and then redraws. The places of the body, in the second half, read their piece from
 * the store at each update. S_CurrentWearPos is a selection apart from this: a click on a place
 * doesn't change it.
 */
#include "features/items/equips/StrengthenScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagItem.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/StrengthenScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

using Proto::Com::EquipWearPos;
using enum UISoundID;

EquipWearPos StrengthenScreen::S_CurrentWearPos = EquipWearPos::EWP_Weapon;

void StrengthenScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  TittleBar::ShowTittle(true, On<&StrengthenScreen::OnClickBack>(this), GetUIText("uiStrengthenScreen_TipStreng"),
                        false, 1000, 2);
  // The index of a toggle is the filter itself, captured by value so that each toggle keeps its
  // own.
  for (size_t i = 0; i < c.tgFilters.size(); i++) BindClick(c.tgFilters[i], {this, [this, i] { ChangeBagItem(i); }});
  for (auto& place : c.wearPosItems) place->OnClickAction = On<&StrengthenScreen::ChooseWorn>(this);
  for (auto& hidden : {c.effectQHSuccess, c.effectQHFailed, c.bagItem->object}) Show(hidden, false);
  auto store = Store();
  // A reference, so what is assigned below changes the shared choice. The lookup by item id
  // exchanges a copy for the store's own object, which the comparison of pointers in
  // UpdateCurrentPanelInfo relies on. If that yields nothing, the first worn piece is taken; with
  // nothing worn the choice stays null.
  auto& chosen = AppGlobal::roleBagItemVo;
  // The page of a role shows copies, which don't grow.
  chosen = chosen && chosen->eInfo ? store->RoleBagEquips.Or(chosen->eInfo->item_info().id()) : nullptr;
  if (!chosen && !store->EquipsOnBody().empty()) chosen = store->EquipsOnBody().begin()->value;
  // The order counts: the places learn their quality first, the list is filled next, and the last
  // call colours the places and refreshes the entries of that list.
  UpdateWearPosInfo();
  UpdateBag();
  UpdateCurrentPanelInfo();
  Listen(UIMsg::Refresh_Currency, {this, [this] {  // the shop above has sold what the next level costs
                                     UpdateWearPosInfo();
                                     if (AppGlobal::roleBagItemVo) UpdateCurrentPanelInfo();
                                   }});
  // Both are optional in the layout. Nothing after this runs without them, so steps that every
  // layout needs belong above.
  if (!c.camera3d || !c.texture3d) return;
  // The texture arrives in a callback. It is kept in render because OnClose has to release it.
  Ex::SetRenderTexture(c.camera3d,
                       Action<Handle<RenderTexture>>(this,
                                                     [this](Handle<RenderTexture> texture) {
                                                       render = texture;
                                                       Ex::SetRenderTexture(control->texture3d, texture, 1024, 1024);
                                                     }),
                       2048, 2048);
}

void StrengthenScreen::InitLanguage() {
  ScreenBase::InitLanguage();
  control->lbEquipList->SetText(GetUIText("uiStrengthenList"));
  control->lbStrengthenLevel->SetText(GetUIText("uiStrengthenEffect"));
  control->lbStrengthenCost->SetText(GetUIText("uiStrengthenCost"));
}

// Redraws all that depends on the chosen piece. Without one it hides the panel, logs an error and
// leaves frames and entries as they were.
void StrengthenScreen::UpdateCurrentPanelInfo() {
  auto chosen = AppGlobal::roleBagItemVo;
  // The effect belongs to the piece that was last tried: choosing another one ends it early, while
  // a redraw for the same piece lets it play on.
  if (chosen != tried_ && effect_) Destroy(effect_);
  Show(control->goNpcBg, static_cast<bool>(chosen));
  Show(control->goRefineScroll, true);
  Show(control->goST, static_cast<bool>(chosen));
  if (!chosen) return Console::Error("There is no piece to strengthen");
  control->goST->UpdateItem(chosen);
  // Empty places yield null, which would equal a missing choice and light up; the return above
  // rules that out.
  for (auto& place : control->wearPosItems)
    place->SetSelected(Store()->GetRoleEquipByWearPos(place->wearPos, false) == chosen);
  for (auto& entry : control->ScrollGrid->object->GetAllBelow<StrengBagItem>(true))
    entry->UpdateInfo(entry->roleBagItemVo);
}

// UpdateUI only stores the quality. SetSelected turns it into colours and backgrounds, so
// UpdateCurrentPanelInfo should follow.
void StrengthenScreen::UpdateWearPosInfo() {
  for (auto& place : control->wearPosItems) place->UpdateUI();
}

// Gives the first place with this position, or null if the layout has none, so callers must check.
Handle<EquipWearPosInfo> StrengthenScreen::GetWearPosInfo(EquipWearPos wearPos) const {
  auto place = std::ranges::find(control->wearPosItems, wearPos, [](auto& item) { return item->wearPos; });
  return place == control->wearPosItems.end() ? nullptr : *place;
}

void StrengthenScreen::SelectWearPos(EquipWearPos wearPos) {
  // The former place is found through S_CurrentWearPos, so it has to be cleared before that
  // changes.
  if (auto former = GetChosenWearPosInfo()) former->SetSelected(false);
  S_CurrentWearPos = wearPos;
  if (auto chosen = GetChosenWearPosInfo()) chosen->SetSelected(true);
  UpdateCurrentPanelInfo();
}

void StrengthenScreen::ChooseWorn(EquipWearPos wearPos) {
  auto piece = Store()->GetRoleEquipByWearPos(wearPos, false);
  // A click on an empty place only shows a tip; the earlier choice stays.
  if (!piece) return Tip("uiStrengthenNothingWorn");
  AppGlobal::roleBagItemVo = piece;
  UpdateCurrentPanelInfo();
}

// ---- Pieces to choose from: what the role wears, and the one that has been chosen

void StrengthenScreen::UpdateBag() {
  // Each entry is a copy of the template and keeps its piece in roleBagItemVo, where ChangeBagItem
  // and later refreshes read it. Entries are added without clearing earlier ones, so this suits a
  // single call per load.
  auto add = [this](const Shared<RoleBagItemVo>& piece) {
    AddChild(control->ScrollGrid->object, control->bagItem)->UpdateInfo(piece);
  };
  auto& worn = Store()->EquipsOnBody();
  // A chosen piece that isn't worn comes first. A worn one is left to the loop below, or it would
  // be listed twice.
  if (auto chosen = AppGlobal::roleBagItemVo; chosen && !worn.contains(chosen->eInfo->item_info().id())) add(chosen);
  for (auto& place : control->wearPosItems)  // in the order of the row above
    if (auto piece = Store()->GetRoleEquipByWearPos(place->wearPos, false)) add(piece);
  control->ScrollGrid->Reposition();
}

void StrengthenScreen::ChangeBagItem(size_t filter) {
  // Turns a wear position into the index of its toggle: 2 gives 1, 3 to 6 give 2, and 7 gives 3.
  // Toggle 2 thus shows positions 3 to 6, and toggle 0 skips the test.
  auto partOf = [](int32 wearPos) { return wearPos <= 2 ? 1u : wearPos <= 6 ? 2u : 3u; };
  for (auto& entry : control->ScrollGrid->object->GetAllBelow<StrengBagItem>(true))
    Show(entry, filter == 0 || partOf(entry->roleBagItemVo->eData->wear_pos()) == filter);
  control->ScrollGrid->Reposition();
}

// ---- What came of it

void StrengthenScreen::OnStResult(Shared<Proto::CS::StrengEquipRes> reply) {
  // Without a reply there is no effect, message or sound, but the redraw below still takes place.
  if (reply) {
    const bool isUp = reply->probability_success();
    // Must come before UpdateCurrentPanelInfo: it notes the piece in tried_, without which the new
    // effect could be taken for another piece's and destroyed at once.
    PlayEffect(isUp ? control->effectQHSuccess : control->effectQHFailed, isUp ? 2 : 2.2f);
    if (isUp) control->goST->PlayAttrChangeEff();
    UISuspendTextMgr::PushEither(isUp, "PushTipEquipStrengthSuccess", "PushTipEquipStrengthFailed");
    SoundManager::PlayUISound(isUp ? EquipUpgrade : EquipStrengthenFail);
  }
  UpdateWearPosInfo();
  UpdateCurrentPanelInfo();
}

void StrengthenScreen::PlayEffect(Handle<SceneObject> copyFrom, float seconds) {
  SoundManager::PlayUISound(StrengthSuccessed);
  tried_ = AppGlobal::roleBagItemVo;
  // Two quick tries don't stack: the effect still playing goes before the next copy is added.
  if (effect_) Destroy(effect_);
  effect_ = AddChild(control->object, copyFrom);
  Destroy(effect_, seconds);
}

// If the bag screen is open, its title is put back, and its list is renewed only when an item is
// selected there.
void StrengthenScreen::OnClickBack() {
  if (auto bag = GameUIRoots::Get<EquipBagScreen>()) {
    TittleBar::SetLittle(GetUIText("uiEquipBagInfo_lbTipEquip"));
    if (EquipBagItem::s_SelectBagItem) bag->UpdateBag(false);
  }
  OnClose();
}

// Can run twice: the sound depends on IsClosed, and render is set to null as it is released, so it
// isn't released again. The static position returns to the weapon for the next opening.
void StrengthenScreen::OnClose() {
  if (!IsClosed()) SoundManager::PlayUISound(BtnBack);
  S_CurrentWearPos = EquipWearPos::EWP_Weapon;
  if (render) Ex::ReleaseRenderTexture(std::exchange(render, nullptr));
  ScreenBase::OnClose();
}

// ---- A place of the body

void EquipWearPosInfo::Awake() {
  SetSelected(false);
  BindClick(btnClick, On<&EquipWearPosInfo::OnClicked>(this));
}

void EquipWearPosInfo::OnClicked() {
  SoundManager::PlayUISound(BtnNormalClick);
  OnClickAction(static_cast<EquipWearPos>(wearPos));
}

// Only a selected place shows the quality of its piece; others are drawn as quality 0. With
// quality 3, selecting shows qualityBgs[3] and deselecting shows qualityBgs[0]. A quality beyond
// the list shows no background.
void EquipWearPosInfo::SetSelected(bool selected) {
  mIsSelected = selected;
  Show(spriteLightFrame, selected);
  const auto shown = selected ? quality : 0;
  const auto color = DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(shown));
  for (auto& label : {lblLevel, lblName, lbHoleName})
    if (label) label->color = color;
  for (size_t i = 0; i < qualityBgs.size(); i++) Show(qualityBgs[i], static_cast<int32>(i) == shown);
}

// An item icon without an atlas has no picture to give, so the sprite of the empty place stands
// in.
Handle<Sprite> EquipWearPosInfo::GetIconSprite() const { return spItemIcon->atlas ? spItemIcon : spNoIcon; }

// The piece is only kept for WashItemVo; UpdateUI still draws what the store says is worn.
void EquipWearPosInfo::UpdateWashEquip(Shared<RoleBagItemVo> piece) {
  mWashItemVo = piece;
  UpdateUI();
}

void EquipWearPosInfo::UpdateUI() {
  auto piece = Store()->GetRoleEquipByWearPos(wearPos, false);
  quality = piece ? piece->eData->quality() : 0;
  Show(spNoIcon, !piece);
  Show(spItemIcon, static_cast<bool>(piece));
  Show(spriteQuality, static_cast<bool>(piece));
  if (piece) ItemShowCompent::UpdateItemIcon(piece->eData->id(), spItemIcon, spriteQuality);

  using enum StrengthPageEnum;
  std::string level;
  // At level 7 this reads "+7". An empty place stays blank here but reads "+0" under Refine, and
  // Inlaid has no level text at all.
  if (StrengthType == St && piece) level = "+" + std::to_string(piece->eInfo->equip_grow_info().streng_level());
  if (StrengthType == Refine) level = "+" + std::to_string(piece ? piece->eInfo->equip_grow_info().refine_level() : 0);
  lblLevel->SetText(level);
  Show(goHoleGroup, StrengthType == Inlaid);
  Show(lblName, StrengthType != Inlaid);
  const auto name = piece ? GetUIText(piece->eData->name())
                          : GetUIText("uiStrengthenEmpty", {DataManager::Instance()->GetEquipTypeName(wearPos)});
  lblName->SetText(name);
  SetTxt(lbHoleName, name);
  // Gems are only hidden here, for an empty place. With a piece on, their sprites stay as they
  // are.
  if (!piece)
    for (auto& gem : spHoleGem) Show(gem, false);
}

SCREEN(StrengthenScreen);
