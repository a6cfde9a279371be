#pragma once
#include "engine/ui/Widgets.h"

class VideoPlayer;

// A branch of the job, with its video.
class RoleJobItem final : public Component {
 public:
  Handle<SceneObject> selectObj, btn;
  Handle<Sprite> icon;
  Handle<Label> jobName;
  std::string moveName;
  void Fields(FieldList& f) override { f("selectObj", selectObj)("btn", btn)("icon", icon)("jobName", jobName); }
};

// Shows a job, and takes the name of the new role.
class RoleCreatePanel final : public Component {
 public:
  Handle<InputField> inputRoleName;
  Handle<SceneObject> btnCreteRole, btnCanelCreateRole, randomNameBtn, goMovie, moviePlayerForPC;
  Handle<Label> rolename, roleEnglishname, lbIntroduce;
  Handle<Sprite> icon;
  std::vector<Handle<RoleJobItem>> roleJobItems;
  Handle<VideoPlayer> moviePlayer;

  void ShowCreatePanel(int32 roleid);  // once the camera has got there
  void CloseCreatePanel(Action<> closeFinish);

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void RefreshPanel(int32 roleid);
  void JobSkillBtnCall(size_t branch);
  void PlayMove(const std::string& videoName);
  void RandomNameBtnClick();
  int32 roleid_ = 0;
};
