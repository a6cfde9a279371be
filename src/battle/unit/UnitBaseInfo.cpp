#include "battle/unit/UnitBaseInfo.h"

#include "com/com_role.pb.h"

UnitBaseInfo::UnitBaseInfo() : layers_(std::make_unique<Proto::Com::RoleAttrInfo>()) {
  layers_->mutable_base_layer();
  layers_->mutable_equip_layer();
  layers_->mutable_equip_append_layer();
}
UnitBaseInfo::~UnitBaseInfo() {}
void UnitBaseInfo::init(int32 uid) { NOT_BUILT; }
void UnitBaseInfo::ResetData() { NOT_BUILT; }
void UnitBaseInfo::SetLevel(int32 level) { NOT_BUILT; }
void UnitBaseInfo::SetExLevel(int32 level) { NOT_BUILT; }
int32 UnitBaseInfo::HpMax() { NOT_BUILT; }
void UnitBaseInfo::RecoverHP(int32 amount, Handle<EntityBase> healer) { NOT_BUILT; }
void UnitBaseInfo::RecoverHP(float amount, Handle<EntityBase> healer) { NOT_BUILT; }
int32 UnitBaseInfo::CurrentHpRecover() const { NOT_BUILT; }
int32 UnitBaseInfo::Atk() const { NOT_BUILT; }
int32 UnitBaseInfo::Defense() const { NOT_BUILT; }
int32 UnitBaseInfo::PhyReduction() const { NOT_BUILT; }
int32 UnitBaseInfo::IceReduction() const { NOT_BUILT; }
int32 UnitBaseInfo::FireReduction() const { NOT_BUILT; }
int32 UnitBaseInfo::PoisonReduction() const { NOT_BUILT; }
int32 UnitBaseInfo::ElectricReduction() const { NOT_BUILT; }
int32 UnitBaseInfo::PhyBonus() const { NOT_BUILT; }
int32 UnitBaseInfo::IceBonus() const { NOT_BUILT; }
int32 UnitBaseInfo::FireBonus() const { NOT_BUILT; }
int32 UnitBaseInfo::PoisonPonus() const { NOT_BUILT; }
int32 UnitBaseInfo::ElectricBonus() const { NOT_BUILT; }
int32 UnitBaseInfo::DamageAdd() const { NOT_BUILT; }
int32 UnitBaseInfo::DamageMinus() const { NOT_BUILT; }
int32 UnitBaseInfo::Crit() const { NOT_BUILT; }
int32 UnitBaseInfo::CritRating() const { NOT_BUILT; }
int32 UnitBaseInfo::CritProbability() { NOT_BUILT; }
int32 UnitBaseInfo::CritDamage() const { NOT_BUILT; }
int32 UnitBaseInfo::CritResis() const { NOT_BUILT; }
int32 UnitBaseInfo::CritDamageResis() const { NOT_BUILT; }
int32 UnitBaseInfo::DefencePen() const { NOT_BUILT; }
int32 UnitBaseInfo::MoveSpeed() const { NOT_BUILT; }
void UnitBaseInfo::SetMoveSpeed(int32 speed) { NOT_BUILT; }
float UnitBaseInfo::GetAttr(int32 type, bool getMax) { NOT_BUILT; }
float UnitBaseInfo::GetAttrPer(int32 type) { NOT_BUILT; }
float UnitBaseInfo::EntryAtkSpeedScale() { NOT_BUILT; }
Ptr<::EntryControl> UnitBaseInfo::EntryControl() { NOT_BUILT; }
const EntryAdd& UnitBaseInfo::FinalHurtBonus() { NOT_BUILT; }
const EntryAdd& UnitBaseInfo::FinalHurtReduction() { NOT_BUILT; }
HurtType UnitBaseInfo::WeaponElement() { NOT_BUILT; }
int32 UnitBaseInfo::Defen_add() { NOT_BUILT; }
Ptr<ToughnessSystem> UnitBaseInfo::ToughLogic() { NOT_BUILT; }
Ptr<BreakSystem> UnitBaseInfo::BreakLogic() { NOT_BUILT; }
bool UnitBaseInfo::IsInElementResistStatus(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status) { NOT_BUILT; }
int32 UnitBaseInfo::GetOnceMaxHurt() { NOT_BUILT; }
void UnitBaseInfo::SetShieldCountAndValue(int32 points, ELEMENT_RESIST_TYPE type) { NOT_BUILT; }
int32 UnitBaseInfo::Deductionshield(int32 hurtValue, HurtType hurtType) { NOT_BUILT; }
void UnitBaseInfo::SetWeakState(bool weak) { NOT_BUILT; }
void UnitBaseInfo::AddBuffValue(int32 buffid, int32 value, bool ismechanism_buff) { NOT_BUILT; }
void UnitBaseInfo::SetBuffValue(int32 buffid, int32 value) { NOT_BUILT; }
void UnitBaseInfo::SetBuffValueToNeed(int32 buffid, bool ismechanism_buff) { NOT_BUILT; }
void UnitBaseInfo::ReduceBuffValue(int32 buffid, int32 amount) { NOT_BUILT; }
void UnitBaseInfo::ParseBuffString(const std::string& bs, int32 electricAtk, int32 fireAtk, int32 iceAtk,
                                   int32 poisonAtk, int32 electricDef, int32 fireDef, int32 iceDef, int32 poisonDef) {
  NOT_BUILT;
}
void UnitBaseInfo::ResetBuff(int32 buffid) { NOT_BUILT; }
void UnitBaseInfo::ChangeNewBuff() { NOT_BUILT; }
void UnitBaseInfo::CleanBuffByType(int32 magicType) { NOT_BUILT; }
void UnitBaseInfo::SetBuffIsmechanisValue(int32 buffid, int32 seconds) { NOT_BUILT; }
void UnitBaseInfo::AddBufferAreaDic(const BuffAreaItemData& data, Handle<EntityBase> entity) { NOT_BUILT; }
void UnitBaseInfo::CloseBuffArea(const std::string& areaName, Handle<BuffAreaItem> area) { NOT_BUILT; }
void UnitBaseInfo::CloseBuffArea(const std::string& areaNames) { NOT_BUILT; }
void UnitBaseInfo::SetRoleBuffState(int32 state, bool stay) { NOT_BUILT; }
void UnitBaseInfo::InitRoleResource(int32 resourceID, int32 jobSkillType) { NOT_BUILT; }
void UnitBaseInfo::LoadActionData(const Data::RoleResource& resource) { NOT_BUILT; }
void UnitBaseInfo::CreateActionData(const std::string& actionPathName, Handle<EntityBase> entity) { NOT_BUILT; }
void UnitBaseInfo::CreateBSActionData(const std::string& actionPathName, Handle<EntityBase> entity) { NOT_BUILT; }
SkillStart UnitBaseInfo::StartSkill(int32 sid) { NOT_BUILT; }
void UnitBaseInfo::EndSkill(int32 sid) { NOT_BUILT; }
void UnitBaseInfo::ResetSkill() { NOT_BUILT; }
void UnitBaseInfo::CreateVPandAD(Handle<EntityBase> entity, const RoleActionData& data) { NOT_BUILT; }
void UnitBaseInfo::CreateIk(Handle<EntityBase> entity, const std::string& actionPathName) { NOT_BUILT; }
void UnitBaseInfo::CreateMonsterCamera(Handle<EntityBase> entity) { NOT_BUILT; }
void UnitBaseInfo::AddSkillBuff(const Data::SkillUpgrade& skill) { NOT_BUILT; }
void UnitBaseInfo::FinishSkillBuff(int32 buffType) { NOT_BUILT; }
