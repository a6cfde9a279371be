/*
 * Connects level scripts with the running game: the overrides are the calls a level can make, and
 * the remaining members are this class's own helpers and state. Many requests arrive as Words, an
 * ordered list of strings, so an argument's position gives its meaning and numbers come as text.
 * Work that has to wait is declared as a Routine and goes on over several frames after the call
 * that began it has returned. What such work needs in the meantime is kept in the fields at the
 * end: handles to runs, the current timeline, and holds on the joystick, the screens and the
 * monsters.
 */
#pragma once
#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "core/MessageDispatcher.h"
#include "level/XoqLevelLogicInterface.h"
#include "player/LedHero.h"
#include "ui/Holds.h"

class EntityBase;
class TimelineDirector;
// Naming the underlying type makes this a complete type, so HideWhenOpen can take it by value
// without the header of the messages. It must stay the same as in the definition.
enum class MsgConst : int32;

// Serves as the template argument of timeline_ below, so its signature has to remain one that Held
// accepts.
void ShowTimelineAlone(bool show);  // without fight, buttons and menu

// What levels ask of the game: battles, the hero, screens, the server. There is one for the run.
class SceneEventHandler final : public XoqLevelLogicInterface {
 public:
  void Start() override;

  // ---- The course of a level (LevelFlow.cpp)
  void levelStart() override;
  void levelFinish(int32 refreshGroupID) override;
  void battleStart(int32 battleInfoID) override;
  void battleFinish() override;
  void Leave();                                  // what still runs belongs to the level that is left
  void OpenResultPanel(bool bWin, float delay);  // s
  static void ShowResultPanel();

  // ---- The hero dies (PlayerDeath.cpp)
  void RecievePlayerDeadEvent(const Message<MsgConst>& message);
  void ShowDeathTips();
  Routine playDeathTips();
  void showReburnTip();

  // ---- Foes that come on their own (LevelInvasions.cpp)
  void Level_Create_InvadesPoint(const Words& args) override;
  void Level_Create_Foe_CombatNum(const Words& args) override;
  void Level_ShowLuanRu(const Words& args) override;
  static void WarnOfInvader();
  void Level_GetBossInvadesInfo(const Words& args) override;
  void Level_ChangeTreasureNum(const Words& args) override;

  // ---- What stands in the level (LevelSpawns.cpp)
  void Level_Create_Foe(const Words& args) override;
  void Level_CreateNPC(const Words& value) override;
  void Level_CreateBuilding(const Words& value) override;
  void EnterBuildingEditableState(int32 BuildingId) override;
  void ExitBuildingEditableState(int32 BuildingId) override;
  void Level_CreatePortal(const Words& value) override;
  void Level_CreateGuildPlunder(const Words& args) override;
  void Level_CreateSceneEventTrigger(const Words& args) override;
  void createSceneObjs(const std::vector<XoqSceneObjData>& datas) override;
  // The object comes through the callback and not as a return value, so a caller can't count on
  // having it when the call returns.
  void createTrapObj(const XoqTrapRes& data, Action<Handle<SceneObject>> callback) override;
  // The list belongs to the caller and is passed by non-const reference, so it can carry over from
  // one call to the next who has been hurt already.
  void TrapHurt(const XoqTrapItemData& data, std::vector<Handle<EntityBase>>& alreadyHurts) override;
  Handle<SceneObject> Level_DisplaySceneObj(const std::string& path, bool isDisplay) override;
  void Level_SetSceneObjPos(const std::string& name, int32 refreshGroupID) override;
  void MoveTarget(const Words& value) override;
  void Level_PlayWarning(const Words& args) override;

  // ---- The hero's place and abilities (HeroPlacement.cpp)
  void SetPlayerBornPos(Handle<SceneObject> pos) override;
  void TransferHero(int32 refreshGroupID, int32 enableScene) override;
  // The body is empty: a level can make this call, but the value it passes is dropped.
  void HeroSetPosY(int32) override {}
  void HeroEnterClimbingStartArea(int32 refreshGroupID) override;
  void HeroLeaveClimbingStartArea() override;
  void HeroEnterClimbingEndArea(const Words& value) override;
  void HeroEnterJumpingStartArea(const Words& args) override;
  void HeroLeaveJumpingStartArea() override;
  void HeroEnterJumpingEndArea() override;
  void HeroRidingFinish() override;
  void WakeUpRigidBody() override {}
  void EnableGravity(bool isEnable) override;
  Handle<SceneObject> GetMainPlayerVP(const std::string& vpName) override;
  void Level_RecoverPlayerHp(const Words& args) override;
  void Level_CheckFightingArea(const Words& value) override;
  // Of the two requests about automatic fighting, this one has no effect whatever its arguments
  // are. SetIsStartAutoFighting is the one that is carried out.
  void SetAutoFightingArea(bool, int32) override {}
  void SetIsStartAutoFighting(bool isAutoFighting) override;

  // ---- Variables, messages and signals (LevelMessages.cpp)
  void SetGlobalString(const Words& value) override;
  void SetGlobalInt(const Words& value) override;
  static constexpr const char* kForAll = "all";
  void SendMessageDispatcher(const Words& args) override;
  Words toldAll;  // while nobody else was there, or he was still loading: who joins later hears it, too
  void Level_Send_AI(int32 refreshID, int32 recieveType, const std::string& param) override;
  void ProcessSceneInteraction(XoqTriggerActionType actionType, const Words& args) override;
  void MonsterPosCheckEnable(bool) override {}
  void TTOB_ShowStoreDoors(const Words& args) override;
  void OnTTOB_ShowStoreDoors(int32 num);
  void SendKillMonsterSum(int32 sum);

  // ---- Stories, pictures and sound (LevelShow.cpp)
  void StartMovie(bool _changeIdle) override;
  void FinishMovie() override;
  void StartStory() override;
  void FinishStory(float duration) override;
  void FadeIn(const Words& args) override;
  void FadeOut(const Words& args) override;
  void FadeInFadeOut(const Words& args) override;
  void PlayCameraEffect(const MFE_SetCameraEffect& mfeCameraEffect) override;
  void ShowShadow(const Words&) override {}
  void SetShadowType(const Words& args) override;
  void ResetShadowType() override;
  void SetFollowLightEnable(const Words& args) override;
  std::string GetLanguage(const std::string& key) override;
  // The callback gets a plain Object whatever the type was, so the receiver has to cast it before
  // use.
  void LoadResource(int32 resourceType, const std::string& path, Action<Handle<Object>> callback) override;
  void Set_Fov(const Words& value) override;
  void ChangeCameraAndHideUi(Handle<EntityBase> entity);
  void PlaySound(const std::string& sName) override;
  // This and the next call are accepted and ignored, so a level that asks for music or scene
  // sounds through them hears nothing from here.
  void PlayBGM(const std::string&) override {}
  void PlaySceneSound(const std::string&) override {}
  void PlaySoundSnapshot(const std::string& sName) override;
  void SetBGMParam(const Words& args) override;
  void SetSoundParam(const Words& args) override;
  void StartPlotDialog(int32 id) override;
  void StartFightGuideDialog(int32 id) override;
  void StartActionCallBack();
  void EndActionCallBack();
  void BranchPlotDialog(const Words& args) override;
  void ChangeSensibilityEvent(int32 id) override;
  void PlayMovie(const Words& args) override;
  void SetScreenPostProcessing(int32) override {}
  void PlayHug(const Words& args) override;
  void Set_Hero_Visible(const Words& args) override;
  // Counts from 1 and starts with 1, so take one off before using it as an index into a list that
  // starts at 0.
  int32 curEnableScene() const { return _curEnableScene; }
  void SetCurEnableScene(int32 scene);  // of those that are loaded, from 1

  // ---- Timelines in a level (LevelTimeline.cpp)
  void PlayTimeline(const std::string& path, float time, int32 bid) override;
  void SkipTimeLine();
  void EndTimeLine();

 private:
  Routine FinishAfterChests(int32 refreshGroupID);
  Routine setLHeroPos(int32 refreshID);
  void QevCLevelEventExit(bool isWon);
  Routine onPlayerDead();
  void LoseLevel();
  void ShowInvader(int32 refreshGroupID);
  void RecieveToSceneEditorEvt(const Message<MsgConst>& message);
  Routine finishRiding();
  // FinishStory returns void and so can't wait by itself. This routine takes the same duration and
  // can be suspended.
  Routine _FinishStory(float duration);
  Routine Hug();
  // The name is taken by value on purpose: a routine goes on after its caller has returned, and a
  // copy lives in its frame, where a reference to a temporary string would dangle after the first
  // wait.
  Routine HideWhenOpen(std::string screen, MsgConst event);
  void HideScreens(bool withSacrifice);
  void ShowScreens();
  Routine ChangeCamera(Handle<EntityBase> entity);
  void StartTimeline(const std::string& path, float time, int32 element, Handle<SceneObject> overlay);
  Handle<SceneObject> DisplayTimeline(bool isDisplay);

  int32 _curEnableScene = 1;
  // Keeps hold of two separate waiting runs, so each can still be reached after the call that
  // started it has returned.
  Handle<RoutineRun> hidesFightUI, hidesSacrifice;  // as soon as they are open
  Handle<RoutineRun> endsStory;                     // after its delay
  std::string _path;                                // of the timeline that plays
  float _time = 0;                                  // s
  Handle<TimelineDirector> timeline;
  Handle<SceneObject> rootSkip, core;
  // Two holds of one kind, one for a story and one for a movie, so that each can begin and end on
  // its own account.
  Held<LeadHero> story_, movie_;  // what plays leads the hero
  Held<HoldJoystick> dialogue_;
  Held<ShowTimelineAlone> timeline_;
  Held<HideFightButtons> watches_;  // another, as he is dead
  Held<HideFight> film_;
  Held<PauseMonsters> defeat_;  // in the prologue, which goes on
};
