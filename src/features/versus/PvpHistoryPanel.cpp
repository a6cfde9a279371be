/*
 * Shows the player's card with his present rank and wardrobe, and the totals of whichever duel
 * season is chosen. InitSeasonData comes first: it stores the records under their season labels
 * and builds the list to choose from. Init then fills the card, whose rank is looked up in those
 * records, and UpdateHistoryInfo shows one season. Clicking an entry of the list goes through
 * UpdateHistoryInfo too and folds the list again.
 */
#include "features/versus/PvpHistoryPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "xml_data/data_PVP_Rank.pb.h"

void PvpHistoryPanel::Fields(FieldList& f) {
  f("spHeadIcon", spHeadIcon)("spCamp", spCamp)("playerTitleBg", playerTitleBg)("lbRoleName", lbRoleName);
  f("lbLevel", lbLevel)("lbBeLikeTimes", lbBeLikeTimes)("lbFight", lbFight)("lbFightForce", lbFightForce);
  f("playerWeaponCount", playerWeaponCount)("playerWearCount", playerWearCount)("playerTitle", playerTitle);
  f("notTitleTips", notTitleTips)("SeasonSelectBtn", SeasonSelectBtn)("seasonParent", seasonParent);
  f("besideSeasons", besideSeasons)("SeasonLabelObj", SeasonLabelObj)("SeasonGrid", SeasonGrid)("SelectSeasonText",
                                                                                                SelectSeasonText);
  f("totalTime", totalTime)("totalBattle", totalBattle)("totalKill", totalKill)("heightrank", heightrank);
  f("heightlevel", heightlevel, Optional)("closeBtn", closeBtn)("closemask", closemask);
}

// Experience counts within a rank, so the row's total is added to it: exp 40 with a total_exp of
// 300 gives 340. Rank 0 takes exp alone and gives 40.
std::pair<std::string, int32> PvpHistoryPanel::GetRankInfo(int32 rank, int32 level, int32 exp) {
  auto row = DataManager::Instance()->GetPVPRank(rank, level);
  if (!row) return {"", 0};
  return {GetUIText(row->name()), rank == 0 ? exp : exp + row->total_exp()};
}

std::string PvpHistoryPanel::SeasonLabel(int32 season) {
  return GetUIText("UIPVPSeasonTime", {std::to_string(season)});
}

// ---- The player

void PvpHistoryPanel::Init(const Proto::Com::RoleInfo& role) {
  ShowRole(role);
  BindClick(closemask, On<&PvpHistoryPanel::OnClickClose>(this));
  BindClick(closeBtn, On<&PvpHistoryPanel::OnClickClose>(this));
  for (auto& button : {SeasonSelectBtn, besideSeasons})
    BindClick(button, On<&PvpHistoryPanel::OnClickSeasonSelect>(this));
  ShowWardrobe();
  // The hint stands in for the title when the equipped title id isn't a known one.
  Show(notTitleTips, !HeadIconInfo::ContainsTitleById(Store()->HeadIconInfo()->EquipTitleId()));
  HeadIconInfo::SetSelfTitleIcon(playerTitleBg, playerTitle, true, 2.2f);
}

void PvpHistoryPanel::ShowRole(const Proto::Com::RoleInfo& role) {
  auto history = Store()->PvpHistoryInfos;
  SetTxt(lbRoleName, role.name());
  SetTxt(lbLevel, NetDataMgr::GetLevelShow(role));
  PlayerInfoItem::LoadCampIcon(role.camp(), spCamp, 1);
  MainCityScreen::SetHeadIconNameByJob(spHeadIcon, role.role_job(), role.skill_type());
  SetTxt(lbBeLikeTimes, history ? history->get_like_times() : 0);
  ShowCurrentRank();
}

void PvpHistoryPanel::ShowCurrentRank() {
  // Looks for the running season among the stored records. Before the season info has come, or
  // when he has no record in that season, both rank labels are hidden instead of showing an old
  // value.
  auto season = Store()->PvpSeasonInfoRes;
  auto record = season ? seasonsData.Or(SeasonLabel(season->seasonid())) : nullptr;
  Show(lbFight, static_cast<bool>(record));
  Show(lbFightForce, static_cast<bool>(record));
  if (!record) return;
  const auto [name, score] = GetRankInfo(record->rank(), record->level(), record->exp());
  SetTxt(lbFight, name);
  SetTxt(lbFightForce, GetUIText("UIPVPSeasonRankScore", {std::to_string(score)}));
}

void PvpHistoryPanel::ShowWardrobe() {
  // Fashion of this kind is counted neither as weapon nor as wear. With two weapons, three other
  // pieces and one of kind 7 the labels read 2 and 3.
  constexpr int32 kNotWorn = 7;  // kind of fashion
  int32 weapons = 0, wear = 0;
  for (auto& fashion : Store()->FashionInfo()->FashionInfoList()) {
    const int32 type = fashion->data->fashion_type();
    if (type == Proto::Com::FT_Weapon)
      weapons++;
    else if (type != kNotWorn)
      wear++;
  }
  SetTxt(playerWeaponCount, weapons);
  SetTxt(playerWearCount, wear);
}

void PvpHistoryPanel::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // Folds an open list through the same toggle, which keeps pushDown in step with what is visible
  // when the panel is shown again.
  if (pushDown) OnClickSeasonSelect();
  Show(object, false);
}

// ---- His seasons

void PvpHistoryPanel::InitSeasonData(const Proto::CS::PVPGetHistoryInfoRes& history) {
  // Records and entries are both rebuilt from scratch, so a second call doesn't double the list.
  seasonsData.clear();
  TransformExtension::DestroyAllChild(SeasonGrid->object);
  for (auto& record : history.historyseason_info()) {
    const std::string label = SeasonLabel(record.seasonid());
    // A copy, so the record doesn't depend on the message passed in. The label is the key, and a
    // second record of the same season would replace the first.
    seasonsData[label] = MakeShared<Proto::CS::PVPHistorySeasonInfo>(record);
    auto entry = AddChild(SeasonGrid->object, SeasonLabelObj);
    SetTxt(entry->GetBelow<Label>(true), label);
    // The label is captured by value because the loop's variable is gone by the time of the click.
    // The toggle closes the list, as an entry can be clicked only while it is open.
    BindClick(entry, {this, [this, label] {
                        UpdateHistoryInfo(label);
                        OnClickSeasonSelect();
                      }});
  }
}

void PvpHistoryPanel::OnClickSeasonSelect() {
  pushDown = !pushDown;
  Show(seasonParent, pushDown);
  // InitSeasonData adds entries without arranging them; that happens here, each time the list
  // opens.
  if (pushDown) SeasonGrid->Reposition();
}

void PvpHistoryPanel::UpdateHistoryInfo(const std::string& seasonLabel) {
  // Stands in for a season without a record, so that its numbers show as zero. It has to live as
  // long as the reference below.
  const Proto::CS::PVPHistorySeasonInfo none;
  auto found = seasonsData.Or(seasonLabel);
  auto& record = found ? *found : none;
  auto best = DataManager::Instance()->GetPVPRank(record.highrank(), record.highlevel());
  SetTxt(SelectSeasonText, seasonLabel);
  SetTxt(totalTime, TimeUtil::GetStringBySecond(record.game_time(), ":"));
  SetTxt(totalBattle, record.battle_times());
  SetTxt(totalKill, record.success_times());
  // Best rank of that season, not the present one; the text for none appears if the table has no
  // such row.
  SetTxt(heightrank, best ? GetUIText(best->name()) : GetUIText("UIPvpMainScreen_None"));
  SetTxt(heightlevel, "");
}
