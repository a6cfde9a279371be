/*
 * Declares a city pop-up that waits for one message with the duel rewards and keeps its payload
 * and picture loader while it shows them.
 */
#pragma once
#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "features/city/MainCityPushPop.h"

class Label;
class LoadImageController;
class Sprite;
class TextureWidget;

// Announces what duels bring, as the server tells.
class PVPRewardPushPop final : public MainCityPushPop {
 public:
  void AddListener();

  Handle<TextureWidget> backBG;
  Handle<Label> backTitle, endTime;
  std::vector<Handle<Sprite>> rewardPic;
  Shared<Proto::CS::GetPvpPopWindowsRewardRes> popupPvpWindows;

  void Awake() override {}  // nothing on it is pressed
  void Fields(FieldList& f) override;

 private:
  // Called by OnRewards itself, so AddListener has to be called again before another message is
  // heard.
  void RemoveListener();
  void OnRewards(const Message<UIMsg>& message);
  Shared<LoadImageController> picture_;
};
