// The slots of the roles on the login scene, with a model for each job.
#include "account/AccountSystem.h"
#include "account/LoginPanel.h"
#include "account/LoginScreen.h"
#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "account/login/LoginPanelControl.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "db/db_game.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tween.h"
#include "fx/avatar/HeldWeapons.h"
#include "lang/Text.h"
#include "net/GatewayServer.h"
#include "net/records/Login.h"
#include "net/send/Login.h"
#include "story/PlotManager.h"
#include "ui/CreatPlayerExtraData.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/dialogs/CommonDialog.h"

class PopDialogProBarScreen;

namespace {

constexpr int32 kSelectionMusic = 50006;
// Names the waiting notice, so that WaitForRoles can take down the one that selectArchive has put
// up.
constexpr const char* kPlacing = "CreatFinishTag";

void PushTip(const std::string& text) { UISuspendTextMgr::PushCommonTipText(text, false); }

// An account with authority 1 may create anywhere. On a server with status "3" the time decides,
// with the opening included and the closing not: for 100 to 200, a role can be made at 100 and at
// 199 but not at 200. Other servers refuse by status alone.
bool CanCreateOn(const ServerInfo& server) {
  auto user = ProxyUser::Instance();
  if (user->mRoles && user->mRoles->authority == 1) return true;
  if (server.status == "3") {
    const int64 now = user->ServerTime();
    return server.genRoleOpenTime <= now && now < server.genRoleCloseTime;
  }
  return server.status != "0" && server.status != "4" && server.status != "5";
}

}  // namespace

// ---- The slots

void LoginPanel::RefreshSelectRole() {
  auto server = AccountSystem::Instance()->ChoseServer();
  // A new number makes the routines and model loads of the previous refresh recognise that they
  // are out of date. The count starts again with it, so that it covers models of this build alone.
  build_++;
  creatFinishCount_ = 0;
  // The heroes stand there from the start, whatever is known of the player's own.
  const auto roles =
      server ? ProxyUser::Instance()->GetCharacterInfoByServerId(server->id) : std::vector<AccountCharacterInfo>();
  // The role recorded for the account is preferred. If it isn't on this server, the one with the
  // latest login takes its place.
  const uint64 lastId = AccountSystem::Instance()->accountData().role_id();
  auto last = std::ranges::find(roles, lastId, &AccountCharacterInfo::UserID);
  if (last == roles.end())  // another account, or another device, was played last
    last = std::ranges::max_element(roles, {}, &AccountCharacterInfo::LoginTime);
  for (size_t i = 0; i < std::size(RoleSwitchMap); i++) {
    const int32 job = RoleSwitchMap[i];
    auto role = std::ranges::find(roles, job, &AccountCharacterInfo::Job);
    const bool isTaken = role != roles.end();
    // Without roles both searches give the end of the list, and comparing them would mark every
    // slot. So in that case each job except kSable is marked, and otherwise the slot of the last
    // role.
    mControls->RoleItem.at(i)->InitData(job, isTaken ? &*role : nullptr, roles.empty() ? job != kSable : role == last);
    // An empty slot gets a model as well, in style 0.
    StartRoutine(CreatPlayer(job, isTaken ? role->SkillType : 0));
  }
}

Routine LoginPanel::CreatPlayer(int32 job, int32 skillType) {
  // Remembered before the first wait, for comparison with build_ after each one.
  const int32 build = build_;
  AWAIT(Until([] { return Scenes::Active().name == "login"; }));
  // A refresh came while the scene was loading. It has started routines of its own, and going on
  // here would make a second model for the place.
  if (build != build_) co_return;
  // The places are scene objects named after the job's number: 1003 stands at the object "1003".
  auto place = CommonUtil::Find(std::to_string(job));
  if (!place) {
    Console::Error("The login scene has no place for job " + std::to_string(job));
    co_return;
  }
  auto loader = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  CreatPlayerExtraData extra;
  extra._parent = place;
  extra.normalAnimName = "standby";
  extra.jobID = job;
  loader->GetAvatarObject(ResLoadDelegate(this,
                                          [this, build](Shared<ResLoadParams> param, Handle<Object> model) {
                                            if (build == build_) return OnModelLoad(param, model);
                                            // A model that arrives for an earlier build is
                                            // destroyed, as nobody else would place it. It isn't
                                            // counted either.
                                            if (auto late = model.As<SceneObject>()) Destroy(late);
                                          }),
                          job, skillType, extra);
}

// Puts a loaded model in its place. What the loader needs to know about the place and the job
// comes back in userdata5, as CreatPlayer has filled it in.
void LoginPanel::OnModelLoad(Shared<ResLoadParams> param, Handle<Object> loaded) {
  auto model = loaded.As<SceneObject>();
  auto extra = param->userdata5.As<CreatPlayerExtraData>();
  if (!model || !extra || !extra->_parent) return Console::Error("A role's model can't be placed");
  if (auto controller = model->Get<CharacterController>()) controller->SetEnabled(false);
  // Kept before the model changes its parent and put back after the pose is reset, so that neither
  // step alters its size.
  const Vector3 scale = model->localScale;
  TransformExtension::DestroyAllChild(extra->_parent);  // who has stood there until now
  model->SetActive(false);                              // how he held his weapon while he was made is forgotten
  model->SetActive(true);
  model->SetParent(extra->_parent);
  model->ResetLocalPose();
  model->localScale = scale;
  auto animator = model->Get<Animator>();
  // Replaces the entry of the model that was just removed from this place; its animator must not
  // be played any more.
  roleToAnimator_[extra->jobID] = animator;
  if (animator) animator->Play("standby_select_0", 0);
  HoldWeapons(model, extra->jobID, param->userdata1.Or(0), 1, nullptr);
  // Raised last, when the model stands and holds its weapons. selectArchive lets the player
  // through when the count reaches the number of jobs.
  creatFinishCount_++;
}

// ---- To the slots and back

void LoginPanel::selectArchive() {
  // A wait that is still pending is dropped first, so that repeated calls don't leave several of
  // them, each of which would go on to the slots.
  StopRoutine(start_);
  if (mControls->clAnnouncementPanel->object->ActiveSelf()) {
    start_ = StartRoutine(SelectOnceRead());
    return;
  }
  if (creatFinishCount_ == std::ssize(RoleSwitchMap)) return EnterSelectRole();
  constexpr float kPatience = 5;  // s
  // The notice and the routine get the same five seconds, so they give up together.
  UINetWaitting::WaitForSeconds(kPlacing, kPatience, nullptr, true);
  StartRoutine(WaitForRoles(kPatience));
}

// News that came while he was on the way stays on the title: it would lie over the heroes.
Routine LoginPanel::SelectOnceRead() {
  AWAIT(Until([this] { return !mControls->clAnnouncementPanel->object->ActiveSelf(); }));
  // Cleared before the call, because selectArchive stops whatever start_ refers to, and that would
  // be this very routine.
  start_ = nullptr;
  selectArchive();
}

// Counts in unscaled time, so a paused or slowed game doesn't prolong the wait. With frames of
// half a second it gives up after ten.
Routine LoginPanel::WaitForRoles(float seconds) {
  for (; seconds > 0 && creatFinishCount_ < std::ssize(RoleSwitchMap); seconds -= Time::unscaledDeltaTime)
    AWAIT(NextFrame());
  // Out of time: the player stays on the title and can try again.
  if (seconds <= 0) co_return;
  UINetWaitting::RemoveByTag(kPlacing);
  EnterSelectRole();
}

// Leaves the title and sends the camera to the heroes. The slots appear in cameraTwOnFinished,
// which is called directly if there is no camera or no tween to wait for.
void LoginPanel::EnterSelectRole() {
  SoundManager::StopAllBGM();
  Show(mControls->startPanel, false);
  auto camera = AppGlobal::MainCamera();
  auto tween = camera ? camera->Get<PositionTween>() : nullptr;
  if (!tween) return cameraTwOnFinished();
  // Removed before it is added, so that entering again leaves one handler and not two.
  tween->onFinished.Remove(On<&LoginPanel::cameraTwOnFinished>(this));
  tween->onFinished.Add(On<&LoginPanel::cameraTwOnFinished>(this));
  tween->PlayForward();
  tween->ResetToBeginning();  // of that direction
}

void LoginPanel::cameraTwOnFinished() {
  // The title's music was stopped when the camera set off, so there is silence on the way.
  SoundManager::PlayAnyBGM(kSelectionMusic, true);
  Show(mControls->goRoleSelectPanel, true);
  QevCollectClient::EnterRoleScreen();
}

// Goes back to the title at once, without waiting for the camera to arrive.
void LoginPanel::HideRoles() {
  PlotManager::ClearCommonPlot();  // Sable's, who has been asked
  SoundManager::PlayUISound(UISoundID::BtnBack);
  LoginScreen::PlayMusic();
  auto camera = AppGlobal::MainCamera();
  if (auto tween = camera ? camera->Get<PositionTween>() : nullptr) {  // the title wants its distance
    // Without this, the end of the way back would count as an arrival at the heroes and open the
    // slots over the title.
    tween->onFinished.Remove(On<&LoginPanel::cameraTwOnFinished>(this));
    tween->PlayReverse();
  }
  Show(mControls->goRoleSelectPanel, false);
  Show(mControls->startPanel, true);
}

// ---- A new role

void LoginPanel::ShowCreateRolePanel(int32 job) {
  AppGlobal::ChooseCreatRoleJob = job;
  PlotManager::ClearCommonPlot();  // she can be asked again
  // Returns before createRoleType_ is set, so that field keeps to jobs for which the creation
  // panel was opened.
  if (job == kSable) return PlayBraveScene();
  // Needed later by onClickCreateRole for the request, and by the refresh to see whether the new
  // role has arrived.
  createRoleType_ = job;
  mControls->goRoleCreatePanel->ShowCreatePanel(job);
  Show(mControls->goRoleSelectPanel, false);
  if (job == kGorran) SoundManager::PlaySound(110003);
  if (job == kMaren) SoundManager::PlaySound(110005);
}

// This job can't be had yet: it only shows itself.
void LoginPanel::PlayBraveScene() {
  constexpr const char* kHand =
      "Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/Bip001 Spine2/Bip001 L Clavicle/Bip001 L UpperArm/"
      "Bip001 L Forearm/Bip001 L Hand";
  PlotManager::TriggerPlot(10031009);
  auto words = GameUIRoots::Instance->CommonDialog->GoAppear;  // above the cards, which take the lower edge
  constexpr float kHalfCard = 80, kHalfBox = 46;
  // Takes the upper edge of the first card into the space of the text box's parent, then adds half
  // the box. If the edge lies at -200 there, the box is centred at -154 and its lower edge touches
  // the card. Only the height is changed.
  const Vector3 edge = mControls->RoleItem.at(0)->object->TransformPoint({0, kHalfCard, 0});
  words->localPosition.y = words->Parent()->InverseTransformPoint(edge).y + kHalfBox;
  SoundManager::PlayUISound(UISoundID::NoCreateRoleBrave);
  auto animator = AnimatorOf(kSable);
  if (!animator) return;
  animator->Play("standby_select_1", 0);
  auto hand = animator->object->Find(kHand);
  if (!hand) return;
  // The delays run from the start of the animation just above, and each puts a new effect on the
  // left hand.
  for (float delay : {3.94f, 4.7f, 5.7f, 6.83f})
    TimerBehaviour::After(
        delay, [hand] { LoadEffect("arts/effect/3d_prefeb/$RoleCreate/Char_Select_Vala03_eff.prefab", hand); }, false);
}

// Each effect lives for two seconds from the moment it is attached, not from the moment it was
// asked for.
void LoginPanel::LoadEffect(const std::string& path, Handle<SceneObject> parent) {
  AttachAsset(path, parent, [](Handle<SceneObject> effect) {
    TimerBehaviour::After(
        2,
        [effect] {
          // The effect may be gone by now, since it hangs on a model that a refresh can replace in
          // the meantime.
          if (effect) Destroy(effect);
        },
        false);
  });
}

// Checks in order whether the server takes new roles, whether there is a name, and whether the
// name follows the rules. The first failure is shown as a tip and nothing is sent. After a request
// the panel stays open until the role list contains the new role.
void LoginPanel::onClickCreateRole() {
  auto server = AccountSystem::Instance()->ChoseServer();
  auto field = mControls->goRoleCreatePanel->inputRoleName;
  ScreenKeys::WriteIn(field->object);  // a refused name can be mended
  // Spaces around the name are dropped before the checks, so a name of spaces counts as empty.
  const std::string name(Trim(field->Value()));
  std::string error;
  if (!CanCreateOn(*server))
    error = GetUIText(server->tips.empty() ? "login_server_tips2" : server->tips);
  else if (name.empty())
    error = GetUIText("PushTipInputRoleName");
  else
    CommonUtil::CheckNameRule(name, error);
  SoundManager::PlayUISound(error.empty() ? UISoundID::CreateRole : UISoundID::NoClick);
  if (!error.empty()) return PushTip(error);
  CClientSendMessage::SendCreatRoleReq(name, createRoleType_);
}

// The slots return and the caller's action runs when the creation panel reports that it has
// closed, which can take as long as the camera's way back.
void LoginPanel::CloseCreatePanel(Action<> closed) {
  mControls->goRoleCreatePanel->CloseCreatePanel(Action<>(this, [this, closed] {
    Show(mControls->goRoleSelectPanel, true);
    closed();
  }));
}

void LoginPanel::CreateButNeedDownLoad() {
  CloseCreatePanel([] { GameUIRoots::Open<PopDialogProBarScreen>(); });
}

// ---- The server's answers

void LoginPanel::OnMsg_RefreshSelectRole(const Told& message) {
  const std::string result = message.data.Or(std::string());
  auto states = GameAppStateManager::Instance();
  const bool isLost = result == "timeout" && !states->IsGateValid();  // nobody has heard the question
  if (result == "failed" || isLost) return states->ShowReReconnectGatewayTips();
  if (result != "ok") return;
  // The slots are rebuilt in the background too, while the creation panel is open.
  RefreshSelectRole();
  mControls->ServerSelect->UpdateMyServerInfo();
  if (!IsCreating()) return;
  const auto roles = ProxyUser::Instance()->GetCharacterInfoByServerId(AccountSystem::Instance()->ChoseServer()->id);
  // The request counts as fulfilled when a role of the chosen job is on the server. Until then the
  // panel stays, with the name that was typed.
  const bool isMade = std::ranges::find(roles, createRoleType_, &AccountCharacterInfo::Job) != roles.end();
  if (isMade) CloseCreatePanel(nullptr);
}

// The panel becomes active when the camera has arrived, so this is still false on the way there.
bool LoginPanel::IsCreating() const { return mControls->goRoleCreatePanel->object->ActiveSelf(); }

// The new role may have been made all the same. Then it waits in its slot.
void LoginPanel::OnMsg_NotEntered(const Told& message) {
  // A message without a number counts as -1, a failure. Asking for the list again settles whether
  // the role exists, since the refresh closes the panel if it does.
  if (message.data.Or(-1) != 0 && IsCreating())
    GatewayServer::Reach(On<&CClientSendMessage::SendGetRoleListReq>());  // its line may have gone with the other
}

void LoginPanel::OnMsg_RoleLogin() { Leave(); }

void LoginPanel::StartLogin() {
  AppGlobal::AccName = "DefaultUserName";
  Leave();
}

// The common way out of the login, for a role that has been accepted as well as for StartLogin.
// The state changes before the screen closes.
void LoginPanel::Leave() {
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::CreateRole);
  loginScreen->OnClose();
}
