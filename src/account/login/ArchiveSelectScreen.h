#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class AnimEffectCtrl;
class ArchiveSelectScreenControl;
enum class DifficultyType : int32;

// The account's roles as numbered archives. One starts the game with the chosen one, deletes it, or begins a new one in
// an empty place.
class ArchiveSelectScreen final : public Screen<ArchiveSelectScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void Update() override;
  void OnClose() override;

 private:
  using Role = Proto::Com::LoginRoleInfo;

  void InitArchiveState();
  void TakeRoles(const Proto::CS::GetRoleLoginListRes& reply);
  void UpdateRoleItemInfo();
  void ShowRole(const Role& role);
  void ShowCreation();
  void ShowDrawing(const std::string& picture);
  bool CanDeleteRole() const;
  Shared<Role> Selected() const;

  void LoadSeletedModel();
  void ForgetLoads();
  void LoadRoleModelWithClothes(const Role& role);
  void OnModelLoaded(Handle<SceneObject> model);
  void LoadDefaultModel();
  void OnModelLoadComplete(Handle<SceneObject> asset);
  void ShowPose();
  void StopPose();
  void UpdateAnimEffect(const std::string& animation);
  Routine PlayAnimation();
  void OnRotateModel(Vector2 delta);

  void OnClickArchive(Handle<SceneObject> button);
  void OnClickDifficultyMode(DifficultyType difficulty);
  void OnClickCreateCancel();
  void OnClickCreateSure();
  void OnRoleCreated(bool isCreated);
  void StartWithNewRole();

  void OnClickDeleteRole();
  void DeleteRoleCancel();
  void DeleteRoleSure();
  void OnRoleDeleted();

  void OnClickStartGame();
  void enterGame();
  void OnEntered();
  void OnClickBack();

  static constexpr int32 jobId = 1003;     // of a new role
  static constexpr float rollSpeed = 1;    // degrees for each pixel of a drag
  std::vector<Shared<Role>> roleInfoList;  // by place; empty places are absent
  std::vector<int32> difMode;              // that the account has passed
  size_t selectPos = 0;
  DifficultyType createDifficultyType{};
  Handle<SceneObject> currentRoleModel;
  std::vector<Handle<AnimEffectCtrl>> animEffCtrls;
  int32 request_ = 0;  // of a model
};
