/*
 * Draws one level on the chapter map and passes clicks on it to the screen. The screen sets Order
 * and then calls UpdateInfo, which places the mark, works out from the stored progress whether the
 * level is locked, next or passed, and lets one method per state choose the icons. The name and
 * number come last and don't depend on the state. Later the screen sends each mark the id of the
 * selected level or of the one to guide to, and the mark compares it with its own.
 */
#include "features/chapters/story/StoryLevelLevelMark.h"

#include "com/com_instance.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "net/NetDataMgr.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

// Compared directly with node_type() of a level's row, so the values must stay equal to the
// numbers in the data.
enum NodeType { kNormal = 1, kBoss, kBigBoss };  // others are conditions of their own

void StoryLevelLevelMarkControl::Fields(FieldList& f) {
  f("btnLvMask", btnLvMask)("goLockArea", goLockArea)("goOpenArea", goOpenArea)("goPassArea", goPassArea);
  f("goLockedNormalLv", goLockedNormalLv)("goLockedBossLv", goLockedBossLv)("goLockedBigBossLv", goLockedBigBossLv);
  f("goOpenedNormalLv", goOpenedNormalLv)("goOpenedBossLv", goOpenedBossLv)("goOpenedBigBossLv", goOpenedBigBossLv);
  f("spPassedLevelIcon", spPassedLevelIcon)("goStarEmpty", goStarEmpty)("goStar", goStar)("spStars", spStars, 3);
  f("spSelect", spSelect)("spGuide", spGuide)("lbLvNameUnpassed", lbLvNameUnpassed)("lbLvNamePassed", lbLvNamePassed);
  f("lbLevelUnpassed", lbLevelUnpassed)("lbLevelPassed", lbLevelPassed)("spNameBgUnpassed", spNameBgUnpassed);
  f("spNameBgPassed", spNameBgPassed);
}

void StoryLevelLevelMarkPanel::Start() {
  BindClick(Control().btnLvMask, On<&StoryLevelLevelMarkPanel::OnClickMask>(this));
}

// The screen is looked up at each click, so the mark keeps no pointer to it. Without a screen
// nothing follows after Click().
void StoryLevelLevelMarkPanel::OnClickMask() {
  Click();
  if (auto screen = GameUIRoots::Get<StoryLevelScreen2>()) screen->OnClickMaskId(mInstId);
}

// Another level's id hides the sprite, so one call on all marks also clears the former choice. An
// activity passes 0 to clear them.
void StoryLevelLevelMarkPanel::OnSetSelectInstId(int32 instId) { Show(Control().spSelect, instId == mInstId); }
void StoryLevelLevelMarkPanel::OnSetGuildInstId(int32 instId) { Show(Control().spGuide, instId == mInstId); }

// A record in world 1 means passed. Otherwise, once a level of this kind has been played, only the
// level that the store names as next is Next. With last at 0, or with no next level,
// IsInstanceUnlock decides instead.
StoryLevelLevelMarkPanel::State StoryLevelLevelMarkPanel::StateOf(const Data::Instance& row) const {
  auto store = Store();
  if (store->GetInstInfo(row.id(), 1)) return State::Passed;
  const int32 last = row.chapter_type() == Proto::CS::IT_Hero ? store->InstLastJyId : store->InstLastNormalId;
  auto next = last != 0 ? store->GetNextInst() : nullptr;
  const bool isNext = next ? next->id() == row.id() : store->IsInstanceUnlock(row);
  return isNext ? State::Next : State::Locked;
}

void StoryLevelLevelMarkPanel::UpdateInfo(const Data::Instance& row) {
  auto& control = Control();
  mInstId = row.id();
  object->localPosition = {static_cast<float>(row.pos_x()), static_cast<float>(row.pos_y()), 0};
  // Marks are reused for other chapters and may have been hidden there, so this one is shown again
  // before ShowLocked or ShowNext decides.
  Show(object, true);
  // Has to come before ShowNext, which turns it on again for the level to be played.
  Show(control.spSelect, false);
  const State state = StateOf(row);
  const bool isPassed = state == State::Passed;
  Show(control.goLockArea, state == State::Locked);
  Show(control.goOpenArea, state == State::Next);
  Show(control.goPassArea, isPassed);
  if (state == State::Locked) ShowLocked(row);
  if (state == State::Next) ShowNext(row);
  if (isPassed) ShowPassed(row);
  Show(control.goStarEmpty, isPassed);
  Show(control.goStar, isPassed);
  control.btnLvMask->SetEnabled(state != State::Locked);
  Show(control.spGuide, state == State::Next);
  ShowName(row);
}

// ---- Looks

static bool IsNormalChapter(const Data::Instance& row) {
  // After false the callers go on with type 0, which equals no NodeType, so none of the icons is
  // shown.
  if (row.chapter_type() == Proto::CS::IT_General) return true;
  Console::Error("No icon for levels of the type " + std::to_string(row.chapter_type()));
  return false;
}

void StoryLevelLevelMarkPanel::ShowLocked(const Data::Instance& row) {
  auto& control = Control();
  Show(control.lbLevelUnpassed, true);
  const int32 type = IsNormalChapter(row) ? row.node_type() : 0;
  Show(control.goLockedNormalLv, type == kNormal);
  Show(control.goLockedBossLv, type == kBoss);
  Show(control.goLockedBigBossLv, false);
  // In a general chapter only normal and boss levels are seen while locked. A big boss (3) or a
  // conditional type such as 7 hides the whole mark.
  if (row.chapter_type() == Proto::CS::IT_General && type != kNormal && type != kBoss) Show(object, false);
}

void StoryLevelLevelMarkPanel::ShowNext(const Data::Instance& row) {
  auto& control = Control();
  Show(control.spSelect, true);
  const int32 type = IsNormalChapter(row) ? row.node_type() : 0;
  // Type 0 can also stand for a chapter that isn't general, so the chapter type is asked again.
  // Without that, such levels would count as conditional and be hidden.
  const bool isOther = row.chapter_type() == Proto::CS::IT_General && (type < kNormal || type > kBigBoss);
  // A conditional type, say 7, looks like a big boss when its check succeeds; otherwise the mark
  // is hidden below. Big ones carry no number.
  const bool isBig =
      type == kBigBoss || (isOther && SensibilityEventManager::Instance()->CheckSensibilityCds(row.node_type()));
  Show(control.goOpenedNormalLv, type == kNormal);
  Show(control.goOpenedBossLv, type == kBoss);
  Show(control.goOpenedBigBossLv, isBig);
  Show(control.lbLevelUnpassed, !isBig);
  if (isOther && !isBig) Show(object, false);
}

void StoryLevelLevelMarkPanel::ShowPassed(const Data::Instance& row) {
  auto& control = Control();
  Show(control.lbLevelUnpassed, false);
  Show(control.lbLevelPassed, row.node_type() == kNormal || row.node_type() == kBoss);
  control.spPassedLevelIcon->spriteName = row.background();
  // Used without a check, because UpdateInfo calls this only after StateOf has found the same
  // record.
  const int32 stars = Store()->GetInstInfo(row.id(), 1)->pass_star();
  // With 2 stars, indices 0 and 1 are shown and index 2 is hidden.
  for (size_t i = 0; i < control.spStars.size(); i++) Show(control.spStars[i], static_cast<int32>(i) < stars);
}

// Numbers behind the name are left out: the mark has its own, unless the name begins with it.
void StoryLevelLevelMarkPanel::ShowName(const Data::Instance& row) {
  constexpr int32 kLeast = 90, kMargin = 13;
  auto& control = Control();
  std::string name = GetUIText(row.lv_name());
  const size_t digit = name.find_first_of("0123456789");
  // "Harbour 12" is cut to "Harbour ", while "3 Gates" begins with its digit and stays whole.
  if (digit != std::string::npos && digit > 0) name.resize(digit);
  for (auto& label : {control.lbLvNameUnpassed, control.lbLvNamePassed}) label->SetText(name);
  // The texts must be set before this, as the widths are read from the labels. A label 80 wide
  // gives 90 here and 80 + 13 = 93 for the passed look.
  control.spNameBgUnpassed->SetWidth(std::max(control.lbLvNameUnpassed->Width(), kLeast));
  control.spNameBgPassed->SetWidth(std::max(control.lbLvNamePassed->Width() + kMargin, kLeast));
  // Only the last digit is kept: Order 0 gives "1", 9 gives "0" and 10 gives "1" again.
  const std::string number = digit == 0 ? "" : std::to_string((Order + 1) % 10);
  for (auto& label : {control.lbLevelUnpassed, control.lbLevelPassed}) SetTxt(label, number);
}
