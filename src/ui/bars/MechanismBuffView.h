#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class BuffItemCtrl;
class EntityBase;
class Sprite;
class Sprite2D;

// The gauge of a shield or a state that the right element breaks. Broken, it is black until it can come again.
class MechanismBuffView final : public Component {
 public:
  Handle<Sprite> Icon;
  Handle<Sprite2D> Bar;

  void Init(Handle<EntityBase> entity, Handle<BuffItemCtrl> buffCtrl, int32 buffType);
  void InitUI(int32 buffType);
  void Begin();
  void Recover(float recovertime, int32 count);  // so often it can still come; 0: it hides
  float MaxValue() const { return _maxValue; }
  void SetMaxValue(float value) { _maxValue = value; }
  float CurValue() const { return _curValue; }
  void SetCurValue(float value);
  void UpdateUI(float curER, float maxER);

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Paint(Color color);
  Handle<EntityBase> _entity;
  Handle<BuffItemCtrl> _buffCtrl;
  float _maxValue = 0, _curValue = 0;
  bool openRecover = false;
  float CDTime = 0, curTime = 0;  // s
};
