// Where the bars over heads stand, so that they cover neither each other nor what is fixed on the display.
#include <cmath>

#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/controls/Slider.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/trial/fight/TTOBFightUIControl.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

static constexpr float kBarWidth = 82;

float MonsterHpBarUI::Top() const { return EntryNameLab->Text().empty() ? 25 : 40; }
float MonsterHpBarUI::HalfWidth() const { return std::max(kBarWidth, static_cast<float>(spNameNoraml->Width())) / 2; }
bool MonsterHpBarUI::SharesName(const MonsterHpBarUI& other) const {
  return EntryNameLab->Text().empty() && other.EntryNameLab->Text().empty() &&
         spNameNoraml->Text() == other.spNameNoraml->Text();
}

// Where several stand behind one another, their bars stand above one another. They glide there: amid a fight foes pass
// each other all the time.
void MonsterHpBarUI::MakeRoom() {
  constexpr float kBar = 6, kPace = 500;  // the latter in units a second
  if (!slider->object->ActiveSelf()) return lift_.reset();
  Vector3& here = object->localPosition;
  const float head = here.y;
  if (!std::isfinite(head)) return lift_.reset();  // it comes back with him
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  for (size_t i = 0; i < bars.size() && bars[i].Get() != this;) {
    const auto& other = bars[i++];
    if (!other || other->IsBoss || !other->slider->object->ActiveInHierarchy()) continue;
    const Vector3 there = other->object->localPosition;
    const float size = std::max(object->localScale.x, other->object->localScale.x);
    const bool isOne = SharesName(*other);  // whoever shows the name: they would change places in each frame
    const float width = isOne ? kBarWidth : HalfWidth() + other->HalfWidth();
    const float below = other->CurEnduranceView->object->ActiveSelf() ? 19 : 11;
    const float height = ((isOne ? kBar : other->Top()) + below) * size;
    const bool isFree = std::abs(here.x - there.x) >= width * size || std::abs(here.y - there.y) >= height;
    if (isFree || !(there.y + height > here.y)) continue;  // the place of who is endlessly far is no number
    here.y = there.y + height;
    i = 0;  // somebody else's may be there
  }
  const float lift = here.y - head;
  lift_ = Maths::MoveTowards(lift_.value_or(lift), lift, kPace * Time::deltaTime);
  here.y = head + *lift_;
}

// Of a throng with one name only the highest says it, so that the bars stay near their heads.
bool MonsterHpBarUI::IsNamedAbove() const {
  constexpr float kThrong = 120;
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  return std::ranges::any_of(bars, [this](auto& other) {
    if (!other || other->IsBoss) return false;
    const Vector3 way = other->object->localPosition - object->localPosition;
    const float reach = kThrong * object->localScale.x;
    return way.y > 0 && way.y < reach && std::abs(way.x) < reach && other->slider->object->ActiveInHierarchy() &&
           SharesName(*other);
  });
}

bool MonsterHpBarUI::IsBelow(Handle<SceneObject> thing, Vector2 halfOfThing, float lift) const {
  if (!thing || !thing->ActiveInHierarchy()) return false;
  const float half = HalfWidth() * object->localScale.x, top = Top() * object->localScale.x;
  Vector3 way = WayTo(*thing);
  way.y += lift;
  return std::abs(way.x) < halfOfThing.x + half && way.y > -halfOfThing.y && way.y < halfOfThing.y + top;
}
Vector3 MonsterHpBarUI::WayTo(const SceneObject& thing) const {
  return object->Parent()->InverseTransformPoint(thing.Position()) - object->localPosition;
}

// The cards of a trial's party, if this bar would lie under them.
constexpr Vector2 kHalfOfCards{125, 148};
Handle<SceneObject> MonsterHpBarUI::CardsAbove() const {
  auto trial = GameUIRoots::Get<TTOBFightUIScreen>();
  if (!trial || !trial->control) return nullptr;
  auto cards = trial->control->mRoleInfo->object;
  return IsBelow(cards, kHalfOfCards, 42) ? cards : nullptr;
}

// A partner's bar moves to their side; those of foes are hidden there.
void MonsterHpBarUI::EvadeCards() {
  if (!pro.As<UnitRoleInfo>()) return;
  if (auto cards = CardsAbove())
    object->localPosition.x += WayTo(*cards).x + kHalfOfCards.x + HalfWidth() * object->localScale.x;
}

// Those that would lie under a boss's bar, the counter of hits, the phrases for a team or the cards of a trial's party,
// or leave the display, aren't shown.
bool MonsterHpBarUI::IsCovered() const {
  constexpr float kHalfOfBoss = 282;
  if (!pro.As<UnitRoleInfo>() && CardsAbove()) return true;
  const float half = HalfWidth() * object->localScale.x, top = Top() * object->localScale.x;
  if (object->localPosition.y + top > UIRoot::DisplaySize().y / 2) return true;
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (panel && IsBelow(panel->control->hitTitle, {95, 36})) return true;
  auto team = panel ? panel->control->teamInfoPanel : nullptr;
  if (team && IsBelow(team->quickChatPanel, {165, 165})) return true;
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  return std::ranges::any_of(bars, [=, this](auto& boss) {
    if (!boss || !boss->IsBoss || !boss->content->ActiveSelf()) return false;
    const Vector3 here = object->localPosition, there = boss->object->localPosition;
    const float below = boss->EntryNameLab->Text().empty() ? 22 : 44;
    return here.y + top > there.y - below && std::abs(here.x - there.x) < half + kHalfOfBoss;
  });
}
