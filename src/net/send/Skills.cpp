/*
 * Asks for changes to skill links, the skill tree, the job's skill set and imprints. The first
 * three go under CT_SkillSystem with plain records filled by position, so the order of values in
 * the braces is what counts; imprints go under CT_Skill with protobuf messages. Some records share
 * their name with a message code, hence the Proto::CS:: for the code and the leading :: for the
 * record.
 */
#include "net/send/Skills.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_skill.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/Skills.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

// Both job changes wait with this. Its callback ignores the number it is given and tells the
// store, so that the failed change is dealt with there.
CClientSendMessage::ReplyWait JobWait() {
  return {[](int32) { Store()->ChangeJobSignError(); }};
}

}  // namespace

void CClientSendMessage::SendSkillLinkInfoReq() { Ask(CT_SkillSystem, ReqGetSkillInfo, ReqSkillUp(), Quietly()); }
void CClientSendMessage::SendSkillTreeInfoReq() { Ask(CT_SkillSystem, ReqSkillTreeAll, ReqSkillUp(), Quietly()); }
void CClientSendMessage::SendSkillUnequipReq(int32 link, int32 place, int32 leaf) {
  Ask(CT_SkillSystem, ReqSkillUnequip, ReqSkillUnload{link, place, leaf});
}
void CClientSendMessage::SendSkillExchangeReq(int32 link, int32 place1, int32 leaf1, int32 place2, int32 leaf2) {
  // The record wants both places first, then both leaves, unlike the parameters. A call with (1,
  // 3, 40, 5, 50) sends {1, 3, 5, 40, 50}.
  Ask(CT_SkillSystem, Proto::CS::ReqSkillExchange, ::ReqSkillExchange{link, place1, place2, leaf1, leaf2});
}
void CClientSendMessage::SendSkillUpgradeReq(int32 leaf, int32 levels) {
  Ask(CT_SkillSystem, ReqSkillLvUp, ReqSkillUp{leaf, levels});
}
void CClientSendMessage::SendSkillLappingReq(int32 leaf, int32 levels) {
  Ask(CT_SkillSystem, ReqSkillLApping, ReqSkillUp{leaf, levels});
}
void CClientSendMessage::SendSkillResetReq(int32 leaf) {
  Ask(CT_SkillSystem, Proto::CS::ReqSkillReset, ::ReqSkillReset{leaf});
}
void CClientSendMessage::SendChangeJob(int32 job, int32 skillType) {
  // Carries the same record as SendChangeJobSign; the code alone tells the two apart.
  Ask(CT_SkillSystem, ReqSkillChainBuidChange, ::ReqChangeJobSign{job, skillType}, JobWait());
}
void CClientSendMessage::SendChangeJobSign(int32 job, int32 skillType) {
  Ask(CT_SkillSystem, Proto::CS::ReqChangeJobSign, ::ReqChangeJobSign{job, skillType}, JobWait());
}

void CClientSendMessage::SendSubSkillUpgradeReq(int32 skill, int32 imprint) {
  UpgradeImprintReq request;
  request.set_skill_id(skill);
  request.set_id(imprint);
  Ask(CT_Skill, CC_UpgradeImprintReq, request);
}
void CClientSendMessage::SendSubSkillUnlockReq(uint64 imprintItem) {
  // An imprint is unlocked by the item that holds it, so neither skill nor imprint id is sent.
  AddImprintReq request;
  request.set_item_id(imprintItem);
  Ask(CT_Skill, CC_AddImprintReq, request);
}
void CClientSendMessage::SendSubSkillActiveReq(int32 skill, int32 imprint) {
  ActivateImprintReq request;
  request.set_skill_id(skill);
  request.set_id(imprint);
  Ask(CT_Skill, CC_ActivateImprintReq, request);
}
