#pragma once
#include "Forward.h"
#include "features/activities/events/EventPage.h"

class ItemShowCompent;
class Label;
class Sprite;

// Rewards for the first logins of a new player. The last one brings a soul core.
class EventPageNewPlayerLogin final : public EventPage {
 public:
  static inline Shared<Proto::CS::ResActivityLoginNewPlayerInfo> info;  // as the server has told it last

  bool isEventEnable() override;
  void EventInitialize() override;
  void Fields(FieldList& f) override;

  Handle<SceneObject> btnGetAll, btnAlreadyGet;
  Handle<Sprite> spProgress;
  std::vector<Handle<ItemShowCompent>> rewardItemList;  // a cell for each day
  std::vector<Handle<Label>> lbDayList;
  Handle<SceneObject> spineParent;
  Handle<Sprite> spQuality, spType;
  Handle<Label> lbType, lbSoulCoreName, lbSoulCoreEngName, lbSoulCoreFirstName;
  Handle<TextureWidget> bg;
  Handle<Texture> pcTexture;

 private:
  void Init();
  void ShowDays();  // also when midnight brings another
  void UpdateRewardItemList();
  void InitItem(int32 day, int32 itemId, int32 itemCount);
  void AddGlitter(Handle<ItemShowCompent> cell);
  void UpdateBtn();
  static bool IsRewardGet(int32 day);
  std::vector<int32> ClaimableDays() const;
  void OnClickBtnGetReward(int32 day);
  void OnClickBtnGetAll();
  void OnMsgNewPlayerLoginReward(const Message<UIMsg>& message);
  void LoadSoulCoreSpine();
  void LoadSoulCoreSpine(int32 soulCoreId);
  void SetComponentForPCVersion();
  void AllowClick() { isAbleClick = true; }
  bool isAbleClick = true;  // no claim of a single day is under way
};
