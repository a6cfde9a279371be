#include "core/Singletons.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "tests/ui/GameUI.h"
#include "ui/UIControlBase.h"

namespace {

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
};

// Every screen that is built opens without any drawn template, closes, and leaves nothing behind.
TEST_F(ScreenSweep, EveryScreenOpensAndCloses) {
  for (auto& row : ScreenRow::All()) {
    if (!row.type.make || row.type.name == "PopDialogScreen") continue;
    SCOPED_TRACE(std::string(row.name));
    const int32 joystick = GameUIRoots::GetJoystickControlCount();
    const int32 camera = GameUIRoots::Instance->screenUseMCameraCount;
    auto screen = GameUIRoots::OpenUI(row.name);
    World::AdvanceFor(0.3f);
    if (screen) {  // otherwise it has closed by itself
      ASSERT_EQ(GameUIRoots::GetUI(row.name), screen);
      EXPECT_EQ(Missing(*screen->mPanelRoot), "");
      screen->OnClose();
      World::AdvanceFor(2);
    }
    EXPECT_FALSE(screen);
    EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), joystick);
    EXPECT_EQ(GameUIRoots::Instance->screenUseMCameraCount, camera);
  }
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
