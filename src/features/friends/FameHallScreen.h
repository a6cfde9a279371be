/*
 * Declares the fame hall screen and the row it fills for each ranked role. The screen passes a
 * role or null to SetRoleInfo; from then on the row handles its own clicks and the answers from
 * the bus.
 */
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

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
  void Fields(FieldList& f) override;

 private:
  void OnClickSendThumbsUp();
  void OnClickShowRoleInfo();
  void HandleCompleteThumbsUp(const Message<UIMsg>& message);
  static void ShowRewardTips(const Proto::CS::ThumbsUpRes& reply);
  // Stays empty in a row that was only ever given null.
  Shared<Proto::CS::FameHallRoleInfo> roleData;
  // The type is only declared in this header, so code that destroys a row needs its full
  // definition.
  std::unique_ptr<Show3DRoleModel> show3DRoleModel;
};

// The best of a team battle's season. Each can be applauded once, which brings a little something.
class FameHallScreen final : public Screen<FameHallScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void UpdateFameRoleInfoList();
  // Optional, so that the title can be made on loading and dropped on closing, apart from the
  // screen's own lifetime.
  std::optional<CoverTitle> title_;
};
