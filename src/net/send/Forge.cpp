/*
 * Builds the requests of the casting furnace and of compounding, all under one command type. The
 * three casting modes share one message and pass through one sender, which also tells the furnace
 * screen when no answer comes. Compounding and casting evolution have messages of their own and go
 * to Ask directly.
 */
#include "net/send/Forge.h"

#include "cs/cs_compound.pb.h"
#include "cs/cs_def.pb.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "net/send/Common.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

static void SendCastingReq(const CastingReq& request) {
  // The screen is looked up when the wait fails, not captured now, because it may have been closed
  // by then.
  CClientSendMessage::Ask(CT_Compound, CC_CastingReq, request, CClientSendMessage::OkDialog().OrElse([] {
    if (auto furnace = GameUIRoots::Get<CastingFurnaceScreen>()) furnace->OnNoAnswer();
  }));
}

static CastingReq One(CastingMode mode, int32 id, int32 piece) {
  CastingReq request;
  request.set_mode(mode);
  request.set_casting_id(id);
  request.set_casting_count(1);
  request.set_bagitem_id(piece);
  return request;
}

void CClientSendMessage::SendEquipCastingReq(int32 castingId, int32 piece) {
  SendCastingReq(One(CM_Evolution, castingId, piece));
}
// A legend is cast from a drawing, not from a piece, so -1 stands in the piece's field.
void CClientSendMessage::SendEquipLegendCastingReq(int32 drawing) { SendCastingReq(One(CM_Legend, drawing, -1)); }
// Unlike the other two modes, this one leaves the casting id and count unset: the piece and its
// materials say everything.
void CClientSendMessage::SendEquipMasterCastingReq(int32 piece, const std::vector<int32>& materials) {
  CastingReq request;
  request.set_mode(CM_Master);
  request.set_bagitem_id(piece);
  request.mutable_costbagitem_ids()->Assign(materials.begin(), materials.end());
  SendCastingReq(request);
}
void CClientSendMessage::SendCompoundReq(CompoundMode mode, int32 id, int32 count, int32 effectItem) {
  CompoundReq request;
  request.set_mode(mode);
  request.set_compound_id(id);
  request.set_compound_count(count);
  request.set_using_effect_item(effectItem);
  Ask(CT_Compound, CC_CompoundReq, request);
}
void CClientSendMessage::SendCastingEvolutionReq(int32 piece, int32 extraLevels) {
  CastingEvolutionReq request;
  request.set_bagitem_id(piece);
  request.set_evolution_lv(extraLevels);
  Ask(CT_Compound, CC_CastingEvolutionReq, request);
}
