/*
 * Separates the parts of a level from the game that carries out their wishes. They call it through
 * the handle in the level's configuration, as XoqSceneObjManager does after checking that there is
 * one. Every request is pure virtual, so a concrete implementation has to answer all of them.
 * Arguments passed by reference are promised only for the call: the list given to createSceneObjs,
 * for one, is a temporary, and whoever needs it later must copy it.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

// Names are enough here, because these types stand only in references and template arguments; an
// implementation needs the full definitions.
class EntityBase;
class MFE_SetCameraEffect;
// The fixed underlying type lets the enum be passed by value without its list of values. It has to
// match the one in the definition.
enum class XoqTriggerActionType : int32;
struct XoqSceneObjData;
struct XoqTrapItemData;
struct XoqTrapRes;

// What a level asks of the game around it: battles, the hero, screens, the server. "value" and "args" are the words of
// the level's own files, in the order in which they stand there; refreshGroupID is a group of spawn points.
class XoqLevelLogicInterface : public Component {
 public:
  using Words = std::vector<std::string>;

  // ---- The course of the level
  virtual void levelStart() = 0;
  virtual void levelFinish(int32 refreshGroupID) = 0;  // 0: the hero stays where it is
  virtual void battleStart(int32 battleInfoID) = 0;    // from 1
  virtual void battleFinish() = 0;
  virtual void SetAutoFightingArea(bool isFighting, int32 refreshGroupID) = 0;
  virtual void SetIsStartAutoFighting(bool isAutoFighting) = 0;
  // Methods with Words get text that nobody has parsed. The compiler can't check how many words
  // there are or what they hold, so that falls to the implementation; where a number is declared
  // instead, the caller has converted it already.
  virtual void Level_CheckFightingArea(const Words& value) = 0;
  virtual void MonsterPosCheckEnable(bool isCheck) = 0;
  virtual void Level_Send_AI(int32 refreshID, int32 recieveType, const std::string& param) = 0;
  virtual void SendMessageDispatcher(const Words& args) = 0;
  virtual void SetGlobalString(const Words& value) = 0;
  virtual void SetGlobalInt(const Words& value) = 0;
  virtual void TTOB_ShowStoreDoors(const Words& args) = 0;

  // ---- The hero
  virtual void TransferHero(int32 refreshGroupID, int32 enableScene) = 0;
  // Takes an object of the scene, unlike its neighbours, which name a group of spawn points by
  // number.
  virtual void SetPlayerBornPos(Handle<SceneObject> pos) = 0;
  virtual void HeroSetPosY(int32 refreshGroupID) = 0;
  virtual void HeroEnterClimbingStartArea(int32 refreshGroupID) = 0;
  // Tells no group. An implementation that must know which area was left has to keep the number
  // from the entering call.
  virtual void HeroLeaveClimbingStartArea() = 0;
  virtual void HeroEnterClimbingEndArea(const Words& value) = 0;
  virtual void HeroEnterJumpingStartArea(const Words& args) = 0;
  virtual void HeroLeaveJumpingStartArea() = 0;
  virtual void HeroEnterJumpingEndArea() = 0;
  virtual void HeroRidingFinish() = 0;
  virtual void WakeUpRigidBody() = 0;
  virtual void EnableGravity(bool isEnable) = 0;
  virtual void Set_Hero_Visible(const Words& args) = 0;
  virtual void Level_RecoverPlayerHp(const Words& args) = 0;
  virtual Handle<SceneObject> GetMainPlayerVP(const std::string& vpName) = 0;  // a point on its body

  // ---- What stands in the level
  virtual void createSceneObjs(const std::vector<XoqSceneObjData>& datas) = 0;
  // The object comes through the callback and not as a result, so a caller can't count on it when
  // this returns. What the callback captures has to live until it is called.
  virtual void createTrapObj(const XoqTrapRes& data, Action<Handle<SceneObject>> callback) = 0;
  // The list belongs to the caller and can be changed here, so it can carry entities over from one
  // call to the next. The areas in the data are relative to the trap: with no rotation, a position
  // of (10, 0, 0) and a deltaPos of (0, 0, 2) put the centre at (10, 0, 2).
  virtual void TrapHurt(const XoqTrapItemData& data, std::vector<Handle<EntityBase>>& alreadyHurts) = 0;
  virtual void Level_SetSceneObjPos(const std::string& name, int32 refreshGroupID) = 0;
  virtual Handle<SceneObject> Level_DisplaySceneObj(const std::string& path, bool isDisplay) = 0;
  virtual void MoveTarget(const Words& value) = 0;
  virtual void Level_CreateNPC(const Words& value) = 0;
  virtual void Level_CreatePortal(const Words& value) = 0;
  virtual void Level_CreateBuilding(const Words& value) = 0;
  virtual void EnterBuildingEditableState(int32 BuildingId) = 0;
  // Names its building again, so leaving doesn't depend on a remembered entry.
  virtual void ExitBuildingEditableState(int32 BuildingId) = 0;
  virtual void Level_CreateGuildPlunder(const Words& args) = 0;
  virtual void Level_CreateSceneEventTrigger(const Words& args) = 0;
  // One entry for several actions: the implementation has to tell them apart by actionType before
  // it reads the words.
  virtual void ProcessSceneInteraction(XoqTriggerActionType actionType, const Words& args) = 0;

  // ---- Foes that come on their own
  virtual void Level_Create_Foe(const Words& args) = 0;
  virtual void Level_Create_Foe_CombatNum(const Words& args) = 0;  // empty: a friend is called
  virtual void Level_Create_InvadesPoint(const Words& args) = 0;
  virtual void Level_ShowLuanRu(const Words& args) = 0;
  virtual void Level_GetBossInvadesInfo(const Words& args) = 0;
  virtual void Level_ChangeTreasureNum(const Words& args) = 0;
  virtual void Level_PlayWarning(const Words& args) = 0;

  // ---- Sound
  virtual void PlayBGM(const std::string& sName) = 0;
  virtual void SetBGMParam(const Words& args) = 0;
  virtual void PlaySound(const std::string& sName) = 0;
  virtual void PlaySceneSound(const std::string& sName) = 0;
  virtual void PlaySoundSnapshot(const std::string& sName) = 0;
  virtual void SetSoundParam(const Words& args) = 0;

  // ---- Pictures
  virtual void Set_Fov(const Words& value) = 0;
  virtual void ShowShadow(const Words& args) = 0;
  virtual void SetShadowType(const Words& args) = 0;
  // Gets no type to go back to, so the implementation has to know the usual one.
  virtual void ResetShadowType() = 0;
  virtual void SetFollowLightEnable(const Words& args) = 0;
  virtual void FadeIn(const Words& args) = 0;
  virtual void FadeOut(const Words& args) = 0;
  virtual void FadeInFadeOut(const Words& args) = 0;
  virtual void SetScreenPostProcessing(int32 type) = 0;
  virtual void PlayCameraEffect(const MFE_SetCameraEffect& mfeCameraEffect) = 0;

  // ---- Stories
  virtual void StartStory() = 0;
  virtual void FinishStory(float duration) = 0;
  virtual void StartMovie(bool _changeIdle) = 0;
  virtual void FinishMovie() = 0;
  virtual void PlayMovie(const Words& args) = 0;
  virtual void PlayTimeline(const std::string& path, float time, int32 bid) = 0;
  virtual void PlayHug(const Words& args) = 0;
  virtual void StartPlotDialog(int32 id) = 0;
  virtual void StartFightGuideDialog(int32 id) = 0;
  virtual void BranchPlotDialog(const Words& args) = 0;
  virtual void ChangeSensibilityEvent(int32 id) = 0;
  // Answers through the callback, like createTrapObj. The handle is of the general Object type, so
  // the receiver has to convert it to the kind it asked for.
  virtual void LoadResource(int32 resourceType, const std::string& path, Action<Handle<Object>> callback) = 0;
  virtual std::string GetLanguage(const std::string& key) = 0;
};
