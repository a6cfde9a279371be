/*
 * Declares the two kinds of menu rows and the panel that makes them. Each row keeps its data and a
 * handle to the panel, and its click ends in one of the panel's public Refresh methods, so Init
 * has to come before any click.
 */
#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "data/Load.h"
#include "engine/ui/Widgets.h"

class HandbookExplain;
class HandbookScreen;

class HandbookExplainMenuItem final : public Component {
 public:
  void Init(Ptr<Data::HandbookQaGroup> group, Handle<HandbookExplain> panel);
  void ClickBtn();
  void Fields(FieldList& f) override { f("selectObj", selectObj)("con", con); }

 private:
  // One for the whole class, so a row can unmark the last one without asking the panel.
  static inline Handle<HandbookExplainMenuItem> selectItem;
  Handle<SceneObject> selectObj;
  Handle<Label> con;
  Ptr<Data::HandbookQaGroup> qaGroup;
  Handle<HandbookExplain> explain;
};

class HandbookExplainMenuSonItem final : public Component {
 public:
  void Init(Ptr<Data::HandbookQa> question, Handle<HandbookExplain> panel);
  void ClickBtn();
  void ClickBtnLogic();  // without the sound
  void Fields(FieldList& f) override { f("con", con)("bg", bg); }

 private:
  void Mark(bool isSelected);
  // Shared by the menu and the search results: choosing a result unmarks the menu's row.
  static inline Handle<HandbookExplainMenuSonItem> selectItem;
  Handle<Label> con;
  Handle<Sprite> bg;
  Ptr<Data::HandbookQa> question_;
  Handle<HandbookExplain> explain;
};

// Questions and answers, in groups. An answer has pages with a text and a picture.
class HandbookExplain final : public Component {
 public:
  // Not among the Fields; it must be set before RefreshPanel, which uses it at once.
  Handle<HandbookScreen> hs;
  void RefreshPanel(Handle<SceneObject> clicked);  // opens it; absent: no player did
  void RefreshMenuSon(const Data::HandbookQaGroup& group, Handle<HandbookExplainMenuItem> row);
  void RefreshRight(const Data::HandbookQa& question);
  void Fields(FieldList& f) override;

 private:
  void RefreshMenu();
  void InputOnChange();
  Routine ScrollTo(float share);
  void ShowPage();
  void RefreshLRBtn();
  void Turn(int32 by);
  void ShowLast() { Turn(-1); }
  void ShowNext() { Turn(1); }
  void BackHomeClick();
  void SelectFirst();

  Handle<SceneObject> closeBtn, leftBtn, rightBtn, rightInfoPanel;
  Handle<HandbookExplainMenuItem> menuItem;        // template
  Handle<HandbookExplainMenuSonItem> menuSonItem;  // template
  Handle<TableLayout> iTable, iTableSearch;
  Handle<ScrollView> iScrollView;
  Handle<Label> title, descriptionLb;
  Handle<Sprite> descriptionSp;
  Handle<InputField> iInput;

  std::vector<Handle<HandbookExplainMenuItem>> explainMenuItems;
  // Its size is not the number of questions in view, since surplus rows stay here hidden.
  std::vector<Handle<HandbookExplainMenuSonItem>> explainMenuSonItems;  // below the open group
  bool isBuilt_ = false;
  size_t showIndex = 0;
  // Pages of the open answer, both indexed by showIndex.
  std::vector<std::string> descs, pics;
};
