/*
 * Shows how a duel ended and leads the player out of it. OnLoadSuccess reads the server's finish
 * response from the store, sets up the ways out and starts ShowResult, which plays a new rank or a
 * victory first and then fills the panel with rewards, deeds and experience. The old rank comes
 * from the season info in the store and the new one from the finish response, so the season info
 * must still be that from before the duel while this screen works. The ways out all pass through
 * BackToCity.
 */
#include "features/versus/PvpResultScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Fashions.h"
#include "engine/scene/Time.h"
#include "features/city/MainCityScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/versus/PvpResultScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"
#include "xml_data/data_PVP_Rank.pb.h"

// The finish response has to be in the store before the screen opens, since it is dereferenced at
// each use.
static const Proto::CS::PVPFinishRes& Result() { return *Store()->PvpFinishRes; }
// Null without season info or without a row for its rank. ShowResult then takes the rank for a new
// one, and UpdateRankLevel counts no change of experience.
static Ptr<Data::PVPRank> OldRank() {
  auto season = Store()->PvpSeasonInfoRes;
  return season ? DataManager::Instance()->GetPVPRank(season->rank(), season->level()) : nullptr;
}

void PvpResultScreen::Show() {
  // A repeated call while the screen is open does nothing, so the routines don't start twice.
  if (!GameUIRoots::Get<PvpResultScreen>()) GameUIRoots::Open<PvpResultScreen>();
}

void PvpResultScreen::OnLoadSuccess() {
  // Time goes back to its normal scale, and the timer is removed so that it can't fire while the
  // result is on show.
  BattleSceneManager::Instance()->normalTimeScale = 1;
  TimerBehaviour::Instance()->RemoveTimer("WitchTime");
  ScreenBase::OnLoadSuccess();
  const bool isWon = Result().success();
  SoundManager::PlayUISound(isWon ? UISoundID::InstanceSuccessed : UISoundID::InstanceFailed);
  const auto& role = *Store()->RoleBaseInfo;
  control->infoP1->InitPVPResult(role);
  GameUIRoots::Close<FightUICommonPanel>();
  BindClick(control->btnMainCity, On<&PvpResultScreen::OnClickMainCity>(this));
  BindClick(control->btnBackRoom, On<&PvpResultScreen::OnClickBackRoom>(this));
  BindClick(control->btnOnceMore, On<&PvpResultScreen::OnClickOnceMore>(this));
  BindClick(control->btnInfo, On<&PvpResultScreen::OnClickInfo>(this));
  const bool isWithFriend = OnceMore::Instance()->IsPossible();
  ::Show(control->btnOnceMore, isWithFriend);
  const bool hasDuels = ExFunctionOpen::IsUnlocked(FunctionType::PVP);  // a friend may have brought him along
  ::Show(control->btnBackRoom, hasDuels);
  // With a friend neither of these two is marked. Alone, the room gets the mark; if duels are
  // still locked that button is hidden, and the city is marked as well.
  MarkMain(control->btnBackRoom, !isWithFriend);
  MarkMain(control->btnMainCity, !hasDuels && !isWithFriend);
  // Laid out only now that it is settled which buttons are visible.
  control->ways->Reposition();
  StartRoutine(ShowResult());
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::MultiPlay, 1, 3, 0);
  QuestNetInfo::SendDeeds();
  QuestNetInfo::pvPCount.SendDataToServer(isWon);
}

// ---- Ways out: it closes once the loading screen covers it

void PvpResultScreen::BackToCity(bool toDuels) {
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
  // The new callback holds a copy of the one set before and runs it after opening the duels, so an
  // earlier request isn't lost. It has to be in place before GoToCity, as it is called once the
  // city has loaded.
  if (toDuels)
    MainCityScreen::loadSuccessCallback = [then = MainCityScreen::loadSuccessCallback] {
      if (auto city = GameUIRoots::Get<MainCityScreen>()) city->OnEnterPVPScreen();
      if (then) then();  // somebody has asked for him meanwhile
    };
  GameAppStateManager::GoToCity();
}

void PvpResultScreen::OnClickMainCity() { BackToCity(false); }
void PvpResultScreen::OnClickBackRoom() { BackToCity(true); }
void PvpResultScreen::OnClickOnceMore() {
  // False, since MeetInCity takes over from here and the screen of duels must not open as well.
  BackToCity(false);
  OnceMore::Instance()->MeetInCity();
}
void PvpResultScreen::OnClickInfo() { Tip("UITips_FuncNotOpen"); }  // the ways out stand on this panel

// ---- One after the other

Routine PvpResultScreen::ShowResult() {
  // Without an entry an empty rank stands in, so the lines below need no check of their own;
  // whether the tables know it shows in row.
  const Proto::CS::PVPRank rank = Result().playerrank().empty() ? Proto::CS::PVPRank() : Result().playerrank(0);
  auto row = DataManager::Instance()->GetPVPRank(rank.rank(), rank.level());
  // Any other row counts, a lower rank too. A new rank takes 1 + 2 = 3 seconds and replaces the
  // victory panel, a plain win takes 2, and a defeat in the same rank goes straight to the panel.
  if (row && row != OldRank()) {
    control->rankName->SetText(GetUIText(row->name()));
    control->pvpRankPic->spriteName = "icon_pvp_Lv" + std::to_string(rank.rank());
    ::Show(control->pvpRankPic, true);
    ::Show(control->eff_1, true);
    AWAIT(Seconds(1));
    ::Show(control->eff_2, true);
    AWAIT(Seconds(2));
  } else if (Result().success()) {
    ::Show(control->successPanel, true);
    AWAIT(Seconds(2));
  }
  ::Show(control->successPanel, false);
  ::Show(control->pvpRankPic, false);
  ::Show(control->resultInfoPanel, true);
  ShowReward(rank);
  UpdateShowInfo();
  // UpdateRankLevel dereferences the row of this rank, hence the check.
  if (row) UpdateRankLevel(rank);
}

void PvpResultScreen::ShowReward(const Proto::CS::PVPRank& rank) {
  auto tables = DataManager::Instance();
  auto next = tables->GetNextRewardList(rank.rank(), rank.level());
  ::Show(control->dropPanel, static_cast<bool>(next));
  // Comes before the return below, so that what the duel dropped is shown even to a player with no
  // further rank reward ahead.
  ShowDrops();
  if (!next) return control->nextRewardRank->SetText(GetUIText("UIPVPHightRank"));
  control->nextRewardRank->SetText(GetUIText("UIPVPRankReward", {"[FFDEAE]" + GetUIText(next->name()) + "[-]"}));

  auto addCell = [this](int32 item, int32 count) {
    auto cell = AddChild(control->dropItemGrids->object, control->dropItemPrefab);
    cell->InitItem(item, count, nullptr);
    cell->ShowNameAndNum(true);
    ::Show(cell->typeLabel, false);
    ::Show(cell->tipLb, false);
    ::Show(cell->firstRewardSp, false);
  };
  const int32 job = Store()->RoleJobId();
  for (auto& reward : SceneDropingManager::DropItemByGroup(next->first_reward())) {
    // Equipment is shown only if the tables have it for this job and difficulty, and each piece
    // gets its own cell: a count of 3 gives three cells of 1. Other items share one cell with
    // their count, and clothes that the job can't wear are left out.
    if (reward.IsEquip) {
      if (tables->GetEquipInfo(reward.Id(), job, Store()->DifficultyMode()))
        for (int32 i = 0; i < reward.Count; i++) addCell(reward.Id(), 1);
      continue;
    }
    auto item = tables->GetItemInfo(reward.Id());
    auto fashion = item ? tables->GetFashionDataByItem(item) : nullptr;
    if (!fashion || IsAbleWear(*fashion, job, 0)) addCell(reward.Id(), reward.Count);
  }
  control->dropItemGrids->Reposition();
}

void PvpResultScreen::ShowDrops() {
  Map<int32, int32> drops;
  // Equipment goes by data_id, everything else by item_id. Entries with the same id are summed, so
  // 2 and 3 of one item appear as 5.
  for (auto& drop : Result().drop_list()) drops[drop.is_equip() ? drop.data_id() : drop.item_id()] += drop.item_count();
  if (!drops.empty()) GetItemScreen::ShowGetItems(drops, "uiAchObtainTips");
}

void PvpResultScreen::UpdateShowInfo() {
  const PVPCount& deeds = QuestNetInfo::pvPCount;
  // The first entry spells out the pair because the type of the whole list is deduced from it.
  for (auto& [key, count] : {std::pair("UIPVPBattleSkill", deeds.HattackCount),
                             {"UIPVPBattleBreak", deeds.LongattackCount},
                             {"UIPVPBattleSwitch", deeds.CattackCount}}) {
    auto line = AddChild(control->showGrid->object, control->showInfo);
    SetTxt(line->Child(0)->Get<Label>(), GetUIText("UIPVPBattleUse", {GetUIText(key)}) + std::to_string(count));
  }
  control->showGrid->Reposition();
  const bool isWon = Result().success();
  CommonUtil::PictureSwitch(control->gameResultPic, isWon ? "Img_Arena_Victory" : "Img_Arena_Faild");
  control->ShowTitle->SetText(GetUIText(isWon ? "uiPvpVictory" : "uiPvpDefeat"));
  if (!isWon) control->ShowTitle->color = ToColor(0xe07a5f);  // as in levels
}

// ---- Experience

void PvpResultScreen::UpdateRankLevel(const Proto::CS::PVPRank& rank) {
  auto tables = DataManager::Instance();
  auto row = tables->GetPVPRank(rank.rank(), rank.level()), old = OldRank();
  const bool isWon = Result().success();
  // The sum over all ranks: 30 in a rank that starts at 200 makes 230. A win worth 20 then counts
  // from 210 up to 230, a defeat costing 15 from 245 down to 230. The start is held at 0 or above.
  const int32 target = rank.curexp() + (rank.rank() == 0 ? 0 : row->total_exp());
  // Who has nothing left in his rank may have had nothing to lose.
  const int32 change = !old ? 0 : isWon ? old->success() : rank.curexp() > 0 ? -old->fail() : 0;
  StartRoutine(CountExp(std::max(0, target - change), target));

  control->curPlayerRank->SetText(GetUIText(row->name()));
  auto next = tables->GetPVPRankByRankId(row->rank_id() + 1);
  if (!next) {
    control->exp->fillAmount = 1;
    control->netxExp->SetText(GetUIText("UIPVPHightRank"));
  } else {
    // The bar measures progress within the rank, so 30 of 120 fills a quarter, while the text
    // names the total that the next rank needs. An exp of 0 would divide by zero and gives a full
    // bar instead.
    control->exp->fillAmount =
        next->exp() == 0 ? 1 : static_cast<float>(rank.curexp()) / static_cast<float>(next->exp());
    control->netxExp->SetText(
        GetUIText("UIPVPUpNeedExp", {GetUIText(next->name()), std::to_string(next->total_exp())}));
  }
  // A win that brought nothing replaces the line about the next rank, and the player's info is
  // shifted to suit.
  if (!isWon || change != 0) return;
  control->netxExp->SetText(GetUIText("UIPVPGetExpZero"));
  control->infoP1->object->localPosition.y -= 30;
}

// The sum rises while the change melts away.
Routine PvpResultScreen::CountExp(int32 from, int32 to) {
  control->curRankLevelEXP->SetText(std::to_string(from));
  ::Show(control->reWardEXP, from != to);
  AWAIT(Seconds(1));
  SoundManager::PlayUISound(UISoundID::PVExpUp);
  // Runs for one second. Halfway from 210 to 230 it shows 220 and +10.
  for (float time = 0; time < 1; time += Time::deltaTime) {
    control->curRankLevelEXP->SetText(std::to_string(from + ToInt(static_cast<float>(to - from) * time)));
    control->reWardEXP->SetText((from < to ? "+" : "-") +
                                std::to_string(ToInt(static_cast<float>(std::abs(to - from)) * (1 - time))));
    AWAIT(NextFrame());
  }
  // The loop ends before the full share is reached, so the exact sum is written here.
  control->curRankLevelEXP->SetText(std::to_string(to));
  ::Show(control->reWardEXP, false);
}

SCREEN(PvpResultScreen);
