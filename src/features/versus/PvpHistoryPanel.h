#pragma once
#include <string>
#include <utility>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Map.h"

class Grid;
class Label;
class Sprite;

// The player's duels, season by season.
class PvpHistoryPanel final : public Component {
 public:
  // Name and score of a rank; empty and 0 for one that doesn't exist.
  static std::pair<std::string, int32> GetRankInfo(int32 rank, int32 level, int32 exp);

  void InitSeasonData(const Proto::CS::PVPGetHistoryInfoRes& history);
  void Init(const Proto::Com::RoleInfo& role);
  void UpdateHistoryInfo(const std::string& seasonLabel);
  static std::string SeasonLabel(int32 season);

  Handle<Sprite> spHeadIcon, spCamp, playerTitleBg;
  Handle<Label> lbRoleName, lbLevel, lbBeLikeTimes, lbFight, lbFightForce;
  Handle<Label> playerWeaponCount, playerWearCount, playerTitle;
  Handle<SceneObject> notTitleTips;
  Handle<SceneObject> SeasonSelectBtn, seasonParent, besideSeasons, SeasonLabelObj;  // the choice of a season
  Handle<Grid> SeasonGrid;
  Handle<Label> SelectSeasonText, totalTime, totalBattle, totalKill, heightrank, heightlevel;
  Handle<SceneObject> closeBtn, closemask;
  void Fields(FieldList& f) override;

 private:
  void ShowRole(const Proto::Com::RoleInfo& role);
  void ShowCurrentRank();
  void ShowWardrobe();
  void OnClickSeasonSelect();
  void OnClickClose();

  Map<std::string, Shared<Proto::CS::PVPHistorySeasonInfo>> seasonsData;  // by their labels
  bool pushDown = false;                                                  // the list of seasons is open
};
