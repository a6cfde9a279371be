// What the panel shows of the hero from frame to frame, and what it does about low health.
#include "app/GameAppStateManager.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Pauses.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/EnergyView.h"
#include "battle/skill/SkillUseCtrl.h"
#include "com/com_ghost_god.pb.h"
#include "cs/cs_instance.pb.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/guide/Lesson.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetPlayerManager.h"
#include "features/skills/YokeSkillMgr.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/BSSkillUseCtrl.h"
#include "player/FemaleSkillUseCtrl.h"
#include "ui/Pictures.h"
#include "ui/bars/BuffUiItem.h"
#include "ui/fight/FourAttributeScreenEffect.h"
#include "ui/fight/Parts.h"

using namespace fight;

namespace {

// The timer is started and removed by this name, so both calls must use the same one.
constexpr const char* kHeartBeatTimer = "PlayHeartBeatTimer";
constexpr float kCogShift = 156;  // the god challenge has its own widgets at the top

// Hides by scale and not by SetActive, so the object stays active and whatever asks for its active
// state is not misled.
Vector3 SizeIf(bool isShown) { return isShown ? Vector3::one : Vector3::zero; }

// Skips labels that cannot be seen. The callers repeat their text every frame, so a label catches
// up once it is shown.
void SetText(Handle<Label> label, const std::string& text) {
  if (label && label->Enabled() && label->object->ActiveInHierarchy()) label->SetText(text);
}

// A pointer that turns with what is left.
void TurnHand(Handle<SceneObject> pointer, float share) { pointer->SetLocalEulerAngles({0, 0, share * 360}); }

// So much is left of the first button's cool-down: of the long attack, or of what his form, weapon or style has there.
float LeftOfFirst(const ActorCtrl& actor) {
  // 0 means ready and 1 a full cover. The order decides where several cases hold: rage comes
  // before any form, and a form or second weapon before the hammer and the sickle. Gauges that
  // fill up are turned round, so an anger of 100 leaves 0.
  auto skills = actor.femaleSkillUseCtrl;
  if (IsInRage()) return actor.bsSkillUseCtrl->GetCurSkill1CDPer();
  if (Hero()->BSController) return 1 - RageShare();
  if (HasSecondWeapon()) return 1 - Role().FemaleAnger() / 100;
  if (Hero()->BSFController) return Role().BInBSStatus() ? 1 : 0;  // his other shape draws none
  if (Store()->IsHammerOnBody()) return actor.skillUseCtrl->GetCurrSkillForceCDPer();
  return Store()->IsSickleOnBody() ? skills->GetCurSkill1CDPer() : skills->GetCurSkillCDPer(kLongAttack);
}

// The same of the second one, which parries, and its figure.
std::pair<float, std::string> LeftOfSecond(const ActorCtrl& actor) {
  // Share and figure come from the same skill in each case, so that the mask and the number agree.
  // During the sickle combo this is the third skill, which the third button shows as well.
  auto skills = actor.femaleSkillUseCtrl;
  if (IsInRage()) return {actor.bsSkillUseCtrl->GetCurSkill2CDPer(), actor.bsSkillUseCtrl->GetCurSkill2CD()};
  const bool hasSickle = Store()->IsSickleOnBody();
  if (hasSickle && Role().IsInSickleCombo) return {skills->GetCurSkill3CDPer(), skills->GetCurSkill3CD()};
  if (hasSickle || HasSecondWeapon()) return {skills->GetCurSkill2CDPer(), skills->GetCurSkill2CD()};
  return {actor.skillUseCtrl->GetCurSkillBlockCDPer(), actor.skillUseCtrl->GetCurSkillBlockCD()};
}

}  // namespace

Routine FightUICommonPanel::UpdateUI() {
  using Panel = FightUICommonPanel;
  // The order counts. UpdateHp sets hpShare before UpdateRedStrand compares with it, and
  // UpdateSkills switches the parent of the ghost button before UpdateGhostSkill asks whether that
  // button is visible. A new step has to be a void method without parameters.
  static constexpr void (Panel::*kSteps[])() = {
      &Panel::UpdateClocks,
      &Panel::UpdateHp,
      &Panel::UpdateRedStrand,
      &Panel::UpdateBuffs,
      &Panel::UpdateEntries,
      &Panel::UpdateMp,
      &Panel::UpdateSkills,
      &Panel::UpdateCombo,
      &Panel::onEnduranceChange,
      &Panel::UpdateGhostSkill,
      &Panel::UpdatePotion,
      &Panel::UpdateTransformation,
      &Panel::updateLockTargetInCamera,
  };
  // The steps use Hero() without a test of their own, so the loop ends as soon as there is none.
  while (Hero()) {
    for (auto step : kSteps) Guard("gauges", [&] { (this->*step)(); });
    // Hands control back until the next frame. Without this wait the loop would never let go.
    AWAIT(EndOfFrame());
  }
}

void FightUICommonPanel::UpdateClocks() {
  if (AppGlobal::isJustCliect() && control->lbPing) control->lbPing->SetText(GameNetPortal::Instance()->PingText);
  // The ping above is still written in a pause; the times below stand still.
  if (AreMonstersPaused()) return;
  SetNormal2BSCDTimer(Time::deltaTime);
  if (start1) type1Time += Time::deltaTime;
}

// ---- Health

void FightUICommonPanel::UpdateHp() {
  UnitRoleInfo& role = Role();
  const int32 hp = role.Hp(), hpMax = role.HpMax();
  // Most of the work is done only on a change. OnMpNotEnough relies on this: it sets shownHp to 0
  // to have everything drawn again.
  if (hp == shownHp && hpMax == shownHpMax) return;
  shownHp = hp;
  // The share cannot fall below 0, and a maximum of 0 gives 0 instead of a division: -20 of 500
  // counts as 0, and 125 of 500 as 0.25.
  shownHpMax = hpMax;
  // The last blow may have taken more than there was.
  hpShare = hpMax > 0 ? static_cast<float>(std::max(hp, 0)) / static_cast<float>(hpMax) : 0;
  for (auto& strand : control->spHpStrands) strand->fillAmount = hpShare;
  // It lies on the large bar, also while the small one is shown.
  const auto width = static_cast<float>(control->spHpStrandsRed->Width());
  // The light sits where the filled part ends: with a share of 0.25 and a width of 400 it stands
  // at x = 100.
  control->spHpStrandsLight->object->localPosition = {hpShare * width, 0, 0};
  control->hpBarShineBgSp->fillAmount = hpShare;
  // The call comes after hp was read, so onHpChange below still gets the low value. If the health
  // has changed by then, the next frame notices it.
  if (hpShare < 0.3f && IsLifeTakenHere() && (EnableHPLock || Store()->isInTrialRoom())) role.HPMax();
  onHpChange(hp);
}

// The red part of the bar follows a loss slowly, and a gain at once.
void FightUICommonPanel::UpdateRedStrand() {
  const auto red = control->spHpStrandsRed;
  const bool isFalling = hpShare < red->fillAmount;
  control->spHpStrandsLight->object->SetActive(isFalling);
  // The red part loses a tenth of the bar per second: from 0.8 down to 0.5 takes 3 seconds. The
  // last step may go slightly below hpShare, and the next frame then sets it exactly.
  red->fillAmount = isFalling ? red->fillAmount - 0.1f * Time::deltaTime : std::min(1.0f, hpShare);
}

void FightUICommonPanel::onHpChange(int32 hp) {
  if (isPauseEff) return;
  // Without health the heart stops, and none of the low-health signs below are updated.
  if (hp < 1) return playHeartBeat(false);
  // The signs have their own limits. With 90 of 500 the share is 0.18: the bar pulses, the potion
  // is pointed out if it can be used, and the frame shows "pic_dead_02", but the heart does not
  // beat before 0.1.
  const float share = static_cast<float>(hp) / static_cast<float>(Role().HpMax());
  SoundManager::SetSceneMusicRoleHealth(share);
  for (auto& strand : control->spHpStrands) strand->color = Color::white;
  control->tweenHpBar->SetEnabled(share <= 0.2f);
  // The tween can be switched off halfway through a fade, so the bar is made fully opaque again.
  if (share > 0.2f) control->tweenHpBar->Get<::Widget>()->color.a = 1;
  SetHpMaxNote(share < 0.25f && _hpMaxCanUse);
  if (share < 0.5f && control->btnYoke->Get<YokeSkillMgr>()->IsReady()) Teach(Lesson::Heal);
  if (isPlayMpFlashing) return;  // it has the frame for itself
  playHeartBeat(share <= 0.1f);
  control->tHpFlashing->object->SetActive(share <= 0.4f);
  if (share <= 0.4f)
    CommonUtil::PictureSwitch(control->tHpFlashing, share > 0.2f   ? "pic_dead_01"
                                                    : share > 0.1f ? "pic_dead_02"
                                                                   : "pic_dead_03");
}

void FightUICommonPanel::playHeartBeat(bool play) {
  // Health changes often, and a repeated call must not start a second timer. When the timer runs
  // out by itself it clears the flag, so that a later call can start the beat again.
  if (play == isPlayHeartBeat) return;
  isPlayHeartBeat = play;
  if (!play) return TimerBehaviour::Instance()->RemoveTimer(kHeartBeatTimer);
  TimerBehaviour::Instance()->StartTimer(
      0, 3, 500, [] { SoundManager::PlaySound(1001045); }, Action<>(this, [this] { isPlayHeartBeat = false; }), false,
      kHeartBeatTimer);
}

// ---- Magic points

void FightUICommonPanel::UpdateMp() {
  UnitRoleInfo& role = Role();
  const int32 mp = role.mp, mpMax = role.mpMax;
  if (mp == shownMp && mpMax == shownMpMax) return;
  shownMp = mp;
  shownMpMax = mpMax;
  // With a maximum of 200 this applies below 60 points. As with health, onMpChange still gets the
  // value that was read before.
  if (EnableMpLock && static_cast<float>(mp) < 0.3f * static_cast<float>(mpMax)) role.MPMax();
  onMpChange(mp);
}

void FightUICommonPanel::onMpChange(int32 mp) {
  auto guide = GameUIRoots::Get<GuideFightingPanel>();
  // While the guide is open and keeps its buttons hidden, the button backgrounds are left alone.
  if (isPauseEff || (guide && !guide->B_ShowBtn)) return;
  for (auto& background : control->spFemaleSkillBg) background->spriteName = "Btn_skill";
}

void FightUICommonPanel::OnMpNotEnough() {
  if (isPauseEff) return;
  SoundManager::PlaySound(8029);
  // The sound answers every attempt, but a flash that is already running is neither restarted nor
  // made longer.
  if (isPlayMpFlashing) return;
  isPlayMpFlashing = true;
  // The health frame may have been off until now, so its parent is switched on for the flash to be
  // seen.
  control->tHpFlashing->object->Parent()->SetActive(true);
  control->tMpFlashing->object->SetActive(true);
  TimerBehaviour::After(0.5f,
                        Action<>(this,
                                 [this] {
                                   isPlayMpFlashing = false;
                                   // No real health was 0 a moment ago unless he is dead, so
                                   // UpdateHp sees a change in the next frame and calls
                                   // onHpChange. That brings back the frame and heartbeat it
                                   // skipped during the flash.
                                   shownHp = 0;  // health has its frame again
                                   control->tMpFlashing->object->SetActive(false);
                                 }),
                        false, "MpFlashingTimer");
}

// ---- Endurance

// Endurance comes back at once, and the note that it is short has to be read.
void FightUICommonPanel::onEnduranceChange() { control->unEnoughEnd->SetActive(canShowGreen); }

void FightUICommonPanel::ShowGreen() {
  if (!control) return;
  // Otherwise the older routine would clear the flag too early: asked at 0 and again at 1 second,
  // the note would vanish at 1.5 instead of 2.5.
  if (keepsGreen) control->StopRoutine(keepsGreen);  // asked again, it stays for as long again
  keepsGreen = StartRoutine(KeepGreen());
}
Routine FightUICommonPanel::KeepGreen() {
  // The routine only holds the flag; onEnduranceChange turns it into the visible note in each
  // frame.
  canShowGreen = true;
  AWAIT(Seconds(1.5f));
  canShowGreen = false;
}

// ---- Buffs and affixes

void FightUICommonPanel::UpdateBuffs() {
  RoleEnergyView->UpdateBar();
  auto& buffs = Role().EntryControl()->BuffDic;
  // The template itself serves as the first item. Further ones are copied when there are more
  // buffs than items, and they are kept for later.
  if (buffItems.empty()) buffItems.push_back(control->buffItemTemp);
  size_t i = 0;
  for (auto& [id, buff] : buffs) {
    if (i == buffItems.size())
      buffItems.push_back(control->buffItemTemp->object->Copy(control->buffGrid->object)->Get<BuffUiItem>());
    buffItems[i++]->InitBuff(buff.Get());
  }
  // After a fall from five buffs to three, the items with index 3 and 4 are the ones to hide.
  for (; i < buffItems.size(); i++) buffItems[i]->object->SetActive(false);  // their buffs have moved up
  // Counts the items that are really active, not the buffs, because the grid only has to close
  // gaps that can be seen. It is laid out again only when that number changes.
  const auto seen = std::ranges::count_if(buffItems, [](auto& item) { return item->object->ActiveSelf(); });
  if (std::exchange(seenBuffs, seen) != seen) control->buffGrid->Reposition();
}

void FightUICommonPanel::UpdateEntries() {
  // Each affix is judged by the mask of the button it belongs to. UpdateSkills and
  // UpdateTransformation fill their masks later in the same round, so those icons follow one frame
  // behind.
  RefreshEntryCd(curSkillEntry, control->entryCdIcon, skillLinkCD);
  RefreshEntryCd(curBreakSkillEntry, control->BreakentryCdIcon, control->FemaleskillBtnMask[0]);
  RefreshEntryCd(curSwitchSkillEntry, control->SwitchentryCdIcon, control->SwitchCD);
}

// Shown while its skill is ready; red while the affix would not work.
void FightUICommonPanel::RefreshEntryCd(Shared<EntryItem> item, Handle<Sprite> icon, Handle<Sprite> cdMask) {
  // A mask that is null or whose parent is switched off counts as ready.
  const bool coolsDown = cdMask && cdMask->object->Parent()->ActiveSelf() && cdMask->fillAmount > 0;
  icon->object->localScale = SizeIf(item && !coolsDown);
  // Leaves before the item is dereferenced; a hidden icon needs no colour either.
  if (!item || coolsDown) return;
  static constexpr Color kRed{1, 0.5801f, 0.5801f, 1};
  icon->color = Role().EntryControl()->checkEntryCondition(*item) ? Color::white : kRed;
}

// ---- Skills

void FightUICommonPanel::UpdateSkills() {
  auto& c = *control;
  const bool canAct = !Role().IsDie && !LuckyDrawControl::IsOpen();
  for (auto& buttons : {c.qinji, c.ChangeCamera->Parent(), c.btnYoke->Parent()}) buttons->SetActive(canAct);
  c.PickCollition->SetActive(canAct && !ChestList.empty());
  c.btnGhost->object->Parent()->SetActive(canAct && c.Female->ActiveSelf());  // his spirit strikes when he can
  // The buttons above are switched in any case; only the cool-downs need the actor.
  auto actor = Hero()->m_ActorCtrl;
  if (!actor) return;
  auto skills = actor->femaleSkillUseCtrl;
  // A finished mask is shrunk to nothing as well as emptied.
  auto show = [&](size_t slot, float left) {
    c.FemaleskillBtnMask[slot]->fillAmount = left;
    c.FemaleskillBtnMask[slot]->object->localScale = SizeIf(left > 0);
  };
  // The button is switched off while it cools down. Its "ground" child takes over the same
  // picture, so the place does not look empty.
  auto enable = [&](size_t slot, float left) {
    auto button = c.FemaleskillBtn[slot];
    button->SetEnabled(left <= 0);
    if (auto ground = button->object->Find("ground")) {  // stays meanwhile
      auto grey = ground->Get<Sprite>();
      grey->atlas = button->atlas;
      grey->spriteName = button->spriteName;
    }
  };
  // Set only in rage, so below it serves both as the source of the values and as the test for
  // rage.
  auto rage = IsInRage() ? actor->bsSkillUseCtrl : nullptr;
  // In rage the dodge counts as fully cooling down, which covers its button and disables it.
  const float left1 = LeftOfFirst(*actor), left3 = skills->GetCurSkill3CDPer(),
              dodge = rage ? 1 : actor->skillUseCtrl->GetCurDodgeCD();
  const auto [left2, figure2] = LeftOfSecond(*actor);
  if (rage) HandleSkillLinkCD(ThisGroupId, 0, rage->GetCurSkill3CDPer());
  // If both conditions held, this call would come last and its value would count.
  if (HasSecondWeapon()) HandleSkillLinkCD(ThisGroupId, 0, skills->GetCurSkill1CDPer());
  // The first button is not passed to enable, so its cool-down shows in the mask and the pointer
  // only.
  show(0, left1);
  ::Show(c.FemaleskillBtn[0]->object->Find("rage"), Hero()->BSController && !rage && left1 <= 0);
  c.Skill1_CDPoint->localScale = SizeIf(left1 > 0);
  // A quarter left turns the pointer by 90 degrees.
  TurnHand(c.Skill1_CDPoint, left1);
  show(1, left2);
  enable(1, left2);
  show(2, left3);
  enable(2, left3);
  c.Femaleskill3Btn->SetEnabled(left3 <= 0);
  c.FemaleskillBtnMask[3]->fillAmount = dodge;
  enable(3, dodge);
  // The first button tells its time with the pointer, so its figure stays off.
  c.FemaleskillCD[0]->SetEnabled(false);
  SetText(c.FemaleskillCD[1], figure2);
  SetText(c.FemaleskillCD[2], skills->GetCurSkill3CD());
  updateShowKillBtn(actor->skillUseCtrl->HasCanKillEnermy());
}

void FightUICommonPanel::UpdateGhostSkill() {
  // UpdateSkills has already switched the button's parent in this round, so a hidden button costs
  // nothing here.
  if (!control->btnGhost->object->ActiveInHierarchy()) return;
  auto actor = Hero()->m_ActorCtrl;
  if (!actor) return;
  auto skills = actor->skillUseCtrl;
  // Two values on purpose: the button's state follows the real cool-down, while the cover is full
  // throughout the rage.
  const float left = skills->GetCurGOGSkillCDper(), cover = IsInRage() ? 1 : left;
  control->btnGhost->SetEnabled(left <= 0);
  control->goGhostBgRoot->SetActive(cover <= 0);
  control->spGhostSkillMask->object->SetActive(cover > 0);
  control->spGhostSkillMask->fillAmount = cover;
  SetText(control->lbGhostSkillCD, skills->GetCurGOGSkillCD());
}

// Covers the button while it cools down, and by as much as there is too little energy for it.
void FightUICommonPanel::UpdateTransformation() {
  const auto energy = Role().EnergyLogic();
  // Nothing is lacking if he may change or already has. Otherwise an energy of 0.6 leaves a cover
  // of 0.4. The larger of lack and cool-down wins, so with 3 of 10 seconds left the cover stays
  // 0.4.
  const float lack = energy->AllowEnterBS() || Role().BInBSStatus() ? 0 : 1 - energy->GetEnergyPer();
  const float cover = IsInRage() ? RageShare() : std::max(lack, _normal2BSCDTimer / normal2BSCD);  // so long it lasts
  control->SwitchCD->fillAmount = cover;
  control->SwitchCD->object->SetActive(cover > 0);
  // The button turns as he changes, or once a film that hid it is over.
  const bool isChanged = Role().BInBSStatus() || Role().BInFinalStatus();
  // The state is compared in every frame instead of waiting for an event, so a turn that was
  // missed is made up for. While one is running no second one starts.
  if (!buttonTurn && control->SwitchNormalRoot->ActiveSelf() != isChanged)
    TurnButton(isChanged ? ChangeToBS() : ChangeToNormal());
}

// ---- Combo

void FightUICommonPanel::UpdateCombo() {
  const int32 combo = Role().ComboNumber();
  // The line shrinks by the frame's length and not by the number of frames: 0.99 for a frame at 60
  // per second, 0.9801 at 30. Both come to about 0.55 after a second.
  auto line = control->hitline;
  control->hitTitle->SetActive(combo != 0);
  if (combo == 0) {
    line->object->localScale = Vector3::one;
    return;
  }
  // It shortens with the time that the count still has, which stands in a pause.
  if (line->Width() > 0 && !TimerBehaviour::isPause)
    line->object->localScale.x *= std::pow(0.99f, 60 * Time::unscaledDeltaTime);
  // Everything below belongs to a new count only: the text, the full line, the animations and the
  // records.
  if (std::exchange(hitCount, combo) == combo) return;
  control->hitValue->SetText(std::to_string(combo));
  line->object->localScale = Vector3::one;
  if (auto animator = control->hitValue->Get<Animator>()) animator->Play("hit", 0);
  control->hitBG->Play("HitPointBg", 0);
  AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::ComboNumber, combo, false);
  // The daily task counts combos in general instances only, while the achievement above counts
  // them everywhere.
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_General)
    DailyTaskManager::Instance()->Record(DailyTaskType::COMBO, combo, true);
}

void FightUICommonPanel::adjustHitsCount() {
  // The shift is added to the present position, so a second call would move the title another 156
  // down.
  if (GameAppStateManager::IsIn(GameAppState::BattleCOG)) control->hitTitle->localPosition.y -= kCogShift;
}

// ---- The potion that heals completely

void FightUICommonPanel::CountPotions() { SetHpMaxCount(Store()->GetRoleBagItemVoQtyByDataId(kHpMaxItem)); }
void FightUICommonPanel::SetHpMaxCount(int32 count) {
  if (std::exchange(_hpMaxCount, count) == count) return;
  control->HPMaxCount->SetText(std::to_string(count));
  // Usable takes both a potion and a finished cool-down. SetHpMaxCdPer tests the same pair, so it
  // does not matter which of the two changes last.
  SetHpMaxCanUse(count >= 1 && _hpMaxCdPer == 100);
  control->HPMaxZero->SetActive(count < 1);
  control->btnHPMax->SetEnabled(count >= 1);
  control->HPMaxMask->object->SetActive(count >= 1);
}

void FightUICommonPanel::SetHpMaxCanUse(bool can) {
  if (std::exchange(_hpMaxCanUse, can) == can) return;
  control->HPMaxFullEff->SetActive(can);
  if (!can) return;
  // The short flash is switched off after a second; the steady effect above stays as long as the
  // potion can be used.
  control->HPMaxOnFullEff->SetActive(true);
  After(1, "TimerBehavior", Action<>(control, [c = control] { c->HPMaxOnFullEff->SetActive(false); }));
}

void FightUICommonPanel::SetHpMaxNote(bool note) {
  if (std::exchange(_hpMaxNote, note) != note) control->HPMaxNoteEff->SetActive(note);
}

void FightUICommonPanel::SetHpMaxCdPer(int32 percent) {
  if (std::exchange(_hpMaxCdPer, percent) == percent) return;
  // The masks fill up as the potion recovers, the opposite of the skill masks, which empty.
  control->HPMaxMask->fillAmount = control->HPMaxMask2->fillAmount = static_cast<float>(percent) / 100;
  SetHpMaxCanUse(_hpMaxCount >= 1 && percent == 100);
}

void FightUICommonPanel::UpdatePotion() {
  auto actor = Hero()->m_ActorCtrl;
  // At 100 there is nothing left to follow, so the work stops until a click sets the value back to
  // 0.
  if (!actor || _hpMaxCount < 1 || _hpMaxCdPer > 99) return;
  if (NetPlayerManager::Exists() && NetPlayerManager::Instance()->IsReqHPMax) return;
  const float left = actor->skillUseCtrl->GetHPMaxCDPer();
  constexpr double kPatience = 2;  // s: it begins to cool down with the server's answer
  // Right after the click the cool-down is still 0, which would read as ready at once. A 0 is
  // therefore believed only after two seconds; anything above 0 is shown at once, so 0.25 left
  // gives 75.
  if (left > 0 || Time::time > potionAsked + kPatience) SetHpMaxCdPer(ToInt((1 - left) * 100));
}

void FightUICommonPanel::OnClickHPAdd(Handle<SceneObject> go, bool bPress) {
  if (!bPress || _hpMaxCount < 1 || !_hpMaxCanUse) return;
  AchievementMangaer::UseMaxHp();
  SoundManager::PlayUISound(UISoundID::UseBloodButtle);
  CClientSendMessage::SendItemUseItemByData(kHpMaxItem, 1);
  potionAsked = Time::time;
  // This also makes the potion unusable through SetHpMaxCanUse, so a second press is refused until
  // the value is back at 100. The count is not touched here.
  SetHpMaxCdPer(0);
}

Routine FightUICommonPanel::adjustHpMax() {
  AWAIT(Seconds(0.5f));
  // Like the title of the combo, the button is moved relative to where it stands, so this must run
  // once only.
  if (GameAppStateManager::IsIn(GameAppState::BattleCOG)) control->btnHPMax->object->localPosition.y -= kCogShift;
}

void FightUICommonPanel::checkShowHpMaxBtn(bool bShow) {
  control->btnHPMax->object->SetActive(bShow && Store()->RoleBaseInfo->hpmax_open());
}

// ---- Hits leave marks on the display

void FightUICommonPanel::OnMsg_BloodScreen(Msg msg) {
  constexpr int32 kHeroIsHit = 6;
  // The message has to carry an int32, since the pointer is used without a test.
  const int32 kind = *msg.data.As<int32>();
  if (kind == kHeroIsHit) return PlayBeHitEff();
  // Places count from 1, and kind 4 shares the first one. The range is tested before the list is
  // read, so a kind without a mark does nothing.
  const int32 place = kind == 4 ? 1 : kind;
  if (place < 1 || static_cast<size_t>(place) > control->tBloodHint.size()) return;
  auto mark = control->tBloodHint[place - 1];
  CommonUtil::PictureSwitch(mark, "pic_blood_0" + std::to_string(Random::Range(1, 4)));
  mark->object->SetActive(true);
  if (auto tween = mark->Get<AlphaTween>()) {
    tween->ResetToBeginning();
    tween->PlayForward();
  }
  // A wait that is still running for the same place would switch the fresh mark off before its
  // three seconds are over.
  if (clearBlood) control->StopRoutine(clearBlood);
  clearBlood = StartRoutine(ClearBloodScreen(place));
}

Routine FightUICommonPanel::ClearBloodScreen(int32 index) {
  AWAIT(Seconds(3));
  control->tBloodHint[index - 1]->object->SetActive(false);
}

void FightUICommonPanel::PlayBeHitEff() {
  if (!effectGoPool.empty()) {
    auto effect = effectGoPool.front();
    // The effect leaves the pool before it is shown, so a second hit during the next 1.1 seconds
    // cannot take it too. Activating it runs HitScreenEffect::OnEnable, which fits it to the
    // display and restarts the tweens.
    effectGoPool.erase(effectGoPool.begin());
    effect->SetActive(true);
    StartRoutine(PutEffIntoPool(effect));
  } else {
    AddHitEffect();
  }
  control->HpSlideShake();
}

// Two hits shortly after one another need two of them.
void FightUICommonPanel::AddHitEffect() {
  // The component is added after the copy has its parent and its pose, because its OnEnable
  // divides by the parent's scale. The copy then goes the same way into the pool as a used one, so
  // the pool grows to as many effects as were needed at once.
  LoadTemplate("arts/effect/$2d_prefeb/$Common/UI_Scene_hit_Cam_eff.prefab", this, [this](Handle<SceneObject> asset) {
    auto effect = asset->Copy(control->object);
    effect->ResetLocalPose();
    effect->Add<HitScreenEffect>();
    StartRoutine(PutEffIntoPool(effect));
  });
}

Routine FightUICommonPanel::PutEffIntoPool(Handle<SceneObject> eff) {
  AWAIT(Seconds(1.1f));
  // It has to be inactive before it waits in the pool; otherwise the next SetActive(true) would
  // change nothing and the tweens would not start again.
  eff->SetActive(false);
  effectGoPool.push_back(eff);
}

void FightUICommonPanel::SetSceneFourAttributeEff(int32 effId, bool open) {
  // The numbers follow the order of effs: 0 ice, 1 fire, 2 poison, 3 electric. When closing, effId
  // is ignored and whatever is open goes off.
  if (auto effect = control->fourAttributeScreenEffect) open ? effect->OpenEffect(effId) : effect->CloseEffect();
}
