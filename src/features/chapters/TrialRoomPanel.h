#pragma once
#include "engine/scene/Component.h"

enum class TrialRoomMonsterType : int32 { None, BOSS, InfernalMobs, Orchin };

// Calls monsters to practise with, one after the other of each kind; F1 to F3 do so, too, and F4 clears the room.
class TrialRoomPanel final : public Component {
 public:
  Handle<SceneObject> btnCallMonster1, btnCallMonster2, btnCallMonster3, btnClear;
  void OnClickCallMonster1(Handle<SceneObject>) { OnClickCallMonster(TrialRoomMonsterType::BOSS); }
  void OnClickCallMonster2(Handle<SceneObject>) { OnClickCallMonster(TrialRoomMonsterType::InfernalMobs); }
  void OnClickCallMonster3(Handle<SceneObject>) { OnClickCallMonster(TrialRoomMonsterType::Orchin); }
  void OnClickCallMonster(TrialRoomMonsterType kind);
  void OnClickClear(Handle<SceneObject>);

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  static void CallMonster(TrialRoomMonsterType kind, int32 count);
  int32 index1 = 0, index2 = 0, index3 = 0;  // called so far, by kind
};
