// Lines, pictures, bubbles and buttons in front of the scene.
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "engine/scene/Scenes.h"
#include "lang/Text.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "story/StoryItem.h"
#include "story/movie/MFE_Base.h"

using enum StoryItemSetType;

namespace {

// Items take their settings as words, so numbers pass through text with six decimals: 1.5 becomes
// "1.500000".
std::string Text(float number) { return std::to_string(number); }
std::vector<std::string> Texts(Vector3 v) { return {Text(v.x), Text(v.y), Text(v.z)}; }
std::vector<std::string> Texts(Vector2 v) { return {Text(v.x), Text(v.y)}; }

// Gives the callback a copy of the prefab, placed under the UI layer. Without a level logic
// interface, or when the asset is no SceneObject, the callback is not called, so callers must not
// count on it.
void LoadPicture(const std::string& path, Action<Handle<SceneObject>> loaded) {
  constexpr int32 kTemplate = -1;
  auto game = Game();
  if (!game) return;
  game->LoadResource(kTemplate, path, [path, loaded](Handle<Object> asset) {
    auto model = asset.As<SceneObject>();
    if (!model) return XoqGameComplexUtil::LogError("--Error: " + path);
    loaded(model->Copy(Scenes::Find("GameUIRoot/Layout 4")));
  });
}

// ---- New ones

// Shows an item of its own kind. One of that name that is there already is used again.
class DisplayItem : public MFE_Base {
 public:
  std::string itemName, prefabName;
  bool IsDisplay = false;
  float existTime = 0;  // s; 0: until something else changes it

  // An item that is already registered goes straight to SetUp, and prefabName isn't used;
  // otherwise SetUp waits for the prefab. In both cases existTime counts from this call, not from
  // the moment the prefab has loaded.
  void ExcuteEvent() override {
    isWanted_ = true;
    if (XoqStoryMovie::GetStoryItem(itemName))
      SetUp();
    else
      LoadPicture("Prefab/UI/$StoryDialog/" + prefabName + ".prefab", [self = Handle(this)](Handle<SceneObject> item) {
        if (!self || !self->isWanted_) return Destroy(item);  // the film has ended meanwhile
        // Comes before SetUp, whose settings find the item by its name.
        XoqStoryMovie::AddStoryItem(self->itemName, item);
        self->SetUp();
      });
    if (existTime > 0) After(existTime, On<&DisplayItem::Close>(this));
  }
  // Clearing isWanted_ makes a prefab that is still loading be thrown away when it arrives. The
  // item itself is hidden, not removed, so a later event can use it again.
  void TSReset() override {
    isWanted_ = false;
    Stop();
    XoqStoryMovie::SetStoryItemVisible(itemName, false);
  }
  void Finish() override {
    MFE_Base::Finish();
    TSReset();
  }
  void OnDestroy() override {  // the level is left amid the film
    // An event that has not happened, or has finished, must not hide an item that another event
    // may be showing under the same name.
    if (isWanted_) TSReset();
  }
  void Fields(FieldList& f) override { f("prefabName", prefabName)("IsDisplay", IsDisplay)("existTime", existTime); }

 protected:
  virtual void SetUp() = 0;
  // Asks for an empty sprite and leaves the item registered; dialogues override this to empty
  // their text instead.
  virtual void Close() { Set(PICTURE_SPRITE, {""}); }
  void Set(StoryItemSetType type, const std::vector<std::string>& words) const {
    XoqStoryMovie::SetItem(itemName, type, words);
  }

 private:
  bool isWanted_ = false;
};

class MFE_DisplayDialog final : public DisplayItem {
 public:
  std::string defaultDialog;  // the line, out of the language table
  Vector3 dialogPos;
  int32 textSize = 0;
  void Fields(FieldList& f) override {
    DisplayItem::Fields(f);
    // Each kind reads itemName from an attribute of its own, here dialogName, so the base class
    // can't list it.
    f("dialogName", itemName)("defaultDialog", defaultDialog)("dialogPos", dialogPos)("textSize", textSize);
  }

 private:
  void SetUp() override {
    Set(DIALOG_TEXT, {defaultDialog});
    Set(DIALOG_POS, Texts(dialogPos));
    Set(DIALOG_SIZE, {std::to_string(textSize)});
    // With IsDisplay false the item is prepared but kept hidden.
    XoqStoryMovie::SetStoryItemVisible(itemName, IsDisplay);
  }
  void Close() override { Set(DIALOG_TEXT, {""}); }
};

class MFE_DisplayPicture final : public DisplayItem {
 public:
  std::string atlasName, spriteName;
  Vector3 spritePos;
  Vector2 spriteSize;
  void Fields(FieldList& f) override {
    DisplayItem::Fields(f);
    f("pictureName", itemName)("atlasName", atlasName)("spriteName", spriteName);
    f("spritePos", spritePos)("spriteSize", spriteSize);
  }

 private:
  void SetUp() override {
    Set(PICTURE_SPRITE, {atlasName, spriteName});
    Set(PICTURE_POS, Texts(spritePos));
    Set(PICTURE_SIZE, Texts(spriteSize));
    XoqStoryMovie::SetStoryItemVisible(itemName, IsDisplay);
  }
};

class MFE_DisplayBubble final : public DisplayItem {
 public:
  std::string actorName;   // the path of who speaks
  std::string dialogName;  // how the text in it is called from now on
  Vector3 bubblePos;       // from there
  Vector2 spriteSize;
  int32 textSize = 0;
  void Fields(FieldList& f) override {
    DisplayItem::Fields(f);
    f("pictureName", itemName)("actorName", actorName)("dialogName", dialogName)("bubblePos", bubblePos);
    f("spriteSize", spriteSize)("textSize", textSize);
  }

 private:
  void SetUp() override {
    auto speaker = Scenes::Find(actorName);
    // SetUp runs only once the item is registered, so the result of GetStoryItem is used without a
    // test; the speaker and the bubble component are tested below.
    auto bubble = XoqStoryMovie::GetStoryItem(itemName)->Get<BubbleCtrl>();
    if (!speaker || !bubble) return;
    bubble->Init(speaker, bubblePos);
    // Makes the text inside the bubble an item too. No line is set here; events that name
    // dialogName can do that.
    XoqStoryMovie::AddStoryItem(dialogName, bubble->dialoeItem);
    Set(PICTURE_SIZE, Texts(spriteSize));
    XoqStoryMovie::SetItem(dialogName, DIALOG_SIZE, {std::to_string(textSize)});
    XoqStoryMovie::SetStoryItemVisible(itemName, IsDisplay);
  }
};

// A page of its own, gone after its time.
class MFE_DisplayComic final : public MFE_Base {
 public:
  std::string comicName;
  float duration = 0;

  void ExcuteEvent() override {
    LoadPicture("Prefab/UI/comic/" + comicName + ".prefab", [self = Handle(this)](Handle<SceneObject> page) {
      if (!self) return Destroy(page);
      self->page_ = page;
      // The time starts when the page has loaded, unlike existTime in DisplayItem, which starts
      // with the event.
      Destroy(page, self->duration);
    });
  }
  void TSReset() override { Remove(); }
  void Jump() override {
    MFE_Base::Jump();
    Remove();
  }
  void Finish() override { Jump(); }
  void OnDestroy() override { Remove(); }
  void Fields(FieldList& f) override { f("comicName", comicName)("duration", duration); }

 private:
  void Remove() {
    // The timed Destroy may have come first, or no page was loaded at all.
    if (page_) Destroy(page_);
  }
  Handle<SceneObject> page_;
};

// ---- Changes to those that are there

std::vector<std::string> ReadParams(const XmlNode& element) {
  std::vector<std::string> words;
  // The order of the elements is kept, because the words are later told apart by their position.
  for (auto& param : element.Child("storyParams").Children("param")) words.push_back(param.Text());
  return words;
}

// At once, or little by little. After its time the item is again as it was.
class SetStoryItem : public MFE_Base {
 public:
  std::string itemName;
  StoryItemSetType sisType = None;
  std::vector<std::string> storyParams;
  float duration = 0, existTime = 0;

  void LoadFrameEvent(const XmlNode& element) override {
    MFE_Base::LoadFrameEvent(element);
    storyParams = ReadParams(element);
  }
  void ExcuteEvent() override {
    if (sisType == None) return;
    // Relies on the order of StoryItemSetType: the values that a subclass handles must lie
    // together between first_ and last_.
    if (sisType < first_ || sisType > last_)
      return XoqGameComplexUtil::LogError("this event doesn't change " + NameOf(sisType));
    auto object = XoqStoryMovie::GetStoryItem(itemName);
    auto item = object ? object->Get<StoryItem>() : nullptr;
    // Read before anything changes, since it is both the start of the blend and the state to go
    // back to. It is empty when there is no item.
    const auto before = item ? item->GetItemParam(sisType) : std::vector<float>();
    if (duration <= 0)
      Set(storyParams);
    else if (item)
      Change(item, before);
    // Counts from the event, not from the end of the change: with duration 1 and existTime 3 the
    // new state stands for 2 s.
    if (existTime > 0)
      After(existTime, [this, item, before] {
        // When there are no numbers to go back to, the setting is emptied instead, and a shake
        // gets 0.
        if (!before.empty() && item)
          item->SetItemParam(sisType, before);
        else
          Set({sisType == DIALOG_SHAKE ? "0" : ""});
      });
  }
  void Jump() override {
    MFE_Base::Jump();
    // Drops only the return to the old state; a change under way runs on to its end in Update.
    StopWaiting();
  }
  void Finish() override { Jump(); }
  void Fields(FieldList& f) override { f("sisType", sisType)("duration", duration)("existTime", existTime); }

 protected:
  SetStoryItem(StoryItemSetType first, StoryItemSetType last) : first_(first), last_(last) {}

 private:
  void Set(const std::vector<std::string>& words) const { XoqStoryMovie::SetItem(itemName, sisType, words); }

  void Change(Handle<StoryItem> item, const std::vector<float>& before) {
    if (storyParams.empty()) return;
    if (sisType == DIALOG_TEXT) {
      const auto game = Game();
      const auto text = game ? game->GetLanguage(storyParams[0]) : storyParams[0];
      return Over(duration, [this, text](float share) {
        // Rounding up shows the first unit from the start: of 10 units, a share of 0.25 gives 2.5
        // and so 3, and a share of 1 gives all 10.
        const float count = std::ceil(share * static_cast<float>(Units(text)));
        Set({FirstUnits(text, static_cast<size_t>(count))});
      });
    }
    if (sisType == DIALOG_SHAKE || sisType == PICTURE_SPRITE)
      return Over(duration, [this](float share) {
        // There is nothing between two such values, so the switch comes when the time is up. The
        // exact comparison works because Update passes 1 itself as the last share.
        if (share == 1) Set(storyParams);
      });
    // Depths are not blended; they change only without a duration.
    if (sisType == DIALOG_DEPTH || sisType == PICTURE_DEPTH) return;
    const bool isColor = sisType == DIALOG_COLOR || sisType == PICTURE_COLOR;
    std::vector<float> after;
    // Files give colours from 0 to 255 while the blend works from 0 to 1, so 51 becomes 0.2. Other
    // numbers pass unchanged.
    for (auto& word : storyParams) after.push_back(Ex::ParseFloat(word) / (isColor ? 255 : 1));
    // A colour of three numbers gets 1 as its fourth: 255, 0, 0 becomes 1, 0, 0, 1.
    if (isColor) after.resize(4, 1);
    // The loop below runs over the old numbers and reads the new ones at the same index, so too
    // few new ones would be read past their end. Surplus ones are ignored.
    if (after.size() < before.size()) return;
    Over(duration, [this, item, before, after](float share) {
      auto now = before;
      for (size_t i = 0; i < now.size(); i++) now[i] = Maths::Lerp(before[i], after[i], share);
      if (item) item->SetItemParam(sisType, now);
    });
  }
  StoryItemSetType first_, last_;
};

class MFE_SetDialogText final : public SetStoryItem {
 public:
  MFE_SetDialogText() : SetStoryItem(DIALOG_TEXT, DIALOG_DEPTH) {}
  void Fields(FieldList& f) override {
    SetStoryItem::Fields(f);
    f("dialogName", itemName);
  }
};
class MFE_SetPictureSprite final : public SetStoryItem {
 public:
  MFE_SetPictureSprite() : SetStoryItem(PICTURE_SPRITE, PICTURE_DEPTH) {}
  void Fields(FieldList& f) override {
    SetStoryItem::Fields(f);
    f("pictureName", itemName);
  }
};

class MFE_SetButton final : public MFE_Base {
 public:
  std::string buttonName;
  float existTime = 0;
  std::vector<EventPair> setEvents;

  void LoadFrameEvent(const XmlNode& element) override {
    MFE_Base::LoadFrameEvent(element);
    // Unlike ReadParams, this takes the attributes of each param, not its text.
    for (auto& param : element.Child("storyParams").Children("param"))
      setEvents.push_back(
          {Ex::Convert<XoqMovieEventType>(param.Attribute("EventType")), param.Attribute("AssistStr", "")});
  }
  void ExcuteEvent() override {
    auto item = XoqStoryMovie::GetStoryItem(buttonName);
    // The button must be registered by now; a missing one is passed over.
    if (auto button = item ? item->Get<StoryButtonItem>() : nullptr) button->SetMessage(Movie(), setEvents);
    if (existTime > 0) After(existTime, On<&MFE_SetButton::Close>(this));
  }
  void Jump() override {
    MFE_Base::Jump();
    // The timed Close is dropped, so after a jump the button keeps its events until Finish closes
    // it.
    StopWaiting();
  }
  void Finish() override {
    Jump();
    Close();
  }
  void Fields(FieldList& f) override { f("buttonName", buttonName)("existTime", existTime); }

 private:
  void Close() { XoqStoryMovie::SetItem(buttonName, None, {}); }
};

constexpr FrameEventClass kRows[] = {
    {"XoqGame.complex.MFE_DisplayDialog", ComponentType::Of<MFE_DisplayDialog>},
    {"XoqGame.complex.MFE_DisplayPicture", ComponentType::Of<MFE_DisplayPicture>},
    {"XoqGame.complex.MFE_DisplayBubble", ComponentType::Of<MFE_DisplayBubble>},
    {"XoqGame.complex.MFE_DisplayComic", ComponentType::Of<MFE_DisplayComic>},
    {"XoqGame.complex.MFE_SetDialogText", ComponentType::Of<MFE_SetDialogText>},
    {"XoqGame.complex.MFE_SetPictureSprite", ComponentType::Of<MFE_SetPictureSprite>},
    {"XoqGame.complex.MFE_SetButton", ComponentType::Of<MFE_SetButton>},
};

}  // namespace

std::span<const FrameEventClass> ItemEvents() { return kRows; }
