#pragma once
#include <memory>
#include <string>
#include <vector>

#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class RankDetailItem;
class RankDetailPanel;
class Show3DRoleModel;
struct Ranking;

enum class RankType : int32 {
  nono,
  CombatRank,
  Score,  // of invasions, like the next two
  Sacrifice,
  Help,
  COG,
  EndLess,
  BossRush,      // trials
  InstanceRank,  // of one ranked level
  GuildActiveRank,
  TeamBattleRank,
  InstanceRankSynthRank,
  Max
};

// Who is best at what: a list with the player's own place, what places bring at the end of the season, and the chosen
// one's figure.
class RankDetailPanelScreen final : public Screen<RankDetailPanel> {
 public:
  static void OpenRank(RankType rankType, int32 menuSonIndex);  // with its menu, and an entry of it
  static void OpenRankOne(RankType rankType);                   // alone, as the store has it

  static inline RankType CureRankType = RankType::nono;  // shown, or to be shown first
  static inline int32 MenuSonIndex = -1;                 // to be chosen first, if any; for the god challenge a level
  static const Map<int32, std::string>& rankSpName();    // medals of the first three

  void OnLoadSuccess() override;
  void OnClose() override;
  void ShowRank(RankType rankType);
  void Await(RankType rankType, int32 entry);  // nothing of another one shows until it comes
  bool Shows(RankType rankType) const { return shown_.first == rankType; }
  int32 ChosenEntry() const;
  void UpdataRole(Shared<Proto::CS::OtherRoleInfoRes> role);

 private:
  void ListenToRankings();
  template <class Season>
  void OnSeason(const Shared<Season>& season);
  void Draw(const Ranking& ranking);
  void DrawRewards(const Ranking& ranking);
  void DefaultCheckFrist(size_t row = 0);  // or another one
  void ChooseRole(uint64 role);
  void HideFigure();
  void SetComponentForPCVersion();

  static inline bool combineRank = false;
  std::vector<Handle<RankDetailItem>> rankDetailItems;
  std::pair<RankType, int32> shown_{RankType::nono, 0};  // with its entry of the menu
  uint64 chosen_ = 0;                                    // whose figure is wanted
  std::vector<uint64> seen_;                             // who has been asked for since it opened
  std::unique_ptr<Show3DRoleModel> show3dRoleModel;
  std::optional<CoverTitle> title_;
};
