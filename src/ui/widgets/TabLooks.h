#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "ui/UIControlBase.h"

class Label;
class Sprite;
class Toggle;
class Widget;

// A short text, a character a label: laid out by hand for each length.
class ArcText final : public Component {
 public:
  struct ArcTextPosCtrl {
    int32 count = 0;  // the length that it is for
    std::vector<Handle<Label>> lbArr;
    void Fields(FieldList& f) { f("count", count)("lbArr", lbArr); }
  };
  std::vector<ArcTextPosCtrl> poslist;
  void SetText(const std::string& str);
  void Fields(FieldList& f) override { f("poslist", poslist, Optional); }
};

// Makes room in a list of tabs when a group of sub-tabs opens.
class SubTabList final : public Component {
 public:
  std::vector<Handle<SceneObject>> subTabList;
  Handle<SceneObject> subbtnBottomLine, bottomBanjiao, innerLine;
  Handle<Widget> bg;
  void SetLocalPos(float offset, int32 num);
  void SetInnerLineLocalPos(Handle<SceneObject> line, float offset, int32 num);
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  Vector3 linePlace_, cornerPlace_, innerPlace_;
  int32 height_ = 0;
};

class UIFunctionIconControl final : public UIControlBase {
 public:
  Handle<Sprite> sp_funcIcon;
  Handle<Button> btn_func;
  void Fields(FieldList& f) override;
};

// A button with a picture, as over the heads in the city.
class UIFunctionIcon final : public Component {
 public:
  void SetCallBackAction(Action<> action) { callBack_ = std::move(action); }
  void SetFuncIcon(const std::string& name);
  void Start() override;
  void OnDestroy() override;

 private:
  void OnFunctionIconClick(Handle<SceneObject> button);
  Action<> callBack_;
};

// Widens a background to the whole display where screens keep to its safe area.
class SetSpecialBgScale final : public Component {
 public:
  void Awake() override;
};
