// What the messages of a level ask of the game, one line for each kind.
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/action/emissions/XoqPlotEmission.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/WaysOn.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Parsing.h"
#include "core/common/SceneSearch.h"
#include "core/events/MSG_Invades.h"
#include "core/ex/Collections.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_PlotDialog.pb.h"
#include "data/data_fight_guide.pb.h"
#include "engine/render/Light.h"
#include "engine/scene/Scenes.h"
#include "features/guide/CampSelectMgr.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexDirectionLineManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelController.h"
#include "level/XoqComplexShake.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "level/traps/SceneTrapCtrl.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

// Carries out the messages of a level, each an action with a list of words. ProcessEvent at the
// end handles the two actions that switch the controller's own children, and finds the others in
// kLevelActions, where a row holds the least number of words, an error text and the step to run.
// Many steps only pass the words on to the level logic through Ask; the others are short functions
// that reach the battle, the scene, the combat panel or the stories. A step that needs the logic
// fetches it through Logic() and does nothing when there is none.
class CampSelectScreen;

namespace {

using A = XoqTriggerActionType;
using L = XoqLevelLogicInterface;
using Words = L::Words;

// The logic belongs to the level's configuration and can be empty, so test the result before each
// use.
Handle<L> Logic() { return XoqComplexLevelConfig::Instance()->levelLogicInterface; }

int32 Int(const std::string& word) { return Ex::ParseInt(word); }
int32 Exactly(const std::string& word) {  // otherwise nothing happens
  const auto value = ParseNumber<int32>(word);
  // Give must not return here: the next line reads value, which is empty when the word didn't
  // parse.
  if (!value) Give("no number in a message of the level: " + word);
  return *value;
}
float Float(const std::string& word) { return Ex::ParseFloat(word); }

// Looks at the instance the store holds as entered, so only the difficulty is left to the caller:
// StartDialog gives the level's own, BranchDialog a fixed 1.
bool IsPassed(int32 difficulty) {
  auto store = Store();
  return store->IsInstancePass(store->InstEnterId(), difficulty);
}

// Hands the message on: all of its words, or the first as a text or number, as the operation wants it.
template <auto Operation>
void Ask(A, const Words& args) {
  auto logic = Logic();
  if (!logic) return;
  using Target = decltype(Operation);
  // The branch is picked at compile time from the parameters of Operation. One without parameters
  // ignores the words, and one that takes neither the list nor a text gets the first word as a
  // number. On an empty list args.at(0) throws std::out_of_range instead of reading past the end.
  if constexpr (std::is_invocable_v<Target, L&>)
    (*logic.*Operation)();
  else if constexpr (std::is_invocable_v<Target, L&, const Words&>)
    (*logic.*Operation)(args);
  else if constexpr (std::is_invocable_v<Target, L&, const std::string&>)
    (*logic.*Operation)(args.at(0));
  else
    (*logic.*Operation)(Int(args.at(0)));
}

// The second template argument selects this overload, which ignores the words and passes a fixed
// value. That way one operation serves two actions: EnableGravity gets true for
// Level_EnableGravity and false for Level_DisableGravity.
template <auto Operation, bool value>
void Ask(A, const Words&) {
  if (auto logic = Logic()) (*logic.*Operation)(value);
}

// ---- The course of the level

void FinishLevel(A, const Words& args) {
  // Without a logic Msg_EndLevel isn't sent either. With one, levelFinish has already run when the
  // listeners get the message; its number is 0 if the message has no words.
  if (!Logic()) return;
  Logic()->levelFinish(args.empty() ? 0 : Int(args[0]));
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndLevel, 0);
}
// Needs no logic, unlike FinishLevel, and doesn't call levelFinish: what follows a defeat is up to
// the listeners of Msg_LevelLost.
void LoseLevel(A, const Words&) {
  Console::Info("The level's events of a defeat run");
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_LevelLost, 0);
}
// A missing word becomes 10000, but a word that isn't a number stops the step in Exactly before
// battleStart is called.
void StartBattle(A, const Words& args) {
  if (Logic()) Logic()->battleStart(args.empty() ? 10000 : Exactly(args[0]));
}
// The row in the table makes sure of the first word; the second may be missing and is then 0, so
// the single word "12" gives TransferHero(12, 0).
void TransferHero(A, const Words& args) {
  if (Logic()) Logic()->TransferHero(Exactly(args[0]), args.size() > 1 ? Exactly(args[1]) : 0);
}
// The level is noted before the battle starts, so that whatever StartBossBattle runs can already
// read it.
void EnterBoss(A, const Words&) {
  AppGlobal::bossBattleLevel = AppGlobal::nLevelID;
  BattleLogicManager::Instance()->StartBossBattle();
}
// Takes back what EnterBoss noted; -1 means that no level has a boss battle.
void ExitBoss(A, const Words&) { AppGlobal::bossBattleLevel = -1; }

// Serves two actions that differ in the words they allow, so the count is checked here and not by
// the table. Level_SetIsAutoFightingArea with "1" and "7" gives (true, 7), and with "1" alone
// (true, -1). Level_SetAutoFighting takes just one word, and two of them end in the error. A first
// number other than 1 means false.
void SetFightingArea(A action, const Words& args) {
  if (!Logic()) return;
  const bool isArea = action == A::Level_SetIsAutoFightingArea;
  if (args.size() == 1 || (isArea && args.size() == 2))
    return Logic()->SetAutoFightingArea(Int(args[0]) == 1, args.size() == 2 ? Int(args[1]) : -1);
  XoqGameComplexUtil::LogError(
      isArea ? "Level_SetIsAutoFightingArea must have 1 or more params isInFighting(1/0),refreshID"
             : "Level_SetAutoFighting must have 1 params isAutoFighting(1/0)");
}

void SendToMinds(A, const Words& args) {
  if (!Logic()) return;
  Logic()->Level_Send_AI(Int(args[0]), Int(args[1]), args[2]);
  // Only the presence of a fourth word counts, its text isn't read. With exactly four, the
  // friendly camp is told to attack at the same refresh point; with three, or with more than four,
  // the enemies of that point are checked instead.
  if (args.size() == 4)
    BattleLogicManager::Instance()->SendCampStateEvent("FSM_EVENT_ATTACK", Int(args[0]), Data::CampFRIENDLY);
  else
    BattleLogicManager::Instance()->CheckBattelEnemy(Int(args[0]));
}
// No words switch the check off, as does a number below 1.
void CheckMonsterPlaces(A, const Words& args) {
  if (Logic()) Logic()->MonsterPosCheckEnable(!args.empty() && Int(args[0]) >= 1);
}
void CreateFoe(A, const Words& args) {
  if (!Logic()) return;
  Logic()->Level_Create_Foe(args);
  // This one name also adds 1 to the GoldBox achievement, after the logic has been asked for the
  // foe. The comparison is exact and looks at the first word only.
  if (!args.empty() && args[0] == "born_time_13")
    AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::GoldBox, 1, true);
}
void HideInvasions(A, const Words& args) {
  // An empty list means all of them. The loop below then has nothing to do, so either one message
  // goes out for all or one for each point named.
  if (args.empty()) MessageDispatcher<MSG_Invades>::SendMessage(MSG_Invades::Msg_HideAllInvades, 0);
  for (auto& point : args) MessageDispatcher<MSG_Invades>::SendMessage(MSG_Invades::Msg_HideOneInvades, point);
}

// ---- What stands in the level

template <bool isActive>
void SwitchItems(const SceneObject& controller, const Words& names) {
  // Works on a copy of the children, since SetActive can run code that adds or removes some, which
  // would upset a loop over the live list. The handles are tested one by one because an item may
  // be gone by the time its turn comes.
  const std::vector<Handle<SceneObject>> items(controller.Children().begin(), controller.Children().end());
  for (auto& item : items)
    if (item && Has(names, item->name)) item->SetActive(isActive);
}

void PlaceObject(A, const Words& args) {
  if (Logic()) Logic()->Level_SetSceneObjPos(args[0], Int(args[1]));
}
// Gives back the object so that DisplayObjects can move it. The logic does the work if there is
// one; otherwise the object is looked up and switched here, and an empty handle means that it
// wasn't found.
Handle<SceneObject> Display(const std::string& path, bool isShown) {
  if (auto logic = Logic()) return logic->Level_DisplaySceneObj(path, isShown);
  auto object = CommonUtil::Find(path);  // a level on its own
  if (object) object->SetActive(isShown);
  return object;
}
void HideObjects(A, const Words& args) {
  for (auto& path : args) Display(path, false);
}

// The camera turns to a soul core that has appeared.
void ShowSoulCore(const std::string& path) {
  constexpr const char* kCamera = "SoulcoreCamera1";
  // Both messages name the same camera, the lock first and the resume after it. They are sent
  // before the core is looked up, so the camera gets them even if the path finds nothing.
  XoqEventManager::SendToLevel(ConstComplexEvent::AllCameraStartEvents, A::LockHunHe, {kCamera, "0.5"});
  XoqEventManager::SendToLevel(ConstComplexEvent::AllCameraStartEvents, A::ResumeStart, {kCamera, "0.5"});
  auto core = CommonUtil::Find(path);
  if (auto control = core ? core->Get<SoulCoreEffCtrl>() : nullptr) control->SetLoopEffect();
}

// "path", or "path;where", or "path;where;companion": both appear there, above the hero's height.
void DisplayObjects(A, const Words& args) {
  for (auto& word : args) {
    // The word "1" is a mark and not a path. With {"core", "1"} the first round shows the core and
    // the second turns the camera to it. Since this returns, words after the mark aren't looked
    // at.
    if (word == "1") return ShowSoulCore(Split(args[0], ';')[0]);
    const auto parts = Split(word, ';');
    auto shown = Display(parts[0], true);
    // A path alone is done once Display has switched it on, and an object that wasn't found can't
    // be moved.
    if (parts.size() == 1 || !shown) continue;
    // The object stays visible in this case, as Display has already switched it on; it just keeps
    // its own place.
    if (parts.size() > 3) {
      Console::Error("Something to be shown has too many parameters: " + word);
    } else {
      auto anchor = CommonUtil::Find(parts[1]);
      if (parts.size() == 2) {
        shown->SetPosition(anchor->Position());
      } else {
        auto companion = CommonUtil::Find(parts[2]);
        if (!anchor || !companion) return;
        // Takes the anchor's place, but with a logic the height comes from the hero. With the
        // anchor at (4, 0, 9) and the hero at height 3, both objects go to (4, 5, 9). Without a
        // logic the anchor's height stays, and the player isn't touched.
        Vector3 place = anchor->Position();
        if (Logic()) place.y = AppGlobal::m_MainPlayer->GetPos().y + 2;
        shown->SetPosition(place);
        companion->SetPosition(place);
        // Display has switched on only the first part of the word, so the companion needs its own
        // call.
        companion->SetActive(true);
      }
    }
    shown->SetActive(true);
  }
}

// The second word is what the core changes to. With the path alone nothing happens, and neither
// does it if the object has no SoulCoreEffCtrl.
void ChangeSoulCore(A, const Words& args) {
  auto core = CommonUtil::Find(args[0]);
  auto control = core ? core->Get<SoulCoreEffCtrl>() : nullptr;
  if (control && args.size() > 1) control->ChangeSoulCoreHero(args[1]);
}

void StartTrap(A, const Words& args) {
  // The row in the table asks for no words, so the count is checked here, before args[1] to
  // args[3] are read. Only the fifth word may be missing.
  if (args.size() < 4) return Console::Error("A trap of the level lacks parameters");
  auto trap = CommonUtil::Find(args[0]);
  if (!trap) return;
  // The second word names a group of positions, of which the first two go to Init; further ones
  // are ignored.
  const auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Int(args[1]));
  if (points.size() < 2) return Console::Error("A trap of the level has too few spawn points: " + args[1]);
  // A repeated message finds the control it added before and sets it up again instead of adding a
  // second one.
  auto control = trap->GetOrAdd<SceneTrapCtrl>();
  control->Init(points[0], points[1], Float(args[2]), static_cast<TrapType>(Int(args[3])),
                args.size() > 4 ? Int(args[4]) : 0);
  // Comes after Init, so that the trap is switched on with its points, its number and its type
  // already set.
  control->EnableTrap(true);
}

// "chest;1" hides or locks it, "chest;0" doesn't.
template <MsgConst message>
void SwitchChests(A, const Words& args) {
  for (auto& word : args) {
    const auto numbers = CommonUtil::ParseToArray<int32>(word, ';');
    // The chest is the first number and the switch the second, though the message takes them the
    // other way round: "12;1" sends true with 12. A second number other than 1 counts as off. A
    // word with fewer than two numbers is passed over, and the words after it still work.
    if (numbers.size() >= 2)
      MessageDispatcher<MsgConst>::SendMessage({message, 0, numbers[1] == 1, numbers[0], {}, false});
  }
}

void EndEmissions(A, const Words& args) {
  // Searches the scene for both kinds of emission and ends all with this name, not just the first.
  // The two loops are needed because each kind has its own way to end.
  for (auto& emission : Scenes::FindComponents<XoqEmission>())
    if (emission->object->name == args[0]) emission->EndEmission();
  for (auto& emission : Scenes::FindComponents<XoqPlotEmission>())
    if (emission->object->name == args[0]) emission->EndPlotEmission();
}
// The group comes first here and the path of its source second, while PlayStoryEffect has its two
// paths first and the group last. No target is given.
void StartEmissions(A, const Words& args) {  // from something in the scene
  if (auto from = CommonUtil::Find(args[1])) EmissionManager::Instance()->PlayPlotEmissionGroup(from, {}, args[0], "");
}
void ChangeLine(A, const Words& args) {
  // The words are the line counted from 1, whether it is shown, and the first and last point. "2",
  // "1", "3", "5" shows the second line from its third to its fifth point. Exactly reads all four
  // before the call, so a bad number leaves the line as it was.
  if (auto lines = XoqComplexDirectionLineManager::Instance())
    lines->ChangeDirectionLineShow(Exactly(args[0]), Exactly(args[1]) > 0, Exactly(args[2]), Exactly(args[3]));
}

// ---- Camera and combat panel

void StartShake(A, const Words& args) {
  if (XoqComplexShake::instance) XoqComplexShake::instance->StartShake(args[0]);
}
void StopShake(A, const Words&) {
  if (XoqComplexShake::instance) XoqComplexShake::instance->StopShake();
}

// Goes through the combat panel, so nothing happens while that panel isn't there. The same holds
// for the two camera button steps below.
void Attack(A, const Words&) {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->DoAtk(true);
}
void PressCameraButton(A, const Words&) {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->OnClickCameraSet();
}
void ShowCameraButton(A, const Words& args) {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->SetChangeCameraPic(args[0]);
}

// ---- Stories

// Levels may give a word for each hero: this is the one for the player's.
const std::string& OwnWord(const Words& args) {
  // The hero's index picks the word. Index 2 takes "103" from {"101", "102", "103"}, but "101"
  // from a list of that word alone, since an index beyond the list falls back to the first. A
  // negative index turns into a huge size_t and falls back as well. The list must not be empty,
  // which the rows of both dialogue steps ensure.
  const auto place = static_cast<size_t>(Ex::GetRoleIndex(Store()->RoleJob()));
  return args[args.size() > place ? place : 0];
}

// "id", or "id;1" to see it again in a level that has been passed, or "id;0" for the first rank only.
void StartDialog(A, const Words& args) {
  if (!Logic()) return;
  const auto parts = Split(OwnWord(args), ';');
  // Three cases follow from the part after the ';'. "101;1" skips both checks below, "101;0" goes
  // on only while LevelRank is 0, and "101" isn't held back by the rank but still by a level that
  // has been passed.
  const bool isForced = parts.size() > 1 && Int(parts[1]) != 0;
  auto store = Store();
  if (parts.size() > 1 && !isForced && store->LevelRank != 0) return;
  // In a level already passed at this difficulty the dialogue is left out, but its end is
  // announced at once, so that events which wait for it still run.
  if (!isForced && GameAppStateManager::IsIn(GameAppState::BattlePVE) && IsPassed(store->LevelDif()))
    return XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, A::Level_End_PlotDialog);
  const int32 id = Int(parts[0]);
  // A number below 1 means no dialogue, so a level can give "0" in the place of one hero. No end
  // is announced in this case.
  if (id < 1) return;
  QevCollectClient::GuideStepFromPlot(id);
  Logic()->StartPlotDialog(id);
}

bool IsFightOrError() {
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVE)) Console::Error("The level has a dialogue outside of fights");
  return GameAppStateManager::IsIn(GameAppState::BattlePVE);
}
// The whole word is the id here, without a ';' part. Unlike StartDialog this plays in levels that
// have been passed too, and it sends no end message when it leaves the dialogue out.
void StartDialogInFight(A, const Words& args) {
  if (!IsFightOrError() || !Logic()) return;
  // Who has come to disturb others on their floor has lost when they say that it is won.
  if (Heroes::DisturbsOthers() && IsStoryWon()) return;
  const int32 id = Int(OwnWord(args));
  if (id < 1) return;
  const bool hasFallen = Heroes::IsFallen(AppGlobal::m_MainPlayer);  // others may fight on
  // The row is looked up only if the player's hero has fallen, and then a dialogue with the head
  // name "own_name" is dropped. Other dialogues go on, and so does one without a row.
  if (auto row = hasFallen ? DataManager::Instance()->GetPlotDialogById(id) : nullptr)
    if (row->head_name() == "own_name") return;
  Logic()->StartPlotDialog(id);
}
// The words are the source, the target and the group. Both objects must be found, or nothing is
// played.
void PlayStoryEffect(A, const Words& args) {
  if (!IsFightOrError() || !Logic()) return;
  auto from = CommonUtil::Find(args[0]), to = CommonUtil::Find(args[1]);
  if (from && to) EmissionManager::Instance()->PlayPlotEmissionGroup(from, to, args[2], "");
}
void BranchDialog(A, const Words& args) {
  // A PVE battle in an instance passed at difficulty 1 leaves the branch out, whatever the
  // difficulty is now. Elsewhere the branch is asked for without looking at what has been passed.
  if (Logic() && !(GameAppStateManager::IsIn(GameAppState::BattlePVE) && IsPassed(1))) Logic()->BranchPlotDialog(args);
}
void PlayTimeline(A, const Words& args) {
  if (!Logic()) return;
  // A name counts only together with its time. {"intro", "4"} gives ("intro", 4, -1) and {"intro",
  // "4", "7"} gives ("intro", 4, 7); with fewer than two words the time is 10.
  const bool isNamed = args.size() > 1;
  Logic()->PlayTimeline(isNamed ? args[0] : "", isNamed ? Float(args[1]) : 10, args.size() == 3 ? Int(args[2]) : -1);
}
void SetLoadingMovie(A, const Words& args) { LoadingPanel::NextMovieName = args[0]; }

void ShowGuide(A, const Words& args) {
  auto row = DataManager::Instance()->GetFightGuideById(Exactly(args[0]));
  // Only rows of type 1 become an event, with the row itself as the content of the message. Others
  // are dropped without an error.
  if (row && row->guide_type() == 1) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GuideEvent, 0, row);
}
void InitCampSelect(A, const Words& args) {
  auto lamp = CommonUtil::Find(args[0]);
  // Init runs even if the lamp isn't found or has no light, and gets nullptr for it.
  CampSelectMgr::Instance()->Init(lamp ? lamp->Get<Light>() : nullptr, Int(args[1]), Int(args[2]));
}
void SelectCamp(A, const Words&) {
  // The hero is put to idle first, so that no motion goes on behind the screen that opens next.
  AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE);
  GameUIRoots::Open<CampSelectScreen>();
}
// All the SI_ actions share this step, so the action goes along for the logic to tell them apart.
void AskInteraction(A action, const Words& args) {
  if (Logic()) Logic()->ProcessSceneInteraction(action, args);
}

// ---- All of them. With fewer words than the second column says nothing happens, but for the error.

struct LevelAction {
  // The key of the row. The search stops at the first match, so a second row for the same action
  // would never run.
  A action;
  // A lower bound only: further words are let through, and a step that wants an exact count has to
  // check it, as SetFightingArea does.
  size_t least;
  // Logged when there are too few words; an empty text keeps that silent. It must not be null, as
  // its first character is read.
  const char* error;
  // May be null, as for AddComplexShakeCamera: the words are still counted, but nothing runs.
  void (*step)(A, const Words&);
};

// Steps read their words by index without a check, so least has to cover the highest index a step
// reads in any case. PlaceObject reads args[1] and its row says 2; InitCampSelect reads args[2]
// and its row says 3. Raise the number together with the step when it starts to read another word.
constexpr LevelAction kLevelActions[] = {
    {A::LevelStart, 0, "", Ask<&L::levelStart>},
    {A::LevelFinish, 0, "", FinishLevel},
    {A::LevelLost, 0, "", LoseLevel},
    {A::LevelBattleStart, 0, "", StartBattle},
    {A::LevelBattleFinish, 0, "", Ask<&L::battleFinish>},
    {A::LevelTransfer, 1, "LevelTransfer should have a refresh group ID", TransferHero},
    {A::Level_Enter_Boss, 0, "", EnterBoss},
    {A::Level_Exit_Boss, 0, "", ExitBoss},
    {A::Level_SetIsAutoFightingArea, 0, "", SetFightingArea},
    {A::Level_SetAutoFighting, 0, "", SetFightingArea},
    {A::Level_CheckFightingArea, 0, "", Ask<&L::Level_CheckFightingArea>},
    {A::Level_EnableMonsterPosCheck, 0, "", CheckMonsterPlaces},
    {A::Level_AI_Send, 3,
     "Level_AI_Send must have 3 params 1,refreshPoint 2:recieve type(0:monster,1:player,2;all) 3,param(messagename)",
     SendToMinds},
    {A::Level_Message_Dispatcher, 0, "", Ask<&L::SendMessageDispatcher>},
    {A::Level_SetGlobalString, 0, "", Ask<&L::SetGlobalString>},
    {A::Level_SetGlobalInt, 0, "", Ask<&L::SetGlobalInt>},
    {A::TTOB_ShowStoreDoors, 0, "", Ask<&L::TTOB_ShowStoreDoors>},

    {A::WakeUpRigidBody, 0, "", Ask<&L::WakeUpRigidBody>},
    {A::HeroEnterClimbingStartArea, 1, "HeroEnterClimbingArea should hava one param pos",
     Ask<&L::HeroEnterClimbingStartArea>},
    {A::HeroLeaveClimbingStartArea, 0, "", Ask<&L::HeroLeaveClimbingStartArea>},
    {A::HeroEnterClimbingEndArea, 0, "", Ask<&L::HeroEnterClimbingEndArea>},
    {A::HeroEnterJumpingStartArea, 1, "HeroEnterJumpingStartArea should hava one param pos",
     Ask<&L::HeroEnterJumpingStartArea>},
    {A::HeroLeaveJumpingStartArea, 0, "", Ask<&L::HeroLeaveJumpingStartArea>},
    {A::HeroEnterJumpingEndArea, 0, "", Ask<&L::HeroEnterJumpingEndArea>},
    {A::HeroRidingFinish, 0, "", Ask<&L::HeroRidingFinish>},
    {A::Hero_SetPosY, 1, "Hero_SetPosY should hava one param : refreshID", Ask<&L::HeroSetPosY>},
    {A::Level_EnableGravity, 0, "", Ask<&L::EnableGravity, true>},
    {A::Level_DisableGravity, 0, "", Ask<&L::EnableGravity, false>},
    {A::Set_Hero_Visible, 0, "", Ask<&L::Set_Hero_Visible>},
    {A::Level_RecoverPlayerHp, 0, "", Ask<&L::Level_RecoverPlayerHp>},
    {A::DoAction, 0, "", Attack},

    {A::Level_SetSceneObjPos, 2, "Level_SetSceneObjPos should hava two param : obj name,pos", PlaceObject},
    {A::Level_DisplaySceneObj, 1, "Level_DisplaySceneObj should hava more one param : display object path",
     DisplayObjects},
    {A::Level_HideSceneObj, 1, "Level_HideSceneObj should hava more one param : display object path", HideObjects},
    {A::Level_MoveTarget_Start, 0, "", Ask<&L::MoveTarget>},
    {A::Level_CreateNPC, 0, "", Ask<&L::Level_CreateNPC>},
    {A::Level_CreatePortal, 0, "", Ask<&L::Level_CreatePortal>},
    {A::Level_CreateBuilding, 0, "", Ask<&L::Level_CreateBuilding>},
    {A::EnterBuildingEditableState, 1, "EnterBuildingEditableState  one param  for BuildingId ",
     Ask<&L::EnterBuildingEditableState>},
    {A::ExitBuildingEditableState, 1, "ExitBuildingEditableState  one param  for BuildingId ",
     Ask<&L::ExitBuildingEditableState>},
    {A::Level_CreateGuildPlunder, 0, "", Ask<&L::Level_CreateGuildPlunder>},
    {A::Level_CreateSceneEventTrigger, 0, "", Ask<&L::Level_CreateSceneEventTrigger>},
    {A::SoulCore_Change, 1, "LevelSoulCore_Change should hava one param pos", ChangeSoulCore},
    {A::Level_StartSceneTrap, 0, "", StartTrap},
    {A::Level_Switch_ChestHideState, 0, "", SwitchChests<MsgConst::Msg_ChestHideStateChange>},
    {A::Level_Switch_ChestLockState, 0, "", SwitchChests<MsgConst::Msg_ChestLockStateChange>},
    {A::Level_CloseXoqEmission, 1, "", EndEmissions},
    {A::Level_OpenXoqEmission, 2, "", StartEmissions},
    {A::Level_ChangeDirectionLine, 4, "", ChangeLine},

    {A::Level_Create_Foe, 0, "", CreateFoe},
    {A::Level_Create_Foe_CombatNum, 0, "", Ask<&L::Level_Create_Foe_CombatNum>},
    {A::Level_Create_InvadesPoint, 0, "", Ask<&L::Level_Create_InvadesPoint>},
    {A::Level_Close_InvadesPoint, 0, "", HideInvasions},
    {A::Level_ShowBOSSInvades, 1, "", Ask<&L::Level_ShowLuanRu>},
    {A::Level_GetBossInvadesInfo, 1, "", Ask<&L::Level_GetBossInvadesInfo>},
    {A::Level_ChangeTreasureNum, 1, "", Ask<&L::Level_ChangeTreasureNum>},
    {A::Level_Play_Warning, 0, "", Ask<&L::Level_PlayWarning>},

    {A::SI_Enter_JHArea, 0, "", AskInteraction},
    {A::SI_Exit_JHArea, 0, "", AskInteraction},
    {A::SI_Start_JH, 0, "", AskInteraction},
    {A::SI_Finish_JH, 0, "", AskInteraction},
    {A::SI_Start_SearchingRoad, 0, "", AskInteraction},
    {A::SI_Start_PlayAnim, 0, "", AskInteraction},
    {A::SI_Start_PlaySceneAnim, 0, "", AskInteraction},
    {A::SI_Bind_Obj, 0, "", AskInteraction},
    {A::SI_Un_Bind_Obj, 0, "", AskInteraction},

    {A::LevelPlayBGM, 1, "LevelPlayBGM should hava one param pos", Ask<&L::PlayBGM>},
    {A::LevelSetBGMParam, 0, "", Ask<&L::SetBGMParam>},
    {A::LevelPlaySound, 1, "LevelPlaySound should hava one param pos", Ask<&L::PlaySound>},
    {A::LevelPlaySceneSound, 1, "LevelPlaySceneSound should hava one param pos", Ask<&L::PlaySceneSound>},
    {A::LevelPlaySoundSnapshot, 1, "LevelPlaySoundSnapshot should hava one param pos", Ask<&L::PlaySoundSnapshot>},
    {A::Level_SetSoundParam, 1, "", Ask<&L::SetSoundParam>},

    {A::StartComplexShake, 1, "StartComplexShake should hava one param : shake name", StartShake},
    {A::StopComplexShake, 0, "", StopShake},
    {A::AddComplexShakeCamera, 1, "AddComplexShakeCamera should hava one param : shake name", nullptr},
    {A::Level_UseLockCamera, 0, "", PressCameraButton},
    {A::Level_SwitchCameraBtn, 1, "", ShowCameraButton},
    {A::Level_SET_FOV, 0, "", Ask<&L::Set_Fov>},
    {A::Level_ShowShadow, 0, "", Ask<&L::ShowShadow>},
    {A::Level_Set_ShadowType, 0, "", Ask<&L::SetShadowType>},
    {A::Level_Reset_ShadowType, 0, "", Ask<&L::ResetShadowType>},
    {A::Level_SetFollowLightEnable, 0, "", Ask<&L::SetFollowLightEnable>},
    {A::Level_FadeIn, 0, "", Ask<&L::FadeIn>},
    {A::Level_FadeOut, 0, "", Ask<&L::FadeOut>},
    {A::Level_FadeInFadeOut, 0, "", Ask<&L::FadeInFadeOut>},
    {A::Level_Set_Screen_Post_Processing, 1, "", Ask<&L::SetScreenPostProcessing>},

    {A::Level_Start_PlotDialog, 1, "", StartDialog},
    {A::Level_Dup_PlotDialog, 1, "", StartDialogInFight},
    {A::Level_BranchPlotDialog, 2, "", BranchDialog},
    {A::Level_Plot_Effect, 3, "", PlayStoryEffect},
    {A::Level_ChangeSensibilityEvent, 1, "", Ask<&L::ChangeSensibilityEvent>},
    {A::LevelController_Play_Movie_Start, 1, "", Ask<&L::PlayMovie>},
    {A::Play_Timeline, 0, "", PlayTimeline},
    {A::Set_Next_Loading_Movie_Name, 1, "", SetLoadingMovie},
    {A::Level_playHug, 0, "", Ask<&L::PlayHug>},
    {A::Level_Guide_Event, 1, "", ShowGuide},
    {A::Level_InitCampSelect, 3, "", InitCampSelect},
    {A::Level_StartSelectCamp, 0, "", SelectCamp},
};

}  // namespace

void XoqComplexLevelController::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  // These two can't be rows of the table, since a step gets only the action and the words, while
  // they need the children of this controller's object.
  const bool isSwitch = action == A::LevelController_EnableObj || action == A::LevelController_DisableObj;
  if (isSwitch && args.empty())
    return XoqGameComplexUtil::LogError("LevelController_EnableObj should hava more one param pos");
  if (isSwitch)
    return action == A::LevelController_EnableObj ? SwitchItems<true>(*object, args)
                                                  : SwitchItems<false>(*object, args);

  // An action without a row runs through the loop and ends without a message.
  for (auto& row : kLevelActions) {
    if (row.action != action) continue;
    // Level_AI_Send with two words fails here, as 2 is less than 3, and logs its text.
    // Level_OpenXoqEmission with one word fails too, but silently, because its text is empty.
    if (args.size() >= row.least) {
      if (row.step) row.step(action, args);
    } else if (*row.error) {
      XoqGameComplexUtil::LogError(row.error);
    }
    return;
  }
}
