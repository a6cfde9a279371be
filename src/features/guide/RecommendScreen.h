#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Map.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class RecommendItem;
class RecommendScreenControl;

// Ways to grow stronger: how the role stands in each, what helps, and where missing items come from.
class RecommendScreen final : public Screen<RecommendScreenControl> {
 public:
  static void OpenRecommendScreenByItemId(int32 itemId);
  static int32 CheckConsumeEnough(const Map<int32, int32>& consumeDic);  // the first item of which there are too few
  static bool DisplayLimitRecommendFunc(Ptr<Data::RecommendFunc> row);
  static float GetFightForceByCalType(int32 type);
  static void Leave(int32 guideId);  // closes what is open, and leads there

  static inline int32 mainIndex = 1, secondIndex = 1;  // group and page to open with; 0: none
  void OpenPageByIndex(int32 main, int32 second);

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  struct Page {
    int32 id;
    Handle<SceneObject> button;
  };
  struct Group {
    int32 id;
    Handle<SceneObject> button;
    std::vector<Page> pages;
  };
  void BuildMenu();
  void BuildGuide();
  void OnEffect(Handle<SceneObject> effect);
  void OnClickMain(Handle<SceneObject> button);
  void OnClickPage(Handle<SceneObject> button);
  void OnClickGuide(Handle<SceneObject> button);
  void Select(Handle<SceneObject> button, bool on, bool withEffect = false);
  void HideGuide();
  void ShowPages(const Group& group, bool show);
  Group* GroupOf(Handle<SceneObject> button);
  void UpdateRecommendItemList(int32 page);
  void ScrollToSelected();

  std::vector<Group> groups;
  std::vector<Handle<RecommendItem>> itemList;
  Handle<SceneObject> selectMainBtn, selectSecondBtn, goEff;
  std::optional<CoverTitle> title_;
};
