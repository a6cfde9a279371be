#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "features/shop/ShopInfoManager.h"
#include "ui/widgets/Cells.h"

class ItemShowCompent;
class Panel;
class TextureWidget;
enum class QevCollectBillingEntrance : int32;

// What all pages of the shops say.

std::string PriceInMoney(int32 transaction);  // "$4.99"
std::string MoneyText(float amount);          // "3.30", or "6"
// For a button: an order at the platform's store, or the same from the game server.
void BuyForMoney(int32 transaction, QevCollectBillingEntrance place, const Action<>& directly);

void ShowPackagePicture(const ChapterPackageInfo& package, Handle<TextureWidget> picture);
bool CanPayPackage(const ChapterPackageInfo& package);  // only what the shop itself sells is looked at

using RewardCells = Cells<ItemShowCompent>;
struct RewardLook {
  float scale = 1;
  bool showsName = false;
  Handle<SceneObject> infoParent{};  // of the details that a click opens
};
void ShowRewards(RewardCells& cells, Handle<Grid> grid, Handle<ItemShowCompent> copyFrom, const Rewards& rewards,
                 const RewardLook& look = {});

// An effect below a widget, seen only inside of the panel and above its widgets.
void AttachShopEffect(const std::string& name, Handle<SceneObject> parent, Vector3 place, float scale,
                      Handle<Panel> panel, Action<Handle<SceneObject>> then = nullptr);
