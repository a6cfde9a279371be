/*
 * Keeps the hero's anger and combo count within their rules and changes his strength for a time,
 * by a property scale or by the rage transformation. Both changes work in pairs,
 * StartPropertyScale with ResumePropertyScale and StartBS with EndBS. They alter current HP, MP,
 * endurance and toughness directly, but maximum HP through the equip_append layer, which the other
 * layers' HP is measured without. The second of a pair undoes the first by computing the same
 * amounts again, not from saved values.
 */
#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_role_BSstate.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Scenes.h"

// --- gauges ---

std::unique_ptr<IEnduranceSystem> UnitRoleInfo::MakeEndurance() { return std::make_unique<EnduranceSystem>(); }
// The cast holds because MakeEndurance above creates an EnduranceSystem; the two have to change
// together.
Ptr<EnduranceSystem> UnitRoleInfo::ThisEnduranceSys() { return static_cast<EnduranceSystem*>(EnduranceLogic().Get()); }
float UnitRoleInfo::RoleSPstateSpeedScale() { return ThisEnduranceSys()->SPstateSpeedScale(); }

void UnitRoleInfo::SetAnger(int32 anger) { anger_ = std::clamp(anger, 0, 200); }
void UnitRoleInfo::SetFemaleAnger(float anger) { femaleAnger_ = std::clamp(anger, 0.0f, 100.0f); }

void UnitRoleInfo::SetComboNumber(int32 count) {
  const std::string timer = "ComboTimer" + std::to_string(FightObjId);  // a friend's blows don't keep his count alive
  // With AddComber at 2 a count of 5 becomes 7. A count below 1 gets no bonus, so a reset really
  // shows 0.
  comboNumber_ = count < 1 ? count : count + EntryControl()->AddComber;
  if (count >= 1 && comboNumber_ > 0) {
    // Each hit replaces the running timer, so the count is forgotten 3 s after the last one.
    // ForgetCombo comes back here with 0, which starts no new timer.
    TimerBehaviour::Instance()->RemoveTimer(timer);
    TimerBehaviour::After(3, On<&UnitRoleInfo::ForgetCombo>(this), true, timer);
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ComboNumber, 0, std::pair(FightObjId, comboNumber_));
}
void UnitRoleInfo::ForgetCombo() { SetComboNumber(0); }

// --- scaling ---

static int32 Times(int32 value, float factor) { return ToInt(static_cast<float>(value) * factor); }
static int32 Over(int32 value, float divisor) { return ToInt(static_cast<float>(value) / divisor); }

// Endurance and toughness, both what is there and what there can be.
template <class Change>
static void ChangeGauges(UnitBaseInfo& unit, Change change) {
  // With a factor of 1.5, a gauge at 40 of 100 is given 60 and 150.
  auto endurance = unit.EnduranceLogic();
  endurance->SetCurEndurance(change(endurance->CurEndurance()));
  endurance->SetMaxEndurance(change(endurance->MaxEndurance()));
  auto toughness = unit.ToughLogic();
  toughness->SetToughness(change(toughness->Toughness()));
  toughness->SetToughnessMax(change(toughness->ToughnessMax()));
}

// Leaves out the layer that RaiseAppendedHp writes to. The result is therefore the same before and
// after a raise, and taking away the same share later removes exactly what was added, provided the
// other layers haven't changed meanwhile.
int32 UnitRoleInfo::OwnHp() const { return Sum(&Layer::hp) - RoleNetInfo().equip_append_layer().hp(); }
void UnitRoleInfo::RaiseAppendedHp(int32 points) {
  auto* layer = RoleNetInfo().mutable_equip_append_layer();
  layer->set_hp(layer->hp() + points);
}

void UnitRoleInfo::StartPropertyScale(float scale) {
  SetHp(Times(Hp(), scale));
  mp = Times(mp, scale);
  mpMax = Times(mpMax, scale);
  RaiseAppendedHp(Times(OwnHp(), scale));
  ChangeGauges(*this, [scale](float value) { return value * scale; });
}

void UnitRoleInfo::ResumePropertyScale() {
  // Has to be the scale that the start used, and not zero, as the values are divided by it. HP and
  // MP pass through whole numbers, so a value can come back slightly different: 5 at 0.5 is stored
  // as 2 or 3 and returns as 4 or 6.
  const float scale = CurrentPropertyScale();
  SetHp(Over(Hp(), scale));
  mp = Over(mp, scale);
  RaiseAppendedHp(-Times(OwnHp(), scale));
  ChangeGauges(*this, [scale](float value) { return value / scale; });
  ResetNetRoleData(false);
}

// --- rage transformation ---

void UnitRoleInfo::StartBS() {
  SetMoveSpeed(roleProperty_->bs_speed());
  grabType = UnitGrabType::UnGrabable;
  // 50 percent gives 0.5: 1000 HP become 1500, and 1000 own HP add 500 to the appended layer.
  const float more = static_cast<float>(roleProperty_->bs_property_percent()) / 100;
  SetHp(Hp() + Times(Hp(), more));
  RaiseAppendedHp(Times(OwnHp(), more));
  mp += Times(mp, more);
  mpMax += Times(mpMax, more);
  ChangeGauges(*this, [more](float value) { return value * (1 + more); });
}

void UnitRoleInfo::EndBS() {
  SetMoveSpeed(roleProperty_->speed());
  InitGrabType();
  const float more = static_cast<float>(roleProperty_->bs_property_percent()) / 100;
  // Divides instead of subtracting the bonus, so damage taken meanwhile shrinks along with it:
  // 1500 HP reduced to 900 become 600. The appended layer, in contrast, loses the fixed amount
  // that StartBS added.
  SetHp(Over(Hp(), 1 + more));
  RaiseAppendedHp(-Times(OwnHp(), more));
  mp = Over(mp, 1 + more);
  ChangeGauges(*this, [more](float value) { return value / (1 + more); });
  ResetNetRoleData(false);
}

Ptr<Data::RoleBSstate> UnitRoleInfo::BSStatus() {
  return DataManager::Instance()->GetRoleBSstate(property_id, JobSign);
}
// Compares the gauge's current status with the given column of the row for this role and job.
// Without such a row the answer is false for both states.
bool UnitRoleInfo::HasStatus(int32 (Data::RoleBSstate::*status)() const) {
  auto row = BSStatus();
  return row && ((*row).*status)() == ThisEnduranceSys()->CurStatus();
}
bool UnitRoleInfo::BInBSStatus() { return HasStatus(&Data::RoleBSstate::statusid); }
bool UnitRoleInfo::BInFinalStatus() { return HasStatus(&Data::RoleBSstate::finalstatusid); }

std::string UnitRoleInfo::BSActionXml() {
  // In this scene the path comes from SpecialActionXml, whatever the role's resource says.
  if (Scenes::Active().name == "MonsterTest") return SpecialActionXml;
  return OfTransformation(roleResource->bs_action_xml());
}
std::string UnitRoleInfo::BSPrefab() { return OfTransformation(roleResource->bs_prefab()); }
