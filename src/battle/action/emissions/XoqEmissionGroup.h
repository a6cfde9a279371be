#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;
class XoqEmission;
struct EntryItem;

// Launches the emissions of an attack, one after another.
class XoqEmissionGroup final : public Component {
 public:
  struct Pose {
    Vector3 position, forward;
  };
  // Its copy of the data is used up.
  static Handle<XoqEmissionGroup> Create(Handle<EntityBase> launcher, Handle<EntityBase> enemy,
                                         Shared<Data::XoqEmissionGroupData> data, std::string param);
  void StartFromEmission(Pose emission, Pose launch);  // not from where it stands

  bool creatByBuff = false;                       // the buff ends them:
  std::vector<Handle<XoqEmission>> emissionList;  // the group waits for that
  Shared<EntryItem> entryItem;                    // the affix that ends them

  void Tick(float deltaTime, float unscaledDeltaTime);

 private:
  int32 Due();  // the item to launch; -1: none
  void Launch(const std::string& name);
  void ChooseEnemy();

  Handle<EntityBase> launcher_, enemy_;
  Shared<Data::XoqEmissionGroupData> data_;
  std::string param_;
  Pose from_, launch_;
  std::vector<Handle<EntityBase>> nearEnemies_;
  float pastTime_ = 0;
};
