/*
 * Sorts the cards of two rings from back to front and gives each the look of its rank. The sorted
 * order becomes sibling index and depth in Order, and CustomItem::SetDepth derives panel depth,
 * greys and the selection effect from that depth. Turns go the other way: a target-index method
 * counts the places between the wanted card and the front, and passes a signed distance to
 * BeginTurn. In CustomScrollView a new centre also makes the cards check which entry of the longer
 * list they show. The achievement ring works with four or five places in currindex, which must
 * agree with dFactor.
 */
#include "ui/widgets/lists/CustomScrollView.h"

#include "audio/SoundManager.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Widgets.h"
#include "features/quests/achievements/AchievementScreen.h"
#include "features/skills/ghostgods/GhostGodCard.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

// ---- Cards

void CustomItem::UpdateScrollViewItems(float x, float y, float scale, float rotate) {
  lastPosition = object->localPosition;
  CarouselItem::UpdateScrollViewItems(x, y, scale, rotate);
}

void CustomItem::ChangeDataIndex(int32 index) {
  // Compares the index as given, before SetDataIndex wraps it. The message goes out only after the
  // new index is stored, so a receiver reads the new one.
  if (index == _dataIndex) return;
  SetDataIndex(index);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankLevelInfo, 0);
}

void CustomItem::SetDataIndex(int32 index) {
  // In C++ the remainder keeps the sign, hence the second round: of 101 entries, -1 gives -1, then
  // 100, and 101 gives 0. While TotalDataCount is 0 the index is stored unwrapped.
  if (TotalDataCount > 0) index = (index % TotalDataCount + TotalDataCount) % TotalDataCount;
  _dataIndex = index;
}

void CustomItem::SetDepth(int32 depth) {
  // A card without ItemPanel stops here: depth_ stays as it was and no selection effect is set.
  if (!ItemPanel) return;
  // Adds only the difference to the old rank, so the panel keeps the depth it was built with as
  // its base. As depth_ starts at -1, a first rank of 2 adds 3; going on to 4 adds 2.
  ItemPanel->depth += depth - std::exchange(depth_, depth);  // within its page: what opens later lies above all cards
  const bool isFront = depth == MaxIndex;
  // depth_ has to be up to date by now, because RoteTempItem's override reads it to choose what to
  // show.
  SetSelectEff(isFront);
  if (!spRenBg || !spRen) return;
  const float grey = isFront ? 1 : 167 / 255.0f;
  spRenBg->color = spRen->color = {grey, grey, grey, 1};
  spRenBg->sortingOrder = depth + 3;
  spRen->sortingOrder = depth + 4;
}

void CustomItem::SetSelectEff(bool isCenter) {
  if (!ghostCard) ghostCard = object->GetBelow<GhostGodCard>(true);
  if (ghostCard) ghostCard->ShowSclectEff(isCenter);
  for (auto& tween : object->GetAllBelow<PositionTween>(true)) tween->SetEnabled(isCenter);
  if (effect1) {
    Show(effect1, isCenter);
    // Only the card in front refreshes the screen. SetDepth leads here on each call, not just when
    // the front changes, so both updates must bear being repeated.
    if (auto achievements = isCenter ? GameUIRoots::Get<AchievementScreen>() : nullptr) {
      achievements->UpdateAchievementTypesDes();
      achievements->UpdatachievemenItemDes();
    }
  }
  Show(effect2, !isCenter);
}

void CustomItem::Fields(FieldList& f) {
  f("ItemPanel", ItemPanel, Optional)("effect1", effect1, Optional)("effect2", effect2, Optional);
  f("spRenBg", spRenBg, Optional)("spRen", spRen, Optional)("MaxIndex", MaxIndex, Optional);
}

// ---- The ring

// Larger cards come last; of equal ones that with the lower place.
static bool IsSmaller(const Handle<CarouselItem>& a, const Handle<CarouselItem>& b) {
  const float left = a->object->localScale.x, right = b->object->localScale.x;
  return left != right ? left < right : a->scrollViewItemIndex > b->scrollViewItemIndex;
}

void CustomScrollView::Init() {
  if (!scrollViewItems.empty()) dFactor = 1 / static_cast<float>(scrollViewItems.size());
  for (auto& item : scrollViewItems) item->parentScrollView = this;
  MakeRing(0);
}

void CustomScrollView::Start() {
  Init();
  // Current and target value start out equal, so the first layout shows the ring at rest.
  horizontalValue = horizontalTargetValue;
  RefreashScrollView();
}

// Brings the middle card to the front and numbers the others around it, higher data on lower ring
// places. With five cards and entry 10 in the centre, items 0 to 4 get 12, 11, 10, 9 and 8, before
// wrapping.
void CustomScrollView::InitData(int32 centerDataIndex) {
  const auto half = static_cast<int32>(scrollViewItems.size() / 2);
  SetCardSelect(half);
  for (auto& item : scrollViewItems) {
    item->ChangeDataIndex(centerDataIndex + half - item->scrollViewItemIndex);
    // ChangeDataIndex returns early when the index is unchanged; this second call makes overrides
    // such as RoteTempItem's fill the card even then.
    item->SetDataIndex(item->DataIndex());
  }
}

void CustomScrollView::Order(Items items) {
  if (sortByPosition)
    std::ranges::stable_sort(items, {}, [](auto& item) { return item->object->Position().x; });
  else
    std::ranges::stable_sort(items, IsSmaller);
  // The sort is ascending, so the last item has the highest depth. SetDepth takes a card for the
  // front one when that depth equals its MaxIndex.
  for (size_t i = 0; i < items.size(); i++) {
    items[i]->object->SetSiblingIndex(i);
    items[i]->SetDepth(static_cast<int32>(i));
  }
  if (sortByPosition) {
    // By place, the centre is the middle of the row, items[2] of five, while depth still grows to
    // the right. The message carries the ring index of the rightmost card and goes out on each
    // call; CheckDataIndex isn't used in this mode.
    centerItem = items[items.size() / 2];
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::DrawCard_CustomItem_Center, 0, items.back()->scrollViewItemIndex);
    return;
  }
  if (centerItem == items.back()) return;
  // Set before the loop, because CenterItem() reads it and the cards count their data from that
  // card.
  centerItem = items.back();
  for (auto& item : scrollViewItems) item->CheckDataIndex(*CenterItem());
}

void CustomScrollView::SetCardSelect(int32 index) {
  // The half place puts the card on the middle of the curve: with five cards dFactor is 0.2, so
  // index 2 gives 0.2 * 2.5 = 0.5. Setting both values skips the turn.
  horizontalValue = horizontalTargetValue = dFactor * (static_cast<float>(index) + 0.5f);
  RestartTurn();
  RefreashScrollView();
}
void CustomScrollView::SetHorizontalTargetItemIndex(int32 itemIndex) { TurnTo(itemIndex, false); }
void CustomScrollView::SetVerticalTargetItemIndex(int32 itemIndex) { TurnTo(itemIndex, true); }

// Leaves centerItem alone, so that Order finds the new front card to be a change and has the cards
// check their data.
void CustomScrollView::TurnTo(int32 itemIndex, bool isVertical) {
  auto item = ItemAt(itemIndex);
  if (!canChangeItem || !item || item == centerItem) return;
  preCenterItem = centerItem;
  const Vector3 place = item->object->localPosition;
  const float front = positionXCurve.Evaluate(0.5f) * (isVertical ? posYCurveFactor : posXCurveFactor);
  const auto places = static_cast<float>(PlacesAway(positionXCurve, posXCurveFactor, place.x));
  // A card beyond the front turns the ring back, one before it turns it on: two places beyond,
  // with dFactor 0.2, is -0.4.
  BeginTurn((isVertical ? place.y : place.x) > front ? -dFactor * places : dFactor * places);
}

void CustomScrollView::SetIsDrag(bool drag) {
  // Cards hear only of a change, not of each drag event, and isDrag() already gives the new value
  // when they do.
  if (std::exchange(isDrag_, drag) == drag) return;
  for (auto& item : scrollViewItems) drag ? item->StartDrag() : item->EndDrag();
}

void CustomScrollView::Fields(FieldList& f) {
  CarouselView::Fields(f);
  f("scrollViewItems", scrollViewItems, 5)("sortByPosition", sortByPosition, Optional);
}

// ---- The ring of achievements

void CustomScrollView_ac::Start() {
  if (currindex == 0) {  // else its page has chosen
    currindex = static_cast<int32>(scrollViewItems.size());
    MakeRing(0.5f);
  }
  horizontalValue = horizontalTargetValue;
  RefreashScrollView();
}

void CustomScrollView_ac::SwitchCircleToFive() {
  if (currindex == 5) return;
  currindex = 5;
  dFactor = 0.2f;
  MakeRing(0.5f);
}

// The first and the last item share the place behind.
void CustomScrollView_ac::SwitchCircleToFour() {
  if (currindex == 4) return;
  currindex = 4;
  dFactor = 0.25f;
  MakeRing(0.5f);
  // With five items half is 2, so items 0 and 4 are set to offset 0. This follows MakeRing so that
  // these offsets are the ones that stay.
  const auto half = static_cast<int32>(scrollViewItems.size() / 2);
  for (int32 i = 0; i < static_cast<int32>(scrollViewItems.size()); i++)
    if (std::abs(half - i) > 1) SetOffset(static_cast<size_t>(i), 0);
}

void CustomScrollView_ac::SetHorizontalTargetItemIndex(int32 itemIndex) {
  auto item = ItemAt(itemIndex);
  if (!canChangeItem || !item || item == centerItem) return;
  // The choice is recorded at once, since Order of this ring never sets centerItem. ItemsMoveTo
  // clears it again, or a tap on the card chosen before a drag would be refused above.
  preCenterItem = std::exchange(centerItem, item);
  const float x = item->object->localPosition.x, front = positionXCurve.Evaluate(0.5f) * posYCurveFactor;
  const auto places = static_cast<float>(PlacesAway(positionXCurve, posYCurveFactor, x));
  BeginTurn(x > front ? -dFactor * places : dFactor * places);
}

void CustomScrollView_ac::ItemsMoveTo(float moveValue) {
  horizontalTargetValue += moveValue * TurnOfPixel();
  dtFactor = moveValue >= 0 ? dFactor : -dFactor;
  centerItem = nullptr;  // whoever was chosen may not be in front any more
}

// Rounds the target to the nearest whole place. Both fmod and trunc go towards zero, so each sign
// has its own branch: with places of 0.25, 0.65 leaves 0.15 and goes to 0.75, 0.55 goes back to
// 0.5, and -0.65 goes to -0.75.
void CustomScrollView_ac::SetCardPosFormat() {
  const float value = horizontalTargetValue, rest = std::fmod(value, dFactor);
  const float base = dFactor * std::trunc(value / dFactor);
  if (value >= 0)
    horizontalTargetValue = base + (rest >= dFactor / 2 ? std::abs(dtFactor) : 0);
  else
    horizontalTargetValue = base - (rest <= -dFactor / 2 ? std::abs(dtFactor) : 0);
  RestartTurn();
}

void CustomScrollView_ac::BeforeRefresh(float before) {
  constexpr int32 kTick = 8028;
  // Ticks when the value enters another place: with dFactor 0.25, going from 0.24 to 0.26 changes
  // the truncated quotient from 0 to 1.
  if (std::trunc(horizontalValue / dFactor) != std::trunc(before / dFactor)) SoundManager::PlaySound(kTick);
}

void CustomScrollView_ac::RefreashScrollView() {
  if (canChangeItem) CarouselView::RefreashScrollView();
}

void CustomScrollView_ac::Order(Items items) {
  std::ranges::stable_sort(items, IsSmaller);
  // Of four places two cards can be in front at once.
  const bool isPair = currindex == 4 && items.size() > 4 && items.back()->scrollViewItemIndex == 4;
  // lit counts from the end of the sorted items: of five, 1 lights the last, 2 the last two and 3
  // the last three.
  const size_t count = items.size(), lit = currindex == 4 ? (isPair ? 2 : 1) : currindex == 5 ? 1 : 3;
  for (size_t i = 0; i < count; i++) {
    items[i]->object->SetSiblingIndex(i);
    // For a pair among five cards, 7 - i swaps the last two depths: i = 3 gets 4 and i = 4 gets 3.
    // The sibling indices keep the sorted order.
    items[i]->SetDepth(static_cast<int32>(isPair && i >= 3 ? 7 - i : i));
    Light(*items[i]->object, i + lit >= count);
  }
}

void CustomScrollView_ac::Light(const SceneObject& item, bool isLit) const {
  const float alpha = isLit ? 1 : 40 / 255.0f;
  const Color dim = currindex == 4 ? Color{0.6117647f, 0.6117647f, 0.6117647f, 1} : Color{0.5038f, 0.5488f, 0.6118f, 1};
  for (auto& sprite : item.GetAllBelow<Sprite>(true)) {
    // The names of the scene objects choose the treatment, so renaming one changes its look. A
    // hook keeps its hue and only fades, while unnamed cases are darkened but stay opaque.
    const std::string& name = sprite->object->name;
    if (name == "NonNeedGray")
      sprite->color = Color::black;
    else if (name == "hook")
      sprite->color.a = alpha;
    else if (name == "NonNeed")
      sprite->color = {0, 0, 0, alpha};
    else
      sprite->color = isLit ? Color::white : dim;
  }
  for (auto& label : item.GetAllBelow<Label>(true)) label->color.a = isLit ? 1 : 0.6f;
}

void CustomScrollView_ac::Fields(FieldList& f) {
  CarouselView::Fields(f);
  f("scrollViewItems", scrollViewItems, 5);
}
