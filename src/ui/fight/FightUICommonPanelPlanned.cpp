// What is still to come.
#include "ui/fight/FightUICommonPanel.h"

void FightUICommonPanel::onClicked(Handle<SceneObject> go) { NOT_SHOWN; }
bool FightUICommonPanel::DoAtk(bool forceStatus) { NOT_BUILT; }
void FightUICommonPanel::DoVariant() { NOT_SHOWN; }
void FightUICommonPanel::StateChange() { NOT_SHOWN; }
// The animation name arrives by value, so the method owns its copy. The two status ids are plain
// int32 side by side, and swapping them still compiles.
void FightUICommonPanel::switchStatus(int32 from, int32 to, std::string anim) { NOT_SHOWN; }
// The method is const, so it cannot assign the panel's own fields. In this group NOT_BUILT stands
// in the methods with a result, and NOT_SHOWN in the void ones and the coroutines. Keep to that
// when a return type changes.
Ptr<Data::SkillHun> FightUICommonPanel::GetSkillSwitch(int32 linkId, int32 posId, int32 skillid) const { NOT_BUILT; }
void FightUICommonPanel::DoZanshin(bool triggerAnim) { NOT_SHOWN; }
void FightUICommonPanel::PushAction() { NOT_SHOWN; }
void FightUICommonPanel::PopActionBtn() { NOT_SHOWN; }
void FightUICommonPanel::SetComponentForPCVersion() { NOT_SHOWN; }
std::string FightUICommonPanel::KeyToCaption(int32 key) { NOT_BUILT; }
void FightUICommonPanel::onToPause(Handle<SceneObject> go) { NOT_SHOWN; }
void FightUICommonPanel::pauseScreenEff(bool bPause) { NOT_SHOWN; }
void FightUICommonPanel::OnMpNotEnough() { NOT_SHOWN; }
void FightUICommonPanel::ShowGreen() { NOT_SHOWN; }
// CountPotions feeds this with the number of potions in the bag, so the argument is the new total
// and not a difference.
void FightUICommonPanel::SetHpMaxCount(int32 count) { NOT_SHOWN; }
void FightUICommonPanel::checkShowHpMaxBtn(bool bShow) { NOT_SHOWN; }
void FightUICommonPanel::ChangeHpBarState() { NOT_SHOWN; }
void FightUICommonPanel::AddNewNetworkRoleEndurance(Handle<EntityPlayerMain> player) { NOT_SHOWN; }
void FightUICommonPanel::ChangeViewListValue(Handle<ElementResistView> element, bool isadd) { NOT_SHOWN; }
// UpdateClocks calls this once a frame with Time::deltaTime, so the argument is the time that has
// passed, not the time that is left. No call comes while the monsters are paused.
// UpdateTransformation later divides _normal2BSCDTimer by normal2BSCD to get the part of the
// button to cover.
void FightUICommonPanel::SetNormal2BSCDTimer(float time) { NOT_SHOWN; }
void FightUICommonPanel::ShowAfterFinalSkill() { NOT_SHOWN; }
void FightUICommonPanel::LoadRole3killIcon(int32 nextWeaponId) { NOT_SHOWN; }
void FightUICommonPanel::LoadFemaleSkillIcon() { NOT_SHOWN; }
void FightUICommonPanel::ChangeBreakIcon(int32 id) { NOT_SHOWN; }
void FightUICommonPanel::SetSkillCombo(int32 num) { NOT_SHOWN; }
void FightUICommonPanel::SetSikllComboCD(float pre) { NOT_SHOWN; }
void FightUICommonPanel::showSickleNextBtn() { NOT_SHOWN; }
void FightUICommonPanel::SickleNextOver() { NOT_SHOWN; }
void FightUICommonPanel::WalkInWater(bool is) { NOT_SHOWN; }
Handle<SceneObject> FightUICommonPanel::GetBrokenbtnPos() const { NOT_BUILT; }
Handle<SceneObject> FightUICommonPanel::GetSkillBtnPos() const { NOT_BUILT; }
void FightUICommonPanel::InitSkillLinkIcon(int32 statusId) { NOT_SHOWN; }
void FightUICommonPanel::RefreshSkilllinkInfo() { NOT_SHOWN; }
void FightUICommonPanel::TriggerLinkSkill() { NOT_SHOWN; }
bool FightUICommonPanel::ChangeNextLinkSkill() { NOT_BUILT; }
// Three int32 in a row: group, next skill, next position. The compiler does not notice when two of
// them change places, so check the order at each call.
void FightUICommonPanel::SwitchLinkSkill(int32 groupId, int32 nxtSkillId, int32 nextSkillPos) { NOT_SHOWN; }
// UpdateSkills passes 0 as cd and the cool-down as percent. Despite its name percent is a share
// like the fill of a mask, where 1 is a full cover, and not a figure up to 100. In rage it comes
// from the third rage skill, with a second weapon from the first weapon skill.
void FightUICommonPanel::HandleSkillLinkCD(int32 groupId, float cd, float percent) { NOT_SHOWN; }
void FightUICommonPanel::ResetSkillLinkCD() { NOT_SHOWN; }
void FightUICommonPanel::SetCameraSetTodo(CameraSetTodo todo) { NOT_SHOWN; }
void FightUICommonPanel::OnClickCameraSet() { NOT_SHOWN; }
void FightUICommonPanel::EnableCameraButton(bool isEnabled) { NOT_SHOWN; }
void FightUICommonPanel::SetChangeCameraPic(const std::string& show) { NOT_SHOWN; }
void FightUICommonPanel::PlayLockCameraEvent(Handle<EntityBase> entity, const std::string& param) { NOT_SHOWN; }
void FightUICommonPanel::OnClickFightAuto() { NOT_SHOWN; }
// The co_return matters although it comes last: a function becomes a coroutine only through
// co_await, co_yield or co_return in its body. Without one it would be a plain function that has
// to return a Routine object itself.
Routine FightUICommonPanel::CheckBossMove() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::OnHeroDie(Action<> callback) { NOT_SHOWN; }
void FightUICommonPanel::ShowDeathTips(Ptr<Data::DeathTips> deathTips) { NOT_SHOWN; }
void FightUICommonPanel::ShowInstanceRankMainPlayerDeadTips() { NOT_SHOWN; }
void FightUICommonPanel::OpenExitUI() { NOT_SHOWN; }
void FightUICommonPanel::BackWorld(bool byHost) { NOT_SHOWN; }
void FightUICommonPanel::HandlerSpaceInstanceEnterRes() { NOT_SHOWN; }
void FightUICommonPanel::PlayWarning(const std::string& warningId, int32 soundId) { NOT_SHOWN; }
void FightUICommonPanel::ShowInvadeTip(float delTime) { NOT_SHOWN; }
void FightUICommonPanel::SetTipInfo(const std::string& ctx, float time) { NOT_SHOWN; }
void FightUICommonPanel::ShowGreedTipInfo(bool show) { NOT_SHOWN; }
void FightUICommonPanel::UpdateGreedTipInfo(bool isInBoss) { NOT_SHOWN; }
// The coroutines here take their arguments by value. The values are copied into the coroutine's
// frame and outlive the call, while a reference could point to something gone after the first
// wait.
Routine FightUICommonPanel::StartTimeCountTask(float second) {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::AddChestInteraction(Action<> openChest, bool showFinger) { NOT_SHOWN; }
void FightUICommonPanel::RemoveChestInteraction(const Action<>& openChest) { NOT_SHOWN; }
void FightUICommonPanel::UpdateTreasureCount() { NOT_SHOWN; }
void FightUICommonPanel::SetTreasure(bool active, int32 num, int32 up) { NOT_SHOWN; }
void FightUICommonPanel::ResultEffect(int32 delNum, float time, Action<> onComplete) { NOT_SHOWN; }
Shared<Proto::CS::OtherRoleInfoRes> FightUICommonPanel::RandomFoe(int32 camp, const std::string& objName) { NOT_BUILT; }
int32 FightUICommonPanel::RandomSacrificeSavior(const std::string& objName) { NOT_BUILT; }
bool FightUICommonPanel::IsAbyssGrave(const std::string& objName) { NOT_BUILT; }
Routine FightUICommonPanel::ShowEffect() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::CallFriend() { NOT_SHOWN; }
void FightUICommonPanel::ShowBtnCollect(bool bShow, Action<Handle<SceneObject>> callBack) { NOT_SHOWN; }
void FightUICommonPanel::ShowBtnNpcFun(bool state, Action<Handle<SceneObject>> npcFunCallback) { NOT_SHOWN; }
void FightUICommonPanel::OpenInviteMemberUI() { NOT_SHOWN; }
void FightUICommonPanel::HideInviteMemberUI() { NOT_SHOWN; }
void FightUICommonPanel::UpdateDefBossTimeDown(int32 time) { NOT_SHOWN; }
void FightUICommonPanel::ShowTeamBattleEntryPanel() { NOT_SHOWN; }
void FightUICommonPanel::SetSceneFourAttributeEff(int32 effId, bool open) { NOT_SHOWN; }
void FightUICommonPanel::BindSettings() { NOT_SHOWN; }
void FightUICommonPanel::onPressed(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::onPressComplexAttack(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::onPressAttack(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::stopContinuousAttack() { NOT_SHOWN; }
void FightUICommonPanel::onPressSkillLink(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::onPressComplexSkill(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::onClickSwitchStatus(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::onPressForce(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::stopForce() { NOT_SHOWN; }
void FightUICommonPanel::onPressBtnIcon(Handle<SceneObject> go, bool pressed) { NOT_SHOWN; }
void FightUICommonPanel::initAttackLongPress() { NOT_SHOWN; }
void FightUICommonPanel::initFuncBtnLst() { NOT_SHOWN; }
void FightUICommonPanel::PressHeavyAttack() { NOT_SHOWN; }
// Five int32 stand in a row before the flag, so a call with two of them swapped still compiles.
// Keep to the order job, stance, weapon, from, to.
void FightUICommonPanel::SwitchWeapon(int32 job, int32 stance, int32 weapon, int32 from, int32 to, bool force) {
  NOT_SHOWN;
}
void FightUICommonPanel::PressIfShown(Handle<Sprite> button) { NOT_SHOWN; }
void FightUICommonPanel::PlayLightAttack() { NOT_SHOWN; }
void FightUICommonPanel::PlayHeavyAttack() { NOT_SHOWN; }
void FightUICommonPanel::PlayDodge() { NOT_SHOWN; }
void FightUICommonPanel::PlayLongAttack() { NOT_SHOWN; }
void FightUICommonPanel::TempPick() { NOT_SHOWN; }
void FightUICommonPanel::BuildQuickKeyBoard() { NOT_SHOWN; }
void FightUICommonPanel::SetTips() { NOT_SHOWN; }
Routine FightUICommonPanel::SetAnchorsUpdate() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::onBackExitPantl() { NOT_SHOWN; }
void FightUICommonPanel::onHelpPanel() { NOT_SHOWN; }
void FightUICommonPanel::onFightKeyBoard() { NOT_SHOWN; }
void FightUICommonPanel::onBtnDefault() { NOT_SHOWN; }
void FightUICommonPanel::onBtnSave() { NOT_SHOWN; }
void FightUICommonPanel::onBtnKeyExit() { NOT_SHOWN; }
void FightUICommonPanel::ResumeBattle() { NOT_SHOWN; }
Routine FightUICommonPanel::UpdateUI() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::UpdateHp() { NOT_SHOWN; }
void FightUICommonPanel::UpdateMp() { NOT_SHOWN; }
void FightUICommonPanel::UpdateRedStrand() { NOT_SHOWN; }
void FightUICommonPanel::UpdateBuffs() { NOT_SHOWN; }
void FightUICommonPanel::UpdateEntries() { NOT_SHOWN; }
// It is one of the steps in the table of UpdateUI, which holds pointers to void methods without
// parameters. A parameter or a result added here would no longer fit the table.
void FightUICommonPanel::UpdateSkills() { NOT_SHOWN; }
void FightUICommonPanel::UpdateCombo() { NOT_SHOWN; }
void FightUICommonPanel::UpdateGhostSkill() { NOT_SHOWN; }
void FightUICommonPanel::UpdateTransformation() { NOT_SHOWN; }
void FightUICommonPanel::UpdatePotion() { NOT_SHOWN; }
void FightUICommonPanel::UpdateClocks() { NOT_SHOWN; }
Routine FightUICommonPanel::adjustHpMax() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::adjustHitsCount() { NOT_SHOWN; }
void FightUICommonPanel::onHpChange(int32 hp) { NOT_SHOWN; }
void FightUICommonPanel::onMpChange(int32 mp) { NOT_SHOWN; }
void FightUICommonPanel::playHeartBeat(bool play) { NOT_SHOWN; }
void FightUICommonPanel::onEnduranceChange() { NOT_SHOWN; }
// UpdateEntries calls this three times a frame, with a different affix, icon and mask each time.
// The item and the mask may be null; the icon is used without a test.
void FightUICommonPanel::RefreshEntryCd(Shared<EntryItem> item, Handle<Sprite> icon, Handle<Sprite> cdMask) {
  NOT_SHOWN;
}
void FightUICommonPanel::SetHpMaxCanUse(bool can) { NOT_SHOWN; }
void FightUICommonPanel::SetHpMaxNote(bool note) { NOT_SHOWN; }
// A whole number from 0 to 100, unlike the shares from 0 to 1 that the skill masks use. 100 means
// ready and 0 just used, so it rises while the potion cools down.
void FightUICommonPanel::SetHpMaxCdPer(int32 percent) { NOT_SHOWN; }
void FightUICommonPanel::OnClickHPAdd(Handle<SceneObject> go, bool bPress) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_BloodScreen(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::PlayBeHitEff() { NOT_SHOWN; }
// The index counts from 1, as the message handler does, and 1 is taken off before the mark is
// looked up.
Routine FightUICommonPanel::ClearBloodScreen(int32 index) {
  NOT_SHOWN;
  co_return;
}
// The handle comes by value because it is needed again after the wait, when the caller's variable
// may be gone.
Routine FightUICommonPanel::PutEffIntoPool(Handle<SceneObject> eff) {
  NOT_SHOWN;
  co_return;
}
Handle<SceneObject> FightUICommonPanel::effectGo() { NOT_BUILT; }
void FightUICommonPanel::OnMsg_ChangeIconStyle(Msg msg) { NOT_SHOWN; }
Routine FightUICommonPanel::ChangeToSimple() {
  NOT_SHOWN;
  co_return;
}
Routine FightUICommonPanel::ChangeToExplicit() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::OnPressSwitch(Handle<SceneObject> go, bool press) { NOT_SHOWN; }
void FightUICommonPanel::SwitchBetweenBSNormal() { NOT_SHOWN; }
void FightUICommonPanel::switch2BS() { NOT_SHOWN; }
void FightUICommonPanel::switch2Normal() { NOT_SHOWN; }
// The argument's type alone chooses between this and the next overload: true or false comes here,
// while a literal 0 or 1 is an int and goes to the one with a status id. A float fits both equally
// and does not compile.
void FightUICommonPanel::force2Normal(bool active) { NOT_SHOWN; }
void FightUICommonPanel::force2Normal(int32 tStatusId) { NOT_SHOWN; }
void FightUICommonPanel::doFinalSkill() { NOT_SHOWN; }
void FightUICommonPanel::onEnergyEnough4BS() { NOT_SHOWN; }
void FightUICommonPanel::onEnergyZero(int32 returnStatusId) { NOT_SHOWN; }
void FightUICommonPanel::onEnergyChange4Final(bool enable) { NOT_SHOWN; }
void FightUICommonPanel::onEnergyZero4Final(int32 returnStatusId) { NOT_SHOWN; }
// UpdateTransformation hands this routine to TurnButton when the hero is in the BS or the final
// status and SwitchNormalRoot is not active yet. It starts none while buttonTurn is set.
Routine FightUICommonPanel::ChangeToBS() {
  NOT_SHOWN;
  co_return;
}
// The counterpart of ChangeToBS, chosen when SwitchNormalRoot is still active although neither
// status holds any longer.
Routine FightUICommonPanel::ChangeToNormal() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::InitExtraToughness(int32 statusId) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_SwitchNormal(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_StartBS_UI(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_EndBS_UI(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::InitSkillLockState() { NOT_SHOWN; }
void FightUICommonPanel::CheckChangeJobBtnActivity() { NOT_SHOWN; }
void FightUICommonPanel::LoadIcon(int32 id, Handle<Sprite> sprite, bool isFinalSkill) { NOT_SHOWN; }
void FightUICommonPanel::LoadRoleSkillSickleIcon() { NOT_SHOWN; }
// UpdateSkills calls this at the end of each full pass, so the same value comes in frame after
// frame and not only when it changes.
void FightUICommonPanel::updateShowKillBtn(bool show) { NOT_SHOWN; }
void FightUICommonPanel::OnClickGhostSkill(Handle<SceneObject> go, bool bPress) { NOT_SHOWN; }
void FightUICommonPanel::OnClickChangeJob(Handle<SceneObject> go) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_RidingUp(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_RidingDown(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::CheckSkillLinkEntry() { NOT_SHOWN; }
void FightUICommonPanel::loadSkillLinkCD() { NOT_SHOWN; }
void FightUICommonPanel::OnClickSkillLink() { NOT_SHOWN; }
void FightUICommonPanel::SetSkilllinkInfo() { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_EnterQTEArea(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_InQTEHideUI(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_EndQTE(Msg msg) { NOT_SHOWN; }
// The other OnMsg_ methods here take a Msg and this one takes nothing. Its pointer therefore has
// another type and cannot stand where a handler with a Msg is expected.
void FightUICommonPanel::OnMsg_ShowNormalBattleUI() { NOT_SHOWN; }
void FightUICommonPanel::ExitWafen() { NOT_SHOWN; }
void FightUICommonPanel::OnPressCamera(Handle<SceneObject> btn, bool isPressed) { NOT_SHOWN; }
void FightUICommonPanel::PressCamera() { NOT_SHOWN; }
void FightUICommonPanel::ChangeTarget() { NOT_SHOWN; }
void FightUICommonPanel::ChangeLockCamera(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::ChangeFreeCamera(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::ChangeLockTarget(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::CheckState() { NOT_SHOWN; }
void FightUICommonPanel::UseLockCameraOf(Handle<EntityBase> target) { NOT_SHOWN; }
// The last step in the table of UpdateUI, so it runs once a frame, after the gauges. The loop
// tests Hero() before each round, not before each step.
void FightUICommonPanel::updateLockTargetInCamera() { NOT_SHOWN; }
void FightUICommonPanel::initExitBtn() { NOT_SHOWN; }
void FightUICommonPanel::onPressOpenExitUI() { NOT_SHOWN; }
void FightUICommonPanel::onClickOpenExitUI() { NOT_SHOWN; }
void FightUICommonPanel::onClickGiveUp() { NOT_SHOWN; }
void FightUICommonPanel::GiveUp(bool isEarly) { NOT_SHOWN; }
void FightUICommonPanel::onToExitBattle(Handle<SceneObject> go) { NOT_SHOWN; }
void FightUICommonPanel::onFightAgain() { NOT_SHOWN; }
void FightUICommonPanel::fightAgainGeneral() { NOT_SHOWN; }
void FightUICommonPanel::fightAgainCOGQuick() { NOT_SHOWN; }
void FightUICommonPanel::OnBackWorld(Handle<SceneObject> go) { NOT_SHOWN; }
void FightUICommonPanel::OnBtnBackGuildCamp(Handle<SceneObject> go) { NOT_SHOWN; }
void FightUICommonPanel::onFastPass() { NOT_SHOWN; }
void FightUICommonPanel::DoNotPopVersionActivityAfterMultiPlayerGames() { NOT_SHOWN; }
void FightUICommonPanel::OnClickReborn() { NOT_SHOWN; }
void FightUICommonPanel::OnClickRebornQuit() { NOT_SHOWN; }
void FightUICommonPanel::LevelStart() { NOT_SHOWN; }
void FightUICommonPanel::LevelEnd() { NOT_SHOWN; }
void FightUICommonPanel::PlayerDead() { NOT_SHOWN; }
void FightUICommonPanel::CheckBattleLevelState() { NOT_SHOWN; }
void FightUICommonPanel::showBattleLevelTip() { NOT_SHOWN; }
void FightUICommonPanel::moveBattleLevelTip() { NOT_SHOWN; }
void FightUICommonPanel::ShowBattleLevelTips() { NOT_SHOWN; }
void FightUICommonPanel::SceneIntroInit() { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_ShowSceneIntro(Msg msg) { NOT_SHOWN; }
Routine FightUICommonPanel::delayShowSceneIntro() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::onClickChest() { NOT_SHOWN; }
void FightUICommonPanel::OnClickBtnTreasureHelp() { NOT_SHOWN; }
void FightUICommonPanel::LoadEffectBoxNum(Action<> complete) { NOT_SHOWN; }
Routine FightUICommonPanel::OpenPlot() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::EndPlotCallback() { NOT_SHOWN; }
void FightUICommonPanel::SaveBellParm(int32 type, const std::string& res) { NOT_SHOWN; }
void FightUICommonPanel::InitTrialRoom() { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_DefBossBattleStart(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::CheckAutoHelp() { NOT_SHOWN; }
void FightUICommonPanel::OnClickHelp(Handle<SceneObject> go) { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_ClickHelp(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::InitInstanceRank() { NOT_SHOWN; }
void FightUICommonPanel::OnMsg_HandbookCollectMaterial(Msg msg) { NOT_SHOWN; }
void FightUICommonPanel::UpdateHandbookMaterialCollectCount(int32 collectCnt, int32 maxCnt) { NOT_SHOWN; }
Routine FightUICommonPanel::DelayHideHandbookCollect() {
  NOT_SHOWN;
  co_return;
}
void FightUICommonPanel::onClickLBDownLoad() { NOT_SHOWN; }
void FightUICommonPanel::LBDownloadUpdate() { NOT_SHOWN; }
void FightUICommonPanel::SetLBDownLoadData() { NOT_SHOWN; }
void FightUICommonPanel::OnChangeGraphics() { NOT_SHOWN; }
void FightUICommonPanel::OnChangeEffectFade() { NOT_SHOWN; }
void FightUICommonPanel::OnChangeEffectDistortion() { NOT_SHOWN; }
void FightUICommonPanel::DragEffectFadeBar(Vector2 delta) { NOT_SHOWN; }
void FightUICommonPanel::DoChangeEffectFade(bool doFade) { NOT_SHOWN; }
void FightUICommonPanel::DoChangeEffectDistortion(bool doDistortion) { NOT_SHOWN; }
void FightUICommonPanel::ExecuteEffectFade() { NOT_SHOWN; }
void FightUICommonPanel::AdjustNormal() { NOT_SHOWN; }
void FightUICommonPanel::AdjustNoramlTemp() { NOT_SHOWN; }
