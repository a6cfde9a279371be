#pragma once
#include "core/UIMsg.h"
#include "features/activities/events/ActivityEventSID.h"
#include "ui/Screen.h"

class EventPage;
class EventScreenControl;

// Events, each on a page of its own. The menu at the left stands once the server has told of all that it asks for.
class EventScreen final : public Screen<EventScreenControl> {
 public:
  static inline ActivityEventSID OpenningPage = ActivityEventSID::None;  // that it opens on

  void OnLoadSuccess() override;
  void OnClose() override;
  void AddOnCloseAction(Action<> action);  // the same one counts once

  bool HasMenu() const { return control && loadSuccessDic.empty(); }
  void SelectEvent(ActivityEventSID sid);
  void SelectLeftMenu(ActivityEventSID sid);  // marks its entry; the page doesn't change
  void SelectEventIndex(int32 index);
  void SelectFirstPage();
  Handle<EventPage> GetEventPageViaSID(ActivityEventSID sid) const;  // among those that are offered
  int32 GetEventIndexViaSID(ActivityEventSID sid) const;             // -1 when it isn't
  void SetPageRedPoint(ActivityEventSID sid, bool show);
  void HideEventPage(ActivityEventSID sid);  // only its entry

 private:
  void OnAnswer(const Message<UIMsg>& message);
  void InitMenu();
  void ShowTimeLeft();  // to spin the wheel
  void AddEventPage(ActivityEventSID sid);
  std::vector<ActivityEventSID> InOrder() const;
  void MarkNewDay();
  void OnSelectPage(int32 sid) { SelectEvent(ActivityEventSID{sid}); }
  void onClickBack();
  void SetComponentForPCVersion();

  std::vector<Handle<EventPage>> activeEventList;  // as the menu has them
  int32 lastSelectEventIndex = -1;
  std::vector<Action<>> onCloseDelegate;
  Map<ActivityEventSID, bool> loadSuccessDic;  // answers that have come; empty once the menu stands
};
