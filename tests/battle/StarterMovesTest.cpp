// What the pages of skills say, against the blows that heroes strike with them.
#include <algorithm>
#include <map>
#include <set>

#include "battle/action/AttackEventData.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/mind/XmlFSMData.h"
#include "content/ResourceManager.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/animation/Animator.h"
#include "tests/StarterContent.h"

namespace {

using StarterMoves = StarterContent;

// Goes from each leaf of a style's skill tree to its skill, the movement, the hurt ids in the
// action file and the row of damage, and compares that row with the leaf's number and text.
TEST_F(StarterMoves, EachSkillDoesWhatItsPageSaysAndIsRaisedAlone) {
  auto data = DataManager::Instance();
  int32 skills = 0;
  for (auto style : data->_jobChangeDatas()) {
    const std::string file = data->GetRoleResource(style->role_resource(), style->job())->action_xml();
    XoqActionEventManager::LoadData(file, XoqActionEventManager::PathOf(file));
    auto actions = XoqActionEventManager::GetRoleActionData(file);
    // Lives as long as one style, so the same id may be raised again by another style.
    std::set<int32> struckBefore;
    for (auto& leaf : data->GetSkillTreeByJob(style->id())) {
      // Leaves without damage have nothing to compare. A job sign of 3 passes for whichever job
      // the style has; other signs must equal the job.
      if (leaf->skill_base_dmg() == 0 || (leaf->job_sign() != 3 && leaf->job_sign() != style->job())) continue;
      SCOPED_TRACE(file + ", " + leaf->name());
      auto skill = data->GetSkillUpgrade(leaf->skill_id(), 1);
      ASSERT_TRUE(skill);
      // Movements are parted by commas: for "a,b" the blow is looked up under b.
      const auto movements = Split(skill->actions(), ',');
      const auto hurts = actions.GetHurtIds(movements.back());  // a parry strikes with its answer
      ASSERT_FALSE(hurts.empty());
      auto row = data->GetSkillHurt(hurts[0], 1);
      ASSERT_TRUE(row);
      EXPECT_EQ(row->skill_ratio(), leaf->skill_base_dmg());
      const bool isFire = CommonUtil::GetUIText(leaf->desc()).find("fire") != std::string::npos;
      const bool isFrost = CommonUtil::GetUIText(leaf->desc()).find("frost") != std::string::npos;
      // Type 3 is fire, 2 is frost and 1 is neither; a text that names both counts as fire.
      EXPECT_EQ(row->skill_ratio_type(), isFire ? 3 : isFrost ? 2 : 1);

      // The leaf's parameter is the id of a tree row, whose second entry lists the hurts that the
      // upgrade raises. The skill's first hurt must be among them.
      const auto raised =
          Ex::SplitToListInt(data->GetSkillTreeHurt(Ex::ParseInt(leaf->func_para()), 2)->hurt_id(), ',');
      EXPECT_NE(std::find(raised.begin(), raised.end(), hurts[0]), raised.end());
      // insert reports false for an id that is already there, so an upgrade that also raises an
      // earlier skill's blow fails here.
      for (int32 id : raised) EXPECT_TRUE(struckBefore.insert(id).second) << id;
      skills++;
    }
  }
  // An exact count, because a leaf that the filter above skips would otherwise go unnoticed.
  EXPECT_EQ(skills, 6 * 11);
}

// Lessons promise it of the button, whatever soul cores have made of the skill there.
TEST_F(StarterMoves, EachHeavyAttackEndsWhoIsWeak) {
  auto data = DataManager::Instance();
  int32 attacks = 0;
  for (auto style : data->_jobChangeDatas()) {
    const std::string file = data->GetRoleResource(style->role_resource(), style->job())->action_xml();
    XoqActionEventManager::LoadData(file, XoqActionEventManager::PathOf(file));
    auto actions = XoqActionEventManager::GetRoleActionData(file);
    // A set, so that a skill found both in the tree and through a core is tested and counted once.
    std::set<int32> skills;
    for (auto& leaf : data->GetSkillTreeByJob(style->id()))
      if (leaf->skill_equip() && leaf->job_sign() == style->job()) skills.insert(leaf->skill_id());
    // To the skills that can be equipped come those that the cores switch them to.
    for (int32 core : {120010, 220010})
      for (auto& row : data->GetSkillHunsByJob(core, style->other_job_id())) skills.insert(row->switch_skill_id());
    for (int32 skill : skills) {
      // The whole string is the key here, not split at commas, so such a skill must name a single
      // movement.
      auto events = actions.ActionEvents.Find(data->GetSkillUpgrade(skill, 1)->actions());
      ASSERT_TRUE(events) << skill;
      // One attack with the Killed area is enough. Events of other kinds turn to null in the cast
      // and are passed over.
      EXPECT_TRUE(std::ranges::any_of(**events, [](auto& event) {
        auto attack = dynamic_cast<ActionAttackEventData*>(event.Get());
        return attack && attack->attackAreaType == AttackAreaType::Killed;
      })) << file << " " << skill;
      attacks++;
    }
  }
  EXPECT_EQ(attacks, 6 * 10);
}

// The end of one attack ends all others of the same fighter, and drops whom they have hit.
TEST_F(StarterMoves, NoAttackEndsAmidAnother) {
  // Several rows may share an action file; the set has each file read once.
  std::set<std::string> files;
  for (auto& row : DataManager::Instance()->GetRoleResourceList()) files.insert(row->action_xml());
  int32 blows = 0;
  for (auto& file : files) {
    if (file.empty()) continue;
    XoqActionEventManager::LoadData(file, XoqActionEventManager::PathOf(file));
    for (auto& [movement, events] : XoqActionEventManager::GetRoleActionData(file).ActionEvents) {
      // Sorted by start, whatever the order in the file, so that each attack need only be compared
      // with the one before it. Attacks that start at the same moment share one entry.
      std::map<float, float> attacks;  // from, to
      for (auto& event : *events)
        if (dynamic_cast<ActionAttackEventData*>(event.Get())) attacks[event->startNormalTime] = event->endNormalTime;
      float end = 0;
      for (auto [from, to] : attacks) {
        // Touching is allowed: 0.2 to 0.4 may be followed by 0.4 to 0.6, but not by 0.3 to 0.6.
        EXPECT_GE(from, end) << file << " " << movement;
        end = to;
        blows++;
      }
    }
  }
  // Proves that files were found and read; with no attacks at all the loop would pass.
  EXPECT_GT(blows, 100);
}

// Each state begins its movement anew.
TEST_F(StarterMoves, WhoWalksKeepsHisStep) {
  auto data = DataManager::Instance();
  int32 walks = 0;
  for (auto& row : data->GetRoleResourceList()) {
    const auto mind = data->mXmlFSMData()->GetFsmStateMap(row->ai_xml());
    if (!mind) continue;
    // Names are gathered in a first pass, since a link may lead to a state that comes later in the
    // list.
    std::set<std::string> walking;
    for (auto& state : *mind)
      if (state.ActionName == "walk") walking.insert(state.Name), walks++;
    // A link fails when both of its ends walk, and so does one from a walking state to itself, as
    // the walk would start over in mid-step.
    for (auto& state : *mind)
      for (auto& link : state.Dests)
        EXPECT_FALSE(walking.contains(state.Name) && walking.contains(link.mStateName))
            << row->ai_xml() << ": " << state.Name << " to " << link.mStateName;
  }
  EXPECT_GT(walks, 20);
}

// Not even where it begins far from where the last one has left them.
TEST_F(StarterMoves, NoHandWhirlsRoundWithinAFrame) {
  // 60 degrees in a sixtieth of a second, which is 3600 degrees a second.
  constexpr float kFrame = 1 / 60.0f, kMost = 60;  // s, degrees: as quick as the quickest blow
  auto data = DataManager::Instance();
  std::set<std::string> figures;
  int32 ways = 0;
  for (auto& row : data->GetRoleResourceList()) {
    const auto mind = data->mXmlFSMData()->GetFsmStateMap(row->ai_xml());
    // The insert comes last, so only a row that has both a mind and a prefab uses up its figure.
    // Later rows with the same prefab are skipped.
    if (!mind || row->prefab().empty() || !figures.insert(row->prefab()).second) continue;
    Handle<SceneObject> figure;
    ResourceManager::Instance()->LoadResource(
        row->prefab(), ResLoadDelegate([&](Shared<ResLoadParams>, Handle<Object> asset) {
          if (asset) figure = asset.As<SceneObject>()->Copy();
        }));
    // Waits up to 200 frames, about 3.3 s, for the model. If none comes, the figure is passed over
    // below, as is one without this bone.
    for (int32 frames = 0; frames < 200 && !figure; frames++) World::Advance(kFrame);
    auto hand = figure ? figure->FindBelow("Bip001 R Hand") : nullptr;
    if (!hand) continue;
    auto animator = figure->GetBelow<Animator>(true);
    std::map<std::string, std::string> movements;
    // Links name states, while the animator plays actions, so each target is translated through
    // this map.
    for (auto& state : *mind) movements[state.Name] = state.ActionName;
    for (auto& state : *mind)
      for (auto& link : state.Dests) {
        animator->Play(state.ActionName, 0);
        // Brings the first movement well under way, so that the next one starts from a pose other
        // than the resting one.
        World::AdvanceFor(0.6f);
        animator->Play(movements[link.mStateName], 0);
        // Watches the first 0.2 s of the change, frame by frame, and measures the hand's turn in
        // the world, which includes all joints above it.
        for (int32 frame = 0; frame < 12; frame++) {
          const Quaternion before = hand->Rotation();
          World::Advance(kFrame);
          EXPECT_LT(Quaternion::Angle(before, hand->Rotation()), kMost)
              << row->prefab() << ": " << state.ActionName << " to " << movements[link.mStateName];
        }
        ways++;
      }
    // Figures are not owned by the fixture; each goes before the next is loaded.
    DestroyNow(figure);
  }
  // Guards against figures that were passed over in silence.
  EXPECT_GT(ways, 400);
}

// Who stands for a player in a duel has a body of his own, whose blows are in another file.
TEST_F(StarterMoves, AMirrorsBlowsStrike) {
  auto data = DataManager::Instance();
  XoqActionEventManager::LoadData("double", XoqActionEventManager::PathOf("double"));
  auto actions = XoqActionEventManager::GetRoleActionData("double");
  int32 blows = 0;
  for (auto style : data->_jobChangeDatas())
    for (int32 pressed : {1, 2, 3}) {
      // The hundreds digit of the combo's id, so 1234 has shape 2. Digits above 2 are left out
      // below.
      std::set<int32> shapes;
      for (auto& combo : data->GetSkillCombosByTriggerType(style->id(), pressed, style->job())) {
        if (combo->id() / 100 % 10 > 2) continue;  // of weapons that only players draw
        const std::string blow = data->GetSkillUpgrade(combo->skill_id(), 1)->actions();
        // Only needs some hurt to be tied to the movement in this body's file; how strong it is
        // does not matter here.
        EXPECT_FALSE(actions.GetHurtIds(blow).empty()) << blow;
        shapes.insert(combo->id() / 100 % 10);
        blows++;
      }
      // Buttons 1 and 3 must cover all three shapes. Button 2 is free to lack some, though
      // whatever it has must strike.
      if (pressed != 2) EXPECT_EQ(shapes, (std::set{0, 1, 2})) << style->id();  // his own, transformed, and its end
    }
  EXPECT_GT(blows, 0);
}

// Samples each movement at fixed moments and looks at the heights of two bones: both stay above
// the ground throughout, and the dead end up low.
TEST_F(StarterMoves, NobodySinksIntoTheGroundOrDiesInTheAir) {
  for (auto [figure, state, isDeath] : {std::tuple{"role/$role03/Maren", "roll", false},
                                        {"role/$role03/Maren", "die", true},
                                        {"monster/$thornling/Thornling", "die", true},
                                        {"monster/$thornling/Thornling", "dead", true},
                                        {"monster/$herd/Hound", "dead", true}}) {
    Handle<SceneObject> model;
    ResourceManager::Instance()->LoadResource(
        std::string("arts/character/") + figure + ".prefab",
        [&](Shared<ResLoadParams>, Handle<Object> loaded) { model = loaded.As<SceneObject>()->Copy(); });
    World::AdvanceFor(0.2f);
    ASSERT_TRUE(model);
    auto animator = model->Get<Animator>();
    // Stopped, so that the pose depends only on the time given to Play and not on frames that
    // pass.
    animator->speed = 0;
    // Taken before the first movement is posed, as the measure for the last check.
    const float size = model->FindBelow("Bip001 Pelvis")->Position().y;
    for (float time = 0; time < 1; time += 0.05f) {
      animator->Play(state, time);
      animator->Evaluate(0);
      animator->Evaluate(1);  // the pose before has faded
      for (const char* bone : {"Bip001 Pelvis", "Bip001 Head"})
        EXPECT_GT(model->FindBelow(bone)->Position().y, 0) << figure << " " << state << " " << bone << " at " << time;
    }
    // The loop leaves the model in its last pose, near the end of the movement. A pelvis that
    // began at 1.0 must by then lie below 0.5, or the body hangs in the air.
    if (isDeath) EXPECT_LT(model->FindBelow("Bip001 Pelvis")->Position().y, size / 2) << figure << " " << state;
  }
}

}  // namespace
