/*
 * Shows one ranking at a time, with or without a menu beside it. A static opener stores what is
 * wanted, and once the panel is loaded the screen either draws from the store at once or lets the
 * menu ask the server. Answers come back as messages: a season makes the menu build its entries,
 * the chosen entry asks for its list, and the list's message leads through ShowRank to Draw. The
 * drawn ranking and the chosen role are remembered, so that a late answer for something else is
 * not shown and a redraw keeps the player's place.
 */
#include "features/ranks/RankDetailPanelScreen.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/Language.h"
#include "features/friends/HeadIconInfo.h"
#include "features/ranks/RankDetailPanel.h"
#include "features/ranks/Ranking.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/Show3DRoleModel.h"

using enum RankType;

const Map<int32, std::string>& RankDetailPanelScreen::rankSpName() {
  // Places without a key here have no medal, and ShowPlace writes their number instead.
  static const Map<int32, std::string> kNames = {{1, "Pic_Rank_1"}, {2, "Pic_Rank_2"}, {3, "Pic_Rank_3"}};
  return kNames;
}

void RankDetailPanelScreen::OpenRank(RankType rankType, int32 menuSonIndex) {
  // The statics are set before Open because OnLoadSuccess reads them. MenuSonIndex waits there
  // until the menu builds the entries of a newly shown ranking, which takes it and puts -1 back.
  MenuSonIndex = menuSonIndex;
  combineRank = true;
  CureRankType = rankType;
  GameUIRoots::Open<RankDetailPanelScreen>();
}
void RankDetailPanelScreen::OpenRankOne(RankType rankType) {
  // Without the menu no list is requested: OnLoadSuccess goes straight to ShowRank, which draws
  // what the store already holds.
  combineRank = false;
  CureRankType = rankType;
  GameUIRoots::Open<RankDetailPanelScreen>();
}

void RankDetailPanelScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->closeBtn, {this, [this] { OnClose(); }});
  BindClick(control->awardBtn, {this, [this] {
                                  Show(control->rewardRule, true);
                                  SoundManager::PlayUISound(UISoundID::RankRewardBtn);
                                }});
  BindClick(control->rewardRuleCloseBtn, {this, [this] { Show(control->rewardRule, false); }});
  for (auto* part : {&control->rewardRule, &control->titleRoot, &control->awardBtn}) Show(*part, false);
  Show(control->GridRankList, false);  // nobody has said yet that it is empty
  Show(control->rankDetailItem, false);
  Show(control->rankDetailItem_Guild, false);
  Show(control->rewardDetailItem, false);
  show3dRoleModel = std::make_unique<Show3DRoleModel>(control->goRoleParent, control->camera3d, control->texture3d,
                                                      control->dragObject, 1500, 1024);
  // The listeners stand before the menu sends its first request further down, so that the answer
  // finds them.
  ListenToRankings();
  title_.emplace();
  SetComponentForPCVersion();
  Show(control->rankMenuUICtrl, combineRank);
  Show(control->leftMenuBg, combineRank);
  // On a fresh screen there are no rows yet, so this just hides the figure and the title.
  DefaultCheckFrist();
  if (!combineRank) return ShowRank(CureRankType);
  control->rankMenuUICtrl->RefreshMenu();
  control->rankMenuUICtrl->DefauteCheck();
}

void RankDetailPanelScreen::OnClose() {
  if (IsClosed()) return;
  ScreenBase::OnClose();
  show3dRoleModel = nullptr;
  chosen_ = 0;  // what is still to come about him finds no figure
  // Takes away the wait that ReqRankInfo started, whose end would otherwise tell of a failed
  // request after the screen has gone.
  UINetWaitting::RemoveByTag(RankMenuUICtrl::ReqTag);
  title_.reset();
}

// A season without an end is always open.
template <class Season>
void RankDetailPanelScreen::OnSeason(const Shared<Season>& season) {
  // Other parts of the game can ask for a season too, so an answer is ignored when the screen has
  // no menu or the store holds no season.
  if (!combineRank || !season) return;
  const int64 now = ProxyUser::Instance()->ServerTime();
  bool isAlways = season->end_time() == 0;
  // For this kind of season a missing start also means open at any time; for the others just a
  // missing end does.
  if constexpr (std::is_same_v<Season, Proto::Com::InstanceRankSeasonInfoRes>) isAlways |= season->start_time() == 0;
  // The start belongs to the season and the end does not: with start 100 and end 200, the times
  // 100 to 199 pass and 200 brings the tip.
  if (isAlways || (now >= season->start_time() && now < season->end_time())) return control->rankMenuUICtrl->ShowRank();
  UINetWaitting::RemoveByTag(RankMenuUICtrl::ReqTag);
  Tip("uiTip_SeasonNoOpen");
}

void RankDetailPanelScreen::ListenToRankings() {
  // For messages that bring a list. The type is compared with the menu's present choice, so a list
  // that arrives after the player has moved on is not drawn.
  auto show = [this](auto event, RankType type) {
    Listen(event, [this, type](auto&) {
      if (combineRank && control->rankMenuUICtrl->selectType == type) ShowRank(type);
    });
  };
  // For messages after which the entries can be built without checking a season's dates.
  auto ready = [this](const auto&) {
    if (combineRank) control->rankMenuUICtrl->ShowRank();
  };
  auto store = Store();
  // The season is read from the store when the message arrives, not when the listener is made, so
  // each handler sees the latest answer.
  Listen(MsgConst::Msg_InvadeSeasonInfo, [this, store](auto&) { OnSeason(store->invadeSeasonInfoRes); });
  Listen(MsgConst::Msg_GuildRank, [this, store](auto&) { OnSeason(store->guildSeasonInfoRes); });
  Listen(MsgConst::Msg_TeamBattleSeasonInfo, [this, store](auto&) { OnSeason(store->teamBattleSeasonInfoRes); });
  Listen(UIMsg::TTobSeasonInfo, [this, store](auto&) { OnSeason(store->ttobSeasonInfoRes); });
  Listen(UIMsg::InstanceRankSeasonInfo, [this, store](auto&) { OnSeason(store->instanceRankSeasonInfoRes); });
  auto askAgain = [this](auto&) {
    if (combineRank) control->rankMenuUICtrl->AskAgain();
  };
  Listen(DayMsg::NewDay, askAgain);  // maybe of another season
  Listen(MsgConst::Msg_ServerRoleLevelUp, askAgain);
  Listen(MsgConst::Msg_COGRankReward, ready);
  Listen(MsgConst::Msg_CombatRank, ready);
  // Three rankings share this message, so the type comes from the menu. Without the menu nothing
  // is selected there, and the message is passed over.
  Listen(MsgConst::Msg_RefreshUIInvadeRank, [this](auto&) {
    const RankType type = control->rankMenuUICtrl->selectType;
    if (type == Score || type == Sacrifice || type == Help) ShowRank(type);
  });
  show(MsgConst::Msg_RefreshUICOGRank, COG);
  show(MsgConst::Msg_EndlessRank, EndLess);
  show(MsgConst::Msg_TeamBattleRank, TeamBattleRank);
  show(UIMsg::TTobRankList, BossRush);
  show(UIMsg::InstanceRankSynthRankList, InstanceRankSynthRank);
}

// ---- The list

void RankDetailPanelScreen::ShowRank(RankType rankType) {
  // Set before Draw, which reads it to tell the combat ranking from the others and to recognise a
  // redraw.
  CureRankType = rankType;
  auto ranking = RankingOf(rankType, control->rankMenuUICtrl->select);
  if (ranking) return Draw(*ranking);
  // The ranking of one level is not among those the menu requests, so no later message would fill
  // it; the screen closes instead of staying empty.
  if (rankType != InstanceRank) return;  // some of it is still to come
  Console::Error("There is no ranking of this level");
  OnClose();
}

int32 RankDetailPanelScreen::ChosenEntry() const { return control->rankMenuUICtrl->Chosen(); }

void RankDetailPanelScreen::Await(RankType rankType, int32 entry) {
  // A list already drawn for this entry stays visible while it is asked for again. The menu passes
  // -1 on a change of ranking, which equals no drawn entry and so clears the page.
  if (shown_ == std::pair(rankType, entry)) return;
  // Makes Shows answer false, so that another press on the same button asks again, and makes the
  // next Draw start from the first row.
  shown_ = {};
  chosen_ = 0;  // what is still to come about him finds no figure
  HideFigure();
  Show(control->GridRankList, false);
  for (auto& own : {control->MyRank, control->MyRank_Guild}) Show(own, false);
  for (auto& other : {control->awardBtn, control->levelLab}) Show(other, false);
  control->seasonTime->SetText("");
}

void RankDetailPanelScreen::Draw(const Ranking& ranking) {
  Show(control->MyRank, !ranking.isOfGuilds);
  Show(control->MyRank_Guild, ranking.isOfGuilds);
  Show(control->levelLab, ranking.layer.has_value());
  // Stays hidden until UpdataRole knows whether the chosen role has a title.
  Show(control->titleRoot, false);
  control->seasonTime->SetText(ranking.seasonTime);
  if (ranking.isOfGuilds)
    control->MyRank_Guild->InitGuild(ranking.place);
  else
    control->MyRank->Init(ranking.place, ranking.value, ranking.layer);
  auto& own = *control->MyRank;
  ShowPower(own.myselfCombat, CureRankType != CombatRank, own.myselfName, own.mySelfCamp);  // there it is the value

  // The same ranking drawn anew keeps its place and who was chosen.
  const std::pair what(CureRankType, control->rankMenuUICtrl->select);
  // Stores the new pair and compares the former one in a single step. Drawing (EndLess, 0) twice
  // in a row gives false and then true.
  const bool isSame = std::exchange(shown_, what) == what;
  size_t chosen = 0;
  auto grid = control->GridRankList;
  Show(grid, true);
  // The grid's children and the vector are emptied together, because a row's index in the vector
  // is used to choose it below.
  TransformExtension::DestroyAllChild(grid->object);
  rankDetailItems.clear();
  for (auto& entry : ranking.rows) {
    // The size before the push is the index this row will get: if the chosen role is in the third
    // row, the size is 2 here. If he has left the list, chosen stays 0 and the first row is taken.
    if (isSame && entry.role == chosen_) chosen = rankDetailItems.size();
    rankDetailItems.push_back(AddChild(grid->object, control->rankDetailItem));
    rankDetailItems.back()->Init(entry, Action<>(this, [this, role = entry.role] { ChooseRole(role); }));
  }
  for (auto& guild : ranking.guilds) {
    // A guild's row stands for its leader, so choosing it shows the leader's figure.
    const uint64 leader = guild.guildInfo->guildInfo.UID;
    if (isSame && leader == chosen_) chosen = rankDetailItems.size();
    rankDetailItems.push_back(AddChild(grid->object, control->rankDetailItem_Guild));
    rankDetailItems.back()->InitGuild(guild, Action<>(this, [this, leader] { ChooseRole(leader); }));
  }
  grid->Reposition();
  // A redraw leaves the player where he has scrolled, moved back just as far as a shorter list
  // demands; another ranking starts at the top.
  if (isSame)
    control->scrollView->RestrictWithinBounds();
  else
    control->scrollView->ResetPosition();
  // Comes after both loops, since it calls the callback of a finished row.
  DefaultCheckFrist(chosen);
  DrawRewards(ranking);
}

void RankDetailPanelScreen::DrawRewards(const Ranking& ranking) {
  Show(control->awardBtn, !ranking.bands.empty());
  // Also closes the reward page if it was open for a ranking that had rewards. Past this point
  // there is at least one band, which the call of back() below needs.
  if (ranking.bands.empty()) return Show(control->rewardRule, false);
  control->myInfo->Init(ranking.place, ranking.value,
                        ranking.place < 1 ? GetUIText("uiRank_lbNoInRank")
                                          : GetUIText("uiRankReward_lbRankindex", {std::to_string(ranking.place)}));
  Show(control->myInfo->myselfRankIndex, false);  // the words say it
  SetTxt(control->myInfo->myselfRanklabel, control->rankMenuUICtrl->valueName->Text());
  Show(control->leftArea, ranking.hasOwnRecord);
  TransformExtension::DestroyAllChild(control->rewardRuleGrid->object);
  const RankBand* own = nullptr;
  int32 index = 0;
  for (auto& band : ranking.bands) {
    AddChild(control->rewardRuleGrid->object, control->rewardDetailItem)->Init(band, index++);
    // The first band that holds the place wins, should several do so.
    if (!own && band.Holds(ranking.place)) own = &band;
  }
  // A place behind the listed bands can still earn the last one: if no band holds 5000 and the
  // ranking allows it, the last band's rewards are shown. Place 0 means not ranked and gets none.
  if (!own && ranking.place > 0 && ranking.lastBandServesOthers) own = &ranking.bands.back();
  control->rewardRuleGrid->RepositionLater();
  ShowRewards(control->rewardGrid, control->dropItemInfo, own ? own->rewards : RankBand::Items());
  Show(control->dropItemInfo, false);
}

// ---- The figure of the chosen one

void RankDetailPanelScreen::DefaultCheckFrist(size_t row) {
  if (rankDetailItems.empty()) return HideFigure();
  // Calls the stored callback rather than the click handler, so a choice made by the program has
  // no sound. When there are rows, the row passed in must be one of them.
  rankDetailItems[row]->eventCallback();
  if (auto toggle = rankDetailItems[row]->Get<Toggle>()) toggle->SetValue(true);
}

// Each visit asks once: he may have changed since an earlier one.
void RankDetailPanelScreen::ChooseRole(uint64 role) {
  chosen_ = role;
  auto* known = Store()->OtherRoleInfoResDic.Find(role);
  // A profile in the store may date from before this visit, so it is used just when an answer has
  // also come since the screen opened.
  if (known && Has(seen_, role)) return UpdataRole(*known);
  HideFigure();  // of whoever was chosen before
  // A role of 0 comes from an id that could not be read; there is nobody to ask about, and the
  // figure stays hidden.
  if (role)
    CClientSendMessage::SendGetOtherRoleInfoReq(role, false, {this, [this, role](auto& profile) {
                                                                // Noted even if the player has moved on. After
                                                                // choosing A and then B, the answer for A is not
                                                                // drawn, but choosing A again can use the stored
                                                                // profile at once.
                                                                seen_.push_back(role);
                                                                if (role == chosen_) UpdataRole(profile);
                                                              }});
}

void RankDetailPanelScreen::HideFigure() {
  Show(control->texture3d, false);
  Show(control->titleRoot, false);
}

void RankDetailPanelScreen::UpdataRole(Shared<Proto::CS::OtherRoleInfoRes> role) {
  Show(control->texture3d, true);
  const int32 job = role->roleinfo().role_job(), skillType = role->roleinfo().skill_type();
  show3dRoleModel->UpdateRoleModel(job, skillType, FashionInfoManager::GetLoadFashionInfo(*role, job, skillType),
                                   nullptr, 180, 1);
  const int32 title = role->head_icon_info().title_id();
  const bool hasTitle = HeadIconInfo::ContainsTitleById(title);
  Show(control->titleRoot, hasTitle);
  if (!hasTitle) return;
  HeadIconInfo::SetTitleNetInfo(control->spTitleBg, control->lbTitle, role->head_icon_info(), true);
  const bool hasPicture = HeadIconInfo::ContainsTitleBg(title);
  Show(control->lowTitleBg, !hasPicture);
  // Measured after the title has been put into the label, as the plain background follows the
  // label's width: 500 gives 300.
  if (!hasPicture) control->lowTitleBg->SetWidth(control->lbTitle->Width() - 200);
}

void RankDetailPanelScreen::SetComponentForPCVersion() {
  if (auto screen = control->fitFullScreenWidget)
    Tie(control->leftMenuBg, screen->object, {0, 0}, {0, 248}, {0, 0}, {1, 0});
}

SCREEN(RankDetailPanelScreen);
