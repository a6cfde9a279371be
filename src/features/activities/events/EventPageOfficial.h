#pragma once
#include "features/activities/events/EventPage.h"

class Label;

// Leads to the game's official account. The first visit brings a reward.
class EventPageOfficial final : public EventPage {
 public:
  bool isEventEnable() override;
  void HandleRewardGot(const Message<UIMsg>& message) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override { RemoveListener(); }
  void Fields(FieldList& f) override;

  Handle<SceneObject> btnFollowOfficial, goCn, goEn;
  Handle<Label> lbSubTitle, lbRewardDes, lbBtnLabel;
  Handle<TextureWidget> bg;
  Handle<Texture> pcTexture;

 private:
  void onClickFollow();
  void ShowReward();
};
