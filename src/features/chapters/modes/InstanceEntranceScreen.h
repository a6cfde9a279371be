#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "ui/Screen.h"

class InstanceEntranceItem;
class InstanceEntranceScreenControl;
class ItemShowCompent;
struct BookPages;

// The book of play modes: a list of them on the left, and two pages about the chosen one. What is opened out of it
// hides it until it closes.
class InstanceEntranceScreen final : public Screen<InstanceEntranceScreenControl> {
 public:
  static inline int32 cur_page = 1;  // that it opens on

  void OnLoadSuccess() override;
  void OnClose() override;
  void ScreenShow(bool show);
  static void BackToBook();  // from a mode's own page, unless another has led there
  void SelectInstance(Handle<InstanceEntranceItem> item);
  Handle<InstanceEntranceItem> Selected() const { return select_item; }
  void OnDragInstacePanel(Vector2 delta);
  Routine FollowWheel();
  void OnPressInstacePanel(bool pressed);
  void OnClickBtnStart();

 private:
  void ShowTitle();
  void TittleCloseShow();  // it comes back
  bool BuildList();
  void FitBackground();
  void OnClickBtnClose();
  int32 Count() const { return static_cast<int32>(instanceList.size()); }
  float RowHeight() const;
  float LastScroll() const;
  float ScrollY() const;
  void SetScrollY(float y);
  void ResetDragArea(int32 index);
  bool IsAbove(float y) const;  // the chosen one has left the view there
  bool IsBelow(float y) const;
  void BringIntoView();  // the chosen one
  void SlideOut();
  Routine MoveInstacePanel(float target);
  bool OpenDailyLevels(int32 type);
  void Start(const Data::SystemGuide& row);

  // ---- Its pages (BookPages.cpp): one pair shows, the other turns
  void UpdatePage(BookPages pages, int32 index);
  void UpdateInstanceReward(BookPages pages, const std::string& rewards);
  void UpdateInstaceStar(BookPages pages, int32 count);
  Routine UpdateInstanceDetailCoro(int32 direction, int32 previous);
  void LayPages();  // those of the chosen mode; none turns any more

  std::vector<Handle<InstanceEntranceItem>> instanceList;
  Handle<InstanceEntranceItem> select_item;
  Ptr<Data::SystemGuide> nowInstance;
  Handle<RoutineRun> moveInstacePanel, instanceDetailCoro;
  std::vector<Handle<ItemShowCompent>> rewards, rewards_1;
};
