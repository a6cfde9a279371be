#pragma once
#include "features/activities/events/EventPage.h"

class Label;
class Sprite;

// Questions that are answered on a web page.
class EventPageSurvey final : public EventPage {
 public:
  std::string GetEventTitle() override;
  bool isEventEnable() override;
  void Awake() override;
  void OnEnable() override;
  void Fields(FieldList& f) override;
  static std::string AddressOf(const std::string& page, int64 role, int32 survey);  // signed
  static std::string TitlePicture(const std::string& title);                        // by the number at its end: III

  Handle<SceneObject> btnStartSurvey;
  Handle<Sprite> spSurveyTitle;
  Handle<Label> lbSubTitle, lbBtnLabel;
  Handle<TextureWidget> bg;
  Handle<Texture> pcTexture;

 private:
  void onClickSurvey();
  Routine WaitForRewardInfo();
};
