#pragma once
#include <vector>

#include "Forward.h"
#include "data/Load.h"
#include "engine/ui/Widgets.h"

class HandbookScreen;
class HandbookTree;
enum class HandbookWorldTreeType : int32;

// An entry of a tree, or a lock in its place.
class WorldTreeItem final : public Component {
 public:
  void Init(HandbookWorldTreeType tree, Ptr<Data::HandbookWorld> row, Handle<HandbookTree> panel);
  void ClickBtn();
  void Fields(FieldList& f) override { f("select", select)("treeName", treeName)("bg", bg)("lockBg", lockBg); }

 private:
  static inline Handle<WorldTreeItem> worldTreeItemLast;  // the chosen one
  Handle<SceneObject> select, lockBg;
  Handle<Label> treeName;
  Handle<Sprite> bg;
  Ptr<Data::HandbookWorld> handbookWorld;
  Handle<HandbookTree> handbookTree;
  bool active = false;
};

// The lore of the world, in three trees.
class HandbookTree final : public Component {
 public:
  Handle<HandbookScreen> hs;
  void RefreshPanel(Handle<SceneObject> clicked);                    // opens it; absent: no player did
  void SetTargetTreeIndex(HandbookWorldTreeType tree, int32 index);  // where it opens next
  void Refresh(const Data::HandbookWorld& row);                      // everything about an entry
  void Fields(FieldList& f) override;

 private:
  void Bind();
  void ShowTree();
  void RefreshTreeList(const Rows<Data::HandbookWorld>& rows);
  void ShowLockUI();
  void SetScrollViewPanelPos();
  void SetPicture(const std::string& name);
  void BackHomeClick();
  void ChangeTabClick(size_t tab);
  void ShowDetailPanelClick();
  void CloseDetailPanelClick();
  void HideOrShowUI();

  Handle<Label> treeName, treeCon, treeDetailName, treeDetailConName;
  Handle<Sprite2D> bg2dSp;
  Handle<Grid> treeGrid;
  Handle<WorldTreeItem> worldTreeItem;  // template
  Handle<SceneObject> bareBtn, closeBtn, detailBtn, detailBtnMask, detailPanel, closeDetail;
  std::vector<Handle<SceneObject>> tabBtn, tabSelect;
  Handle<ScrollView> scrollView;
  Handle<PositionTween> up, down, left, right;  // clear the view for the whole picture

  std::vector<Handle<WorldTreeItem>> worldTreeItems;
  HandbookWorldTreeType treeType;
  int32 selectIndex = -1;  // -1: the first that is unlocked
  Vector3 startPos;
  Vector2 clipOffset;
  bool isBound_ = false, uiShowState = true;

 public:
  HandbookTree();
};
