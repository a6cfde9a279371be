#pragma once
#include "Forward.h"
#include "features/city/MainCityPushPop.h"

class Grid;
class Label;
class PopActivityPage;
class SinglePopActivity;
class TextureWidget;
class Toggle;

class PopSingleBtn final : public Component {
 public:
  int32 index = 0;
  Handle<TextureWidget> tagBg;
  Handle<Label> activeLb, deactiveLb;  // the same words, chosen or not
  void Fields(FieldList& f) override { f("tagBg", tagBg)("activeLb", activeLb)("deactiveLb", deactiveLb); }
};

// Announces events when the player first comes to the city: a tab for each.
class ActivityPushPop final : public MainCityPushPop {
 public:
  static inline bool havePop = false;  // the city has offered something in this run

  Handle<SceneObject> BG, backBG, btnCloseMask;
  Handle<Grid> gridBtn;
  Handle<PopSingleBtn> pageBtnTemplate;
  Handle<PopActivityPage> page;

  void Awake() override;
  bool PopupAvailable() override;
  void onClickGo() override;  // the picture is as good as the button
  // Is it to be shown (again) on this device? It counts as shown when the answer is yes.
  static bool EventFrequence(const Proto::CS::PopEventInfo& event);
  void Fields(FieldList& f) override;

 private:
  void Init(bool isTold);
  Routine InstantiateTab();
  void AddTab(int32 index);
  void ShowSelectTexture(Handle<SceneObject> tab);

  std::vector<Shared<SinglePopActivity>> popActivityList;
  Shared<SinglePopActivity> current_;
  std::vector<Handle<Toggle>> btnToggle;
  bool hasHeldBack_ = false;  // not all of them are to be shown
};
