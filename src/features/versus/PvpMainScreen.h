#pragma once
#include <optional>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "features/items/ItemShowDetails.h"
#include "lang/Map.h"
#include "ui/Screen.h"
#include "ui/widgets/Show3DRoleModel.h"

class PvpMainScreenControl;
struct CustomRoomProperty;
struct RelayRoom;

// Where duels begin: the player's record, the rewards of ranks, and the ways to an opponent.
class PvpMainScreen final : public Screen<PvpMainScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;

  Handle<Camera> camera3D() const;  // that draws the hero
  void UnCanSearchBtn();            // the search can't be given up, as the duel is about to begin
  void CanSearchBtn();
  static bool MayStopSearch();  // he searches, and nobody has been found yet
  void OnClickQuitMatching();
  bool SearchOn();  // somebody else has taken the place; false: he doesn't search

  static inline bool isShowPVPReward = true;  // the rewards open with the screen

  static constexpr int32 kBeginner = 3;  // rank, below which everybody is an opponent for everybody
  // A room's host of this rank is an opponent for the player, who has so many seconds left to search.
  static bool AllowSearch(int32 roomRank, int32 ownRank, float secondsLeft);

 private:
  using Msg = const Message<UIMsg>&;
  void BindButtons();

  // ---- The record
  void OnHistoryInfo(Msg message);
  void OnSeasonInfo(Msg message);
  void RefreshHistory();
  void OnClickHistory();

  // ---- Rewards of ranks
  void OnTotalReward(Msg message);
  void AddReward(int32 rankId, int32 suit, int32 item, int32 count);
  void OnClickCloseReward();
  void ShowRewardWindow(bool on);
  void ShowFashionSuit(int32 suit);

  // ---- The search for an opponent
  void OnClickMatching();
  Routine Matching();
  Routine MatchingText();
  void GetCurMatchingRoom(const Map<std::string, RelayRoom>& rooms);
  void HostMatchingRoom();

  void OnClickCreateRoom();
  void OnClickFindRoom();
  void OnClickChat();
  void OnClickClose();

  std::optional<Show3DRoleModel> show3dRoleModel, FashionRoleModel;
  Map<int32, std::vector<Ptr<Data::FashionInfo>>> fashionList;  // among the rewards, by their suits
  int32 fisionType = 1;                                         // the suit that is looked at
  ItemShowDetails details_;                                     // of a reward
  Shared<CustomRoomProperty> searchRoomInfo;                    // an opponent's
  float awitTime = 0;                                           // s left to search
  std::string roomName_;                                        // of the own one, where another has its usual name
};
