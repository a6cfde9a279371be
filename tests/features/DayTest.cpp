// A new role's first day, with clicks. What it has brought is there at the next login, and comes only once.
#include "com/com_social.pb.h"
#include "cs/cs_activity.pb.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/activities/events/EventScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/MainCityScroll.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawCardPanelControl.h"
#include "features/draws/DrawResControl.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/draws/ExchangeDrawTicket.h"
#include "features/friends/MailScreen.h"
#include "features/friends/MailScreenControl.h"
#include "features/guide/GuideMgr.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/shop/RewardDisplayScreen.h"
#include "features/shop/RewardDisplayScreenControl.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/shop/pay/PayShopScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Mail.h"
#include "net/send/Passport.h"
#include "net/send/Quests.h"
#include "net/send/Shop.h"
#include "story/PlotDialogControl.h"
#include "story/PlotDialogScreen.h"
#include "story/SensibilityEventManager.h"
#include "tests/account/Road.h"
#include "tests/features/Belongings.h"

namespace {

// Helpers for a long walk through the screens. Most look their screen up anew on each call,
// because screens come and go during the test and a control kept from an earlier visit may be
// gone.
class Day : public Road {
 protected:
  // Valid only while the city's screen is open; it is dereferenced unchecked, unlike what
  // ControlOf returns.
  static MainCityPanelScreenControl& City() { return *GameUIRoots::Get<MainCityScreen>()->control; }
  static QuestTrackScreen& Tracker() { return *City().questPanel; }
  template <class Screen>
  static auto ControlOf() {
    auto screen = GameUIRoots::Get<Screen>();
    return screen ? screen->control : nullptr;
  }
  // A widget of a screen, once that is open.
  template <class Screen, class Find>
  static auto In(Find find) {
    // Returns a function rather than the widget, so that it can be asked again until the screen is
    // there. Until then it gives an empty value of the type that find returns; decltype never runs
    // find, so the missing control isn't touched.
    return [find] {
      auto control = ControlOf<Screen>();
      return control ? find(*control) : decltype(find(*control))();
    };
  }
  template <class Screen>
  static bool IsGone() {
    // Waits up to ten seconds for the screen to go instead of looking once.
    return Play([] { return !GameUIRoots::Get<Screen>(); }, 10);
  }
  static void TakeItems() {
    ASSERT_TRUE(Click(In<GetItemScreen>([](auto& c) { return c.btnClose; })));
    // Waiting for the end matters when two gifts follow each other, as with the month's card:
    // otherwise the next call could find this window still open.
    ASSERT_TRUE(IsGone<GetItemScreen>());
  }
  static void GoBack() {
    ASSERT_TRUE(Click([] { return TittleBar::instance->btnClose; }));
  }
  static void WinLevel(const char* level) {
    ASSERT_NO_FATAL_FAILURE(EnterLevel(level));
    // The inner wrappers pass a failure on, so callers must wrap WinLevel as well or they would
    // carry on without the city.
    ASSERT_NO_FATAL_FAILURE(WinAndReturn());
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<MainCityScreen>()); }, 30));
    Untaught();
  }
  static int64 Count(int32 item) { return Store()->GetRoleBagItemVoQtyByDataId(item); }
  static bool HasPicked() {
    auto gifts = Store()->GetMailInfoByMailType(Proto::Com::MT_Reward);
    // all_of is true for an empty list, so without the first test having no gifts at all would
    // count as having picked them.
    return !gifts.empty() && std::ranges::all_of(gifts, [](auto& mail) { return mail->is_picked(); });
  }
  // Soul cores, with everything skipped that can be.
  static void SeeCards() {
    auto areOver = [] { return ControlOf<DrawRewardsPanel>()->btnGroup->ActiveInHierarchy(); };
    // After the first ten cores the panel is still open with its buttons showing. Waiting until
    // they are hidden makes sure that the new draw has begun, or the second call would be over at
    // once.
    ASSERT_TRUE(Play([&] { return ControlOf<DrawRewardsPanel>() && !areOver(); }));
    auto goOn = [&] {
      auto& c = *ControlOf<DrawRewardsPanel>();
      // Runs on each poll and clicks whichever of the two has nothing in front of it, until the
      // final buttons appear.
      for (auto& button : {c.btnSkip, c.btnInteraction})
        if (Hands::Obstacle(button).empty()) Hands::Click(button);
      return areOver();
    };
    ASSERT_TRUE(Play(goOn, 30));
  }
};

// One continuous story whose parts build on each other: the level won leads to the quests, and
// everything claimed goes into the snapshot near the end. A step moved or dropped can leave a
// later one waiting for a button that never comes.
TEST_F(Day, BringsWhatStaysAndComesOnce) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  Untaught();

  // The server may have a picture for its wall
  Proto::CS::ResActivityScrollList banners;
  banners.add_scroll_list()->set_id(1);
  City().mainCityScroll->object->SetActive(true);
  City().mainCityScroll->InitPicList({}, banners);

  // The city's icons go and come back; the lower bar doesn't turn round on its way
  auto city = GameUIRoots::Get<MainCityScreen>();
  auto bar = City().grFuncIcons;
  // The resting place and width are noted before anything moves, as the bar must come back to
  // exactly these and not merely close to them.
  const float barY = bar->object->localPosition.y, cell = bar->cellWidth;
  ASSERT_TRUE(Click([] { return City().IconHide; }));
  ASSERT_TRUE(Play([&] { return bar->object->localPosition.y < barY - 100; }, 2));
  ASSERT_TRUE(Click([] { return City().IconHide; }));
  ASSERT_TRUE(Play([&] { return bar->object->localPosition.y == barY; }, 2));
  // Two calls with no time between them: the second comes while the bar is on its way and must not
  // reverse it, so it ends hidden. Only the third, once it rests, brings it back.
  city->OnClickFuncBtnsHandle();
  city->OnClickFuncBtnsHandle();
  ASSERT_TRUE(Play([&] { return !bar->object->ActiveSelf(); }, 2));
  city->OnClickFuncBtnsHandle();
  ASSERT_TRUE(Play([&] { return bar->object->ActiveSelf() && bar->cellWidth == cell; }, 2));

  // The login
  ASSERT_TRUE(Click([] { return City().btnTopRightEvent; }));
  // Gives nothing until the page exists and its rewards are filled in, as the list is empty at
  // first.
  ASSERT_TRUE(Click([]() -> Handle<SceneObject> {
    auto page = GameUIRoots::Instance->object->GetBelow<EventPageNewPlayerLogin>();
    return page && !page->rewardItemList.empty() ? page->rewardItemList[0]->btnIcon : nullptr;
  }));
  ASSERT_NO_FATAL_FAILURE(TakeItems());
  GameUIRoots::Get<EventScreen>()->OnClose();

  // The story's quests; then somebody in the harbour opens the next chapter
  ASSERT_NO_FATAL_FAILURE(WinLevel("Level1011"));
  using enum QuestCompleteType;
  // Reports 30 kills, 20 dodges and the leaving of level 1012 directly, so the chapter's quests
  // can be finished without playing for them.
  CClientSendMessage::SendQuestInfoUpdateReq(std::vector<QuestDeed>{// more of them, which take their time
                                                                    {MonsterKillByInstanceType, 30},
                                                                    {DodgeUse, 20},
                                                                    {InstanceLeaveById, 1, 1012, 1}});
  for (int32 id : {1001, 1002, 1003, 1004}) {
    // The next quest becomes the current one only when the claim before it has been answered, so
    // each id is awaited before its button is used.
    ASSERT_TRUE(Play([&] { return Tracker().CurChapterQuest()->QuestId() == id; }));
    ASSERT_TRUE(Click([] { return Tracker().chapter.claim->ActiveSelf() ? Tracker().chapter.button : nullptr; })) << id;
  }
  ASSERT_TRUE(Play([] { return Tracker().CurChapterQuest()->ChapterUnlockInfo.isAsked; }));
  // One click may not bring the hero all the way. Each of up to four tries sends him off and waits
  // ten seconds at most for the button over the head.
  for (int32 tries = 4; tries > 0 && !CanClick(City().lbNPCFuncHead); tries--) {  // the hero walks there
    ASSERT_TRUE(Click([] { return Tracker().chapter.button; }));
    Play([] { return CanClick(City().lbNPCFuncHead); }, 10);
  }
  // The loop also ends when its tries run out, so success is checked here.
  ASSERT_TRUE(CanClick(City().lbNPCFuncHead));
  ASSERT_TRUE(Play([] { return GameUIRoots::JoystickIsEnable(); }));  // the city has come
  Hands::Press('f');
  Play([] { return false; }, 2);  // something is said
  ASSERT_TRUE(Click(In<PlotDialogScreen>([](auto& c) { return c.BtnSkip; })));
  EXPECT_GT(SensibilityEventManager::Instance()->GetSensibility("102"), 0) << "skipping costs no friendship";
  ASSERT_NO_FATAL_FAILURE(TakeItems());
  EXPECT_EQ(Tracker().CurChapterQuest()->QuestId(), 2000);

  // The season: a level of it brings the hero on, too
  auto& hero = *Store()->RoleBaseInfo;
  // Copies of the values, while hero keeps referring to the store and shows later ones. Pairs
  // compare the level first, so a new level counts as growth even if its experience starts again
  // at a lower number.
  const std::pair grown{hero.level(), hero.exp()};
  ASSERT_TRUE(Click([] { return Tracker().passport.title; }));
  ASSERT_TRUE(Click(In<PassportScreen>([](auto& c) { return c.btnClaimAllQuestReward; })));
  ASSERT_NO_FATAL_FAILURE(TakeItems());
  // Can be kept as a reference because the season's page stays open until GoBack.
  auto& season = *ControlOf<PassportScreen>();
  ASSERT_TRUE(Click([&] { return season.levelUpTip->btnConfirm; }));
  EXPECT_GT((std::pair{hero.level(), hero.exp()}), grown);
  ASSERT_TRUE(Click([&] { return season.btnReward; }));
  ASSERT_TRUE(Click([&] { return season.btnGetAllRewards; }));
  ASSERT_TRUE(Click(In<RewardDisplayScreen>([](auto& c) { return c.btnPassportClose; })));
  ASSERT_NO_FATAL_FAILURE(GoBack());

  // The mail; its gifts are told in passing
  ASSERT_TRUE(Click([] { return City().mailBtn; }));
  ASSERT_TRUE(Play([] { return !Store()->LstMails.empty(); }));
  // Read after the mails have arrived but before they are claimed, so that the gain can only come
  // from what follows.
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(In<MailScreen>([](auto& c) { return c.btnClaimAll; })));
  EXPECT_TRUE(Play(HasPicked));
  EXPECT_GT(Count(1001), gold);
  ASSERT_NO_FATAL_FAILURE(GoBack());

  // Ten soul cores, and ten more, for which tickets are exchanged
  ASSERT_TRUE(Click([] { return City().btnDrawCard; }));
  // Noted before the first draw: two draws of ten must add exactly 20, whatever the role had
  // already.
  const int32 cores = Store()->CurrentSoulCoreBagNum();
  ASSERT_TRUE(Play([] { return Store()->SelectPool && ControlOf<DrawCardPanel>(); }));
  Play([] { return false; }, 0.5);
  ASSERT_TRUE(Click(In<DrawCardPanel>([](auto& c) { return c.btnTen; })));
  ASSERT_NO_FATAL_FAILURE(SeeCards());
  ASSERT_TRUE(Click(In<DrawRewardsPanel>([](auto& c) { return c.btnAgain; })));
  Play([] { return false; }, 0.5);
  // The second ten lead to an offer to exchange for tickets, and the draw goes on only once that
  // is accepted.
  ASSERT_TRUE(Click([] { return GameUIRoots::Instance->exchangeDrawTicket->btnYes; }));
  ASSERT_NO_FATAL_FAILURE(SeeCards());
  EXPECT_EQ(Store()->CurrentSoulCoreBagNum(), cores + 20);
  ASSERT_TRUE(Click(In<DrawRewardsPanel>([](auto& c) { return c.btnSure; })));
  ASSERT_TRUE(Click(In<DrawCardPanel>([](auto& c) { return c.btnReturn; })));

  // The month's card, and what it brings today
  auto card = [](auto button) {
    // Takes a pointer to a member, so the same lookup serves both buttons of the card at index 1.
    return In<PayShopScreen>([=](auto& c) { return (*c.monthlyCardPanel->cardItemList.at(1)).*button; });
  };
  ASSERT_TRUE(Click([] { return City().btnTopRightShop; }));
  ASSERT_TRUE(Click(In<PayShopScreen>([](auto& c) { return c.btnPageList.at(3); })));
  // Buying comes first, as the day's gift belongs to a card that has been bought. Each of the two
  // opens its own window of items.
  for (auto button : {&MonthCardInfoItem::btnBuy, &MonthCardInfoItem::btnClaim}) {
    ASSERT_TRUE(Click(card(button)));
    ASSERT_NO_FATAL_FAILURE(TakeItems());
  }
  // Kept as a number, because the page is gone by the time the requests at the end need it.
  const auto bought = static_cast<int32>(ControlOf<PayShopScreen>()->monthlyCardPanel->cardItemList.at(1)->cardType);
  ASSERT_TRUE(Click(In<PayShopScreen>([](auto& c) { return c.btnClose; })));

  // Everything has been claimed by now. The same text must come out after a fresh start and login,
  // which shows that the gains were kept by the server and not only by the client.
  const std::string owned = Belongings();
  StartGame();
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  ASSERT_NO_FATAL_FAILURE(EnterWithRole());
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<MainCityScreen>()); }, 30));
  Play([] { return false; }, 1);
  EXPECT_EQ(Belongings(), owned);
  // Repeats the claims without any buttons, so a refusal has to come from the server and not from
  // a page that hides what is used up. std::function lets lambdas and plain functions share one
  // list.
  for (auto& again : std::initializer_list<std::function<void()>>{
           [] { CClientSendMessage::SendActivityLoginNewPlayerRewardReq({1}); },
           [] { CClientSendMessage::SendQuestChapterRewardGetReq(1001); },
           CClientSendMessage::SendPassportAllQuestRewardGetReq, CClientSendMessage::SendPassportAllRewardsGetReq,
           [] {
             CClientSendMessage::SendGetMailRewardsReq({1, 2, 3});
           },
           [&] { CClientSendMessage::SendShopMonthlyCardBuyReq(bought); },
           [&] { CClientSendMessage::SendShopMonthDailyRewardGetReq(bought); }}) {
    again();
    Play([] { return false; }, 0.3);
    // Compared after each request, so a gain from one can't be hidden by a loss from another.
    EXPECT_EQ(Belongings(), owned);
  }
}

}  // namespace
