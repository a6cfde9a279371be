/*
 * Leads from the buttons of the city's screen to the pages behind them. BindDoors ties buttons to
 * methods, and GetFuncDelegate finds a method by the number of a function, so both ways end in the
 * same code. Some methods open their page at once, some check a condition and say why not, and
 * others ask the server and open the page from its answer. What a page should show first is often
 * left in the store or in a static field before it opens, so the order of those lines matters.
 */
#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/QevPlayerPrefs.h"
#include "core/common/SceneSearch.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_npc_relics.pb.h"
#include "engine/scene/Time.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/activities/events/EventScreen.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/chapters/OldOnesInfo.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/friends/SocialScreen.h"
#include "features/guide/RecommendManager.h"
#include "features/guild/GuildData.h"
#include "features/guild/chat/ChatManager.h"
#include "features/quests/QuestScreen.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "features/shop/MallScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Common.h"
#include "net/send/Draws.h"
#include "net/send/Levels.h"
#include "net/send/Passport.h"
#include "net/send/Shop.h"
#include "net/send/Trials.h"
#include "net/send/Versus.h"
#include "net/web/WebReqBase.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "story/SensibilityEventManager.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/dialogs/QuitAppDialog.h"
#include "ui/redpoints/RedPointManager.h"

// These screens are merely named as template arguments here, for which a declaration is enough.
// Code that uses a member of one needs its header as well.
class AchievementScreen;
class ActivityCalendarScreen;
class AreaPizzaScreen;
class CampScreen;
class CastingFurnaceScreen;
class ChallengeGodOfflineMainScreen;
class ChargeRewardScreen;
class ChatScreen;
class ComposeScreen;
class CompoundScreen;
class EquipBagScreen;
class FashionScreen;
class GhostGodScreen;
class GodsFavorSalesScreen;
class GuideMovieScreen;
class GuildGuideScreen;
class GuildScreen;
class HandbookScreen;
class LevelSelectPanel;
class MailScreen;
class PassportScreen;
class PayShopScreen;
class PowerBuyScreen;
class PvpMainScreen;
class RecCollocateScreen;
class RecommendScreen;
class RoomScreen;
class SevenDayPartyScreen;
class SkillLinkScreen;
class SoliderTaskScreen;
class StorageScreen;
class SwitchDifficultyScreen;
class SystemSettingV2Screen;
class TaskScreen;
class VersionActivityScreen;
class WorldTreeRewardScreen;

namespace {

// Opens without asking whether the function is unlocked and leaves a walking hero alone; callers
// that need him to stop call StopGotoStory themselves.
template <class Screen>
void Enter() {
  Click();
  GameUIRoots::Open<Screen>();
}
// The hero stops on his way first, and learns when it isn't open yet.
bool CanEnter(FunctionType function) {
  MainCityScreen::StopGotoStory();
  return ExFunctionOpen::CheckFunctionOpen(function, "", true);
}
// Chosen when a function is given. If that is still closed, neither the sound nor the screen
// follows.
template <class Screen>
void Enter(FunctionType function, UISoundID sound = UISoundID::BtnNormalClick) {
  if (!CanEnter(function)) return;
  SoundManager::PlayUISound(sound);
  GameUIRoots::Open<Screen>();
}

}  // namespace

void MainCityScreen::BindDoors() {
  using Open = void (MainCityScreen::*)();
  // Doors that need nothing but a call are listed here and bound in one loop below. Two buttons
  // may share a method, as both buttons for events and both for the shop do.
  const std::pair<Handle<Component>, Open> doors[] = {
      {control->btnSwitchRole3, &MainCityScreen::onClickSwitchRole},
      {control->btnOpenBtnGrid, &MainCityScreen::OnOpenBagGrid},
      {control->RightBtnPanelCloseMask, &MainCityScreen::CloseBagGrid},
      {control->btnRoleBag, &MainCityScreen::OnClickRoleBag},
      {control->btnSkill, &MainCityScreen::OnClickSkill},
      {control->mailBtn, &MainCityScreen::OnClickMail},
      {control->btnBloodBottle, &MainCityScreen::OnClickAddBloodBttle},
      {control->btnSetting, &MainCityScreen::OnClickSettingHandle},
      {control->btnSoulCore, &MainCityScreen::OnclickSoulCore},
      {control->btnDrawCard, &MainCityScreen::OnClickDrawCard},
      {control->btnStorageDown, &MainCityScreen::OnClickStorage},
      {control->recommendPanel->btnYes, &MainCityScreen::OnClickRecommendSure},
      {control->lbNPCFuncHead, &MainCityScreen::onClickNPCFunc},
      {control->btnShop, &MainCityScreen::OnClickShop},
      {control->btnCompose, &MainCityScreen::onClickCompose},
      {control->btnRoleInfo, &MainCityScreen::OnClickBtnRoleInfo},
      {control->btnQuickBackMainCity, &MainCityScreen::OnClickQuickBackMainCity},
      {control->btnActivityTask, &MainCityScreen::OnClickActivityTask},
      {control->btnLotteryAdd, &MainCityScreen::OnClickLotteryAdd},
      {control->btnCasting, &MainCityScreen::OnClickCasting},
      {control->btnRecommend, &MainCityScreen::OnClickBtnRecommend},
      {control->btnQuest, &MainCityScreen::OnClickBtnQuest},
      {control->btnGuild, &MainCityScreen::OnClickBtnGuild},
      {control->btnChatSystem, &MainCityScreen::OnClickBtnChatSystem},
      {control->btnExchangeShop, &MainCityScreen::OnClickExchangeShop},
      {control->btnFashion, &MainCityScreen::OnClickBtnFashion},
      {control->btnPushGift, &MainCityScreen::OnClickBtnPushGift},
      {control->btnZUDE, &MainCityScreen::OnClickBtnZUDE},
      {control->btnEvent, &MainCityScreen::OnClickEvent},
      {control->btnRank, &MainCityScreen::OnClickInvadeRank},
      {control->btnHandbook, &MainCityScreen::OnClickHandbook},
      {control->btnTopRightEvent, &MainCityScreen::OnClickEvent},
      {control->btnTopRightShop, &MainCityScreen::OnClickShop},
      {control->btnGuideMovie, &MainCityScreen::OnClickBtnGuideMovie},
      {control->btnVersionActivity, &MainCityScreen::OnClickBtnVersionActivity},
      {control->btnChargeReward, &MainCityScreen::OnClickBtnChargeReward},
      {control->btnFuncBtnsHandle, &MainCityScreen::OnClickFuncBtnsHandle},
      {control->IconHide, &MainCityScreen::OnClickIconHide},
      {control->quitGameBtn, &MainCityScreen::QuitGame},
  };
  BindClick(control->recommendPanel->btnNo, Clicked(this, [this](Handle<SceneObject>) {
              // Refused first, while curItemVo still names the item on offer. The panel is
              // dismissed even when there is none.
              if (curItemVo) RecommendManager::Instance()->Refuse(*curItemVo);
              OnClickRecommendCancel();
            }));
  BindClick(control->btnSurveyGO, Clicked(this, [this](Handle<SceneObject>) { OnClickEventToSurvey(); }));
  BindClick(control->btnCloseCampTips,
            Clicked(this, [this](Handle<SceneObject>) { control->goCampTips->SetActive(false); }));
  BindClick(control->btnSevenDay, On<&MainCityScreen::OnClick7Day>(this));
  auto showSevenDays = [this] {
    const int32 today = Ex::Convert2DayIndex(ProxyUser::Instance()->ServerTime());
    // Counts calendar days and not hours: a role made on day 100 sees the button through day 106,
    // and on day 107 it is gone, whatever the time of its creation.
    Show(control->btnSevenDay, today < Ex::Convert2DayIndex(Store()->RoleBaseInfo->create_role_time()) + 7);
    // The button may have come or gone, so the grid is laid out again to leave no gap.
    control->gridTopRight->Reposition();
  };
  // Run once for today and again on each new day, so the button also goes away while the city
  // stays open.
  showSevenDays();
  Listen(DayMsg::NewDay, {this, showSevenDays});
  Listen(DayMsg::NewDay, [] {  // how many rewards are left; in its lobby others may wait for a run that it would change
    if (!GameUIRoots::Get<TheTrialOfBraveScreen>()) CClientSendMessage::SendTheTrialOfBraveInfoReq();
  });
  BindClick(control->btnAllComplete, On<&MainCityScreen::OnClickBtnAllComplete>(this));
  BindClick(control->btnDiamondMall, [](Handle<SceneObject>) { MallScreen::ShowDiamondMall(); });
  BindClick(control->btnTimeLimitedMall, [](Handle<SceneObject>) { MallScreen::ShowTimeLimitMall(); });
  BindClick(control->btnMysteriousMall, [](Handle<SceneObject>) { MallScreen::ShowMysteriousMall(); });
  // The array ends with this method while the handlers live on, so each one takes its own copy of
  // the method pointer.
  for (auto& [button, open] : doors)
    BindClick(button, Clicked(this, [this, open = open](Handle<SceneObject>) { (this->*open)(); }));
  const std::pair<Handle<Button>, int32> currencies[] = {
      {control->btnGold, kGold}, {control->btnJewel, kDiamonds}, {control->btnHunyu, kHunYu}};
  // The three currencies share one method, and the item's id is copied into the handler to tell
  // them apart.
  for (auto& [button, item] : currencies)
    BindClick(button, Clicked(this, [this, item = item](Handle<SceneObject>) { OnClickCurrencyAdd(item); }));
}

MainCityScreen::Clicked MainCityScreen::GetFuncDelegate(int32 id) {
  using S = MainCityScreen;
  // Built on the first call and shared from then on. It holds pointers to methods and no screen;
  // the screen is bound below, so the table stays valid when another one takes over. Some numbers
  // lead to the same door, such as 200 and 208 to the bag.
  static const Map<int32, void (S::*)()> doors = {{200, &S::OnClickRoleBag},
                                                  {208, &S::OnClickRoleBag},
                                                  {206, &S::OnClickCasting},
                                                  {209, &S::OnClickSkill},
                                                  {210, &S::OnClickGhostGod},
                                                  {403, &S::OnClickTask},
                                                  {405, &S::OnClickMail},
                                                  {406, &S::OnclickAreaUnActive},
                                                  {407, &S::OnClickDrawCard},
                                                  {408, &S::OnClickShop},
                                                  {409, &S::OnClickBtnGuild},
                                                  {410, &S::OnClickBtnChatSystem},
                                                  {412, &S::OnClickBtnChatSystem},
                                                  {411, &S::OnClickBtnQuest},
                                                  {413, &S::OnClickExchangeShop},
                                                  {414, &S::OnClickEvent},
                                                  {416, &S::OnClickStorage},
                                                  {501, &S::OnClickInvadeRank},
                                                  {903, &S::OnClickWanfa},
                                                  {904, &S::OnClickCampScreen},
                                                  {905, &S::OnClickBtnFashion},
                                                  {1001, &S::OnClickBtnEnterPlotLevel},
                                                  {1002, &S::OnClickBtnWorldTreeReward},
                                                  {1003, &S::OnClickReliceRank},
                                                  {1004, &S::OnClickReliceFashion},
                                                  {1005, &S::OnClickSwitchDifficlty},
                                                  {1300, &S::OnclickSoulCore}};
  // Stands apart from the table because it is called without a screen, and the table holds methods
  // that need one.
  if (id == 404) return [](Handle<SceneObject>) { OnClickAchievement(); };
  if (auto* open = doors.Find(id)) return Clicked(this, [this, open = *open](Handle<SceneObject>) { (this->*open)(); });
  // An unknown number is logged and gives an empty delegate instead of a handler that does
  // nothing.
  Console::Error("Nothing is done for the function " + std::to_string(id));
  return nullptr;
}
void MainCityScreen::InvokeFuncBtn(int32 id, Handle<SceneObject> go) { GetFuncDelegate(id)(go); }
void MainCityScreen::OnClickCurrencyAdd(int32 id) { GameUIRoots::OpenChangeCurrency(id, nullptr); }

void MainCityScreen::StopGotoStory() {
  // The hero is halted just when he is on his way to a target, but the chapter to be shown is
  // forgotten in any case. Otherwise it could still open after the player has turned to something
  // else.
  if (auto hero = AppGlobal::m_MainPlayer;
      hero && hero->m_ActorCtrl && hero->m_ActorCtrl->_moveCtrl->IsMovingNavTarget())
    hero->m_ActorCtrl->_moveCtrl->NavMeshStop(true);
  StoryLevelScreen2::ClearShowChapter();
}

// ---- Doors that are simply open

void MainCityScreen::OnClickRoleBag() { Enter<EquipBagScreen>(FunctionType::Role, UISoundID::OpenEquipBag); }
void MainCityScreen::OnClickMail() {
  if (!CanEnter(FunctionType::Mail)) return;
  auto store = Store();
  // Emptied before the screen opens, so that it doesn't start with the mails of the last visit.
  // When mail is still closed, the list and the sign for new mail stay as they were.
  store->LstMails.clear();
  Enter<MailScreen>();
  store->HaveMailNew = false;
}
// No button or quest leads here, and the local server doesn't fuse gems.
void MainCityScreen::OnClickCompound() { Enter<CompoundScreen>(FunctionType::Compound); }
void MainCityScreen::OnClickAchievement() { Enter<AchievementScreen>(FunctionType::Achievement); }
void MainCityScreen::OnClickTask() { StopGotoStory(), Enter<TaskScreen>(); }
void MainCityScreen::OnclickAreaUnActive() { StopGotoStory(), Enter<AreaPizzaScreen>(); }
void MainCityScreen::OnClickGhostGod() { StopGotoStory(), Enter<GhostGodScreen>(); }
void MainCityScreen::OnClickAddBloodBttle() { StopGotoStory(), Enter<GodsFavorSalesScreen>(); }
void MainCityScreen::OnClickStorage() {
  // The storage button lies in the grid of the bag, which is folded away before the page opens.
  CloseBagGrid();
  StopGotoStory();
  Enter<StorageScreen>();
}
void MainCityScreen::OnClickBtnFashion() { Enter<FashionScreen>(); }
void MainCityScreen::OnClickSwitchDifficlty() { Enter<SwitchDifficultyScreen>(); }
void MainCityScreen::OnClickBtnRecommend() { Enter<RecommendScreen>(); }
void MainCityScreen::OnClickBtnEquipRecommand() { Enter<RecCollocateScreen>(); }
void MainCityScreen::OnClickBtnWorldTreeReward() { Enter<WorldTreeRewardScreen>(); }
void MainCityScreen::OnClickBtnGuideMovie() { Enter<GuideMovieScreen>(); }
void MainCityScreen::OnClickBtnChatSystem() { Enter<SocialScreen>(); }
void MainCityScreen::OnOpenChat() {
  StopGotoStory();
  GameUIRoots::Open<ChatScreen>();
  // Opening the chat counts as having read it, so the sign for new messages goes out.
  ChatManager::bChatNew = false;
}
void MainCityScreen::OnClickBtnFriend() {
  constexpr int32 kFriends = 1;
  Click();
  SocialScreen::OpenSocialScreenByType(kFriends);
}
void MainCityScreen::OnClickHandbook() { Enter<HandbookScreen>(); }
void MainCityScreen::OnClickCampScreen() { Enter<CampScreen>(); }
void MainCityScreen::OnEnterModeRoomScreen() { Enter<RoomScreen>(); }
void MainCityScreen::OnClickSettingHandle() { Enter<SystemSettingV2Screen>(); }
void MainCityScreen::OnClickCasting() { Enter<CastingFurnaceScreen>(); }
void MainCityScreen::OnClickActivityTask() { Enter<SoliderTaskScreen>(); }
void MainCityScreen::OnClick7Day() {
  // The click only sends the question; OpenSevenDayScreenImmediately follows with the answer.
  CClientSendMessage::SendGetSevenDayInfoReq(On<&MainCityScreen::OpenSevenDayScreenImmediately>(this));
}
void MainCityScreen::OnClickLotteryAdd() { Enter<PowerBuyScreen>(); }
void MainCityScreen::OnclickSoulCore() { Enter<SoulCoreBagScreen>(); }
void MainCityScreen::onClickCompose() { GameUIRoots::Open<ComposeScreen>(); }  // whose request no server answers yet
void MainCityScreen::OpenSevenDayScreenImmediately() { GameUIRoots::Open<SevenDayPartyScreen>(); }
// Calls the store's handler for an answer directly; no request is sent from here.
void MainCityScreen::OnClickOldOnesChallenge() { Store()->OldOnesInfo()->HandleGetOldOnesActiveInfoRes(); }
void MainCityScreen::OnUnHandle() { Tip("uiCommonFuncUnopen"); }
void MainCityScreen::QuitGame() {
  QuitAppDialog::Instance->showDialogWithTwoBtn(
      GetUIText("uiMainCityQuitGame"), [] { World::RequestQuit(); }, nullptr);
}
void MainCityScreen::OnClickBtnRoleInfo() {
  Click();
  // The player's own role is shown by the same page as others are, simply with his own id.
  RoleInfoScreen::ShowOtherRoleInfo(Store()->roleId, nullptr, nullptr, false);
}
void MainCityScreen::OnClickBtnPushGift() { AdvertGiftScreen::Show(AdvertGiftScreen::Offer::PushedGifts); }
void MainCityScreen::OnClickBtnZUDE() { AdvertGiftScreen::Show(AdvertGiftScreen::Offer::Packages); }

// ---- Doors with a condition

void MainCityScreen::OnClickSkill() {
  StopGotoStory();
  // A single skill isn't enough: with none or one the player is refused, from two on the page
  // opens.
  if (Store()->SkillLinkDic().size() > 1) {
    SoundManager::PlayUISound(UISoundID::OpenSkilllink);
    GameUIRoots::Open<SkillLinkScreen>();
  } else {
    Refuse("PushTipSkillInfoAcqFailed");
  }
}

// Opens the quests on the page where there is something to be had.
void MainCityScreen::OnClickBtnQuest() {
  Click();
  auto red = RedPointManager::Instance();
  const bool chapter = red->HaveChapterQuestReward();
  const bool daily = red->HaveDailyQuestReward() || red->HaveDailyChestReward();
  // While daily quests are closed the chapters are shown, whatever there is to collect. After that
  // a reward on just one page opens that page; with rewards on both or on neither, the screen
  // opens without a page being chosen here.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::DailyQuest) || (chapter && !daily))
    QuestScreen::OpenQuestScreenByQuestType(Proto::Com::QT_Chapter);
  else if (daily && !chapter)
    QuestScreen::OpenQuestScreenByQuestType(Proto::Com::QT_Daily);
  else
    GameUIRoots::Open<QuestScreen>();
}

// The first time, roles without a guild learn what one is.
void MainCityScreen::OnClickBtnGuild() {
  Click();
  auto store = Store();
  // The key carries the role's id, so each role on this device gets the introduction for itself.
  const std::string key = "GuildGuide" + std::to_string(store->roleId);
  auto kept = QevPlayerPrefs::Instance();
  // A missing key reads as true, meaning not yet told. For members the key isn't touched, so
  // somebody who leaves his guild later can still get the introduction once.
  if (!kept->GetBool(key, true) || store->GuildNetInfo()->BeInGuild()) {
    GameUIRoots::Open<GuildScreen>();
    return;
  }
  kept->SetBool(key, false);
  GameUIRoots::Open<GuildGuideScreen>();
}

void MainCityScreen::OnClickWanfa() {
  // If the page was already open, it is closed and starts again on page 1. If it wasn't, cur_page
  // keeps its value, and with it a page that somebody chose beforehand.
  if (GameUIRoots::Close<InstanceEntranceScreen>()) InstanceEntranceScreen::cur_page = 1;
  Enter<InstanceEntranceScreen>();
}

void MainCityScreen::OnClickInvadeRank() {
  Click();
  auto season = Store()->invadeSeasonInfoRes;
  const int64 now = ProxyUser::Instance()->ServerTime();
  // The start belongs to the season and the end doesn't: for one from 1000 to 2000, the time 1000
  // is inside and 2000 is outside. It is measured by the server's time, not the device's.
  if (season && now >= season->start_time() && now < season->end_time()) {
    RankDetailPanelScreen::OpenRank(RankType::CombatRank, -1);
    return;
  }
  Tip("uiTip_SeasonNoOpen");
  // Missing season data counts as closed too, so it is asked for here, and a later click can find
  // the ranks open.
  CClientSendMessage::SendInvadeSeasonInfoReq(AppGlobal::GetChannelId());
}

void MainCityScreen::OnClickReliceFashion() {
  // Left in the store before the page opens, so that it can start with the relic's fashion. If the
  // NPC has no relic, the value stays as it was.
  if (auto relic = DataManager::Instance()->GetNpcRelics(npcPropertyId)) Store()->FashionCheckID = relic->fashion_id();
  Enter<FashionScreen>();
}

// Leads to the level of the relic, once it has been passed.
void MainCityScreen::OnClickReliceRank() {
  Click();
  auto data = DataManager::Instance();
  auto relic = data->GetNpcRelics(npcPropertyId);
  if (!relic) return;
  // A relic without a level has nowhere to lead to. If its fashion is known, a tip says where that
  // comes from; otherwise nothing happens.
  if (relic->level_id().empty()) {
    if (auto fashion = data->GetFashionDataById(relic->fashion_id()))
      UISuspendTextMgr::PushCommonTipText(GetUIText("UIFashionScreen_FashionSource") + "[f7e5be]" +
                                          GetUIText(fashion->getroad()));
    return;
  }
  // The text holds the instance and the difficulty: "1203,2" means instance 1203 on difficulty 2.
  // With fewer than two parts the click ends here.
  const auto level = Split(relic->level_id(), ',');
  if (level.size() < 2) return;
  auto store = Store();
  const int32 instance = Ex::ParseInt(level[0]), difficulty = Ex::ParseInt(level[1]);
  if (!store->IsInstancePass(instance, difficulty))  // where it lies comes before what else is still closed
    return UISuspendTextMgr::PushCommonTipText(
        GetUIText("function_openTips", {data->GetInstNameWithDiff(data->GetInstById(instance, difficulty))}) + "】[-]",
        false);
  std::string reason;
  // The check fills in the reason itself, and that is the text the player gets to read.
  if (!data->IsFunctionOpen(FunctionType::NutralMode, reason))
    return UISuspendTextMgr::PushCommonTipText(reason, false);
  // All of this is set before the panel opens, so that it finds the right level from the start.
  // The map's difficulty matters beyond it, as the effects of the world map follow it too.
  store->ShowCurInstance = instance;
  store->SetMapWorld(difficulty);
  store->NpcOpenLevel = true;
  GameAppStateManager::Instance()->backToWorld = 1;
  GameUIRoots::Open<LevelSelectPanel>();
}

void MainCityScreen::onClickSwitchRole() {
  auto store = Store();
  // The refusals come one after another, and the player hears just the first: the second role is
  // still locked, the city is still the initial one, or a task's fight is going on.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::Role1002Open)) return Tip("UIFemaleLockTip03");
  if (store->RoleCityFlag() == CityFlagType::InitialCity) return Tip("UIFemaleLockTip02");
  if (store->IsDoingTaskContFight(-1)) return;  // it has told why
  store->ChangeJobByTest();
  // The recommendation was meant for the role before the change, so it is taken off the screen.
  OnClickRecommendCancel();
}

// What the role's camp gives to its members, in percent.
void MainCityScreen::onClickBtnCamp() {
  // The same button opens and closes the tips; a click while they are shown does nothing but hide
  // them.
  if (control->goCampTips->ActiveSelf()) return control->goCampTips->SetActive(false);
  auto data = DataManager::Instance();
  const int32 camp = Store()->RoleBaseInfo->camp();
  SetTxt(control->lbBelongCamp, data->GetCampNameByCamp(camp));
  if (auto row = data->GetCampAddtionBycampid(camp)) {
    // The table keeps the whole percentage, with 100 for no bonus: 115 is written as +15%, 100 as
    // 0%, and 90 as -10%, where the minus comes from the number itself.
    auto write = [&](Handle<Label> label, const char* name, int32 percent) {
      SetTxt(label, "[959594]" + GetUIText(name) + "[-][ffdeae]" + (percent > 100 ? "+" : "") +
                        std::to_string(percent - 100) + "%[-]");
    };
    write(control->lbAddSacrifice, "SacrificeCoinAddition", row->sacrifice_addtion());
    write(control->lbAddSavior, "SaviorCoinAddition", row->redeem_addtion());
  }
  control->goCampTips->SetActive(true);
}

// ---- Doors that ask the server first

void MainCityScreen::OnClickShop() {
  SoundManager::PlayUISound(UISoundID::ShopInteract);
  // The page waits for the answer, so it opens with the shop's present data. The same goes for the
  // other doors here that hand over a callback.
  CClientSendMessage::SendGetSaleShopInfoReq({this, [] { GameUIRoots::Open<PayShopScreen>(); }});
}

void MainCityScreen::OnClickPassport() {
  Click();
  CClientSendMessage::SendPassportInfoGetReq({this, [](auto&) {
                                                // Asked inside the answer and not at the click,
                                                // because what the store knew before could be out of
                                                // date.
                                                if (Store()->PassportInfo()->IsInActivity())
                                                  GameUIRoots::Open<PassportScreen>();
                                                else
                                                  Tip("uiEventNotOpen");
                                              }});
}

void MainCityScreen::OnClickBtnChargeReward() {
  CClientSendMessage::SendShopChargeRewardCheckReq({this, [] { GameUIRoots::Open<ChargeRewardScreen>(); }});
}

void MainCityScreen::OnClickBtnActivityCalendar() {
  Click();
  CClientSendMessage::SendActivityCalendarInfoReq({this, [] {
                                                     auto calendar = Store()->activityCalendarInfo;
                                                     // No calendar and an empty one are treated alike:
                                                     // the player gets a tip instead of a blank page.
                                                     if (calendar && calendar->info_size())
                                                       GameUIRoots::Open<ActivityCalendarScreen>();
                                                     else
                                                       Tip("uiEventNotOpen");
                                                   }});
}

void MainCityScreen::OnClickBtnVersionActivity() {
  // This and the red dot are cleared at the click, without waiting for the server, so the dot goes
  // even if the answer is late.
  AppGlobal::versionActivityHavePop = false;
  CClientSendMessage::SendVersionActivityReq(On<&MainCityScreen::OnMsg_VersionActivityRes>(this), true);
  control->goVersionActivityRedPoint->SetActive(false);
  QevCollectClient::UpdateVersionActivityBtnClick();
}

void MainCityScreen::OnEnterPVPScreen() {
  Click();
  CClientSendMessage::SendGetPVPHistoryInfoReq(Store()->roleId, {this, [] { GameUIRoots::Open<PvpMainScreen>(); }});
}

void MainCityScreen::OnClickDrawCard() {
  StopGotoStory();
  Click();
  // No callback is given, so opening the page is left to whatever handles the answer.
  CClientSendMessage::SendDrawCardInfoReq();
}

// The same way in without the sound of a click, for code that leads the player there by itself.
void MainCityScreen::JumpClickDrawCard() {
  StopGotoStory();
  CClientSendMessage::SendDrawCardInfoReq();
}

void MainCityScreen::OnClickExchangeShop() {
  if (GameAppStateManager::IsIn(GameAppState::GuildCamp))
    ExchangeShopScreenControl::firstOpenTabKeyWord = GetUIText("ShopTadName23");
  Click();
  CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
}

void MainCityScreen::OnClickEvent() {
  StopGotoStory();
  Click();
  auto store = Store();
  store->EventCheckStableFinish() ? store->LoadEventPage_Roll() : store->LoadEventPage_All();
  store->LoadEventSetAllFinishCallback(On<&MainCityScreen::OpenUIEventScreen>(this));  // loading forgets the last one
}
void MainCityScreen::OpenUIEventScreen() {
  GameUIRoots::Open<EventScreen>();
  ShowSurveyQuest();
}
void MainCityScreen::OnClickEventToSurvey() {
  // Chosen before the events are loaded, since the screen opens later, from the callback of the
  // loading.
  EventScreen::OpenningPage = ActivityEventSID::SurveyQuestion;
  OnClickEvent();
}

void MainCityScreen::JumpToEvent(ActivityEventSID eventSID) {
  // An earlier jump may still be looking for the screen. It is stopped before the events are
  // opened again, or it could select its own page there.
  Stop(jumpEventTab);
  OnClickEvent();
  // OnClickEvent just starts the loading, so the page is chosen by a routine that waits for the
  // screen.
  Restart(jumpEventTab, DelayJumpEventTab(eventSID));
}
Routine MainCityScreen::DelayJumpEventTab(ActivityEventSID eventSID) {
  // With half a second before each look, 16 looks take 8 seconds, the same time as the waiting
  // sign below is given. Change the two together.
  constexpr int32 kMostLooks = 16;
  const std::string wait = "waitEventScreen";
  UINetWaitting::WaitForSeconds(wait, 8, nullptr, true);
  for (int32 i = 0; i < kMostLooks; i++) {
    AWAIT(Seconds(0.5f));
    auto events = GameUIRoots::Get<EventScreen>();
    // The screen can be there before its menu is, and without a menu there is nothing to select
    // yet.
    if (!events || !events->HasMenu()) continue;
    // The menu entry is selected first, then the event itself.
    events->SelectLeftMenu(eventSID);
    events->SelectEvent(eventSID);
    break;
  }
  // Reached both when the page was found and when the looks have run out, so the sign doesn't
  // outlast the search.
  UINetWaitting::RemoveByTag(wait);
}

void MainCityScreen::OnClickBtnEnterPlotLevel() {
  constexpr int32 kPlotLevel = 1003;
  Click();
  auto store = Store();
  // The request takes no arguments, so the level and its rank are put into the store before it is
  // sent.
  store->SetInstEnterId(kPlotLevel);
  store->LevelRank = 0;
  CClientSendMessage::SendInstanceEnter();
}

// ---- Challenges of gods are played without the server, but by its clock

void MainCityScreen::Navigate2COGOffline(Action<> postAction) {
  StopGotoStory();
  // Checking the time needs the network, so without one the player is told at once instead of
  // waiting for it.
  if (!WebReqBase::IsNetReachable()) return Tip("uiGodChallengeNetworkError");
  clickCOGOfflineNetPlay([postAction] {
    // If the page is already open, the action runs right away. Otherwise it is handed to the page
    // that is being opened, since it has nothing to work on before.
    if (GameUIRoots::Get<COGMainScreen>())
      postAction();
    else
      GameUIRoots::Open<COGMainScreen>({.post = postAction});
  });
}
void MainCityScreen::onClickCOGOffline() {
  StopGotoStory();
  if (!WebReqBase::IsNetReachable()) return Tip("uiGodChallengeNetworkError");
  clickCOGOfflineNetPlay([] { enterCOGOffline(); });
}
void MainCityScreen::clickCOGOfflineNetPlay(Action<> action) {
  // What the caller wants to do is passed on and left to the check of the time; nothing is opened
  // from here.
  GameAppStateManager::Instance()->VerifyTimeFreshInfo(std::move(action));
}
void MainCityScreen::enterCOGOffline() {
  // Asked after the time has been checked, so that the decision rests on fresh data.
  if (!ExFunctionOpen::CheckFunctionOpen(FunctionType::COG, "", true)) return;
  // Looked at a second time, because the connection may have been lost while the time was being
  // checked.
  if (!WebReqBase::IsNetReachable()) return Tip("uiCOGErrorTip_4");
  GameUIRoots::Open<ChallengeGodOfflineMainScreen>();
}

// ---- Home from the guild camp

void MainCityScreen::OnClickQuickBackMainCity() {
  // Leaving the camp is confirmed first: the way home is handed to the dialog and isn't started by
  // the click.
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiQuickBackMCTips", PopDlgStyle::PS_YESNO,
                                        On<&MainCityScreen::ConfirmGoToMainCity>(this));
}

// Fades to black, waits, and then loads the city. The fade back and the city's own events belong
// to the callback after loading, because the level that darkens the screen here isn't the one that
// brightens it again.
void MainCityScreen::ConfirmGoToMainCity() {
  if (CommonUtil::Find("LabourUnionManager"))
    Show(CommonUtil::Find("LevelManager/New XoqFixedFollowCamera"), false);  // the black stays in front of it
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeIn);
  NoticeMessageScreen::InterruptShowMessage();  // as at the door of the hall
  auto leave = [] {
    // Set before the load starts, so that it is in place when the load ends. It captures nothing,
    // as this screen may be gone by then.
    loadSuccessCallback = [] {
      XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeOut);
      SensibilityEventManager::Instance()->MainCityTriggerSensilityEvent();  // no page covers the city
    };
    GameAppStateManager::GoToCity();
  };
  // The delay gives the fade time to cover the screen before the level is taken away.
  control->Invoke(leave, 1);
}
