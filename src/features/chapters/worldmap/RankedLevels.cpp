// A level that has been passed is a tower of a hundred floors: each has its own boss and costs a ticket.
#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "features/chapters/FullBags.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "features/shop/CommonBuyItem.h"
#include "net/NetDataMgr.h"
#include "net/send/InstanceRank.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

// The upper end for ChangeRankLevel; the cards are counted from the table instead.
static constexpr int32 kMostFloors = 100;

// Rank 1 stands for the whole tower, as floors are counted upwards from it. Whether the level has
// been passed is asked separately, in OpenLevel and in HasFloors.
bool LevelSelectPanel::OffersFloors(const Data::Instance& level) {
  auto tables = DataManager::Instance();
  return tables->IsFunctionOpen(FunctionType::NutralMode) &&
         tables->GetInstRankByIdByDiffByRank(level.id(), level.diffcult(), 1);
}

// Says why not.
static bool HasFloors(const Data::Instance& level) {
  std::string reason;
  // This form of the call also fills in the reason, which is shown as it comes. A closed function
  // is reported before an unpassed level.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::NutralMode, reason)) {
    UISuspendTextMgr::PushCommonTipText(reason, false);
    return false;
  }
  if (Store()->IsInstancePass(level.id(), level.diffcult())) return true;
  Tip("UILevelTower_TowerLockedTips");
  return false;
}

static int32 HighestPassed() {
  // Goes by the level entered in the store, not by select_level, so SetInstEnterId must have run
  // for the level in question.
  auto store = Store();
  return store->GetInstanceRankPassProcess(store->InstEnterId(), store->LevelDif());
}

// ---- Choosing a floor

int32 LevelSelectPanel::CenteredFloor() const {
  // The index of a card is its floor, because card 0 is the level itself. With no card in the
  // centre the answer is 0 too, the plain level.
  auto center = control->selectPanel->CardsCScrollView->CenterItem();
  return center ? center->DataIndex() : 0;
}

// Its way back is there before it is: whoever presses Esc at once leaves the level.
void LevelSelectPanel::BeginFloors() {
  // A start that is still waiting is dropped, so two never run side by side.
  StopFloors();
  // Tells BackSelectLevel that going back from here leaves the whole level, not just the choice of
  // floors.
  isShowInstacneRank = true;
  TittleBar::ShowTittle(true, On<&LevelSelectPanel::BackSelectLevel>(this), GetUIText("UILevelTower_LbSelect"), false,
                        1000, 10, false);
  // With a duration of 0 the panel is in place at once instead of sliding in.
  SetSlide(0);
  control->playTween->Play(true);  // the level itself isn't seen meanwhile, nor what its boss is there
  rankLevel = CenteredFloor();
  ShowBoss();
  floors_ = control->StartRoutine(delayShowInstanceRankPanel());
}

Routine LevelSelectPanel::delayShowInstanceRankPanel() {
  // isShowSelect is set after this wait, in ShowInstanceRankPanel, and from then on
  // OnCenterRankChange reacts.
  AWAIT(Seconds(0.1f));
  Show(control->btnSelect, false);
  ShowInstanceRankPanel();
}

void LevelSelectPanel::StopFloors() {
  // The handle is emptied as it is passed on, so a later call can't stop the same run again.
  if (control) control->StopRoutine(std::exchange(floors_, nullptr));
}

void LevelSelectPanel::ShowSelectPanel() {
  // select_level comes first because HasFloors needs a row to refer to. HasFloors also tells the
  // player the reason when it refuses.
  if (!select_level || !HasFloors(*select_level) || isShowSelect) return;
  Show(control->btnSelect, false);
  ShowInstanceRankPanel();
}

void LevelSelectPanel::SetSlide(float seconds) {
  // The level's details and the cards move together, so both get the same duration. It has to be
  // set before the tweens are played.
  for (auto& side : {control->levelInfo, control->selectPanel->object})
    for (auto& tween : side->GetAll<Tween>()) tween->duration = seconds;
}

void LevelSelectPanel::ShowInstanceRankPanel() {
  constexpr const char* kRulesSeen = "InstancerankRule";
  auto store = Store();
  // An empty sign means the rules haven't been seen; saving "1" keeps them from opening by
  // themselves next time.
  if (store->GetSignStrValue(kRulesSeen).empty()) {
    GameUIRoots::ShowHelperDialog(instanceRankRuleId);
    CClientSendMessage::SaveRoleSignStrValue(kRulesSeen, "1");
  }
  isShowSelect = true;
  // After BeginFloors the duration is already 0 and must stay so; opened by the button, the panel
  // slides for half a second.
  if (!isShowInstacneRank) SetSlide(0.5f);
  control->playTween->Play(true);
  TittleBar::ShowTittle(GetUIText("UILevelTower_LbSelect"), false);
  TittleBar::ShowHardMode(false);  // the title takes its room
  CClientSendMessage::SendGetInstanceRankBestInfoReq(store->InstEnterId(), store->LevelDif(), HighestPassed());
  rankLevel = CenteredFloor();
  SetLevelDesc();
}

void LevelSelectPanel::OnCenterRankChange() {
  // While the cards are away the plain level or a chosen floor is shown, and a late message must
  // not replace it with the centred card.
  if (!isShowSelect) return;
  rankLevel = CenteredFloor();
  SetLevelDesc();
}

void LevelSelectPanel::ChoseRankLevel() {
  Show(control->btnSelect, true);
  rankLevel = CenteredFloor();
  // One floor beyond the highest passed may be chosen: with 7 passed, 8 is accepted, while 9
  // brings the tip and falls back to the plain level.
  if (rankLevel > HighestPassed() + 1) {
    rankLevel = 0;
    Tip("UILevelTower_LevelLockedTips");
  }
  if (isShowInstacneRank) {
    TittleBar::ShowTittle(GetUIText(TitleName + std::to_string(select_level->chapter_id())), false);
    // The null argument says that a floor was chosen: rankLevel is kept and the level stays open.
    BackSelectLevel(nullptr);
  } else {
    TittleBar::InvokebtnClose();
  }
  SetLevelDesc();
  SetInstanceRankDesc();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIRank);
}

void LevelSelectPanel::BackSelectLevel(Handle<SceneObject> clicked) {
  isShowSelect = false;
  // With a null clicked the exchange isn't reached, so isShowInstacneRank stays set after a choice
  // and the next real click still leaves the level.
  if (clicked && std::exchange(isShowInstacneRank, false)) {  // the whole level is left
    SetSlide(0);
    control->playTween->Play(false);
    rankLevel = 0;
    return BackMainScene(clicked);
  }
  SetSlide(0.5f);
  control->playTween->Play(false);
  // Going back without a choice returns to the plain level.
  if (clicked) rankLevel = 0;
  SetLevelDesc();
}

void LevelSelectPanel::SetInstanceRankDesc() {
  auto store = Store();
  const int32 level = store->InstEnterId(), difficulty = store->LevelDif();
  // Floor 0 and floors without a row count as the plain level and get the ordinary details on the
  // right.
  const bool isFloor =
      static_cast<bool>(DataManager::Instance()->GetInstRankByIdByDiffByRank(level, difficulty, rankLevel));
  Show(control->rightInfo, !isFloor);
  Show(control->InstanceRankRightInfo, isFloor);
  if (isFloor) control->InstanceRankRightInfo->Init(level, difficulty, rankLevel);
  TittleBar::ShowHardMode(!isFloor);
}

void LevelSelectPanel::ChangeRankLevel(int32 step) {
  // Stays within 1 to 100: a step down from 0 gives 1, so these buttons never lead back to the
  // plain level.
  rankLevel = std::clamp(rankLevel + step, 1, kMostFloors);
  SetTxt(control->rankLevel, rankLevel);
}
void LevelSelectPanel::ClickRankLevelChangeAdd() {
  ChangeRankLevel(1);
  SetLevelDesc();
}
void LevelSelectPanel::ClickRankLevelChangeSub() {
  ChangeRankLevel(-1);
  SetLevelDesc();
}

// ---- What is done with it

void LevelSelectPanel::ShowRankPanel() {
  if (!select_level || !HasFloors(*select_level)) return;
  auto store = Store();
  // A null list means no answer has come since OpenLevel cleared it. The request is then repeated,
  // so a later press can succeed.
  if (store->instanceRankList) return RankDetailPanelScreen::OpenRankOne(RankType::InstanceRank);
  Tip("UITips_GetLevelTowerRankFailed");
  CClientSendMessage::SendGetInstanceRankInfoReq(store->InstEnterId(), store->LevelDif());
}

// Opens a room for two players on the chosen floor.
void LevelSelectPanel::CreaterRoom() {
  // Copied first, because leaving the level sets rankLevel back to 0. The level and its difficulty
  // are read from the store afterwards.
  const int32 floor = rankLevel;
  BackMainScene(nullptr);  // out of the level, ...
  BackMainScene(nullptr);  // and into the city
  TittleBar::ClearTittleBar();
  auto store = Store();
  CustomRoomProperty room;
  room.MaxRoomNum = 2;
  room.BattleMode = static_cast<int32>(MultiplayerType::InstanceRank);
  room.LevelId = store->InstEnterId();
  room.Difficulty = store->LevelDif();
  room.Rank = floor;
  MultiplayManager::Instance()->InstanceRankStartHostConnect(room);
}

void LevelSelectPanel::GoToInstanceRankLevel() {
  if (!select_level) return SoundManager::PlayUISound(UISoundID::NoClick);
  // Uses the states that Choose recorded. The checks go from the level itself to the ticket and
  // then the bags, and the first that fails ends the attempt with its own message.
  if (!levelUnlock) return UISuspendTextMgr::PushCommonTipText(pre_instance_tips, false);
  if (!levelLvLimit) return Tip("uiEnterLevelLvLimitTips");
  if (!control->InstanceRankRightInfo->haveEnoughItem) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    Tip("UILevelTower_NoTicket");
    // Without a ticket the player is taken straight to the exchange for one.
    return GameUIRoots::Instance->CommonBuyItem->InitExchangeInstanceRankItem();
  }
  if (RefuseFullBags()) return;
  SoundManager::PlayUISound(UISoundID::BtnLevelStart);
  // Reached only when no check has refused, so the start sound is never heard for a failed
  // attempt.
  EnterOrAsk();
}
