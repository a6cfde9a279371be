/*
 * Runs the page on which a player picks a floor of one of two towers and starts its fight. Opening
 * it binds the buttons, sets up the picture for the 3D figure, starts a routine that lists the
 * floors and asks the server for the season. The tower shown and the chosen floor are static, so
 * they outlive the page, and the fight reads them too. A fight starts with local checks, then the
 * instance id is stored and sent with floor and tower; the game state changes only in
 * OnMsgECInstanceEnterRes.
 */
#include "features/challenges/cloister/EndlessCloisterScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "engine/physics/Collider.h"
#include "features/challenges/cloister/EndlessCloisterControl.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "net/NetDataMgr.h"
#include "net/send/Endless.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

namespace {

constexpr int32 kFromTower = 8;  // where the city has been entered from

// The highest floor beaten in the tower shown. One more may be fought: with 12 reached, floor 13
// is open and 14 is refused.
int32 Reached() { return Store()->GetHEndlessCloisterFloor(EndlessCloisterScreen::EndlessTypeCur); }
void Slide(Handle<SceneObject> half, float x) {
  PositionTween::Begin(half, 1, {x, half->localPosition.y, half->localPosition.z});
}
void SlideSeason(Handle<SceneObject> label, float y) {
  PositionTween::Begin(label, 1, {label->localPosition.x, y, label->localPosition.z});
}

}  // namespace

// The towers count their received rewards separately but share one maximum: 5 allowed and 2
// received leave 3. The result is not clamped, so callers test for less than 1 rather than for
// exactly 0.
int32 EndlessCloisterScreen::RunsLeft() {
  auto store = Store();
  const auto& role = *store->RoleBaseInfo;
  return store->EndLessMaxTimes() - (EndlessTypeCur == EndlessType::skill
                                         ? role.endless_cloister_receive_reward_cnt()
                                         : role.endless_cloister_talent_receive_reward_cnt());
}

// ---- Opening and closing

void EndlessCloisterScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&EndlessCloisterScreen::Update>(this));
  isHardModeOpen = DataManager::Instance()->IsFunctionOpen(FunctionType::ChangeHardMode);
  if (auto modes = GameUIRoots::Get<InstanceEntranceScreen>()) modes->ScreenShow(false);
  Listen(MsgConst::Msg_EndlessSeason, On<&EndlessCloisterScreen::OnSeason>(this));
  BindClick(control->btn_Close, On<&EndlessCloisterScreen::OnClickClose>(this));
  BindClick(control->RankListBtn, On<&EndlessCloisterScreen::RankListBtnClick>(this));
  BindClick(control->btn_StartFighting, On<&EndlessCloisterScreen::OnClickStartFighting>(this));
  const bool hasTalents = DataManager::Instance()->IsFunctionOpen(FunctionType::TopTalent);
  Show(control->ChangeTypeBtn, hasTalents);
  if (hasTalents) BindClick(control->ChangeTypeBtn, On<&EndlessCloisterScreen::ChangeTypeBtn>(this));
  // picture_ keeps the texture until OnClose releases it. The widget can show it only once the
  // callback has filled picture_, hence the test on the next line.
  Ex::SetRenderTexture(
      control->camera3d, [this](Handle<RenderTexture> texture) { picture_ = texture; }, 1024, 1024);
  if (picture_) Ex::SetRenderTexture(control->texture3d, picture_, 1024, 1024);
  Show(control->goRoleParent, true);
  // The static type decides, so the page opens on the tower that was last shown or chosen by
  // ChooseTower.
  UpdateVisbileFloorData(EndlessTypeCur);
  AskForSeason();
}

void EndlessCloisterScreen::InitLanguage() {
  ScreenBase::InitLanguage();
  control->lbECDesc->SetText(GetUIText("uiECDesc"));
  control->lbBtnFight->SetText(GetUIText("uiCommonBattle"));
}

void EndlessCloisterScreen::AskForSeason() const {
  if (EndlessTypeCur == EndlessType::skill)
    CClientSendMessage::SendEndlessSeasonInfoReq(AppGlobal::GetChannelId());
  else
    CClientSendMessage::SendEndlessTalentSeasonInfoReq(AppGlobal::GetChannelId());
}

void EndlessCloisterScreen::Update() {
  floorToAskFor_ = EndlessCloisterFloor::curSelectedFloorNo;  // a new season has records of its own
  AskForSeason();
}

void EndlessCloisterScreen::OnClickClose() {
  GoBack();
  InstanceEntranceScreen::BackToBook();
}

void EndlessCloisterScreen::OnClose() {
  // Emptying picture_ first means that a second OnClose releases nothing twice. Camera and widget
  // let go of the texture before it is released; if the control is already gone, only the release
  // is left to do.
  if (auto picture = std::exchange(picture_, nullptr)) {
    if (control) {
      control->camera3d->targetTexture = nullptr;
      control->texture3d->mainTexture = nullptr;
    }
    Ex::ReleaseRenderTexture(picture);
  }
  ScreenBase::OnClose();
}

// ---- The floors of a tower, the highest first

void EndlessCloisterScreen::UpdateVisbileFloorData(EndlessType endlessType, Action<> onComplete) {
  constexpr int32 kAtFirst = 7, kAhead = 4;
  EndlessTypeCur = endlessType;
  const bool isOfSkills = endlessType == EndlessType::skill;
  control->lbECTitle->SetText(GetUIText("uiFunctionEC") + " · " +
                              GetUIText(isOfSkills ? "RankDetailPanel_lbSkill" : "RankDetailPanel_lbTalent"));
  const int32 reached = Reached();
  auto states = GameAppStateManager::Instance();
  // Coming back from a fight keeps the floor that was shown, and the mark is cleared so that it
  // counts once. Otherwise the first unbeaten floor is chosen, which is one past the top when the
  // whole tower is beaten; the code that uses the selection has to allow for that.
  if (states->backToWorld == kFromTower) {
    states->backToWorld = 0;
    EndlessCloisterFloor::Select(Store()->ShowCurInstance);
  } else {
    EndlessCloisterFloor::Select(reached + 1);
  }
  // At least 7 floors are listed, or 4 beyond the highest one reached, but no more than the tower
  // has. With 0 reached that is 7, with 10 reached 14, and in a tower of 12 floors it stays at 12.
  const int32 visible =
      std::min(DataManager::Instance()->GetFloorCount(endlessType), std::max(kAtFirst, reached + kAhead));
  // A listing still under way is stopped first, or two routines would fill the same grid. The
  // onComplete of a stopped listing does not run.
  control->StopRoutine(std::exchange(listing_, nullptr));
  listing_ = control->StartRoutine(AddFlooritem(visible, std::move(onComplete)));
  // The button names the tower it leads to, not the one on show.
  control->ChangeTypeBtnLb->SetText(GetUIText(isOfSkills ? "EndlessChangeTypeTalent" : "EndlessChangeTypeSkill"));
  CommonUtil::LoadSprite(
      std::string("Prefab/UI/$EndlessCorridorScreen/Img_WJHL_BG") + (isOfSkills ? "3" : "4") + ".png", control->BG);
}

Routine EndlessCloisterScreen::AddFlooritem(int32 VisibleCount, Action<> onComplete) {
  constexpr int32 kInAFrame = 20;
  auto grid = control->grid_Floor;
  TransformExtension::DestroyAllChild(grid->object);
  // The template is visible while it is copied, so that the copies are too, and is hidden again
  // after the loop.
  Show(control->item, true);
  for (int32 floor = VisibleCount; floor > 0; floor--) {
    // Spreads a long list over several frames: with 45 floors the routine pauses before adding
    // floor 40 and again before floor 20.
    if (floor % kInAFrame == 0) {
      grid->SetEnabled(true);
      AWAIT(NextFrame());
    }
    auto cell = AddChild(grid->object, control->item)->object->GetOrAdd<EndlessCloisterFloor>();
    cell->SetParent(this);
    BindFloorData(cell, floor);
  }
  Show(control->item, false);
  grid->Reposition();
  auto list = control->FloorsScrollPanel->Get<ScrollView>();
  // Scrolls to the chosen floor, where 0 is the top of the list and 1 the bottom. With 14 floors
  // and 11 chosen, the amount is 3 / 13, about 0.23. The clamp catches a selection past the top
  // floor, and the inner max keeps a list of one floor from dividing by zero.
  const int32 chosen = std::clamp(EndlessCloisterFloor::curSelectedFloorNo, 1, VisibleCount);
  list->SetDragAmount(0, static_cast<float>(VisibleCount - chosen) / static_cast<float>(std::max(VisibleCount - 1, 1)));
  AWAIT(NextFrame());
  if (list->verticalBar) list->verticalBar->SetValue(0);
  // Comes last, so ShowUI slides the halves back in only when the new tower's list is complete.
  onComplete();
}

void EndlessCloisterScreen::BindFloorData(Handle<EndlessCloisterFloor> cell, int32 floor) {
  // A number outside the tower leaves the cell unbound and is only logged.
  if (floor < 1 || floor > DataManager::Instance()->GetFloorCount(EndlessTypeCur))
    return Console::Error("There is no floor " + std::to_string(floor));
  cell->object->name = std::to_string(floor);
  cell->BindFloorData(floor, EndlessTypeCur);
}

// ---- The other tower: both halves slide out and come back with it

void EndlessCloisterScreen::ChangeTypeBtn() {
  Click();
  // Until ChangeTypeUIRefresh resets it, this makes OnClickStartFighting ignore clicks, while the
  // disabled collider keeps the change from being started twice.
  isChanging_ = true;
  control->ChangeTypeBtn->Get<BoxCollider>()->SetEnabled(false);
  Slide(control->rightObj, 800);
  Slide(control->leftObj, -800);
  SlideSeason(control->SeasonLb->object, -450);
  // The three tweens take equally long, so waiting for the left half is enough and the refresh
  // runs once.
  control->leftObj->Get<PositionTween>()->onFinished.Set(On<&EndlessCloisterScreen::ChangeTypeUIRefresh>(this));
}

void EndlessCloisterScreen::ChangeTypeUIRefresh() {
  // ShowUI moves the same half again. Were the handler still attached, the end of that slide would
  // switch the tower once more.
  control->leftObj->Get<PositionTween>()->onFinished.Clear();
  isChanging_ = false;
  control->ChangeTypeBtn->Get<BoxCollider>()->SetEnabled(true);
  UpdateVisbileFloorData(EndlessTypeCur == EndlessType::skill ? EndlessType::talent : EndlessType::skill,
                         On<&EndlessCloisterScreen::ShowUI>(this));
  // Has to follow UpdateVisbileFloorData, which sets EndlessTypeCur at once; before it, the
  // question would go out for the old tower.
  AskForSeason();
}

// Undoes the slides of ChangeTypeBtn: the halves return from 800 and -800 to 0, the season label
// from -450 to -274.
void EndlessCloisterScreen::ShowUI() {
  Slide(control->rightObj, 0);
  Slide(control->leftObj, 0);
  SlideSeason(control->SeasonLb->object, -274);
}

// ---- Into the fight for a floor

void EndlessCloisterScreen::OnClickStartFighting() {
  if (isChanging_) return;
  const int32 floor = EndlessCloisterFloor::curSelectedFloorNo;
  // With every floor beaten the selection can lie past the top; the click then does nothing,
  // without a message.
  if (floor > DataManager::Instance()->GetFloorCount(EndlessTypeCur)) return;
  if (floor > Reached() + 1) return Refuse("PushTipFrontLevel");
  OnStartFightingReq();
}

void EndlessCloisterScreen::OnStartFightingReq() {
  auto store = Store();
  auto data = DataManager::Instance();
  // The checks run in a fixed order, and the first that fails gives the player its reason: runs
  // left, then the level the floor's band asks for, then the soul core cost.
  if (RunsLeft() < 1) return Refuse("EcWarriorTrialEnterCountNotEnough");
  const int32 floor = EndlessCloisterFloor::curSelectedFloorNo;
  auto row = data->GetFloorInfo(floor, EndlessTypeCur);
  // A floor without a row or without a band asks for no level, and the check below is passed over.
  auto band = row ? data->GetHardmodeExlevelByTopLevel(row->hardmode()) : nullptr;
  if (band && store->RoleBaseInfo->top_level() < band->exlevel_min()) {
    if (isHardModeOpen) return Refuse("PushTipFloorNeedTopLevel", {std::to_string(band->exlevel_min())});
    return Refuse("PushTipFloorNotOpen");
  }
  if (store->IsSoulCoreCostFull()) return Refuse("UITips_SoulcoreCostFull");
  // Floor and instance are stored before the player may be asked, because EnterSelected takes no
  // arguments and reads both when it runs. It is static, so the callback does not depend on this
  // page.
  EndlessCloisterFloor::Enter(floor);
  store->SetInstEnterId(TowerInstance());
  FightLevelTips::EnterOrAsk(control->lbECTitle->Text(), store->FightLevel(),
                             store->GetInstBattleLevel(store->RoleJobId()),
                             On<&EndlessCloisterScreen::EnterSelected>());
}

int32 EndlessCloisterScreen::TowerInstance() {
  return EndlessTypeCur == EndlessType::skill ? kTowerOfSkills : kTowerOfTalents;
}
// The inverse of TowerInstance.
void EndlessCloisterScreen::ChooseTower(int32 instance) {
  if (instance == kTowerOfSkills) EndlessTypeCur = EndlessType::skill;
  if (instance == kTowerOfTalents) EndlessTypeCur = EndlessType::talent;
}
// Serves both the towers and the mystery room. What differs is the instance id, which the caller
// must have stored beforehand.
void EndlessCloisterScreen::EnterSelected() {
  CClientSendMessage::SendEndlessCloisterEnterReq(Store()->InstEnterId(), EndlessCloisterFloor::curSelectedFloorNo,
                                                  static_cast<int32>(EndlessTypeCur));
}

// Goes into the fight. The page stays until the loading screen covers it.
void EndlessCloisterScreen::OnMsgECInstanceEnterRes() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
  GameUIRoots::CloseUIPostAction(On<&EndlessCloisterScreen::OnClose>(this));
  // The page is still visible for a moment, and a second click would send another request to
  // enter.
  if (control) control->btn_StartFighting->Get<BoxCollider>()->SetEnabled(false);
}

void EndlessCloisterScreen::OnEnterMysteryRoomReq(int32 floor) { CClientSendMessage::SendECEnterMysteryRoomReq(floor); }

void EndlessCloisterScreen::OnMsgECMysteryRoomEnterRes() {
  Store()->SetInstEnterId(kMysteryRoom);
  EnterSelected();
}

SCREEN(EndlessCloisterScreen);
