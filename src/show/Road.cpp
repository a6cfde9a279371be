/*
 * Plays a text of steps: the inner Play cuts a line into words, finds a function for the first in
 * a table and hands it all of them. The steps work through the game's own screens, input and
 * managers, and then let the game's time pass. Road::Wait and Until both do that in steps of
 * Hands::frame and look for broken truths after each one, but only Wait feeds the recording and
 * the frame times. A step that can't be done leaves by an exception, to which the inner Play adds
 * the road's name and the line. The outer Play takes a picture and passes the failure on.
 * SavePictures, SavePicture and SaveSheet write what the road leaves behind.
 */
#include "show/Road.h"

#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Others.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/chapters/worldmap/FightLevelTipsCon.h"
#include "features/guide/GuideMgr.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "lang/Numbers.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/send/Items.h"
#include "player/ActorCtrl.h"
#include "show/NamedWidgets.h"
#include "show/Recording.h"
#include "show/Show.h"
#include "show/Window.h"
#include "tools/Truths.h"
#include "tools/sandbox/TestBattleNew.h"
#include "tools/sandbox/TestScencePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/fight/FightUICommonPanel.h"

class GuideFightingPanel;
class LoginScreen;

namespace {

using Words = std::vector<std::string>;

// The default stands in only for a word that was left out. One that is there but can't be read as
// a number fails all the same: "press w" holds the key for 0.05 s, while "press w x" gives up.
float Number(const Words& words, size_t place, std::optional<float> otherwise = {}) {
  auto number = place < words.size() ? ParseNumber<float>(words[place]) : otherwise;
  // The optional is read right after this, so it counts on Give leaving by an exception and not
  // returning.
  if (!number) Give("a number is missing");
  return *number;
}

}  // namespace

// Games are played faster than any player could, but servers answer in their own time, unless they are kept in step:
// while the game lets nobody click because it waits for one, nothing is hurried.
static void LetOthersWork() { Others::GiveTime(UINetWaitting::KeepsInputAway() ? Hands::frame : 0.004f); }

// Asked after each frame in Until and Wait, so that a broken truth is reported at the line during
// which it broke and not at some later one.
static void AskForTruths() {
  if (auto broken = BrokenTruth(); !broken.empty()) Give(broken);
}

// Scenes are looked at without the screens that are open.
static void ShowScreens(bool on) {
  // Just the camera is switched. The screens stay open behind it, so steps that look for them
  // still find them.
  if (auto camera = EventCamera::Main()) camera->SetEnabled(on);
}
// Set by "figure" and read by "hold", so things go to the figure that was loaded last. It belongs
// to the file and not to a Road, so it outlasts one.
static Handle<SceneObject> lastFigure;

// All steps have one signature so that they fit in the table. words[0] is the name of the step
// itself, so arguments begin at 1, and words.at(1) throws if the first is missing, which Play
// reports like any other failure. Road names this struct as a friend: that is how steps reach
// frames_, SavePictures and Listen.
struct RoadSteps {
  using Step = void (*)(Road&, const Words&);
  static const Map<std::string, Step> kAll;

  static void Scene(Road& road, const Words& words) {
    bool isThere = false;
    // The level may come some frames later, so the callback just raises a flag and Until lets the
    // world go on meanwhile.
    AssetBundleManager::Instance()->StartLoadBundleLevel(
        "", words.at(1), [&](Shared<ResLoadParams>, Handle<Object>) { isThere = true; });
    // 200 frames are at least 4 s of the game's time. The camera is looked for only once the level
    // is there.
    if (!Until([&] { return isThere; }, 200) || !Camera::Main()) Give("there is no such scene, or no camera in it");
    ShowScreens(false);
    road.Wait(0.5f);
  }

  static void Open(Road& road, const Words& words) {
    auto* row = ScreenRow::OfClass(words.at(1));
    if (!row) Give("no screen is of this class");
    // An earlier "scene" or "fight" may have hidden the screens, and then this one would open
    // without being in any picture.
    ShowScreens(true);
    GameUIRoots::OpenUI(row->name);
    if (!Until([&] { return GameUIRoots::GetUI(row->name); }, 100)) Give("it doesn't open");
    road.Wait(0.6f);
  }
  static void Close(Road& road, const Words& words) {
    auto* row = ScreenRow::OfClass(words.at(1));
    if (!row) Give("no screen is of this class");
    GameUIRoots::CloseUI(row->name);
    road.Wait(0.5f);
  }

  // Asks before each frame, so nothing advances if the condition already holds. Running out of
  // patience is no failure here: it returns false, and the caller decides whether that matters.
  // Time spent here is neither recorded nor measured.
  template <class Holds>
  static bool Until(Holds holds, int patience = 1800) {  // frames of 0.02 s, or more shorter ones
    // Shorter frames get more of them, so that the patience lasts as long: 1800 frames of 0.02 s
    // are 36 s, and with frames of 0.01 s it becomes about 3600. Longer frames don't lower the
    // count.
    const int frames = std::max(patience, ToInt(static_cast<float>(patience) * 0.02f / Hands::frame));
    for (int i = 0; i < frames; i++) {
      if (holds()) return true;
      LetOthersWork();
      World::Advance(Hands::frame);
      AskForTruths();
    }
    return false;
  }
  static void Await(Road& road, const Words& words) {
    constexpr int kForOthers = 9000;  // frames: another player may still be fighting elsewhere
    // A first word that is the class of a screen decides it, and words after it are ignored.
    // Otherwise all the words together are a text to be seen.
    auto* row = ScreenRow::OfClass(words.at(1));
    const std::string text = Join({words.begin() + 1, words.end()}, " ");
    // Until calls this before each frame, so a question that comes up during the wait is answered
    // with yes as soon as nothing is in the way of its button, and the wait goes on.
    auto isThere = [&] {
      auto question = GameUIRoots::Get<FightLevelTips>();  // for who isn't strong enough
      if (question && question->control && Hands::Obstacle(question->control->btnYes).empty())
        Hands::Click(question->control->btnYes);
      return row ? static_cast<bool>(GameUIRoots::GetUI(row->name)) : IsTextSeen(text);
    };
    if (!Until(isThere, kForOthers)) Give(row ? "it never opens" : "that is never seen");
    road.Wait(1);
  }

  static void Back(Road& road, const Words&) {  // the arrow in the title bar
    auto back = TittleBar::instance ? TittleBar::instance->btnClose : nullptr;
    // The answer isn't looked at: when patience ends, the click is tried anyway.
    Until([&] { return Hands::Obstacle(back).empty(); });
    Hands::Click(back);
    road.Wait(0.6f);
  }

  static void Wait(Road& road, const Words& words) { road.Wait(Number(words, 1)); }

  static void Click(Road& road, const Words& words) {
    // Two arguments of which the first is a number mean a place. "click 5" has just one and so
    // looks for a widget called 5.
    if (words.size() == 3 && ParseNumber<float>(words[1])) {
      Until([] { return !UINetWaitting::KeepsInputAway(); });
      // Roads count y from the top, input counts it from the bottom: on a display 720 high, "click
      // 640 100" arrives at y = 620.
      Hands::Click(Vector2{Number(words, 1), static_cast<float>(Display::height) - Number(words, 2)});
    } else {
      std::string name = Join({words.begin() + 1, words.end()}, " ");
      // The widget is looked up anew each time, because it may appear, or be replaced by another,
      // only while this waits.
      Until([&] { return Hands::Obstacle(FindWidget(name)).empty(); });
      Hands::Click(FindWidget(name));
    }
    road.Wait(0.3f);
  }

  static void Drag(Road& road, const Words& words) {
    const auto height = static_cast<float>(Display::height);
    // Both heights are turned round as in Click.
    const Vector2 from{Number(words, 1), height - Number(words, 2)}, to{Number(words, 3), height - Number(words, 4)};
    Input::SetMousePosition(from);
    // The pointer gets a frame at its start before the button goes down, so that the drag begins
    // there and not where the mouse was before.
    road.Wait(Hands::frame);
    Input::SetKey(Keys::MouseLeft, true);
    // About twenty small moves with a frame after each, so that the game sees the pointer travel
    // with the button held instead of leaping to the end.
    for (float share = 0; share <= 1; share += 0.05f) {
      Input::SetMousePosition(from + (to - from) * share);
      road.Wait(Hands::frame);
    }
    Input::SetKey(Keys::MouseLeft, false);
    road.Wait(0.3f);
  }

  // Names joined by + go down together and come up together after the time given. A name is a
  // direction of the cross, a stick or trigger, or a key, and is tried in that order.
  static void Press(Road& road, const Words& words) {
    static const Map<std::string, int32> kKeys = {{"space", Keys::Space},          {"escape", Keys::Escape},
                                                  {"enter", Keys::Return},         {"tab", Keys::Tab},
                                                  {"left", Keys::MouseLeft},       {"right", Keys::MouseLeft + 1},
                                                  {"middle", Keys::MouseLeft + 2}, {"padA", Keys::Gamepad},
                                                  {"padB", Keys::Gamepad + 1},     {"padX", Keys::Gamepad + 2},
                                                  {"padY", Keys::Gamepad + 3},     {"padLB", Keys::Gamepad + 4},
                                                  {"padRB", Keys::Gamepad + 5},    {"padBack", Keys::Gamepad + 6},
                                                  {"padStart", Keys::Gamepad + 7}};
    // Sticks and triggers are axes and not keys, so each name stands for an axis and how far it is
    // pushed. Letting go sets that axis to 0.
    static const Map<std::string, std::pair<const char*, float>> kSticks = {
        {"stickUp", {"GamePad_Axis_Y", 1.0f}},
        {"stickDown", {"GamePad_Axis_Y", -1.0f}},
        {"stickLeft", {"GamePad_Axis_X", -1.0f}},
        {"stickRight", {"GamePad_Axis_X", 1.0f}},
        {"lookUp", {"GamePad_Right_Axis_Y", 1.0f}},
        {"lookDown", {"GamePad_Right_Axis_Y", -1.0f}},
        {"lookLeft", {"GamePad_Right_Axis_X", -1.0f}},
        {"lookRight", {"GamePad_Right_Axis_X", 1.0f}},
        {"padRT", {"TriggerRight", 1.0f}},
        {"padLT", {"TriggerLeft", 1.0f}}};
    // One function for both ways, so that whatever was put down is let go again. "crossUp" loses
    // its first five letters and sets AxisDirectionUp to 1 or 0. A name of one letter is its own
    // key code, and longer ones come from kKeys.
    auto hold = [&](bool held) {
      for (auto& name : Split(words.at(1), '+'))
        if (name.starts_with("cross"))
          Input::SetAxis("AxisDirection" + name.substr(5), held);
        else if (auto* stick = kSticks.Find(name))
          Input::SetAxis(stick->first, held ? stick->second : 0);
        else
          Input::SetKey(name.size() == 1 ? name[0] : kKeys.Or(name), held);
    };
    hold(true);
    road.Wait(Number(words, 2, 0.05f));  // heard, too, if somebody listens
    hold(false);
    // One more frame lets the game notice that the keys are up. Otherwise a second press of the
    // same key right after it could look like one long press.
    road.Wait(Hands::frame);
  }

  // The words come already split, so several spaces in the road become one here, and what follows
  // a # never arrives.
  static void Type(Road&, const Words& words) { Hands::Type(Join({words.begin() + 1, words.end()}, " ")); }

  static void ScreensAgain(Road&, const Words&) { ShowScreens(true); }

  // Hands out a copy of the template, so that moving it or giving it a parent leaves the loaded
  // one as it was. A callback without a model also ends the wait, and then the missing copy is the
  // failure, just as when nothing comes in 100 frames.
  static Handle<SceneObject> Load(const std::string& path) {
    Handle<SceneObject> copy;
    bool isLoaded = false;
    ResourceManager::Instance()->LoadResource(path, [&](Shared<ResLoadParams>, Handle<Object> model) {
      if (model) copy = model.As<SceneObject>()->Copy();
      isLoaded = true;
    });
    Until([&] { return isLoaded; }, 100);
    if (!copy) Give("there is no such template");
    return copy;
  }

  // Somebody or something to look at: path, x, z, turn, movement, part of it, height.
  static void Figure(Road&, const Words& words) {
    auto figure = lastFigure = Load(words.at(1));
    // The height is the seventh argument but the middle coordinate, so that roads on level ground
    // can leave it out: "figure PATH 0 3 180 standby" stands at (0, 0, 3), turned by 180.
    figure->SetPosition({Number(words, 2, 0), Number(words, 7, 0), Number(words, 3, 0)});
    figure->SetEulerAngles({0, Number(words, 4, 0), 0});
    auto animator = figure->Get<Animator>();
    // Without a movement in the line, the figure stays as it was loaded, and no time passes.
    if (!animator || words.size() < 6) return;
    // A movement that walks would otherwise carry the figure away from the place it was just
    // given.
    animator->applyRootMotion = false;
    animator->Play(words[5], Number(words, 6, 0));
    // If a part of the movement is named, the figure freezes there, so pictures of it show the
    // same pose. Without one the movement plays on.
    if (words.size() > 6) animator->speed = 0;
    World::AdvanceFor(0.12f);
  }
  static void Hold(Road&, const Words& words) {
    // The hand is found by its name in the skeleton, so a figure whose bones are called otherwise
    // can't hold anything.
    auto hand = lastFigure ? lastFigure->FindBelow("Bip001 R Hand") : nullptr;
    if (!hand) Give("nobody is there to hold it");
    Load(words.at(1))->SetParent(hand, false);
  }

  // From where, to where, how wide. The cameras of a level rest then.
  static void Look(Road&, const Words& words) {
    auto camera = Camera::Main();
    if (!camera) Give("there is no camera");
    XoqEventManager::SendToLevel("AllRealCameraEvents", XoqTriggerActionType::StopRealCamera);
    // Place before direction, since LookAt turns the camera from where it stands at that moment.
    // The six coordinates must all be given, and only the width has a default.
    camera->object->SetPosition({Number(words, 1), Number(words, 2), Number(words, 3)});
    camera->object->LookAt({Number(words, 4), Number(words, 5), Number(words, 6)});
    camera->fieldOfView = Number(words, 7, 50);
  }

  // The hero in a scene, and so many thornlings before it, or others: their number, how much life each has, and how far
  // away they begin.
  static void Fight(Road& road, const Words& words) {
    Scene(road, words);
    TestBattleNew::Open(words[1]);
    // The hero must be there with his object too, because his place is needed below. 600 frames
    // are at least 12 s.
    if (!Until([] { return AppGlobal::m_MainPlayer && AppGlobal::m_MainPlayer->m_EntityGo; }, 600))
      Give("no hero has come");
    auto hero = AppGlobal::m_MainPlayer;
    World::AdvanceFor(1.5f);
    GameUIRoots::Close<TestScencePanel>();
    GameUIRoots::Close<LoginScreen>();  // it would hold his keys
    Untaught(road, words);
    // Goes through a copy of the list, so it doesn't matter if the list changes while they are
    // moved. Their AI is turned off so that they don't come back from there.
    for (auto& foe : std::vector(BattleLogicManager::Instance()->enimyEntities)) {  // those of the level stand aside
      if (auto monster = foe.As<EntityMonsterNormal>()) {
        monster->isUseAI = false;
        monster->m_ActorCtrl->SetAIEnable(false);
      }
      foe->SetPosition({80, 0, 80}, Vector3::forward);
    }
    const auto count = static_cast<int32>(Number(words, 2, 3));
    std::vector<Handle<EntityMonsterNormal>> foes;
    for (int32 i = 0; i < count; i++) {
      auto scene = Scenes::FindComponent<TestBattleNew>();
      scene->CreateEnermy(static_cast<int32>(Number(words, 3, 2005)), static_cast<int32>(Number(words, 4, 300)), false,
                          false, 1);
      World::AdvanceFor(0.3f);
      // One that didn't come is left out, so foes may hold fewer than count.
      if (!scene->curMonster) continue;
      foes.push_back(scene->curMonster);
      // New ones wait far off as well, until all of them are made, and are then set before the
      // hero together.
      foes.back()->SetPosition({80, 0, 80}, Vector3::forward);
      auto& unit = *foes.back()->monsterInfo;
      unit.grabType = static_cast<UnitGrabType>(unit.monsterProperty->grab_type());  // as in a level
    }
    World::AdvanceFor(2);  // until they have taken shape
    for (size_t i = 0; i < foes.size(); i++) {
      // In radians, a fan around the z axis of the world, wherever the hero looks. Three foes
      // stand at -0.7, about -0.03 and about 0.63. A single one stands straight ahead at 0, where
      // the formula would put it to one side.
      const float angle = count > 1 ? 2 * static_cast<float>(i) / static_cast<float>(count) - 0.7f : 0;
      const Vector3 way{std::sin(angle), 0, std::cos(angle)};  // before it
      // The way points from the hero to the foe, so its opposite makes the foe face him.
      foes[i]->SetPosition(hero->GetPos() + way * Number(words, 5, 4), -way);
    }
    Scenes::FindComponent<TestBattleNew>()->hasWindows = false;
  }

  // Until a monster's blow has come so far, from 0 to 1.
  static void Blow(Road& road, const Words& words) {
    // Monsters whose AI is off don't count, so those that "fight" has put aside can't end the
    // wait.
    auto strikes = [part = Number(words, 1, 0)](const Handle<EntityBase>& foe) {
      auto monster = foe.As<EntityMonsterNormal>();
      return monster && monster->isUseAI && monster->GetCurStateName().starts_with("attack") &&
             monster->CurAnimCtrl()->NowAnimNormalTimeClamp01() >= part;
    };
    // A reference to the list itself and not a copy, so foes that join during the wait are seen
    // too.
    auto& foes = BattleLogicManager::Instance()->enimyEntities;
    for (int i = 0; i < 600; i++) {
      if (std::any_of(foes.begin(), foes.end(), strikes)) return;
      // Wait goes in whole frames, so half of one still advances exactly one. Being well below a
      // frame, it can't turn into two by rounding.
      road.Wait(Hands::frame / 2);
    }
    Give("nobody strikes");
  }

  // A skill of the hero that has no button, by its key: u, i or o.
  static void Use(Road&, const Words& words) {
    auto hero = AppGlobal::m_MainPlayer;
    // Only the first letter of the word is looked at. Play drops empty words, so there is one.
    auto* skill = hero ? hero->m_ActorCtrl->skillUseCtrl->KeySkillActionMap().Find(words.at(1)[0]) : nullptr;
    if (!skill) Give("nobody is there who has it");
    (*skill)();
    World::Advance(Hands::frame);
  }

  static void Health(Road& road, const Words& words) {
    if (!AppGlobal::m_MainPlayer) Give("there is no hero");
    FightUICommonPanel::EnableHPLock = false;  // of test fights
    UnitRoleInfo& role = *AppGlobal::m_MainPlayer->roleInfo;
    // A share of the most he can have: with 500 of it, "health 0.2" leaves him 100.
    role.SetHp(ToInt(static_cast<float>(role.HpMax()) * Number(words, 1)));
    road.Wait(0.3f);
  }

  static void Wear(Road& road, const Words& words) {
    auto hero = AppGlobal::m_MainPlayer;
    auto row = DataManager::Instance()->GetFashionDataById(static_cast<int32>(Number(words, 1)));
    if (!hero || !row) Give("one of them isn't there");
    hero->fashionInfo = MakeShared<LoadFashionInfo>(row);
    auto worn = MakeShared<Proto::Com::FashionNetInfo>();
    AddWearInfo(*worn, {FashionInfoManager::Wearer()}, 1);
    // The player's list is replaced and not added to: this is the only fashion in it afterwards.
    // The hero and the list get the same row, so that both agree on what he wears.
    Store()->FashionInfo()->FashionInfoList() = {MakeShared<FashionInfo>(FashionInfo{worn, row})};
    hero->SwitchActualModelByTest(hero->roleInfo->property_id, static_cast<int32>(Number(words, 2, 0)));
    road.Wait(0.5f);
  }

  // The hero steps beside a thing: its name, how far to its side and before it.
  static void Stand(Road& road, const Words& words) {
    auto thing = Scenes::Find(words.at(1));
    auto hero = AppGlobal::m_MainPlayer;
    if (!thing || !hero) Give("one of them isn't there");
    // The offset goes along the axes of the world, however the thing itself is turned: "stand
    // GuildDoor 0 -2" puts him 2 m from it towards smaller z, at its height.
    hero->m_EntityGo->SetPosition(thing->Position() + Vector3{Number(words, 2, 0), 0, Number(words, 3, 0)});
    road.Wait(0.5f);
  }

  // Something that the hero would get later on.
  static void Have(Road& road, const Words& words) {
    // Must come before the request, since it is what makes the server grant it. If nobody has set
    // favour, this call throws and the line fails.
    road.favour();
    CClientSendMessage::SendItemGetItem(ToInt(Number(words, 1)), ToInt(Number(words, 2, 1)));
    road.Wait(0.5f);
  }

  // Where the camera, the hero or anything else stands; of a place in the picture what the mouse would hit.
  static void Tell(Road&, const Words& words) {
    if (words.size() == 3 && ParseNumber<float>(words[1])) {
      auto there = EventCamera::Pick({Number(words, 1), static_cast<float>(Display::height) - Number(words, 2)});
      std::printf("%s\n", there ? there->Path().c_str() : "nothing");
      return;
    }
    auto name = Join({words.begin() + 1, words.end()}, " ");
    auto hero = AppGlobal::m_MainPlayer;
    // These two names come first, so an object of the scene that is itself called "hero" or
    // "camera" can't be asked about.
    auto thing = name == "hero"     ? hero ? hero->m_EntityGo : nullptr
                 : name == "camera" ? AppGlobal::MainCamera()
                                    : Scenes::Find(name);
    if (!thing) Give("it isn't there");
    const Vector3 place = thing->Position(), turn = thing->EulerAngles();
    std::printf("%s at %.2f %.2f %.2f, turned %.0f %.0f\n", thing->Path().c_str(), place.x, place.y, place.z, turn.x,
                turn.y);
  }

  // A player who does what the tutorial shows, for so long: clicks what it marks, reads what it says.
  static void Obey(Road& road, const Words& words) {
    // One round each half second: "obey 3" makes six of them.
    for (float left = Number(words, 1, 10); left > 0; left -= 0.5f) {
      auto guide = GuideMgr::Instance;
      if (!guide) Give("there is no tutorial here");
      // What is marked comes before the mask, and the break leaves it at one click a round, so
      // that the game can answer before the next. The guide is fetched anew each time because it
      // may change in between.
      for (auto& shown : {guide->mBtnCloneParent->object, guide->spMask->object})
        if (Hands::Obstacle(shown).empty()) {
          Hands::Click(shown);
          break;
        }
      road.Wait(0.5f);
    }
  }

  // The tutorial is over, so that nothing covers what is clicked and each key does its work.
  static void Untaught(Road&, const Words&) {
    // No tutorial is no failure here. "fight" calls this in any case, whether one runs or not.
    if (auto guide = GuideMgr::Instance) guide->SkipAll();
    GameUIRoots::Close<GuideFightingPanel>();
  }

  // Another road first.
  static void Walk(Road& road, const Words& words) {
    std::ifstream file(words.at(1));
    if (!file) Give("there is no such road");
    std::stringstream text;
    text << file.rdbuf();
    // Calls the inner Play, so a failure inside is wrapped by both roads: the message names the
    // line of the outer one first, then that of the inner one. The picture is still taken just
    // once, by the outermost.
    road.Play(Split(text.str(), '\n'), 0, words[1]);
  }

  static void Picture(Road& road, const Words& words) { road.SavePictures(words.at(1)); }
  static void Listen(Road& road, const Words& words) { road.Listen(words.size() > 1 ? words[1] : ""); }

  // As if the cable had been pulled.
  static void Cut(Road& road, const Words&) {
    if (!road.cut) Give("there is no server to lose");
    road.cut();
  }

  // The hero fights by itself until a screen opens, or gives up: class, s. "won" instead: until nobody is left, and
  // then he is the player's again. Only s: just for so long.
  static void Battle(Road& road, const Words& words) {
    auto* row = ScreenRow::OfClass(words.at(1));
    // The first word decides the kind of wait: a screen's class, a time, or "won". Reading
    // words[1] is in range because at(1) above has already thrown if it is missing.
    const auto time = ParseNumber<float>(words[1]);
    const bool untilWon = words[1] == "won";
    if (!row && !time && !untilWon) Give("no screen is of this class");
    bool hasBegun = false;
    auto isOver = [&] {
      if (row) return static_cast<bool>(GameUIRoots::GetUI(row->name));
      const bool hasFoes = BattleLogicManager::Instance()->EnimyExist();
      // Remembers that foes were there at all. Without it, "battle won" would be over before the
      // first of them has come.
      hasBegun |= hasFoes;
      return untilWon && hasBegun && !hasFoes;
    };
    // The button moves on from whatever stage is set, so it is clicked only in the expected one.
    // Clicking it blindly each second would turn the automatic fight off again.
    auto turnAuto = [](int32 from) {
      auto panel = GameUIRoots::Get<FightUICommonPanel>();
      if (panel && AppGlobal::iAutoFightStage == from) panel->ClickAutoFightButton();
    };
    // Goes by whole seconds: "battle 2.5" makes three rounds and so lasts 3 s. Where an end is
    // awaited, the second argument is the limit, 300 s if it is left out.
    for (float left = time ? *time : Number(words, 2, 300); left > 0 && !isOver(); left -= 1) {
      turnAuto(0);
      road.Wait(1);
    }
    if (untilWon) turnAuto(2);
    // Time that runs out is the wanted end if a time was asked for, and a failure otherwise.
    if (!time && !isOver()) Give("the fight has no end");
  }

  // Foes fall as soon as they are seen, until a screen opens, or for so long: for what comes after them.
  static void Fell(Road&, const Words& words) {
    auto* row = ScreenRow::OfClass(words.at(1));
    const auto time = ParseNumber<float>(words[1]);
    if (!row && !time) Give("no screen is of this class");
    auto isOver = [&] {
      auto logic = BattleLogicManager::Instance();
      auto panel = GameUIRoots::Get<FightUICommonPanel>();
      // Only on the way to a screen: once nobody is left, the automatic fight leads the hero on to
      // the next foes. With a mere time he stays where he is.
      if (row && panel && !logic->EnimyExist() && AppGlobal::iAutoFightStage == 0) panel->ClickAutoFightButton();
      // Goes through a copy, since killing one may take it out of the list that is being walked
      // through.
      for (auto& foe : std::vector(logic->enimyEntities))
        if (foe->m_EntityGo && foe->m_EntityGo->ActiveInHierarchy())
          logic->KillMonster(foe->GetUnitInfo()->property_id);
      return row && GameUIRoots::GetUI(row->name);
    };
    // With a time isOver never holds, so Until runs to its end, and its false is no failure.
    if (!Until(isOver, time ? ToInt(*time / Hands::frame) : 12000) && !time) Give("the fight has no end");
  }

  // Memory, and how long the game's own work in a frame has taken since the last time.
  static void Measure(Road& road, const Words&) {
    long pages = 0;
    // The first number in statm is the whole address space, the second what is really in memory.
    // Reading twice into the same variable keeps the second, counted in pages.
    std::ifstream("/proc/self/statm") >> pages >> pages;
    auto& frames = road.frames_;
    // Bytes become MB by the shift, which comes after the product: 51200 pages of 4096 bytes are
    // 200 MB.
    std::printf("%ld MB, %.2f ms a frame, at most %.1f\n", pages * sysconf(_SC_PAGESIZE) >> 20,
                frames.count ? frames.total / frames.count : 0, frames.longest);
    std::fflush(stdout);
    // Begins anew, so the next "measure" covers just the time since this one.
    frames = {};
  }
};

// The names are those used in roads, and some differ from the function: "camera" is Look. "repeat"
// isn't among them, because it needs the lines that follow, and Play handles it itself.
const Map<std::string, RoadSteps::Step> RoadSteps::kAll = {
    {"scene", &Scene}, {"open", &Open},     {"close", &Close},       {"await", &Await}, {"screens", &ScreensAgain},
    {"wait", &Wait},   {"click", &Click},   {"press", &Press},       {"type", &Type},   {"figure", &Figure},
    {"hold", &Hold},   {"camera", &Look},   {"picture", &Picture},   {"fight", &Fight}, {"tell", &Tell},
    {"obey", &Obey},   {"stand", &Stand},   {"untaught", &Untaught}, {"back", &Back},   {"walk", &Walk},
    {"cut", &Cut},     {"battle", &Battle}, {"measure", &Measure},   {"use", &Use},     {"blow", &Blow},
    {"fell", &Fell},   {"listen", &Listen}, {"health", &Health},     {"drag", &Drag},   {"wear", &Wear},
    {"have", &Have},
};

Road::Road(Window& window, std::string folder) : window_(window), folder_(std::move(folder)) {}
// Stands here because the header only declares Recording, and the unique_ptr needs the whole class
// to delete it.
Road::~Road() = default;

void Road::Listen(const std::string& name) {
  // The old recording ends before the new one is made. In a single assignment the new one would
  // begin first, and the two would overlap, even under the same name.
  recording_ = nullptr;
  if (!name.empty()) recording_ = std::make_unique<Recording>(folder_ + "/" + name);
}

void Road::Play(const std::string& text, const std::string& name) {
  try {
    Play(Split(text, '\n'), 0, name);
  } catch (const std::exception&) {
    // Folder and ending are dropped: a failure in tools/journeys/veteran.txt gives veteran-failed.
    // It is taken before the failure is passed on, while the game still stands where it stopped.
    Guard("a picture of the failure", [&] { SavePictures(std::filesystem::path(name).stem().string() + "-failed"); });
    throw;
  }
}

// Plays from the line first to the end. Blank lines and comments are passed over but still
// counted, so the numbers in messages are those an editor shows.
void Road::Play(const std::vector<std::string>& lines, size_t first, const std::string& name) {
  for (size_t number = first; number < lines.size(); number++) {
    const std::string& line = lines[number];
    Words words;
    for (auto& word : Split(line.substr(0, line.find('#')), ' '))
      if (!Trim(word).empty()) words.emplace_back(Trim(word));
    if (words.empty()) continue;
    if (words[0] == "repeat") {
      // The rest of the lines is played by a call of its own for each time, so this one returns
      // afterwards. A second "repeat" further down multiplies: 2 and then 3 play what follows the
      // second six times. As this stands outside the try, a failure in there is wrapped once and
      // not again for each "repeat" around it.
      for (auto times = static_cast<int32>(Number(words, 1)); times > 0; times--) Play(lines, number + 1, name);
      return;
    }
    try {
      auto* step = RoadSteps::kAll.Find(words[0]);
      if (!step) Give("there is no such step");
      (*step)(*this, words);
    } catch (const std::exception& failure) {
      // Lines are counted from 0 here and from 1 in the message, which reads like "mail.txt:3:
      // open MailScreen: it doesn't open".
      Give(name + ":" + std::to_string(number + 1) + ": " + std::string(Trim(line)) + ": " + failure.what());
    }
  }
}

void Road::Wait(float seconds) {
  // Goes by whole frames and rounds up: 0.05 s with frames of 0.02 s are three frames, so 0.06 s.
  // With 0 nothing happens.
  for (float passed = 0; passed < seconds; passed += Hands::frame) {
    LetOthersWork();
    // The clock starts after the others had their time, so that waiting for servers doesn't count
    // as the game's work.
    const auto start = std::chrono::steady_clock::now();
    World::Advance(Hands::frame);
    frames_.Add(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    if (recording_) recording_->Add(Hands::frame);
    AskForTruths();
  }
}

void Road::SavePictures(const std::string& name) {
  // With one size or none, the picture is taken of the display as it is, and its name stays
  // without a size.
  if (sizes.size() < 2) return SavePicture(name);
  const std::pair before{Display::width, Display::height};
  auto resize = [&](std::pair<int, int> size) {
    window_.Resize(size.first, size.second);
    // The screens get time to follow the new size. So the game moves on between the pictures, and
    // they don't show quite the same moment.
    Wait(0.2f);
  };
  for (auto& size : sizes) {
    resize(size);
    SavePicture(name + "-" + std::to_string(size.first) + "x" + std::to_string(size.second));
  }
  resize(before);
}

void Road::SavePicture(const std::string& name) {
  // Drawing is switched on just for the two tiny steps below, which move the game by 2 ms in all.
  Show::isSeen = true;
  for (int i = 0; i < 2; i++) World::Advance(0.001f);  // the second shows previews that the first has drawn
  Show::isSeen = false;
  Pixels picture = window_.Picture();
  if (picture.IsEmpty()) empty.push_back(name);
  pictures.push_back(folder_ + "/" + name + ".png");
  if (tellsFaults)
    for (auto& fault : Show::Faults()) std::printf("%s: %s\n", name.c_str(), fault.c_str());
  picture.SavePng(pictures.back());
  // Only the small one is kept for the sheet. The full picture goes when this returns.
  small_.push_back(picture.Smaller(4));
}

void Road::SaveSheet() const {
  constexpr int kColumns = 4, kGap = 4;
  int width = 0, height = 0;
  for (auto& one : small_) width = std::max(width, one.width + kGap), height = std::max(height, one.height + kGap);
  // Rounded up, so that a last row that isn't full counts too: five pictures make two rows.
  int rows = (static_cast<int>(small_.size()) + kColumns - 1) / kColumns;
  Pixels sheet(width * kColumns, height * rows);
  for (int i = 0; i < static_cast<int>(small_.size()); i++) {
    const Pixels& one = small_[static_cast<size_t>(i)];
    // Row by row, three values a pixel. All cells have the size of the largest picture plus the
    // gap. The first pictures get the highest y: with two rows, pictures 0 to 3 begin at y =
    // height and the fifth at y = 0.
    for (int y = 0; y < std::min(one.height, height); y++)
      std::copy_n(one.At(0, y), std::min(one.width, width) * 3,
                  sheet.At(i % kColumns * width, (rows - 1 - i / kColumns) * height + y));
  }
  sheet.SavePng(folder_ + "/sheet.png");
}
