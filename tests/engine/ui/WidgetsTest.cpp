/*
 * Puts small screens on a Stage and checks labels, layouts, touches, tweens, scrolling and input
 * controls by the numbers they come to. Places of fingers are mostly written as a distance from
 * kCenter, and one pixel is one unit there, so they can be compared with local positions. Input
 * notes what a hand does, and the widgets hear of it in the next World::Advance, hence the frame
 * after each step. Layouts and scroll calls made directly work at once, while anchors, postponed
 * layouts and springs need frames too.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/input/KeyCaps.h"
#include "engine/ui/Hands.h"
#include "engine/ui/ListAt.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Tweening.h"
#include "engine/ui/controls/MarkedWhenChosen.h"

namespace {

// The middle of the Stage's display, where an object at local position zero is seen.
constexpr Vector2 kCenter{640, 320};

TEST(Label, MeasuresAtOnce) {
  Stage stage;
  auto label = SceneObject::Create("label", stage.root)->Add<Label>();
  struct Case {
    const char* text;
    Overflow overflow;
    int32 width, height;  // at font size 20, in a room of 100
  };
  // At size 20 a Latin letter here is 11 wide and a Chinese one 20, and the combining accent adds
  // nothing. Known tags take no room: abcde is 5 * 11 = 55. [Lv.5] is no tag and is measured as
  // text. In 100 units five Chinese letters fit a line, so seven need two.
  for (auto [text, overflow, width, height] : {
           Case{"", Overflow::ResizeFreely, 0, 0},
           Case{"abcd", Overflow::ResizeFreely, 44, 20},
           Case{"勇者", Overflow::ResizeFreely, 40, 20},
           Case{"Же\u0301", Overflow::ResizeFreely, 32, 20},
           Case{"[ff0000]ab[-][b]cd[/b][url=7]e[/url]", Overflow::ResizeFreely, 55, 20},
           Case{"[Lv.5]", Overflow::ResizeFreely, 52, 20},
           Case{"abcd\nab", Overflow::ResizeFreely, 44, 40},
           Case{"one two three four", Overflow::ResizeHeight, 100, 40},
           Case{"一二三四五六七", Overflow::ResizeHeight, 100, 40},
           Case{"abcdefghijklmnopq", Overflow::ResizeHeight, 100, 40},
           Case{"one two three four", Overflow::ShrinkContent, 100, 60},
       }) {
    // Gives every case the same room. The case before may have resized the label, and under a
    // resizing overflow the size set here would not last.
    label->SetOverflow(Overflow::ClampContent);
    label->SetSize(100, 60);
    label->SetOverflow(overflow);
    label->SetText(text);
    EXPECT_EQ(label->Width(), width) << text;
    EXPECT_EQ(label->Height(), height) << text;
    EXPECT_EQ(label->Text(), text);
  }
  label->SetOverflow(Overflow::ClampContent);
  label->SetSize(100, 40);
  // Two lines fit into a height of 40. The text is cut behind the last word that fits and keeps
  // the space after it.
  EXPECT_EQ(label->FittingText("one two three four five six"), "one two three four ");
  EXPECT_EQ(label->FittingText("short"), "short");
  label->SetOverflow(Overflow::ShrinkContent);
  label->SetText("one abcdefghijk two");
  EXPECT_EQ(label->Lines().size(), 2u);  // no word is broken, and smaller letters fill the width
  label->SetText("一二三四五[-]六。");
  // The end is counted in bytes: four letters of three bytes each in UTF-8 make 12.
  EXPECT_EQ(label->Lines()[0].end, std::string("一二三四").size());  // nothing stands alone in the last line
}

TEST(Grid, PlacesActiveChildrenInSiblingOrder) {
  Stage stage;
  auto object = SceneObject::Create("grid", stage.root);
  std::vector<Handle<SceneObject>> cells;
  for (const char* name : {"a", "hidden", "b", "c"}) cells.push_back(SceneObject::Create(name, object));
  cells[1]->SetActive(false);
  auto grid = object->Add<Grid>();  // lays out once
  // Cells are 200 apart unless told otherwise, and the hidden one takes no place, so c is third
  // and stands at 2 * 200.
  EXPECT_EQ(cells[3]->localPosition, Vector3(400, 0));

  struct Case {
    Arrangement arrangement;
    int32 perLine;
    Pivot pivot;
    Vector3 a, b, c;
  };
  // With two per line the third cell begins a new one, lower or further right. The pivot shifts
  // the whole: three cells span 400 from first to last, so centred they begin at -200, and by the
  // lower end the last stands at 0.
  for (auto& [arrangement, perLine, pivot, a, b, c] : {
           Case{Arrangement::Horizontal, 2, Pivot::TopLeft, {0, 0}, {200, 0}, {0, -200}},
           Case{Arrangement::Vertical, 2, Pivot::TopLeft, {0, 0}, {0, -200}, {200, 0}},
           Case{Arrangement::Horizontal, 0, Pivot::Center, {-200, 0}, {0, 0}, {200, 0}},
           Case{Arrangement::Vertical, 0, Pivot::BottomRight, {0, 400}, {0, 200}, {0, 0}},
       }) {
    grid->arrangement = arrangement;
    grid->maxPerLine = perLine;
    grid->pivot = pivot;
    grid->Reposition();
    EXPECT_EQ(cells[0]->localPosition, a);
    EXPECT_EQ(cells[2]->localPosition, b);
    EXPECT_EQ(cells[3]->localPosition, c);
  }

  int32 layouts = 0;
  grid->onReposition.Add([&] { layouts++; });
  cells[1]->SetActive(true);
  // Asked for twice, done once: the layout waits for the next frame. By then the fourth cell is on
  // and counted.
  grid->RepositionLater();
  grid->RepositionLater();
  EXPECT_EQ(layouts, 0);
  World::Advance(0.02f);
  EXPECT_EQ(layouts, 1);
  EXPECT_EQ(grid->GetChildList().size(), 4u);
}

TEST(Table, MakesRoomForWhatRowsHold) {
  Stage stage;
  auto object = SceneObject::Create("table", stage.root);
  auto first = stage.Box("first", {}, 100, 40, object), second = stage.Box("second", {}, 60, 80, object);
  second->Get<Widget>()->pivot = Pivot::TopLeft;
  auto table = object->Add<TableLayout>();
  // Padding lies on both sides of a row. The first one's middle is at 5 + 50 and 10 + 20. It takes
  // 10 + 40 + 10 = 60 in height, and the second begins another 10 below, at 70.
  table->padding = {5, 10};
  table->Reposition();
  EXPECT_EQ(first->localPosition, Vector3(55, -30));  // by its middle
  EXPECT_EQ(second->localPosition, Vector3(5, -70));  // by its corner
}

TEST(Pointer, TouchesWhatIsDrawnOnTop) {
  Stage stage;
  auto low = stage.Box("low", {}, 200, 200), high = stage.Box("high", {}, 100, 100);
  high->Get<Widget>()->depth = 1;
  auto window = SceneObject::Create("window", stage.root);
  auto panel = window->Add<Panel>();
  panel->depth = 5;
  auto button = stage.Box("button", {}, 50, 50, window);
  EXPECT_EQ(EventCamera::Pick(kCenter), button);
  // The halves are 25, 50 and 100 wide: 40 is past the button, 90 past high, and 110 past
  // everything.
  EXPECT_EQ(EventCamera::Pick(kCenter + Vector2{40, 0}), high);
  EXPECT_EQ(EventCamera::Pick(kCenter + Vector2{90, 0}), low);
  EXPECT_FALSE(EventCamera::Pick(kCenter + Vector2{110, 0}));

  button->Add<Button>()->SetEnabled(false);  // lets touches through
  EXPECT_EQ(EventCamera::Pick(kCenter), high);
  high->Get<BoxCollider>()->SetEnabled(false);
  EXPECT_EQ(EventCamera::Pick(kCenter), low);

  auto list = SceneObject::Create("list", stage.root)->Add<Panel>();
  list->sortingOrder = 1;
  auto cell = stage.Box("cell", {}, 300, 300, list->object);
  EXPECT_EQ(EventCamera::Pick(kCenter + Vector2{90, 0}), cell);
  list->isClipping = true;
  // The window reaches 50 to each side. The cell is wider, but at 90 it is clipped away and leaves
  // the touch to low.
  list->clipRegion = {0, 0, 100, 100};
  EXPECT_EQ(EventCamera::Pick(kCenter + Vector2{90, 0}), low);
}

struct Witness final : Component, PointerEvents {
  std::string seen;
  // What OnDrag answers. True means that the drag has moved something, and then letting go over
  // the object is no click.
  bool moves = false;
  void OnPress(bool pressed) override { seen += pressed ? "press " : "release "; }
  void OnDragStart() override { seen += "start "; }
  bool OnDrag(Vector2 delta) override {
    seen += "drag" + ToText(delta.x) + " ";
    return moves;
  }
  void OnDragEnd() override { seen += "end "; }
  void OnClick() override { seen += "click "; }
};

TEST(Pointer, TellsPressDragReleaseClick) {
  Stage stage;
  auto object = stage.Box("object", {}, 200, 200);
  auto witness = object->Add<Witness>();
  int32 anywhere = 0;
  EventCamera::BeforeClick().Add([&] { anywhere++; });
  // Plays one finger's way, a frame for each place, and then a frame for the release. It returns
  // what the witness saw, or nothing if a handler has destroyed it.
  auto play = [&](std::initializer_list<Vector2> way) {
    witness->seen.clear();
    for (Vector2 step : way) {
      Input::SetTouch(1, kCenter + step);
      World::Advance(0.02f);
    }
    Input::EndTouch(1);
    World::Advance(0.02f);
    return witness ? witness->seen : "";
  };
  EXPECT_EQ(play({{0, 0}}), "press release click ");
  EXPECT_EQ(EventCamera::SelectedObject(), object);
  // A way of 30 is still no drag. At 50 it starts and hands over the whole way since the press,
  // after that just the steps. Let go over the object, it is a click as well.
  EXPECT_EQ(play({{0, 0}, {30, 0}, {50, 0}, {60, 0}}), "press start drag50 drag10 end release click ");
  // The release is told even outside the object, but no click. A finger that comes down outside
  // and slides in, as in the next line, tells nothing.
  EXPECT_EQ(play({{0, 0}, {150, 0}}), "press start drag150 end release ");
  EXPECT_EQ(play({{150, 0}, {0, 0}}), "");
  // Counts each of the four plays, also those in which no widget was clicked.
  EXPECT_EQ(anywhere, 4);
  witness->moves = true;
  EXPECT_EQ(play({{0, 0}, {50, 0}, {0, 0}}), "press start drag50 drag-50 end release ");
  EXPECT_EQ(play({{0, 0}, {30, 0}}), "press release click ");  // no hand lies still

  // What a press takes away doesn't keep it from what lies below.
  auto cover = stage.Box("cover", {}, 300, 300);
  cover->Get<Widget>()->depth = 9;
  EXPECT_EQ(play({{0, 0}}), "");
  // Runs before it is settled who gets the press, so with the cover gone the object below hears
  // it.
  EventCamera::BeforePress().Add([cover] { cover->SetActive(false); });
  EXPECT_EQ(play({{0, 0}}), "press release click ");

  // A handler may destroy the object that it runs on.
  EventListener::Of(object)->onClick.Add([](Handle<SceneObject> clicked) { DestroyNow(clicked); });
  // Here the handler destroys the witness while the click is still being told.
  play({{0, 0}});
  EXPECT_FALSE(object);
}

TEST(Pointer, MultiTouchCanBeSwitchedOff) {
  Stage stage;
  stage.root->GetBelow<EventCamera>()->allowMultiTouch = false;
  auto left = stage.Box("left", {-100, 0}, 50, 50)->Add<Witness>();
  auto right = stage.Box("right", {100, 0}, 50, 50)->Add<Witness>();
  Input::SetTouch(1, kCenter - Vector2{100, 0});
  World::Advance(0.02f);
  // The second finger comes while the first is down and is ignored altogether; it doesn't step in
  // when the first is lifted.
  Input::SetTouch(2, kCenter + Vector2{100, 0});
  World::Advance(0.02f);
  Input::EndTouch(1);
  Input::EndTouch(2);
  World::Advance(0.02f);
  EXPECT_EQ(left->seen, "press release click ");
  EXPECT_EQ(right->seen, "");
}

TEST(Pointer, AFingerThatLeavesDuringAFilmLetsGo) {
  Stage stage;
  auto button = stage.Box("button", {}, 100, 100);
  std::string told;
  EventListener::Of(button)->onPress.Add([&](Handle<SceneObject>, bool pressed) { told += pressed ? "+" : "-"; });
  auto camera = EventCamera::Main()->object;
  // Twice, since a finger still held to be down from the first round would swallow the second
  // press.
  for (int i = 0; i < 2; i++) {
    Input::SetTouch(1, kCenter);
    World::Advance(0.1f);
    // While the camera is off, nobody watches the finger being lifted, yet the button must hear of
    // the release.
    camera->SetActive(false);
    Input::EndTouch(1);
    for (int frames = 0; frames < 3; frames++) World::Advance(0.1f);
    camera->SetActive(true);
  }
  EXPECT_EQ(told, "+-+-");
}

TEST(Pointer, AClickCountsAfterTheMouseWasCaptured) {
  Stage stage;
  stage.root->GetBelow<EventCamera>()->allowMultiTouch = false;
  auto witness = stage.Box("object", {}, 200, 200)->Add<Witness>();
  Input::SetMousePosition(kCenter);
  Input::SetMouseButton(1, true);
  World::Advance(0.02f);
  // Captured before the button is let go, so this release makes no click. It has to end the press
  // all the same, or with multi-touch off the later click might find the pointer taken.
  Input::cursorLocked = true;
  Input::SetMouseButton(1, false);
  World::Advance(0.02f);
  Input::cursorLocked = false;
  Hands::Click(kCenter);
  EXPECT_EQ(witness->seen, "press release press release click ");
}

// Two clicks in a quarter of a second, on what closes or opens a page and on what takes turns with another on the same.
TEST(Pointer, TheSecondClickIsForWhatTheFirstHasHit) {
  Stage stage;
  auto makePage = [&](int32 depth) {
    auto page = SceneObject::Create("page", stage.root);
    page->Add<Panel>()->depth = depth;
    return page;
  };
  // Page lies over city by its depth, so arrow hides portrait at the same spot until the page
  // closes.
  auto city = makePage(0), page = makePage(1);
  auto portrait = stage.Box("portrait", {}, 100, 100, city), arrow = stage.Box("arrow", {}, 100, 100, page),
       next = stage.Box("next", {}, 100, 100, page);
  next->SetActive(false);
  std::string heard;
  auto hear = [&](Handle<SceneObject> widget, Action<> then) {
    // Set replaces the handler, so that arrow can be given another action further down without
    // keeping its first.
    EventListener::Of(widget)->onClick.Set([&heard, then](Handle<SceneObject> clicked) {
      heard += clicked->name + " ";
      then();
    });
  };
  auto click = [] {
    Input::SetMousePosition(kCenter);
    Hands::Press(Keys::MouseLeft);
    // Two clicks take 0.2 seconds together, quick enough to be meant for the same thing.
    World::AdvanceFor(0.1f);
  };
  hear(portrait, [&] { page->SetActive(true); });
  hear(arrow, [&] { page->SetActive(false); });
  // The first closes the page and bares the portrait. The second would open it again at once, so
  // it is dropped.
  click(), click();
  EXPECT_EQ(heard, "arrow ");
  // A pause long enough for the next click to count as a new one. It opens the page, and now arrow
  // must be spared the second.
  World::AdvanceFor(0.3f);
  click(), click();
  EXPECT_EQ(heard, "arrow portrait ");
  World::AdvanceFor(0.3f);
  // Now the two buttons take turns on one page that stays open, and there both clicks count.
  hear(arrow, [&] { arrow->SetActive(false), next->SetActive(true); });
  hear(next, {});
  click(), click();
  EXPECT_EQ(heard, "arrow portrait arrow next ");
}

TEST(Toggle, OneOfAGroup) {
  Stage stage;
  std::string seen;
  auto make = [&](const char* name) {
    // The first toggle stands apart from the others, so a click on b can't land on it.
    auto toggle = stage.Box(name, {name[0] == 'a' ? 0.0f : 20.0f, 0}, 10, 10)->Add<Toggle>();
    toggle->group = 3;
    // current names the toggle that is reporting and is empty again outside of the call.
    toggle->onChange.Add([&] { seen += Toggle::current->object->name + (Toggle::current->Value() ? "+" : "-"); });
    return toggle;
  };
  auto a = make("a"), b = make("b");
  a->startsActive = true;
  World::Advance(0.02f);
  Hands::Click(b->object);
  Hands::Click(b->object);  // stays on
  a->SetValue(false);
  // The start switches a on, and the click on b first switches a off, then b on. The second click
  // and the last SetValue change nothing, so nothing is told.
  EXPECT_EQ(seen, "a+a-b+");
  EXPECT_EQ(Toggle::ActiveOf(3), b);
  EXPECT_FALSE(Toggle::current);

  auto usual = make("c"), chosen = make("d");  // before they start
  usual->startsActive = true;
  // A choice made before the first frame wins over startsActive, which would otherwise switch c on
  // when it starts.
  chosen->SetValue(true);
  World::Advance(0.02f);
  EXPECT_EQ(Toggle::ActiveOf(3), chosen);
}

TEST(Tween, TakesItsTimeAndFinishes) {
  Stage stage;
  auto object = SceneObject::Create("object", stage.root);
  int32 finished = 0;
  // Runs for one second after half a second of delay: at 0.5 nothing has moved, at 1 it is half
  // way, and at 1.5 it has arrived and switches itself off.
  auto tween = PositionTween::Begin(object, 1, {100, 0});
  tween->delay = 0.5f;
  tween->onFinished.Add([&] { finished++; });
  Time::timeScale = 0;  // widgets move on while the game stands
  World::AdvanceFor(0.5f);
  EXPECT_EQ(object->localPosition, Vector3());
  World::AdvanceFor(0.5f);
  EXPECT_NEAR(object->localPosition.x, 50, 0.01f);
  World::AdvanceFor(0.48f);
  EXPECT_EQ(finished, 0);
  World::AdvanceFor(0.02f);
  EXPECT_EQ(object->localPosition, Vector3(100, 0));
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(tween->Enabled());

  tween->delay = 0;
  tween->PlayReverse();
  World::AdvanceFor(1);
  EXPECT_EQ(object->localPosition, Vector3());
  EXPECT_EQ(finished, 2);
  // The beginning depends on the direction played last. After the way back it is the far end.
  tween->ResetToBeginning();  // of the way back
  EXPECT_EQ(object->localPosition, Vector3(100, 0));

  tween->onFinished.Set([&] {
    // Starts the tween anew from its own last call, which must not switch it off afterwards.
    // Counting from 2, three runs of a second bring 5, and there it stops.
    if (++finished < 5) tween->ResetToBeginning(), tween->PlayReverse();
  });
  tween->PlayReverse();
  World::AdvanceFor(4);
  EXPECT_EQ(finished, 5);
}

TEST(Tween, FadesWholeTreesAndSwingsBackAndForth) {
  Stage stage;
  auto box = SceneObject::Create("box", stage.root);
  auto one = stage.Box("one", {}, 10, 10, box)->Get<Widget>(), two = stage.Box("two", {}, 10, 10, box)->Get<Widget>();
  auto below = stage.Box("below", {}, 10, 10, two->object)->Get<Widget>();
  // Box has no widget itself, so the tween sets the topmost widgets below it. The one under two
  // isn't set as well but fades through its parent; both together would give 0.25 * 0.25.
  auto tween = AlphaTween::Begin(box, 1, 0);
  tween->style = TweenStyle::PingPong;
  World::AdvanceFor(0.75f, 0.25f);
  EXPECT_NEAR(one->color.a, 0.25f, 0.001f);
  EXPECT_NEAR(below->FinalAlpha(), 0.25f, 0.001f);
  // Now at 1.25 seconds, a quarter into the way back: the alpha has passed 0 and is at 0.25 again,
  // this time rising.
  World::AdvanceFor(0.5f, 0.25f);
  EXPECT_NEAR(two->color.a, 0.25f, 0.001f);
  World::AdvanceFor(0.5f, 0.25f);
  EXPECT_NEAR(two->color.a, 0.75f, 0.001f);
}

// What comes late in a frame would be seen once as its template has it.
TEST(Tween, BeginsInTheFrameThatBringsIt) {
  Stage stage;
  auto glow = stage.Box("glow", {}, 10, 10)->Get<Widget>();
  struct Late final : Component {
    // Adds the tween after the Updates of the frame are over. Its first value must show in this
    // frame and not wait for the next.
    void LateUpdate() override {
      if (!Get<AlphaTween>()) object->Add<AlphaTween>()->from = 0;
    }
  };
  glow->Add<Late>();
  World::Advance(0.02f);
  EXPECT_EQ(glow->color.a, 0);
}

TEST(Tweening, RunsWithOptionsAndEndsWithItsTarget) {
  auto object = SceneObject::Create();
  std::string seen;
  Tweening::MoveLocal(object, {10, 0}, 1)->Linear()->Delay(0.5f)->OnStart([&] { seen += "start "; })->OnComplete([&] {
    seen += "done ";
  });
  // Half a second goes to the delay and half to the way, so 10 is half covered.
  World::AdvanceFor(1);
  EXPECT_NEAR(object->localPosition.x, 5, 0.001f);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(object->localPosition, Vector3(10, 0));
  EXPECT_EQ(seen, "start done ");

  int32 last = 0;
  // The end value is too fine for a float, which near two billion goes in steps of more than a
  // hundred. It must arrive to the unit.
  Tweening::Whole(0, 2000000001, 1, [&](int32 value) { last = value; });
  // Turns by the full 520 degrees: half of it is 260. The short way to the same place would be 160
  // and stand at 80.
  Tweening::RotateLocalWhole(object, {0, 0, 520}, 1)->Linear();
  World::AdvanceFor(0.5f);
  EXPECT_NEAR(object->LocalEulerAngles().z, 260, 0.01f);
  // Ends the turning, which belongs to the object. The count has no target and goes on to its end.
  DestroyNow(object);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(last, 2000000001);
}

TEST(ScrollView, StartsAtTheTopAndStaysInside) {
  Stage stage;
  auto object = SceneObject::Create("view", stage.root);
  auto panel = object->Add<Panel>();
  panel->isClipping = true;
  panel->clipRegion = {0, 0, 100, 100};
  auto view = object->Add<ScrollView>();
  view->movement = Movement::Vertical;
  auto bar = SceneObject::Create("bar", stage.root)->Add<ScrollBar>();
  view->verticalBar = bar;
  std::vector<Handle<SceneObject>> cells;
  for (int i = 0; i < 5; i++) {
    cells.push_back(stage.Box("cell", {0, -50.0f * static_cast<float>(i)}, 100, 50, object));
    // Passes a drag on the cell to the view around it.
    cells.back()->Add<DragScroll>();
  }
  int32 moves = 0, drags = 0;
  panel->onClipMove.Add([&](Handle<Panel>) { moves++; });
  view->onDragFinished.Add([&] { drags++; });

  view->ResetPosition();
  // The first cell reaches 25 above its middle and the region 50, so the view rises by 25. The
  // clip offset goes the other way, and the window stays where it is on the display.
  EXPECT_EQ(object->localPosition, Vector3(0, 25));  // the first cell's top at the region's top
  EXPECT_EQ(panel->clipOffset, (Vector2{0, -25}));
  EXPECT_TRUE(cells[1]->Get<Widget>()->IsVisible());
  // The third cell now lies from -50 to -100, just below the window.
  EXPECT_FALSE(cells[2]->Get<Widget>()->IsVisible());
  World::Advance(0.02f);
  EXPECT_EQ(moves, 1);

  Input::SetTouch(1, kCenter);
  World::Advance(0.02f);
  Input::SetTouch(1, kCenter + Vector2{0, 75});
  World::Advance(0.02f);
  EXPECT_EQ(object->localPosition, Vector3(0, 100));
  // Five cells are 250 high in a window of 100, so there are 150 to scroll, and 75 is the half.
  EXPECT_NEAR(bar->Value(), 0.5f, 0.001f);
  Input::SetTouch(1, kCenter + Vector2{0, 1000});
  World::Advance(0.02f);
  Input::EndTouch(1);
  World::Advance(0.02f);
  // Pulled far too high, it returns to the end of its way: 25 + 150.
  EXPECT_NEAR(object->localPosition.y, 175, 0.001f);  // back to the last cell
  EXPECT_EQ(drags, 1);

  // The bar works in both directions: set by hand, it moves the view back to the top.
  bar->SetValue(0);
  EXPECT_NEAR(object->localPosition.y, 25, 0.001f);
}

// A short list isn't pushed to the other end of its window.
TEST(ScrollView, StaysWhereAllIsInSight) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  view->Add<Panel>()->clipRegion = {0, 0, 100, 300};
  view->Get<Panel>()->isClipping = true;
  auto list = view->Add<ScrollView>();
  list->movement = Movement::Vertical;
  stage.Box("row", {0, 110}, 100, 50, view);
  // Calls the view as a drag would, without a finger. The row lies between 85 and 135 in a window
  // that reaches 150, so once let go the view must be back at 0.
  list->Press(true);
  list->Drag({0, -90});
  list->Press(false);
  EXPECT_EQ(view->localPosition, Vector3());
  list->Scroll(0.1f);
  EXPECT_EQ(view->localPosition, Vector3());
  EXPECT_EQ(view->Get<Panel>()->clipOffset, Vector2());
}

// What a row brings stands in a small list of its own.
TEST(ScrollView, LeavesTheWheelToTheListAround) {
  Stage stage;
  auto view = [&](Handle<SceneObject> parent, Movement way) {
    auto object = SceneObject::Create("view", parent);
    object->Add<Panel>()->clipRegion = {0, 0, 200, 200};
    object->Get<Panel>()->isClipping = true;
    object->Add<ScrollView>()->movement = way;
    return object;
  };
  auto members = view(stage.root, Movement::Vertical);
  stage.Box("row", {0, -100}, 200, 400, members);
  auto rewards = view(members, Movement::Horizontal);
  // Fits into the inner window, so that list has nothing to scroll and the wheel goes to the one
  // around it.
  stage.Box("reward", {}, 50, 50, rewards);
  TurnWheel(kCenter, -1);
  EXPECT_GT(members->localPosition.y, 0);
  // Now the inner list reaches beyond its window. It takes the turn itself, and being horizontal
  // it moves to the left.
  stage.Box("others", {200, 0}, 400, 200, rewards);
  TurnWheel(kCenter, -1);
  EXPECT_LT(rewards->localPosition.x, 0);
}

// Who has scrolled to the end and takes rows away there still sees the others.
TEST(ScrollView, FollowsRowsThatGo) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  view->Add<Panel>()->clipRegion = {0, 0, 100, 100};
  view->Get<Panel>()->isClipping = true;
  auto list = view->Add<ScrollView>();
  list->movement = Movement::Vertical;
  auto grid = SceneObject::Create("grid", view)->Add<Grid>();
  grid->cellHeight = 50;
  grid->maxPerLine = 1;
  for (int32 i = 0; i < 5; i++) stage.Box("row", {}, 100, 50, grid->object);
  grid->Reposition();
  World::AdvanceFor(0.1f);
  list->SetDragAmount(0, 1);
  const float end = view->localPosition.y;
  Destroy(grid->object->Child(4));
  // Destroy is carried out at the end of a frame. Without this one the layout would still count
  // the row.
  World::Advance(0.02f);
  grid->Reposition();
  World::AdvanceFor(0.1f);
  // The content is one row of 50 shorter, so the end lies 50 earlier and the view follows it.
  EXPECT_NEAR(view->localPosition.y, end - 50, 0.01f);
  for (int32 i = 1; i < 4; i++) grid->object->Child(static_cast<size_t>(i))->SetActive(false);
  grid->Reposition();
  World::AdvanceFor(0.1f);
  EXPECT_NEAR(view->localPosition.y, 25, 0.01f);  // the first row stands at the top

  // What its layout hides, he hasn't scrolled away.
  list->MoveRelative({0, -25});
  // The layout now puts the first row's top at 85, above the window's edge at 50. The view has to
  // stay at 0 while a row comes and goes.
  grid->object->localPosition.y = 60;
  for (bool isThere : {true, false}) {
    grid->object->Child(1)->SetActive(isThere);
    grid->Reposition();
    World::AdvanceFor(0.1f);
  }
  EXPECT_EQ(view->localPosition.y, 0);
}

TEST(WrapList, ReusesItsRows) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  auto panel = view->Add<Panel>();
  panel->isClipping = true;
  panel->clipRegion = {0, -100, 100, 300};
  view->Add<ScrollView>()->movement = Movement::Vertical;
  auto object = SceneObject::Create("rows", view);
  for (int i = 0; i < 5; i++) SceneObject::Create("row", object);
  auto list = object->Add<WrapList>();
  // Rows count downwards from 0, so seven of them exist, from 0 to -6, for five objects.
  list->minIndex = -6;
  std::string seen;
  // Told which child is filled with which row. A row's number is its place in the list, negative
  // as it goes down.
  list->onInitializeItem.Add([&](Handle<SceneObject>, int32 place, int32 row) {
    seen += std::to_string(place) + ":" + std::to_string(row) + " ";
  });
  World::Advance(0.02f);
  EXPECT_EQ(seen, "0:0 1:-1 2:-2 3:-3 4:-4 ");
  seen.clear();
  // Moves the first two children out at the top. They come back below as rows -5 and -6.
  view->Get<ScrollView>()->MoveRelative({0, 420});
  World::Advance(0.02f);
  EXPECT_EQ(seen, "0:-5 1:-6 ");  // 2 would be row -7
}

// All rows but one fit into the window.
TEST(WrapList, ShowsItsLastRowToTheWheel) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  auto panel = view->Add<Panel>();
  panel->isClipping = true;
  panel->clipRegion = {0, -105, 100, 310};
  view->Add<ScrollView>()->movement = Movement::Vertical;
  auto object = SceneObject::Create("rows", view);
  for (int i = 0; i < 4; i++) stage.Box("row", {}, 100, 100, object);
  auto list = object->Add<WrapList>();
  list->minIndex = -9;
  int32 last = 0;
  // The lowest number is the last row, hence the minimum.
  list->onInitializeItem.Add([&](Handle<SceneObject>, int32, int32 row) { last = std::min(last, row); });
  for (int i = 0; i < 20; i++) {
    World::Advance(0.02f);
    view->Get<ScrollView>()->Scroll(-0.1f);
  }
  EXPECT_EQ(last, -9);
  // Ten rows of 100 in a window of 310 leave 690 to scroll, and the wheel must get to the end of
  // that and no further.
  EXPECT_EQ(view->localPosition.y, 10 * 100 - 310);
}

TEST(CenterOnChild, SpringsToTheNearest) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  view->Add<Panel>()->clipRegion = {0, 0, 100, 100};
  view->Get<Panel>()->isClipping = true;
  view->Add<ScrollView>();
  auto row = SceneObject::Create("row", view);
  auto far = stage.Box("far", {-90, 0}, 50, 50, row), near = stage.Box("near", {60, 0}, 50, 50, row);
  auto center = row->Add<CenterOnChild>();
  int32 arrived = 0;
  center->onFinished.Add([&] { arrived++; });
  // Chosen as soon as the component is added: 60 from the middle is nearer than 90. The view then
  // needs time to spring there.
  EXPECT_EQ(center->CenteredObject(), near);
  World::AdvanceFor(3);
  EXPECT_EQ(arrived, 1);
  EXPECT_EQ(view->localPosition, Vector3(-60, 0));
  center->CenterOn(far);
  World::AdvanceFor(3);
  EXPECT_NEAR(view->localPosition.x, 90, 0.001f);
  view->Get<ScrollView>()->Scroll(-0.1f);
  EXPECT_EQ(center->CenteredObject(), near);  // three notches away
}

// The rows are few, and lower than the window together.
TEST(CenterOnChild, ReachesTheFirstAndTheLast) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  view->Add<Panel>()->clipRegion = {0, 0, 100, 250};
  view->Get<Panel>()->isClipping = true;
  auto list = view->Add<ScrollView>();
  list->movement = Movement::Vertical;
  auto column = SceneObject::Create("column", view);
  Handle<SceneObject> first, last;
  for (int32 i = 0; i < 4; i++) {
    last = stage.Box("row", {0, 78 - 52.0f * static_cast<float>(i)}, 100, 50, column);
    // Keeps the first row made, while last moves on to the final one.
    if (!first) first = last;
  }
  auto center = column->Add<CenterOnChild>();
  // Drags, lets go and gives the spring two seconds to settle on a row.
  auto drag = [&](float way) {
    list->Press(true);
    list->Drag({0, way});
    list->Press(false);
    World::AdvanceFor(2);
    return center->CenteredObject();
  };
  // The four rows reach from 103 to -103 in a window of 125 to each side. All are in sight without
  // scrolling, yet the outer ones must still come to the middle.
  EXPECT_EQ(drag(400), last);
  EXPECT_EQ(drag(-400), first);
  // Three notches lead over four rows, one row for each.
  for (int32 notch = 0; notch < 3; notch++) {
    list->Scroll(-0.1f);
    World::AdvanceFor(2);
  }
  EXPECT_EQ(center->CenteredObject(), last);
}

TEST(Widget, FollowsItsAnchors) {
  Stage stage;
  auto screen = stage.Box("screen", {}, 1000, 600), bar = stage.Box("bar", {}, 10, 40);
  auto widget = bar->Get<Widget>();
  widget->SetAnchor(screen, 20, 0, -20, 0);
  // Hangs the lower edge 50 below the screen's top: 300 - 50 = 250, and with a height of 40 the
  // middle is at 270. The upper anchor is taken off, or the height could not be set freely.
  widget->bottomAnchor = {screen, 1, -50};
  widget->topAnchor = {};
  widget->SetHeight(40);
  World::Advance(0.02f);
  // The screen's 1000 less 20 on each side.
  EXPECT_EQ(widget->Width(), 960);
  EXPECT_EQ(widget->Height(), 40);
  EXPECT_NEAR(bar->localPosition.y, 270, 0.01f);
  EXPECT_EQ(bar->Get<BoxCollider>()->size, Vector3(960, 40, 0));

  screen->Get<Widget>()->SetWidth(500);
  World::Advance(0.02f);
  EXPECT_EQ(widget->Width(), 460);
  // From now on the widget doesn't follow in each frame; it stays at 460 until UpdateAnchors is
  // called and gives 700 - 40.
  widget->anchorUpdate = AnchorUpdate::OnEnable;
  screen->Get<Widget>()->SetWidth(700);
  World::Advance(0.02f);
  EXPECT_EQ(widget->Width(), 460);
  widget->UpdateAnchors();
  EXPECT_EQ(widget->Width(), 660);
}

TEST(Controls, ShowAndLimitTheirValues) {
  Stage stage;
  auto object = stage.Box("slider", {}, 200, 20);
  auto slider = object->Add<Slider>();
  auto fill = stage.Box("fill", {}, 200, 20, object)->Get<Sprite>();
  // The fill lies over the slider and would catch the finger meant for it.
  fill->object->Get<BoxCollider>()->SetEnabled(false);
  slider->foreground = fill;
  int32 changes = 0;
  slider->onChange.Add([&] { changes++; });
  slider->SetValue(0.3f);
  // The same value again is no change and isn't told; the touch below makes the second.
  slider->SetValue(0.3f);
  EXPECT_EQ(fill->fillAmount, 0.3f);
  EXPECT_TRUE(fill->isFilled);
  Input::SetTouch(1, kCenter + Vector2{50, 0});
  World::Advance(0.02f);
  // The slider reaches from -100 to 100, so 50 is (50 + 100) / 200 of it.
  EXPECT_NEAR(slider->Value(), 0.75f, 0.001f);
  EXPECT_EQ(changes, 2);

  auto input = stage.Box("input", {0, 100}, 200, 20)->Add<InputField>();
  input->label = SceneObject::Create("text", stage.root)->Add<Label>();
  input->characterLimit = 3;
  input->isPassword = true;
  input->SetValue("秘密words");
  // The limit counts characters and not bytes, and what goes beyond it is cut off.
  EXPECT_EQ(input->Value(), "秘密w");
  EXPECT_EQ(input->label->Text(), "***");
  // Nobody has chosen the field yet, so the key goes nowhere.
  Input::Type("x");
  World::Advance(0.02f);
  EXPECT_EQ(input->Value(), "秘密w");
  EventCamera::Click(input->object);  // a finger still holds the slider
  EXPECT_TRUE(input->IsSelected());
  // Two steps back take w and a whole Chinese letter. Then x and y fill the three places, and z
  // finds none.
  Input::Type("\b\bxyz");
  World::Advance(0.02f);
  EXPECT_EQ(input->Value(), "秘xy");

  Input::Type(std::string{Typed::MarkAll} + "new");
  World::Advance(0.02f);
  EXPECT_EQ(input->Value(), "new");
  Input::Type(std::string{Typed::MarkAll, Typed::Copy, Typed::Back});
  World::Advance(0.02f);
  EXPECT_EQ(input->Value(), "");
  EXPECT_EQ(Device::clipboard, "");  // a password stays where it is
  input->isPassword = false;
  Device::clipboard = "a\n\u202Ebcd";
  // The break is pasted as a space. Cut without a mark must empty the field, or x would not come
  // first; behind it two more characters have room.
  Input::Type(std::string{Typed::Paste, Typed::Cut, 'x', Typed::Paste});
  World::Advance(0.02f);
  EXPECT_EQ(input->Value(), "xa ");  // its lines stay apart
}

TEST(InputField, IsWrittenWhereItsCursorStands) {
  using namespace Typed;
  Stage stage;
  auto object = stage.Box("field", {}, 200, 20);
  auto field = object->Add<InputField>();
  field->label = SceneObject::Create("text", object)->Add<Label>();
  // Zoë Gray has eight characters, so there is room for just one more.
  field->characterLimit = 9;
  EventCamera::SetSelectedObject(object);
  // The cursor starts at the end and moves by characters, so Delete takes the ë with both of its
  // bytes. At either end, moving and deleting have no effect. After MarkAll the first letter
  // replaces the text and the next is added.
  for (auto& [keys, text] : std::initializer_list<std::pair<std::string, const char*>>{
           {{Left, Left, Back, 'e'}, "Zoë Geay"},
           {{Home, Right, Right, Delete, 'e'}, "Zoe Gray"},
           {{Home, 'x', 'y'}, "xZoë Gray"},  // no more has room
           {{Home, Left, Back, Delete, End, Right, Delete}, "oë Gray"},
           {{Left, MarkAll, 'x', 'y'}, "xy"},
       }) {
    field->SetValue("Zoë Gray");
    Input::Type(keys);
    World::Advance(0.02f);
    EXPECT_EQ(field->Value(), text);
  }
  field->SetValue("Zoë Gray");
  // Just behind the end of Z, so that the click puts the cursor between Z and o.
  const float first = field->label->EndOf("Z") + 1;
  Hands::Click(kCenter + Vector2{first, 0});
  Input::Type("-");
  World::Advance(0.02f);
  EXPECT_EQ(field->Value(), "Z-oë Gray");
  EXPECT_EQ(field->CursorInLabel(), 2u);

  field->SetValue("1");
  object->Add<MarkedWhenChosen>();
  // The field has to be left first, as the marking comes with being chosen. The first click then
  // marks 1 and the key replaces it; the second finds the field chosen already.
  EventCamera::SetSelectedObject(nullptr);
  for (const char* text : {"3", "33"}) {  // the second click is into what he has written
    Hands::Click(kCenter);
    Input::Type("3");
    World::Advance(0.02f);
    EXPECT_EQ(field->Value(), text);
  }
}

TEST(PopupList, OpensAndTakesAChoice) {
  Stage stage;
  auto list = stage.Box("accounts", {0, 100}, 200, 40)->Add<PopupList>();
  list->AddItem("first", 1);
  list->AddItem("second", 2);
  std::string seen;
  list->onChange.Add([&] { seen += list->Value() + std::to_string(list->Data().Or(0)); });
  // Lies where the opened list shows its second entry and must not take the tap from it.
  stage.Box("below", {0, 20}, 300, 40);
  auto tap = [](Vector2 place) {
    // Pressed and lifted before a frame has passed. Both must still be noticed over the frames
    // that follow.
    Input::SetTouch(1, kCenter + place);
    Input::EndTouch(1);
    World::AdvanceFor(0.06f);
  };
  tap({0, 100});
  EXPECT_EQ(PopupList::open, list);
  tap({0, 20});
  EXPECT_EQ(seen, "second2");
  EXPECT_FALSE(PopupList::open);
}

TEST(Joystick, MovesEveryFrameWhileHeld) {
  Stage stage;
  auto stick = SceneObject::Create("stick")->Add<Joystick>();
  std::string seen;
  Joystick::OnMove().Add([&](const JoystickMove& move) { seen += ToText(move.joystickAxis.y) + " "; });
  Joystick::OnMoveEnd().Add([&](const JoystickMove&) { seen += "end "; });
  stick->Simulate({0, 1});
  // Two frames with the stick held still: it reports in each of them, not just when it moves. The
  // release is told once.
  World::AdvanceFor(0.04f);
  stick->Release();
  World::AdvanceFor(0.04f);
  EXPECT_EQ(seen, "1 1 end ");

  Input::SetTouch(4, {100, 100});
  World::Advance(0.02f);
  // 50 pixels from where the finger came down are half of the stick's reach. Coming down by itself
  // reports nothing.
  Input::SetTouch(4, {100, 150});
  World::Advance(0.02f);
  Input::EndTouch(4);
  World::Advance(0.02f);
  EXPECT_EQ(seen, "1 1 end 0.5 end ");
}

TEST(DragDropItem, IsLetGoOverAContainer) {
  Stage stage;
  struct Token final : DragDropItem {
    std::string surface;
    void OnDragDropRelease(Handle<SceneObject> under) override {
      surface = under ? under->name : "nothing";
      // Writes down the name first and leaves the rest to the base class, which puts the token
      // into the container.
      DragDropItem::OnDragDropRelease(under);
    }
  };
  auto page = SceneObject::Create("page", stage.root);
  page->localScale = Vector3::one * 0.8f;  // to fit the display
  auto slot = stage.Box("slot", {250, 0}, 60, 60, page);
  slot->Add<DropContainer>();
  auto token = stage.Box("token", {}, 50, 50, page)->Add<Token>();
  World::Advance(0.02f);
  for (float x : {0.0f, 100.0f, 200.0f}) {
    Input::SetTouch(1, kCenter + Vector2{x, 0});
    World::Advance(0.02f);
  }
  // The page is scaled by 0.8, so 200 pixels on the display are 200 / 0.8 = 250 units inside it.
  EXPECT_NEAR(token->object->localPosition.x, 250, 0.001f);  // below the pointer
  Input::EndTouch(1);
  World::Advance(0.02f);
  EXPECT_EQ(token->surface, "slot");
  EXPECT_EQ(token->object->Parent(), slot);
  // After it is let go, the token can be touched again.
  EXPECT_TRUE(token->Get<BoxCollider>()->Enabled());
}

TEST(UIRoot, FitsTheDisplay) {
  Stage stage;
  auto root = stage.root->Get<UIRoot>();
  EXPECT_NEAR(stage.root->localScale.x, 2.0f / 640, 1e-6f);
  int32 resizes = 0;
  UIRoot::OnScreenResize().Add([&] { resizes++; });
  root->fitWidth = true;
  root->fitHeight = false;
  Display::width = 711;
  Display::height = 711;
  World::AdvanceFor(0.04f);
  // Width and height both change before the next frame and count as one resize.
  EXPECT_EQ(resizes, 1);
  // The width alone now sets the scale. The display is square, so its height in units equals that
  // width, and 711 pixels stand for 1422.
  EXPECT_FLOAT_EQ(UIRoot::DisplaySize().y, 1422);
}

}  // namespace
