// Items that lead to the screen in which they are used.
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawCardPanelControl.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/items/StorageScreen.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "lang/Text.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"

static bool IsOpen(FunctionType function) {
  return ExFunctionOpen::CheckFunctionOpen(function, GetUIText("UIUnlockTips_CommonUnlock"), true);
}

// The panel opens with the server's answer, and its ring needs a frame to turn.
static Routine ShowPool(int32 page) {
  // 75 looks, 0.2 seconds apart, make 15 seconds; after that it gives up quietly.
  constexpr int32 kMostLooks = 75;
  Handle<DrawCardPanel> panel;
  for (int32 i = 0; i < kMostLooks && !(panel && panel->control); i++) {
    AWAIT(Seconds(0.2f));
    panel = GameUIRoots::Get<DrawCardPanel>();
  }
  if (!panel || !panel->control) co_return;
  // The ring stays hidden until both refreshes are done, each with a frame before it, so that its
  // turning isn't seen.
  panel->CustomScrollDisplay(false);
  panel->ShowPool(page);
  AWAIT(NextFrame());
  panel->CustomScrollReflash();
  AWAIT(NextFrame());
  panel->CustomScrollReflash();
  panel->CustomScrollDisplay(true);
}

static std::string NameOfTab(int32 page) {
  const char* key = page == 1 ? "ShopTadName01" : page == 2 ? "ShopTadName09" : "ShopTadName03";
  // The text may hold several parts divided by '|'; the first is the name of the tab.
  return Split(GetUIText(key), '|')[0];
}

void StorageScreen::JumpToPanel(int32 jumpID) {
  enum Door { Forge = 206, Bag = 208, Draws = 407, Exchange = 413, Modes = 903, SoulCores = 1300 };
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!city) return;
  // The last two digits are the page, the rest is the door: 20601 leads to door 206, page 1.
  const int32 door = jumpID / 100, page = jumpID % 100;
  // Stays false for a door that isn't listed, so an unknown jump ends without effect.
  bool isOpen = false;
  switch (door) {
    case Forge:
      isOpen = IsOpen(FunctionType::Compose) &&
               CastingFurnaceScreen::CheckFunctionOpen(page == 1   ? FunctionType::LegForging
                                                       : page == 2 ? FunctionType::MasterForging
                                                                   : FunctionType::AdvForging);
      break;
    case Bag: isOpen = IsOpen(FunctionType::Role); break;
    case Draws: isOpen = IsOpen(FunctionType::DrawCard); break;
    case Exchange:
      // Page 0 asks for ShopTad01 itself, page 2 for the function two places after it. The tabs
      // must therefore stay consecutive in FunctionType.
      isOpen = IsOpen(FunctionType::SoulcoreShop) &&
               IsOpen(FunctionType(static_cast<int32>(FunctionType::ShopTad01) + page));
      break;
    case Modes: isOpen = IsOpen(FunctionType::WanFa) && (page == 0 || IsOpen(FunctionType::TTOB)); break;
    case SoulCores: isOpen = IsOpen(FunctionType::SoulCore); break;
  }
  if (!isOpen) return;
  // This and the page below are static fields of the target, written before the button is invoked
  // so that they are in place when it opens.
  if (door == Exchange) ExchangeShopScreenControl::firstOpenTabKeyWord = NameOfTab(page);
  if (door == Modes) InstanceEntranceScreen::cur_page = page;
  // Run by the TimerBehaviour, so the wait doesn't hang on this screen. It starts before the panel
  // is asked for, which is why ShowPool looks repeatedly.
  if (door == Draws) TimerBehaviour::Instance()->StartRoutine(ShowPool(page));
  city->InvokeFuncBtn(door, nullptr);
}
