// A dead hero comes back.
#include "app/AppGlobal.h"
#include "app/OtherRoles.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/skill/BuffController.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "com/com_skill.pb.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_skill_tree.pb.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "player/ActorCtrl.h"
#include "player/InputManager.h"
#include "player/MotionState.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/GameUIRoots.h"

namespace {

// One for each leaf of the job's tree. Leaves that the role hasn't learnt count as learnt once.
std::vector<Shared<Proto::Com::SkillInfo>> SkillsOf(const Proto::CS::OtherRoleInfoRes& role) {
  Map<int32, SkillLeafInfo> leaves = GetDicSkillTree(role);
  for (auto& row : DataManager::Instance()->GetSkillTree()) {
    if (row->job() != role.roleinfo().role_job()) continue;
    const bool isFirst = row->layer() == 0;
    leaves.Add(row->leaf_id(), {0, isFirst ? 1 : 0, isFirst ? 0 : 1});
  }
  std::vector<Shared<Proto::Com::SkillInfo>> skills;
  for (auto& [id, leaf] : leaves) {
    auto skill = MakeShared<Proto::Com::SkillInfo>();
    skill->set_data_id(leaf.skillLeaf_id);
    // Progress stands either in level or in graduate. Level 0 with graduate 1 gives a skill of
    // level 1; level 3 gives 3, whatever graduate says.
    skill->set_level(leaf.level == 0 ? leaf.graduate : leaf.level);
    skills.push_back(skill);
  }
  return skills;
}

}  // namespace

void EntityPlayerMain::ResetEntity() {
  EntityPlayerBase::ResetEntity();
  ClearFight();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBSImmediately, 0, this);
  roleInfo->ResetData();
  ChangeMotionState(MotionState::IDLE);
}

// Called before roleInfo is reset, here and in both ways back to life, so that whatever a buff
// undoes when it ends is undone on the old data and not on the fresh.
void EntityPlayerMain::ClearFight() {
  m_ActorCtrl->buffController->FinishAllBuffers();
  m_ActorCtrl->skillUseCtrl->Reset();
}

// Changes nothing on this client by itself: it just asks through the network object. Outside a
// relay room the call has no effect.
void EntityPlayerMain::RespawnPvp(float per) {
  if (IsRelayed()) m_NetworkRoleServer->JXSendRespawnPvpServerRpc(per);
}

void EntityPlayerMain::RespawnPvpNotReal(float per) {
  ClearFight();
  roleInfo->ResetDataTTOB();
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    // The panel shows the local player's hero, so his form is asked for, even when the hero that
    // comes back is another one.
    if (AppGlobal::m_MainPlayer->IsTransformed()) panel->StateChange();
    panel->LoadRole3killIcon(0);
    panel->RefreshSkilllinkInfo();
  }
  // Each client that shows this hero may run this, but the joystick belongs to the one that plays
  // it.
  if (m_NetworkRoleServer->IsOwner()) InputManager::SetJoyStickEnable(true);
  Revive(per, true);
}

void EntityPlayerMain::RespawnPvpLocal(float per) {
  ClearFight();
  roleInfo->ResetDataTTOB();
  Revive(per, false);
}

// With the attributes that the room has of the hero's player.
void EntityPlayerMain::Revive(float per, bool isDuel) {
  // Looked up by the client that owns the hero. Without an entry the hero gets neither attributes
  // nor HP and keeps its motion state; an entry without a record still leads to IDLE below.
  auto member = GameNetPortal::Instance()->ConnectPlayerDic.Or(m_NetworkRoleServer->OwnerClientId());
  if (!member) {
    Logger::Error(LoggerChannel::PVP_CHANNEL, "A player's data are missing");
    return;
  }
  Logger::Debug(LoggerChannel::PVP_CHANNEL, "Data of player " + member->UserName);
  if (auto record = member->mOtherRoleInfoRes) {
    if (isDuel)
      InitRoleByPVPNotRealRevive(*record);
    else
      InitRoleByTTOBRevive(record);
    // After the attributes, because per is a share of the maximum HP, which they decide.
    roleInfo->SetHP(per);
    // In a duel energy makes up for missing HP: back with 0.3 of the HP, the hero gets 0.7 as
    // energy.
    if (isDuel) roleInfo->EnergyLogic()->SetEnergy(1 - per);
  } else {
    Logger::Error(LoggerChannel::PVP_CHANNEL, "Another player's hero can't be read");
  }
  ChangeMotionState(MotionState::IDLE);
}

void EntityPlayerMain::InitRoleByPVPNotRealRevive(const Proto::CS::OtherRoleInfoRes& role) {
  UnitRoleInfo::EntryList entries;
  std::vector<Shared<Proto::Com::EquipInfo>> pieces;
  for (auto& piece : role.equip_infos()) pieces.push_back(MakeShared<Proto::Com::EquipInfo>(piece));
  // The entries start empty and are filled by this call, so it must come before InitRole. The
  // pieces are copies, as the call wants shared pointers and the record holds plain messages.
  auto attributes =
      AppGlobal::GetPVPRoleAttrInfo(role.roleinfo().role_job(), GetSkillLinkInfo(role)->job, 30, 0, pieces, entries);
  auto cores = AppGlobal::GetPVPRoleSoulcoreEntry(GetSoulcoreLinkInfoList(role), GetEquipedSoulCoreList(role));
  InitRole(role, *attributes, entries, cores);
}

void EntityPlayerMain::InitRoleByTTOBRevive(Shared<Proto::CS::OtherRoleInfoRes> role) {
  if (!role) {
    Logger::Error(LoggerChannel::PVP_CHANNEL, "Another player's hero is missing");
    return;
  }
  UnitRoleInfo::EntryList entries;
  AppGlobal::DependEntries cores;
  // One call gives the attributes as its result and fills entries and cores through its
  // references.
  auto attributes = AppGlobal::GetOtherRoleAttrInfo(*role, entries, cores);
  InitRole(*role, *attributes, entries, cores);
}

void EntityPlayerMain::InitRole(const Proto::CS::OtherRoleInfoRes& role, const Proto::Com::RoleAttrInfo& attributes,
                                const std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                const Map<int32, Map<int32, std::vector<Shared<EntryItem>>>>& soulcoreEntries) {
  // Held in a local until the end, because links refers into its data.
  auto linkInfo = GetSkillLinkInfo(role);
  const auto& links = linkInfo->data;
  roleInfo->InitNetRoleInfo(&attributes);
  roleInfo->InitBaseInfo(role.roleinfo().name(), role.roleinfo().level(), role.roleinfo().top_level());
  roleInfo->InitNetSkill(SkillsOf(role));
  roleInfo->InitEntryInfo(entries, soulcoreEntries, links);
  roleInfo->InitSkillLink(links, AppGlobal::NetData()->SkillLinkCD);
  // Comes last, when roleInfo already has its new attributes, entries and links.
  if (AppGlobal::isJustCliect()) AppGlobal::NetData()->UpdateRoleAttrs();
}
