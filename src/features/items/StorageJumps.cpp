// Items that lead to the screen in which they are used.
#include "core/ExFunctionOpen.h"
#include "core/common/Language.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "features/city/MainCityScreen.h"
#include "features/forge/CastingFurnaceScreen.h"
#include "features/items/StorageScreen.h"
#include "ui/GameUIRoots.h"

static bool IsOpen(FunctionType function) {
  return ExFunctionOpen::CheckFunctionOpen(function, CommonUtil::GetUIText("UIUnlockTips_CommonUnlock"), true);
}

void StorageScreen::JumpToPanel(int32 jumpID) {
  enum Door { Forge = 206, Bag = 208, Draws = 407, Exchange = 413, Modes = 903, SoulCores = 1300 };
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!city) return;
  const int32 door = jumpID / 100, page = jumpID % 100;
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
      isOpen = IsOpen(FunctionType::SoulcoreShop) &&
               IsOpen(FunctionType(static_cast<int32>(FunctionType::ShopTad01) + page));
      break;
    case Modes: isOpen = IsOpen(FunctionType::WanFa) && (page == 0 || IsOpen(FunctionType::TTOB)); break;
    case SoulCores: isOpen = IsOpen(FunctionType::SoulCore); break;
  }
  if (!isOpen) return;
  city->InvokeFuncBtn(door, nullptr);
}
