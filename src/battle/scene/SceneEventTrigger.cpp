/*
 * Makes places in the city usable through one component that picks its behaviour by the name of
 * its object. Creation puts a trigger box with this component at an anchor. When the hero steps
 * in, a door leads him away at once, while another place puts a button on the city screen, whose
 * click comes back to the matching method. These methods open a screen, send a request or run a
 * short play as a routine. What has been seen is stored as a sign string with the role, so
 * changing a key makes it count as unseen again.
 */
#include "battle/scene/SceneEventTrigger.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/timeline/VirtualCamera.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/city/MainCitySacrificeRedemptionEffCtrl.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityTimeGemCtrl.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/guide/GuideTypes.h"
#include "features/guild/GuildAltar.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionManager.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "fx/AnimCtrl.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/records/Roles.h"
#include "net/send/Chapters.h"
#include "net/send/City.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

// These are named only as template arguments of GameUIRoots::Open, so declarations are enough.
class FashionScreen;
class PassportScreen;
class WorldTreeRewardScreen;

// Compared with the object's name letter for letter. A name that matches nothing ends in
// OnClickBtnNpcFun, which expects a number.
static constexpr const char* kLevels = "EventTrigger";
static constexpr const char* kModes = "EventTriggerFunction";
static constexpr const char* kGold = "EventTriggerGoldCoin";
static constexpr const char* kDrama = "EventDramaTrigger";
static constexpr const char* kToCamp = "EventTriggerGuildCamp";
static constexpr const char* kToCity = "EventTriggerMainCity";

// The hero is known by his object's name alone, so renaming that object would silence every
// trigger.
static bool IsHero(const Collider& collider) { return collider.object->name == "hero"; }

static bool IsGuildOpen() { return DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem); }

void SceneEventTrigger::CreateSceneEventTrigger(const std::string& path, Handle<SceneObject> anchor, Vector3 size,
                                                const std::string& name) {
  if (name == kToCamp && !IsGuildOpen()) return;
  // Everything is captured by value because loading may finish after this function has returned.
  auto make = [anchor, size, name](Handle<SceneObject> asset) {
    // The anchor may have gone while the template was loading, and then there is no place to put
    // anything.
    if (!anchor) return;
    // A loaded asset is a shared template, so a copy goes into the scene. Without one, a bare
    // object is enough.
    auto place = asset ? asset->Copy() : SceneObject::Create(name);
    place->SetPosition(anchor->Position());
    place->SetForward(anchor->Forward());
    if (auto altar = place->Get<GuildAltarCampControl>()) altar->SetAltarId(2100);
    // A copy comes with its template's name, but the name decides what the trigger does. An empty
    // name keeps the template's.
    if (!name.empty()) place->name = name;
    // A box that the template brings along is kept as it is, and the given size then has no
    // effect.
    if (!place->Get<BoxCollider>()) {
      auto area = place->Add<BoxCollider>();
      area->isTrigger = true;
      area->size = size;
    }
    // Added last, when the object has its final name and its box, both of which the component
    // relies on.
    place->Add<SceneEventTrigger>();
  };
  const std::string altar =
      name == "904" ? GuildData::GetGuildAltarModelByCampId(Store()->GuildNetInfo()->guildCamp) : "";
  // Path "null" with name "904" gives the altar model of the guild's camp. "null" with "905" gives
  // an empty path and so a bare place. With another path, the altar model is ignored.
  const std::string& wanted = path == "null" ? altar : path;
  if (wanted.empty()) return make(nullptr);
  ResourceManager::Instance()->LoadResource(
      wanted, [make](Shared<ResLoadParams>, Handle<Object> loaded) { make(loaded.As<SceneObject>()); });
}

// The handler captures nothing, so it stays valid after this trigger is gone, and each further
// trigger registers the same behaviour again.
void SceneEventTrigger::Start() {
  ProxyUser::Instance()->SetOpenLevelSect([] {
    Click();
    onInteractEvent();
  });
}

void SceneEventTrigger::onInteractEvent() { GameUIRoots::Open<LevelSelectPanel>(); }

// ---- The hero comes and goes

void SceneEventTrigger::OnTriggerEnter(Handle<Collider> other) {
  if (!IsHero(*other)) return;
  const bool isDoor = object->name == kToCamp || object->name == kToCity;
  if (isDoor && AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl->IsMovingNavTarget()) return;  // led past it, or to it
  if (isDoor && (AppGlobal::isInPvp || UINetWaitting::KeepsInputAway())) return;  // he runs on while a room opens
  // Set only after the refusals above, so a door that was passed by doesn't count. The flag is
  // static and shared by all triggers.
  enterTreeArea = true;
  if (object->name == kToCamp)
    GoToHall();
  else if (object->name == kToCity)
    LeaveFor(AppGlobal::MainCityId(), GameAppState::MainCity);
  else
    Offer(true);
}

// The button comes back when the leaving of another trigger has hidden it.
void SceneEventTrigger::OnTriggerStay(Handle<Collider> other) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  // OnTriggerEnter checks for the hero itself, so the collider can be passed on untested. For a
  // door this also repeats an attempt that was refused on entry. The gold is left out and is
  // offered on entry only.
  if (city && !city->btnInteractIsShow && object->name != kGold) OnTriggerEnter(other);
}

void SceneEventTrigger::OnTriggerExit(Handle<Collider> other) {
  if (IsHero(*other)) enterTreeArea = false;
  Offer(false);
}

// Names in the first table use the interaction button, all others the function button. Without a
// city screen nothing happens.
void SceneEventTrigger::Offer(bool show) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!city) return;
  using Use = void (SceneEventTrigger::*)();
  // The tables hold methods, not objects, so one set built at the first call serves every trigger.
  // The lambda below binds the chosen method to this one.
  static const Map<std::string, Use> interactions = {{kLevels, &SceneEventTrigger::OpenBook},
                                                     {kGold, &SceneEventTrigger::OpenGoldBox},
                                                     {kDrama, &SceneEventTrigger::OpenDrama},
                                                     {kModes, &SceneEventTrigger::OpenModes}};
  static const Map<std::string, Use> functions = {{"PassPosByMaincity", &SceneEventTrigger::OnClickPassFun},
                                                  {"FashionPosByMaincity", &SceneEventTrigger::OnClickFashionFun},
                                                  {"OnhookByMaincity", &SceneEventTrigger::OnClickHookRewardFunc}};
  auto clicked = [this](Use use) {
    return MainCityScreen::Clicked(this, [this, use](Handle<SceneObject>) { (this->*use)(); });
  };
  if (auto* use = interactions.Find(object->name)) {
    // Hiding doesn't ask CanOffer: a button must be able to go even when its offer has lapsed
    // since it was shown.
    if (!show || CanOffer()) city->ShowInteractBtn(show, clicked(*use));
  } else {
    city->ShowFuncBtn(show, clicked(functions.Or(object->name, &SceneEventTrigger::OnClickBtnNpcFun)));
  }
}

// The modes need area 8 to be active and the gold an unopened chest; any other place can always be
// offered. AreaInfo is read for the gold only, since the comparison before it settles the rest.
bool SceneEventTrigger::CanOffer() const {
  auto store = Store();
  if (object->name == kModes) return store->AreaIsActive(8);
  return object->name != kGold || !HaveGetChest(*store->AreaInfo());
}

// ---- Functions

void SceneEventTrigger::OnClickPassFun() {
  Click();
  if (Store()->PassportInfo()->IsInActivity())
    GameUIRoots::Open<PassportScreen>();
  else
    Tip("uiEventNotOpen");
}
void SceneEventTrigger::OnClickFashionFun() {
  Click();
  GameUIRoots::Open<FashionScreen>();
}
void SceneEventTrigger::OnClickHookRewardFunc() {
  Click();
  // Set before the request goes out, so that the answer can't arrive ahead of it.
  Store()->IsRequestOpenHookRewardsScreen = true;  // with the answer
  CClientSendMessage::SendChapterHookRewardsInfoGetReq();
}
void SceneEventTrigger::OnClickBtnNpcFun() {
  Click();
  // An object named "904" calls function 904. A name that isn't a number is logged and goes no
  // further.
  auto function = ParseNumber<int32>(object->name);
  if (!function) return Console::Error("This place has no function: " + object->name);
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->InvokeFuncBtn(*function, object);
}

// ---- The gold

static void Hide(Handle<Component> component) {
  if (component) component->object->SetActive(false);
}

void SceneEventTrigger::OpenGoldBox() {
  Click();
  SoundManager::PlaySound(100014);
  auto props = MainCityTimeLineCtrl::Instance;
  const Handle<Animator> chest = props ? props->blackAnimated_Gold_eff : nullptr;
  if (chest) chest->Play("die");
  // The key contains the role's id: role 42 stores its sign under "maincityBoxGold42".
  CClientSendMessage::SaveRoleSignStrValue("maincityBoxGold" + std::to_string(Store()->roleId), "1");
  // With its object switched off, this place can't be offered again, so the button is withdrawn by
  // hand below and doesn't wait for the hero to leave.
  object->SetActive(false);
  if (props) Show(props->JieSuan_Boss_BaoZha_eff, true);
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowInteractBtn(false, nullptr);
  // Runs on the game runner because this trigger's object is inactive by now. The lambda takes the
  // chest along and not the trigger. The reward is asked for 1.2 s after the animation has
  // started.
  AppGlobal::mGameRunner->DelayInvoke(1.2f, [chest] {
    CClientSendMessage::SendGetAreaChestReq();
    Hide(chest);
  });
}

void SceneEventTrigger::OpenModes() {
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->OnClickWanfa();
}

// ---- Little plays

namespace {

// The city waits for it: neither its buttons nor the joystick are there.
class CityPlay {
 public:
  // The play lasts as long as this object: made as a local in a routine, it lives through the
  // waits and ends with its scope. The camera brain is switched on before the play, so that the
  // play's first frame finds it working.
  explicit CityPlay(Handle<SceneObject> play) : play_(play) {
    auto camera = Camera::Main();
    brain_ = camera ? camera->Get<VirtualCameraBrain>() : nullptr;
    if (brain_) brain_->SetEnabled(true);
    play_->SetActive(true);
  }
  // Without a director the length is 0, and a caller that waits for it goes on almost at once.
  float Length() const {
    auto director = play_->Get<TimelineDirector>();
    return director ? director->Duration() : 0;
  }
  // Undoes the constructor. A destructor is noexcept by default, so an exception that got out of
  // it would end the program.
  ~CityPlay() {
    Guard("the end of a play in the city", [this] {
      if (brain_) brain_->SetEnabled(false);
      Show(play_, false);
    });
  }

 private:
  // The holds come first and are const: they are in place before the constructor's body starts the
  // play, and are released after the destructor's body has hidden it. Nobody can let go of them
  // earlier.
  const Held<HoldJoystick> joystick_{true};
  const Held<HideCity> city_{true};
  Handle<SceneObject> play_;
  Handle<VirtualCameraBrain> brain_;
};

// Asks and marks in one step. The sign is saved before the play starts, so a play that is broken
// off still counts as seen.
bool IsFirstTime(const char* sign) {
  const bool isFirst = Store()->GetSignStrValue(sign).empty();
  if (isFirst) CClientSendMessage::SaveRoleSignStrValue(sign, "1");
  return isFirst;
}

}  // namespace

void SceneEventTrigger::OpenBook() {
  Click();
  StartRoutine(OnClickPlayTimeLine());
}

// Returns true if the click has been used up by the present. If TotalTimes() were 10, 6 sacrifices
// and 4 rescues would be enough, 6 and 3 wouldn't. If the progress object isn't in the scene, the
// result is false and the click opens the book as usual.
static bool TakePresent() {
  using Progress = MainCitySacrificeRedemptionEffCtrl;
  auto role = Store()->RoleBaseInfo;
  if (role->get_savior_sacrifice_present() || role->scrifice_times() + role->savior_times() < Progress::TotalTimes())
    return false;
  auto place = CommonUtil::Find("TimeLine/S_City01_Grey_Library_RS_eff(Clone)");
  auto progress = place ? place->Get<Progress>() : nullptr;
  if (!progress) return false;
  progress->GetPresent();
  Tip("PushTipCompletionReward", {std::to_string(Progress::TotalTimes())});
  return true;
}

// The hero goes to the tree and the book opens. The levels come up while it still moves, and cover the end.
Routine SceneEventTrigger::OnClickPlayTimeLine() {
  auto forgetLevel = [] { GameAppStateManager::Instance()->backToWorld = 0; };  // which the map would have shown
  if (TakePresent()) co_return forgetLevel();
  auto props = MainCityTimeLineCtrl::Instance;
  // Without the props the levels open directly, and the level to return to is kept for the map.
  if (!props || !props->Book_timeline || !props->BookShot_timeline) {
    onInteractEvent();
    co_return;
  }
  const bool isFirst = IsFirstTime("maincityPlayLevelTimeLine");
  // Made after the early exits, so those never take the controls away. It lives to the end of the
  // routine, through both waits.
  CityPlay scene(isFirst ? props->Book_timeline : props->BookShot_timeline);
  // Of a play of 10 s, the levels come after 9 s the first time and after 9.5 s later on.
  const float untilLevels = scene.Length() * (isFirst ? 0.9f : 0.95f);
  // Must be paired with the Show at the end, which is reached whether or not the levels open.
  Show(props->Book_obj, false);
  SoundManager::PlaySound(isFirst ? 100012 : 100013);
  // A timer set under this tag before the click could otherwise still go off during the play.
  TimerBehaviour::Instance()->RemoveTimer("openHugFinishTag");
  auto hero = AppGlobal::m_MainPlayer;
  hero->SetPosition({-1.514f, -6.82432f, 0.65f}, Vector3::back);
  // Behind him: from the other side the player would see his face, and through the book.
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_FixCameraPos);
  auto movements = hero->m_ActorCtrl->m_AnimCtrl;
  if (!movements->NowAnimIsName("npcbaobao_2")) movements->Play("npcbaobao_1");  // he may still sit there
  if (props->tree) props->tree->Play("item01_Hugtree_joke1_H_1");
  AWAIT(Seconds(untilLevels));
  // Or a friend has taken him into a room, or out of the city; or a page was on its way when he came here.
  const bool isCityAbove = GameUIRoots::CheckIfTopmostScreen().Get() == GameUIRoots::Get<MainCityScreen>().Get();
  // The state is checked after the wait, not before, because it may have changed meanwhile. If a
  // condition fails, only the opening is skipped and the tidying below still happens.
  if (!AppGlobal::isInPvp && GameAppStateManager::IsIn(GameAppState::MainCity) && isCityAbove) {
    onInteractEvent();
    // The panel may take some time to appear, and the city stays hidden until then. The limit of 2
    // s, fixed once when the wait begins, keeps a panel that doesn't come from holding the
    // controls for good.
    AWAIT(Until([end = Time::time + 2] { return GameUIRoots::Get<LevelSelectPanel>() || Time::time > end; }));
  }
  if (!GameUIRoots::Get<LevelSelectPanel>()) forgetLevel();
  hero->ChangeMotionState(MotionState::SLEEP);
  Show(props->Book_obj, true);
}

void SceneEventTrigger::OpenDrama() {
  Click();
  StartRoutine(OnClickPlayDrama());
}

// The door of the gems plays once; then it leads to its rewards.
Routine SceneEventTrigger::OnClickPlayDrama() {
  constexpr const char* kSeen = "maincityPlayDramaTimeLine";
  constexpr size_t kArea = 5;
  auto props = MainCityTimeLineCtrl::Instance;
  // Both the play and the door further down are looked up below this one area.
  auto area = props ? props->FragmentTimelines[kArea] : nullptr;
  auto play = area ? area->Find("S_City01_Grey_Library_Stage_FragmentTimeline011") : nullptr;
  // A missing play is treated like one already seen, so the rewards can be reached either way.
  if (!play || Store()->GetSignStrValue(kSeen) == "1") {
    GameUIRoots::Open<WorldTreeRewardScreen>();
    co_return;
  }
  {
    // The inner block ends the play and gives the controls back before the sign is saved and the
    // guide is told.
    CityPlay scene(play);
    auto hero = AppGlobal::m_MainPlayer->m_EntityGoTemp;
    hero->SetActive(false);
    AWAIT(Seconds(scene.Length()));
    Show(hero, true);
  }
  // Saved after the play, unlike the book's sign, so a play that is broken off is shown again. The
  // value must be the "1" that the test above looks for.
  CClientSendMessage::SaveRoleSignStrValue(kSeen, "1");
  Store()->TriggerGuideEnd(GuideEndType::GuideEndType_ReturnMessageFromSence, 0);
  // An existing control is reused, so the door doesn't get a second one.
  if (auto door = area->Find("S_City01_Grey_Library_6/S_City01_Grey_Library_Stage_06/S_Prop_SeerDoor"))
    door->GetOrAdd<MainCityTimeGemCtrl>()->CheckNewState(true);
}

// ---- Ways out

Handle<SceneEventTrigger> SceneEventTrigger::DoorOfHall() {
  // Found by the name that creation gave it. The handle is empty when the door wasn't made, as
  // happens while the guild function is closed.
  auto door = CommonUtil::Find(kToCamp);
  return door ? door->Get<SceneEventTrigger>() : nullptr;
}
void SceneEventTrigger::GoToHall() {
  // Settled before the change of state, so that it is already right when the camp loads.
  LabourUnionManager::isVisitor = !Store()->GuildNetInfo()->BeInGuild();
  LeaveFor(AppGlobal::GuildCampId, GameAppState::GuildCamp);
}

void SceneEventTrigger::LeaveFor(int32 level, GameAppState state) {
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeIn);
  // Otherwise OnTriggerStay could start the departure again during the second that passes before
  // the state changes.
  object->Get<BoxCollider>()->SetEnabled(false);
  NoticeMessageScreen::InterruptShowMessage();  // who accepted one now would never see its room
  auto leave = [level, state] {
    // Stored now and run after loading. It captures only the state, since this trigger may be gone
    // with its scene by then.
    MainCityScreen::loadSuccessCallback = [state] {
      XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeOut);
      if (state == GameAppState::GuildCamp)
        CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
      else
        SensibilityEventManager::Instance()->MainCityTriggerSensilityEvent();  // no page covers the city
    };
    // The level must be set before the state changes, so that the change finds the new one.
    AppGlobal::nLevelID = level;
    GameAppStateManager::Instance()->ChangeGameStateDelay(state, 0.01f);
  };
  Invoke(leave, 1);
}
