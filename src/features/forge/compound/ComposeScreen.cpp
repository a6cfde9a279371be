/*
 * Lists the compound recipes of one tab as pieces to wear, shows what the chosen one takes and
 * sends the request to make it. showComposeLst builds the entries. A click on one comes back
 * through GameUIRoots to OnClickDetail, which moves the selection and fills the detail panel, and
 * the piece kept by that panel is what OnClickMake sends. A made piece arrives in OnClickCompose
 * and is shown in a tip. Closing the tip builds the list again, so that ownership and material
 * counts are read afresh. The routines for the smith and the effects run beside all this.
 */
#include "features/forge/compound/ComposeScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_compound.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_compound_equip.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Random.h"
#include "features/forge/compound/ComposeScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Forge.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

static constexpr int32 kFashion = 4;  // type of a piece

// ---- A piece

void ComposePiecePanel::Fields(FieldList& f) {
  f("propertyTemplate", propertyTemplate)("propertyGrid", propertyGrid)("itemIcon", itemIcon);
  f("qualityIcon", qualityIcon)("itemName", itemName)("itemClass", itemClass)("itemTitle", itemTitle);
}

// Fills what both panels have in common and removes the attribute rows of the former piece. Rows
// must therefore be added after this call, never before it.
void ComposePiecePanel::ShowPiece(const Data::Equip& piece) {
  auto data = DataManager::Instance();
  ItemShowCompent::SetItemIcon(itemIcon, IconRes(piece));
  GameUIRoots::SetItemQuality(qualityIcon, piece.quality(), true);
  itemName->SetText(GetUIText(piece.name()));
  itemClass->SetText(data->getEquipQualityNickName(piece.quality()));
  itemName->color = itemClass->color = data->GetColorByItemQuality(ItemOREquipQuality(piece.quality()));
  itemTitle->SetText(GetUIText(piece.type() == kFashion ? "EWPHeadFashion" : "uiBagInfoTitleEquip") +
                     GetUIText(Ex::GetWearPosName(static_cast<Proto::Com::EquipWearPos>(piece.wear_pos()))));
  Show(propertyTemplate, false);
  // Both callers refill and reposition the same grid right after this, so the old rows go at once
  // and their handles with them.
  for (auto& property : properties_) DestroyNow(property->object);
  properties_.clear();
}

Handle<ComposeProperty> ComposePiecePanel::AddProperty() {
  return properties_.emplace_back(AddChild(propertyGrid->object, propertyTemplate));
}

void ComposeEquipDetailPanel::Fields(FieldList& f) {
  ComposePiecePanel::Fields(f);
  f("btnCompose", btnCompose)("itemDesc", itemDesc)("matCount", matCount)("btnTxt", btnTxt)("matIcon", matIcon);
  f("costBg", costBg)("btnBg", btnBg);
}

// Keeps the piece as well as showing it, because OnClickMake later reads the id from equip.
void ComposeEquipDetailPanel::UpdateUI(Ptr<Data::Equip> piece) {
  equip = piece;
  ShowPiece(*piece);
  itemDesc->SetText(GetUIText(piece->desc()));
  auto data = DataManager::Instance();
  auto store = Store();
  const auto recipe = data->getCompoundEquipData(piece->id());
  if (!recipe || recipe->Materials.empty()) return;
  const auto& material = recipe->Materials[0];
  const int32 owned = store->GetRoleBagItemVoQtyByDataId(material.id);
  if (auto item = data->GetItemInfo(material.id)) ItemShowCompent::SetItemIcon(matIcon, IconRes(*item));
  const bool isEnough = owned >= material.Count;
  // Only a fashion can count as owned. Other equipment can be made again and again, as long as the
  // material lasts.
  const bool isOwned = piece->type() == kFashion && store->isAcquiredFashionByDataId(piece->id());
  const bool canMake = isEnough && !isOwned;
  // The collider is what blocks the button: OnClickMake tests neither material nor ownership
  // itself.
  if (auto collider = btnCompose->Get<BoxCollider>()) collider->SetEnabled(canMake);
  // Being owned goes before a lack of material, so an owned fashion says so even when the material
  // is missing as well.
  btnTxt->SetText(GetUIText(isOwned ? "uiComposeOwned" : isEnough ? "uiComposeForge" : "uiComposeLackMaterial"));
  btnBg->spriteName = canMake ? "Btn_Red" : "GQ_BtnHui";
  ColorCaption(*btnCompose, canMake);
  costBg->color =
      isEnough ? Color{18 / 255.0f, 68 / 255.0f, 18 / 255.0f, 1} : Color{159 / 255.0f, 41 / 255.0f, 14 / 255.0f, 1};
  // The tags colour only the owned amount: 3 owned of 2 needed gives "[56b359]3[-]/2", and 1 of 2
  // gives "[ff7354]1[-]/2".
  matCount->SetText((isEnough ? "[56b359]" : "[ff7354]") + std::to_string(owned) + "[-]/" +
                    std::to_string(material.Count));
  // The type is the number before the first '$' of the text. A score of zero or less adds no row.
  if (piece->attribute1_score() > 0)
    AddProperty()->UpdateAttribute(Ex::ParseInt(Split(piece->attribute1_type(), '$')[0]), piece->attribute1_score());
  propertyGrid->Reposition();
}

void ComposeEquipTipPanel::Fields(FieldList& f) {
  ComposePiecePanel::Fields(f);
  f("btnClose", btnClose)("titleBg", titleBg)("itemScore", itemScore);
}

// Lists the base stats that this very piece carries in eInfo, whereas the detail panel can only
// show the attribute from the table. Both eData and eInfo must be set.
void ComposeEquipTipPanel::UpdateUI(RoleBagItemVo& piece) {
  // The numbers in the names don't follow the quality: quality 2 takes SZTZ_Title3 and quality 5
  // takes SZTZ_Title2. A new quality needs its entry at index quality - 1.
  static constexpr const char* kTitles[] = {"SZTZ_Title1", "SZTZ_Title3", "SZTZ_Title4",  // by quality
                                            "SZTZ_Title5", "SZTZ_Title2", "SZTZ_Title6"};
  ShowPiece(*piece.eData);
  const size_t quality = static_cast<size_t>(piece.eData->quality());
  if (quality >= 1 && quality <= std::size(kTitles))
    titleBg->spriteName = kTitles[quality - 1];
  else
    Console::Error("A piece has quality " + std::to_string(quality));
  itemScore->SetText(GetUIText("uiBagInfoTitleScore", {std::to_string(piece.GetBattleScore())}));
  for (auto& attribute : piece.eInfo->equip_spec_info().base_stats()) AddProperty()->UpdateAttribute(attribute);
  propertyGrid->Reposition();
}

// ---- The list

void ComposeEquipInfo::Fields(FieldList& f) {
  f("spItemIcon", spItemIcon)("spQuality", spQuality)("lblName", lblName)("lblLevel", lblLevel)("lblTip", lblTip);
  // Index 0 is the plain background, and the others are reached by the quality itself, without
  // subtracting one.
  f("spSelect", spSelect)("btnClick", btnClick)("qualityBgs", qualityBgs, 7);
}

// A null piece makes the placeholder: it shows only the given text and can't be clicked.
void ComposeEquipInfo::Init(Ptr<Data::Equip> piece, const std::string& placeholder) {
  equipData = piece;
  SetSelected(false);
  Show(lblTip, !piece);
  Show(btnClick, static_cast<bool>(piece));
  lblLevel->SetText("");
  if (!piece) return lblTip->SetText(placeholder);
  BindClick(btnClick, On<&ComposeEquipInfo::SetDefault>(this));
  lblName->SetText(GetUIText(piece->name()));
  lblName->color = DataManager::Instance()->GetColorByItemQuality(ItemOREquipQuality(piece->quality()));
  ItemShowCompent::SetItemIcon(spItemIcon, IconRes(*piece));
  GameUIRoots::SetItemQuality(spQuality, piece->quality(), true);
}

void ComposeEquipInfo::SetSelected(bool selected) {
  Show(spSelect, selected);
  // The quality is read only when selected, so that Init can call this with false for the
  // placeholder, which has no equipData.
  ShowOnly(qualityBgs, selected ? equipData->quality() : 0);
}
// An entry holds no link to its screen but looks it up, and a click does nothing more when the
// screen is gone.
void ComposeEquipInfo::SetDefault() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (auto screen = GameUIRoots::Get<ComposeScreen>()) screen->OnClickDetail(this);
}

// ---- The screen

void ComposeScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("composeTemplate", composeTemplate)("composeGrid", composeGrid)("btnBack", btnBack)("btnEquip", btnEquip);
  f("btnCloth", btnCloth)("spEquip", spEquip)("spCloth", spCloth)("lblEquip", lblEquip)("lblCloth", lblCloth);
  // The smith may be absent from the layout, which is why OnLoadSuccess tests aniNpc before it
  // starts his idle routine.
  f("lbComposeCost", lbComposeCost)("ctrlRoot", ctrlRoot)("composeTip", composeTip)("aniNpc", aniNpc, Optional);
  f("effectQHNPC", effectQHNPC, Optional)("effectQH", effectQH, Optional);
  f("effectQHSuccess", effectQHSuccess, Optional);
}

void ComposeScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBack, On<&ComposeScreen::OnClose>(this));
  BindClick(control->btnEquip, On<&ComposeScreen::OnClickEquip>(this));
  BindClick(control->btnCloth, On<&ComposeScreen::OnClickCloth>(this));
  BindClick(control->ctrlRoot->btnCompose, On<&ComposeScreen::OnClickMake>(this));
  BindClick(control->composeTip->btnClose, On<&ComposeScreen::OnCloseComposeTip>(this));
  Show(control->composeTemplate, false);
  Show(control->composeTip, false);
  if (control->aniNpc) StartRoutine(PlayNpcAction());
  showComposeLst(COMPOSE_TYPE::EQUIP);
}

void ComposeScreen::InitLanguage() {
  control->lblCloth->SetText(GetUIText("uiEquipFashion"));
  control->lblEquip->SetText(GetUIText("uiEquipEquipment"));
  control->lbComposeCost->SetText(GetUIText("uiComposeCost"));
}

void ComposeScreen::OnClose() {
  // A second call on a closed screen stays silent.
  if (!IsClosed()) SoundManager::PlayUISound(BtnBack);
  ScreenBase::OnClose();
}

void ComposeScreen::OnClickEquip() {
  ShowTabs(COMPOSE_TYPE::EQUIP);
  showComposeLst(COMPOSE_TYPE::EQUIP);
}
void ComposeScreen::OnClickCloth() {
  ShowTabs(COMPOSE_TYPE::CLOTH);
  showComposeLst(COMPOSE_TYPE::CLOTH);
}
void ComposeScreen::ShowTabs(COMPOSE_TYPE type) {
  auto set = [](Handle<SceneObject> button, Handle<Sprite> sprite, bool isOn) {
    // The tab that is on can't be clicked, so its list isn't built again for nothing.
    if (auto collider = button->Get<BoxCollider>()) collider->SetEnabled(!isOn);
    sprite->spriteName = isOn ? "Btn_Select3" : "Btn_Select2";
  };
  set(control->btnEquip, control->spEquip, type == COMPOSE_TYPE::EQUIP);
  set(control->btnCloth, control->spCloth, type == COMPOSE_TYPE::CLOTH);
}

// The first fashion that the role lacks is chosen, or else the first entry.
void ComposeScreen::showComposeLst(COMPOSE_TYPE type) {
  if (type == COMPOSE_TYPE::NONE) return;
  // Remembered for OnCloseComposeTip, which shows the same tab again.
  curComposeType = type;
  for (auto& entry : equipInfoLst) DestroyNow(entry->object);
  DestroyNow(placeholder_);
  equipInfoLst.clear();
  auto add = [&](Ptr<Data::Equip> piece) {
    auto entry = AddChild(control->composeGrid->object, control->composeTemplate);
    entry->Init(piece, GetUIText(type == COMPOSE_TYPE::CLOTH ? "uiComposeFashionDesc" : "uiComposeDesc"));
    return entry;
  };
  Handle<ComposeEquipInfo> chosen;
  for (auto recipe : DataManager::Instance()->CompoundEquipList()) {
    auto piece = DataManager::Instance()->GetEquipInfo(recipe->id());
    // The values of COMPOSE_TYPE are those of the piece type, 1 and 4, so the cast is enough to
    // compare them.
    if (!piece || piece->type() != static_cast<int32>(type)) continue;
    equipInfoLst.push_back(add(piece));
    // With fashions A owned, B and C not, B is chosen. If all are owned, chosen stays empty here
    // and the first entry is taken below.
    if (type == COMPOSE_TYPE::CLOTH && !chosen && !Store()->isAcquiredFashionByDataId(recipe->id()))
      chosen = equipInfoLst.back();
  }
  // Added last so that it stands at the end, and kept out of equipInfoLst so that it is neither
  // selected nor taken as the first entry.
  placeholder_ = add(nullptr)->object;
  control->composeGrid->Reposition();
  if (!chosen && !equipInfoLst.empty()) chosen = equipInfoLst[0];
  // Else a piece of the other kind would stand there to be made.
  control->ctrlRoot->object->SetActive(!!chosen);
  control->lbComposeCost->object->SetActive(!!chosen);
  if (chosen) {
    SoundManager::PlayUISound(BtnNormalClick);
    OnClickDetail(chosen);
  }
}

// Exactly the given entry ends up selected, as all the others are switched off in the same pass.
// It must have a piece, since the panel dereferences it.
void ComposeScreen::OnClickDetail(Handle<ComposeEquipInfo> entry) {
  for (auto& other : equipInfoLst) other->SetSelected(other == entry);
  control->ctrlRoot->UpdateUI(entry->equipData);
}

void ComposeScreen::OnClickMake() {
  SoundManager::PlayUISound(BtnNormalClick);
  // A recipe and the piece it makes share one id, so the id of the piece names the recipe.
  CClientSendMessage::SendCompoundReq(Proto::CS::CM_Equip, control->ctrlRoot->equip->id());
}

void ComposeScreen::OnClickCompose(Shared<RoleBagItemVo> made) {
  if (!control) return;  // it loads
  Show(control->composeTip, true);
  control->composeTip->UpdateUI(*made);
}
// The new list chooses afresh: a fashion that the store now counts as owned gives way to the first
// one still lacking.
void ComposeScreen::OnCloseComposeTip() {
  Show(control->composeTip, false);
  showComposeLst(curComposeType);
}

// The smith does something every now and then.
Routine ComposeScreen::PlayNpcAction() {
  while (true) {
    AWAIT(Seconds(static_cast<float>(Random::Range(10, 15))));
    // The second draw happens only when the first one fails. About 19 times in 100 he forges,
    // about 24 times he plays "appear", and otherwise "mood01".
    const bool forges = Random::Range(1, 100) < 20;
    control->aniNpc->Play(forges ? "action01" : Random::Range(1, 100) < 30 ? "appear" : "mood01");
  }
}

void ComposeScreen::PlayNpcStrengAction() {
  // Ends the running idle loop first, or each forging would leave one more loop behind. The new
  // loop begins with a wait of ten seconds or more, which leaves "action01" time to play.
  control->StopAllRoutines();
  control->aniNpc->Play("action01");
  StartRoutine(PlayStrengthSuccessNPCEffect());
  StartRoutine(PlayNpcAction());
}
// Sound and effectQH come after 0.5 seconds, the second sound and effectQHNPC after 1.35, and both
// effects are hidden after 2.35.
Routine ComposeScreen::PlayStrengthSuccessNPCEffect() {  // the hammer falls twice
  Show(control->effectQHNPC, false);
  Show(control->effectQH, false);
  AWAIT(Seconds(0.5f));
  SoundManager::PlayUISound(StrengthingEquip);
  Show(control->effectQH, true);
  AWAIT(Seconds(0.85f));
  SoundManager::PlayUISound(StrengthingEquip);
  Show(control->effectQHNPC, true);
  AWAIT(Seconds(1));
  Show(control->effectQHNPC, false);
  Show(control->effectQH, false);
}

void ComposeScreen::PlayStrengthSuccessEffect() { StartRoutine(ShowSuccess()); }
Routine ComposeScreen::ShowSuccess() {
  SoundManager::PlayUISound(StrengthSuccessed);
  // Hiding it first makes the effect start anew if it is still shown from the last success.
  Show(control->effectQHSuccess, false);
  Show(control->effectQHSuccess, true);
  AWAIT(Seconds(3));
  Show(control->effectQHSuccess, false);
}

SCREEN(ComposeScreen);
