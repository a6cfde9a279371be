#pragma once
#include <vector>

#include "lang/Types.h"

// The casting furnace. Pieces are named by the lower half of their unique ids.
namespace CClientSendMessage {

void SendEquipCastingReq(int32 castingId, int32 piece);  // into the next piece
void SendEquipLegendCastingReq(int32 drawing);           // an item
void SendEquipMasterCastingReq(int32 piece, const std::vector<int32>& materials);
void SendCastingEvolutionReq(int32 piece, int32 extraLevels);

// The server takes no part in these.
inline void SendGemCompoundReq(int32 id, int32 count, int32 effectItem) {}
inline void SendEquipCompoundReq(int32 id) {}

}  // namespace CClientSendMessage
