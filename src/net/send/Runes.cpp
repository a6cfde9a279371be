/*
 * Turns rune actions into protobuf requests and passes them to Ask under CT_Rune. Nothing is kept
 * here: a call fills a local request, hands it over and returns. Apart from the upgrade, which
 * takes Ask's default wait, the sends name a reply code through Under, as it differs from the
 * request's own code.
 */
#include "net/send/Runes.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_rune.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

// Single and multiple replacement share this choice. RRT_Replace gives CR_ReplaceRes, RRT_Equip
// gives CR_EquipRes, and whatever else is passed falls to CR_UnEquipRes, so a new type needs its
// own branch.
int32 ReplyTo(RuneReplaceType type) {
  return type == RRT_Replace ? CR_ReplaceRes : type == RRT_Equip ? CR_EquipRes : CR_UnEquipRes;
}

}  // namespace

void CClientSendMessage::SendRuneOneCompoundReq(int32 runeItem) {
  RuneOneCompoundReq request;
  request.set_rune_id(runeItem);
  Ask(CT_Rune, CR_OneCompound, request, OkDialog().Under(CR_OneCompoundRes));
}
void CClientSendMessage::SendRuneAllCompoundReq() {
  // The message stays unfilled: with no rune_id set, the code alone tells this from a single
  // compounding.
  Ask(CT_Rune, CR_AllCompound, RuneOneCompoundReq(), OkDialog().Under(CR_AllCompoundRes));
}
void CClientSendMessage::SendEquippedUpgradeReq(uint64 piece, int32 link, int32 place) {
  EquippedUpgradeReq request;
  request.set_equip_data_id(piece);
  request.set_equiprunelinkid(link);
  request.set_equipruneposid(place);
  Ask(CT_Rune, CR_EquippedUpgradeReq, request);
}
void CClientSendMessage::SendRuneReplaceReq(uint64 piece, int32 link, int32 place, int32 runeItem,
                                            Proto::CS::RuneReplaceType type) {
  RuneReplaceReq request;
  request.set_equip_data_id(piece);
  request.set_equiprunelinkid(link);
  request.set_equipruneposid(place);
  request.set_rune_data_id(runeItem);
  request.set_runereplacetype(type);
  Ask(CT_Rune, CR_Replace, request, OkDialog().Under(ReplyTo(type)));
}
void CClientSendMessage::SendRuneMultipleReplaceReq(uint64 piece,
                                                    const std::vector<Shared<Proto::CS::EquipRuneReplaceInfo>>& places,
                                                    Proto::CS::RuneReplaceType type) {
  RuneMultipleReplaceReq request;
  request.set_equip_data_id(piece);
  // Entries are copied into the request, so none of the pointers may be null. The one type set
  // below holds for the whole batch.
  for (auto& one : places) *request.add_replaceinfo() = *one;
  request.set_runereplacetype(type);
  Ask(CT_Rune, CR_MultipleReplaceReq, request, OkDialog().Under(ReplyTo(type)));
}
void CClientSendMessage::SendRunePosUnlockReq(uint64 piece, int32 link, int32 place) {
  RunePosUnlockReq request;
  request.set_equip_data_id(piece);
  request.set_equiprunelinkid(link);
  request.set_equipruneposid(place);
  Ask(CT_Rune, CR_PosUnlock, request, OkDialog().Under(CR_PosUnlockRes));
}
void CClientSendMessage::SendRunePosRandomReq(uint64 piece, int32 link, const std::vector<int32>& locked) {
  RunePosRandomReq request;
  request.set_equip_data_id(piece);
  request.set_equiprunelinkid(link);
  // Assign takes the place numbers over in the caller's order; an empty list locks nothing.
  request.mutable_lockpos()->Assign(locked.begin(), locked.end());
  Ask(CT_Rune, CR_PosRandom, request, OkDialog().Under(CR_PosRandomRes));
}
