#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::CreatePlayerFriend(Shared<Proto::Com::RoleInfo> role, Handle<SceneObject> place) { NOT_BUILT; }
void BattleSceneManager::HandlePlayerFriendLoadSuccess(const Message<MsgConst>& message) { NOT_BUILT; }
void BattleSceneManager::OnModelLoad(Shared<ResLoadParams> param, Handle<Object> loaded) { NOT_BUILT; }
void BattleSceneManager::UpdateAnimEffectCtrls() { NOT_BUILT; }
void BattleSceneManager::UpdateAnimEffect(const std::string& _animName) { NOT_BUILT; }
void BattleSceneManager::OnPlayerWeapon_Load(Shared<ResLoadParams> param, Handle<Object> loaded) { NOT_BUILT; }
void BattleSceneManager::OnPlayerWeapon_RightLoad(Shared<ResLoadParams> param, Handle<Object> loaded) { NOT_BUILT; }
