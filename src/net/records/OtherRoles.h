#pragma once
#include <vector>

#include "Forward.h"
#include "net/records/SkillLinks.h"
#include "net/records/SoulCores.h"

// What the texts inside another role's profile say. Each call reads the text anew: keep the result.
Shared<SkillLinkInfo_> GetSkillLinkInfo(const Proto::CS::OtherRoleInfoRes& role);  // absent when unreadable
Map<int32, SkillLeafInfo> GetDicSkillTree(const Proto::CS::OtherRoleInfoRes& role);
std::vector<Shared<SoulCoreInfo>> GetEquipedSoulCoreList(const Proto::CS::OtherRoleInfoRes& role);
std::vector<Shared<SoulCoreLinkInfo>> GetSoulcoreLinkInfoList(const Proto::CS::OtherRoleInfoRes& role);
