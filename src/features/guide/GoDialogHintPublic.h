#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Label;
class Sprite;
class Widget;
enum class InputEventId : int32;

// The hint box of the tutorial of fighting: who speaks, some pages, and a frame around what they are about.
class GoDialogHintPublic final : public Component {
 public:
  void Awake() override;
  void Show(Ptr<Data::FightGuide> row, Action<> endActionCallBack, Action<> startActionCallBack);
  void ClickNextBtn(Handle<SceneObject> button);
  void Close();  // runs the end action
  void SetWinKeyTip(InputEventId inputEventId);

  Handle<Sprite> icon, selectKuang, iconKey;  // the speaker's head, the frame, the picture of a key
  Handle<Label> lbName, lbDesc;
  Handle<SceneObject> nextBtn;
  bool isAdvice = false;  // which closes by itself; otherwise its lesson closes it
  void Fields(FieldList& f) override;

 private:
  void ShowPage();  // its keys are those of the device in hand
  void Frame(const Data::FightGuide& row);
  std::vector<std::string> descs;  // keys of the pages
  size_t indexDesc = 0;
  Action<> endActionCallBack;
  int32 shown_ = 0;  // how often
};

// A box for two speakers.
class GoDialog_demohint_1 final : public Component {
 public:
  Handle<SceneObject> Icon_letf, Icon_right;
  Handle<SceneObject> LbDialog_letf, LbDialog_right;        // for touch devices
  Handle<SceneObject> LbDialog_pc_left, LbDialog_pc_light;  // for others
  void Awake() override { Set(); }
  void Set();
  void Fields(FieldList& f) override;
};
