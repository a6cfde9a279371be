/*
 * Drives the list, tab, drag and window widgets through short scenes and compares what they
 * report, or where they put things, with numbers that can be worked out by hand. Where a widget
 * works by itself from frame to frame, the test changes a position or the input, lets the World
 * advance and only then looks; direct calls such as Reposition are checked at once. Callbacks
 * write into local variables of the test, which have to outlive the frames in which they run.
 */
#include "engine/input/Input.h"
#include "engine/platform/WindowWishes.h"
#include "engine/scene/Device.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Widgets.h"
#include "tests/engine/ui/Stage.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/PCWindowManager.h"
#include "ui/widgets/UITab.h"
#include "ui/widgets/lists/CustomScrollView.h"
#include "ui/widgets/lists/DynamicGrid.h"
#include "ui/widgets/lists/LoopScrollView.h"
#include "ui/widgets/lists/SpecialScrollView.h"
#include "ui/widgets/lists/UIAdapitionGrid.h"

namespace {

TEST(UIAdapitionGrid, LinesUpWhatDiffersInSize) {
  Stage stage;
  auto grid = SceneObject::Create("grid", stage.root)->Add<UIAdapitionGrid>();
  std::vector<Handle<SceneObject>> things;
  for (int32 size : {100, 50, 20}) {
    things.push_back(stage.Box("thing", {}, size, size, grid->object));
    things.back()->Add<UIAdapitionWidget>();
  }
  World::Advance(0.02f);
  auto places = [&](float Vector3::*axis) {
    std::string text;
    for (auto& thing : things) text += std::to_string(ToInt(thing->localPosition.*axis)) + " ";
    return text;
  };
  grid->Reposition();
  // Centres are half of each neighbour plus a gap of 5 apart: 50 + 25 + 5 = 80, then 25 + 10 + 5 =
  // 40 more.
  EXPECT_EQ(places(&Vector3::x), "0 80 120 ");
  grid->pivot = Pivot::Right;
  grid->Reposition();
  // With the pivot on the right the last thing is at 0, and the same distances run to the left.
  EXPECT_EQ(places(&Vector3::x), "-120 -40 0 ");
  grid->arrangement = Arrangement::Vertical;
  grid->Reposition();
  EXPECT_EQ(places(&Vector3::y), "0 -80 -120 ");
  // 100 + 50 + 20 and two gaps of 5.
  EXPECT_EQ(grid->TotalHeight(), 180);
  things[0]->Get<Widget>()->SetHeight(200);  // it notices by itself
  World::Advance(0.02f);
  // The first is 200 high now, so the second moves to 100 + 25 + 5 = 130, and the third stays 40
  // below that.
  EXPECT_EQ(places(&Vector3::y), "0 -130 -170 ");

  grid->object->SetActive(false);  // behind a page
  things[1]->SetActive(false);
  grid->Reposition();
  // The hidden second thing is passed over and keeps its old -130, while the third moves up to 100
  // + 10 + 5 = 115. That the grid's own object is off does not hinder Reposition.
  EXPECT_EQ(places(&Vector3::y), "0 -130 -115 ");
}

TEST(PCWindowManager, AsksForSizesThatTheDisplayHas) {
  World::Reset();
  auto buttons = SceneObject::Create("buttons")->Add<PCWindowManager>();
  auto& wishes = WindowWishes::Get();
  const auto largest = Display::resolutions.back();
  // One is too wide and one has no width: neither may leave a wish behind.
  buttons->btn_Window(largest.width + 1, 100);
  buttons->btn_Window(0, 100);
  EXPECT_FALSE(wishes.shape);
  buttons->btn_HalfWindow();
  EXPECT_EQ(wishes.shape, WindowWishes::Shape::Windowed);
  EXPECT_EQ(wishes.width, largest.width / 2);
  buttons->btn_shrinkWindow();
  EXPECT_EQ(wishes.shape, WindowWishes::Shape::Minimized);
  buttons->OnPress(true);
  World::Advance(0.02f);
  EXPECT_TRUE(wishes.isDragged);
  buttons->OnPress(false);
  // What was wished for here must not linger for whoever calls WindowWishes::Get next.
  wishes = {};
}

TEST(UITab, OneOfAGroup) {
  Stage stage;
  auto group = SceneObject::Create("group", stage.root)->Add<UITabGroup>();
  std::string chosen;
  std::vector<Handle<UITabButton>> tabs;
  for (int32 i = 0; i < 3; i++) {
    auto box = stage.Box("tab", {static_cast<float>(i) * 100, 0}, 80, 40);
    auto tab = box->Add<UITabButton>();
    group->RegisterTabButton(tab);
    tab->group = group;
    tab->BindClick([&chosen, i](auto) { chosen += std::to_string(i); });
    tabs.push_back(tab);
  }
  tabs[0]->SetValue(true);
  Hands::Click(tabs[2]->object);
  Hands::Click(tabs[2]->object);
  // SetValue runs the click callback too, which gives the 0. The second click on tab 2 changes
  // nothing and adds no digit.
  EXPECT_EQ(chosen, "02");
  EXPECT_FALSE(tabs[0]->Value());
  tabs[1]->group = nullptr;  // alone it goes on and off
  Hands::Click(tabs[1]->object);
  Hands::Click(tabs[1]->object);
  EXPECT_FALSE(tabs[1]->Value());
}

// A page is turned by a pull of one hand, whether that comes in one long frame or in many short ones.
TEST(PulledAside, CountsTheWholeWay) {
  Stage stage;
  int32 side = 0;
  stage.Box("page", {}, 800, 400)->Add<DragObject>()->DragPanel = [&](Vector2) { side = PulledAside(); };
  const Vector2 from{640, 320};
  struct Pull {
    Vector2 way;
    int32 side;
  };
  // The first two go far enough aside, left for -1 and right for 1. A way of 30 is too short, and
  // 100 by 150 goes more up or down than aside.
  for (auto& [way, expected] : {Pull{{-150, 20}, -1}, {{150, -20}, 1}, {{30, 0}, 0}, {{100, 150}, 0}})
    for (int32 frames : {1, 30}) {
      Input::SetMousePosition(from);
      World::Advance(0.02f);
      Input::SetMouseButton(0, true);
      // Step 0 holds still at the start with the button down; then a way of 150 comes as one leap
      // or as 30 steps of 5.
      for (int32 i = 0; i <= frames; i++) {
        Input::SetMousePosition(from + way * (static_cast<float>(i) / static_cast<float>(frames)));
        World::Advance(0.02f);
      }
      Input::SetMouseButton(0, false);
      World::AdvanceFor(0.5f);
      // The exchange puts side back to 0, so that no pull inherits the answer of the one before.
      EXPECT_EQ(std::exchange(side, 0), expected) << way.x << " in " << frames;
    }
}

// Five cells of 100 in a view of 400.
TEST(BagLoopScrollView, MovesCellsToTheOtherEnd) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  auto panel = view->Add<Panel>();
  panel->isClipping = true;
  panel->clipRegion = {0, 0, 300, 400};
  auto grid = SceneObject::Create("grid", view)->Add<Grid>();
  grid->cellHeight = 100;
  auto list = SceneObject::Create("list", view)->Add<BagLoopScrollView>();
  list->grid = grid;
  list->visibleCount = 5;
  list->limitHigh = 9;
  std::string filled;
  list->onCellInVisible = [&](Handle<SceneObject> cell) { filled += cell->name + " "; };
  // The centres go from 150 down to -250 while the view reaches from 200 to -200, so the fifth
  // cell waits just below it.
  for (int32 i = 0; i < 5; i++)
    list->AddCell(
        stage.Box(std::to_string(i).c_str(), {0, 150 - 100.0f * static_cast<float>(i)}, 80, 90, grid->object));
  auto scroll = [&](float to) {
    grid->object->localPosition.y = to;
    World::AdvanceFor(1);
  };
  scroll(0);
  EXPECT_EQ(filled, "");
  // Cell 0 is centred at 260 now, wholly above the edge at 200, so it goes to the lower end under
  // the name 5.
  scroll(110);
  EXPECT_EQ(filled, "5 ");
  for (float to = 210; to <= 510; to += 100) scroll(to);
  EXPECT_EQ(filled, "5 6 7 8 9 ");
  filled.clear();
  // At 490 the place of cell 4 is centred at 150 - 400 + 490 = 240 and reaches down to 190, into
  // the view, so the lowest cell is moved up to fill it. Each further step of 100 does the same
  // for the next one, down to 0.
  for (float to = 490; to >= 90; to -= 100) scroll(to);
  EXPECT_EQ(filled, "4 3 2 1 0 ");
}

TEST(DynamicGrid, TellsOfEachCellOnce) {
  Stage stage;
  auto view = SceneObject::Create("view", stage.root);
  auto panel = view->Add<Panel>();
  panel->isClipping = true;
  panel->clipRegion = {0, 0, 300, 400};
  view->Add<ScrollView>()->movement = Movement::Vertical;
  auto object = SceneObject::Create("grid", view);
  auto grid = object->Add<Grid>();
  grid->maxPerLine = 3;
  grid->cellHeight = 100;
  for (int32 i = 0; i < 30; i++) SceneObject::Create("cell", object);
  // The object sleeps while lazy gets its fields, so that its first frame finds them set.
  object->SetActive(false);
  auto lazy = object->Add<DynamicGrid>();
  lazy->grid = grid;
  lazy->scrollView = view->Get<ScrollView>();
  std::vector<int32> shown;
  lazy->OnShowItemCallback = [&](int32 i) { shown.push_back(i); };
  lazy->isAbleStart = true;
  object->SetActive(true);
  World::Advance(0.02f);
  // Four rows of three.
  EXPECT_EQ(shown.size(), 12u);
  panel->clipOffset.y = -250;
  World::AdvanceFor(0.3f);
  // Three rows more, cells 12 to 20; the first twelve are not told of again.
  EXPECT_EQ(shown.size(), 21u);
  EXPECT_EQ(shown.back(), 20);
  panel->clipOffset.y = 0;
  World::AdvanceFor(0.3f);
  EXPECT_EQ(shown.size(), 21u);
}

// Five cards; the larger a card, the nearer the middle.
TEST(CustomScrollView, TurnsToACard) {
  Stage stage;
  auto view = SceneObject::Create("ring", stage.root);
  view->SetActive(false);
  auto ring = view->Add<CustomScrollView>();
  // Each key is a time, a value and two slopes. A slope of 2 is a rise of 1 within 0.5, so the
  // size climbs in a straight line to its peak at 0.5 and falls again.
  ring->scaleCurve.keys = {{0, 0, 2, 2}, {0.5f, 1, 2, -2}, {1, 0, -2, -2}};
  ring->positionXCurve.keys = {{0, -1, 2, 2}, {1, 1, 2, 2}};
  for (int32 i = 0; i < 5; i++) {
    auto card = SceneObject::Create("card", view)->Add<CustomItem>();
    card->ItemPanel = card->Add<Panel>();
    ring->scrollViewItems.push_back(card);
  }
  view->SetActive(true);
  World::Advance(0.02f);
  ring->SetCardSelect(2);
  EXPECT_EQ(ring->centerItem->scrollViewItemIndex, 2);
  ring->OnBtnRightClick();
  ring->OnBtnRightClick();  // one at a time
  World::AdvanceFor(0.5f);
  // The second click came while the ring was still turning and did not count: 2 becomes 3, not 4.
  EXPECT_EQ(ring->centerItem->scrollViewItemIndex, 3);
  EXPECT_EQ(ring->CenterItem()->ItemPanel->depth, 5);         // above its neighbours, ...
  EXPECT_EQ(ring->CenterItem()->ItemPanel->sortingOrder, 0);  // ... and below whatever page opens later
  ring->horizontalTargetValue = 1.37f;
  ring->SetCardPosFormat();
  // A whole turn falls away, and the 0.37 that is left is drawn to a card's place.
  EXPECT_NEAR(ring->horizontalTargetValue, 0.3f, 1e-4);

  auto item = ring->CenterItem();
  item->TotalDataCount = 5;
  // Data counts from 0 and wraps around at 5: 7 - 5 = 2, and -1 + 5 = 4.
  for (auto [index, kept] : {std::pair(7, 2), {-1, 4}, {4, 4}}) {
    item->SetDataIndex(index);
    EXPECT_EQ(item->DataIndex(), kept);
  }
  auto line = SceneObject::Create("line", view)->Add<SpecialScrollItem>();
  line->Init(1, 6, 3, nullptr);
  // This one counts from 1 to 6, both included, so 7 starts over at 1 and 0 becomes 6.
  for (auto [index, kept] : {std::pair(7, 1), {0, 6}}) {
    line->SetRealIndex(index);
    EXPECT_EQ(line->RealIndex(), kept);
  }
}

}  // namespace
