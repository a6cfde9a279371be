#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/Holds.h"

class Button;
class Grid;
class Label;
class PositionTween;
class ScrollView;
class Sprite;
class Sprite2D;
class TableLayout;

// A page of help: a picture, if it has one, and lines of text. "title|body" names the page; a part between them doesn't
// show.
class SystemHelperPage final : public Component {
 public:
  Handle<Sprite2D> sp2dPic;
  Handle<ScrollView> scrollView;
  Handle<TableLayout> textTable;
  Handle<Label> lbText;  // a line, to copy from

  void ShowPage(const std::string& text, const std::string& picName);
  static int32 StringLength(const std::string& s);  // 2 for a wide character, two thirds for others
  void Fields(FieldList& f) override;

 private:
  std::vector<Handle<Label>> textList;
};

// The help of a screen, page by page. A text that is a number stands for a row of the table with up to eight pages.
class SystemHelperDialog final : public Component {
 public:
  Handle<SceneObject> rootGo, closeMask, btnLast, btnNext, pagePointItem;
  Handle<Button> btnClose;
  Handle<Label> lbTitle;
  Handle<Grid> pageGrid, pagePointGrid;
  Handle<PositionTween> pageTween;
  Handle<SystemHelperPage> pageItem;
  bool hasOwnButtons = false;  // below the text, so that the window keeps its size
  bool isOpen = false;         // to be shown again after an offering
  Action<> onClose;

  void Show(const std::string& s, int32 page);
  void AddNewPage(const std::string& text, const std::string& picName);
  void SelectPage(int32 index);
  void Start() override;
  void Update() override { joystick_ = rootGo->ActiveSelf(); }
  void OnDisable() override { joystick_ = false; }
  void Fields(FieldList& f) override;

 private:
  struct Page {
    std::string text, picName;
  };
  void AddPage(const std::string& text, const std::string& picName);
  void RefreshPointGrid();
  void UpdatePages();
  void Turn(int32 by);
  void OnClickLastPage() { Turn(-1); }
  void OnClickNextPage() { Turn(1); }
  void OnClickToPage(Handle<SceneObject> btn);
  void OnClickedClose();
  void OnHide();
  void OnShow();

  int32 curHelperDialogId = 0;  // 0 for a plain text
  std::vector<Page> pageList;
  int32 select_page_index = 0;
  std::vector<Handle<Sprite>> pointList;
  Held<HoldJoystick> joystick_;  // whatever lies behind: a gamepad's buttons are for it
};
