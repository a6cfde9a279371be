/*
 * Works out from several tables what a page says in one of them, and tells where the two disagree.
 * CheckPromises ties the sources and the callback into one Promises object and runs its checks in
 * turn; they leave nothing behind for one another, so their order decides just the order of the
 * reports. A check turns the tables it needs into protobuf rows with Read, joins them by id in
 * nested loops and compares the numbers. A mistake goes out by row index and field name through
 * Mistake, which finds the written value to blame; CheckRewards holds that value already and calls
 * the callback itself.
 */
#include "tools/ContentPromises.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/EquipPlaces.h"
#include "data/KnownIds.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_chapter_introduc.pb.h"
#include "data/data_dead_alive.pb.h"
#include "data/data_drop_group.pb.h"
#include "data/data_drop_weight_group.pb.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_recommend.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_item.pb.h"
#include "data/data_monster_feature.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_monster_value.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_normal_goods.pb.h"
#include "data/data_push_gift.pb.h"
#include "data/data_quest_daily.pb.h"
#include "data/data_quest_guide.pb.h"
#include "data/data_recommend.pb.h"
#include "data/data_recommend_func.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_transactions.pb.h"
#include "lang/Lists.h"
#include "lang/Text.h"

using namespace Proto::CS;

namespace {

// Holds two references and no data of its own, so it must not outlive the arguments of
// CheckPromises. The checks are const and parse their tables anew.
struct Promises {
  const ContentSources& sources;
  const std::function<void(const std::string&, const TableText::Value&, const std::string&)>& tell;

  // The rows come in the order of the table, so an index into the result is also the row number
  // that Mistake compares with TableText::Value::row. Filtering or sorting here would put the
  // blame on other lines.
  template <class Row>
  std::vector<Row> Read(const std::string& table) const {
    std::vector<Row> rows;
    // A table that isn't among the sources gives no rows, and the loops over it simply don't run.
    if (auto found = sources.tables.find(table); found != sources.tables.end())
      for (auto& bytes : found->second.rows) rows.emplace_back().ParseFromString(bytes);
    return rows;
  }

  // Tells the first value that the row has in this field; a row without one there tells nothing.
  // The table must exist, because at() throws otherwise: callers pass the name of a table whose
  // rows they have just read.
  void Mistake(const std::string& table, size_t row, const std::string& field, const std::string& what) const {
    for (auto& value : sources.tables.at(table).At(field))
      if (value.row == row) return tell(table, value, field + ": " + what);
  }

  // --- discounts ---

  // What things cost one by one, in diamonds. What no shop sells alone counts as nothing.
  std::map<int32, double> Prices() const {
    // Diamonds are the unit. Whatever else has a price here got it through a chain of offers that
    // ends at this entry.
    std::map<int32, double> prices{{kDiamonds, 1}};
    // Takes an offer into account if it sells one kind of thing for a currency whose price is
    // known by now. A bundle says nothing of its single parts, so it is left out.
    auto sell = [&](const std::string& goods, int32 currency, int32 price, bool isRare = false) {
      const auto things = Ex::PairsOf(goods);
      if (things.size() != 1 || things[0].second <= 0 || price <= 0 || !prices.contains(currency)) return;
      // Ten pieces for 50 of a currency that is worth 0.2 diamonds: 0.2 * 50 / 10 makes 1 diamond
      // for one.
      const double one = prices[currency] * price / things[0].second;
      // The cheapest offer wins. A rare one may give a price to something that has none yet, but
      // never lowers one that is known.
      const auto [known, isNew] = prices.try_emplace(things[0].first, one);
      if (!isRare) known->second = std::min(known->second, one);
    };
    // Rounds are needed because sell refuses a currency without a price. If shop_goods takes a
    // currency that normal_goods sells, the first round prices the currency, and not before the
    // second can the goods get theirs. For rows of Item_Exchange that give diamonds the price is
    // set directly: 1 diamond for 10 coins makes a coin 0.1.
    for (int32 round : {1, 2, 3}) {  // gold has its price first, then what gold buys, then what is sold now and then
      for (auto& row : Read<Data::ItemExchange>("Item_Exchange"))
        if (row.item_id() == kDiamonds)
          prices[row.cast_id()] = 1.0 * row.num() / std::max(row.price(), 1);
        else
          sell(std::to_string(row.item_id()) + "," + std::to_string(row.num()), row.cast_id(), row.price());
      for (auto& row : Read<Shop_goods>("sales/shop_goods")) sell(row.items(), row.currency_type(), row.price());
      // Goods with a limit wait for the last round, so that they don't become the measure for what
      // can be bought at any time.
      for (auto& row : Read<Data::NormalGoods>("normal_goods"))
        if (const bool isRare = row.limit_num() > 0; !isRare || round == 3)
          sell(row.items(), row.currency_type(), row.price(), isRare);
    }
    return prices;
  }

  void CheckDiscounts() const {
    // Not const, since the lookups below use operator[]: goods without a price are entered with 0
    // and add nothing to the worth.
    auto prices = Prices();
    std::map<int32, double> payments;  // in diamonds: money buys soul jade, and that buys them
    const auto transactions = Read<Data::Transactions>("transactions");
    // The first pack whose transaction is found sets the rate for all payments; payments.empty()
    // keeps later packs from changing it. If 60 jade at 1 diamond each cost 6, a payment of 30 is
    // worth 1 * 60 * 30 / 6 = 300 diamonds. The product begins with a double, so nothing is cut to
    // whole numbers.
    for (auto& pack : Read<HunYuShop>("sales/hunYuShop"))
      for (auto& row : transactions)
        if (const auto jade = Ex::PairsOf(pack.reward()); row.id() == pack.transactions_id() && payments.empty())
          for (auto& other : transactions)
            payments[other.id()] = prices[jade.at(0).first] * jade[0].second * other.price() / row.price();
    // The price may be at most what the discount leaves of the worth. Goods for 200 diamonds at
    // 30% off may cost 140; at 150 the promise is told as broken. A discount of 0 promises
    // nothing.
    auto check = [&](const char* table, size_t row, const char* field, float discount, double price,
                     const std::string& goods) {
      double worth = 0;
      for (auto& [item, count] : Ex::PairsOf(goods)) worth += prices[item] * count;
      if (discount > 0 && price > worth * (100 - discount) / 100)
        Mistake(table, row, field,
                ToText(discount) + "% off is promised, but for " + ToText(price) + " diamonds come goods for " +
                    ToText(worth));
    };
    const auto packages = Read<Instance_Chapter_Package>("sales/instance_chapter_package");
    for (size_t i = 0; i < packages.size(); i++) {
      auto& row = packages[i];
      // Without a currency the price column holds the id of a transaction, not an amount, so it is
      // looked up among the payments.
      const double price = row.currency_type() ? prices[row.currency_type()] * row.price() : payments[row.price()];
      check("sales/instance_chapter_package", i, "discount", Ex::ParseFloat(row.discount()), price, row.itemlist());
    }
    const auto gifts = Read<Data::PushGift>("push_gift");
    for (size_t i = 0; i < gifts.size(); i++) {
      auto& row = gifts[i];
      check("push_gift", i, "discount", row.discount(), payments[row.payid()], row.rewarditem());
      // The price shown as the old one, less the discount, must be exactly what is paid: 100 with
      // 40% off fits a payment of 60, as 100 * 60 equals 60 * 100. Multiplying both sides instead
      // of dividing keeps whole numbers exact in a float, up to 2^24.
      for (auto& paid : transactions)
        if (paid.id() == row.payid() &&
            static_cast<float>(row.pay_shouw()) * (100 - row.discount()) != static_cast<float>(paid.price()) * 100)
          Mistake("push_gift", i, "pay_shouw", "with its discount that isn't " + ToText(paid.price()));
    }
    const auto offers = Read<Sale_shop>("sales/sale_shop");
    // Here sale_price is used as the percentage off, and the price in shop_goods as what is really
    // paid, with the discount already in it.
    for (size_t i = 0; i < offers.size(); i++)
      for (auto& row : Read<Shop_goods>("sales/shop_goods"))
        if (row.good_id() == offers[i].good_id())
          check("sales/sale_shop", i, "sale_price", static_cast<float>(offers[i].sale_price()),
                prices[row.currency_type()] * row.price(), row.items());
  }

  // --- bosses ---

  // By the numbers of weakness_attribute: what takes hold of somebody sooner than the rest.
  static std::string FearsOf(const Data::MonsterFeature& row) {
    // The order makes the numbers: burn is 1, frost 2, electrified 3, poison 4. Reordering the
    // list changes what the pages are compared with.
    const std::vector<float> bears = {row.burn_resistance(), row.frost_resistance(), row.electrified_resistance(),
                                      row.poison_resistance()};
    std::vector<std::string> fears;
    // Resistances of 100, 50, 0 and 100 give "2": 0 is left out, and so is whatever reaches the
    // maximum. When all four are equal the text is empty.
    for (size_t i = 0; i < bears.size(); i++)
      if (bears[i] > 0 && bears[i] < std::ranges::max(bears)) fears.push_back(std::to_string(i + 1));
    return Join(fears, ",");
  }

  void CheckFears() const {
    constexpr int32 kBoss = 3;
    std::map<int32, std::string> byFeature;
    std::map<int32, int32> bosses;  // with their features
    for (auto& row : Read<Data::MonsterFeature>("monster_feature")) byFeature[row.feature()] = FearsOf(row);
    for (auto& row : Read<Data::MonsterProperty>("monster_property"))
      if (row.monster_type() == kBoss) bosses[row.id()] = row.feature();
    const auto levels = Read<Data::Instance>("instance");
    const auto scenes = Read<Data::SceneCfg>("scene_cfg");
    const auto battles = Read<Data::Battle>("battle");
    const auto foes = Read<Data::Foe>("foe");
    // Keeps the rows whose id is in a list like "12,13". The split ids are moved into the filter
    // itself, because the view is used after the text it came from may be gone.
    auto isIn = [](const std::string& list) {
      return std::views::filter([ids = Split(list, ',')](auto& row) { return Has(ids, std::to_string(row.id())); });
    };
    // Walks from a level through its scenes and battles to the foes, and returns the fears of the
    // bosses among them. Rows of all difficulties with this id count. A feature in the foe's own
    // row goes before the one in monster_property.
    auto bossesOf = [&](int32 id) {
      std::vector<std::string> fears;
      for (auto& level : levels | isIn(std::to_string(id)))
        for (auto& scene : scenes | isIn(level.level_cfg_id()))
          for (auto& battle : battles | isIn(scene.battle_id()))
            for (auto& foe : foes | isIn(battle.monstergroupid()))
              if (auto boss = bosses.find(foe.roleid()); boss != bosses.end())
                fears.push_back(byFeature[foe.feature() ? foe.feature() : boss->second]);
      return fears;
    };
    const auto pages = Read<Data::ChapterIntroduc>("chapter_introduc");
    for (size_t i = 0; i < pages.size(); i++) {
      const auto fears = bossesOf(pages[i].levelid());
      // One boss with exactly the text of the page is enough, so the order in "2,3" matters. A
      // level in which no boss is found isn't judged.
      if (!fears.empty() && !Has(fears, pages[i].weakness_attribute()))
        Mistake("chapter_introduc", i, "weakness_attribute",
                "by monster_feature no boss there fears " + pages[i].weakness_attribute() + ", but " + fears.back());
    }
  }

  // The map promises stronger foes on each harder difficulty, and on the floors above a level, a nest's page for each
  // higher level that it tells: they bear more, and strike harder.
  void CheckHarderLevels() const {
    std::map<int32, Data::MonsterValue> values;
    // The first row of a monster level counts; later ones with the same level are ignored.
    for (auto& row : Read<Data::MonsterValue>("monster_value")) values.try_emplace(row.monster_level(), row);
    // Both hp and atk have to rise; equal is a mistake too. A level that monster_value lacks
    // becomes an empty row with zeros, so foes of such a level are told as too weak.
    auto check = [&](const char* table, size_t row, const char* field, int32 own, int32 easier) {
      if (values[own].hp() <= values[easier].hp() || values[own].atk() <= values[easier].atk())
        Mistake(table, row, field,
                "by monster_value these foes are no stronger than those of " + ToText(easier) + ", who come before");
    };
    const auto levels = Read<Data::Instance>("instance");
    // Compares with the row of the same id that is exactly one difficulty lower, wherever it
    // stands. The lowest difficulty finds no partner.
    for (size_t i = 0; i < levels.size(); i++)
      for (auto& easier : levels)
        if (easier.id() == levels[i].id() && easier.diffcult() == levels[i].diffcult() - 1)
          check("instance", i, "monster_level", levels[i].monster_level(), easier.monster_level());
    const auto floors = Read<Data::InstanceRank>("instance_rank");
    // A floor is measured against the level of the same difficulty below it, with level_stage
    // taken as the monster level of its foes.
    for (size_t i = 0; i < floors.size(); i++)
      for (auto& level : levels)
        if (level.id() == floors[i].level_id() && level.diffcult() == floors[i].diffcult())
          check("instance_rank", i, "level_stage", floors[i].level_stage(), level.monster_level());
    const auto nests = Read<Data::MultiplayerNest>("multiplayer_nest");
    // Compares neighbouring rows, so this relies on the table listing a mode's difficulties in
    // rising order. It starts at 1 because the first row has none before it.
    for (size_t i = 1; i < nests.size(); i++)
      if (nests[i].mode() == nests[i - 1].mode() && nests[i].difficulty() > nests[i - 1].difficulty())
        check("multiplayer_nest", i, "monster_level", nests[i].monster_level(), nests[i - 1].monster_level());
  }

  // --- pieces and quests ---

  void CheckRequiredLevels() const {
    // A piece must not be wearable before its place is open: when the place opens at level 20, a
    // require_level of 15 is told, and 20 is fine. OpensPlace leads from wear_pos to the row of
    // function_open.
    const auto functions = Read<Data::FunctionOpen>("function_open");
    const auto pieces = Read<Data::Equip>("equip");
    for (size_t i = 0; i < pieces.size(); i++)
      for (auto& row : functions)
        if (row.function_id() == static_cast<int32>(OpensPlace(RoleEquipType{pieces[i].wear_pos()})) &&
            pieces[i].require_level() < row.role_level())
          Mistake("equip", i, "require_level", "its place opens at level " + std::to_string(row.role_level()));
  }

  // Who receives an outfit sees the frame of its item, and then the wardrobe's. That has two, and sorts by them.
  void CheckOutfits() const {
    constexpr int32 kOutfit = 26;  // effect_type
    std::map<int32, int32> qualities;
    // Turns the wardrobe's quality into that of the item: 1 becomes 3, 3 becomes 4, anything else
    // 0. An item whose effect_value names no outfit is compared with 0 as well.
    for (auto& outfit : Read<Data::FashionInfo>("fashion_info"))
      qualities[outfit.fashion_id()] = outfit.fashion_quality() == 1 ? 3 : outfit.fashion_quality() == 3 ? 4 : 0;
    const auto items = Read<Data::Item>("item");
    for (size_t i = 0; i < items.size(); i++)
      if (items[i].effect_type() == kOutfit && items[i].quality() != qualities[items[i].effect_value()])
        Mistake("item", i, "quality", "3 (purple) needs fashion_quality 1 in the wardrobe, 4 (orange) 3");
  }

  // A quest shows what it brings before it is claimed: that can't be drawn.
  void CheckRewards() const {
    const auto groups = Read<Data::DropGroup>("drop_group");
    const auto choices = Read<Data::DropWeightGroup>("drop_weight_group");
    // A reward is sure if no chance in its group is below 10000 and no choice lists several
    // entries to draw from. "7$10000" with the weight "101$1" is sure; with "7$5000", or with the
    // weight "101$1;102$1", it isn't.
    auto isSure = [&](int32 id) {
      for (auto& group : groups)
        if (group.id() == id)
          for (auto& [choice, chance] : Ex::PairsOf(group.probability(), ';', '$'))
            for (auto& row : choices)
              if (row.id() == choice && (chance < 10000 || row.weight().find(';') != std::string::npos)) return false;
      return true;
    };
    // Goes through all tables, not a list of names, so a new table with a quest_reward column is
    // checked without a change here.
    for (auto& [name, table] : sources.tables)
      for (auto& reward : table.At("quest_reward"))
        if (!isSure(Ex::ParseInt(reward.text)))
          tell(name, reward, "quest_reward: the page can't show what " + reward.text + " of drop_group will bring");
  }

  // --- advice ---

  // What each way brings, by its name in quest_guide. Of others nobody knows.
  std::map<std::string, std::set<int32>> GoodsByWay() const {
    std::map<std::string, std::set<int32>> goods;
    // Collects item ids and drops the counts. A way gets its entry with its first item, so one
    // whose tables bring nothing stays unknown, and CheckAdvice passes over it.
    auto brings = [&](const char* way, const std::string& items, char within = '$') {
      for (auto& [item, count] : Ex::LeadingPairsOf(items, ';', within)) goods[way].insert(item);
    };
    // The keys must be spelled just as guide_param has them, since CheckAdvice looks them up by
    // the whole text, including a page number such as ";1".
    for (auto& row : Read<Data::Instance>("instance")) {
      const auto kind = row.chapter_type();
      if (kind == IT_General) brings("0", row.item_list());
      if (kind == IT_LandOfLust || kind == IT_TreasureOfSecrtArea || kind == IT_SoulOfSecrtArea)
        brings("$InstanceEntranceScreen/InstanceEntranceScreen", row.item_list());
    }
    for (auto& row : Read<Data::NormalGoods>("normal_goods"))
      brings("$ExchangeShopScreen/ExchangeShopScreen", row.items(), ',');
    for (auto [way, tower] : {std::pair("$EndlessCorridorScreen/EndlessCorridorScreen;1", "endless_cloister"),
                              {"$EndlessCorridorScreen/EndlessCorridorScreen;2", "endless_cloister_talent"}})
      for (auto& row : Read<Data::EndlessCloister>(tower))
        brings(way, row.first_drop_icon() + ";" + row.pass_award_icon());
    const auto groups = Read<Data::DropGroup>("drop_group");
    const auto choices = Read<Data::DropWeightGroup>("drop_weight_group");
    // Takes in whatever a group can bring, however small its chance, because advice needs a
    // possible source, not a sure one.
    auto bringsGroup = [&](const char* way, int32 drops) {
      for (auto& group : groups)
        if (group.id() == drops)
          for (auto& [id, chance] : Ex::PairsOf(group.probability(), ';', '$'))
            for (auto& choice : choices)
              if (choice.id() == id) brings(way, choice.weight());
    };
    for (auto& quest : Read<Data::QuestDaily>("quest_daily"))
      bringsGroup("$QuestScreen/QuestScreen;1", quest.quest_reward());
    for (auto& soul : Read<Data::DeadAlive>("dead_alive")) {  // of the story's bosses
      bringsGroup("0", soul.dead_reward());
      bringsGroup("0", soul.alive_reward());
    }
    return goods;
  }

  void CheckAdvice() const {
    const auto goods = GoodsByWay();
    const auto guides = Read<Data::QuestGuide>("quest_guide");
    const auto ways = Read<Data::RecommendFunc>("recommend_func");
    const auto pages = Read<Data::Recommend>("recommend");
    // A page leads to its ways by index, and each of these by guide_id to a guide, whose
    // guide_param is the key into goods. An item must come by each known way of its page, and is
    // told once for each that lacks it.
    for (size_t i = 0; i < pages.size(); i++)
      for (auto& way : ways)
        for (auto& guide : guides)
          if (way.index() == pages[i].id() && guide.id() == way.guide_id() && goods.contains(guide.guide_param()))
            for (auto& item : Split(pages[i].item_id(), ','))
              if (!item.empty() && !goods.at(guide.guide_param()).contains(Ex::ParseInt(item)))
                Mistake("recommend", i, "item_id", item + " doesn't come by the way " + std::to_string(way.id()));

    constexpr int32 kFighters = 4;  // the first types of soul cores; the others are food
    // Kept as text, as the ids in recommend1_soulcore are compared without being parsed.
    std::set<std::string> fighters;
    for (auto& core : Read<Data::Soulcore>("soulcore"))
      if (core.type() <= kFighters) fighters.insert(std::to_string(core.id()));
    const auto builds = Read<Data::EquipRecommend>("equip_recommend");
    for (size_t i = 0; i < builds.size(); i++)
      for (auto& core : Split(builds[i].recommend1_soulcore(), ','))
        if (!fighters.contains(core)) Mistake("equip_recommend", i, "recommend1_soulcore", core + " fits on no skill");
  }
};

}  // namespace

void CheckPromises(const ContentSources& sources,
                   const std::function<void(const std::string&, const TableText::Value&, const std::string&)>& tell) {
  // Lives just for this call, which is why references to the arguments are enough.
  const Promises promises{sources, tell};
  promises.CheckDiscounts();
  promises.CheckFears();
  promises.CheckHarderLevels();
  promises.CheckRequiredLevels();
  promises.CheckOutfits();
  promises.CheckRewards();
  promises.CheckAdvice();
}
