#include "ui/GameUIRoots.h"

#include "content/ResourceManager.h"
#include "core/TextOf.h"
#include "data/DataManager.h"
#include "engine/template/Templates.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widgets.h"
#include "player/InputManager.h"
#include "ui/UINetWaitting.h"

namespace {

struct Screens {
  std::vector<Handle<ScreenBase>> made;  // all that are alive, those that load too
  Map<std::string, Handle<ScreenBase>> open;
  std::unordered_map<std::string_view, Handle<SceneObject>> defaultPanels;
  int32 joystickControlCount = 0;  // below 0: disabled
  ~Screens() {
    for (auto& screen : made) delete screen.Get();
  }
};
Screens& All() { return Global<Screens>(); }

}  // namespace

Handle<ScreenBase> GameUIRoots::OpenUI(std::string_view name, ScreenActions actions) {
  if (auto open = GetUI(name)) return open;
  auto* row = ScreenRow::Find(name);
  if (!row) {
    Console::Error("There is no screen " + std::string(name));
    return nullptr;
  }
  if (row->type.name.empty()) return nullptr;
  if (!row->type.make) {
    Console::Error("Not built yet: " + std::string(row->type.name));
    return nullptr;
  }
  if (!(row->flags & ScreenRow::Post)) actions.post = nullptr;
  if (!(row->flags & ScreenRow::Close)) actions.close = nullptr;
  if (!(row->flags & ScreenRow::Pre)) actions.pre = nullptr;
  if (!(row->flags & ScreenRow::Loaded)) actions.loaded = nullptr;
  for (auto& screen : All().made)
    if (screen && screen->mStrUIName == name && !screen->IsClosed()) {  // it loads
      screen->actions_.push_back(std::move(actions));
      return screen;
    }
  ScreenBase* screen = row->type.make();
  screen->useMCamera = !(row->flags & ScreenRow::NoMCamera);
  std::erase_if(All().made, [](auto& old) { return !old; });
  All().made.push_back(screen);
  screen->StartLoad(std::string(name), std::move(actions));
  return screen;
}

Handle<ScreenBase> GameUIRoots::GetUI(std::string_view name) { return All().open.Or(std::string(name)); }

bool GameUIRoots::CloseUI(std::string_view name) {
  auto screen = GetUI(name);
  if (!screen) return false;
  screen->OnClose();
  return true;
}

Handle<SceneObject> GameUIRoots::DefaultPanel(std::string_view name) {
  auto* row = ScreenRow::Find(name);
  if (!row || !row->type.control) return nullptr;
  auto& panel = All().defaultPanels[row->name];
  if (!panel) {
    size_t begin = name.rfind('/') + 1;
    panel = Templates::MakeWidgets(std::string(name.substr(begin, name.rfind('.') - begin)), row->type.control());
  }
  return panel;
}

void GameUIRoots::AddUI(ScreenBase& screen) {
  if (auto root = screen.mPanelRoot) {
    if (Instance) {
      auto layer = Instance->LayerRoot(screen.screenDepth);
      root->SetParent(layer, false);
      int32 base = layer->Get<Panel>()->depth;
      for (auto& panel : root->GetAllBelow<Panel>(true)) panel->depth += base;
    }
    root->ResetLocalPose();
    root->name = Replace(root->name, "(Clone)", "");
  }
  if (auto& place = All().open[screen.mStrUIName]; !place) place = &screen;
}

void GameUIRoots::OnScreenLoadSuccess(const std::string& name) {
  auto* row = ScreenRow::Find(name);
  ShowScreenMask(!row || !(row->flags & ScreenRow::NoMask));
}

void GameUIRoots::ShowScreenMask(bool show) {
  if (!Instance) return;
  Instance->spMask->object->SetActive(show);
  Instance->uiCamera->allowMultiTouch = !show;
}

// The panel goes first: routines of the screen run on it.
void GameUIRoots::RemoveUI(ScreenBase& screen) {
  ShowScreenMask(false);
  All().open.erase(screen.mStrUIName);
  Destroy(screen.mPanelRoot);
  Destroy(&screen);
  ResourceManager::Instance()->RemoveResourceBundle(
      ResourceManager::GetUIPrefabName("Prefab/UI/" + DataManager::Instance()->GetScreenPath(screen.mStrUIName)));
  RunOnMain([] { ResourceManager::Instance()->Clear(); });
}

void GameUIRoots::Forget(ScreenBase& screen) {
  Console::Error("No panel for " + screen.mStrUIName);
  Destroy(&screen);
}

Handle<SceneObject> GameUIRoots::LayerRoot(UIScreenDepth depth) const {
  switch (depth) {
    case UIScreenDepth::LAYOUT_1: return fixedLayout1;
    case UIScreenDepth::LAYOUT_2: return fixedLayout2;
    case UIScreenDepth::LAYOUT_3: return fixedLayout3;
    case UIScreenDepth::LAYOUT_4: return fixedLayout4;
    case UIScreenDepth::LAYOUT_5: return fixedLayout5;
    case UIScreenDepth::LAYOUT_NPCTALK: return fixedLayoutNpcTalk;
    case UIScreenDepth::LAYOUT_10: return fixedLayoutPopDialog;
  }
  return fixedLayout1;
}

void GameUIRoots::Awake() {
  Instance = this;
  Scenes::KeepAcrossLoads(object);
}

void GameUIRoots::Fields(FieldList& f) {
  f("fixedLayout0", fixedLayout0)("fixedLayout1", fixedLayout1)("fixedLayout2", fixedLayout2);
  f("fixedLayout3", fixedLayout3)("fixedLayout4", fixedLayout4)("fixedLayout5", fixedLayout5);
  f("fixedLayoutPopDialog", fixedLayoutPopDialog)("fixedLayoutNpcTalk", fixedLayoutNpcTalk);
  f("spMask", spMask)("netWaitting", netWaitting)("uiCamera", uiCamera);
}

void GameUIRoots::EnableJoystick(bool enable) {
  All().joystickControlCount += enable ? 1 : -1;
  InputManager::SetJoyStickEnable(All().joystickControlCount >= 0);
  Console::Info("Joystick " + std::string(enable ? "on" : "off") + ", count " + std::to_string(All().joystickControlCount));
}
int32 GameUIRoots::GetJoystickControlCount() { return All().joystickControlCount; }
