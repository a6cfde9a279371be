#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

namespace CClientSendMessage {

void SendRuneOneCompoundReq(int32 runeItem);
void SendRuneAllCompoundReq();  // whatever can be compounded

// Runes on a piece: link 1 or 2, and the place in it.
void SendEquippedUpgradeReq(uint64 piece, int32 link, int32 place);
void SendRuneReplaceReq(uint64 piece, int32 link, int32 place, int32 runeItem, Proto::CS::RuneReplaceType type);
void SendRuneMultipleReplaceReq(uint64 piece, const std::vector<Shared<Proto::CS::EquipRuneReplaceInfo>>& places,
                                Proto::CS::RuneReplaceType type);
void SendRunePosUnlockReq(uint64 piece, int32 link, int32 place);
void SendRunePosRandomReq(uint64 piece, int32 link,
                          const std::vector<int32>& locked);  // rolls all but the locked places

}  // namespace CClientSendMessage
