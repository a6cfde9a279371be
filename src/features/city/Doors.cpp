#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityPlayerMain.h"
#include "core/ExFunctionOpen.h"
#include "core/Logger.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimerBehaviour.h"
#include "core/common/Language.h"
#include "core/ex/Parse.h"
#include "cs/cs_invade_rank.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_npc_relics.pb.h"
#include "features/chapters/InstanceEntranceScreen.h"
#include "features/chapters/StoryLevelScreen2.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/guild/GuildData.h"
#include "features/quests/PassportInfoManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Levels.h"
#include "net/send/Passport.h"
#include "net/send/Shop.h"
#include "player/ActorCtrl.h"
#include "player/MoveControl.h"
#include "ui/GameUIRoots.h"
#include "ui/RedPointManager.h"
#include "ui/UISuspendTextMgr.h"

class AchievementScreen;
class AdvertGiftScreen;
class AreaPizzaScreen;
class CampScreen;
class CastingFurnaceScreen;
class ChargeRewardScreen;
class CompoundScreen;
class EquipBagScreen;
class EventScreen;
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
class QuestScreen;
class RankDetailPanelScreen;
class RecCollocateScreen;
class RecommendScreen;
class RoomScreen;
class SkillLinkScreen;
class SocialScreen;
class SoliderTaskScreen;
class SoulCoreBagScreen;
class StorageScreen;
class SwitchDifficultyScreen;
class SystemSettingV2Screen;
class TaskScreen;
class VersionActivityScreen;
class WorldTreeRewardScreen;

using UIBus = MessageDispatcher<UIMsg>;

namespace {

void Click() { SoundManager::PlayUISound(UISoundID::BtnNormalClick); }

template <class Screen>
void Enter() {
  Click();
  GameUIRoots::Open<Screen>();
}
// The hero stops on his way first, and learns when it isn't open yet.
template <class Screen>
void Enter(FunctionType function, UISoundID sound = UISoundID::BtnNormalClick) {
  MainCityScreen::StopGotoStory();
  if (!ExFunctionOpen::CheckFunctionOpen(function, "", true)) return;
  SoundManager::PlayUISound(sound);
  GameUIRoots::Open<Screen>();
}

}  // namespace

void MainCityScreen::BindDoors() {
  using Open = void (MainCityScreen::*)();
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
      {control->recommendPanel->btnNo, &MainCityScreen::OnClickRecommendCancel},
      {control->lbNPCFuncHead, &MainCityScreen::onClickNPCFunc},
      {control->btnShop, &MainCityScreen::OnClickShop},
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
  };
  for (auto& [button, open] : doors)
    BindClick(button, Clicked(this, [this, open = open](Handle<SceneObject>) { (this->*open)(); }));
  const std::pair<Handle<Button>, int32> currencies[] = {
      {control->btnGold, 1001}, {control->btnJewel, 1000}, {control->btnHunyu, 1138}};
  for (auto& [button, item] : currencies)
    BindClick(button, [item = item](Handle<SceneObject>) { GameUIRoots::OpenChangeCurrency(item, nullptr); });
}

MainCityScreen::Clicked MainCityScreen::GetFuncDelegate(int32 id) {
  using S = MainCityScreen;
  static const Map<int32, void (S::*)()> doors = {{200, &S::OnClickRoleBag},
                                                  {208, &S::OnClickRoleBag},
                                                  {206, &S::OnClickCasting},
                                                  {209, &S::OnClickSkill},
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
  if (id == 404) return [](Handle<SceneObject>) { OnClickAchievement(); };
  if (auto* open = doors.Find(id)) return Clicked(this, [this, open = *open](Handle<SceneObject>) { (this->*open)(); });
  Console::Error("Nothing is done for the function " + std::to_string(id));
  return nullptr;
}
void MainCityScreen::InvokeFuncBtn(int32 id, Handle<SceneObject> go) { GetFuncDelegate(id)(go); }

void MainCityScreen::StopGotoStory() {
  if (auto hero = AppGlobal::m_MainPlayer;
      hero && hero->m_ActorCtrl && hero->m_ActorCtrl->_moveCtrl->IsMovingNavTarget())
    hero->m_ActorCtrl->_moveCtrl->NavMeshStop(true);
  StoryLevelScreen2::ClearShowChapter();
}

// ---- Doors that are simply open

void MainCityScreen::OnClickRoleBag() { Enter<EquipBagScreen>(FunctionType::Role, UISoundID::OpenEquipBag); }
void MainCityScreen::OnClickMail() {
  Enter<MailScreen>(FunctionType::Mail);
  AppGlobal::NetData()->HaveMailNew = false;
}
void MainCityScreen::OnClickCompound() { Enter<CompoundScreen>(FunctionType::Compound); }
void MainCityScreen::OnClickAchievement() { Enter<AchievementScreen>(FunctionType::Achievement); }
void MainCityScreen::OnClickTask() { StopGotoStory(), Enter<TaskScreen>(); }
void MainCityScreen::OnclickAreaUnActive() { StopGotoStory(), Enter<AreaPizzaScreen>(); }
void MainCityScreen::OnClickGhostGod() { StopGotoStory(), Enter<GhostGodScreen>(); }
void MainCityScreen::OnClickAddBloodBttle() { StopGotoStory(), Enter<GodsFavorSalesScreen>(); }
void MainCityScreen::OnClickStorage() {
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
void MainCityScreen::OnClickBtnFriend() { Enter<SocialScreen>(); }
void MainCityScreen::OnClickHandbook() { Enter<HandbookScreen>(); }
void MainCityScreen::OnClickCampScreen() { Enter<CampScreen>(); }
void MainCityScreen::OnEnterModeRoomScreen() { Enter<RoomScreen>(); }
void MainCityScreen::OnClickSettingHandle() { Enter<SystemSettingV2Screen>(); }
void MainCityScreen::OnClickCasting() { Enter<CastingFurnaceScreen>(); }
void MainCityScreen::OnClickActivityTask() { Enter<SoliderTaskScreen>(); }
void MainCityScreen::OnClickLotteryAdd() { Enter<PowerBuyScreen>(); }
void MainCityScreen::OnclickSoulCore() { Enter<SoulCoreBagScreen>(); }
void MainCityScreen::OnClickBtnRoleInfo() {
  Click();
  RoleInfoScreen::ShowOtherRoleInfo(AppGlobal::NetData()->roleId, nullptr, nullptr, false);
}
void MainCityScreen::OnClickBtnPushGift() { GameUIRoots::Open<AdvertGiftScreen>(); }
void MainCityScreen::OnClickBtnZUDE() { GameUIRoots::Open<AdvertGiftScreen>(); }

// ---- Doors with a condition

void MainCityScreen::OnClickSkill() {
  StopGotoStory();
  if (AppGlobal::NetData()->SkillLinkDic().size() > 1) {
    SoundManager::PlayUISound(UISoundID::OpenSkilllink);
    GameUIRoots::Open<SkillLinkScreen>();
  } else {
    SoundManager::PlayUISound(UISoundID::NoClick);
    Tip("PushTipSkillInfoAcqFailed");
  }
}

void MainCityScreen::OnClickBtnQuest() { Enter<QuestScreen>(); }

// The first time, roles without a guild learn what one is.
void MainCityScreen::OnClickBtnGuild() {
  Click();
  auto store = AppGlobal::NetData();
  const std::string key = "GuildGuide" + std::to_string(store->roleId);
  auto kept = QevPlayerPrefs::Instance();
  if (!kept->GetBool(key, true) || store->GuildNetInfo()->BeInGuild()) {
    GameUIRoots::Open<GuildScreen>();
    return;
  }
  kept->SetBool(key, false);
  GameUIRoots::Open<GuildGuideScreen>();
}

void MainCityScreen::OnClickWanfa() {
  GameUIRoots::Close<InstanceEntranceScreen>();
  Enter<InstanceEntranceScreen>();
}

void MainCityScreen::OnClickInvadeRank() {
  Click();
  auto season = AppGlobal::NetData()->invadeSeasonInfoRes;
  const int64 now = ProxyUser::Instance()->ServerTime();
  if (season && now >= season->start_time() && now < season->end_time()) {
    GameUIRoots::Open<RankDetailPanelScreen>();
    return;
  }
  Tip("uiTip_SeasonNoOpen");
  CClientSendMessage::SendInvadeSeasonInfoReq(AppGlobal::GetChannelId());
}

void MainCityScreen::OnClickReliceFashion() {
  if (auto relic = DataManager::Instance()->GetNpcRelics(npcPropertyId))
    AppGlobal::NetData()->FashionCheckID = relic->fashion_id();
  Enter<FashionScreen>();
}

// To the level of the relic, once it has been passed.
void MainCityScreen::OnClickReliceRank() {
  Click();
  auto data = DataManager::Instance();
  auto relic = data->GetNpcRelics(npcPropertyId);
  const auto level = relic ? Split(relic->level_id(), ',') : std::vector<std::string>();
  if (level.size() < 2) return;
  std::string reason;
  if (!data->IsFunctionOpen(FunctionType::NutralMode, reason))
    return UISuspendTextMgr::PushCommonTipText(reason, false);
  auto store = AppGlobal::NetData();
  const int32 instance = Ex::ParseInt(level[0]), difficulty = Ex::ParseInt(level[1]);
  if (!store->IsInstancePass(instance, difficulty))
    return UISuspendTextMgr::PushCommonTipText(
        data->GetLanguageText("function_openTips",
                              {data->GetInstNameWithDiff(data->GetInstById(instance, difficulty))}) +
            "】[-]",
        false);
  store->SetLevelDif(difficulty);
  store->NpcOpenLevel = true;
  GameAppStateManager::Instance()->backToWorld = 1;
  ShowPanel(false);
  GameUIRoots::Open<LevelSelectPanel>();
}

void MainCityScreen::onClickSwitchRole() {
  auto store = AppGlobal::NetData();
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::Role1002Open)) return Tip("UIFemaleLockTip03");
  if (store->RoleCityFlag() == CityFlagType::InitialCity) return Tip("UIFemaleLockTip02");
  if (store->IsDoingTaskContFight(-1)) return;  // it has told why
  store->ChangeJobByTest();
  OnClickRecommendCancel();
}

// ---- Doors that ask the server first

void MainCityScreen::OnClickShop() {
  SoundManager::PlayUISound(UISoundID::ShopInteract);
  UIBus::AddListener(UIMsg::Shop_GetSaleShopInfo, On<&MainCityScreen::OnMsgShop_GetSaleShopInfo>(this));
  CClientSendMessage::SendGetSaleShopInfoReq();
}
void MainCityScreen::OnMsgShop_GetSaleShopInfo() {
  UIBus::RemoveListener(UIMsg::Shop_GetSaleShopInfo, On<&MainCityScreen::OnMsgShop_GetSaleShopInfo>(this));
  GameUIRoots::Open<PayShopScreen>();
}

void MainCityScreen::OnClickPassport() {
  Click();
  UIBus::AddListener(UIMsg::Passport_Info, On<&MainCityScreen::OnMsgPassport_Info>(this));
  CClientSendMessage::SendPassportInfoReq();
}
void MainCityScreen::OnMsgPassport_Info() {
  UIBus::RemoveListener(UIMsg::Passport_Info, On<&MainCityScreen::OnMsgPassport_Info>(this));
  if (AppGlobal::NetData()->PassportInfo()->IsInActivity())
    GameUIRoots::Open<PassportScreen>();
  else
    Tip("uiEventNotOpen");
}

void MainCityScreen::OnClickBtnChargeReward() { GameUIRoots::Open<ChargeRewardScreen>(); }

void MainCityScreen::OnClickBtnVersionActivity() {
  AppGlobal::versionActivityHavePop = false;
  control->goVersionActivityRedPoint->SetActive(false);
  GameUIRoots::Open<VersionActivityScreen>();
}

void MainCityScreen::OnClickDrawCard() {
  StopGotoStory();
  Click();
  CClientSendMessage::SendDrawCardInfoReq();
}

void MainCityScreen::OnClickExchangeShop() {
  Click();
  CClientSendMessage::SendSoulCoreExchangeShopReq();
}

void MainCityScreen::OnClickEvent() {
  StopGotoStory();
  Click();
  auto store = AppGlobal::NetData();
  store->EventCheckStableFinish() ? store->LoadEventPage_Roll() : store->LoadEventPage_All();
  GameUIRoots::Open<EventScreen>();
}

void MainCityScreen::OnClickBtnEnterPlotLevel() {
  constexpr int32 kPlotLevel = 1003;
  Click();
  auto store = AppGlobal::NetData();
  store->SetInstEnterId(kPlotLevel);
  store->SetLevelDif(1);
  store->LevelRank = 0;
  CClientSendMessage::SendInstanceEnter(kPlotLevel);
}

// ---- Home from the guild camp

void MainCityScreen::OnClickQuickBackMainCity() {
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiQuickBackMCTips", PopDlgStyle::PS_YESNO,
                                        On<&MainCityScreen::ConfirmGoToMainCity>(this));
}

void MainCityScreen::ConfirmGoToMainCity() {
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeIn);
  auto leave = [] {
    loadSuccessCallback = [] { XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeOut); };
    AppGlobal::nLevelID = AppGlobal::MainCityId();
    GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::MainCity, 0.01f);
  };
  TimerBehaviour::Instance()->StartTimer(1, 0, 0, nullptr, leave, false, "TimerBehavior");
}
