// What the screen of the endless cloister says of the chosen floor, and of the season.
#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "cs/cs_endless_cloister.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_battle.pb.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Time.h"
#include "features/challenges/cloister/EndlessCloisterControl.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/cloister/EndlessMgr.h"
#include "features/chapters/AdvisedPower.h"
#include "features/friends/HeadIconInfo.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "fx/FourAttribute.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Endless.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

namespace {

bool IsOfSkills() { return EndlessCloisterScreen::EndlessTypeCur == EndlessType::skill; }
// Can be null while no season has been received; RefreshSeasonInfo and ReportTime then simply
// return.
Shared<Proto::CS::EndlessSeasonInfoRes> Season() {
  return IsOfSkills() ? Store()->endlessSeasonInfo : Store()->endlessTalentSeasonInfo;
}

// The tower is the one that is shown when this runs, which may be later.
void AskForFastest(int32 floor) {
  // The season id is read without a test, so the season of the tower shown must have been
  // received. One caller checks that it is open, the other has it in hand.
  auto store = Store();
  if (IsOfSkills())
    CClientSendMessage::SendEndlessLevelFastReq(store->endlessSeasonInfo->seasonid(), floor);
  else
    CClientSendMessage::SendEndlessTalentLevelFastReq(store->endlessTalentSeasonInfo->seasonid(), floor);
}

// The first foe of the floor's fight.
Ptr<Data::Foe> BossOf(const Data::EndlessCloister& floor) {
  // Follows the tables from the floor to its scene, from there to the battle, and takes the first
  // id of the battle's comma-separated list: "4012,4013" gives 4012. A missing scene or battle
  // gives null, which the caller has to test.
  auto data = DataManager::Instance();
  auto scene = data->GetLevelCfg(floor.scene_id(), floor.scene_level());
  auto battle = scene ? data->GetBattleInfo(Ex::ParseInt(scene->battle_id()), scene->level()) : nullptr;
  if (!battle) return nullptr;
  return data->GetFoeItem(Ex::ParseInt(Split(battle->monstergroupid(), ',')[0]));
}

// Golden while the chosen floor can be fought for.
void MarkFight(Handle<Button> button) {
  // Covers only the runs left and the order of floors. OnStartFightingReq also checks the level
  // and the soul core cost, so a golden button can still be refused.
  const int32 open = Store()->GetHEndlessCloisterFloor(EndlessCloisterScreen::EndlessTypeCur) + 1;
  MarkMain(button, EndlessCloisterScreen::RunsLeft() > 0 && EndlessCloisterFloor::curSelectedFloorNo <= open);
}

}  // namespace

bool EndlessCloisterScreen::IsSeasonOpen() {
  auto store = Store();
  return IsOfSkills() ? store->endlessSeasonOpen : store->endlessTalentSeasonOpen;
}

// ---- The floor

void EndlessCloisterScreen::ShowFirstDownItems(int32 floor) {
  constexpr size_t kInView = 3;
  auto store = Store();
  auto grid = control->grid_FirstTime;
  auto view = control->grid_FirstTimeScrollView;
  auto row = DataManager::Instance()->GetFloorInfo(floor, EndlessTypeCur);
  if (!row) return;
  // The regular rewards are always listed. On a floor not yet beaten, those for the first time go
  // in front and are counted: "a;b" before "c" gives "a;b;c" and a count of 2, so the first two
  // icons get the mark. This relies on the item list keeping the order and having one item for
  // each entry.
  std::string rewards = row->pass_award_icon();
  size_t firstTime = 0;
  if (floor > store->GetHEndlessCloisterFloor(EndlessTypeCur)) {
    rewards = row->first_drop_icon() + ";" + rewards;
    firstTime = Split(row->first_drop_icon(), ';').size();
  }
  if (!rewards.empty()) {
    const auto items = CommonUtil::GetItemShowVoListByRewardDataAndJob(rewards, store->RoleJobId());
    TransformExtension::DestroyAllChild(grid->object);
    // Up to three icons are centred and stay put. From the fourth on, the row starts at the left
    // edge and can be scrolled.
    const bool isLong = items.size() > kInView;
    grid->pivot = isLong ? Pivot::TopLeft : Pivot::Center;
    grid->object->localPosition.x = isLong ? -88 : 0;
    view->SetEnabled(isLong);
    for (size_t i = 0; i < items.size(); i++) {
      auto icon = ItemShowCompent::CopyItemShowCompent(items[i].itemId, items[i].itemNum, grid->object, view, true,
                                                       false, true);
      icon->SetFristPassSpActive(i < firstTime);
    }
  }
  grid->SetEnabled(true);
  grid->RepositionLater();
  view->ResetPosition();
}

void EndlessCloisterScreen::RefreshFloorInfo(int32 floor) {
  constexpr int32 kBossEvery = 5;
  // The number and the boss mark follow the argument, whereas the foe and the advised level below
  // follow the chosen floor, so the two must agree when this is called.
  control->floorNum->SetText(GetUIText("uiEndlessCorridorScreen_lbLayer", {std::to_string(floor)}));
  // Floors 5, 10, 15 and so on carry the mark.
  Show(control->spIsBossFloor, floor % kBossEvery == 0);
  MarkFight(control->btn_StartFighting);
  auto row = DataManager::Instance()->GetFloorInfo(EndlessCloisterFloor::curSelectedFloorNo, EndlessTypeCur);
  if (!row) return;
  if (auto boss = BossOf(*row)) LoadMonster(boss->roleid(), boss->four_attribute());
  ShowAdvisedPower(control->lbFightForce, GetUIText("UiBattleLevel"), row->battle_level());
}

void EndlessCloisterScreen::LoadMonster(int32 monID, int32 fourattribute) {
  auto data = DataManager::Instance();
  auto row = data->GetMonsterProperty(monID);
  if (!row) return;
  control->monsterName->SetText(GetUIText(row->name()));
  auto look = data->GetRoleResource(row->role_res_id(), -1);
  if (!look || look->prefab().empty()) return;
  // Remembers which foe is wanted before the loading starts, since models can arrive late. If the
  // player goes from foe A to foe B and A's model comes afterwards, its id no longer matches and
  // the model is destroyed. Two loads of the same foe both match, and the later model replaces the
  // earlier.
  boss_ = monID;
  Show(monster, false);  // that of another floor
  AttachAsset(look->prefab(), control->goRoleParent, {this, [=, this](Handle<SceneObject> model) {
                                                        if (monID != boss_) return Destroy(model);  // of another floor
                                                        if (monster) Destroy(monster);
                                                        monster = model;
                                                        model->ResetLocalPose();
                                                        // Brings foes of different heights to a similar
                                                        // size: a height of 4 gives a scale of 0.5, a height
                                                        // of 1 gives 2. The height in the table must
                                                        // therefore not be 0.
                                                        model->localScale = Vector3::one * (2 / row->height());
                                                        // The model only stands on show here, so it needs no
                                                        // character controller.
                                                        if (auto body = model->Get<CharacterController>())
                                                          body->SetEnabled(false);
                                                        if (auto figure = model->GetBelow<Animator>())
                                                          figure->Play("standby");
                                                        if (auto element = model->Get<FourAttributeMonster>())
                                                          element->ForceSetAttribute(fourattribute);
                                                      }});
}

// ---- Who was fastest there

void EndlessCloisterScreen::RefreshFloorFastInfo(int32 floor) {
  const bool isOpen = IsSeasonOpen();
  // A known but closed season shows at once that there is no record. With no season known yet,
  // both panels stay hidden.
  Show(control->fastInfoNoObj, !isOpen && Season());  // else the answer is on its way
  Show(control->fastInfoObj, false);                  // that of another floor
  control->myUserTime->SetText("");
  if (!isOpen) {
    // Without an open season there is nothing to ask yet. RefreshSeasonInfo makes up for it when
    // the season arrives.
    floorToAskFor_ = floor;
    return;
  }
  // The stored record bridges the wait for the server's answer.
  RefreshFast(floor);  // as last heard
  AskForFastest(floor);
}

void EndlessCloisterScreen::RefreshFast(int32 floor) {
  auto store = Store();
  auto record = (IsOfSkills() ? store->EndlessLevelFastDic : store->EndlessTalentLevelFastDic).Or(floor);
  // Without a stored record the panels stay as they are. The control is tested as well, because an
  // answer can come after the page has closed.
  if (!record || !control) return;
  // A record with an empty name means that nobody holds the floor yet. The player's own time is
  // separate and is written either way, with 0 standing for not passed.
  const bool isKnown = !record->name().empty();
  Show(control->fastInfoObj, isKnown);
  Show(control->fastInfoNoObj, !isKnown);
  if (isKnown) {
    control->fastInfoName->SetText(CommonUtil::Typed(record->name()));
    control->fastInfoLevel->SetText(NetDataMgr::GetLevelShow(record->level(), record->toplevel()));
    HeadIconInfo::SetHeadshotIcon(control->fastInfoIcon, record->headinfo(), record->roleid(), 0);
    control->fastInfouserTime->SetText(GetUIText("uiEndlessCorridorScreen_lbUseTime") +
                                       Ex::FormatMs(record->pass_time(), 2));
  }
  control->myUserTime->SetText(GetUIText("uiEndlessCorridorScreen_lbMyUseTime") +
                               (record->user_pass_time() ? Ex::FormatMs(record->user_pass_time(), 2)
                                                         : GetUIText("uiEndlessCorridorScreen_lbNoPass")));
}

// ---- The season

void EndlessCloisterScreen::OnSeason() {
  const bool isOpen = IsSeasonOpen();
  // While the label is hidden, the countdown still runs and rewrites its text about once a second.
  Show(control->SeasonLb, isOpen);
  if (!isOpen) Show(control->fastInfoNoObj, true);
  RefreshTimes();
}

void EndlessCloisterScreen::RefreshTimes() {
  const int32 left = RunsLeft();
  ShowLack(control->powerNum, left < 1, Color{0.949f, 0.91f, 0.82f, 1});
  // With 0 of 5 left, the text is the warning tag followed by "0[ABABAB]/5"; the code in brackets
  // gives the maximum its own colour.
  control->powerNum->SetText(GetUIText("TTOB_leftcount", {(left < 1 ? kWarningTag : "") + std::to_string(left) +
                                                          "[ABABAB]/" + std::to_string(Store()->EndLessMaxTimes())}));
  MarkFight(control->btn_StartFighting);
}

void EndlessCloisterScreen::RefreshSeasonInfo() {
  auto season = Season();
  if (!season || !control) return;
  control->EndTime = season->end_time();
  control->timeTemp = 1;  // it is written at once
  RefreshTimes();         // the reply has said how many there were today
  // The number serves only as a flag that a question was put off. It is cleared so that the
  // question goes out once, and the floor asked for is the one chosen by now.
  if (std::exchange(floorToAskFor_, 0)) AskForFastest(EndlessCloisterFloor::curSelectedFloorNo);
}

void EndlessCloisterControl::Update() {
  if (EndTime == 0) return;  // the answer is still on its way
  // Writes the time left about once a second, not every frame. The text comes from the end time
  // and the server's clock, not from the summed frame times, so the small remainder dropped at
  // each reset does not add up to an error.
  if (timeTemp >= 1 || (timeTemp == 0 && SeasonLb->object->ActiveInHierarchy())) {
    timeTemp = 0;
    SeasonLb->SetText(GetUIText("uiEndlessCorridorScreen_lbSeasonTime") +
                      Ex::FormatTimeStrWithDays(EndTime - ProxyUser::Instance()->ServerTime()));
  }
  timeTemp += Time::deltaTime;
}

// Reads the time and the chosen floor from static fields, so it has to run before the next fight:
// StartBattle sets the time back to 0.
void EndlessCloisterScreen::ReportTime() {
  auto season = Season();
  if (!season) return;
  const auto report =
      IsOfSkills() ? CClientSendMessage::SendEndlessUpDateReq : CClientSendMessage::SendEndlessTalentUpDateReq;
  // Seconds become milliseconds: 83.456 s is sent as 83456.
  report(season->seasonid(), EndlessCloisterFloor::curSelectedFloorNo, ToInt(EndlessMgr::passTime * 1000));
}

void EndlessCloisterScreen::RankListBtnClick() {
  if (!IsSeasonOpen()) return Tip("uiTip_SeasonNoOpen");
  // The last argument picks the tower's list: 0 for skills, 1 for talents.
  RankDetailPanelScreen::OpenRank(RankType::EndLess, IsOfSkills() ? 0 : 1);
}
