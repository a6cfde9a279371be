/*
 * Runs the season's screen: it binds events and clicks, switches between the reward page and the
 * two quest pages, and keeps the experience bar and countdowns current. The data stays in the
 * store's PassportInfoManager. OnPassportInfo redraws from it, once on loading and again with each
 * Passport_Info message. EachSecond counts down and asks the server for news when a time runs out,
 * which leads back to OnPassportInfo. CurSelectPanel is shared state: the page buttons and red
 * points depend on it, so a page is chosen before they are updated.
 */
#include "features/quests/passport/PassportScreen.h"

#include "app/AppGlobal.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "engine/render/RenderSettings.h"
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/rooms/RoomScreen.h"
#include "features/shop/CommonBuyItem.h"
#include "features/skills/fashion/FashionScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"

using enum Proto::Com::QuestType;
using Proto::CS::PBT_High;

// Fetched from the store at each use, so this file holds on to no manager that the store may have
// replaced.
static Shared<PassportInfoManager> Passport() { return Store()->PassportInfo(); }

// ---- What lies behind it

PassportScreen::Backdrop::Backdrop(Handle<Material> sky) : sky(sky), camera(EventCamera::Current()) {
  constexpr float kShadows = 5.5f;  // m: the figure's own
  // Each std::exchange puts in the new value and keeps the old one in one step, for the destructor
  // to put back.
  auto& settings = RenderSettings::Current();
  skyBefore = std::exchange(settings.skybox, sky);
  shadowsBefore = std::exchange(settings.shadowDistance, kShadows);
  if (camera) clearedBefore = std::exchange(camera->clearFlags, Camera::ClearFlags::Sky);
  if (auto room = GameUIRoots::Get<RoomScreen>()) room->Show(false);
}
// The skybox goes back only if it is still the one set here, while the shadow distance goes back
// in any case. Camera and room are tested again, as they may have gone in the meantime.
PassportScreen::Backdrop::~Backdrop() {
  auto& settings = RenderSettings::Current();
  if (settings.skybox == sky) settings.skybox = skyBefore;  // another scene has its own
  settings.shadowDistance = shadowsBefore;
  if (camera) camera->clearFlags = clearedBefore;
  if (auto room = GameUIRoots::Get<RoomScreen>()) room->Show(true);
}

// Switches the label's parent, so that whatever stands beside the number there goes with it.
static void ShowHunYu(bool on) {
  auto bar = TittleBar::instance;
  if (bar && bar->lbItemNumHunYu) Show(bar->lbItemNumHunYu->object->Parent(), on);
}

// ---- Opening and closing

void PassportScreen::OnLoadSuccess() {
  // Listeners come first, because the end of this method sends a message that the screen itself
  // must hear. OnPassportInfo stands before that message, since OnRedPointRefresh needs to know
  // the selected page.
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  Listen(UIMsg::Passport_Info, On<&PassportScreen::OnPassportInfo>(this));
  Listen(UIMsg::Passport_QuestInfo_Trap, On<&PassportScreen::UpdteCurrenQuestPanel>(this));
  Listen(UIMsg::Passport_Reward, On<&PassportScreen::OnReward>(this));
  Listen(UIMsg::Passport_Buy, On<&PassportScreen::OnBuy>(this));
  Listen(UIMsg::Passport_BuyExp, On<&PassportScreen::OnBuyExp>(this));
  Listen(UIMsg::Passport_LevelUp, On<&PassportScreen::OnLevelUp>(this));
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&PassportScreen::UpdatePassportInfo>(this));  // what it brings the hero
  Listen(UIMsg::RedPoint_Refresh, On<&PassportScreen::OnRedPointRefresh>(this));
  Listen(UIMsg::Item_Select, On<&PassportScreen::OnItemSelect>(this));
  Listen(UIMsg::Passport_OneQuestReward,
         On<&PassportScreen::OnQuestReward<Proto::CS::ResPassportOneTaskRewardGet>>(this));
  Listen(UIMsg::Passport_AllQuestReward,
         On<&PassportScreen::OnQuestReward<Proto::CS::ResPassportAllTaskRewardGet>>(this));
  Listen(UIMsg::Passport_DailyChestReward, On<&PassportScreen::OnChestReward>(this));
  Listen(UIMsg::Passport_Select_ChestReward, On<&PassportScreen::OnSelectChest>(this));
  TittleBar::ShowTittle(true, On<&PassportScreen::GoBack>(this), "");
  ShowHunYu(true);
  TittleBar::HideBackground();
  BindClicks();
  if (AppGlobal::WordsLanguage != LanguageType::zh_CN) {  // the names are English already
    for (auto& second : {c.lbMoneterEnName, c.lbFashionModelEnName}) Show(second, false);
    // With the second names hidden, the main names take over their colour.
    c.lbMonsterName->color = c.lbFashionModelName->color = c.lbFashionModelEnName->color;
  }
  if (c.BG) {
    if (c.bgTexture) c.BG->mainTexture = c.bgTexture;
    if (c.fitFullScreenWidget) c.BG->SetAnchor(c.fitFullScreenWidget->object);
    c.BG->resizeCollider = true;
  }
  for (auto& edge : {c.BGUp, c.BGDown, c.goLight1003}) Show(edge, true);
  // Made this late on purpose: a filled backdrop_ tells OnClose that loading got this far and that
  // there is something to undo.
  backdrop_.emplace(c.skyBox);
  // The first tick comes after a second. Until then the countdowns show what OnPassportInfo wrote
  // through its own call of EachSecond.
  c.InvokeRepeating(On<&PassportScreen::EachSecond>(this), 1, 1);
  OnPassportInfo();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::PASSPORTSCREEN);
}

void PassportScreen::BindClicks() {
  auto& c = *control;
  // The buttons hand over the object that was clicked. The wrapper drops it, so that handlers
  // without parameters can be bound.
  auto bind = [](Handle<SceneObject> button, Action<> act) {
    BindClick(button, [act](Handle<SceneObject>) { act(); });
  };
  bind(c.btnBuyExp, [] {
    Click();
    GameUIRoots::Instance->CommonBuyItem->InitExchangePassportExp();
  });
  bind(c.btnGetAllRewards, On<&PassportScreen::OnClickGetAllRewards>(this));
  bind(c.btnUnlock, On<&PassportScreen::OnClickBtnUnlock>(this));
  bind(c.btnFashion, On<&PassportScreen::OnClickFashion>(this));
  bind(c.btnReward, On<&PassportScreen::OnClickReward>(this));
  bind(c.btnDailyQuest, Action<>(this, [this] { OpenPassportQuestPanel(QT_PassportDaily); }));
  bind(c.btnChalQuest, Action<>(this, [this] { OpenPassportQuestPanel(QT_PassportChallenge); }));
  bind(c.btnClaimAllQuestReward, On<&PassportScreen::OnClickClaimQuests>(this));
  bind(c.btnCloseRewardPanel, [panel = c.rewardPreviewPanel] { Show(panel, false); });
  bind(c.btnLevelUpTips, [panel = c.levelUpTipsPanel] { Show(panel, true); });
  bind(c.btnCloseLevelUpTips, [panel = c.levelUpTipsPanel] { Show(panel, false); });
  // The list reports a row that it has moved to a new index. Only place and index are passed on,
  // as the rows are found by their place.
  c.wrapContent->onInitializeItem.Add(Action<Handle<SceneObject>, int32, int32>(
      this, [this](Handle<SceneObject>, int32 place, int32 index) { OnInitializeItem(place, index); }));
}

// May be called more than once; the first test lets the undoing happen a single time.
void PassportScreen::OnClose() {
  if (IsClosed()) return;
  ScreenBase::OnClose();
  // Static, so it would outlive the screen and send the next opening to the wrong page.
  openType = 0;
  if (!backdrop_) return;  // closed while it was loading
  backdrop_.reset();
  ShowHunYu(false);
  show3dRoleModel.reset();
  control->passportBuyPanel->OnClose();
  // If the wardrobe is open, it gets its panel back and a fresh list. The close button gets a
  // right offset of 120 but keeps its top and bottom, which are read from the widget first.
  if (auto wardrobe = GameUIRoots::Get<FashionScreen>()) {
    constexpr int32 kRight = 120;
    Show(wardrobe->mPanelRoot, true);
    wardrobe->RefreshItemFashionList();
    if (auto bar = TittleBar::instance) {
      auto close = bar->btnClose->Get<Widget>();
      bar->SetBtnCloseAnchor(
          {0, kRight, static_cast<float>(close->topAnchor.absolute), static_cast<float>(close->bottomAnchor.absolute)});
    }
  }
}

void PassportScreen::OnClickedSystemHelp() {
  Click();
  GameUIRoots::ShowHelperDialog(GetUIText(Passport()->ActivityDes()));
}

void PassportScreen::OnClickFashion() {
  if (!ExFunctionOpen::InstanceLockTips(FunctionType::FashionSystem)) return;
  // Read before the first close, since closing may change the answer. The title bar is closed a
  // second time only when the room was there.
  const bool isInRoom = static_cast<bool>(GameUIRoots::Get<RoomScreen>());
  if (!GameUIRoots::Get<FashionScreen>()) ComeBackTo<PassportScreen>();  // which may have led here
  TittleBar::InvokebtnClose();
  if (isInRoom) TittleBar::InvokebtnClose();
  GameUIRoots::Open<FashionScreen>();
}

// ---- What the store says

void PassportScreen::OnPassportInfo() {
  // An answer has come, so EachSecond may ask again if a time is still over.
  isSeasonAsked_ = isRefreshAsked_ = false;
  // With the same level and maximum the rows are only refilled. A step from {12, 60} to {13, 60}
  // builds the track anew. The start value {-1, -1} matches no real track, so the first call
  // builds.
  if (trackOf_ == std::pair(Passport()->CurrentLevel(), Passport()->MaxLevel()))
    RefreshRows();  // he may be looking at a later one
  else
    BuildTrack();
  // Runs for the first answer only; later ones must not throw the player off his page. openType is
  // used up here, so it counts for one opening.
  if (!std::exchange(isInit, true)) {
    for (auto& page : {control->goRewardPanel, control->goDailyQuestPanel, control->goSeasonQuestPanel})
      Show(page, false);
    switch (std::exchange(openType, 0)) {
      case 0: OnClickReward(); break;
      case 1: OpenPassportQuestPanel(QT_PassportDaily); break;
      case 2: OpenPassportQuestPanel(QT_PassportChallenge); break;
      default: break;
    }
  }
  LoadFinalSoulCore();
  // Comes after the choice of the page, because the unlock button depends on CurSelectPanel.
  UpdatePassportInfo();
  UpdteCurrenQuestPanel();
  EachSecond();
}

void PassportScreen::UpdatePassportInfo() {
  auto& c = *control;
  auto passport = Passport();
  auto store = Store();
  auto text = [](const char* key, int32 first, int32 second) {
    return GetUIText(key, {std::to_string(first), std::to_string(second)});
  };
  const int32 exp = passport->CurrentExp(), next = passport->ExpNextLevel();
  const int32 week = passport->WeekReceiveExp(), weekMost = passport->MaxWeekReceiveExp();
  SetTxt(c.lbLevel, passport->CurrentLevel());
  // 300 of 1000 fills 0.3 of the bar, and 1200 of 1000 is held at 1. Where no next level exists
  // and next is 0, the bar stays empty instead of dividing by zero.
  c.spExp->fillAmount = next > 0 ? std::min(static_cast<float>(exp) / static_cast<float>(next), 1.0f) : 0;
  SetTxt(c.lbExp, text("UIPassportScreen_ExpQuest", exp, next));
  SetTxt(c.lbExpQuest, text("UIPassportScreen_ExpQuest", exp, next));
  SetTxt(c.lbExpPerWeek, text("UIPassportScreen_ExpWeekReceive", week, weekMost));
  // The same rule as in OnClickReward, with the page added, since this also runs while a quest
  // page is open. Change both together.
  Show(c.btnUnlock, passport->BuyType() != PBT_High && CurSelectPanel == c.goRewardPanel);
  SetTxt(c.lbRoleLevel, store->GetLevelShow());
  HeadIconInfo::SetSelfHeadshotIcon(c.spHeadIcon);
  HeadIconInfo::SetSelfHeadframesIconWithLv(c.spHeadFrame, c.spHeadFrameLv);
  // Without a value for this level, both the label and the tip keep their former text.
  if (auto value = passport->RoleExpOfLevel(passport->CurrentLevel())) {
    const std::string experience = std::to_string(ToInt(*value));
    SetTxt(c.lbNextLevelRoleExp, "+" + experience);
    Show(c.lbNextLevelRoleExp, *value >= 1);  // who is at the highest level wins none
    SetTxt(c.lbLevelUpTips,
           GetUIText("UIPassportScreen_LevelUpTips", {experience, std::to_string(week), std::to_string(weekMost)}));
  }
  // The shine follows the end of the fill: a bar 400 wide at 0.3 puts it at x = 120.
  if (c.ExpShine) c.ExpShine->localPosition = {static_cast<float>(c.spExp->Width()) * c.spExp->fillAmount, 0, 0};
  if (!c.ExpBar) return;
  // The animation serves as a picture of the fill, not as a film. Its states are set to the wanted
  // time, sampled once and disabled again, so that time does not carry them on. This block stays
  // last, as the method returns before it when there is no ExpBar.
  c.ExpBar->Play();
  for (auto& state : c.ExpBar->States()) {
    state.enabled = true;
    state.weight = 1;
    state.SetNormalizedTime(c.spExp->fillAmount);
  }
  c.ExpBar->Sample();
  for (auto& state : c.ExpBar->States()) state.enabled = false;
}

void PassportScreen::EachSecond() {
  auto& c = *control;
  auto passport = Passport();
  const int64 season = passport->LeftActivityTime(), challenges = passport->QuestRefreshTime();
  Show(c.lbTimeCounter, season > 0);
  if (season > 0)
    SetTxt(c.lbTimeCounter, GetUIText("UIPassportScreen_Remain") + Ex::FormatTimeStrWithDays(season));
  else if (!std::exchange(isSeasonAsked_, true))
    AskAgain();
  if (challenges > 0)
    SetTxt(c.lbSeasonRefreshTime, GetUIText("UIPassportScreen_QuestRefreshCounter", {Ex::FormatTimeLeft(challenges)}));
  else if (!std::exchange(isRefreshAsked_, true))
    AskAgain();
}

// A server that only ever says that the time is over would be asked for ever.
void PassportScreen::AskAgain() {
  // Five requests pass; the sixth is still sent but also closes the screen. Both countdowns share
  // the count, and an answer does not set it back. An answer whose time is still over leads here
  // again at once, through OnPassportInfo.
  constexpr int32 kMost = 5;
  CClientSendMessage::SendPassportInfoGetReq();
  if (++sendCount > kMost) TittleBar::InvokebtnClose();
}

void PassportScreen::OnRedPointRefresh(Msg message) {
  // A message without a type falls back to the wardrobe's, which the next line turns away.
  const auto changed = message.data.Or(RedPointType::FASHIONSCREEN);
  if (changed != RedPointType::PASSPORTSCREEN && changed != RedPointType::ALL) return;
  auto& c = *control;
  auto red = RedPointManager::Instance();
  // The two quest pages share one claim button, so a reward on either page shows it on both.
  const bool hasQuest = red->HavePassportDailyQuestReward || red->HavePassportSeasonQuestReward;
  const bool isAtRewards = CurSelectPanel == c.goRewardPanel;
  Show(c.goRewardRP, red->HavePassportLevelReward);
  Show(c.goRewardClaimAllRP, red->HavePassportLevelReward);
  Show(c.goDailyQuestRP, red->HavePassportDailyQuestReward);
  Show(c.goSeasonQuestRP, red->HavePassportSeasonQuestReward);
  Show(c.goQuestClaimallRP, hasQuest);
  Show(c.btnGetAllRewards, isAtRewards && red->HavePassportLevelReward);
  Show(c.btnClaimAllQuestReward, !isAtRewards && hasQuest);
}

// ---- Pages

void PassportScreen::SelectPage(Handle<SceneObject> button, Handle<SceneObject> panel) {
  // The old button and panel are switched off before the new ones are stored and switched on. In
  // the reverse order, choosing the current page again would leave it hidden. On the first call
  // there is no old button, hence the test.
  auto mark = [](Handle<SceneObject> one, bool on) {
    if (!one) return;
    Show(one->Find("GoSelect"), on);
    Show(one->Find("GoUnSelect"), !on);
  };
  mark(CurSelectBtn, false);
  mark(CurSelectBtn = button, true);
  Show(CurSelectPanel, false);
  Show(CurSelectPanel = panel, true);
}

void PassportScreen::OnClickReward() {
  auto& c = *control;
  SelectPage(c.btnReward, c.goRewardPanel);
  Show(c.btnBuyExp, true);
  Show(c.btnClaimAllQuestReward, false);
  // Decided here as well as in OnRedPointRefresh, because changing the page sends no red point
  // message.
  Show(c.btnGetAllRewards, RedPointManager::Instance()->HavePassportLevelReward);
  Show(c.btnUnlock, Passport()->BuyType() != PBT_High);
}

SCREEN(PassportScreen);
