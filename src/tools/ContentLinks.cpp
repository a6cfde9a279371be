#include "tools/ContentLinks.h"

#include "audio/UISoundID.h"
#include "battle/skill/buffs/BuffItemCtrl.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "engine/audio/AudioEvents.h"
#include "engine/audio/Synth.h"
#include "engine/files/Files.h"
#include "engine/template/FieldText.h"
#include "lang/Lists.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/send/Quests.h"
#include "tools/ContentChecker.h"
#include "tools/ContentPromises.h"

namespace {

// Which parts of a value are names.
enum Part {
  kEach,    // "11,12,13"
  kFirst,   // "1001$200;2001$1"
  kLast,    // "2,1011"
  kHead,    // "31;1;3"
  kBefore,  // the bar: "10004,10006|1012"
  kBehind,
  kWhole,
};

constexpr const char* kGoods = "item equip soulcore";

struct Link {
  const char* table;
  const char* fields;  // with blanks between them
  // Tables, one of which has a row whose first field or "name" is this one. With a "*" it is a file. What figures can
  // do is "movements".
  const char* target;
  Part part = kEach;
  const char* ifField = "";  // counts only in rows where this field ...
  const char* is = "";       // ... has this value
};

const Link kLinks[] = {
    // A level, and who fights there
    {"instance", "level_cfg_id", "scene_cfg"},
    {"instance", "monster_level", "monster_value"},
    {"instance", "pre_instance_id", "instance", kLast},
    {"instance", "item_list first_drop", kGoods, kFirst},
    {"area_unlock", "open_level", "instance", kFirst},
    {"area_unlock", "item_id", kGoods, kFirst},
    {"instance", "chapter_id", "instance_chapter", kWhole, "node_type", "1"},  // others are on no map
    {"instance", "chapter_id", "instance_chapter", kWhole, "node_type", "2"},
    {"instance_worldmap", "chapter_id", "instance_chapter"},
    {"area_shade", "chapter_id", "instance_chapter"},
    {"worldtree_progress", "chapter_last_level", "instance"},
    {"instance_name", "id", "instance"},
    {"instance_rank", "level_id", "instance"},
    {"instance_rank", "firstitem_list item_list", kGoods, kFirst},
    {"instance_rank", "monster_entry elite_entry boss_entry", "entry_drop_weight", kHead},
    {"instance_rank", "monster_tag elite_tag boss_tag", "foe_tag", kFirst},
    {"instance_chapter", "low_star_chest mid_star_chest high_star_chest", kGoods, kFirst},
    {"chapter_introduc", "levelid", "instance"},
    {"chapter_introduc", "chapter_id", "instance_chapter"},
    {"scene_cfg", "battle_id", "battle"},
    {"scene_cfg", "collectionID", "collection"},
    {"scene_cfg", "battle_drop", "drop_group"},
    {"scene_cfg", "doa_idID", "dead_alive"},
    {"scene_cfg", "scene_info scene_info_boss", "*", kWhole},
    {"battle", "monsterGroupID", "foe"},
    {"foe", "roleID", "monster_property"},
    {"foe", "feature", "monster_feature"},
    {"foe_tag", "PassiveBuff", "entry"},
    {"monster_property", "role_res_id", "role_resource"},
    {"mosterSoundCfg", "id", "monster_property"},
    {"monster_property", "feature", "monster_feature"},
    {"monster_property", "hurt_material_id", "materialCfg"},
    {"role_resource", "ai_xml", "data/xml/XmlFsm/*.xml", kWhole},
    {"role_resource", "action_xml", "data/xml/ActionDatas/*.xml", kWhole},
    {"role_resource", "ik_xml", "data/xml/IKDatas/*.xml", kWhole},
    {"collection", "collectionDrop", "drop_group"},
    {"dead_alive", "dead_reward alive_reward", "drop_group"},
    {"sceneSoundCfg", "scene_id", "scene_cfg"},
    {"worldmapSoundCfg", "chapter_id", "instance_chapter"},
    {"sceneSoundCfg", "music_id small_monster_battle sound_id snapshorts", "soundCfg"},
    {"tombbell_controller", "instance_id", "instance"},
    {"rolecombatinfo", "monster_id", "monster_property"},
    {"rolecombat_reward", "BossDrop", "drop_group"},
    {"scene_cfg", "confusion_boss confusion_npc", "battle", kFirst},
    {"abyss", "MonsterGrop_ID", "abyss_monster_group"},
    {"abyss_monster_group", "Battle_Id", "foe"},
    {"abyss_monster_group", "Drop_Group", "drop_group"},
    {"level_building", "drop_id", "drop_group"},
    {"def_boss", "level_id", "instance"},
    {"npc_battle", "id", "monster_property"},
    {"npc_battle", "plotdialog_chain random_plotdialog", "PlotDialog", kFirst},
    {"chapter_activity", "instance_id", "instance"},
    {"chapter_activity", "activity_id", "chapter_activity_cfg"},
    {"chapter_activity_cfg", "instance_id", "instance"},

    // Modes
    {"endless_cloister", "scene_id", "scene_cfg"},
    {"endless_cloister", "next_id", "endless_cloister"},
    {"endless_cloister", "pass_award_icon first_drop_icon", kGoods, kFirst},
    {"endless_cloister_talent", "scene_id", "scene_cfg"},
    {"endless_cloister_talent", "next_id", "endless_cloister_talent"},
    {"endless_cloister_talent", "pass_award_icon first_drop_icon", kGoods, kFirst},
    {"daily_activity", "instance_id", "instance"},
    {"multiplayer_boss", "level_id", "instance"},
    {"multiplayer_nest", "drop_preview boss_drop repeat_drop repeat_drop_preview", kGoods, kFirst},
    {"warrior_trial", "boss_drop", "drop_group"},
    {"warrior_trial_battlearea", "scene_cfg_id", "scene_cfg"},
    {"warrior_trial_boss_random", "id", "foe"},
    {"warrior_trial_buff", "entry", "entry"},
    {"warrior_trial_rank", "rank_reward", kGoods, kFirst},
    {"warrior_trial_score", "daily_reward repeat_reward", kGoods, kFirst},
    {"warrior_trial_shop", "buff_list", "warrior_trial_buff", kFirst},
    {"trial_room", "monsterid", "foe"},
    {"PVP_Random", "scenceid", "scene_cfg"},
    {"PVP_Rank", "first_reward", "drop_group"},
    {"pvp_Rule", "effect_entry", "entry", kFirst},
    {"god_equip_default", "lightarm heavyarm helmet armor boots ornament", "equip"},
    {"god_Skill_default", "base_soulcore lightchain_soulcore heavychain_soulcore", "soulcore"},
    {"ghost_quailty", "role_skill_id", "skill_upgrade"},
    {"ghost_quailty", "grade_attr_id", "ghost_god_grade_attr"},
    {"output_level", "levelid", "instance"},
    {"output_level", "chapter_id", "instance_chapter"},
    {"output_level", "out_put", kGoods},
    {"onhook_level", "umlock_level", "instance"},
    {"onhook_level", "chapter", "instance_chapter"},
    {"onhook_level", "unlock_condition", "quest_onhook"},
    {"quest_onhook", "quest_open", "instance", kLast},

    // Blows, heroes and what they can
    {"skill_hurt", "effect_name block_effect steel_effect", "effectCfg"},
    {"skill_hurt", "sound_name block_sound steel_sound shield_sound", "soundCfg"},
    {"function_entry", "variable_pram", "buff_entry", kWhole, "function_type", "54"},
    {"skill_upgrade", "skillhurt_id", "skill_hurt"},
    {"skill_upgrade", "actions", "movements"},
    {"skill_combo", "skill_id", "skill_upgrade"},
    {"skill_link_group", "skillId", "skill_upgrade"},
    {"skill_tree", "skill_id", "skill_upgrade"},
    {"skill_tree_hurt", "hurt_id", "skill_hurt"},
    {"skill_tree_hurt", "unlock_item", kGoods},
    {"skill_tree_change", "skill_id", "skill_upgrade"},
    {"skill_hun", "soulCore_id", "soulcore"},
    {"skill_hun", "skill_id switch_skill_id", "skill_upgrade"},
    {"job_change", "role_resource", "role_resource"},
    {"role_property", "role_res_id", "role_resource"},
    {"role_SPState_info", "idleAnim", "movements"},
    {"role_SPstate", "animName", "movements"},
    {"role_hurt_anim", "hurt_anim stagger_anim be_broken_anim", "movements"},
    {"role_qte_action", "actions", "movements"},
    {"role_rollstate", "rollAnimName lRollAnimName rRollAnimName uRollAnimName dRollAnimName", "movements"},
    {"top_available", "top_available_tree_id", "top_available_tree"},
    {"top_available", "top_available_upgrade_id", "top_available_upgrade"},
    {"top_available", "unlock_top_available", "top_available"},
    {"top_available_upgrade", "entry", "entry"},
    {"top_available_upgrade", "upgrade_item", kGoods, kFirst},
    {"top_level", "top_available_points", kGoods, kFirst},

    // Items, and what is made of them
    {"drop_group", "probability", "drop_weight_group", kFirst},
    {"drop_weight_group", "weight", kGoods, kFirst},
    {"optional", "giftid", "item"},
    {"optional", "itemid", kGoods},
    {"equip", "require_role", "role_init"},
    {"equip", "suit_id", "suit"},
    {"equip", "equip_broke", kGoods, kFirst},
    {"equip", "pre_entry_id post_entry_id", "entry_drop_weight"},
    {"suit", "entry_id", "entry"},
    {"entry", "entry_pram", "attribute_entry", kWhole, "entry_type", "1"},
    {"entry", "entry_pram", "function_entry", kWhole, "entry_type", "3"},
    {"entry_drop_weight", "weight", "entry", kFirst},
    {"streng_consum", "consum_id consum2_id", kGoods},
    {"streng_consum", "entry_id", "entry"},
    {"refresh", "consum_id consum2_id", kGoods},
    {"evo_froge", "id evo_id", "equip"},
    {"evo_froge", "consum_id consum2_id consum3_id", kGoods},
    {"evolution_froge", "consum_id consum2_id consum3_id", kGoods},
    {"legend_froge", "equip_id", "equip"},
    {"legend_froge", "blueprint_id consum_id consum2_id", kGoods},
    {"compound_equip", "id", "equip"},
    {"compound_equip", "item_id_num1", kGoods, kFirst},
    {"compound_gem", "id item_id", kGoods},
    {"compound_soulcore", "id", kGoods},
    {"compound_soulcore", "item_id_num1", kGoods, kFirst},
    {"rune", "item_id", "item"},
    {"rune", "entry_id", "entry"},
    {"rune", "runewords_id", "rune_words"},
    {"rune_words", "rune_group", "rune_number"},
    {"rune_words", "entry1 entry2 entry3", "entry"},
    {"soulcore", "cherish_id", "soulcore"},
    {"soulcore", "plot_dialog", "PlotDialog"},
    {"soulcore", "yoke_id", "yoke"},
    {"soulcore", "skill1_id skill2_id skill3_id", "soulcore_skill"},
    {"soulcore", "attribute1_type attribute2_type attribute3_type", "entry"},
    {"soulcore", "soulcore_broke1 soulcore_broke2", kGoods},
    {"soulcore_skill", "entry_id", "entry"},
    {"soulcore_progress_consum", "base_consum1_id base_consum2_id", kGoods},
    {"yoke", "effect active_effect", "entry"},
    {"fashion_info", "unlock_price", kGoods, kFirst},
    {"fashion_info", "fashion_type", "fashion_type"},
    {"fashion_info", "job_limit", "role_init"},
    {"item", "effect_value", "fashion_info", kWhole, "effect_type", "26"},
    {"Item_Exchange", "item_id cast_id", kGoods},

    // Tasks, people and what they say
    {"quest", "complete_cond_param0", "instance", kWhole, "complete_cond_type0", "10102"},
    {"quest", "complete_cond_param0", "instance", kWhole, "complete_cond_type0", "10412"},
    {"quest", "accept_cond_val0", "quest", kWhole, "accept_cond_type0", "10801"},
    {"quest", "item1_id", kGoods},
    {"quest_part", "quest_param2", "instance", kWhole, "quest_type", "1"},
    {"quest_part", "quest_reward", "drop_group"},
    {"quest_part", "guid_id", "quest_guide"},
    {"quest_daily", "quest_reward", "drop_group"},
    {"quest_daily", "guid_id", "quest_guide"},
    {"quest_activity", "quest_reward", "drop_group"},
    {"quest_passport", "quest_reward", "drop_group"},
    {"quest_season", "quest_reward", "drop_group"},
    {"seven_daylist", "quest_reward", "drop_group"},
    {"seven_day", "daily_reward_item rush_purchase", kGoods, kFirst},
    {"seven_day", "daily_goal chapter_reward", "quest"},
    {"achievement", "RewardID", kGoods},
    {"item_part", "quest_reward", "drop_group"},
    {"item_part", "npc_id", "npc_property"},
    {"item_part", "PlotDialog_id", "PlotDialog"},
    {"worldtree_progress", "reward_item", kGoods, kFirst},
    {"PlotDialog", "next_dialog", "PlotDialog"},
    {"PlotDialogItem", "item_id", kGoods},
    {"npc_property", "res_id", "role_resource"},
    {"npc_property", "first_talking_id call_id", "talk"},
    {"npc_property", "talking_id", "talk", kBefore},
    {"npc_property", "talking_id", "instance", kBehind},
    {"npc_property", "func", "npc_func", kEach, "func_type", ""},  // otherwise it is a message for the level
    {"npc_relics", "npc_id", "npc_property"},
    {"npc_relics", "fashion_id", "fashion_info"},
    {"npc_relics", "level_id", "instance", kFirst},
    {"sensibility_event", "npc_id", "npc_sensibility"},
    {"sensibility_cfg", "sensibility_change", "npc_sensibility", kFirst},
    {"sensibility_event", "ploat_id", "PlotDialog"},
    {"PlotDialog", "sensibility_id", "sensibility_cfg"},
    {"npc_audio", "Id", "npc_property"},
    {"npc_audio", "audio_res", "soundCfg"},
    {"talk", "next_talk_id", "talk"},
    {"recommend_func", "guide_id", "quest_guide"},
    {"recommend", "item_id", kGoods},
    {"equip_recommend", "recommend1_weapon recommend1_soulcore", kGoods},
    {"system_guide", "system_award", kGoods},
    {"system_guide", "function_id", "function_open"},
    {"npc_func", "open_level_id close_level_id", "instance"},
    {"fight_guide", "level", "instance", kFirst},
    {"guide_1003", "close_level", "instance", kFirst},
    {"remind", "guide_id", "quest_guide"},

    // What is sold
    {"normal_exchangeShop", "goodsPool_id", "normal_goods"},
    {"normal_exchangeShop", "cost_id", kGoods},
    {"normal_goods", "items", kGoods, kFirst},
    {"normal_goods", "currency_type", kGoods},
    {"guild_item_produced", "drop", "drop_group"},
    {"axe_goods", "goods", kGoods, kFirst},
    {"chest_lottery", "lotteryItems", kGoods, kFirst},
    {"push_gift", "payid", "transactions"},
    {"push_gift", "rewarditem", kGoods, kFirst},
    {"sales/shop_goods", "items", kGoods, kFirst},
    {"sales/sale_shop", "good_id", "sales/shop_goods"},
    {"sales/daily_rewards_shop", "itemlist", kGoods, kFirst},
    {"sales/daily_rewards_shop", "price", "transactions"},
    {"sales/fund_info", "buy_reward", kGoods, kFirst},
    {"sales/fund_info", "price", "transactions"},
    {"sales/fund_quest", "fund_id", "sales/fund_info"},
    {"sales/fund_quest", "reward", kGoods, kFirst},
    {"sales/hunYuShop", "reward first_buy_reward", kGoods, kFirst},
    {"sales/hunYuShop", "transactions_id", "transactions"},
    {"sales/instance_chapter_package", "itemlist", kGoods, kFirst},
    {"sales/moon_card", "buy_reward day_reward", kGoods, kFirst},
    {"sales/moon_card", "price", "transactions"},
    {"sales/packages", "item.key", kGoods},
    {"sales/packages", "currency_type", kGoods},

    // Sounds and films
    {"soundCfg", "audio_bank", "streaming/AudioBank/*", kWhole},
    {"uiSoundCfg", "sound_id", "soundCfg"},
    {"scene_cfg", "bgm_ids other_sound_ids", "soundCfg"},
    {"role_resource", "sound_ids", "soundCfg"},
    {"soulcore", "introduce_audio", "soundCfg"},
    {"PlotDialog", "dialog_sound bgm", "soundCfg"},
    {"PlotDialogItem", "sound_id", "soundCfg"},
    {"handbook_music", "sound_id", "soundCfg"},
    {"handbook_music", "pic_res", "assets/Prefab/UI/$HandbookScreen/$Music/*.png.texture", kWhole},
    {"handbook_world", "pic_res", "assets/Prefab/UI/$HandbookScreen/$WorldTree/*.sprite", kWhole},
    {"worldmapSoundCfg", "sound1_id sound2_id sound3_id", "soundCfg"},
    {"movie_subtitle", "id", "streaming/*", kWhole},
};

const EnumNames kAfterLevel("LevelIsWon = 10102, WonInHaskWorld = 10410, WonInSecondWorld = 10412"),
    kOpensTask("HeroHasLevel = 10301, TaskIsDone = 10801");

// Numbers that stand for words of the game.
const struct {
  const char *table, *fields;
  const EnumNames& words;
} kKinds[] = {
    {"entry", "entry_type", NamesOf(ENTRY_TYPE())},
    {"entry", "trigger_event", NamesOf(ENTRY_TRIGGER_TYPE())},
    {"entry", "condition1 condition2 condition3", NamesOf(ENTRY_CONDITION_TYPE())},
    {"function_entry", "function_type", NamesOf(ENTRY_FUCTION_TYPE())},
    {"buffer", "magic_type", NamesOf(MagicType())},
    {"function_open", "id", NamesOf(FunctionType())},
    {"equip", "quality", NamesOf(ItemOREquipQuality())},
    {"equip", "wear_pos", NamesOf(RoleEquipType())},
    {"item", "quality", NamesOf(ItemOREquipQuality())},
    {"quest", "complete_cond_type0", kAfterLevel},
    {"quest_daily", "quest_type", NamesOf(QuestCompleteType())},
    {"quest_part", "quest_type", NamesOf(QuestCompleteType())},
    {"quest", "accept_cond_type0 accept_cond_type1", kOpensTask},
};

// Rows that code names.
const struct {
  const char* table;
  const EnumNames& ids;
} kKnown[] = {
    {"item", NamesOf(KnownItem())},
    {"instance", NamesOf(KnownLevel())},
    {"role_init", NamesOf(KnownHero())},
    {"global", NamesOf(KnownGlobal())},
};

struct TableFields {
  const char *table, *fields;
};

// What no row can be without.
const TableFields kNeeded[] = {
    {"foe", "roleID maxMount sameTimeMount firstRefreshGoupID nextRefreshGroupID"},
    {"monster_property", "role_res_id height"},
    {"quest_daily", "quest_type quest_reward"},
    {"normal_goods", "price currency_type"},
    {"buff_entry", "duration_pram"},
    {"fashion_info", "fashion_icon fashion_type"},
};

// Times in ms: who writes 5 means seconds.
const TableFields kTimes[] = {
    {"buff_entry", "duration_pram interval"},
    {"buffer", "duration interval"},
    {"entry", "entry_duration"},
    {"monster_property", "switch_target_duration hurt_material_time"},
    {"skill_upgrade", "cd"},
    {"yoke", "cd"},
};

// Rows of a table are told apart by their first field, and by difficulty_id where there is one. Here it takes more.
const std::unordered_map<std::string, const char*> kKeys = {
    {"PVP_Rank", "level"},
    {"battle", "level"},
    {"buff_entry", "level"},
    {"buffer", "level"},
    {"camp_level", "grouplevel"},
    {"chapter_introduc", "levelid"},
    {"daily_activity", "week"},
    {"equip", "require_role"},
    {"equip_arrow", "level_min exlevel_min score_min"},
    {"equip_recommend", "job order"},
    {"fashion_type", "job status"},
    {"ghost_god_grade_attr", "level"},
    {"ghost_god_star_up", "quaility"},
    {"ghost_quailty", "quailty"},
    {"god_Skill_default", "role_id job_id"},
    {"god_equip_default", "role_id"},
    {"groove", "equip_pos"},
    {"instance", "diffcult"},
    {"instance_name", "diffcult"},
    {"instance_Entry", "diffcult"},
    {"instance_rank", "diffcult rank_id"},
    {"instance_worldmap", "chapter_id"},
    {"job_change", "job"},
    {"movie_subtitle", "step"},
    {"npc_audio", "animation"},
    {"onhook_level", "chapter"},
    {"output_level", "levelid"},
    {"quest_activity", "id"},
    {"refresh", "quality"},
    {"role_SPState_info", "statusId"},
    {"role_SPstate", "statusId nextStatusId"},
    {"role_hurt_anim", "roleStatus atk_type is_in_air"},
    {"role_property", "level"},
    {"role_qte_action", "id"},
    {"role_rollstate", "statusId"},
    {"role_status_toughness", "statusId"},
    {"rolecombatinfo", "job camp"},
    {"rune_words", "level"},
    {"sales/sale_shop", "good_id"},
    {"scene_cfg", "level"},
    {"score", "monster_level"},
    {"skill_chain", "skillchain_type"},
    {"skill_hun", "only_id"},
    {"skill_hurt", "skill_level"},
    {"skill_link", "statusId"},
    {"skill_link_group", "skillPosIndex jobID"},
    {"skill_tree_change", "job job_sign"},
    {"skill_tree_hurt", "skill_stagemin"},
    {"skill_upgrade", "level"},
    {"soulcore_exp", "soulcore_level quality"},
    {"soulcore_progress_consum", "progress_level"},
    {"soulcore_skill", "skill_level"},
    {"soulcore_starup_add", "star_level"},
    {"streng_consum", "quality equip_level streng_level"},
    {"evolution_froge", "equip_hardmode"},
    {"suit", "wear_count"},
    {"tombbell_controller", "diffcult group_id"},
    {"top_available_upgrade", "level"},
    {"warrior_trial", "diffcult"},
    {"worldmapSoundCfg", "chapter_id"},
    {"yoke", "effect_star"},
};

std::vector<std::string> NamesIn(std::string value, Part part) {
  if (part == kWhole) return {value};
  if (part == kHead) return {value.substr(0, value.find(';'))};
  const size_t bar = value.find('|');
  if (part == kBefore) value = value.substr(0, bar);
  if (part == kBehind) value = bar == value.npos ? "" : value.substr(bar + 1);
  std::vector<std::string> names;
  for (auto& group : Split(Replace(value, "|", ";"), ';')) {
    auto parts = Split(Replace(Replace(group, "$", ","), ":", ","), ',');
    if (part == kFirst) parts.resize(1);
    if (part == kLast) parts.erase(parts.begin(), parts.end() - 1);
    for (auto& name : parts) names.emplace_back(Trim(name));
  }
  return names;
}

class TableChecks final : public ContentChecker {
 public:
  explicit TableChecks(const ContentChecker& shared) : ContentChecker(shared) {}

  void Check() {
    for (auto& link : kLinks) CheckLink(link);
    CheckNumbers();
    CheckKnownIds();
    for (auto& [name, table] : sources_.tables) {
      CheckTexts(name, table);
      CheckManners(name, table);
      CheckPaths(name, table);
      CheckTwice(name, table);
    }
    CheckPortraits();
    CheckSounds();
    CheckStates();
    CheckWays();
    CheckPromises(sources_, [this](auto& table, auto& value, auto& what) { MistakeInTable(table, value, what); });
  }

 private:
  void CheckLink(const Link& link) {
    auto& table = Table(link.table);
    for (auto& field : Split(link.fields, ' ')) {
      if (table.type && !table.type->FindFieldByName(field.substr(0, field.find('.'))))
        Give("ContentLinks.cpp: " + std::string(link.table) + " has no field " + field);
      for (auto& value : table.At(field)) {
        if (*link.ifField && In(link.table, value.row, link.ifField) != link.is) continue;
        for (auto& name : NamesIn(value.text, link.part))
          if (!IsThere(name, link.target))
            MistakeInTable(link.table, value, Missing(field, name, link.target));
          else if (std::string_view(link.table) == link.target && name == In(link.table, value.row, KeyOf(table)))
            MistakeInTable(link.table, value, field + ": " + name + " is this row itself");
        if (link.part == kFirst && std::string_view(link.target) == kGoods) CheckCounts(link.table, field, value);
      }
    }
  }

  // "1001$200;2001$1"
  void CheckCounts(const std::string& table, const std::string& field, const Value& value) {
    for (auto& group : Split(value.text, ';')) {
      const auto parts = Split(Replace(Replace(group, "$", ","), ":", ","), ',');
      if (!group.empty() && parts[0] != "0" &&
          (parts.size() < 2 || ParseNumber<int32>(Trim(parts[1])).value_or(0) <= 0))
        MistakeInTable(table, value, field + ": " + group + " doesn't say how many");
    }
  }

  void CheckNumbers() {
    auto forEach = [&](auto& list, auto check) {
      for (auto& one : list)
        for (auto& field : Split(one.fields, ' '))
          for (auto& value : Table(one.table).At(field))
            if (const std::string mistake = check(one, ParseNumber<int32>(value.text).value_or(0)); !mistake.empty())
              MistakeInTable(one.table, value, field + ": " + mistake);
    };
    forEach(kKinds, [](auto& kind, int32 number) {
      const bool isKnown = number == 0 || std::ranges::count(kind.words.Values(), number, &EnumNames::Value::value);
      return isKnown ? "" : "there is no kind " + std::to_string(number);
    });
    for (auto& [table, fields] : kNeeded)
      for (auto& field : Split(fields, ' '))
        for (auto& row : Table(table).At(KeyOf(Table(table))))
          if (In(table, row.row, field).empty()) MistakeInTable(table, row, field + " is missing or 0");
    for (auto& [name, table] : sources_.tables)
      for (auto& [field, values] : table.written) {
        const std::string most = field.ends_with("min") ? field.substr(0, field.size() - 3) + "max" : "";
        if (table.written.contains(most))
          for (auto& least : values)
            if (const auto limit = ParseNumber<int32>(In(name, least.row, most));
                limit && ParseNumber<int32>(least.text) > limit)
              MistakeInTable(name, least, field + ": " + least.text + " is above " + most);
      }
    forEach(kTimes, [](auto&, int32 time) {
      return time > 0 && time < 100 ? std::to_string(time) + " ms are over at once" : "";
    });
  }

  // Content without heroes is only a part of a game, and needn't have them.
  void CheckKnownIds() {
    if (Table("role_init").rows.empty()) return;
    for (auto& [table, ids] : kKnown)
      for (auto& [name, id] : ids.Values())
        if (!NamesOf(table).contains(std::to_string(id)))
          Mistake(FileOf(table), 1,
                  "there is no " + std::to_string(id) + ", which data/KnownIds.h calls " + std::string(name));
  }

  // Rows are copies of others. Who writes a value as nobody else does has often slipped: "10o1" or "1001,5" among
  // "1001$5". Often, not always: somebody is the first to need another kind of value.
  void CheckManners(const std::string& name, const TableText& table) {
    for (auto& [field, values] : table.written) {
      auto isWord = [](auto& text) { return text.find_first_not_of(" +-.,:;|$/0123456789") != text.npos; };
      auto manner = [&](auto& text) { return (isWord(text) ? "a" : "1") + SignsIn(text); };
      const std::string &first = values.front().text, &middle = values[values.size() / 2].text;
      // The form that two of three samples share is taken for the usual one.
      const std::string usual =
          manner(first) == manner(values.back().text) && manner(first) != manner(middle) ? first : middle;
      if (values.size() < 4 || name == "global" || field == "func") continue;  // there each row is something else
      auto isBelow0 = [&](auto& text) { return !isWord(text) && text.starts_with('-') && text != "-1"; };
      auto isOther = [&](auto& text) {
        auto usually = SignsIn(usual), here = SignsIn(text);
        return !text.empty() && !isWord(usual) && !usually.empty() && here != usually &&
               (usually + here).find_first_not_of(',') != text.npos;  // lists may be longer
      };
      auto hasOther = [&](auto partOf) {
        return [&, partOf](auto& text) {
          return isWord(usual) && values.size() > 9 && !partOf(usual).empty() && !text.empty() &&
                 partOf(text) != partOf(usual);
        };
      };
      auto tell = [&](auto isOdd) {
        auto odd = std::ranges::find_if(values, isOdd, &Value::text);
        if (odd != values.end() && !isOdd(usual) &&
            std::ranges::all_of(values, [&](auto& other) { return other.text == odd->text || !isOdd(other.text); }))
          RemarkInTable(name, *odd, field + ": " + odd->text + " is written like no other, such as " + usual);
      };
      tell(isWord);
      tell(isBelow0);
      tell(isOther);
      tell(hasOther(&EndingOf));
      tell(hasOther(&AtlasOf));
    }
  }

  // ".prefab" of a path.
  static std::string EndingOf(const std::string& text) {
    const size_t end = text.rfind('.');
    return text.find('/') == text.npos || end == text.npos ? "" : text.substr(end);
  }
  // "Equip," of "Equip,Sword2".
  static std::string AtlasOf(const std::string& text) { return text.substr(0, text.find(',') + 1); }

  // What parts the first group: "$" in "1001$5;1002$5".
  static std::string SignsIn(const std::string& text) {
    std::string signs;
    for (char c : text.substr(0, text.find(';')))
      if (std::string_view(",$:|").find(c) != std::string_view::npos) signs += c;
    return signs;
  }

  // Where most rows name a text of the language table, all do.
  void CheckTexts(const std::string& name, const TableText& table) {
    if (name == "language") return;
    const auto& texts = NamesOf("language");
    for (auto& [field, values] : table.written) {
      const auto known = std::ranges::count_if(values, [&](auto& value) { return texts.contains(value.text); });
      if (known * 2 < std::ssize(values)) continue;
      for (auto& value : values)
        for (auto& key : Split(value.text, ','))
          if (!IsThere(key, "language")) MistakeInTable(name, value, Missing(field, key, "language"));
    }
  }

  // Foes who are there twice would fight as the first of them.
  void CheckTwice(const std::string& name, const TableText& table) {
    auto more = kKeys.find(name);
    std::vector<std::string> fields = Split(more == kKeys.end() ? "" : more->second, ' ');
    fields.push_back("difficulty_id");
    std::vector<std::string> keys(table.rows.size());
    for (auto& field : fields)
      for (auto& value : table.At(field)) keys.at(value.row) += field + value.text + " ";
    auto check = [&](const std::string& field) {
      std::unordered_map<std::string, size_t> lines;
      for (auto& value : table.At(field)) {
        auto [line, isNew] = lines.try_emplace(keys.at(value.row) + value.text, value.line);
        if (!isNew)
          MistakeInTable(name, value,
                         field + ": " + value.text + " is there already, in line " + std::to_string(line->second));
      }
    };
    check(KeyOf(table));
    if (name == "soundCfg" || name == "effectCfg") check("name");  // these are called by their names, too
  }

  // --- paths ---

  // "{0}" stands for a number, and some tables leave out the folder or the ending.
  bool IsFile(std::string path) {
    path = Lower(path.substr(0, path.find('{')));
    if (sources_.files.contains("assets/" + path)) return true;
    return std::ranges::any_of(sources_.files, [&](auto& file) {
      const size_t at = file.first.find(path);
      return at != path.npos && (at == 0 || file.first[at - 1] == '/' || path[0] == '/');
    });
  }

  void CheckPaths(const std::string& name, const TableText& table) {
    for (auto& [field, values] : table.written)
      for (auto& value : values)
        for (auto& part : Split(Replace(value.text, ";", ","), ',')) {
          const bool isPath = (part.find('$') != part.npos && part.find('/') != part.npos) ||
                              part.ends_with(".prefab") || part.ends_with(".sprite");
          if (isPath && !IsFile(part)) MistakeInTable(name, value, field + ": there is no " + part);
        }
  }

  // "sprite how template"; a * stands for the same in both.
  void CheckPortraits() {
    const std::string file = "streaming/Portraits.txt";
    for (auto& line : ReadLines(ReadFile(sources_.folder + "/" + file).value_or(""))) {
      const std::string path = line.text.substr(line.text.rfind(' ') + 1);
      if (!IsFile(path.substr(0, path.find('*'))))
        Mistake(file, static_cast<size_t>(line.number), "there is no " + path);
    }
  }

  // --- sounds ---

  void CheckSounds() {
    std::unordered_map<std::string, std::string> banks;  // by event
    auto forEach = [&](auto check) {
      for (auto& [path, file] : sources_.files)
        if (path.ends_with(".bank")) {
          const std::string text = *ReadFile(sources_.folder + "/" + file);
          for (auto& event : AudioEvents::ReadBank(text)) check(event, file, LineAt(text, text.find(event.path + " ")));
        }
    };
    forEach([&](auto& event, auto& file, size_t) { banks[event.path] = file.substr(file.rfind('/') + 1); });
    forEach([&](auto& event, auto& file, size_t line) {
      for (auto& [level, other] : event.levels)
        if (!other.empty() && !banks.contains(other)) Mistake(file, line, "there is no event " + other);
      CheckLength(event, file, line);
    });
    for (auto& event : Table("soundCfg").At("audio_event"))
      if (const std::string bank = In("soundCfg", event.row, "audio_bank"); banks[event.text] != bank)
        MistakeInTable("soundCfg", event, "audio_event: there is no " + event.text + " in " + bank);

    std::unordered_set<std::string> there;
    for (auto& id : Table("uiSoundCfg").At("id")) there.insert(id.text);
    for (auto& [name, id] : ::NamesOf(UISoundID()).Values())
      if (!there.empty() && !there.contains(std::to_string(id)))
        Mistake("tables/uiSoundCfg.txt", 1, "there is no row " + std::to_string(id) + " for " + std::string(name));
  }

  // A sound may be shorter than its bank says, a loop may not: it would pause before it begins anew.
  void CheckLength(const AudioEvents::Description& event, const std::string& file, size_t line) {
    const std::string name = PathOf(event.path, "streaming/Sounds/*.txt");
    const auto text = ReadFile(sources_.folder + "/" + name);
    if (!text) return Mistake(file, line, "there is no " + name);
    try {
      const int32 length = ToInt(Synth::LengthOf(*text) * 1000 + 0.5f);
      if (length == 0) Mistake(name, 1, "there are no tones");
      if (event.loop ? length != event.length : length > event.length)
        Mistake(file, line, event.path + ": " + name + " lasts " + std::to_string(length) + " ms");
    } catch (const LineMistake& mistake) {
      Mistake(name, static_cast<size_t>(mistake.line), mistake.what());
    } catch (const std::exception& mistake) { Mistake(name, 1, mistake.what()); }
  }

  // Where a task leads: "1,1012" to a level, "2,104" to somebody in the city.
  void CheckWays() {
    for (auto& talks : Table("npc_property").At("talking_id"))
      if (talks.text.find(';') != talks.text.npos ||
          NamesIn(talks.text, kBefore).size() !=
              NamesIn(talks.text, kBehind).size() + (talks.text.find('|') != talks.text.npos))
        MistakeInTable("npc_property", talks, "talking_id: between two talks is one level, as in 10004,10006|1012");
    for (auto& way : Table("quest").At("quest_extend1")) {
      const auto parts = Split(way.text, ',');
      const std::string target = parts[0] == "1" ? "instance" : parts[0] == "2" ? "npc_property" : "";
      if (!target.empty() && !IsThere(parts.back(), target))
        MistakeInTable("quest", way, Missing("quest_extend1", parts.back(), target));
    }
  }

  // Kind 31 gives the affix that stands at its place in "value".
  void CheckStates() {
    for (auto& kinds : Table("buffer").At("hurt_type")) {
      const auto numbers = Split(kinds.text, ';');
      auto values = Split(In("buffer", kinds.row, "value"), ';');
      if (values.size() != numbers.size())
        MistakeInTable("buffer", kinds, "hurt_type: each kind has its number in value");
      values.resize(numbers.size());
      for (size_t i = 0; i < numbers.size(); i++) {
        if (!BuffItemCtrl::IsKind(ParseNumber<int32>(numbers[i]).value_or(0)))
          MistakeInTable("buffer", kinds, "hurt_type: there is no kind " + numbers[i]);
        if (numbers[i] == "31" && (values[i].empty() || !IsThere(values[i], "entry")))
          MistakeInTable("buffer", kinds, Missing("value", values[i], "entry"));
      }
    }
    for (auto& given : Table("skill_hurt").At("buff_add"))
      for (auto& state : Split(given.text, '|')) {
        auto isIt = [&](auto& id) { return id.text + "," + In("buffer", id.row, "level") == state; };
        if (std::ranges::none_of(Table("buffer").At("id"), isIt))
          MistakeInTable("skill_hurt", given, "buff_add: no row of buffer has id and level " + state);
      }
    for (auto& interval : Table("buffer").At("interval"))
      if (In("buffer", interval.row, "count").empty())
        MistakeInTable("buffer", interval, "interval: without a count it acts only once");
  }
};

}  // namespace

std::string ContentSources::ControllerOf(const std::string& prefab) const {
  return ValueIn(ReadFile(folder + "/assets/" + prefab).value_or(""), " controller: ");
}

void CheckLinks(const ContentSources& sources, ContentReport& report) {
  ContentChecker::Names names;
  const ContentChecker shared(sources, report, names);
  CheckFigures(shared);
  TableChecks(shared).Check();
  CheckXml(shared);
  CheckLevels(shared);
}
