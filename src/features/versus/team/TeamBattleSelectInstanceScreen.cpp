/*
 * Fills the two lists of instances from the store, keeps one open instance of the season selected
 * and leads from there to the next screen. On load the listeners come first, then the lists, and
 * at last CheckSeason, which may start a chain of two requests that ends in one of two season
 * windows. The tab in use is kept in the store, so it has to be set there before
 * ShowInstanceListByType reads it. The countdown, the effect and the start button all work on
 * selectActiveItem, which is null while no instance of the season is open.
 */
#include "features/versus/team/TeamBattleSelectInstanceScreen.h"

#include <ranges>

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_multiplayer_boss.pb.h"
#include "engine/render/ParticleSystem.h"
#include "features/guild/GuildData.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/session/MultiplayManager.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "features/versus/team/TeamBattleSelectInstanceControl.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "net/NetDataMgr.h"
#include "net/send/FameHall.h"
#include "net/send/Roles.h"
#include "net/send/Shop.h"
#include "net/send/TeamBattle.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UiPanelClip.h"
#include "ui/widgets/Cells.h"

class GuildScreen;
class TeamBattleInstanceInfoScreen;
class TeamBattleLastSeasonRankScreen;
class TeamBattleNewSeasonScreen;

namespace {

constexpr const char* SEASON_ID_KEY = "teamBattleCurrentSeasonID";  // the last one whose predecessor has been shown
// The most rewards that the preview of the selected instance shows.
constexpr size_t kRewards = 3;

// False also while no season is known, so that CheckSeason then asks for it. With 4 stored and
// season 5 running it is false; once 5 has been saved it is true until season 6.
bool IsSeasonShown() {
  auto season = Store()->teamBattleSeasonInfoRes;
  return season && Ex::ParseInt(Store()->GetSignStrValue(SEASON_ID_KEY)) >= season->seasonid();
}

}  // namespace

void TeamBattleSelectInstanceScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&TeamBattleSelectInstanceScreen::Update>(this));
  Listen(MsgConst::Msg_TeamBattleSeasonInfo, On<&TeamBattleSelectInstanceScreen::GetTeamBattleSeasonInfo>(this));
  Listen(MsgConst::Msg_TeamBattleLastSeasonInfo,
         On<&TeamBattleSelectInstanceScreen::GetTeamBattleLastSeasonInfo>(this));
  TittleBar::ShowTittle(true, On<&TeamBattleSelectInstanceScreen::OnClickClose>(this), GetUIText("GameRoomDesc10"),
                        false, 1000, 10, true);
  // True only if the store knows the season already. The type has to change before
  // ShowInstanceListByType below, which picks the panel by it.
  const bool isNewSeason = Store()->teamBattleSeasonInfoRes && !IsSeasonShown();
  if (isNewSeason) Store()->SetTeamBattleInstanceType(TeamBattleInstType::Activity);  // its bosses stand there
  ShowInstances();
  ShowInstanceListByType();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UITeamBattle);

  BindClick(control->btnFameHall, On<&OpenFameHall>());
  BindClick(control->btnShop, On<&OpenShop>());
  BindClick(control->btnSystemHelper, [](auto) {
    Click();
    GameUIRoots::ShowHelperDialog("11");
  });
  // The right panel is already showing; these two lines only bring the tab buttons in line with
  // the stored type.
  control->tabActivtiy->SetValue(Store()->TeamBattleInstType == TeamBattleInstType::Activity);
  control->tabPlot->SetValue(Store()->TeamBattleInstType == TeamBattleInstType::Plot);
  control->tabActivtiy->BindClick({this, [this](auto) { SelectTab(TeamBattleInstType::Activity); }});
  control->tabPlot->BindClick({this, [this](auto) { SelectTab(TeamBattleInstType::Plot); }});
  BindClick(control->btnActiveInstStart, On<&TeamBattleSelectInstanceScreen::OnCliclStartInstance>(this));
  // A routine would end when another page hides this one.
  control->InvokeRepeating(On<&TeamBattleSelectInstanceScreen::ShowTimeLeft>(this), 1, 1);
  // Last, because the answers are handled by the listeners set above and may open another window
  // over this screen.
  CheckSeason();
}

void TeamBattleSelectInstanceScreen::OnClose() {
  // A second call must not reach the title bar again, where this screen's entry has already been
  // taken off.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  TittleBar::PopCloseNoClick(On<&TeamBattleSelectInstanceScreen::OnClickClose>(this));  // not that of a page below
}

// ---- A new season

void TeamBattleSelectInstanceScreen::CheckSeason() {
  // Starts the chain. The answer arrives as Msg_TeamBattleSeasonInfo and goes on in
  // GetTeamBattleSeasonInfo.
  if (!IsSeasonShown()) CClientSendMessage::SendTeamBattleSeasonInfoReq(AppGlobal::GetChannelId());
}
void TeamBattleSelectInstanceScreen::GetTeamBattleSeasonInfo() {
  if (IsSeasonShown()) return;  // others ask for it, too
  CClientSendMessage::SendTeamBattleLastSeasonInfoReq(AppGlobal::GetChannelId());
}
// The end of the chain. Saving the season's number is what makes IsSeasonShown true, so the
// windows don't come up again for the same season.
void TeamBattleSelectInstanceScreen::GetTeamBattleLastSeasonInfo() {
  const std::string season = std::to_string(Store()->teamBattleSeasonInfoRes->seasonid());
  CClientSendMessage::SaveRoleSignStrValue(SEASON_ID_KEY, season);
  control->tabActivtiy->SetValue(true);  // the season's bosses stand there
  // One ranking with a place above 0 is enough to count as having taken part; 0 means no place.
  // Those without any go straight to the new season.
  const bool tookPart = std::ranges::any_of(Store()->TeamBattleLastSeasonInfo->rank_info(),
                                            [](auto& ranking) { return ranking.value().user_rank() > 0; });
  // Both calls are cast to void because the two branches of a conditional need a common type, and
  // Open may return a different one for each screen.
  tookPart ? (void)GameUIRoots::Open<TeamBattleLastSeasonRankScreen>()
           : (void)GameUIRoots::Open<TeamBattleNewSeasonScreen>();
}

// ---- The lists

void TeamBattleSelectInstanceScreen::Update() { CClientSendMessage::SendTeamBattleInstanceListReq(); }

// Can be called again at any time while the screen is open: both lists are filled anew, and the
// selection is carried over by instance type.
void TeamBattleSelectInstanceScreen::ShowInstances() {
  plotItems.Fill(control->instanceGrid, control->instanceTemplate, Store()->TeamBattleLevelList,
                 [](auto& item, auto& info) { item->Init(info); });
  InitActiveInstanceList();
  SetActiveChangeCount();
}

// The chosen one stays chosen while it is open, also for who comes back from it.
void TeamBattleSelectInstanceScreen::InitActiveInstanceList() {
  auto& list = Store()->TeamBattleInstList;
  // Emptied first, as SetSelectActiveInstanceItem returns at once for the entry it already holds.
  // The same entry may have new data after Init, and its title, rewards and picture must then be
  // set again.
  const auto before = std::exchange(selectActiveItem, nullptr);
  // Has to be read before the Init calls below, which give the entries other data. Without an
  // earlier selection, the store's last choice counts.
  auto last = before ? before->instData : Store()->SelectTeamBattleInstInfo;
  const int32 chosen = last ? last->instance_type() : 0;
  if (!list.empty()) control->guildInstItem->Init(list.front(), this);
  activeItems.Fill(control->activeInstGrid, control->normalInstItem, list | std::views::drop(1),
                   [this](auto& item, auto& info) { item->Init(info, this); });
  std::vector<Handle<TeamBattleActiveInstItem>> open;
  if (!list.empty()) open.push_back(control->guildInstItem);
  // The first instance sits in guildInstItem, so the cells lag by one: list[1] is items[0],
  // list[2] is items[1].
  for (size_t i = 1; i < list.size(); i++) open.push_back(activeItems.items[i - 1]);
  std::erase_if(open, [](auto& item) { return !item->instData->is_open(); });
  // With nothing open the selection stays null; the start button then only gives a tip, and the
  // countdown is left alone.
  if (open.empty()) return;
  // Say the first entry is closed and types 3 and 7 are open. If 7 was chosen, it is selected
  // again; if the closed one was, or none, the choice falls on 3, the first open one.
  auto same = std::ranges::find_if(open, [&](auto& item) { return item->instData->instance_type() == chosen; });
  SetSelectActiveInstanceItem(same == open.end() ? open.front() : *same);
}

// Shows what is left out of the total: with a limit of 5 and 2 rewards taken, the label reads
// "3/5".
void TeamBattleSelectInstanceScreen::SetActiveChangeCount() {
  const int32 most = DataManager::Instance()->GetMultiplayNestRewardMaxCount(TeamBattleInstType::Activity);
  control->lbRemainCount->SetText(std::to_string(most - Store()->TeamBattleIntstanceRewardCount) + "/" +
                                  std::to_string(most));
}

void TeamBattleSelectInstanceScreen::SelectTab(TeamBattleInstType type) {
  // A click on the tab that is already in use does nothing, so the list neither jumps back to the
  // top nor slides in again.
  if (Store()->TeamBattleInstType == type) return;
  Click();
  Store()->SetTeamBattleInstanceType(type);
  ShowInstanceListByType();
}
void TeamBattleSelectInstanceScreen::ShowInstanceListByType() {
  const bool isPlot = Store()->TeamBattleInstType == TeamBattleInstType::Plot;
  Show(control->goPlotPanel, isPlot);
  Show(control->goActivePanel, !isPlot);
  if (isPlot) return;
  // Only the season's list is reset and slid in; the story's list keeps its position.
  if (auto view = control->activeInstScroll->Get<ScrollView>()) view->ResetPosition();
  PlayTweener();
}
// Each cell starts one cell height below its place and slides up. With a height of 100 the third
// goes from -300 to -200. The place is counted also for cells without a tweener, so the ones after
// them still land correctly. The first instance has its own spot and doesn't move.
void TeamBattleSelectInstanceScreen::PlayTweener() {
  for (float place = 0; auto& item : activeItems.items) {
    const float y = -control->activeInstGrid->cellHeight * place++;
    if (item->tweener) item->tweener->PlayFrom({0, y - control->activeInstGrid->cellHeight, 0}, {0, y, 0}, 0.2f);
  }
}

// ---- The selected one of the season

void TeamBattleSelectInstanceScreen::SetSelectActiveInstanceItem(Handle<TeamBattleActiveInstItem> item) {
  if (item == selectActiveItem) return;
  if (selectActiveItem) selectActiveItem->SetSelect(false);
  selectActiveItem = item;
  item->SetSelect(true);
  auto& info = *item->instData;
  control->lbActiveInstTitle->SetText(TeamBattleTexts::InstanceName(info.instance_type()));
  ShowTimeLeft();
  ItemShowCompent::ShowItemsGain(control->activeRewardGrid,
                                 TeamBattleTexts::DropPreview(info.instance_type(), kRewards), 0.78f);
  // An instance without a picture leaves the previous one standing.
  if (auto picture = TeamBattleTexts::BossPicture(info.boss_level_id()); !picture.empty())
    CommonUtil::LoadSprite(picture, control->spBossPic);
  RefreshSelectEffect();
}

// Runs once a second, and also right after a selection so that the label doesn't show the old
// instance's time until the next tick.
void TeamBattleSelectInstanceScreen::ShowTimeLeft() {
  if (selectActiveItem) control->lbActiveInstTime->SetText(selectActiveItem->OpenTime());
}

// There is one effect for each attribute, which moves from entry to entry.
void TeamBattleSelectInstanceScreen::RefreshSelectEffect() {
  constexpr const char* kEffects[] = {"UI_Difficultychange_2_eff", "UI_Difficultychange_4_eff",
                                      "UI_Difficultychange_3_eff", "UI_Difficultychange_6_eff"};  // ice, fire, ...
  // The attribute counts from 1 and the array from 0, so attribute 2 takes the second name, the
  // one with a 4 in it. A boss without a row gives 0 and, like any number above 4, no effect.
  auto boss = DataManager::Instance()->GetMultiplayerBossByLevelId(selectActiveItem->instData->boss_level_id());
  const int32 attribute = boss ? boss->boss_attribute() : 0;
  if (attribute < 1 || attribute > static_cast<int32>(std::size(kEffects))) return;
  // The map knows three states: no entry means never asked for, a null entry means loading, and a
  // filled one can be moved at once. The null keeps a quick change of selection from loading the
  // same effect twice.
  if (auto* effect = bossAttributeDic.Find(attribute)) {
    if (*effect) selectActiveItem->SetUIEffectPosition(*effect);
    return;
  }
  bossAttributeDic[attribute] = nullptr;  // on its way
  const std::string path = std::string("arts/effect/$2d_prefeb/$Common/") + kEffects[attribute - 1] + ".prefab";
  AttachAsset(path, selectActiveItem->effectRoot, {this, [this, attribute](Handle<SceneObject> effect) {
                                                     bossAttributeDic[attribute] = effect;
                                                     for (auto& particles : effect->GetAllBelow<ParticleSystem>(true)) {
                                                       auto clip = particles->Add<UiPanelClip>();
                                                       // The panel has to be set before OnStart, which is
                                                       // called by hand here.
                                                       clip->parentUIPanel = control->activeInstScroll;
                                                       clip->OnStart();
                                                     }
                                                     // The selection may have changed during loading, so
                                                     // the place is looked up afresh: the effect moves on
                                                     // if the new entry's boss has the same attribute.
                                                     RefreshSelectEffect();
                                                   }});
}

void TeamBattleSelectInstanceScreen::OnCliclStartInstance() {
  if (!selectActiveItem) return Tip("uiTeamBattleNotStart");
  EnterInstance(*selectActiveItem->instData);
}

// ---- Into an instance

void TeamBattleSelectInstanceScreen::EnterInstance(const Proto::CS::TeamBattleInstanceInfo& instance) {
  constexpr int32 kFirstDifficulty = 20;
  if (!EnterInstanceExcondition(instance.instance_type())) return;
  if (!instance.is_open()) return Tip("uiTeamBattleNotStart");
  GameUIRoots::Close<TeamBattleSelectInstanceScreen>();
  Store()->ChangeTeamBattleInstanceInfo(instance.instance_type(), kFirstDifficulty, instance.boss_level_id());
  MultiplayManager::Instance()->Open<TeamBattleInstanceInfoScreen>();
}

// The guild's level can only be entered by members of a guild.
bool TeamBattleSelectInstanceScreen::EnterInstanceExcondition(int32 instanceType) {
  if (instanceType != Proto::CS::GuildInstanceType) return true;
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem)) {
    Tip("uiPushPopDisableGuild");
    CloseTeamBattleSelectScreen();
    QuestTrackScreen::NavWorldTree();
    return false;
  }
  if (Store()->GuildNetInfo()->BeInGuild()) return true;
  // Runs only if the player agrees; refusing has no action and leaves this screen open. The way
  // back is noted before the screen closes.
  auto look = [] {
    ComeBackTo<TeamBattleSelectInstanceScreen>();
    GameUIRoots::Close<TeamBattleSelectInstanceScreen>();
    GameUIRoots::Open<GuildScreen>();
  };
  GameUIRoots::ShowDialogExImpl("", GetUIText("uiPushPopOutGuild"), PopDlgStyle::PS_YESNO, look, nullptr,
                                {GetUIText("UIPopDialogSure"), GetUIText("UIPopDialogCancel")});
  return false;
}
void TeamBattleSelectInstanceScreen::CloseTeamBattleSelectScreen() {
  GameUIRoots::Close<TeamBattleSelectInstanceScreen>();
  MultiplayManager::Instance()->PopUI(true);
}

// ---- Buttons

void TeamBattleSelectInstanceScreen::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  CloseTeamBattleSelectScreen();
}
// The request needs the season's number, so without a known season it only logs an error.
void TeamBattleSelectInstanceScreen::OpenFameHall() {
  auto season = Store()->teamBattleSeasonInfoRes;
  if (!season) return Console::Error("No season of team battles is known");
  Click();
  CClientSendMessage::SendGetFameHallInfoReq(season->seasonid());
}
void TeamBattleSelectInstanceScreen::OpenShop() {
  Click();
  // Set before the request goes out, so that it is in place when the answer arrives.
  ExchangeShopScreenControl::firstOpenTabKeyWord = GetUIText("ShopTadName23");
  CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
}

SCREEN(TeamBattleSelectInstanceScreen);
