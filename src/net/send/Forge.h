#pragma once
#include <vector>

#include "Forward.h"

// The casting furnace. Pieces are named by the lower half of their unique ids.
namespace CClientSendMessage {

void SendEquipCastingReq(int32 castingId, int32 piece);  // into the next piece
void SendEquipLegendCastingReq(int32 drawing);           // an item
void SendEquipMasterCastingReq(int32 piece, const std::vector<int32>& materials);
void SendCastingEvolutionReq(int32 piece, int32 extraLevels);

void SendCompoundReq(Proto::CS::CompoundMode mode, int32 id, int32 count = 1, int32 effectItem = 0);  // by a recipe

}  // namespace CClientSendMessage
