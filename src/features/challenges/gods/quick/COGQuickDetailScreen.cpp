/*
 * Shows one level of the quick challenge with its ranking and the role used there, and takes the
 * player from the start button into a search for a partner. Both the load and InitControl call
 * ShowInstance, which draws nothing until a level is set. A start runs through Challenge, OnSeason
 * and EnterQuickMatch, with one tagged wait for the season's answer and another for the search.
 * The search then ends in StopMatching, NotifyEnterBattleTrap or OnClose. COGQuickPreInit on load
 * is paired with COGQuickReset in OnClose, which is left out once the battle state has been
 * entered.
 */
#include "features/challenges/gods/quick/COGQuickDetailScreen.h"

#include <algorithm>

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/Presets.h"
#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "core/ex/RecordParts.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_god_Skill_default.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_item.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_init.pb.h"
#include "data/rows/Presets.h"
#include "db/db_game.pb.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/challenges/gods/GodRules.h"
#include "features/challenges/gods/quick/COGQuickDetailScreenControl.h"
#include "features/city/MainCityScreen.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/ranks/RankRows.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/GodChallenge.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"

class BagRoleInfo;
class EquipBagScreen;
class RoleInfoLimitScreen;
class SkillLinkScreen;

namespace {

constexpr const char* kSeasonWait = "COG.req_rankseason";
constexpr const char* kSearchWait = "COG.quick_match";

// Ranks 1 to 3 have a colour each, and entry 0 serves every other rank, including the 0 of a
// player without a place. Channels are scaled from 0-255 to 0-1: rank 2 gives 173, 167, 157, so
// about 0.68, 0.65, 0.62.
Color ColorOf(int32 rank) {
  constexpr uint8 kColors[][3] = {{129, 133, 136}, {220, 172, 96}, {173, 167, 157}, {152, 125, 96}};
  auto& color = kColors[rank >= 1 && rank <= 3 ? rank : 0];
  return {static_cast<float>(color[0]) / 255, static_cast<float>(color[1]) / 255, static_cast<float>(color[2]) / 255,
          1};
}

// A rank below 1 means no place, so the time passed in is ignored and "--" is shown. ShowOwnRank
// relies on this when it passes an empty time.
void FillRank(COGRankItemControl& row, int32 rank, const std::string& name, const std::string& time) {
  ShowPlace(row.icon, row.lbRank, rank);
  row.lbName->SetText(name);
  row.lbTime->SetText(rank < 1 ? "--" : time);
  row.lbRank->color = row.lbName->color = row.lbTime->color = ColorOf(rank);
}

}  // namespace

// ---- Opening

void COGQuickDetailScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  matching.Init(c.goLoading->object);
  Show(c.rankItemTemplate, false);
  BindClick(c.rankListBtn, [](auto) { RankDetailPanelScreen::OpenRank(RankType::COG, Store()->COGCurrentInstanceId); });
  BindClick(c.challengeBtn, On<&COGQuickDetailScreen::Challenge>(this));
  for (bool ofEquip : {true, false})
    BindClick(ofEquip ? c.EquipBtn : c.SkillBtn, [ofEquip](auto) {
      // Set before the screen opens, so that the choice is already there while that screen loads.
      showsEquip = ofEquip;
      GameUIRoots::Open<RoleInfoLimitScreen>();
    });
  ShowInstance();
  TittleBar::ShowTittle(true, On<&COGQuickDetailScreen::OnClose>(this),
                        GetUIText("uiCOGQuickDetailScreen_TipCogQuick"));
  AppGlobal::COGQuickPreInit();
  GameUIRoots::Open<SkillLinkScreen>();  // both stay hidden until the role's details are wanted
  GameUIRoots::Open<EquipBagScreen>();
  // Runs after COGQuickPreInit, since what it reads from the store has to be the challenge's role
  // and not the player's own.
  ShowRole();
}

void COGQuickDetailScreen::InitLanguage() {
  control->lbQuickRank->SetText(GetUIText("uiGodChallengeSpeedRanking"));
  control->lbDetails->SetText(GetUIText("uiGodChallengeDetails"));
  control->lbStart->SetText(GetUIText("uiCommonBattle"));
}

void COGQuickDetailScreen::ShowRole() {
  auto& c = *control;
  auto store = Store();
  auto data = DataManager::Instance();
  const int32 role = store->RoleJobId(), style = store->JobSkillType();
  c.name_->SetText(GetUIText(data->GetRoleInitByRoleJob(role)->role_name()));
  MainCityScreen::SetHeadIconNameByJob(c.icon, role, style);
  c.level->SetText(store->GetLevelShow());
  c.warring->SetText(GetUIText("uiCOGQuickDetailScreen_lbCombat") + std::to_string(store->FightForce()));
  c.job->SetText(GetUIText("uiCOGQuickDetailScreen_lbJob") +
                 GetUIText(data->GetJobChangeByIDJOB(role, style)->job_name()));
}

// Needs a loaded screen, because it writes to control, and a level that is not null. A null
// ranking is allowed: the list is left as it was and the own row shows no place.
void COGQuickDetailScreen::InitControl(Ptr<Data::Instance> level, Shared<RecRankLst> ranking) {
  inst = level;
  rankLst = ranking;
  ShowInstance();
  auto preset =
      DataManager::Instance()->GetGodSkillDefault(Ex::ParseInt(inst->skilllimit()), Store()->RoleBaseInfo->role_job());
  const auto cores = preset ? ::ShowSoulcore(*preset) : std::vector<int32>();
  // Slots beyond the preset's cores are hidden: with two cores, a third slot disappears. Without a
  // preset the list is empty, which hides them all.
  for (size_t i = 0; auto& slot : control->ShowSoulCore) {
    Show(slot, i < cores.size());
    if (i < cores.size()) SoulCoreBagItem::SetSoulCoreShow(slot->bg, slot->icon, cores[i]);
    i++;
  }
}

// ---- The level and its ranking

void COGQuickDetailScreen::ShowInstance() {
  if (!inst) return;
  auto& item = *control->cogInstanceItem;
  item.Fill(*inst, GodRules::HasPassedBefore(inst));
  item.bossName->SetText(GetUIText(GodRules::LookOf(*inst, GodRules::Look::Name)));
  item.bossLevel->SetText("Lv." + std::to_string(inst->gradelimit()));
  if (rankLst) ShowRanking();
  ShowOwnRank();
}

void COGQuickDetailScreen::ShowRanking() {
  for (auto& row : activeLst) Show(row, false);
  // Rows are recycled: the hidden ones join the cache, are taken again from its front, and a clone
  // is made only when it has run dry. Going from 5 records to 3 leaves two more hidden rows in the
  // cache.
  cacheLst.insert(cacheLst.end(), activeLst.begin(), activeLst.end());
  activeLst.clear();
  auto grid = control->rankGrid;
  auto self = rankLst->SelfRecord;
  for (auto& record : rankLst->RecordData) {
    if (cacheLst.empty()) cacheLst.push_back(AddChild(grid->object, control->rankItemTemplate));
    auto row = cacheLst.front();
    cacheLst.erase(cacheLst.begin());
    activeLst.push_back(row);
    // A row taken from the cache may have stood elsewhere in the grid, so it gets the index of its
    // record, counted from 0, before Reposition lays the rows out.
    row->object->SetSiblingIndex(static_cast<int32>(activeLst.size()) - 1);
    Show(row, true);
    FillRank(*row, record.RankIndex, CommonUtil::Typed(record.ProfileName), record.GetPassTime());
    // RankIndex and Uin must both agree. The background is loaded in either case, because a reused
    // row may still carry the other one.
    const bool isOwn = self && record.RankIndex == self->RankIndex && record.Uin == self->Uin;
    if (isOwn)
      CommonUtil::LoadSprite("Prefab/UI/$ChallengeGodFightingScreen/KyvUIChallengeOfGod.prefab", "SZTZ_SettleBG",
                             row->bg);
    else
      CommonUtil::LoadSprite("Prefab/Atlas/$UICommon/KyvUICommon.prefab", "UIMask", row->bg);
    // The Uid is copied into the handler, which outlives the loop's reference to the record.
    BindClick(row, {this, [this, role = record.Uid] {
                      RoleInfoScreen::ShowOtherRoleInfo(role, mPanelRoot, On<&COGQuickDetailScreen::OnClose>(this),
                                                        false);
                    }});
  }
  grid->Reposition();
}

void COGQuickDetailScreen::ShowOwnRank() {
  auto self = rankLst ? rankLst->SelfRecord : nullptr;
  if (self) return FillRank(*control->selfRankItem, self->RankIndex, self->ProfileName, self->GetPassTime());
  const std::string& name = AccountSystem::Instance()->accountData().uname();
  FillRank(*control->selfRankItem, 0, name, "");
  Console::Error("No ranking of god challenges: " + name);
}

// ---- What places bring

void COGQuickDetailScreen::OnClickedSystemHelp() {
  Click();
  GameUIRoots::ShowHelperDialog(GetUIText("uiRankRewardRuleFailedTitle") + "|" + RewardRules());
}

// Ranks as "4,11": up to the one before. Rewards as "1001:300;2001:1".
std::string COGQuickDetailScreen::RewardRules() const {
  constexpr const char* kDamaged = "The rewards for ranks of the season can't be read";
  auto rewards = ProxyUser::Instance()->RankReward;
  // rankLst is set only in InitControl, together with inst, so passing this check also means that
  // there is a level to look up below. Rewards that belong to another RankId give the failure
  // text.
  if (!rewards || !rankLst || rewards->RankId != rankLst->RankId) return GetUIText("uiRankRewardRuleFailed");
  std::string rules;
  auto* bands = rewards->RankRewardMap.Find(inst->id());
  if (!bands) return rules;
  // With "4,11" and "1001:300;2001:1" the range becomes "4-10", and the items are the two names
  // followed by "*300" and "*1". A single rank such as "1" is used as it stands.
  for (auto& [area, goods] : *bands) {
    const auto ranks = Split(area, ',');
    if (ranks.size() > 2) {
      Console::Error(kDamaged);
      continue;
    }
    std::string items;
    for (auto& piece : Split(goods, ';')) {
      // An empty piece, as after a closing ";", is no damage. A piece that does not split into two
      // parts is reported and dropped, while the rest of its band is still shown.
      if (piece.empty()) continue;
      const auto item = Split(piece, ':');
      if (item.size() != 2) {
        Console::Error(kDamaged);
        continue;
      }
      auto row = DataManager::Instance()->GetItemInfo(Ex::ParseInt(item[0]));
      items += (items.empty() ? "" : GetUIText("、")) + GetUIText(row ? row->name() : item[0]) + "*" + item[1];
    }
    const std::string range = ranks.size() == 1 ? area : ranks[0] + "-" + std::to_string(Ex::ParseInt(ranks[1]) - 1);
    rules += GetUIText("uiCOGQuickModeRule", {range, items}) + "\n";
  }
  return rules;
}

// ---- Into the battle

void WaitForSeason(bool wait) {
  if (!wait) UINetWaitting::RemoveByTag(kSeasonWait);
  CustomInputManager::Instance()->isInEscLock = wait;
}

// The season may have ended meanwhile.
void COGQuickDetailScreen::Challenge() {
  if (IsMatching()) return;
  TittleBar::ShowTittle(false);
  // If no answer comes within 5 seconds, the title bar returns and the player can start again.
  UINetWaitting::WaitForSeconds(kSeasonWait, 5, {this, [this](int32) { EndWait(false); }}, true);
  season_ = true;
  CClientSendMessage::SendCOGOffRankSeasonReq(AppGlobal::RankTypeQuickCOG, On<&COGQuickDetailScreen::OnSeason>(this),
                                              {this, [this] {
                                                 EndWait(false);
                                                 Tip("uiCOGQuickModeNotOpen");
                                               }});
}

// The title bar stays hidden once a search has begun; StopMatching brings it back if that search
// is given up.
void COGQuickDetailScreen::EndWait(bool isStarting) {
  season_ = false;
  if (!isStarting) TittleBar::ShowTittle(true);
}

void COGQuickDetailScreen::OnSeason(const std::string& json) {
  auto season = FromJson<RecRankSeason>(json);
  bool isStarting = false;
  // Without a readable season, or outside isLimitState, this goes straight to EndWait(false), so
  // the title bar returns and no search starts.
  if (season && Store()->isLimitState) {
    CClientSendMessage::SendCOGOffRankRewardReq(ExRankId::RankType(*season), ExRankId::RankIndex(*season));
    if (Has(season->ActiveLvIdArr, Store()->COGCurrentInstanceId))
      isStarting = EnterQuickMatch();
    else
      Tip("uiCOGQuickSeasonNew");
  }
  // By now EnterQuickMatch may have put up the search wait. The two waits have different tags, so
  // removing the season's leaves that one in place.
  EndWait(isStarting);
}

// Returns true only when the request has been sent. A search under way or a level that can't be
// entered gives false, from which OnSeason knows to bring the title bar back.
bool COGQuickDetailScreen::EnterQuickMatch() {
  constexpr float kLongest = 10;  // s
  Click();
  auto store = Store();
  const int32 level = store->COGCurrentInstanceId;
  if (IsMatching() || !store->CanEnterInstance(store->COGMode, level)) return false;
  CClientSendMessage::SendCOGOfflineQuickMatch(level);
  matching.Begin(nullptr);
  UINetWaitting::WaitForSeconds(kSearchWait, kLongest, {this, [this](int32) { StopMatching(); }}, true);
  return true;
}

// Gives up the search when no partner has been found in time.
void COGQuickDetailScreen::StopMatching() {
  CClientSendMessage::SendCOGOfflineCancelQuickMatch(Store()->COGCurrentInstanceId);
  matching.End();
  TittleBar::ShowTittle(true);
}

void COGQuickDetailScreen::NotifyEnterBattleTrap() {
  // The timeout of this wait would call StopMatching and cancel the match, so it is taken down
  // before the battle is entered.
  UINetWaitting::RemoveByTag(kSearchWait);
  GameUIRoots::Close<SkillLinkScreen>();
  GameUIRoots::Close<EquipBagScreen>();
  GameUIRoots::Close<COGMainScreen>();
  matching.EnterBattle(this, GameAppState::BattleCOGOffline);
}

void COGQuickDetailScreen::OnClose() {
  // Read before the base class closes the screen, so that a repeated call can be told from the
  // first and the cleanup below isn't done twice.
  const bool isOver = IsClosed();
  ScreenBase::OnClose();
  // On the way into battle the match must not be cancelled and the challenge's role is still
  // needed, so both the cancel request and the reset are skipped.
  if (isOver || GameAppStateManager::IsIn(GameAppState::BattleCOGOffline)) return;
  if (IsMatching()) {
    UINetWaitting::RemoveByTag(kSearchWait);
    CClientSendMessage::SendCOGOfflineCancelQuickMatch(Store()->COGCurrentInstanceId);
  }
  GameUIRoots::Close<SkillLinkScreen>();
  GameUIRoots::Close<EquipBagScreen>();
  GameUIRoots::Close<BagRoleInfo>();
  AppGlobal::COGQuickReset();
}

SCREEN(COGQuickDetailScreen);
