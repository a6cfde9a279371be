/*
 * Plays the wardrobe: getting clothes, trying them on, wearing them and sorting the list, always
 * with a look at what hangs on the figure. PlayAs has to come first, as it provides the role, the
 * silk to pay with and the hero in the city; Open then shows the screen, and Choose and BuyAndWear
 * click through it. Worn reads what the store says is worn, CountAt what a figure shows, and the
 * two differ while something is only being tried on. The Fashions tests at the end use no screen:
 * they write small tables and check the rules for weapons, styles and model paths.
 */
#include "account/AccountSystem.h"
#include "account/ServerInfo.h"
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/Tables.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_fashion_type.pb.h"
#include "data/data_job_change.pb.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Hands.h"
#include "features/city/MainCityScreen.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/FashionPreviewScreen.h"
#include "features/skills/fashion/FashionScreen.h"
#include "features/skills/fashion/FashionScreenControl.h"
#include "features/skills/fashion/FashionTryOnInfo.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/avatar/OffHand.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/send/Fashions.h"
#include "net/send/Items.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "tests/features/Sweep.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

using namespace Proto::Com;

namespace {

// All but Silk are ids of fashions. The item that brings a fashion has its id plus 30000, so 35201
// is won for Helm. Silk is itself an item, the one that clothes are paid with.
enum : int32 { Robe = 5001, Mane = 5101, Helm = 5201, Crown = 5301, Pauldrons = 5601, Coralblade = 5501, Silk = 3201 };

// In the wardrobe of a role of the local server.
class Wardrobe : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    // The list belongs to a singleton and is filled by hand, since no test here goes through the
    // choice of a server. TearDown empties it again, so that it doesn't reach the next test.
    auto server = MakeShared<ServerInfo>();
    server->id = 1;
    AccountSystem::Instance()->ServerList = {server};
  }
  void TearDown() override {
    AccountSystem::Instance()->ServerList.clear();
    // The global would otherwise keep the hero of this test beyond the world it was made in.
    AppGlobal::m_MainPlayer = nullptr;
    Growth::TearDown();
  }

  void PlayAs(int32 job) {
    // The role of the set-up is taken to have job 1003 already, so one is created only for the
    // others. The wait that follows proves it in both cases.
    if (job != 1003)
      CClientSendMessage::GameLogicProcessLayer()->SendNetMessage(Proto::CS::CT_Account, Proto::CS::CC_RoleCreatReq,
                                                                  NewRole{"Falk", job});
    // The job alone isn't enough: gold in the bag shows that the role's items have arrived too.
    ASSERT_TRUE(Play([&] { return Store()->RoleJobId() == job && Count(1001) > 0; }));
    CClientSendMessage::SendItemGetItem(Silk, 20);
    ASSERT_TRUE(Play([&] { return Count(Silk) > 0; }));
    auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
    AppGlobal::m_MainPlayer = hero;
    // The hero is dressed from the same store that the wardrobe changes, so later changes can be
    // compared between the city and the screen.
    hero->CreateActualModel(job, 0, Store()->FashionInfo()->GetMyLoadFashionInfo());
    ASSERT_TRUE(Play([&] { return hero->bInitOK; }));
  }
  void Open() {
    screen = GameUI::Show<FashionScreen>();
    // The screen is usable only when its figure stands there and the clothes have finished
    // loading; before that, slots would be counted on a half-dressed figure.
    ASSERT_TRUE(Play([&] { return screen->GoModel() && !UINetWaitting::GetTagExist("FashionLoadWait"); }));
  }
  // Returns an AssertionResult and not a bool, so that the test which calls it reports why the
  // choice failed.
  testing::AssertionResult Choose(int32 fashion) {
    World::Advance(0.5f);  // no hand is quicker
    // Only fashions in view have a cell. One that is filtered out or scrolled away gives none,
    // which is reported as a failure of its own.
    auto cell = screen->GetFashionInfoItem(fashion);
    if (!cell) return testing::AssertionFailure() << fashion << " isn't in view";
    if (auto clicked = Click(cell->btnSelect); !clicked) return clicked;
    Play([] { return !UINetWaitting::GetTagExist("FashionLoadWait"); });
    return testing::AssertionSuccess();
  }
  // The buttons act on the chosen fashion, hence the choice comes first. The fashion must not be
  // owned yet, and the role needs enough to pay for it.
  void BuyAndWear(int32 fashion) {
    auto& c = *screen->control;
    ASSERT_TRUE(Choose(fashion));
    ASSERT_TRUE(Click(c.btnBuy));
    Handle<GetItemScreen> news;
    ASSERT_TRUE(Play([&] { return static_cast<bool>(news = GameUIRoots::Get<GetItemScreen>()); }));
    ASSERT_TRUE(Click(news->control->btnClose));
    // The window with the news has to be gone before anything behind it can be clicked.
    ASSERT_TRUE(Play([&] { return !GameUIRoots::Get<GetItemScreen>(); }));
    EXPECT_FALSE(screen->GetFashionInfoItem(fashion)->goRedPoint->ActiveSelf()) << "he has looked at it";
    ASSERT_TRUE(Click(c.btnPutOn));
    // The button for taking off appears only once the fashion is worn, so it serves as the sign
    // that putting on has worked.
    ASSERT_TRUE(Play([&] { return c.btnPutOff->ActiveInHierarchy(); }));
  }
  // Lists the robe first, then what belongs to the body, then weapons, each id followed by a
  // blank. A robe with pauldrons and a blade therefore reads "5001 5601 5501 ", and nothing worn
  // gives an empty string.
  static std::string Worn() {
    std::string ids;
    auto worn = Store()->FashionInfo()->GetMyLoadFashionInfo();
    if (worn->clothFashion) ids += std::to_string(worn->clothFashion->fashion_id()) + " ";
    for (auto* rows : {&worn->commonFashionDic, &worn->weaponFashionDic})
      for (auto& [place, row] : *rows) ids += std::to_string(row->fashion_id()) + " ";
    return ids;
  }
  // What hangs at a place of a figure.
  static size_t CountAt(Handle<SceneObject> figure, const char* place) {
    auto slot = figure->FindBelow(place);
    size_t seen = 0;
    // Hidden children aren't counted, as a model that is switched off can stay in its slot. The
    // slot itself must exist on the figure.
    for (auto* child : slot->Children()) seen += child->ActiveSelf();
    return seen;
  }
  Handle<FashionScreen> screen;
};

TEST_F(Wardrobe, ClothesThatAreWonHangThereToo) {
  PlayAs(1003);
  // The item 35201 turns into the fashion 5201 in the list, without a visit to the shop or the
  // screen.
  CClientSendMessage::SendItemGetItem(30000 + Helm, 1);
  auto& list = Store()->FashionInfo()->FashionInfoList();
  ASSERT_TRUE(Play([&] { return list.size() == 1; }));
  EXPECT_EQ(list[0]->DataId(), Helm);

  const int32 silk = Count(Silk);
  CClientSendMessage::SendItemGetItem(30000 + Helm, 1);  // a second one leaves silk
  EXPECT_TRUE(Play([&] { return Count(Silk) > silk; }));
  // The second piece doesn't stay as an item either: it is changed into silk completely.
  EXPECT_EQ(list.size(), 1u);
  EXPECT_EQ(Count(30000 + Helm), 0);

  // A fashion that isn't listed at all until it is owned, unlike Mane, which can be seen and
  // chosen beforehand.
  constexpr int32 kSecret = 5002;
  Open();  // the page takes up what comes
  ASSERT_TRUE(Choose(Mane));
  CClientSendMessage::SendItemGetItem(30000 + Mane, 1);
  // Mane was chosen before it was won, so the open page has to change its buttons without another
  // click.
  EXPECT_TRUE(Play([&] { return screen->control->btnPutOn->ActiveInHierarchy(); }));
  EXPECT_FALSE(screen->GetFashionInfoItem(kSecret));
  CClientSendMessage::SendItemGetItem(30000 + kSecret, 1);
  EXPECT_TRUE(Play([&] { return static_cast<bool>(screen->GetFashionInfoItem(kSecret)); }));
}

class WardrobeOfJob : public Wardrobe, public testing::WithParamInterface<int32> {};
INSTANTIATE_TEST_SUITE_P(Jobs, WardrobeOfJob, testing::Values(1003, 1006, 1009));

// Goes the whole way for each hero: the figure in the screen, the hero in the city, and the role
// after a new login must all wear the same three pieces.
TEST_P(WardrobeOfJob, ClothesAreBoughtAndWornHereInTheCityAndAfterTheNextLogin) {
  PlayAs(GetParam());
  // An ASSERT that fails in PlayAs leaves only that function, so the test has to stop here by
  // itself.
  if (HasFatalFailure()) return;
  const std::string ownWeapon = "Weapon" + std::to_string(GetParam());
  auto weaponOf = [](Handle<SceneObject> figure) {
    return figure->Get<FashionControl>()->defaultWeapon->Child(0)->name;
  };
  Open();
  EXPECT_EQ(weaponOf(screen->GoModel()), ownWeapon);
  // Asks for a second piece in the other hand. Only job 1009 has one, and it must be there both
  // before and after the weapon is changed.
  const auto holdsTwo = [&] {
    auto pair = screen->GoModel()->GetBelow<OffHand>();
    return pair && pair->at == "offhand" && pair->second->ActiveSelf();  // Maren has a sheath
  };
  EXPECT_EQ(holdsTwo(), GetParam() == 1009);
  const int64 silk = Count(Silk);
  BuyAndWear(Robe);
  EXPECT_TRUE(Click(screen->control->btnPutOff));  // a double click takes nothing off
  // The robe costs six silk, and the surplus click on the button must neither cost anything nor
  // take it off.
  EXPECT_EQ(Count(Silk), silk - 6);
  EXPECT_EQ(screen->curModel->fashionData->fashion_id(), Robe);
  EXPECT_EQ(weaponOf(screen->GoModel()), ownWeapon);  // the robe is cut for each hero
  BuyAndWear(Pauldrons);
  BuyAndWear(Coralblade);
  EXPECT_EQ(Worn(), "5001 5601 5501 ");

  auto hero = AppGlobal::m_MainPlayer;
  // One pauldron on each shoulder and a weapon that has a "tip" below it, which tells the bought
  // blade from the hero's own.
  auto isDressed = [](Handle<SceneObject> figure) {
    return CountAt(figure, "slots_epaulet_L") == 1 && CountAt(figure, "slots_epaulet_R") == 1 &&
           figure->FindBelow("weapon_hand_right")->Child(0)->FindBelow("tip");
  };
  EXPECT_TRUE(isDressed(screen->GoModel()));
  EXPECT_EQ(holdsTwo(), GetParam() == 1009);
  // The hero in the city is dressed later than the figure in the screen, and its model may be
  // missing for a moment, so that is asked first.
  ASSERT_TRUE(Play([&] { return hero->m_EntityGoTemp && isDressed(hero->m_EntityGoTemp); }));
  EXPECT_EQ(hero->m_EntityGoTemp->Get<FashionControl>()->clothFashion->fashionData->fashion_id(), Robe);
  // The hero's own weapon is only hidden, ready to be shown again when the other is taken off.
  EXPECT_FALSE(hero->m_EntityGoTemp->Get<FashionControl>()->defaultWeapon->ActiveSelf());

  AppGlobal::m_MainPlayer = nullptr;
  // The id is copied before the data are cleaned, as the login needs it and the store no longer
  // holds it then.
  const std::string id = std::to_string(Store()->roleId);
  AppGlobal::CleanData();
  CClientSendMessage::SendRoleLoginReq(id);
  EXPECT_TRUE(Play([] { return Worn() == "5001 5601 5501 "; })) << Worn();
}

TEST_F(Wardrobe, WhatIsTriedOnAloneIsNotWorn) {
  PlayAs(1003);
  Open();
  BuyAndWear(Mane);
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_hair"), 1u);

  // Helmets and hair exclude each other.
  ASSERT_TRUE(Choose(Helm));
  // Choosing alone changes nothing yet: the figure keeps its hair until the dialog is answered.
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_helmet"), 0u);
  ASSERT_TRUE(GameUIRoots::Get<PopDialogScreen>());
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnYes));
  Play([] { return !UINetWaitting::GetTagExist("FashionLoadWait"); });
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_helmet"), 1u);
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_hair"), 0u);
  // The hero's own hair is a renderer of its own and must vanish under the helmet as well, not
  // only the bought one.
  EXPECT_FALSE(screen->GoModel()->Get<FashionControl>()->renderHair->Enabled());
  // The helmet is on the figure, but the store still has the hair: trying on doesn't reach what is
  // worn.
  EXPECT_EQ(Worn(), "5101 ");

  ASSERT_TRUE(Choose(Robe));  // another figure takes over what is tried on
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_helmet"), 1u);
  ASSERT_TRUE(Click(screen->control->btnReset));
  // The reset goes back to the figure with what is really worn, so the helmet goes, the bought
  // hair returns and nothing is chosen any more.
  EXPECT_TRUE(screen->curModel->isDefault);
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_helmet"), 0u);
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_hair"), 1u);
  EXPECT_FALSE(screen->selectFashion);

  ASSERT_TRUE(Choose(Mane));
  ASSERT_TRUE(Click(screen->control->btnPutOff));
  EXPECT_TRUE(Play([] { return Worn().empty(); }));
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_hair"), 0u);
  EXPECT_TRUE(screen->GoModel()->Get<FashionControl>()->renderHair->Enabled());  // his own

  ASSERT_TRUE(Choose(Mane));
  ASSERT_TRUE(Choose(Helm));
  // The hair is only being tried on this time, and still the dialog asks. No keeps the helmet off
  // the figure but leaves it chosen, which is why the purchase below is for the helmet.
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnNo));
  ASSERT_TRUE(Click(screen->control->btnBuy));  // what one has bought is tried on
  EXPECT_TRUE(Play([&] { return CountAt(screen->GoModel(), "slots_helmet") == 1; }));
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_hair"), 0u);
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  GameUIRoots::Close<GetItemScreen>();

  ASSERT_TRUE(Choose(Mane));
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnNo));
  // Here too the refusal in the dialog only concerned trying on. Wearing the hair afterwards
  // replaces the helmet without a further question.
  ASSERT_TRUE(Click(screen->control->btnPutOn));  // and so is what he wears
  EXPECT_TRUE(Play([&] { return CountAt(screen->GoModel(), "slots_hair") == 1; }));
}

TEST_F(Wardrobe, KeysOpenNothingBesideTheHeroAlone) {
  PlayAs(1003);
  // The city's screen is opened beneath the wardrobe, because the keys that must stay silent
  // belong to the city.
  GameUI::Show<MainCityScreen>();
  Open();
  Hands::Click(screen->control->btnPreview);
  EXPECT_FALSE(CustomInputManager::Instance()->Hears(InputEventId::UIMail));
  // Escape ends the view of the hero alone and no more: the wardrobe is still there, with the
  // button that leads into that view.
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(screen->control->btnPreview->ActiveInHierarchy());
}

TEST_F(Wardrobe, WingsHelpAsLongAsTheyAreWorn) {
  enum : int32 { Wings = 5401, CheaperRolls = 81021 };
  PlayAs(1003);
  CClientSendMessage::SendItemGetItem(30000 + Wings, 1);
  auto wardrobe = Store()->FashionInfo();
  ASSERT_TRUE(Play([&] { return wardrobe->FashionInfoList().size() == 1; }));
  auto help = [] {
    // Looks through the role's effects afresh at each call, so the same question serves for
    // waiting until the effect has come and until it has gone.
    return std::ranges::any_of(Store()->RoleEntryList, [](auto& affix) { return affix->entry_id() == CheaperRolls; });
  };
  wardrobe->PutOnFashion(wardrobe->FashionInfoList()[0]);
  EXPECT_TRUE(Play(help));
  wardrobe->PutOffFashion(wardrobe->FashionInfoList()[0]);
  EXPECT_TRUE(Play([&] { return !help(); }));
}

TEST_F(Wardrobe, ACrownSitsOnTheHelmet) {
  PlayAs(1003);
  Open();
  BuyAndWear(Crown);
  // The crown is put on first on purpose: it has to move from the head onto a helmet that comes
  // later.
  BuyAndWear(Helm);
  auto isCrowned = [](Handle<SceneObject> figure) {
    // While the hero in the city is being rebuilt there may be no figure. That counts as not
    // crowned, so the wait goes on and nothing is dereferenced.
    auto helmet = figure ? figure->FindBelow("slots_helmet") : nullptr;
    return helmet && helmet->FindBelow("FlowerCrown(Clone)");
  };
  EXPECT_TRUE(isCrowned(screen->GoModel()));
  EXPECT_TRUE(Play([&] { return isCrowned(AppGlobal::m_MainPlayer->m_EntityGoTemp); }));
}

TEST_F(Wardrobe, EachStyleHoldsItsOwnWeapon) {
  enum : int32 { Fang = 5503, Hook = 5504, Scrap = 2002 };  // one for each style
  PlayAs(1003);
  CClientSendMessage::SendItemGetItem(Scrap, 20);
  CClientSendMessage::SendFashionBuyReq(Hook);
  auto& list = Store()->FashionInfo()->FashionInfoList();
  ASSERT_TRUE(Play([&] { return list.size() == 1; }));
  Store()->FashionInfo()->PutOnFashion(list[0]);
  // Set before the page opens, as it is read then: it brings Fang to the front of the list, where
  // it has a cell that can be clicked.
  Store()->FashionCheckID = Fang;
  Open();
  BuyAndWear(Fang);
  // Turns to a style and waits until the weapon shown has the given id. An id of 0 stands for the
  // hero's own weapon.
  auto holds = [&](size_t style, int32 weapon) {
    return Click(screen->control->btnJobPreviewList[style]) &&
           Play([&] { return screen->showWeapon && screen->showWeapon->fashionData->fashion_id() == weapon; });
  };
  EXPECT_TRUE(holds(1, Hook));
  ASSERT_TRUE(Click(screen->control->btnReset));
  EXPECT_TRUE(holds(1, Hook)) << "though the hero fights in the other style";
  EXPECT_TRUE(holds(0, Fang));
  ASSERT_TRUE(Choose(Fang));
  ASSERT_TRUE(Click(screen->control->btnPutOff));
  // Worn covers only the style the hero fights in. It is empty here although Hook is still worn in
  // the other, as the next check shows.
  ASSERT_TRUE(Play([] { return Worn().empty(); }));
  EXPECT_TRUE(holds(1, Hook));
  EXPECT_TRUE(holds(0, 0));  // the hero's own
}

TEST_F(Wardrobe, ListsByKindQualityAndOwner) {
  PlayAs(1003);
  Open();
  auto& c = *screen->control;
  auto shown = [&] {
    std::string ids;
    for (auto& entry : screen->currentShowFashionList) ids += std::to_string(entry->DataId()) + " ";
    return ids;
  };
  const size_t all = screen->tempInfoList.size();
  // Without a filter, all that the page has gathered is shown.
  EXPECT_EQ(screen->currentShowFashionList.size(), all);
  BuyAndWear(Mane);

  ASSERT_TRUE(Click(screen->fashionTypeButtonItemList[2]->btnSelect));
  EXPECT_EQ(shown(), "5101 5102 ");
  // Another kind of clothes drops the choice, so no button can act on something that is no longer
  // listed.
  EXPECT_FALSE(screen->selectFashion);
  ASSERT_TRUE(Click(c.btnIsHave));
  // Of the two only 5101 was bought. The second click on the same button lifts the filter again,
  // before the one for quality is tried.
  EXPECT_EQ(shown(), "5101 ");
  ASSERT_TRUE(Click(c.btnIsHave));
  ASSERT_TRUE(Click(c.btnOpenQualitySelect));
  ASSERT_TRUE(Click(c.btnQualityList[1]));
  EXPECT_EQ(shown(), "5102 ");
  ASSERT_TRUE(Click(c.btnOpenQualitySelect));  // the choice has closed its list
  // The first entry of the list stands for all qualities, so nothing is left out in the next part.
  ASSERT_TRUE(Click(c.btnQualityList[0]));

  // The chosen one stays chosen while its cell shows others.
  ASSERT_TRUE(Click(screen->fashionTypeButtonItemList[0]->btnSelect));
  ASSERT_TRUE(Choose(screen->currentShowFashionList[0]->DataId()));
  auto chosen = screen->selectFashion;
  // Scrolling to the end hands the cells on to other fashions. The choice must therefore hang on
  // the entry and not on its cell, or it would jump to whatever the cell shows now.
  c.scFashionList->SetDragAmount(0, 1);
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(screen->GetFashionInfoItem(screen->currentShowFashionList.back()->DataId()));
  EXPECT_EQ(screen->selectFashion, chosen);

  // Worn first, then by what the role has of the price; one that was asked for before all.
  GameUIRoots::Close<FashionScreen>();
  World::AdvanceFor(0.2f);
  // The figure stands outside the screen's own objects, so it is checked separately that it goes
  // when the screen closes.
  EXPECT_FALSE(CommonUtil::Find("FashionRoleModel"));
  Store()->FashionCheckID = Helm;
  Open();
  // Helm was asked for and stands before Mane, which is worn, and Robe follows as one the role has
  // enough silk for.
  EXPECT_TRUE(shown().starts_with("5201 5101 5001 ")) << shown();
  EXPECT_EQ(screen->selectFashion->DataId(), Helm);
  // The request is used up by one opening, so the next one sorts as usual.
  EXPECT_EQ(Store()->FashionCheckID, 0);
}

TEST_F(Wardrobe, AnothersIsOnlyToLookAt) {
  PlayAs(1003);
  auto worn = MakeShared<LoadFashionInfo>(DataManager::Instance()->GetFashionDataById(Pauldrons));
  auto other = GameUIRoots::Open<FashionScreen>().As<FashionScreen>();
  // The screen is told whose clothes it shows before Open waits for the figure. These are put
  // together by hand and aren't in the role's store.
  other->SetRoleFashionInfo(FashionShowType::Monster, 1006, 0, worn);
  Open();
  auto& c = *screen->control;
  EXPECT_EQ(CountAt(screen->GoModel(), "slots_epaulet_L"), 1u);
  ASSERT_TRUE(Choose(Pauldrons));
  // Choosing still works and shows the name, but all that would buy, change or filter has to stay
  // hidden.
  for (auto& button : {c.btnBuy, c.btnPutOn, c.btnPutOff, c.btnGuide, c.btnReset, c.btnOpenQualitySelect})
    EXPECT_FALSE(button->ActiveInHierarchy()) << button->name;
  EXPECT_TRUE(c.lbSelectFashionName->object->ActiveInHierarchy());
}

TEST_F(Wardrobe, AFashionForSaleIsShownOnTheRole) {
  PlayAs(1003);
  FashionPreviewScreen::ShowPreviewFashion(DataManager::Instance()->GetFashionDataById(Robe));
  EXPECT_TRUE(Play([] {
    // The figure in the preview isn't below the screen but a root of its own, so it is found by
    // its name. It counts only once it wears the robe.
    auto robe = CommonUtil::FindHiddenRoot("Maren(Clone)");
    return GameUIRoots::Get<FashionPreviewScreen>() && robe && robe->Get<FashionControl>()->clothFashion;
  }));
}

TEST_F(Wardrobe, TroublesLeaveNoWait) {
  PlayAs(1003);
  // A coat made up by hand is sent, so the request doesn't depend on what the role owns when the
  // answer goes wrong.
  auto wear = [] {
    auto coat = MakeShared<FashionNetInfo>();
    coat->set_id(77);
    CClientSendMessage::SendFashionUpdateReq({coat});
  };
  Sweep(
      server, [this] { Open(); }, [] { GameUIRoots::Close<FashionScreen>(); },
      {{Proto::CS::CT_Item, Proto::CS::CC_FashionInfoGetRes, CClientSendMessage::SendFashionInfoGetReq},
       {Proto::CS::CT_Shop, Proto::CS::CC_FashionBuyRes, [] { CClientSendMessage::SendFashionBuyReq(Mane); }},
       {Proto::CS::CT_Equip, Proto::CS::CC_FashionUpateRes, wear}});
}

// ---- Rules

class Fashions : public TablesTest {
 protected:
  // Reads from the tables of the current test, so the rows have to be written with Put before.
  Ptr<Data::FashionInfo> Row(int32 id) { return data->GetFashionDataById(id); }
};

TEST_F(Fashions, WeaponsOfFigureInTablesFillItsStates) {
  Put<Data::FashionInfo>(
      "fashion_info",
      {"fashion_id: 1 fashion_type: 5 state_limit: '0'", "fashion_id: 2 fashion_type: 5 state_limit: '0'",
       "fashion_id: 3 fashion_type: 5 state_limit: '1'", "fashion_id: 4 fashion_type: 5 state_limit: '2'"});
  struct {
    std::vector<int32> ids;
    int32 first, second;
  } cases[] = {{{1, 2}, 1, 2}, {{1, 3}, 3, 0}, {{3, 1}, 3, 1}, {{4, 1}, 1, 4}};
  for (auto& [ids, first, second] : cases) {
    std::vector<Ptr<Data::FashionInfo>> rows;
    for (int32 id : ids) rows.push_back(Row(id));
    auto worn = FashionInfoManager::GetMonsterLoadFashionInfo(rows, 0, 0)->weaponFashionDic;
    // A 0 in the table of cases means that the state must stay empty.
    EXPECT_EQ(worn.Or(1), first ? Row(first) : nullptr) << ids[0] << ids[1];
    EXPECT_EQ(worn.Or(2), second ? Row(second) : nullptr) << ids[0] << ids[1];
  }
}

TEST_F(Fashions, OthersWearWhatTheirOwnStyleDoes) {
  Put<Data::FashionInfo>("fashion_info", {"fashion_id: 1 fashion_type: 1"});
  // The same job has two styles with different resources, 1006 and 1007. The coat is marked as
  // worn by 1007, so only style 1 may show it.
  Put<Data::JobChange>("job_change", {"id: 1006 role_resource: 1006", "id: 1006 job: 1 role_resource: 1007"});
  Proto::CS::OtherRoleInfoRes other;
  auto& fashion = *other.add_fashion_infos()->mutable_value();
  fashion.set_data_id(1);
  auto& wearer = *fashion.add_wearinfo();
  wearer.set_job_id(1007);
  wearer.add_status_list(1);
  auto count = [&](int32 style) {
    auto worn = FashionInfoManager::GetLoadFashionInfo(other, 1006, style);
    // The robe is kept apart from the other clothes, so it is added as 0 or 1.
    return worn->commonFashionDic.size() + static_cast<bool>(worn->clothFashion);
  };
  EXPECT_EQ(count(0), 0u);
  EXPECT_EQ(count(1), 1u);
}

TEST_F(Fashions, EachPlaceHasItsModel) {
  Put<Data::FashionInfo>("fashion_info", {"fashion_id: 1 fashion_type: 5 fashion_path: 'a.prefab;b.prefab'"});
  Put<Data::JobChange>("job_change", {"id: 1006 role_resource: 1006", "id: 1006 job: 1 role_resource: 1007"});
  const LoadFashionInfo worn(Row(1));
  // The place decides between the two paths: Shortgunb takes the second, and Shortgund the first
  // with "_caster" put before its ending. Where the fashion has nothing to give, as for state 2 or
  // for "hand" here, the path handed in last comes back unchanged.
  EXPECT_EQ(worn.GetRoleWeaponPrefabPath(1006, 1, "Shortgunb", "usual"), "b.prefab");
  EXPECT_EQ(worn.GetRoleWeaponPrefabPath(1006, 2, "Shortgunb", "usual"), "usual");
  EXPECT_EQ(worn.GetRoleWeaponPrefabPath(1006, 1, "hand", "usual"), "usual");
  EXPECT_EQ(worn.GetRoleWeaponPrefabPath(1007, 1, "Shortgund", "usual"), "a_caster.prefab");
}

}  // namespace
