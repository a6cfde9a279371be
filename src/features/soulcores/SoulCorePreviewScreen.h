#pragma once
#include "features/soulcores/SoulCoreInfoControl.h"
#include "features/soulcores/growth/SoulCoreStage.h"
#include "ui/Screen.h"

class SoulCoreBagInfo;
struct SoulCoreInfo;

class SoulCorePreviewControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnDialog, activeDialog, lockDialog;
  Handle<SoulCoreStage> stage;
  Handle<SoulCoreInfoControl> soulCoreInfoControl;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnDialog", btnDialog)("activeDialog", activeDialog)("lockDialog", lockDialog);
    f("stage", stage)("soulCoreInfoControl", soulCoreInfoControl);
  }
};

// A soul core on its own, whether the role owns it or not. Whoever opens it gives his own panels here: they are hidden
// until it closes.
class SoulCorePreviewScreen final : public Screen<SoulCorePreviewControl> {
 public:
  static Shared<SoulCoreInfo> GetPreviwSoulCoreInfo(Ptr<Data::Soulcore> soulcore);  // as it is at a good level

  void SetLastUIScreen(bool showTitleBar, const std::vector<Handle<SceneObject>>& panels);
  void SetOnCloseCallback(Action<> closed) { closeCallback_ = std::move(closed); }
  void OpenCrdCultivate(int32 id, bool showTrial);
  Action<> afterTrial;    // opens their screens again, once the player is back in the city
  void CloseLastPanel();  // their screens, for good

  void OnLoadSuccess() override;

 private:
  void ShowLastPanels();
  void OnClickClose();
  void OnClickDialog();
  bool IsActivated() const;
  Handle<SoulCoreBagInfo> mSoulCoreBagInfo;
  std::vector<Handle<SceneObject>> lastUIPanels;
  bool isShowTitleBar = false;
  int32 SoulCoreId = 0;
  Action<> closeCallback_;
};
