/*
 * Drives the real input manager through simulated keys, mouse buttons and axes, and checks which
 * pushed layer of actions answers. Handlers append words to the fixture's string, so one
 * comparison covers which of them ran, how often and in what order. Input is set first and the
 * world is then stepped a frame, because a key change has to be met by an update before it counts.
 * The later tests turn to the stored bindings, the pictures for keys and the focus that moves
 * between widgets. World, level and the singleton's listeners are shared state, which the fixture
 * sets up and clears around the tests.
 */
#include "account/AccountSystem.h"
#include "app/AppGlobal.h"
#include "db/db_game.pb.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/controls/Joystick.h"
#include "features/settings/KeyBoardBtn.h"
#include "player/input/ControlButtonItem.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "ui/Holds.h"
#include "ui/KeyPanels.h"

#include <gtest/gtest.h>

using enum InputEventId;

namespace {

class KeysTest : public testing::Test {
 protected:
  void SetUp() override {
    World::Reset();
    // Held from the start, so that tests of plain keys run with the cursor free. A test that needs
    // mouse blows or movement sets this to false and steps a frame before it looks at the result.
    held = true;
    AppGlobal::nLevelID = 10101;  // a fight
    input = CustomInputManager::Instance();
    World::Advance(0.02f);
  }
  void TearDown() override {
    // The listeners capture local variables of a test by reference, so they must be gone before
    // another test moves the hero.
    InputManager::OnMove.Clear();  // theirs are on the stack
    InputManager::OnMoveEnd.Clear();
  }
  // Press and release get a frame of their own. Set within one frame, the key would be up again
  // before an update could see it down.
  static void Tap(int32 key) {
    Input::SetKey(key, true);
    World::Advance(0.02f);
    Input::SetKey(key, false);
    World::Advance(0.02f);
  }
  // Gives all listed events the same text, so a test can tell which layer answered but not which
  // of its events. The handlers capture the fixture and are valid no longer than the running test.
  CustomInputManager::Actions Note(std::vector<InputEventId> events, const std::string& text) {
    CustomInputManager::Actions actions;
    for (auto event : events) actions[event] = [this, text] { heard += text; };
    return actions;
  }

  Held<HoldJoystick> held;
  Handle<CustomInputManager> input;
  std::string heard;
};

TEST_F(KeysTest, TheTopmostLayerAnswersAlone) {
  // Escape stands for BattleMenu as well as Menu, and Space for Dodge. With "menu" on top Escape
  // gives "m", while Space gives nothing, since a layer without the event doesn't pass it down.
  input->PushAction("fight", Note({BattleMenu, Dodge}, "f"));
  input->PushAction("menu", Note({Menu}, "m"));
  Tap(Keys::Escape);
  Tap(Keys::Space);
  EXPECT_EQ(heard, "m");
  // A layer without actions still silences those below it. Popping by name takes "menu" out from
  // under it, so Escape stays mute until "dialog" goes too. Then both keys reach "fight" and add
  // "ff".
  input->PushAction("dialog", {});
  input->PopActionStack("menu");  // from below another
  Tap(Keys::Escape);
  EXPECT_EQ(heard, "m");
  input->PopActionStack("dialog");
  Tap(Keys::Escape);
  Tap(Keys::Space);
  EXPECT_EQ(heard, "mff");
}

// One press opens the menu and doesn't close it again, though the key stands for both.
TEST_F(KeysTest, APressCountsForTheLayersThatItFinds) {
  auto actions = Note({BattleMenu}, "open ");
  // Replaces the handler from Note with one that pushes a layer while the press is being handed
  // out. If the new layer were asked about the same press, the result would be "open close ".
  actions[BattleMenu] = [&] {
    heard += "open ";
    input->PushAction("menu", Note({Menu}, "close "));
  };
  input->PushAction("fight", actions);
  Tap(Keys::Escape);
  EXPECT_EQ(heard, "open ");
}

// Also when a screen has come up meanwhile, or a text field.
TEST_F(KeysTest, WhoHasHeardThePressHearsTheRelease) {
  input->PushAction("city", Note({Dodge}, "down "));
  input->PushActionUp("city", Note({Dodge}, "up "));
  Input::SetKey(Keys::Space, true);
  World::Advance(0.02f);
  // The empty layers cover both lists, for presses and for releases. The release must still go to
  // "city", or whatever its press began would go on without an end.
  input->PushAction("screen", {});
  input->PushActionUp("screen", {});
  Input::SetKey(Keys::Space, false);
  World::Advance(0.02f);
  EXPECT_EQ(heard, "down up ");
}

TEST_F(KeysTest, CountOnlyWhereTheyBelong) {
  // The level is looked at when the key is pressed: the same layer and key are mute in level 10101
  // and answer in the guild camp, with nothing pushed again in between.
  input->PushAction("all", Note({UIShop}, "shop "));
  input->PushActionUp("all", Note({UIShop}, "up "));
  Tap('6');
  EXPECT_EQ(heard, "");
  AppGlobal::nLevelID = AppGlobal::GuildCampId;
  Tap('6');
  EXPECT_EQ(heard, "shop up ");
}

// A click on a widget is no blow.
TEST_F(KeysTest, TheMouseStrikesOnlyWhileItsCursorIsHidden) {
  input->PushAction("firstPanel_FightUICommonPanel", Note({NormalAttack}, "hit "));
  Tap(Keys::MouseLeft);
  EXPECT_EQ(heard, "");
  // Letting go of the hold takes a frame to lock the cursor, and from then on the same click
  // reaches the layer.
  held = false;
  World::Advance(0.02f);
  EXPECT_TRUE(Input::cursorLocked);
  Tap(Keys::MouseLeft);
  EXPECT_EQ(heard, "hit ");
  input->PushAction("dialog", {});
  World::Advance(0.02f);
  EXPECT_FALSE(Input::cursorVisible);  // the next click may still be a blow
  World::AdvanceFor(1);
  EXPECT_TRUE(Input::cursorVisible);

  // With LeftAlt down the cursor is already in use when the dialog opens. Letting go of the key
  // must not hide it, so it is expected after a single frame, without the wait of the case above.
  input->PopAction("dialog");
  Input::SetKey(Keys::LeftAlt, true);
  World::Advance(0.02f);
  Tap(Keys::MouseLeft);  // on a button, which opens something
  input->PushAction("dialog", {});
  Input::SetKey(Keys::LeftAlt, false);
  World::Advance(0.02f);
  EXPECT_TRUE(Input::cursorVisible);
}

TEST_F(KeysTest, WhoLetsGoInAPauseStrikesNoMore) {
  input->PushAction("firstPanel_FightUICommonPanel", Note({NormalAttack}, "hit "));
  input->PushActionUp("firstPanel_FightUICommonPanel", Note({NormalAttack}, "rest "));
  held = false;
  World::Advance(0.02f);
  Input::SetKey(Keys::MouseLeft, true);
  World::Advance(0.02f);
  // Two seconds under the new layer are enough to unlock the cursor. The release then comes at a
  // time when a fresh click would count for nothing, yet "rest " must be heard, or the attack
  // would stay held down.
  input->PushAction("menu", {});
  World::AdvanceFor(2);
  ASSERT_FALSE(Input::cursorLocked);
  Input::SetKey(Keys::MouseLeft, false);
  World::Advance(0.02f);
  EXPECT_EQ(heard, "hit rest ");
}

TEST_F(KeysTest, KeysAndStickLeadTheHero) {
  std::vector<Vector2> moves;
  int32 ends = 0;
  InputManager::OnMove.Add(Action<const JoystickMove&>([&](auto& move) { moves.push_back(move.joystickAxis); }));
  InputManager::OnMoveEnd.Add(Action<const JoystickMove&>([&](auto&) { ends++; }));
  Input::SetKey('w', true);
  Input::SetKey('d', true);
  World::Advance(0.02f);
  EXPECT_TRUE(moves.empty());  // he isn't in the player's hands
  held = false;
  World::Advance(0.02f);
  // Two keys held together make one move in a frame, and their axes are added without being scaled
  // to length one: w and d give (1, 1).
  ASSERT_EQ(moves.size(), 1u);
  EXPECT_EQ(moves.back(), Vector2(1, 1));
  Input::SetKey('w', false);
  Input::SetKey('d', false);
  World::Advance(0.02f);
  // A second frame without keys must not report another end, so the count stays at one.
  World::Advance(0.02f);
  EXPECT_EQ(ends, 1);
  Input::SetAxis("GamePad_Axis_Y", -0.5f);
  World::Advance(0.02f);
  EXPECT_EQ(moves.back(), Vector2(0, -0.5f));
  // Using the stick switches the manager to the game pad, and the captions follow: Menu now shows
  // the pad's picture.
  EXPECT_TRUE(input->IsGamePadInput());
  EXPECT_EQ(input->KeyCap(Menu), "back1");
}

TEST_F(KeysTest, AxesWorkAsKeys) {
  held = false;
  input->PushAction("firstPanel_FightUICommonPanel", Note({HeavyAttack}, "heavy "));
  input->PushActionUp("firstPanel_FightUICommonPanel", Note({HeavyAttack}, "up "));
  World::Advance(0.02f);
  // The axis is read as a key with two edges. The pull up to 1.0 gives one press however many
  // frames it lasts, the return to 0 gives one release, and the further 0 and the negative value
  // add nothing.
  for (float pull : {0.0f, 0.4f, 0.9f, 1.0f, 0.0f, 0.0f, -0.5f}) {
    Input::SetAxis("TriggerRight", pull);
    World::Advance(0.02f);
  }
  EXPECT_EQ(heard, "heavy up ");
}

TEST_F(KeysTest, ThePlayersBindingsAreKept) {
  // A reference into the account's data, used again further down to build an altered copy of the
  // stored text.
  const std::string& stored = AccountSystem::Instance()->accountData().historical_key_storage();
  EXPECT_EQ(stored.rfind(R"([{"Id":1001,"Name":)", 0), 0u) << stored.substr(0, 60);
  EXPECT_EQ(input->CustomInputs.size(), 51u);
  auto list = CustomInputManager::GetCustomInputList();
  ASSERT_EQ(list.size(), 51u);
  auto dodge = std::ranges::find(list, static_cast<int32>(Dodge), [](auto& item) { return item->Id; });
  (*dodge)->CKey = 'g';
  auto sign = SceneObject::Create("sign")->Add<Sprite>();
  // The sprite shows the key of an event and is expected to change on saving, with no frame
  // stepped in between.
  sign->object->Add<KeyCapSprite>()->event = static_cast<int32>(Dodge);
  input->SaveCustomInputList(list);
  EXPECT_EQ(sign->spriteName, "Btn_JP_G");  // at once
  input->PushAction("fight", Note({Dodge}, "roll "));
  Tap('g');
  // Reads the bindings again from the account. The second tap on g proves that they were stored
  // and that the pushed layer survived, and Space stays silent because Dodge has moved away from
  // it.
  input->InitSelf();  // the layers of open screens stay
  Tap('g');
  Tap(Keys::Space);
  EXPECT_EQ(heard, "roll roll ");
  EXPECT_EQ(input->KeyCap(Dodge), "Btn_JP_G");
  EXPECT_EQ(DataManager::GetLanguageText("{@key_uiInputSetDesc_Dodge}: roll"), "G: roll");
  input->RestoreSettingsInputs();
  Tap(Keys::Space);
  EXPECT_EQ(heard, "roll roll roll ");
  // Another default than today's reaches whoever hasn't chosen a key himself.
  AccountSystem::Instance()->SetHistoricalKeyStorage(
      Replace(Replace(stored, "\"CKey\":32,", "\"CKey\":103,"), "\"Defaults\":[32,", "\"Defaults\":[103,"));
  // The stored key and the stored default are both 103 now, which is g. Since they are equal, the
  // player has chosen nothing himself, and today's default, Space, takes over: of the two taps one
  // rolls.
  input->InitSelf();
  Tap('g');
  Tap(Keys::Space);
  EXPECT_EQ(heard, "roll roll roll roll ");
  // The text breaks off inside an object and can't be parsed. The full set of 51 bindings must be
  // there all the same.
  AccountSystem::Instance()->SetHistoricalKeyStorage("[{\"Id\":1]");
  input->InitSelf();
  EXPECT_EQ(input->CustomInputs.size(), 51u);
}

// An update brings functions that the account has never heard of, on keys that the player has given away.
TEST_F(KeysTest, NewFunctionsLeaveThePlayersKeysAlone) {
  auto list = CustomInputManager::GetCustomInputList();
  // Taking three functions out of the list before it is saved makes the account look like one from
  // before they existed.
  std::erase_if(list, [](auto& item) {
    return Has(std::vector{Parry, ChangeStyle, UIGuild}, static_cast<InputEventId>(item->Id));
  });
  for (auto& item : list) {
    if (item->Id == static_cast<int32>(Dodge)) item->CKey = 'q', item->CKeyGamePad = 334;
    if (item->Id == static_cast<int32>(NormalAttack)) item->CKey = ' ';
    if (item->Id == static_cast<int32>(ItemPick)) item->CKey = 'g';
  }
  input->SaveCustomInputs(list);
  // The second round starts from what the first has left behind, so the keys handed to new
  // functions must not wander at the next start.
  for (int start = 0; start < 2; start++) {
    input->InitSelf();
    // The player's q, space and g stay where he put them, and the added functions get c and x.
    // ChangeStyle and UIGuild may both sit on x, so sharing a key isn't ruled out as such.
    const std::pair<InputEventId, int32> keys[] = {{Dodge, 'q'},    {Parry, 'c'},       {NormalAttack, ' '},
                                                   {ItemPick, 'g'}, {ChangeStyle, 'x'}, {UIGuild, 'x'}};
    for (auto& [id, key] : keys) EXPECT_EQ(input->GetCustomInputByEventId(id)->CKey, key) << static_cast<int32>(id);
    EXPECT_EQ(input->GetCustomInputByEventId(Parry)->CKeyGamePad, 330);
  }
}

TEST_F(KeysTest, EveryCapHasItsPicture) {
  EXPECT_EQ(keyCode2KeyBoardBtn().size(), 89u);
  // The names are compared exactly, including upper and lower case. The last row is a key without
  // a picture, for which an empty name is expected.
  const std::pair<int32, const char*> caps[] = {{27, "Btn_JP_ESC"},
                                                {'w', "Btn_JP_w"},
                                                {'1', "Btn_JP_1"},
                                                {'0', "Btn_JP_0"},
                                                {9, "Btn_JP_TAB"},
                                                {13, "Btn_JP_ENT"},
                                                {60, "Btn_JP_comma"},
                                                {96, "Btn_JP_~"},
                                                {303, "Btn_JP_SHIFT"},
                                                {335, "RB"},
                                                {336, "back1"},
                                                {346, "Up"},
                                                {324, "Img_JianShu_ShuBiao_Rignt"},
                                                {127, ""}};
  for (auto [key, picture] : caps) EXPECT_EQ(KeyCapOf(key), picture) << key;
}

TEST_F(KeysTest, FocusGoesFromWidgetToWidget) {
  auto make = [&](int32 id) {
    auto item = MakeShared<ControlButtonItem>();
    item->Id = id;
    item->CBSelectAction = [this, id] { heard += std::to_string(id) + " "; };
    return item;
  };
  const std::vector<CustomInputManager::Buttons> rows = {{make(1), make(2), make(3)}, {make(4), make(5)}};
  // Takes the steps in order, then returns what was heard and clears it, so the next call starts
  // from nothing.
  auto go = [&](std::initializer_list<DirectionId> ways) {
    for (auto way : ways) input->ChooseCBtn(way);
    return std::exchange(heard, "");
  };
  using enum DirectionId;
  input->PushCBtn("bag", CustomInputManager::InterrelatedRectangleData(rows));
  // The focus starts on 1, where Up finds nothing and stays silent. Down from 3 lands on 5,
  // because the second row is shorter, and Up from there goes to 2, straight above.
  EXPECT_EQ(go({DirectionId::Up, DirectionId::Right, DirectionId::Right, DirectionId::Down, DirectionId::Up,
                DirectionId::Left}),
            "2 3 5 2 1 ");
  input->PopCBtnStack("bag");  // wherever the focus has gone
  EXPECT_FALSE(input->PeekCBtnStack());
  input->PushCBtn("bag", CustomInputManager::InterrelatedDoubleLinkedList(rows));
  // Here Down runs through the rows as one chain, from 3 on to 4 in the next row. Up from 4 goes
  // to 1 and not back to 3.
  EXPECT_EQ(go({DirectionId::Down, DirectionId::Down, DirectionId::Down, DirectionId::Up}), "2 3 4 1 ");
}

}  // namespace
