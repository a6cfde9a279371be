#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "engine/scene/Maths.h"

class EntityMonsterNormal;
class FieldOfViewTween;
class FightUICommonPanel;
class TTOBFightUIScreen;
class TheTrialOfBraveDoor;
class TheTrialOfBraveScreen;
class TheTrialOfBraveTree;
class TransformTween;
enum class MsgConst : int32;
enum class TTOBOtherPlayerState : int32;

// What there is to be had in a trial.
enum class TTOBItemType : int32 { None, Coin, Buff, Hp, Energy, Revive, Refresh };

// Runs one visit to the trial of the brave: the lobby, and layer after layer of bosses against the clock, with a store
// and doors between them. In a room for two both members have theirs; the host's decides.
class TTOBManager {
 public:
  static Ptr<TTOBManager> Instance() { return Singleton<TTOBManager>::Instance(); }

  bool bRuning = false;         // a run is in progress
  static bool isWon();          // its last boss has fallen: the result comes by itself
  static bool HasMoreLayers();  // behind this one
  void SetRuning(bool isRunning);
  int32 RankStage = 1;           // of the last ranking that was asked for
  Handle<TTOBFightUIScreen> ms;  // hosts all routines of a run
  Handle<FightUICommonPanel> fightUI;
  int32 maxTime = 0;  // s a layer
  int32 buffLimit();  // as many the player may own
  TTOBOtherPlayerState otherPlayerState{2};
  Handle<FieldOfViewTween> camFov;  // of the main camera, like the next
  Handle<TransformTween> camTrans;
  Handle<TheTrialOfBraveScreen> theTrialOfBraveScreen;
  Map<int32, int32> monsterDict;                    // monsters of the layer by their row, those that are left
  Vector3 lastMonsterPos;                           // where the last boss has died
  Handle<EntityMonsterNormal> mn;                   // that boss
  int32 passtime = 0;                               // s in this layer that the server hasn't heard of
  int32 SurplusTime = 0;                            // s left
  bool isLayerWon = false;                          // its bosses have fallen, and the doors aren't open yet
  bool toShow = false;                              // store and doors, once the server has answered
  bool awaitsGains = false;                         // of the layer that it has been told of; it may say them twice
  TTOBItemType TTOBtoRecover = TTOBItemType::None;  // the service asked for last

  // ---- The lobby
  static std::pair<int32, int32> Ticket();  // item and count that a new run costs
  static bool HasTicket();
  static std::string LevelOf(const Data::WarriorTrialScore& score);  // of its monsters
  static int32 World();                                              // how hard it is: the host's
  void TheTrialOfBraveEnter();                                       // into its scene
  void InitData();                                                   // which has loaded
  void RoomCamMove();                                                // to the seats of a room
  void QuitRoomCamMove();
  void StartFightCamMove();
  static void CreatImage(Shared<Proto::CS::OtherRoleInfoRes> role, int32 isSwitch, float hp);  // fights beside the hero

  // ---- A layer
  void StartFight();
  void TTOBCurBossDie();
  void TTOBCurBossDieNetWoek();
  void RestFight();
  void TimeCountDownEnd(int32 seconds);  // left, as the host says
  void TTOBCurLevelFinish();
  void FinishLayerSoon();  // unless the player has left by then
  void OnPVPTTOBCurLevelFinish(int32 seed);
  void TTOBPassLevelRes();
  void LevelFinishCamReset();
  void AddScore(int32 score);
  void TTOBRecover(TTOBItemType type, float amount);  // a share of the maximum
  void ReviveImage(float hp);

  // ---- The end
  void Leave(bool isSuccess);
  void Leave(bool isSuccess, bool isTogether, bool isHost);  // whose room may be gone by now
  void TTOBLeaveLevel();                                     // to the result
  void TTOBQuit();
  void TTOBQuitRes();  // to the lobby

  // ---- Store, doors and the next layer (TrialDoors.cpp)
  Handle<TheTrialOfBraveTree> store;
  bool areDoorsOpen = false;       // to the next layer: they and the store are there
  static void ClosePages();        // that somebody reads meanwhile
  Handle<SceneObject> doorPrefab;  // the tip that floats above them, to copy from
  std::vector<Handle<TheTrialOfBraveDoor>> doors;
  Ptr<Data::SceneCfg> scene;  // of the layer, like the next
  Ptr<Data::WarriorTrialRandom> random;
  float hp_perc = 0, hp_recover = 0;  // of the health that drops there
  int32 monsterIndex = 0;             // of the next monster in the store's list
  void InitStoreAndDoors();
  void AddTips(Handle<SceneObject> target, int32 id);  // id 0: the store's
  void ShowStoreAndDoors(bool show);
  void TTOBNextLevelRes();
  void BuffDrop();
  void PickItem(TTOBItemType type);
  int32 GetMonsterID();

 private:
  void OnComplete();
  void OnCompleteQuit();
  void MonsterCreated(const Message<MsgConst>& message);
  void MonsterDie(const Message<MsgConst>& message);
  void BossesAreDead();
  void StopListening();
  void StopRoutines();
  void ShowTime(int32 seconds);
  Routine TimeCountDown();
  Routine TimeCountDownPVP();

  static Vector3 PlaceOfDoor(size_t door, size_t count);
  void MakeDoor(size_t door, Vector3 place, Vector3 reach, Action<Handle<TheTrialOfBraveDoor>> made);
  void OnStartPreloadNextlevel();
  void LoadSceneOneOk();
  Routine PreloadEffectsResources();
  Routine PreloadMonsterResources();
  void LoadMonsterOk();
  Routine NextLevel();

  int32 buffLimit_ = -1;
};
