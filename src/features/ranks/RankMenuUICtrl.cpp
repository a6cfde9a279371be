/*
 * Runs the menu of rankings and the entries below the chosen one. A button sets the type and asks
 * for its season; when that is known, ShowRank builds the entries, Choose marks one of them and
 * Ask requests its list. The answers reach RankDetailPanelScreen, which calls ShowRank here for a
 * season and draws the list itself. The entries' order is shared knowledge, because an entry's
 * position is what Ask turns into a request.
 */
#include "features/ranks/RankMenuUICtrl.h"

#include "account/ProxyUser.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/RecordParts.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_rank_stage.pb.h"
#include "engine/ui/Widgets.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "lang/Text.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/Endless.h"
#include "net/send/GodChallenge.h"
#include "net/send/Guild.h"
#include "net/send/InstanceRank.h"
#include "net/send/TeamBattle.h"
#include "net/send/Trials.h"
#include "net/send/Versus.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

using enum RankType;

namespace {

// Indexed by the number of the RankType, so the order must follow the enum: BossRush is 7 and
// takes the eighth text, uiRank_lbScore. A new type needs its text at the same position.
constexpr const char* kValueNames[] = {"",
                                       "uiRank_lbCombat",
                                       "uiRank_lbScore",
                                       "uiRank_lbSacrificeNum",
                                       "uiRank_lbHelpNum",
                                       "uiRank_lbPassTime",
                                       "uiRank_lbPassTime",
                                       "uiRank_lbScore",
                                       "uiRank_lbPassTime",
                                       "uiRank_lbGuildActive",
                                       "uiRank_lbTeamBattleScore",
                                       "uiRank_lbScore"};
// An entry's position is sent as it is in the request for invasion lists, so reordering these
// changes which camp is asked for.
const std::vector<std::string> campList = {"uiRank_allRankBtn", "uiRank_tianmingRankBtn", "uiRank_hundunRankBtn",
                                           "uiRank_shenyuanRankBtn"};
const std::vector<std::string> teamBattleRankList = {"uiRank_teamBtatleTotalRushBtn", "uiRank_teamBtatleGuildRushBtn"};
const std::vector<std::string> instanceRankList = {"uiRank_instanceRankRushBtn", "uiRank_instanceRankLuanruBtn",
                                                   "uiRank_instanceRankHelpBtn"};
// Runs parallel to instanceRankList: Choose picks the heading of the values by the entry's
// position.
constexpr const char* kInstanceRankValues[] = {"uiInstanceRank_lbRushRankNum", "uiInstanceRank_lbLuanruNum",
                                               "uiInstanceRank_lbHelpNum"};

FunctionType NeedOf(RankType type) {
  switch (type) {
    case Score:
    case Sacrifice:
    case Help: return FunctionType::Camp;
    case COG: return FunctionType::COG;
    case EndLess: return FunctionType::EndlessCloister;
    case BossRush: return FunctionType::TTOB;
    case GuildActiveRank: return FunctionType::GuildSystem;
    case TeamBattleRank: return FunctionType::Teambattle;
    case InstanceRankSynthRank: return FunctionType::NutralMode;
    // The zero value stands for no requirement, which RefreshMenu takes as open. CombatRank ends
    // up here.
    default: return FunctionType{};
  }
}

auto Stages() {
  auto& role = AppGlobal::OwnRole();
  // Depends on the hero's present levels, so two calls can differ. Entries names the stages and
  // Ask later looks one up by position, which is why Ask checks the size again.
  return DataManager::Instance()->GetRankStageByLevels(role.level(), role.top_level());
}

}  // namespace

void RankMenuUICtrl::Fields(FieldList& f) {
  f("ITable", ITable)("ITableSon", ITableSon)("btnsType", btnsType)("effect", effect)("rankSonItem", rankSonItem);
  f("valueName", valueName);
}

void RankMenuUICtrl::RefreshMenu() {
  for (size_t i = 0; i < btnsType.size(); i++) {
    // The first button belongs to CombatRank, since nono has none: button 0 is type 1, and the way
    // back subtracts 1.
    const auto type = static_cast<RankType>(i + 1);
    const FunctionType need = NeedOf(type);
    if (type == InstanceRank || (need != FunctionType{} && !DataManager::Instance()->IsFunctionOpen(need)))
      Show(btnsType[i], false);  // the ranking of one level opens from there
    BindClick(btnsType[i], {this, [this, i] {
                              SoundManager::PlayUISound(UISoundID::RankMenuChange);
                              btnsTypeCall(static_cast<int32>(i));
                            }});
  }
  // Follows the hiding of buttons above, so that the layout is made with the ones that remain.
  ITable->Reposition();
}

void RankMenuUICtrl::DefauteCheck() {
  // With nono this is -1 and nothing is chosen; BossRush, which is 7, gives button 6. The call
  // goes past the click handler, so opening the screen plays no menu sound.
  const int32 first = static_cast<int32>(RankDetailPanelScreen::CureRankType) - 1;
  if (first >= 0 && first < static_cast<int32>(btnsType.size())) btnsTypeCall(first);
}

void RankMenuUICtrl::btnsTypeCall(int32 index) {
  const auto type = static_cast<RankType>(index + 1);
  auto screen = GameUIRoots::Get<RankDetailPanelScreen>();
  // Shows becomes true when a list has been drawn, not when it was requested. A second press on a
  // finished ranking does nothing, while one during the wait sends the request again.
  if (type == selectType && screen && screen->Shows(type)) return;  // else its answer was lost
  // Must be set before ReqRankInfo, because for EndLess that calls ShowRank at once, and ShowRank
  // works from selectType.
  selectType = type;
  effect->SetParent(btnsType[static_cast<size_t>(index)], false);
  effect->localPosition = {};
  Show(effect, true);
  Show(ITableSon, false);
  valueName->SetText("");
  if (screen) screen->Await(type, -1);  // the former ranking's season may be there sooner than this one's
  ReqRankInfo(type);
}

void RankMenuUICtrl::ReqRankInfo(RankType type) {
  // ShowRank takes this wait away by its tag. If it has not been called after five seconds, the
  // player is told that the request failed.
  UINetWaitting::WaitForSeconds(
      ReqTag, 5, [](int32) { Tip("UITips_GetRankFailed"); }, true);
  const std::string channel = AppGlobal::GetChannelId();
  switch (type) {
    case CombatRank: return CClientSendMessage::SendCombatRankListReq(channel);
    case Score:
    case Sacrifice:
    case Help: return CClientSendMessage::SendInvadeSeasonInfoReq(channel);
    case COG:
      return CClientSendMessage::SendCOGOffRankSeasonReq(3, [](const std::string& text) {
        // This ranking needs two steps: the season arrives as text and is kept for Entries and
        // Ask, and then the rewards are requested, whose message makes the screen call ShowRank.
        // Text that yields no season replaces the former one too.
        auto& season = ProxyUser::Instance()->RankSeason = FromJson<RecRankSeason>(text);
        if (!season) return Tip("uiTip_SeasonNoOpen");
        CClientSendMessage::SendCOGOffRankRewardReq(ExRankId::RankType(*season), ExRankId::RankIndex(*season));
      });
    // The entries depend on no season here, so they are built without waiting; Ask requests the
    // season of the chosen entry.
    case EndLess: return ShowRank();
    case BossRush: return CClientSendMessage::SendTheTrialOfBraveSeasonInfoReq(channel);
    case GuildActiveRank: return CClientSendMessage::SendGuildSeasonInfoReq(channel);
    case TeamBattleRank: return CClientSendMessage::SendTeamBattleSeasonInfoReq(channel);
    case InstanceRankSynthRank: return CClientSendMessage::SendInstanceRankSeasonInfoReq(channel);
    default: return;
  }
}

// ---- What there is of it

std::vector<std::string> RankMenuUICtrl::Entries() {
  // Gives the entries in the order in which Ask understands their positions. Most cases return
  // text keys, while BossRush and COG return words that are already made.
  switch (selectType) {
    case Score:
    case Sacrifice:
    case Help: return campList;
    case TeamBattleRank: return teamBattleRankList;
    case InstanceRankSynthRank: return instanceRankList;
    case EndLess:
      // Talents come second and just when that function is open; Ask relies on 0 being skills and
      // takes another position as talents.
      if (DataManager::Instance()->IsFunctionOpen(FunctionType::TopTalent))
        return {"RankDetailPanel_lbSkill", "RankDetailPanel_lbTalent"};
      return {"RankDetailPanel_lbSkill"};
    case BossRush: {
      std::vector<std::string> texts;
      for (auto stage : Stages())
        texts.push_back(GetUIText(stage->if_peakedness() == 1 ? "uiRankDetailPanel_lbBossRushMenuTopLevel"
                                                              : "uiRankDetailPanel_lbBossRushMenu",
                                  {std::to_string(stage->min()), std::to_string(stage->max())}));
      return texts;
    }
    case COG: {
      constexpr size_t kName = 6;
      std::vector<std::string> texts;
      auto season = ProxyUser::Instance()->RankSeason;
      // Rebuilt in step with the texts, so that tLst[i] is the level behind entry i. An id without
      // a matching level is left out of both: three ids with one unknown give two entries.
      tLst.clear();
      for (int32 id : season ? season->ActiveLvIdArr : std::vector<int32>())
        for (auto level : DataManager::Instance()->GetInstanceOfCOG(COG_MODE::QUICK))
          if (level->id() == id) {
            auto words = Split(level->background(), ',');
            tLst.push_back(level);
            // The name is the seventh part of the comma-separated field. With six parts or fewer,
            // the level's own name is used.
            texts.push_back(words.size() > kName ? words[kName] : GetUIText(level->lv_name()));
            break;
          }
      return texts;
    }
    // Rankings without entries, such as combat power; ShowRank then draws their list directly.
    default: return {};
  }
}

int32 RankMenuUICtrl::Chosen() const {
  // For COG the level's id is returned, because positions shift when the active levels change:
  // with ids 301 and 305 and entry 1 chosen, the result is 305. For the others the position itself
  // is returned.
  const auto index = static_cast<size_t>(select);
  return selectType == COG && index < tLst.size() ? tLst[index]->id() : select;
}

// Also when others have asked for the season: then the chosen entry stays.
void RankMenuUICtrl::ShowRank() {
  UINetWaitting::RemoveByTag(ReqTag);
  // Must be read before Entries, which clears and refills tLst and could so put another level at
  // the old position.
  const int32 chosen = Chosen();
  valueName->SetText(std::string(Trim(GetUIText(kValueNames[static_cast<size_t>(selectType)]))));
  TransformExtension::DestroyAllChild(ITableSon->object);
  Show(rankSonItem, false);
  auto entries = Entries();
  Show(ITableSon, !entries.empty());
  for (size_t i = 0; i < entries.size(); i++) {
    auto entry = AddChild(ITableSon->object, rankSonItem);
    entry->iLabel->SetText(GetUIText(entries[i]));
    BindClick(entry, {this, [this, i, type = selectType] {
                        if (type != selectType) return;  // the other ranking hasn't answered yet
                        Choose(static_cast<int32>(i));
                        SoundManager::PlayUISound(UISoundID::RankSonMenuChange);
                      }});
  }
  ITableSon->RepositionLater();
  // Nothing to choose from, so there is no further request: the screen draws from what the store
  // has by now.
  if (entries.empty()) {
    select = 0;
    if (auto screen = GameUIRoots::Get<RankDetailPanelScreen>()) screen->ShowRank(selectType);
    return;
  }
  // If the same ranking is built again, its entry is kept. Otherwise the entry wished for at
  // opening is taken, and -1 is left behind so that it counts once.
  const bool isSame = std::exchange(shownType_, selectType) == selectType;
  int32 first = isSame ? chosen : std::exchange(RankDetailPanelScreen::MenuSonIndex, -1);
  // Without a wish the last stage is chosen: of four entries, number 3.
  if (selectType == BossRush && first < 0) first = static_cast<int32>(entries.size()) - 1;  // of the hero's own levels
  // Here first is a level's id and becomes a position: with ids 301 and 305, 305 turns into 1. An
  // id that is no longer active and lies beyond the entries falls back to 0 below.
  if (selectType == COG)                                                                    // by its level
    for (size_t i = 0; i < tLst.size(); i++)
      if (tLst[i]->id() == first) first = static_cast<int32>(i);
  Choose(first >= 0 && first < static_cast<int32>(entries.size()) ? first : 0);
}

void RankMenuUICtrl::Choose(int32 index) {
  // Set before the request, since the screen reads it to find the ranking and to remember which
  // entry it has drawn.
  select = index;
  if (selectType == InstanceRankSynthRank)
    valueName->SetText(GetUIText(kInstanceRankValues[static_cast<size_t>(index)]));
  int32 i = 0;
  for (auto& entry : ITableSon->object->GetAllBelow<RankSonItem>(true))  // a profile may lie over the page
    if (entry->object->ActiveSelf()) Show(entry->selected, i++ == index);
  // Clears the page before the request goes out, unless this very entry is already drawn.
  if (auto screen = GameUIRoots::Get<RankDetailPanelScreen>()) screen->Await(selectType, index);
  Ask(index);
}

// Sends nothing when the season an entry belongs to is not there. The answer is not handled here
// but by the screen's listeners.
void RankMenuUICtrl::Ask(int32 index) {
  auto store = Store();
  switch (selectType) {
    case Score:
    case Sacrifice:
    case Help:
      if (auto season = store->invadeSeasonInfoRes)
        CClientSendMessage::SendInvadeRankListReq(season->seasonid(), index, static_cast<int32>(selectType));
      return;
    case COG:
      if (auto season = ProxyUser::Instance()->RankSeason)
        ProxyUser::Instance()->ReqRankLst(ExRankId::RankType(*season), ExRankId::RankIndex(*season),
                                          tLst[static_cast<size_t>(index)]->id());
      return;
    case EndLess:
      return index == 0 ? CClientSendMessage::SendEndlessSeasonInfoReq(AppGlobal::GetChannelId())
                        : CClientSendMessage::SendEndlessTalentSeasonInfoReq(AppGlobal::GetChannelId());
    case BossRush:
      // The stages are fetched anew, so the position is checked against their present number
      // before it is used.
      if (auto stages = Stages(); store->ttobSeasonInfoRes && index < static_cast<int32>(stages.size()))
        CClientSendMessage::SendTheTrialOfBraveRankInfoReq(store->ttobSeasonInfoRes->seasonid(),
                                                           stages[static_cast<size_t>(index)]->id());
      return;
    case TeamBattleRank:
      if (auto season = store->teamBattleSeasonInfoRes)
        CClientSendMessage::SendTeamBattleRankInfoReq(season->seasonid(), index + 1);
      return;
    case InstanceRankSynthRank:
      if (auto season = store->instanceRankSeasonInfoRes)
        CClientSendMessage::SendInstanceRankSynthRankInfoReq(season->seasonid(), index + 1);
      return;
    default: return;
  }
}
