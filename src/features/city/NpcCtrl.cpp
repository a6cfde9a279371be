/*
 * Runs an NPC of the city: it calls out to the hero, talks with him and is the goal of his walks.
 * WatchHero compares distances ten times a second, and LookForHero turns them into events on
 * entering or leaving an area. Interact, reached from the button or at the end of a walk, plays an
 * event, tells the scene or opens the talk page. MoveToNPC walks within the present world; for
 * another one it leaves the id in CurrentNavNPCID and changes the scene, where LookForHero takes
 * the walk up again.
 */
#include "features/city/NpcCtrl.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerNPC.h"
#include "battle/unit/UnitNpcInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Geometry.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_npc_property.pb.h"
#include "data/data_sensibility_cds.pb.h"
#include "data/data_talk.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "features/city/NPCFuncScreen.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "fx/AnimCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "story/CameraDragCtrl.h"
#include "story/SensibilityEventManager.h"
#include "ui/AllScreens.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;
using enum StateEventType;

namespace {

// Also what CurrentNavNPCID holds while no walk into another scene is pending.
constexpr int32 kNone = 0;
constexpr int32 kOfScene = 2;  // NPCs whose level answers in place of a talk

// Empty without an active world, and MoveToNPC takes an empty result to mean that the NPC is
// elsewhere.
Handle<EntityPlayerNPC> Find(int32 id) {
  return AppGlobal::ActiveGameWrold ? AppGlobal::ActiveGameWrold->GetNpcByID(id).As<EntityPlayerNPC>() : nullptr;
}

}  // namespace

// ---- Coming and going

void NpcCtrl::CreatNPC(int32 id, Handle<SceneObject> place) {
  if (!DataManager::Instance()->GetNpcProperty(id)) return;
  auto npc = AppGlobal::ActiveGameWrold->Make<EntityPlayerNPC>();
  npc->CreateActualModel(id);
  npc->setPosition(place);
  // Kept for Meet, which turns the camera towards this place. Creating the same id again replaces
  // the entry.
  npcidToGroupID[id] = place;
}

void NpcCtrl::InitCtrl(Handle<EntityPlayerNPC> npc) {
  entity = npc;
  m_AnimCtrl = Add<AnimCtrl>();
  m_AnimCtrl->InitCtrl(npc);
  // The clips must not shift the model from its place.
  if (auto animator = Get<Animator>()) animator->applyRootMotion = false;
  auto body = Add<CharacterController>();  // nobody walks through him
  // The centre is at half the height of 1.8, so the body begins at the model's feet.
  body->center = {0, 0.9f, 0};
  body->radius = 0.3f;
  body->height = 1.8f;
  functionIcon = Add<NpcFunctionIcons>();
  functionIcon->Init(*npc->NpcInfo, On<&NpcCtrl::Interact>(this));
  StartRoutine(WatchHero());
  Bus::AddListener(MsgConst::Msg_OnNpcTalk, On<&NpcCtrl::UpdateAttention>(this));
  Bus::AddListener(MsgConst::Msg_LanguageWordsSwitch, On<&NpcCtrl::OnLanguageSwitch>(this));
  Bus::AddListener(MsgConst::Msg_SpecialEventLoadSuccess, On<&NpcCtrl::UpdateAttention>(this));
  // The listeners above only hear of later changes, so the present state is looked up once.
  UpdateAttention();
}

void NpcCtrl::Update() {
  if (entity) entity->Update();
}

void NpcCtrl::OnEnableNpc(bool enable) {
  // Reset by hand, because the rest of CallOut, which would lead to it, doesn't run any more. Left
  // set, it would keep the NPC silent for good.
  isCalling_ = false;  // hiding it ends its words
  calls_.clear();
  // Gives back the city's button while the NPC is still active.
  if (!enable && functionIcon) functionIcon->SwitchOff();
  object->SetActive(enable);
  if (enable) StartRoutine(WatchHero());
}

void NpcCtrl::OnLanguageSwitch() {
  entity->NpcInfo->RefreshName();
  functionIcon->RefreshTexts();
}

// ---- The hero is near

Routine NpcCtrl::WatchHero() {
  constexpr float kPeriod = 0.1f;
  while (true) {
    AWAIT(Seconds(kPeriod));
    Guard("an NPC who looks for the hero", [this] { LookForHero(); });
  }
}

void NpcCtrl::LookForHero() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!entity || !hero || !hero->m_EntityGo) return;
  auto& info = *entity->NpcInfo;
  auto store = Store();
  // This takes up a walk begun in another scene, once its NPC exists here. MoveToNPC clears the
  // id, so it happens once.
  if (AppGlobal::CurrentNavNPCID == info.property_id) MoveToNPC(info.property_id, nullptr, true);
  const float distance = Vector3::Distance(object->Position(), hero->m_EntityGo->Position());

  // The exchange yields the state of the last look. With a radius of 5 and distances of 6, 4 and
  // 3, only the look at 4 counts as coming near.
  const bool wasCalled = std::exchange(isInCallArea_, distance < info.CallRadius());
  // The chance to call is asked for once per approach, not at each look; after a refusal the hero
  // has to leave and come back.
  if (isInCallArea_ && !wasCalled && info.isCallSuccess() && !isCalling_) {
    entity->SendEvent(FSM_EVENT_NPC_CALL);
    calls_.insert(calls_.end(), info.CallString.begin(), info.CallString.end());
    Call();
  }
  const bool wasNear = std::exchange(isInInteractionArea_, distance < info.InteractionRadius());
  if (isInInteractionArea_ && !wasNear) {
    // The NPC whose area was entered last takes this place, even if the hero still stands in
    // another's.
    store->curTiggerNpcInfo = &info;
    entity->SendEvent(FSM_EVENT_NPC_INTERACTION);
  } else if (!isInInteractionArea_ && wasNear) {
    if (store->curTiggerNpcInfo == Handle(&info)) store->curTiggerNpcInfo = nullptr;  // not somebody beside it
    info.UpdateQuests();
  }
}

// Takes turns with CallOut until no line is left. Two lines of 2 and 3 seconds keep isCalling_ set
// for 5 seconds, and no new call starts in that time.
void NpcCtrl::Call() {
  isCalling_ = !calls_.empty();
  if (isCalling_) StartRoutine(CallOut());
}

Routine NpcCtrl::CallOut() {
  const auto line = calls_.front();
  // Taken out before the wait, since OnEnableNpc may clear the queue in the meantime.
  calls_.pop_front();
  functionIcon->Call(GetUIText(line->talk_content()), line->stay_time());
  AWAIT(Seconds(line->stay_time()));
  Call();
}

// ---- Talking

void NpcCtrl::Interact() {
  // The flag comes from the last look, which is why Meet looks again before it calls this.
  if (!isInInteractionArea_) return;
  auto& info = *entity->NpcInfo;
  auto& row = *info.npcProperty;
  auto feelings = SensibilityEventManager::Instance();
  const std::string id = std::to_string(info.property_id);
  const bool isOfScene = row.func_type() == kOfScene;  // which has a talk of its own for that word
  auto tellScene = [](const std::string& word) { Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, word); };
  // Keeps a copy of the word because an event may call this later, after the method has returned.
  auto lookFromBeside = [=, word = row.model_name() + "Talk"] {
    if (!isOfScene) tellScene(word);
  };
  // The same word that NPCFuncScreen sends when it closes, so the scene hears one ending for both
  // kinds of talk.
  auto lookBack = [=] { tellScene("CloseNpcTalk"); };
  const bool isPlayed = !feelings->IsTrigger(id) && feelings->TriggerSensilityEvent(id, lookBack, lookFromBeside);
  if (!isPlayed && isOfScene) {
    tellScene(row.func());
    // Every NpcCtrl listens to this message and then checks its mark anew.
    Bus::SendMessage(MsgConst::Msg_OnNpcTalk, 0.5f);
  } else if (!isPlayed) {
    constexpr int32 kDancer = 110;
    if (info.property_id == kDancer) AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::WatchDacne, 1, false);
    info.UpdateQuests();
    // Set before the page opens, which reads it as soon as it has loaded.
    Store()->curNpcInfo = &info;
    lookFromBeside();
    GameUIRoots::Open<NPCFuncScreen>();
  }
  entity->SendEvent(FSM_EVENT_NPC_INTERACTION);
}

void NpcCtrl::UpdateAttention() {
  if (entity->NpcInfo->npcProperty->func_type() != kOfScene) return;
  auto feelings = SensibilityEventManager::Instance();
  constexpr int32 kOfTalks = 1;
  // One talk that passes its check and has no event sign yet is enough for the mark.
  isAttentionWanted_ = std::ranges::any_of(DataManager::Instance()->GetSensibilityCdsByType(kOfTalks), [&](auto row) {
    return feelings->CheckSensibilityCds(row) && feelings->GetEventSign(row->cds_param()).empty();
  });
  if (attention_ || !isAttentionWanted_) return Show(attention_, isAttentionWanted_);
  // Until the mark arrives attention_ is empty, and without this flag each message would load
  // another one.
  if (std::exchange(isAttentionAsked_, true)) return;
  AttachAsset("Prefab/Effects/$Scenes/EF_Sensibility_NPC.prefab", object,
              {this, [this](Handle<SceneObject> mark) {
                 constexpr float kAboveHead = 0.2f;
                 attention_ = mark;
                 mark->localPosition = Vector3::up * (entity->NpcInfo->Height() + kAboveHead);
                 // The wish may have changed during loading, so its present value is used.
                 mark->SetActive(isAttentionWanted_);
               }});
}

// ---- On the way to one

void NpcCtrl::MoveToNPC(int32 id, Action<> arrived, bool talk) {
  if (id == kNone) return;
  auto npc = Find(id);
  Handle<MoveControl> feet;
  if (npc) feet = AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl;
  if (feet && feet->IsMovingNavTarget()) feet->NavMeshStop(true);  // the latest wish counts
  if (npc) {
    // Cleared before the walk; otherwise LookForHero would begin it again every tenth of a second.
    AppGlobal::CurrentNavNPCID = kNone;
    auto meet = [npc, arrived, talk](bool hasTurnedAway) {
      // Tested again on arrival, since the NPC can disappear during the walk.
      if (!hasTurnedAway && npc && npc->CurNpcCtrl) npc->CurNpcCtrl->Meet(arrived, talk);
    };
    return feet->GoToNavTarget(npc->NpcInfo->NavPosition(), meet);
  }
  auto row = DataManager::Instance()->GetNpcProperty(id);
  const auto state = row ? ParseEnum<GameAppState>(row->scene_id()) : std::nullopt;
  // There is nothing to do if the row names no known state, or names the one the hero is already
  // in without the NPC being there.
  if (!state || *state == GameAppStateManager::GetCurrentWorldState()) return;
  if (!DataManager::Instance()->CheckNpcOpen(id)) return;  // he isn't there either
  // Stored before the change of scene, so that it is there when the NPCs of the new one begin to
  // look.
  AppGlobal::CurrentNavNPCID = id;
  GameAppStateManager::Instance()->ChangeGameState(*state);
}

void NpcCtrl::Meet(const Action<>& arrived, bool talk) {
  // The camera turns to this one, and to whoever stands outside of its picture: nothing would be offered there.
  constexpr int32 kLookedAt = 101;
  const int32 id = entity->NpcInfo->property_id;
  auto place = npcidToGroupID.Or(id);
  if (place && AppGlobal::MainCamera() && (id == kLookedAt || !CommonUtil::IsInCameraViewField(object->Position()))) {
    const Vector3 way = place->Position() - AppGlobal::m_MainPlayer->m_EntityGo->Position();
    // Keeps the camera's pitch and sets only the direction: a way along z gives 0 degrees, one
    // along x gives 90.
    CameraDragCtrl::Instance()->OnPaneSetCamera(
        {AppGlobal::MainCamera()->EulerAngles().x, std::atan2(way.x, way.z) * Maths::kDegrees});
  }
  if (talk && !IsPageLoading())  // that he has opened on his way
    Guard("the talk at the end of a walk", [&] {
      LookForHero();  // who comes running has only just come near
      Interact();
    });
  // Called even if no talk was wanted or a page was loading.
  arrived();
}
