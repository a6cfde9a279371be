/*
 * Declares requests about worn equipment and its improvement, from wearing and protecting pieces
 * to washing and strengthening them. Pieces go by their full 64-bit unique ids, not by the 32-bit
 * halves that the casting requests take. The functions return nothing, so a caller learns no
 * outcome from the call itself.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

// What the role wears, and the forge.
namespace CClientSendMessage {

void SendEquipWear(const std::vector<Shared<Proto::Com::WearEquipInfo>>& pieces);
void SendEquipBrokeReq(const std::vector<uint64>& uniqueIds);
void SendEquipProtect(uint64 uniqueId, bool protects);
void SendEquipStReq(Proto::Com::EquipWearPos wearPos, uint64 uniqueId);  // strengthens
void SendEquipWashReq(uint64 uniqueId, Proto::CS::EquipWashMode mode, int32 entryPool, int32 entryId,
                      const std::vector<int32>& entryIds);
// Both entries have the same type, so swapped arguments would still compile: the entry to save
// goes first, the old one second.
void SendEquipWashSaveReq(uint64 uniqueId, const Proto::Com::EntryAttr& entry, const Proto::Com::EntryAttr& old);
void SendGetAwardReq(int32 order, int32 progress);  // of recommended equipment

// Not every server answers these.
void SendFashionWear(const std::vector<Shared<Proto::Com::WearEquipInfo>>& pieces);
void SendEquipRefineReq(Proto::Com::EquipWearPos wearPos, uint64 uniqueId);
void SendStrengthInlaidReq(Proto::Com::EquipWearPos wearPos, int32 place, uint64 gem, uint64 uniqueId);
void SendStrengthEquipGemActivityReq(int32 position);
void SendStrengthEquipGemInlaidReq(uint64 gem, int32 place);
void SendAllPosStrength();
void SendAutoStrength();
void SendAutoRefine(Proto::Com::EquipWearPos wearPos, int32 count);
void SendStrengthResetWashReq();

}  // namespace CClientSendMessage
