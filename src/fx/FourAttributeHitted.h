#pragma once
#include <array>
#include <vector>

#include "engine/scene/Component.h"

class ElementResist;
class EntityBase;
class ParticleSystem;

// Lets an element spread over a fighter's model as its load grows. One at a time: the one that came first.
class FourAttributeHitted final : public Component {
 public:
  void Start() override;
  void Update() override;

 private:
  struct Spread {
    Handle<ParticleSystem> particles;
    float rate = 0;  // of the full load
  };
  struct Element {
    Ptr<ElementResist> gauge;
    float seen = 0;     // its load at the last look
    float percent = 0;  // as it is shown,
    float target = 0;   // and as it is
    bool isLoaded = false;
    std::vector<Spread> spread;
  };
  void Follow(Element& element);
  void Load(Element& element);
  void CreateEffect(Element& element, const SceneObject& pattern);
  void Show(const Element& element) const;

  Handle<EntityBase> owner_;
  std::array<Element, 4> elements_;
  const Element* shown_ = nullptr;
  float entitySize_ = 0;
};
