#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Label;
class LoadImageController;
class Panel;
class SinglePopActivity;
class Texture2D;
class TextureWidget;

// The page of an announced event: a large picture, its time, the way there, and some show a soul core.
class PopActivityPage final : public Component {
 public:
  using Activity = Shared<SinglePopActivity>;
  Handle<TextureWidget> pageImage, txUp;
  Handle<Label> resTimeLabel, goBtnLabel;
  Handle<SceneObject> goBtn, spineParent;
  Handle<Panel> panel;  // the soul core stands right below it

  void UpdateCurrentShowActivity(const Activity& activity);
  void LoadPage(const Activity& activity);  // its large picture, ahead of time
  void LoadImage(const std::string& address, Action<Handle<Texture2D>> then);
  void Fields(FieldList& f) override;

 private:
  void ShowSpine(const Activity& activity);
  void ShowUpperImage(const Activity& activity);
  void OnSpineLoad(const Activity& activity, Handle<SceneObject> copyFrom);
  bool IsShown(const Activity& activity) const { return activity == shown_; }

  Activity shown_;
  std::vector<Shared<LoadImageController>> loaders_;
};
