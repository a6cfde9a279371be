/*
 * Shows a buff or a service of the trial's store, works out its price and carries out the purchase
 * or sale. UpdateBuff sets the kind of trade and the buff before SetPrice, which keeps the item
 * type and the price; the click handlers then use these, so the player pays what he has been
 * shown. Each trade goes to the server, except for a guest in another's room, whose trades are
 * booked in the local store. For health and revival the guest also waits under a cover until the
 * effect can be seen.
 */
#include "features/trial/TheTrialOfBraveBuffItem.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryMgr.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_entry.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/QuestNetInfo.h"
#include "features/session/RelaySceneClient.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "lang/Held.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "net/send/Trials.h"
#include "ui/DoubleClick.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

namespace {

// A buff that was never bought counts as 0. Both the text and the price of an offer rest on this
// number.
int32 Bought(const WarriorTrialBuffVo& buff) { return Store()->TTOBStoreBuyInfos.Or(buff.data->id()); }

// What the next purchase adds, or what an owned buff does by now.
std::string ValueOf(Ptr<Data::Entry> affix, int32 add, const WarriorTrialBuffVo& buff, TTOBStoreType type) {
  const int32 first = EntryMgr::GetSoulCoreEntryAttr(affix->id(), 0)->val();
  // With a first value of 10 and 4 more a level, an owned buff of level 3 shows 10 + 4 * 2 = 18.
  // On offer it shows 10 before the first purchase, and 4 after it, as that is what the next one
  // adds.
  const int32 value = type == TTOBStoreType::Sell ? first + add * (buff.lv - 1) : Bought(buff) > 0 ? add : first;
  const std::string text = DataManager::GetEntryValueText(static_cast<float>(value), affix, false);
  // "12.0" becomes "12", while "12.5" stays as it is.
  return text.ends_with(".0") ? text.substr(0, text.size() - 2) : text;
}

std::vector<std::string> ValuesOf(const WarriorTrialBuffVo& buff, TTOBStoreType type) {
  std::vector<std::string> values;
  // The two lists belong together by position. A missing addition counts as 0. An affix without a
  // row is skipped, which moves the later values one place forward in the description.
  const auto affixes = Split(buff.data->entry(), ';'), adds = Split(buff.data->attribute_add(), ';');
  for (size_t i = 0; i < affixes.size(); i++)
    if (auto affix = DataManager::Instance()->GetEntryById(Ex::ParseInt(affixes[i])))
      values.push_back(ValueOf(affix, i < adds.size() ? Ex::ParseInt(adds[i]) : 0, buff, type));
  return values;
}

// A guest in another's room buys without the server.
bool AsksServer() { return !AppGlobal::isInPvp || AppGlobal::isServer(); }

void Count(TTOBQuestType deed) { QuestNetInfo::TTOBQuestTypeInfo[deed]++; }

UnitRoleInfo& Hero() { return *AppGlobal::m_MainPlayer->roleInfo; }

// A fighting image counts as fallen once it has no entity. Otherwise the first player of the room
// is looked at: he has fallen if he or his object is gone, or if he is dead. With nobody in the
// list there is nobody to revive, hence false.
bool HasPartnerFallen() {
  auto store = Store();
  if (store->curImageInfo && !store->GetTTOBImageEntity()) return true;
  auto room = RelaySceneClient::Instance;
  if (!AppGlobal::isInPvp || !room || room->networkPlayerList.empty()) return false;
  auto partner = room->networkPlayerList[0];
  return !partner || !partner->m_EntityGo || partner->roleInfo->IsDie;
}

// A guest's host brings what he has bought. Until then nothing else can be, as while a server is asked.
void CoverForHost(bool cover) {
  // Putting up and removing must use the same tag, or the cover would not be found again.
  constexpr const char* kWait = "trial.host";
  cover ? UINetWaitting::WaitForSeconds(kWait, 5, nullptr, true) : UINetWaitting::RemoveByTag(kWait);
}
Routine AwaitHost(std::function<bool()> hasServed) {
  // The cover lasts as long as this local does, so nothing has to remove it after the wait.
  const Held<CoverForHost> cover(true);
  AWAIT(Until(std::move(hasServed)));
}

}  // namespace

// ---- What it does

void TheTrialOfBraveBuffItem::UpdateBuffD(Shared<WarriorTrialBuffVo> info, TTOBStoreType storeType) {
  // Without a buff the tile keeps what it shows. UpdateBuff goes on to the price all the same and
  // needs a buff from this or an earlier call.
  if (!info) return;
  buffInfo = info;
  const Data::WarriorTrialBuff& row = *info->data;
  ItemShowCompent::SetItemIcon(spBuffIcon, IconRes(row));
  ItemShowCompent::SetItemQuality(spBg, row.rare());
  lbBuffName->SetText(
      DataManager::GetQualityColorText(static_cast<ItemOREquipQuality>(row.rare()), GetUIText(row.name())));
  lbBuffLevel->SetText("+" + std::to_string(info->lv));
  // Level 1 goes without a number; level 3 shows "+3".
  Show(lbBuffLevel, info->lv > 1);
  lbAttr->SetText(GetUIText(row.desc(), ValuesOf(*info, storeType)));
}

void TheTrialOfBraveBuffItem::Fields(FieldList& f) {
  f("spBuffIcon", spBuffIcon, Optional)("spBg", spBg, Optional)("lbBuffName", lbBuffName);
  f("lbBuffLevel", lbBuffLevel, Optional)("lbAttr", lbAttr, Optional)("btnDrag", btnDrag, Optional);
}

// ---- What it costs

void TheTrialOfBraveStoreBuffItem::UpdateBuff(Shared<WarriorTrialBuffVo> info, TTOBStoreType type, float percent) {
  // Discount and kind of trade come first, since the texts and BasePrice depend on them.
  discount = percent;
  storeType = type;
  UpdateBuffD(info, type);
  SetPrice(TTOBItemType::Buff, percent);
}

float TheTrialOfBraveStoreBuffItem::PriceAddVariable() {
  // -1 stands for not read yet. Each tile reads the setting once and keeps it; with 0 the prices
  // don't rise.
  if (priceAddVariable == -1)
    priceAddVariable = Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBBuffPriceAdd, "0"));
  return priceAddVariable;
}

int32 TheTrialOfBraveStoreBuffItem::BasePrice() {
  auto store = Store();
  const Data::WarriorTrialShop& shop = *store->TTOBShop;
  auto dearer = [&](int32 purchases, int32 base) {
    // Grows evenly, not by compounding: with a step of 0.5 and a base of 200, three purchases make
    // it (3 * 0.5 + 1) * 200 = 500.
    return ToInt((static_cast<float>(purchases) * PriceAddVariable() + 1) * static_cast<float>(base));
  };
  switch (itemType) {
    case TTOBItemType::Buff: {
      const int32 base = Ex::ParseInt(buffInfo->data->price());
      if (storeType == TTOBStoreType::Buy) return dearer(Bought(*buffInfo), base);
      const float share = Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBBuffSellPerc, "0"));
      // A sale goes by level, not by purchases: a share of 0.5, a base of 200 and level 3 bring
      // 300.
      return ToInt(share * static_cast<float>(base) * static_cast<float>(buffInfo->lv));
    }
    case TTOBItemType::Hp: return dearer(store->TTOBHpBuyCount, shop.hp_recover_price());
    case TTOBItemType::Energy: return dearer(store->TTOBEnergyBuyCount, shop.energy_recover_price());
    case TTOBItemType::Revive: return dearer(store->TTOBReviveBuyCount, shop.revive_price());
    case TTOBItemType::Refresh:
      // Here the step scales a fixed increase instead of the price, up to a limit. From 20, with a
      // step of 0.5, an increase of 10 and four refreshes, it is 20 + 20 = 40; a limit of 35 makes
      // it 35.
      return std::min(shop.refresh_price() + ToInt(PriceAddVariable() * static_cast<float>(store->TTOBRefreshBuyCount) *
                                                   static_cast<float>(shop.cost_increase())),
                      shop.cost_limit());
    default: return price;
  }
}

void TheTrialOfBraveStoreBuffItem::SetPrice(TTOBItemType type, float percent) {
  itemType = type;
  // Starts from the base each time, so that a discount isn't taken off twice when a tile is
  // refreshed.
  price = BasePrice();
  // The percentage is what is left to pay: 80 turns 250 into 200. 0 means full price, not free.
  if (percent != 0) price = ToInt(static_cast<float>(price) * percent / 100);
  SetTxt(lbGold, price);
  // Only a purchase can lack coins. Services never set the kind of trade, which is Buy by default,
  // so they are checked too.
  ShowLack(lbGold, storeType != TTOBStoreType::Sell && Store()->TTOBStoreCoin() < price, ToColor(0xf2e8d1));
  Show(lbDiscount, percent > 0);
  // Given in tenths of the price: 80 per cent is shown as 8.
  if (percent > 0) SetTxt(lbDiscount, GetUIText("uiTTOBStore_lbDiscount", {ToText(percent / 10)}));
}

// ---- Trade

void TheTrialOfBraveStoreBuffItem::OnClickBuy() {
  // More health or energy may follow at once. The rest brings other offers, or a partner, who takes a moment to rise.
  const bool mayFollow = itemType == TTOBItemType::Hp || itemType == TTOBItemType::Energy;
  if (!mayFollow && IsDoubleClick()) return;
  // Coins are checked before anything else, so a poor player with full health hears about the
  // coins.
  if (Store()->TTOBStoreCoin() < price) return Refuse("PushTipTTOBStoreCoinNotEnough");
  switch (itemType) {
    case TTOBItemType::Buff: return BuyBuff();
    case TTOBItemType::Hp: return BuyHp();
    case TTOBItemType::Energy: return BuyEnergy();
    case TTOBItemType::Revive: return BuyRevival();
    case TTOBItemType::Refresh: return BuyService(4, 0, 0);
    default: return;
  }
}

// The limit is for different ones: those owned can always be raised.
void TheTrialOfBraveStoreBuffItem::BuyBuff() {
  auto store = Store();
  const int32 id = buffInfo->data->id(), rare = buffInfo->data->rare();
  const bool isHeld = store->TTOBBuffInfos.contains(id);
  // With a limit of 8 and 8 different buffs owned, a ninth is refused, while one of the 8 can
  // still go up.
  if (!isHeld && static_cast<int32>(store->TTOBBuffInfos.size()) >= TTOBManager::Instance()->buffLimit())
    return Refuse("PushTipBuffCountReachedLimit");
  const bool isCheaper = discount > 0;
  SoundManager::PlayUISound(UISoundID::GetRewards);
  // Quests count at the click, before any answer. Raising an owned buff counts both as a purchase
  // and as a level; a new one is reported with its rarity instead.
  Count(TTOBQuestType::buyBuffCount);
  if (isHeld)
    Count(TTOBQuestType::levelBuffCount);
  else
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::TTOBBuff, 1, rare, 0);
  if (isCheaper) Count(TTOBQuestType::buyDisBuffCount);
  if (AsksServer())
    CClientSendMessage::SendTheTrialOfBraveStoreBuyReq(id, price);
  else
    store->TTOBLocalStoreBuy(id, price, false);
}

void TheTrialOfBraveStoreBuffItem::BuyHp() {
  const int32 hp = Hero().Hp(), most = Hero().HpMax();
  if (hp >= most) return Refuse("PushTipHpIsFull");
  SoundManager::PlayUISound(UISoundID::GetRewards);
  // The share is a fraction: 0.3 of 1000 gives 300. The server is told the health after the
  // purchase as a share of the maximum, so 800 + 300 is cut to 1000 and sent as 1.
  const int32 gain = ToInt(Store()->TTOBShop->hp_recover_perc() * static_cast<float>(most));
  BuyService(1, static_cast<float>(std::min(most, hp + gain)) / static_cast<float>(most),
             Hero().EnergyLogic()->GetEnergyPer());
  // Half the gain is enough to end the wait: from 400 with a gain of 300, anything above 550. Near
  // the top the bound is one below the maximum; from 900 it would otherwise be 1050, which health
  // can't reach.
  if (!AsksServer()) StartRoutine(AwaitHost([=] { return Hero().Hp() > std::min(most - 1, hp + gain / 2); }));
}

void TheTrialOfBraveStoreBuffItem::BuyEnergy() {
  const float energy = Hero().EnergyLogic()->CurEnergy(), most = Hero().EnergyLogic()->MaxEnergy;
  if (energy >= most) return Refuse("PushTipEnergyIsFull");
  SoundManager::PlayUISound(UISoundID::GetRewards);
  const EntryAdd& bonus = Hero().EntryControl()->EnergyGetAdd;
  // Bonuses on energy count here too: a maximum of 100, a share of 0.3, half as much again and 5
  // fixed give 100 * 0.3 * 1.5 + 5 = 50. What is sent is again cut to the maximum.
  const float gain =
      most * Store()->TTOBShop->energy_recover_perc() * (1 + bonus.percentAdd) + static_cast<float>(bonus.fixAdd);
  BuyService(2, static_cast<float>(Hero().Hp()) / static_cast<float>(Hero().HpMax()),
             std::min(most, energy + gain) / most);
}

void TheTrialOfBraveStoreBuffItem::BuyRevival() {
  // Tested before the request, so no coins go for a revival that has nobody to help.
  if (!HasPartnerFallen()) return Refuse("PushTipNoTeammateDead");
  BuyService(3, 0, 0);
  if (!AsksServer()) StartRoutine(AwaitHost([] { return !HasPartnerFallen(); }));
}

// The answer does what was asked for last.
void TheTrialOfBraveStoreBuffItem::BuyService(int32 code, float hp, float energy) {
  // Must be set before the request or the local booking, as neither is handed the item type.
  TTOBManager::Instance()->TTOBtoRecover = itemType;
  // A guest's purchase is booked by price alone; code, health and energy matter only to the
  // server.
  if (!AsksServer()) return Store()->TTOBLocalHpEnergyRevive(price);
  Proto::CS::WarriorRoleAttrInfo role;
  role.set_hp(hp);
  role.set_energy(energy);
  CClientSendMessage::SendTheTrialOfBraveStoreHpEnergyAddReq(code, price, role);
}

void TheTrialOfBraveStoreBuffItem::OnClickSell() {
  // Services can't be sold: the click only makes a sound.
  if (itemType != TTOBItemType::Buff) return SoundManager::PlayUISound(UISoundID::NoClick);
  if (IsDoubleClick()) return;
  SoundManager::PlayUISound(UISoundID::SellGoods);
  const int32 id = buffInfo->data->id();
  // The price is the one SetPrice worked out for a sale, so the tile must have been filled as
  // Sell.
  if (AsksServer())
    CClientSendMessage::SendTheTrialOfBraveStoreSellReq(id, price);
  else
    Store()->TTOBLocalStoreSell(id, price);
}

void TheTrialOfBraveStoreBuffItem::Fields(FieldList& f) {
  TheTrialOfBraveBuffItem::Fields(f);
  f("btnBuySell", btnBuySell, Optional)("lbGold", lbGold, Optional)("lbDiscount", lbDiscount, Optional);
}
