#pragma once
#include "Forward.h"
#include "features/activities/events/EventPage.h"

class Camera;
class ChestInfoItem;
class DragObject;
class Grid;
class Label;
class LotteryItem;
class RenderTexture;
class RotationTween;
class Slider;
class Sprite;
class Toggle;
struct Vector2;

// The event page of the ring: prizes stand around an axis, and a draw brings one of them to the front.
class DiceLotteryPanel final : public EventPage {
 public:
  static inline Shared<Proto::CS::ResDiceLotteryInfo> diceLotteryInfo;  // from the server's answer until it closes
  static inline Handle<DiceLotteryPanel> Instance;

  bool isEventEnable() override;
  void EventInitialize() override;
  void UpdateDrawInfo(Shared<Proto::CS::ResShopDiceLotteryDraw> res);
  void UpdateProgressReward(Shared<Proto::CS::ResShopDLProgressRewardGet> res);

  Handle<SceneObject> itemListParent;  // the ring
  Handle<SceneObject> btnLottery, btnSystemHelp, btnClosePreview;
  Handle<LotteryItem> itemTemplate;
  Handle<ChestInfoItem> progressRewardTP;
  Handle<Toggle> tgSkip;
  Handle<Label> lbDrawCount, lbTimeCounter, lbCounsumeCount, lbCountToken;
  Handle<Grid> gridProgressList;
  Handle<Slider> progressBar;
  Handle<Sprite> spConsume, spIconToken;
  Handle<RotationTween> tweenRotation;
  Handle<DragObject> dragPanel;
  Handle<TextureWidget> bg;
  Handle<Texture> pcTexture;
  Handle<Camera> view;            // sees the figures and stands among the boards,
  Handle<TextureWidget> figures;  // which lie over its picture

  std::vector<Handle<LotteryItem>> lotteryItemList;
  std::vector<Handle<ChestInfoItem>> progressItemList;

  void OnEnable() override;
  void OnDestroy() override;
  void LateUpdate() override;
  void Fields(FieldList& f) override;

 private:
  Proto::CS::TurntableStepInfo& Info() const;
  void Fill();
  void FillAgain();
  void ShowRound();
  float ShareOf(int32 draws) const;
  void OnClickLottery();
  void OnClickHelp();
  void ClosePreview();
  void OnPreview(const Message<UIMsg>& message);
  void OnPressRing(bool pressed);
  void OnDragRing(Vector2 delta);
  Routine Turn(int32 lotteryId);
  void OnLotteryFinish(int32 lotteryId);
  void OnFinish(int32 lotteryId);
  void TellPrize();

  Shared<Proto::CS::ResShopDiceLotteryDraw> drawResult;
  Handle<SceneObject> goEff, goPreview;
  Handle<RenderTexture> picture_;
  bool isRotate = false;
};
