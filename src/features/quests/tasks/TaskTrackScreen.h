/*
 * Declares the widgets of the small task panel and the component that refreshes them on a timer.
 * The component keeps a record and a row for the story and for a branch between refreshes, and
 * clicks work from these.
 */
#pragma once
#include "Forward.h"
#include "engine/scene/Maths.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class TaskTrackControl final : public UIControlBase {
 public:
  Handle<Label> lbQuestName, lbQuestDescribe, lbBranchName;
  Handle<Button> btnQuestGo, btnBranchGo;
  // allObj is switched on its own: it is shown if at least one of the other two is active and the
  // player is not in the guild camp.
  Handle<SceneObject> objQuest, objBranch, allObj;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbQuestName", lbQuestName)("lbQuestDescribe", lbQuestDescribe)("lbBranchName", lbBranchName);
    f("btnQuestGo", btnQuestGo)("btnBranchGo", btnBranchGo)("objQuest", objQuest)("objBranch", objBranch);
    f("allObj", allObj);
  }
};

// Beside the city: the present task of the story, and of a branch.
class TaskTrackScreen final : public Component {
 public:
  static void OpenBook(bool isBranch);
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Tracked {
    Shared<Proto::Com::PendingQuestInfo> pending;  // absent: none is being done
    Ptr<Data::Quest> row;                          // of the next one then
  };
  void Refresh();
  void RefreshStory();
  void RefreshBranch();
  void PointAtNpc(bool show);
  // Static, as it needs nothing but the pair it is given and the kind of task.
  static void Go(const Tracked& task, bool isBranch);

  Handle<TaskTrackControl> mControl;
  Tracked story_, branch_;
  Handle<SceneObject> hintCursor;
  // Kept apart from the sign, so that a sign still being loaded can be put in the right place when
  // it arrives.
  Vector3 cursorPosition;
  // The first flag stays true once the load has been asked for; the second holds the latest wish
  // to show the sign.
  bool isCursorAsked_ = false, isCursorShown_ = false;
};
