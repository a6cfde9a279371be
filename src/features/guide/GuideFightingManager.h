#pragma once
#include "core/Singletons.h"

class SceneObject;

// What the tutorial of fighting teaches. The names begin keys of the language table.
NAMED_ENUM(GuideFightEnum, Stage_Begin, Stage_Move, Stage_MoveNext, Stage_PuGong, Stage_Normal, Stage_Fighting,
           Stage_JiaoHu, Stage_Dodge, Stage_SeniorDodge, Stage_Heavy, Stage_Trap, Stage_SkillGrab, Stage_SkillHurt,
           Stage_RidePro, Stage_Ride, Stage_Block, Stage_BianShen, Stage_Ghost, Stage_Boss, Stage_QTEPro, Stage_QTE,
           Stage_AutoFight, Stage_Combo1Step1, Stage_Combo1Step2, Stage_Combo2Step1, Stage_Combo2Step2,
           Stage_Combo2Step3, Stage_Combo2Step1_1002, Stage_Combo2Step2_1002, Stage_Combo2Step3_1002, Stage_Gun_1002,
           Stage_End);

// How far the tutorial of fighting has come. It only tells of what the player does; the panel changes the stage.
class GuideFightingManager {
 public:
  static Ptr<GuideFightingManager> Instance() { return Singleton<GuideFightingManager>::Instance(); }

  GuideFightEnum NowStage = GuideFightEnum::Stage_End;  // no tutorial runs
  bool IsCanSeniorDodge = false;

  void CheckGuideFightingStage(GuideFightEnum done) const;  // the player has done something of this kind
  static bool CheckGuideFightingMonsterInvincible(GuideFightEnum stage);  // it needs a living monster

  // Things to try out, only here: the server knows nothing of them.
  static void ChangeRoleEquip();
  static void CleanRoleEquip();
  static void ChangeRoleGhost();
  static void CleanRoleGhost();

  void SetBtnState(Handle<SceneObject> button, bool state);
  bool CheckBtnState(Handle<SceneObject> button) const;

 private:
  std::vector<std::pair<Handle<SceneObject>, bool>> dictBtnState;
};
