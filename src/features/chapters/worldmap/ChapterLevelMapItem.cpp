/*
 * Draws one level on the chapter map: its lock, colours, name, required level and event icon.
 * UpdateMapItem finds the table row for the present difficulty, works out the locks, then chaos,
 * and draws the rest from these, so the order matters. Taps go to the current ChapterLevelMap, and
 * the place of a chosen event icon is added to that map's list and stays hidden until the map
 * shows them. The item for the idle rewards has LevelId 0 and is drawn by UpdateMapHook from
 * fields of the map.
 */
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "engine/physics/Collider.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideMgr.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

static constexpr Color ChaosStateColor{1, 0.372549f, 0.3058824f, 1},
    NormalStateColor{0.4509804f, 0.7176471f, 0.4627451f, 1}, UnlockStateColor{1, 1, 1, 1},
    LockedStateColor{0.6886792f, 0.6886792f, 0.6886792f, 1}, EnterLevelLockedColor{0.5333333f, 0.2f, 0.1882353f, 1},
    UnlockEnterLevelColor{0.7607843f, 0.6901961f, 0.6117647f, 1};
static constexpr Color kLockedArea{0.3490566f, 0.3490566f, 0.3490566f, 1},
    kLockedBg{0.6431373f, 0.6431373f, 0.6431373f, 1};

static Handle<ChapterLevelMap> PresentMap() { return LevelSelectPanel::wmc()->cur_map; }

void ChapterLevelMapItem::Fields(FieldList& f) {
  f("LevelId", LevelId, Optional)("spLevelArea", spLevelArea)("spLevelBg", spLevelBg);
  f("polygonCollider", polygonCollider, Optional)("spLevelEventPos", spLevelEventPos, Optional);
  f("lbLevelName", lbLevelName, Optional)("lbEnterLevel", lbEnterLevel, Optional)("spDiffIcon", spDiffIcon, Optional);
  f("tweenScale", tweenScale, Optional)("tweenPosition", tweenPosition, Optional);
}

// The tutorial's copy of it isn't seen.
void ChapterLevelMapItem::Awake() {
  auto guide = GuideMgr::Instance;
  if (!guide || !guide->mBtnCloneParent || object->Parent() != guide->mBtnCloneParent->object) return;
  if (auto sprite = Get<Sprite>()) sprite->color = {1, 1, 1, 0};
}

void ChapterLevelMapItem::Start() {
  // The item for the idle rewards is bound by the map itself.
  if (LevelId > 0) BindClick(polygonCollider, On<&ChapterLevelMapItem::OnClickLevel>(this));
  for (auto& place : spLevelEventPos) BindClick(place, On<&ChapterLevelMapItem::OnClickEventIcon>(this));
}

void ChapterLevelMapItem::OnClickLevel() {
  if (auto map = PresentMap()) map->ClickLevel(this);
}

// ---- A level

void ChapterLevelMapItem::UpdateMapItem() {
  auto store = Store();
  tInstData = DataManager::Instance()->GetInstByIdByDiff(LevelId, store->MapWorld());
  Show(object, static_cast<bool>(tInstData));
  if (!tInstData) return;
  isInstanceUnlock = store->IsInstanceUnlock(*tInstData);
  isLvLimitUnlock = store->IsInstanceLevelLimitUnlock(tInstData);
  isChapterQuestUnlock = true;
  isChaos = false;
  // A pulse left from before would go on overwriting the colour set below.
  if (auto pulse = spLevelArea->Get<ColorTween>()) pulse->SetEnabled(false);
  spLevelBg->color = isUnlock() ? Color::white : kLockedBg;
  spLevelArea->spriteName = "level_area";
  if (!isUnlock()) {
    spLevelArea->color = kLockedArea;
    spLevelArea->spriteName = "level_locked";
  } else if (!store->IsInstancePass(tInstData->id(), store->MapWorld())) {
    spLevelArea->color = UnlockStateColor;
    spLevelArea->spriteName = "level_open";
    spLevelArea->object->GetOrAdd<ColorTween>()->PlayFrom(UnlockStateColor, {1, 1, 1, 0}, 0.5f);
  } else {
    // Has to be known before UpdateChapterEvent, which reads it. A level in chaos keeps the plain
    // level_area sprite, in the chaos colour.
    isChaos = NoteChaos();
    spLevelArea->color = isChaos ? ChaosStateColor : NormalStateColor;
    if (!isChaos) spLevelArea->spriteName = "level_done";
  }
  ShowName();
  ShowEnterLevel();
  UpdateChapterEvent();
}

// One level is in chaos for those whom the tutorial has led there, the others when the server says so.
bool ChapterLevelMapItem::NoteChaos() {
  constexpr const char* kSeen = "heighChaosLevelGuide";
  auto store = Store();
  // The guided level doesn't ask for the server's events. It is in chaos while the ring of chaos
  // runs, which also saves the sign, and afterwards if the saved sign reads 1 or more; a player
  // without it sees a normal level.
  if (!LevelSelectPanel::IsGuidedToChaos(*tInstData))
    return store->IsInstanceInEvent(RET_LevelChaos, tInstData) ||
           store->IsInstanceInEvent(RET_HighLevelChaos, tInstData);
  if (store->CurrentGuide.CurrentRing == LevelSelectPanel::kRingOfChaos)
    CClientSendMessage::SaveRoleSignStrValue(kSeen, "1");
  else if (Ex::ParseInt(store->GetSignStrValue(kSeen)) < 1)
    return false;
  // Sets the flag and returns true in one.
  return store->IsHeiChaosGuide = true;
}

void ChapterLevelMapItem::ShowName() {
  SetTxt(lbLevelName, GetUIText(tInstData->lv_name()));
  spDiffIcon->color = lbLevelName->color = isUnlock() ? UnlockStateColor : LockedStateColor;
}

void ChapterLevelMapItem::ShowEnterLevel() {
  auto& role = *Store()->RoleBaseInfo;
  const int32 needed = tInstData->enter_level(), extra = tInstData->enter_exlevel();
  const std::string extraPart = extra < 1 ? "" : "(" + std::to_string(extra) + ")";
  Show(lbEnterLevel, needed > 1 || extra > 0);  // everybody has level 1
  const bool isTooLow = role.level() < needed;
  // With needed 60 and extra 5, a player below level 60 sees "[Lv.60(5)]" in one colour. From 60
  // on, the "(5)" has its own colour, chosen by whether top_level reaches 5, and "[-]" ends it.
  const std::string color = isTooLow ? "" : role.top_level() < extra ? "[883330]" : "[91b9ff]";
  lbEnterLevel->SetText("[Lv." + std::to_string(needed) + color + extraPart + (isTooLow ? "" : "[-]") + "]");
  lbEnterLevel->color = isTooLow ? EnterLevelLockedColor : UnlockEnterLevelColor;
}

// ---- The idle rewards

void ChapterLevelMapItem::UpdateMapHook() {
  auto map = LevelSelectPanel::wmc()->cur_map;
  // There are three looks: open, waiting (its level is unlocked but not won yet) with a clear
  // area, and locked. The map's fields must be up to date before this call.
  const bool isWaiting = !map->ishookOpen && map->HookLevel() && Store()->IsInstanceUnlock(*map->HookLevel());
  spLevelBg->color = map->ishookOpen || isWaiting ? Color::white : kLockedBg;
  spLevelArea->color = map->ishookOpen ? (map->isChaos ? ChaosStateColor : NormalStateColor)
                       : isWaiting     ? Color{1, 1, 1, 0}
                                       : kLockedArea;
}

// ---- Events

void ChapterLevelMapItem::AddEventPriority(RandomEventType type) {
  auto tables = DataManager::Instance();
  // A tie keeps the type added first, so the order of the calls in UpdateChapterEvent counts.
  if (eventTypeToShow == RET_None ||
      tables->GetLevelRandomEventPriority(type) > tables->GetLevelRandomEventPriority(eventTypeToShow))
    eventTypeToShow = type;
}

void ChapterLevelMapItem::UpdateChapterEvent() {
  if (!tInstData) return;
  auto store = Store();
  eventTypeToShow = RET_None;
  isAbyssGrave = store->IsInstanceInEvent(RET_AbyssGrave, tInstData);
  isGoldChest = store->IsInstanceInEvent(RET_GoldChest, tInstData);
  if (isAbyssGrave) AddEventPriority(RET_AbyssGrave);
  if (isGoldChest) AddEventPriority(RET_GoldChest);
  // A level in chaos by the tutorial alone has neither event, and so counts as RET_HighLevelChaos.
  if (isChaos)
    AddEventPriority(store->IsInstanceInEvent(RET_LevelChaos, tInstData) ? RET_LevelChaos : RET_HighLevelChaos);
  for (auto& place : spLevelEventPos) Show(place, false);
  if (spLevelEventPos.empty() || eventTypeToShow == RET_None || !isUnlock()) return;
  const int32 places = static_cast<int32>(spLevelEventPos.size());
  // Positions count from 1 and wrap round: with 3 places, position 4 gives (4 - 1) % 3 = 0.
  // Position 0 gives -1, as the remainder keeps its sign in C++, and then no icon is shown. With a
  // single place the position isn't asked for.
  const int32 chosen = places == 1 ? 0 : (store->GetLevelRandomEventPos(eventTypeToShow, tInstData) - 1) % places;
  if (chosen < 0) return;
  auto place = spLevelEventPos[static_cast<size_t>(chosen)];
  place->spriteName = DataManager::Instance()->GetLevelRandomEventIcon(eventTypeToShow);
  PresentMap()->AddRandomEventPos(place->object);  // they come up together
}

void ChapterLevelMapItem::OnClickEventIcon() {
  if (eventTypeToShow == RET_None) return;
  Click();
  // The other events answer with the click alone.
  if (eventTypeToShow == RET_HighLevelChaos) GameUIRoots::ShowHelperDialog("19");
  if (eventTypeToShow == RET_LevelChaos) GameUIRoots::ShowHelperDialog("3");
}
