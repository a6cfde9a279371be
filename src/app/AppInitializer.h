#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "features/skills/SkillPlayMovie.h"
#include "lang/Action.h"

class Texture;
class VideoPlayer;

// Stands in the first scene: brings the client up to the moment when everything is loaded, and leads on to the login
// when the intro film is over or skipped.
class AppInitializer final : public Component {
 public:
  static inline Handle<AppInitializer> _instance;
  static Handle<AppInitializer> initialize();  // the one of the scene, or a new one
  static void FixScreenRotation();
  static Routine DoChangeFovScale();                                            // by the mouse wheel, for ever
  static Routine LoadFile(std::string url, Action<const std::string&> loaded);  // a failure is only logged
  static void InitGameDataFromStreamAssets();  // copies what comes with the program to the player's own data

  std::vector<std::string> m_cdnAddr;
  int32 m_nValidCDNIdx = 0;
  const std::string& GetCurrentCDNAddr() const { return m_cdnAddr.at(static_cast<size_t>(m_nValidCDNIdx)); }
  Handle<Texture> texture;  // of the pointer
  void SetCursorScale() const { Input::cursor = texture; }
  Handle<SceneObject> anchor, skipBtn;
  Handle<VideoPlayer> movieCtrl;
  Handle<SkillPlayMovie> movieCtrlForPC;
  bool movieIsEnd = false;  // there is no film to wait for
  bool mbLoadGameUIRoot = false;
  float checkQulityTimeMax = 16;  // s; a slower first start lowers the graphics

  void onClickSkip();

  void Awake() override;
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void LoadLastLogin();
  void TellPlatform();
  void LoadGameUIRootAndToLogin();
  void OnGameUIRoot(Handle<SceneObject> loaded);
  void showSkipBtn();
  void checkQulitySetting();

  double checkQulityStartTime_ = 0, checkQulityEndTime_ = 0;  // s
};

// Plays the first films, one after the other, and goes on to the scene "logo".
class logo_start final : public Component {
 public:
  float startMovieTime = 0, logoMovieTime = 0;  // s
  Handle<SceneObject> startMovieUI, startMovieCtrl, logoMovieCtrl;
  void OnClickSkip() { time_ = 0; }

  void Start() override { Next(); }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  enum State { Idle = 0, StartMovie = 1, LogoMovie = 3 };
  void Next();
  State state_ = Idle;
  float time_ = 0;
};
