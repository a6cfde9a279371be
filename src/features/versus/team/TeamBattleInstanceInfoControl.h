/*
 * Holds the widgets of the screen that presents a team battle instance, with its boss,
 * difficulties, rewards and scores. Fields pairs each member with a name after the base class has
 * added its own. It contains no behaviour beyond that.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"
#include "ui/bars/EntryShowPanel.h"

class TeamBattleInstanceInfoControl final : public UIControlBase {
 public:
  Handle<Button> btnFameHall, btnLobby, btnRank, btnShop, btnCreateRoom, btnScoreRule;
  Handle<Sprite2D> spBossDrawing;
  Handle<Label> lbBossLevel, lbBossTitle, lbBossName;
  // The order of children matters here: whoever changes a button's layout has to keep the mark in
  // second place.
  std::vector<Handle<Button>> btnDifficulty;  // the second child of each marks the selected one
  std::vector<Handle<Label>> lbDifficulty;
  Handle<Grid> rewardGrid;
  Handle<Label> lbFightRankTitle, lbMaxNum, lbRecommendFightForce, lbGetRewardCount, lbScore, lbTodayScore;
  Handle<EntryShowPanel> entryPanel;
  Handle<Label> lbDifficultyMode;
  Handle<Sprite> spDifficultyMode;

  void Fields(FieldList& f) override {
    // Both lists, buttons and labels, are declared with this one count, so they can't differ in
    // length by a slip in one entry.
    constexpr int32 kDifficulties = 5;
    UIControlBase::Fields(f);
    f("btnFameHall", btnFameHall)("btnLobby", btnLobby)("btnRank", btnRank)("btnShop", btnShop);
    f("spBossDrawing", spBossDrawing)("lbBossLevel", lbBossLevel)("lbBossTitle", lbBossTitle)("lbBossName", lbBossName);
    f("btnDifficulty", btnDifficulty, kDifficulties)("lbDifficulty", lbDifficulty, kDifficulties);
    f("rewardGrid", rewardGrid)("lbFightRankTitle", lbFightRankTitle)("lbMaxNum", lbMaxNum);
    f("lbRecommendFightForce", lbRecommendFightForce)("btnCreateRoom", btnCreateRoom);
    f("lbGetRewardCount", lbGetRewardCount)("entryPanel", entryPanel)("lbScore", lbScore)("lbTodayScore", lbTodayScore);
    f("btnScoreRule", btnScoreRule)("lbDifficultyMode", lbDifficultyMode)("spDifficultyMode", spDifficultyMode);
  }
};
