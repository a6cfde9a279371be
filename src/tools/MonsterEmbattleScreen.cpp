/*
 * Lets a tester put formations of monsters on the floor before a fight. A press on an icon goes
 * from the screen to EmbattleHand, which makes an object with an EntityMonsterTeam on it and holds
 * it as curMonster. LateUpdate then polls the mouse: the team follows the pointer while the button
 * is down, and on release it is settled in a cell or destroyed. A settled team gives its monsters
 * to MonsterTest, which sets them going later. Without a MonsterTest::Instance the screen stays
 * empty.
 */
#include "tools/MonsterEmbattleScreen.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/TagManager.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_monster_property.pb.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "fx/AnimCtrl.h"
#include "tools/MonsterTest.h"
#include "xml_data/data_XoqEmissionData.pb.h"

static constexpr const char* kTeamTag = "NetHero";

// Scenes that were made for this test have their floor on a layer of its own.
static bool IsFloor(const SceneObject& object) { return object.layer == TagManager::FloorLayer || object.layer == 8; }

void MonsterEmbattleItemControl::Fields(FieldList& f) {
  f("MonsterItemIcon", MonsterItemIcon)("MonsterName", MonsterName)("MonsterName1", MonsterName1);
}
void MonsterEmbattleScreenControl::Fields(FieldList& f) {
  f("MonsterEmbattleItem", MonsterEmbattleItem)("MonsterGrid", MonsterGrid);
}

// ---- Formations

void EntityMonsterTeam::init(int32 rid, int32 rnum) {
  monsterId = rid;
  monsterNum = rnum;
  // The box is as wide as a cell. Together with the tag it is what PickUp finds under the pointer.
  object->Add<BoxCollider>()->size = Vector3::one * 5;
  object->tag = kTeamTag;
  for (int32 i = 0; i < rnum; i++) CreateEnermy(i);
}

// i must lie in 0 to 4, one for each offset below, so init can take an rnum of 5 at most.
void EntityMonsterTeam::CreateEnermy(int32 i) {
  static constexpr Vector3 Five_In_One[] = {{0, 0, 0}, {2, 0, 2}, {2, 0, -2}, {-2, 0, 2}, {-2, 0, -2}};
  const Vector3 place = Five_In_One[i];
  auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->isUseAI = false;
  monster->Preload();
  // Set before CreateActualModel, so that it can't come too late however soon the model is there.
  // It stops the animation, which MonsterTest::StartFight turns on again, and hangs the model
  // under the team's object, so that both move together.
  monster->mInitCB = Action<Handle<SceneObject>, Handle<Object>>(this, [this, monster, i, place](auto, auto) {
    auto model = monster->m_EntityGo;
    if (auto anim = monster->CurAnimCtrl()) anim->SetEnabled(false);
    model->name = std::to_string(i);
    model->SetParent(object);
    model->localPosition = place;
    model->localRotation = {};
    model->SetActive(true);
  });
  monster->CreateActualModel(monsterId);
  // By this camp MonsterTest::OnMonsterDieHandler knows which of its two counts to lower.
  monster->monsterInfo->camp = UnitCamp::FRIENDLY;
  monster->monsterInfo->Kyv2NewCamp = Data::Camp::CampFRIENDLY;  // those of the tables are all hostile
  Entitys.push_back(monster);
}

void EntityMonsterTeam::AddParter() {
  for (auto& monster : Entitys) MonsterTest::Instance->AddParter(monster);
}

void EntityMonsterTeam::DestroyMonsterS() {
  if (Entitys.size() == 1) {
    MonsterTest::Instance->RemoveParter(Entitys[0]);
    Destroy(Entitys[0]->m_EntityGo);
  }
  Entitys.clear();
}

// ---- The screen

void MonsterEmbattleScreen::OnLoadSuccess() {
  Screen::OnLoadSuccess();
  if (!MonsterTest::Instance) return;  // nothing to place
  // The hand sits on the test's object and not on the screen, because formations can still be
  // moved after StartFight has closed the screen. GetOrAdd keeps an existing hand and its taken
  // cells.
  hand_ = MonsterTest::Instance->object->GetOrAdd<EmbattleHand>();
  initMonster();
}

void MonsterEmbattleScreen::initMonster() {
  // Rows are added in the order of parter, since onPress uses one index for both lists. Each id
  // needs a row among the monster properties.
  for (int32 id : MonsterTest::Instance->parter) {
    auto item = AddChild(control->MonsterGrid->object, control->MonsterEmbattleItem);
    BindPress(item->MonsterItemIcon, On<&MonsterEmbattleScreen::onPress>(this));
    item->MonsterName->SetText(GetUIText(DataManager::Instance()->GetMonsterProperty(id)->name()));
    MonsterEmbattleItems.push_back(item);
  }
  control->MonsterGrid->Reposition();
}

void MonsterEmbattleScreen::onPress(Handle<SceneObject> go, bool bPress) {
  if (!bPress) return;
  // The first monster comes as five, the second and third as two, and those further down alone.
  static constexpr int32 MonsterNums[] = {5, 2, 2};
  for (size_t i = 0; i < MonsterEmbattleItems.size(); i++)
    if (MonsterEmbattleItems[i]->MonsterItemIcon == go)
      return hand_->CreateTeam(MonsterTest::Instance->parter[i], i < std::size(MonsterNums) ? MonsterNums[i] : 1);
  hand_->CreateTeam(0, 0);
}

// ---- The hand

void EmbattleHand::CreateTeam(int32 id, int32 num) {
  curMonster = SceneObject::Create();
  curMonster->Add<EntityMonsterTeam>()->init(id, num);
}

void EmbattleHand::LateUpdate() {
  const bool isPressed = Input::GetMouseButton(0);
  if (!curMonster) {
    if (isPressed) PickUp();
  } else if (isPressed) {
    MoveCurrentPlaceObj();
  } else if (isDragging) {
    CheckIfPlaceSuccess();
  }
}

static std::vector<RaycastHit> UnderFinger() {
  return Physics::RaycastAll(AppGlobal::MCamera()->ScreenPointToRay(Input::MousePosition()), 1000);
}

void EmbattleHand::PickUp() {
  for (auto& hit : UnderFinger()) {
    auto team = hit.collider->object;
    if (team->tag != kTeamTag) continue;
    curMonster = team;
    // FormalizePos has written the cell into the name: "5_2" frees array[5][2]. A team whose name
    // doesn't have two parts holds no cell.
    auto cell = Split(team->name, '_');
    if (cell.size() < 2) return;
    const int32 row = Ex::ParseInt(cell[0]), column = Ex::ParseInt(cell[1]);
    if (row >= 0 && row < ZNumber && column >= 0 && column < XNumber) array[row][column] = false;
  }
}

void EmbattleHand::MoveCurrentPlaceObj() {
  isDragging = true;
  auto hits = UnderFinger();
  // With nothing under the pointer, letting go destroys the team.
  if (hits.empty()) isPlaceSuccess = false;
  for (auto& hit : hits) {
    if (!IsFloor(*hit.collider->object)) continue;
    isPlaceSuccess = true;
    curMonster->SetPosition({hit.point.x, 0, hit.point.z});
    curMonster->SetLocalEulerAngles({0, 90, 0});
  }
}

void EmbattleHand::CheckIfPlaceSuccess() {
  // Emptied first, so that the hand is free for the next team whichever way this one ends.
  auto team = std::exchange(curMonster, nullptr);
  if (!isPlaceSuccess) return Destroy(team);
  if (!FormalizePos(team)) {
    team->Get<EntityMonsterTeam>()->DestroyMonsterS();
    return Destroy(team);
  }
  const Vector3 place = team->Position();
  team->SetPosition({place.x, 0, place.z});
  isDragging = false;
  team->SetActive(true);
  team->Get<EntityMonsterTeam>()->AddParter();
}

// Moves the team to the middle of its cell and marks that as taken. The range check comes first,
// as it keeps the indices within 4 columns and 8 rows. For x = -8 and z = 6 the column is 12 / 5,
// so 2, and the row 26 / 5, so 5; the middle is then x = -7.5, z = 7.5. When it returns false,
// neither the team nor the cells have changed.
bool EmbattleHand::FormalizePos(Handle<SceneObject> tr) {
  const Vector3 place = tr->Position();
  if (place.x < -20 || place.x >= 0 || place.z < -20 || place.z >= 20) return false;
  const auto column = ToInt((place.x + 20) / CellWight), row = ToInt((place.z + 20) / CellWight);
  if (array[row][column]) return false;
  array[row][column] = true;
  tr->name = std::to_string(row) + "_" + std::to_string(column);
  auto middle = [](int32 cell) { return CellWight * static_cast<float>(cell) + CellWight / 2 - 20; };
  tr->SetPosition({middle(column), place.y, middle(row)});
  return true;
}

SCREEN(MonsterEmbattleScreen);
