/*
 * Turns the commands of a story movie into changes of the widgets on the screen. A command is a
 * kind and a list of words; the derived items handle text, shaking and sprites themselves and
 * leave the rest to StoryItem, which reads the words as numbers and applies them to the widget
 * from Shown. Buttons keep events until a click sends them to the movie, bubbles follow their
 * target on the screen, and the skip button only tells the level.
 */
#include "story/StoryItem.h"

#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "engine/scene/Time.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/SmallWords.h"

using enum StoryItemSetType;

// ---- What all have

void StoryItem::SetItem(StoryItemSetType setType, const std::vector<std::string>& words) {
  if (setType == None) return CloseItem();
  std::vector<float> numbers;
  // Colours of a line are written from 0 to 255 and the widget takes 0 to 1, so "255,51,0" becomes
  // 1, 0.2 and 0. A fourth word, the alpha, is divided as well.
  for (auto& word : words) numbers.push_back(Ex::ParseFloat(word) / (setType == DIALOG_COLOR ? 255 : 1));
  SetItemParam(setType, numbers);
}

void StoryItem::SetItemParam(StoryItemSetType setType, const std::vector<float>& v) {
  auto widget = Shown();
  const size_t count = v.size();
  if (count == 0) return;
  switch (setType) {
    case DIALOG_POS:
    case PICTURE_POS:
      if (count >= 3) itemGo->localPosition = {v[0], v[1], v[2]};
      return;
    case DIALOG_ALPHA:
    case PICTURE_ALPHA: widget->color.a = v[0]; return;
    case DIALOG_COLOR:
    case PICTURE_COLOR:
      // Without a fourth number the colour is opaque, whatever alpha was set before.
      if (count >= 3) widget->color = {v[0], v[1], v[2], count > 3 ? v[3] : 1};
      return;
    case DIALOG_SIZE: return widget.As<Label>()->SetFontSize(ToInt(v[0]));
    case PICTURE_SIZE:
      if (count >= 2) widget->SetSize(ToInt(v[0]), ToInt(v[1]));
      return;
    case DIALOG_DEPTH:
    case PICTURE_DEPTH: widget->depth = ToInt(v[0]); return;
    default: return;
  }
}

// Gives the numbers in the form SetItemParam takes, so they can be put back unchanged; colours are
// from 0 to 1 here. Kinds without numbers give an empty list, which SetItemParam ignores.
std::vector<float> StoryItem::GetItemParam(StoryItemSetType setType) const {
  auto widget = Shown();
  auto number = [](int32 value) { return std::vector{static_cast<float>(value)}; };
  const Vector3 place = itemGo->localPosition;
  const Color color = widget->color;
  switch (setType) {
    case DIALOG_POS:
    case PICTURE_POS: return {place.x, place.y, place.z};
    case DIALOG_ALPHA:
    case PICTURE_ALPHA: return {color.a};
    case DIALOG_COLOR:
    case PICTURE_COLOR: return {color.r, color.g, color.b, color.a};
    case DIALOG_SIZE: return number(widget.As<Label>()->FontSize());
    case PICTURE_SIZE: return {static_cast<float>(widget->Width()), static_cast<float>(widget->Height())};
    case DIALOG_DEPTH:
    case PICTURE_DEPTH: return number(widget->depth);
    default: return {};
  }
}

// ---- A line

void StoryDialogItem::SetItem(StoryItemSetType setType, const std::vector<std::string>& words) {
  if (setType == DIALOG_SHAKE) return Shake(words);
  if (setType != DIALOG_TEXT) {
    // Kinds of pictures and buttons lie above DIALOG_DEPTH; they are logged but still go on to
    // StoryItem.
    if (setType > DIALOG_DEPTH)
      Logger::Error(LoggerChannel::EDITOR_CHANNEL, "a line of a story movie has no " + NameOf(setType));
    return StoryItem::SetItem(setType, words);
  }
  if (words.empty()) return;
  // An empty text hides the line, while no word at all leaves it as it is.
  if (words[0].empty()) return CloseItem();
  itemGo->SetActive(true);
  auto game = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  // Without a level there is nobody to translate, and the word itself is shown.
  lbText->SetText(game ? game->GetLanguage(words[0]) : words[0]);
}

// Shakes its text. The words say which way, how far and how often.
void StoryDialogItem::Shake(const std::vector<std::string>& words) {
  // Still, up and down, sideways and the two diagonals, picked by the first word. "2,5,0.1" gives
  // {5, 0, 0}, so the text jumps between x = 5 and x = -5 about every 0.1 seconds.
  constexpr Vector3 kWays[] = {{}, {0, 1, 0}, {1, 0, 0}, {-1, 1, 0}, {1, 1, 0}};
  if (words.empty() || words.size() > 3) return;
  const auto way = static_cast<size_t>(Ex::ParseInt(words[0]));
  // A negative number becomes huge as size_t, so it fails this check like one that is too large,
  // and the former way stays.
  if (way < std::size(kWays)) shakeTargetPos_ = kWays[way] * (words.size() > 1 ? Ex::ParseFloat(words[1]) : 1);
  shakeInterval_ = words.size() > 2 ? Maths::Clamp01(Ex::ParseFloat(words[2])) : 0.02f;
  timer_ = 0;
}

void StoryDialogItem::Update() {
  if (shakeTargetPos_ == Vector3::zero || lbText->Text().empty()) return;
  // An interval of 0 never waits, so the text then jumps in each update.
  if (timer_ < shakeInterval_) {
    timer_ += Time::deltaTime;
    return;
  }
  timer_ = 0;
  auto& place = lbText->object->localPosition;
  place = place == shakeTargetPos_ ? -shakeTargetPos_ : shakeTargetPos_;
}

// ---- Pictures and buttons

void StoryPictureItem::SetItem(StoryItemSetType setType, const std::vector<std::string>& words) {
  if (setType != PICTURE_SPRITE) return StoryItem::SetItem(setType, words);
  if (words.empty()) return;
  // A sprite needs two words, the prefab and the name in it; with fewer the picture is hidden.
  if (words.size() < 2 || words[0].empty()) return CloseItem();
  itemGo->SetActive(true);
  // Drops the tint and alpha of the picture before, so a colour for this one has to be set after
  // its sprite.
  picSprite->color = Color::white;
  ResourceManager::Instance()->LoadIcon(words[0] + ".prefab", words[1], picSprite);
}

void StoryButtonItem::Start() {
  EventListener::Of(btnButton->object)->onClick.Add(On<&StoryButtonItem::OnClick>(this));
}

void StoryButtonItem::SetMessage(Handle<XoqStoryMovie> movie, std::vector<EventPair> events) {
  itemGo->SetActive(true);
  curStoryMovie_ = movie;
  btnEvents_ = std::move(events);
}

void StoryButtonItem::OnClick(Handle<SceneObject>) {
  CloseItem();  // one of the events may show it again
  // Movie and events are taken out before any of them runs, because an event may call SetMessage;
  // its new events then wait for the next click instead of being lost or run in this loop.
  const auto movie = std::exchange(curStoryMovie_, nullptr);
  for (auto& event : std::exchange(btnEvents_, {}))
    if (movie) movie->ExcuteEvent(event.EventType, event.AssistStr);
}

// ---- Bubbles

void BubbleCtrl::Init(Handle<SceneObject> target, Vector3 offset) {
  monster_ = target;
  offset_ = offset;
  // Until this is set LateUpdate does nothing; otherwise a bubble without a target would be hidden
  // at once.
  isFollowing_ = true;
}

void BubbleCtrl::LateUpdate() {
  if (!isFollowing_) return;
  // The target is tested first, since its position is read only if it still exists. Nothing here
  // shows the bubble again once it is hidden.
  const bool isVisible =
      monster_ && !MonsterHpBarManager::Instance()->isQTE && FollowOnScreen(object, monster_->Position() + offset_);
  if (!isVisible) object->SetActive(false);
}

void StoryDialogCtrl::Start() {
  EventListener::Of(BtnJump->object)->onClick.Add([](Handle<SceneObject>) {
    XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, XoqTriggerActionType::Level_Jump_StoryMovie);
  });
}
