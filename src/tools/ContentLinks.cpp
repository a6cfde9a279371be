#include "tools/ContentLinks.h"

#include <pugixml.hpp>

#include "audio/UISoundID.h"
#include "battle/StateEventType.h"
#include "battle/action/ActionEventDataBase.h"
#include "battle/action/EventNames.h"
#include "battle/action/editor/ActionEventBase.h"
#include "battle/mind/FsmConditions.h"
#include "battle/mind/FsmStateEvents.h"
#include "battle/mind/StateAnimation.h"
#include "battle/skill/buffs/BuffItemCtrl.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioEvents.h"
#include "engine/audio/Synth.h"
#include "engine/files/Files.h"
#include "engine/template/FieldText.h"
#include "engine/template/Templates.h"
#include "engine/template/Wiring.h"
#include "lang/Lists.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "level/XoqTriggerActionType.h"
#include "net/send/Quests.h"
#include "tools/ContentPromises.h"
#include "ui/ScreenRows.h"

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
  // do is "movements", the points on them "points".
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
    {"monster_property", "feature", "monster_feature"},
    {"monster_property", "hurt_material_id", "materialCfg"},
    {"role_resource", "ai_xml", "data/xml/XmlFsm/*.xml", kWhole},
    {"role_resource", "action_xml", "data/xml/ActionDatas/*.xml", kWhole},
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

// The same for attributes of XML files, by their folder in data/xml.
const Link kXmlLinks[] = {
    {"ActionDatas", "hurtID", "skill_hurt"},
    {"ActionDatas", "hitDirectionParent", "points"},
    {"ActionDatas", "parentTransformName", "points", kWhole, "eventType", "ADD_ATTACK_AREA"},
    {"ActionDatas", "hurt", "skill_hurt"},
    {"ActionDatas", "sound", "soundCfg"},
    {"ActionDatas", "of", "effectCfg soundCfg"},
    {"ActionDatas", "effectName", "effectCfg"},
    {"ActionDatas", "soundName", "soundCfg"},
    {"ActionDatas", "soundID", "soundCfg"},
    {"ActionDatas", "param", "data/xml/Emissions/emissionGroup/*.bytes", kWhole, "eventName", "PLAY_EMISSION"},
    {"ActionDatas", "param", "skill_upgrade", kWhole, "eventName", "START_SKILL"},
};

// Who hears of a level's events.
const EnumNames kChannels(
    "LevelEvents, LevelControllerEvents, SceneInteraction, HeroEvents, AllCameraStartEvents, "
    "AllRealCameraEvents, ComplexShakeEvents, LevelGuide, AllTriggersEvents, AllAirwallEvents, SceneObjEvents, "
    "SceneAttributeEvents, "
    "TrapEvents");

const EnumNames kSwitch("true, false, True, False");

// Attributes that are words of the game.
const struct {
  const char *folder, *attribute;
  std::vector<const EnumNames*> words;
} kWords[] = {
    {"ActionDatas", "eventType", {&NamesOf(ActionEventType())}},
    {"ActionDatas", "eventName", {&NamesOf(EventNameType()), &NamesOf(AreaEventNameType())}},
    {"ActionDatas", "what", {&NamesOf(EventNameType()), &NamesOf(AreaEventNameType())}},
    {"SceneDatas", "actionType", {&NamesOf(XoqTriggerActionType())}},
    {"SceneDatas", "action", {&NamesOf(XoqTriggerActionType())}},
    {"SceneDatas", "triggerOn", {&NamesOf(XoqTriggerEventType())}},
    {"SceneDatas", "eventName", {&kChannels}},
    {"SceneDatas", "Active", {&kSwitch}},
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
    {"warrior_trial", "Level"},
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

size_t LineAt(const std::string& text, size_t place) {
  const auto end = text.begin() + static_cast<ptrdiff_t>(std::min(place, text.size()));
  return static_cast<size_t>(std::count(text.begin(), end, '\n')) + 1;
}

// The rest of the line behind these words.
std::string ValueIn(const std::string& text, const std::string& words) {
  const size_t at = ("\n" + text).find(words);
  return at == text.npos ? "" : text.substr(at + words.size() - 1, text.find('\n', at + 1) - at - words.size() + 1);
}

struct XmlFile {
  std::string path, text;
  pugi::xml_document document;

  XmlFile(const ContentSources& sources, const std::string& name) {  // without such a file it is empty
    auto found = sources.files.find(Lower(name));
    if (found == sources.files.end()) return;
    path = found->second;
    text = *ReadFile(sources.folder + "/" + path);
    document.load_buffer(text.data(), text.size());
  }
  std::vector<pugi::xml_node> All(const std::string& name) const {
    std::vector<pugi::xml_node> nodes;
    for (auto& found : document.select_nodes(("//" + name).c_str())) nodes.push_back(found.node());
    return nodes;
  }
  size_t LineOf(pugi::xml_node node, const std::string& attribute) const {
    const size_t begin = static_cast<size_t>(node.offset_debug());
    const size_t at = node.attribute(attribute.c_str()) ? text.find(" " + attribute + "=", begin) : begin;
    return LineAt(text, at);
  }
};

class Checker {
 public:
  Checker(const ContentSources& sources, ContentReport& report) : sources_(sources), report_(report) {}

  void Check() {
    CheckFigures();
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
    CheckXml();
    CheckAttributes();
    CheckScreens();
    CheckWidgets();
    CheckLevels();
    CheckLevelTexts();
    CheckBattles();
    CheckMaps();
    CheckStates();
    CheckWays();
    CheckPromises(sources_, [this](auto& table, auto& value, auto& what) { MistakeInTable(table, value, what); });
  }

 private:
  using Value = TableText::Value;

  const TableText& Table(const std::string& name) const {
    static const TableText kNone;
    auto found = sources_.tables.find(name);
    return found == sources_.tables.end() ? kNone : found->second;
  }
  // Of one row; empty when it says nothing there.
  std::string In(const std::string& table, size_t row, const std::string& field) const {
    for (auto& value : Table(table).At(field))
      if (value.row == row) return value.text;
    return "";
  }

  void Mistake(const std::string& file, size_t line, const std::string& what) {
    const std::string mistake = sources_.folder + "/" + file + ":" + std::to_string(line) + ": " + what;
    if (!Has(report_.mistakes, mistake)) report_.mistakes.push_back(mistake);
  }
  static std::string FileOf(const std::string& table) {
    return (table.find('/') == table.npos ? "tables/" : "") + table + ".txt";
  }
  void MistakeInTable(const std::string& table, const Value& value, const std::string& what) {
    Mistake(FileOf(table), value.line, what);
  }

  // What may be meant, though nobody else writes so.
  void Remark(const std::string& file, size_t line, const std::string& what) {
    const std::string remark = sources_.folder + "/" + file + ":" + std::to_string(line) + ": " + what;
    if (!Has(report_.remarks, remark)) report_.remarks.push_back(remark);
  }
  void RemarkInTable(const std::string& table, const Value& value, const std::string& what) {
    Remark(FileOf(table), value.line, what);
  }

  // --- names of rows ---

  // Rows are named by their first field.
  static std::string KeyOf(const TableText& table) { return table.type ? table.type->field(0)->name() : ""; }

  const std::unordered_set<std::string>& NamesOf(const std::string& table) {
    auto [names, isNew] = names_.try_emplace(table);
    if (isNew)
      for (auto& field : {KeyOf(Table(table)), std::string("name")})
        for (auto& value : Table(table).At(field)) names->second.insert(value.text);
    return names->second;
  }

  // "/data/a.xml" and "event:/ui/back" are names, too.
  static std::string PathOf(const std::string& name, const std::string& target) {
    const size_t root = name.starts_with('/') ? 0 : name.find(":/") + 1;
    return Replace(target, "*", name[root] == '/' ? name.substr(root + 1) : name);
  }

  bool IsThere(const std::string& name, const std::string& target) {
    if (name.empty() || name == "0" || name == "-1" || name[0] == '{') return true;
    if (target.find('*') != target.npos) return sources_.files.contains(Lower(PathOf(name, target)));
    return std::ranges::any_of(Split(target, ' '), [&](auto& table) { return NamesOf(table).contains(name); });
  }

  static std::string Missing(const std::string& field, const std::string& name, const std::string& target) {
    if (target.find('*') != target.npos) return field + ": there is no " + PathOf(name, target);
    return field + ": there is no " + name + " in " + Replace(target, " ", ", ");
  }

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

  // A battle that more have is a common one.
  void CheckBattles() {
    std::map<std::string, std::vector<const Value*>> levels;
    for (auto& battles : Table("scene_cfg").At("battle_id"))
      for (auto& battle : Split(battles.text, ',')) levels[battle].push_back(&battles);
    for (auto& [battle, where] : levels)
      if (where.size() == 2)
        RemarkInTable("scene_cfg", *where[1],
                      "battle_id: " + battle + " is the battle of " + In("scene_cfg", where[0]->row, "id") + ", too");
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

  // --- XML ---

  // "hurtID: there is no 9 in skill_hurt" is told where hurtID stands.
  void MistakeIn(const XmlFile& xml, pugi::xml_node node, const std::string& what) {
    Mistake(xml.path, xml.LineOf(node, what.substr(0, what.find(':'))), what);
  }

  void CheckXml() {
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("data/xml/actiondatas/")) continue;
      const XmlFile xml(sources_, path);
      for (auto& point : xml.All("vpItem")) names_["points"].insert(point.attribute("name").value());
    }
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("data/xml/") || !path.ends_with(".xml")) continue;
      const XmlFile xml(sources_, path);
      auto isIn = [&](std::string folder) { return file.starts_with("data/xml/" + folder + "/"); };
      for (auto& node : xml.All("*")) {
        CheckSiblings(xml, node);
        for (auto& link : kXmlLinks) {
          const std::string name = node.attribute(link.fields).value();
          const bool counts =
              isIn(link.table) && (!*link.ifField || std::string_view(link.is) == node.attribute(link.ifField).value());
          if (counts && !IsThere(name, link.target)) MistakeIn(xml, node, Missing(link.fields, name, link.target));
        }
        for (auto& word : kWords) {
          const std::string_view name = node.attribute(word.attribute).value();
          if (!name.empty() && name[0] != '{' && isIn(word.folder) &&
              std::ranges::none_of(word.words, [&](auto* words) { return words->Find(name); }))
            MistakeIn(xml, node, word.attribute + (": there is no word " + std::string(name)));
        }
        CheckPlace(xml, node, node.child_value(), 3);
        for (auto& attribute : node.attributes())
          if (const std::string_view name = attribute.name(); name != "range")
            CheckPlace(xml, node, attribute.value(), name == "spriteSize" ? 2 : 3);
        if (isIn("XmlFsm")) CheckMind(xml, node);
        if (node.name() == std::string_view("StateMachine")) CheckBeginning(xml, node);
        if (isIn("ActionDatas")) CheckAction(xml, node);
        if (node.name() == std::string_view("pointItem") && node.attribute("radius").value() == std::string_view("0"))
          MistakeIn(xml, node, "radius: a blow of 0 m hits nobody");
      }
    }
  }

  // Only the first of a name is found.
  void CheckSiblings(const XmlFile& xml, pugi::xml_node node) {
    const std::string name = node.attribute("name").value();
    for (auto other = node.next_sibling(node.name()); other && !name.empty(); other = other.next_sibling(node.name()))
      if (other.attribute("name").value() == name)
        MistakeIn(xml, other,
                  "name: " + name + " is there already, in line " + std::to_string(xml.LineOf(node, "name")));
  }

  // An element has the attributes and parts that all others of its kind have.
  void CheckAttributes() {
    struct Kind {
      std::vector<std::pair<std::string, size_t>> places;
      std::map<std::string, std::unordered_set<size_t>> have;
      std::unordered_set<std::string> optional;  // "0" and "" say as much as nothing
    };
    std::map<std::string, Kind> kinds;
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("data/xml/") || !path.ends_with(".xml")) continue;
      const XmlFile xml(sources_, path);
      for (auto& node : xml.All("*")) {
        if (node.attribute("like")) continue;  // the other says it
        std::string name = Split(path, '/')[2] + node.name();
        for (const char* part : {"eventType", "type", "action", "actionType"}) name += node.attribute(part).value();
        Kind& kind = kinds[name];
        for (auto& attribute : node.attributes()) {
          kind.have[attribute.name()].insert(kind.places.size());
          const std::string value = attribute.value();
          if (value.empty() || value == "0") kind.optional.insert(attribute.name());
        }
        for (auto& part : node.children())
          if (*part.name()) kind.have[part.name()].insert(kind.places.size());
        kind.places.push_back({file, xml.LineOf(node, "")});
      }
    }
    for (auto& [name, kind] : kinds)
      for (auto& [attribute, having] : kind.have)
        for (size_t i = 0; i < kind.places.size(); i++)
          if (!having.contains(i) && !kind.optional.contains(attribute) && kind.places.size() > 9 &&
              having.size() + 1 == kind.places.size())
            Remark(kind.places[i].first, kind.places[i].second, "there is no " + attribute + ", which all others say");
  }

  // "(0,1.5,2)", or "(40,20)" for a size
  void CheckPlace(const XmlFile& xml, pugi::xml_node node, const std::string& text, size_t count) {
    if (!text.starts_with('(') || text.find('{') != text.npos) return;
    const auto numbers = Split(text.substr(1, text.size() - 2), ',');
    auto isNumber = [](auto& number) { return ParseNumber<float>(Trim(number)).has_value(); };
    if (numbers.size() != count || !text.ends_with(')') || !std::ranges::all_of(numbers, isNumber))
      MistakeIn(xml, node, text + " isn't like " + (count == 2 ? "(40,20)" : "(0,1.5,2)"));
  }

  // It, and those that it is like.
  std::vector<XmlFile> MindsOf(const std::string& path) const {
    std::vector<XmlFile> minds;
    for (std::string name = path; !name.empty();) {
      const XmlFile& mind = minds.emplace_back(sources_, name);
      const std::string like = mind.document.document_element().attribute("like").value();
      name = like.empty() ? "" : "data/xml/XmlFsm/" + like + ".xml";
    }
    return minds;
  }

  void CheckBeginning(const XmlFile& xml, pugi::xml_node node) {
    size_t beginnings = 0;
    for (auto& mind : MindsOf(xml.path))
      if (!beginnings) beginnings = mind.All("state[@isStart='true']").size();
    if (beginnings != 1) MistakeIn(xml, node, "one of its states begins: isStart=\"true\"");
  }

  void CheckMind(const XmlFile& xml, pugi::xml_node node) {
    const std::string type = node.attribute("type").value(), value = node.attribute("val").value();
    if (node.name() == std::string_view("c")) {
      const std::string mistake = FsmConditions::MistakeIn(type, value);
      if (!mistake.empty()) MistakeIn(xml, node, mistake);
    } else if (!type.empty() && !FsmStateEvents::IsKind(type)) {
      MistakeIn(xml, node, "type: there is no word " + type);
    }
    if (type == "eCon_CheckRecvEvent" && !::NamesOf(StateEventType()).Find(value))
      MistakeIn(xml, node, "val: there is no word " + value);
    if (type == "eCon_CheckStrEqual" || type == "eCon_CheckStrNoEqual") CheckVariable(xml, node, Split(value, ','));
  }

  // What a mind asks of its variables, one of its events says: "move,slam". Others are set by the game.
  void CheckVariable(const XmlFile& xml, pugi::xml_node node, const std::vector<std::string>& asked) {
    bool isHalf = false;
    for (auto& event : xml.All("event")) {
      const auto said = Split(event.attribute("val").value(), ',');
      const auto known = std::ranges::count_if(asked, [&](auto& word) { return Has(said, word); });
      if (known == std::ssize(asked)) return;
      isHalf |= known > 0;
    }
    if (isHalf) MistakeIn(xml, node, std::string("val: no event says ") + node.attribute("val").value());
  }

  void CheckAction(const XmlFile& xml, pugi::xml_node node) {
    const auto* type = ::NamesOf(ActionEventType()).Find(node.attribute("eventType").value());
    if (!type) return;
    for (auto& attribute : node.attributes()) {
      const std::string name = attribute.name(), value = attribute.value();
      if (name == "eventType" || value.find('{') != value.npos) continue;
      const std::string mistake = ActionEventBase::MistakeIn(static_cast<ActionEventType>(*type), name, value);
      if (!mistake.empty()) MistakeIn(xml, node, mistake);
    }
    const std::string kind = node.attribute("eventType").value();
    if (kind.starts_with("ADD_ATTACK") && !node.attribute("hurtID")) MistakeIn(xml, node, "a blow needs a hurtID");
    const float start = node.attribute("startNormalTime").as_float(), end = node.attribute("endNormalTime").as_float();
    if (*node.attribute("endNormalTime").value() != '{' && (start < 0 || start > end || end > 1))
      MistakeIn(xml, node, "startNormalTime: it has to be before endNormalTime, both from 0 to 1");
  }

  // Without a line there a screen lies below the others.
  void CheckScreens() {
    const XmlFile layers(sources_, "data/xml/ScreenDepth.xml");
    for (auto& row : ScreenRow::All())
      if (const std::string name(row.name); !layers.path.empty() && name.starts_with('$') &&
                                            layers.text.find("<screenName>" + name + "<") == std::string::npos)
        Mistake(layers.path, 1, "there is no line for " + name);
  }

  void CheckWidgets() {
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("assets/prefab/ui/") || !path.ends_with(".prefab")) continue;
      Handle<Object> found = Templates::findAsset(TypeOf<Handle<SceneObject>>(), file.substr(7));
      if (auto screen = found.As<SceneObject>()) CheckMade(file, *screen);
    }
  }
  // What a screen's class needs and its text doesn't have has been made, in a holder called "(btnGet)". Nobody would
  // see it.
  void CheckMade(const std::string& file, const SceneObject& object) {
    for (auto* component : object.Components()) CheckReach(file, *component);
    for (auto* part : object.Children())
      if (part->name.starts_with('('))
        Mistake(file, 1, "there is no " + part->name.substr(1, part->name.size() - 2) + ", which its class needs");
      else
        CheckMade(file, *part);
  }
  // What a class can do without, and its text has all the same: below a part with a class of its own, where names
  // aren't looked for.
  void CheckReach(const std::string& file, Component& component) {
    for (auto& field : FieldsOf(component)) {
      const bool isList = field.type.kind == FieldType::List;
      if ((isList ? *field.type.item : field.type).kind != FieldType::Reference || !field.optional) continue;
      if (isList ? field.type.size(field.value) > 0 : field.type.get(field.value) != nullptr) continue;
      if (auto* hidden = FindHidden(*component.object, field.name, false))
        Mistake(file, 1,
                component.Type().name + " doesn't find " + field.name + " below " + hidden->Parent()->name +
                    ": say its path");
    }
  }
  static SceneObject* FindHidden(const SceneObject& top, std::string_view name, bool isHidden) {
    for (auto* part : top.Children()) {
      if (isHidden && part->name == name) return part;
      const auto asks = [&](Component* other) {
        return std::ranges::any_of(FieldsOf(*other), [&](auto& field) { return field.name == name; });
      };
      const auto isControl = [](Component* other) { return Wiring::IsControl(other->Type()); };
      if (std::ranges::any_of(part->Components(), asks)) continue;  // it is that part's own
      if (auto* below = FindHidden(*part, name, isHidden || std::ranges::any_of(part->Components(), isControl)))
        return below;
    }
    return nullptr;
  }

  // --- figures ---

  // A mind has states, and actions belong to movements: the figure must be able to make them.
  void CheckFigures() {
    for (auto& prefab : Table("role_resource").At("prefab")) {
      Handle<Object> found = Templates::findAsset(TypeOf<Handle<SceneObject>>(), prefab.text);
      auto figure = found.As<SceneObject>();
      auto animator = figure ? figure->GetBelow<Animator>(true) : nullptr;
      if (!animator || !animator->controller) continue;
      for (auto& clip : animator->controller->clips) names_["movements"].insert(clip.name);
      auto check = [&](const XmlFile& xml, pugi::xml_node node, const std::string& movement) {
        if (!animator->controller->Find(movement)) MistakeIn(xml, node, figure->name + " has no movement " + movement);
      };
      const bool isHero = prefab.text.starts_with("arts/character/role/");
      const auto minds = MindsOf("data/xml/XmlFsm/" + In("role_resource", prefab.row, "ai_xml") + ".xml");
      std::map<std::string, std::string> movements;  // by state
      for (auto& mind : minds)
        for (auto& state : mind.All("state"))
          if (auto& movement = movements[state.attribute("name").value()]; movement.empty())
            movement = state.attribute("default_action").value();
      for (auto& mind : minds) {
        for (auto& state : mind.All("state")) {
          const std::string name = state.attribute("name").value(), movement = movements[name];
          if (name != "stateany" && !(isHero && IsMoveOfPlayer(movement)))
            check(mind, state, movement.empty() ? name : movement);
          if (name.starts_with("attack") && movement.empty() &&
              !HasAction(In("role_resource", prefab.row, "action_xml"), name))
            MistakeIn(mind, state, figure->name + " has no eventItem " + name);
        }
        for (auto& link : mind.All("link"))
          if (const std::string to = link.attribute("to").value(); !movements.contains(to))
            MistakeIn(mind, link, "there is no state " + to);
      }
      const XmlFile actions(sources_, "data/xml/ActionDatas/" + In("role_resource", prefab.row, "action_xml") + ".xml");
      for (auto& action : actions.All("eventItem")) check(actions, action, action.attribute("name").value());
      auto isStill = [](auto& bone) { return bone.keys.size() == 1 && bone.keys[0].second == Vector3::zero; };
      for (auto& clip : animator->controller->clips)
        if (clip.length <= 0)
          MistakeInClip(prefab.text, clip.name, "lasts no time");
        else if (std::ranges::count(animator->controller->clips, clip.name, &AnimationClip::name) > 1)
          MistakeInClip(prefab.text, clip.name, "is there twice");
        else if (!clip.like.empty() && std::ranges::all_of(clip.bones, isStill))
          MistakeInClip(prefab.text, clip.name, "is like " + clip.like + ", which isn't there");
    }
  }

  void MistakeInClip(const std::string& prefab, const std::string& clip, const std::string& what) {
    for (std::string path = sources_.ControllerOf(prefab); !path.empty();) {
      const std::string text = ReadFile(sources_.folder + "/assets/" + path).value_or("");
      const size_t at = text.rfind("\n  " + clip);
      if (at != text.npos) return Mistake("assets/" + path, LineAt(text, at + 1), clip + " " + what);
      path = ValueIn(text, "\nlike: ");
    }
  }

  // In the file or in the one that it is like.
  bool HasAction(const std::string& file, const std::string& name) {
    const XmlFile actions(sources_, "data/xml/ActionDatas/" + file + ".xml");
    const std::string like = actions.document.child("actionEditor").attribute("like").value();
    return !actions.All("eventItem[@name='" + name + "']").empty() || (!like.empty() && HasAction(like, name));
  }

  // --- levels ---

  // Which battles a level starts, and where their foes stand, is written beside its scene_info.
  void CheckLevels() {
    std::vector<std::string> guarded;  // battles that begin at a treasure
    for (auto& battle : Table("def_boss").At("battle_id")) guarded.push_back(battle.text);
    for (auto& info : Table("scene_cfg").At("scene_info")) {
      const std::string folder = info.text.substr(1, info.text.rfind('/'));
      const XmlFile places(sources_, folder + "New XoqComplexRefresh.xml");
      const XmlFile events(sources_, folder + "New XoqComplexLevelController.xml");
      if (places.path.empty()) continue;  // nor is there a scene_info
      CheckParts(folder);
      if (places.All("group[@groupID='1']/refreshPoint").empty())
        Mistake(places.path, 1, "group 1 has no place for the hero");
      const auto battles = Split(In("scene_cfg", info.row, "battle_id"), ',');
      std::unordered_set<std::string> started;
      for (auto& start : events.All("e[@action='LevelBattleStart']")) {
        const auto number = ParseNumber<size_t>(start.child_value("p")).value_or(0);
        if (number < 1 || number > battles.size())
          MistakeIn(events, start, "battle_id of scene_cfg has no place " + std::string(start.child_value("p")));
        else
          CheckPlaces(battles[number - 1], places);
        started.insert(start.child_value("p"));
      }
      for (auto& end : events.All("i[@actionType='LevelBattleFinish']/Params/p"))
        if (const std::string number = end.attribute("value").value(); !started.contains(number))
          MistakeIn(events, end, "value: no LevelBattleStart begins battle " + number);
      if (!IsOnMap(In("scene_cfg", info.row, "id"))) continue;
      for (size_t i = 1; i <= battles.size(); i++)
        if (!started.contains(std::to_string(i)) && !Has(guarded, std::to_string(i)))
          MistakeInTable("scene_cfg", info,
                         "battle_id: no LevelBattleStart in " + folder +
                             "New XoqComplexLevelController.xml begins battle " + std::to_string(i));
      if (events.All("e[@action='LevelFinish']").empty())
        Mistake(events.path, 1, "there is no LevelFinish: the level never ends");
      for (auto& talk : events.All("e[@action='Level_Dup_PlotDialog']"))
        if (!IsThere(talk.child_value("p"), "PlotDialog"))
          MistakeIn(events, talk, Missing("Level_Dup_PlotDialog", talk.child_value("p"), "PlotDialog"));
      for (auto& end : events.All("i[@actionType='SI_Open_Chest']/triggerEvent"))
        if (!IsThere(end.attribute("name").value(), "collection"))
          MistakeIn(events, end, "what follows a chest is called like the chest's row in collection");
    }
  }

  void CheckParts(const std::string& folder) {
    const XmlFile info(sources_, folder + "info.xml");
    std::unordered_set<std::string> parts = {"info"};
    for (auto& part : info.All("part")) parts.insert(part.attribute("name").value());
    for (auto& [path, file] : sources_.files)
      if (file.starts_with(folder) && !parts.contains(file.substr(folder.size(), file.rfind('.') - folder.size())))
        Remark(file, 1, "no level reads it: its info.xml needs a part of this name");
  }

  // Its name when it begins, and what its page says of its boss: for each world.
  void CheckLevelTexts() {
    for (auto& level : Table("instance").At("id")) {
      if (In("instance", level.row, "node_type").empty()) continue;
      const std::string world = In("instance", level.row, "diffcult");
      for (auto [table, key, field] :
           {std::tuple("instance_name", "id", "diffcult"), {"chapter_introduc", "levelid", "difficulty"}})
        if (std::ranges::none_of(Table(table).At(key), [&, table = table, field = field](auto& row) {
              return row.text == level.text && In(table, row.row, field) == world;
            }))
          MistakeInTable("instance", level, "id: " + std::string(table) + " has no " + level.text + " of this world");
    }
  }

  // Of a chapter: these begin and end by themselves.
  bool IsOnMap(const std::string& scene) const {
    return std::ranges::any_of(Table("instance").At("level_cfg_id"), [&](auto& level) {
      return Has(Split(level.text, ','), scene) && !In("instance", level.row, "node_type").empty();
    });
  }

  // Each foe of a group appears at a place of its own, and the level waits for all of them.
  void CheckPlaces(const std::string& battle, const XmlFile& places) {
    for (auto& id : Table("battle").At("id")) {
      const auto foes = Split(id.text == battle ? In("battle", id.row, "monsterGroupID") : "", ',');
      for (auto& foe : Table("foe").At("id")) {
        if (!Has(foes, foe.text)) continue;
        const size_t most = ParseNumber<size_t>(In("foe", foe.row, "maxMount")).value_or(0);
        const size_t atOnce = std::min(most, ParseNumber<size_t>(In("foe", foe.row, "sameTimeMount")).value_or(0));
        for (auto [field, needed] :
             {std::pair("firstRefreshGoupID", atOnce), {"nextRefreshGroupID", size_t{most > atOnce}}}) {
          const std::string group = In("foe", foe.row, field);
          const size_t there = places.All("group[@groupID='" + group + "']/refreshPoint").size();
          if (there < needed)
            MistakeInTable("foe", foe,
                           std::string(field) + ": group " + group + " in " + places.path + " has " +
                               std::to_string(there) + " places for " + std::to_string(needed) + " foes at once");
        }
      }
    }
  }

  // A level that the map of its chapter doesn't show can't be entered.
  void CheckMaps() {
    for (auto& map : Table("area_shade").At("chapter_shade")) {
      const std::string file = "assets/Prefab/UI/$LevelAndMap/ChapterMapArea/$ChapterMap/" + map.text;
      const std::string chapter = In("area_shade", map.row, "chapter_id"),
                        text = ReadFile(sources_.folder + "/" + file).value_or("");
      std::unordered_set<std::string> shown, places;
      std::string place;  // the last one said
      size_t line = 0;
      for (auto& written : Split(text, '\n')) {
        line++;
        const std::string value(Trim(written));
        if (value.starts_with("position: ")) place = value;
        if (!value.starts_with("LevelId: ")) continue;
        if (!places.insert(place).second) Mistake(file, line, value + " stands where another level does, at " + place);
        const std::string level = value.substr(9);
        shown.insert(level);
        if (!IsThere(level, "instance")) Mistake(file, line, Missing("LevelId", level, "instance"));
      }
      for (auto& level : Table("instance").At("id"))
        if (In("instance", level.row, "chapter_id") == chapter && !shown.contains(level.text))
          MistakeInTable("instance", level, "id: " + level.text + " isn't on the map of its chapter, " + file);
    }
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

  const ContentSources& sources_;
  ContentReport& report_;
  std::unordered_map<std::string, std::unordered_set<std::string>> names_;  // by table
};

}  // namespace

std::string ContentSources::ControllerOf(const std::string& prefab) const {
  return ValueIn(ReadFile(folder + "/assets/" + prefab).value_or(""), " controller: ");
}

void CheckLinks(const ContentSources& sources, ContentReport& report) { Checker(sources, report).Check(); }
