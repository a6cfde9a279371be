#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

class Sprite;

// The texts of one kind that rise above one target. Each runs along the same curves, in real time: a slowed fight
// doesn't hold them. What has faded out is used again.
class HUDText final : public Component {
 public:
  HUDText();

  std::string font;
  int32 fontSize = 16, fontSpacingX = 0;
  FontStyle fontStyle = FontStyle::Normal;
  bool applyGradient = false;
  Color gradientTop, gradienBottom{0.7f, 0.7f, 0.7f, 1};
  LabelEffect effect = LabelEffect::None;
  Color effectColor;
  Handle<SceneObject> goEffect;  // copied below every text
  Vector2 hudTextSize;           // of an icon
  Vector2 spriteSize, spriteOffset;
  AnimationCurve offsetCurve, offsetCurvex;  // added in every frame
  AnimationCurve alphaCurve, scaleCurve;

  // The sprite stands for the element of the damage.
  void Add(const std::string& text, Color c, const std::string& spriteName);
  void AddIcon(int32 skillType, const std::string& spriteName);  // "immune"
  bool isVisible() const { return !texts_.active.empty(); }

  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  struct Entry {
    double time = 0;  // when it came
    float offset = 0, offsetx = 0;
    bool hasRoom = false;   // it stands where no other does
    Handle<Widget> widget;  // a label, or the picture of an icon
    Handle<Sprite> sprite;  // the element
  };
  struct Entries {
    std::vector<Entry> active, unused;
    int32 counter = 0;  // ever made: their names
  };

  Entry Take(Entries& entries) const;
  static void Begin(Entries& entries, Entry entry, const std::string& spriteName);
  Entry MakeText();
  Entry MakeIcon(int32 skillType);
  void AddElement(Entry& entry) const;
  void Decorate(Entry& entry) const;
  int32 NextDepth() const;
  void MakeRoom(Entry& entry) const;
  void Rise(Entry& entry, float highest) const;
  void Run(Entries& entries, double now, float end) const;

  Entries texts_, icons_;
};
