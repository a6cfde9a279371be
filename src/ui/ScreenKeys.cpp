#include "ui/ScreenKeys.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/Hands.h"
#include "engine/ui/ListAt.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/PopupList.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/guide/GuideMgr.h"
#include "lang/Statics.h"
#include "player/input/CustomInputManager.h"
#include "player/input/ESCBtn.h"
#include "story/CameraDragResetPanel.h"
#include "story/PlotDialogScreen.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/KeyPanels.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/UITab.h"
#include "ui/widgets/lists/CustomScrollView.h"

using Widgets = std::vector<Handle<SceneObject>>;

static bool HearsClicks(const SceneObject& widget) {
  auto listener = widget.Get<EventListener>();
  return listener && !listener->onClick.IsEmpty();
}

// The common title bar is drawn above everything, but belongs to what lies below the others.
static std::pair<int32, int32> HeightOf(const SceneObject& widget) {
  if (TittleBar::instance && widget.IsChildOf(TittleBar::instance->object)) return {-1, 0};
  auto panel = widget.GetAbove<Panel>();
  return panel ? std::pair(panel->sortingOrder, panel->depth) : std::pair(0, 0);
}

// Of those that are meant and can be clicked, the ones of the highest panel.
template <class IsMeant>
static Widgets OnTop(IsMeant isMeant) {
  Widgets top;
  for (auto& listener : GameUIRoots::Instance->object->GetAllBelow<EventListener>()) {
    auto widget = listener->object;
    if (listener->onClick.IsEmpty() || !isMeant(*widget) || !Hands::Obstacle(widget).empty()) continue;
    if (!top.empty() && HeightOf(*widget) < HeightOf(*top[0])) continue;
    if (!top.empty() && HeightOf(*widget) > HeightOf(*top[0])) top.clear();
    top.push_back(widget);
  }
  return top;
}

// The window that lies on top is closed first, by its button or by a click beside it.
static Handle<SceneObject> WayBack() {
  if (PopupList::open) return PopupList::open->object;
  const auto closers =
      OnTop([](auto& widget) { return widget.template Get<LeadsBack>() || widget.template Get<ESCBtn>(); });
  return closers.empty() ? nullptr : closers.back();
}

void Beside::OnClick() { EventCamera::Click(WayBack()); }

void ScreenKeys::WriteIn(Handle<SceneObject> field) {
  if (!CustomInputManager::Instance()->IsGamePadInput()) EventCamera::SetSelectedObject(field);
}
void ChosenFirst::OnEnable() { ScreenKeys::WriteIn(object); }

static Handle<SceneObject> At(float x, float y) {
  return EventCamera::Pick({x * static_cast<float>(Display::width), y * static_cast<float>(Display::height)});
}

// What lies behind all others on the display.
static bool IsGround(const SceneObject& widget) {
  return At(0.02f, 0.02f).Get() == &widget && At(0.98f, 0.02f).Get() == &widget;
}

// What a click anywhere would hit.
static Handle<SceneObject> Everywhere() {
  auto ground = At(0.02f, 0.02f);
  if (!ground || !IsGround(*ground) || ground->Get<CameraDragResetPanel>()) return nullptr;
  return ground->Get<GoesOn>() || At(0.5f, 0.5f) == ground ? ground : nullptr;
}

static bool ChooseNextField() {
  auto chosen = EventCamera::SelectedObject();
  Widgets fields;
  for (auto& field : GameUIRoots::Instance->object->GetAllBelow<InputField>())
    if (field->object == chosen || Hands::Obstacle(field->object).empty()) fields.push_back(field->object);
  auto at = std::ranges::find(fields, chosen);
  if (at == fields.end()) return false;
  EventCamera::SetSelectedObject(++at == fields.end() ? fields.front() : *at);
  return true;
}

// Of several, Enter means the one beside the field that he writes in, and rather a search than what it has found.
static Widgets Near(Handle<SceneObject> field, const Widgets& buttons) {
  for (auto above = field->Parent(); above; above = above->Parent()) {
    Widgets near;
    for (auto& button : buttons)
      if (button->IsChildOf(above)) near.push_back(button);
    for (auto& button : near)
      if (button->Get<TakesText>()) return {button};
    if (!near.empty()) return near;
  }
  return buttons;
}

// Whoever has left the page of that button, or has opened something above it, goes where he likes.
bool ScreenKeys::IsLed() {
  if (GuideMgr::BNotInGuide()) return false;
  auto guide = GuideMgr::Instance;
  const bool isShown =
      guide->spMask->object->ActiveInHierarchy() || (guide->Target() && guide->Target()->ActiveInHierarchy());
  return isShown && !guide->IsTargetCovered();
}

static Vector2 MiddleOf(const SceneObject& widget) {
  return Vector2(EventCamera::Main()->WorldToScreenPoint(widget.Get<Collider>()->WorldBounds().center));
}

// The tutorial covers what it shows, or speaks until a click. None if a window lies above it; but a gamepad has no
// mouse for what else may lie over the button.
static Handle<SceneObject> WhatLeads() {
  auto guide = GuideMgr::Instance;
  if (!guide->Target()) return Everywhere() == guide->spMask->object ? Everywhere() : nullptr;
  const auto button = guide->mBtnCloneParent->object;
  const auto top = EventCamera::Pick(MiddleOf(*button));
  return CustomInputManager::Instance()->IsGamePadInput() || (top && top->IsChildOf(button)) ? button : nullptr;
}

static bool IsOfInvitation(const SceneObject& widget) {
  const auto invitation = GameUIRoots::Get<NoticeMessageScreen>();
  return invitation && widget.IsChildOf(invitation->mPanelRoot);
}
static bool IsOfNewDialog(const SceneObject& widget) {
  const auto dialogs = GameUIRoots::Get<PopDialogScreen>();
  return dialogs && dialogs->IsNew() && widget.IsChildOf(dialogs->mPanelRoot);
}

bool ScreenKeys::IsUnread() {
  const auto dialogs = GameUIRoots::Get<PopDialogScreen>();
  return dialogs && dialogs->IsNew() && GameUIRoots::Get<PlotDialogScreen>();
}

// What it can mean for who writes: neither an invitation nor a dialog that has come meanwhile, nor a row of a list
// beside him, like that of who wants to join his guild.
static bool IsForWriter(const SceneObject& widget, const SceneObject& field) {
  const auto list = widget.GetAbove<ScrollView>();
  const bool hasJustCome = IsOfInvitation(widget) || IsOfNewDialog(widget);
  return (IsMain(widget) || widget.Get<TakesText>()) && !hasJustCome && (!list || field.IsChildOf(list->object));
}

// What Enter may press: what is golden, and what waits to be claimed.
static bool IsWanted(const SceneObject& widget) {
  const auto claims = widget.Get<Claims>();
  return IsMain(widget) || (claims && claims->Enabled());
}

// An invitation comes amid whatever he taps through, like a talk: it is meant once he can have read it, and on pages
// only where he could mean nothing else.
template <class IsMeant>
static Widgets Golden(IsMeant isMeant) {
  const auto all = [&](const SceneObject& widget) { return IsWanted(widget) && isMeant(widget); };
  const auto invitation = GameUIRoots::Get<NoticeMessageScreen>();
  if (!invitation) return OnTop(all);
  auto others = OnTop([&](const SceneObject& widget) { return all(widget) && !IsOfInvitation(widget); });
  const auto ground = Everywhere();
  const bool goesOn = !GameUIRoots::JoystickIsEnable() && (!others.empty() || (ground && HearsClicks(*ground)));
  return goesOn || !NoticeMessageScreen::IsShow || invitation->IsNew() ? others : OnTop(all);
}

// What Enter means. It doesn't choose between two, unless he can only win.
static Handle<SceneObject> MainButton(Handle<InputField> field) {
  if (field && field->Get<FindsAtOnce>() && Hands::Obstacle(field->object).empty()) return nullptr;
  if (auto led = !field && ScreenKeys::IsLed() ? WhatLeads() : nullptr) return led;
  auto golden =
      field ? Near(field->object, OnTop([&](const SceneObject& widget) { return IsForWriter(widget, *field->object); }))
            : Golden([](auto&) { return true; });
  // Of several, what shows a key of its own is pressed by that. A gamepad has one button for both.
  if (golden.size() > 1 && !CustomInputManager::Instance()->IsGamePadInput())
    std::erase_if(golden, [](const Handle<SceneObject>& widget) { return widget->GetBelow<KeyCapSprite>(true); });
  const auto costs = [](const Handle<SceneObject>& widget) { return !widget->Get<Claims>(); };
  if (golden.empty() || (golden.size() > 1 && std::ranges::any_of(golden, costs))) return nullptr;
  return golden[0]->Get<PaysAgain>() ? WayBack() : golden[0];  // after a draw it closes the page, and buys no other
}

namespace {
struct Writer {
  Handle<InputField> field;
  Handle<SceneObject> button;  // what Enter means there
};
struct LastEnter {
  double time = -100;  // s
};
}  // namespace

static Handle<InputField> ChosenField() {
  const auto chosen = EventCamera::SelectedObject();
  return chosen && chosen->ActiveInHierarchy() ? chosen->Get<InputField>() : nullptr;
}

void ScreenKeys::NoteWriter() {
  const auto field = ChosenField();
  Global<Writer>() = {field, field ? MainButton(field) : nullptr};
}

// A refused text can be mended, and a chat goes on: that has emptied its field. What a search will find is chosen next.
void ScreenKeys::LetWriteOn() {
  const auto [field, button] = std::exchange(Global<Writer>(), {});
  if (!field || !button || EventCamera::SelectedObject() != button) return;
  const bool searches = !field->Value().empty() && button->Get<TakesText>();
  const bool isAsked = UINetWaitting::KeepsInputAway() && !searches;
  if (isAsked || Hands::Obstacle(field->object).empty()) WriteIn(field->object);
}

bool ScreenKeys::TapsOn(Handle<SceneObject> button) {
  const bool isSoon = IsSoonAfter(std::exchange(Global<LastEnter>().time, Time::unscaledTime));
  return isSoon && button && button->Get<PaysForLuck>();
}

bool ScreenKeys::Press(int32 key) {
  if (!GameUIRoots::Instance) return false;
  if (key == Keys::Tab) return ChooseNextField();
  Handle<SceneObject> meant;
  if (key == Keys::Escape && !CustomInputManager::Instance()->isInEscLock) {
    meant = WayBack();
    if (!meant && IsLed() && !GuideMgr::Instance->Target()) meant = WhatLeads();  // it only speaks
  }
  if (key == Keys::Return) {
    meant = MainButton(ChosenField());
    Global<Writer>() = {ChosenField(), meant};
    if (TapsOn(meant)) return true;
  }
  if (key == Keys::Space) meant = Everywhere();
  // A gamepad has one button for all: where a click does nothing, it goes on asking.
  const bool asksOn = key == Keys::Space && CustomInputManager::Instance()->IsGamePadInput();
  if (!meant || (asksOn && !HearsClicks(*meant))) return false;
  return (key != Keys::Escape && EventCamera::IsSecondPress(*meant)) || EventCamera::Click(meant);
}

// ---- Without a mouse

bool ScreenKeys::GoHome() {
  const auto ways = OnTop([](const SceneObject& widget) { return static_cast<bool>(widget.Get<LeadsHome>()); });
  return !ways.empty() && EventCamera::Click(ways[0]);
}

// What lies behind a window, and closes it, is no thing to go to.
static bool IsPressable(const SceneObject& widget) {
  auto listener = widget.Get<EventListener>();
  auto slider = widget.Get<Slider>();
  const bool answers = (listener && (!listener->onClick.IsEmpty() || !listener->onPress.IsEmpty())) ||
                       widget.Get<UITabButton>() || widget.Get<Toggle>() || widget.Get<PopupList>() ||
                       widget.Get<InputField>() || (slider && !slider->onChange.IsEmpty()) ||
                       (widget.Get<DragObject>() && widget.GetAbove<CustomItem>());  // a card of a ring
  auto cell = widget.Get<EmptyCell>();
  return answers && (!cell || !cell->Enabled()) && !IsGround(widget);
}

Handle<SceneObject> ScreenKeys::PressableAt(Vector2 place) {
  auto widget = EventCamera::Pick(place);
  return widget && IsPressable(*widget) ? widget : nullptr;
}

// All that the cross can go to.
static Widgets Choices() {
  Widgets choices;
  for (auto& body : GameUIRoots::Instance->object->GetAllBelow<Collider>())
    if (IsPressable(*body->object) && EventCamera::Pick(MiddleOf(*body->object)) == body->object &&
        Hands::Obstacle(body->object).empty())
      choices.push_back(body->object);
  return choices;
}

// Like the level on a map that is to be played next.
static bool Pulses(Handle<SceneObject> widget) {
  return std::ranges::any_of(widget->GetAllBelow<ColorTween>(),
                             [](auto& tween) { return tween->Enabled() && tween->style == TweenStyle::PingPong; });
}

static float HalfHeight(Handle<SceneObject> widget) {
  return widget ? Hands::AreaOf(*widget->Get<Collider>()).height / 2 : 0;
}

// What shows a button of its own is pressed by that. While the tutorial leads, A follows it.
static Widgets GoldenOnes() {
  if (ScreenKeys::IsLed() && GuideMgr::Instance->Target()) return {WhatLeads()};
  return Golden([](const SceneObject& widget) { return !widget.GetBelow<KeyCapSprite>(); });
}
// A press means it though nobody has chosen it. Beside the book in the city it would open that.
static bool IsMeant(const Widgets& golden) {
  const bool opensBook = GameUIRoots::JoystickIsEnable() && CustomInputManager::Instance()->Hears(InputEventId::Submit);
  return golden.size() == 1 && !golden[0]->Get<PaysAgain>() && !opensBook;
}

std::optional<Vector2> ScreenKeys::First() {
  const auto golden = GoldenOnes();
  if (!golden.empty() && !IsMeant(golden)) return MiddleOf(*golden[0]);
  auto choices = Choices();
  if (std::ranges::any_of(choices, Pulses)) std::erase_if(choices, std::not_fn(Pulses));
  const Vector2 middle = Display::SafeArea().Center();
  Handle<SceneObject> first;
  float least = std::numeric_limits<float>::max();
  for (auto& widget : choices) {
    const float far = Vector2::Distance(MiddleOf(*widget), middle);
    if (far >= least || HeightOf(*widget).first < 0 || Has(golden, widget)) continue;
    least = far;
    first = widget;
  }
  if (!first) return std::nullopt;
  // Answers, cells and the like are begun at the first one.
  if (const auto above = first->Parent(); above->Get<Grid>())
    first = *std::ranges::find_if(choices, [&](auto& widget) { return widget->Parent() == above; });
  return MiddleOf(*first);
}

// The nearest, but rather straight ahead than aside, and who goes to the left or right rather stays in his row: never
// more up or down than aside.
std::optional<Vector2> ScreenKeys::Next(Handle<SceneObject> from, Vector2 way, bool begins) {
  if (!from && begins && std::ranges::any_of(Choices(), Pulses)) return First();
  const auto golden = from ? Widgets() : GoldenOnes();
  if (!golden.empty()) {
    const auto here = std::ranges::find(golden, PressableAt(Input::MousePosition()));
    const bool isHere = here != golden.end();  // the pointer still lies there: he goes on
    from = isHere ? *here : golden[0];
    if (from->Get<PaysAgain>() || (!isHere && !IsMeant(golden))) return MiddleOf(*golden[0]);
  }
  if (!from && begins) return First();
  constexpr float kInRow = 0.6f, kClose = 8;  // the latter in pixels
  const Vector2 place = from ? MiddleOf(*from) : Input::MousePosition();
  const bool isToSide = way.x != 0 && way.y == 0;
  const float tall = HalfHeight(from), widest = isToSide ? 1 : 2;
  Handle<SceneObject> next;
  float least = std::numeric_limits<float>::max();
  for (auto& widget : Choices()) {
    const Vector2 gap = MiddleOf(*widget) - place;
    const float ahead = gap.x * way.x + gap.y * way.y, aside = (gap - way * ahead).Length();
    if (widget == from || ahead < kClose || aside > widest * ahead) continue;
    if (!from && HeightOf(*widget).first < 0) continue;  // what lies behind a window that he only reads
    const bool isInRow = isToSide && aside <= std::max(tall, HalfHeight(widget));
    const float cost = (isInRow ? kInRow : 1) * ahead + 2 * aside;
    if (cost >= least) continue;
    least = cost;
    next = widget;
  }
  if (next) return MiddleOf(*next);
  // Ahead of a pointer that nobody has led there may lie nothing: he begins all the same.
  if (!golden.empty()) return MiddleOf(*from);
  return from ? std::nullopt : First();
}

std::optional<Vector2> ScreenKeys::Beyond(const ScrollView& list) {
  const Rect view = list.GetPanel()->View();
  const Vector2 middle = view.Center();
  const Vector3 last(list.CanMoveVertically() ? Vector2{middle.x, view.y} : Vector2{view.x + view.width, middle.y});
  const Vector2 end(EventCamera::Main()->WorldToScreenPoint(list.object->TransformPoint(last)));
  std::optional<Vector2> nearest;
  for (auto& widget : Choices()) {
    const Vector2 place = MiddleOf(*widget);
    if (list.CanMoveVertically() ? place.y > end.y : place.x < end.x) continue;
    if (!nearest || Vector2::Distance(place, end) < Vector2::Distance(*nearest, end)) nearest = place;
  }
  return nearest;
}

bool ScreenKeys::PressOnly() {
  auto choices = Choices();
  std::erase_if(choices, [](auto& widget) { return HeightOf(*widget).first < 0; });
  return choices.size() == 1 && HearsClicks(*choices[0]) && EventCamera::Click(choices[0]);
}

// What has been moved off the display may be larger than all in sight.
static Handle<ScrollView> LargestList(const SceneObject& part) {
  Handle<ScrollView> largest;
  float most = 0;
  for (auto& list : part.GetAllBelow<ScrollView>()) {
    const Rect view = list->GetPanel()->View();
    const float area = view.width * view.height;
    const Vector2 middle(EventCamera::Main()->WorldToScreenPoint(list->object->TransformPoint(Vector3(view.Center()))));
    if (area > most && Display::SafeArea().Contains(middle) && ListAt(middle) == list && CanScroll(*list))
      most = area, largest = list;
  }
  return largest;
}

// A button of a card or a window means the text there.
Handle<ScrollView> ScreenKeys::ListFor(Vector2 place) {
  if (auto list = ListAt(place); list && CanScroll(*list)) return list;
  const auto there = EventCamera::Pick(place);
  for (auto part = there ? there : GameUIRoots::Instance->object; part; part = part->Parent())
    if (auto list = LargestList(*part)) return list;
  return nullptr;
}
