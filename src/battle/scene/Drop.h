#pragma once
#include <array>
#include <string>

#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "features/trial/TTOBManager.h"

class EffectPrefabCtrl;
class EntityBase;
class Renderer;
class Texture2D;
enum class UISoundID : int;

// A reward in the scene: it flies out of where somebody died, lies there with its name above it until it is picked, and
// then flies to the hero.
class Drop final : public Component {
 public:
  Handle<SceneObject> Eff_stay;  // what shows once it lies; holds name and model
  float dist = 1;                // half of the way that it flies
  float y = 10;                  // how high
  float showDist = 10;           // from here on the name can't be seen
  float dropSpeed = 2, dropRangeScale = 1;
  float effStayShowDelayTime = 0.45f, effFlyHideDelayTime = 0.2f;  // s
  int32 count = 0;
  TTOBItemType TTOBType{};  // none for rewards

  bool IsItem() const { return static_cast<bool>(iData_); }  // otherwise it is equipment
  int32 Quality() const;
  int32 Id() const;
  std::string Name() const;  // a key of the language table
  std::pair<std::string, std::string> IconRes() const;

  void InitEff(bool isItem, int32 dataId, int32 amount, Handle<EntityBase> flyTo);  // it flies at once
  void TTOBInitEff(TTOBItemType type, int32 quality);  // of a trial: picks itself after a second
  void ShowChose(bool show);
  void PickItem();
  Vector3 GetLightPositon() const { return Eff_stay->Position(); }

  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override {
    f("Eff_stay", Eff_stay)("dist", dist, Optional)("y", y, Optional)("showDist", showDist, Optional);
    f("dropSpeed", dropSpeed, Optional)("dropRangeScale", dropRangeScale, Optional);
    f("effStayShowDelayTime", effStayShowDelayTime, Optional);
    f("effFlyHideDelayTime", effFlyHideDelayTime, Optional);
  }

  // How equipment lies about, by the place where it is worn; may be empty.
  static std::string ModelOf(int32 place);

  // How many places there are on the ring of so far a drop, and how much farther out that ring lies.
  struct Ring {
    int32 places;
    float farther;
  };
  static Ring RingOf(int32 index, int32 total);

 private:
  using Shown = Action<Handle<SceneObject>>;

  void Play(const std::string& effect, Handle<SceneObject> place, float seconds, Shown shown = nullptr);
  void ShowMarker(bool show);
  void ShowSpoil();
  void Fly();
  Vector3 LandingPoint(Vector3 from, Vector3 far) const;
  Routine ShootThenDrop(Vector2 direction);
  Routine Land(Vector3 place);
  Routine ShowName();
  void ShowModel();
  void OnNameLoaded(Handle<SceneObject> asset);
  void ShowIcon();
  void FadeName();
  void Note() const;
  void Arrive();
  Routine CloseCollider();

  Ptr<Data::Item> iData_;
  Ptr<Data::Equip> eData_;
  int32 quality_ = 0;  // without a row
  Handle<EntityBase> target_;
  Handle<SceneObject> flight_, marker_, name_, model_, spoil_;
  Handle<Renderer> nameRenderer_, iconPlane_;
  Handle<Texture2D> icon_;
  bool isPick_ = false, goToTarget_ = false;
};

// Holds the effects of a drop in their place while the drop itself still flies.
class DropStayEff final : public Component {
 public:
  void Init(float seconds, Vector3 place);
  void OnEnable() override;

 private:
  Routine Hold();
  float left_ = 0;  // s
  Vector3 endPos_;
};
