/*
 * Writes the calls a level makes into one string, so that a test can compare what was asked, in
 * which order and with which arguments. An override hands its own name and its arguments to Say,
 * which turns each argument into a word through the Text overloads and appends the call to the
 * string. Nothing is carried out: callbacks aren't called, and handles come back empty.
 * GetLanguage is the one override that leaves no note.
 */
#pragma once
#include <type_traits>

#include "engine/scene/SceneObject.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"

// Stands in for the game around a level, and notes what is asked of it.
class LevelLog final : public XoqLevelLogicInterface {
 public:
  // Calls follow each other without a separator, as in
  // "createTrapObj(...,...)createSceneObjs(...)". Nothing in this class empties it, so a test has
  // to clear it before the step whose calls it wants to see alone.
  std::string said;

  void levelStart() override { Say("levelStart"); }
  void levelFinish(int32 refreshGroupID) override { Say("levelFinish", refreshGroupID); }
  void battleStart(int32 battleInfoID) override { Say("battleStart", battleInfoID); }
  void battleFinish() override { Say("battleFinish"); }
  void SetAutoFightingArea(bool isFighting, int32 refreshGroupID) override {
    // A bool is written as a number, because it counts as an integral type: true and group 7
    // become "SetAutoFightingArea(1,7)".
    Say("SetAutoFightingArea", isFighting, refreshGroupID);
  }
  void SetIsStartAutoFighting(bool isAutoFighting) override { Say("SetIsStartAutoFighting", isAutoFighting); }
  // The words of a list are joined by commas too, so {"a", "b"} reads just like two separate
  // arguments: "Level_CheckFightingArea(a,b)".
  void Level_CheckFightingArea(const Words& value) override { Say("Level_CheckFightingArea", value); }
  void MonsterPosCheckEnable(bool isCheck) override { Say("MonsterPosCheckEnable", isCheck); }
  void Level_Send_AI(int32 refreshID, int32 recieveType, const std::string& param) override {
    Say("Level_Send_AI", refreshID, recieveType, param);
  }
  void SendMessageDispatcher(const Words& args) override { Say("SendMessageDispatcher", args); }
  void SetGlobalString(const Words& value) override { Say("SetGlobalString", value); }
  void SetGlobalInt(const Words& value) override { Say("SetGlobalInt", value); }
  void TTOB_ShowStoreDoors(const Words& args) override { Say("TTOB_ShowStoreDoors", args); }
  void TransferHero(int32 refreshGroupID, int32 enableScene) override {
    Say("TransferHero", refreshGroupID, enableScene);
  }
  // A handle is written as "...". The note proves that a position was given, but not which one; a
  // test that cares must look at the object itself.
  void SetPlayerBornPos(Handle<SceneObject> pos) override { Say("SetPlayerBornPos", pos); }
  void HeroSetPosY(int32 refreshGroupID) override { Say("HeroSetPosY", refreshGroupID); }
  void HeroEnterClimbingStartArea(int32 refreshGroupID) override { Say("HeroEnterClimbingStartArea", refreshGroupID); }
  void HeroLeaveClimbingStartArea() override { Say("HeroLeaveClimbingStartArea"); }
  void HeroEnterClimbingEndArea(const Words& value) override { Say("HeroEnterClimbingEndArea", value); }
  void HeroEnterJumpingStartArea(const Words& args) override { Say("HeroEnterJumpingStartArea", args); }
  void HeroLeaveJumpingStartArea() override { Say("HeroLeaveJumpingStartArea"); }
  void HeroEnterJumpingEndArea() override { Say("HeroEnterJumpingEndArea"); }
  void HeroRidingFinish() override { Say("HeroRidingFinish"); }
  void WakeUpRigidBody() override { Say("WakeUpRigidBody"); }
  void EnableGravity(bool isEnable) override { Say("EnableGravity", isEnable); }
  void Set_Hero_Visible(const Words& args) override { Say("Set_Hero_Visible", args); }
  void Level_RecoverPlayerHp(const Words& args) override { Say("Level_RecoverPlayerHp", args); }
  Handle<SceneObject> GetMainPlayerVP(const std::string& vpName) override {
    Say("GetMainPlayerVP", vpName);
    // Whoever asks gets an empty handle and has to cope with it as with an object that isn't
    // there.
    return {};
  }
  void createSceneObjs(const std::vector<XoqSceneObjData>& datas) override { Say("createSceneObjs", datas); }
  void createTrapObj(const XoqTrapRes& data, Action<Handle<SceneObject>> callback) override {
    // The callback is noted as "..." and dropped. What a trap would do once its object has come
    // therefore doesn't happen with this log.
    Say("createTrapObj", data, callback);
  }
  void TrapHurt(const XoqTrapItemData& data, std::vector<Handle<EntityBase>>& alreadyHurts) override {
    // The list is open to changes by its reference, but stays as it came: nobody is added to those
    // already hurt.
    Say("TrapHurt", data, alreadyHurts);
  }
  void Level_SetSceneObjPos(const std::string& name, int32 refreshGroupID) override {
    Say("Level_SetSceneObjPos", name, refreshGroupID);
  }
  Handle<SceneObject> Level_DisplaySceneObj(const std::string& path, bool isDisplay) override {
    Say("Level_DisplaySceneObj", path, isDisplay);
    return {};
  }
  void MoveTarget(const Words& value) override { Say("MoveTarget", value); }
  void Level_CreateNPC(const Words& value) override { Say("Level_CreateNPC", value); }
  void Level_CreatePortal(const Words& value) override { Say("Level_CreatePortal", value); }
  void Level_CreateBuilding(const Words& value) override { Say("Level_CreateBuilding", value); }
  void EnterBuildingEditableState(int32 BuildingId) override { Say("EnterBuildingEditableState", BuildingId); }
  void ExitBuildingEditableState(int32 BuildingId) override { Say("ExitBuildingEditableState", BuildingId); }
  void Level_CreateGuildPlunder(const Words& args) override { Say("Level_CreateGuildPlunder", args); }
  void Level_CreateSceneEventTrigger(const Words& args) override { Say("Level_CreateSceneEventTrigger", args); }
  void ProcessSceneInteraction(XoqTriggerActionType actionType, const Words& args) override {
    // The action is written by its name and the words come after it, so the first entry in the
    // brackets is the action and not a word of the list.
    Say("ProcessSceneInteraction", actionType, args);
  }
  void Level_Create_Foe(const Words& args) override { Say("Level_Create_Foe", args); }
  void Level_Create_Foe_CombatNum(const Words& args) override { Say("Level_Create_Foe_CombatNum", args); }
  void Level_Create_InvadesPoint(const Words& args) override { Say("Level_Create_InvadesPoint", args); }
  void Level_ShowLuanRu(const Words& args) override { Say("Level_ShowLuanRu", args); }
  void Level_GetBossInvadesInfo(const Words& args) override { Say("Level_GetBossInvadesInfo", args); }
  void Level_ChangeTreasureNum(const Words& args) override { Say("Level_ChangeTreasureNum", args); }
  void Level_PlayWarning(const Words& args) override { Say("Level_PlayWarning", args); }
  void PlayBGM(const std::string& sName) override { Say("PlayBGM", sName); }
  void SetBGMParam(const Words& args) override { Say("SetBGMParam", args); }
  void PlaySound(const std::string& sName) override { Say("PlaySound", sName); }
  void PlaySceneSound(const std::string& sName) override { Say("PlaySceneSound", sName); }
  void PlaySoundSnapshot(const std::string& sName) override { Say("PlaySoundSnapshot", sName); }
  void SetSoundParam(const Words& args) override { Say("SetSoundParam", args); }
  void Set_Fov(const Words& value) override { Say("Set_Fov", value); }
  void ShowShadow(const Words& args) override { Say("ShowShadow", args); }
  void SetShadowType(const Words& args) override { Say("SetShadowType", args); }
  void ResetShadowType() override { Say("ResetShadowType"); }
  void SetFollowLightEnable(const Words& args) override { Say("SetFollowLightEnable", args); }
  void FadeIn(const Words& args) override { Say("FadeIn", args); }
  void FadeOut(const Words& args) override { Say("FadeOut", args); }
  void FadeInFadeOut(const Words& args) override { Say("FadeInFadeOut", args); }
  void SetScreenPostProcessing(int32 type) override { Say("SetScreenPostProcessing", type); }
  void PlayCameraEffect(const MFE_SetCameraEffect& mfeCameraEffect) override {
    Say("PlayCameraEffect", mfeCameraEffect);
  }
  void StartStory() override { Say("StartStory"); }
  void FinishStory(float duration) override { Say("FinishStory", duration); }
  void StartMovie(bool _changeIdle) override { Say("StartMovie", _changeIdle); }
  void FinishMovie() override { Say("FinishMovie"); }
  void PlayMovie(const Words& args) override { Say("PlayMovie", args); }
  // The three arguments take three ways through Text: the path stays as it is, the float goes
  // through ToText and the number through std::to_string.
  void PlayTimeline(const std::string& path, float time, int32 bid) override { Say("PlayTimeline", path, time, bid); }
  void PlayHug(const Words& args) override { Say("PlayHug", args); }
  void StartPlotDialog(int32 id) override { Say("StartPlotDialog", id); }
  void StartFightGuideDialog(int32 id) override { Say("StartFightGuideDialog", id); }
  void BranchPlotDialog(const Words& args) override { Say("BranchPlotDialog", args); }
  void ChangeSensibilityEvent(int32 id) override { Say("ChangeSensibilityEvent", id); }
  void LoadResource(int32 resourceType, const std::string& path, Action<Handle<Object>> callback) override {
    // As with createTrapObj the callback isn't called, so for the asker the loading doesn't end.
    Say("LoadResource", resourceType, path, callback);
  }
  // The key comes back as its own translation, so a test can recognise a text without language
  // data. It isn't noted, or looking up texts would mix with the calls that a test compares.
  std::string GetLanguage(const std::string& key) override {
    return key;
  }

 private:
  // For an argument of exactly these types the plain overloads win over the template below. A type
  // that gets no overload here and is neither float nor integral ends as "...".
  static std::string Text(const Words& words) { return Join(words, ","); }
  static std::string Text(const std::string& text) { return text; }
  static std::string Text(XoqTriggerActionType action) { return NameOf(action); }
  template <class T>
  static std::string Text(const T& value) {
    // float has to be asked for by itself, since it isn't integral and would otherwise end as
    // "...". A double does end there.
    if constexpr (std::is_same_v<T, float>)
      return ToText(value);
    else if constexpr (std::is_integral_v<T>)
      return std::to_string(value);
    else
      return "...";
  }
  // Takes any number of arguments, also none. Each needs a Text that accepts it, which the
  // template guarantees for types without an overload of their own.
  template <class... Values>
  void Say(const char* operation, const Values&... values) {
    // The braces turn the arguments into a list of words from left to right, so their order in the
    // text is that of the call: Say("TransferHero", 3, 1) appends "TransferHero(3,1)".
    said += std::string(operation) + "(" + Join({Text(values)...}, ",") + ")";
  }
};
