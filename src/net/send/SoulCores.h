#pragma once
#include <vector>

#include "lang/Lang.h"

struct SoulCoreLinkInfo;
struct SoulcoreUpgradeReq;

namespace CClientSendMessage {

void SendSoulcoreBagInfoReq();
void SendSoulcoreGachaReq();

// Places in skill links: slot 0 is the main one. The screen marks the places of a pending change.
void SendSoulcoreEquipReq(int32 link, int32 place, int32 slot, int32 id);
void SendSoulcoreExchangeReq(const SoulCoreLinkInfo& dragged, const SoulCoreLinkInfo& target);
void SendSoulcoreUnequipReq(int32 link, int32 place, int32 slot, int32 id);

// Growth; the materials are cores too.
void SendSoulcoreLvupReq(int32 id, const std::vector<int32>& materials);
void SendSoulcoreFuseReq(int32 id, const std::vector<int32>& materials);
void SendSoulcoreUpgradeReq(int32 id, const std::vector<int32>& materials);  // a star more, or sublimation
void SendSoulcoreUpgradeListReq(const std::vector<SoulcoreUpgradeReq>& breaches);
void SendSoulcoreStepupReq(int32 id, const Map<int32, int32>& costs);
void SendSoulcoreProtectReq(int32 id, bool protects);
void SendSoulcoreBreakdownReq(const std::vector<int32>& ids);

}  // namespace CClientSendMessage
