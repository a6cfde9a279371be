#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class AreaPizzaScreenControl;

// The areas of the city on a round map: which are open, what opens next, and their gifts.
class AreaPizzaScreen final : public Screen<AreaPizzaScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void Update() override;

 private:
  void OnClickActive(Handle<SceneObject>);
  void OnClickGift(Handle<SceneObject>);
  void OnClickFinalChest(Handle<SceneObject>);
  void OnTimelineStart();
  void OnTimelineEnd();
  void refreshBtnState(const Proto::Com::AreaInfo& info);
  void refreshAreaState(const Proto::Com::AreaInfo& info);
  void refreshAreaGiftState(const Proto::Com::AreaInfo& info);
  void refreshFinalGift(bool isGet);
  bool isAllAreaOpen = false;
};
