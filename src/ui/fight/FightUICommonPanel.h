#pragma once
#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "core/MsgConst.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class BuffUiItem;
class ElementResistView;
class EnduranceView;
class EnergyView;
class EntityBase;
class EntityPlayerMain;
class FightUICommonControl;
class FightUIFuncBtnControl;
class Label;
class Sprite;
class Texture;
class Toggle;
struct EntryItem;
struct TriggeredSkill;

// Which child of the state roots is shown.
enum class eFightUIState : int32 { eNormalStateRoot, eQTEStateRoot, eNone };

// The combat panel: what the hero can do, how it stands with the fight, and the battle menu. Fights count on it:
// attacks are paid through its endurance view.
class FightUICommonPanel final : public Screen<FightUICommonControl> {
 public:
  static constexpr int32 kHpMaxItem = 10033;  // the potion that heals completely
  using Msg = const Message<MsgConst>&;

  // ---- Switches for tests and auto fight; they outlive the panel and end with the game
  static inline bool EnableHPLock = false;                      // health that falls low is full again
  static inline bool EnableMpLock = false;                      // so are magic points
  static inline bool EnableAIStop = false;                      // new monsters stand still
  static inline bool EnableTestSkillLink = false;               // chains of skills out of the tables
  static inline Map<int32, Handle<SceneObject>> QuickKeyBoard;  // keys that press widgets

  // ---- Life
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // it stays in use
  void FitScreen() override;
  void InitLanguage() override;
  void OnClose() override;
  void OnConnectionStartRelogin() override;
  void OnConnectionReloginOK() override;
  void ShowAttackBtn(bool show);
  void SwitchState(eFightUIState state);
  void ShowState() const;  // its normal buttons may be held back
  bool IsMenuInReach() const;

  // ---- Attacks
  int32 ThisGroupId = 0;  // chain of skills of the present stance
  void onClicked(Handle<SceneObject> go);
  void ClickFightButton(Handle<SceneObject> go) { onPressed(go, true); }
  bool DoAtk(bool forceStatus);  // may it attack? Draws the weapon
  void DoVariant();
  void StateChange();  // transforms it, or back
  void switchStatus(int32 from, int32 to, std::string anim);
  void DoZanshin(bool triggerAnim);

  // ---- Keys, captions and layout for keyboard, mouse and gamepad
  void PushAction();
  void PopActionBtn();
  void SetComponentForPCVersion();
  void StandForFingers();
  static std::string KeyToCaption(int32 key);  // sprite of a gamepad's button
  void onToPause(Handle<SceneObject> go);      // goes on
  void pauseScreenEff(bool bPause);

  // ---- Gauges
  Handle<EnduranceView> RoleEnduranceView;       // the hero's
  Handle<EnduranceView> RoleEnduranceOtherView;  // the opponent's
  Handle<EnergyView> RoleEnergyView;
  void OnMpNotEnough();
  void ShowGreen();  // there is no endurance left: says so for a while
  int32 hpMaxCount() const { return _hpMaxCount; }
  void SetHpMaxCount(int32 count);
  void checkShowHpMaxBtn(bool bShow);
  void ChangeHpBarState();
  void AddNewNetworkRoleEndurance(Handle<EntityPlayerMain> player);
  void ChangeViewListValue(Handle<ElementResistView> element, bool isadd);  // of the hero

  // ---- Transformation and final skill
  static constexpr float normal2BSCD = 5;  // s until the next change
  float GetMaxBSCD() const { return normal2BSCD; }
  void SetNormal2BSCDTimer(float time);  // so much has passed
  void SwitchNormal(int32 state) { force2Normal(state); }
  void TriggerFinalSkill() { doFinalSkill(); }
  void EndFinalSkill();  // shows the widgets that it had hidden, in duels too, and the menu if it has been asked for

  // ---- Skill buttons
  void LoadRole3killIcon(int32 nextWeaponId);
  void LoadFemaleSkillIcon();
  void ChangeBreakIcon(int32 id);
  void SetSkillCombo(int32 num);    // hits left of a double hit
  void SetSikllComboCD(float pre);  // share of its window that has passed
  void showSickleNextBtn();
  void SickleNextOver();
  void WalkInWater(bool is);
  void ShowStyleButtons();
  void ShowGhostSkillIcon(bool visible);
  Handle<SceneObject> GetBrokenbtnPos() const;
  Handle<SceneObject> GetSkillBtnPos() const;

  // ---- Chains of skills
  void InitSkillLinkIcon(int32 statusId);
  void RefreshSkilllinkInfo();
  void TriggerLinkSkill();
  Shared<TriggeredSkill> testLockSkill;  // instead of the next of a chain, again and again
  bool ChangeNextLinkSkill();            // the next skill of the chain becomes the hero's, if it may be used
  void SwitchLinkSkill(int32 groupId, int32 nxtSkillId, int32 nextSkillPos);
  void HandleSkillLinkCD(int32 groupId, float cd, float percent);
  void ResetSkillLinkCD();

  // ---- Camera
  enum class CameraSetTodo : int32 { None, LockToFree, FreeToLock, LockToReset, ChangeLock };
  CameraSetTodo cameraSetTodo() const { return _cameraSetTodo; }  // what the camera button does next
  void SetCameraSetTodo(CameraSetTodo todo);
  void OnClickCameraSet();
  void ReturnToFree();  // whatever camera there is
  void EnableCameraButton(bool isEnabled);
  Handle<SceneObject> lockTargetT;  // what the mark follows
  void SetChangeCameraPic(const std::string& show);
  void PlayLockCameraEvent(Handle<EntityBase> entity, const std::string& param);  // without one: back

  // ---- Auto fight
  void OnClickFightAuto();
  Handle<SceneObject> BoxNumEffectFly;  // a treasure on its way
  void ClickAutoFightButton() { OnClickFightAuto(); }
  Routine CheckBossMove() { return RestartAutoFight(this); }  // when a boss fight begins

  // ---- Death and leaving
  void OnHeroDie(Action<> callback);  // asks whether to revive; what to do if not
  void ShowDeathTips(Ptr<Data::DeathTips> deathTips);
  void ShowInstanceRankMainPlayerDeadTips();
  void OpenExitUI();
  void ShowWays();
  Routine OpenMenuOnceItCan();
  static void BackWorld();  // out of a trial that waits for him
  void HandlerSpaceInstanceEnterRes();

  // ---- Warnings, tips and clocks
  void PlayWarning(const std::string& warningId, int32 soundId);
  void ShowInvadeTip(float delTime);
  void SetTipInfo(const std::string& ctx, float time);
  void ShowGreedTipInfo(bool show);
  void UpdateGreedTipInfo(bool isInBoss);
  Routine StartTimeCountTask(float second) { return CountTime(this, second); }

  // ---- Chests and treasure
  void AddChestInteraction(Action<> openChest, bool showFinger);
  void RemoveChestInteraction(const Action<>& openChest);
  void UpdateTreasureCount();
  void SetTreasure(bool active, int32 num, int32 up);
  void ResultEffect(int32 delNum, float time, Action<> onComplete);

  // ---- Invaders: whom the portal at which the hero stands will send
  int32 curreCamp = 0;  // 1 bell, 2 grave, 3 a third kind, 4 grave of a boss
  Shared<Proto::CS::OtherRoleInfoRes> curreRoleInfo;
  std::string curreGameObjectName;
  Handle<SceneObject> curreChangePos;
  int32 invadesIdenti = 0;  // group of spawn points
  bool is_fixedAI = false, isAbyssGrave = false;
  int32 curreSacrificeSavior = 0;                                          // 1 or 2
  Map<std::string, Shared<Proto::CS::OtherRoleInfoRes>> luanruToFoeidDic;  // by portal
  Shared<Proto::CS::OtherRoleInfoRes> RandomFoe(int32 camp, const std::string& objName);
  int32 RandomSacrificeSavior(const std::string& objName);
  bool IsAbyssGrave(const std::string& objName);
  Routine ShowEffect();  // summons
  int32 TreasureChange() const;
  void CallFriend();

  // ---- Widgets of modes
  void ShowBtnCollect(bool bShow, Action<Handle<SceneObject>> callBack);
  void ShowBtnNpcFun(bool state, Action<Handle<SceneObject>> npcFunCallback);
  void OpenInviteMemberUI();
  void HideInviteMemberUI();
  void UpdateDefBossTimeDown(int32 time);
  void ShowTeamBattleEntryPanel();
  void SetSceneFourAttributeEff(int32 effId, bool open);

 private:
  // ---- Load
  void BaseLoad() { ScreenBase::OnLoadSuccess(); }
  void RoleInfoUIInit();
  void OtherSystemInit();
  void EventListenInit();
  void BindButtons();
  void BindAttacks();
  void BindSettings();
  static void BindEndurance(Handle<EnduranceView> view, Handle<EntityPlayerMain> player);
  void InitStance();
  void StartUpdates();
  void StartLevel();
  void LoadLooks();
  void LoadElementBars();
  void HideUnused();
  void InitTreasure();
  void LoadDice();
  void InitForInstance();
  void InitForDuel();
  void InitSettings();
  void UpdatePanel() { LBDownloadUpdate(); }

  // ---- Attacks
  void onPressed(Handle<SceneObject> go, bool pressed);
  void onPressComplexAttack(Handle<SceneObject> go, bool pressed);
  void onPressAttack(Handle<SceneObject> go, bool pressed);  // goes on while it is held
  void stopContinuousAttack();
  void onPressSkillLink(Handle<SceneObject> go, bool pressed);
  void onPressComplexSkill(Handle<SceneObject> go, bool pressed);
  void onClickSwitchStatus(Handle<SceneObject> go, bool pressed);
  void onPressForce(Handle<SceneObject> go, bool pressed);
  void stopForce();
  void onPressBtnIcon(Handle<SceneObject> go, bool pressed);
  void initAttackLongPress();
  void initFuncBtnLst();
  void PressHeavyAttack();
  void SwitchWeapon(int32 job, int32 stance, int32 weapon, int32 from, int32 to, bool force);
  void PlayLightAttack();  // by button or key, like the next ones
  void PlayHeavyAttack();
  void PlayDodge();
  void PlayLongAttack();
  void TempPick();
  std::vector<float> longPressParams{0.75f, 0.3f, 0.5f};  // s; the second: until a held attack comes again
  int32 _lastStatus = 0;                                  // of the weapon
  std::vector<Handle<FightUIFuncBtnControl>> uiFuncLst;

  // ---- Keys and pages of the battle menu
  void BuildQuickKeyBoard();
  void SetTips();
  Routine SetAnchorsUpdate();
  void onBackExitPantl();
  void onHelpPanel();
  void onFightKeyBoard();
  void onBtnDefault();
  void onBtnSave();
  void onBtnKeyExit();
  int32 currKeyboard = 0;
  bool isPauseEff = false;

  // ---- Gauges
  Routine UpdateUI();
  void UpdateHp();
  void UpdateMp();
  void UpdateRedStrand();
  void UpdateBuffs();
  void UpdateEntries();
  void UpdateSkills();
  void UpdateCombo();
  void UpdateGhostSkill();
  void PlayParry();
  void ChangeStyle();  // to the next one that he knows
  void UpdateTransformation();
  void UpdatePotion();
  void UpdateClocks();
  std::ptrdiff_t seenBuffs = 0;
  int32 shownHp = 0, shownHpMax = 0, shownMp = 0, shownMpMax = 0, hitCount = 0;
  float hpShare = 0;
  Routine adjustHpMax();
  void adjustHitsCount();
  void onHpChange(int32 hp);
  void onMpChange(int32 mp);
  void playHeartBeat(bool play);
  void onEnduranceChange();
  Routine KeepGreen();
  void RefreshEntryCd(Shared<EntryItem> item, Handle<Sprite> icon, Handle<Sprite> cdMask);
  void CountPotions();
  void SetHpMaxCanUse(bool can);
  void SetHpMaxNote(bool note);
  void SetHpMaxCdPer(int32 percent);
  void OnClickHPAdd(Handle<SceneObject> go, bool bPress);
  void OnMsg_BloodScreen(Msg msg);
  void PlayBeHitEff();
  Routine ClearBloodScreen(int32 index);
  Routine PutEffIntoPool(Handle<SceneObject> eff);
  void AddHitEffect();
  void OnMsg_ChangeIconStyle(Msg msg);
  Routine ChangeToSimple();
  Routine ChangeToExplicit();
  Routine SlideBars(float way);
  void ShowBars(bool isSimple);
  int32 _hpMaxCount = -1, _hpMaxCdPer = 0;  // of the potion; per cent of its cool-down that have passed
  bool _hpMaxCanUse = false, _hpMaxNote = false;
  double potionAsked = -10;  // when
  std::vector<Handle<BuffUiItem>> buffItems;
  Shared<EntryItem> curSkillEntry, curBreakSkillEntry, curSwitchSkillEntry;  // affixes beside three buttons
  bool isPlayHeartBeat = false, isPlayMpFlashing = false, canShowGreen = false;
  Handle<RoutineRun> clearBlood, buttonTurn, formChange, keepsGreen;
  std::vector<Handle<SceneObject>> effectGoPool;
  std::vector<Handle<Sprite>> old_spHpStrands;
  bool changeToSmail = false;

  // ---- Transformation and final skill
  void OnPressSwitch(Handle<SceneObject> go, bool press);
  void SwitchBetweenBSNormal();
  void switch2BS();
  void switch2Normal();
  void force2Normal(bool active);
  void force2Normal(int32 tStatusId);
  void doFinalSkill();
  void CheckFinalSkill();
  void onEnergyEnough4BS();
  void onEnergyZero();
  void onEnergyChange4Final(bool enable);
  void onEnergyZero4Final();
  void SetCoolDown(float seconds);
  void TakeStance(int32 from, int32 to);
  void ReturnTo(int32 from, int32 to);
  void SetReadyEffect(bool isReady);
  void TurnButton(Routine turn);
  Routine ChangeWhenFree();
  Routine FinalSkillAfter(std::string movement);
  Routine ChangeToBS();
  Routine ChangeToNormal();
  void InitExtraToughness(int32 statusId);
  void OnMsg_SwitchNormal(Msg msg);
  void OnMsg_StartBS_UI();
  void OnMsg_EndBS_UI();
  float _normal2BSCDTimer = 0;  // s until the next change

  // ---- Skill buttons
  void InitSkillLockState();
  void CheckChangeJobBtnActivity();
  void LoadIcon(int32 id, Handle<Sprite> sprite, bool isFinalSkill);
  void LoadRoleSkillSickleIcon();
  void updateShowKillBtn(bool show);
  void ShowSkillsOnFoot(bool show);
  void OnClickGhostSkill(Handle<SceneObject> go, bool bPress);
  void OnClickChangeJob(Handle<SceneObject> go);
  void OnMsg_RidingUp();
  void OnMsg_RidingDown();
  bool skowKillBtn = false;
  bool isInGuide = false;  // the first level of the tutorial

  // ---- Chains of skills
  void CheckSkillLinkEntry();
  void loadSkillLinkCD();
  void OnClickSkillLink();
  void SetSkilllinkInfo();
  bool IsLinkInCD() const;
  int32 nextSkillPos = 1;
  bool loadingCDPrefab = false;
  Handle<Label> skillLinkCDTxt;
  Handle<Sprite> skillLinkCD;
  Handle<SceneObject> skillLinkCDPointer;

  // ---- Interactions
  void OnMsg_EnterQTEArea(Msg msg);
  void OnMsg_InQTEHideUI();
  void OnMsg_EndQTE();
  void OnMsg_ShowNormalBattleUI();
  void ExitWafen();
  void EnterPortal(const std::string& kind, const std::string& name);
  bool TakePortal(const std::string& name);
  void ShowFinger(bool show);
  void AddFinger(Handle<SceneObject> button, Handle<SceneObject> FightUICommonPanel::*finger);
  Handle<SceneObject> effectSuoding;   // on the portal
  Handle<SceneObject> hook, hook_qte;  // fingers that point at buttons

  // ---- Camera
  void OnPressCamera(Handle<SceneObject> btn, bool isPressed);
  void PressCamera();
  void ChangeTarget();
  void ChangeLockCamera(Msg msg);
  void ChangeFreeCamera(Msg msg);
  void ChangeLockTarget();
  void CheckState();
  void UseLockCameraOf(Handle<EntityBase> target);
  void updateLockTargetInCamera();
  std::string freeCameraName = "New XoqFixedFollowCamera", lockCameraName = "New XoqVirtualLockCamera";
  CameraSetTodo _cameraSetTodo = CameraSetTodo::FreeToLock;
  std::vector<std::string> actionParams{"", "1", "", "0"};
  std::string returnCameraName, returnlockPoint, returntime = "0";

  // ---- Auto fight
  void AutoFightInit();
  static Routine RestartAutoFight(Handle<FightUICommonPanel> panel);

  // ---- Death and leaving
  void InitExitButton();
  void onPressOpenExitUI();
  void OnFocus(bool gained);
  static bool IsWithOthers();
  void Ask(const std::string& question, Action<> yes);
  void OnClickLeave();
  void Leave();
  void onFightAgain();
  void BeginAnew();
  void OnClickRest();
  void onFastPass();
  void DoNotPopVersionActivityAfterMultiPlayerGames();
  void OnClickReborn();
  void OnClickRebornQuit();
  Action<> quitCallback;

  // ---- Warnings, tips and clocks
  void LevelStart();
  void LevelEnd();
  void PlayerDead();
  void CheckBattleLevelState();
  void showBattleLevelTip();
  Routine moveBattleLevelTip();
  void ShowBattleLevelTips();
  void SceneIntroInit();
  void ShowWarning(Handle<Texture> picture);
  void OnMsg_ShowSceneIntro();
  Routine delayShowSceneIntro();
  float type1Time = 0;  // s that the level has been played
  bool start1 = false;  // it runs
  static Routine CountTime(Handle<FightUICommonPanel> panel, float second);
  bool bLoadSceneText = false;
  int32 warningSound = 0;

  // ---- Its own pauses
  Held<PauseAlone> menu_;
  Held<PauseBattle> dies_;
  Held<HoldJoystick> joystick_;             // while its connection is lost
  void ShowPage(Handle<SceneObject> page);  // of the menu, or none
  eFightUIState state_ = eFightUIState::eNormalStateRoot;
  Held<HideFightButtons> final_, swims_, counts_;
  bool isMenuWanted_ = false;  // once the final skill is over
  Handle<RoutineRun> opensMenu_;
  struct Place {
    Handle<SceneObject> widget, parent;
    Vector3 position, scale;
  };
  std::vector<Place> forFingers_;  // of what stands smaller now, as for who touches nothing

  // ---- Chests and treasure
  void onClickChest();
  void OnClickBtnTreasureHelp();
  void ShowForASecond(Handle<SceneObject> effect);
  void LoadEffectBoxNum(Action<> complete);
  std::vector<Action<>> ChestList;  // the last one is opened
  Handle<SceneObject> BoxNumEffectUp, BoxNumEffectDown, BoxNumEffectFull;
  bool HideTreasureObj = false;

  // ---- Invaders
  Routine OpenPlot();
  void EndPlotCallback();
  void SaveBellParm(int32 type, const std::string& res);
  Map<std::string, int32> SacrificeSaviorDic;  // by portal

  // ---- Widgets of modes
  void InitTrialRoom();
  void OnMsg_DefBossBattleStart(Msg msg);
  void CheckAutoHelp();
  void OnClickHelp(Handle<SceneObject> go);
  void OnMsg_ClickHelp();
  void EndCallForHelp();
  void InitInstanceRank();
  void OnMsg_HandbookCollectMaterial();
  void UpdateHandbookMaterialCollectCount(int32 collectCnt, int32 maxCnt);
  Routine DelayHideHandbookCollect();
  void onClickLBDownLoad();
  void LBDownloadUpdate();
  void SetLBDownLoadData();
  bool sendSosInfo = true, isWaitJoin = false, isUpdateLBDownload = false;
  float curtime = 0;

  // ---- Settings in the battle menu
  void ShowGraphics();
  void OnChangeGraphics();
  void OnChangeEffectFade();
  void OnChangeEffectDistortion();
  void DragEffectFadeBar(Vector2 delta);
  void DoChangeEffectFade(bool doFade);
  void DoChangeEffectDistortion(bool doDistortion);
  void ExecuteEffectFade();
  void AdjustNormal();
  void AdjustNoramlTemp();
};
