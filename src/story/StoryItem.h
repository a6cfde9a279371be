#pragma once
#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
#include "story/XoqStoryMovie.h"

NAMED_ENUM(StoryItemSetType, None = -1, DIALOG_TEXT, DIALOG_POS, DIALOG_ALPHA, DIALOG_COLOR, DIALOG_SIZE, DIALOG_SHAKE,
           DIALOG_DEPTH, PICTURE_SPRITE = 10, PICTURE_POS, PICTURE_ALPHA, PICTURE_COLOR, PICTURE_SIZE, PICTURE_DEPTH,
           BUTTON_MESSAGE = 20);

// Something that a story movie shows in front of the scene.
class StoryItem : public Component {
 public:
  Handle<SceneObject> itemGo;  // what of it is shown and hidden

  // What is missing or no number counts as 0; too few numbers change nothing.
  virtual void SetItem(StoryItemSetType setType, const std::vector<std::string>& words);
  // The same as numbers: x, y and z; width and height; red, green, blue and alpha; or one.
  void SetItemParam(StoryItemSetType setType, const std::vector<float>& numbers);
  std::vector<float> GetItemParam(StoryItemSetType setType) const;
  void CloseItem() { itemGo->SetActive(false); }
  void Fields(FieldList& f) override { f("itemGo", itemGo); }

 protected:
  virtual Handle<Widget> Shown() const = 0;
};

class StoryDialogItem final : public StoryItem {
 public:
  Handle<Label> lbText;

  void SetItem(StoryItemSetType setType, const std::vector<std::string>& words) override;
  void Update() override;
  void Fields(FieldList& f) override {
    StoryItem::Fields(f);
    f("lbText", lbText);
  }

 private:
  void Shake(const std::vector<std::string>& words);
  Handle<Widget> Shown() const override { return lbText; }
  Vector3 shakeTargetPos_;  // the line jumps there and to the other side
  float shakeInterval_ = 0, timer_ = 0;
};

class StoryPictureItem : public StoryItem {
 public:
  Handle<Sprite> picSprite;

  void SetItem(StoryItemSetType setType, const std::vector<std::string>& words) override;
  void Fields(FieldList& f) override {
    StoryItem::Fields(f);
    f("picSprite", picSprite);
  }

 private:
  Handle<Widget> Shown() const override { return picSprite; }
};

// A picture to press: the first click sends its events to the movie.
class StoryButtonItem final : public StoryPictureItem {
 public:
  Handle<Button> btnButton;

  void SetMessage(Handle<XoqStoryMovie> movie, std::vector<EventPair> events);
  void Start() override;
  void Fields(FieldList& f) override {
    StoryPictureItem::Fields(f);
    f("btnButton", btnButton);
  }

 private:
  void OnClick(Handle<SceneObject>);
  std::vector<EventPair> btnEvents_;
  Handle<XoqStoryMovie> curStoryMovie_;
};

// Keeps a speech bubble above somebody, until he is out of view.
class BubbleCtrl final : public Component {
 public:
  Handle<SceneObject> dialoeItem;  // the text in it

  void Init(Handle<SceneObject> target, Vector3 offset);
  void LateUpdate() override;
  void Fields(FieldList& f) override { f("dialoeItem", dialoeItem); }

 private:
  Handle<SceneObject> monster_;
  Vector3 offset_;
  bool isFollowing_ = false;
};

// The button that skips the scene.
class StoryDialogCtrl final : public Component {
 public:
  Handle<Button> BtnJump;
  void Start() override;
  void Fields(FieldList& f) override { f("BtnJump", BtnJump); }
};
