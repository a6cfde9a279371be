#include "com/com_role.pb.h"
#include "core/Singletons.h"
#include "core/UIMsg.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Widgets.h"
#include "features/friends/MailScreen.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"
#include "tests/ui/GameUI.h"
#include "ui/ScreenRows.h"
#include "ui/UIControlBase.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/tips/SystemHelperDialog.h"

namespace {

void Nobody() {}

class ScreenSweep : public GameUI {
 protected:
  // Fields that a screen counts on, and that its template doesn't set.
  static std::string Missing(const SceneObject& top) {
    std::string missing;
    for (auto& control : top.GetAllBelow<UIControlBase>(true))
      for (auto& field : FieldsOf(*control)) {
        const bool isEmpty = field.type.kind == FieldType::Reference ? !field.type.get(field.value)
                             : field.type.kind == FieldType::List    ? field.type.size(field.value) == 0
                                                                     : false;
        if (isEmpty && !field.optional) missing += control->Type().name + "." + field.name + " ";
      }
    return missing;
  }

  // Those of these events that reach somebody.
  static std::vector<UIMsg> Heard(const std::vector<UIMsg>& events) {
    using Bus = MessageDispatcher<UIMsg>;
    bool isHeard = false;
    Bus::SetMessageNotHandled([&](const Message<UIMsg>&) { isHeard = false; });
    std::vector<UIMsg> heard;
    for (UIMsg event : events) {
      Bus::AddListener(event, On<&Nobody>());  // sends away those whose object has gone
      Bus::RemoveListener(event, On<&Nobody>());
      isHeard = true;
      Bus::SendMessage(event, 0);
      if (isHeard) heard.push_back(event);
    }
    Bus::SetMessageNotHandled(nullptr);
    return heard;
  }
};

// A question about the failed network may come or go at any time, and holds it too.
static int32 Joystick() {
  auto dialog = GameUIRoots::Get<PopDialogScreen>();
  return GameUIRoots::GetJoystickControlCount() + (dialog && dialog->IsAsking() ? 1 : 0);
}

// Every screen that is built opens without any drawn template, closes, and leaves nothing behind.
TEST_F(ScreenSweep, EveryScreenOpensAndCloses) {
  Store()->RoleBaseInfo->set_camp(1);     // guilds send away who has none
  Show<FightUICommonPanel>()->OnClose();  // the managers of fights stay, and listen
  World::AdvanceFor(0.1f);
  std::vector<UIMsg> events;
  for (auto& [name, value] : NamesOf(UIMsg()).Values()) events.push_back(static_cast<UIMsg>(value));
  const auto heard = Heard(events);
  std::erase_if(events, [&](UIMsg event) { return Has(heard, event); });
  for (auto& row : ScreenRow::All()) {
    if (!row.type.make || row.type.name == "PopDialogScreen") continue;
    SCOPED_TRACE(std::string(row.name));
    const int32 joystick = Joystick();
    const int32 camera = GameUIRoots::Instance->screenUseMCameraCount;
    auto screen = GameUIRoots::OpenUI(row.name);
    World::AdvanceFor(0.3f);
    if (auto help = GameUIRoots::Instance->itemTipsRoot->GetBelow<SystemHelperDialog>())  // of the first visit
      EventCamera::Click(help->btnClose->object);
    if (screen) {  // otherwise it has closed by itself
      ASSERT_EQ(GameUIRoots::GetUI(row.name), screen);
      EXPECT_EQ(Missing(*screen->mPanelRoot), "");
      screen->OnClose();
      World::AdvanceFor(2);
    }
    EXPECT_FALSE(screen);
    EXPECT_FALSE(GameUIRoots::Instance->spMask->object->ActiveSelf());
    EXPECT_EQ(Joystick(), joystick);
    EXPECT_EQ(GameUIRoots::Instance->screenUseMCameraCount, camera);
  }
  for (UIMsg event : Heard(events)) ADD_FAILURE() << NameOf(event) << " still has a listener";
}

// After a player who presses whatever he finds on any screen, the game still asks and hears.
TEST_F(ScreenSweep, EveryButtonCanBePressed) {
  int32 pressed = 0;
  for (auto& row : ScreenRow::All()) {
    if (!row.type.make || row.type.name == "PopDialogScreen") continue;
    SCOPED_TRACE(std::string(row.name));
    auto screen = GameUIRoots::OpenUI(row.name);
    World::AdvanceFor(0.1f);
    if (screen)
      for (auto& button : screen->mPanelRoot->GetAllBelow<EventListener>()) {
        if (!screen || screen->IsClosed()) break;
        pressed += button && EventCamera::Click(button->object);
        World::Advance(0.02f);
      }
    GameUIRoots::RemoveUIs();
    World::AdvanceFor(0.1f);
  }
  EXPECT_GT(pressed, 200);
  GameUIRoots::ClearQueuePopDiag();
  GameUIRoots::ResetPopDiaglog();
  bool isHeard = false;
  GameUIRoots::ShowDefDialog("still there?", [&] { isHeard = true; });
  EXPECT_TRUE(EventCamera::Click(GameUIRoots::Get<PopDialogScreen>()->control->btnSignleYes->object));
  EXPECT_TRUE(isHeard);
}

// Whatever their way back is called, keys of the city do nothing behind them.
TEST_F(ScreenSweep, FullPagesHaveTheKeysToThemselves) {
  for (const char* page :
       {"MailScreen", "StorageScreen", "RankDetailPanelScreen", "HandbookScreen", "EndlessCloisterScreen"}) {
    auto screen = GameUIRoots::OpenUI(ScreenRow::OfClass(page)->name);
    World::AdvanceFor(0.3f);
    EXPECT_TRUE(CustomInputManager::Instance()->GetTopPushKey().starts_with("btn_esc")) << page;
    screen->OnClose();
    World::AdvanceFor(1);
  }
}

TEST_F(ScreenSweep, OpenScreensFollowTheWindowsSize) {
  const auto [width, height] = std::pair(Display::width, Display::height);
  auto scale = [] { return GameUIRoots::Get<MailScreen>()->mPanelRoot->localScale.x; };
  GameUIRoots::Open<MailScreen>();
  World::AdvanceFor(0.5f);
  const float before = scale();
  Display::width = 1600, Display::height = 900;
  World::AdvanceFor(0.1f);
  const float narrow = scale();
  GameUIRoots::Close<MailScreen>();
  GameUIRoots::Open<MailScreen>();
  World::AdvanceFor(0.5f);
  EXPECT_LT(narrow, before);
  EXPECT_FLOAT_EQ(narrow, scale());
  Display::width = width, Display::height = height;
  World::AdvanceFor(0.1f);
  EXPECT_FLOAT_EQ(scale(), before);
}

// What always stands above the screens keeps no finger away from them.
TEST_F(ScreenSweep, NothingCoversTheScreens) {
  std::set<std::string> covers;
  for (int32 x = 10; x < Display::width; x += 20)
    for (int32 y = 10; y < Display::height; y += 20)
      if (auto under = EventCamera::Pick({static_cast<float>(x), static_cast<float>(y)})) covers.insert(under->Path());
  EXPECT_EQ(covers, std::set<std::string>());
}

}  // namespace
