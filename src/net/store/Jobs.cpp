// The roles of the account, the role's job, and its energy.
#include "account/PlatformInteraction.h"
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_job_change.pb.h"
#include "features/skills/SkillLinkScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Skills.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using Proto::Com::LoginRoleInfo;

// Takes the first match in the order of the list and pairs it with the list, which keeps the role
// alive for the caller. The list must have arrived before this is called. No match gives null.
static Shared<LoginRoleInfo> FirstRole(const Shared<Proto::CS::GetRoleLoginListRes>& list, auto isWanted) {
  for (auto& role : *list->mutable_login_role_infos())
    if (isWanted(role)) return {list, &role};
  return nullptr;
}
Shared<LoginRoleInfo> NetDataMgr::GetRoleInfoByRoleId(uint64 id) {
  return FirstRole(roleLoginListRes, [id](auto& role) { return role.id() == id; });
}
// Several roles may have the same level; the first in the list is taken.
Shared<LoginRoleInfo> NetDataMgr::GetRoleInfoByRoleLv(int32 level) {
  return FirstRole(roleLoginListRes, [level](auto& role) { return role.level() == level; });
}

// ---- Changes of the job's skill type

bool NetDataMgr::IsUnlockJob(int32 job, int32 skillType) {
  // Skill type 0 is open to each job without a look at the table. Any other type needs its row
  // there, and is open when the row asks for no item or when the row's other_job_id is among the
  // role's unlocked jobs.
  if (skillType == 0) return true;
  auto row = DataManager::Instance()->GetJobChangeByIDJOB(job, skillType);
  auto& unlocked = RoleBaseInfo->unlock_jobs();
  return row->unlock_item() == 0 || Has(unlocked, row->other_job_id());
}

void NetDataMgr::ChangeJob(int32 skillType) {
  // Nothing is sent for the type the role already has, nor while a change begun by ChangeJobByTest
  // is still running.
  if (skillType == JobSkillType() || DoingTestChangeJobSign()) return;
  if (!IsUnlockJob(RoleJobId(), skillType)) return Tip("UISkillItem_NotOpen");
  std::string tips;
  // IsOpenJob puts its reason into tips, which is shown when it refuses.
  if (!DataManager::Instance()->IsOpenJob(RoleJobId(), skillType, tips))
    return UISuspendTextMgr::PushCommonTipText(tips, false);
  // Marked before the request goes out, so that the mark is in place whenever the answer comes.
  // ChangeJobByTest starts with 0 instead.
  TestChangeJobSign_ = -1;
  CClientSendMessage::SendChangeJob(RoleJobId(), skillType);
}

// Brings the skill screen up to date if it is open. The new skill type itself is not stored here.
void NetDataMgr::HandleChangeJob(bool success) {
  if (!success) return;
  Console::Info("The job has changed");
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!screen) return;
  screen->LeaveChangeSkill();
  screen->UpdateSkillLinkRole();
  screen->UpdateSkillHun();
}

// The fight pauses until all that belongs to the change has arrived.
void NetDataMgr::ChangeJobByTest(int32 skillType) {
  if (skillType == JobSkillType() || DoingTestChangeJobSign()) return;
  if (isLimitState) return Console::Error("Equipment forbids a change of skills");
  // Set before sending, so that a second call, or ChangeJob, turns back at its first line until
  // this change has ended.
  SetDoingTestChangeJobSign(true);
  TestChangeJobSign_ = 0;
  CClientSendMessage::SendChangeJobSign(RoleJobId(), skillType);
}

// Steps through the types in a ring: 0, 1, 2 and back to 0.
void NetDataMgr::ChangeJobByTest() { SetJobSkillType(JobSkillType() == 2 ? 0 : JobSkillType() + 1); }

void NetDataMgr::HandleChangeJobSign(bool success) {
  if (success) SetTestChangeJobSign(4);
}

void NetDataMgr::ChangeJobSignError() {
  // May run much later, when the dialog is closed, so it captures nothing and fetches the store
  // and the hero at that moment.
  auto giveUp = [] {
    auto store = Store();
    store->TestChangeJobSign_ = 0;
    // Only the answer may be lost: the next login has told the new style then. Its figure ends the change.
    auto hero = AppGlobal::m_MainPlayer;
    // If the hero still shows 1 while the store says 2, the change did take place and
    // CallJobChange(2) carries it through. If both say 1, or there is no hero, clearing the sign
    // ends the wait.
    if (hero && hero->roleInfo->JobSign != store->JobSkillType())
      store->CallJobChange(store->JobSkillType());
    else
      store->SetDoingTestChangeJobSign(false);
  };
  // The player already knows of the failure, so there is no second message about it.
  if (CClientSendMessage::IsFailureTold()) return giveUp();
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiChangeJobOvertimeText", PopDlgStyle::PS_YES, giveUp);
}

// ---- Energy

int32 NetDataMgr::GetRoleEnergyCurrent() {
  // A limit that can't be read as a number means no limit. The bounded value is also written back,
  // so this getter changes RoleBaseInfo: with a limit of 200, a stored 230 becomes 200 and a
  // stored -5 becomes 0.
  const int32 most = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::PowerLimit, ""),
                                  std::numeric_limits<int32>::max());
  RoleBaseInfo->set_power(std::min(std::max(RoleBaseInfo->power(), 0), most));
  return RoleBaseInfo->power();
}

void NetDataMgr::BuyPowerRes(Shared<Proto::CS::RoleBuyPowerRes> reply) {
  // The reply is used for the count of purchases; the energy itself is set by
  // HandleRolePowerChangeTrap.
  RoleBaseInfo->set_buy_power_count(reply->buy_power_count());
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BuyPowerRes, -1, "ok");
  PlatformSendGameEvent("buy_vigor", "");
}

void NetDataMgr::PowerRecover() {
  Tip("uiBuyStaminaRestored");
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleInfoChange, 0);
}

void NetDataMgr::HandleRolePowerChangeTrap(Shared<Proto::CS::RolePowerChangeTrap> trap) {
  // cur_power is the new total and replaces the old one, while dif_power just decides what is
  // told. With 5 there is a tip and a message, with -5 the message alone, with 0 neither.
  RoleBaseInfo->set_power(trap->cur_power());
  if (trap->dif_power() > 0) Tip("uiBuyStaminaRecoveryTip", {std::to_string(trap->dif_power())});
  if (trap->dif_power() != 0) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleInfoChange, 0);
}

void NetDataMgr::PlatformSendGameEvent(const std::string& name, const std::string& extra) {
  SDKEvent event;
  event.roleId = std::to_string(RoleBaseInfo->id());
  event.extra = extra;
  PlatformInteraction::Instance()->SendGameEvent(name, event);
}
