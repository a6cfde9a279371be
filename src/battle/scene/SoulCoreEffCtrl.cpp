/*
 * Sets up a soul core in the level, lets it appear and opens the choice between sacrifice and
 * savior. LoadSoulImageBaseEff places the core switched off; ShowDeadOrAlive starts Appear, which
 * switches it on and hands over to Stand for image, camera and loop effect. From then on the
 * trigger, or AwaitRobot for a robot, calls OpenChoice. SetSacrificeEffect and SetSaviorEffect
 * leave CommonState, which stops both ways in. Battle state messages switch the collider off and
 * on in between, and the other methods read boxCol to tell whether the core can be entered.
 */
#include "battle/scene/SoulCoreEffCtrl.h"

#include "app/AppGlobal.h"
#include "audio/SoundVolumeManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "data/data_dead_alive.pb.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Tween.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/session/MultiplayManager.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "fx/LookAtTarget.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

constexpr const char *kPlace = "Collider", *kWaitingCamera = "SoulcoreCamera1", *kChoosingCamera = "SoulcoreCamera2";
constexpr const char* kAsset = "arts/effect/3d_prefeb/$common/JieSuan_SoulCore_eff.prefab";

// To a soul behind the view it goes round the hero: it would fly through him.
void UseCamera(Handle<SceneObject> soul, const std::vector<std::string>& lock, const std::string& seconds) {
  const Vector3 way = (soul->Position() - AppGlobal::m_MainPlayer->GetPos()).Flat();
  auto eye = AppGlobal::MainCamera();
  // The way runs from the hero to the soul: with a view along (0, 0, 1) and a way of (0, 0, -3)
  // the product is -3, so the soul is behind. Without a camera it counts as in front.
  const bool isBehind = eye && Vector3::Dot(eye->Forward(), way) < 0;
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::LockHunHe, lock);
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::ResumeStart,
                               {lock[0], seconds, isBehind ? "1" : "0"});
}

void ReturnToWaitingCamera(Handle<SceneObject> soul) { UseCamera(soul, {kWaitingCamera, "0.5"}, "0.5"); }

void ShowWaitingCamera(Handle<SceneObject> soul) {
  ReturnToWaitingCamera(soul);
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && AppGlobal::bossBattleLevel != -1)
    panel->SwitchState(eFightUIState::eNone);
}

}  // namespace

// ---- The core and its images

void SoulCoreEffCtrl::LoadSoulImageBaseEff(Action<Handle<SoulCoreEffCtrl>> loaded) {
  auto place = CommonUtil::Find(kPlace);
  if (!place) return loaded(nullptr);
  // A core that already stands under the place is used again instead of loading another.
  if (auto core = place->GetBelow<SoulCoreEffCtrl>(true)) return loaded(core);
  ResourceManager::Instance()->LoadResource(kAsset, [=](Shared<ResLoadParams>, Handle<Object> asset) {
    // The place is asked for again, as it may have gone while the asset was loading. The caller
    // hears of a failure too, by a null core.
    if (!asset || !place) return loaded(nullptr);
    auto object = asset.As<SceneObject>()->Copy(place);
    object->name = asset.As<SceneObject>()->name;
    auto core = object->GetBelow<SoulCoreEffCtrl>(true);
    // It stays off until Appear, and OnBattleStateChange passes over it as long as it is.
    object->SetActive(false);
    core->LoopEffect->SetActive(false);
    loaded(core);
  });
}

void SoulCoreEffCtrl::Awake() {
  boxCol = object->Get<Collider>();
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_BattleStateChange,
                                           On<&SoulCoreEffCtrl::OnBattleStateChange>(this));
}

void SoulCoreEffCtrl::Init(const Map<int32, Ptr<Data::DeadAlive>>& rows) {
  for (auto& [battle, row] : rows)
    if (row) LoadImage(row->monstername(), false);
}

// Loads the soul that "monster_image" names; it is kept as "image".
void SoulCoreEffCtrl::LoadImage(const std::string& name, bool show) {
  // The name must have exactly two parts: "monster_12" gives the image "12" and the path
  // ".../$soulcore_12/soulcore_12.prefab". Any other name loads nothing.
  const auto parts = Split(name, '_');
  if (images_.contains(name) || parts.size() != 2) return;
  const std::string image = parts[1];
  ResourceManager::Instance()->LoadResource(
      "arts/effect/$soulcore/$soulcore_" + image + "/soulcore_" + image + ".prefab",
      {this, [=, this](Shared<ResLoadParams>, Handle<Object> loaded) {
         auto asset = loaded.As<SceneObject>();
         if (!asset) return;
         auto soul = asset->Copy(SoulCorePos);
         soul->name = image;
         auto look = soul->Add<LookAtTarget>();
         look->Target = AppGlobal::MainCamera();
         look->EulerAnglesOff = {0, 180, 0};  // its face is on the other side
         // Those that Init loads beforehand stay hidden.
         soul->SetActive(show);
         images_[image] = soul;
       }});
}

void SoulCoreEffCtrl::ChangeSoulCoreHero(const std::string& name) {
  if (auto image = images_.Or(name))
    image->SetActive(true);
  else
    LoadImage(name, true);
}

Vector3 SoulCoreEffCtrl::GetDropPos(bool dead) const {
  auto place = dead ? deadDropPos : aliveDropPos;
  // Both places are optional fields, so the hero's own position stands in for a missing one.
  return place ? place->Position() : AppGlobal::m_MainPlayer->GetPos();
}

// ---- It appears

void SoulCoreEffCtrl::ShowDeadOrAlive(const std::string& name, Vector3 place, float delay) {
  // Name and place can be read from now on, while the core itself shows only after the wait in
  // Appear.
  soul = name;
  spot = place;
  BattleSceneManager::Instance()->StartRoutine(Appear(this, name, place, delay));
}

// Not on the core itself: that can't be seen yet.
Routine SoulCoreEffCtrl::Appear(Handle<SoulCoreEffCtrl> core, std::string name, Vector3 place, float delay) {
  AWAIT(Seconds(0.3f));
  const UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  // Asked after the wait, so that a hero who fell in the meantime counts as dead. The core then
  // stays off and isUndecided is not set.
  if (hero.IsDie || hero.Hp() < 1) {
    Console::Error("the hero is dead: no soul core appears");
    co_return;
  }
  // The routine runs elsewhere and outlives the core if the level drops it during the wait.
  if (!core) co_return;
  LuckyDrawControl::LuckyDrawFinish = false;
  // It must be on before its own routine is started below.
  core->object->SetActive(true);
  core->isUndecided = true;
  BattleLogicManager::Instance()->ShowDeadOrAlive();
  core->StartRoutine(core->Stand(name, place, delay));
}

// By a player who still stands.
static bool IsHostDisturbed() {
  // Only a server in pvp looks for a room. For everybody else the handle is empty and the answer
  // is no.
  auto room = AppGlobal::isInPvp && AppGlobal::isServer() ? RelaySceneClient::Room<NetworkInstanceRankServer>()
                                                          : Handle<NetworkInstanceRankServer>();
  return room && !room->GetIsHelp() && room->GetAliveRole();
}

Routine SoulCoreEffCtrl::Stand(std::string name, Vector3 place, float delay) {
  if (delay > 0) AWAIT(Seconds(delay));
  ChangeSoulCoreHero(name);
  object->SetPosition(place);
  // With fighters left, the camera stays with the fight and the collider goes off; Open makes up
  // for both once MustClose allows it.
  if (BattleSceneManager::Instance()->HaveBattleEntiy()) {
    boxCol->SetEnabled(false);  // who fights on in its middle comes into it once he is done
  } else {
    AppGlobal::m_MainPlayer->SetLookAt(place);
    ShowWaitingCamera(object);
  }
  SetLoopEffect();
  if (IsHostDisturbed()) Tip("LevelTip_haveInvaNoMake");
}

void SoulCoreEffCtrl::SetEffects(SoulCoreEffState state, Handle<SceneObject> effect) {
  // State and effects change together, so that only the effect handed in is on.
  SoulCoreState = state;
  for (auto& one : {LoopEffect, SacrificeEffect, SaviorEffect}) one->SetActive(one == effect);
}

static void LetSound(Handle<SceneObject> effect, bool on) {
  if (auto sound = effect->Get<SoundVolumeManager>()) on ? sound->SoundPlay() : sound->SoundStop();
}

void SoulCoreEffCtrl::SetLoopEffect() {
  // A choice once made stands: a later call neither brings back the common state nor starts
  // another wait for a robot.
  if (SoulCoreState == SoulCoreEffState::SacrificeState || SoulCoreState == SoulCoreEffState::SaviorState) return;
  SetEffects(SoulCoreEffState::CommonState, LoopEffect);
  LetSound(LoopEffect, true);
  StartRoutine(AwaitRobot());
}

// Who plays by himself, or begins to, chooses from where he stands.
Routine SoulCoreEffCtrl::AwaitRobot() {
  AWAIT(Until([this] {
    auto hero = AppGlobal::m_MainPlayer;  // who leaves the level goes before the soul
    return SoulCoreState != SoulCoreEffState::CommonState || (hero && hero->IsRobot && boxCol->Enabled() && !isShow_);
  }));
  // The wait also ends when a choice has been made, so the state decides whether there is still
  // something to open.
  if (SoulCoreState == SoulCoreEffState::CommonState) OpenChoice();
}

// It dwindles into what the hero makes of it.
void SoulCoreEffCtrl::LetSoulGo() {
  constexpr float kSeconds = 0.35f;
  isUndecided = false;
  // The map is emptied before the loop, so a second call finds no image to shrink again.
  for (auto& [image, soul] : std::exchange(images_, {})) {
    if (!soul->ActiveInHierarchy()) continue;
    soul->SetParent(object);
    ScaleTween::Begin(soul, kSeconds, Vector3::zero);
    // The image is destroyed after the same 0.35 s that the tween takes to bring it to zero.
    Invoke(Action<>(soul, [soul] { Destroy(soul); }), kSeconds);
  }
  if (!AppGlobal::isJustCliect() || AppGlobal::m_MainPlayer->roleInfo->IsDie) return;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ReturnToFree();  // as his host's view does
}

void SoulCoreEffCtrl::SetSacrificeEffect() {
  LetSoulGo();
  SetEffects(SoulCoreEffState::SacrificeState, SacrificeEffect);
  LetSound(SacrificeEffect, true);
  LetSound(LoopEffect, false);
}
void SoulCoreEffCtrl::SetSaviorEffect() {
  LetSoulGo();
  SetEffects(SoulCoreEffState::SaviorState, SaviorEffect);
  LetSound(LoopEffect, false);
}

// ---- The hero steps into it

// After the level he only runs past it, to his loot.
bool SoulCoreEffCtrl::IsTouchedByHero(Handle<Collider> other) const {
  // The same test guards the way out: once the choice is made, leaving the core no longer calls
  // CloseChoice, so the buttons stay held.
  auto battle = BattleSceneManager::Instance();
  return !battle->IsOver() && !battle->HaveBattleEntiy() && SoulCoreState == SoulCoreEffState::CommonState &&
         other->object->name == TagManager::hero;
}
void SoulCoreEffCtrl::OnTriggerEnter(Handle<Collider> other) {
  if (IsTouchedByHero(other)) OpenChoice();
}
void SoulCoreEffCtrl::OnTriggerExit(Handle<Collider> other) {
  if (IsTouchedByHero(other)) CloseChoice();
}

void SoulCoreEffCtrl::OpenChoice() {
  isShow_ = true;
  if (!GameUIRoots::Get<SacrificeSaviorScreen>())
    GameUIRoots::Open<SacrificeSaviorScreen>(
        {.post = {this, [this] {
                    auto rooms = MultiplayManager::Instance();
                    // A fight may have switched the collider off since the screen was asked for;
                    // then it closes again at once.
                    if (!boxCol->Enabled())
                      GameUIRoots::Close<SacrificeSaviorScreen>();
                    else if (rooms->IsInMultiplayBattle(MultiplayerType::InstanceRank) &&
                             rooms->CheckRoomIsInStatus(TeamRoomStatus::Fighting))
                      rooms->ChangeRoomStateTo(TeamRoomStatus::Ending);
                  }}});
  UseCamera(object, {kChoosingCamera, "0.5", "1"}, "1");
  buttons = true;
}

// Whoever has only looked finds everything as it was before.
void SoulCoreEffCtrl::CloseChoice() {
  isShow_ = false;
  buttons = false;
  GameUIRoots::Close<SacrificeSaviorScreen>();
  // The collider tells why the choice closes. Still on, the hero has just walked out and the core
  // goes on waiting; off, Close has called because of a fight, and the fight panel has to come
  // back.
  if (boxCol->Enabled()) return ReturnToWaitingCamera(object);
  auto free = [] { GameUIRoots::Get<FightUICommonPanel>()->ReturnToFree(); };
  // A panel that is there is freed at once. Otherwise a new one is opened and freed by its post
  // action, and the lock and the dragged camera are reset as well.
  if (GameUIRoots::Get<FightUICommonPanel>()) return free();
  GameUIRoots::Open<FightUICommonPanel>({.post = free});
  BattleLogicManager::Instance()->ResetLockIndex();
  CameraDragCtrl::Instance()->OnClickReset();
}

// ---- While somebody fights it can't be entered

bool SoulCoreEffCtrl::MustClose() const {
  auto battle = BattleSceneManager::Instance();
  if (MultiplayManager::Instance()->IsInMultiplayBattle(MultiplayerType::InstanceRank)) {
    // In this mode the core is shut while a player loads, and for everyone in pvp but the server.
    if (AppGlobal::IsPlayerLoading || (AppGlobal::isInPvp && !AppGlobal::isServer())) return true;
    // The fighters are counted anew and the result is stored, because the last line, Stand and
    // IsTouchedByHero read the stored flag. Outside this mode the flag is taken as it is.
    battle->SetHaveBattleEntiy(battle->CheckFightEntiy());
    if (IsHostDisturbed()) return true;
  }
  return battle->HaveBattleEntiy();
}

void SoulCoreEffCtrl::OnBattleStateChange(const Message<MsgConst>&) {
  // The listener stays on while the core is hidden, and a hidden one must not move the camera or
  // touch the panel.
  if (!object->ActiveInHierarchy()) return;
  if (MustClose())
    Close();
  else
    Open();
}

void SoulCoreEffCtrl::Open() {
  // A client outside pvp can get past MustClose and is stopped here: in this mode only the server
  // opens the core.
  if (MultiplayManager::Instance()->IsInMultiplayBattle(MultiplayerType::InstanceRank) && !AppGlobal::isServer())
    return;
  ShowWaitingCamera(object);
  boxCol->SetEnabled(true);
}
void SoulCoreEffCtrl::Close() {
  // The collider must go off first, since CloseChoice reads it to choose between the waiting
  // camera and the fight panel. isShow_ keeps a repeated Close from bringing the panel back again.
  boxCol->SetEnabled(false);
  if (isShow_) CloseChoice();
}

void SoulcoreCollision::OnCollisionEnter(Handle<Collider> other) {
  // Others that touch it don't use up the one push, which is kept for the hero.
  if (!firstCollision_ || other->object->name != TagManager::hero) return;
  firstCollision_ = false;
  Vector3 way = object->Parent()->Position() - other->object->Position();
  // Without the height he is not pushed up or down, and normalizing makes the push as long as
  // offsetRate at any distance: a way of (3, 1, 4) with a rate of 2 gives (1.2, 0, 1.6).
  way.y = 0;
  other->object->Translate(way.Normalized() * offsetRate);
}
