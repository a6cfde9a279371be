/*
 * Works the settings screen as a player does, with clicks, drags and closing, and checks what
 * reaches the settings, the key list, the role and the server. The fixture opens and closes the
 * screen and finds its rows and keys; several tests open it twice to see what was kept. Objects
 * taken from a screen belong to it, so they are fetched again after reopening. Other tests have a
 * second client or a disturbed reply act from the server's side while the screen is open.
 */
#include "account/login/AnnouncementPanel.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "com/com_role.pb.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_room.pb.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/ui/Layout.h"
#include "features/friends/chat/ConverseItem.h"
#include "features/settings/CustomerServerPanel.h"
#include "features/settings/GameSystemSetting.h"
#include "features/settings/KeyBoardBtn.h"
#include "features/settings/SettingScreenV2Control.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "fx/EffectManager.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/Friends.h"
#include "net/send/CustomerService.h"
#include "player/input/CustomInputManager.h"
#include "tests/features/Sweep.h"
#include "tests/localserver/Client.h"
#include "tests/net/Answer.h"
#include "ui/bars/NameEffect.h"
#include "ui/widgets/AnnouncementPage.h"

using namespace Proto::CS;

namespace {

using Settings = GameSystemSetting;

class SettingsScreenTest : public Growth {
 protected:
  static Ptr<Settings> Current() { return AppGlobal::GameSetting(); }
  static SettingScreenV2Control& Open() { return *GameUI::Show<SystemSettingV2Screen>()->control; }
  static void Close() {
    if (auto screen = GameUIRoots::Get<SystemSettingV2Screen>()) screen->OnClose();
    // One frame passes so that the closing takes effect before a test opens the screen again.
    World::Advance(0.02f);
  }
  // Rows are found by their order in the grid, so moving a row changes what the tests click: place
  // 0 sets the frame rate, 4 the bloom and 7 the full screen.
  static Handle<SystemSettingV2GraphicChoiceItem> Row(SettingScreenV2Control& c, size_t place) {
    return c.gameSetting->itemGrid->object->Child(place)->Get<SystemSettingV2GraphicChoiceItem>();
  }
  static Slider& Music(SettingScreenV2Control& c) {
    return *c.gameSetting->object->GetBelow<SystemSettingV2SoundSetting>(true)->BGM.slider;
  }
  static SystemSettingV2ButtonSetting& ShowKeys(SettingScreenV2Control& c) {
    auto& menu = *c.leftMenu;
    // The page of keys is the last one in use. It is counted by actualPageCount and not by the
    // length of the list.
    EXPECT_TRUE(Click(menu.menuPageList.at(static_cast<size_t>(menu.actualPageCount) - 1)->pageButton));
    EXPECT_TRUE(c.buttonSetting->object->ActiveInHierarchy());
    return *c.buttonSetting;
  }
  static Vector2 Pixels(Handle<SystemSettingV2BtnItem> key) {
    const Vector3 at = EventCamera::Main()->WorldToScreenPoint(key->object->Position());
    return {at.x, at.y};
  }
  // Moves, presses, moves and lets go, with time passing after each step so that the interface
  // sees them one by one. Without the frame before the press, the press could land on whatever lay
  // under the pointer earlier. The last argument shifts the drop by pixels from the key's centre.
  static void Drag(Handle<SystemSettingV2BtnItem> from, Handle<SystemSettingV2BtnItem> to, Vector2 beside = {}) {
    Input::SetMousePosition(Pixels(from));
    World::Advance(0.02f);
    Input::SetMouseButton(0, true);
    World::AdvanceFor(0.1f);
    Input::SetMousePosition(Pixels(to) + beside);
    World::Advance(0.02f);
    Input::SetMouseButton(0, false);
    World::AdvanceFor(0.1f);
  }
};

TEST_F(SettingsScreenTest, QualityAndSoundCountAtOnceAndAreKept) {
  auto& c = Open();
  ASSERT_TRUE(Click(c.gameSetting->recommandSelectList.at(3)));
  EXPECT_EQ(Quality::level, 8);
  // The highest choice brings up a dialog, which would lie over the next button if it stayed open.
  GameUIRoots::CloseCurrentDialog();  // more than is advised
  ASSERT_TRUE(Click(c.gameSetting->recommandSelectList.at(0)));
  EXPECT_EQ(Quality::level, 6);
  EXPECT_EQ(Current()->TargetFrame, 60);
  // Changing a single row means the picture no longer follows a preset, so the mark moves to the
  // custom choice.
  ASSERT_TRUE(Click(Row(c, 0)->btns.at(0)));
  EXPECT_EQ(Current()->TargetFrame, 30);
  EXPECT_TRUE(c.gameSetting->customerTickSelected->ActiveSelf());
  ASSERT_TRUE(Click(Row(c, 4)->btns.at(2)));
  Display::fullScreen = !Display::fullScreen;  // by its key
  World::Advance(0.02f);
  EXPECT_EQ(Row(c, 7)->GetCurSelect(), static_cast<int32>(Display::fullScreen));
  // Volumes are kept in whole hundredths: 0.456 is rounded to 0.46, and the stored setting further
  // down reads 46.
  Music(c).SetValue(0.456f);
  EXPECT_FLOAT_EQ(SoundManager::BGMVolumeSetting(), 0.46f);
  Close();

  auto& again = Open();
  EXPECT_TRUE(again.gameSetting->customerTickSelected->ActiveSelf());
  EXPECT_EQ(Row(again, 0)->GetCurSelect(), 0);
  EXPECT_FLOAT_EQ(Music(again).Value(), 0.46f);
  // A fresh object takes its values from what was stored, as the next start would. The frame rate
  // reads 1 although button 0 was chosen, so the stored number isn't the button's place.
  const GameSystemSetting nextStart;
  EXPECT_EQ(nextStart.GetSetting(Settings::GraphicQuality), 6);
  EXPECT_EQ(nextStart.GetSetting(Settings::FrameRate), 1);
  EXPECT_EQ(nextStart.GetSetting(Settings::BloomQuality), 2);
  EXPECT_EQ(nextStart.GetSetting(Settings::VolumeBGM), 46);
}

TEST_F(SettingsScreenTest, AFunctionGoesToTheKeyThatItIsDraggedTo) {
  auto& page = ShowKeys(Open());
  for (auto& key : page.keyBtnArray) {
    // The array has gaps and keys without a code, which can't be pointed at. For the others the
    // pointer must find the key itself at its centre, or the drags below would miss it.
    if (!key || !key->keyCode) continue;
    EXPECT_TRUE(Play([&] { return EventCamera::Pick(Pixels(key)) == key->object; }, 1)) << key->keyCode;
  }
  ASSERT_TRUE(Click(page.btnFightingToggle));
  auto find = [&](auto isMeant) {
    auto key = std::ranges::find_if(page.keyBtnArray, [&](auto& key) { return key && isMeant(*key); });
    return key == page.keyBtnArray.end() ? nullptr : *key;
  };
  // Three kinds of key are needed: one whose function may be moved, one whose function may not,
  // and one with a code but no function. They are sought by these traits, so the test doesn't
  // depend on the default layout.
  auto used = find([](auto& key) { return key.customInputItem && key.canSelect; });
  auto fixed = find([](auto& key) { return key.customInputItem && !key.canSelect; });
  auto free = find([](auto& key) { return !key.customInputItem && key.keyCode; });
  ASSERT_TRUE(used && fixed && free);
  const int32 function = used->customInputItem->Id;
  // Asks the game's list and not the screen, so it still works after the screen was closed. It
  // gives 0 when the function isn't listed.
  auto keyOf = [&] {
    for (auto& item : CustomInputManager::GetCustomInputList())
      if (item->Id == function) return item->CKey;
    return 0;
  };

  // A fixed function can neither be dragged away nor be pushed out by another. Both are tried
  // before the one drag that is allowed.
  Drag(fixed, free);
  EXPECT_FALSE(free->customInputItem);
  const int32 before = keyOf();
  Drag(used, fixed);
  EXPECT_EQ(keyOf(), before);
  Drag(used, free);
  EXPECT_FALSE(used->customInputItem);
  EXPECT_EQ(keyOf(), free->keyCode);
  EXPECT_FALSE(page.btnPressCopy->ActiveSelf());
  // Copied as numbers because the keys go with the screen that is closed next.
  const int32 chosen = free->keyCode, usual = used->keyCode;
  Close();

  auto& again = ShowKeys(Open());
  EXPECT_EQ(keyOf(), chosen);
  ASSERT_TRUE(Click(again.btnReset));
  EXPECT_EQ(keyOf(), usual);

  // The mouse's buttons are keys, too.
  ASSERT_TRUE(Click(again.btnFightingToggle));
  EXPECT_TRUE(again.btnFightingToggle->Get<Toggle>()->Value());
  auto mouse = std::ranges::find(again.handleArray, Keys::MouseLeft, [](auto& key) { return key->keyCode; });
  ASSERT_TRUE(mouse != again.handleArray.end() && (*mouse)->customInputItem);
  // Holds the function and not the key, so its code can be followed wherever it is dragged.
  auto attack = (*mouse)->customInputItem;
  auto letter = again.keyBtnArray.at(static_cast<size_t>(KeyBoardBtn::Btn_JP_G));
  Drag(*mouse, letter);
  EXPECT_EQ(attack->CKey, 'g');
  Drag(letter, *std::ranges::find(again.handleArray, 341, [](auto& key) { return key->keyCode; }));
  EXPECT_EQ(attack->CKey, 'g');  // no key for a gamepad, and none for the mouse beside it

  // What counts in the city and in fights leaves both keys something to do in both.
  auto key = [&](int32 code) {
    return *std::ranges::find_if(again.keyBtnArray, [=](auto& key) { return key && key->keyCode == code; });
  };
  ASSERT_TRUE(Click(again.btnMaincityToggle));
  // Moving ShowMouse onto q affects the fights as well. There q must show it too, and Parry must
  // stand on LeftAlt, so the two have changed places and neither key is left idle.
  Drag(key(Keys::LeftAlt), key('q'));
  EXPECT_EQ(key('q')->act, InputEventId::ShowMouse);
  Drag(key('q'), key('1'));  // a skill of fights, which nothing moves
  EXPECT_EQ(key('q')->act, InputEventId::ShowMouse);
  ASSERT_TRUE(Click(again.btnFightingToggle));
  EXPECT_EQ(key('q')->act, InputEventId::ShowMouse);
  EXPECT_EQ(key(Keys::LeftAlt)->act, InputEventId::Parry);
  // The drop lands 120 pixels left of the centre, so the whole width of the space bar has to
  // accept it.
  Drag(key(Keys::LeftAlt), key(Keys::Space), {-120, 0});  // at its end
  EXPECT_EQ(key(Keys::Space)->act, InputEventId::Parry);
}

TEST_F(SettingsScreenTest, KeysSpeakTheLanguageThatWasChosenSince) {
  auto& c = Open();
  auto& page = ShowKeys(c);
  // The language changes while the page of keys is hidden. Showing it again must write the labels
  // anew, since those made earlier hold the old words.
  ASSERT_TRUE(Click(c.leftMenu->menuPageList.at(0)->pageButton));
  SwitchWordsLanguage(LanguageType::zh_CN);
  ShowKeys(c);
  auto forward = std::ranges::find(page.keyBtnArray, InputEventId::Up,
                                   [](auto& key) { return key ? key->act : InputEventId::None; });
  EXPECT_EQ((*forward)->IbFunction->Text(), GetUIText("uiInputSetDesc_MoveForward"));
}

TEST_F(SettingsScreenTest, WhoPassesByIsCalledInTheLanguageThatWasChosenSince) {
  // The name is on show before the language changes, so the label that exists must be translated
  // and not just the ones made later.
  EffectManager::Instance()->CreateNameEff(SceneObject::Create("somebody"), "Aldis", Color::white, {},
                                           NameEffType::NameType_Npc);
  ASSERT_TRUE(Play([] { return GameUIRoots::Instance->fixedLayout0->GetBelow<NameEffect>(); }, 2));
  SwitchWordsLanguage(LanguageType::zh_CN);
  EXPECT_EQ(GameUIRoots::Instance->fixedLayout0->GetBelow<NameEffect>()->object->GetBelow<Label>(true)->Text(),
            "奥尔迪斯");
}

TEST_F(SettingsScreenTest, WhoWantsToBeLeftAloneIsNotAsked) {
  auto& c = Open();
  const size_t rows = c.gameSetting->itemGrid->object->ChildCount();
  Client falk(server.GetPorts().logic);
  Enter(server, falk, "ben");
  // MakeRole is evaluated before this call and uses the same client, which is why that client has
  // to have entered once already.
  Enter(server, falk, "ben", MakeRole(falk, "Falk"));
  const uint64 edda = Store()->roleId;
  // The last two rows are for invitations and friend requests. Choosing the first button in both
  // gives the value 3, which is awaited because it arrives in the role's record.
  for (size_t place : {rows - 2, rows - 1}) ASSERT_TRUE(Click(Row(c, place)->btns.at(0)));
  ASSERT_TRUE(Play([] { return Store()->RoleBaseInfo->system_setup() == 3; }));
  EXPECT_FALSE(c.gameSetting->customerTickSelected->ActiveSelf());  // no matter of graphics

  RoomSingleInviteReq invitation;
  invitation.set_object_id(edda);
  falk.Send(CT_Room, CC_RoomSingleInviteReq, invitation);
  // No button is pressed in between, so the refusal must come without the player being asked.
  EXPECT_EQ(falk.Wait(CT_Room, CC_RoomSingleInviteRefuseRes).GetMsgData<RoomSingleInviteRefuseRes>()->invited_name(),
            "Edda");
  falk.Send(CT_Friend, CC_FriendApplyAllReq, ToJson(ReqFriendIds{std::to_string(edda)}));
  EXPECT_EQ(falk.Wait(CT_Friend, CC_FriendApplyAllRes).GetMsgDataJson<ResFriendApplyAll>()->result,
            EC_FriendHaveNoObjectsForApplying);
  Close();
  EXPECT_EQ(Row(Open(), rows - 1)->GetCurSelect(), 0);
  Close();
  // Logging in again shows that the choice is kept with the role and not just on the open screen.
  OwnedAfterLogin();
  EXPECT_EQ(Store()->RoleBaseInfo->system_setup(), 3u);
}

TEST_F(SettingsScreenTest, SupportShowsTheLatestAnswerAndEveryQuestion) {
  auto& c = Open();
  c.rightButtons->OpenSidePanel(3);
  auto& support = *c.rightButtons->centerPoint->GetBelow<CustomerServerPanel>();
  auto lines = [&] { return support.chatTable->object->GetAllBelow<ConverseItem>(); };
  for (size_t asked = 1; asked <= 5; asked++) {
    CClientSendMessage::SendFeedbackReq("Question " + std::to_string(asked));
    // Each question adds two lines, itself and its answer, so the fifth one brings the list to
    // ten. That is enough to see whether it scrolls along.
    ASSERT_TRUE(Play([&] { return lines().size() == 2 * asked; }));
  }
  const Rect view = support.chatScrollView->GetPanel()->View();
  // Measured relative to the scroll view so that it can be compared with the visible area. The
  // last line may reach one unit below the edge but not beyond the sides.
  const Bounds last = *Layout::BoundsOf(*lines().back()->object, *support.chatScrollView->object);
  EXPECT_TRUE(last.Min().y >= view.y - 1 && last.Min().x >= view.x && last.Max().x <= view.x + view.width);

  ASSERT_TRUE(Click(support.leftMenu->menuPageList.at(1)->pageButton));
  // Done twice because going back must leave the same question ready to be opened again.
  for (int32 time = 0; time < 2; time++) {
    ASSERT_TRUE(Click(support.FAQGrid->object->Child(0)));
    EXPECT_TRUE(support.answerPage->ActiveSelf());
    ASSERT_TRUE(Click(support.btnQuestionBack));
  }
}

// The line to the gateway, which nobody needs while he plays, has been lost, and breaks once more when he asks.
TEST_F(SettingsScreenTest, NewsCanBeRead) {
  AppGlobal::netSvrIP = "127.0.0.1";
  AppGlobal::netPort = server.GetPorts().gateway;
  ProxyUser::Instance()->SetAccountID("anna");
  ProxyUser::Instance()->SetAccountPassword("secret");
  auto& c = Open();
  // Set before the panel is opened, since opening it asks for the news and the first reply has to
  // be the one that breaks.
  server.Disturb(CT_Announcement, CC_GetAnnouncementInfoRes, {.cut = 0});
  c.rightButtons->OpenSidePanel(1);
  auto board = [&] { return c.rightButtons->centerPoint->GetBelow<AnnouncementPanel>(); };
  ASSERT_TRUE(Play([&] { return static_cast<bool>(board()); }));
  World::AdvanceFor(0.1f);
  ASSERT_TRUE(Click(board()->pageTable->object->Child(1)->Get<AnnouncementPage>()->pageButton));
  const std::string text = board()->contentLabel->Text();
  // The label may hold just the beginning of the text, so it is compared with as many bytes of the
  // content. An empty label would match too, which the next check rules out.
  EXPECT_EQ(text, Store()->AnnountcementList.at(1)->content().substr(0, text.size()));
  EXPECT_FALSE(text.empty());
  // The text has a panel of its own and must lie above the board's panel, or it would be hidden
  // behind it.
  EXPECT_GT(board()->contentScrollView->GetPanel()->depth, board()->Get<Panel>()->depth);
}

TEST_F(SettingsScreenTest, TroublesLeaveNoWait) {
  // Looked up at each call, because the screen is closed and opened again between the cases and an
  // earlier control would be gone.
  auto control = [] { return GameUIRoots::Get<SystemSettingV2Screen>()->control; };
  auto showRole = [=] {
    Show(control()->gameSetting, false);
    Show(control()->otherInfo, true);
  };
  auto openService = [=] { control()->rightButtons->OpenSidePanel(3); };
  // Takes how to open and close the screen, then pairs each reply that may go wrong with the
  // action that asks for it. Two cases need the service panel open before they send their own
  // question.
  Sweep(
      server, [] { Open(); }, [] { Close(); },
      {{CT_Role, CS_GetOtherRoleInfoRes, showRole},
       {CT_Guild, CC_GuildRoleInfoRes, showRole},
       {CT_Chat, CC_ChatGetFeedbackRes, openService},
       {CT_Chat, CC_ChatSendFeedbackRes,
        [=] {
          openService();
          CClientSendMessage::SendFeedbackReq("Hello?");
        }},
       {CT_CustomerServer, CC_FAQuestionRes, [=] {
          openService();
          CClientSendMessage::SendFAQuestionReq();
        }}});
}

}  // namespace
