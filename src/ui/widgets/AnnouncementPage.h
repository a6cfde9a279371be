#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Label;

// A tab of a column: title, red point, and a countdown if need be.
class AnnouncementPage final : public Component {
 public:
  Handle<Label> title, lbTimeCounter;
  Handle<SceneObject> pageButton, redPoint;
  bool selectable = true;

  using ClickCallBack = Action<Handle<SceneObject>>;
  void Init(int32 id, int32 aId, const std::string& text, Color color, ClickCallBack onClick);
  void Init(int32 id, int32 aId, const std::string& text, ClickCallBack onClick);  // an empty text leaves the old one
  void InitFromPage(const AnnouncementPage& from);
  int32 PageID() const { return pageID_; }                  // its place in the column
  int32 AnnouncementID() const { return announcementID_; }  // of what it shows
  void SetTitle(const std::string& text);
  void SetColor(Color color);
  void SetOnClickCallBack(ClickCallBack onClick);  // without one, UIMsg::Event_PageSelect tells of the click
  void SetRedPoint(bool visible);
  void UpdtaeTimeCounter(int32 second);
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void onClickMsg();
  static Routine CountDown(Handle<Label> label, int32 second);
  int32 pageID_ = 0, announcementID_ = 0;
  ClickCallBack onClickCallBack_;
  Handle<RoutineRun> timeCounter_;
};
