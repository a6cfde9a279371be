#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"
#include "lang/Map.h"
#include "lang/NamedEnum.h"

class Animator;
class LoginPanelControl;
class LoginScreen;
enum class MsgConst : int32;
struct ResLoadParams;
struct ServerInfo;

NAMED_ENUM(LoginWay, Normal, WeChat, QQ, Facebook, Google, Vellomar);

// Leads the player from the start button into a role: account, server, queue, and the three slots for roles. Each press
// of start goes on from the first step that isn't done yet.
class LoginPanel final : public Component {
 public:
  static inline LoginWay currentLoginWay = LoginWay::Normal;    // of the button pressed last
  static constexpr int32 RoleSwitchMap[] = {1003, 1006, 1009};  // jobs of the slots
  Handle<LoginPanelControl> mControls;
  Handle<LoginScreen> loginScreen;

  void SetLoginScreen(Handle<LoginScreen> screen) { loginScreen = screen; }
  void Init();
  void OnClose() {}
  void Update() override;

  // ---- Servers. False: the player has been told why not.
  bool SetCurrentServer(Shared<ServerInfo> server);
  bool EnterServer();
  bool OpenServerSelectPanel();
  void UpdateLastLoginServerInfo();  // chooses the one that is shown
  void updateLoginPanelState();
  void RefleshAnnouncement();  // a new list has come

  // ---- Roles
  void RefreshSelectRole();  // of the chosen server
  void ShowCreateRolePanel(int32 job);
  void CreateButNeedDownLoad();
  void StartLogin();
  Handle<Animator> AnimatorOf(int32 job) const { return roleToAnimator_.Or(job); }
  static void LoadEffect(const std::string& path, Handle<SceneObject> parent);  // for 2 s

 private:
  using Told = Message<MsgConst>;

  void BindStart();
  void BindOthers();
  void SetLoginBtnStyle();
  void SetAgeNotice();
  void SetChannelNotice();
  void Listen();

  void checkServerControl(Action<> next);
  void ReqServerControl(Action<> next);
  void AutoLoginGame();
  void onRelogin();
  void OnClickBtnStart();
  void StartGame();
  Routine StartOnceLoggedIn();
  Routine SelectOnceRead();
  void enterGame();
  bool RefuseClosed(const ServerInfo& server, bool isEntering);
  void SetServerState(const ServerInfo& server);
  void setRecommdServer();
  void OnMsg_ServerList(const Told& message);
  void OnMsg_SelectServer(const Told& message);
  void OnAccepted(bool accepted);
  void OnMsg_EnterServer() { selectArchive(); }

  void onClickAnnouncement();
  void onClickLogout();
  void startPVMoviePlayer();
  void stopPVMoviePlayer();
  void SetSmallPackageDownloadData();

  Routine CreatPlayer(int32 job, int32 skillType);
  void OnModelLoad(Shared<ResLoadParams> param, Handle<Object> loaded);
  void selectArchive();
  Routine WaitForRoles(float seconds);
  void EnterSelectRole();
  void cameraTwOnFinished();
  void HideRoles();
  void onClickCreateRole();
  void CloseCreatePanel(Action<> closed);
  bool IsCreating() const;
  void OnMsg_RefreshSelectRole(const Told& message);
  void OnMsg_RoleLogin();
  void OnMsg_NotEntered(const Told& message);
  void PlayBraveScene();
  void Leave();

  Handle<RoutineRun> start_;            // he has pressed it too early
  bool announcementFirstTime_ = false;  // the list has opened by itself
  bool showServerPanel_ = false;        // once the next list comes
  float curtime_ = 0;                   // s since the download's icon was refreshed
  int32 createRoleType_ = 0;
  int32 creatFinishCount_ = 0;  // models that stand
  int32 build_ = 0;             // of the slots; models of an older one are thrown away
  Map<int32, Handle<Animator>> roleToAnimator_;
};
