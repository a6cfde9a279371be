// Which buttons there are, and their icons.
#include "app/GameAppStateManager.h"
#include "battle/skill/EnergyView.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "com/com_ghost_god.pb.h"
#include "core/Logger.h"
#include "data/KnownIds.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_tree.pb.h"
#include "engine/scene/Time.h"
#include "features/forge/RoleJobManager.h"
#include "features/guide/GuideFightingManager.h"
#include "features/guide/GuideFightingPanel.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/input/InputManager.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace fight;

namespace {

// Numbers under which parts of the panel are unlocked.
enum SkillPart { LightAttack, Dodge, BreakSkill, HeavyAttack, Transformation, FinalSkill };

// Decides which buttons the combat panel shows and which icons they bear, and answers presses for
// the spirit and for a change of style. Icons go through LoadIcon, which looks up a skill's id;
// the ids are mostly computed from the job, the weapon or the outfit. LoadRole3killIcon is the
// broad refresh, and asks for the general icons before the special ones. Presses that come amid a
// move go to coroutines, which wait about two seconds at most and test the hero's state again
// before they act.
int32 PresentJob() {
  auto store = Store();
  return DataManager::Instance()->GetJobChangeByIDJOB(store->RoleJob(), store->JobSkillType())->other_job_id();
}

}  // namespace

void FightUICommonPanel::InitSkillLockState() {
  auto &attacks = control->FemaleAttackBtn, &skills = control->FemaleskillBtn;
  // The final skill is missing from this list because LoadRole3killIcon looks after its lock.
  const std::pair<Handle<SceneObject>, SkillPart> parts[] = {{attacks[0]->object, LightAttack},
                                                             {skills[3]->object, Dodge},
                                                             {skills[0]->object, BreakSkill},
                                                             {attacks[1]->object, HeavyAttack},
                                                             {control->SwitchBtn, Transformation}};
  for (auto& [button, part] : parts) button->SetActive(DataManager::Instance()->IsSkillOpen(part));
}

// ---- Icons: "atlas,sprite"

void FightUICommonPanel::LoadIcon(int32 id, Handle<Sprite> sprite, bool isFinalSkill) {
  // A negative id, or a skill without an icon, leaves the sprite as it was, so callers can set a
  // fallback first.
  if (id < 0) return;
  std::string icon = DataManager::Instance()->GetSkillIconByID(id);
  if (icon.empty()) return;
  if (isFinalSkill) {
    // For the final skill the id only has to have some icon; the picture itself comes from the
    // skill tree's leaf for the present job.
    auto leaf = DataManager::Instance()->GetSkillLeafById(10000, Store()->RoleJobId(), -1);
    if (!leaf || leaf->icon().empty()) return;
    icon = leaf->icon();
  }
  // "A,b" means sprite b in A.prefab. Text without a comma is logged here, since parts[1] below
  // would not exist.
  const auto parts = Split(icon, ',');
  if (parts.size() < 2)
    return Logger::Error(LoggerChannel::UI_CHANNEL, "There is no such skill: " + std::to_string(id));
  ResourceManager::Instance()->LoadIcon(
      "Prefab/Atlas/$Icon/" + parts[0] + ".prefab", parts[1], sprite, [id](Handle<Atlas> atlas) {
        if (atlas) return;
        Logger::Error(LoggerChannel::UI_CHANNEL, "A skill has no icon: " + std::to_string(id));
      });
}

void FightUICommonPanel::LoadRole3killIcon(int32 nextWeaponId) {
  ShowStyleButtons();
  // Job 1001 gives first = 3000. The light attack is then 3001, or 3100 with the weapon, and the
  // break skill 3030, or 3130 with it.
  const int32 job = PresentJob(), first = (job - 998) * 1000;
  const bool hasWeapon = nextWeaponId == 1;
  auto& c = *control;
  // This name stays if LoadIcon finds no icon for the id on the next line.
  c.FemaleAttackBtn[0]->spriteName = "Icon_" + std::to_string(nextWeaponId);
  LoadIcon(first + 1 + (hasWeapon ? 99 : 0), c.FemaleAttackBtn[0], false);
  LoadIcon(first + 30 + (hasWeapon ? 100 : 0), c.FemaleskillBtn[0], false);
  // Several of these cases can hold at once. They all ask for the same button, from the general
  // case to the special one, so keep their order. With WeaponId 2 the last asks for 2230.
  if (Store()->IsHammerOnBody()) LoadIcon(4101, c.FemaleskillBtn[0], false);
  if (Hero()->BSController) LoadIcon(3040, c.FemaleskillBtn[0], false);
  if (Hero()->BSFController) LoadIcon(2030 + 100 * Role().WeaponId, c.FemaleskillBtn[0], false);
  // The sickle comes before the second weapon: its loader sets both attacks and all three skills,
  // and so replaces what was asked for above.
  const bool hasSickle = Store()->IsSickleOnBody();
  if (hasSickle)
    LoadRoleSkillSickleIcon();
  else if (HasSecondWeapon())
    LoadIcon(2032 + 100 * Role().WeaponId, c.FemaleskillBtn[1], false);
  else
    c.FemaleskillBtn[1]->spriteName = "parry";
  // Without a second weapon the heavy attack takes its icon from the chain of skills, in
  // InitSkillLinkIcon, which in turn leaves the button alone when there is one.
  if (HasSecondWeapon()) LoadIcon(2031 + 100 * Role().WeaponId, c.FemaleAttackBtn[1], false);
  ::Show(c.FemaleskillBtn[2], hasSickle);                      // its third skill has a button of its own
  ::Show(c.killBtns[1], hasSickle && Role().IsInSickleCombo);  // he may have changed his style since
  // Job 1001 gives 100101 for both lines. The dodge shows that skill's own icon, while the flag
  // makes the final button take the leaf's.
  LoadIcon(job * 100 + 1, c.FemaleskillBtn[3], false);
  LoadIcon(job * 100 + 1, c.DoFinalBtnSprite, true);
  const auto bar = RoleJobManager::GetNormalSprite(job);
  c.NormalSprite->spriteName = bar[0];
  c.NormalSlider->spriteName = bar[1];
  c.NormalSpriteL->spriteName = c.BsSprite->spriteName = bar[2];
  // An open final skill doesn't show its button here, it only refreshes the entry; a locked one
  // hides it.
  const bool hasFinalSkill = DataManager::Instance()->IsSkillOpen(FinalSkill);
  ::Show(RoleEnergyView->bs, hasFinalSkill);
  if (hasFinalSkill)
    CheckSkillLinkEntry();
  else
    ::Show(c.DoFinalBtn, false);
}

void FightUICommonPanel::LoadFemaleSkillIcon() {
  // Job 1002 with WeaponId 1 gives first = 2100: attacks 2101 and 2111, skills 2131 to 2133.
  const int32 first = (Store()->RoleJob() - 1000) * 1000 + Role().WeaponId * 100;
  LoadIcon(first + 1, control->FemaleAttackBtn[0], false);
  LoadIcon(first + 11, control->FemaleAttackBtn[1], false);
  for (int32 i = 0; i < 3; i++) LoadIcon(first + 31 + i, control->FemaleskillBtn[i], false);
}

void FightUICommonPanel::LoadRoleSkillSickleIcon() {
  LoadIcon(3001, control->FemaleAttackBtn[0], false);
  LoadIcon(3011, control->FemaleAttackBtn[1], false);
  // The three skills depend on the outfit, unlike the two attacks with their fixed ids. The third
  // is drawn on two sprites, which must show the same icon.
  auto skills = Hero()->m_ActorCtrl->femaleSkillUseCtrl;
  LoadIcon(skills->OfOutfit(1), control->FemaleskillBtn[0], false);
  LoadIcon(skills->OfOutfit(2), control->FemaleskillBtn[1], false);
  for (auto& third : {control->FemaleskillBtn[2], control->Femaleskill3Btn})
    LoadIcon(skills->OfOutfit(3), third, false);
}

void FightUICommonPanel::ChangeBreakIcon(int32 id) { LoadIcon(id, control->FemaleskillBtn[0], false); }

// ---- Double hits, and the second blow of the sickle

void FightUICommonPanel::SetSkillCombo(int32 num) {
  ::Show(control->ComboSkillCDMask, num > 0);
  SetTxt(control->ComboSkillNum, num);
}
void FightUICommonPanel::SetSikllComboCD(float pre) {
  // The mask shrinks as the share grows: 0.25 leaves three quarters of it filled.
  if (control->ComboSkillCDMask) control->ComboSkillCDMask->fillAmount = 1 - pre;
}

void FightUICommonPanel::updateShowKillBtn(bool show) {
  // The new value is stored in any case, but the guide hears of it only when it differs from the
  // old one.
  if (std::exchange(skowKillBtn, show) == show) return;
  auto guide = GameUIRoots::Get<GuideFightingPanel>();
  if (guide && !guide->B_ShowBtn && GuideFightingManager::Instance()->NowStage == GuideFightEnum::Stage_SkillGrab)
    guide->UpdateShowKillBtn(show);
}

// The button for the second blow stays for five seconds of real time, then SickleNextOver takes it
// away.
void FightUICommonPanel::showSickleNextBtn() {
  ShowOnly(control->killBtns, 1);
  After(5, "SickleNext", On<&FightUICommonPanel::SickleNextOver>(this));
}
void FightUICommonPanel::SickleNextOver() {
  Role().IsInSickleCombo = false;
  // When this is called before the five seconds are up, the timer must go, or it would run all of
  // this a second time and start skill 3033 again.
  TimerBehaviour::Instance()->RemoveTimer("SickleNext");
  ShowOnly(control->killBtns, 0);
  Hero()->m_ActorCtrl->femaleSkillUseCtrl->StartSkill(3033);
}

// Pressed amid the final skill, it follows on it. Before he is free it would cool down for nothing.
static Routine CallSpiritWhenFree() {
  constexpr float kPatience = 2;  // s
  // A hero who is free at once skips the loop. Otherwise each frame may have taken the hero away
  // or locked the joystick, so both are tested before IsTaken looks at him again. When patience
  // runs out the press is dropped, not carried out late.
  for (const float end = Time::time + kPatience; IsTaken();) {
    AWAIT(NextFrame());
    if (!Hero() || !InputManager::JoyStickEnable || Time::time >= end) co_return;
  }
  // He may have died during the wait, and IsTaken doesn't cover that.
  if (!Role().IsDie) Hero()->m_ActorCtrl->skillUseCtrl->PlayGhostGodSkill(Proto::Com::GGQ_PosOne);
}

void FightUICommonPanel::OnClickGhostSkill(Handle<SceneObject> go, bool bPress) {
  if (!bPress) return;
  // A press while the spirit's skill is already under way passes in spite of the cool-down;
  // otherwise the cool-down answers with a tip.
  const bool isUnderWay = Hero()->CurrentMotionState == MotionState::GHOST_GOD_SKILL;
  if (Hero()->m_ActorCtrl->skillUseCtrl->GetCurGOGSkillCDper() > 0 && !isUnderWay) return Tip("PushTipSkillInCD");
  StartRoutine(CallSpiritWhenFree());
}

void FightUICommonPanel::ShowGhostSkillIcon(bool visible) { ::Show(control->btnGhost, visible); }

// ---- Change of style

void FightUICommonPanel::CheckChangeJobBtnActivity() {
  auto& c = *control;
  if (IsEntered(kPrologue)) {  // the first level teaches to move before anything else
    // ShowStyleButtons reads this flag too, so a later refresh of the icons doesn't bring the
    // style buttons back.
    isInGuide = true;
    for (auto& button : c.btnChangeJobs) button->SetActive(false);
    for (auto& part : {c.btnSkillLink, c.goExitPanelRoot, c.btnFightAuto, c.FemaleskillBtn[3]->object,
                       c.FemaleskillBtn[0]->object, c.SwitchBtn, c.hpSlider, c.Female, c.ChangeCamera, c.treasureObj})
      part->SetActive(false);
    SwitchState(eFightUIState::eNone);
  } else if (IsEntered(1003)) {
    c.goExitPanelRoot->SetActive(false);
  }
  if (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) && Store()->COGMode == COG_MODE::QUICK)
    c.btnSkillLink->SetActive(false);
}

// One for each other style that he knows. Nobody would tell others in the fight of a change.
void FightUICommonPanel::ShowStyleButtons() {
  auto data = DataManager::Instance();
  auto store = Store();
  const int32 job = store->RoleJobId();
  bool isAnyKnown = false;
  // A button's place in the array is the number of its style, and OnClickChangeJob counts on that.
  // The table needs a row for every place, since the row is used without a test; a style that
  // doesn't exist has an empty name.
  for (int32 style = 0; style < std::ssize(control->btnChangeJobs); style++) {
    auto button = control->btnChangeJobs[static_cast<size_t>(style)];
    const std::string& name = data->GetJobChangeByIDJOB(job, style)->job_name();
    // IsOpenJob wants somewhere to put its reason for a refusal; nobody reads it here.
    std::string tips;
    const bool isKnown = !isInGuide && !HasCompany() && !store->isLimitState && !store->isInTrialRoom() &&
                         style != store->JobSkillType() && !name.empty() && store->IsUnlockJob(job, style) &&
                         data->IsOpenJob(job, style, tips);
    button->SetActive(isKnown);
    if (isKnown) button->GetBelow<Label>(true)->SetText("→ " + GetUIText(name));
    // The hint for the key belongs to all the buttons together, so one known style is enough to
    // show it.
    isAnyKnown = isAnyKnown || isKnown;
  }
  ::Show(control->btnChangeJobs[0]->Parent()->Find("key"), isAnyKnown);
}

// One key serves all the styles, so it takes the first button that is there, in the order of the
// array.
void FightUICommonPanel::ChangeStyle() {
  for (auto& button : control->btnChangeJobs)
    if (IsThere(*this, button)) return OnClickChangeJob(button);
}

// The new figure begins standing: not amid a blow or a roll.
static Routine ChangeStyleAtRest(int32 style) {
  constexpr float kPatience = 2;  // s: of who never rests
  auto isBusy = [] {
    const std::string& state = Hero()->CurrentMotionState;
    return state != MotionState::IDLE && state != MotionState::WALKING;
  };
  // Unlike the wait for the spirit, running out of time doesn't drop the request here: the change
  // still happens if the test below allows it.
  for (const float end = Time::time + kPatience; isBusy() && Time::time < end;) {
    AWAIT(NextFrame());
    if (!Hero() || !InputManager::JoyStickEnable) co_return;  // he has left, is held, or a film begins
  }
  // OnClickChangeJob tested these too, but up to two seconds ago; a mount, a death or a companion
  // may have come since.
  if (!IsTaken() && !Role().IsDie && !Hero()->BInSkillLink && !HasCompany()) Store()->ChangeJobByTest(style);
}

void FightUICommonPanel::OnClickChangeJob(Handle<SceneObject> go) {
  // With company no style counts as known, so this refresh hides the buttons instead of changing
  // anything.
  if (HasCompany()) return ShowStyleButtons();  // somebody has come to help meanwhile
  if (!DataManager::Instance()->GetSkillPosState(2, 1)) return Tip("PushTipUnlockJobLevel5");
  if (Hero()->BInSkillLink) return Tip("PushTipSkillReleasing");
  if (IsLinkInCD()) return Tip("PushTipSkillInCD");
  // The new style begins standing: that would free a frozen hero, throw him off his mount or raise him from the dead.
  if (IsTaken() || Role().IsDie || Hero()->CurrentMotionState == MotionState::GRAB) return;
  Click();
  auto& buttons = control->btnChangeJobs;
  // The place found is the style asked for. An object that isn't one of these buttons starts
  // nothing.
  auto found = std::ranges::find(buttons, go);
  if (found != buttons.end()) StartRoutine(ChangeStyleAtRest(static_cast<int32>(found - buttons.begin())));
}

// ---- On a mount and in water

void FightUICommonPanel::ShowSkillsOnFoot(bool show) {
  // Parts are hidden in two ways: by their active state, or by a scale of zero where other code
  // sets that state. The scale leaves it alone, so on foot again they appear just as that code
  // last left them. The light attack and the dodge aren't touched.
  auto& c = *control;
  c.FemaleAttackBtn[1]->object->SetActive(show);
  c.goAttackLink_Female->SetActive(show);
  for (auto& part : {c.FemaleskillBtn[0]->object, c.spFemaleSkillBg[0]->object, c.FemaleskillBtnMask[0]->object,
                     c.FemaleskillCD[0]->object})
    part->Parent()->SetActive(show);
  // Energy and spirit show and hide these themselves.
  for (auto& part : {c.DoFinalBtn, c.SwitchBtn, c.tGAG, c.btnGhost->object->Parent()})
    part->localScale = show ? Vector3::one : Vector3::zero;
}
void FightUICommonPanel::OnMsg_RidingUp() { ShowSkillsOnFoot(false); }
void FightUICommonPanel::OnMsg_RidingDown() {
  // The guide's stage goes back to normal before the buttons return.
  GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Normal);
  ShowSkillsOnFoot(true);
}

void FightUICommonPanel::WalkInWater(bool is) {
  initFuncBtnLst();
  // Only water in the prologue sets this; leaving the water clears it in any level.
  swims_ = is && Store()->InstEnterId() == kPrologue;
}

Handle<SceneObject> FightUICommonPanel::GetBrokenbtnPos() const { return control->FemaleskillBtn[0]->object; }
Handle<SceneObject> FightUICommonPanel::GetSkillBtnPos() const { return control->FemaleAttackBtn[1]->object; }
