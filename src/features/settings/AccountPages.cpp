#include "features/settings/AccountPages.h"

#include "account/LoginPanel.h"
#include "account/LoginScreen.h"
#include "account/ProxyUser.h"
#include "account/SettingsPanels.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "core/common/Language.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/World.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildRoles.h"
#include "net/send/Guild.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<UIMsg>;

void OpenSidePanel(Handle<SceneObject>& panel, Handle<Component> copyFrom, Handle<SceneObject> parent, int32 uiDepth) {
  if (!panel) {
    panel = copyFrom->object->Copy(parent);
    panel->ResetLocalPose();
    if (auto drawn = panel->GetBelow<Panel>(true)) drawn->depth += uiDepth;
  }
  panel->SetActive(true);
}

static Routine WaitBackToLoginPanel() {
  AWAIT(Until([] { return static_cast<bool>(GameUIRoots::Get<LoginScreen>()); }));
  if (auto login = GameUIRoots::Get<LoginScreen>(); login->loginPanel) login->loginPanel->updateLoginPanelState();
}

void LogOutOfGame() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  if (GameUIRoots::Get<LoginScreen>()) return World::RequestQuit();
  SoundManager::StopAllBGM();
  AchievementMangaer::CloseAchievementFun();
  auto store = AppGlobal::NetData();
  const int32 force = store->FightForce(), level = store->FightLevel();
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin);
  CClientSendMessage::SendSyncRoleInfoReq(force, level);
  CClientSendMessage::SendRoleLogOutReq();
  TimerBehaviour::Instance()->StartRoutine(WaitBackToLoginPanel());
}

// ---- The account

void SystemSettingV2Account::Fields(FieldList& f) {
  f("changePasswordPanel", changePasswordPanel)("centerPoint", centerPoint)("roleInfoGO", roleInfoGO);
  f("btnChangePassword", btnChangePassword)("lbAccount", lbAccount)("lbAccId", lbAccId)("lbPassworld", lbPassworld);
  f("lbAccType", lbAccType)("uiDepth", uiDepth, Optional);
}

void SystemSettingV2Account::OnEnable() {
  Show(roleInfoGO, true);
  Init();
  BindClick(btnChangePassword, On<&SystemSettingV2Account::onClickChangePassword>(this));
}

void SystemSettingV2Account::Init() {
  auto user = ProxyUser::Instance();
  lbAccount->SetText(user->AccountName());
  lbAccId->SetText(user->AccountID());
  lbPassworld->SetText("********");  // whatever it is
  lbAccType->SetText("Tolvarek Account");
}

void SystemSettingV2Account::onClickChangePassword() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  OpenSidePanel(changePasswordInst, changePasswordPanel, centerPoint, uiDepth);
}

// ---- The role

void SystemSettingV2OtherInfo::Fields(FieldList& f) {
  f("spHeadIcon", spHeadIcon)("spHeadframes", spHeadframes)("spLvFrames", spLvFrames)("spCamp", spCamp);
  f("lbLevel", lbLevel)("lbRoleTitle", lbRoleTitle)("lbRoleId", lbRoleId)("lbRoleName", lbRoleName);
  f("lbFightForce", lbFightForce)("lbGuildName", lbGuildName)("notTitleTips", notTitleTips)("roleInfoGO", roleInfoGO);
}

void SystemSettingV2OtherInfo::OnEnable() {
  Show(roleInfoGO, true);
  const uint64 role = AppGlobal::NetData()->roleId;
  if (role == 0) return;  // not in the game yet
  Bus::AddListener(UIMsg::OtherRole_Info, On<&SystemSettingV2OtherInfo::HandleOtherRoleInfo>(this));
  Bus::AddListener(UIMsg::PVPOtherRole_Info, On<&SystemSettingV2OtherInfo::HandleOtherRoleInfo>(this));
  Bus::AddListener(UIMsg::Guild_OtherRoleInfo, On<&SystemSettingV2OtherInfo::HandleGuildOtherRoleInfo>(this));
  CClientSendMessage::SendGetOtherRoleInfoReq(role, false);
  CClientSendMessage::SendGuildRoleInfoReq(role);
}

void SystemSettingV2OtherInfo::OnDisable() {
  Bus::RemoveListener(UIMsg::OtherRole_Info, On<&SystemSettingV2OtherInfo::HandleOtherRoleInfo>(this));
  Bus::RemoveListener(UIMsg::PVPOtherRole_Info, On<&SystemSettingV2OtherInfo::HandleOtherRoleInfo>(this));
  Bus::RemoveListener(UIMsg::Guild_OtherRoleInfo, On<&SystemSettingV2OtherInfo::HandleGuildOtherRoleInfo>(this));
}

void SystemSettingV2OtherInfo::HandleOtherRoleInfo(const Message<UIMsg>& message) {
  auto store = AppGlobal::NetData();
  auto reply = message.data.As<Shared<Proto::CS::OtherRoleInfoRes>>();
  if (!reply || (*reply)->roleinfo().id() != store->roleId) return;  // others ask for profiles, too
  Bus::RemoveListener(UIMsg::OtherRole_Info, On<&SystemSettingV2OtherInfo::HandleOtherRoleInfo>(this));
  Bus::RemoveListener(UIMsg::PVPOtherRole_Info, On<&SystemSettingV2OtherInfo::HandleOtherRoleInfo>(this));
  auto profile = *reply;
  if (profile->roleinfo().id() == store->roleId && !store->isLimitState) profile = RoleInfoScreen::GetMyRoleInfoRes();
  Init(profile->roleinfo(), profile->head_icon_info());
}

void SystemSettingV2OtherInfo::Init(const Proto::Com::RoleInfo& role, const Proto::Com::HeadIconNetInfo& head) {
  lbRoleId->SetText(std::to_string(role.id()));
  lbRoleName->SetText(role.name());
  lbFightForce->SetText(std::to_string(role.combat_power()));
  lbLevel->SetText(NetDataMgr::GetLevelShow_2(role, "[FFFFFF]"));
  PlayerInfoItem::LoadCampIcon(role.camp(), spCamp, 1);
  HeadIconInfo::SetHeadIconByHeadIconNetInfo(spHeadIcon, spHeadframes, spLvFrames, head, role.role_job(),
                                             role.skill_type());
  Show(notTitleTips, !HeadIconInfo::ContainsTitleById(head.title_id()));
}

void SystemSettingV2OtherInfo::HandleGuildOtherRoleInfo(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<ResGuildRoleInfo>>();
  if (!reply) return;
  Bus::RemoveListener(UIMsg::Guild_OtherRoleInfo, On<&SystemSettingV2OtherInfo::HandleGuildOtherRoleInfo>(this));
  const auto& guild = (*reply)->RoleGuildInfo;
  lbGuildName->SetText(guild.GuildId ? guild.GuildName : CommonUtil::GetUIText("UIRoleInfoScreen_NoGuild"));
}
