/*
 * Start-up runs through the component's callbacks: Awake prepares the message stub, the first UI
 * and the log, Start restores the last login and hands over to GameAppStateManager, and Update
 * waits for that manager to report AppAllReady. Only then is GameUIRoot loaded, and the server
 * control request must be answered or fail before the copy is made. From there the end of the
 * film, the skip button or movieIsEnd all lead through onClickSkip to the state ShowLogo. Apart
 * from this, logo_start is a small timed sequence of two films that ends by loading another scene.
 */
#include "app/AppInitializer.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/QevApplication.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "app/patch/Hotfix.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/ConsoleLogger.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/LuaFileUtil.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/events/MessageDispatcherStub.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/video/VideoPlayer.h"
#include "engine/web/WebRequest.h"
#include "features/settings/GameSystemSetting.h"
#include "features/shop/pay/KyvIAPManager.h"
#include "net/Json.h"

// Can be called before Awake has set _instance: the scene is searched first, so that no second
// object is created beside the one standing there.
Handle<AppInitializer> AppInitializer::initialize() {
  if (_instance) return _instance;
  if (auto there = Scenes::Find("/AppInitializer")) return _instance = there->Get<AppInitializer>();
  return _instance = SceneObject::Create("AppInitializer")->Add<AppInitializer>();
}

void AppInitializer::FixScreenRotation() {
  Display::autorotateToLandscapeLeft = Display::autorotateToLandscapeRight = true;
  Display::autorotateToPortrait = Display::autorotateToPortraitUpsideDown = false;
}

Routine AppInitializer::DoChangeFovScale() {
  using namespace AppGlobal;
  while (true) {
    // A positive wheel value lowers the scale: from 1, an axis value of 0.5 gives 0.8. The clamp
    // keeps it between 0.7 and 1.5 however long the wheel is turned.
    fovScale = std::clamp(fovScale - Input::GetAxis("Mouse ScrollWheel") * 0.4f, minFovScale, maxFovScale);
    AWAIT(NextFrame());
  }
}

Routine AppInitializer::LoadFile(std::string url, Action<const std::string&> loaded) {
  auto request = WebRequest::Local(url);
  request->Send();
  AWAIT(Done(request));
  // On failure the callback is never called, so a caller mustn't wait for it as the only sign that
  // the request is over.
  if (request->HasFailed())
    Logger::Error(LoggerChannel::APP_INIT_CHANNEL, request->error);
  else
    loaded(request->data);
}

void AppInitializer::InitGameDataFromStreamAssets() {
  LuaFileUtil::CopyFolder(Device::streamingPath + "/data/", CommonVariable::PersistentDataPath(), "*.*", "meta", "svn");
}

void AppInitializer::Awake() {
  SceneObject::Create("MessageDispatcherStub")->Add<MessageDispatcherStub>();
  if (!CommonUtil::Find("UI Root"))
    ResourceManager::Instance()->LoadResource("Prefab/UI/$Login/UI Root.prefab",
                                              [](Shared<ResLoadParams>, Handle<Object> root) {
                                                // What the loader hands over is the template; its
                                                // copy is what stands in the scene. If loading fails
                                                // or yields another type, nothing is made.
                                                if (auto made = root.As<SceneObject>()) made->Copy();
                                              });
  _instance = this;
  Logger::Init({std::make_shared<ConsoleLogger>()});
  Logger::Debug(LoggerChannel::APP_INIT_CHANNEL, "The client starts");
  Logger::StartSession();
  if (movieCtrl) movieCtrl->object->SetActive(true);
  if (movieCtrlForPC) movieCtrlForPC->object->SetActive(false);
}

// Sets the time that shaders move by. It outlives the scenes.
static Routine RunShaderClock() {
  constexpr float kInterval = 120;  // s
  float time = 0;
  Vector4 value;
  while (true) {
    if (time < kInterval) {
      time += Time::deltaTime;
      // Four speeds of the same clock: at 10 s the shaders get 0.5, 10, 20 and 30.
      value = {time * 0.05f, time, time * 2, time * 3};
    } else {
      // The vector isn't recomputed in this frame, so the last value is sent once more and the
      // count begins again from zero in the next one.
      time = 0;
    }
    ShaderGlobals::Values().SetVector("_CustomTime", value);
    AWAIT(NextFrame());
  }
}

void AppInitializer::Start() {
  Hotfix::LoadLocal();
  TimeUtil::Initialize(TimeUtil::GetUnixTimestamp());
  FixScreenRotation();
  LoadLastLogin();
  AppGlobal::ActiveGameWrold->Init();
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::PlatformSDKInit);
  TellPlatform();
  // Unscaled, so that a changed game speed doesn't distort the measured duration of the start.
  checkQulityStartTime_ = Time::unscaledTime;
  QevCollectClient::LoginDevice();
  // The routine belongs to TimerBehaviour and not to this component, so it doesn't depend on the
  // first scene's object.
  TimerBehaviour::Instance()->StartRoutine(RunShaderClock());
}

// The server keys end with the account ID, so each account finds its own last server again, while
// ACC_NAME is shared by the whole device. With nothing stored, ID and state become -1, which
// replaces the defaults 1 and 0 of AppGlobal.
void AppInitializer::LoadLastLogin() {
  auto kept = QevPlayerPrefs::Instance();
  const std::string account = ProxyUser::Instance()->AccountID();
  AppGlobal::AccName = kept->GetString("ACC_NAME", "");
  AppGlobal::LastLoginServerName = kept->GetString("SERVER_NAME" + account, "");
  AppGlobal::LastLoginServerId = kept->GetInt("SERVER_ID" + account, -1);
  AppGlobal::LastLoginServerState = kept->GetInt("SERVER_STATE" + account, -1);
}

void AppInitializer::TellPlatform() {
  struct SDKParams {
    std::string gameName, UIVersionName, controlVersionName, channelName, ENV, serverArea, platform;
    void Fields(FieldList& f) {
      f("gameName", gameName)("UIVersionName", UIVersionName)("controlVersionName", controlVersionName);
      f("channelName", channelName)("ENV", ENV)("serverArea", serverArea)("platform", platform);
    }
  };
  auto platform = PlatformInteraction::Instance();
  // The values are matched to the members by position alone. All of them are strings, so a swapped
  // pair would still compile and reach the platform under the wrong keys.
  SDKParams game = {platform->GameName(),
                    platform->ShortUIVersionName(),
                    platform->ShortControlVersionName(),
                    platform->GameChannelName(),
                    platform->IsPrd() ? "prd" : "dev",
                    std::to_string(platform->ServerArea()),
                    platform->PlatformType()};
  platform->SetSDKParams(ToJson(game));
}

void AppInitializer::Update() {
  if (mbLoadGameUIRoot || !GameAppStateManager::IsIn(GameAppState::AppAllReady) ||
      !AssetBundleManager::Instance()->InitOK())
    return;
  // Set before loading begins: the answer may come frames later, and Update would otherwise ask
  // for the same prefab again in each of them.
  mbLoadGameUIRoot = true;
  LoadGameUIRootAndToLogin();
}

void AppInitializer::LoadGameUIRootAndToLogin() {
  auto onLoaded = [this](Shared<ResLoadParams>, Handle<Object> loaded) {
    KyvIAPManager::Instance()->init();
    // Whatever the answer is, the start goes on.
    auto goOn = Action<>(this, [this, loaded] { OnGameUIRoot(loaded.As<SceneObject>()); });
    ProxyUser::Instance()->ReqServerControl([goOn](auto&) { goOn(); }, [goOn](int32) { goOn(); });
  };
  ResourceManager::Instance()->LoadResource("Prefab/UI/$CommonScreen/GameUIRoot.prefab",
                                            ResLoadDelegate(this, onLoaded), MakeShared<ResLoadParams>());
}

void AppInitializer::OnGameUIRoot(Handle<SceneObject> loaded) {
  // Without a prefab there is no copy, but the state manager is still told and the film still
  // leads on, so the start doesn't hang here.
  if (loaded) {
    loaded->Copy()->name = loaded->name;
    Logger::Log(LoggerChannel::APP_INIT_CHANNEL, "GameUIRoot Init ok!");
  }
  GameAppStateManager::Instance()->OnSceneLoadOK();
  if (movieIsEnd) {
    onClickSkip();
  } else {
    showSkipBtn();
    if (anchor) anchor->SetActive(false);
  }
  checkQulityEndTime_ = Time::unscaledTime;
}

void AppInitializer::showSkipBtn() {
  // The end of the film and the click share one handler. It is bound before the test for the
  // button, so a scene without one still goes on when the film ends.
  if (movieCtrl) movieCtrl->onEnd = On<&AppInitializer::onClickSkip>(this);
  if (!skipBtn) return;
  BindClick(skipBtn, On<&AppInitializer::onClickSkip>(this));
  skipBtn->SetActive(true);
  Invoke(Action<>(this, [this] {
           if (auto hint = skipBtn->Find("skipKeyBoard")) hint->SetActive(true);
         }),
         0.5f);
}

void AppInitializer::onClickSkip() {
  if (skipBtn) skipBtn->SetActive(false);
  // Entering ShowLogo adds the listeners for login and main city and then sends Msg_GoToLogin, so
  // nothing else has to be called to reach the login.
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::ShowLogo);
  checkQulitySetting();
}

// A device that took long for its first start gets low graphics, once.
void AppInitializer::checkQulitySetting() {
  constexpr int32 kLowest = 6, kLow = 7;
  auto settings = AppGlobal::GameSetting();
  if (settings->GetSettingBool("setting.first_check_quality")) return;
  // Noted before the time is compared, so a fast first start also uses up the only check and later
  // slow starts change nothing.
  settings->SetSettingBool("setting.first_check_quality", true);
  if (checkQulityEndTime_ - checkQulityStartTime_ >= static_cast<double>(checkQulityTimeMax) &&
      settings->GetSetting("setting.graphic_quality") != kLowest)
    settings->SetSetting("setting.graphic_quality", kLow);
}

// checkQulityTimeMax isn't listed, so the limit stays at the 16 s of the header unless code sets
// it.
void AppInitializer::Fields(FieldList& f) {
  f("m_cdnAddr", m_cdnAddr, Optional)("anchor", anchor, Optional)("skipBtn", skipBtn, Optional);
  f("movieCtrl", movieCtrl, Optional)("movieCtrlForPC", movieCtrlForPC, Optional);
  f("movieIsEnd", movieIsEnd, Optional)("texture", texture, Optional);
}

// ---- logo_start

void logo_start::Next() {
  // Idle is both the beginning and the end: the call from Start leaves it, and the one after the
  // logo film returns to it. Update then does nothing, so the scene is requested only once.
  switch (state_) {
    case Idle:
      state_ = StartMovie;
      time_ = startMovieTime;
      break;
    case StartMovie:
      state_ = LogoMovie;
      time_ = logoMovieTime;
      break;
    case LogoMovie:
      state_ = Idle;
      QevApplication::LoadLevel("logo");
      // Leaves before the switches below, so the logo film's object stays active until the next
      // scene replaces it.
      return;
  }
  startMovieUI->SetActive(state_ == StartMovie);
  startMovieCtrl->SetActive(state_ == StartMovie);
  logoMovieCtrl->SetActive(state_ == LogoMovie);
}

void logo_start::Update() {
  if (state_ == Idle) return;
  time_ -= Time::deltaTime;
  // OnClickSkip only sets the time to 0, so the change happens here at the next update and skips
  // just the current film. Next sets a fresh time, so an overrun isn't taken from the following
  // film.
  if (time_ <= 0) Next();
}

void logo_start::Fields(FieldList& f) {
  f("startMovieTime", startMovieTime)("logoMovieTime", logoMovieTime)("startMovieUI", startMovieUI);
  f("startMovieCtrl", startMovieCtrl)("logoMovieCtrl", logoMovieCtrl);
}
