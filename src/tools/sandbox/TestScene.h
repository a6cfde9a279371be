#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

class EntityMonsterNormal;
class EntityPlayerMain;
enum class UnitGrabType : int32;

// What scenes for testers have in common: a fight of their own, without login or server.
class TestScene : public Component {
 public:
  Handle<SceneObject> tempUIRoot;
  Handle<EntityMonsterNormal> curMonster;  // the latest
  Handle<EntityPlayerMain> otherPlayer;

  Routine PlayerSuccess();
  Routine PlayOtherSkill2();

 protected:
  // Until the game has started; then the top of all widgets and the managers of fights are there.
  static Routine Prepare(Handle<TestScene> scene);
  static bool TakeLevelOfScene(const std::string& name);  // of the object called so
  static void PlaceHero(bool elseAtCamera);               // at spawn group 1
  static void CreateManagers(bool isNewJoystick = false);

  Handle<EntityPlayerMain> CreateHero(int32 job, int32 level, Action<Handle<EntityPlayerMain>> loaded);  // at once, perhaps
  void CreateOtherPlayer(bool fights);
  static void MakeSturdy(EntityPlayerMain& hero);
  static void AddSearchingMind(Handle<EntityPlayerMain> hero);

  struct MonsterWish {
    int32 id = 0;
    int32 hp = 0;
    bool isNetMonster = false, isPreload = false;
    UnitGrabType grabType{};
    bool indicator = true;
  };
  Handle<EntityMonsterNormal> CreateMonster(const MonsterWish& wish);

  void MoveNetMonster();  // every frame: it comes to the hero

 private:
  Routine MonsterMove(float delay);
  bool isMoving = false;
};

// "2005,1000000,x": id, HP and, for one that moves as the server says, anything else. Absent with fewer parts.
struct SpawnText {
  int32 id = 0, hp = 0;
  bool isNetMonster = false;
  static std::optional<SpawnText> Read(const std::string& text);
};
