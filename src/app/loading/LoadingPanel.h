#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Routine.h"
#include "ui/Screen.h"

class LoadingControl;
class Show3DRoleModel;
class Label;
class Sprite;

// Covers the change from one scene to the next. Whoever opens it with a post action goes on once that has run; the new
// scene ends it with FadeOut.
class LoadingPanel final : public Screen<LoadingControl> {
 public:
  static inline bool IsLoading = false;
  static inline std::string NextMovieName;  // to be played with the next loading, once
  bool showRoleModel = false;               // shows both fighters outside of duels too

  void OnLoadSuccess() override;
  void OnClose() override;
  void Reset();  // for another scene, while it is open
  void LodadingInit(int32 _loadSceneId);
  void FadeOut();
  void SetProgressHint(const std::string&) {}  // hints aren't shown

 private:
  void Step();
  bool StartMovie(int32 level);
  Routine PlayMovie();
  void EndMovie();
  void ShowTip(int32 level);
  void ReportReady();
  Routine FadeOutImple();
  Routine WaitForCity();

  void InitPVP();
  void ShowVersus(bool show);
  void EndVersus();
  Shared<Proto::CS::OtherRoleInfoRes> Opponent() const;
  void ShowFighter(Handle<Label> name, Handle<Label> job, Handle<Sprite> head, Handle<Sprite> camp,
                   const std::string& roleName, int32 jobId, int32 skillType, int32 campId);
  Shared<Show3DRoleModel> PVPLoading(int32 job, int32 skillType, Handle<SceneObject> parent,
                                     Shared<Proto::CS::OtherRoleInfoRes> other, Action<> loaded, float angle);
  void LoadEnemy(Shared<Proto::CS::OtherRoleInfoRes> enemy);
  Routine ShowModels();
  Routine CameraMove(float seconds);

  float fprogress_ = 0;
  bool bLoadOK_ = false;  // fades out
  bool isReady_ = false;  // whoever opened it may go on
  bool isPlayMovie_ = false;
  bool isVersus_ = false;
  Handle<RoutineRun> fadeOut_;
  Shared<Show3DRoleModel> playerLoad_, enemyLoad_;
};
