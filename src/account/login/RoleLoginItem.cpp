/*
 * Runs one job's slot on the role screen. InitData decides from the role it is given whether the
 * main button logs that role in or starts the creation of a new one, and sets the texts to match.
 * Login and deletion go to the server by role id, creation goes to the login screen by job. After
 * a granted deletion the slot empties itself through InitData.
 */
#include "account/login/RoleLoginItem.h"

#include "account/LoginScreen.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_init.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/LanguageSwitches.h"
#include "ui/widgets/MainButton.h"

class PopDialogProBarScreen;

void RoleLoginItem::Fields(FieldList& f) {
  f("labRoleName", labRoleName)("btnLogin", btnLogin)("lbLevel", lbLevel)("lbLevelNum", lbLevelNum);
  f("btnDeleteRole", btnDeleteRole)("roleTip", roleTip)("lbName", lbName);
  f("kind", kind, Optional)("about", about, Optional);
}

// The pointer is used during this call only, and just the id is kept: the caller passes an element
// of a local list that is gone soon after. When the role changes, this has to run again, since the
// button's action is chosen here.
void RoleLoginItem::InitData(int32 jobType, const AccountCharacterInfo* role, bool isMain) {
  jobType_ = jobType;
  roleId_ = role ? role->UserID : 0;
  Show(btnDeleteRole, false);
  Show(roleTip, role);
  labRoleName->SetText(role ? role->Name : "");
  lbLevel->SetText(role ? "Lv." : "");
  MarkMain(btnLogin->Get<Button>(), isMain);
  // The caption for a job that isn't there yet goes to kSable's slot while it has no role. The
  // other empty slots read like taken ones.
  if (auto caption = btnLogin->GetBelow<SetLabelLanguage>(true))
    caption->SetKey(role || jobType != kSable ? "uiArchiveEnter" : "uiArchiveNotYet");
  // An empty slot is described by style 0, the one in which a new role's model is shown too.
  const int32 style = role ? role->SkillType : 0;
  Show(about, style == 0);
  if (auto row = DataManager::Instance()->GetJobChangeByIDJOB(jobType, style); row && kind)
    kind->SetKey(row->job_name());
  if (!role) {
    lbLevelNum->SetText("");
    // An empty slot ends here: the level, the job's name and the login action below need a role.
    BindClick(btnLogin, On<&RoleLoginItem::CreatRole>(this));
    return;
  }
  lbLevelNum->SetText(
      "Lv." + NetDataMgr::GetLevelShow_2(role->CharacterLevel, role->TopLevel, "[FFFFFF]", "[B9CCCE]", "[91b9ff]"));
  if (auto row = DataManager::Instance()->GetRoleInitByRoleJob(jobType)) lbName->SetText(GetUIText(row->role_name()));
  BindClick(btnLogin, On<&RoleLoginItem::LoginRole>(this));
  BindClick(btnDeleteRole, On<&RoleLoginItem::DeleteRole>(this));
}

void RoleLoginItem::LoginRole() {
  SoundManager::PlayUISound(UISoundID::CreateRole);
  // Until the rest of the game has been downloaded, the progress dialog opens instead and no login
  // is sent.
  if (!PlatformInteraction::Instance()->IsSmallPackageDownloadFinished()) {
    GameUIRoots::Open<PopDialogProBarScreen>();
    return;
  }
  CClientSendMessage::SendRoleLoginReq(std::to_string(roleId_));
}

void RoleLoginItem::CreatRole() {
  SoundManager::PlayUISound(UISoundID::CreateRoleClick);
  if (auto screen = GameUIRoots::Get<LoginScreen>()) screen->CreateOneRole(jobType_);
}

// The request is sent from the dialog's confirmation, and the slot changes only when the server
// has answered.
void RoleLoginItem::DeleteRole() {
  auto remove = [this] {
    CClientSendMessage::SendRoleDeleteReq(std::to_string(roleId_), On<&RoleLoginItem::OnDeleted>(this));
  };
  GameUIRoots::ShowDialogExWithLanguage("UIPopTips_DeleteRoleTitle", "UIPopTips_SureDeleteRole", PopDlgStyle::PS_YESNO,
                                        Action<>(this, remove), nullptr);
}

void RoleLoginItem::OnDeleted(bool isGranted) {
  if (!isGranted) return Tip("PushTipDeleteRoleFailed");
  // The shared list has to lose the role first, because InitData sets roleId_ to 0 and the
  // comparison would then no longer find it. The server list's page of own heroes is built from
  // the same list.
  std::erase_if(ProxyUser::Instance()->CharacterInfoLst, [this](auto& role) { return role.UserID == roleId_; });
  InitData(jobType_, nullptr, false);
}
