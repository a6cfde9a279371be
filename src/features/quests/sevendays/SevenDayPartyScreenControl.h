/*
 * Declares the widgets of the seven-day window: the frame with its toggles, and two views that
 * take turns below them. One view fills a grid with rows copied from templates, the other presents
 * a single offer. Rows and offer remember what they last showed, since their buttons act on that.
 */
#pragma once
#include <vector>

#include "data/TableEnums.h"
#include "engine/ui/Widgets.h"
#include "features/quests/sevendays/SevenDayPartyScreen.h"
#include "ui/UIControlBase.h"

class ItemShowCompent;

// The reward of a day, or a task with its reward.
class SevenDayOneTask final : public UIControlBase {
 public:
  using ItemTypeEnum = SevenDayPartyScreen::ItemTypeEnum;
  Handle<Label> lbTask, lbTaskNumber, lbStatusInfo;
  Handle<Grid> grid;
  Handle<SceneObject> btnGo, btnGet, spGot;

  void ShowDailyReward(int32 day, const std::vector<std::pair<int32, int32>>& items);
  void ShowQuest(int32 quest);
  static QuestStatus GetQuestStatus(int32 data_id);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void ShowRewards(const std::vector<std::pair<int32, int32>>& items);
  void OnClickedGo();
  void OnClickedGet();
  // Null in a row for a daily reward; OnClickedGet tells by this whether to commit a quest or ask
  // for the day's reward.
  Ptr<Data::Quest> quest_;
  int32 dayIndex_ = 0;
};

// What a day offers, in rows.
class SevenDayTemplate1 final : public UIControlBase {
 public:
  Handle<Grid> grid;
  Handle<SevenDayOneTask> goOneTask, goGift;  // to copy from
  void Show(int32 dayindex, SevenDayPartyScreen::ItemTypeEnum typeEnum);
  void Hide() { object->SetActive(false); }
  void Fields(FieldList& f) override;
};

// Something to buy, on one day only.
class SevenDayTemplate2 final : public UIControlBase {
 public:
  Handle<Label> lbItemName, lbPriceNew, lbPriceOrigin, lbSurplus;
  Handle<SceneObject> goItemParent, btnBuy;
  void Show(int32 dayindex);
  void Hide() { object->SetActive(false); }
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  // The day last passed to Show, which the buy button sends; -1 until then.
  int32 currentDayIndex = -1;
};

class SevenDayPartyScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnBack;
  Handle<Label> lbActivityRemainTimeInfo;
  // Order matters: index 0 is day 1, and a tab's index plus one is its ItemTypeEnum.
  std::vector<Handle<Toggle>> btn7Days, btnTabs;  // days in one group, tabs in another
  Handle<SevenDayTemplate1> template1;
  Handle<SevenDayTemplate2> template2;
  void Fields(FieldList& f) override;
};
