/*
 * Draws one chapter of the world map as a strip entry: its name, a row of level nodes joined by
 * lines, and icons for what is going on in it. UpdateChapterItem redraws the entry and goes
 * through UpdateChapterEvent, which rebuilds the icons, the three event flags and the waiting
 * tips. UpdateChapterRewards refreshes the idle reward icon alone. ShowChapterTips reads those
 * flags and uses up the tips, so it has something to show only after such a rebuild.
 */
#include "features/chapters/worldmap/ChapterTabItem.h"

#include "core/ExUIEvent.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

void ChapterTabItem::Fields(FieldList& f) {
  f("ChapterId", ChapterId, Optional)("lbChapterName", lbChapterName)("btnChapter", btnChapter);
  f("instanceList", instanceList, 5)("instancePointList", instancePointList, 5);
  f("instanceLineList", instanceLineList, 4)("eventGird", eventGird)("spSelect", spSelect);
}

void ChapterTabItem::Start() { BindClick(btnChapter, On<&ChapterTabItem::OnClickChapterItem>(this)); }

void ChapterTabItem::OnClickChapterItem() {
  auto map = LevelSelectPanel::wmc();
  // Clicks are dropped while the camera moves and when the map already shows this chapter.
  if (map->moveCamera || (map->cur_chapter && map->cur_chapter->chapterID == ChapterId)) return;
  Click();
  map->ClickToChapterMap(ChapterId, false);
}

// ---- Levels

void ChapterTabItem::UpdateChapterItem() {
  constexpr Color kChaos{0.8705882f, 0.2235294f, 0.2235294f, 1}, kLocked{0.7019608f, 0.7019608f, 0.7019608f, 1},
      kLockedMark{0.28f, 0.3f, 0.36f, 1};  // it is golden itself
  lbChapterName->SetText(GetUIText(LevelSelectPanel::TitleName + std::to_string(ChapterId)));
  UpdateChapterEvent();
  auto store = Store();
  const auto levels = DataManager::Instance()->GetInstanceChapterByChapterId(ChapterId);
  // Stops at the shorter list: a chapter with three levels touches three nodes. The marks need an
  // entry for each node reached and the lines one fewer, because at() throws past the end.
  for (size_t i = 0; i < instanceList.size() && i < levels.size(); i++) {
    auto level = levels[i];
    auto mark = instancePointList.at(i);
    const bool isOpen = store->IsInstanceUnlock(*level);
    const bool isInChaos =
        store->IsInstanceInEvent(RET_LevelChaos, level) || store->IsInstanceInEvent(RET_HighLevelChaos, level);
    instanceList[i]->color = isOpen ? Color::white : kLocked;
    // Line i - 1 leads to node i and shares its colour, so the first node has no line.
    if (i > 0) instanceLineList.at(i - 1)->color = isOpen ? Color::white : kLocked;
    mark->color = !isOpen ? kLockedMark : isInChaos ? kChaos : Color::white;
    // The mark stands for locked or passed. A level that is open but not yet passed shows none,
    // whatever colour it was given above.
    Show(mark, !isOpen || store->IsInstancePass(level->id(), store->MapWorld()));
  }
}

// ---- Events

void ChapterTabItem::UpdateChapterEvent() {
  // The old icons and their records go together: AddEventIcon skips a type still found in
  // eventIcons, so a leftover entry would keep its new icon from being made.
  TransformExtension::DestroyAllChild(eventGird->object);
  eventIcons.clear();
  eventIconPriority.clear();
  event_tips.clear();
  auto store = Store();
  auto isIn = [&](RandomEventType type) { return store->IsChapterInEvent(type, ChapterId, store->MapWorld()); };
  isAbyssGrave = isIn(RET_AbyssGrave);
  isGoldChest = isIn(RET_GoldChest);
  // Both kinds of chaos share one icon and one tip, filed under RET_LevelChaos.
  isChaos = isIn(RET_LevelChaos) || isIn(RET_HighLevelChaos);
  if (isAbyssGrave) AddEvent(RET_AbyssGrave);
  if (isGoldChest) AddEvent(RET_GoldChest);
  if (isChaos) AddEvent(RET_LevelChaos);
  if (!store->ChapterHookInfos.empty()) UpdateIdleIcon();
  eventGird->Reposition();
  ResetTabItemPos();
}

void ChapterTabItem::AddEvent(RandomEventType type) {
  AddEventIcon(type);
  auto store = Store();
  const std::string tip = store->GetLevelRandomEventTipsByChapter(type, ChapterId, store->MapWorld());
  // The mere presence of an entry tells ShowChapterTips that there is something to say, so an
  // empty tip must not be stored.
  if (!tip.empty()) event_tips[type] = tip;
}

void ChapterTabItem::AddEventIcon(RandomEventType type) {
  if (eventIcons.contains(type)) return;
  constexpr float kDim = 0.8773585f;
  auto panel = GameUIRoots::Get<LevelSelectPanel>();
  auto icon = AddChild(eventGird->object, panel->control->spChapterTabEvent);
  icon->color = type == RET_LevelChaos ? Color{kDim, kDim, kDim, 1} : Color::white;
  icon->spriteName = type == RET_HookRewards ? IdleIcon() : DataManager::Instance()->GetLevelRandomEventIcon(type);
  icon->object->localScale = Vector3::one;
  // The priority has to be recorded before SetEventPriority runs, since that dereferences what it
  // finds for the new icon.
  eventIconPriority.emplace_back(icon->object, DataManager::Instance()->GetLevelRandomEventPriority(type));
  eventIcons[type] = icon->object;
  SetEventPriority(icon->object);
}

// The icon of idle rewards looks like that on the chapter's own map.
std::string ChapterTabItem::IdleIcon() const {
  constexpr int32 kFullHours = 3;
  auto store = Store();
  return store->CheckHookRewardsTimeByChapter(store->MapWorld(), ChapterId, kFullHours) ? "icon_GuaJi_Man"
                                                                                        : "icon_GuaJi_Ban";
}

// Puts an icon behind the last one that is more important.
void ChapterTabItem::SetEventPriority(Handle<SceneObject> icon) {
  auto priorityOf = [this](const Handle<SceneObject>& one) -> std::optional<int32> {
    for (auto& [known, priority] : eventIconPriority)
      if (known == one) return priority;
    return std::nullopt;
  };
  auto& icons = eventGird->object->Children();
  if (icons.size() < 2) return;
  // Walks back from the end to the nearest icon of higher priority. With 5 and 3 in place and a
  // new 4 at the end, it passes itself and the 3, stops behind the 5 at place 1, and the order
  // becomes 5, 4, 3. An equal priority is passed too, so the newcomer lands before it.
  size_t place = icons.size();
  for (; place > 0; place--) {
    const Handle<SceneObject> other = icons[place - 1];
    const auto priority = priorityOf(other);
    if (other != icon && priority && *priority > *priorityOf(icon)) break;
  }
  if (place + 1 < icons.size()) icon->SetSiblingIndex(place);
}

void ChapterTabItem::UpdateIdleIcon() {
  auto store = Store();
  // The icon appears from a threshold of 1, while IdleIcon changes its picture at 3. Callers lay
  // out the grid afterwards.
  if (store->CheckHookRewardsTimeByChapter(store->MapWorld(), ChapterId, 1)) {
    AddEventIcon(RET_HookRewards);
  } else if (auto* icon = eventIcons.Find(RET_HookRewards)) {
    DestroyNow(*icon);
    eventIcons.erase(RET_HookRewards);
  }
}

void ChapterTabItem::UpdateChapterRewards() {
  UpdateIdleIcon();
  eventGird->Reposition();
  ResetTabItemPos();
}

// The rest makes room for the icons.
void ChapterTabItem::ResetTabItemPos() {
  const bool hasIcons = !eventIcons.empty();
  lbChapterName->object->localPosition = {-84, hasIcons ? 24.0f : 8.0f, 0};
  // Moving the parent of the first node shifts the whole row at once.
  if (!instanceList.empty()) instanceList[0]->object->Parent()->localPosition = {-91, hasIcons ? -32.0f : -20.0f, 0};
}

void ChapterTabItem::ShowChapterTips() {
  constexpr const char* kEvents = "3";
  bool isNew = false;
  // Erasing reports whether a tip was waiting, so several events lead to one dialog and a second
  // call stays silent until the tips are rebuilt.
  if (isAbyssGrave) isNew |= event_tips.erase(RET_AbyssGrave);
  if (isGoldChest) isNew |= event_tips.erase(RET_GoldChest);
  if (isChaos) isNew |= event_tips.erase(RET_LevelChaos);
  if (!isNew) return;
  GameUIRoots::ShowHelperDialog(kEvents);
  Store()->ChapterRandomEventTipsShowed(ChapterId, Store()->MapWorld());
}
