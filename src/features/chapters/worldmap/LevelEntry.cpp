// From a chosen level into it.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_instance.pb.h"
#include "features/chapters/FullBags.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

static void RefuseWith(const std::string& text) {
  SoundManager::PlayUISound(UISoundID::NoClick);
  UISuspendTextMgr::PushCommonTipText(text, false);
}

// Opens the details of a level; the fight itself starts from GoToLevel. A missing earlier level is
// reported before a role level that is too low.
void LevelSelectPanel::EnterLevel(Ptr<Data::Instance> row) {
  auto store = Store();
  // Cleared ahead of the checks, so it is reset even when the level is refused.
  store->NpcOpenLevel = false;
  if (!row) return;
  if (!store->IsInstanceUnlock(*row))
    return RefuseWith(DataManager::Instance()->GetPreInstancesTips(row->pre_instance_id()));
  if (!store->IsInstanceLevelLimitUnlock(row)) return RefuseWith(GetUIText("uiEnterLevelLvLimitTips"));
  OpenLevel(row);
  // Reached only when the level was opened; a refusal leaves the effect in place.
  if (eventIconEff) Destroy(eventIconEff);
}

// ---- Where the story goes on

void LevelSelectPanel::GoTONowChapter() {
  constexpr int32 kEndOfStory = 1003;
  SoundManager::PlayUISound(UISoundID::WorldMapGo);
  auto store = Store();
  auto next = store->GetNextInst();
  if (!next) return Tip("UIStoryLevel_AllWon");
  if (next->id() == kEndOfStory) return Tip("UITaskDontHaveComplete", {""});
  const int32 chapter = next->chapter_id();
  if (next->diffcult() == store->MapWorld()) return gotoNowChapter(chapter, next);
  Tip(next->diffcult() > store->MapWorld() ? "UIStoryLevel_NextWorld" : "UIStoryLevel_EarlierWorld",
      {GetUIText("LevelWorldPrefix" + std::to_string(next->diffcult()))});
  // The jump is handed over as a callback, because the map has to change to the world of next
  // before its chapter can be shown.
  toWorldChange(next->diffcult(), Action<>(this, [this, chapter, next] { gotoNowChapter(chapter, next); }));
}

void LevelSelectPanel::gotoNowChapter(int32 chapter, Ptr<Data::Instance> next) {
  auto map = wmc();
  // Away from the chapter, this only moves the map there; the level opens when the chapter is
  // already in view. cur_chapter is tested before its id is read.
  if (!map->isChapterMap || !map->cur_chapter || map->cur_chapter->chapterID != chapter)
    return map->ClickToChapterMap(chapter, false);
  if (Store()->IsInstanceLevelLimitUnlock(next))
    OpenLevel(next);
  else
    Tip("uiEnterLevelLvLimitTips");
}

// ---- The start button

void LevelSelectPanel::GoToLevel() {
  if (!select_level) return SoundManager::PlayUISound(UISoundID::NoClick);
  // The text was stored by SetLevelDesc for this same level.
  if (!levelUnlock) return UISuspendTextMgr::PushCommonTipText(pre_instance_tips, false);
  // The bags are looked at only if the energy is enough, so one press gives one refusal.
  if (RefuseWithoutEnergy(select_level->power()) || RefuseFullBags()) return;
  SoundManager::PlayUISound(UISoundID::BtnLevelStart);
  EnterOrAsk();
}

// ---- A hero who is too weak is warned first

int32 LevelSelectPanel::Required() const {
  auto store = Store();
  // Floor 0 means the level itself, whose strength depends on the role's job; other floors have
  // their own value in the tables.
  if (rankLevel == 0) return store->GetInstBattleLevel(store->RoleJobId());
  return DataManager::Instance()->GetInstBattleLevelByIdByDiff(store->InstEnterId(), store->LevelDif(), rankLevel);
}

void LevelSelectPanel::EnterOrAsk() {
  FightLevelTips::EnterOrAsk(GetUIText(select_level->lv_name()), Store()->FightLevel(), Required(),
                             On<&LevelSelectPanel::EnterInstanceRank>(this));
}

void LevelSelectPanel::EnterInstanceRank() {
  // Written before sending, since the send call takes no floor as an argument.
  Store()->LevelRank = rankLevel;
  CClientSendMessage::SendInstanceEnter();
}

void LevelSelectPanel::OnLetIn() {
  // The panel may have no map behind it, hence the test.
  if (wmc()) wmc()->audioManager->AudioStop();
}
