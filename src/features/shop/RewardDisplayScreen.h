#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Map.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class Grid;
class ItemShowCompent;
class RewardDisplayScreenControl;

// What the player has got, and in a second list what comes with it, or would come with an edition of the season:
//
//   RewardDisplayScreen::ShowRewards(title, secondTitle, items, more, 0);
class RewardDisplayScreen final : public Screen<RewardDisplayScreenControl> {
 public:
  using Items = Map<int32, int32>;  // item -> count
  static void ShowRewards(const std::string& normalTitle, const std::string& highTitle, const Items& normal,
                          const Items& high, int32 panelType);
  static void ShowEdition(const Proto::CS::ResPassportHighBuy& bought);

  void OnLoadSuccess() override;
  void UpdateTitle(const std::string& normalTitle, const std::string& highTitle);
  void UpdateReward(const std::optional<Items>& normal, const std::optional<Items>& high);  // without one it stays
  void UpdateBtnState(int32 panelType);  // 0: a tap closes it; 1: with a button that offers the season's editions

 private:
  using Icons = std::vector<Handle<ItemShowCompent>>;
  void UpdateRewardItemList(Icons& icons, Handle<Grid> grid, const Items& items, bool isHigh);
  void OnClickBtnClose() { OnClose(); }
  void OnClickBtnPassportBuy();
  Icons normalItemList, highItemList;
  std::optional<CoverTitle> title_;
};
