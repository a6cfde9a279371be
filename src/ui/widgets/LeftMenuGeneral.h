#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class AnnouncementPage;
class Grid;

// A column of pages at the left of a screen. Each has an id that the screen gives it; pages that are taken away are
// kept for the next ones.
class LeftMenuGeneral final : public Component {
 public:
  Handle<AnnouncementPage> menuPagePrefab;  // the first page, too
  Handle<Grid> menuGrid;
  std::vector<Color> pageColors{Color::gray, Color::white, Color::black};  // of titles: usual, selected, not selectable
  Handle<SceneObject> selectedEffect;
  std::vector<Handle<AnnouncementPage>> menuPageList;
  int32 actualPageCount = 0;  // so many of them are in use

  void AddPage(int32 spID, const std::string& text, bool reposision);  // a key
  void RepositionPage();
  void RemovePageSID(int32 sid);
  void RemovePage(int32 index);
  void ClearAllPage();

  void SelectPage(int32 index);
  void SelectPage(const AnnouncementPage& page);
  void SelectPageSP(int32 spID);
  void SetOnSelectCallBack(Action<int32> callback) { onSelectPage = std::move(callback); }  // of clicks only
  Handle<AnnouncementPage> GetPageViaSPID(int32 spID) const;
  int32 GetPageIndexViaSPID(int32 spID) const;  // -1 when there is none

  void SetPageSelectable(AnnouncementPage& page, bool selectable);
  void SetRedPointBySPID(int32 spID);  // as things stand, for pages of events
  void SetRedPoint(int32 spID, bool visible);
  void SetRedPointIndex(int32 index, bool visible);
  void SetPageTitleByIndex(int32 index, const std::string& title);
  void UpdateSelectEffSortOrder(int32 sortOrder);
  void Fields(FieldList& f) override;

 private:
  Handle<AnnouncementPage> PageAt(int32 index) const;  // says so when it is wrong
  void OnClickPage(Handle<SceneObject> page);
  int32 curSelectPageID = -1;
  Action<int32> onSelectPage;
};
