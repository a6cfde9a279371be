/*
 * Helpers that the shop's pages share: they write prices, start purchases, fill reward cells and
 * attach pictures and effects. Pictures and effects arrive through callbacks, so what those touch
 * is captured by value, and handles that may have become empty are tested again.
 */
#include "features/shop/ShopWords.h"

#include "account/QevCollectClient.h"
#include "content/ResourceManager.h"
#include "data/KnownIds.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Texture.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextureWidget.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/UiPanelClip.h"

std::string PriceInMoney(int32 transaction) {
  const auto price = Store()->GetPriceInfo(transaction, 1);
  return price.currency + MoneyText(price.price);
}
// Rounds to whole cents first, so that the float nearest to 4.99 becomes 499 and not a little
// less. 3.3 gives 330, which isn't a multiple of 100, so two decimals are forced; 6 gives 600 and
// needs none.
std::string MoneyText(float amount) {
  const double cents = std::round(amount * 100.0);
  return Decimals(cents / 100, 2, std::fmod(cents, 100) == 0 ? 0 : 2);
}

// Both ways are handed over as actions and SendTransactionReq picks one. Only the first reports
// the order to the statistics.
void BuyForMoney(int32 transaction, QevCollectBillingEntrance place, const Action<>& directly) {
  CClientSendMessage::SendTransactionReq(
      [=] {
        CClientSendMessage::SendTransactionReq(transaction);
        QevCollectClient::UpdateProduceStartOrderCount(place, transaction);
      },
      directly);
}

// The handle is tested a second time in the callback, because the widget may be gone when the
// texture arrives.
void ShowPackagePicture(const ChapterPackageInfo& package, Handle<TextureWidget> picture) {
  if (!picture || package.IconPath().empty()) return;  // the template has one for all
  ResourceManager::Instance()->LoadTexture(package.IconPath(), [picture](Shared<ResLoadParams>, Handle<Object> loaded) {
    if (auto texture = loaded.As<Texture>(); texture && picture) picture->mainTexture = texture;
  });
}
// Only a price in kHunYu is compared with the bag: 300 with 299 owned gives false. Other
// currencies give true without a look at the balance.
bool CanPayPackage(const ChapterPackageInfo& package) {
  const auto cost = package.Price();
  return cost.currency_type != kHunYu || Store()->GetRoleBagItemVoQtyByDataId(kHunYu) >= cost.price;
}

void ShowRewards(RewardCells& cells, Handle<Grid> grid, Handle<ItemShowCompent> copyFrom, const Rewards& rewards,
                 const RewardLook& look) {
  cells.Fill(grid, copyFrom, rewards, [&](Handle<ItemShowCompent> icon, auto& reward) {
    icon->SetItemIcon(reward.key, reward.value, nullptr, look.showsName);
    if (look.showsName) icon->SetNameAndNumColor();
    icon->SetIconScale(look.scale);
    icon->infoParent = look.infoParent;
    icon->BindClick();
  });
}

// The sorting order puts the particles one above the panel, so 10 becomes 11. Without a panel they
// keep their own order and get no clip. The clip's panel and particle system are set before
// OnStart runs.
void AttachShopEffect(const std::string& name, Handle<SceneObject> parent, Vector3 place, float scale,
                      Handle<Panel> panel, Action<Handle<SceneObject>> then) {
  AttachAsset("arts/effect/$2d_prefeb/$Common/" + name + ".prefab", parent, [=](Handle<SceneObject> effect) {
    effect->localPosition = place;
    effect->localScale = {scale, scale, 1};
    for (auto& particles : effect->GetAllBelow<ParticleSystem>(true)) {
      if (!panel) break;
      if (auto renderer = particles->Get<ParticleSystemRenderer>()) renderer->sortingOrder = panel->sortingOrder + 1;
      auto clip = particles->Add<UiPanelClip>();
      clip->parentUIPanel = panel;
      clip->Psystem = particles;
      clip->OnStart();
    }
    then(effect);
  });
}
