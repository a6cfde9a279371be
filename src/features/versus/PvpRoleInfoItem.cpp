/*
 * Fills the small panel that describes one duellist, and the lines of past duels that put two such
 * panels side by side. The Init variants and InitPVPResult each prepare level, name and a line of
 * text from their own source and hand them to Show, which writes the labels and sets the head
 * icon.
 */
#include "features/versus/PvpRoleInfoItem.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_role_init.pb.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

void PvpRoleInfoItem::Fields(FieldList& f) {
  f("spHeadIcon", spHeadIcon)("spCampIcon", spCampIcon)("lbLv", lbLv)("lbName", lbName)("lbJobSign", lbJobSign);
}

void PvpRoleInfoItem::Init(const Proto::CS::PVPRoleInfo& role) {
  Init(role.camp(), role.lv(), role.name(), role.job(), role.job_sign());
}

void PvpRoleInfoItem::Init(int32 camp, int32 lv, const std::string& name, int32 job, int32 jobSign) {
  constexpr int32 kAnyJob = 1003;
  if (job == 0 || name.empty()) return Show(1, GetUIText("UIPvpHistory_RoleInfoError"), kAnyJob, 0, "-----·-----");
  auto tables = DataManager::Instance();
  auto role = tables->GetRoleInitByRoleJob(job);
  const std::string jobName = role ? GetUIText(role->role_name()) : "";
  PlayerInfoItem::LoadCampIcon(camp, spCampIcon, 1);
  Show(lv, CommonUtil::Typed(name), job, jobSign, tables->GetJobName(job, jobSign) + GetUIText("·") + jobName);
}

void PvpRoleInfoItem::InitPVPResult(const Proto::Com::RoleInfo& role) {
  Show(role.level(), CommonUtil::Typed(role.name()), role.role_job(), role.skill_type(),
       GetUIText("uiRank_lbCombat") + std::to_string(role.combat_power()));
  // Must follow Show, which has just written the plain level into the same label.
  SetTxt(lbLv, NetDataMgr::GetLevelShow(role));
}

void PvpRoleInfoItem::Show(int32 lv, const std::string& name, int32 job, int32 jobSign, const std::string& line) {
  SetTxt(lbLv, lv);
  SetTxt(lbName, name);
  SetTxt(lbJobSign, line);
  MainCityScreen::SetHeadIconNameByJob(spHeadIcon, job, jobSign);
}

// ---- Past duels

void PvpHistoryItem::Fields(FieldList& f) {
  f("p1InfoItem", p1InfoItem)("p2InfoItem", p2InfoItem)("spIsSuccessed", spIsSuccessed)("lbTime", lbTime);
  f("btnShare", btnShare);
}

void PvpHistoryItem::Start() {
  BindClick(btnShare, {this, [] { Refuse("uiCommonFuncUnopen"); }});
}

void PvpHistoryItem::Init(const Proto::CS::PVPBattleInfo& record, uint64 viewerUid) {
  // The viewer always stands on the left if he took part. Someone who is neither of the two sees
  // the record's own order.
  const bool isSecond = record.role2_info().uid() == viewerUid;
  p1InfoItem->Init(isSecond ? record.role2_info() : record.role1_info());
  p2InfoItem->Init(isSecond ? record.role1_info() : record.role2_info());
  const int32 time = record.time_use();
  Show(lbTime, time > 0);
  // 125 seconds become 2 and 5; a time of 0 or less hides the label.
  if (time > 0)
    lbTime->SetText(GetUIText("timeUtil_min_second", {std::to_string(time / 60), std::to_string(time % 60)}));
  // is_success is told from the side of role1, so it is turned round for a viewer in second place:
  // true becomes a failure for him.
  CommonUtil::PictureSwitch(spIsSuccessed, record.is_success() != isSecond ? "pic_Success" : "pic_Failed");
}
