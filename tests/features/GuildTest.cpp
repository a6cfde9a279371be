/*
 * Plays the life of a guild against a local server: founding, joining, leaving, enemies, rewards
 * and the altar. The player acts mostly by clicks on the guild's screens, while Other is a second
 * connection that sends bare requests as another member or founder. Since answers come later, the
 * tests wait with Play until the store or the page shows them before they go on. The two tests at
 * the end need no server and check calculations with fixed numbers.
 */
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_role.pb.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "features/challenges/camps/CampScreen.h"
#include "features/challenges/camps/CampScreenControl.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/PartyDailyRewardPushPop.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildAltarScreen.h"
#include "features/guild/GuildAltarScreenControl.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildHangUpScreen.h"
#include "features/guild/GuildHangUpScreenControl.h"
#include "features/guild/GuildRewards.h"
#include "features/guild/GuildScreen.h"
#include "features/guild/GuildScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "localserver/rules/Days.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/send/Activities.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "tests/features/Growth.h"
#include "tests/localserver/Client.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;

namespace {

// Asks the store at each use instead of keeping a handle, so that the tests see the current record
// after a new login too.
Shared<GuildData> Own() { return Store()->GuildNetInfo(); }

class GuildTest : public Growth {
 protected:
  // Joins camp 1 and waits until the store knows it, so that the tests can open the guild screen
  // directly. The assertion is fatal: without a camp the rest would fail for reasons that are hard
  // to read.
  void SetUp() override {
    Growth::SetUp();
    CClientSendMessage::SendRoleSwitchCampReq(1, false);  // guilds are of a camp
    ASSERT_TRUE(Play([] { return Store()->MyCamp() == 1; }));
  }
  // Opens the guild screen and gives its control, or null if the screen doesn't come. Fatal
  // assertions need a function that returns void, so this one only records the failure, and
  // callers check the result before they use it.
  Handle<GuildScreenControl> Open() {
    Store()->SetSignStrValue(SignValueConst::FirstOpenGuildScreen, "true");  // no help over it
    GameUIRoots::Open<GuildScreen>();
    EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GuildScreen>()); }));
    auto screen = GameUIRoots::Get<GuildScreen>();
    return screen ? screen->control : nullptr;
  }
  // Finds a guild in the list by its exact name, or gives null, which lets Play wait for it. The
  // tests look it up again at each use, because a list that is filled anew may hold other items.
  static Handle<GuildInfoItem> Listed(GuildListPanel& list, const std::string& name) {
    for (auto& item : list.gridItemList->object->GetAllBelow<GuildInfoItem>())
      if (item->guildInfo.guildName == name) return item;
    return nullptr;
  }
  // The same for a row of players. Rows without a name label are passed over, as there is nothing
  // to compare.
  static Handle<PlayerInfoItem> Row(Handle<Grid> grid, const std::string& name) {
    for (auto& row : grid->object->GetAllBelow<PlayerInfoItem>())
      if (row->lbName && row->lbName->Text() == name) return row;
    return nullptr;
  }
  // The dialog is used without waiting for it, so the click before must have opened it already.
  static void SayYes() {
    auto dialog = GameUIRoots::Get<PopDialogScreen>();
    EXPECT_TRUE(Click(dialog->control->btnYes));
  }
  // Somebody else on the same server.
  struct Other {
    // Enters, makes a role and logs in with it, in that order, as the login needs the new role's
    // id: 10002 would be sent as {"charid":"10002"}. The constructor returns after the login's
    // answer, so requests may follow at once.
    explicit Other(const LocalServer& server, const std::string& name = "Falk") : client(server.GetPorts().logic) {
      Enter(server, client, name);
      id = MakeRole(client, name);
      client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + id + "\"}");
      client.Wait(CT_Account, CC_RoleLoginRes);
    }
    // Guild requests travel as JSON. The change of camp further down is a protobuf message and
    // goes through the client directly.
    template <class Request>
    void Send(int32 code, const Request& request) {
      client.Send(CT_Guild, code, ToJson(request));
    }
    Client client;
    std::string id;
  };
};

// Follows one guild from its founding to a new login. Falk is taken in and dismissed on the way,
// so the page is checked with rows that come and go.
TEST_F(GuildTest, IsFoundedAndLedByClicks) {
  auto control = Open();
  ASSERT_TRUE(control);
  auto& list = *control->guildListPanel;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Listed(list, "Lanterns")); }));
  EXPECT_FALSE(list.btnNextPage->ActiveSelf());

  ASSERT_TRUE(Click(list.btnCreate));
  ASSERT_TRUE(Click(list.btnCreateSubmit));  // without a sign
  // No answer is awaited, which shows that the form has kept the request back.
  EXPECT_FALSE(UINetWaitting::HasResponse(CT_Guild, CC_GuildCreateRes));
  ASSERT_TRUE(Click(list.gridIconList->object->Child(1)));
  // The name carries markup on purpose: the guild keeps it as it was typed, and the page has to
  // show it harmlessly.
  list.inputGuildName->SetValue("[b]Wolf");
  // The field corrects what is typed: 61 is cut to the limit of 60, and "1x" loses its letter.
  list.inputLevelLimit->SetValue("61");
  EXPECT_EQ(list.inputLevelLimit->Value(), "60");
  list.inputLevelLimit->SetValue("1x");
  EXPECT_EQ(list.inputLevelLimit->Value(), "1");
  // Chooses that applications are looked at first, which the guild later shows as operationType 0.
  // Without it Falk would not wait in the list.
  ASSERT_TRUE(Click(list.tgCheckApply));
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(list.btnCreateSubmit));
  ASSERT_TRUE(Play([] { return Own()->BeInGuild(); }));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));  // a gift for the first guild
  GameUIRoots::Close<GetItemScreen>();
  EXPECT_TRUE(Own()->IsPresident());
  // Founding costs 5000 and the gift for the first guild brings 2000, so 20000 would become 17000.
  ASSERT_TRUE(Play([&] { return Count(1001) == gold - 5000 + 2000; }));

  auto& page = *control->guildInfoPanel;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Row(page.gridMemberList, "Edda")); }));
  // The opening bracket is replaced by its full-width form, so the label no longer takes it for
  // markup.
  EXPECT_EQ(page.lbGuildName->Text(), "［b]Wolf");  // no markup of players
  // A Chinese founder's.
  EXPECT_EQ(GuildInfoPanel::NoticeOf("欢迎加入！"), GetUIText("UIGuildScreen_DefaultNotice"));
  ASSERT_TRUE(Play([&] { return Own()->operationType == 0 && page.goApplyOption->ActiveInHierarchy(); }));
  // The guild starts with type 0, so going to 1 and back makes both clicks a real change. It ends
  // at 0, which the application below depends on.
  for (auto& [toggle, type] : {std::pair(page.tgAutoAgree, 1), std::pair(page.tgCheckApply, 0)}) {  // at once
    ASSERT_TRUE(Click(toggle));
    ASSERT_TRUE(Play([type = type] { return Own()->operationType == type; }));
  }
  ASSERT_TRUE(Click(page.btnAdd));

  // Somebody applies, is taken in and dismissed.
  Other falk(server);
  ReqGuildApply wish{1, 1, {{Own()->guildId, 1, 0}}};
  falk.Send(CC_GuildApplyReq, wish);
  ASSERT_TRUE(Click(page.btnApplyList));
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Row(page.gridApplyList, "Falk")); }));
  ASSERT_TRUE(Click(page.inputGuildNotice));
  Hands::Press(Keys::Return);  // he writes, and takes nobody in
  // Nothing must happen here, so the test waits a short while for the row to vanish and expects
  // that it doesn't.
  ASSERT_FALSE(Play([&] { return !Row(page.gridApplyList, "Falk"); }, 0.3));
  ASSERT_TRUE(Click(Row(page.gridApplyList, "Falk")->btnAgree));
  // The click on the button has also taken the focus from the text field.
  EXPECT_FALSE(page.inputGuildNotice->IsSelected());
  // Waits at Falk's end, so it is the server that has let him in and not just the page that says
  // so.
  falk.client.Wait(CT_Guild, CC_GuildApplySuccessTrap);
  ASSERT_TRUE(Click(page.btnMemberList));
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Row(page.gridMemberList, "Falk")); }));
  ASSERT_TRUE(Play([&] { return !Row(page.gridApplyList, "Falk"); }));
  const int32 last = frame::CommandWord(CT_Guild, CC_GuildApplyListRes);  // of what fills the page anew
  // Fillings of the page are counted by the last answer that belongs to them. A click before the
  // second one is through could hit a row that is about to be replaced; the short advance after it
  // lets the page use the answer.
  ASSERT_TRUE(Play([&] { return std::ranges::count(server.Sent(), last) == 2; }));
  World::AdvanceFor(0.1f);
  ASSERT_TRUE(Click(Row(page.gridMemberList, "Falk")->btnSelect));
  CClientSendMessage::SendGuildInfoReq();  // he stays chosen
  // The third filling builds the list anew while Falk is selected. The dismissal acts on the
  // selection, so it would miss him if the refill had cleared it.
  ASSERT_TRUE(Play([&] { return std::ranges::count(server.Sent(), last) == 3; }));
  ASSERT_TRUE(Click(page.btnDismiss));
  falk.client.Wait(CT_Guild, CC_GuildMemberDismissTrap);
  ASSERT_TRUE(Play([&] { return !Row(page.gridMemberList, "Falk"); }));

  page.inputGuildNotice->SetValue("Howl with us");
  ASSERT_TRUE(Click(page.btnNoticeEdit));
  SayYes();
  ASSERT_TRUE(Play([] { return Own()->guildNotice == "Howl with us"; }));
  GameUIRoots::Close<GuildScreen>();  // says who may join from now on
  ASSERT_TRUE(Play([] { return Own()->joinLevel == 2; }));

  // After the new login the client knows of no guild until it asks. The name, notice and level
  // that follow therefore come from the server and not from what the page had kept.
  OwnedAfterLogin();
  EXPECT_FALSE(Own()->BeInGuild());
  CClientSendMessage::SendGuildInfoReq();
  ASSERT_TRUE(Play([] { return Own()->BeInGuild(); }));
  EXPECT_EQ(Own()->guildName, "[b]Wolf");
  EXPECT_EQ(Own()->guildNotice, "Howl with us");
  EXPECT_EQ(Own()->joinLevel, 2);
}

using WithoutCamp = Growth;
// Runs on Growth itself, without the camp that GuildTest joins in its SetUp, so the way to the
// guild has to lead through the choice of a camp.
TEST_F(WithoutCamp, ChoosesOneOnTheWayToTheNewGuild) {
  GameUIRoots::Open<GuildGuideScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GuildGuideScreen>()); }));
  ASSERT_TRUE(Click(GameUIRoots::Get<GuildGuideScreen>()->control->btnSingle));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<CampScreen>()); }));
  auto& camps = *GameUIRoots::Get<CampScreen>()->control->campSwitchControl;
  // The button is highlighted once a camp is selected; the checks before and after the click hold
  // it to that.
  EXPECT_FALSE(IsMain(*camps.btnSwitch));
  ASSERT_TRUE(Click(camps.campItems[1]->btnSelect));
  EXPECT_TRUE(IsMain(*camps.btnSwitch));
  ASSERT_TRUE(Click(camps.btnSwitch));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GuildScreen>()); }));
  EXPECT_FALSE(GameUIRoots::Get<CampScreen>());
  // The form for a new guild opens with a delay: it is hidden when the screen appears and visible
  // after 5 seconds.
  const auto form = GameUIRoots::Get<GuildScreen>()->control->guildListPanel->goCreatePanel;
  EXPECT_FALSE(form->ActiveInHierarchy()) << "it covers which camp he has joined";
  World::AdvanceFor(5);
  EXPECT_TRUE(form->ActiveInHierarchy());
}

TEST_F(GuildTest, OfRobotsIsJoinedAndLeftByClicks) {
  auto control = Open();
  ASSERT_TRUE(control);
  auto& list = *control->guildListPanel;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Listed(list, "Ravens")); }));
  // Lower case and without its last letter, so the search has to find parts of names and ignore
  // case.
  list.inputField->SetValue("raven");
  ASSERT_TRUE(Click(list.btnSearch));
  ASSERT_TRUE(Play([&] { return list.gridItemList->object->ChildCount() == 1; }));
  EXPECT_FALSE(list.btnApplyAll->ActiveSelf()) << "it means guilds that aren't shown now";
  ASSERT_TRUE(Click(list.btnCancelSearch));
  // Gives the list a moment to leave the search before the button for all guilds is looked at.
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(list.btnApplyAll->ActiveSelf());
  ASSERT_TRUE(Click(Listed(list, "Ravens")->btnSelect));
  EXPECT_EQ(list.lbGuildName->Text(), "Ravens");
  ASSERT_TRUE(Click(list.btnApply));
  // The application is accepted without anybody's help, so waiting for the guild's name is enough.
  ASSERT_TRUE(Play([] { return Own()->guildName == "Ravens"; }));
  auto& page = *control->guildInfoPanel;
  EXPECT_EQ(page.lbGuildName->Text(), "Ravens");  // at once
  // The gift is closed if it comes. Its absence is no failure here, but left open it would cover
  // the page.
  if (Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); })) GameUIRoots::Close<GetItemScreen>();
  EXPECT_EQ(Own()->GuildMemberInfoList.size(), 7u);
  ASSERT_TRUE(Play([&] { return page.gridMemberList->object->ChildCount() == 7; }));
  // A plain member may neither edit the notice nor decide how applications are handled, so both
  // controls are hidden.
  EXPECT_FALSE(page.btnNoticeEdit->ActiveSelf());
  EXPECT_FALSE(page.goApplyOption->ActiveSelf());

  // The wheel shows the last member; Esc leaves the page and not the guild.
  const Vector3 row = EventCamera::Main()->WorldToScreenPoint(page.gridMemberList->object->Child(3)->Position());
  // The mouse is put on the fourth row, and one frame passes so that the hovered object is found
  // there. The scroll view above it then gets the wheel, as it would from a player.
  Input::SetMousePosition({row.x, row.y});
  World::Advance(0.02f);
  auto view = EventCamera::HoveredObject()->GetAbove<ScrollView>();
  ASSERT_TRUE(view);
  view->Scroll(-0.1f);
  // Row 6 is the last of seven. An empty obstacle means that its button can be reached, so the
  // wheel has moved the list far enough.
  EXPECT_TRUE(Hands::Obstacle(page.gridMemberList->object->Child(6)->Get<PlayerInfoItem>()->btnSelect).empty());
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(GameUIRoots::Get<GuildScreen>());

  // The old control belonged to the screen that Esc has closed, so it is fetched again before the
  // guild is left.
  control = Open();
  ASSERT_TRUE(control);
  ASSERT_TRUE(Click(control->guildInfoPanel->btnGuildCancel));
  SayYes();
  ASSERT_TRUE(Play([] { return !Own()->BeInGuild(); }));
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Listed(*control->guildListPanel, "Ravens")); }));
  EXPECT_TRUE(control->guildListPanel->object->ActiveInHierarchy());
}

// Drops the two messages that tell of joining and leaving, so the client can learn of either only
// through the login that follows.
TEST_F(GuildTest, ShowsWhoCameOrWentWhileHisLineWasBroken) {
  server.Disturb(CT_Guild, CC_GuildApplySuccessTrap, {.copies = 0});
  server.Disturb(CT_Guild, CC_GuildExitRes, {.copies = 0});
  auto control = Open();
  ASSERT_TRUE(control);
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Listed(*control->guildListPanel, "Ravens")); }));
  ASSERT_TRUE(Click(Listed(*control->guildListPanel, "Ravens")->btnSelect));
  ASSERT_TRUE(Click(control->guildListPanel->btnApply));
  CClientSendMessage::SendRoleLoginReq("10001");  // as a lost link does
  // Seven rows mean that the member page has been filled after the login, although the message of
  // success never came.
  EXPECT_TRUE(Play([&] { return control->guildInfoPanel->gridMemberList->object->ChildCount() == 7; }));
  EXPECT_FALSE(control->guildListPanel->object->ActiveSelf());
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); })) << "for the first guild";
  GameUIRoots::Close<GetItemScreen>();

  // The same in the other direction: the guild is left, the answer is lost, and the login must
  // bring the list of guilds back.
  CClientSendMessage::SendGuildExitReq(Store()->roleId, Own()->guildId);
  CClientSendMessage::SendRoleLoginReq("10001");
  EXPECT_TRUE(Play([&] { return control->guildListPanel->object->ActiveInHierarchy(); }));
  EXPECT_FALSE(control->guildInfoPanel->object->ActiveSelf());
}

// Falk founds a guild that checks its applications, so the player's wish stays open until he
// refuses it.
TEST_F(GuildTest, ThatHasRefusedCanBeAskedAgainAtOnce) {
  Other falk(server);
  RoleSwitchCampReq camp;
  camp.set_camp_id(1);
  falk.client.Send(CT_Role, CC_RoleSwitchCampReq, camp);
  falk.Send(CC_GuildCreateReq, ReqGuildCreate{"Tide", 101, "Come", 1, 0});
  falk.client.Wait(CT_Guild, CC_GuildCreateRes);
  auto control = Open();
  ASSERT_TRUE(control);
  auto& list = *control->guildListPanel;
  list.inputField->SetValue("tide");
  ASSERT_TRUE(Click(list.btnSearch));
  ASSERT_TRUE(Click(list.btnApply));
  // The button is hidden while the application is open; waiting for that makes sure that the
  // refusal has something to refuse.
  ASSERT_TRUE(Play([&] { return !list.btnApply->ActiveSelf(); }));
  // The 0 refuses the application. The button must then return without a new search, and the mark
  // on the list's item must go.
  falk.Send(CC_GuildApplyHandleReq, ReqGuildApplyHandle{0, std::to_string(Store()->roleId)});
  EXPECT_TRUE(Play([&] { return list.btnApply->ActiveSelf(); }));
  EXPECT_FALSE(Listed(list, "Tide")->goApplyTip->ActiveSelf());
}

// Follows the enemy of Wolf through four changes. A guild ends here when its founder leaves, as he
// is its sole member, and the guilds that remain are matched again.
TEST_F(GuildTest, HasEnemiesAsLongAsThereAreAny) {
  Other falk(server), gisa(server, "Gisa"), berta(server, "Berta");
  // Founds a guild in the given camp. The sign's id follows from the camp: 1 gives 101 and 2 gives
  // 201. Waiting for the answer keeps the foundings in order, and that order decides who is
  // matched with whom.
  auto found = [](Other& founder, const char* name, int32 side) {
    RoleSwitchCampReq camp;
    camp.set_camp_id(side);
    founder.client.Send(CT_Role, CC_RoleSwitchCampReq, camp);
    founder.Send(CC_GuildCreateReq, ReqGuildCreate{name, side * 100 + 1, "Come", 1, 1});
    founder.client.Wait(CT_Guild, CC_GuildCreateRes);
  };
  auto hasEnemy = [](const char* name) { return Play([=] { return Own()->enemyGuildName == name; }); };
  found(falk, "Fog", 1);
  found(gisa, "Tide", 2);
  CClientSendMessage::SendGuildCreateReq("Wolf", 101, "Howl", 1, 1);
  // Tide is already taken as Fog's enemy, so Wolf gets the robots' guild Ravens. When Fog ends,
  // Tide is free and becomes Wolf's enemy.
  ASSERT_TRUE(hasEnemy("Ravens"));
  falk.Send(CC_GuildExitReq, ReqGuildExit());
  EXPECT_TRUE(hasEnemy("Tide")) << "whose enemies are no more";
  gisa.Send(CC_GuildExitReq, ReqGuildExit());
  EXPECT_TRUE(hasEnemy("Ravens")) << "or nobody could be plundered any more";
  found(berta, "Reef", 2);
  // Ravens fills the gap while there is nobody else; a new guild of the other camp takes its place
  // again.
  EXPECT_TRUE(hasEnemy("Reef"));
}

// Whatever the server answers, nothing is left waiting and the page can be used.
TEST_F(GuildTest, TroublesLeaveNoWait) {
  auto control = Open();
  ASSERT_TRUE(control);
  auto& list = *control->guildListPanel;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(Listed(list, "Ravens")); }));
  // The bodies are an empty object, an error code, a list that is null and text that isn't JSON.
  // None of them may leave the search's wait standing.
  for (const char* body : {"{}", R"({"result":801})", R"({"GuildList":null})", "nonsense"}) {
    SCOPED_TRACE(body);
    server.Disturb(CT_Guild, CC_GuildSearchRes, {.delay = 0.2, .body = body});
    list.inputField->SetValue("x");
    ASSERT_TRUE(Click(list.btnSearch));
    EXPECT_TRUE(Play([] { return !UINetWaitting::HasResponse(CT_Guild, CC_GuildSearchRes); }));
    World::AdvanceFor(0.2f);
    // Clears the messages that a bad answer has brought up, as they would lie over the search
    // button in the next round.
    GameUIRoots::ResetPopDiaglog();
  }
  // An undisturbed search at the end shows that the page still works after all four.
  list.inputField->SetValue("lantern");
  ASSERT_TRUE(Click(list.btnSearch));
  ASSERT_TRUE(Play([&] { return list.gridItemList->object->ChildCount() == 1; }));
}

TEST_F(GuildTest, InvitesNoNewcomerToItsDailyGift) {
  // The gift is running if its start and end differ. Equal times mean that there is none, and
  // missing data counts the same.
  auto lasts = [] {
    auto gift = Store()->guildGraceInfo;
    return gift && gift->time_start() != gift->time_end();
  };
  ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->guildGraceInfo); }));
  EXPECT_FALSE(lasts());
  auto& city = *GameUI::Show<MainCityScreen>()->control;  // but he may ask the calendar
  // Puts the first of the city's notices into the page by hand, because the city doesn't offer it
  // to a newcomer.
  auto gift = AddChild(city.trPushPopParent, city.mainCityPushPops.at(0)).As<PartyDailyRewardPushPop>();
  EXPECT_NE(gift->lbTitleDes->Text().find("08:00-23:00"), std::string::npos);
  EXPECT_TRUE(CustomInputManager::Instance()->Hears(InputEventId::Submit));  // the city's keys stay
  // A fatal failure inside Pass ends just Pass, so the macro is needed to end this test as well.
  for (int32 level : {1011, 1012, 1013}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  // The times are asked for again, since those that the store holds are from before the levels
  // were passed.
  CClientSendMessage::SendGuildGraceInfoReq();
  EXPECT_TRUE(Play(lasts));
  gift->onClickGo();  // he has none yet
  SayYes();
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GuildScreen>()); }));
}

TEST_F(GuildTest, RewardsAreClaimedAndTheAltarIsTaken) {
  GuildSimpleInfo lanterns;
  lanterns.guildId = 1;
  CClientSendMessage::SendGuildApplyReq({lanterns}, 1);
  ASSERT_TRUE(Play([] { return Own()->BeInGuild(); }));
  EXPECT_EQ(Own()->enemyGuildName, "Ravens");

  // The screen reads from this static member whose rewards it shows, so it is set before opening.
  GuildHangUpScreen::openType = GuildHangUpType::Self;
  GameUIRoots::Open<GuildHangUpScreen>();
  ASSERT_TRUE(Play([] {
    auto screen = GameUIRoots::Get<GuildHangUpScreen>();
    return screen && screen->control->altarSelfPanel->gridMemberInfoList->object->ChildCount() == 6;
  }));
  auto& rewards = *GameUIRoots::Get<GuildHangUpScreen>()->control->altarSelfPanel;
  World::AdvanceFor(0.1f);
  // The claim below must bring exactly 2000. The button appears once the answer is in, so the gold
  // is compared without a further wait.
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(rewards.btnReady));
  ASSERT_TRUE(Play([&] { return rewards.btnAccept->ActiveSelf(); }));
  EXPECT_EQ(Count(1001), gold + 2000);
  auto first = rewards.gridMemberInfoList->object->Child(0)->Get<PlayerInfoItem>();  // away for six hours
  ASSERT_TRUE(Click(first->btnGetReward));
  // A claimed row moves to the end: the first of six goes from index 0 to 5.
  ASSERT_TRUE(Play([&] { return first->object->SiblingIndex() == 5; }));
  // Another member claims hers for her.
  Other falk(server);
  falk.Send(CC_GuildApplyReq, ReqGuildApply{1, 1, {{1, 1, 0}}});
  falk.client.Wait(CT_Guild, CC_GuildApplySuccessTrap);
  auto& since = rewards.myInfo->guildHUMemberInfo->GoddessRes->CreateTime;
  // Makes two hours pass, 7200 seconds, without waiting: the client's time of the last claim goes
  // back and the server's clock goes forward. Falk's help then has something to collect.
  since -= 7200;
  local::clockAhead += 7200;
  falk.Send(CC_GuildHURewardGetHelpReq, ReqGuildHURewardGetHelp{Store()->roleId});
  // The old value is copied and the current one read by reference, so the wait ends when the
  // server's new time replaces the one set back.
  EXPECT_TRUE(Play([&, shown = since] { return since > shown; }));
  // The clock's lead is shared beyond this test, so it is taken back as soon as the claim is
  // through.
  local::clockAhead -= 7200;
  ASSERT_TRUE(Click(GameUIRoots::Get<GuildHangUpScreen>()->control->btnClose));

  GameUIRoots::Open<GuildAltarScreen>();
  ASSERT_TRUE(Play([] {
    auto screen = GameUIRoots::Get<GuildAltarScreen>();
    return screen && screen->control->btnStartOccupy->ActiveInHierarchy();
  }));
  auto& altar = *GameUIRoots::Get<GuildAltarScreen>()->control;
  ASSERT_TRUE(Click(altar.btnStartOccupy));
  ASSERT_TRUE(Play([&] { return altar.goContendingPanel->ActiveInHierarchy(); }));
  EXPECT_TRUE(Row(altar.gridMyGuildMemberList, "Edda"));
  EXPECT_FALSE(altar.btnStartOccupy->ActiveSelf());
  EXPECT_FALSE(UINetWaitting::KeepsInputAway());
  // The bar has to grow as time passes, without another click or request from the test.
  const float before = altar.spProgress->fillAmount;
  World::AdvanceFor(3);
  EXPECT_GT(altar.spProgress->fillAmount, before);
  EXPECT_EQ(altar.gridLogList->object->ChildCount(), 2);  // she has begun it, and strengthened her guild

  // What has changed there while her line was broken is asked for.
  Show(altar.goContendingPanel, false);
  // The panel was hidden by hand, so it can return only if the new day's message makes the screen
  // ask and fill itself again.
  MessageDispatcher<DayMsg>::SendMessage(DayMsg::NewDay, 0);
  EXPECT_TRUE(Play([&] { return altar.goContendingPanel->ActiveInHierarchy(); }));
}

// ---- Rules without a server

TEST(GuildRewards, TimesAtTheAltar) {
  // The altar counts from 10:00 to 20:00, and a period is cut to these hours: 08:00 to 23:00 gives
  // 10, 08:00 to 11:00 gives 1. Periods that merely touch an edge give 0. An empty end means that
  // the altar is still held, so from 19:00 it counts 1 hour up to 20:00, but an open period begun
  // on the day before counts nothing.
  const DateTime from(2026, 12, 1, 10), until(2026, 12, 1, 20);
  const struct {
    const char *begin, *end;
    int64 hours;
  } periods[] = {
      {"2026-12-01 12:00:00", "2026-12-01 13:00:00", 1},
      {"2026-12-01 08:00:00", "2026-12-01 23:00:00", 10},
      {"2026-12-01 08:00:00", "2026-12-01 11:00:00", 1},
      {"2026-12-01 18:00:00", "2026-12-01 22:00:00", 2},
      {"2026-12-01 08:00:00", "2026-12-01 10:00:00", 0},
      {"2026-12-01 20:00:00", "2026-12-01 21:00:00", 0},
      {"2026-12-01 19:00:00", "", 1},
      {"2026-11-30 19:00:00", "", 0},
  };
  for (auto& period : periods)
    EXPECT_EQ(GuildRewards::Held(from, until, {{period.begin, period.end}}), period.hours * 3600);
}

TEST(AltarState, WhereTheBarGoes) {
  // Fills in the three values that these rules use; the remaining fields keep their defaults.
  auto state = [](float own, float enemy, float speed) {
    AltarStateInfo info;
    info.SelfGuildProgress = own;
    info.EnemyGuildProgress = enemy;
    info.SelfGuildSpeed = speed;
    return info;
  };
  // 30 fits a bar with its middle at 50 that moves by half the lead: 50 + (0 - 40) / 2.
  EXPECT_EQ(state(0, 40, -4).GetProgressValue(), 30);
  // The enemy has 60 left to 100 and gains 4 a second, as the negative speed is his, so 15 seconds
  // remain. The next line is the mirror image for the own guild.
  EXPECT_EQ(state(0, 40, -4).GetRemainSecond(), 15);
  EXPECT_EQ(state(40, 0, 4).GetRemainSecond(), 15);
  // Without speed there is no end to foresee, and INT32_MIN says so. A side that has already
  // reached 100 comes first, though: it gives 0 even at speed 0.
  EXPECT_EQ(state(10, 10, 0).GetRemainSecond(), INT32_MIN);
  EXPECT_EQ(state(0, 100, 0).GetRemainSecond(), 0);
}

}  // namespace
