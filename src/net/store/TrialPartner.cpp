// Who comes along into a trial, as he stands in its lobby.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/common/Renderers.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Renderer.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "fx/avatar/HeldWeapons.h"
#include "net/NetDataMgr.h"
#include "ui/CreatPlayerExtraData.h"

namespace {

// Loads the model of a trial partner and stands it in the lobby. CreateHelpPlayer starts the load
// with the partner's data and clothes, and OnModelLoad finishes the work once the model is there.
// NetDataMgr::otherPlayerMode holds the one model on show, and a message tells listeners when it
// is ready.
constexpr const char* kStance = "standby_select_4";
constexpr Vector3 kPlace{-2.55f, 33.11f, 75.32f}, kTurn{0, -46.433f, 0};

// Runs when the load ends. If no model came, it returns before touching anything, so the partner
// shown earlier stays.
void OnModelLoad(Shared<ResLoadParams> param, Handle<Object> loaded, Shared<LoadFashionInfo> fashion) {
  auto model = loaded.As<SceneObject>();
  if (!model) return;
  // The earlier model goes only now that its successor is there. If two loads overlap, the one
  // that ends last stays.
  if (NetDataMgr::otherPlayerMode) Destroy(NetDataMgr::otherPlayerMode);  // another has been chosen before
  NetDataMgr::otherPlayerMode = model;
  if (auto body = model->Get<CharacterController>()) body->SetEnabled(false);
  auto who = param->userdata5.As<CreatPlayerExtraData>();
  if (!who) return Console::Error("A partner came that nobody had asked for");
  // A weapon value that is missing counts as 0.
  HoldWeapons(model, param->userdata0.Or(0), param->userdata1.Or(0), 1, fashion);
  std::vector<Handle<Renderer>> renderers;
  CommonUtil::GetAllRenderer(model, renderers);
  for (auto& renderer : renderers) renderer->lightProbeUsage = 1;
  model->SetLocalEulerAngles(kTurn);
  model->localPosition = kPlace;
  model->localScale = Vector3::one;
  if (auto animator = model->Get<Animator>())
    AvatarAnimControl::Instance()->PlayOneAnimation(animator, who->normalAnimName, true, kStance);
  // Sent last, so that listeners find the model already armed, placed and moving.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_otherPlayerModeFinish, 0, *who);
}

}  // namespace

void NetDataMgr::CreateHelpPlayer(int32 roleId, int32 jobId, const std::string& name, int32 level, int32 topLevel,
                                  Shared<LoadFashionInfo> fashion) {
  CreatPlayerExtraData who;
  who.normalAnimName = kStance;
  who.jobID = roleId;
  who.rolename = name;
  who.rolelevel = level;
  who.roleTopLevel = topLevel;
  // Copies the pointer to the clothes, since the load may end after this method has returned and a
  // reference to the parameter would then dangle.
  auto place = [fashion](Shared<ResLoadParams> param, Handle<Object> loaded) { OnModelLoad(param, loaded, fashion); };
  AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>()->GetAvatarObject(ResLoadDelegate(place), roleId, jobId, who,
                                                                        fashion);
}
