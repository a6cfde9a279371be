/*
 * Runs the screen of the role's camp: a totem drawn into a texture, the info panel, and buttons
 * that lead to the ranking, shop, tasks, confrontation and choice of camp. Loading binds the
 * buttons and listens for messages, and Update redraws from the stored role whenever one of them
 * reports a change. A role without a known camp is sent to the switch window instead. The control
 * also keeps a water effect that is hidden while something covers the totem.
 */
#include "features/challenges/camps/CampScreen.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Time.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/challenges/camps/CampScreenControl.h"
#include "features/quests/QuestScreen.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Common.h"
#include "net/send/Shop.h"
#include "net/send/Versus.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

class CampConfrontationScreen;

// The action is handed over in post, once there is a screen to hold it. OnChosen runs it after a
// camp has been joined.
void CampScreen::ChooseFor(Action<> then) {
  Tip("UISocialScreen_NoCampTip");
  GameUIRoots::Open<CampScreen>({.post = [then] { GameUIRoots::Get<CampScreen>()->then_ = then; }});
}

void CampScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnCampRank, On<&CampScreen::OnClickRank>(this));
  BindClick(c.btnCampSwitch, On<&CampScreen::OnClickSwitch>(this));
  BindClick(c.btnCampShop, On<&CampScreen::OnClickShop>(this));
  BindClick(c.btnCampTask, On<&CampScreen::OnClickTask>(this));
  BindClick(c.btnCampConfront, On<&CampScreen::OnClickConfront>(this));
  BindClick(c.btnClose, On<&CampScreen::OnClickClose>(this));
  c.dragObject->DragPanel = On<&CampScreen::OnDrag>(this);
  mCampInfoPanel = c.campInfoControl->object->Add<CampInfoPanel>();
  mCampInfoPanel->Init(c.campInfoControl);
  Listen(MsgConst::Msg_CampSelectSucceed, On<&CampScreen::OnChosen>(this));
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&CampScreen::Update>(this));
  Listen(UIMsg::Camp_UIInfoRefresh, On<&CampScreen::Update>(this));
  Listen(UIMsg::CampConfront, On<&CampScreen::ShowConfront>(this));
  auto panel = mPanelRoot->Get<Panel>();
  // One above this panel's depth in the same sorting order, so that the title bar lies over the
  // screen.
  TittleBar::ShowTittle(true, On<&CampScreen::OnClickClose>(this), GetUIText("NPCFunc904"), false, panel->depth + 1,
                        panel->sortingOrder);
  // The callback has to store the texture before the call returns, since the next statement gives
  // render to the widget.
  Ex::SetRenderTexture(
      c.camera3D, [this](Handle<RenderTexture> texture) { render = texture; }, 1920, 1080);
  c.texture3d->mainTexture = render;
  ShowConfront();
  Update();
}

void CampScreen::Update() {
  auto store = Store();
  const auto& role = *store->RoleBaseInfo;
  // Camp 0, or one without a row, ends the refresh here, so the totem and the info panel are not
  // touched.
  if (!DataManager::Instance()->GetCampInfoByCamp(role.camp())) return OpenSwitch();
  // This must stay ahead of ShowTotem, which overwrites curTotemsCamp. As it stands, the request
  // goes out on the first refresh and after a change of camp, not on every refresh.
  if (role.camp() != curTotemsCamp) CClientSendMessage::SendCampConfrontInfoReq();
  ShowTotem(role.camp());
  mCampInfoPanel->OnCampInfoUpdate(role.camp(), role.camp_level(), role.camp_exp(), role.last_camp_gift_time());
  constexpr int32 kAll = 0, kScore = 2;
  // The ranking is asked for by season id, so without season info there is nothing to ask.
  if (auto season = store->invadeSeasonInfoRes)
    CClientSendMessage::AskQuietly(
        [=] { CClientSendMessage::SendInvadeRankListReq(season->seasonid(), kAll, kScore); });
}

void CampScreen::OnClose() {
  // The exchange empties render, so a second OnClose releases nothing. Camera and widget let go of
  // the texture before it is released, or they would still point at it.
  if (auto picture = std::exchange(render, nullptr)) {
    control->camera3D->targetTexture = nullptr;
    control->texture3d->mainTexture = nullptr;
    Ex::ReleaseRenderTexture(picture);
  }
  ScreenBase::OnClose();
}

void CampScreen::OnChosen() {
  // Without a waiting action the screen stays open after the choice. With one, it is closed
  // through the title bar first, whose close handler is OnClickClose, and then the action runs.
  if (!then_) return;
  TittleBar::InvokebtnClose();
  then_();
}

void CampScreen::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::NoClick);
  TittleBar::ShowTittle(false);
  // The switch window exists only if it has been opened before.
  if (mCampSwitchScreen) mCampSwitchScreen->OnClose();
  OnClose();
}

// ---- The totem: it can be turned

void CampScreen::ShowTotem(int32 camp) {
  // The wanted camp is noted before loading starts. The same camp again returns at once, so
  // refreshes do not reload the totem.
  if (std::exchange(curTotemsCamp, camp) == camp) return;
  const std::string path = "arts/character/prefab/npc/$npc0011_guild/Camp" + std::to_string(camp) + "ForUI.prefab";
  auto put = [this, camp](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto copyFrom = loaded.As<SceneObject>();
    // Loading can end after the screen has changed its mind. If camp 1 is asked for and then camp
    // 2, a late camp 1 no longer matches curTotemsCamp and is dropped.
    if (!copyFrom || !control || camp != curTotemsCamp) return;
    TransformExtension::DestroyAllChild(control->goCampParent);
    // The light of the previous totem hangs here and not under the totem, so it has to be removed
    // separately.
    TransformExtension::DestroyAllChild(control->goCampLightParent);
    goCamp = copyFrom->Copy(control->goCampParent);
    TransformExtension::ChangeLayer(goCamp, Layers::Find("UI3DObject"), true);
    // Moved out of the totem, so that the light stays still while OnDrag turns goCamp.
    if (auto light = goCamp->Find("Light")) light->SetParent(control->goCampLightParent);
  };
  ResourceManager::Instance()->LoadResource(path, {this, put});
}

void CampScreen::OnDrag(Vector2 delta) {
  // Only the sideways part counts: a delta.x of 30 turns the totem by -30 about the up axis. Until
  // a totem has loaded, drags are ignored.
  if (goCamp) goCamp->Rotate(Vector3::up * -delta.x);
}

// Sets the timer back so that the next look comes after the given time. With checkTime 0.3 and
// time 1, curTime starts at -0.7 and needs one second to reach 0.3.
void CampScreenControl::HideWaterEff(float time) {
  Show(goWaterEff, false);
  curTime = checkTime - time;
}

// Looks every 0.3 s at what lies on the screen where the effect is. The effect shows if the drag
// area or fitScreenWidget is hit there, and hides if anything else is. When nothing is hit, it
// stays as it was.
void CampScreenControl::Update() {
  curTime += Time::deltaTime;
  if (curTime <= checkTime) return;
  curTime = 0;
  const Vector3 place = EventCamera::Main()->WorldToScreenPoint(goWaterEff->Position());
  auto touched = EventCamera::Pick({place.x, place.y});
  if (!touched) return;
  Show(goWaterEff, touched == dragObject->object || (fitScreenWidget && touched == fitScreenWidget->object));
}

// ---- Where it leads

void CampScreen::OpenSwitch() {
  // The component is added on first use and then kept, so Init runs once.
  if (!mCampSwitchScreen) {
    mCampSwitchScreen = control->campSwitchControl->object->Add<CampSwitchScreen>();
    mCampSwitchScreen->Init(control->campSwitchControl);
  }
  control->HideWaterEff(0.3f);
  mCampSwitchScreen->OpenCampSwitchScreen();
}
void CampScreen::OnClickSwitch() {
  Click();
  OpenSwitch();
}

void CampScreen::OnClickRank() {
  Click();
  auto season = Store()->invadeSeasonInfoRes;
  const int64 now = ProxyUser::Instance()->ServerTime();
  // The start counts as inside the season and the end does not: for 100 to 200, the ranking opens
  // at 100 but not at 200. Outside it, or without season info, the player gets a tip and the info
  // is requested anew.
  if (season && season->start_time() <= now && now < season->end_time()) {
    control->HideWaterEff(1);
    return RankDetailPanelScreen::OpenRank(RankType::Score, 0);
  }
  Tip("UITips_CampSeasonNoOpen");
  CClientSendMessage::SendInvadeSeasonInfoReq(AppGlobal::GetChannelId());
}

void CampScreen::OnClickShop() {
  std::string tips;
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::ShopTad02, tips))
    return UISuspendTextMgr::PushCommonTipText(tips);
  SoundManager::PlayUISound(UISoundID::ShopInteract);
  control->HideWaterEff(1);
  // The starting tab is a static field of the shop's control and is set before the request goes
  // out.
  ExchangeShopScreenControl::firstOpenTabKeyWord = GetUIText("ShopTadName09");  // where the camps' coins are spent
  CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
}

void CampScreen::OnClickTask() {
  if (!ExFunctionOpen::CheckFunctionOpen(FunctionType::DailyQuest, GetUIText("UICampScreen_CampTaskNotOpen"), true))
    return SoundManager::PlayUISound(UISoundID::NoClick);
  Click();
  control->HideWaterEff(1);
  QuestScreen::OpenQuestScreenByQuestType(Proto::Com::QT_CampRandom);
}

void CampScreen::ShowConfront() {
  // No confrontation and a closed one both hide the button. The UIMsg::CampConfront message brings
  // control back here.
  auto confrontation = Store()->VersionActivityInfoNew()->ConfrontInfo;
  Show(control->btnCampConfront, confrontation && confrontation->is_open());
}
void CampScreen::OnClickConfront() {
  Click();
  control->HideWaterEff(1);
  // The screen is opened from the request's callback, not by the click itself.
  CClientSendMessage::SendCampConfrontInfoReq({this, [] { GameUIRoots::Open<CampConfrontationScreen>(); }});
}

SCREEN(CampScreen);
