/*
 * Answers whether the game is in a duel and gives the hero's members for hits, breaks, stagger and
 * death their bodies. The duel test compares the current world state with BattlePVP. The other
 * bodies hold just the NOT_BUILT macro, so that macro alone decides what a call to one of them
 * does.
 */
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityPlayerMain.h"

// Static, since it asks the global world state and no hero: the answer is the same for each of
// them and changes as soon as the state does.
bool EntityPlayerMain::IsDuel() { return GameAppStateManager::GetCurrentWorldState() == GameAppState::BattlePVP; }
void EntityPlayerMain::BeHitted(Handle<EntityBase>, Ptr<Data::SkillHurt>, Vector3, bool, int32, bool) { NOT_BUILT; }
void EntityPlayerMain::Hitted(Handle<EntityBase>, Ptr<Data::SkillHurt>) { NOT_BUILT; }
void EntityPlayerMain::BeHittedByEmission(Handle<EntityBase>, Handle<XoqEmission>) { NOT_BUILT; }
void EntityPlayerMain::DirectHurt(Ptr<Data::SkillHurt>, bool, Handle<EntityBase>, int32) { NOT_BUILT; }
void EntityPlayerMain::HurtPercent(float) { NOT_BUILT; }
void EntityPlayerMain::HurtDamage(int32) { NOT_BUILT; }
bool EntityPlayerMain::BeKilled(Handle<EntityBase>) { NOT_BUILT; }
void EntityPlayerMain::ExitHurtStatus(int32) { NOT_BUILT; }
void EntityPlayerMain::EnterBreakStatus(float, Action<>) { NOT_BUILT; }
void EntityPlayerMain::EnterBebrokenStatus(float, const std::string&) { NOT_BUILT; }
void EntityPlayerMain::ResetEntity() { NOT_BUILT; }
void EntityPlayerMain::ProcessNormalHurt(Ptr<Data::SkillHurt>, Handle<EntityBase>, int32) { NOT_BUILT; }
bool EntityPlayerMain::NormalHurtView(bool, int32) { NOT_BUILT; }
Ptr<Data::SkillHurt> EntityPlayerMain::GetNetSkillHurt(int32) { NOT_BUILT; }
bool EntityPlayerMain::IsCanbeHurt() const { NOT_BUILT; }
void EntityPlayerMain::DirectDie() { NOT_BUILT; }
bool EntityPlayerMain::breakJudge(Handle<EntityBase>) { NOT_BUILT; }
void EntityPlayerMain::StaggerBrokenAnim(int32, const std::string&, float) { NOT_BUILT; }
void EntityPlayerMain::OnStaggerExitHandler(std::string) { NOT_BUILT; }
