/*
 * Creates the health, break and resistance bars of fighters on one shared screen, and shows the
 * level's clock there. Awake opens the screen, which may take a while, so the routines that add
 * bars wait for it and then check again whether their fighter still exists. Health bars go into
 * monsterHpBarList, which the bars themselves read to find room and to choose a boss. A bar
 * reports its own end through CloseHpBar, which also passes on its place.
 */
#include "ui/bars/MonsterHpBarManager.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/ElementResistView.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/data_monster_property.pb.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "features/challenges/gods/ChallengeGodFightingScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineMgr.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/bars/BreakAnimBarUI.h"
#include "ui/bars/MonsterHpBarScreen.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonPanel.h"

static constexpr const char* kScreen = "$HealthBarScreen/MonsterHpBarPanel.prefab";
static constexpr const char* kSpecialScreen = "$HealthBarScreen/MonsterHpBarPanelSpecial.prefab";  // of monster tests

// A screen that is open already is bound at once; otherwise root is set only after opening, by the
// same function. Until then root is empty, and whoever uses it has to wait or check.
void MonsterHpBarManager::Awake() {
  const char* name = Scenes::Active().name == "MonsterTest" ? kSpecialScreen : kScreen;
  auto bind = [this, name] { root = GameUIRoots::GetUI(name).As<MonsterHpBarScreen>(); };
  if (GameUIRoots::GetUI(name))
    bind();
  else
    GameUIRoots::OpenUI(name, {.post = Action<>(this, bind)});
}

void MonsterHpBarManager::ShowClock(const std::string& time) const {
  if (!root || !root->control) return;
  const GameAppState state = GameAppStateManager::GetCurrentWorldState();
  const bool isTimed = state == GameAppState::BattleCOG || state == GameAppState::BattleCOGOffline ||
                       DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_EndlessCloister;
  // The whole frame around the label is switched, not just the text, so that nothing of the clock
  // stays visible in levels without a time limit.
  Show(root->control->TimeLeft->object->Parent(), isTimed);
  root->control->TimeLeft->SetText(time);
}

void MonsterHpBarManager::CloseScreens() {
  GameUIRoots::CloseUI(kScreen);
  GameUIRoots::CloseUI(kSpecialScreen);
}

void MonsterHpBarManager::OnDestroy() { CloseScreens(); }

void MonsterHpBarManager::CloseManager() {
  CloseScreens();
  if (Exists()) Instance()->DestroySelf();
}

bool MonsterHpBarManager::IsInBoss() const {
  return std::any_of(monsterHpBarList.begin(), monsterHpBarList.end(), [](auto& bar) { return bar && bar->IsBoss; });
}

// Asks for the control as well as for root, because the templates of the bars and the places of
// bosses all belong to the control.
Wait MonsterHpBarManager::ScreenIsThere() {
  return Until([this] { return root && root->control; });
}

// BossMonster and the panel are set at once, while the bar itself may still wait for the screen.
// BossMonster may therefore name a boss who isn't in the list yet.
void MonsterHpBarManager::AddBossHpBar(Handle<EnitiyMonsterBase> monster) {
  BossMonster = monster;
  if (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline))
    ChallengeGodOfflineMgr::BossInfo = monster->monsterInfo.get();
  StartRoutine(AddBar(monster, true));
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->UpdateGreedTipInfo(true);
}

Routine MonsterHpBarManager::AddBar(Handle<EnitiyMonsterBase> monster, bool isBoss) {
  AWAIT(ScreenIsThere());
  const bool hasResult = BattleSceneManager::Instance()->Stage() >= LevelStage::Result;  // his line broke as he loaded
  // Checked after the wait, not before it: in the meantime the monster may have gone or the level
  // may have reached its result, and a bar would then have nobody to follow.
  if (!monster || !monster->m_EntityGo || hasResult) co_return;
  auto& all = *root->control;
  const int32 type = monster->monsterInfo->monsterProperty->hp_ui_type();
  const auto asset = !isBoss     ? all.NormalHpBar
                     : type == 1 ? all.BossHpBar_Type_1
                     : type == 2 ? all.BossHpBar_Type_2
                                 : all.BossHpBarNormal;
  auto bar = AddChild(all.object, asset);
  // The upper edge belongs to the head of a duel.
  const bool isDuel = MultiplayManager::Instance()->IsInMultiplayBattle(MultiplayerType::PVP);
  // A first choice for each boss. PlaceBoss replaces it for types 1 and 2 while fewer than two
  // living bosses of that type are known; the others keep it.
  if (isBoss) bar->place = isDuel ? all.Type_1_Right : all.Type_0_Mid;
  bar->Init(monster->m_EntityGo, monster->monsterInfo.get(), isBoss,
            On<&EnitiyMonsterBase::OnStaggerHandler>(monster.Get()),
            On<&EnitiyMonsterBase::OnStaggerExitHandler>(monster.Get()));
  monsterHpBarList.push_back(bar);
  bar->SetEntryNameAndTag();
  monster->m_ActorCtrl->HPBar = bar;
  if (monster->monsterInfo->CanKilled()) monster->SetWeakState(true);  // it was so before it had one
  if (auto resists = bar->object->FindBelow("ResistRoot"))
    AddResistViewBar(monster, isBoss, resists->GetBelow<Grid>(true)->object);
  if (isBoss && type > 0) PlaceBoss(bar, monster, type);
}

// The bars of two bosses of a kind stand one below the other.
void MonsterHpBarManager::PlaceBoss(Handle<MonsterHpBarUI> bar, Handle<EnitiyMonsterBase> monster, int32 type) {
  auto& all = *root->control;
  const Handle<SceneObject> places[][2] = {{all.Type_1_Left, all.Type_1_Right}, {all.Type_2_Left, all.Type_2_Right}};
  auto& bosses = BossHpType[type];
  // Fallen bosses are dropped here, not when their bars close, so that the size counts the living.
  // With none of them the new bar gets the left place, with one the right; with two or more it
  // stays where AddBar has put it.
  std::erase_if(bosses, [](auto& other) { return !other || other->monsterInfo->IsDie; });
  if (type <= 2 && bosses.size() < 2) bar->place = places[type - 1][bosses.size()];
  bosses.push_back(monster);
}

void MonsterHpBarManager::CloseHpBar(Handle<MonsterHpBarUI> bar) {
  // It leaves the list first, so that IsInBoss no longer counts it. When a left place becomes
  // free, the bar from the right place of the same type takes it over; as UpdateBoss copies the
  // place in each frame, that bar moves by itself.
  std::erase(monsterHpBarList, bar);
  auto& all = *root->control;
  const auto below = bar->place == all.Type_1_Left   ? all.Type_1_Right
                     : bar->place == all.Type_2_Left ? all.Type_2_Right
                                                     : nullptr;
  for (auto& other : monsterHpBarList)
    if (below && other && other->place == below) other->place = bar->place;  // whoever is left moves up
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->UpdateGreedTipInfo(IsInBoss());
}

Routine MonsterHpBarManager::AddPlayerBar(Handle<EntityPlayerMain> player) {
  AWAIT(ScreenIsThere());
  if (!player || !player->m_EntityGo) co_return;
  auto bar = AddChild(root->control->object, root->control->NormalHpBar);
  bar->Init(player->m_EntityGo, player->roleInfo.get(), false, nullptr, nullptr);
  monsterHpBarList.push_back(bar);
}

Routine MonsterHpBarManager::AddBreakBar(Handle<SceneObject> target, bool isMonster, Handle<EntityBase> entity) {
  AWAIT(ScreenIsThere());
  for (auto& earlier : root->control->object->GetAllBelow<BreakAnimBarUI>())
    if (earlier->Fighter() == entity) Destroy(earlier->object);  // it would end this break, too
  AddChild(root->control->object, root->control->BreakAnimBar)->SetFollowTarget(target, isMonster, entity);
}

// Loads one prefab and copies it four times into the grid, a view for each element. The grid and
// the monster's object are checked in the callback, since either may have gone during loading.
void MonsterHpBarManager::AddResistViewBar(Handle<EnitiyMonsterBase> monster, bool isBoss, Handle<SceneObject> grid) {
  ResourceManager::Instance()->LoadResource(
      "Prefab/UI/$FightUICommon/$ElementBar/ElementBar.prefab",
      Action<Shared<ResLoadParams>, Handle<Object>>(this, [=](auto, Handle<Object> loaded) {
        if (!loaded || !grid || !monster->m_EntityGo) return;
        auto resist = monster->monsterInfo->erEntity();
        const std::pair<const char*, Ptr<ElementResist>> gauges[] = {{"IceResist", resist->IceResist()},
                                                                     {"FireResist", resist->FireResist()},
                                                                     {"PoisonResist", resist->PoisonResist()},
                                                                     {"ElectricResist", resist->ElectricResist()}};
        for (auto& [name, gauge] : gauges) {
          auto view = AddChild(grid, loaded.As<SceneObject>());
          view->name = monster->m_EntityGo->name + name;
          // For normal monsters the views exist and are bound to their gauges, but have no size.
          view->localScale = isBoss ? Vector3::one : Vector3::zero;
          view->Get<ElementResistView>()->Init(&*gauge);
        }
      }));
}

void MonsterHpBarManager::UpdateCOGOllineLeftTime(int32 seconds) { ShowClock(Ex::FormatSec(seconds)); }

void MonsterHpBarManager::UpdateCOGOllineLeftTimeMs(int32 milliseconds) { ShowClock(Ex::FormatMs(milliseconds, 3)); }

void MonsterHpBarManager::UpdateLeftTime(int32 timeLeft) {
  UpdateCOGOllineLeftTime(timeLeft);
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || (!hero->roleInfo->IsDie && hero->roleInfo->Hp() >= 1)) {
    heroDieTime = 0;
    return;
  }
  // Keeps the clock's value from the moment the hero was first found dead; later calls leave it
  // alone until he lives again, which sets it back to 0. The level's clock runs down: if he died
  // at 100 and it now says 97, the panel gets MaxReviveSec - 3.
  if (heroDieTime == 0) heroDieTime = timeLeft;
  if (!fightScreen) fightScreen = GameUIRoots::Get<ChallengeGodFightingScreen>();
  if (fightScreen) fightScreen->UpdateAutoRebornLeftTime(timeLeft + AppGlobal::MaxReviveSec - heroDieTime);
}
