/*
 * Turns what the player does in a fight into messages for the tutorial stage that is running, and
 * puts trial equipment and ghost gods into the local store. A deed goes first to the open
 * GuideFightingPanel, then through a table that pairs it with NowStage and names the message to
 * send. The Change and Clean functions work in pairs on the store. A small list of button states
 * is kept beside this.
 */
#include "features/guide/GuideFightingManager.h"

#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/items/RoleBagItemVo.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

using enum GuideFightEnum;
using enum MsgConst;

// Leaves NowStage as it is. A deed matches at most one row for the present stage: Stage_Heavy done
// during Stage_Combo1Step2 sends Msg_FightGuideCombo1Step2Done after 0.5 s, while the same deed
// during Stage_Dodge sends nothing.
void GuideFightingManager::CheckGuideFightingStage(GuideFightEnum done) const {
  struct Report {
    GuideFightEnum done, now;
    MsgConst message;
    float delay;  // s
  };
  constexpr float kAfterAttack = 0.5f;
  static constexpr Report kReports[] = {
      {Stage_Normal, Stage_JiaoHu, Msg_FightGuideHideInfo, 0},
      {Stage_Normal, Stage_QTE, Msg_FightGuideHideInfo, 0},
      {Stage_Normal, Stage_Ride, Msg_FightGuideHideInfo, 0},
      {Stage_Dodge, Stage_Dodge, Msg_FightGuideDodgeAdd, 0},
      {Stage_Heavy, Stage_Heavy, Msg_FightGuideHeavyHitAdd, 0},
      {Stage_Heavy, Stage_Combo1Step2, Msg_FightGuideCombo1Step2Done, kAfterAttack},
      {Stage_Heavy, Stage_Combo2Step3, Msg_FightGuideCombo2Step3Done, kAfterAttack},
      {Stage_Heavy, Stage_Combo2Step3_1002, Msg_FightGuideCombo2Step3Done_1002, kAfterAttack},
      {Stage_SkillGrab, Stage_SkillGrab, Msg_FightGuideGrabAdd, 0},
      {Stage_SkillHurt, Stage_SkillHurt, Msg_FightGuideHurtAdd, 0},
      {Stage_Ride, Stage_RidePro, Msg_FightGuideRide, 0},
      {Stage_Block, Stage_Block, Msg_FightGuideBlockAdd, 0},
      {Stage_QTE, Stage_QTEPro, Msg_FightGuideQTE, 0},
      {Stage_Combo1Step1, Stage_Combo1Step1, Msg_FightGuideCombo1Step1Done, kAfterAttack},
      {Stage_Combo1Step1, Stage_Combo2Step1, Msg_FightGuideCombo2Step1Done, kAfterAttack},
      {Stage_Combo1Step1, Stage_Combo2Step2, Msg_FightGuideCombo2Step2Done, kAfterAttack},
      {Stage_Combo1Step1, Stage_Combo2Step1_1002, Msg_FightGuideCombo2Step1Done_1002, kAfterAttack},
      {Stage_Combo1Step1, Stage_Combo2Step2_1002, Msg_FightGuideCombo2Step2Done_1002, kAfterAttack},
  };
  // The panel is told before the test for Stage_End, because its lessons also run while no staged
  // tutorial does.
  if (auto lessons = GameUIRoots::Get<GuideFightingPanel>()) lessons->HasDone(done);
  if (NowStage == Stage_End) return;
  using Bus = MessageDispatcher<MsgConst>;
  constexpr int32 kLevelOfInteractions = 1004;
  // In this level an interaction is reported whatever stage is running, and the return keeps it
  // out of the table.
  if (done == Stage_JiaoHu && Store()->InstEnterId() == kLevelOfInteractions)
    return Bus::SendMessage(Msg_FightGuideJiaoHu, 0);
  // Stage_Combo2Step2, for instance, becomes Stage_Combo1Step1, so with NowStage at
  // Stage_Combo2Step1 the row for that stage still matches. That is why the table lists light
  // attacks under Stage_Combo1Step1 alone.
  switch (done) {  // all light attacks are one
    case Stage_Combo2Step1:
    case Stage_Combo2Step2:
    case Stage_Combo2Step1_1002:
    case Stage_Combo2Step2_1002: done = Stage_Combo1Step1; break;
    default: break;
  }
  for (auto& report : kReports)
    if (report.done == done && report.now == NowStage) Bus::SendMessage(report.message, report.delay);
}

bool GuideFightingManager::CheckGuideFightingMonsterInvincible(GuideFightEnum stage) {
  return stage == Stage_Heavy || stage == Stage_Block || stage == Stage_SkillHurt;
}

// ---- Things to try out

static void Wear(uint64 key, const std::string& id, int32 wearPos) {
  // A deque leaves its elements in place when it grows at the end, so the eData pointers of
  // earlier pieces stay valid. A vector would move the rows.
  static std::deque<Data::Equip> rows;  // the pieces point at them
  auto& row = rows.emplace_back();
  row.set_id(Ex::ParseInt(id));
  row.set_wear_pos(wearPos);
  auto piece = MakeShared<RoleBagItemVo>();
  piece->eData = &row;
  Store()->EquipsOnBody()[key] = piece;
}

void GuideFightingManager::ChangeRoleEquip() {
  auto complain = [] { Console::Error("The equipment of the first fight is misconfigured"); };
  // The value has the form weapon$job;weapon$job;clothes. With 11$1;12$2;13 and a hero of job 2,
  // piece 13 goes to key 0 and weapon 12 to key 1.
  const auto parts = Split(DataManager::Instance()->GetGlobalValue(GlobalType::FIGHT_GUIDE_EQUIP, ""), ';');
  if (parts.size() != 3) return complain();
  Wear(0, parts[2], Proto::Com::EWP_Clothes);
  for (size_t i = 0; i < 2; i++) {
    const auto weapon = Split(parts[i], '$');  // and its job
    if (weapon.size() != 2) return complain();
    // If neither entry names the hero's job, key 1 stays as it was.
    if (Ex::ParseInt(weapon[1]) == Store()->RoleJob()) Wear(1, weapon[0], Proto::Com::EWP_Weapon);
  }
}
void GuideFightingManager::CleanRoleEquip() {
  // These are the keys ChangeRoleEquip fills, 0 for clothes and 1 for the weapon; a change there
  // needs one here.
  for (uint64 key : {0, 1}) Store()->EquipsOnBody().erase(key);
}

void GuideFightingManager::ChangeRoleGhost() {
  for (int32 id : {210, 211, 212}) {
    // The four numbers are id, quality, skill and position in this order: 5,3,70,1 gives ghost 5
    // of quality 3 with skill 70 at position 1.
    const auto numbers =
        Ex::SplitToListInt(DataManager::Instance()->GetGlobalValue(static_cast<GlobalType>(id), ""), ',');
    if (numbers.size() != 4) Give("a ghost god of the tutorial needs four numbers");
    auto ghost = MakeShared<Proto::Com::GhoestGodBaseInfo>();
    ghost->set_id(numbers[0]);
    ghost->set_quailty(static_cast<Proto::Com::GhostGodQuality>(numbers[1]));
    ghost->set_skill_id(numbers[2]);
    ghost->set_pos(static_cast<Proto::Com::GhostGodPos>(numbers[3]));
    Store()->ALLGhostGodList.push_back(ghost);
  }
}
// Empties the whole list, not just the entries that ChangeRoleGhost has appended.
void GuideFightingManager::CleanRoleGhost() { Store()->ALLGhostGodList.clear(); }

void GuideFightingManager::SetBtnState(Handle<SceneObject> button, bool state) {
  // An entry that is found gets overwritten, so a button has at most one.
  auto old = std::ranges::find(dictBtnState, button, [](auto& entry) { return entry.first; });
  if (old == dictBtnState.end())
    dictBtnState.emplace_back(button, state);
  else
    old->second = state;
}
bool GuideFightingManager::CheckBtnState(Handle<SceneObject> button) const {
  auto found = std::ranges::find(dictBtnState, button, [](auto& entry) { return entry.first; });
  // A button that was never set counts as true.
  return found == dictBtnState.end() || found->second;
}
