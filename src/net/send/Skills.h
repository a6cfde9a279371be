#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {

void SendSkillLinkInfoReq();
void SendSkillTreeInfoReq();

// Leaves in the places of a skill link; an exchange also puts one into an empty place.
void SendSkillUnequipReq(int32 link, int32 place, int32 leaf);
void SendSkillExchangeReq(int32 link, int32 place1, int32 leaf1, int32 place2, int32 leaf2);

// The skill tree.
void SendSkillUpgradeReq(int32 leaf, int32 levels);
void SendSkillLappingReq(int32 leaf, int32 levels);
void SendSkillResetReq(int32 leaf);

// Another set of the job's skills; the second in a fight.
void SendChangeJob(int32 job, int32 skillType);
void SendChangeJobSign(int32 job, int32 skillType);

inline void SendSkillUpgradeReq(int32 skill) {}  // skills grow by their tree now

// Imprints. Not every server has them.
void SendSubSkillUpgradeReq(int32 skill, int32 imprint);
void SendSubSkillUnlockReq(uint64 imprintItem);
void SendSubSkillActiveReq(int32 skill, int32 imprint);

}  // namespace CClientSendMessage
