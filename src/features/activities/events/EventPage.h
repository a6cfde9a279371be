#pragma once
#include <string>
#include <vector>

#include "core/UIMsg.h"
#include "engine/scene/Component.h"
#include "features/activities/events/ActivityEventSID.h"

class DropItemInfo;
class EventScreen;
class Grid;
class Texture;
class TextureWidget;
class Widget;
template <class T>
struct Message;

// A page of the event screen. Whether it is offered is asked of its template, before there is any page.
class EventPage : public Component {
 public:
  std::string eventTitle;  // unless the language table has one
  ActivityEventSID eventSID{};
  bool OffceFix = false;  // it stands a bit aside
  std::vector<Handle<Widget>> widgetAnchors;
  Handle<SceneObject> rewardTemplate, itemInfoParent, rewardGot;
  Handle<Grid> rewardGrid;
  Handle<EventScreen> eventScreen;

  virtual std::string GetEventTitle();
  virtual void EventInitialize() {}  // once, while it is still to be seen
  virtual bool isEventEnable() { return true; }
  virtual bool isEventHasRedPoint();
  virtual void UpdateRewardIcons_AddInsert(int32 index) {}  // there is a new icon
  virtual void AddListener();                               // for its rewards
  virtual void RemoveListener();
  virtual void HandleRewardGot(const Message<UIMsg>& message) {}

  ActivityEventSID GetEventSID() const { return eventSID; }
  void SetRelateEventScreen(Handle<EventScreen> es);
  void Fields(FieldList& f) override;

 protected:
  void UpdateRewardIcons(const std::vector<int32>& rewards);  // item id, count, item id, count, ...
  // The background covers the display, whatever its shape, and so much more at both sides.
  void SpreadBackground(Handle<TextureWidget> bg, Handle<Texture> pcTexture, float ratio, int32 margin = 0);
  void SetRedPoint(bool on);  // of its entry in the menu
  std::vector<Handle<DropItemInfo>> rewardList;
};
