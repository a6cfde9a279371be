#pragma once
#include "engine/scene/SceneObject.h"

class AnnouncementPanel;
class CustomerServerPanel;
class Grid;
class PositionTween;
class RedeemCodePanel;

// A column beside the settings that can be folded: notices, service, gift codes, and out of the game.
class SystemSettingV2RightButtons final : public Component {
 public:
  Handle<PositionTween> pullAnimation;
  Handle<Grid> rightButtonGrid;
  Handle<AnnouncementPanel> announcementPrefab;
  Handle<CustomerServerPanel> customerPrefab;
  Handle<RedeemCodePanel> redeemPrefab;
  Handle<SceneObject> centerPoint;  // of what they open
  Handle<SceneObject> btnPull, btnRedeemCode, btnContact, btnUser, btnAnnouncement, btnLogout, btnUserPolicy,
      btnPrivacyPolicy;
  int32 hideAfterBtnAmount = 1;  // so many buttons stay when it is folded

  void OpenSidePanel(int32 id);  // as if clicked: 0 log out, 1 notices, 2 user centre, 3 service, 4 gift codes
  void SetUIDepth(int32 depth) { uiDepth = depth; }

  void Awake() override;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void onClickPull();
  void onClickRedeemCode();
  void onClickContact();
  void onClickUser();
  void onClickAnnouncement();
  void ShowNotices();
  void BottonDisplayCheck();
  void InitPosition();

  bool foldMenu = true;  // the next pull shows all
  int32 uiDepth = 420;
  Handle<SceneObject> announcement, curtomerServer, redeemCode;
};
