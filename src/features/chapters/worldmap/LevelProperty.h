#pragma once
#include <string>

#include "Forward.h"
#include "engine/ui/Widgets.h"

// A level in a list: one of a chapter, or of the day.
class LevelProperty final : public Component {
 public:
  using Clicked = Action<Ptr<Data::Instance>, Handle<LevelProperty>>;

  Handle<Sprite> selectPic, unSelectPic;
  Handle<Sprite> compontPic, taskPic;  // it has been passed; it is open and hasn't
  Handle<Sprite> spLevelType;
  Handle<Button> intoBtn;
  Handle<Label> lbLevelName, lbLevelDiff;
  Handle<SceneObject> lockPic, unlockPic;
  Handle<Label> lockDesc;  // why
  Handle<Grid> dropGrid;
  bool openEX = false;  // it stands out while it is selected
  Handle<Sprite> exPic;
  Handle<SceneObject> exEff;

  Ptr<Data::Instance> InstData;
  std::string lockReasons;  // a line for each; the first weighs most
  bool Complont() const { return isComplont; }
  bool UnLocked() const { return isUnLock; }
  bool Select() const { return isSelect; }

  void Init(Ptr<Data::Instance> row, Clicked clicked);  // of the day
  void InitExtraLevel(Ptr<Data::Instance> row);         // of a chapter; its clicks are bound by the list
  void RefreshSelect();                                 // whether it is the one to be entered
  void SetReward();
  void ClickLevel(Handle<SceneObject> clicked);  // nothing: it is chosen by code
  void Fields(FieldList& f) override;

 private:
  bool Begin(Ptr<Data::Instance> row);
  std::string LockReasons(bool isLowerPassed) const;
  void ShowEx();
  bool isComplont = false, isUnLock = false, isRedPoint = false, isSelect = false;
  Clicked clickCallback;
};
