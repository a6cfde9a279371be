/*
 * Keeps the hero's own data in step: small keyed texts, his job and style, and the attributes
 * behind his fighting force. A new style enters through SetJobSkillType, which stores it and lets
 * CallJobChange bring weapons, panels, model and screens in line. WorkOutRoleAttrs builds the
 * attributes from level, ghosts, worn pieces and entries; its callers pass the result on and then
 * let TellFightForce decide whether the server hears of it. Both halves read RoleBaseInfo, so job,
 * style and level have to be in it before attributes are worked out.
 */
#include "net/send/Roles.h"
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryMgr.h"
#include "battle/entries/EquipEntries.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/FightForce.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_attr.pb.h"
#include "data/data_job_change.pb.h"
#include "features/friends/HeadIconInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/session/InCity.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "fx/AboutVFXGhostTrail.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/records/SoulCores.h"
#include "net/send/Quests.h"
#include "player/ActorCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/fight/FightUICommonPanel.h"

class SkillTransferScreen;
using namespace Proto::CS;
using Proto::Com::RoleAttrInfo;
using Proto::Com::RoleAttrLayer;

// ---- Small texts kept by the server

std::string NetDataMgr::GetSignStrValue(const std::string& key) {
  for (auto& sign : RoleBaseInfo->sign_infos())
    if (sign.key() == key) return sign.value();
  // Reading an unknown key has a side effect: an empty text is saved under it. Use
  // GetSignStrValueWithOutClear where a mere question must not write anything.
  CClientSendMessage::SaveRoleSignStrValue(key, "");
  return "";
}

std::string NetDataMgr::GetSignStrValueWithOutClear(const std::string& key) const {
  for (auto& sign : RoleBaseInfo->sign_infos())
    if (sign.key() == key) return sign.value();
  return "";
}

LevelCheckInfo NetDataMgr::GetLevelCheckState() const {
  // The text must have exactly three parts, or the result is a default one; that also covers an
  // unknown key, which reads as an empty text. A part that isn't a number counts as 0, so "5,x,1"
  // gives 5, 0 and 1.
  const auto parts = Split(GetSignStrValueWithOutClear(SignValueConst::LevelCheckState), ',');
  if (parts.size() != 3) return {};
  auto number = [&](size_t i) { return ParseNumber<int32>(parts[i]).value_or(0); };
  return {number(0), number(1), number(2)};
}

// ---- Job

int32 NetDataMgr::RoleJob() const { return RoleBaseInfo->role_job(); }

int32 NetDataMgr::RoleJobId() {
  // A role without a job becomes 1003 here, and that is stored, so RoleJob also answers 1003 from
  // then on. Before the first call it can still answer 0.
  if (RoleBaseInfo->role_job() == 0) RoleBaseInfo->set_role_job(1003);
  return RoleBaseInfo->role_job();
}

int32 NetDataMgr::DifficultyMode() const { return RoleBaseInfo->difficulty_mode(); }
CityFlagType NetDataMgr::RoleCityFlag() const { return CityFlagType(RoleBaseInfo->city_flag()); }
int32 NetDataMgr::JobSkillType() const { return RoleBaseInfo->skill_type(); }

int32 NetDataMgr::OnlyJobId() {
  // Zero means not looked up yet. The cached id depends on job and style together, so whoever
  // changes one of them has to set OnlyJobId_ back to 0, as SetJobSkillType and CallJobChange do.
  if (!OnlyJobId_)
    OnlyJobId_ = DataManager::Instance()->GetJobChangeByIDJOB(RoleJobId(), JobSkillType())->other_job_id();
  return OnlyJobId_;
}

void NetDataMgr::SetJobSkillType(int32 skillType) {
  // The exchange sets the flag and returns what it was, so this is true only for the call that
  // finds the flag unset. That call takes over the style of a login and must not look like a
  // change made by the player.
  const bool isFirst = !std::exchange(fristSetJob, true);
  OnlyJobId_ = 0;  // another role may have logged in
  if (skillType != JobSkillType()) {
    auto heads = HeadIconInfo();
    // Asked while the old style is still stored. Only a head that was a default one is replaced
    // below; another choice survives the change of style.
    const bool isHeadOfStyle = heads->IsDefaultHeadshot(heads->EquipHeadshotId());
    JobSkillTypeLast = JobSkillType();
    RoleBaseInfo->set_skill_type(skillType);
    if (isHeadOfStyle) {
      heads->SetDefaultHeadshot();
      MessageDispatcher<UIMsg>::SendMessage(UIMsg::HeadIcon_ChangeHeadshotSuccess, 0);
    }
    // During a test change the call is left to SetTestChangeJobSign, which makes it when the last
    // part has arrived. The style itself is stored in either case.
    if (!isFirst && !DoingTestChangeJobSign_) CallJobChange(skillType);
    ApplySkillTree();  // each style has leaves of its own
    if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) screen->UpdateSkillTree();
  }
}

void NetDataMgr::SetDoingTestChangeJobSign(bool doing) {
  struct Change {
    Held<PauseFight> fight;
  };
  DoingTestChangeJobSign_ = doing;
  // The pause lives in one global holder, so the call with false lets go of the pause that the
  // call with true took.
  Global<Change>().fight = doing;
}

void NetDataMgr::SetTestChangeJobSign(int32 parts) {
  constexpr int32 kAll = 7;  // skill links, soul cores, the server's consent
  if (!DoingTestChangeJobSign_) return;
  // Parts are bits: 1 and then 4 give 5, which isn't enough, and 2 completes 7. The order doesn't
  // matter. From -1, which has all bits set, the sum can't become 7, so collecting has to start
  // from another value such as 0.
  TestChangeJobSign_ |= parts;
  if (TestChangeJobSign_ == kAll) CallJobChange(JobSkillType());
}

void NetDataMgr::CallJobChange(int32 skillType) {
  if (isLimitState) return Console::Error("Equipment forbids a change of skills");
  auto skillLinks = GameUIRoots::Get<SkillLinkScreen>();
  // -1 means that no parts are being collected. Only then does the change open the transfer
  // screen, count for quests and send its message; a change completed by SetTestChangeJobSign goes
  // straight to the refresh below.
  if (TestChangeJobSign_ == -1) {
    if (skillLinks && RoleJobId() == 1003) skillLinks->ShowCharacterButton(skillType != 0);
    GameUIRoots::Open<SkillTransferScreen>();
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RoleJobChange, 1, 0, 0);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_OnRoleSwitchJob, 0);
  }
  // Cleared here too, because SetTestChangeJobSign gets here without passing through
  // SetJobSkillType.
  OnlyJobId_ = 0;
  RefreshIsHammerOnBody();  // each style has a weapon of its own, and the buttons go by it
  RefreshIsSickleOnBody();
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    panel->SwitchNormal(0);
    panel->LoadRole3killIcon(0);
    panel->RefreshSkilllinkInfo();
  }
  auto hero = AppGlobal::m_MainPlayer;  // between two scenes there is none: the next one makes him as he is now
  if (hero) hero->SwitchActualModel(RoleJobId(), skillType, FashionInfo()->GetMyLoadFashionInfo());
  // Updated before the return below, so the screen follows the new style even when there is no
  // hero or he has no controller yet.
  if (skillLinks) skillLinks->UpdateSkillLinkRole();
  if (!hero || !hero->m_ActorCtrl) return;
  if (auto trail = hero->m_ActorCtrl->AboutVFXGhostTrailCtrl) trail->ResetList();
}

// ---- Attributes

RoleAttrLayer NetDataMgr::getRoleBaseAttrLayer() {
  // Job, style, level and top level give the start; each ghost god then adds to the same layer. A
  // new layer is built on each call, so nothing adds up from one call to the next.
  auto layer = RoleBaseLayer(RoleJobId(), JobSkillType(), RoleBaseInfo->level(), RoleBaseInfo->top_level());
  if (!AppGlobal::cogQuickBak)  // there everybody has the same hero
    for (auto& ghost : GhostGodList()) AddGhostGod(layer, *ghost);
  return layer;
}

RoleAttrLayer NetDataMgr::getRoleEquipAttrLayer() {
  RoleAttrLayer layer;
  // Each worn piece adds its share to one layer. The job goes along, so the result belongs to the
  // job of this moment and has to be worked out again after a change.
  for (auto& [id, piece] : EquipsOnBody()) Ex::AddAttrLayer(*piece->eInfo, layer, RoleJobId(), piece->eData);
  return layer;
}

void NetDataMgr::UpdateRoleAttrs() {
  if (isLimitState || RoleBaseInfo->level() == 0) return;  // an answer may come once its hero has logged out
  // The result is packed into a RoleAttrInfoTrap and given to HandleRoleAttackChange, so values
  // worked out here take the way of such a message. TellFightForce follows once they have been
  // handed over.
  auto change = MakeShared<RoleAttrInfoTrap>();
  WorkOutRoleAttrs(*change->mutable_role_attr_info(), *change->mutable_role_entry_info());
  HandleRoleAttackChange(change);
  TellFightForce();
}

void NetDataMgr::UpdateRoleAttrInLvUp() {
  Proto::Com::RoleAttrInfo info;
  Proto::Com::RoleEntryInfo entries;
  WorkOutRoleAttrs(info, entries);
  ProcessRoleEntryInfo(entries);
  // Set ahead of the two calls that overwrite the stored layers, and only if there is none yet:
  // while one is kept, a second rise in level doesn't replace it.
  if (!OldCacheRoleInfo()->BeforeAttrLayer) OldCacheRoleInfo()->SetBeforeRoleAttr(RoleAttrInfo());
  // The layers are stored one by one instead of through ProcessRoleAttrInfo, which would also push
  // a tip for each changed attribute.
  ProcessRoleAttrlayer(*RoleAttackInfo->mutable_base_layer(), info.base_layer(), true);
  ProcessRoleAttrlayer(*RoleAttackInfo->mutable_equip_layer(), info.equip_layer(), true);
  TellFightForce();
}

void NetDataMgr::WorkOutRoleAttrs(Proto::Com::RoleAttrInfo& info, Proto::Com::RoleEntryInfo& entries) {
  *info.mutable_base_layer() = getRoleBaseAttrLayer();
  *info.mutable_equip_layer() = getRoleEquipAttrLayer();
  // In protobuf a mutable_ call makes the part present even if nothing is written to it, so the
  // append layer exists, empty, when AddEntryAttr gets the message. The other two layers must be
  // filled by then as well.
  info.mutable_equip_append_layer();
  EntryMgr()->AddEntryAttr(info, true);
  // The entries are copied and appended; what is already in the message stays, so callers pass a
  // fresh one.
  for (auto& entry : EntryMgr()->GetRoleTrggierEntry(false)) *entries.add_entry_stats() = *entry;
}

// Rankings and other players show what the server knows. In most fights it hears of a change with the next scene; what
// is only lent isn't told.
void NetDataMgr::TellFightForce() {
  const bool isOwn = !isInTrialRoom() && !AppGlobal::cogQuickBak;
  // An IT_Active instance is told in any case. Elsewhere it takes both the city and a hero with
  // his own things: in a trial room or under cogQuickBak nothing is sent.
  if (!(IsInCity() && isOwn) && DataManager::Instance()->GetCurrentInstType() != IT_Active) return;
  const int32 force = FightForce();
  // A force equal to the one sent last costs no message, so callers may come here after each
  // refresh.
  if (force != fightForceSent) CClientSendMessage::SendSyncRoleInfoReq(force, FightLevel());
}

namespace {

// Attributes whose change a tip reports, in the order of the tips.
constexpr int32 kReported[] = {
    EWT_Hp,
    EWT_Damage,
    EWT_Defence,
    EWT_Crit,
    EWT_CritRating,
    EWT_IceAttack,
    EWT_FireAttack,
    EWT_PoisonAttack,
    EWT_ElectricAttack,
    EWT_IceResis,
    EWT_FireResis,
    EWT_PoisonResis,
    EWT_ElectricResis,
    EWT_CritResis,
    EWT_HpRecovery,
    EWT_ItemDropProbability,
    EWT_GoldDropProbability,
    EWT_CritDamage,
    EWT_CritDamageResis,
    EWT_ExtraDamage,
    EWT_ExtraDamageResis,
    EWT_PhyBonus,
    EWT_PhyReduction,
    EWT_SP,
    EWT_SP_Recovery,
    EWT_Toughness,
    EWT_Energy,
    EWT_FrostResistance,
    EWT_BurnResistance,
    EWT_PoisonResistance,
    EWT_ElectrifiedResistance,
    EWT_DefensePenetration,
};

// The value of an attribute as changes of it are told. Those of probabilities are less than one.
float ReportedValue(const RoleAttrLayer& layer, int32 type) {
  // These two come from their own fields as fractions, so a step from 0.05 to 0.07 counts as a
  // change.
  if (type == EWT_ItemDropProbability) return layer.item_drop_probability();
  if (type == EWT_GoldDropProbability) return layer.gold_drop_probability();
  return static_cast<float>(GetAttrByType(layer, type));
}

}  // namespace

void NetDataMgr::ProcessRoleAttrInfo(const Proto::Com::RoleAttrInfo& received, bool change) {
  // Copied before the stored layers are overwritten, since the tips compare old with new. Without
  // a change to report the copy stays empty and isn't read.
  const RoleAttrLayer before = change ? BaseSumLayer(*RoleAttackInfo) : RoleAttrLayer();
  ProcessRoleAttrlayer(*RoleAttackInfo->mutable_base_layer(), received.base_layer(), change);
  ProcessRoleAttrlayer(*RoleAttackInfo->mutable_equip_layer(), received.equip_layer(), change);
  if (!change || !IsInCity() || AppGlobal::cogQuickBak) return;
  const RoleAttrLayer now = BaseSumLayer(*RoleAttackInfo);
  for (int32 type : kReported) {
    const float old = ReportedValue(before, type), value = ReportedValue(now, type);
    // Both sides come from BaseSumLayer, so what matters is the value over the layers, not where
    // it comes from. A fall from 100 to 90 gives a red tip, a rise from 90 to 100 a green one.
    if (old == value) continue;
    const auto color = old > value ? SuspendTextColor::SuspendTextColor_Red : SuspendTextColor::SuspendTextColor_Green;
    UISuspendTextMgr::PushAttrTipText(old, value, type, color, false);
  }
}

void NetDataMgr::ProcessRoleAttrlayer(RoleAttrLayer& stored, const RoleAttrLayer& received, bool change) {
  stored = received;
  // Each layer sends a message of its own. ProcessRoleAttrInfo therefore causes two, and the first
  // goes out while the equipment layer is still the old one.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleInfoChange, -1);
}

void NetDataMgr::ProcessRoleEntryInfo(const Proto::Com::RoleEntryInfo& received) {
  // The list is rebuilt from copies, so it doesn't depend on how long the message lives. Without a
  // hero it is only stored; with one, he gets it together with the core entries and the present
  // skill links.
  RoleEntryList.clear();
  for (auto& entry : received.entry_stats()) RoleEntryList.push_back(MakeShared<Proto::Com::EntryAttr>(entry));
  if (AppGlobal::m_MainPlayer)
    AppGlobal::m_MainPlayer->roleInfo->InitEntryInfo(RoleEntryList, DependSoulcoreEntry, SkillLinkDic());
}
