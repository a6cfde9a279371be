#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class FriendScreenControl;
enum class FriendScreenTag : int32 { FriendList, Power, Apply, BlackList };

// Friends with gifts of stamina. Nothing leads here, and nothing that it asks for reaches the server; what is new in
// its lists marks the city's button all the same.
class FriendScreen final : public Screen<FriendScreenControl> {
 public:
  static inline bool S_BFirendListHaveNew = false, S_BFirendPowerHaveNew = false, S_BFirendApplyHaveNew = false,
                     S_BFirendBlackHaveNew = false;
  static void SetNew(bool& flag, bool isNew);
  static bool HasNew();
  static void ForgetNew();  // the player has seen his friends

  void OnLoadSuccess() override;
  void Update() override;
  void UpdateFriendInfoList();  // each tab only while it is open
  void UpdateFriendPowerList();
  void UpdateFriendApplyList();
  void UpdateFriendBlackList();
  void ShowFriendRecommendList();

 private:
  using List = std::vector<Shared<Proto::Com::FriendInfo>>;
  void ChooseTab(FriendScreenTag tag);
  void ShowRedPoints();
  void BindLists();
  void BindPanels();
  void HideRecommendations();
  void AddByName();
  Routine CountDown();
  FriendScreenTag mCurrentTag = FriendScreenTag::FriendList;
  Handle<RoutineRun> countDown_;
};
