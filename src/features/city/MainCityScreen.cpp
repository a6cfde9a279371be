/*
 * Brings up the city screen once it is loaded and keeps it current. OnLoadSuccess hooks up
 * messages and buttons, fills in icons and role data, switches on the red points and has
 * SendMessageToServer ask for what is missing; after that the handlers from AddListeners follow
 * the changes. Several flags outside the screen are cleared as they are read, so that what they
 * stand for happens once. Timed routines run on TimerBehaviour, not on the screen, and OnClose
 * must stop them.
 */
#include "features/city/MainCityScreen.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_job_change.pb.h"
#include "engine/scene/RoutineRun.h"
#include "engine/ui/EventCamera.h"
#include "features/activities/ChargeRewardInfoManager.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/events/EventPageAccountBind.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/chapters/AdventureNavigationManager.h"
#include "features/chapters/results/GameOverScreen.h"
#include "features/city/MainCityKeys.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/city/OtherPlayerAI.h"
#include "features/guide/RecommendManager.h"
#include "features/guild/chat/BroadcastManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/InviteMessageUI.h"
#include "features/rooms/OnceMore.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/scene/Environment.h"
#include "net/NetDataMgr.h"
#include "net/records/SystemMessages.h"
#include "net/send/Activities.h"
#include "net/send/Chapters.h"
#include "net/send/City.h"
#include "net/send/Common.h"
#include "net/send/Mail.h"
#include "net/send/Shop.h"
#include "net/send/Trials.h"
#include "net/web/WebReqBase.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

class EndlessCloisterScreen;

// How many have asked for the city to be hidden and not yet let it go. It counts on while there is
// no screen.
static int32 holds = 0;
// Each true needs exactly one false: after two holds and one release the count is 1 and the city
// stays hidden. A release too many gives -1, which isn't 0 and would hide it as well.
void HideCity(bool hide) {
  holds += hide ? 1 : -1;
  if (auto city = GameUIRoots::Get<MainCityScreen>()) Show(city->control, holds == 0);
}
bool IsCityHidden() { return holds > 0; }

static void AskForSurveys() { CClientSendMessage::AskQuietly(On<&CClientSendMessage::SendSurveyGetReq>()); }

void MainCityScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  AddListeners();
  BindDoors();
  control->infoUpdate = On<&MainCityScreen::UpdatePanel>(this);
  control->heroMoves = On<&MainCityScreen::CloseBagGrid>(this);
  control->goInviteMessage->Add<InviteMessageUI>();
  auto store = Store();
  store->AdventureFlag = true;
  store->IsRequestOpenHookRewardsScreen = false;
  ShowHeadIcons();
  // Reading the flag clears it, so later loads skip this block until it is set again.
  if (std::exchange(AppGlobal::bFirstInMainCity, false)) {
    OtherPlayerAI::ShowNpcName = OtherNPCPlayerAI::ShowNpcName = true;
    BroadcastManager::Instance()->LoadAllLocalMessage();
    RedPointManager::Instance()->CheckSkillRedPoints();
    RenderSettingEnvironmentData::MainCityData().LoadFromCurrentScene();
    auto recommended = RecommendManager::Instance();
    for (auto& [id, piece] : store->RoleBagEquips)  // what was won before the game was left
      if (!recommended->IsRefused(*piece)) recommended->AddEquipToRecommendList(piece);
  }
  InitIcon();
  funcBtnsGrid_widtn = control->grFuncIcons->cellWidth;
  OnFuncBtnsOpen(true, true);
  UpdateRoleInfo(false);
  AdventureNavigationManager::Instance()->ResetDefaultNavInfo();
  if (std::exchange(DataManager::Instance()->AutoOpenEndlessScreen, false)) GameUIRoots::Open<EndlessCloisterScreen>();
  Msg_BagDelItem();
  GameUIRoots::Instance->uiCamera->allowMultiTouch = true;
  control->passportRoot->SetActive(true);
  checkGameLogin();

  auto red = RedPointManager::Instance();
  // Red points are enabled for the city before the checks that follow, and OnClose disables them
  // again.
  red->SetEnableMainCityRedPoint(true);
  red->CheckRcConfig_RedPoint();
  red->CheckFunctionDailyRedPoint(FunctionType::DrawCard);  // a victory opens it
  red->CheckTalentTree();
  MsgUpdateRedPoint();
  UpdateChatSystemRedpoint();
  GameOverScreen::CheckShowGameOverScreen();
  AskForSurveys();
  OpenAllCompleteTip();
  GuildCampInit();
  // Taken out before it is called, so it runs once, and a callback that sets a new one doesn't
  // lose it.
  if (auto callback = std::exchange(loadSuccessCallback, nullptr)) callback();
  OnceMore::Instance()->ComeHome();
  CheckShowSystemMessage();
  VersionActivityCheck();
  QuestNetInfo::SendDeeds();  // of a fight that he has left without a result
  CClientSendMessage::AskQuietly(On<&MainCityScreen::SendMessageToServer>(this));  // he may click at once
  SendGameEvent();
  // Has to come after AddListeners, since the screen's own OnMsgRedPointRefresh listens for it
  // too.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::ALL);
  if (DataManager::Instance()->IsFunctionOpen(FunctionType::Event)) control->mainCityScroll->Init();
  HideRoulette();
  control->object->Add<MainCityBtn>();  // now that there is a screen for its keys
  AppGlobal::GameSetting()->applyUseEffectAlpha(false, false);
  // A hold may have been taken before this screen existed, when HideCity had nothing to hide; it
  // takes effect here.
  Show(control, holds == 0);
}

void MainCityScreen::SendGameEvent() {
  SDKEvent event;
  event.roleId = std::to_string(Store()->roleId);
  event.accountId = ProxyUser::Instance()->AccountID();
  PlatformInteraction::Instance()->SendGameEvent("enter_main_city", event);
}

void MainCityScreen::AddListeners() {
  // True goes with a change that the server reports; loading and a new language pass false.
  Listen(MsgConst::Msg_ServerRoleInfoChange, Action<Msg>(this, [this](Msg) { UpdateRoleInfo(true); }));
  Listen(MsgConst::Msg_ServerRoleLevelUp, On<&MainCityScreen::Msg_RoleLevelUp>(this));
  Listen(MsgConst::Msg_EquipChange, On<&MainCityScreen::Msg_UpdateEquip>(this));
  Listen(MsgConst::Msg_BagAddItem, On<&MainCityScreen::Msg_BagDelItem>(this));
  Listen(MsgConst::Msg_BagDelItem, On<&MainCityScreen::Msg_BagDelItem>(this));
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&MainCityScreen::MsgUpdateRedPoint>(this));
  Listen(MsgConst::Msg_LanguageWordsSwitch, On<&MainCityScreen::OnLanguageWordsSwitch>(this));
  Listen(UIMsg::Camp_UIInfoRefresh, Action<const Message<UIMsg>&>(this, [this](auto&) {
           control->goVersionActivityRedPoint->SetActive(true);
         }));  // a new day
  Listen(UIMsg::HeadIcon_ChangeHeadshotSuccess, On<&MainCityScreen::ShowHeadIcons>(this));
  Listen(UIMsg::HeadIcon_ChangeHeadframesSuccess, On<&MainCityScreen::ShowHeadIcons>(this));
  Listen(UIMsg::HeadIcon_ChangeTitleSuccess, On<&MainCityScreen::ShowHeadIcons>(this));
  Listen(UIMsg::HeadIcon_UpdateNetPlayerInfo, On<&MainCityScreen::ShowHeadIcons>(this));
  Listen(UIMsg::MainCityEquipMoreTip,
         Action<const Message<UIMsg>&>(this, [this](auto&) { control->equipMoreTip->SetActive(false); }));
  Listen(UIMsg::Friend_Redpoint, On<&MainCityScreen::UpdateChatSystemRedpoint>(this));
  Listen(UIMsg::Equip_Puton, On<&MainCityScreen::HandleEquipPuton>(this));
  Listen(UIMsg::Event_SurveyUpdate, On<&AskForSurveys>());
  Listen(UIMsg::Shop_PushGiftInfo, On<&MainCityScreen::OnMsgShopPushGiftInfo>(this));
  Listen(UIMsg::Shop_GetSaleShopInfo, On<&MainCityScreen::OnMsgShopGetSaleShopInfo>(this));
  Listen(UIMsg::Shop_ChapterPackage_Buy, On<&MainCityScreen::OnMsgShopGetSaleShopInfo>(this));
  Listen(UIMsg::RedPoint_Refresh, On<&MainCityScreen::OnMsgRedPointRefresh>(this));
  Listen(UIMsg::Activity_ChargeRewardInfo, On<&MainCityScreen::ShowChargeReward>(this));
}

// Labels with a twin for the selected look must get the same text as it, or the word would change
// with the selection. lblPassport is set alone.
void MainCityScreen::InitLanguage() {
  auto text = [](const char* key) { return GetUIText(key); };
  for (auto& label : {control->lbFuncTask, control->lbFuncTaskSelect}) SetTxt(label, text("uiFunctionTask"));
  for (auto& label : {control->lbFuncSkill, control->lbFuncSkillSelect}) SetTxt(label, text("uiFunctionSkillTree"));
  for (auto& label : {control->lblActivity, control->lblActivitySelect}) SetTxt(label, text("uiActivityTaskTitle"));
  for (auto& label : {control->lblChest, control->lblChestSelect}) SetTxt(label, text("uiChestLotteryTitle"));
  SetTxt(control->lblPassport, text("uiPassportTitle"));
}

void MainCityScreen::OnLanguageWordsSwitch() {
  InitLanguage();
  UpdateRoleInfo(false);
  ShowHeadIcons();
  if (currNpcFun) currNpcFun->UpdateNpcFun();
  control->recommendPanel->object->SetActive(false);
  UpdateRecommendTip();                             // it comes back with its new name
  CClientSendMessage::SendActivityScrollListReq();  // words stand in the pictures
}

// In the camp the way back is shown and three parts are put out. Elsewhere those parts are left as
// they are, not shown again, so this counts on a freshly loaded screen.
void MainCityScreen::GuildCampInit() {
  const bool isCamp = GameAppStateManager::IsIn(GameAppState::GuildCamp);
  control->btnQuickBackMainCity->object->SetActive(isCamp);
  if (!isCamp) return;
  for (auto& part : {control->goBtnGroup, control->goQuestPanel, control->BtnRightArea}) part->SetActive(false);
}

void MainCityScreen::CheckShowSystemMessage() {
  auto notice = Store()->SystemNotify;
  // The mark is set at the first look even if the notice isn't IsTop; such a notice is then passed
  // over without being pushed.
  if (!notice || std::exchange(notice->AlreadyShow, true)) return;
  if (notice->IsTop) BroadcastManager::Instance()->PushServerMessage(notice->Content, notice->Type, notice->ShowCnt);
}

void MainCityScreen::checkGameLogin() {
  // A login is recorded once, however often the city loads after it, since the read clears the
  // flag.
  if (std::exchange(AppGlobal::GameLoginStatus, false)) DailyTaskManager::Instance()->RecordLogin();
}

// What the city shows, unless it is known already.
void MainCityScreen::SendMessageToServer() {
  using namespace CClientSendMessage;
  // Requests without a condition go out each time. Those for the sale, the login events, the
  // account binding, the calendar and the charge reward are skipped once their data is there, and
  // the ones under Event and ActivityCalendar also while that function is closed.
  auto store = Store();
  auto data = DataManager::Instance();
  GetWorldTreeProgressInfo();
  SendTheTrialOfBraveInfoReq();
  SendLevelRandomEventInfoGetReq();
  SendChapterHookRewardsInfoGetReq();
  SendMailGetReq(false);
  // Asks only when Counter() gives an odd number: 1 yes, 2 no, 3 yes. It stands last in the test,
  // so Counter() isn't called without a network or a registered account.
  if (WebReqBase::IsNetReachable() && ProxyUser::Instance()->isRegisterAccount() &&
      ProxyUser::Instance()->Counter() % 2 == 1)
    ProxyUser::Instance()->ReqServerControl(nullptr, nullptr);
  SendGetSaleShopInfoReq();
  SendActivityPageWeightReq();
  if (!store->saleInfo) SendShopSaleInfoReq();
  if (data->IsFunctionOpen(FunctionType::Event)) {
    if (!EventPageNewPlayerLogin::info) SendActivityLoginNewPlayerInfoReq();
    if (!EventPageLoginTimeLimit::info) SendActivityLoginTimeLimitInfoReq();
    if (!EventPageAccountBind::info) SendActivityAccountBindInfoReq();
  }
  if (data->IsFunctionOpen(FunctionType::ActivityCalendar) && !store->activityCalendarInfo)
    SendActivityCalendarInfoReq();
  if (!store->EventInfoManager()->ChargeRewardInfoManager()->IsInit()) SendShopChargeRewardCheckReq();
}

// Stops the old run first, so that a handle has at most one and two runs don't work on the same
// widgets.
void MainCityScreen::Restart(Handle<RoutineRun>& run, Routine routine) {
  Stop(run);
  run = TimerBehaviour::Instance()->StartRoutine(std::move(routine));
}
void MainCityScreen::Stop(Handle<RoutineRun>& run) {
  TimerBehaviour::Instance()->StopRoutine(std::exchange(run, nullptr));
}

void MainCityScreen::OnClose() {
  // A second call ends here; otherwise the piece below could be put on the list twice.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  // The piece on offer goes back to the list so that it isn't lost with the screen, unless its
  // panel is being closed anyway.
  if (curItemVo && !ClosingRecommendPanel) RecommendManager::Instance()->AddEquipToRecommendList(curItemVo);
  RedPointManager::Instance()->SetEnableMainCityRedPoint(false);
  CustomInputManager::RemoveForceShowMainCityMouseList("rightMenu");
  // A new handle for a routine on TimerBehaviour belongs in this list too, or its routine could go
  // on after the screen is closed.
  for (auto* run :
       {&goldRoll_, &slide_, &funcBtnsMove, &versionActivityCheck_, &pushPopCheck_, &pushGiftCounter_, &jumpEventTab})
    Stop(*run);
}

void MainCityScreen::SetHeadIconNameByJob(Handle<Sprite> headSprite, int32 roleid, int32 jobid) {
  // A missing sprite is allowed; the table isn't asked then.
  if (headSprite) headSprite->spriteName = DataManager::Instance()->GetJobChangeByIDJOB(roleid, jobid)->char_icon();
}

SCREEN(MainCityScreen);
