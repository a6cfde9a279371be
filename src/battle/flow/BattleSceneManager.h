#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "engine/scene/Maths.h"
#include "player/LedHero.h"

class AnimEffectCtrl;
class Animator;
class EntityBase;
class EntityMonsterNormal;
class FightUICommonPanel;
class InstanceRankMonsterInfo;
class SceneObject;
enum class MonsterCreateType : int32;
enum class MsgConst : int32;
enum class UIMsg : int32;
struct EntryItem;
struct ResLoadParams;

// How far a level has come. It only goes on, until the next one begins.
enum class LevelStage : int32 {
  None,     // there is none here, or it loads
  Running,  // the hero can be hurt
  Ending,   // it is won, but he may still open a chest
  Decided,  // won or lost: he waits for what follows
  Result,   // is on its way, or shown
  Left,
};

// How the music of a battle begins.
enum class BattleStartType : int32 { BattleStartType_None, BattleStartType_Direct, BattleStartType_Delay };

// A source of monsters in a battle: one row of foes and how far it has come.
struct FoeData {
  Ptr<Data::Foe> foe;      // the table's own row: what is corrected in it stays so
  int32 roleid = 0;        // the monster that it gives
  bool isInit = false;     // started
  int32 dieMount = 0;      // killed
  int32 createNumber = 0;  // asked for
  int32 leftMount() const;
  bool isCreateAll() const;
  bool WaitsForOthers() const;  // until they are beaten
  static Shared<FoeData> Of(Ptr<Data::Foe> row);
};

// Where and how monsters of a group come.
struct MonsterOrder {
  int32 monsterGroupID = 0;
  float delay = 0;  // s
  int32 monsterID = 0;
  int32 mount = 1;
  int32 refreshGroupID = 0;
  int32 featureId = 0;
  bool bloodEnable = true;
  int32 fourattribute = -1;
  Handle<EntityBase> entity{};  // around it, not at the group's spawn points

  static MonsterOrder First(const FoeData& group);
  static MonsterOrder Next(const FoeData& group);  // for one that has died
};

// One monster that is to come.
struct MonsterBirth {
  int32 monsterGroupID = 0, monsterID = 0;
  Handle<SceneObject> mPos{};
  int32 fetureId = 0;
  bool bloodEnable = true;
  int32 fourattribute = -1;
  MonsterCreateType createType{};
  int32 SacrificeSavior = 0;
  Handle<EntityBase> entity{};
  int32 refreshGroupID = 0;
  Data::Camp camp{};
  bool isMarker = false;  // the place is only for this one
};

// The image of a player that is to come.
struct ImageBirth {
  int32 monsterID = 0;
  Handle<SceneObject> mPos;
  float delay = 0;  // s
  Data::Camp camp{};
  MonsterCreateType createType{};
  Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes;
  int32 SacrificeSavior = 0;
  int32 treasureNum = 0;
  float hpPercent = 1;  // a fraction
  int32 refreshid = -1;
  bool isFixedAI = false;
};

// Runs the fights of a level, one after another.
class BattleSceneManager final : public BehaviorSingleton<BattleSceneManager> {
 public:
  using Foes = Map<int32, Shared<FoeData>>;  // by foe group

  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void ClearData() override;

  float battleTimeScale = 1, normalTimeScale = 1;  // speed of the game in a battle and outside

  // ---- The level's course (LevelStage.cpp). Whoever asks whether it is over asks here.
  LevelStage Stage() const { return stage_; }
  bool GoTo(LevelStage stage);                                      // says whether that is news; Running begins anew
  bool IsInLevel() const { return stage_ == LevelStage::Running; }  // outside of levels nobody is hurt
  bool IsOver() const { return stage_ >= LevelStage::Decided; }
  bool WaitsForResult() const { return static_cast<bool>(waits_); }
  bool wasShared = false;  // others have fought here, too, until the room was lost
  void OnLevelStart();
  void OnResultShown();
  void OnLevelEnd();

  // ---- Start and waves (BattleStart.cpp)
  bool IsBattleFinish = true;            // of the level's present battle
  int32 CurBattleIndex = 0;              // from 1
  Map<int32, Foes> enemyList;            // of every battle that runs, by its id
  Foes foeDic;                           // of the present one: the same records
  BattleStartType CurBattleStartType{};  // for the music, like the next two
  int32 m_nCurMonsterType = -1;          // of the last group that started with the battle
  int32 m_nCurBoosId = 0;                // its monster, if a boss
  int32 m_nCurAtKCountMax = 1, m_nCurRangeAtKCountMax = 1, m_nCurSpellAtKCountMax = 1;  // may attack at once
  int32 m_nDefaultRoadPoint = 0;  // group of spawn points along which monsters walk
  // Of the monsters nearer to the hero than the first only so many may come close.
  float mfRadiusBtwPlayerAndMonster = 1, mnRadiusBtwPlayerAndMonsterCount = 1;
  void StartBattle(int32 bid);
  void CreateFoe(const std::string& name);  // the groups that wait for this message
  void BattleStartEnemyListAdd(int32 battleInfoID);
  void ResetSceneData(
      const std::string& levelXMLPath);  // the next floor in the same scene; empty: the level's own file
  void InitSceneLevel(const Data::SceneCfg& sfg);
  int32 CurrentSceneLevel() const { return currentSceneLevel_; }
  bool HaveBattleEntiy() const { return haveBattleEntiy_; }
  void SetHaveBattleEntiy(bool have);
  const Map<int32, int32>& DieMonster() const { return dieMonster_; }  // kills in the level, by monster
  Routine CheckFriendEntryPos();                                       // brings allies back to the hero

  // ---- Treasure and objects of the level (BattleStart.cpp)
  static constexpr int32 treasureNumMax = 10;
  int32 treasureNumTop = 0;  // all that was found
  int32 TreasureNum() const { return treasureNum_; }
  void SetTreasureNum(int32 count);
  void initTreasureNum(int32 tNum) { SetTreasureNum(tNum); }
  void AddBattleSceneObj(uint64 sid, Handle<SceneObject> go);  // by the server's id
  void RemoveBattleSceneObj(uint64 sid);

  // ---- Monsters come (Spawning.cpp)
  uint64 monsterUId = 1000;           // FightObjId of the next monster
  bool isFirstMonsterCreate = false;  // the next one comes at once, others a frame later
  bool isNestEmission = false;
  Routine CreateMonster(MonsterOrder order);
  Routine _CreateMonster(MonsterBirth birth);
  void CreateAtGroup(int32 mount, MonsterBirth birth);
  void LoadMonsterSuccess(const MonsterBirth& birth, Handle<EntityMonsterNormal> monster);
  // Another's, in a relay room: it stands at the first spawn point of its refresh group.
  void LoadNetMonsterSuccess(MonsterBirth birth, Handle<EntityMonsterNormal> monster);
  void CreateFoe2(int32 type, int32 foeid, Handle<EntityBase> entity);  // type 2: around the entity
  void CreateTrialRoomFoe(int32 foeid);
  void CreatePVPMonsterByMonsteID(int32 monsterID, int32 refreshGroupID, float delay);
  void AbyssGraveCreateFoe(int32 foeid, Handle<SceneObject> place, int32 Monster_Level, int32 SacrificeSavior,
                           int32 refreshGroupID);
  void ChaosGraveCreateFoe(int32 foeId, Handle<SceneObject> place, int32 instanLevel);
  // By an emission, at its place; never more than so many at once.
  void CreateFoeTgEmission(int32 foeid, int32 monsterNum, int32 maxCount, Handle<EntityBase> entity,
                           Handle<SceneObject> emissionPos, Data::Camp camp);
  void CheckNestPlayEmission(Handle<EntityMonsterNormal> monster);
  Routine CheckHasEntity(Vector3 pos);  // until nobody stands there

  // ---- Summoned by affixes (Summons.cpp), which keep them in their list
  void EntryCreateFoe(int32 foeid, Handle<SceneObject> place, Data::Camp camp, Handle<EntityBase> summoner,
                      Shared<EntryItem> item, int32 monsterLevel, bool useRoleAttr);
  void EntryCreatePlayerMonster(int32 count, const Proto::Com::RoleAttrInfo& attributes);

  // ---- Images of players (PlayerImages.cpp)
  Vector3 dropPos;  // where rewards of the server fall
  Handle<SceneObject> guildPlunderPos;
  Handle<RoutineRun> guildPlunderFinishCoro;
  void CreateM(ImageBirth birth);  // which monster it is follows from the player's role
  Routine CreateMonsterLuanru(ImageBirth birth);
  void CreatImage(Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes, int32 IsSwitch);
  void CreateGuildPlunder(uint64 role_id, Handle<SceneObject> pos);
  Handle<SceneObject> GetRandomTransformAroundPlayer();

  // ---- Monsters loaded ahead (Preloading.cpp)
  static bool IsMonsterPreloading() { return isMonsterPreloading_; }  // no battle starts until it ends
  static void SetIsMonsterPreloading(bool is) { isMonsterPreloading_ = is; }
  void PreloadEntityMonsters(const std::vector<int32>& monstersID, Action<> preloadFinish);
  void SetMonstersPreloaded();

  // ---- Allies and the display of a role (RoleShow.cpp)
  Shared<Proto::Com::RoleInfo> RoleInfo;
  Handle<SceneObject> pos;
  Handle<SceneObject> mGoCurrentRoleShow;
  std::vector<Handle<Animator>> ActorAnims;
  bool bFirstLoad = true;
  Quaternion mRoleTransBak{0, 0, 0, 0};
  bool playShowAnim = false;  // once
  std::string showAnimName;
  std::vector<Handle<AnimEffectCtrl>> animEffCtrls;
  void CreatePlayerFriend(Shared<Proto::Com::RoleInfo> role, Handle<SceneObject> place);
  void HandlePlayerFriendLoadSuccess(const Message<MsgConst>& message);
  void OnModelLoad(Shared<ResLoadParams> param, Handle<Object> loaded);
  void UpdateAnimEffectCtrls();
  void UpdateAnimEffect(const std::string& _animName);
  void OnPlayerWeapon_Load(Shared<ResLoadParams> param, Handle<Object> loaded);
  void OnPlayerWeapon_RightLoad(Shared<ResLoadParams> param, Handle<Object> loaded);

  // ---- Deaths and the end (BattleEnd.cpp)
  void FinishBattleWithSendEvent(Handle<EntityMonsterNormal> killed, int32 groupId);  // -1: all battles
  void FinishBattle();
  bool CheckFightEntiy();
  void CheckFriendState();
  void SetHandbookDrop(const Proto::Com::InstanceDropItem& item);

  int32 offerOrHelp = 0;  // 1 sacrifice, 2 savior

  // ---- Leaving, and once more (WaysOn.cpp)
  void OnExitBattle();  // the player wants to, or has to: with others in the fight their room is asked how
  void OnInstanceQuitRes();
  void OnInstanceTryAgain();

  // ---- What monsters get on top, by mode (RandomEntries.cpp)
  Ptr<Data::InstanceRank> instanceRank;                           // only in ranked instances
  std::vector<Ptr<Data::WarriorTrialBossRandom>> ttobBossRandom;  // still to come
  Ptr<Data::WarriorTrial> ttob;
  int32 TTOBMonsterEntryTagSeed = 0;
  Shared<InstanceRankMonsterInfo> ttobRankMonsterInfo;
  void SetMonsterRankRandomEntry(Handle<EntityBase> entity, int32 foeId);
  void GetMonsterTag(Handle<EntityBase> entity, int32 foeID);
  void SetPlayerRankRandimEntry(Handle<EntityBase> entity);
  void RandomTTOBBoss(int32 seed);

  // ---- Invasion points (InvasionPoints.cpp)
  bool isLuanRuShowState = false;  // an invader has been announced
  std::vector<std::string> allBellName;
  void Level_Create_InvadesPoint(const std::vector<Ptr<Data::TombbellController>>& tombbells);
  void Level_Create_MonsterInvadesPoint(const Data::SceneCfg& cfg);

  // ---- The scene's look and gravity (SceneDisplay.cpp)
  bool IsHeroCameraEnable = false;  // actions may turn the camera
  void SetCamereFOV(float fov, bool isDirect);
  void ShowHideObject(const std::string& param, Handle<EntityBase> entity, bool show);
  void InitHeighChaosLevel();
  void AddWaterRipper(Handle<EntityBase> entity);  // rings on water around its feet
  void ReleaseWaterRipper(Handle<EntityBase> entity);
  enum class NoGravityStatus : int32 { None, InSceneBind = 1, InJumpStatus = 2, InClimbStatus = 4 };
  static void EnableGravity(bool isEnable);
  static void AddCurrentStatus(NoGravityStatus status);
  static void RemoveCurrentStatus(NoGravityStatus status);
  static void CheckGravity();

  // Slow motion for so many seconds of real time, in which a hero goes on at full speed.
  void WitchTime(Handle<EntityBase> entity, float scale, float seconds);

 private:
  // A battle starts
  void SetMonsterStrength();
  void TakeRules(const Data::Battle& row);
  void LoadFoes(int32 battleId);
  void StartFirstGroups();
  bool StartGroup(FoeData& group);

  // Monsters come
  static Handle<SceneObject> MarkPlace(Vector3 position, Quaternion rotation);
  Shared<FoeData> FindGroup(int32 id) const;
  Shared<FoeData> TakeGroup(Ptr<Data::Foe> row);  // started by somebody else than the battle
  void CreateAround(Handle<SceneObject> place, int32 mount, MonsterBirth birth);
  void Register(const MonsterBirth& birth, Handle<EntityMonsterNormal> monster);
  static void PrepareDrops(Handle<EntityMonsterNormal> monster);
  bool CreateGraveFoe(int32 foeid, Handle<SceneObject> place, int32 monsterLevel, MonsterCreateType createType,
                      int32 SacrificeSavior, int32 refreshGroupID);
  Routine NestPlayEmission(float time, std::string name, Handle<EntityBase> entity);

  // Summoned ones and images
  void FindEmptyPlaces(Handle<SceneObject> place);
  void SummonThroughNet(const FoeData& group, Vector3 spot, Handle<EntityBase> summoner, const EntryItem& item,
                        bool useRoleAttr);
  Routine _CreateMonsterByEntry(Shared<FoeData> group, Handle<SceneObject> marker, Data::Camp camp,
                                Handle<EntityBase> summoner, Shared<EntryItem> item, bool useRoleAttr);
  Routine _CreatePlayerMonster(Handle<SceneObject> marker, Shared<Proto::Com::RoleAttrInfo> attributes);
  void JoinAt(Handle<SceneObject> marker, bool bloodEnable, Handle<EntityMonsterNormal> monster);
  Routine _CreatePlayerFriend(Shared<Proto::Com::RoleInfo> role, Handle<SceneObject> place);
  void HandleOtherRoleInfo(const Message<UIMsg>& message);
  void HandleMsgPlunder(const Message<UIMsg>& message);
  Shared<InstanceRankMonsterInfo> DrawForTrialBoss();

  // The end
  void OnMonsterDieHandler(const Message<MsgConst>& message);
  void GroupIsOver(int32 battleId, const Foes& groups, const FoeData& group, Handle<EntityMonsterNormal> killed);
  void RewardSpecialFoe(Handle<EntityMonsterNormal> monster);
  void EndPlunder(uint64 member, Vector3 place);
  Routine SendToSceneEditorBattleFinish(int32 id);
  void OnFoeFinishDropHandler(const Message<MsgConst>& message);

  void OnStartBattleHandler();
  void OnFinishBattleHandler();
  void OnCampMonsterDie(const Message<MsgConst>& message);
  void OnDemoBossAppear(const Message<MsgConst>& message);
  void LoadBossTail(std::vector<std::string> parts);
  void UpdateFOV();

  static inline bool isMonsterPreloading_ = false;
  static inline int32 currentStatus_ = 0;

  bool haveBattleEntiy_ = false;
  bool isHeroCameraEnable_ = true;  // of the present battle
  int32 currentSceneLevel_ = 0;
  Map<int32, int32> dieMonster_;
  int32 treasureNum_ = 0;
  Map<uint64, Handle<SceneObject>> battleSceneObjects_;
  std::vector<Vector3> emptyPos_;  // free places around the last summoner, used from the end
  size_t emptyPosLeft_ = 0;
  int32 uidIncrease_ = 0;
  LevelStage stage_ = LevelStage::None;
  Held<LeadHero> waits_;  // the hero, for his result or for the way out
  Held<EndFight> ended_;
  Held<PauseFight> stands_;
  float targetFOV_ = 60, currentFOV_ = 60, fovMinus_ = 0;
};
