/*
 * Checks that the starter content agrees with itself and that the loading code brings it in. The
 * first tests walk the data tables, following each reference to another table or to an asset, and
 * look for what a row depends on, such as animator states, bones, levels or pictures. The later
 * ones drive ResourceManager and AssetBundleManager themselves, with early, repeated, failing and
 * released requests, and starts with damaged or absent files. Loading is asynchronous, so a test
 * has to advance World before it may expect an answer. Tests that call World::Reset must Start
 * again themselves.
 */
#include "StarterContent.h"

#include <filesystem>
#include <fstream>

#include "app/patch/PatchManager.h"
#include "battle/entity/OutfitChange.h"
#include "com/com_skill.pb.h"
#include "content/GlobalCfg.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/Util.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/data_exlevel_monstervalue.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_monster_value.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "data/rows/Fashions.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Atlas.h"
#include "lang/Text.h"

namespace {

using Starter = StarterContent;

// Turns the asynchronous load into a plain call by stepping the world until the callback has run,
// for at most 20 frames of 0.02 s. What it demands is an answer, not an asset: a path that leads
// nowhere passes here and returns an empty handle, so callers check the handle themselves.
Handle<Object> LoadNow(const std::string& path, AssetKind kind = AssetKind::Template) {
  bool isAnswered = false;
  Handle<Object> found;
  ResourceManager::Instance()->LoadResource(
      path,
      [&](Shared<ResLoadParams>, Handle<Object> asset) {
        isAnswered = true;
        found = asset;
      },
      nullptr, kind);
  for (int frames = 0; frames < 20 && !isAnswered; frames++) World::Advance(0.02f);
  EXPECT_TRUE(isAnswered) << path;
  return found;
}

TEST_F(Starter, AllTablesAreThere) {
  Console::Recording console;
  DataManager::Instance()->LoadAll();
  EXPECT_FALSE(console.Has("no such file"));
}

TEST_F(Starter, HeroAndMonsterHaveTheirModels) {
  auto data = DataManager::Instance();
  for (auto row : data->_roleResourceDatas()) {
    if (row->prefab().empty()) continue;  // stands in its scene
    auto model = LoadNow(row->prefab()).As<SceneObject>();
    ASSERT_TRUE(model) << row->prefab();
    auto animator = model->Copy()->Get<Animator>();
    const bool fights = !row->action_xml().empty();  // people of the city don't
    EXPECT_TRUE(animator->HasState("standby") && animator->HasState("walk")) << row->prefab();
    // Equality checks both directions: a row with an action_xml must have "die", and a row without
    // one must not.
    EXPECT_EQ(animator->HasState("die"), fights) << row->prefab();
  }
  for (auto row : data->_roleInit()) EXPECT_TRUE(LoadNow(row->animatorcontrollers_path() + "role03_all_pf"));
  EXPECT_TRUE(LoadNow(data->GetEquipAvatarPath(1, 1003, Proto::Com::ImprintNone)));
  for (auto row : data->_fashionInfoList())
    for (const char* job : {"1003", "1006", "1009"})
      for (auto& path : Split(Replace(GetRealFashionPath(*row, Data::JobChange()), "{0}", job), ';')) {
        auto piece = LoadNow(path).As<SceneObject>();
        ASSERT_TRUE(piece) << path;
        // Other kinds of fashion only have to exist; the checks below concern a whole body.
        if (row->fashion_type() != Proto::Com::FT_Clothes) continue;
        EXPECT_FALSE(piece->Get<Animator>()->applyRootMotion) << path << " slides through bodies";
        // A weapon hangs on a bone that is found by name, so clothes need the bones of each stance
        // in the table. The semicolons become commas first, so that BonesAndItems gets a list with
        // one kind of separator.
        for (auto stance : data->_roleSPStateInfoDatas())  // clothes replace the hero's body
          for (auto& [bone, item] : BonesAndItems(Replace(stance->weaponroot(), ";", ",")))
            EXPECT_TRUE(CommonUtil::FindTransform(piece, bone, true)) << path << " has no " << bone;
      }
}

TEST_F(Starter, WhatSoulCoresMakeOfASkillCanBePlayed) {
  auto data = DataManager::Instance();
  // This one animator, from the model of job 1003, is asked for the states of all rows below,
  // whichever style a row belongs to.
  auto hero = LoadNow(data->GetJobChangeById(1003)->role_res()).As<SceneObject>()->Copy()->Get<Animator>();
  for (auto row : data->_skillhun()) {
    // The whole division drops the last three digits of the id: 1003012 would give style 1003.
    auto style = data->GetJobChangeById(row->only_id() / 1000);
    auto leaf = data->GetSkillTreeByOnlyId(row->switch_only_id(), style->id(), style->job());
    ASSERT_TRUE(leaf) << row->ShortDebugString();
    // The row names its new skill twice, directly and through the leaf of the skill tree. Both
    // have to be changed together.
    EXPECT_EQ(leaf->skill_id(), row->switch_skill_id());
    EXPECT_TRUE(hero->HasState(data->GetSkillUpgradeOrigin(leaf->skill_id())->actions()));
  }
}

// Otherwise a legendary one is weaker than its lessers.
TEST_F(Starter, StarsStrengthenEachSoulCore) {
  auto data = DataManager::Instance();
  constexpr int32 kFood = 5;  // from this type on they only feed others
  for (auto row : data->GetSoulcoreData()) {
    // The order matters: for food the left side is already true, so no star entry is looked up.
    EXPECT_TRUE(row->type() >= kFood || data->GetSoulcoreStarAdd(row->id(), row->origin_star())) << row->id();
  }
}

TEST_F(Starter, TrialsHaveTheMonstersThatTheyTellOf) {
  auto data = DataManager::Instance();
  for (int32 world = 0; world <= Proto::Com::RDM_Inferno_5; world++)
    for (int32 difficulty = 1; difficulty <= data->GetTTOBWarriorMaxDiff(world); difficulty++) {
      // Up to RDM_PeakNormal the score row holds the monster level itself. Above it, the number is
      // only a key into the exlevel table, whose monster_value is the level to compare.
      int32 told = data->GetWarriorTrialScore(difficulty, world)->monster_level();
      if (world > Proto::Com::RDM_PeakNormal) told = data->GetExlevelMonstervalueByLevel(told)->monster_value();
      EXPECT_EQ(data->GetTTOBMonsterLevelByOrder(1, difficulty, world), told) << difficulty << " in world " << world;
    }
}

TEST_F(Starter, NestsBehindHaskGrowHarderWithThePowerThatTheyAskFor) {
  using namespace Proto::CS;
  auto data = DataManager::Instance();
  for (int32 mode : {MoreInstance3Type, MoreInstance5Type, GuildInstanceType, PlotInstance1Type, PlotInstance2Type})
    for (int32 world = Proto::Com::RDM_Inferno_1, power = 0, life = 0; world <= Proto::Com::RDM_Inferno_5; world++)
      for (auto nest : data->GetMultiplayNestByMode(mode, world)) {
        // std::exchange hands back the previous nest's value and stores this one for the next
        // round. The growth must be strict: after 100 and 150, another 150 fails. The result
        // therefore depends on the order in which the nests are listed.
        EXPECT_GT(nest->player_ce(), std::exchange(power, nest->player_ce())) << nest->id();
        const int32 own = data->GetMonsterValue(nest->monster_level())->hp();
        EXPECT_GT(own, std::exchange(life, own)) << nest->id();
      }
}

TEST_F(Starter, PortraitsHaveTheirTemplates) {
  std::ifstream file(Device::streamingPath + "/Portraits.txt");
  int32 found = 0;
  for (std::string line; std::getline(file, line);) {
    const auto words = Split(line, ' ');
    // A usable line has exactly three words, the last being the path. Comments and paths with a
    // '*' are passed over, since a pattern can't be loaded as it stands.
    if (line.starts_with('#') || words.size() != 3 || words[2].find('*') != std::string::npos) continue;
    for (const char* hero : {"1003", "1006", "1009"}) EXPECT_TRUE(LoadNow(Replace(words[2], "{hero}", hero))) << line;
    found++;
  }
  // A file that can't be opened gives no lines and so no failures above; this check catches that.
  EXPECT_GT(found, 0);
}

// Shops and dialogues find it by how its name begins.
TEST_F(Starter, EveryItemHasOnePicture) {
  Handle<Atlas> atlas;
  ResourceManager::Instance()->LoadIcon("Prefab/Atlas/$Icon/Kyv2IconItem.prefab",
                                        Action<Handle<Atlas>>([&](Handle<Atlas> loaded) { atlas = loaded; }));
  // The loop ends only on an atlas that is there, so one that is missing shows up at the assertion
  // after 20 frames.
  for (int frames = 0; frames < 20 && !atlas; frames++) World::Advance(0.02f);
  ASSERT_TRUE(atlas);
  for (auto row : DataManager::Instance()->_itemList()) {
    const auto icon = Split(row->icon_res(), ',');
    // icon_res has the form "atlas,picture". Rows that point to another atlas, or have another
    // form, aren't judged here.
    if (icon.size() != 2 || icon[0] != "Kyv2IconItem") continue;
    auto isMeant = [&](const Atlas::Entry& entry) { return entry.name.starts_with(icon[1]); };
    // Zero means that the picture is missing, two that the name is ambiguous. With pictures
    // "item_1" and "item_10", an item asking for "item_1" would count both.
    EXPECT_EQ(std::ranges::count_if(atlas->entries, isMeant), 1) << icon[1];
  }
}

TEST_F(Starter, OneLoadAnswersAllWhoAskForAPath) {
  const std::string path = "arts/character/role/$role03/Maren.prefab";
  std::vector<std::string> answers;
  auto ask = [&](const std::string& name) {
    auto param = MakeShared<ResLoadParams>();
    // The name travels in the request's own parameters and is read back from what the callback
    // receives, so the test also notices if waiting requests get each other's parameters.
    param->info = name;
    ResourceManager::Instance()->LoadResource(
        path,
        [&](Shared<ResLoadParams> own, Handle<Object> asset) {
          answers.push_back(own->info + (asset ? "" : " nothing"));
        },
        param);
  };
  ask("first");
  // This callback sits between the two others and calls Give, yet "second" must still get its
  // answer.
  ResourceManager::Instance()->LoadResource(path, [](Shared<ResLoadParams>, Handle<Object>) { Give("broken"); });
  ask("second");
  // Nothing may be answered inside the call while the asset is still loading.
  EXPECT_EQ(answers, std::vector<std::string>());
  World::AdvanceFor(0.2f);
  EXPECT_EQ(answers, (std::vector<std::string>{"first", "second"}));
  ask("third");
  // No time has passed since the third request: once the asset is loaded, the callback runs before
  // LoadResource returns. Callers must be ready for both cases.
  EXPECT_EQ(answers.size(), 3u);
}

// As happens at the very start, when nobody knows yet which bundles there are.
TEST_F(Starter, AnEarlyRequestIsAnsweredWhenTheBundlesAreReady) {
  // The reset comes first so that the request meets a world in which Start hasn't run yet.
  World::Reset();
  bool isAnswered = false;
  ResourceManager::Instance()->LoadResource(
      "arts/character/role/$role03/Maren.prefab",
      [&](Shared<ResLoadParams>, Handle<Object> asset) { isAnswered = static_cast<bool>(asset); });
  World::Advance(0.02f);
  auto start = Start();
  EXPECT_TRUE(start->isReady);
  EXPECT_TRUE(isAnswered);
}

TEST_F(Starter, DamagedTablesStopTheStartAndAreThereAgainAtTheNext) {
  const std::string data = PatchManager::sDestfolder() + "/" + GlobalCfg::DATA_ABNAME();
  // Half of the file stays in place, so the start meets a file that exists but is cut short.
  std::filesystem::resize_file(data, std::filesystem::file_size(data) / 2);
  Console::Recording console;
  // The test doesn't mend the file between the rounds. The first start must fail with an error and
  // leave things so that the second one succeeds by itself.
  for (bool isReady : {false, true}) {
    World::Reset();
    auto start = Start();
    EXPECT_EQ(start->isReady, isReady);
    EXPECT_EQ(start->error.empty(), isReady) << start->error;
  }
}

// A start that can't be tells why, and what to do.
TEST_F(Starter, ThereIsNoStartWithoutContent) {
  const std::string content = Device::streamingPath, list = content + PatchManager::RelativePath() + "/" +
                                                            ABNameHash::StoredName(Utility::GetPlatformName());
  // Each pair holds a file to take away and the words with which the error must then begin.
  for (auto& [missing, why] : {std::pair(list, "The list of asset bundles can't be read. "),
                               std::pair(content + "/builtin.bundle", "There is no content. ")}) {
    Console::Recording console;
    std::filesystem::rename(missing, missing + ".away");
    World::Reset();
    auto start = Start();
    // The file goes back before anything is checked, so the next round and the next test find the
    // content whole.
    std::filesystem::rename(missing + ".away", missing);
    EXPECT_FALSE(start->isReady);
    EXPECT_TRUE(start->error.starts_with(why)) << start->error;
    EXPECT_TRUE(start->error.ends_with("remove the folder " + content + ", which ./run builds anew")) << start->error;
  }
}

TEST_F(Starter, WhatIsMissingIsAnsweredWithNothing) {
  Console::Recording console;
  // Four ways to miss: an unknown folder without and with a '$', an unknown name in a known
  // folder, and a known asset asked for as the wrong kind. LoadNow also makes sure that each of
  // them is answered at all.
  EXPECT_FALSE(LoadNow("arts/nowhere/Maren.prefab"));
  EXPECT_FALSE(LoadNow("arts/$nowhere/Maren.prefab"));
  EXPECT_FALSE(LoadNow("arts/character/role/$role03/Nobody.prefab"));
  EXPECT_FALSE(LoadNow("arts/character/role/$role03/Maren.prefab", AssetKind::Material));
}

// The times enclose the delay: 4 s after Clear the bundle is still open, 6 s after the last Clear
// it is closed. A new request in between calls off the first countdown; otherwise the bundle would
// be gone at the second check, some 10 s after the first Clear. The asset itself outlives its
// bundle, as the last line shows.
TEST_F(Starter, ABundleClosesSomeTimeAfterItWasLetGo) {
  const std::string bundle = ResourceManager::GetUIPrefabName("arts/character/role/$role03/Maren.prefab");
  auto manager = AssetBundleManager::Instance();
  auto isOpen = [&] {
    std::string error;
    return static_cast<bool>(manager->GetLoadedAssetBundle(bundle, error));
  };
  auto model = LoadNow("arts/character/role/$role03/Maren.prefab");
  ResourceManager::Instance()->Clear();
  World::AdvanceFor(4);
  EXPECT_TRUE(isOpen());
  EXPECT_EQ(LoadNow("arts/character/role/$role03/Maren.prefab"), model);  // asked for again: it stays
  World::AdvanceFor(6);
  EXPECT_TRUE(isOpen());
  ResourceManager::Instance()->Clear();
  World::AdvanceFor(6);
  EXPECT_FALSE(isOpen());
  EXPECT_TRUE(model);
}

TEST_F(Starter, ScenesComeOutOfTheirBundles) {
  bool isLoaded = false;
  AssetBundleManager::Instance()->StartLoadBundleLevel("", "Shore01",
                                                       [&](Shared<ResLoadParams>, Handle<Object>) { isLoaded = true; });
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(isLoaded);
  EXPECT_TRUE(Scenes::Find("/Floor"));
  EXPECT_FALSE(Scenes::Find("/UI Root"));
}

TEST_F(Starter, NobodyRunsOutOfALevel) {
  for (auto* level : {"Shore01", "ThornPath", "BriarHollow"}) {
    AssetBundleManager::Instance()->StartLoadBundleLevel("", level, [](Shared<ResLoadParams>, Handle<Object>) {});
    World::AdvanceFor(0.5f);
    auto walker = SceneObject::Create("hero")->Add<CharacterController>();
    walker->center = {0, 1, 0};
    // Walks from the same spot in 24 directions, 15 degrees apart. 400 steps of 0.1 make 40 units,
    // while no point of the permitted area is more than about 26 from the start, so a walker that
    // nothing stops ends outside whatever its heading.
    for (float way = 0; way < 360; way += 15) {
      walker->object->SetPosition({0, 0.1f, 10});
      for (int steps = 0; steps < 400; steps++) walker->Move(Quaternion::Euler(0, way, 0) * Vector3{0, 0, 0.1f});
      const Vector3 end = walker->object->Position();
      // The area spans x from -12 to 12 and z from -8 to 33. Height isn't checked.
      EXPECT_TRUE(std::abs(end.x) < 12 && std::abs(end.z - 12.5f) < 20.5f) << level << " " << end.x << " " << end.z;
    }
  }
}

}  // namespace
