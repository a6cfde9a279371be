// Who is in a world that the game server keeps in step.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_battle.pb.h"
#include "com/com_skill.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_space.pb.h"
#include "data/data_monster_property.pb.h"
#include "features/session/NetPlayerManager.h"
#include "net/NetDataMgr.h"
#include "player/ServerPoint.h"
#include "player/moves/MoveControl.h"
#include "ui/bars/MainPlayerVisualEffect.h"
#include "ui/bars/PlayerProfile.h"

using namespace Proto::CS;

static Vector3 PlaceOf(const Point& point) { return ServerPoint(point.x(), point.y(), point.z()).OnyraPosition(); }

static void ShowGuild(EntityPlayerMain& hero, const SpaceRoleInfo& role) {
  auto plate = hero.m_MainPlayerVisualEffect;
  plate->SetGuildInfo(role.guild_name(), static_cast<Proto::Com::GuildPosition>(role.guild_position()));
  plate->SetRoleTitle(role.title());
}

// Makes the hero of another player. The model may come later, so the callback holds hero and role
// by value. The role shares ownership with the whole message, which therefore lives until the
// callback is gone.
static void AddHero(Shared<SpaceRoleInfo> role, bool hasGuild) {
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->bIsNetPlayer = true;
  hero->mInitCB = [=](auto...) {
    // The place is set only while this client's own hero has a model. Otherwise the newcomer stays
    // where it was made.
    if (AppGlobal::m_MainPlayer && AppGlobal::m_MainPlayer->m_EntityGo)
      hero->SetPosition(PlaceOf(role->pos_point()), hero->GetForward());
    hero->m_MainPlayerVisualEffect->ShowPlayerProfile(true);
    hero->m_MainPlayerVisualEffect->SetProfileStyle(PlayerProfileStyleType::NetPlayerInMainCity);
    if (hasGuild) ShowGuild(*hero, *role);
  };
  hero->CreateRemotePlayerModel(role, role->job_id(), 0);
  // The camp follows from the role id and the CurrentSpaceType of this moment, so the kind of
  // world must be set before anybody is added.
  hero->roleInfo->camp = NetDataMgr::PVPGetCamp(role->role_id(), NetPlayerManager::Instance()->CurrentSpaceType);
  hero->roleInfo->InitBaseInfo(role->name(), role->level(), 0);
  BattleLogicManager::Instance()->AddEntity(hero);
  hero->roleInfo->FightObjId = role->role_id();
}

// Serves two cases. With sendback set, the message answers this client's own entry and brings the
// others who are there already. Without it, it tells of one newcomer.
void NetPlayerManager::S2CEnterWorld(Shared<SpaceEnterRes> message) {
  if (!IsSync) return;
  MoveControl::InitSycMove();
  auto world = AppGlobal::ActiveGameWrold;
  // The pointer into the message is tied to the message's ownership, so AddHero may keep it after
  // this method has returned.
  Shared<SpaceRoleInfo> role = {message, message->mutable_roleinfo()};
  if (!message->sendback()) {
    // An id that is known already is passed over, so a repeated message makes no second hero.
    if (!world->IsExistsEntityID(role->role_id())) AddHero(role, false);
    return;
  }
  auto hero = AppGlobal::m_MainPlayer;
  hero->m_MainPlayerVisualEffect->ShowPlayerProfile(true);
  hero->m_MainPlayerVisualEffect->SetProfileStyle(PlayerProfileStyleType::MainPlayerInMainCity);
  ShowGuild(*hero, *role);
  hero->roleInfo->FightObjId = role->role_id();
  Store()->m_CurrentSpaceID = message->space_id();
  hero->SetPosition(PlaceOf(role->pos_point()), hero->GetForward());
  // The mask goes only after the own hero has been put at the server's place, so the jump there
  // isn't seen.
  GameAppStateManager::Instance()->RemoveLoadingMask();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ToSceneEditor, 0, "freecameralock");
  for (auto& other : *message->mutable_other_role_list())
    if (!world->IsExistsEntityID(other.role_id())) AddHero({message, &other}, true);
}

void NetPlayerManager::S2CPlayerLeave(Shared<SpaceLeaveRes> message) {
  if (!IsSync || message->space_id() == 0) return;
  auto hero = AppGlobal::ActiveGameWrold->GetEntityBaseByID(message->role_id());
  if (!hero) return;
  Console::Info("Player " + std::to_string(message->role_id()) + " has left the world");
  // It leaves the battle first and the world after that, the handle keeping it at hand for both
  // steps.
  BattleLogicManager::Instance()->RemoveEntity(hero);
  AppGlobal::ActiveGameWrold->RemoveEntity(hero);
}

void NetPlayerManager::S2CBattleRolesTrap(Shared<SpaceBattleRolesTrap> message) {
  if (!IsSync) return;
  // Each role gets its own routine, so one whose hero is late doesn't hold up the rest.
  for (auto& role : *message->mutable_battle_roles()) Instance()->StartRoutine(updatePlayerInfo({message, &role}));
}

// Takes a member's state. It may come before the hero, who is waited for.
Routine NetPlayerManager::updatePlayerInfo(Shared<BattleRoleInfo> role) {
  if (!role->has_unitinfo()) co_return;
  Handle<EntityPlayerMain> hero;
  // Ten lookups at most, with 0.1 seconds before each but the first. A hero who isn't there after
  // about 0.9 seconds is given up, and the state is dropped without a word.
  for (int32 tries = 0; tries < 10 && !hero; tries++) {
    if (tries > 0) AWAIT(Seconds(0.1f));
    // The active world is read anew at each try, as it may have changed during the wait.
    hero = AppGlobal::ActiveGameWrold->GetEntityBaseByID(role->role_id());
  }
  if (!hero) co_return;
  auto& state = *role->mutable_unitinfo();
  UnitRoleInfo& unit = *hero->roleInfo;
  std::vector<Shared<Proto::Com::SkillInfo>> skills;
  for (auto& skill : *state.mutable_skill_infos()) skills.push_back({role, &skill});
  unit.InitNetSkill(skills);
  unit.InitBaseInfo(unit.Name(), state.level(), 0);
  // HP comes after skills and level, so that the check for death below goes by what the server has
  // said.
  unit.SetHp(state.cur_hp());
  // Someone who is dead on the server falls here too, except for a mirror, which gets the HP
  // alone.
  if (unit.Hp() <= 0 && !hero->IsMirror()) hero->SendEvent(StateEventType::FSM_EVENT_DIE);
}

void NetPlayerManager::S2CCreateMonster(Shared<SpaceBattleMonstersTrap> message) {
  for (auto& info : message->battle_monsters()) {
    auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
    monster->IsNetMonster = true;
    // Place and angles are copied into the callback, because info belongs to the message and
    // nothing here keeps that alive until the model is loaded.
    monster->mInitCB = [monster, place = PlaceOf(info.pos()), angle = info.face_angle()](auto...) {
      const Vector3 degrees(static_cast<float>(angle.x()), static_cast<float>(angle.y()),
                            static_cast<float>(angle.z()));
      monster->m_EntityGo->SetPosition(place);
      monster->m_EntityGo->SetEulerAngles(degrees);
    };
    monster->CreateActualModel(info.monster_id());
    monster->monsterInfo->FightObjId = info.role_id();
    monster->monsterInfo->SetHp(info.cur_hp());
    monster->monsterInfo->camp = UnitCamp::ENERMY;
    BattleLogicManager::Instance()->AddEntity(monster);
    // There is one such name for the whole store, so after a message with several monsters the
    // last one's stays.
    Store()->COGServerMonsterName = monster->monsterInfo->monsterProperty->name();
  }
}
