/*
 * Lets the player choose among the account's roles, create or delete one, and enter the game. The
 * role list in Store() is the source: InitArchiveState spreads it over roleInfoList, where the
 * index is the place and also the index of the button, and sets selectPos. What is shown, created,
 * deleted or entered follows from selectPos. Creating and deleting both ask for the list again
 * when they are done, and the places are rebuilt from it before anything else uses them.
 */
#include "account/login/ArchiveSelectScreen.h"

#include "account/AccountRequests.h"
#include "account/ProxyUser.h"
#include "account/login/ArchiveSelectScreenControl.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_difficulty_mode.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_role_init.pb.h"
#include "engine/input/Input.h"
#include "net/NetDataMgr.h"
#include "net/send/Login.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

class LoginScreen;

namespace {

constexpr int32 kSecondLevel = 1004;  // of the story

}  // namespace

// ---- A place

void ArchiveButtonItem::UpdateState(size_t archivePos, bool haveArchive, bool actived, bool selected, bool canDelete) {
  // A filled place is named as the active role or by its number, so place 2 takes the text
  // "uiArchiveNo2", counted from 0. An empty one reads as creating while it is chosen, and as
  // create otherwise.
  constexpr Color selectedColor{0.9412f, 0.8745f, 0.6941f, 1}, normalColor{0.8706f, 1, 0.9882f, 1};
  lbBtnName->SetText(haveArchive
                         ? GetUIText(actived ? "uiArchiveActiveRole" : "uiArchiveNo" + std::to_string(archivePos))
                         : GetUIText(selected ? "uiArchiveCreating" : "uiArchiveCreate"));
  lbBtnName->color = spBtnIcon->color = selected ? selectedColor : normalColor;
  spBtnIcon->spriteName = haveArchive ? "Role_ZY2" : "CD_IconAdd";
  spBtnBg->spriteName = selected ? "ZC_Btn3" : "ZC_Btn2";
  Show(btnDelete, canDelete);
}

// ---- The screen

void ArchiveSelectScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  for (auto& item : c.archiveButtons) {
    // All places share these handlers. OnClickArchive finds the place by comparing buttons, while
    // deleting goes by selectPos.
    BindClick(item->btnSelect, On<&ArchiveSelectScreen::OnClickArchive>(this));
    BindClick(item->btnDelete, On<&ArchiveSelectScreen::OnClickDeleteRole>(this));
  }
  BindClick(c.btnDeleteSure, On<&ArchiveSelectScreen::DeleteRoleSure>(this));
  BindClick(c.btnDeleteCancel, On<&ArchiveSelectScreen::DeleteRoleCancel>(this));
  BindClick(c.btnCreateSure, On<&ArchiveSelectScreen::OnClickCreateSure>(this));
  BindClick(c.btnCreateCancel, On<&ArchiveSelectScreen::OnClickCreateCancel>(this));
  BindClick(c.btnStart, On<&ArchiveSelectScreen::OnClickStartGame>(this));
  BindClick(c.btnBack, On<&ArchiveSelectScreen::OnClickBack>(this));
  c.dragPanel->DragPanel = On<&ArchiveSelectScreen::OnRotateModel>(this);
  // Fills the screen for the first time, from the list already in Store().
  Update();
}

// Only the captions that stay the same are set here; the texts that depend on a role or place come
// from UpdateState and ShowRole.
void ArchiveSelectScreen::InitLanguage() {
  auto& c = *control;
  c.lbCurrentProcess->SetText(GetUIText("uiArchiveProcess"));
  c.lbCurrentDifficulty->SetText(GetUIText("uiArchiveDifficulty"));
  c.lbCurrentArchiveId->SetText(GetUIText("uiSettingArchiveNum"));
  c.lbBtnEnter->SetText(GetUIText("uiArchiveEnter"));
  c.lbDifficultyTitel->SetText(GetUIText("uiArchiveSelect"));
  c.lbCreateTitle->SetText(GetUIText("uiArchiveNewData"));
  c.lbBtnCreateSure->SetText(GetUIText("uiRegisterCreate"));
  c.lbBtnCreateCancel->SetText(GetUIText("UIPopDialogCancel"));
  c.lbDeleteTetle->SetText(GetUIText("uiArchiveDelete"));
  c.lbDeleteConfim->SetText(GetUIText("uiArchiveDelConfim"));
  c.lbDeleteDesc->SetText(GetUIText("uiArchiveDeleteDesc"));
  c.lbBtnDeleteSure->SetText(GetUIText("UIPopDialogSure"));
  c.lbBtnDeleteCancel->SetText(GetUIText("UIPopDialogCancel"));
}

void ArchiveSelectScreen::Update() {
  // Settles selectPos first, since the figure is loaded for the chosen place.
  InitArchiveState();
  LoadSeletedModel();
}

void ArchiveSelectScreen::OnClose() {
  // Without this, a wait without time limit could outlast the screen, and a late figure would
  // still be put up.
  ForgetLoads();
  ScreenBase::OnClose();
}

// ---- What the places hold

Shared<Proto::Com::LoginRoleInfo> ArchiveSelectScreen::Selected() const {
  // Null stands for an empty place, and also for any index before the list is first filled.
  return selectPos < roleInfoList.size() ? roleInfoList[selectPos] : nullptr;
}

bool ArchiveSelectScreen::CanDeleteRole() const {
  // Counts the filled places in the list as it stands at the call: two give true, one gives false.
  return std::ranges::count_if(roleInfoList, [](auto& role) { return static_cast<bool>(role); }) > 1;
}

void ArchiveSelectScreen::InitArchiveState() {
  auto reply = Store()->roleLoginListRes;
  // Without a reply, the modes known so far are kept.
  if (reply) difMode.assign(reply->passed_difficulty_modes().begin(), reply->passed_difficulty_modes().end());
  // TakeRoles appends one entry for each place, so it has to start from an empty list.
  roleInfoList.clear();
  if (reply && reply->login_role_infos_size() > 0) {
    TakeRoles(*reply);
  } else {
    // An account without roles gets the first place chosen, ready for creation, and null entries
    // keep the list as long as the row of buttons.
    selectPos = 0;
    roleInfoList.resize(control->archiveButtons.size());
    for (size_t i = 0; i < roleInfoList.size(); i++)
      control->archiveButtons[i]->UpdateState(i, false, false, i == 0, false);
  }
  UpdateRoleItemInfo();
}

void ArchiveSelectScreen::TakeRoles(const Proto::CS::GetRoleLoginListRes& reply) {
  auto& roles = reply.login_role_infos();
  const size_t places = control->archiveButtons.size();
  bool hasActive = false;
  for (size_t i = 0; i < places; i++) {
    // The place comes from archive_pos, not from the order in the reply. With two roles on one
    // place the first is taken, and a role whose place has no button isn't shown.
    auto found = std::ranges::find(roles, static_cast<int32>(i), &Role::archive_pos);
    roleInfoList.push_back(found != roles.end() ? MakeShared<Role>(*found) : nullptr);
    const bool hasRole = found != roles.end(), isActive = hasRole && found->id() == reply.active_role_id();
    if (isActive) selectPos = i;
    hasActive |= isActive;
    control->archiveButtons[i]->UpdateState(i, hasRole, isActive, isActive, isActive && CanDeleteRole());
  }
  // Without an active role among the places, the highest level is chosen. Of levels 12, 30 and 30
  // the first 30 wins, as an equal level doesn't replace it.
  if (hasActive) return;
  int32 highest = 0;
  for (auto& role : roles) {
    const auto place = static_cast<size_t>(role.archive_pos());
    // A negative place has become a huge number in the conversion, so this one test catches both
    // ends.
    if (role.level() <= highest || place >= places) continue;
    highest = role.level();
    selectPos = place;
  }
}

void ArchiveSelectScreen::OnClickArchive(Handle<SceneObject> button) {
  auto reply = Store()->roleLoginListRes;
  // Every button is redrawn, not just the clicked one, so that the former choice loses its
  // highlight.
  for (size_t i = 0; i < control->archiveButtons.size(); i++) {
    auto item = control->archiveButtons[i];
    auto role = roleInfoList[i];
    const bool isSelected = item->btnSelect == button;
    // The reply is read only where there is a role, and roles come from a reply alone, so it needs
    // no test of its own.
    item->UpdateState(i, static_cast<bool>(role), role && role->id() == reply->active_role_id(), isSelected,
                      role && isSelected && CanDeleteRole());
    if (!isSelected) continue;
    // Set before the load, which asks Selected() for the figure to show.
    selectPos = i;
    LoadSeletedModel();
  }
  UpdateRoleItemInfo();
}

void ArchiveSelectScreen::UpdateRoleItemInfo() {
  auto role = Selected();
  // Exactly one of the two panels is visible, depending on whether the place holds a role.
  Show(control->goSlectRole, static_cast<bool>(role));
  Show(control->goCreateRole, !role);
  role ? ShowRole(*role) : ShowCreation();
}

void ArchiveSelectScreen::ShowRole(const Role& role) {
  constexpr const char* kModes[] = {"OrdinaryMode", "DifficultMode", "NightmareMode", "AbyssalMode"};
  auto data = DataManager::Instance();
  auto& c = *control;
  if (auto row = data->GetRoleInitByRoleJob(role.data_id())) c.lbRoleName->SetText(GetUIText(row->role_name()));
  c.lbRoleLevel->SetText("LV" + std::to_string(role.level()));
  const auto mode = static_cast<size_t>(role.difficulty_mode());
  // The mode is an index into kModes, 0 to 3; anything else, negative numbers included, leaves the
  // label empty.
  c.lbDifficultyMode->SetText(mode < std::size(kModes) ? GetUIText(kModes[mode]) : "");
  c.lbArchiveId->SetText(std::to_string(role.id()));

  const int32 last = role.last_general_instance();
  // Picks the level to play next: after 0 comes kSecondLevel, after kSecondLevel comes kPrologue,
  // and from then on Store() tells. Null means there is none left; the text then says finished and
  // the drawing is that of the difficulty mode.
  auto next = last == 0              ? data->GetInstByIdByJob(kSecondLevel, role.data_id(), -1)
              : last == kSecondLevel ? data->GetInstByIdByJob(kPrologue, role.data_id(), -1)
                                     : Store()->GetNextInst();
  c.lbInstanceLevel->SetText(GetUIText(next ? next->lv_name() : "uiArchiveFinish"));
  if (next)
    ShowDrawing(next->boss_drawing());
  else if (auto row = data->GetDifficultyModebyId(role.difficulty_mode()))
    ShowDrawing(row->passed_drawing());
}

// No role exists yet, so the drawing is that of the level a new role of jobId starts with.
void ArchiveSelectScreen::ShowCreation() {
  if (auto row = DataManager::Instance()->GetInstByIdByJob(kSecondLevel, jobId, -1)) ShowDrawing(row->boss_drawing());
  for (size_t i = 0; i < control->difficultyButtons.size(); i++)
    control->difficultyButtons[i]->Init(static_cast<DifficultyType>(i), difMode,
                                        On<&ArchiveSelectScreen::OnClickDifficultyMode>(this));
}

void ArchiveSelectScreen::ShowDrawing(const std::string& picture) {
  // An empty name leaves the present drawing as it is.
  if (picture.empty()) return;
  CommonUtil::PictureSwitch(control->sp2dDrawing, picture, [drawing = control->sp2dDrawing] { Show(drawing, true); });
}

// ---- A new role

void ArchiveSelectScreen::OnClickDifficultyMode(DifficultyType difficulty) {
  // Kept for OnClickCreateSure, which sends it. Without a click here the value is 0, and closing
  // the tips doesn't reset it.
  createDifficultyType = difficulty;
  auto row = DataManager::Instance()->GetDifficultyModebyId(static_cast<int32>(difficulty));
  control->difficultyTips->Show(GetUIText(row->mdoe_des()), 0);
}

void ArchiveSelectScreen::OnClickCreateCancel() { Show(control->difficultyTips->rootGo, false); }

void ArchiveSelectScreen::OnClickCreateSure() {
  constexpr uint64 kFirstId = 11;
  // The id sent is the place plus 11: place 0 gives 11, place 3 gives 14. The place itself goes
  // along as well.
  CClientSendMessage::SendRoleCreateMoreRole(jobId, GetUIText("勇者"), selectPos + kFirstId,
                                             static_cast<int32>(selectPos), static_cast<int32>(createDifficultyType),
                                             On<&ArchiveSelectScreen::OnRoleCreated>(this));
}

void ArchiveSelectScreen::OnRoleCreated(bool isCreated) {
  auto user = ProxyUser::Instance();
  // Called before the result is looked at, so that it happens after a failure too.
  user->OnLoginEnd();
  if (!isCreated) {
    Tip("uiLoginError_2");
    return Console::Error("The role can't be created");
  }
  Show(control->difficultyTips->rootGo, false);
  // The role can't be entered yet, as roleInfoList still has its place empty; StartWithNewRole
  // goes on once the new list is there.
  CClientSendMessage::SendRoleGetRoleList(On<&ArchiveSelectScreen::StartWithNewRole>(this));
  user->ReqUploadSaves();
}

void ArchiveSelectScreen::StartWithNewRole() {
  // enterGame takes its role from Selected(), so the places are rebuilt first; TakeRoles settles
  // which one is chosen.
  InitArchiveState();
  OnClickStartGame();
}

// ---- Deleting one

void ArchiveSelectScreen::OnClickDeleteRole() { Show(control->goDleteTips, true); }
void ArchiveSelectScreen::DeleteRoleCancel() { Show(control->goDleteTips, false); }

// Deletes in two steps: the account service is asked first over HTTP, and only its consent leads
// to SendRoleDelete. A failure in the first step therefore leaves the role with the game server.
void ArchiveSelectScreen::DeleteRoleSure() {
  constexpr int32 kUnknownThere = -176003;
  auto role = Selected();
  if (!role) return Console::Error("An empty place can't be deleted");
  // Paired with the OnLoginEnd in answered, which both callbacks reach.
  ProxyUser::Instance()->OnLoginStart();
  ReqDeleteAccountRole request;
  request.RoleId = std::to_string(role->id());
  // The wait ends here, whether or not the screen is still open: nobody else would end it.
  auto answered = [screen = Handle<ArchiveSelectScreen>(this), id = role->id()](int32 code) {
    ProxyUser::Instance()->OnLoginEnd();
    // kUnknownThere counts as done, so a role that the account service doesn't have can still be
    // deleted from the game.
    if (code != 0 && code != kUnknownThere) return Tip("uiLoginError_1");
    if (screen) CClientSendMessage::SendRoleDelete(id, On<&ArchiveSelectScreen::OnRoleDeleted>(screen.Get()));
  };
  request.ReqSuccessCallback = [answered](const Shared<RecDeleteAccountRole>&) { answered(0); };
  // A failure reported with code 0 becomes -1, since answered takes 0 for success.
  request.ReqFailedCallback = [answered](int32 code) { answered(code ? code : -1); };
  request.HttpRequest();
}

void ArchiveSelectScreen::OnRoleDeleted() {
  // Update runs when the new list has come; the question is hidden without waiting for it.
  CClientSendMessage::SendRoleGetRoleList(On<&ArchiveSelectScreen::Update>(this));
  Show(control->goDleteTips, false);
}

// ---- Into the game, or back

void ArchiveSelectScreen::OnClickStartGame() {
  Click();
  // Only Allowed leads on; the other answers show their reason and leave the screen open.
  switch (ProxyUser::Instance()->CheckSaveCanLoginGame()) {
    case LoginPermission::BlackListed: return Tip("uiLoginError_3");
    case LoginPermission::SwitchedOff: return Tip("uiLoginSubDesc_8");
    case LoginPermission::Allowed: return enterGame();
  }
}

void ArchiveSelectScreen::enterGame() {
  // This screen stays until OnEntered closes it, while LoginScreen is closed right away.
  if (auto role = Selected()) CClientSendMessage::SendEnterReq(role->id(), On<&ArchiveSelectScreen::OnEntered>(this));
  GameUIRoots::Close<LoginScreen>();
}

void ArchiveSelectScreen::OnEntered() {
  constexpr int32 kSkipIntro = 3;  // fingers on the screen
  // Exactly three fingers go to the city directly; two or four take the usual way through the
  // message.
  if (Input::TouchCount() == kSkipIntro) {
    GameAppStateManager::GoToCity();
  } else {
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GoMainCity, 0);
  }
  OnClose();
}

void ArchiveSelectScreen::OnClickBack() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::Login);
  OnClose();
}
SCREEN(ArchiveSelectScreen);
