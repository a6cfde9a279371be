#pragma once
#include "features/activities/events/EventPage.h"
#include "lang/NamedEnum.h"

class Label;
class Sprite;

// Leads to a group of players outside of the game. The first visit brings a reward.
class EventPageCommunity final : public EventPage {
 public:
  NAMED_ENUM(CommunityType, QQ, FaceBook);

  bool isEventEnable() override;
  void UpdateRewardIcons_AddInsert(int32 index) override;
  void HandleRewardGot(const Message<UIMsg>& message) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override { RemoveListener(); }
  void Fields(FieldList& f) override;

  CommunityType communityType{};
  Handle<SceneObject> btnJoinCommunity, rewardTray;
  Handle<Label> lbSubTitle, lbRewardDes, lbBtnLabel;
  Handle<Sprite> spTitleText;
  Handle<TextureWidget> bg;
  Handle<Texture> pcTexture;

 private:
  void onClickFollow();
  void Mark(Handle<SceneObject> mark, size_t index, Vector3 position);
  void ShowRewards();
  Routine WaitForRewardInfo();
  bool isTicked_ = false;  // the reward has been got
};
