// The chain of skills behind the heavy attack.
#include "battle/StateEventType.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "core/Logger.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_link.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/quests/QuestNetInfo.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace fight;

// Keeps the heavy attack's button in step with the hero's chain of skills: its icon, its cool-down
// and what a press does. InitSkillLinkIcon picks the group for a stance and stores it with the
// next place in the chain; SwitchLinkSkill and HandleSkillLinkCD then ignore news of other groups.
// A press must be allowed by the chain and by DoAtk before the skill is set on the hero, and only
// then is the attack played. Arranging chains is refused while he is busy or any chain cools down.
class SkillLinkScreen;

// ---- The icon on the heavy attack

// "atlas,sprite". Some atlases lie beside the panel's own.
static void ShowIcon(Handle<Sprite> button, const std::string& icon) {
  const auto parts = Split(icon, ',');
  // A name without a comma, such as "weapon_heavy", is a sprite in the atlas that the button has
  // already.
  if (parts.size() < 2) {
    button->spriteName = parts[0];
    return;
  }
  // The name is copied into the function, since it may run after ShowIcon has returned. False
  // means that nothing was changed, and the caller below then tries the panel's own folder.
  auto take = [name = parts[1]](Handle<Atlas> atlas, Handle<Sprite> sprite) {
    if (!atlas || !sprite) return false;
    sprite->atlas = atlas;
    sprite->spriteName = name;
    sprite->color = Color::white;
    return true;
  };
  const std::string file = parts[0] + ".prefab";
  ResourceManager::Instance()->LoadIcon(
      "Prefab/Atlas/$Icon/" + file, button, [take, file](Handle<Atlas> atlas, Handle<Sprite> sprite) {
        if (!take(atlas, sprite))
          ResourceManager::Instance()->LoadIcon("Prefab/UI/$FightUICommon/" + file, sprite, take);
      });
}

void FightUICommonPanel::InitSkillLinkIcon(int32 statusId) {
  auto data = DataManager::Instance();
  ThisGroupId = data->GetSkillLink(Role().property_id, Role().JobSign, statusId)->linkgroup();
  auto affixes = Role().EntryControl();
  // Group 0 asks for places 3 and 2, group 1 for places 4 and 1.
  curBreakSkillEntry = affixes->GetSoulCoreSkillInfo(0, ThisGroupId + 3);
  curSwitchSkillEntry = affixes->GetSoulCoreSkillInfo(0, ThisGroupId == 0 ? 2 : 1);

  auto links = Role().SkillLinkLogic();
  auto* progress = links->SLData.Find(ThisGroupId);
  const auto chain = links->GetLinkSkillLst(ThisGroupId);
  // CurIndex counts from 1: a value of 3 means chain[2]. No progress, 0 and 1 all mean the first
  // skill.
  const size_t next = progress && progress->CurIndex > 1 ? static_cast<size_t>(progress->CurIndex) - 1 : 0;
  int32 skill = 0;
  // Past the end of the chain the skill stays 0 and nextSkillPos keeps its former value.
  if (next < chain.size()) std::tie(nextSkillPos, skill) = chain[next];  // places before it may be empty
  // The group counts from 1 here, as it does for the entries in CheckSkillLinkEntry.
  if (auto other = SkillLinkSystem::GetSkillSwitch(ThisGroupId + 1, nextSkillPos, skill))
    skill = other->switch_skill_id();
  auto row = data->GetSkillUpgrade(skill, -1);
  // The group and its two entries are up to date by now; only the icon is left, as
  // LoadRole3killIcon draws that of a second weapon.
  if (HasSecondWeapon()) return;
  ShowIcon(control->FemaleAttackBtn[1], row ? row->skill_icon() : "weapon_heavy");  // not that of the other chain
  CheckSkillLinkEntry();
}

void FightUICommonPanel::RefreshSkilllinkInfo() { InitSkillLinkIcon(Role().ThisEnduranceSys()->CurStatus()); }

void FightUICommonPanel::CheckSkillLinkEntry() {
  curSkillEntry = Role().EntryControl()->GetSoulCoreSkillInfo(ThisGroupId + 1, nextSkillPos);
}

void FightUICommonPanel::SwitchLinkSkill(int32 groupId, int32 nxtSkillId, int32 nextPos) {
  if (groupId != ThisGroupId) return;
  // The place is stored before the tests below, so it stays right even when the icon doesn't
  // change.
  nextSkillPos = nextPos;
  auto row = DataManager::Instance()->GetSkillUpgrade(nxtSkillId, -1);
  if (!row || row->skill_icon().empty() || HasSecondWeapon()) return;
  ShowIcon(control->FemaleAttackBtn[1], row->skill_icon());
  CheckSkillLinkEntry();
}

// ---- A press

void FightUICommonPanel::TriggerLinkSkill() {
  // This goes out before the press is judged, so a hero amid a chain gets it even if no new skill
  // follows.
  if (Hero()->BInSkillLink && !Hero()->AllowBreak) Hero()->SendEvent(StateEventType::PRE_EVENT_HEAVY_ATTACK);
  if (ChangeNextLinkSkill()) Hero()->m_ActorCtrl->skillUseCtrl->PlayHeavyAttack();
}

bool FightUICommonPanel::ChangeNextLinkSkill() {
  const int32 status = ChainStance();
  const TriggeredSkill next = testLockSkill ? *testLockSkill : Role().SkillLinkLogic()->PreTriggerSkill(status);
  // DoAtk is asked only once the chain has agreed.
  if (!next.isAllowed || !DoAtk(false)) return false;
  // The skill goes with the stance it was chosen for. During the final skill that is the last one,
  // not the current one.
  Hero()->SetThisSkill(next.skill, status);
  if (Store()->JobSkillType() != 0) QuestNetInfo::jobSkillUseCount++;
  return true;
}

// ---- Its cool-down

bool FightUICommonPanel::IsLinkInCD() const {
  // Every group counts, not just the one on the button, so a cooling chain of another stance also
  // blocks a change of style.
  return std::ranges::any_of(Role().SkillLinkLogic()->SLData, [](auto& link) { return link.value.IsCooling(); });
}

void FightUICommonPanel::HandleSkillLinkCD(int32 groupId, float cd, float percent) {
  if (groupId != ThisGroupId || !control) return;
  // The first report only starts the loading and shows nothing; later ones fill the widget once it
  // is there.
  if (!skillLinkCD) return loadSkillLinkCD();
  skillLinkCD->object->Parent()->SetActive(percent != 0);
  if (skillLinkCDTxt && skillLinkCDTxt->Enabled()) SetTxt(skillLinkCDTxt, cd);
  skillLinkCD->fillAmount = percent;
  // A quarter left turns the pointer to 0.25 * 360 + 90 = 180 degrees.
  skillLinkCDPointer->SetLocalEulerAngles({0, 0, percent * 360 + 90});
}

void FightUICommonPanel::loadSkillLinkCD() {
  // Reports keep coming while the prefab loads; without this flag each would add another widget.
  if (std::exchange(loadingCDPrefab, true)) return;
  LoadTemplate("Prefab/UI/$FightUICommon/$SkillLinkCD/SkillLinkCD.prefab", this, [this](Handle<SceneObject> asset) {
    auto widget = AddChild(control->FemaleAttackBtn[1]->object, asset);
    DestroyNow(widget->Get<Panel>());  // it lies among the button's own widgets, below the name of its key
    EventListener::Of(widget)->onClick.Add([](Handle<SceneObject>) { SoundManager::PlayUISound(UISoundID::NoClick); });
    skillLinkCDTxt = widget->Find("LbCd")->Get<Label>();
    // HandleSkillLinkCD writes the seconds only into an enabled label, so switching it off here
    // stops that too.
    skillLinkCDTxt->SetEnabled(false);
    skillLinkCD = widget->Find("CD_Sprite")->Get<Sprite>();
    skillLinkCDPointer = widget->Find("CD_Sprite/Sprite");
    // Hidden until the next report with a share other than 0.
    ResetSkillLinkCD();
  });
}

void FightUICommonPanel::ResetSkillLinkCD() {
  // The widget may not have been loaded yet.
  if (skillLinkCD) skillLinkCD->object->Parent()->SetActive(false);
}

// ---- The player arranges chains in the middle of a fight

void FightUICommonPanel::OnClickSkillLink() {
  Click();
  SetSkilllinkInfo();
}

void FightUICommonPanel::SetSkilllinkInfo() {
  const std::string& state = Hero()->CurrentMotionState;
  const bool isBusy = state == MotionState::HATTACK || state == MotionState::LATTACK || state == MotionState::ROLL ||
                      state == MotionState::LongAttack;
  if (isBusy || Role().BInVariantSwitchStatus || IsHelpless() || Hero()->BInSkillLink)
    return Tip("PushTipSkillReleasing");
  if (IsLinkInCD()) return Tip("PushTipSkillInCD");
  // The screen is already open or on its way, so a second one isn't opened.
  if (GameUIRoots::GetUI("$SkillLinkScreen/SkillLinkScreen.prefab")) return;
  if (auto drops = GameUIRoots::Get<PickDropItemPanel>()) drops->HideEff(false);  // until that screen closes
  GameUIRoots::Open<SkillLinkScreen>();
}
