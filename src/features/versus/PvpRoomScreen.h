#pragma once
#include <optional>
#include <string>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "net/relay/RelayManager.h"
#include "ui/Screen.h"
#include "ui/widgets/Show3DRoleModel.h"

class PvpMainScreen;
class PvpRoomScreenControl;
class RoomerInfoItem;
enum class PvpAttrType : int32;

// The levels of players that a role can meet as mirrors.
struct MirrorLevels {
  int32 min = 0, max = 0;
  static MirrorLevels Of(int32 level, int32 cap);
};

// Two wait here for their duel: the host, and another player or the likeness of one, a mirror. Whoever has looked for
// an opponent in vain gets a mirror without having asked, and doesn't see this screen.
class PvpRoomScreen final : public Screen<PvpRoomScreenControl> {
 public:
  static std::string GetPvpModeName(PvpAttrType mode);

  void OnLoadSuccess() override;
  void OnClose() override;

  Shared<Proto::CS::OtherRoleInfoRes> mirrorRoleInfo;  // on the second seat

 private:
  using Msg = const Message<UIMsg>&;
  void InitReadyButton();
  void InitInvitations();
  void ShowHero();

  void RefreshMembers();
  void OnReady(Msg message);
  void OnProperties(RelayProperties changed);
  void ShowMode();
  void OnCloseScreen();

  // ---- A quick match
  void Match();
  Routine Matching();
  Routine StartLater();

  // ---- Mirrors
  void AskForMirrors(bool isMatching);
  void OnMirrorsFound();
  void OnMirror(Msg message);
  void SeatMirror(const Shared<Proto::CS::OtherRoleInfoRes>& role);
  void OnToggleMirrors();

  void MoveInvitations(bool in);
  void HideInvitations();
  void OnClickInvite();
  void OnClickStart();
  void OnClickSetting();
  void OnClickChat();
  void OnClickClose();

  static Handle<PvpMainScreen> Main();                        // below this screen, or absent
  Map<uint64, Handle<RoomerInfoItem>> teamBattleRoomItemDic;  // members' cards, by their clients
  std::optional<Show3DRoleModel> show3dRoleModel;
  Handle<RoutineRun> match_;  // what the quick match does just now
};
