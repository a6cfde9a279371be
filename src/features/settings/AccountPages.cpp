/*
 * Fills the account page and the role page of the settings, and holds two helpers: one opens a
 * panel above a page, the other logs out. The account page reads what ProxyUser already has. The
 * role page sends two requests each time it is shown, and their answers fill separate labels, so
 * neither waits for the other.
 */
#include "features/settings/AccountPages.h"

#include "account/LoginPanel.h"
#include "account/LoginScreen.h"
#include "account/ProxyUser.h"
#include "account/SettingsPanels.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "core/TransformExtension.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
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
#include "ui/UISuspendTextMgr.h"

// The caller keeps the handle and passes it by reference: while it is empty a copy is made and
// stored in it, and later calls show that same copy.
void OpenSidePanel(Handle<SceneObject>& panel, Handle<Component> copyFrom, Handle<SceneObject> parent, int32 uiDepth) {
  if (!panel) {
    panel = copyFrom->object->Copy(parent);
    panel->ResetLocalPose();
    // Raised only when the copy is made; on every opening the depth would add up. With a uiDepth
    // of 430, a panel copied at depth 10 is drawn at 440.
    if (auto drawn = panel->GetBelow<Panel>(true)) drawn->depth += uiDepth;
  }
  // The panel is itself a child of parent, so it is hidden here with the others and has to be
  // shown afterwards.
  TransformExtension::SetAllChildActive(parent, false);
  panel->SetActive(true);
}

// Changing the game state does not mean the login screen is there at once, so this waits until it
// can be found and then refreshes its panel.
static Routine WaitBackToLoginPanel() {
  AWAIT(Until([] { return static_cast<bool>(GameUIRoots::Get<LoginScreen>()); }));
  if (auto login = GameUIRoots::Get<LoginScreen>(); login->loginPanel) login->loginPanel->updateLoginPanelState();
}

void LogOutOfGame() {
  Click();
  // With the login screen up there is no game to leave, so the same button closes the program.
  if (GameUIRoots::Get<LoginScreen>()) return World::RequestQuit();
  SoundManager::StopAllBGM();
  AchievementMangaer::CloseAchievementFun();
  UISuspendTextMgr::Drop();  // the title has no use for news of his guild
  auto store = Store();
  // Read before the state changes, so that the values sent below are those of the game being left.
  const int32 force = store->FightForce(), level = store->FightLevel();
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin);
  // The last force and level go out ahead of the logout, while the role is still logged in.
  CClientSendMessage::SendSyncRoleInfoReq(force, level);
  CClientSendMessage::SendRoleLogOutReq();
  // A free function has no component of its own to run a routine on, so the timer's runs it.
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
  Click();
  // changePasswordInst outlives the click, so the panel is copied at the first one only.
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
  const uint64 role = Store()->roleId;
  if (role == 0) return;  // not in the game yet
  CClientSendMessage::SendGetOtherRoleInfoReq(role, false, On<&SystemSettingV2OtherInfo::ShowProfile>(this));
  CClientSendMessage::SendGuildRoleInfoReq(role, On<&SystemSettingV2OtherInfo::ShowGuild>(this));
}

// The answer's content counts only in the limit state. Otherwise it is replaced by the role info
// held on this side, and the answer merely sets the moment at which the page is filled.
void SystemSettingV2OtherInfo::ShowProfile(Shared<Proto::CS::OtherRoleInfoRes> profile) {
  if (!Store()->isLimitState) profile = RoleInfoScreen::GetMyRoleInfoRes();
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
  // The hint that there is no title appears when the title id in the head info is not a known one.
  Show(notTitleTips, !HeadIconInfo::ContainsTitleById(head.title_id()));
}

void SystemSettingV2OtherInfo::ShowGuild(const Shared<ResGuildRoleInfo>& profile) {
  const auto& guild = profile->RoleGuildInfo;
  // A guild id of 0 means that the role is in no guild, and a set phrase stands in for the name.
  lbGuildName->SetText(guild.GuildId ? CommonUtil::Typed(guild.GuildName) : GetUIText("UIRoleInfoScreen_NoGuild"));
}
