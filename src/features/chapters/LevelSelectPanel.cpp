/*
 * Lets the player choose a level and go into it. OpenLevelWithChapter rebuilds the list of a
 * chapter and opens its first level; OpenLevel puts the choice into select_level and into the
 * store, which the entries and the request to the server read. GoToLevel checks the lock, energy,
 * bags and battle level, in that order, before it sends that request. On loading, backToWorld and
 * the kept notice of new chapters decide what is opened first.
 */
#include "features/chapters/LevelSelectPanel.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityPlayerMain.h"
#include "core/QevPlayerPrefs.h"
#include "core/TransformExtension.h"
#include "core/common/Language.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_instance.pb.h"
#include "features/chapters/FightLevelTips.h"
#include "features/chapters/LevelSelectControl.h"
#include "features/city/MainCityScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

class PowerBuyScreen;

static constexpr int32 kFirstLevel = 1011;

static bool Refuse(const std::string& text) {
  SoundManager::PlayUISound(UISoundID::NoClick);
  UISuspendTextMgr::PushCommonTipText(text, false);
  return false;
}

void LevelSelectPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  QevCollectClient::SceneDuration(SceneDurationQevType::WorldTree);
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowPanel(false);
  BindClick(control->startBtn, On<&LevelSelectPanel::GoToLevel>(this));
  BindClick(control->btnGo, On<&LevelSelectPanel::GoTONowChapter>(this));
  // Hidden until OpenLevel shows it, so a chapter without levels leaves no empty description on
  // the screen.
  control->LevelUI->SetActive(false);

  auto store = AppGlobal::NetData();
  store->CheckNextInst(nullptr);
  auto states = GameAppStateManager::Instance();
  // Taking the value also resets it, so the next opening of the screen starts at the last chapter
  // again.
  if (std::exchange(states->backToWorld, 0) < 1) {
    OpenLevelWithChapter(store->LastchapterId);
    CheckNewChapter();
  } else if (auto level = DataManager::Instance()->GetInstByIdByDiff(store->ShowCurInstance, store->LevelDif())) {
    OpenLevelWithChapter(level->chapter_id());
    // Comes after the list, which has just opened the first level of the chapter; this choice
    // replaces it.
    if (store->NpcOpenLevel) EnterLevel(level);
  }
  ShowTitle(store->LastchapterId);
}

void LevelSelectPanel::ShowTitle(int32 chapter) {
  TittleBar::ShowTittle(true, On<&LevelSelectPanel::BackMainScene>(this),
                        DataManager::GetLanguageText(TitleName + std::to_string(chapter)), false, 1000, 10, true);
}

// ---- A chapter

void LevelSelectPanel::OpenLevelWithChapter(int32 chapterId) {
  // Emptied before the objects are destroyed, as OpenLevel refreshes whatever is in it.
  levels.clear();
  TransformExtension::DestroyAllChild(control->levelGrid->object);
  for (auto row : DataManager::Instance()->GetInstanceChapterByChapterId(chapterId)) {
    auto level = AddChild(control->levelGrid->object, control->levelItem);
    level->InitExtraLevel(row);
    BindClick(level->intoBtn, Action<Handle<SceneObject>>(this, [this, row](auto) {
                SoundManager::PlayUISound(UISoundID::BtnNormalClick);
                OpenLevel(row);
              }));
    levels.push_back(level);
  }
  control->levelItem->object->SetActive(false);
  control->levelGrid->Reposition();
  control->levelListInfo->SetActive(true);
  // Goes through OpenLevel, so showing a chapter also changes the level chosen in the store.
  if (!levels.empty()) OpenLevel(levels[0]->InstData);
}

// Chapters that the last victory has opened: "difficulty,chapter;" each.
void LevelSelectPanel::CheckNewChapter() {
  auto kept = QevPlayerPrefs::Instance();
  const std::string role = std::to_string(AppGlobal::NetData()->roleId);
  if (!kept->GetBool("ShowNewChapter" + role, false)) return;
  // Cleared before the entries are read, so the notice comes once, even if a return below cuts it
  // short.
  kept->SetBool("ShowNewChapter" + role, false);
  std::string notice;
  int32 first = 0;
  for (auto& entry : Split(kept->GetString("ShowNewChapterId" + role, ""), ';')) {
    const auto parts = Split(entry, ',');
    if (parts.empty() || parts[0].empty()) continue;
    // "1,102;2,103" names two chapters and later opens 102, the first. An entry without a comma,
    // such as "105", is chapter 105 of difficulty 1.
    const int32 difficulty = parts.size() > 1 ? Ex::ParseInt(parts[0]) : 1, chapter = Ex::ParseInt(parts.back());
    if (difficulty == 2 && chapter == 101) return;  // the second world opens with a scene of its own
    if (first == 0) first = chapter;
    notice += (notice.empty() ? "" : "; ") +
              DataManager::GetLanguageText("LevelWorldPrefix" + std::to_string(difficulty)) + "·" +
              DataManager::GetLanguageText(TitleName + std::to_string(chapter));
  }
  if (notice.empty()) return;
  UISuspendTextMgr::PushCommonTipText(CommonUtil::GetUIText("UIStoryLevel_AreaOpened", {notice}), false);
  OpenLevelWithChapter(first);
}

void LevelSelectPanel::GoTONowChapter() {
  constexpr int32 kEndOfStory = 1003;
  SoundManager::PlayUISound(UISoundID::WorldMapGo);
  auto store = AppGlobal::NetData();
  auto next = store->GetNextInst();
  // Without a next level, the first one of the current difficulty is taken.
  if (!next) next = DataManager::Instance()->GetInstByIdByDiff(kFirstLevel, store->LevelDif());
  if (!next) return;
  if (next->id() == kEndOfStory) return Tip("UITaskDontHaveComplete", {""});
  // Has to come first: the entries built next read the difficulty from the store for their icon
  // and passed mark.
  store->SetLevelDif(next->diffcult());
  OpenLevelWithChapter(next->chapter_id());
  EnterLevel(next);
}

// ---- A level

void LevelSelectPanel::EnterLevel(Ptr<Data::Instance> row) {
  auto store = AppGlobal::NetData();
  // Cleared before the checks, so a refused or missing level uses up the request as well.
  store->NpcOpenLevel = false;
  if (!row) return;
  // Stricter than a click in the list, which opens a locked level too, so that its description and
  // what it waits for can be read.
  if (!store->IsInstanceUnlock(*row)) {
    Refuse(DataManager::Instance()->GetPreInstancesTips(row->pre_instance_id()));
  } else if (!store->IsInstanceLevelLimitUnlock(row)) {
    Refuse(DataManager::GetLanguageText("uiEnterLevelLvLimitTips"));
  } else {
    OpenLevel(row);
  }
}

void LevelSelectPanel::OpenLevel(Ptr<Data::Instance> row) {
  if (!row) return;
  auto store = AppGlobal::NetData();
  select_level = row;
  // The store and levelUnlock have to be set before the calls below: RefreshSelect compares with
  // the store, and SetLevelDesc reads both.
  store->SetInstEnterId(row->id());
  store->SetLevelDif(row->diffcult());
  levelUnlock = store->IsInstanceUnlock(*row);
  for (auto& level : levels) level->RefreshSelect();
  control->LevelUI->SetActive(true);
  SetLevelDesc();
}

int32 LevelSelectPanel::Required() const {
  return AppGlobal::NetData()->GetInstBattleLevel(AppGlobal::NetData()->RoleJobId());
}

// Needs select_level, which OpenLevel sets before it calls this.
void LevelSelectPanel::SetLevelDesc() {
  auto& row = *select_level;
  control->lbLevelName->SetText(DataManager::GetLanguageText(row.lv_name()));
  control->lbLevelDesc->SetText(row.desc().empty() ? "" : DataManager::GetLanguageText(row.desc()));
  SetTxt(control->lbPower, row.power());
  SetTxt(control->lbBattleLevel, Required());
  // A battle level equal to the required one is enough for the normal colour.
  control->lbBattleLevel->color = AppGlobal::NetData()->FightLevel() < Required() ? WarningColor : NormalColor;
  control->lbLocked->SetText(levelUnlock ? "" : DataManager::Instance()->GetPreInstancesTips(row.pre_instance_id()));
  ItemShowCompent::ShowItemsGain(control->rewardGrid, CommonUtil::GetDorpItem(row.item_list()), 0.6f);
}

// ---- Into it

void LevelSelectPanel::GoToLevel() {
  auto store = AppGlobal::NetData();
  if (!select_level) return SoundManager::PlayUISound(UISoundID::NoClick);
  if (!levelUnlock)
    return UISuspendTextMgr::PushCommonTipText(
        DataManager::Instance()->GetPreInstancesTips(select_level->pre_instance_id()), false);
  // Energy equal to the cost is enough. With less, the offer to buy some takes the place of a
  // text.
  if (store->GetRoleEnergyCurrent() < select_level->power()) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    GameUIRoots::Open<PowerBuyScreen>();
    return;
  }
  // The first hindrance that holds is the one told, so the ordinary bag comes before the soul
  // cores, as in RefuseFullBags.
  const std::pair<bool, std::string> hindrances[] = {
      {store->IsBagFull(), CommonUtil::GetPushText("EcItemBagFull")},
      {store->IsSoulCoreBagFull(), CommonUtil::GetPushText("UITips_SoulcoreFull")},
      {store->IsSoulCoreCostFull(), CommonUtil::GetUIText("UITips_SoulcoreCostFull")}};
  for (auto& [hinders, text] : hindrances)
    if (hinders) return static_cast<void>(Refuse(text));
  SoundManager::PlayUISound(UISoundID::BtnLevelStart);
  store->LevelRank = rankLevel;
  // False means that the warning is open; the request is then sent by EnterInstanceRank, if the
  // player agrees.
  if (CheckBattleLevel()) CClientSendMessage::SendInstanceEnter(store->InstEnterId());
}

// A hero who is too weak is warned first.
bool LevelSelectPanel::CheckBattleLevel() {
  const int32 own = AppGlobal::NetData()->FightLevel();
  // With 50 required, a hero of 50 passes. One of 45 is warned only if there is a rating for that
  // pair.
  if (own >= Required() || !DataManager::Instance()->GetBattleRantingInfo(own, Required())) return true;
  // The warning gets its content in ShowBattleLevelTips, passed along as post. If the screen
  // doesn't open, the result is true and the level is entered without it.
  return !GameUIRoots::Open<FightLevelTips>({.post = On<&LevelSelectPanel::ShowBattleLevelTips>(this)});
}

void LevelSelectPanel::ShowBattleLevelTips() {
  if (auto tips = GameUIRoots::Get<FightLevelTips>())
    tips->ShowBtnTips(DataManager::GetLanguageText(select_level->lv_name()), Required(),
                      DataManager::Instance()->GetBattleRantingInfo(AppGlobal::NetData()->FightLevel(), Required()),
                      On<&LevelSelectPanel::EnterInstanceRank>(this));
}

// Sends the request without repeating the checks, since GoToLevel passed the lock, energy and bags
// before the warning came up.
void LevelSelectPanel::EnterInstanceRank() {
  AppGlobal::NetData()->LevelRank = rankLevel;
  CClientSendMessage::SendInstanceEnter(AppGlobal::NetData()->InstEnterId());
}

// ---- Back

void LevelSelectPanel::BackMainScene() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  backToMaincity();
}

// Undoes what OnLoadSuccess did: the title goes, the time is counted for the camp again and the
// hidden city panel returns.
void LevelSelectPanel::backToMaincity() {
  TittleBar::ShowTittle(false);
  OnClose();
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  auto hero = AppGlobal::m_MainPlayer;
  // A hero already in this state is left alone, so the state isn't forced on him a second time.
  if (hero && hero->CurrentMotionState != MotionState::SLEEP && AppGlobal::NetData()->AreaIsActive(7))
    hero->ForceChangeMotionState(MotionState::SLEEP, {});
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowPanel(true);
}

SCREEN(LevelSelectPanel);
