// What the events of actions do that happen once.
#include <limits>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/ShakeManager.h"
#include "battle/StateEventType.h"
#include "battle/action/ActionEventHandler.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/HitReleEntity.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/NormalEvents.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/flow/WitchTime.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnduranceView4Boss.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SoulManager.h"
#include "battle/skill/buffs/BuffAreaItem.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/NetPlayerManager.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "fx/FourAttribute.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/materials/DissolveCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "fx/post/BlurManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSFemaleController.h"
#include "player/FSMMotion.h"
#include "player/QTEManager.h"
#include "player/QTEScreenPanel.h"
#include "player/moves/FlyingHurtCtrl.h"
#include "player/moves/MoveControl.h"
#include "player/moves/RidingManager.h"
#include "player/moves/RootControl.h"
#include "player/states/PlayerStateHAttack.h"
#include "story/PlotManager.h"
#include "story/TimeLineBinder.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace NormalEvents;

namespace {

using One = ActionNormalOneEventData;
using Name = EventNameType;
using Step = void (*)(Owner owner, const One& event);

constexpr auto kFighting = LoggerChannel::FIGHTING_CHANNEL;

// --- parameters ---

std::vector<std::string> Parts(const std::string& text, size_t atLeast) {
  auto parts = Split(text, ',');
  if (parts.size() < atLeast) Give("too few parameters of an action's event: \"" + text + "\"");
  return parts;
}
float FrameSeconds(const std::string& frames) { return EnduranceSystem::GetFrameSeconds(Ex::ParseFloat(frames)); }

// --- whom it concerns ---

Handle<AnimCtrl> AnimOf(Owner owner) {
  if (auto player = owner.As<EntityPlayerBase>()) return player->m_ActorCtrl->m_AnimCtrl;
  if (auto actor = owner.As<EntityAIBase>()) return actor->CurAnimCtrl();
  return nullptr;
}

template <StateEventType event>
void Send(Owner owner, const One&) {
  owner->SendEvent(event);
}

// --- skills and states ---

void StartSkill(Owner owner, const One& event) {
  const int32 skill = Ex::ParseInt(event.param);
  if (Unit(owner).StartSkill(skill).started && owner == AppGlobal::m_MainPlayer) AchievementMangaer::StartSkill(skill);
}
template <void (BSController::*Change)()>
void ChangeRage(Owner owner, const One&) {
  auto player = owner.As<EntityPlayerBase>();
  if (player && player->BSController) (player->BSController.Get()->*Change)();
}
void EndSkill(Owner owner, const One& event) { Unit(owner).EndSkill(Ex::ParseInt(event.param)); }
void ResetSkill(Owner owner, const One&) { Unit(owner).ResetSkill(); }

void SetRotateSpeed(Owner owner, const One& event) {
  if (Unit(owner).unitType == UnitType::Monster) Unit(owner).RotateSpeed = Ex::ParseFloat(event.param);
}
void StopRotation(Owner owner, const One&) {
  if (Unit(owner).unitType == UnitType::Monster) Unit(owner).RotateSpeed = 0;
}

void SetMoveSpeed(Owner owner, const One& event) {
  if (owner.As<EntityPlayerBase>()) Unit(owner).MoveSpeedScale3 = Strict<float>(event.param);
}
void ResetMoveSpeed(Owner owner, const One&) {
  if (owner.As<EntityPlayerBase>()) Unit(owner).MoveSpeedScale3 = 0;
}

void ChangeAI(Owner owner, const One& event) {
  auto actor = owner.As<EntityAIBase>();
  if (!actor || AppGlobal::isJustCliect()) return;  // in a room the host says when
  Console::Info("CHANGE_AI " + event.param);
  actor->UseAI(event.param);
}

void SetGlobalString(Owner owner, const One& event) {
  const auto parts = Split(event.param, ',');
  if (parts.size() < 2) {
    Logger::Error(kFighting, "SET_STATE_STRING needs \"state,parameter\"");
    return;
  }
  owner->mGlobalStrValue[parts[0]] = parts[1];
  owner->SetGlobalStrValueBack(parts[0], parts[1]);
}

void GoToAction(Owner owner, const One& event) {
  if (auto player = owner.As<EntityPlayerBase>()) player->ResetStatus();
  if (auto anim = AnimOf(owner)) anim->Play(event.param);
}
void GoToActionByGrab(Owner owner, const One& event) {
  const auto player = owner.As<EntityPlayerBase>();
  const auto target = Monster(owner->LockTarget());
  if (player && target && target->monsterInfo->grabType == UnitGrabType{}) AnimOf(owner)->Play(event.param);
}
void GoToBuffDieAction(Owner owner, const One& event) {
  if (!owner.As<EntityAIBase>() || !Unit(owner).dieDebuff) return;
  const auto debuff = Parts(event.anotherParam, 2);
  if (Unit(owner).dieDebuff->id() == Strict(debuff[0]) && Unit(owner).dieDebuff->level() == Strict(debuff[1]))
    AnimOf(owner)->Play(event.param);
}

void StartCharge(Owner owner, const One& event) {
  if (!Hero(owner)) return;
  PlayerStateHAttack::Of(*Hero(owner)).chargeAnim = event.animNameList;
  owner->SendEvent(StateEventType::STATE_CHARGE_START, {event.param});
}
void StartDoubleHit(Owner owner, const One& event) {
  if (!Hero(owner)) return;
  for (auto& name : event.animNameList) PlayerStateHAttack::Of(*Hero(owner)).chargeAnim.push_back(name);
  owner->SendEvent(StateEventType::STATE_DOUBLEHIT_START, {event.param});
}

void ExitHurt(Owner owner, const One& event) {
  if (Hero(owner) || Monster(owner)) owner->ExitHurtStatus(event.param.empty() ? 0 : Strict(event.param));
}
void EnterBeBroken(Owner owner, const One& event) {
  if (!Hero(owner) && !Monster(owner)) return;
  const auto parts = Parts(event.param, 2);
  owner->EnterBebrokenStatus(FrameSeconds(parts[0]), parts[1]);
}
void EnterBreak(Owner owner, const One& event) {
  if (!Hero(owner) && !Monster(owner)) return;
  const auto parts = Split(event.param, ';');
  if (parts.size() != 2) {
    Console::Error("ENTER_BREAK_STATUS needs \"frames;energy,endurance,hp\": " + event.param);
    return;
  }
  const auto rewards = Parts(parts[1], 3);
  const int32 energy = Strict(rewards[0]), endurance = Strict(rewards[1]);
  const int32 hp = Strict(rewards[2]);
  if (energy < 0 || endurance < 0) {
    Console::Error("ENTER_BREAK_STATUS: energy and endurance must not be below 0: " + event.param);
    return;
  }
  Unit(owner).SetExtraReward(energy, endurance, hp);
  owner->EnterBreakStatus(FrameSeconds(parts[0]), On<&UnitBaseInfo::ResetExtraReward>(&Unit(owner)));
}
void EnterBlock(Owner owner, const One& event) {
  const auto parts = Parts(event.param, 2);
  Unit(owner).IsBlocking = true;
  Unit(owner).blockType = static_cast<UnitBlockType>(Strict(parts[0]));
  owner->SetBeBlockName(event.anotherParam, parts[1]);
}

template <bool UnitRoleInfo::*Flag>
void ClearOfHero(Owner owner, const One&) {
  if (auto hero = Hero(owner)) (*hero->roleInfo).*Flag = false;
}
void AllowAzimuth(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->AllownAzimuth = true;
}
void AddFemaleAnger(Owner owner, const One& event) {
  if (auto hero = Hero(owner))
    hero->roleInfo->SetFemaleAnger(hero->roleInfo->FemaleAnger() + Strict<float>(event.param));
}
void OpenFreeMove(Owner owner, const One&) {
  if (Hero(owner)) Unit(owner).OpenFreeMove = true;
}
void CloseFreeMove(Owner owner, const One&) {
  if (Hero(owner)) Unit(owner).OpenFreeMove = false;
}

template <bool isOn>
void SteerSkill(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->m_ActorCtrl->_moveCtrl->JoystickSkillMoveOpen = isOn;
}
void ResetCombo(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->fsmMotion->comboController.ResetComboValue();
}

Handle<FightUICommonPanel> Panel() { return GameUIRoots::Get<FightUICommonPanel>(); }
Handle<FightUICommonPanel> PanelOf(Owner owner) { return owner == AppGlobal::m_MainPlayer ? Panel() : nullptr; }

// A number and "bone,item,bone,item"; without a number the usual weapon.
void ChangeWeapon(Owner owner, const One& event) {
  constexpr int32 kJob = 1002;  // the one that switches weapons
  auto hero = Hero(owner);
  if (!hero) return;
  const int32 weapon = event.anotherParam.empty() ? 0 : Strict(event.anotherParam);
  hero->roleInfo->WeaponId = weapon;
  hero->SwitchWeaponActualModel(kJob, weapon == 0 ? "" : event.param);
  if (auto panel = PanelOf(owner)) panel->LoadFemaleSkillIcon();
}
void FinishWeaponChange(Owner owner, const One& event) {
  auto hero = Hero(owner);
  if (!hero || !hero->BSFController) return;
  if (event.anotherParam.empty() || Strict(event.anotherParam) == 0)
    hero->BSFController->EndBSFinish();
  else
    hero->BSFController->StartBSFinish();
}
void StartSickleCombo(Owner owner, const One&) {
  auto hero = Hero(owner);
  if (!hero) return;
  hero->roleInfo->IsInSickleCombo = true;
  if (auto panel = PanelOf(owner)) panel->showSickleNextBtn();
}
void EndSickleCombo(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->roleInfo->IsInSickleCombo = false;
  if (auto panel = PanelOf(owner)) panel->SickleNextOver();
}
void DoZanshin(Owner owner, const One&) {
  if (auto panel = PanelOf(owner)) return panel->DoZanshin(false);
  auto hero = Hero(owner);
  if (hero && hero->RoleEnduranceView && hero->RoleEnduranceView->WinBack())
    hero->roleInfo->EntryControl()->OnDoZanshin();
}

void LimitHp(Owner owner, const One& event) {
  if (!Monster(owner)) return;
  Unit(owner).IsLimitHP = true;
  Unit(owner).LimiteHp = Ex::ParseInt(event.param);
}
void UnlimitHp(Owner owner, const One&) {
  if (!Monster(owner)) return;
  Unit(owner).IsLimitHP = false;
  Unit(owner).LimiteHp = 0;
}

// --- gauges ---

Handle<EnduranceView> EnduranceViewOf(Owner owner) {
  if (auto hero = Hero(owner)) return hero->RoleEnduranceView;
  const auto monster = owner.As<EnitiyMonsterBase>();
  const auto bar = monster ? monster->m_ActorCtrl->HPBar : nullptr;
  return bar && !bar->IsBoss ? bar->CurEnduranceView : nullptr;
}

void UseEndurance(Owner owner, const One& event) {
  const auto view = EnduranceViewOf(owner);
  if (!Hero(owner) || !view) return;
  const auto parts = Parts(event.param, 2);
  const std::string kind = Lower(parts[0]);
  const bool isWhite = kind == "white", isRed = kind == "red";
  if (!isWhite && !isRed && kind != "none") Give("no kind of preview: " + event.param);
  view->UseEnduranceProactive(isWhite ? PREVIEW_BREAK::WHITE
                              : isRed ? PREVIEW_BREAK::RED
                                      : PREVIEW_BREAK::NONE,
                              parts[1] == "1");
}
void TriggerPreview(Owner owner, const One& event) {
  if (auto view = EnduranceViewOf(owner); view && Hero(owner))
    view->TriggerPreviewWhite(Ex::ParseInt(Split(event.param, ',')[0]));
}
template <void (EnduranceView::*Operation)()>
void OfView(Owner owner, const One&) {
  if (auto view = EnduranceViewOf(owner)) (view.Get()->*Operation)();
}
void Stagger(Owner owner, const One& event) {
  if (auto view = EnduranceViewOf(owner)) view->SwitchStaggerStatus(FrameSeconds(Split(event.param, ',')[0]), "");
}
void StaggerBoss(Owner owner, const One& event) {  // "frames,endurance to recover,animation"
  auto monster = owner.As<EnitiyMonsterBase>();
  const auto bar = monster ? monster->m_ActorCtrl->HPBar : nullptr;
  if (!bar || !bar->IsBoss) return;
  const auto parts = Parts(event.param, 2);
  bar->CurEnduranceView4Boss->EnterStaggerStatus(FrameSeconds(parts[0]), Ex::ParseFloat(parts[1]),
                                                 parts.size() > 2 ? parts[2] : "");
}
void Recover(Owner owner, const One& event) {
  if (!Hero(owner) && !Monster(owner)) return;
  const auto parts = Parts(event.param, 3);
  UnitBaseInfo& unit = Unit(owner);
  unit.RecoverHP(Strict<float>(parts[0]), owner);
  const float endurance = Strict<float>(parts[1]), energy = Strict<float>(parts[2]);
  if (auto logic = dynamic_cast<EnduranceSystem*>(unit.EnduranceLogic().Get())) logic->RecoverEndurance(endurance);
  unit.EnergyLogic()->AddEnergy(energy);
}

void DeductEndurance(Owner owner, const One& event) {
  if (auto view = EnduranceViewOf(owner); view && !Hero(owner))
    view->EnduranceCostReactive(Ex::ParseFloat(event.param));
}
void EndRage(Owner owner, const One&) {
  if (Hero(owner)) Unit(owner).EnergyLogic()->TriggerEnergyZeroCallback();
}
void EndFinal(Owner owner, const One&) {
  if (auto hero = Hero(owner))
    hero->roleInfo->EnergyLogic()->TriggerEnergyFinalEndCallback(hero);
  else if (auto monster = Monster(owner))
    monster->monsterInfo->EnergyLogic()->TriggerEnergyFinalEndCallback(monster);
}
void SetAttackSign(Owner owner, const One& event) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (monster && monster->m_ActorCtrl->HPBar)
    monster->m_ActorCtrl->HPBar->SetSign(HPBarSignType::Attack, Strict(event.param) == 1);
}
void ResetAttackSign(Owner owner, const One&) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (monster && monster->m_ActorCtrl->HPBar) monster->m_ActorCtrl->HPBar->SetSign(HPBarSignType::Attack, false);
}

// --- targets ---

// Up to a foe before him who stands a little out of reach, if that is no farther than this.
void StepUp(EntityPlayerMain& hero, float most) {
  constexpr float kReach = 1.2f, kSeconds = 0.2f, kAside = 45;
  Handle<EntityBase> foe = hero.LockTarget();
  if (!foe)
    if (auto near = Battle()->SearchTarget(&hero, false, most + 2 * kReach, true)) foe = near->entity;
  if (!foe || Vector3::Angle(hero.GetForward(), (foe->GetPos() - hero.GetPos()).Flat()) > kAside) return;
  float way = std::numeric_limits<float>::max();
  for (auto& body : foe->GetHitAreaDatas)
    way = std::min(way, (body.CurPos() - hero.GetPos()).Flat().Length() - body.radius - kReach);
  if (way > 0 && way <= most) hero.m_ActorCtrl->additiveMove->StartDistanceMove(0, way, kSeconds, false, 0, true);
}
void LockTarget(Owner owner, const One& event) {
  const bool isGuestsMonster = AppGlobal::isInPvp && Monster(owner) && AppGlobal::isJustCliect();
  const bool isTurnedByServer = NetPlayerManager::IsSync && owner != AppGlobal::m_MainPlayer;
  if (isGuestsMonster || isTurnedByServer || !Battle()->canLockEnemy) return;
  Battle()->PlayerLockTarget(owner, 0);
  auto hero = Hero(owner);
  if (hero && !hero->IsMirror()) StepUp(*hero, Ex::ParseFloat(event.param));
}
void SelectPlayer(Owner owner, const One&) {
  if (owner.As<EnitiyMonsterBase>()) Battle()->SelectPlayer(owner.As<EntityAIBase>());
}
void ClearSelection(Owner owner, const One& event) {
  if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->attractionPlayers.clear();
  else if (auto player = owner.As<EntityPlayerBase>())
    Battle()->ClearSelectPlayer(player, Ex::ParseInt(event.param));
}
void CloseLock(Owner owner, const One&) {
  if (!Monster(owner)) return;
  owner->SetLockTarget(nullptr);
  owner->closeLock = true;
}
void OpenLock(Owner owner, const One&) {
  auto monster = Monster(owner);
  if (!monster) return;
  monster->closeLock = false;
  monster->SetLockTarget(monster->CurrentAttractionPlayer());
}
void StartSpecialLock(Owner owner, const One& event) {
  if (Monster(owner)) owner->StartSpLock(Ex::ParseInt(event.param, 1));
}
void EndSpecialLock(Owner owner, const One&) {
  if (auto monster = Monster(owner)) monster->EndSpLock(monster->CurrentAttractionPlayer());
}
void ForceLock(Owner owner, const One& event) {
  auto monster = Monster(owner);
  if (!monster) return;
  const auto parts = Split(event.anotherParam, ';');
  const bool isComplete = parts.size() >= 3;
  const auto camp = static_cast<Data::Camp>(isComplete ? Ex::ParseInt(parts[1]) : 0);
  const float seconds = isComplete ? Ex::ParseFloat(parts[2]) : 0;  // -1: for good
  auto target = Battle()->ForceLockEnemy(owner, Ex::ParseInt(event.param), isComplete && parts[0] == "1", camp);
  if (!target) return;
  monster->SendEvent(StateEventType::FSM_EVENT_FORCELOCK, {"forceLockEnemy"});
  monster->forceLockEntity = target;
  const std::string timer = monster->ForceLockTimer();
  TimerBehaviour::Instance()->RemoveTimer(timer);
  if (seconds == -1) return;
  TimerBehaviour::After(seconds, Action<>(monster, [monster] { monster->forceLockEntity = nullptr; }), false, timer);
}
void WakeFriends(Owner owner, const One& event) {
  auto monster = Monster(owner);
  if (monster && Unit(owner).Kyv2NewCamp == Data::CampFRIENDLY && !monster->IsFight())
    Battle()->SendFriendAttackEvent(owner, Strict(event.param));
}

// --- fighting ---

void PlayEmission(Owner owner, const One& event) {
  auto target = owner->LockTarget();
  if (auto monster = Monster(owner)) {
    if (Scenes::Active().name == "MonsterTest")
      target = monster->CurrentAttractionPlayer();  // monsters fight each other there
    else
      target = Heroes::AimOf(*owner);
  }
  EmissionManager::Instance()->PlayEmissionGroup(owner, target, event.param, "");
}
bool IsInNest() { return DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_MultiplayerNest; }

void PushMonsters(Owner owner, const One& event) {
  if (IsInNest()) return;
  const auto parts = Parts(event.param, 2);
  const float radius = Strict<float>(parts[0]), distance = Strict<float>(parts[1]);
  for (auto& monster : Scenes::FindAllWithTag("Monster"))
    if (Vector3::Distance(monster->Position(), owner->GetPos()) <= radius)
      monster->localPosition = monster->localPosition + owner->GetForward() * distance;
}
void Repel(Owner owner, const One& event) {
  if (!IsInNest()) HitReleEntity::Create(owner, *event.releEntityData);
}
void EndBuff(Owner owner, const One& event) {
  const int32 buff = Ex::ParseInt(event.param);
  if (auto player = owner.As<EntityPlayerBase>())
    player->m_ActorCtrl->buffController->FinishBuffById(buff);
  else if (auto monster = Monster(owner))
    monster->m_ActorCtrl->buffController->FinishBuffById(buff);
}
void SlowFoes(Owner owner, const One& event) {
  auto hero = Hero(owner);
  if (!hero) return;
  const auto parts = Parts(event.param, 2);
  SlowEnemies(hero, Ex::ParseFloat(parts[0]), Ex::ParseFloat(parts[1]));
}
void DirectHurt(Owner owner, const One& event) {
  owner->DirectHurt(DataManager::Instance()->GetSkillHurt(Ex::ParseInt(event.param), 1), false, nullptr,
                    Ex::ParseInt(event.anotherParam));
}
void SendStateEvent(Owner, const One& event) {
  Battle()->SendStateEvent(event.param, {}, nullptr, 0, {}, {}, {}, "", "");
}
void OpenBuffArea(Owner owner, const One& event) { Unit(owner).AddBufferAreaDic(*event.buffData, owner); }
void CloseBuffArea(Owner owner, const One& event) { Unit(owner).CloseBuffArea(event.param); }
void AddEntries(Owner owner, const One& event) {
  std::vector<int32> ids;
  if (!event.anotherParam.empty())
    for (auto& weights : Split(event.anotherParam, ','))
      ids.push_back(DataManager::Instance()->RandomEntryId(weights, {}));
  for (auto& id : Split(event.param, ',')) ids.push_back(Ex::ParseInt(id));
  for (int32 id : ids)
    if (id != 0) Battle()->AddEntry(owner, id, false);
}

void OpenGrab(Owner owner, const One& event) {
  if (owner->GrabEntity) return;
  owner->startGrab = true;
  owner->grabPoint = owner->GetVirtualPoint(event.param);
  owner->grabSpeed = Ex::ParseFloat(event.anotherParam);
}
void CloseGrab(Owner owner, const One&) {
  if (owner->GrabEntity) return;
  owner->grabPoint = nullptr;
  owner->grabSpeed = 0;
  owner->startGrab = false;
}
void ReleaseGrabbed(Owner owner, const One&) { LetGo(owner); }

// --- the world ---

void LeaveWorld(Owner owner, const One& event) {
  const float seconds = std::max(Ex::ParseFloat(event.param), 2.0f);
  TimerBehaviour::After(seconds, Action<>(owner, [owner] { AppGlobal::ActiveGameWrold->RemoveEntity(owner); }));
}
void StartRootMotion(Owner owner, const One& event) { RootControl::Create(owner, Ex::ParseFloat(event.param)); }
void EndRootMotion(Owner owner, const One&) { RootControl::Remove(owner); }

template <bool isOpen>
void OpenColliders(Owner owner, const One& event) {
  owner->OpenColliderArea(event.param, isOpen, false);
}
template <bool isOn>
void EnableBody(Owner owner, const One&) {
  owner->m_EntityGo->Get<CharacterController>()->SetEnabled(isOn);
}
template <bool isOn>
void EnableFloor(Owner owner, const One&) {
  owner->CheckFloor = isOn;
}
template <bool isShown>
void ShowShadow(Owner owner, const One&) {
  owner->SetShadowVisible(isShown);
}
void ScaleShadow(Owner owner, const One& event) { owner->SetPlaneShadowScale(Ex::ParseFloat(event.param)); }

void Shake(Owner owner, const One& event) {
  auto monster = Monster(owner);
  if (event.param.empty() || (monster && monster->isRoleMonster)) return;
  ShakeManager::Shake(event.param, 0);
}
void Blur(Owner owner, const One& event) { BlurManager::Blur(owner->m_EntityGo, event.param, AppGlobal::MCamera()); }
void Dissolve(Owner owner, const One&) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (!monster || !monster->m_ActorCtrl->dissolveCtrl) return;
  monster->m_ActorCtrl->dissolveCtrl->bStart = true;
  if (auto normal = Monster(owner)) SoulManager::Instance()->MonsterDieSoul(normal);
}
void BleedOnGround(Owner owner, const One& event) {
  EffectManager::Instance()->addSplatterOnGround(Ex::ParseFloat(event.param), owner->GetPos(),
                                                 Ex::ParseInt(event.anotherParam));
}
void BreakGlass(Owner, const One& event) {
  if (Ex::ParseInt(event.param) == 1) EffectManager::Instance()->PlayCameraBroken();
}
void ChangeView(Owner, const One& event) {
  BattleSceneManager::Instance()->SetCamereFOV(Ex::ParseFloat(event.param), true);
}
void Warn(Owner, const One& event) {
  if (auto panel = Panel(); panel && !event.param.empty())
    panel->PlayWarning(event.param, event.anotherParam.empty() ? 0 : Strict(event.anotherParam));
}
void CreateFoes(Owner owner, const One& event) {
  BattleSceneManager::Instance()->CreateFoe2(Ex::ParseInt(event.param), Ex::ParseInt(event.anotherParam), owner);
}
void DropItems(Owner owner, const One&) {
  auto monster = Monster(owner);
  if (!monster || Unit(owner).Kyv2NewCamp == Data::CampFRIENDLY ||
      monster->monsterCreateType == MonsterCreateType::Plunder)
    return;
  auto drops = SceneDropingManager::Instance();
  if (DataManager::Instance()->GetRoleCombatinfoByid(monster->monsterInfo->property_id))
    drops->RolecombatDrop(monster, monster->monsterInfo->Level());
  else
    drops->MonsterDieDrop(monster);
}
// "0", "1" or "2", alone or behind a semicolon.
void ShowSoulCore(Owner, const One& event) {
  auto core = SceneDropingManager::Instance()->DOAEffCtrl;
  auto names = [&](const char* kind) {
    return event.param == kind || event.param.find(std::string(";") + kind) != std::string::npos;
  };
  if (!core) return;
  if (names("0"))
    core->SetSacrificeEffect();
  else if (names("1"))
    core->SetSaviorEffect();
  else if (names("2"))
    core->SetLoopEffect();
}
void PointWeapon(Owner owner, const One& event) {
  auto hero = Hero(owner);
  auto weapon = hero ? hero->m_EntityGo->GetBelow<WeaponAnimCtrl>() : nullptr;
  if (weapon) weapon->AddAngleDict(AnimOf(owner)->NowAnimName(), Ex::ParseFloat(event.param));
}

// "camera,seconds,bones...": foes bring a camera of their own; the owner aims at the nearest of the bones.
void StartCamera(Owner owner, const One& event) {
  const auto parts = Split(event.param, ',');
  if (HasCompany()) return;
  if (parts.size() < 2) return Logger::Debug(kFighting, "START_CAMERA needs a camera and a time");
  auto monster = Monster(owner);
  if (monster && Unit(owner).Kyv2NewCamp != Data::CampFRIENDLY) {
    const auto level = Store()->InstEnterData();
    std::string camera = parts[0];
    if (camera.empty() || (level && level->chapter_type() == Proto::CS::IT_Active))
      camera = monster->monsterInfo->monsterProperty->lockcamera_name();
    if (camera.empty()) camera = "New XoqVirtualLockCamera";
    XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::ResumeStart, {camera, parts[1]});
  }
  if (parts.size() == 2) {
    Console::Error("START_CAMERA names no point to aim at");
    owner->HitPoint = EntityBase::BIP_POINT;
    return;
  }
  if (!parts[2].empty() || parts.size() > 3) owner->HitPoint = parts[2];
  auto target = owner->LockTarget();
  float nearest = std::numeric_limits<float>::max();
  for (size_t i = 2; i + 1 < parts.size() && target && target->m_EntityGo; i++) {
    const auto bone = target->m_EntityGo->FindBelow(parts[i]);
    const float distance = bone ? (bone->Position() - owner->GetPos()).Length() : nearest;
    if (distance >= nearest) continue;
    nearest = distance;
    owner->HitPoint = parts[i];
  }
}
void PlayTimeline(Owner, const One& event) { TimelineMangaer::PlayOneTimeline(event.param); }
void PlayPlot(Owner, const One& event) { PlotManager::TriggerPlot(Strict(event.param)); }

void ChangeCameraTarget(Owner, const One& event) {
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_ChangeTarget,
                               {event.param, event.anotherParam});
}
void RotateFreeCamera(Owner owner, const One& event) {
  if (Hero(owner))
    XoqEventManager::SendToLevel("FreeCameraEvents", XoqTriggerActionType::Lock_Target,
                                 {event.param, event.anotherParam});
}
void StopStoryCamera(Owner, const One& event) {
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::StoryCameraEnd,
                               {event.param.empty() ? "1" : event.param});
}
void TellEverybody(Owner, const One& event) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_FromActionEditor, 0, event.param);
}
void TellYokeEnd(Owner, const One&) { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_YokeAniFinish, 0); }
void ShowBlood(Owner, const One& event) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Blood_Screen, 0, Ex::ParseInt(event.param));
}

// --- speeds, turns and looks ---

template <void (AnimCtrl::*Control)(bool), bool isOn>
void ControlSpeed(Owner owner, const One&) {
  if (Hero(owner) || Monster(owner)) (AnimOf(owner).Get()->*Control)(isOn);
}

Routine StandStill(float seconds, float speedAfter) {
  {
    const Held<StopTime> time(true);
    AWAIT(RealSeconds(seconds));
  }
  AppGlobal::SetTimerScale(speedAfter);
}
void PauseTime(Owner, const One& event) {
  if (event.param.empty()) {
    Console::Warning("Bad parameter of an action event: " + event.param);
    return;
  }
  const float after = event.anotherParam.empty() ? 1 : Ex::ParseFloat(event.anotherParam);
  BattleSceneManager::Instance()->StartRoutine(StandStill(Ex::ParseFloat(event.param) / 1000, after));
}

Handle<AdditiveMove> TurnOf(Owner owner) {  // only while the monster looks at nobody
  auto monster = Monster(owner);
  if (monster && monster->closeLock) return monster->m_ActorCtrl->additiveMove;
  Console::Error("The lock camera can only be changed while it is off");
  return nullptr;
}
void RotateSelf(Owner owner, const One& event) {
  auto move = TurnOf(owner);
  if (!move) return;
  const auto parts = Split(event.param, ',');
  if (parts.size() < 3) {
    Console::Error("The event that turns a hero has bad parameters");
    return;
  }
  move->EndMoveAround();
  move->aroundPoint = event.anotherParam.empty() ? Heroes::AimOf(*owner)->m_EntityGo : Scenes::Find(event.anotherParam);
  move->RotateSelf(Strict<float>(parts[0]), Strict<float>(parts[1]), Strict<float>(parts[2]));
}
void RotateAround(Owner owner, const One& event) {
  if (auto move = TurnOf(owner)) move->StartMoveAround(Strict<float>(Split(event.param, ',')[0]));
}
void EndRotateAround(Owner owner, const One&) {
  if (auto monster = owner.As<EnitiyMonsterBase>()) monster->m_ActorCtrl->additiveMove->EndMoveAround();
}

template <void (MaterialChangeCtrl::*Change)()>
void MaskMaterials(Owner owner, const One&) {
  if (auto materials = MaterialsOf(owner)) (materials.Get()->*Change)();
}
void ChangeElement(Owner owner, const One& event) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (!monster) return;
  if (!NamesOf(CommonAttribute()).Find(event.param)) Give("no element: " + event.param);
  if (auto look = monster->m_ActorCtrl->Get<FourAttribute>()) look->SetAttribute(event.param);
  if (auto look = monster->m_ActorCtrl->Get<FourAttributeMonster>()) look->SetAttribute(event.param);
}
template <bool isShown>
void ShowParts(Owner owner, const One& event) {
  BattleSceneManager::Instance()->ShowHideObject(event.param, owner, isShown);
}
template <bool isShown>
void ShowHero(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->m_EntityGoTemp->SetActive(isShown);
}
void SetSceneObject(Owner, const One& event) {
  auto found = XoqGameComplexUtil::Find(event.param);  // what another event has switched off, too
  if (!found) found = CommonUtil::FindHiddenRoot(event.param);
  if (found) found->SetActive(Ex::ParseInt(event.anotherParam) == 1);
}
void CloseEmission(Owner, const One& event) {
  const auto found = Scenes::Find(event.param);
  if (auto emission = found ? found->Get<XoqEmission>() : nullptr) emission->EndEmission();
}

void Nothing(Owner, const One&) {}

void Fly(Owner owner, const One& event) {
  if (auto flight = owner->m_EntityGo->Get<FlyingHurtCtrl>()) flight->StartFlying(Ex::ParseInt(event.param));
}

// --- quick-time events ---

void NextHpStage(Owner owner, const One& event) {
  QTEManager::Instance()->EnterNextHPStage(Ex::ParseInt(event.param), Monster(owner));
}
void RecoverQteHp(Owner owner, const One& event) {
  const auto parts = Parts(event.param, 2);  // delay in seconds, per cent
  QTEManager::Instance()->resumeQTEHP(Ex::ParseInt(parts[1]), Ex::ParseFloat(parts[0]), Monster(owner));
}
void EnterSlider(Owner, const One& event) {
  const auto parts = Parts(event.param, 1);  // speed of the game, direction
  const auto direction = static_cast<QTEIndex>(parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0);
  QTEManager::Instance()->EnterSliderArea(Ex::ParseFloat(parts[0]), direction);
}
void ExitSlider(Owner, const One&) { QTEManager::Instance()->ExitSliderArea(); }
void ShowFakeHit(Owner, const One& event) {
  if (auto screen = GameUIRoots::Get<QTEScreenPanel>(); screen && !event.param.empty())
    screen->StartActionQuickHitFakeQTE(Strict<float>(event.param), event.anotherParam);
}
template <auto operation>
void Tell(Owner, const One&) {
  [&]<class T>(void (T::*)()) { (*T::Instance().*operation)(); }(operation);
}

struct Behaviour {
  Name name;
  Step play;
  Step reset = Nothing;
};

using U = UnitBaseInfo;
using S = StateEventType;
constexpr Behaviour kEvents[] = {
    {Name::HITDODGE_AREA_OPEN, Set<&U::CanHitDodge, true>, Set<&U::CanHitDodge, false>},
    {Name::HITDODGE_AREA_CLOSE, Set<&U::CanHitDodge, false>, Set<&U::CanHitDodge, false>},
    {Name::SENIORDODGE_AREA_OPEN, Set<&U::IsInSeniorDodgeArea, true>, Set<&U::IsInSeniorDodgeArea, false>},
    {Name::SENIORDODGE_AREA_CLOSE, Set<&U::IsInSeniorDodgeArea, false>, Set<&U::IsInSeniorDodgeArea, false>},
    {Name::INVINCIBLE_OPEN, Set<&U::IsInvincible, true>, Set<&U::IsInvincible, false>},
    {Name::INVINCIBLE_CLOSE, Set<&U::IsInvincible, false>, Set<&U::IsInvincible, false>},
    {Name::NORMAL_DODGE_AREA_OPEN, Set<&U::IsInNormalDodgeArea, true>, Set<&U::IsInNormalDodgeArea, false>},
    {Name::NORMAL_DODGE_AREA_CLOSE, Set<&U::IsInNormalDodgeArea, false>, Set<&U::IsInNormalDodgeArea, false>},
    {Name::PRE_IDLE_AREA_OPEN, Set<&U::IsInPreIdleArea, true>, Set<&U::IsInPreIdleArea, false>},
    {Name::PRE_DILE_AREA_CLOSE, Set<&U::IsInPreIdleArea, false>, Set<&U::IsInPreIdleArea, false>},
    {Name::HARMLESS_AREA_OPEN, Set<&U::IsInHarmlessArea, true>, Set<&U::IsInHarmlessArea, false>},
    {Name::HARMLESS_AREA_CLOSE, Set<&U::IsInHarmlessArea, false>, Set<&U::IsInHarmlessArea, false>},
    {Name::ENABLE_IN_AIR, Set<&U::IsInAir, true>, Set<&U::IsInAir, false>},
    {Name::DISABLE_IN_AIR, Set<&U::IsInAir, false>},
    {Name::RECOVERY_MAX_OPEN, Set<&U::IsInRecoveryMaxArea, true>, Set<&U::IsInRecoveryMaxArea, false>},
    {Name::RECOVERY_MAX_CLOSE, Set<&U::IsInRecoveryMaxArea, false>},
    {Name::END_BLOCK_STATUS, Set<&U::IsBlocking, false>},

    {Name::START_SKILL, StartSkill, ResetSkill},
    {Name::END_SKILL, EndSkill, ResetSkill},
    {Name::ROTATE_SPEED, SetRotateSpeed, StopRotation},
    {Name::MoveSpeed, SetMoveSpeed, ResetMoveSpeed},
    {Name::CHANGE_AI, ChangeAI},
    {Name::SET_GLOBAL_STRING, SetGlobalString},
    {Name::GOTO_ACTION, GoToAction},
    {Name::GOTO_ACTION_BY_GRAB, GoToActionByGrab},
    {Name::GOTO_BUFFDIE_ACTION, GoToBuffDieAction},
    {Name::START_CHARGE, StartCharge},
    {Name::START_DOUBLEHIT, StartDoubleHit},
    {Name::EXIT_HURT_STATUS, ExitHurt},
    {Name::ENTER_BEBROKEN_STATUS, EnterBeBroken},
    {Name::ENTER_BREAK_STATUS, EnterBreak},
    {Name::ENTER_BLOCK_STATUS, EnterBlock, Set<&U::IsBlocking, false>},
    {Name::INPUT_ROLL_WAIT, Send<S::STATE_EVENT_NORMAL_ROLL_INPUT_WAIT>},
    {Name::INPUT_ROLL_IMM, Send<S::STATE_EVENT_NORMAL_ROLL_INPUT_IMME>},
    {Name::INPUT_ROLL_FINISH, Send<S::STATE_EVENT_NORMAL_ROLL_INPUT_FINISH>},
    {Name::RESET_VARIANT_STATUS, ClearOfHero<&UnitRoleInfo::BInVariantSwitchStatus>},
    {Name::ALLOWN_AZIMUTH, AllowAzimuth},
    {Name::AddFemaleAnger, AddFemaleAnger},
    {Name::OpenFreeMove, OpenFreeMove, CloseFreeMove},
    {Name::LocKEntityHP, LimitHp},
    {Name::UnLocKEntityHP, UnlimitHp},

    {Name::USE_ENDURANCE_PROACTIVE, UseEndurance},
    {Name::USE_ENDURANCE_REACTIVE, Nothing},
    {Name::TRIGGER_PREVIEW_WHITE, TriggerPreview},
    {Name::ENTER_NATURE_RECOVER, OfView<&EnduranceView::EnterNatureRecover>},
    {Name::BREAK_NATURE_RECOVER, OfView<&EnduranceView::BreakNatureRecover>},
    {Name::SWITCH_STAGGER_STATUS, Stagger},
    {Name::PLAY_HuiFu, Recover},
    {Name::ENDURANCE_DEDUCT, DeductEndurance},
    {Name::TRIGGER_BS2NORMAL, EndRage},
    {Name::TRIGGER_FINAL2NORMAL, EndFinal},
    {Name::SET_ATTACK_STATE, SetAttackSign, ResetAttackSign},

    {Name::LOCK_TARGET, LockTarget},
    {Name::SELECT_PLAYER, SelectPlayer},
    {Name::CLEAR_SELECTION, ClearSelection},
    {Name::CloseLockEntity, CloseLock},
    {Name::OpenLockEntity, OpenLock},
    {Name::PAUSE_LOCKCAMERA, PauseLock},
    {Name::RESET_LOCKCAMERA, ResumeLock},
    {Name::StartSpLockEntity, StartSpecialLock},
    {Name::EndSpLockEntity, EndSpecialLock},
    {Name::ForceLockEntity, ForceLock},
    {Name::Friend_Check_Battle, WakeFriends},

    {Name::PLAY_EMISSION, PlayEmission},
    {Name::DIRECT_HURT, DirectHurt},
    {Name::SEND_STATE_EVENT, SendStateEvent},
    {Name::BuffAreaOpen, OpenBuffArea},
    {Name::BuffAreaClose, CloseBuffArea},
    {Name::ADD_ENTRY, AddEntries},
    {Name::Grab_Enemy, OpenGrab, CloseGrab},
    {Name::UnGrab_Enemy, ReleaseGrabbed, ReleaseGrabbed},

    {Name::DESTROY_FROM_WROLD, LeaveWorld},
    {Name::ROOTMOTIONPSEED, StartRootMotion, EndRootMotion},
    {Name::OPEN_COLLIDER_AREA, OpenColliders<true>},
    {Name::CLOSE_COLLIDER_AREA, OpenColliders<false>},
    {Name::ENABLE_CHARACTOR_CTR, EnableBody<true>},
    {Name::DISABLE_CHARACTOR_CTR, EnableBody<false>},
    {Name::ENABLE_CHECK_FLOOR, EnableFloor<true>},
    {Name::DISABLE_CHECK_FLOOR, EnableFloor<false>, EnableFloor<true>},
    {Name::SHADOW_ENABLE, ShowShadow<true>},
    {Name::SHADOW_DISABLE, ShowShadow<false>},
    {Name::SHADOW_SCALE, ScaleShadow},
    {Name::START_MOVESPEED, ControlSpeed<&AnimCtrl::SetIsMoveSpeedControl, true>,
     ControlSpeed<&AnimCtrl::SetIsMoveSpeedControl, false>},
    {Name::START_ATTACKSPEED, ControlSpeed<&AnimCtrl::SetIsAttackSpeedControl, true>,
     ControlSpeed<&AnimCtrl::SetIsAttackSpeedControl, false>},
    {Name::PAUSE_TIME_FOR_SECOND, PauseTime},
    {Name::RotateEntity, RotateSelf},
    {Name::RotateAroundPlayer, RotateAround},
    {Name::EndRotateAroundPlayer, EndRotateAround},
    {Name::CHANGE_MATERIAL, ChangeMaterial, ResetMaterial},
    {Name::RESET_MATERIAL, ResetMaterial},
    {Name::CHANGE_MATERIA_TYPE, ChangeMaterialType, ResetMaterialType},
    {Name::RESET_MATERIAL_TYPE, ResetMaterialType},
    {Name::HIDE_ENTITY_OBJ, ShowParts<false>},
    {Name::DISPLAY_ENTITY_OBJ, ShowParts<true>},
    {Name::HiddenPlayer, ShowHero<false>},
    {Name::DisPlayer, ShowHero<true>},
    {Name::ColliderMonsterAndHero, IgnoreBodies<true>, IgnoreBodies<false>},
    {Name::SET_SCEENACTION, SetSceneObject},
    {Name::CloseEmission, CloseEmission},
    {Name::SHAKE, Shake},
    {Name::BLUR, Blur},
    {Name::PLAY_DISSOLVE, Dissolve},
    {Name::START_CAMERA, StartCamera},
    {Name::PlayOneTimeline, PlayTimeline},
    {Name::PlayPlotDilog, PlayPlot},
    {Name::MODIFY_CAMERA_TARGET, ChangeCameraTarget},
    {Name::FREE_CAMERA_ROTATE, RotateFreeCamera},
    {Name::STOP_STORYCAMERA, StopStoryCamera},
    {Name::MESSAGE_DISPATCHER, TellEverybody},
    {Name::SENT_YOKESKILLUES, TellYokeEnd},
    {Name::ADD_BLOOD_ON_SCREEN, ShowBlood},

    {Name::FLYING_HURT_CHECK, Fly},
    {Name::NEXT_HP_STAGE, NextHpStage},
    {Name::QTE_RECOVER_HP, RecoverQteHp},
    {Name::ENTER_SLIDER_AREA, EnterSlider, ExitSlider},
    {Name::EXIT_SLIDER_AREA, ExitSlider},
    {Name::FINISH_QTE, Tell<&QTEManager::FinishQTE>},
    {Name::QTE_ACTION_END, Tell<&QTEManager::ActionEnd>},
    {Name::RIDING_UP_END, Tell<&RidingManager::RidingUpEnd>},
    {Name::RIDING_DOWN_END, Tell<&RidingManager::RidingDownEnd>},
    {Name::PLAT_QUICK_HIT_FAKE_QTE, ShowFakeHit},

    {Name::START_BS, ChangeRage<&BSController::StartBS>},
    {Name::END_BS, ChangeRage<&BSController::EndBS>},
    {Name::OPEN_JOYSTICK_SKILL_MOVE, SteerSkill<true>, SteerSkill<false>},
    {Name::RESET_COMBO, ResetCombo},
    {Name::ChangeWeapon, ChangeWeapon, FinishWeaponChange},
    {Name::SickleCombo3, StartSickleCombo},
    {Name::SickleCombo3Over, EndSickleCombo},
    {Name::EnterDoVariant, DoZanshin},
    {Name::ENTER_STAGGER_STATUS, StaggerBoss},
    {Name::PushEnemyPOS, PushMonsters},
    {Name::RelelEntity, Repel},
    {Name::ForceEndBuffByID, EndBuff},
    {Name::WitchTime, SlowFoes},
    {Name::ADD_BLOOD_ON_GROUND, BleedOnGround},
    {Name::PLAY_CAMERA_EFFECT, BreakGlass},
    {Name::MODIFY_FOV, ChangeView},
    {Name::PLAY_WARNING, Warn},
    {Name::CREATE_FOE, CreateFoes},
    {Name::PLAY_MONSTER_DROP, DropItems},
    {Name::DisplaySoulCoreEff, ShowSoulCore},
    {Name::SEND_WEAPONDIRECTION, PointWeapon},
    {Name::OpenMaterialMask, MaskMaterials<&MaterialChangeCtrl::OpenMaterialMask>},
    {Name::CloseMaterialMask, MaskMaterials<&MaterialChangeCtrl::CloseMaterialMask>},
    {Name::ChangeAttribute, ChangeElement},

    // Some files name these; they have never done anything.
    {Name::NONE, Nothing},
    {Name::INPUT_WAIT, Nothing},
    {Name::INPUT_IMM, Nothing},
    {Name::INPUT_FINISH, Nothing},
    {Name::INPUT_LIGHT, Nothing},
    {Name::SET_PLAYER_ALPHA, Nothing},
    {Name::GOTO_Force, Nothing},
    {Name::PURSUE_ATTACK_START, Nothing},
    {Name::PURSUE_ATTACK_HEAVY_START, Nothing},
    {Name::ALLOW_CHARGE, Nothing},
    {Name::SentMessageToCamp, Nothing},
    {Name::SetBGMParam, Nothing},
    {Name::JUMP_ONE, Nothing},
    {Name::ChangeEnemyLockTarget, Nothing},
};

const Behaviour* Find(Name name) {
  static const auto byName = [] {
    std::vector<const Behaviour*> events(NamesOf(Name()).Values().size());
    for (auto& event : kEvents) events[static_cast<size_t>(event.name)] = &event;
    return events;
  }();
  const auto position = static_cast<size_t>(name);
  return position < byName.size() ? byName[position] : nullptr;
}

}  // namespace

void ActionEventHandler::PlayNormalOneEvent(const ActionNormalOneEventData& data) {
  if (!IsInFight(data)) return;
  if (const Behaviour* behaviour = Find(data.eventName)) behaviour->play(data.entity, data);
}

void ActionEventHandler::ResetNormalOneEvent(const ActionNormalOneEventData& data) {
  if (!IsInFight(data)) return;
  if (const Behaviour* behaviour = Find(data.eventName)) behaviour->reset(data.entity, data);
}
