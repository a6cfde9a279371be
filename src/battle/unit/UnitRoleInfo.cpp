#include "battle/unit/UnitRoleInfo.h"

#include "data/data_skill_hurt.pb.h"

UnitRoleInfo::UnitRoleInfo() {}
UnitRoleInfo::~UnitRoleInfo() {}
void UnitRoleInfo::init(int32 jobid) { NOT_BUILT; }
void UnitRoleInfo::InitNetRoleInfo(Ptr<const Proto::Com::RoleAttrInfo> netInfo) { NOT_BUILT; }
void UnitRoleInfo::InitBaseInfo(const std::string& name, int32 nLevel, int32 exLevel) { NOT_BUILT; }
void UnitRoleInfo::InitEntryInfo(const EntryList& entryList, const SoulcoreEntries& soulcoreEntry,
                                 const SkillLinks& skillLinkDic) {
  NOT_BUILT;
}
void UnitRoleInfo::InitElementResist() { NOT_BUILT; }
void UnitRoleInfo::InitGrabType() { NOT_BUILT; }
void UnitRoleInfo::InitTest(int32 lev) { NOT_BUILT; }
void UnitRoleInfo::ChangeRoleResources(int32 jobid) { NOT_BUILT; }
void UnitRoleInfo::ResetData() { NOT_BUILT; }
void UnitRoleInfo::ResetDataForPvp(const EntryList& entryList, const SoulcoreEntries& soulcoreEntry,
                                   const SkillLinks& skillLinkDic) {
  NOT_BUILT;
}
void UnitRoleInfo::ResetDataTTOB() { NOT_BUILT; }
void UnitRoleInfo::ResetNetRoleData(bool withHp) { NOT_BUILT; }
void UnitRoleInfo::Update() { NOT_BUILT; }
Handle<EntityPlayerMain> UnitRoleInfo::player() const { NOT_BUILT; }
int32 UnitRoleInfo::SpMax() const { NOT_BUILT; }
int32 UnitRoleInfo::SpRecovery() const { NOT_BUILT; }
int32 UnitRoleInfo::ToughnessMax() const { NOT_BUILT; }
int32 UnitRoleInfo::MaxEnergy() const { NOT_BUILT; }
void UnitRoleInfo::HPMPMax() { NOT_BUILT; }
void UnitRoleInfo::HPMax() { NOT_BUILT; }
void UnitRoleInfo::MPMax() { NOT_BUILT; }
void UnitRoleInfo::SetHP(float hp) { NOT_BUILT; }
bool UnitRoleInfo::CanKilled() { NOT_BUILT; }
void UnitRoleInfo::ResetAttractiveLevel() { NOT_BUILT; }
std::pair<int32, int32> UnitRoleInfo::GetBattleRatingInfo() { NOT_BUILT; }
void UnitRoleInfo::SetBattleRating() { NOT_BUILT; }
void UnitRoleInfo::CalcuteFightLevel(const std::vector<Shared<Proto::Com::EquipInfo>>& equipInfo,
                                     const std::vector<Shared<SoulCoreInfo>>& soulCoreInfos, const EntryList& entryList,
                                     const Proto::Com::RoleInfo& roleInfo) {
  NOT_BUILT;
}
bool UnitRoleInfo::KillTarget() { NOT_BUILT; }
Ptr<IEnduranceSystem> UnitRoleInfo::EnduranceLogic() { NOT_BUILT; }
Ptr<EnduranceSystem> UnitRoleInfo::ThisEnduranceSys() { NOT_BUILT; }
Ptr<EnergySystem> UnitRoleInfo::EnergyLogic() { NOT_BUILT; }
Ptr<SkillLinkSystem> UnitRoleInfo::SkillLinkLogic() { NOT_BUILT; }
float UnitRoleInfo::RoleSPstateSpeedScale() { NOT_BUILT; }
void UnitRoleInfo::SetAnger(int32 anger) { NOT_BUILT; }
void UnitRoleInfo::SetFemaleAnger(float anger) { NOT_BUILT; }
void UnitRoleInfo::SetPower(int32 power) { NOT_BUILT; }
void UnitRoleInfo::SetComboNumber(int32 count) { NOT_BUILT; }
void UnitRoleInfo::SetExtraReward(int32 extraEnergy, int32 extraEndurance, int32 extraHP) { NOT_BUILT; }
void UnitRoleInfo::ResetExtraReward() { NOT_BUILT; }
void UnitRoleInfo::StartBS() { NOT_BUILT; }
void UnitRoleInfo::EndBS() { NOT_BUILT; }
Ptr<Data::RoleBSstate> UnitRoleInfo::BSStatus() { NOT_BUILT; }
bool UnitRoleInfo::BInBSStatus() { NOT_BUILT; }
bool UnitRoleInfo::BInFinalStatus() { NOT_BUILT; }
std::string UnitRoleInfo::BSActionXml() { NOT_BUILT; }
std::string UnitRoleInfo::BSPrefab() { NOT_BUILT; }
void UnitRoleInfo::SetPropertyScale(float scale) { NOT_BUILT; }
void UnitRoleInfo::InitNetSkill(const std::vector<Shared<Proto::Com::SkillInfo>>& skillInfos) { NOT_BUILT; }
void UnitRoleInfo::CheckNetSkillLevelInfo(const Proto::Com::SkillInfo& item) { NOT_BUILT; }
Ptr<Data::SkillHurt> UnitRoleInfo::GetNetSkillHurt(int32 id) { NOT_BUILT; }
Shared<Data::SkillUpgrade> UnitRoleInfo::GetCurSkill(UnitSkillSlotType slot) const { NOT_BUILT; }
SkillStart UnitRoleInfo::StartSkill(int32 skillId) { NOT_BUILT; }
void UnitRoleInfo::EndSkill(int32 skillId) { NOT_BUILT; }
void UnitRoleInfo::ResetSkill() { NOT_BUILT; }
void UnitRoleInfo::LoadNewSkillLevelActionData(const Data::SkillUpgrade& su) { NOT_BUILT; }
Ptr<Data::ImprintUpgrade> UnitRoleInfo::GetSkillActiveImprint(UnitSkillSlotType slot) const { NOT_BUILT; }
std::string UnitRoleInfo::GetImprintActions(UnitSkillSlotType slot) { NOT_BUILT; }
std::string UnitRoleInfo::GetImprintSkillActions(UnitSkillSlotType slot) { NOT_BUILT; }
void UnitRoleInfo::AddImprintBuff(UnitSkillSlotType slot, int32 startType, const PerKind& attackerBonus,
                                  const PerKind& reduction) {
  NOT_BUILT;
}
void UnitRoleInfo::InitGhostSkill(const std::vector<Shared<Proto::Com::GhoestGodBaseInfo>>& netInfo) { NOT_BUILT; }
Shared<Data::SkillUpgrade> UnitRoleInfo::GetGhostGodSkill(Proto::Com::GhostGodPos slot) { NOT_BUILT; }
std::vector<std::string> UnitRoleInfo::GetGhostGodEmissionGroups() { NOT_BUILT; }
void UnitRoleInfo::InitSkillLink(const SkillLinks& skillLinkDic, const Map<int32, float>& linkCd) { NOT_BUILT; }
void UnitRoleInfo::UpdateSkillLink() { NOT_BUILT; }
void UnitRoleInfo::InitRole3ComboSkill(int32 state) { NOT_BUILT; }
Ptr<Data::SkillCombo> UnitRoleInfo::GetCurComboSkill(ComboTriggerType comboTriggerType, int32 comboValue) const {
  NOT_BUILT;
}
void UnitRoleInfo::AddWeaponPath(const std::string& weaponPath) { NOT_BUILT; }
void UnitRoleInfo::InitRoleProperty() { NOT_BUILT; }
void UnitRoleInfo::ResetGauges() { NOT_BUILT; }
