#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "net/StoreRecords.h"

class BuffController;
class EffectPrefabCtrl;
class EntityBase;
class XoqEmissionGroup;

// Where a buff's effects stand: at a point of the figure, or where a monster's body has a place for them.
Handle<SceneObject> PlaceForBuff(Handle<EntityBase> owner, const std::string& point, Vector3& offset);

// Runs one buff on a fighter: its effects at their interval, until its time is over. Then it waits for the next time.
class BuffItemCtrl : public Component {
 public:
  void Init(Handle<EntityBase> entity, Handle<BuffController> controller);

  bool IsStartingBuffer() const { return static_cast<bool>(currentBuffer); }
  Ptr<Data::Buffer> currentBuffer;  // absent: it waits
  EntryAdd exTime;                  // longer, for good: ms, and a share

  static bool IsKind(int32 number);  // of what a buff does: its hurt_type

  virtual void StartBuffer(Ptr<Data::Buffer> buf);
  virtual void FinishBuffer();  // and undoes what it did
  virtual void UpdateBuff();
  void Update() override { UpdateBuff(); }

  void RefreshBufferTime();  // it begins anew
  void FollowBody();         // what is seen of it moves to where a monster was last hit
  void FollowModel();        // or over to the model that a hero has now
  void ClearBuffEmission();

 protected:
  Handle<EntityBase> _entity;
  Handle<BuffController> bufController;
  float _currentDuration = 0;  // s

 private:
  friend struct BuffKinds;

  void Execute();
  void Undo();
  void PlayEffects();
  void PlayMaterialCue() const;
  void TakeOffLook(const Data::Buffer& ended) const;
  void OnEffect(Handle<EffectPrefabCtrl> effect, const std::string& point);
  void FinishEffects();

  int32 _excuteTimes = 0;
  std::vector<Handle<EffectPrefabCtrl>> _effectCtrl;
  std::vector<Handle<XoqEmissionGroup>> _buffemission;
  int32 BuffRadio = 0, EnermyBuffRadio = 0, SteelAdd = 0;  // what it has added so far
};
