#pragma once
#include <memory>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"

class Camera;
class DragObject;
class FameHallScreenControl;
class Label;
class Show3DRoleModel;
class Sprite;
class TextureWidget;

// One of the best of a season.
class FameRoleInfoItem final : public Component {
 public:
  Handle<SceneObject> goRoleRoot, goEmptyRoot, btnThumbsUp, goThumbsUp, goThumbsUpDown, goRoleParent;
  Handle<Sprite> spHeadframes, spLvFrame, spHeadshot, spCamp, spTitleBg;
  Handle<Label> lbLevel, lbPlayerName, lbScore, lbTitle, lbThumbsUpNum;
  Handle<Camera> camera3D;
  Handle<TextureWidget> txture3d;
  Handle<DragObject> dragObject;

  void SetRoleInfo(const Proto::CS::FameHallRoleInfo* roleInfo);  // null: nobody
  void Relase3DModel();
  void Fields(FieldList& f) override;

 private:
  void OnClickSendThumbsUp();
  void OnClickShowRoleInfo();
  void HandleCompleteThumbsUp(const Message<UIMsg>& message);
  static void ShowRewardTips(const Proto::CS::ThumbsUpRes& reply);
  Shared<Proto::CS::FameHallRoleInfo> roleData;
  std::unique_ptr<Show3DRoleModel> show3DRoleModel;
};

// The best of a team battle's season. Each can be applauded once, which brings a little something.
class FameHallScreen final : public Screen<FameHallScreenControl> {
 public:
  // Whoever opens it waits hidden below, with or without the title bar.
  static void SetPreviewScreen(Handle<SceneObject> panelRoot, bool titleShow);
  void OnLoadSuccess() override;

 private:
  void UpdateFameRoleInfoList();
  void OnClickClose();
  static void OpenLastScreen();
  static inline Handle<SceneObject> previewPanel;
  static inline bool titleBarShow = false;
};
