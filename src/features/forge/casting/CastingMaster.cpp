// A piece swallows others of its quality until every value of it is the greatest.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EquipEntries.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_def.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "engine/ui/Tweening.h"
#include "features/forge/casting/CastingFurnaceControl.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/send/Forge.h"
#include "net/send/Quests.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"

using enum EquipBagInfoPanelType;
using enum UISoundID;

namespace {

uint64 IdOf(const RoleBagItemVo& piece) { return piece.eInfo->item_info().id(); }
int32 PriceOf(size_t materials) {
  const std::string each = DataManager::Instance()->GetGlobalValue(GlobalType::MasterForgeCostGold, "");
  // The setting is the gold for one material: at 1000, three of them cost 3000. The button and the
  // test before swallowing both use this, so the price shown is the price tested.
  return Ex::ParseInt(each) * static_cast<int32>(materials);
}

}  // namespace

void CastingFurnaceScreen::ShowMasterForgePanel(const Piece& piece) {
  Show(control->masterPanel, true);
  // Has to be set before the list is built, which goes by its quality and puts it first. The
  // direction starts anew with each target, while the sort key is static and outlives the screen.
  target_ = piece;
  materials_.clear();
  isReversed_ = false;
  control->lbSort->SetText(GetUIText(sortsByQuality_ ? "MasterForgePanel_QualitySort" : "MasterForgePanel_LevelSort"));
  control->lbOrder->SetText(GetUIText("MasterForgePanel_Positive"));
  UpdateMasterLeftBag(true);
  control->equipInfoP->Show(target_, MasterPanel);
  MasterRightFillUpdata();
}

// The target stands first, whatever the order.
void CastingFurnaceScreen::UpdateMasterLeftBag(bool withoutFilter) {
  std::vector<Piece> pieces;
  for (auto& [id, piece] : Store()->RoleBagEquips) {
    auto& info = *piece->eInfo;
    // What is protected, worn or already a master is not offered as a material.
    const bool isFree =
        !info.is_protected() && info.equip_spec_info().wear_pos() == 0 && !info.equip_spec_info().is_master();
    if (piece != target_ && isFree && piece->eData->quality() == target_->eData->quality()) pieces.push_back(piece);
  }
  Sort(pieces, sortsByQuality_ ? &NetDataMgr::SortEquipByQuality : &NetDataMgr::SortEquipByLevel);
  // Reversed before the target goes in, otherwise the target would end up last.
  if (isReversed_) std::ranges::reverse(pieces);
  pieces.insert(pieces.begin(), target_);
  if (withoutFilter)
    control->masterBag->ShowAll(std::move(pieces));
  else
    control->masterBag->Show(std::move(pieces));
}

bool CastingFurnaceScreen::IsChosen(const Piece& piece) const { return Has(materials_, piece); }

void CastingFurnaceScreen::FillMasterCell(Handle<CastingFurnaceItem> cell, const Piece& piece) {
  // The first handler picks the piece, the second opens the closer look. The mark is worked out
  // from target_ and materials_, so a choice survives sorting and refilled cells.
  cell->Bind(On<&CastingFurnaceScreen::MasterForgeLeftBag>(this), On<&CastingFurnaceScreen::ShowEquipInfo>(this));
  cell->UpdateItem(piece, piece && piece == target_  ? CastingFurnaceItem::Target
                          : piece && IsChosen(piece) ? CastingFurnaceItem::Chosen
                                                     : CastingFurnaceItem::None);
}

int32 CastingFurnaceScreen::NeededToMaster() const {
  // How many more swallows the target can use. This caps the choice when it is less than the five
  // slots.
  return Ex::GetEquipNeedTimesToMaster(target_->eInfo.Get(), Store()->RoleJobId(), target_->eData);
}

void CastingFurnaceScreen::MasterForgeLeftBag(Handle<CastingFurnaceItem> cell) {
  if (swallowing_) return;  // the chosen ones are on their way
  constexpr size_t kMost = 5;
  auto& piece = cell->mBagItemVo;
  if (piece == target_) return;
  // Tested before the limits, so that a second click takes a chosen piece out even when no more
  // fit. With 2 swallows needed and 2 chosen, a third piece is turned down though slots are free;
  // with 8 needed, the sixth is turned down because the slots are full.
  if (IsChosen(piece)) {
    std::erase(materials_, piece);
    cell->SetMark(CastingFurnaceItem::None);
  } else if (static_cast<int32>(materials_.size()) >= NeededToMaster()) {
    return Refuse("PushTipOutOfSwallowLimit");
  } else if (materials_.size() < kMost) {
    materials_.push_back(piece);
    cell->SetMark(CastingFurnaceItem::Chosen);
  } else {
    Refuse("PushTipSwallowListFull");
  }
  MasterRightFillUpdata();
}

// Takes a piece out of those that are to be swallowed.
void CastingFurnaceScreen::MasterForgeRightBag(Handle<CastingFurnaceItem> slot) {
  if (swallowing_) return;
  std::erase(materials_, slot->mBagItemVo);
  // The list on the left is not filled again here, so the mark has to be taken off the cell
  // itself.
  for (auto& cell : control->masterBag->Cells())
    if (cell->mBagItemVo == slot->mBagItemVo) cell->SetMark(CastingFurnaceItem::None);
  MasterRightFillUpdata();
}

void CastingFurnaceScreen::MasterRightFillUpdata() {
  // The slots are packed from the front: when the second of three is taken out, the third moves
  // up. ShowEquipMoveEffect counts on this, as it stops at the first empty slot.
  for (size_t i = 0; i < control->fillItems.size(); i++)
    control->fillItems[i]->UpdateItem(i < materials_.size() ? materials_[i] : nullptr);
  control->btnSwallow->SetCost(kGold, PriceOf(materials_.size()));
  control->btnSwallow->SetReady(!materials_.empty());
}

void CastingFurnaceScreen::OnClickAddFill() {
  SoundManager::PlayUISound(BtnNormalClick);
  for (auto& cell : control->masterBag->Cells()) {
    // MasterForgeLeftBag toggles, so a piece already chosen has to be skipped or it would be taken
    // out.
    if (cell->mBagItemVo == target_ || IsChosen(cell->mBagItemVo)) continue;
    MasterForgeLeftBag(cell);
    // Stops as soon as a limit is met, before the next piece would cause a refusal. If it was met
    // from the start, the first free cell brings that message and the loop ends.
    if (static_cast<int32>(materials_.size()) >= NeededToMaster() || materials_.size() > 4) return;
  }
  if (materials_.empty()) Tip("uiCFS_lbNoPiece");
}

void CastingFurnaceScreen::OnClickQualitySort() {
  SoundManager::PlayUISound(BtnNormalClick);
  sortsByQuality_ = !sortsByQuality_;
  control->lbSort->SetText(GetUIText(sortsByQuality_ ? "MasterForgePanel_QualitySort" : "MasterForgePanel_LevelSort"));
  UpdateMasterLeftBag();
  control->masterBag->ToStart();
}
void CastingFurnaceScreen::OnClickPosAndNeg() {
  SoundManager::PlayUISound(BtnNormalClick);
  isReversed_ = !isReversed_;
  control->lbOrder->SetText(GetUIText(isReversed_ ? "MasterForgePanel_Negative" : "MasterForgePanel_Positive"));
  UpdateMasterLeftBag();
  control->masterBag->ToStart();
}

// ---- Swallowing

void CastingFurnaceScreen::MasterCastingSwallow() {
  if (swallowing_) return;  // they are on their way
  if (materials_.empty()) return Refuse("PushTipCastingPleasePutEquip");
  if (Store()->RoleBaseInfo->gold() < PriceOf(materials_.size())) return Refuse("uiNPCStoreLackMoney");
  SoundManager::PlayUISound(BtnNormalClick);
  SoundManager::PlayUISound(ChaoticRecasting);
  // While this is set, clicks on the cells and slots leave materials_ alone. The request goes out
  // only at the end of the flights.
  swallowing_ = StartRoutine(ShowEquipMoveEffect());
}

// The materials fly into the target, one after the other.
Routine CastingFurnaceScreen::ShowEquipMoveEffect() {
  // Shared with the landing callbacks, which may run after the routine has been stopped. The first
  // to land plays the sound, the rest find the flag set.
  auto isSoundPlay = MakeShared<bool>(false);
  for (size_t i = 0; i < control->fillItems.size() && control->fillItems[i]->mBagItemVo; i++) {
    auto slot = control->fillItems[i];
    auto land = [this, slot, isSoundPlay] {
      if (!std::exchange(*isSoundPlay, true)) SoundManager::PlayUISound(ChaoticRecastingLight);
      if (swallowing_) slot->UpdateItem(nullptr);  // else others may lie there by now
      // The flight has moved the icon out of its slot, so it is put back even if the panel has
      // been closed.
      slot->spEquipIcon->object->localPosition = {};
      if (!control->masterPanel->ActiveSelf()) return;
      auto flash = AddChild(control->masterPanel, control->effectAbsorb);
      flash->localPosition = control->effectAbsorb->localPosition;
      Destroy(flash, 1);
      flashes_.push_back(flash);
    };
    Tweening::Move(slot->spEquipIcon->object, control->equipInfoP->object->Position(), 0.3f)
        ->Linear()
        ->OnComplete(Action<>(slot, land));
    // A flight takes 0.3 s and the next starts after 0.2 s, so they overlap. Five start at 0 to
    // 0.8 s, the request goes out at about 1.0 s and the last one lands at about 1.1 s.
    AWAIT(Seconds(0.2f));
  }
  SendSwallow();
  // Keeps the choice locked while the answer is due. MasterCastingSuccessBack stops the routine
  // during this wait, so a success does not get to the line below.
  do { AWAIT(Seconds(1)); } while (UINetWaitting::HasResponse(Proto::CS::CT_Compound, Proto::CS::CC_CastingRes));
  MasterRightFillUpdata();  // refused: what is chosen lies in the slots again
}
void CastingFurnaceScreen::StopSwallowing() {
  if (swallowing_) control->StopRoutine(std::exchange(swallowing_, nullptr));
}

void CastingFurnaceScreen::SendSwallow() {
  if (materials_.empty()) return;  // the panel has been closed meanwhile
  std::vector<int32> ids;
  for (auto& piece : materials_) ids.push_back(static_cast<int32>(IdOf(*piece)));
  CClientSendMessage::SendEquipMasterCastingReq(static_cast<int32>(IdOf(*target_)), ids);
}

void CastingFurnaceScreen::MasterCastingSuccessBack(Shared<Proto::CS::CastingRes> reply) {
  SoundManager::PlayUISound(SoulStarUp);
  StopSwallowing();
  materials_.clear();
  MasterRightFillUpdata();
  UpdateMasterLeftBag();
  UpdateBag();
  // target_ is still the same record, so the store has to hold the new values in it before this
  // method is called.
  control->equipInfoP->Show(target_, MasterPanel);
  if (auto panel = control->equipInfoP->panel)
    for (auto& grown : reply->entry_add_nums()) panel->PlayEffectEntry(grown.entry_id(), grown.is_base_entry());
  if (!target_->eInfo->equip_spec_info().is_master()) return;

  Tip("equipAchievePerfect");
  Show(control->masterPanel, false);
  Show(control->perfectMask, true);
  control->perfectPiece->Show(target_, EquipAchievePerfect);
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::MasterEquipGet, 1, 0, 0);
  RedPointManager::Instance()->EquipDisplayPoint(static_cast<int32>(IdOf(*target_)), EquipRedPoint::EquipToMaster);
}
void CastingFurnaceScreen::ClosePerfect() {
  control->perfectPiece->Hide();
  Show(control->perfectMask, false);
}

void CastingFurnaceScreen::MasterClickClose() {
  SoundManager::PlayUISound(BtnBack);
  for (auto& flash : std::exchange(flashes_, {})) Destroy(flash);
  Show(control->masterPanel, false);
  // Closing during the flights means that nothing is sent. A request that has already gone out is
  // not taken back by this.
  StopSwallowing();
  materials_.clear();
}

// ---- A closer look at a material

void CastingFurnaceScreen::ShowEquipInfo(Handle<CastingFurnaceItem> cell) {
  // CloseEquipInfo undoes this. materials_ is not touched, so the slots come back with the same
  // pieces.
  SetEquipBagInfoActivity(false);
  Show(control->checkPanel, true);
  control->checkPiece->Show(cell->mBagItemVo, MasterPanel);
}
void CastingFurnaceScreen::CloseEquipInfo() {
  SoundManager::PlayUISound(BtnBack);
  control->checkPiece->Hide();
  Show(control->checkPanel, false);
  SetEquipBagInfoActivity(true);
}
// What the look at the material would lie upon.
void CastingFurnaceScreen::SetEquipBagInfoActivity(bool activity) {
  auto& c = *control;
  for (auto& slot : c.fillItems) Show(slot, activity);
  for (Handle<Component> part : {Handle<Component>(c.equipInfoP), Handle<Component>(c.btnSwallow)})
    Show(part, activity);
  Show(c.btnFill, activity);
}
