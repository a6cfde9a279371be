#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"

class Button;
class MainCityFuncBtnControl;
class MainCityPanelScreenControl;
class MainCityPushPop;
class NpcFunctionIcons;
class Sprite;
class UnitNpcInfo;
enum class ActivityEventSID : int32;
enum class FunctionType : int32;
struct RoleBagItemVo;

// What lies over the city and the guild camp: who the hero is, and the doors to all features.
class MainCityScreen final : public Screen<MainCityPanelScreenControl> {
 public:
  using Clicked = Action<Handle<SceneObject>>;
  using Msg = const Message<MsgConst>&;

  static inline bool backToSelectLevel = false;  // the player comes back from a level that was chosen there
  static inline Action<> loadSuccessCallback;    // once, when the next one has loaded

  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // it stays in use
  void InitLanguage() override;
  void OnClose() override;
  void CheckToast() {}  // there is nothing to tell after loading
  static void SetHeadIconNameByJob(Handle<Sprite> headSprite, int32 roleid, int32 jobid);  // -1: the own job's

  // ---- The hero (RolePanel.cpp)
  void UpdateRoleInfo(bool isMsg_);  // with the change of his gold
  void UpdateRecommendTip();
  void OnClickRecommendSure();
  void OnClickRecommendCancel();
  void MsgUpdateRedPoint();

  // ---- Buttons (FunctionButtons.cpp)
  void InitIcon();  // what is open, anew
  void OnOpenBagGrid();
  void CloseBagGrid();
  void Leave(void (MainCityScreen::*open)());  // for a page; the menu is closed when he comes back
  // The menu of an NPC that the hero stands at. The icon: "atlas,sprite"; others have no menu.
  void onNPCFuncInteraction(bool enter, const UnitNpcInfo& npcInfo, const std::string& iconRes, Action<> callback,
                            const std::string& btnName);
  void ShowFuncBtn(bool bShow, Clicked callBack);
  void ShowInteractBtn(bool bShow, Clicked callBack);
  void ShowStoryLevelBtn(bool bShow, Clicked callBack);
  void TriggerInteractBtn();
  void EnterBossSoulArea(bool enter, Action<> callback, const std::string& btnName);  // a head without a menu
  void OnFuncBtnsOpen(bool open, bool immediate);                                     // the lower bar
  void OnClickFuncBtnsHandle();
  void OnClickIconHide();  // the whole bar, and what stands on the right above
  bool HideStoryLevelBtn = false;
  bool btnInteractIsShow = false;

  // ---- What they do (Doors.cpp). Ids are those of NPC functions.
  Clicked GetFuncDelegate(int32 id);
  void InvokeFuncBtn(int32 id, Handle<SceneObject> go);
  static void StopGotoStory();  // the hero no longer walks where the story goes on
  void OnClickRoleBag();
  void OnClickSkill();
  void OnClickMail();
  void OnclickSoulCore();
  void OnClickDrawCard();
  void OnEnterModeRoomScreen();
  void OnClickPassport();
  void OnClickWanfa();
  void OnClickBtnQuest();
  void OnClickBtnGuild();
  void OnClickExchangeShop();
  void OnClickBtnFashion();
  void OnClickEvent();
  void OnClickInvadeRank();
  void OnClickHandbook();
  void OnClickShop();
  void OnClickBtnFriend();
  void OnClickCampScreen();
  void OnClickStorage();
  void OnClickBtnWorldTreeReward();
  void OnClickBtnEquipRecommand();
  void OnClickCasting();
  void OnClickTask();
  static void OnClickAchievement();
  void OnClickCompound();
  void OnClickGhostGod();
  void OnclickAreaUnActive();
  void OnClickReliceFashion();
  void OnClickReliceRank();
  void OnClickSwitchDifficlty();
  void OnClickBtnEnterPlotLevel();
  void OnClickBtnRecommend();
  void OnClickBtnGuideMovie();
  void OnClickBtnChatSystem();
  void OnClickSettingHandle();
  void OnClickActivityTask();
  void OnClick7Day();
  void OnClickLotteryAdd();
  void OnClickAddBloodBttle();
  void OnClickBtnRoleInfo();
  void OnClickBtnPushGift();
  void OnClickBtnZUDE();
  void OnClickBtnChargeReward();
  void OnClickBtnVersionActivity();
  void onClickSwitchRole();
  void OnClickQuickBackMainCity();
  void OnClickCurrencyAdd(int32 id);
  void onClickCompose();
  void onClickBtnCamp();  // what its members gain
  void OnClickEventToSurvey();
  void OnClickBtnActivityCalendar();
  void OnEnterPVPScreen();
  void OpenSevenDayScreenImmediately();
  void JumpToEvent(ActivityEventSID eventSID);  // opens its page
  void OnOpenChat();
  void JumpClickDrawCard();
  void OnClickOldOnesChallenge();
  void OnUnHandle();
  void QuitGame();
  static void Navigate2COGOffline(Action<> postAction);
  void onClickCOGOffline();
  static void clickCOGOfflineNetPlay(Action<> action);  // once the server has told the time
  static void enterCOGOffline();

  // ---- What offers itself (PushPops.cpp)
  Handle<MainCityPushPop> CurrentPushPop;
  void VersionActivityCheck();
  void PushPopCheck();
  void ShowSurveyQuest();
  void OnClickBtnAllComplete();

  // ---- Keys (MainCityKeys.cpp)
  void ClickBtnByKeyBorad(FunctionType type);  // some stand for something else there
  void ShowRoulette();
  void HideRoulette();

  Handle<NpcFunctionIcons> currNpcFun;  // whose functions are shown

 private:
  void AddListeners();
  void BindDoors();
  void GuildCampInit();
  void CheckShowSystemMessage();
  void checkGameLogin();
  void SendMessageToServer();
  void SendGameEvent();
  void OnLanguageWordsSwitch();

  void UpdatePanel();
  void ShowGold(int32 gold, bool isMsg_);
  Routine GoldChangeEff(int32 from, int32 to);
  void Msg_UpdateEquip();
  void Msg_BagDelItem();
  void Msg_RoleLevelUp();
  void HandleEquipPuton(const Message<UIMsg>& message);
  void OnMsgRedPointRefresh(const Message<UIMsg>& message);
  void UpdateChatSystemRedpoint();
  void ShowChargeReward();
  void ShowHeadIcons();
  void ShowBloodBottles();
  void ShowTimeLimitedMall();

  void InitIcon(Handle<Button> btn, FunctionType unlockType);
  void InitRightBtnGrid();
  void UpdateRedPointRightBtnGrid();
  Routine MoveBagGridInOrOut();
  Routine FuncBtnsMove(bool open);
  Routine SlideFuncBtns(float cellWidth, float seconds);
  void RefreshAddBtn(const UnitNpcInfo& npcInfo);
  void AddNpcButton(int32 id, const Data::NpcFunc& row);
  void OnRefreshNpcChatFuncRedPoint();
  void ClearNpcButtons();
  void onClickNPCFunc();
  void onPressBtnIcon(Handle<SceneObject> btn, bool isPressed);

  void OpenUIEventScreen();
  Routine DelayJumpEventTab(ActivityEventSID eventSID);
  void ConfirmGoToMainCity();

  Routine WaitToVersionActivityCheck();
  bool IsFree() const;
  void OnMsg_VersionActivityRes();
  void ShowBtnVersionActivity();
  Routine WaitToPushPopCheck();
  void ShowPushPop();
  void OnMsgShopPushGiftInfo();
  Routine StartTimeCounter(int32 second);
  bool CheckLimitPackage();
  void OnMsgShopGetSaleShopInfo();
  void OpenAllCompleteTip();

  int32 coinTemp = 0;  // gold that is shown, or soon will be
  // They go on while the city's widgets are hidden, and end with the screen.
  Handle<RoutineRun> goldRoll_, slide_, versionActivityCheck_, pushPopCheck_, pushGiftCounter_, jumpEventTab;
  static void Restart(Handle<RoutineRun>& run, Routine routine);
  static void Stop(Handle<RoutineRun>& run);
  Handle<RoutineRun> funcBtnsMove;
  float funcBtnsGrid_widtn = 126.57f;
  bool isFuncBtnsOpen = true, bIsIconHide = false;
  bool rightMenuInOrOut = false, isOpening = false;
  bool ClosingRecommendPanel = false;
  Shared<RoleBagItemVo> curItemVo;  // recommended
  std::vector<Handle<SceneObject>> lockBtnList;
  std::vector<Handle<MainCityFuncBtnControl>> FuncIcons;  // of the NPC
  int32 npcPropertyId = 0;
  Action<> npcFuncCallback;
};
