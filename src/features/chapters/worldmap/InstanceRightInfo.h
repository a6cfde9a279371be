/*
 * Declares the panel that shows one floor: Init paints a chosen floor, while Start paints the
 * price and keeps it up to date.
 */
#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/ranked/InstanceRankItem.h"

// A floor of a level: its rewards, its price, and who has been the fastest there.
class InstanceRightInfo final : public Component {
 public:
  Handle<Label> levelName, lbLevel, lbChapter, rankLabel;
  Handle<TableLayout> levelNameTable;
  Handle<Sprite> difSpr;
  Handle<Label> fastUseTime, selfUseTime, NoTime, userName, userLevel;
  Handle<Sprite> userIcon, userFrame, userLvFrame, userCamp;
  Handle<Grid> rewardGrid;
  Handle<InstanceRankItem> tempItem;  // to copy from
  Handle<SceneObject> btnStart, btnCreaterRoom;
  Handle<Label> costLab1, costLab2;
  Handle<Sprite> costSpr1, costSpr2;
  // The last result of RefreshCostItem, which leaves it alone when there is no price to judge.
  bool haveEnoughItem = false;

  void Init(int32 levelId, int32 difficulty, int32 rank);
  void ShowDropItem(int32 levelId, int32 difficulty, int32 rank);
  void ShowPassInfo(int32 rank);
  void RefreshCostItem();

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void ShowRecords();
  void ShowFastest(bool on);
  // The floor chosen last; ShowRecords reads it, and callbacks for other floors are ignored.
  int32 rank_ = 0;
};
