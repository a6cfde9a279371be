/*
 * Runs the screen of the guild's hall: it decides which button or panel is offered and what a
 * click on it does. ShowInterchangeBtn makes a member the current one, a click on that button
 * opens the talk, and goodbye, an invitation to a game or the hero's first step ends it through
 * ExitInterchange. The soul core goes the same way from its own button to its panel and back, with
 * the hall's manager moving the camera. Both paths share showUILevel, so that one of them shuts
 * out the other. Work that has to go on without this screen is started on TimerBehaviour.
 */
#include "features/guild/LabourUnionScreen.h"

#include "app/loading/LoadingPanel.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "engine/scene/Time.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/chat/FriendChatPanel.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/LabourUnionScreenControl.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/hall/RoomControl.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Activities.h"
#include "net/send/Draws.h"
#include "net/send/Guild.h"
#include "net/send/Social.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/KeyPanels.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/FitScreen.h"

class DrawCardPanel;

static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }
// DrawCardPanel is only declared here, so the open panel is looked up by the name of its row.
static bool IsDrawing() { return static_cast<bool>(GameUIRoots::GetUI(ScreenRow::Of<DrawCardPanel>().name)); }

// ---- Widgets

void LabourUnionScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("LabourUnionRoleBtns", LabourUnionRoleBtns)("InterchangeBtn", InterchangeBtn);
  f("InterchangeBtnLb", InterchangeBtnLb)("LeftGrid", LeftGrid)("HealBtn", HealBtn)("AddFriendBtn", AddFriendBtn);
  f("AddFriendLb", AddFriendLb)("DeleteFriendBtn", DeleteFriendBtn)("DeleteFriendLb", DeleteFriendLb);
  f("GiveGiftBtn", GiveGiftBtn)("GiveGiftLb", GiveGiftLb)("MoreInfoBtn", MoreInfoBtn)("MoreInfoBtnLb", MoreInfoBtnLb);
  // Among the fields marked Optional, mask and NPCTalkScreenObject are tested before use and the
  // line sprites are counted. Code that begins to use another one needs such a test, too.
  f("memberTalkGO", memberTalkGO, Optional)("memberName", memberName)("memberSay", memberSay);
  f("memberJobInUnion", memberJobInUnion)("memberJobLineSprites", memberJobLineSprites, Optional);
  f("heroTestBtn", heroTestBtn)("tenPeopleBtn", tenPeopleBtn)("helpBtn", helpBtn)("duelBtn", duelBtn);
  f("goodbyeBtn", goodbyeBtn)("heroTestLb", heroTestLb)("tenPeopleLb", tenPeopleLb)("helpLb", helpLb)("duelLb", duelLb);
  f("ExitLb", ExitLb)("ShowSoulcoreTriggerBtn", ShowSoulcoreTriggerBtn)("GamesBtn", GamesBtn)("SummonBtn", SummonBtn);
  f("ResonateBtn", ResonateBtn)("GamesBtnLb", GamesBtnLb)("SummonBtnLb", SummonBtnLb)("ResonateBtnLb", ResonateBtnLb);
  f("StepBackBtn", StepBackBtn)("mask", mask, Optional)("NPCTalkScreenObject", NPCTalkScreenObject, Optional);
}

void LabourUnionScreenControl::Start() {
  if (mask) StartRoutine(MaskFade());
}

// Keeps the mask up while the loading panel is open, then takes 0.6 of its alpha away in a second.
// From an alpha of 1 that lasts about 1.7 s, whatever the frame rate.
Routine LabourUnionScreenControl::MaskFade() {
  Show(mask, true);
  while (GameUIRoots::Get<LoadingPanel>()) AWAIT(NextFrame());
  for (; mask->color.a > 0; mask->color.a -= 0.6f * Time::deltaTime) AWAIT(NextFrame());
  Show(mask, false);
}

// ---- The screen

void LabourUnionScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  // Called once directly, since the listener below only hears of a later change of language.
  NameButtons();
  Listen(MsgConst::Msg_LanguageWordsSwitch, On<&LabourUnionScreen::NameButtons>(this));
  Bind();
  for (auto& hidden : {c.LabourUnionRoleBtns, c.InterchangeBtn, c.GamesBtn, c.SummonBtn, c.ResonateBtn, c.StepBackBtn,
                       c.ShowSoulcoreTriggerBtn, c.HealBtn->object, c.GiveGiftBtn})  // the last two do nothing
    Show(hidden, false);
  SetComponentForPCVersion();
  using enum UIMsg;
  // A change in the friend lists can swap the add and delete buttons during a talk. The handler
  // returns at once when no talk is open, so these events may come at a time when there is no
  // current member.
  for (auto event :
       {Friend_ListGet, Friend_List_Add, Friend_List_Reduce, Friend_ApplyList_Add, Friend_ApplyList_Reduce})
    Listen(event, On<&LabourUnionScreen::ShowFriendButtons>(this));
}

// AddFriendLb is not in this list because its words depend on the member: ShowFriendButtons
// chooses them.
void LabourUnionScreen::NameButtons() {
  auto& c = *control;
  for (auto& [label, key] :
       std::initializer_list<std::pair<Handle<Label>, const char*>>{{c.DeleteFriendLb, "UIGuildDeleteFriend"},
                                                                    {c.GiveGiftLb, "UIGuildGiveGift"},
                                                                    {c.MoreInfoBtnLb, "UIGuildMoreInfo"},
                                                                    {c.ExitLb, "UIGuildGoodBye"},
                                                                    {c.SummonBtnLb, "UIGuildSummon"},
                                                                    {c.GamesBtnLb, "UIGuildGames"},
                                                                    {c.ResonateBtnLb, "UIGuildResonate"},
                                                                    {c.InterchangeBtnLb, "UIGuildInterchange"},
                                                                    {c.heroTestLb, "GameRoomDesc7"},
                                                                    {c.tenPeopleLb, "GameRoomDesc10"},
                                                                    {c.helpLb, "GameRoomDesc1"},
                                                                    {c.duelLb, "GameRoomDesc4"}})
    label->SetText(GetUIText(key));
}

void LabourUnionScreen::Bind() {
  auto& c = *control;
  BindClick(c.InterchangeBtn, On<&LabourUnionScreen::InterchangeWithMember>(this));
  BindClick(c.ShowSoulcoreTriggerBtn, On<&LabourUnionScreen::ShowSoulcorePanel>(this));
  BindClick(c.GamesBtn, On<&LabourUnionScreen::ShowGames>(this));
  BindClick(c.SummonBtn, On<&LabourUnionScreen::DoSummon>(this));
  BindClick(c.ResonateBtn, On<&LabourUnionScreen::DoResonateBtn>(this));
  BindClick(c.StepBackBtn, On<&LabourUnionScreen::LeaveSoulcore>(this));

  // While a button is held, the member says something about it.
  struct Talk {
    Handle<SceneObject> button;
    const char* says;
    std::function<void()> click;
  };
  auto play = [this](FunctionType function, const char* offlineTip, int32 game) {
    // Captures by value, because the click comes long after Bind has returned.
    return [=, this] { PlayTogether(function, offlineTip, game); };
  };
  const Talk talks[] = {
      {c.AddFriendBtn, "GuildMemberTalk01", [this] { AddFriendClick(); }},
      {c.DeleteFriendBtn, "GuildMemberTalk02", [this] { DeleteFriendClick(); }},
      {c.MoreInfoBtn, "GuildMemberTalk04", [this] { ShowProfile(); }},
      {c.heroTestBtn, "GuildMemberTalk05", play(FunctionType::TTOB, "PushTipOfflinePurgatory", 3)},
      {c.tenPeopleBtn, "GuildMemberTalk06", play(FunctionType::Teambattle, "PushTipOfflineJoin", 2)},
      {c.helpBtn, "GuildMemberTalk07", play(FunctionType::NutralMode, "PushTipOfflineHelp", 4)},
      {c.duelBtn, "GuildMemberTalk08", play(FunctionType::PVP, "PushTipOfflineWiring", 1)},
      {c.goodbyeBtn, "GuildMemberTalk09", [this] { SayGoodbye(); }},
  };
  for (auto& talk : talks) {
    // talks is a local array, so the handlers take copies of click and says and keep no reference
    // to it.
    BindClick(talk.button, {this, [click = talk.click] { click(); }});
    BindPress(talk.button, {this, [this, says = talk.says](auto, bool down) {
                              if (down)
                                control->memberSay->SetText(GetUIText(says));
                              else
                                ShowPositionAndNormalConversation();
                            }});
  }
}

Handle<LabourUnionManager> LabourUnionScreen::Lum() const { return LabourUnionManager::Find(); }

// The order of Level matters here and in the guards that compare with MemberButton: only Panel
// reaches the bound that sets the hold on the city, and each lower level releases it.
void LabourUnionScreen::SetLevel(Level level) {
  showUILevel = level;
  city_ = level >= Panel;
}

// ---- A talk

void LabourUnionScreen::ShowInterchangeBtn(Handle<LabourUnionMember> member) {
  // The flag stays true through a talk and after it, though ExitInterchange has put the level back
  // to None. That is what keeps the button from coming back until HideInterchangeBtn is called for
  // the same member. A second member nearby is refused for the same reason.
  if (showUILevel > MemberButton || interchangeWithMemberBtn) return;
  Show(control->InterchangeBtn, true);
  curInterchangeMember = member;
  interchangeWithMemberBtn = true;
  // Set without SetLevel, as the hold on the city need not change: the guard above lets only None
  // and MemberButton through, and at both it is released already.
  showUILevel = MemberButton;
}

void LabourUnionScreen::HideInterchangeBtn(Handle<LabourUnionMember> member) {
  // Only the current member can withdraw the button, so another one who falls out of reach does
  // not take it from him.
  if (!interchangeWithMemberBtn || member != curInterchangeMember) return;
  Show(control->InterchangeBtn, false);
  curInterchangeMember = nullptr;
  interchangeWithMemberBtn = false;
  SetLevel(None);
}

void LabourUnionScreen::InterchangeWithMember() {
  if (!curInterchangeMember) return;
  Show(control->InterchangeBtn, false);
  // Has to come before ShowFriendButtons, which does nothing while these buttons are inactive.
  Show(control->LabourUnionRoleBtns, true);
  curInterchangeMember->DoCommunicate(true);
  // Taken out before it is added, so that the handler is registered once however often a talk
  // begins.
  InputManager::OnMove.Remove(On<&LabourUnionScreen::ExitInterchange>(this));
  InputManager::OnMove.Add(On<&LabourUnionScreen::ExitInterchange>(this));
  ShowFriendButtons();
  control->memberName->SetText(
      CommonUtil::Typed(curInterchangeMember->guildMemeberInfoAndFashion->RoleBaseInfo.UserName));
  SetLevel(Panel);
}

// A member offers another talk only when the hero has gone and come back.
void LabourUnionScreen::ExitInterchange() {
  // The first movement ends the talk. Without this line each further one would end it again.
  InputManager::OnMove.Remove(On<&LabourUnionScreen::ExitInterchange>(this));
  Show(control->LabourUnionRoleBtns, false);
  SetLevel(None);
  if (curInterchangeMember) curInterchangeMember->DoCommunicate(false);
}

void LabourUnionScreen::ShowFriendButtons() {
  if (!control->LabourUnionRoleBtns->ActiveSelf()) return;
  const bool isFriend = curInterchangeMember->GetFriendship();
  Show(control->AddFriendBtn, !isFriend);
  Show(control->DeleteFriendBtn, isFriend);
  // Somebody in the apply list has asked first, so the same button now accepts him: AddFriendClick
  // looks into the same list and sends an agreement instead of an application.
  const bool hasAsked = static_cast<bool>(Friends()->GetFromFriendApplyList(curInterchangeMember->uid));
  if (!isFriend) control->AddFriendLb->SetText(GetUIText(hasAsked ? "UIGuildPassFriend" : "UIGuildAddFriend"));
  ShowPositionAndNormalConversation();
  StartRoutine(ResetLeftGridPos());
}

// Holds the column of buttons in its place until they have settled.
Routine LabourUnionScreen::ResetLeftGridPos() {
  // The lower bound of 0.001 lets the loop end even when deltaTime is 0, after about 300 frames at
  // the latest.
  for (float left = 0.3f; left > 0; left -= std::max(Time::deltaTime, 0.001f)) {
    control->LeftGrid->Reposition();
    control->LeftGrid->object->localPosition = {-604, -100, 0};
    AWAIT(NextFrame());
  }
}

void LabourUnionScreen::ShowPositionAndNormalConversation() {
  curInterchangeMember->SetJobPosion();
  const GuildPosition position = curInterchangeMember->jobPosition;
  const bool leads = position == GuildPosition::President || position == GuildPosition::VicePresident;
  // The number picks title and greeting alike: 04 for the two leaders, 03 for a plain member, 01
  // for the rest. A friend gets the texts of 02 as well: a president among the friends has the
  // titles 04 and 02 joined by "&" and both greetings in a row, while a friend with the position
  // None has those of 02 alone.
  const std::string number = leads ? "04" : position == GuildPosition::Member ? "03" : "01";
  std::string title = GetUIText("uiMultiPlayerTitle" + number), says = GetUIText("uiMultiPlayerGreeting" + number);
  if (curInterchangeMember->GetFriendship()) {
    const std::string asFriend = GetUIText("uiMultiPlayerTitle02"), greeting = GetUIText("uiMultiPlayerGreeting02");
    const bool isMember = position != GuildPosition::None;
    title = isMember ? GetUIText("{0}&{1}", {title, asFriend}) : asFriend;
    says = isMember ? GetUIText("{0}。{1}", {says, greeting}) : greeting;
  }
  control->memberJobInUnion->SetText(title);
  // When his player is in the hall himself, this line replaces the greeting whatever his position;
  // the title stays.
  control->memberSay->SetText(curInterchangeMember->IsHere() ? GetUIText("uiHallAskHim") : says);
  if (control->memberJobLineSprites.size() == 2)
    for (auto& line : control->memberJobLineSprites) line->UpdateAnchors();
}

void LabourUnionScreen::GreetAnew(Handle<LabourUnionMember> member) {
  // The current member stays set after a talk has ended, so being the same one is not enough: the
  // buttons must be open, too.
  if (member == curInterchangeMember && control->LabourUnionRoleBtns->ActiveSelf()) ShowPositionAndNormalConversation();
}

void LabourUnionScreen::ShowProfile() {
  Click();
  RoleInfoScreen::ShowOtherRoleInfo(curInterchangeMember->uid, nullptr, nullptr, false);
}
void LabourUnionScreen::SayGoodbye() {
  Click();
  ExitInterchange();
}

// The order of the tests decides. Somebody in the add list gets a tip and nothing is sent;
// somebody who has applied himself is accepted; only then is an application sent, if there is
// room. With a maximum of 50, 49 friends still leave room and 50 do not.
void LabourUnionScreen::AddFriendClick() {
  const uint64 role = curInterchangeMember->uid;
  if (Friends()->GetFromFriendAddList(role)) return Tip("PushTipFriendAdded");
  if (Friends()->GetFromFriendApplyList(role)) {
    CClientSendMessage::SendFriendAgreeAllReq({role});
    return Tip("PushTipAgreeFriend");
  }
  if (static_cast<int32>(Friends()->FriendDic.size()) < Friends()->FriendMaxCount())
    return CClientSendMessage::SendFriendApplyAllReq({role});
  Refuse("PushTipFriendUpperLimit");
}

void LabourUnionScreen::DeleteFriendClick() {
  // The buttons are not touched here. They change when a friend event reaches ShowFriendButtons.
  FriendChatPanel::AskToRemove(curInterchangeMember->uid,
                               curInterchangeMember->guildMemeberInfoAndFashion->RoleBaseInfo.UserName);
}

// ---- Games with him

void LabourUnionScreen::PlayTogether(FunctionType function, const char* offlineTip, int32 game) {
  // A function that is still locked, or a member who is offline, leaves the talk open. It ends
  // only once the room screen has been asked for.
  if (!ExFunctionOpen::InstanceLockTips(function)) return;
  auto& member = curInterchangeMember->guildMemeberInfoAndFashion->RoleBaseInfo;
  if (member.CurState == static_cast<int32>(GuildGameState::Offline)) return Tip(offlineTip);
  GameUIRoots::Open<RoomScreen>(
      {.post = [game] { GameUIRoots::Get<RoomScreen>()->control->selectModePanel->SelectGames(game); }});
  Tip("UIGuildInviteToRoom", {CommonUtil::Typed(member.UserName)});
  ExitInterchange();
}

// Each of the two waits below has this limit for itself, so a room may take up to 20 s to be made
// and named.
static constexpr float kPatience = 10;  // s

Routine LabourUnionScreen::EnterMultiplayerGames(Handle<RoomScreen> rooms) {
  // Gives up without a message when the panel does not become visible in time, and no room is
  // created then.
  for (float left = kPatience; !rooms->control->mainPanel->object->ActiveInHierarchy(); left -= Time::deltaTime) {
    if (left < 0) co_return;
    AWAIT(NextFrame());
  }
  rooms->control->mainPanel->ClickCreateRoom();
  // SetRoomInfo is static and runs on TimerBehaviour, so the naming does not depend on this screen
  // staying open.
  TimerBehaviour::Instance()->StartRoutine(SetRoomInfo(rooms));
}
Routine LabourUnionScreen::SetRoomInfo(Handle<RoomScreen> rooms) {
  for (float left = kPatience; !rooms->control->createRoomPanel->object->ActiveInHierarchy(); left -= Time::deltaTime) {
    if (left < 0) co_return;
    AWAIT(NextFrame());
  }
  rooms->control->createRoomPanel->SetRoomName(GetUIText("PvpDefltRoomName", {Store()->RoleBaseInfo->name()}));
}

// ---- The soul core

void LabourUnionScreen::ShowSoulcoreTriggerButton() {
  if (showUILevel > MemberButton) return;
  // Withdraws the member's button and forgets him. His own HideInterchangeBtn, when it comes
  // later, is then ignored and cannot set the level to None under the core's button.
  if (curInterchangeMember) HideInterchangeBtn(curInterchangeMember);
  Show(control->ShowSoulcoreTriggerBtn, true);
  SetLevel(SoulcoreButton);
  // LabourUnionSoulcore::OnTriggerExit takes this entry out again by the same word, so both have
  // to be changed together.
  CustomInputManager::AddIntoForceShowMainCityMouseList("labour");
}
void LabourUnionScreen::HideSoulcoreTriggerButton() {
  // The level is lowered only if it belongs to this button. An open panel keeps its level until
  // HideSoulcorePanel.
  if (showUILevel == SoulcoreButton) SetLevel(None);
  Show(control->ShowSoulcoreTriggerBtn, false);
}

void LabourUnionScreen::ShowSoulcorePanel() {
  if (showUILevel == Panel) return;
  Show(control->ShowSoulcoreTriggerBtn, false);
  SetLevel(Panel);
  Lum()->FocusSoulcore();
  // While a grace can be claimed the core is hidden and Resonate is offered. Otherwise the core is
  // shown, with Summon and, if multiplayer is open, Games.
  Lum()->labourUnionSoulcore->ShowSoulcore(!Lum()->HasGrace());  // its hours may have begun or ended since he came
  ShowSoulcoreButtons(Lum()->labourUnionSoulcore->showSoulcore);
}

void LabourUnionScreen::ShowSoulcoreButtons(bool isShown) {
  Show(control->GamesBtn, isShown && DataManager::Instance()->IsFunctionOpen(FunctionType::MultiPlay));
  Show(control->SummonBtn, isShown);
  Show(control->ResonateBtn, !isShown);
  Show(control->StepBackBtn, true);
}

// A talk is at the same level, and stays.
void LabourUnionScreen::HideSoulcorePanel() {
  for (auto& button : {control->SummonBtn, control->GamesBtn, control->ResonateBtn, control->StepBackBtn})
    Show(button, false);
  if (!control->LabourUnionRoleBtns->ActiveSelf()) SetLevel(None);
}

void LabourUnionScreen::LeaveSoulcore() {
  Click();
  // Has to come before ShowSoulcoreTriggerButton, which refuses at the level Panel: the level goes
  // from Panel to None and then to SoulcoreButton.
  HideSoulcorePanel();
  Lum()->CancelFocusSoulcore();
  ShowSoulcoreTriggerButton();  // he still stands there
}

void LabourUnionScreen::DoSummon() {
  LeaveSoulcore();
  // The draw's panel is not opened here, so the routine started next has to wait until it appears.
  CClientSendMessage::SendDrawCardInfoReq();
  TimerBehaviour::Instance()->StartRoutine(HideUICameraWhenSummon());
}

// The draw has pictures of its own in that layer. When it never opens, nothing has to be done.
Routine LabourUnionScreen::HideUICameraWhenSummon() {
  for (int32 looks = 0; !IsDrawing(); looks++) {
    // 300 looks at 0.1 s each make a wait of about 30 s. It also ends when the hall is gone.
    if (looks > 300 || !LabourUnionManager::Find()) co_return;
    AWAIT(Seconds(0.1f));
  }
  if (auto hall = LabourUnionManager::Find()) hall->OpenCloseUICamera(false);
  while (IsDrawing()) AWAIT(Seconds(0.1f));
  // The hall is looked up again after the wait, since the player may have left it during the draw.
  if (auto hall = LabourUnionManager::Find()) hall->OpenCloseUICamera(true);
}

void LabourUnionScreen::DoResonateBtn() {
  SoundManager::PlayUISound(UISoundID::SoulResonance);
  SoundManager::PlayUISound(UISoundID::SummonSoulcoreInGuild);
  // A delay of 0 shows the core at once. Core and buttons change before the claim is even sent,
  // and nothing here waits for the answer.
  Lum()->ShowSoulcoreTest(0);
  ShowSoulcoreButtons(true);
  CClientSendMessage::SendGuildGraceClaimReq();
}

void LabourUnionScreen::ShowGames() {
  // Gives back the camera and the level of the panel before the room screen opens.
  LeaveSoulcore();
  GameUIRoots::Open<RoomScreen>();
}

// ---- Wide displays

void LabourUnionScreen::SetComponentForPCVersion() {
  auto screen = control->fitFullScreenWidget;
  // Without the full-screen widget or the talk's object the layout stays as it is. The object gets
  // a Widget if it has none.
  if (screen && control->NPCTalkScreenObject)
    Tie(control->NPCTalkScreenObject->GetOrAdd<Widget>(), screen->object, {0, 0}, {1, 0}, {0, 0}, {0, 600});
}

SCREEN(LabourUnionScreen);
