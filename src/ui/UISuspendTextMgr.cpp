/*
 * Queues short texts and attribute changes, shows them in one rising list that fades as a whole,
 * and separately rolls a battle score. The static pushes only fill waiting_; the routine begun in
 * Awake takes them out in batches, ShowTip turns each into a line in tTips, and ShowTipsFade
 * clears those lines. commonTipList runs alongside: a text stands there from its push until a
 * while after it is shown, and is refused meanwhile. fade_ must be stopped before lines are added
 * or tTips is emptied from outside, or the old fade would remove the newcomers.
 */
#include "ui/UISuspendTextMgr.h"

#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Items.h"
#include "engine/animation/Animation.h"
#include "engine/scene/Time.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/items/equips/EquipEntryControl.h"
#include "features/quests/passport/PassportLevelUpTip.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/session/RelaySceneClient.h"
#include "features/soulcores/growth/SoulCoreLevelUpScreen.h"
#include "player/auto/PlayerAIeditor.h"
#include "ui/AllScreens.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Proto::CS::EquipWashType;

void UISuspendTextMgr::Awake() {
  // Until this is set the static pushes quietly do nothing, so a tip pushed earlier is lost.
  s_instance = this;
  Show(lbCommonTips, false);
  Show(lbBattleScore, false);
  Show(lbAttrTips, false);
  StartRoutine(ShowPropChangeText());
}

// --- what is to come ---

void UISuspendTextMgr::Push(Tip tip) {
  if (s_instance) s_instance->waiting_.push_back(std::move(tip));
}

// The text is barred as soon as it is pushed, not when it shows, so a repeat is refused while the
// first one still waits behind a loading screen.
void UISuspendTextMgr::PushCommonTipText(const std::string& tips, bool) {
  if (!s_instance || Has(s_instance->commonTipList, tips)) return;
  s_instance->commonTipList.push_back(tips);
  Push({.text = tips});
}

void UISuspendTextMgr::PushEither(bool isFirst, const std::string& first, const std::string& second) {
  // The opposite text goes first, with its bar in commonTipList. With on, off, on in quick
  // succession the third push finds "on" free again, because the second has taken it back.
  if (s_instance) s_instance->TakeBack(GetUIText(isFirst ? second : first));
  PushCommonTipText(GetUIText(isFirst ? first : second));
}
void UISuspendTextMgr::TakeBack(const std::string& text) {
  std::erase(commonTipList, text);  // it may be so again in a moment
  // Attribute tips are passed over: their text is a key of the language table, not a line to be
  // read.
  std::erase_if(waiting_, [&](auto& tip) { return !tip.isAttribute && tip.text == text; });
  Forget(SameAs({.text = text}));
  if (tTips.empty()) StopRoutine(fade_);  // it would take along what comes next
}

// Ids below 1000000 are looked up as items, the others as equipment: 999999 is an item, 1000000 an
// equip. An id without a row leaves the name empty, and the tip is pushed all the same.
void UISuspendTextMgr::PushItemGetTipText(int32 itemId, int32 itemCount) {
  constexpr int32 kFirstEquip = 1000000;
  auto data = DataManager::Instance();
  std::string name;
  if (auto item = itemId < kFirstEquip ? data->GetItemInfo(itemId) : nullptr) name = FullName(*item);
  if (auto equip = itemId >= kFirstEquip ? data->GetEquipInfo(itemId) : nullptr) name = GetUIText(equip->name());
  PushCommonTipText(GetUIText("uiNPCStoreObtainNum", {std::to_string(itemCount), name}));
}

void UISuspendTextMgr::PushAttrTipText(float old_value, float new_value, int32 attr_type, SuspendTextColor change_type,
                                       bool) {
  const std::string name = Ex::GetAttributeName(static_cast<EquipWashType>(attr_type));
  Push({name, true, attr_type, old_value, new_value, change_type});
}

// Type 0 stands for "no type": the values are then written by ToText instead of the format of an
// EquipWashType. Neither overload asks commonTipList; repeats of an attribute are merged in GoOn.
void UISuspendTextMgr::PushAttrTipText(float old_value, float new_value, const std::string& attrName,
                                       SuspendTextColor change_type, bool) {
  Push({attrName, true, 0, old_value, new_value, change_type});
}

// --- what is seen, by the player's own clock: in a fight's menu that of the game stands ---

static bool ShowsNewLevel() {
  const auto season = GameUIRoots::Get<PassportScreen>();
  const auto isOfCore = [](auto& screen) { return IsOneOf<SoulCoreLevelUpScreen>(*screen) && !screen->IsClosed(); };
  return RoleLevelUpScreen::shown || std::ranges::any_of(ScreensMade(), isOfCore) ||  // which may still load
         (season && season->control->levelUpTip->object->ActiveInHierarchy());
}

// Runs as long as the component does and looks every 0.2 s. What is pushed while a screen holds
// the tips back stays in waiting_ and comes out as one batch later.
Routine UISuspendTextMgr::ShowPropChangeText() {
  while (true) {
    // Behind the one nobody would have read them; on the others they would lie over what has grown.
    if (!waiting_.empty() && !GameUIRoots::Get<LoadingPanel>() && !ShowsNewLevel()) {
      Raise();
      // In a room's fight nobody asks any more who has come in.
      std::erase_if(waiting_, [](auto& tip) { return tip.isAgain && RelaySceneClient::Instance; });
      // The count is taken beforehand, so tips pushed during the batch wait for the next round and
      // can't put off the fade for ever.
      for (size_t left = waiting_.size(); left > 0 && !waiting_.empty(); left--) {  // they may be dropped meanwhile
        const Tip tip = waiting_.front();
        // It leaves the queue before it is shown: a tip that fails isn't tried again, and Drop may
        // empty the queue during the wait below.
        waiting_.erase(waiting_.begin());
        Guard("tip", [&] { ShowTip(tip); });
        AWAIT(RealSeconds(0.15f));
      }
      // Also needed if nothing new was shown, since Raise has stopped the fade of the older lines.
      // The list is empty if Drop came in between or a change was undone.
      if (!tTips.empty()) fade_ = StartRoutine(ShowTipsFade());
    }
    AWAIT(RealSeconds(0.2f));
  }
}

// The list slides up once for those that come together; what is fading is seen again.
void UISuspendTextMgr::Raise() {
  constexpr float kStep = 100;
  Show(tipsGrid, true);
  // An empty list starts from 0 and slides to 100. One still seen at 100 stays there, and one
  // caught at 40 goes on to 140.
  const float y = tTips.empty() ? 0 : tipsGrid->object->localPosition.y;
  if (!tTips.empty()) {
    // Stopped before the lines are made opaque again, otherwise it would go on to destroy them.
    StopRoutine(fade_);
    for (auto& tip : tTips)
      if (tip.shown) tip.shown->GetOrAdd<AlphaTween>()->PlayFrom(1, 1, 0);
  }
  if (y < kStep) tipsGridPos->PlayFrom({0, y, 0}, {0, y + kStep, 0}, tipsGridPos->duration);
}

void UISuspendTextMgr::ShowTip(Tip tip) {
  Handle<SceneObject>& shown = tip.shown;
  if (tip.isAttribute) {
    // The attribute is back where it began: its old line is gone and no new one is made.
    if (!GoOn(tip)) return;
    shown = MakeAttributeTip(tip);
  } else {
    Forget(SameAs(tip));  // who clicks on and on reads one line
    auto label = AddChild(tipsGrid->object, lbCommonTips);
    label->SetText(tip.text);
    // The time starts with the showing, so waiting in the queue doesn't use it up.
    StartRoutine(CommonTipCool(tip.text));
    shown = label->object;
  }
  shown->localScale = lbCommonTips->object->localScale;
  constexpr size_t kMost = 12;  // more run off the display, if he claims one reward after the other
  // The thirteenth line pushes out the oldest.
  if (tTips.size() >= kMost) Forget(tTips.begin());
  // Only now, with the handle set: Raise, Forget and the fade reach the line through this copy.
  tTips.push_back(tip);
  shown->GetOrAdd<AlphaTween>()->PlayFrom(0, 1, 0.1f);
  tipsGrid->Reposition();
}

std::vector<UISuspendTextMgr::Tip>::iterator UISuspendTextMgr::SameAs(const Tip& tip) {
  return std::ranges::find_if(tTips,
                              [&](auto& one) { return one.isAttribute == tip.isAttribute && one.text == tip.text; });
}
// Takes the end as well, so the result of SameAs can be passed on unchecked. Iterators into tTips
// are void afterwards.
void UISuspendTextMgr::Forget(std::vector<Tip>::iterator shown) {
  if (shown == tTips.end()) return;
  DestroyNow(shown->shown);
  tTips.erase(shown);
}

// What changes again and again keeps to one line: many would cover the page. False: it is as it was.
bool UISuspendTextMgr::GoOn(Tip& tip) {
  tip.since = tip.old_value;
  auto before = SameAs(tip);
  if (before == tTips.end()) return true;
  // Read before Forget removes the line. After 100 to 120, a change from 120 to 90 counts from 100
  // and shows a red 10; one from 90 to 100 then leaves nothing to show.
  tip.since = before->since;
  tip.change_type =
      tip.new_value < tip.since ? SuspendTextColor::SuspendTextColor_Red : SuspendTextColor::SuspendTextColor_Green;
  Forget(before);
  tipsGrid->Reposition();
  return tip.new_value != tip.since;
}

Handle<SceneObject> UISuspendTextMgr::MakeAttributeTip(const Tip& tip) {
  auto line = AddChild(tipsGrid->object, lbAttrTips);
  const bool isUp = tip.change_type == SuspendTextColor::SuspendTextColor_Green;
  // Counted from since, not old_value: 100 to 120 and then to 150 shows 50, while the number rolls
  // from 120 only.
  const float difference = std::abs(tip.since - tip.new_value);
  const std::string text = tip.attr_type
                               ? Ex::SetValToStringType(difference, static_cast<EquipWashType>(tip.attr_type), true)
                               : ToText(difference);
  Show(line->spCompare, true);
  const char* arrow = isUp ? "Pic_Arrow1" : "Pic_Arrow2";
  line->spCompare->spriteName = arrow;
  if (auto effect = line->effect->Get<Sprite>()) effect->spriteName = arrow;
  Show(line->lbCompareAdd, isUp);
  Show(line->lbCompareReduce, !isUp);
  (isUp ? line->lbCompareAdd : line->lbCompareReduce)->SetText(text);
  // The clips are optional; with fewer than two the arrow stands still.
  if (auto arrowClips = line->spCompare->Get<Animation>(); arrowClips && attrChangeAnis.size() > 1)
    arrowClips->Play(attrChangeAnis[isUp ? 0 : 1]);
  line->lbEquipAttributeForCompare->SetText(AttributeLine(tip, tip.new_value));
  StartRoutine(ShowAttrChangeText(line->lbEquipAttribute, tip));
  return line->object;
}

std::string UISuspendTextMgr::AttributeLine(const Tip& tip, float value) {
  return GetUIText(tip.text) + GetUIText("uiColon") + "[E2D2AE]" +
         (tip.attr_type ? Ex::SetValToStringType(value, static_cast<EquipWashType>(tip.attr_type), true)
                        : ToText(value)) +
         "[-]";
}

// Counts to the new value in whole numbers, faster and faster.
Routine UISuspendTextMgr::ShowAttrChangeText(Handle<Label> label, Tip tip) {
  // From 0 to 10 it shows 1, 2, 4, 6, 7, 8, 9 and is done at the eighth step, after 0.4 s.
  constexpr int32 kSteps = 20;
  const float way = std::abs(tip.old_value - tip.new_value);
  float value = tip.old_value;
  label->SetText(AttributeLine(tip, value));
  for (int32 step = 1; step <= kSteps; step++) {
    AWAIT(RealSeconds(0.05f));
    // The line may have been destroyed during the wait, by a newer change, the fade or Drop.
    if (!label) co_return;
    value = Maths::Lerp(value, tip.new_value, static_cast<float>(step) / kSteps);
    value = tip.old_value > tip.new_value ? std::floor(value) : std::ceil(value);
    // Rounding can overshoot: from 0.2 to 0.7 the first step gives 1. That ends the loop unseen,
    // and the exact value is set below.
    if (std::abs(tip.old_value - value) >= way) break;
    label->SetText(AttributeLine(tip, value));
  }
  label->SetText(AttributeLine(tip, tip.new_value));
}

// A stripped size of 20 still gets the least, 1.5 s; one of 40 gets 2.5 s.
static float TimeToRead(const std::string& text) {
  constexpr float kLeast = 1.5f, kNotice = 0.5f, kLetter = 0.05f;  // s; one looks there first
  return std::max(kLeast, kNotice + kLetter * static_cast<float>(Label::StripMarkup(text).size()));
}

Routine UISuspendTextMgr::ShowTipsFade() {
  constexpr float kGlimpse = 0.5f;  // s
  float time = 0;
  // The longest text decides for the whole list. Attribute lines count as empty and get the least
  // time, so the wait left after the glimpse is never below 1 s.
  for (auto& tip : tTips) time = std::max(time, TimeToRead(tip.isAttribute ? "" : tip.text));
  AWAIT(RealSeconds(kGlimpse));
  if (GameUIRoots::Get<LoadingPanel>()) {  // whoever is led away as they come reads them where he arrives
    for (auto& tip : tTips)
      if (!tip.isAttribute) Push({.text = tip.text, .isAgain = true});
  } else {
    AWAIT(RealSeconds(time - kGlimpse));
    for (auto& tip : tTips)
      if (tip.shown) tip.shown->GetOrAdd<AlphaTween>()->PlayFrom(1, 0, 0.5f);
    AWAIT(RealSeconds(0.5f));
  }
  for (auto& tip : std::exchange(tTips, {})) Destroy(tip.shown);
  Show(tipsGrid, false);
}

void UISuspendTextMgr::Drop() {
  if (!s_instance) return;
  // A waiting text has no CommonTipCool running yet, so without this it would stay barred for
  // good. Those already shown free themselves.
  for (auto& tip : std::exchange(s_instance->waiting_, {})) std::erase(s_instance->commonTipList, tip.text);
  s_instance->StopRoutine(s_instance->fade_);  // it would take along what comes next
  for (auto& tip : std::exchange(s_instance->tTips, {})) Destroy(tip.shown);
}

Routine UISuspendTextMgr::CommonTipCool(std::string text) {
  AWAIT(RealSeconds(1.5f));
  // May be absent, if TakeBack has removed it in the meantime.
  auto found = std::ranges::find(commonTipList, text);
  if (found != commonTipList.end()) commonTipList.erase(found);
}

// --- the battle score ---

void UISuspendTextMgr::PushBattleScoreText(int32 currentScore, int32 newScore) {
  if (!s_instance) return;
  auto& self = *s_instance;
  self.mCurrentScore = currentScore;
  self.mNewScore = newScore;
  self.mShowScore = static_cast<float>(currentScore);
  // A label still on the display is used again with its fade restarted; only when it is gone is a
  // new one copied.
  if (self.lbShowBattleScore) {
    if (auto tween = self.lbShowBattleScore->Get<AlphaTween>()) tween->ResetToBeginning();
    return;
  }
  self.lbShowBattleScore = AddChild(self.lbBattleScore->object->Parent(), self.lbBattleScore);
  self.lbShowBattleScore->object->localPosition = self.lbBattleScore->object->localPosition;
}

void UISuspendTextMgr::Update() {
  if (!lbShowBattleScore) return;
  constexpr float kRollTime = 2;  // s
  const float target = static_cast<float>(mNewScore), way = static_cast<float>(mNewScore - mCurrentScore);
  // From 1000 to 1500 this adds 250 a second. It goes by game time, unlike the tips, so it stands
  // when the game does.
  mShowScore += Time::deltaTime * way / kRollTime;
  // The side to stop on depends on the direction; equal scores are at the target at once.
  if (way >= 0 ? mShowScore >= target : mShowScore <= target) mShowScore = target;
  lbShowBattleScore->SetText(std::to_string(ToInt(mShowScore)));
}

void UISuspendTextMgr::Fields(FieldList& f) {
  f("lbCommonTips", lbCommonTips)("lbBattleScore", lbBattleScore)("lbAttrTips", lbAttrTips)("tipsGrid", tipsGrid);
  f("tipsGridPos", tipsGridPos)("attrChangeAnis", attrChangeAnis, Optional);
}

void UISuspendTextFinish::Update() {
  if (GameAppStateManager::IsIn(GameAppState::BattlePVE) && PlayerAIeditor::isInMovieStory) OnFinish();
}
void UISuspendTextFinish::OnFinish() { Destroy(object); }
