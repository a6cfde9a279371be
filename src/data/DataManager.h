/*
 * Declares the one object through which the game reaches its configuration tables, with the
 * questions about them grouped by the source that answers them. Each table is a member that
 * carries its record type and the name of its data; InitData brings in what the start needs, and
 * the look-ups read rows from these members. What has to be worked out first, such as dictionaries
 * by id, skill rows changed by the skill tree and seeds of draws, is kept in the private members
 * at the end. Reloading a table for another difficulty mode or job therefore also concerns what
 * was made from it.
 */
#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>
#include <tuple>
#include <vector>

#include "Forward.h"
#include "core/config/ConfigRecords.h"
#include "data/Load.h"
#include "lang/Lang.h"
#include "net/records/RuneLink.h"

// Names alone are enough here, because these types appear just as return types, behind references
// or inside Ptr, Shared and containers. A source that calls a method returning Color or a list of
// ItemShowVo has to include the full definition itself.
class InstanceRankMonsterInfo;
class Routine;
class XmlFSMData;
struct BuffWeight;
struct Color;
struct ItemShowVo;
struct ResGuildRoleInfo;
struct SoulCoreLinkInfoLimit;

namespace DataMgr {
// A function may be declared with an incomplete return type, so DropItem can be returned by value
// below without its definition. The code that calls or defines such a method needs the complete
// type.
struct CompoundData;
struct DropGroupData;
struct DropItem;
struct DropWeightDataGroup;
}  // namespace DataMgr

// The underlying type is written out because that makes an enum complete without its values, so it
// can be passed by value and cast to int32 here. The full definition has to name the same type, or
// a source that sees both does not compile.
enum class AdventureRaidType : int32;
enum class COG_MODE : int32;
enum class ELEMENT_RESIST_STATUS : int32;
enum class ELEMENT_RESIST_TYPE : int32;
enum class EndlessType : int32;
enum class FunctionType : int32;
enum class GhostGodProperty : int32;
enum class GlobalType : int32;
enum class HandbookWorldTreeType : int32;
enum class InstanceRankGlobalType : int32;
enum class ItemOREquipQuality : int32;
enum class LevelBuildingType : int32;
enum class MsgGuide : int32;
enum class QuestStatus : int32;
enum class RoleEquipType : int32;
enum class RoleTypeIdEnum : int32;
enum class SoulCore_QUALITY : int32;
enum class SystemRatingType : int32;
enum class TeamBattleInstType : int32;
enum class TreasureUpDownType : int32;

// The configuration tables, and every question that the game asks them. A look-up that finds nothing gives nothing; one
// for a single row gives the first in file order, unless its name or a remark says otherwise.
class DataManager {
 public:
  // The constructor is private and the object lies in a static unique_ptr, so outside code comes
  // to the tables through this call. The static look-ups further down have no object of their own
  // and depend on the same instance.
  static Ptr<DataManager> Instance();
  // Public because the static unique_ptr destroys the object through its default deleter, which is
  // no member of the class. There is no body here, so the members' destruction is compiled in one
  // source, where the types behind the Shared members can be complete.
  ~DataManager();

  // Reads a file of the data bundle: "assets/data/excel/foe.bytes". Empty while the bundle is not open; then tables are
  // read from the persistent folder.
  static std::function<std::optional<std::string>(const std::string& asset)> DataAssetBundle;
  // An XML or binary configuration of the bundle, by its path from "/data/" on.
  static bool LoadCfg(const std::string& path, std::string& asset);

  // Start-up: opens the data bundle and loads what the first minutes need, one small group a frame. A table that is
  // missing or damaged stops nothing; startError then says if there can be no game without it.
  Routine InitData();
  // To be read after InitData has run to its end. The routine goes on past a table that fails, so
  // this text is how the caller learns of one that the game cannot do without.
  std::string startError;
  std::string LoadAll();  // also what nobody has asked for yet, but nothing of the server's; says how much there is

  // ---- Tables. _foeDatas() gives all rows, _foeDatas.First<&Data::Foe::id>(7) one of them.

  // Roles, jobs and combat rules
  Load<Data::ExceptResist> _exceptResistDatas{"/data/excel/except_resist"};
  // The path leaves out what the bundle puts around it: "/data/excel/foe" belongs to the asset
  // "assets/data/excel/foe.bytes", and this one follows the same pattern. The member name is free,
  // but the record type has to fit the file.
  Load<Data::ExceptBase> _exceptBaseDatas{"/data/excel/except_base"};
  Load<Data::RoleProperty> _rolePropertyDatas{"/data/excel/role_property"};
  Load<Data::RoleExlvProperty> _roleExlvPropertyDatas{"/data/excel/role_exlv_property"};
  Load<Data::RoleStatusToughness> _roleStatusToughDatas{"/data/excel/role_status_toughness"};
  // This table and the next answer different questions. GetRoleSPstate asks for a step from one
  // status to another and needs both; GetRoleSPStateInfo asks about one status and needs that
  // alone.
  Load<Data::RoleSPstate> _roleSPStateDatas{"/data/excel/role_SPstate"};
  Load<Data::RoleSPStateInfo> _roleSPStateInfoDatas{"/data/excel/role_SPState_info"};
  Load<Data::RoleBSstate> _roleBSStateDatas{"/data/excel/role_BSstate"};
  Load<Data::RoleRollstate> _roleRollStateDatas{"/data/excel/role_rollstate"};
  Load<Data::RoleWeaponAnim> _roleWeaponAnimDatas{"/data/excel/role_weapon_anim"};
  Load<Data::RoleHurtAnim> _roleHurtAnimLoad{"/data/excel/role_hurt_anim"};
  Load<Data::RoleResourceMaterial> _roleResourceMatlDatas{"/data/excel/role_resource_material"};
  Load<Data::RoleResource> _roleResourceDatas{"/data/excel/role_resource"};
  Load<Data::JobChange> _jobChangeDatas{"/data/excel/job_change"};
  Load<Data::CharacterCreate> _characterCreateDatas{"/data/excel/character_create"};
  Load<Data::RoleUpgrade> _roleUpgradeDatas{"/data/excel/role_upgrade"};
  Load<Data::TopLevel> _top_levelDatas{"/data/excel/top_level"};
  // This table and the two after it are read together: a tree id leads to the tree's row and to
  // its TopAvailable entries, and the tree id with a level leads to a TopAvailableUpgrade row.
  Load<Data::TopAvailableTree> _top_available_tree{"/data/excel/top_available_tree"};
  Load<Data::TopAvailable> _top_available{"/data/excel/top_available"};
  Load<Data::TopAvailableUpgrade> _top_available_upgrade{"/data/excel/top_available_upgrade"};
  Load<Data::RoleInit> _roleInit{"/data/excel/role_init"};
  Load<Data::RolePower> _rolePower{"/data/excel/role_power"};
  Load<Data::RoleKilledAction> _roleKilledActions{"/data/excel/role_killed_action"};
  Load<Data::RoleQteAction> _roleQteActions{"/data/excel/role_qte_action"};
  Load<Data::RoleRiding> _roleRidingActions{"/data/excel/role_riding"};
  Load<Data::FlyingHurt> _flyinghurts{"/data/excel/flying_hurt"};
  // A buff id alone does not settle the row: GetBuffer adds a level to it, and GetBufferByValue a
  // value that is measured against the rows.
  Load<Data::Buffer> _buffers{"/data/excel/buffer"};
  // The order of rows matters here, because GetMechanismBufferByID takes the last match: of two
  // rows with the same id the lower one in the file wins, against the usual rule of the class.
  Load<Data::MonsterMechanismBuff> _mechanismbuffs{"/data/excel/monster_mechanism_buff"};
  Load<Data::Rolecombatinfo> _rolecombatinfoList{"/data/excel/rolecombatinfo"};
  Load<Data::RolecombatReward> _rolecombatRewardList{"/data/excel/rolecombat_reward"};
  Load<Data::Recommend> _recommendList{"/data/excel/recommend"};
  Load<Data::RecommendFunc> _recommendFunList{"/data/excel/recommend_func"};
  Load<Data::LevelSoulpower> _levelSoulPowerList{"/data/excel/level_soulpower"};
  Load<Data::LevelPartpower> _levelPartPowerList{"/data/excel/level_partpower"};
  Load<Data::LevelRatio> _levelRatioList{"/data/excel/level_ratio"};
  Load<Data::BufferFunction> _bufferFunctionList{"/data/excel/buffer_function"};
  Load<Data::SelectionTarget> _selectionTargetList{"/data/excel/selection_target"};
  Load<Data::CritLevel> _CritLevelList{"/data/excel/crit_level"};

  // Skills, imprints, ghost gods, fashion and titles
  Load<Data::SkillTreeHurt> _skillLeafHurts{"/data/excel/skill_tree_hurt"};
  Load<Data::SkillTreeUpgrade> _skillLeafUpgrades{"/data/excel/skill_tree_upgrade"};
  Load<Data::SkillOpen> _skillOpenList{"/data/excel/skill_open"};
  Load<Data::SkillCombo> _skillComboDatas{"/data/excel/skill_combo"};
  Load<Data::SkillTree> _skillLeafs{"/data/excel/skill_tree"};
  // These rows have a record type of their own and cannot pass as tree rows.
  // SetSkillTreeChangeToSkilltree makes a SkillTree from one, so that callers can treat both kinds
  // alike.
  Load<Data::SkillTreeChange> _skillLeafsChange{"/data/excel/skill_tree_change"};
  Load<Data::SkillTreeHurtDes> _skillLeafHurtDess{"/data/excel/skill_tree_hurt_des"};
  Load<Data::SkillLinkGroup> _skillLinkGroups{"/data/excel/skill_link_group"};
  Load<Data::SkillLink> _skillLinks{"/data/excel/skill_link"};
  Load<Data::SkillHun> _skillhun{"/data/excel/skill_hun"};
  Load<Data::ImprintUpgrade> _imprintUpgradeDatas{"/data/excel/imprint_upgrade"};
  Load<Data::ImprintExp> _imprintExpList{"/data/excel/imprint_exp"};
  Load<Data::ImprintOdds> _imprintOddList{"/data/excel/imprint_odds"};
  Load<Data::GodEquipDefault> godEquipDefaultList{"/data/excel/god_equip_default"};
  Load<Data::GodSkillDefault> godSkillDefaultList{"/data/excel/god_Skill_default"};
  Load<Data::SkillChain> _skillChainList{"/data/excel/skill_chain"};
  Load<Data::GhostGodBase> _ghostGodList{"/data/excel/ghost_god_base"};
  Load<Data::GhostGodGradeAttr> _ghostGodAttrList{"/data/excel/ghost_god_grade_attr"};
  Load<Data::GhostGodGradeExp> _ghostGodExpList{"/data/excel/ghost_god_grade_exp"};
  Load<Data::GhostBuff> _ghostBuffList{"/data/excel/ghost_buff"};
  Load<Data::GhostGodStarUp> _ghostStarUpList{"/data/excel/ghost_god_star_up"};
  Load<Data::GhostQuailty> _ghostQualityList{"/data/excel/ghost_quailty"};
  Load<Data::SkillRageHurtDes> _skillRageHurtDes{"/data/excel/skill_rage_hurt_des"};
  Load<Data::Headshot> _headshotData{"/data/excel/headshot"};
  Load<Data::Headframes> _headframesData{"/data/excel/headframes"};
  Load<Data::Title> _titleData{"/data/excel/title"};
  Load<Data::RoleTitle> _roleTitleList{"/data/excel/role_title"};
  Load<Data::FashionSource> _fashionSourceList{"/data/excel/fashion_source"};
  Load<Data::FashionInfo> _fashionInfoList{"/data/excel/fashion_info"};
  Load<Data::FashionType> _fashionTypeList{"/data/excel/fashion_type"};
  Load<Data::FashionEntry> _fashionEntryList{"/data/excel/fashion_entry"};

  // Monsters, battles, levels, sound and effects
  Load<Data::HardmodeExlevel> _hardmodeExlevelDatas{"/data/excel/hardmode_exlevel"};
  Load<Data::ExlevelMonstervalue> _exlevelMonstervalueDatas{"/data/excel/exlevel_monstervalue"};
  Load<Data::MonsterProperty> _monsterPropertyDatas{"/data/excel/monster_property"};
  Load<Data::MonsterValue> _monsterValueDatas{"/data/excel/monster_value"};
  Load<Data::MonsterEndurance> _monsterEnduranceDatas{"/data/excel/monster_endurance"};
  Load<Data::MonsterFeature> _monsterFeatures{"/data/excel/monster_feature"};
  Load<Data::Battle> _battleDatas{"/data/excel/battle"};
  Load<Data::Foe> _foeDatas{"/data/excel/foe"};
  Load<Data::FoeTag> _foeTagDatas{"/data/excel/foe_tag"};
  Load<Data::BossWarning> _bossWarningList{"/data/excel/boss_warning"};
  Load<Data::Collection> _collectionList{"/data/excel/collection"};
  // The member says level and the file says scene: GetLevelCfg and its relatives answer with rows
  // of this type, whose ids are those of scene configurations and not of instances.
  Load<Data::SceneCfg> _levelCfgDatas{"/data/excel/scene_cfg"};
  Load<Data::LoadingsceneTips> _loadingsceneCfgDatas{"/data/excel/loadingscene_tips"};
  Load<Data::MaincityMatch> _maincityMatchDatas{"/data/excel/maincity_match"};
  Load<Data::EffectCfg> _effectDatas{"/data/excel/effectCfg"};
  // Holds the sounds as rows of the file. The look-up by number uses the map _soundDatas, which
  // loadSoundData fills with pointers to such rows, so the two have to be renewed together.
  Load<Data::SoundCfg> soundLoad{"/data/excel/soundCfg"};
  Load<Data::TreasureUpDown> _treasureUpDown{"/data/excel/treasure_up_down"};
  Load<Data::UiSoundCfg> _uiSoundDatas{"/data/excel/uiSoundCfg"};
  Load<Data::SceneSoundCfg> _sceneSoundDatas{"/data/excel/sceneSoundCfg"};
  Load<Data::WorldmapSoundCfg> _worldmapSoundDatas{"/data/excel/worldmapSoundCfg"};
  Load<Data::MosterSoundCfg> _mosterSoundDatas{"/data/excel/mosterSoundCfg"};
  Load<Data::LevelBuilding> _LevelBuilding{"/data/excel/level_building"};
  Load<Data::GmButton> _gmButton{"/data/excel/gm_button"};
  Load<Data::GuildDynamic> _guildDynamicList{"/data/excel/guild_dynamic"};
  Load<Data::Treasure> _treasureList{"/data/excel/treasure"};
  Load<Data::Coin> _coinList{"/data/excel/coin"};

  // Instances, chapters and difficulty
  Load<Data::AreaShade> _chapterMapAreaDatas{"/data/excel/area_shade"};
  Load<Data::ChapterIntroduc> _chapterIntroducDatas{"/data/excel/chapter_introduc"};
  Load<Data::TrialRoom> _trialroomtList{"/data/excel/trial_room"};
  // Despite the member's name this is the whole instance table, of which story levels are one
  // type; GetInstancesByType and GetDailyInstances ask it for others.
  Load<Data::Instance> _storyLevelList{"/data/excel/instance"};
  Load<Data::InstanceChapter> _InstanceChapterList{"/data/excel/instance_chapter"};
  Load<Data::InstanceEntry> _InstanceEntryList{"/data/excel/instance_Entry"};
  Load<Data::InstanceWorldmap> _worldMapData{"/data/excel/instance_worldmap"};
  Load<Data::DailyActivity> _dailyActivityList{"/data/excel/daily_activity"};
  Load<Data::ChapterActivity> _chapterActivity{"/data/excel/chapter_activity"};
  Load<Data::ChapterActivityCfg> _chapterActivityCfg{"/data/excel/chapter_activity_cfg"};
  Load<Data::InstanceName> _instanceName{"/data/excel/instance_name"};
  Load<Data::AreaUnlock> _areaUnlocks{"/data/excel/area_unlock"};
  Load<Data::WorldtreeProgress> _worldtreeProgress{"/data/excel/worldtree_progress"};
  Load<Data::OnhookLevel> _onhookLevelList{"/data/excel/onhook_level"};
  Load<Data::OutputLevel> _outputLevelList{"/data/excel/output_level"};
  Load<Data::RandomType> _randomTypeList{"/data/excel/random_type"};
  Load<Data::QuestOnhook> _questOnhookList{"/data/excel/quest_onhook"};
  Load<Data::InstancerankDiffpram> _instanceRankDiffParmDatas{"/data/excel/instancerank_diffpram"};
  Load<Data::InstanceDiffpram> _instanceDiffParmDatas{"/data/excel/instance_diffpram"};
  Load<Data::InstanceRank> _instanceRankList{"/data/excel/instance_rank"};
  Load<Data::DifficultyMode> _difficultyModeList{"/data/excel/difficulty_mode"};

  // Game modes
  Load<Data::MultiplayerNest> _multiplayerNest{"/data/excel/multiplayer_nest"};
  Load<Data::MultiplayerBoss> _multiplayerBoss{"/data/excel/multiplayer_boss"};
  Load<Data::MultiplayerNestVariable> _multiplayerNestVariableList{"/data/excel/multiplayer_nest_variable"};
  Load<Data::Score> _scoreData{"/data/excel/score"};
  Load<Data::EndlessCloister> _endlessCloisterList{"/data/excel/endless_cloister"};
  // Has the record type of the table above but a file of its own, so a mix-up of the two compiles
  // without complaint. GetFloorInfo and GetFloorCount take an EndlessType beside the floor for
  // that reason.
  Load<Data::EndlessCloister> _endlessCloisterTalentList{"/data/excel/endless_cloister_talent"};
  Load<Data::GreedMonsterScore> _greedMonsterScore{"/data/excel/greed_monster_score"};
  Load<Data::GreedBorderAward> _greedBorderAward{"/data/excel/greed_border_award"};
  Load<Data::Chaos> _chaosList{"/data/excel/chaos"};
  Load<Data::PlayerShip> _playerShipList{"/data/excel/player_ship"};
  Load<Data::ShipWeapon> _shipWeaponList{"/data/excel/ship_weapon"};
  Load<Data::DefBoss> _defBossList{"/data/excel/def_boss"};
  Load<Data::LevelActivity> _levelActivityList{"/data/excel/level_activity"};
  // A table of settings apart from _dicGlobalData, with keys from InstanceRankGlobalType. As both
  // key types are scoped enums, the compiler refuses a key of one table in the getter of the
  // other.
  Load<Data::RankGlobal> _dicInstanceRankGlobalData{"/data/excel/rank_global"};
  Load<Data::TombbellController> _tombbellController{"/data/excel/tombbell_controller"};
  Load<Data::Abyss> _AbyssDatas{"/data/excel/abyss"};
  Load<Data::AbyssMonsterGroup> _AbyssMonsterGroupDatas{"/data/excel/abyss_monster_group"};
  Load<Data::WorldbossActivity> _worldbossActivityList{"/data/excel/worldboss_activity"};
  Load<Data::WorldbossProperty> _worldbossPropertyList{"/data/excel/worldboss_property"};
  Load<Data::ShipDamageStreng> _worldbossShipDamageStrengList{"/data/excel/ship_damage_streng"};
  Load<Data::CampInfo> _campInfoList{"/data/excel/camp_info"};
  Load<Data::CampAddtion> _campAddtionList{"/data/excel/camp_addtion"};
  Load<Data::CampLevel> _campLevelList{"/data/excel/camp_level"};

  // Items, equipment, runes, forge and drops
  Load<Data::MaterialCfg> _materialDatas{"/data/excel/materialCfg"};
  Load<Data::Item> _itemList{"/data/excel/item"};
  Load<Data::BagSort> _bagSortList{"/data/excel/bag_sort"};
  Load<Data::Bag> _bagData{"/data/excel/bag"};
  Load<Data::Equip> _equipList{"/data/excel/equip"};
  Load<Data::PeakRatio> _peakRatioList{"/data/excel/peak_ratio"};
  Load<Data::EquipArrow> _equipArrowList{"/data/excel/equip_arrow"};
  Load<Data::EquipScore> _equipScoreList{"/data/excel/equip_score"};
  Load<Data::GemStone> _gemStoneList{"/data/excel/gem_stone"};
  Load<Data::InlaidPos> _inlaidPosList{"/data/excel/inlaid_pos"};
  Load<Data::StrengConsum> _strengConsume{"/data/excel/streng_consum"};
  Load<Data::Refresh> _equipWashCost{"/data/excel/refresh"};
  Load<Data::Suit> _suitList{"/data/excel/suit"};
  Load<Data::EquipResource> _equipResourceList{"/data/excel/equip_resource"};
  Load<Data::ItemPart> _itemPartList{"/data/excel/item_part"};
  Load<Data::ItemProportion> _itemProportionList{"/data/excel/item_proportion"};
  Load<Data::EquipRecommend> _equipRecommendList{"/data/excel/equip_recommend"};
  Load<Data::Rune> _runeList{"/data/excel/rune"};
  Load<Data::RuneWords> _runeWordsList{"/data/excel/rune_words"};
  Load<Data::RuneNumber> _runeNumberList{"/data/excel/rune_number"};
  Load<Data::Groove> _grooveList{"/data/excel/groove"};
  Load<Data::CompoundGem> _compoundGemDatas{"/data/excel/compound_gem"};
  Load<Data::CompoundSoulcore> _compoundSoulcore{"/data/excel/compound_soulcore"};
  Load<Data::LegendFroge> _legend_frogeDatas{"/data/excel/legend_froge"};
  Load<Data::MasterFroge> _master_frogeDatas{"/data/excel/master_froge"};
  // Easily confused with _evolutionFrogeDatas two lines down: this one reads evo_froge, the other
  // evolution_froge. Their record types differ, so a wrong choice shows up when compiling.
  Load<Data::EvoFroge> _castingMaterialDatas{"/data/excel/evo_froge"};
  Load<Data::CompoundEquip> _compoundEquipDatas{"/data/excel/compound_equip"};
  Load<Data::EvolutionFroge> _evolutionFrogeDatas{"/data/excel/evolution_froge"};
  Load<Data::EntryDropWeight> _entryDropWeightList{"/data/excel/entry_drop_weight"};
  Load<Data::DropGroup> _DropGroupList{"/data/excel/drop_group"};
  Load<Data::DropWeightGroup> dropWeightGroupList{"/data/excel/drop_weight_group"};
  // This table and the next are the ranked counterparts of the two before them. A rank is one more
  // key for the drop group, so the id that is enough for getDropGroupById is not enough for
  // getDropGroupByIdAndRank.
  Load<Data::DropWeightrank> _DropGroupRankList{"/data/excel/drop_weightrank"};
  Load<Data::DropWeightGrouprank> dropWeightRankGroupList{"/data/excel/drop_weight_grouprank"};

  // Lotteries, PVP and trials
  Load<Data::LevelMainLottery> _levelMainLotteryList{"/data/excel/level_main_lottery"};
  Load<Data::LevelRangeLottery> _levelRangeLotteryList{"/data/excel/level_range_lottery"};
  Load<Data::ChestLottery> _chestLottery{"/data/excel/chest_lottery"};
  Load<Data::DataPVPFunction> PVPFunctionList{"/data/excel/data_PVP_Function"};
  Load<Data::PVPRandom> PVPRandomList{"/data/excel/PVP_Random"};
  Load<Data::PvpRule> PVPRuleList{"/data/excel/pvp_Rule"};
  Load<Data::PVPRank> pvpRankData{"/data/excel/PVP_Rank"};
  Load<Data::WarriorTrial> _warriorTrialList{"/data/excel/warrior_trial"};
  Load<Data::RankStage> _rankStageList{"/data/excel/rank_stage"};
  Load<Data::WarriorTrialScore> _warriortrialscoreList{"/data/excel/warrior_trial_score"};
  Load<Data::WarriorTrialScoreRank> _warriortrialscorerankList{"/data/excel/warrior_trial_score_rank"};
  Load<Data::WarriorTrialRank> _warriortrialrankList{"/data/excel/warrior_trial_rank"};
  Load<Data::WarriorTrialRandom> _warriorTrialRandomList{"/data/excel/warrior_trial_random"};
  Load<Data::WarriorTrialBuff> _warriorTrialBuffList{"/data/excel/warrior_trial_buff"};
  Load<Data::WarriorTrialShop> _warriorTrialShopList{"/data/excel/warrior_trial_shop"};
  Load<Data::WarriorTrialBattlearea> _warriorTrialBattlearea{"/data/excel/warrior_trial_battlearea"};
  Load<Data::WarriorTrialBossRandom> _warriorTrialBossRandom{"/data/excel/warrior_trial_boss_random"};

  // Shops, VIP and payment
  Load<Data::Optional> _optionalList{"/data/excel/optional"};
  Load<Data::GuildShop> _guildShopList{"/data/excel/guild_shop"};
  Load<Data::RoleVipDes> _vipDesList{"/data/excel/role_vip_des"};
  Load<Data::DiamondStorePrice> _diamondStorePriceList{"/data/excel/diamond_store_price"};
  Load<Data::FirstCharge> _firstChargeList{"/data/excel/first_charge"};
  Load<Data::ItemExchange> _itemExchangeList{"/data/excel/Item_Exchange"};
  Load<Data::Shop> _normalShop{"/data/excel/shop"};
  // A persistentData member is named by a plain word instead of a path, and its records are
  // messages of Proto::CS that come from the server. LoadAll leaves these out, so a look-up here
  // can find nothing although the files of the bundle are loaded.
  persistentData<Proto::CS::HunYuShop> _hunYuShop{"hunYuShop"};
  persistentData<Proto::CS::Shop_goods> _shopGoodsList{"shop_goods"};
  persistentData<Proto::CS::Daily_rewards_shop> _shopGiftsList{"daily_rewards_shop"};
  persistentData<Proto::CS::Moon_card> _mooncard{"moon_card"};
  persistentData<Proto::CS::Instance_Chapter_Package> _chapterPackage{"instance_chapter_package"};
  persistentData<Proto::CS::Fund_Info> _fundInfo{"fund_info"};
  persistentData<Proto::CS::Fund_Quest> _fundQuest{"fund_quest"};
  Load<Data::PushGift> _pushGiftList{"/data/excel/push_gift"};
  Load<Data::PushLaw> _pushLawList{"/data/excel/push_law"};
  Load<Data::NormalExchangeShop> _normalExchangeShop{"/data/excel/normal_exchangeShop"};
  Load<Data::NormalGoods> _normalGoods{"/data/excel/normal_goods"};
  Load<Data::NpcStore> _npcStoreList{"/data/excel/npc_store"};
  Load<Data::FirstPay> _firstPayRewardList{"/data/excel/first_pay"};
  Load<Data::Diamond> _DiamondDatas{"/data/excel/diamond"};
  Load<Data::Transactions> _transactionList{"/data/excel/transactions"};
  Load<Data::GoodsDisplay> _goodsDisplayList{"/data/excel/goods_display"};
  Load<Data::AxeGoods> _axeGoodsList{"/data/excel/axe_goods"};

  // Soul cores, entries, ratings and handbook
  Load<Data::SoulcorePreview> _soulcorePreviewDatas{"/data/excel/soulcore_preview"};
  Load<Data::HurtEntry> _hurtEntryList{"/data/excel/hurt_entry"};
  Load<Data::SoulCoreSpine> _soulCoreSpineList{"/data/excel/SoulCoreSpine"};
  Load<Data::Soulcore> _soulcoreOpenList{"/data/excel/soulcore"};
  Load<Data::SoulcoreExp> _soulcoreExpList{"/data/excel/soulcore_exp"};
  Load<Data::SoulcoreSkill> _soulcoreSkillList{"/data/excel/soulcore_skill"};
  Load<Data::SoulcoreStarup> _soulcoreStarupList{"/data/excel/soulcore_starup"};
  Load<Data::SoulcoreConfig> _soulcoreConfigList{"/data/excel/soulcore_config"};
  Load<Data::SoulcoreProgressConsum> _soulcoreProgressConsumList{"/data/excel/soulcore_progress_consum"};
  Load<Data::Yoke> _soulcoreYokeList{"/data/excel/yoke"};
  Load<Data::SoulcoreStarupAdd> _soulcoreStarupAddList{"/data/excel/soulcore_starup_add"};
  Load<Data::SystemRating> _systemRatingList{"/data/excel/system_rating"};
  Load<Data::BattleRating> _battleRatingList{"/data/excel/battle_rating"};
  Load<Data::StoneScore> _stoneScoreList{"/data/excel/stone_score"};
  Load<Data::AttributeScore> _attributeScoreList{"/data/excel/attribute_score"};
  Load<Data::Global> _dicGlobalData{"/data/excel/global"};
  Load<Data::Entry> _entryList{"/data/excel/entry"};
  // The next three tables have different keys: an attribute entry and a buff entry are found by id
  // and level, a function entry by its id alone.
  Load<Data::AttributeEntry> _attributeEntryList{"/data/excel/attribute_entry"};
  Load<Data::FunctionEntry> _functionEntryList{"/data/excel/function_entry"};
  Load<Data::BuffEntry> _buffEntryList{"/data/excel/buff_entry"};
  Load<Data::HandbookWorld> _handbookWorld{"/data/excel/handbook_world"};
  Load<Data::HandbookQaGroup> _handbookQaGroup{"/data/excel/handbook_qa_group"};
  Load<Data::HandbookQa> _handbookQa{"/data/excel/handbook_qa"};
  Load<Data::HandbookEquip> _handbookEquip{"/data/excel/handbook_equip"};
  Load<Data::HandbookSoulcore> _handbookSoulcore{"/data/excel/handbook_soulcore"};
  Load<Data::HandbookRune> _handbookRune{"/data/excel/handbook_rune"};
  Load<Data::HandbookMusic> _handbookMusic{"/data/excel/handbook_music"};
  Load<Data::AppleAchievement> _appleAchievement{"/data/excel/apple_achievement"};

  // NPCs, story and media
  Load<Data::NpcDeadalive> _npcDeadalive{"/data/excel/npc_deadalive"};
  Load<Data::PictureSwitch> _pictureSwitchList{"/data/excel/picture_switch"};
  Load<Data::MovieSubtitle> _movieSubtitleList{"/data/excel/movie_subtitle"};
  Load<Data::ProducerList> _producerList{"/data/excel/producer_list"};
  Load<Data::MovieCfg> _movieCfgList{"/data/excel/movie_cfg"};
  Load<Data::NpcBattle> _npcBattleData{"/data/excel/npc_battle"};
  Load<Data::PlotdialogBinary> _plotdialogBinaryList{"/data/excel/plotdialog_binary"};
  Load<Data::NpcRelics> _npcRelics{"/data/excel/npc_relics"};
  Load<Data::Talk> _npctalk{"/data/excel/talk"};
  Load<Data::PlotDialog> _plotDialogList{"/data/excel/PlotDialog"};
  Load<Data::PlotDialogItem> _plotDialogItemList{"/data/excel/PlotDialogItem"};
  Load<Data::DeathTips> _deathTipsDatas{"/data/excel/death_tips"};
  Load<Data::SensibilityCds> _sensibilityCdsDatas{"/data/excel/sensibility_cds"};
  Load<Data::SensibilityCfg> _sensibilityCfgDatas{"/data/excel/sensibility_cfg"};
  Load<Data::NpcFunc> _npcFuncList{"/data/excel/npc_func"};
  Load<Data::MonsterAngleEvent> _monsterAngles{"/data/excel/monster_angle_event"};
  Load<Data::NpcSensibility> _npcSensibilityDatas{"/data/excel/npc_sensibility"};
  Load<Data::NpcRelationship> _npcRelationship{"/data/excel/npc_relationship"};
  Load<Data::SensibilityEvent> _sensibilityEvent{"/data/excel/sensibility_event"};
  Load<Data::XianJiJiuShuSoulcore> _xianJiJiuShuSoulcoreList{"/data/excel/XianJiJiuShuSoulcore"};
  Load<Data::ZhuChengXianJiJiuShu> _zhuChengXianJiJiuShuSoulcoreList{"/data/excel/ZhuChengXianJiJiuShu"};
  Load<Data::DeadAlive> _deadAliveList{"/data/excel/dead_alive"};
  Load<Data::NpcAudio> _npcAudios{"/data/excel/npc_audio"};

  // Language, settings, unlocks and guild
  Load<Data::RndName> _nameList{"/data/excel/rnd_name"};
  Load<Data::Language> _languageList{"/data/excel/language"};
  Load<Data::ChatCfg> _chatCfg{"/data/excel/chat_cfg"};
  Load<Data::QuickChat> _quickChatList{"/data/excel/quick_chat"};
  Load<Data::NpcProperty> _npcProperty{"/data/excel/npc_property"};
  Load<Data::ActivityNotice> _activityNoticeList{"/data/excel/activity_notice"};
  Load<Data::SystemNotice> _systemNoticeList{"/data/excel/system_notice"};
  // Server rows again, among tables of the bundle. ReloadLanguageserverList stands apart from
  // ReloadLanguageData, since the two kinds of text do not come from the same place.
  persistentData<Proto::CS::Language_server> _language_serverlist{"lang"};
  Load<Data::LanguageRole> _languageRoleList{"/data/excel/language_role"};
  Load<Data::Setting> _setting{"/data/excel/setting"};
  Load<Data::PCsetting> _PCsetting{"/data/excel/PCsetting"};
  Load<Data::PopupWindow> _popupWindows{"/data/excel/Popup_window"};
  Load<Data::FunctionOpen> _functoinOpen{"/data/excel/function_open"};
  Load<Data::RoleVip> _vipList{"/data/excel/role_vip"};
  Load<Data::VersionSwitch> _versionSwitchList{"/data/excel/version_switch"};
  Load<Data::Guild> _guild{"/data/excel/guild"};
  Load<Data::GuildJoss> _guildJossList{"/data/excel/guild_joss"};
  Load<Data::GuildLibrary> _guildLibraryList{"/data/excel/guild_library"};
  Load<Data::GuildItemProduced> _guildItemProducedList{"/data/excel/guild_item_produced"};
  Load<Data::GuildIcon> _guildIconList{"/data/excel/guild_icon"};

  // Quests, tasks, achievements and guides
  Load<Data::QuestActivity> _questActivityList{"/data/excel/quest_activity"};
  Load<Data::Quest1003> _task1003List{"/data/excel/quest_1003"};
  Load<Data::Achievement> _achievementList{"/data/excel/achievement"};
  Load<Data::HelpTips> _helpTipsData{"/data/excel/help_tips"};
  Load<Data::SystemGuide> _systemGuideData{"/data/excel/system_guide"};
  // The guide rows depend on the job, see checkLoadGuideData. guidesRingID groups them by ring and
  // is good just as long as the rows it was made from.
  Load<Data::Guide> _guides{"/data/excel/guide_1003"};
  Load<Data::ActivityDaily> _activityDaily{"/data/excel/activity_daily"};
  Load<Data::DrawActivity> _drawActivityList{"/data/excel/draw_activity"};
  Load<Data::LoadingTips> _loadingTipsList{"/data/excel/loading_tips"};
  Load<Data::SignIn> _signInList{"/data/excel/sign_in"};
  Load<Data::QuestDaily> _questDailyList{"/data/excel/quest_daily"};
  Load<Data::QuestPart> _questPartList{"/data/excel/quest_part"};
  Load<Data::QuestPassport> _questPassportList{"/data/excel/quest_passport"};
  Load<Data::QuestSeason> _questSeasonList{"/data/excel/quest_season"};
  Load<Data::BattlepassLevel> _passportLevelList{"/data/excel/battlepass_level"};
  Load<Data::QuestPasslaw> _passportQuestList{"/data/excel/quest_passlaw"};
  Load<Data::SevenDaylist> _sevenDaysQuest{"/data/excel/seven_daylist"};
  Load<Data::FightGuide> _fightGuideList{"/data/excel/fight_guide"};
  Load<Data::SevenDay> _SevenData{"/data/excel/seven_day"};
  Load<Data::QuestGuide> _questGuideList{"/data/excel/quest_guide"};
  Load<Data::Remind> _remindList{"/data/excel/remind"};
  Load<Data::DailyTask> _dailyTask{"/data/excel/daily_task"};
  Load<Data::AddupTask> _addupTask{"/data/excel/addup_task"};
  // The rows as a list; mTaskDic holds quests by id. Both belong to one job, so a change through
  // checkLoadTaskData concerns the dictionary as well as the table.
  Load<Data::Quest> _taskList{"/data/excel/quest"};

  // ---- Language text (Texts.cpp)
  static std::string GetLanguageText(const std::string& key, const std::vector<std::string>& args = {});
  // Worth asking before GetLanguageText when a missing key matters, because a plain string as the
  // result leaves no room to say that there was none.
  static bool CheckLanguageKey(const std::string& key);
  // Takes the pattern by value and so works on its own copy: the caller's text stays as it was,
  // and the filled text is the return value.
  static std::string LanguageReplaceParamMulti(std::string format, const std::vector<std::string>& args);
  void loadLanguageDatas();
  // mLanguageText has one text for a key and no place for a language. After a change of language
  // it therefore has to be filled anew, or the old words would go on being shown.
  void putLanguageInDictionary();  // for the present words language
  void ReloadLanguageData();       // after a change of that language
  void ReloadLanguageserverList();
  Ptr<Data::NpcProperty> GetNpcProperty(int32 npcId);
  std::string GetChatCfgLanguageByID(uint32 id);
  std::string GetSystemNoticeKeyById(int32 id);
  Ptr<Data::LanguageRole> GetLanguageRoleById(int32 id);
  // Mode and type have to fit both. The result is a list of its own, so the caller may sort or
  // shorten it without touching the table.
  Rows<Data::QuickChat> GetQuickChatListBuyModeType(int32 mode, int32 type);
  const Rows<Data::ActivityNotice>& GetLocalMessageList();
  // Hands out the dictionary kept in _filterWord by reference. Bind it to a const reference, as a
  // plain variable would copy the whole word list.
  static const Map<std::string, bool>& filterWord();
  static bool IsSensitiveWord(const std::string& name, bool fullMatch);
  // The text comes in by value, so the words are replaced in a copy and the caller has to use the
  // return value.
  static std::string ReplaceSensitiveWord(std::string text);
  const Map<int32, std::string>& roleNameDict();
  std::string GetRndName();
  static std::string NumMultiLanguage(int32 number);
  static std::string NumToChinese(int32 number);
  // Expects whole seconds since 1 January 1970, so 86400 is the start of 2 January in UTC. Neither
  // milliseconds nor the ticks of DateTime, which count 100 ns from year 1, will do.
  static std::string GetTimeFormatBySecond(uint64 unixSeconds);

  // ---- XML configurations and settings (Settings.cpp)
  const SystemSettingData& SysSettingData() const { return systemSettingData_; }
  // Fills authServerCfg_, which AuthServer hands out by reference without looking whether it was
  // loaded. Before this call the caller gets the values that the record is built with.
  void LoadAuthServerCfg();
  const AuthServerCfg& AuthServer() const { return authServerCfg_; }
  int32 GetScreenDepth(const std::string& screenName);
  std::string GetScreenPath(const std::string& screenName);
  // The manager keeps the data as a Shared and lends it out as a Ptr. The caller reads through it
  // and leaves the ownership where it is.
  Ptr<XmlFSMData> mXmlFSMData();
  std::string GetActorPath(const std::string& actorName);
  std::string GetActorActionXml(const std::string& actorName);
  std::string GetAIXMl(int32 rank, int32 level);
  bool CheckDebugModel();
  const Rows<Data::Setting>& GetGraphDefaultSettings();
  Ptr<Data::Setting> GetGraphDefaultSettingsWithLevel(int32 level);
  Ptr<Data::PCsetting> GetGraphDefaultPCSettingsWithLevel(int32 level);
  const Rows<Data::PopupWindow>& GetPopWindow();

  // ---- Function unlocks (Unlocks.cpp)
  Map<int32, Ptr<Data::FunctionOpen>> unlockFuntions;  // locked by an instance when last looked at
  Ptr<Data::FunctionOpen> GetFunctionOpen(int32 id);
  // The same question by enum. A scoped enum does not turn into an int32 by itself, so the two
  // overloads cannot be mixed up by accident.
  Ptr<Data::FunctionOpen> GetFunctionOpen(FunctionType function);
  // The text comes back through the reference, which needs a variable of the caller's. The
  // overloads without tips are for places that show no reason.
  bool IsFunctionOpen(FunctionType function, std::string& tips);  // the tips say what is missing
  bool IsFunctionOpen(FunctionType function);
  bool IsFunctionOpen(int32 function);
  // Showing and opening are separate questions: this answer does not say whether the function can
  // be used, for which IsFunctionOpen has to be asked.
  int32 GetFunctionShow(FunctionType function);
  bool IsFunctionShow(FunctionType function);
  // unlockFuntions holds what was locked at the last look, not a live view. After a step that may
  // open something, the state has to be looked at again before that map is used.
  void RefreshFunctionOpen();
  // Lends out the dictionary behind roleLevelUnlockFuntions_. The caller gets a reference to the
  // kept map, so it should not be held over a change of the table.
  const Map<int32, Ptr<Data::FunctionOpen>>& RoleLevelUnlockFuntions();
  Rows<Data::FunctionOpen> GetUnlockFunctionsByRoleLevel(const std::vector<int32>& roleLevels);
  bool IsOpenJob(int32 roleId, int32 jobId);
  bool IsOpenJob(int32 roleId, int32 jobId, std::string& tips);
  bool EquipPosWear_posUnlock(RoleEquipType type);
  // The result is a bare number, which fits the int32 overloads of GetFunctionOpen and
  // IsFunctionOpen as it is; the FunctionType overloads would need a cast.
  int32 ConvertRaidTypeToFuncType(AdventureRaidType raidType);
  // Gives a level, not a yes or no, as do the getters that follow: the comparison with the role's
  // own level is left to the caller.
  int32 GetInstanceMultiSweepOpenLv();
  int32 GetAutoStrengEquipOpenLv();
  int32 GetOneStarSweepOpenLv();
  int32 GetHeroInstanceResetOpenLv();
  int32 GetHeroInstanceSweepOpenLv();
  int32 GetResetWashOpenLv();
  int32 GetMultiRefineOpenLv();
  const Rows<Data::VersionSwitch>& GetAllVersionSwitch();
  Ptr<Data::VersionSwitch> GetVersionSwitchById(int32 id);

  // ---- Quests, achievements, guides, sign-in (Quests.cpp)
  static Ptr<Data::Quest> GetTaskById(int32 id);
  static Ptr<Data::Quest> GetNextStoryTaskById(int32 id);
  // The counterpart of GetNextStoryTaskById, going back along the chain of story quests. At the
  // beginning of the chain there is no row to give, so the result has to be tested before use.
  static Ptr<Data::Quest> GetPreStoryTaskById(int32 id);
  static Ptr<Data::Quest> GetFristStoryTaskByChapterIndex(int32 chapterIndex);
  static Rows<Data::Quest> GetTaskByType(Proto::Com::TaskType type);
  static int32 GetTotalStoryTaskByChapterIndex(int32 index);
  const Rows<Data::Quest>& QustList();
  // The ids are looked up in _task1003List, whose record type differs from that of GetTaskById. A
  // number that is good in one table says nothing about the other.
  Ptr<Data::Quest1003> GetTask1003ById(int32 id);
  QuestStatus GetQuestStatus(int32 questId, int32 job);
  const Rows<Data::QuestDaily>& GetDailyQuestList();
  Ptr<Data::QuestDaily> GetDailyQuestById(int32 id);
  const Rows<Data::QuestPart>& ChapterQuestList();
  Ptr<Data::QuestPart> GetChapterQuestById(int32 id);
  Rows<Data::QuestPart> GetChapterQuestListByChapterId(int32 chapterId);
  int32 GetChaspterQuestPartnum(int32 chapterId, int32 difficulty);
  const Rows<Data::QuestPassport>& GetQuestPassportList();
  Ptr<Data::QuestPassport> GetQuestPassportById(int32 id);
  Ptr<Data::QuestSeason> GetQuestSeasonById(int32 id);
  std::vector<int32> GetQuestSeasonListId();
  Ptr<Data::QuestPasslaw> GetPassportTaskByIdByParm(int32 id);
  Ptr<Data::BattlepassLevel> GetPassportInfoByLevel(int32 level);
  Rows<Data::QuestActivity> GetQuestActivityListByGroup(int32 groupId);
  Ptr<Data::QuestGuide> GetQuestGuideById(int32 id);
  Ptr<Data::DailyTask> GetDailyTask(int32 type);
  Ptr<Data::AddupTask> GetAddupTask(int32 type);
  const Rows<Data::Remind>& GetRemindList();
  const Rows<Data::HelpTips>& AllTipsList();
  const Rows<Data::SystemGuide>& GetSystemGuideList();
  const Rows<Data::LoadingTips>& GetLoadingToturialList();
  const Rows<Data::DrawActivity>& DrawActivityList();
  const Rows<Proto::CS::Daily_rewards_shop>& GetDailyRewardsList();
  const Rows<Data::Achievement>& GetAllAchievements();
  Ptr<Data::Achievement> GetAchievementsById(int32 id);
  Rows<Data::Achievement> GetAchievementsByType(int32 type);
  Rows<Data::Achievement> GetAchievementsBySubType(int32 id);
  const Map<int32, Rows<Data::Guide>>& GetGuideInfoDictionary();  // by ring
  // Picks the steps of one ring as a separate list, while GetGuideInfoDictionary lends out the
  // whole grouping without a copy.
  Rows<Data::Guide> GetGuideInfoByRingId(int32 ringId);
  // Takes the ring as well as the step, because a step is looked for among the rows of its ring.
  Ptr<Data::Guide> GetGuideInfoById(int32 ringId, int32 stepId);
  const Rows<Data::FightGuide>& GetFightGuideList();
  Ptr<Data::FightGuide> GetFightGuideById(int32 guideId);
  // The look-ups for a fight guide differ in their key: a message text, a MsgGuide or an action
  // with its level and difficulty. The role narrows each of them, and where several rows fit, the
  // first in the file counts.
  Ptr<Data::FightGuide> GetFightGuideByGuideMsg(const std::string& guideMsg, int32 roleId);
  Ptr<Data::FightGuide> GetFightGuideByGuideType(MsgGuide guideType, int32 roleId);
  Ptr<Data::FightGuide> GetFightGuideByGuideParam(const std::string& actionName, int32 levelId, int32 difficulty,
                                                  int32 roleId);
  Ptr<Data::FightGuide> GetFightGuideByRoleGuideParam(const std::string& actionRole, int32 levelId, int32 difficulty,
                                                      int32 roleId);
  bool CheckHaveFightGuide(int32 levelId, int32 difficulty, int32 roleId);
  const Rows<Data::SignIn>& SignInList();
  Ptr<Data::SignIn> GetSignInDataByDay(int32 day);
  const Rows<Data::SignIn>& GetAllSignInChestData();
  // Works on the chest rows that _signInChestDataList keeps apart, so its number is not a day as
  // in GetSignInDataByDay.
  Ptr<Data::SignIn> GetSignInChestDataByIndex(int32 chestIndex);
  Ptr<Data::SevenDay> GetSevenDayItem(int32 dayIndex);
  Ptr<Data::SevenDaylist> GetSevenDaylistQuest(int32 questId);
  Rows<Data::SevenDaylist> GetSevenDaylistQuestList(int32 dayIndex);
  const Rows<Data::ActivityDaily>& GetActivityDailyInfos();
  Ptr<Data::ActivityDaily> GetActivityDailyInfo(int32 activityId);
  Ptr<Data::ActivityDaily> GetActivityDailyInfoByIndex(int32 index);
  int32 GetTotalActivityDailyNum();
  // A Map has one entry for an item id, so the reader sees how many of an item there are but not
  // from how many rewards the number came.
  Map<int32, int32> GetRCRewards(Ptr<Data::EquipRecommend> recommendation, int32 progress);  // item id -> count

  // ---- Guild (Guilds.cpp)
  const Rows<Data::GuildJoss>& GetGuildJoss();
  const Rows<Data::GuildLibrary>& GetGuildLibrary();
  Ptr<Data::GuildLibrary> GetGuildLibraryOfLevel(int32 level);
  // Two costs have to come back, hence the references beside the bool. Test the answer before
  // using the numbers: they mean something just when a cost was found for that level.
  bool GetGuildLibraryCostByLevel(int32 skillLevel, int32& contribution, int32& gold);
  Ptr<Data::Guild> GetGuildDataByLevel(int32 level);
  int32 GetGuildMaxLevel();
  int32 GetGuildLibraryOpenLevel();
  int32 GetGuildDanceOpenLevel();
  Rows<Data::GuildIcon> GetGuildIconListByCampId(int32 campId);
  Ptr<Data::GuildIcon> GetGuildIconById(int32 iconId);
  Ptr<Data::GuildItemProduced> GetGuildItemProducedByLevel(int32 level);

  // ---- Skills and the copies that the skill tree changes (Skills.cpp)
  void loadSkillHurtData();
  // Brings the upgrade rows into maps by id, which the look-ups below use. The maps hold pointers
  // to rows of the tables, so a reload of a table calls for this step again.
  void loadSkillUpgradeData();
  // Gives the hurts as the table has them, by id. It is the base from which changed copies are
  // made, so nobody should write to these rows.
  const Map<int32, Ptr<Data::SkillHurt>>& skillHurtDatas();
  const Map<int32, Ptr<Data::SkillUpgrade>>& SkillUpgradeDatas();
  // A separate map for the hammer table. Its rows have the same type as those of
  // SkillUpgradeDatas, so the compiler does not notice when the wrong one is asked.
  const Map<int32, Ptr<Data::SkillUpgrade>>& SkillUpgradeDatas_hammer();
  // Holds the rows that the skill tree has changed. An id without a change need not be in here, so
  // a reader that finds nothing goes back to skillHurtDatas. The accessor itself loads nothing.
  const Map<int32, Ptr<Data::SkillHurt>>& SkillHurtDatasRun() { return _skillHurtDatasRun; }
  const Map<int32, Ptr<Data::SkillUpgrade>>& SkillUpgradeDatasRun() { return _skillUpgradeDatasRun; }
  // Holds Shared rows, unlike the two maps before it: the copies of SkillOpen belong to this map
  // itself, while changed hurts and upgrades are owned by hurtCopies and upgradeCopies.
  const Map<int32, Shared<Data::SkillOpen>>& SkillOpenDataRun() { return _skillOpenDataRun; }
  Ptr<Data::SkillHurt> getSkillHurtOrigin(int32 hurtId);
  // Stands between the table and its user: it takes the row that was found and gives the one in
  // force, which may be the changed copy in _skillHurtDatasRun.
  Ptr<Data::SkillHurt> checkHurtDatasRun(Ptr<Data::SkillHurt> row);
  // Level matters besides the id, because one hurt has different numbers at different skill
  // levels. Use getSkillHurtOrigin instead where the effect of the skill tree must stay out.
  Ptr<Data::SkillHurt> GetSkillHurt(int32 hurtId, int32 skillLevel);
  Ptr<Data::SkillUpgrade> GetSkillUpgradeOrigin(int32 skillId);
  // From here on a skill's row is the caller's own copy, with the role's reductions.
  Shared<Data::SkillUpgrade> checkUpgradeDatasRun(Ptr<Data::SkillUpgrade> row);
  // As the result is a copy, writing to it changes neither the table nor what others hold. It also
  // means that two calls give two objects, so compare ids and not addresses.
  Shared<Data::SkillUpgrade> GetSkillUpgrade(int32 skillId, int32 level);
  // With four numbers the skill is described by role, job sign and type, and the level comes last.
  // As they are all int32, a wrong order compiles and quietly finds another skill or none.
  Shared<Data::SkillUpgrade> GetSkillUpgrade(int32 roleId, int32 jobSign, int32 skillType, int32 level);
  Shared<Data::SkillUpgrade> GetSkillUpgradeBySkillIndex(int32 roleId, int32 skillType, int32 skillIndex);
  std::vector<Shared<Data::SkillUpgrade>> GetSkillUpgradesById(int32 skillId);
  Shared<Data::SkillUpgrade> GetSkillUpgradeOrigin_hammer(Ptr<Data::SkillUpgrade> skill);
  // Differs from the methods around it: the result is a Ptr to a kept row and not the caller's own
  // copy, so it must not be written to.
  Ptr<Data::SkillUpgrade> GetSkillUpgradeOrigin_hammerById(int32 id);
  std::string GetSkillIconByID(int32 skillId);
  std::vector<int32> GetSkillHurtIdsBySKillId(int32 skillId);
  // Goes the other way round from GetSkillHurtIdsBySKillId, from a hurt back to the skill it
  // belongs to. One skill can have several hurts, so several hurt ids may lead to the same answer.
  int32 GetGetSkillUpgradeBySkillHurtId(int32 hurtId);  // id of the skill
  Ptr<Data::SkillTreeHurt> GetSkillTreeHurt(int32 id, int32 level);
  Ptr<Data::SkillTreeUpgrade> GetSkillTreeUpgrade(int32 id, int32 level);
  int32 GetRealHurtNum(const std::string& value, int32 skillLevel);
  // Makes the look-ups see the table's rows again until the next UpdateSkillHurtData. The copies
  // themselves live on in hurtCopies, since a running skill may still hold a pointer to one.
  void ClearUpdatedSkillHurtData();
  // The same for upgrades, whose copies live on in upgradeCopies. Clear both kinds when the skill
  // tree is set up anew, or hurts and upgrades would follow different trees.
  void ClearUpdatedSkillUpgateData();
  // Serves one leaf of the skill tree; the change to a single hurt is the work of
  // updateOneSkillHurtData, which gets the SkillTreeHurt row as its change. The level of the leaf
  // goes along because that row depends on it.
  void UpdateSkillHurtData(int32 id, bool active, int32 leafLevel);
  void updateOneSkillHurtData(int32 hurtId, Ptr<Data::SkillTreeHurt> change, bool active, int32 leafLevel);
  void UpdateSkillUpgateData(int32 id, bool active, int32 leafLevel);
  void UpdateSkillOpenData(int32 id, bool active);
  // The open rows go through the same three steps as hurts: the row of the table, its exchange for
  // the copy in force, and GetSkillOpen, which joins the two for callers.
  Ptr<Data::SkillOpen> getSkillOpenOrigin(int32 id);
  Ptr<Data::SkillOpen> checkSkillOpenDatasRun(Ptr<Data::SkillOpen> row);
  Ptr<Data::SkillOpen> GetSkillOpen(int32 id);
  // Gives the level as a number, where IsSkillOpen gives the finished answer.
  // GetSkillOpenStoryLvByID is a second condition beside it, so reaching this level alone need not
  // open the skill.
  int32 GetSkillOpenLvByID(int32 id);
  int32 GetSkillOpenStoryLvByID(int32 id);
  bool IsSkillOpen(int32 id);

  // ---- Skill trees, links, combos, imprints (SkillTrees.cpp)
  const Rows<Data::SkillTree>& GetSkillTree();
  Ptr<Data::SkillTree> GetSkillTreeID(int32 id);
  Rows<Data::SkillTree> GetSkillTreeByJob(int32 jobId);
  Ptr<Data::SkillTree> GetSkillLeafByType(int32 roleId, int32 jobId, int32 skillTab);
  // Taking the last match turns the usual rule round: a row added further down in the file with
  // the same leaf and job replaces the earlier one.
  Ptr<Data::SkillTree> GetSkillLeafById(int32 leafId, int32 job, int32 jobSign);  // the last; sign -1: the present one
  std::vector<int32> GetSkillLeafidCanChange(int32 jobId);
  Ptr<Data::SkillTreeHurtDes> GetSkillTreeHurtDes(const std::string& name);
  Ptr<Data::SkillTreeChange> GetSkillTreeChangeByOnlyId(int32 id, int32 job, int32 jobSign);
  Shared<Data::SkillTree> SetSkillTreeChangeToSkilltree(Ptr<Data::SkillTreeChange> change);
  // The answer is a Shared because it may be made from a SkillTreeChange row instead of lying in a
  // table. Do not expect the address of a row of _skillLeafs.
  Shared<Data::SkillTree> GetSkillTreeByOnlyId(int32 id, int32 job, int32 jobSign);
  Shared<Data::SkillTree> GetSwitchLeafIDByOldLeafID(int32 soulCoreId, int32 roleId, int32 jobSign, int32 leafId,
                                                     int32 starLevel);
  Ptr<Data::SkillHun> GetSkillHunByOldId(int32 soulCoreId, int32 jobId, int32 onlyId);
  Ptr<Data::SkillHun> GetSkillHunByOldSkillId(int32 soulCoreId, int32 jobId, int32 skillId);
  Ptr<Data::SkillHun> GetSkillHunByJob(int32 soulCoreId, int32 jobId);
  Rows<Data::SkillHun> GetSkillHunsByJob(int32 soulCoreId, int32 jobId);
  Rows<Data::SkillHun> GetSkillHunsByRole(int32 soulCoreId, int32 roleId, int32 jobId);
  // Looks from the far end: the key is the leaf that a soul core puts in place, where
  // GetSkillHunByOldId starts from the leaf that was there before.
  Ptr<Data::SkillHun> GetSkillHunBySwitchId(int32 soulCoreId, int32 roleId, int32 jobSign, int32 switchOnlyId);
  Ptr<Data::SkillLink> GetSkillLink(int32 roleId, int32 jobSign, int32 statusId);
  Rows<Data::SkillLinkGroup> GetSkillLinkGroup(int32 roleId, int32 jobSign, int32 linkGroup);
  Ptr<Data::SkillChain> GetSkillChain(int32 skillPos, int32 skillLink);
  // Without arguments the whole table comes back by reference; with a position and a link the
  // overload above picks one row.
  const Rows<Data::SkillChain>& GetSkillChain();
  bool GetSkillPosState(int32 skillPos, int32 skillLink);  // open at the role's level
  Ptr<Data::SkillCombo> GetSkillComboById(int32 id);
  Rows<Data::SkillCombo> GetSkillCombosByTriggerType(int32 jobId, int32 triggerType, int32 jobSkillType);
  Ptr<Data::ImprintUpgrade> GetImprintUpgrade(int32 id, int32 level);
  Ptr<Data::ImprintExp> GetImprintExp(int32 id, int32 level);
  std::string GetImprintUpgradeText(int32 progress);
  Ptr<Data::GodEquipDefault> GetGodEquipDefault(int32 id, int32 roleId);
  Ptr<Data::GodEquipDefault> GetGodEquipDefaultByJob(int32 roleId, int32 jobId);
  Ptr<Data::GodSkillDefault> GetGodSkillDefault(int32 id, int32 roleId);
  Ptr<Data::GodSkillDefault> GetGodSkillDefaultByJob(int32 roleId, int32 jobId);
  Ptr<Data::GodSkillDefault> GetGodSkillDefaultByJob(int32 jobId);
  DataMgr::DropItem GetSkillUpgreadCostDropItemData(Ptr<Data::SkillTree> leaf, int32 level);
  // The cost of several levels in one item entry. The third number counts levels to go up and is
  // not the level to reach: from 3 to 5 it is 2.
  DataMgr::DropItem GetSkillUpgreadCostDropItemData(Ptr<Data::SkillTree> leaf, int32 level, int32 levels);
  // The question of the cost turned round: from the number of items at hand to the level that they
  // pay for. Changes to the cost above have to be followed here, or the offer and the price would
  // differ.
  int32 GetUpMAXLevelByDrop(Ptr<Data::SkillTree> leaf, int32 level, int32 itemCount);
  bool CheckSkillTreeCanUp(int32 leafId, int32 levels);

  // ---- Tables that depend on difficulty mode or job (Reloads.cpp)
  void SetDataDifficultyMode(int32 mode);
  // Tables that depend on the mode get other contents here. A row found before belongs to the
  // earlier mode, so keep ids over a change and look the rows up again.
  void loadDataByDifficultyMode(int32 mode);
  // Shares its name with the loader without arguments but takes a path, so that a mode can bring
  // its own file of hurts. The maps made from the hurts have to follow the file.
  void loadSkillHurtData(const std::string& path);
  // A routine, unlike its neighbours: the work may still be under way when the call returns. Wait
  // for its end before asking for rows that it replaces.
  Routine loadDataByMonsterSpecil();
  void OnChangeJob(RoleTypeIdEnum job);
  // Guides and quests depend on the job, and what was grouped from them, by ring or by id, is
  // valid for one job. That is why a change of job has to pass here and not just change the role.
  void checkLoadGuideData(RoleTypeIdEnum job);
  void checkLoadTaskData(RoleTypeIdEnum job);
  Ptr<Data::DifficultyMode> GetDifficultyModebyId(int32 id);

  // ---- Ghost gods (GhostGods.cpp)
  const Rows<Data::GhostGodBase>& GhostGodList();  // of the present job
  Ptr<Data::GhostGodBase> GetGhostGodInfo(int32 ghostId);
  Ptr<Data::GhostGodGradeAttr> GetGhostGodAttr(int32 gradeId, int32 level);
  // Just the count of arguments separates this from the overload above: with two numbers the first
  // is a grade id, with three it is the ghost, followed by quality and level.
  Ptr<Data::GhostGodGradeAttr> GetGhostGodAttr(int32 ghostId, int32 quality, int32 level);
  Ptr<Data::GhostQuailty> GetGhostQualityInfo(int32 ghostId, int32 quality);
  Ptr<Data::GhostGodGradeExp> GetGhostGodExp(int32 level);
  Ptr<Data::GhostGodStarUp> GetGhostStarUp(int32 quality, int32 star);
  Ptr<Data::GhostBuff> GetGhostBuff(int32 level);
  Ptr<Data::SkillRageHurtDes> GetGhostSkillHurtDes(int32 id, int32 level);
  int32 GetGhostChipItemIdByGhostItemId(int32 ghostId);
  // The level for the position comes back through the reference, so that a locked position can
  // show what it waits for without a second look-up.
  bool IsGhostGodPosUnLock(Proto::Com::GhostGodPos pos, int32& unlockLevel);
  static std::string GetGhostGodQualityColorText(Proto::Com::GhostGodQuality quality, const std::string& text);
  Color GetGhostPropertyColor(GhostGodProperty property);
  static std::string GetGhostGodQualitySprite(int32 quality);
  static std::string GetStarSprite(int32 quality);
  static std::string GetGhostPropertySprite(int32 property);
  static std::string GetPropertyBall(int32 property);
  std::string GetGhostPropertyRichText(const std::string& field, float baseValue, float buffValue);

  // ---- Fashion, titles, head icons (Fashions.cpp)
  Ptr<Data::FashionInfo> GetFashionDataById(int32 id);
  Ptr<Data::FashionType> GetFashionTypeByType(int32 type);
  // A fashion has different entries at different levels, so the id alone is no key. An id without
  // a row for that level gives nothing.
  Ptr<Data::FashionEntry> GetFashionEntryByIdLevel(int32 fashionId, int32 fashionLevel);
  Ptr<Data::FashionSource> GetFashionSource(int32 fashionEquipId);
  Ptr<Data::Headshot> GetHeadshot(int32 id);
  Ptr<Data::Headframes> GetHeadframes(int32 id);
  Ptr<Data::Title> GetTitle(int32 id);
  const Rows<Data::Headshot>& HeadshotList();
  const Rows<Data::Headframes>& HeadframesList();
  const Rows<Data::Title>& TitleList();
  std::string GetRoleTitleById(int32 titleId);
  Rows<Data::FashionInfo> GetFashionListByFashionType(Proto::Com::FashionType type);
  Rows<Data::FashionType> GetFashionTypeByJob(int32 job);
  Ptr<Data::FashionInfo> GetFashionDataByItem(Ptr<Data::Item> item);
  std::vector<int32> GetFashionSuitIds();

  // ---- Roles and combat rules (Roles.cpp). A job is played in styles; style -1 is the role's present one.
  Ptr<Data::JobChange> GetJobChangeByIDJOB(int32 job, int32 style);  // never absent
  // May find nothing for a job without a row. GetJobChangeByIDJOB above does not: it can fall back
  // on a row of the manager's own, kept in ownJobs.
  Ptr<Data::JobChange> GetJobChangeById(int32 jobId);
  Ptr<Data::RoleInit> GetRoleInitByRoleJob(int32 roleJob, int32 style);
  Ptr<Data::RoleInit> GetRoleInitByRoleJob(int32 roleJob);
  Ptr<Data::RoleInit> GetRoleInitDataByJobId(int32 jobId);
  Ptr<Data::RoleSPStateInfo> GetRoleSPStateInfo(int32 roleId, int32 statusId, int32 style);
  // Describes a step: the status the role is in and the one it goes to. The same two statuses in
  // the other order are another step.
  Ptr<Data::RoleSPstate> GetRoleSPstate(int32 roleId, int32 statusId, int32 nextStatusId, int32 style);
  // Asks for a step by the status that came before instead of the one that comes next. Beware of
  // the order of numbers, which is the same in type as in GetRoleSPstate.
  Ptr<Data::RoleSPstate> GetLastRoleSPstate(int32 roleId, int32 statusId, int32 lastStatusId, int32 style);
  Ptr<Data::RoleBSstate> GetRoleBSstate(int32 roleId, int32 style);
  Ptr<Data::RoleHurtAnim> GetRoleHurtAnim(int32 roleId, int32 roleStatus, int32 attackType, bool inAir, int32 style);
  Ptr<Data::RoleRollstate> GetRoleRollState(int32 roleId, int32 roleStatus, int32 style);
  Ptr<Data::RoleProperty> GetRoleProperty(int32 jobId, int32 style, int32 level);
  // With two numbers the second is the level; with three, as above, the second is the style and
  // the level moves to the end. An argument added in the wrong place compiles.
  Ptr<Data::RoleProperty> GetRoleProperty(int32 jobId, int32 level);
  Ptr<Data::RoleExlvProperty> GetRoleExlvProperty(int32 jobId, int32 style);
  Ptr<Data::RoleStatusToughness> GetRoleStatusTough(int32 jobId, int32 status, int32 style);
  // The transition is passed as one tuple of three numbers, and style and animation name narrow
  // the search further. All of it has to fit for a row to be found.
  Ptr<Data::RoleWeaponAnim> GetWeaponAnim(int32 roleId, const std::tuple<int32, int32, int32>& transition, int32 style,
                                          const std::string& animName);
  std::string GetDefaultSlot(Proto::Com::EquipWearPos wearPos, int32 jobId, int32 style);
  Ptr<Data::RoleResource> GetRoleResource(int32 id, int32 style);
  const Rows<Data::RoleResource>& GetRoleResourceList();
  const std::vector<int32>& GetRoleResourceEffects(int32 resourceId);
  Ptr<Data::RoleResourceMaterial> GetRoleResourceMatl(int32 roleId);
  // Takes the job by its number, while IsIncludeJobIndex wants it as a bit already. Passing the
  // one for the other compiles and tests the wrong jobs.
  bool IsIncludeJob(int32 job, int32 jobs);  // jobs as bits
  int32 GetCampByProperty_id(int32 monsterId);
  Ptr<Data::CharacterCreate> GetCharacterCreateByid(int32 id);
  Ptr<Data::Rolecombatinfo> GetRoleCombatinfoByid(int32 monsterId);
  Ptr<Data::Rolecombatinfo> GetRoleCombatinfo(int32 roleId, int32 job, int32 camp);
  Ptr<Data::RolecombatReward> GetRolecombatReward(int32 level);
  const Rows<Data::Recommend>& GetRecommendList();
  Ptr<Data::Recommend> GetRecommendById(int32 id);
  Rows<Data::RecommendFunc> GetRecommendFuncListByIndex(int32 index);
  Ptr<Data::RecommendFunc> GetRecommendFuncById(int32 id);
  Ptr<Data::SelectionTarget> GetSelectionTargetById(int32 id);
  Ptr<Data::RoleUpgrade> GetRoleUpgrade(int32 id);
  int32 GetMaxLevel();
  Ptr<Data::LevelRatio> GetLevelRatioByLevel(int32 level);
  Ptr<Data::TopLevel> GetTopLevel(int32 level);
  int32 MaxTopLevel();
  Ptr<Data::TopAvailableTree> GetTopAvailableTree(int32 id);
  const Rows<Data::TopAvailableTree>& GetTopAvailableTreeAll();
  Ptr<Data::TopAvailable> GetTopAvailableByid(int32 id);
  Rows<Data::TopAvailable> GetTopAvailableByTreeid(int32 treeId);
  // A narrower choice from the same tree than GetTopAvailableByTreeid gives, so its size must not
  // be taken for the number of entries in the tree.
  Rows<Data::TopAvailable> GetTopAvailableByShowHome(int32 treeId);
  int32 GetTopAvailableTreeMaxLevel(int32 treeId);
  // The grid has 16 places whatever the tree holds: [2][0] is the third row, first column. A place
  // without an entry is empty and has to be tested before use, and an index above 3 lies outside
  // the array.
  std::array<std::array<Ptr<Data::TopAvailable>, 4>, 4> GetTopAvailablePosByTreeid(int32 treeId);  // row, column
  Ptr<Data::TopAvailableUpgrade> GetTopAvailableUpgrade(int32 treeId, int32 level);
  // Goes by the entry's id as text and needs no level, where GetTopAvailableUpgrade needs the tree
  // and its level.
  Ptr<Data::TopAvailableUpgrade> GetTopAvailableUpgradeByEntryid(const std::string& entryId);
  Ptr<Data::RolePower> GetRolePowerInfo();
  Ptr<Data::LevelSoulpower> GetLevelSoulPowerByCurrentSP(int32 fightForce);
  Ptr<Data::LevelPartpower> GetLevelPartPowerById(int32 id);
  Ptr<Data::CritLevel> GetCritLevelByLv(int32 level, int32 extraLevel);
  Rows<Data::RoleKilledAction> GetRoleKilledAction(int32 roleId);
  Rows<Data::RoleQteAction> GetRoleQteAction(int32 roleId);
  Ptr<Data::RoleQteAction> GetRoleQteAction(int32 roleId, int32 id);
  Ptr<Data::RoleRiding> GetRoleRidingAction(int32 roleId, int32 monsterId);
  Ptr<Data::FlyingHurt> GetFlyingHurt(int32 id);
  Ptr<Data::Buffer> GetBuffer(int32 buffId, int32 level);
  // Relies on rows in rising order of value: with steps at 10, 20 and 30 a value of 25 reaches two
  // of them, and the later one, 20, is given.
  Ptr<Data::Buffer> GetBufferByValue(int32 buffId, int32 value);  // the last that the value reaches
  Ptr<Data::BufferFunction> GetBufferFunctionByID(int32 id);
  Ptr<Data::MonsterMechanismBuff> GetMechanismBufferByID(int32 buffId);  // the last
  // Element and status are scoped enums and the value is a number, so the first two cannot be
  // swapped without a compiler error.
  Ptr<Data::ExceptResist> GetExceptResist(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status, int32 value);
  Ptr<Data::ExceptBase> GetExceptBase(int32 id);

  // ---- Monsters and battles (Monsters.cpp)
  Ptr<Data::MonsterProperty> GetMonsterProperty(int32 id);
  // The parameter is a type although the name speaks of an id: many monsters can share it, hence a
  // list and not one row.
  Rows<Data::MonsterProperty> GetMonsterListById(int32 type);
  Ptr<Data::MonsterValue> GetMonsterValue(int32 level);
  Ptr<Data::MonsterEndurance> GetMonsterEndurance(int32 id);
  Ptr<Data::MonsterFeature> GetMonsterFeature(int32 feature);
  Ptr<Data::ExlevelMonstervalue> GetExlevelMonstervalueByLevel(int32 extraLevel);
  Ptr<Data::HardmodeExlevel> GetHardmodeExlevelById(int32 hardMode);
  Ptr<Data::HardmodeExlevel> GetHardmodeExlevelByTopLevel(int32 topLevel);
  std::pair<std::string, std::string> GetHardModeIconName(int32 hardMode, bool withBackground);  // atlas, sprite
  std::string GetHardModeTextColor(int32 hardMode);
  std::string GetHardModeNameWithColor(int32 hardMode);
  std::string GetHardModeEffectPath(int32 hardMode);
  Ptr<Data::Battle> GetBattleInfo(int32 battleId, int32 level);
  Ptr<Data::Foe> GetFoeItem(int32 foeId);
  // Several foes can be the same monster with other settings, and then the first in file order is
  // given. Where the exact foe is known, GetFoeItem by its own id is the right question.
  Ptr<Data::Foe> GetFoeByMonsterID(int32 monsterId);
  Ptr<Data::FoeTag> GetFoeTag(int32 foeTag);
  // Needs the level besides the battle, like GetBattleInfo, as a battle can have other foes at
  // another level.
  Rows<Data::Foe> GetBattleFoeInfoList(int32 battleId, int32 level);
  Ptr<Data::Collection> GetBattleDropPos(int32 collectionId);
  Ptr<Data::BossWarning> GetBossWarningByID(const std::string& id);

  // ---- Level configuration (Levels.cpp)
  Ptr<Data::SceneCfg> GetLevelCfg(int32 id);
  Ptr<Data::SceneCfg> GetLevelCfg(int32 id, int32 level);
  Ptr<Data::SceneCfg> GetLevelCfgByInfoPath(const std::string& path);
  // One scene can serve several level configurations, so its name leads to a list, whereas
  // GetLevelCfg by id leads to one row.
  Rows<Data::SceneCfg> GetLevelCfgBySceneName(const std::string& name);
  int32 GetMaincitySceneCfgIdByInstance(int32 instanceId);
  Rows<Data::Foe> LevelFoes(int32 id, int32 level);            // in the order of its waves
  // Has one number for each foe, so a resource shared by three foes stands there three times.
  // Anyone who loads by this list has to sort out the repeats.
  std::vector<int32> GetLevelMonsters(int32 id, int32 level);  // resource of each foe
  std::vector<int32> GetLevelMonstersAll(int32 id, int32 level);
  // Counts the monsters instead of listing them: three foes of monster 7 become the single pair 7
  // and 3. The order of the waves is lost here; LevelFoes has it.
  Map<int32, int32> GetLevelAllMonsters(int32 id, int32 level);  // monster id -> count
  std::vector<int32> GetLevelEffects(int32 id, int32 level);     // each once
  std::vector<int32> GetLevelOtherEffects(int32 id);             // each once
  std::vector<std::string> GetLevelSoundBankInfo(int32 id, int32 level);
  std::vector<std::string> GetMonsterSoundBankInfo(int32 monsterId);
  // Where a level has several tips, two calls need not agree. Ask once for a loading screen and
  // keep the row while it is shown.
  Ptr<Data::LoadingsceneTips> GetLoadingSceneDataByID(int32 levelId);  // any of them

  // ---- Sounds, effects, treasure, buildings (Sounds.cpp)
  void loadSoundData();
  // The map stands behind the flag isSoundDataLoad. Use this method and not the member, which may
  // still be empty when the first sound is asked for.
  const Map<int32, Ptr<Data::SoundCfg>>& soundDatas();
  Ptr<Data::SoundCfg> GetSound(const std::string& name);
  Ptr<Data::SoundCfg> GetSound(int32 id);
  // The number is that of a piece of the interface, not of a sound. The table _uiSoundDatas lies
  // between the two, and the answer is an ordinary sound row as from GetSound.
  Ptr<Data::SoundCfg> GetUISound(int32 uiId);
  Ptr<Data::SceneSoundCfg> GetSceneSoundByInstanceId(int32 id);
  // The scene's id and the instance's id are different numbers for the same table;
  // GetSceneSoundByInstanceId just above takes the other one.
  Ptr<Data::SceneSoundCfg> GetSceneSoundBySceneId(int32 id);
  Ptr<Data::WorldmapSoundCfg> GetWorldmapSoundByWorldChapterId(int32 worldId, int32 chapterId);
  std::string GetWorldmapSoundByWorldChapterDiff(int32 worldId, int32 chapterId, int32 difficulty);
  Ptr<Data::MosterSoundCfg> GetMosterSoundById(int32 id);
  Ptr<Data::EffectCfg> GetEffect(const std::string& name);
  Ptr<Data::EffectCfg> GetEffect(int32 id);
  const Rows<Data::Treasure>& GetWealthTreasureDatas();
  Ptr<Data::Treasure> GetWealthTreasureById(int32 id);
  const Rows<Data::Coin>& GetWealthCoinDatas();
  Ptr<Data::TreasureUpDown> GetTreasureUpDown(TreasureUpDownType type);
  int32 GetTreasureUpDownNum(TreasureUpDownType type);
  int32 GetTreasureChange(TreasureUpDownType type, int32 difference);
  const Rows<Data::LevelBuilding>& GetLevelBuildingList();
  Rows<Data::LevelBuilding> GetLevelBuildingListByType(const std::vector<LevelBuildingType>& types);
  Ptr<Data::LevelBuilding> GetLevelBuildingById(int32 id);
  Ptr<Data::GuildDynamic> GetDynamicDataByType(int32 type);
  const Rows<Data::GmButton>& GetGMButtons();
  std::string GetGMButtonSets(int32 id);

  // ---- Instances and chapters (Instances.cpp). Difficulty -1 is that of the level that is entered.
  static const Map<Proto::CS::InstanceType, std::string> DailyLevelTypeToIconName;
  // A level id can stand on several rows that differ by job and difficulty, so all three belong to
  // the question. GetInstById takes no job and is the shorter way when the job need not be named.
  Ptr<Data::Instance> GetInstByIdByJob(int32 levelId, int32 jobId, int32 difficulty);
  Ptr<Data::Instance> GetInstById(int32 levelId, int32 difficulty);
  Ptr<Data::Instance> GetInstByIdByJobByDiff(int32 levelId, int32 jobId, int32 difficulty);
  Ptr<Data::Instance> GetInstByIdByDiff(int32 levelId, int32 difficulty);
  Ptr<Data::Instance> GetInstByIdByJobByDiff(int32 levelId, const std::string& preInstanceId, int32 jobId,
                                             int32 difficulty);
  Ptr<Data::Instance> GetInstByIdByDiff(int32 levelId, const std::string& preInstanceId, int32 difficulty);
  // Both arguments are bit sets and one common bit is enough. For jobs 6, which is binary 110, the
  // index 2 gives true, and 1 gives false. An index of 0 fits no row at all.
  static bool IsIncludeJobIndex(int32 jobIndex, int32 jobs) { return jobIndex & jobs; }
  Ptr<Data::Instance> GetInstBySceneCfgId(const std::string& id);
  std::vector<std::string> InstLevelIdList(Ptr<Data::Instance> instance);
  // An instance can name several scenes and this picks any of them, so two calls may differ. Draw
  // once and pass the number on to whatever loads the level.
  int32 GetInstLevelId(Ptr<Data::Instance> instance);  // any of its scenes
  int32 GetInstLevelId(int32 levelId);
  int32 GetFirstInstanceInChapterByJob(int32 chapterId, int32 jobId);
  int32 GetFirstInstanceInChapter(int32 chapterId);
  // The bool answers whether there is an instance and the reference brings it. Test the answer
  // first, as the Ptr means nothing after a false.
  bool GetInstanceChapterByChapterIdDiff(int32 chapterId, int32 difficulty, int32 jobId, Ptr<Data::Instance>& instance);
  // Chapter, difficulty and job together choose the list; the variants below do without the job as
  // an argument. The result is a new list, while the rows in it remain those of the table.
  Rows<Data::Instance> GetInstanceChapterByChapterIdByJob(int32 chapterId, int32 difficulty, int32 jobId);
  Rows<Data::Instance> GetInstanceChapterByChapterIdDiff(int32 chapterId, int32 difficulty);
  Rows<Data::Instance> GetInstanceChapterByChapterIdByDiff(int32 chapterId, int32 difficulty);
  Rows<Data::Instance> GetInstanceChapterByChapterId(int32 chapterId);  // in the world that the map shows
  Rows<Data::Instance> GetInstancesByType(int32 type);
  Rows<Data::Instance> GetInstanceOfCOG();
  Rows<Data::Instance> GetInstanceOfCOGOffline();
  Rows<Data::Instance> GetInstanceOfQuickCOG();
  Rows<Data::Instance> GetInstanceOfCOG(COG_MODE mode);
  Proto::CS::InstanceType GetChapterTypeById(int32 levelId);
  Proto::CS::InstanceType GetCurrentInstType();
  int32 GetChapterIdById(int32 levelId, int32 difficulty);
  Rows<Data::Instance> GetDailyInstances();
  // The answer depends on the day. A list kept from yesterday can show instances that are closed
  // by now, so ask again when the screen opens.
  Rows<Data::Instance> GetDailyInstancesByType(int32 type);  // open today
  bool IsDailyInstanceOpen(int32 id);
  Ptr<Data::DailyActivity> GetDailyInstancesOpen();
  // No list and an empty list are two different answers. Test the optional before going through
  // the rows, since reading an absent one is undefined behaviour.
  std::optional<Rows<Data::Instance>> GetPreInstancesByInst(const std::string& preInstanceId);
  std::string GetPreInstancesTips(const std::string& preInstanceId);
  std::string GetInstNameWithDiff(Ptr<Data::Instance> instance);
  Rows<Data::Instance> GetNextInstancesByInst(Ptr<Data::Instance> instance);
  Ptr<Data::Instance> GetCurrInstance(const ResGuildRoleInfo& info);  // how far another role has come
  Ptr<Data::InstanceChapter> GetInstanceRewardByChapterId(int32 chapterId);
  std::vector<DataMgr::DropItem> GetInstanceChapterRewards(int32 chapter, int32 type, int32 jobId);
  Ptr<Data::InstanceName> GetInstanceNameByLevel(int32 id, int32 difficulty);
  Ptr<Data::ChapterIntroduc> GetChapterIntroducById(int32 levelId, int32 difficulty);
  Ptr<Data::ChapterActivityCfg> GetChapterAcitivityCfg(int32 id);
  Ptr<Data::ChapterActivityCfg> GetChapterAcitivityCfgByInstanceId(int32 instanceId);
  Ptr<Data::ChapterActivity> GetChapterAcitivity(int32 instanceId);
  Rows<Data::OnhookLevel> GetChapterHookDatasByDiff(int32 difficulty);
  Ptr<Data::OnhookLevel> GetChapterHookLevelData(int32 chapterId, int32 difficulty);
  const Rows<Data::OnhookLevel>& GetAllOnhookLevelList();
  Ptr<Data::OutputLevel> GetHookOutputLevelData(int32 levelId, int32 difficulty);
  Rows<Data::OutputLevel> GetHookOutputLevelDataByChapter(int32 chapterId, int32 difficulty);
  const Rows<Data::QuestOnhook>& GetHookQuestList();
  Ptr<Data::InstanceEntry> GetInstanceEntry(int32 levelId);
  Rows<Data::InstanceEntry> GetInstanceEntries(int32 levelId);
  std::string GetWorldName(const std::string& worldPath);
  // Goes from the number of a world to its path. The opposite way is GetAllWorldPath, a map from
  // path to number, and most questions about worlds below and above are put by path.
  std::string GetWorldPath(int32 worldId);
  Ptr<Data::InstanceWorldmap> GetWorldData(const std::string& worldPath);
  Ptr<Data::InstanceWorldmap> GetWorldDataByChapter(int32 chapterId);
  int32 GetCharpterID(int32 worldId, const std::string& chapterPath);
  Map<std::string, int32> GetAllWorldPath();  // path -> world id
  // The rows come back through the reference. Pass an empty list, so that rows left from another
  // world cannot be taken for chapters of this one.
  void GetAllChapterData(const std::string& worldPath, Rows<Data::InstanceWorldmap>& chapters);
  Ptr<Data::AreaShade> GetChapterMapDataById(int32 chapterId);
  const Rows<Data::AreaShade>& GetChapterMapDataList();
  Ptr<Data::AreaUnlock> GetAreaUnlockByid(int32 id);
  Rows<Data::AreaUnlock> GetAreaUnlockByOpenlevel(const std::string& openLevel);
  Ptr<Data::WorldtreeProgress> GetWorldtreeProgressById(int32 id);
  const Rows<Data::WorldtreeProgress>& GetWorldtreeProgressList();
  Rows<Data::WorldtreeProgress> GetWorldtreeByChaptere(int32 chapter);
  const Rows<Data::TrialRoom>& GetTrialroomInfo();
  Rows<Data::TrialRoom> GetTrialroomInfoByType(int32 type);
  Ptr<Data::TrialRoom> GetTrialroomInfoById(int32 id);
  std::string GetAttributeIcon(int32 attributeType);
  std::string GetWorldDiifIcon(int32 difficulty);
  Ptr<Data::RandomType> GetLevelRandomEventData(int32 type);
  // The same question with the enum of the messages; the number version serves values that come
  // from a table or text.
  Ptr<Data::RandomType> GetLevelRandomEventData(Proto::CS::RandomEventType type);
  std::string GetLevelRandomEventTips(Proto::CS::RandomEventType type);
  std::string GetLevelRandomEventIcon(Proto::CS::RandomEventType type);
  int32 GetLevelRandomEventPriority(Proto::CS::RandomEventType type);

  // ---- Monster strength and ranked instances (RankedInstances.cpp)
  Shared<Data::InstanceDiffpram> GetInstanceDiffparm(int32 topLevel, int32 instanceLevel, int32 difficulty, int32 rank);
  Ptr<Data::InstanceRank> GetInstRankByIdByDiffByRank(int32 levelId, int32 difficulty, int32 rank);
  int32 GetInstBattleLevelByIdByDiff(int32 levelId, int32 difficulty, int32 rank);
  // Seeds are remembered in InstanceRankDic under a text key. The same level, difficulty and rank
  // can thus find their seed again, so that the preview and the fight show the same monsters.
  int32 getInstanceRankSeed(int32 level, int32 difficulty, int32 rank);
  // The seed is an argument so that a draw can be repeated. Pass the one from getInstanceRankSeed;
  // a fresh number for each call would give other monsters each time.
  Shared<InstanceRankMonsterInfo> GetInstRankMonsterInfo(int32 levelId, int32 difficulty, int32 rank, int32 seed);
  Shared<InstanceRankMonsterInfo> GetInstRankMonsterInfo(Ptr<Data::InstanceRank> row, int32 seed);
  // The trial of the brave needs two rows: the boss that was drawn and the trial it was drawn for.
  // They have to belong together, as nothing in the types ties one to the other.
  Shared<InstanceRankMonsterInfo> GetInstRankMonsterInfo(Ptr<Data::WarriorTrialBossRandom> row,
                                                         Ptr<Data::WarriorTrial> trial, int32 seed);
  Shared<InstanceRankMonsterInfo> GetMultiplayerNestEntry(Ptr<Data::MultiplayerBoss> row, int32 type, int32 seed);

  // ---- Game modes (GameModes.cpp)
  bool AutoOpenEndlessScreen = false;  // the main city shows the endless corridor next
  Ptr<Data::MultiplayerBoss> GetMultiplayerBossByLevelId(int32 levelId);
  Ptr<Data::MultiplayerNest> GetMultiplayerNestByInstId(int32 nestId);
  Ptr<Data::MultiplayerNest> GetMultiplayerNestByModeDiff(int32 mode, int32 difficulty, int32 hardMode);
  // Gives the id where GetMultiplayerNestByModeDiff gives the row. When no nest fits, a bare
  // number cannot say so clearly, so prefer the row where that can happen.
  int32 GetMultiplayerNestIdByModeDiff(int32 mode, int32 difficulty, int32 hardMode);
  Ptr<Data::MultiplayerNest> GetMultiplayNestByMaxDiff(int32 mode, int32 hardMode);
  std::vector<int32> GetMultiplayNestDiffList(int32 mode, int32 hardMode);
  Rows<Data::MultiplayerNest> GetMultiplayNestByMode(int32 mode, int32 hardMode);
  std::vector<int32> GetAllTeamBattleType();
  std::string GetNestBossTagModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType);
  std::string GetNestPlayerTagModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType);
  int32 GetNestFeatureModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType);
  int32 GetMultiplayNestMaxNumByDiff(int32 difficulty);
  int32 GetMultiplayNestRecommondFightForceByDiff(int32 difficulty);
  int32 GetMultiplayNestRewardMaxCount(TeamBattleInstType type);
  Ptr<Data::Score> GetScoreData(int32 type, int32 monsterLevel);
  Ptr<Data::EndlessCloister> GetFloorInfo(int32 floor, EndlessType type);
  int32 GetFloorCount(EndlessType type);
  // Hands out a stored number, which is 0 until CalcMesteryRoomCount has run. Until then
  // MysteryRoomList is empty too.
  int32 GetMesteryRoomCount() const { return mesteryRoomCount; }
  const std::vector<int32>& MysteryRoomList() const { return mysteryRoomList; }
  bool IsFloorHasMesteryRoom(int32 floor);
  bool IsCurrentFloorHasMesteryRoom();
  Ptr<Data::GreedMonsterScore> GetGreedMonsterScoreByMonsterId(int32 monsterId);
  int32 GetGreedScoreByMonsterId(int32 monsterId);
  Ptr<Data::GreedBorderAward> GetGreedBorderAwardByLevelId(int32 levelId);
  int32 GetGreedBorderInst();
  Ptr<Data::Abyss> GetAbyssBydifficlut(int32 difficulty);
  Ptr<Data::AbyssMonsterGroup> GetAbyssMonsterGroupByid(int32 id);
  Ptr<Data::CampInfo> GetCampInfoByCamp(int32 camp);
  const Rows<Data::CampInfo>& GetBaseCampInfoList();
  std::string GetCampNameByCamp(int32 camp);
  Ptr<Data::CampAddtion> GetCampAddtionBycampid(int32 camp);
  Ptr<Data::CampLevel> GetCampLevelByCamp(int32 camp, int32 level);
  const Rows<Data::CampLevel>& GetCampLevelList();
  Ptr<Data::WorldbossActivity> GetWorldBossActivityByID(int32 id);
  Ptr<Data::WorldbossProperty> GetWorldBossPropertyByLevel(int32 monsterLevel);
  Ptr<Data::ShipDamageStreng> GetWorldBossShipDamageStrengByLevel(int32 level);
  int32 GetWorldBossShipDamageStrengMaxLV();
  Ptr<Data::DefBoss> GetDefBossInfoByLevelId(int32 levelId);
  Ptr<Data::Chaos> GetChaosByID(int32 id);
  Ptr<Data::PlayerShip> GetPlayerShip(int32 id, int32 level);
  Ptr<Data::ShipWeapon> GetShipWeapon(int32 id, int32 level);
  Rows<Data::TombbellController> GetTombbellController(int32 instanceId, int32 difficulty);
  Ptr<Data::TombbellController> GetTombbellController(int32 instanceId, int32 difficulty,
                                                      const std::string& prefabName);
  // The value is text, and otherwise is what comes back when there is no such setting. A caller
  // who makes a number of it should pass a text that can be read as a number, such as "0".
  std::string GetInstanceGlobalValue(InstanceRankGlobalType type, const std::string& otherwise);
  int32 GetLOLTime();

  // ---- Items, equipment, suits, gems (Items.cpp)
  Ptr<Data::Item> GetItemInfo(int32 itemId);
  Ptr<Data::Item> GetItemInfoByEffValue(int32 effectValue);
  std::string GetItemName(int32 itemId);
  Ptr<Data::BagSort> GetBagSort(int32 sortId);
  const Rows<Data::BagSort>& GetBagSortList();
  int32 GetBagCount(int32 bagId);
  void putEquipInDictionary();
  // One equip id can have different rows for different jobs and difficulties. The overload with
  // the id alone takes the role's own, which is wrong for a piece that another role wears.
  Ptr<Data::Equip> GetEquipInfo(int32 equipId, int32 jobId, int32 difficultyId);
  Ptr<Data::Equip> GetEquipInfo(int32 equipId);  // for the role
  // Leaves out the job. The second number is the difficulty here, while in the fullest overload it
  // is the job.
  Ptr<Data::Equip> GetEquipInfoById(int32 equipId, int32 difficultyId);
  int32 GetSuitIDByID(int32 id, int32 jobId, int32 difficultyId);
  Rows<Data::Equip> GetAllEquipListBySuitID(int32 suitId, int32 roleJob, int32 difficultyId);
  Rows<Data::Equip> GetAllEquipListBySuitID(int32 suitId, int32 roleJob);
  std::vector<int32> GetAllEquipPosListBySuitID(int32 suitId, int32 roleJob, int32 difficultyId);
  Ptr<Data::EquipRecommend> GetEquipRecommendByOrder(int32 roleId, int32 job, int32 order);
  // The worn piece comes before the new one. Swapped, the two numbers compile just as well and
  // turn the arrow round.
  Ptr<Data::EquipArrow> GetEquipArrow(int32 quality, int32 level, int32 extraLevel, int32 wornFight, int32 newFight);
  int32 GetFightLevelByEquipQuality(int32 quality);
  int32 GetFightLevelByEquipLevel(int32 level);
  float GetEquipLevelScore(int32 level);
  Ptr<Data::GemStone> GetGemStoneInfo(int32 gemId);
  const Rows<Data::GemStone>& GemStoneList();
  Ptr<Data::InlaidPos> GetInlaidPosInfo(int32 pos, int32 type);
  Rows<Data::InlaidPos> GetInlaidPosInfosByType(int32 type);
  const Rows<Data::InlaidPos>& InlaidPosList();
  // Two of the four numbers are levels: first that of the strengthening, then that of the piece
  // itself. Position and quality complete the key.
  Ptr<Data::StrengConsum> GetEquipStrengConsumeInfo(int32 strengthLevel, int32 equipLevel, int32 wearPos,
                                                    int32 quality);
  // The key without the strengthening level gives the whole series of steps for such a piece. Its
  // highest step is the question of GetStrengMaxLeve.
  Rows<Data::StrengConsum> GetStrengInfoList(int32 equipLevel, int32 wearPos, int32 quality);
  int32 GetStrengMaxLeve(int32 equipLevel, int32 wearPos, int32 quality);
  Ptr<Data::Refresh> GetEquipWashCost(int32 equipLevel, int32 quality);
  std::string GetWashAttText(int32 entryId);
  // A suit has several rows, for different numbers of worn pieces, and this gives the first in the
  // file. For the effects of a given number of pieces ask GetSuitAttrByWearCount, and for all of
  // them GetSuitAttrbySuitID.
  Ptr<Data::Suit> GetSuitAttrByid(int32 suitId);
  Ptr<Data::Suit> GetSuitAttrByWearCount(int32 suitId, int32 count);
  Rows<Data::Suit> GetSuitAttrbySuitID(int32 suitId);
  Ptr<Data::EquipResource> GetEquipResource(int32 itemId);
  std::string GetEquipAvatarPath(int32 itemId, int32 jobId, Proto::Com::ImprintType imprint);
  Ptr<Data::ItemPart> GetItemPartByPartNum(int32 part);
  Ptr<Data::ItemPart> GetLastItemPart();
  Ptr<Data::MaterialCfg> GetMaterial(const std::string& name);
  Ptr<Data::MaterialCfg> GetMaterial(int32 id);
  float GetProportionByItemId(int32 itemId);
  Ptr<Data::Recommend> GetRecommendByItemId(int32 id);  // the last
  Color GetColorByItemQuality(ItemOREquipQuality quality);
  std::string GetEquipQualityName(int32 quality);
  std::string getEquipQualityNickName(int32 quality);
  std::string GetEquipTypeName(int32 wearPos);

  // ---- Runes and rune words (Runes.cpp)
  static const Map<int32, std::string> rareRune, typeRune, typeSpNameRune;
  Ptr<Data::Rune> GetRuneInfo(int32 itemId);
  Ptr<Data::Rune> GetRuneInfoByIDLevel(int32 id, int32 level);
  Ptr<Data::RuneWords> GetRuneWordsInfo(int32 runeWordId, int32 level);
  // Searches the list that is passed in and not the table. With the rows of one rune word from
  // GetRuneWordsList, the level is all that is left to ask.
  Ptr<Data::RuneWords> GetRuneWordsInfo(const Rows<Data::RuneWords>& words, int32 level);
  Ptr<Data::Groove> GetGrooveInfo(int32 equipLevel, int32 equipPos, int32 difficultyId);
  Ptr<Data::RuneNumber> GetRuneNumberByid(int32 id);
  Rows<Data::RuneWords> GetRuneWordsList(int32 runeWordId);
  Rows<Data::RuneWords> GetAllRuneWordsList();
  // Lends out a list from a kept map instead of copying it. Do not hold the pointer over a new
  // RuneTorunewords_id, which makes that map, and test it first: a rune that is in no word has no
  // list.
  Ptr<const std::vector<int32>> GetRunewords_idByid(int32 runeId);
  Ptr<const std::vector<int32>> GetRuneGroupByid(int32 runeWordId);
  Ptr<const std::vector<int32>> GetRunePosByid(int32 runeWordId);
  // This and the next two each make one dictionary from the rune tables: rune to words, word to
  // runes, and word to positions. They have to be repeated when those tables are loaded anew.
  void RuneTorunewords_id();
  void Runewords_id_rune_group();
  void Runewords_id_pos();
  Rows<Data::RuneWords> GetRuneWordsByRunePosType(const RuneLink& slots, int32 wearPos);
  bool RuneTypeByEquipRuneType(const std::vector<int32>& runes, const RuneLink& slots);
  Map<int32, int32> GetRuneWordsLevelEntryInfo(const Rows<Data::RuneWords>& words, int32 entryIndex);
  Map<int32, Map<int32, int32>> GetRuneWordsLevelInfo(int32 runeWordId);
  int32 GetRuneWordsLevelInfo(int32 runeWordId, int32 entryIndex);
  static std::string GetRuneEntryValueColorText(float value, bool levelOneEntry, bool active, int32 entryId,
                                                float strengthValue);

  // ---- Forge and compound (Forge.cpp)
  std::vector<int32> GetCompoundGemTypes();
  Rows<Data::CompoundGem> GetCompoundGemsByType(int32 type);
  const Rows<Data::CompoundEquip>& CompoundEquipList();
  std::vector<int32> CompoundEquipLevelList();  // role levels that recipes need, each once
  // The mode belongs to the id: it says whether gems or equipment are meant, and each of the two
  // methods below knows just one of them. An absent result means that there is no recipe, not that
  // it costs nothing.
  std::optional<DataMgr::CompoundData> GetCompoundData(Proto::CS::CompoundMode mode, int32 id);
  std::optional<DataMgr::CompoundData> getCompoundGemData(int32 id);
  std::optional<DataMgr::CompoundData> getCompoundEquipData(int32 id);
  Ptr<Data::CompoundSoulcore> GetCompoundSoulcoreByItemId(int32 id);
  // Works like GetCompoundData: the mode chooses the recipe table for the id. An absent list has
  // to be told from an empty one, or casting without a recipe would look free.
  std::optional<std::vector<DataMgr::DropItem>> GetCastingData(Proto::CS::CastingMode mode, int32 id);
  std::optional<std::vector<DataMgr::DropItem>> getCastingData(int32 id);
  std::optional<std::vector<DataMgr::DropItem>> GetLegendFrogeCostData(int32 id);
  int32 GetCastingEvolutionId(int32 equipId);
  Ptr<Data::LegendFroge> GetLegendFrogeDataByID(int32 blueprintId);
  Ptr<Data::MasterFroge> GetMasterFrogeDataByQuality(int32 quality);
  Ptr<Data::EvolutionFroge> GetEvolutionFrog(int32 quality, int32 hardMode);
  // Takes the number of levels to rise, so that the cost of several steps comes back in one list.
  // Ask CheckCanExLvEvolution separately, as a cost does not say that the step is allowed.
  std::optional<std::vector<DataMgr::DropItem>> getExLvEvolutionFrogCost(int32 quality, int32 hardMode, int32 levels);
  bool CheckCanExLvEvolution(int32 hardMode, int32 equipExtraLevel, int32 roleExtraLevel);

  // ---- Attributes and affixes of new equipment (EquipAttributes.cpp)
  Shared<Proto::Com::EquipAttr> GenerateEquipAttr(int32 type, int32 value, int32 random);
  // The text names several possible types, of which one is drawn; drawn reports which, because the
  // caller cannot tell it from the list. The overload above is for a type that is settled already.
  Shared<Proto::Com::EquipAttr> GenerateEquipAttr(Proto::CS::EquipWashType& drawn, const std::string& types,
                                                  int32 value, int32 random);
  Proto::CS::EquipWashType RandomAttributeType(const std::string& types);
  Proto::CS::EquipWashType GetEquipWashTypeByEntyid(int32 entryId);
  Ptr<Data::EntryDropWeight> GetEntryDropWeightById(int32 id);
  Shared<Proto::Com::EntryAttr> GenerateEntryAttrInfo(int32 entryId);  // at its best
  Shared<Proto::Com::EntryAttr> GenerateEntryAttrInfo(int32 entryId, int32 level, int32 strengthLevel);
  std::vector<int32> GetEntryIdByweightId(int32 weightId);
  // Each entry is taken apart at the separator, and the ids in except stay out of the draw. If
  // they cover the whole list there is nothing left to draw, so the caller has to reckon with
  // that. The same seed and lists give the same id.
  int32 RandomOneId(const std::vector<std::string>& entries, char separator, const std::vector<int32>& except,
                    int32 seed);
  int32 RandomEntryId(int32 weightId, const std::vector<int32>& except, int32 seed);
  // Takes the weight ids as text and no seed, so unlike the overload above it is no help when a
  // draw has to come out the same again.
  int32 RandomEntryId(const std::string& weightIds, const std::vector<int32>& except);
  // Equipment and soul cores are read, while both layers are changed in place through their
  // references. Pass layers in the state that the limit should start from, not ones already used
  // for another role.
  void SetLimitEquipAttrInfo(const Rows<Data::Equip>& equips,
                             const Map<int32, Shared<SoulCoreLinkInfoLimit>>& soulCores,
                             Proto::Com::RoleAttrLayer& equipLayer, Proto::Com::RoleAttrLayer& baseLayer);
  // Entries and the equipment layer come in by reference and carry the result. Going through
  // several pieces with the same two variables gathers their effects together.
  void GetNormalEntry(Ptr<Data::Equip> equip, std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                      const Map<int32, Shared<SoulCoreLinkInfoLimit>>& soulCores,
                      Proto::Com::RoleAttrLayer& equipLayer);

  // ---- Drops (Drops.cpp)
  Ptr<const std::vector<DataMgr::DropGroupData>> getDropGroupById(int32 id);
  // The lists are const because they are shared preparations and not copies. Make a copy before
  // sorting or removing anything.
  Ptr<const std::vector<DataMgr::DropGroupData>> getDropGroupByIdAndRank(int32 id, int32 rank);
  Ptr<const DataMgr::DropWeightDataGroup> GetDropWeightGroupDataById(int32 id);
  Ptr<const DataMgr::DropWeightDataGroup> GetDropWeightRankGroupDataById(int32 id);
  // Gives the row as it stands in the file, while GetDropWeightGroupDataById gives the prepared
  // form of DropWeightDataGroup.
  Ptr<Data::DropWeightGroup> GetDropWeightGroupById(int32 id);
  std::vector<ItemShowVo> GetDropListByGroupID(int32 dropGroupId);
  std::vector<DataMgr::DropItem> getFirstDropItemData(int32 instanceId, int32 jobId);
  Ptr<const std::vector<DataMgr::DropItem>> GetBrokenItem(int32 equipId, int32 roleJob, int32 difficultyMode);

  // ---- Lotteries (Lotteries.cpp)
  template <class T>
  std::vector<T>& UpsetList(std::vector<T>& list, int32 seed) {  // the same order on every device
    // A generator made on the spot from the seed has no earlier draws behind it, so the result
    // depends on the seed and the length of the list alone. Its type does not depend on T and must
    // therefore be known where this header is read.
    SeededRandom random(seed);
    // Loop and generator count in int32, so the unsigned size is converted once. For an empty list
    // the count is 0, the loop does not run and the list comes back as it was.
    const int32 count = static_cast<int32>(list.size());
    // Each place is swapped with one drawn from the whole list, so Range has to leave out its
    // upper end. With draws 2, 0, 1 the list a b c becomes c b a, then b c a, then b a c. A draw
    // of the place itself still uses up a number. Starting the range at i or skipping a draw would
    // change the order for existing seeds.
    for (int32 i = 0; i < count; i++) std::swap(list[i], list[random.Range(0, count)]);
    // This is the caller's own list, now in the new order, and not a copy. Whoever still needs the
    // old order has to copy it beforehand.
    return list;
  }
  Ptr<Data::LevelRangeLottery> GetLotteryProbabilityWeightByLevel(int32 levelId);
  std::string GetRaioByProbabilityWeight(const std::string& weights);
  Ptr<Data::LevelRangeLottery> GetLevelRangeLottery(int32 ratioId);
  Ptr<Data::ChestLottery> GetChestLottery(const Proto::Com::LotteryRecord& record);
  Ptr<Data::ChestLottery> GetChestLottery(int32 index, int32 lotteryGroup);
  Rows<Data::ChestLottery> GetChestLotteryLst(int32 lotteryGroup, bool inOrder);
  // The flags go with the prizes by position: the third flag is for the third prize. Do not sort
  // the prizes between this call and the use of its result.
  std::vector<bool> GetChestLotteryStatusLst(const Rows<Data::ChestLottery>& prizes,
                                             const std::vector<Shared<Proto::Com::LotteryRecord>>& won,
                                             int32 lotteryGroup);
  // The records of what was won go into the draw, so they have to be up to date. With an old list
  // a prize already taken could come up again.
  Ptr<Data::ChestLottery> LotteryOnce(const std::vector<Shared<Proto::Com::LotteryRecord>>& won, int32 lotteryGroup);

  // ---- Player fights, trial of the brave, rank stages (VersusAndTrial.cpp)
  Ptr<Data::DataPVPFunction> GetPVPFuction(int32 roleId, int32 style, int32 breakState);
  Ptr<Data::PvpRule> GetPVPRuleByRule(const std::string& rule);
  // Several rules can begin in the same second, hence a list for each key. A second without a rule
  // has no entry, so look before using it.
  Map<int32, Rows<Data::PvpRule>> GetPVPRuleStartTime();  // by second of the round
  int32 GetPVPRuleRandonBuffID(Ptr<Data::PvpRule> rule);
  int32 GetPVPRandomTime(int32 id);
  int32 GetPVPRandomScence(int32 id);
  std::string GetPVPRandomMonsterPos(int32 id);
  Ptr<Data::PVPRank> GetPVPRank(int32 rank, int32 level);
  Ptr<Data::PVPRank> GetPVPRankByRankId(int32 rankId);
  Ptr<Data::PVPRank> GetNextRewardList(int32 rank, int32 level);
  Ptr<Data::RankStage> GetRankStageById(int32 id);
  const Rows<Data::RankStage>& GetRankStageAll();
  Ptr<Data::RankStage> GetRankStageByLevel(int32 level, int32 topLevel);
  Rows<Data::RankStage> GetRankStageByLevels(int32 level, int32 topLevel);
  // Two kinds of difficulty are asked for, that of the trial and that of the world, in this order.
  // Both are int32, so the compiler does not notice a swap.
  Ptr<Data::WarriorTrial> GetTTOBWarriorDataById(int32 id, int32 difficulty, int32 worldDifficulty);
  Rows<Data::WarriorTrial> GetTTOBWarriorDatasByDiff(int32 difficulty, int32 worldDifficulty);
  int32 GetTTOBLastOrder(int32 difficulty);
  int32 GetTTOBMonsterLevelByOrder(int32 order, int32 difficulty, int32 worldDifficulty);
  int32 GetTTOBWarriorMaxDiff(int32 difficultyMode);
  Ptr<Data::WarriorTrialRandom> GetTTOBLevelConf(int32 id);
  Ptr<Data::WarriorTrialBuff> GetTTOBBuffInfo(int32 id);
  Ptr<Data::WarriorTrialShop> GetTTOBShopInfo(int32 id);
  Map<int32, Ptr<Data::WarriorTrialBuff>> GetTTOBShopBuffs(Ptr<Data::WarriorTrialShop> shop, int32 add);
  int32 GetAllrandomNum(const std::vector<BuffWeight>& buffs);
  std::vector<ItemShowVo> GetTTOBCurLevelAwardListByOrder(int32 order, int32 difficulty);
  Ptr<Data::WarriorTrialBattlearea> GetWarriorTrialBattlearea(int32 id);
  // Takes the list by a reference that it may write to and returns a reference as well. Pass a
  // copy if the original order or content is needed later, and do not let the result outlive the
  // list.
  Rows<Data::WarriorTrialBossRandom>& GetTTOBBossByDiff(Rows<Data::WarriorTrialBossRandom>& bosses, int32 difficulty,
                                                        int32 seed);
  Rows<Data::WarriorTrialBossRandom> GetWarriorTrialBossRandom(int32 groupId);
  // Pool and index may both come back changed. Draws that belong together have to use the same two
  // variables, or the next one would not take up where this one stopped.
  Rows<Data::WarriorTrialBossRandom> GetWarriorTrialBossRandom(Rows<Data::WarriorTrialBossRandom>& pool, int32& index,
                                                               int32 count, int32 seed, int32 difficulty);
  // The sum is the range for a draw by weight: weights 1, 3 and 6 make 10, so the third row has
  // six chances in ten.
  int32 GetWarriorTrialBossRandomAllWeight(const Rows<Data::WarriorTrialBossRandom>& bosses);
  void RandomBoss(Rows<Data::WarriorTrialBossRandom>& drawn, int32 seed,
                  const Rows<Data::WarriorTrialBossRandom>& bosses);
  Ptr<Data::WarriorTrialScore> GetWarriorTrialScore(int32 difficulty, int32 worldDifficulty);
  std::vector<std::tuple<int32, int32, int32>> GetWarriorTrialScore();
  std::tuple<int32, int32, int32> GetWarriorTrialScoreLevelRang(int32 worldDifficulty);  // first, last, difficulty
  bool IsTTOBCreatRoom(Ptr<Data::WarriorTrialScore> score, int32 roleLevel, int32 roleTopLevel);
  Ptr<Data::WarriorTrialScoreRank> GetWarriorTrialScoreRank(int32 score);
  Ptr<Data::WarriorTrialRank> GetWarriorTrialRank(int32 rank);

  // ---- Shops, VIP, payment (Shops.cpp)
  Ptr<Data::RoleVip> GetVipInfoByVipLevel(int32 level);
  Ptr<Data::RoleVip> GetCurrentVipInfo();
  int32 GetVipMaxLevel();
  // Two bare numbers told apart by position: index 0 is the item, index 1 how many of it. Check
  // the size first, as a level without a chest has nothing to put there.
  std::vector<int32> GetVipChestByLv(int32 level);  // item id, count
  std::string GetVIPDesByID(int32 id);
  int32 GetVIPDesNewFlagByID(int32 id);
  Ptr<Data::FirstCharge> GetFirstChargeData(int32 jobId);
  Ptr<Data::FirstPay> GetFirstPayReward(int32 id);
  Ptr<Data::Transactions> GetTransactionById(int32 id);
  const Rows<Data::Transactions>& GetTransaction();
  Ptr<Data::GoodsDisplay> GetGoodsDisplayById(int32 id);
  Rows<Data::GoodsDisplay> GetGoodsDisplayByType(int32 type);
  Ptr<Data::AxeGoods> GetAxeGoodsById(int32 id);
  const Rows<Data::AxeGoods>& GetAxeGoods();
  Ptr<Data::ItemExchange> GetExchangeItemById(int32 id);
  Ptr<Data::NormalExchangeShop> GetExchangeShopInfo(int32 tabId);
  Ptr<Data::NormalGoods> GetnormalGood(int32 id);
  Ptr<Data::PushGift> GetPushGiftById(int32 id);
  Ptr<Data::NpcStore> GetNPCStoreGoods(int32 goodsId);
  Rows<Data::NpcStore> GetNPCStoreGoodsByChapter(Proto::Com::NPCStoreType type, int32 chapter);
  // The goods come from the server's list and not from the bundle, like the other Proto::CS rows
  // below. Test the result, since the list may not have arrived when a shop opens.
  Ptr<Proto::CS::Shop_goods> GetGoods(int32 goodsId);
  Ptr<Proto::CS::Daily_rewards_shop> GetRewards(int32 giftsId);
  Ptr<Proto::CS::Fund_Info> GetFundInfoByFundId(int32 fundId);
  Rows<Proto::CS::Fund_Quest> GetFundQuestListByFundId(int32 fundId);
  Ptr<Proto::CS::Moon_card> GetMoonCardDataById(int32 id);
  Ptr<Proto::CS::Instance_Chapter_Package> GetInstanceChapterPackageById(int32 id);
  const Rows<Proto::CS::Instance_Chapter_Package>& GetInstanceChapterPackage();
  Ptr<Proto::CS::HunYuShop> GetHunYuShop(int32 id);
  const Rows<Proto::CS::HunYuShop>& GetAllHunYuShop();
  // The number is an amount that is missing and not an id, despite the name. With packs of 60 and
  // 300 a need of 100 is covered by the second alone.
  Ptr<Proto::CS::HunYuShop> GetNeedPriceId(int32 needed);  // the pack that covers so many
  Rows<Data::Shop> GetShopInfo(int32 shopId);
  Rows<Data::Optional> GetGiftByID(int32 giftId);
  Rows<Data::Diamond> GetDiamondById(int32 id);
  const Rows<Data::GuildShop>& GetGuildShopData();
  // The price depends on how often the thing was bought, so it must be asked anew after a
  // purchase. The first number chooses the scale, the second the step on it.
  int32 GetDiamondPricebyPidAndBuyCount(int32 priceId, int32 buyCount);

  // ---- Soul cores (SoulCores.cpp)
  const Rows<Data::Soulcore>& GetSoulcoreData();
  Ptr<Data::Soulcore> GetSoulcoreInfo(int32 soulCoreId);
  Ptr<Data::SoulCoreSpine> GetSoulCoreSpineInfo(int32 soulCoreId);
  Ptr<Data::SoulcoreExp> GetSoulcoreExpInfo(int32 starLevel, int32 level, int32 quality);
  // Wants the level to be reached and not the present one: for a core at level 9 pass 10. With the
  // present level the answer would be the row that the core has already.
  Ptr<Data::SoulcoreExp> GetNextSoulcoreExp(int32 starLevel, int32 nextLevel, int32 quality);
  int32 GetSoulcoreMaxLvInStar(int32 starLevel, int32 quality);
  // Asks whether there is a next star at all. Do this before looking up its row or cost, as the
  // highest star has nothing after it.
  bool ContainsNextStarLevel(int32 nextStarLevel, int32 quality);
  Ptr<Data::SoulcoreSkill> GetSoulcoreSkillInfo(int32 skillId, int32 skillLevel);
  Ptr<Data::SoulcoreStarup> GetSoulcoreStarupInfo(int32 starLevel);
  bool IsSoulcoreStarOpen(int32 starLevel, int32 level, int32 topLevel);
  // Also tells both levels that the star asks for, so that a screen can name them. The overload
  // above is for callers that need just the answer.
  bool IsSoulcoreStarOpen(int32 starLevel, int32 level, int32 topLevel, int32& needLevel, int32& needTopLevel);
  Ptr<Data::SoulcoreConfig> GetSoulcoreConfig(int32 configId);
  // Gives the number itself, with otherwise in place of a missing row. If the difference matters,
  // choose a value that cannot be a real setting or ask GetSoulcoreConfig for the row.
  int32 GetSoulcoreConfigById(int32 configId, int32 otherwise);
  Ptr<Data::SoulcoreProgressConsum> GetSoulcoreProgressConsum(int32 soulCoreId, int32 progressLevel);
  std::vector<int32> GetSoulcoreProgressAllMaterial();
  bool CheckSoulCoreProgressConsum(int32 id);  // of one in the bag
  Rows<Data::Yoke> GetSoulcoreYokeInfo(int32 yokeId);
  std::vector<int32> GetSoulcoreIdListByYoke(int32 yokeId);
  Rows<Data::Soulcore> GetSoulcoreListByYoke(int32 yokeId);
  Ptr<Data::SoulcoreStarupAdd> GetSoulcoreStarAdd(int32 soulCoreId, int32 starLevel);
  Ptr<Data::HurtEntry> GetSkillHurtAddEntry(int32 id);
  Ptr<Data::SoulcorePreview> GetSoulcorePreview(int32 quality);
  std::string GetSoulcoreTypeIconName(int32 type);
  std::string GetSoulcoreTypeIconNameForDrawcard(int32 type);

  // ---- Global values, affixes, qualities, ratings (Entries.cpp)
  static const Map<int32, std::string> dicAttributeToDes;
  // Works like GetInstanceGlobalValue but on the general settings. The fallback hides a missing
  // row, so a misspelt or absent setting shows up as the default and not as an error.
  std::string GetGlobalValue(GlobalType type, const std::string& otherwise);
  const std::vector<int32>& NoCombatEntryFunc();
  const std::vector<int32>& NoCombatEntryNum();
  Ptr<Data::Entry> GetEntryById(int32 id);
  Ptr<Data::AttributeEntry> GetAttributeEntryById(int32 id, int32 level);
  Ptr<Data::FunctionEntry> GetFunctionEntryById(int32 id);
  Ptr<Data::BuffEntry> GetbuffEntryByIdAndLevel(int32 id, int32 level);
  const Rows<Data::Entry>& GetEntryList();
  float GetEntryMaxValue(int32 entryId);
  static bool NeedShowEntryInRoleInfoPanel(Ptr<Data::Entry> entry);
  // Static and given the row itself, so the caller looks the entry up once and passes it on. Make
  // sure that it was found before the call.
  static std::string GetEntryValueText(float value, Ptr<Data::Entry> entry, bool showRatio);
  static std::string GetEntryValueColorText(float value, Ptr<Data::Entry> entry);
  std::string GetAttText(const Shared<Proto::Com::EntryAttr>& entry);
  Ptr<Data::AttributeScore> GetAttributeScoreInfo(int32 type);
  static std::string GetAttrValueColorText(float value, Proto::CS::EquipWashType type, int32 baseValue,
                                           Ptr<Data::Equip> equip, const Proto::Com::EquipInfo& info);
  static std::string GetQualityColorText(ItemOREquipQuality quality, const std::string& text);
  static void GetQualityInfoColor(SoulCore_QUALITY quality, Color& text, std::string& background, std::string& icon);
  // The enum chooses the overload, since soul cores and items have quality scales of their own. A
  // bare number has to be cast first, and the cast decides which colours are meant.
  static void GetQualityInfoColor(ItemOREquipQuality quality, Color& text, std::string& background, std::string& icon);
  static void GetQualityInfoColor(SoulCore_QUALITY quality, Color& text);
  static void GetQualityInfoColor(ItemOREquipQuality quality, Color& text);
  Ptr<Data::SystemRating> GetSystemRatingByType(SystemRatingType type);
  int32 GetFightLevelBySoulCoreQuality(int32 quality);
  float GetSoulcoreQualityBattleLvRatio(int32 quality);
  int32 GetRoleLevelFightLevel(int32 level, int32 topLevel);
  Ptr<Data::BattleRating> GetBattleRantingInfo(int32 roleBattleValue, int32 levelBattleValue);
  float GetStoneLevelScore(int32 level);
  Ptr<Data::PeakRatio> getPeakRatioData(int32 extraLevel);
  // The extra level chooses the row, as in getPeakRatioData, and the difficulty mode is one more
  // input for the factor. The two must be passed in this order.
  float GetEquipPeakRatio(int32 extraLevel, int32 difficultyMode);
  std::string GetJobName(int32 jobId, int32 style);

  // ---- Handbook (Handbook.cpp)
  Ptr<Data::HandbookWorld> GetHandbookWorldByid(int32 id);
  Map<HandbookWorldTreeType, Rows<Data::HandbookWorld>> GetHandbookWorldAll();  // unlocked ones first
  const Rows<Data::HandbookQaGroup>& GetHandbookQaGroupAll();
  Ptr<Data::HandbookQaGroup> GetHandbookQaGroupByid(int32 id);
  Rows<Data::HandbookQaGroup> GetQaGroupActive(const Rows<Data::HandbookQa>& active);
  // Searches the questions that are passed in, not the table, so one that is still locked does not
  // turn up in the results.
  Rows<Data::HandbookQa> GetSearchResult(const Rows<Data::HandbookQa>& active, const std::string& search);
  const Rows<Data::HandbookQa>& GetHandbookQaAll();
  Rows<Data::HandbookQa> GetHandbookQaByindex(int32 index);
  const Rows<Data::HandbookEquip>& GetHandbookEquipAll();
  Ptr<Data::HandbookEquip> GetHandbookEquipByid(int32 id);
  std::vector<int32> GetHandbookEquipidAll();
  const Rows<Data::HandbookSoulcore>& GetHandbookSoulcoreAll();
  Ptr<Data::HandbookSoulcore> GetHandbookSoulcoreByid(int32 id);
  std::vector<int32> GetHandbookSoulcoreidAll();
  const Rows<Data::HandbookRune>& GetHandbookRuneAll();
  Ptr<Data::HandbookRune> GetHandbookRuneByid(int32 id);
  std::vector<int32> GetHandbookRuneidAll();
  const Rows<Data::HandbookMusic>& GetHandbookMusicAll();
  Ptr<Data::HandbookMusic> GetHandbookMusic(int32 id);
  const Rows<Data::AppleAchievement>& GetAppleAchievementAll();
  Ptr<Data::AppleAchievement> GetAppleAchievement(const std::string& id);
  Rows<Data::Equip> GetHandbookEquips(int32 jobId, int32 difficultyId);
  // Answers with rows of the game's own suit table, not of the handbook, as do the next methods.
  // What is shown there can thus be drawn by the same code as elsewhere.
  Rows<Data::Suit> GetSuitByHandbook();
  Rows<Data::Soulcore> GetSoulcoreDataByHandbook();
  Rows<Data::Yoke> GetSoulcoreYokeByHandbook();
  Rows<Data::Rune> GetRuneByHandbook();
  Rows<Data::RuneWords> GetShowRuneWordsByHandbook();
  Rows<Data::Rune> GetRuneByRunewordsidHandbook(int32 runeWordId);

  // ---- NPCs, dialogue, media (Story.cpp)
  Ptr<Data::NpcAudio> GetNPCaudioByid(int32 id, const std::string& animName);
  Ptr<Data::PictureSwitch> GetPictureSwitchByID(const std::string& id);
  Rows<Data::MovieSubtitle> GetMovieSubtitleByID(const std::string& id);
  const Rows<Data::ProducerList>& GetAllProducerList();
  Ptr<Data::MovieCfg> GetMovieCfgById(const std::string& id);
  Ptr<Data::DeadAlive> GetDeadAliveData(int32 id);
  Ptr<Data::XianJiJiuShuSoulcore> GetXianJiJiuShuData(int32 id);
  Ptr<Data::ZhuChengXianJiJiuShu> GetZhuChengXianJiJiuShuData(int32 id);
  Ptr<Data::PlotdialogBinary> GetPlotdialogBinary(int32 id, int32 job);
  Ptr<Data::NpcDeadalive> GetNpcDeadalive(int32 levelId, int32 difficulty);
  Ptr<Data::NpcRelics> GetNpcRelics(int32 npcId);
  bool CheckNpcOpen(int32 npcId);
  std::vector<int32> GetNpcIDByOpenarea(int32 areaId);
  Ptr<Data::NpcFunc> GetNPCFunc(int32 id);
  bool IsNpcFuncOpen(int32 id);
  bool IsNpcFuncClose(int32 id);
  float GetAngle(int32 id);
  // A talk can consist of several rows, and this gives the first in the file. The rest of it comes
  // with GetAllTalkByID.
  Ptr<Data::Talk> GetTalkByID(int32 talkId);
  std::vector<std::string> GetAllTalkByBgID(int32 talkId);
  Rows<Data::Talk> GetAllTalkByID(int32 talkId);
  Ptr<Data::PlotDialog> GetPlotDialogById(int32 id);
  Rows<Data::PlotDialog> GetPlotDialogByRing(int32 ring);
  Ptr<Data::PlotDialogItem> GetPlotDialogItemById(int32 id);
  Rows<Data::DeathTips> GetDeathTipsByType(int32 type);
  // The two fractions come first and the type last, while the overload above has the type alone.
  // For a boss with a quarter of its life left pass 0.25 and not 25.
  Rows<Data::DeathTips> GetDeathTipsByType(float bossTime, float bossHp, int32 type);  // fractions
  Ptr<Data::NpcSensibility> GetNPCSensibilityById(const std::string& id);
  const Rows<Data::NpcSensibility>& GetAllNpcSensibilityList();
  Rows<Data::NpcRelationship> GetNPCRelationshipById(const std::string& id);
  const Rows<Data::SensibilityEvent>& GetNpcEvent();
  Ptr<Data::SensibilityCds> GetSensibilityCdsById(int32 id);
  Ptr<Data::SensibilityCfg> GetSensibilityCfgById(int32 id);
  Rows<Data::SensibilityCds> GetSensibilityCdsByType(int32 type);
  Ptr<Data::NpcBattle> GetNpcBattleByMonsterId(int32 monsterId);

 private:
  DataManager();
  // Holds the one object. As a static it ends with the program, in an order across sources that
  // the language leaves open, so do not ask for tables in the destructor of another static.
  static std::unique_ptr<DataManager> instance;

  // Named here and defined in a source, so the steps of the start can change without recompiling
  // whatever includes this header.
  struct StartStep;
  // Has to come before LoadTables: while the bundle is not open, DataAssetBundle is empty and
  // tables are looked for in the persistent folder instead.
  Routine OpenDataBundle();
  Routine LoadTables();
  void LoadSystemSetting();
  void LoadScreenDepthData();
  // The pointer can be null for an unknown name. It leads into the vector of screens, so it is
  // good until that vector is filled again.
  const ScreenDepthData* FindScreen(const std::string& name) const;
  Ptr<Data::RoleResource> FindActor(const std::string& actorName);
  // Sets what GetMesteryRoomCount and MysteryRoomList hand out. It needs the floors of the endless
  // cloister, so the tables have to be there first.
  void CalcMesteryRoomCount();
  static int32 GetStoryProTaskIdByQuest(Ptr<Data::Quest> quest);
  std::string GetAttrText(Ptr<Data::Entry> entry);
  // Turns a rating row into pairs of numbers. The optional maps from quality or level to fight
  // level, further down, have the same shape and can keep its result.
  Map<int32, int32> RatingPairs(SystemRatingType type);
  // Look-ups by job and style pass here first, so that the tables are asked with one job number.
  // Without it a role in another style would get the rows of the wrong one.
  int32 MappedJob(int32 job, int32 style);  // under which the tables keep the style's rows
  // A present style is known for the role's own job; another job is left as it is, or it would be
  // given a style that has nothing to do with it.
  int32 MappedIfOwn(int32 job);             // other jobs stay
  // Fits IsIncludeJobIndex, which compares bits: the third bit is 4, not 3, and a plain job number
  // would hit the bits of other jobs.
  int32 JobIndex(int32 job);                // as a bit, for rows that only some jobs see

  // ---- Tables that only one source reads
  Load<Data::SkillHurt> skillHurtLoad{"/data/excel/skill_hurt"};
  Load<Data::SkillUpgrade> skillUpgradeLoad{"/data/excel/skill_upgrade"};
  // Has the same record type as the loader above, and the rows go to a map of their own,
  // _skillUpgradeDatas_hammer. Put into the common map, equal ids would replace each other.
  Load<Data::SkillUpgrade> skillUpgradeHammerLoad{"/data/excel/skill_upgrade_hammer"};
  Load<Data::FilterWords> filterWordsLoad{"/data/excel/filter_words"};

  // ---- What is made from the tables, by the source that makes it
  // Texts
  Map<std::string, std::string> mLanguageText;
  // The optional tells "not made yet" from "made but empty". A plain map could not, and an empty
  // table would be gone through again at each question.
  std::optional<Map<int32, std::string>> roleNameDict_;
  std::optional<Map<std::string, bool>> _filterWord;
  // Settings
  SystemSettingData systemSettingData_;
  AuthServerCfg authServerCfg_;
  std::vector<ScreenDepthData> screenDepthDatas_;
  Shared<XmlFSMData> xmlFSMData_;
  // Unlocks
  std::optional<Map<int32, Ptr<Data::FunctionOpen>>> roleLevelUnlockFuntions_;
  // Quests
  Map<int32, Ptr<Data::Quest>> mTaskDic;
  // Made from the guide rows when first needed. It must be reset when they are loaded for another
  // job, or the rings would lead to rows of the earlier one.
  std::optional<Map<int32, Rows<Data::Guide>>> guidesRingID;
  Rows<Data::SignIn> _signInChestDataList;
  // Skills: rows as the tables have them, and copies changed by the skill tree
  Map<int32, Ptr<Data::SkillHurt>> _skillHurtDatas;
  // Both maps point to rows of the tables and own nothing. They have to be filled anew whenever
  // their table is, before anybody asks them again.
  Map<int32, Ptr<Data::SkillUpgrade>> _skillUpgradeDatas, _skillUpgradeDatas_hammer;
  Map<int32, std::vector<int32>> SkillHurtIDSet;
  // Points to copies that hurtCopies owns, so an entry needs its counterpart there. Clearing this
  // map ends the use of a change but does not free the row.
  Map<int32, Ptr<Data::SkillHurt>> _skillHurtDatasRun;
  Map<int32, Ptr<Data::SkillUpgrade>> _skillUpgradeDatasRun;
  Map<int32, Shared<Data::SkillOpen>> _skillOpenDataRun;
  Map<int32, Shared<Data::SkillHurt>> hurtCopies;  // they stay when the two above are cleared: somebody may hold them
  // Owns the changed upgrades, as hurtCopies owns the changed hurts. Emptying it together with
  // _skillUpgradeDatasRun would leave a running skill with a pointer to nothing.
  Map<int32, Shared<Data::SkillUpgrade>> upgradeCopies;
  // Roles: what a job without a row of its own gets
  Map<int32, Shared<Data::JobChange>> ownJobs;
  // Reloads
  int32 dataDifficultyMode = 0;
  // GhostGods
  std::optional<Map<int32, Rows<Data::GhostGodBase>>> DGhostGod;  // by job
  // Sounds
  bool isSoundDataLoad = false;
  // The flag above, and not an empty map, says whether the sounds were loaded, so a missing or
  // empty table is not read again for each sound.
  Map<int32, Ptr<Data::SoundCfg>> _soundDatas;
  // RankedInstances
  Map<std::string, int32> InstanceRankDic;  // seeds
  Shared<Data::InstanceDiffpram> defultInstanceParm;
  // A Shared, so a caller that still holds an earlier result keeps it when another one takes its
  // place here.
  Shared<InstanceRankMonsterInfo> _instanceRankMonsterInfo;
  // GameModes
  int32 mesteryRoomCount = 0;
  // Belongs to the count above: both describe the same rooms, so a change to one has to be made to
  // the other.
  std::vector<int32> mysteryRoomList;
  // Items
  std::optional<Map<int32, int32>> EquipQuality_FightLevel, EquipLevel_FightLevel;
  Map<int32, std::string> dicEquipQualityName;
  // Runes
  Map<int32, std::vector<int32>> rune_runewords_id, runewords_id_rune_group, runewords_id_pos;
  // Entries
  std::optional<Map<int32, int32>> SoulCoreQuality_FightLevel;
  // Has no optional around it, unlike the map above, so here an empty map can mean both that
  // nothing was read yet and that there was nothing to read.
  Map<int32, float> dicSoulcoreQualityRatio;
};
