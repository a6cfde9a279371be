// The forge makes a piece better.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "cs/cs_compound.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/data_equip.pb.h"
#include "features/forge/casting/CastingFurnaceControl.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Forge.h"
#include "ui/SmallWords.h"

using enum ForgeType;
using enum UISoundID;

// Used for the preview, the costs and the request alike, so what the player sees and pays matches
// what is asked for.
static constexpr int32 kExtraLevels = 1;  // at a time

// Builds the piece as it would be afterwards, or null if it cannot evolve. The EquipInfo is a deep
// copy, so raising its level or changing its data id does not touch the piece in the bag.
Shared<RoleBagItemVo> CastingFurnaceScreen::TargetOf(const Piece& piece) const {
  auto target = MakeShared<RoleBagItemVo>();
  target->eInfo = MakeShared<Proto::Com::EquipInfo>(*piece->eInfo);
  target->eData = piece->eData;
  if (type_ == ExLvEvolveForge) {
    target->eInfo->set_top_level(piece->eInfo->top_level() + kExtraLevels);
    return target;
  }
  // Outside of extra levels a piece turns into another one: 0 or less means that none follows. The
  // copy keeps its remaining data and takes the new id, with the row that fits the role's job and
  // the difficulty.
  const int32 next = DataManager::Instance()->GetCastingEvolutionId(piece->eData->id());
  if (next <= 0) return nullptr;
  target->eInfo->mutable_item_info()->set_data_id(next);
  target->eData = DataManager::Instance()->GetEquipInfo(next, Store()->RoleJobId(), piece->eInfo->difficulty());
  return target->eData ? target : nullptr;
}

std::vector<DataMgr::DropItem> CastingFurnaceScreen::CostsOf(const Piece& piece) const {
  auto data = DataManager::Instance();
  auto costs = type_ == ExLvEvolveForge
                   ? data->getExLvEvolutionFrogCost(piece->eData->quality(), piece->eInfo->difficulty(), kExtraLevels)
                   : data->GetCastingData(Proto::CS::CM_Evolution, piece->eData->id());
  // No record of costs becomes an empty list, so callers need no test of their own.
  return costs.value_or(Costs());
}

// Empties success_ as well as stopping the routine, since a set success_ blocks
// OnClickExLvEvolutionConfirm. The effects are hidden here because a routine stopped halfway no
// longer does it.
void CastingFurnaceScreen::EndSuccess() {
  control->StopRoutine(std::exchange(success_, nullptr));
  Show(control->Before_eff, false);
  Show(control->After_eff, false);
}

void CastingFurnaceScreen::ShowjhEquipInfoPanel(const Piece& piece) {
  EndSuccess();
  auto target = TargetOf(piece);
  Show(control->jhdzPanel, static_cast<bool>(target));
  if (!target) return Tip("PushTipThisEquipContEvolution");
  // Undoes what ShowSuccessjhEquipInfo leaves behind: the old piece in the middle and the
  // materials hidden.
  control->oldPiece->object->localPosition.x = -259;
  Show(control->cailiaoObj, true);
  control->oldPiece->Show(piece, EquipBagInfoPanelType::Evolution);
  control->newPiece->Show(
      target, type_ == ExLvEvolveForge ? EquipBagInfoPanelType::ExLvEvolutionNew : EquipBagInfoPanelType::EvolutionNew);
  ShowCosts(control->gridCosts, CostsOf(piece), control->btnEvolution);
}

void CastingFurnaceScreen::OnClickEvolutionCastingBack() {
  SoundManager::PlayUISound(BtnBack);
  EndSuccess();
  Show(control->jhdzPanel, false);
}

void CastingFurnaceScreen::OnClickExLvEvolutionConfirm() {
  // PaysOrAdvises stands last, so the player is advised about costs only when there is a piece
  // that can evolve and no success is being shown.
  if (success_ || !selected_ || !TargetOf(selected_) || !PaysOrAdvises(CostsOf(selected_))) return;
  SoundManager::PlayUISound(SoulAwakeUp);
  const auto id = static_cast<int32>(selected_->eInfo->item_info().id());
  if (type_ == ExLvEvolveForge)
    CClientSendMessage::SendCastingEvolutionReq(id, kExtraLevels);
  else
    CClientSendMessage::SendEquipCastingReq(selected_->eData->id(), id);
}

// The reply names the piece by id only; the data shown come from the store's bag.
void CastingFurnaceScreen::evoSuccessBack(Shared<Proto::CS::CastingRes> reply) {
  ShowSuccess(Store()->RoleBagEquips.Or(reply->jhdzsuccessbagitem_id()));
}
void CastingFurnaceScreen::OnMsg_ExLvEvolutionRes(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<Proto::CS::CastingEvolutionRes>>();
  // A reply without content shows no success and only brings the bag up to date.
  if (reply && *reply)
    ShowSuccess(Store()->RoleBagEquips.Or(static_cast<uint64>((*reply)->bagitem_id())));
  else
    UpdateBag();
}

void CastingFurnaceScreen::ShowSuccess(const Piece& piece) {
  SoundManager::PlayUISound(EquipUpgrade);
  selected_ = piece;
  // Comes before the new routine starts, so that two never move the same widgets.
  EndSuccess();
  success_ = StartRoutine(ShowSuccessjhEquipInfo(piece));
  UpdateBag();
}

// Takes the piece by value: the coroutine outlives the call, and a reference could dangle after
// the first wait.
Routine CastingFurnaceScreen::ShowSuccessjhEquipInfo(Piece piece) {
  if (!piece) {
    Show(control->jhdzPanel, false);
    co_return;
  }
  Show(control->Before_eff, true);
  AWAIT(Seconds(0.9f));
  // After 0.9 seconds the comparison gives way to a single piece in the middle, now with its new
  // data, and the second effect covers the next 0.9 seconds.
  Show(control->cailiaoObj, false);
  Show(control->Before_eff, false);
  control->newPiece->Hide();
  control->oldPiece->object->localPosition.x = 0;
  control->After_eff->localPosition = {};
  Show(control->After_eff, true);
  control->oldPiece->Show(piece, EquipBagInfoPanelType::Evolution);
  AWAIT(Seconds(0.9f));
  Show(control->After_eff, false);
}
