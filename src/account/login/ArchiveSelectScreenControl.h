/*
 * Holds the widgets of the archive screen and ties each to its name in the layout through Fields;
 * ArchiveSelectScreen does the work with them. The class for a single place also draws its own
 * state, from flags that the screen works out. A new widget needs both a member and an entry in
 * Fields.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/chapters/modes/DifficultyModeItem.h"
#include "ui/UIControlBase.h"
#include "ui/tips/SystemHelperDialog.h"
#include "ui/widgets/DragObject.h"

// A place for a role.
class ArchiveButtonItem final : public Component {
 public:
  // The screen compares btnSelect with the clicked object to find out which place was meant.
  Handle<SceneObject> btnSelect, btnDelete;
  Handle<Sprite> spBtnIcon, spBtnBg;
  Handle<Label> lbBtnName;

  // actived marks the role the server names as active, selected the place chosen on this screen;
  // after a click they can differ.
  void UpdateState(size_t archivePos, bool haveArchive, bool actived, bool selected, bool canDelete);
  void Fields(FieldList& f) override {
    f("btnSelect", btnSelect)("btnDelete", btnDelete)("spBtnIcon", spBtnIcon)("spBtnBg", spBtnBg);
    f("lbBtnName", lbBtnName);
  }
};

class ArchiveSelectScreenControl final : public UIControlBase {
 public:
  // The index is the place and has to match archive_pos of the roles, so the order in the layout
  // matters.
  std::vector<Handle<ArchiveButtonItem>> archiveButtons;
  // Everything below goModelPoint is destroyed when the figure changes, so nothing lasting belongs
  // there.
  Handle<SceneObject> btnBack, goModelPoint;
  Handle<Sprite2D> sp2dDrawing;
  Handle<DragObject> dragPanel;

  // Deleting
  Handle<SceneObject> goDleteTips, btnDeleteSure, btnDeleteCancel;
  Handle<Label> lbDeleteTetle, lbDeleteConfim, lbDeleteDesc, lbBtnDeleteSure, lbBtnDeleteCancel;

  // The chosen role
  Handle<SceneObject> goSlectRole, btnStart;
  // Written anew by ShowRole for each chosen role, whereas the captions after them are set by
  // InitLanguage.
  Handle<Label> lbRoleName, lbRoleLevel, lbInstanceLevel, lbDifficultyMode, lbArchiveId;
  Handle<Label> lbCurrentProcess, lbCurrentDifficulty, lbCurrentArchiveId, lbBtnEnter;

  // A new one
  Handle<SceneObject> goCreateRole, btnCreateSure, btnCreateCancel;
  // The index is converted to DifficultyType, so the buttons have to stand in the order of its
  // values.
  std::vector<Handle<DifficultyModeItem>> difficultyButtons;
  // Opened by a click on a difficulty, and hidden through its rootGo on cancel or once the role is
  // created.
  Handle<SystemHelperDialog> difficultyTips;
  Handle<Label> lbDifficultyTitel, lbCreateTitle, lbBtnCreateSure, lbBtnCreateCancel;

  void Fields(FieldList& f) override {
    // The base class binds its own fields, which would stay unbound without this call.
    UIControlBase::Fields(f);
    f("archiveButtons", archiveButtons, 4)("btnBack", btnBack)("goModelPoint", goModelPoint);
    f("sp2dDrawing", sp2dDrawing)("dragPanel", dragPanel);
    f("goDleteTips", goDleteTips)("btnDeleteSure", btnDeleteSure)("btnDeleteCancel", btnDeleteCancel);
    f("lbDeleteTetle", lbDeleteTetle)("lbDeleteConfim", lbDeleteConfim)("lbDeleteDesc", lbDeleteDesc);
    f("lbBtnDeleteSure", lbBtnDeleteSure)("lbBtnDeleteCancel", lbBtnDeleteCancel);
    f("goSlectRole", goSlectRole)("btnStart", btnStart)("lbRoleName", lbRoleName)("lbRoleLevel", lbRoleLevel);
    f("lbInstanceLevel", lbInstanceLevel)("lbDifficultyMode", lbDifficultyMode)("lbArchiveId", lbArchiveId);
    f("lbCurrentProcess", lbCurrentProcess)("lbCurrentDifficulty", lbCurrentDifficulty);
    f("lbCurrentArchiveId", lbCurrentArchiveId)("lbBtnEnter", lbBtnEnter);
    f("goCreateRole", goCreateRole)("btnCreateSure", btnCreateSure)("btnCreateCancel", btnCreateCancel);
    f("difficultyButtons", difficultyButtons, 4)("difficultyTips", difficultyTips);
    f("lbDifficultyTitel", lbDifficultyTitel)("lbCreateTitle", lbCreateTitle)("lbBtnCreateSure", lbBtnCreateSure);
    f("lbBtnCreateCancel", lbBtnCreateCancel);
  }
};
