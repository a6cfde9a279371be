#include "battle/scene/SceneEventTrigger.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "features/city/MainCityScreen.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/City.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"

class LevelSelectPanel;

static constexpr const char* kLevels = "EventTrigger";
static constexpr const char* kModes = "EventTriggerFunction";
static constexpr const char* kGold = "EventTriggerGoldCoin";
static constexpr const char* kDrama = "EventDramaTrigger";
static constexpr const char* kToCamp = "EventTriggerGuildCamp";
static constexpr const char* kToCity = "EventTriggerMainCity";

static void Click() { SoundManager::PlayUISound(UISoundID::BtnNormalClick); }
static bool IsHero(const Collider& collider) { return collider.object->name == "hero"; }

void SceneEventTrigger::CreateSceneEventTrigger(const std::string& path, Handle<SceneObject> anchor, Vector3 size,
                                                const std::string& name) {
  if (name == kToCamp && !DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem)) return;
  auto make = [anchor, size, name](Handle<SceneObject> prefab) {
    if (!anchor) return;
    auto place = prefab ? prefab->Copy() : SceneObject::Create(name);
    place->SetPosition(anchor->Position());
    place->SetForward(anchor->Forward());
    if (!name.empty()) place->name = name;
    if (!place->Get<BoxCollider>()) {
      auto area = place->Add<BoxCollider>();
      area->isTrigger = true;
      area->size = size;
    }
    place->Add<SceneEventTrigger>();
  };
  if (path == "null") return make(nullptr);
  ResourceManager::Instance()->LoadResource(
      path, [make](Shared<ResLoadParams>, Handle<Object> loaded) { make(loaded.As<SceneObject>()); });
}

void SceneEventTrigger::onInteractEvent() {
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowPanel(false);
  GameUIRoots::Open<LevelSelectPanel>();
}

// ---- The hero comes and goes

void SceneEventTrigger::OnTriggerEnter(Handle<Collider> other) {
  if (!IsHero(*other)) return;
  enterTreeArea = true;
  if (object->name == kToCamp)
    LeaveFor(AppGlobal::GuildCampId, static_cast<int32>(GameAppState::GuildCamp));
  else if (object->name == kToCity)
    LeaveFor(AppGlobal::MainCityId(), static_cast<int32>(GameAppState::MainCity));
  else
    Offer(true);
}

// Another's leaving has hidden the button.
void SceneEventTrigger::OnTriggerStay(Handle<Collider> other) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (city && !city->btnInteractIsShow && object->name != kGold) OnTriggerEnter(other);
}

void SceneEventTrigger::OnTriggerExit(Handle<Collider> other) {
  if (IsHero(*other)) enterTreeArea = false;
  Offer(false);
}

void SceneEventTrigger::Offer(bool show) {
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!city) return;
  using Use = void (SceneEventTrigger::*)();
  static const Map<std::string, Use> interactions = {{kLevels, &SceneEventTrigger::OpenBook},
                                                     {kGold, &SceneEventTrigger::OpenGoldBox},
                                                     {kDrama, &SceneEventTrigger::PlayDrama}};
  if (object->name == kModes) {
    if (!show || AppGlobal::NetData()->AreaIsActive(8)) city->ShowInteractBtn(show, city->GetFuncDelegate(903));
  } else if (auto* use = interactions.Find(object->name)) {
    city->ShowInteractBtn(show,
                          MainCityScreen::Clicked(this, [this, use = *use](Handle<SceneObject>) { (this->*use)(); }));
  } else {
    city->ShowFuncBtn(show, MainCityScreen::Clicked(this, [this](Handle<SceneObject>) { UseFunction(); }));
  }
}

void SceneEventTrigger::UseFunction() {
  static const Map<std::string, int32> functions = {{"FashionPosByMaincity", 905}};
  Click();
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (!city) return;
  if (object->name == "PassPosByMaincity") return city->OnClickPassport();
  auto* named = functions.Find(object->name);
  city->InvokeFuncBtn(named ? *named : ParseNumber<int32>(object->name).value_or(0), object);
}

// ---- What he can do

void SceneEventTrigger::OpenBook() {
  Click();
  onInteractEvent();
}

void SceneEventTrigger::PlayDrama() { NOT_SHOWN; }

void SceneEventTrigger::OpenGoldBox() {
  Click();
  SoundManager::PlaySound(100014);
  auto store = AppGlobal::NetData();
  CClientSendMessage::SaveRoleSignStrValue("maincityBoxGold" + std::to_string(store->roleId), "1");
  CClientSendMessage::SendGetAreaChestReq();
  object->SetActive(false);
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowInteractBtn(false, nullptr);
}

void SceneEventTrigger::LeaveFor(int32 level, int32 state) {
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeIn);
  object->Get<BoxCollider>()->SetEnabled(false);
  auto leave = [level, state] {
    MainCityScreen::loadSuccessCallback = [] {
      XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_FadeOut);
    };
    AppGlobal::nLevelID = level;
    GameAppStateManager::Instance()->ChangeGameStateDelay(static_cast<GameAppState>(state), 0.01f);
  };
  TimerBehaviour::Instance()->StartTimer(1, 0, 0, nullptr, leave, false, "TimerBehavior");
}
