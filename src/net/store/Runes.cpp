#include "net/NetDataMgr.h"

void NetDataMgr::HandleRoleBagRuneGet(Shared<Proto::CS::GetRuneRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleRoleChangeRuneGet(Shared<Proto::CS::GetRuneRes> reply) { NOT_BUILT; }
void NetDataMgr::RuneTypeClassify(Shared<RoleBagItemVo> stack) { NOT_BUILT; }
void NetDataMgr::RuneTypeClassifyDelet(Shared<RoleBagItemVo> stack) { NOT_BUILT; }
void NetDataMgr::UpdateRuneTypeClassify(Shared<RoleBagItemVo> stack) { NOT_BUILT; }
std::vector<Shared<RoleBagItemVo>>& NetDataMgr::GetRuneBagItemVoSByType(RuneBagType type) { NOT_BUILT; }
int32 NetDataMgr::RuneBagCount() { NOT_BUILT; }
std::vector<Shared<RoleBagItemVo>> NetDataMgr::GetRuneBagItemVoById(int32 kind) { NOT_BUILT; }
bool NetDataMgr::EquipHaveRuneByid(const Proto::Com::EquipInfo& piece, int32 kind) { NOT_BUILT; }
bool NetDataMgr::GetRuneWordFinishByRuneword(const Data::RuneWords& word, Shared<Proto::Com::EquipInfo> piece) {
  NOT_BUILT;
}
Shared<RoleBagItemVo> NetDataMgr::GetRuneBagItemVoMaxLevelById(int32 kind, Shared<Proto::Com::EquipInfo> piece) {
  NOT_BUILT;
}
bool NetDataMgr::GetRuneState(const RoleBagItemVo& piece) { NOT_BUILT; }
RuneUplevelState NetDataMgr::GetRuneUplevelState(int32 itemId, bool isEquipped) { NOT_BUILT; }
bool NetDataMgr::GetRuneUplevelState() { NOT_BUILT; }
bool NetDataMgr::GetBagHaveMoreLevel(int32 runeItemId) { NOT_BUILT; }
bool NetDataMgr::GetRuneWordsMore(const RuneLink& runes, Ptr<Data::RuneWords> word) { NOT_BUILT; }
bool NetDataMgr::GetRuneWordsState(int32 word, const RuneLink& runes, int32 wearPos) { NOT_BUILT; }
bool NetDataMgr::GetRuneWordsState_1(int32 word, const RuneLink& runes) { NOT_BUILT; }
int32 NetDataMgr::GetRuneWordsLevel(int32 word, const RuneLink& runes) { NOT_BUILT; }
int32 NetDataMgr::RuneSort(const Data::RuneWords& a, const Data::RuneWords& b) { NOT_BUILT; }
void NetDataMgr::HandleRuneReplaceRes() { NOT_SHOWN; }
void NetDataMgr::HandlePosUnlockRes() { NOT_SHOWN; }
void NetDataMgr::HandlePosRandomRes() { NOT_SHOWN; }
void NetDataMgr::HandleCompoundRes(Shared<Proto::CS::RuneCompoundRes> reply) { NOT_SHOWN; }
void NetDataMgr::HandleEquippedUpgradeRes(Shared<Proto::CS::EquippedUpgradeRes> reply) { NOT_SHOWN; }
